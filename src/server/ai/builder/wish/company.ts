import { creature, type Look } from '../words/creatures';
import type { Clause } from '../words/mentions';
import { wordList } from '../words/word-list';
import type { Rule, Told } from './index';

// What the hero wears, and who goes along.

/** What `parts/looks.gd` can put on anybody, and how one says it. */
const CLOTHES = wordList<[extra: string, said: string]>({
  crown: ['crown', 'a crown'],
  hat: ['wizard', 'a hat'],
  cape: ['cape', 'a cape'],
  wings: ['wings', 'wings'],
  helmet: ['helmet', 'a helmet'],
  mask: ['mask', 'a mask'],
  armor: ['knight', 'armor'],
  armour: ['knight', 'armour'],
  horn: ['horn', 'a horn'],
});
const OFF = /\b(?:no|remove|without|take (?:off|away))\b/;

/** "give the cat a crown", "a pig with wings", "take off the hat". */
export function clothes({ text, words }: Clause, { settings }: Rule): Told[] {
  const [extra, said] = words.map((word) => CLOTHES[word]).find(Boolean) ?? [];
  if (!extra) return [];
  const worn = settings.WEARS.split(' ').filter((each) => each && each !== extra);
  const off = OFF.test(text);
  settings.WEARS = [...worn, ...(off ? [] : [extra])].join(' ');
  return [{ about: 'WEARS', text: off ? `You no longer have ${said}.` : `You have ${said} now.` }];
}

/** "add a friend": whoever it is. With a name it is told by `cast`. */
export function friends({ text, mentions }: Clause, { settings, fresh }: Rule): Told[] {
  const isNamed = mentions.some((mention) => mention.creature);
  if (!/\b(?:friend|buddy|pet|companion|sidekick)s?\b/.test(text) || isNamed || fresh) return [];
  if (OFF.test(text)) {
    settings.FRIEND = {};
    return [{ about: 'FRIEND', text: 'You go alone now.' }];
  }
  return [bringFriend(settings, creature(settings.HERO.name === 'dog' ? 'cat' : 'dog')!)];
}

export function bringFriend(settings: Rule['settings'], look: Look): Told {
  const { mood: _, ...friendly } = look;
  settings.FRIEND = friendly;
  return { about: 'FRIEND', text: `Your friend the ${look.name} goes along with you now.` };
}
