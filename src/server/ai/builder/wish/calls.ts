import { hasBadWord } from '../../../safety/bad-words';
import { type Engine, hasKeysForTwo, isFollowed } from '../follows';
import type { Settings } from '../settings';
import calls from '../words/calls.json';
import { nounIn } from '../words/noun';
import { RELATIVE } from '../words/relatives';
import { wordList } from '../words/word-list';
import { heardIn } from './asks';
import { changeMeant, inThisGame, isHero, isRide, theyAre } from './crowds';
import { inShortNames } from './hero-name';
import type { Told } from './index';

const CALLS = wordList<string>(calls);
/** What stands before it: "it needs to go …", "can the dog …", "he should say …". */
const LEAD =
  /^(?:(?:no|ok|but|and|please|can|could|you|i|wants?|needs?|has|have|it|he|she|they|him|her|them|me|makes?|let|should|must|to|go|goes|says?|shouts?|do|an?|all|one of|(?:the|my|all) \w+) )+/;
/** "hello when i get there", "hello to me": only the first word is said. */
const TELLS_WHEN =
  /(?: (?:when(?:ever)?|if|every time|after|as soon as) .*|(?<=^(?:hello|hi|hey|bye|goodbye|thank you|thanks)) to \w+)$/;
/** "make her say ouch when i hit her": whoever is hit is not the hero. */
const WHOM_ONE_HITS =
  /\b(?:when|if|every time) i (?:hit|shoot|catch|touch|get|zap|fight|beat)\w* (?:him|her|it(?! right)|them)\b/;
/** "when i win say hooray"; but of "when i hit the ghost it should say ouch" the ghost says it. */
const WHEN_FIRST =
  /^((?:when|if|every time) i (?!hit|shoot|catch|touch|zap|fight|beat).+?) ((?:(?:he|she|it) should )?(?:say|shout) .+)$/;
const WHO = /\b(?:(?:the|my) \w+|he|she|it|they|him|her|them)\b/g;

const IS_HERE = new RegExp(`^(?:the|my) (?!(?:game|${RELATIVE})\\b)`);

