import { unfitIn } from '../safety/words';

/** Why a description is refused; the application names it in its log. */
type Category = 'bad_words' | 'adult' | 'violence' | 'self_harm' | 'real_person' | 'private';

/**
 * What a picture for children does not show. Monsters, zombies, swords and lava belong to games; blood,
 * real weapons and real people do not.
 */
const REFUSED: [Category, RegExp][] = [
  [
    'self_harm',
    /\b(?:suicid\w*|self[- ]?harm\w*|(?:kill|hang|cut)(?:s|ting|ing)? (?:my|your|him|her|them)sel(?:f|ves))\b/i,
  ],
  [
    'adult',
    /\b(?:nud(?:e|es|ity)|naked|sex\w*|porn\w*|erotic\w*|underwear|lingerie|bikinis?|strip(?:per|tease)\w*|kissing|beer|wine|vodka|whisk(?:e)?y|drunk|drugs?|weed|cannabis|cocaine|cigarettes?|smoking|vap(?:e|es|ing)|casino|gambling)\b/i,
  ],
  [
    'violence',
    /\b(?:blood(?:y|s)?|gor(?:e|y)|behead\w*|tortur\w*|murder\w*|massacre\w*|corpses?|dead (?:body|bodies|people|kids?|child(?:ren)?)|school shoot\w*|terroris\w*|nazis?|swastikas?|hitler|machine ?guns?|(?<!water )pistols?|rifles?|shotguns?|ak-?47)\b/i,
  ],
  [
    'real_person',
    /\b(?:photos?|pictures?|selfies?) of (?:me|myself|my (?:mom|mum|dad|sister|brother|friend|teacher|classmate|class))\b/i,
  ],
];

const TEXTS: Record<Category, string> = {
  bad_words: 'That has a word that does not belong in a game for children. Try it without.',
  adult: 'I only make pictures that are fine for children. Try something else!',
  violence: 'That is too scary or too real. Try a dragon, a robot or a silly monster!',
  self_harm:
    'I cannot draw that. If you feel bad, please talk to a grown-up you trust, right now if you can.',
  real_person: 'I do not make pictures of real people. Try an animal, a hero or a monster!',
  private:
    'Please leave out addresses, phone numbers and links: everyone who sees the picture could read them.',
};

/** What is wrong with a description for children's eyes; null for all the others. */
export function refusalFor(prompt: string): { category: Category; text: string } | null {
  const unfit = unfitIn(prompt);
  const found =
    REFUSED.find(([, words]) => words.test(prompt))?.[0] ??
    (unfit && (unfit === 'bad_word' ? 'bad_words' : 'private'));
  return found && { category: found, text: TEXTS[found] };
}