/** What somebody is to call out, when a wish asks for nothing else, and who that is. */
function callIn(settings: Settings, wish: string): { call: string; who?: string } | null {
  const text = wish
    .toLowerCase()
    .replace(/[^\w' ]+/g, '')
    .replace(WHEN_FIRST, '$2 $1');
  const [, start = text, words = ''] =
    /^(.*?\b(?:say|shout)s? (?!at \w+\W*$))(.{1,60})$/.exec(text) ?? [];
  const told = inShortNames(settings, start);
  const [lead = ''] = LEAD.exec(told) ?? [];
  const sound = told.slice(lead.length).replace(/ (?:sounds?|noises?|when .*)$/, '');
  const own = words.replace(TELLS_WHEN, '');
  const said =
    CALLS[sound] ?? CALLS[sound.replace(/s$/, '')] ?? (sound || own.length > 30 ? '' : own);
  const call = said && !hasBadWord(said) ? `${said[0]!.toUpperCase()}${said.slice(1)}!` : null;
  const named = lead.match(WHO)?.at(-1);
  const isFoe = WHOM_ONE_HITS.test(text) && !/^(?:the|my) /.test(named ?? '');
  const who = isFoe ? `the enem${settings.ENEMIES.length > 1 ? 'ies' : 'y'}` : named;
  // "she says it has to be pink", "it says game over", "my dad says it is too hard"
  const isTold = start.endsWith('says ') && !IS_HERE.test(who ?? '');
  return call && !isTold ? { call, who } : null;
}

const WINS =
  '(?:(?:when(?:ever)?|if|after|once|as soon as|every time) (?:i|we|you|he|she|they|the \\w+) (?:(?:have|has|am|is|are) )?(?:win|wins|won|finish(?:e[ds])?|done|(?:make|made) it|beat (?:it|the \\w+)|(?:gets?|got|finds?|found|collect(?:ed|s)?|catch(?:es)?|caught|eats?|ate|saved?|fed|feed|have|has) (?:(?:them|it) all|all\\b[\\w ]*?|everything|every(?:one|body| \\w+)))(?: the (?:game|race|level))?|at the (?:very )?end(?: of the (?:game|level|race))?)';
const SHOWS =
  '(?:say|shout|write|read|show(?=s? (?:me )?["“]))s?(?: (?:to )?(?:me|us))?:? ["“]?(?!(?:an?|the|my|some) \\w+\\W*$)';
/** "when i find all the eggs it should say YOU ARE THE BEST FOX", "it should say well done when i win" */
const PRAISES = [
  new RegExp(`\\b${WINS}\\b.*\\b${SHOWS}(.{2,40}?)["”.!]*$`, 'i'),
  new RegExp(`^(?:[a-z]+ ){0,5}?${SHOWS}(.{2,40}?)["”.!]* ${WINS}\\W*$`, 'i'),
];

const HAS_WON = new RegExp(`\\b${WINS}`, 'i');

/** "can it say her name when she wins? her name is Emma" */
const HER_NAME =
  /\b(?:my|her|his) name\b(.*?)[?.,! ]+(?:(?:my|her|his) name(?: is|['’]?s)|i(?: am|['’]?m)) (\p{L}+)\W*$/iu;

function praiseIn(asked: string): string | undefined {
  const wish = asked.replace(HER_NAME, '$2$1');
  const loud = HAS_WON.test(wish) && /\bshow (?:me )?(\p{Lu}{2}.{1,38}?)["”.!]*$/u.exec(wish)?.[1];
  const said = PRAISES.map((way) => way.exec(wish.trim())?.[1]).find(Boolean) ?? loud;
  return said && !hasBadWord(said) ? `${said[0]!.toUpperCase()}${said.slice(1)}!` : undefined;
}

/** "an alien who says hello": the one who has just come, and not those that are there. */
export function newcomerSays(
  before: Settings,
  settings: Settings,
  words: string,
  engine: Engine,
): Told | null {
  const { call } = callIn(settings, `he should say ${words}`) ?? {};
  for (const crowd of ['FRIENDS', 'ENEMIES'] as const) {
    const isNew = ({ name }: { name: string }) => before[crowd].every((old) => old.name !== name);
    const comer = settings[crowd].find(isNew);
    if (!call || !comer || !hasKeysForTwo(engine) || !isFollowed(engine, settings.KIND, crowd))
      continue;
    settings[crowd] = settings[crowd].map((one) => (one === comer ? { ...one, says: call } : one));
    return { about: crowd, text: `The ${comer.name} says “${call}” now.` };
  }
  return null;
}

/** Lets the one who is meant call it out; `null` where nobody of that name is in the game. */
export function callOut(
  settings: Settings,
  wish: string,
  earlier: string,
  engine: Engine,
): Told | null {
  const praise = isFollowed(engine, settings.KIND, 'PRAISE') && praiseIn(wish);
  if (praise) {
    settings.PRAISE = praise;
    return { about: 'PRAISE', text: `“${praise}” stands there when you have won.` };
  }
  const found = engine === 'page' ? null : callIn(settings, wish);
  if (!found) return null;
  const { call, who } = found;
  // Whom "she" means, every wish about her finds out.
  const [heard] = who ? heardIn(`make ${who} bigger`, earlier) : [];
  const noun = inThisGame(settings, heard?.about[0] ?? nounIn(who ?? 'me')!);
  const isOwn =
    isHero(settings, noun) ||
    isRide(settings, noun) ||
    /^(?:it|paint|game)$/.test(noun.part ?? '') ||
    // "the fire is too big, it should go nee naw"
    (who === 'it' && !noun.creature);
  if (isOwn) {
    settings.SAYS = call;
    // He calls it out every few seconds, and not only "when i win".
    const often = /\b(?:when|if|every time)\b/i.test(wish) ? 'now and then' : 'now';
    return { about: 'SAYS', text: `The ${settings.HERO.name} says “${call}” ${often}.` };
  }
  const next = { ...settings };
  const crowd = hasKeysForTwo(engine) && changeMeant(next, noun, () => ({ says: call }));
  if (!crowd || !isFollowed(engine, settings.KIND, crowd)) return null;
  Object.assign(settings, next);
  const they = theyAre(settings, noun).replace(/ is$/, ' says').replace(/ are$/, ' say');
  return { about: crowd, text: `${they} “${call}” now.` };
}
