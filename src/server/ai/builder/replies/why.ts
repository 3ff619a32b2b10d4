import type { Engine } from '../follows';
import type { Kind, Settings } from '../settings';
import { isHero } from '../wish/crowds';
import { isDanger } from '../wish/places';
import { colorIn } from '../words/colors';
import { nounIn } from '../words/noun';
import { said } from '../words/wordings';
import { WORLD_WORDS } from '../words/worlds';
import { askedAbout, howHighOneJumps, howToGetPast, lifeOf, roleOf } from './about-somebody';
import { isItSo } from './is-it-so';
import { deedOf } from './said-back';
import { ASK_AT_HOME, an, CANNOT_LOSE, foesFight, goalOf, those } from './talk';
import { aboutDanger, dangersOf, howToWin, lengthOf, whereItEnds } from './this-game';
import {
  COUNTED,
  END,
  howMany,
  isHeroCalled,
  isThere,
  spokenOf,
  tellOf,
  whereIs,
} from './who-is-there';

// "why is the cow not moving": what is true of whom or what a question names.

/** Why foes seem to do nothing. */
export const FOES_WAIT: Record<Kind, (who: string) => string> = {
  jump: (who) => `Nobody hunts you here: just do not touch ${who}.`,
  maze: (who) => `Nobody hunts you in the maze: just do not touch ${who}.`,
  collect: (who) => `Go near ${who}, and the hunt begins.`,
  shoot: (who) => `Watch out for ${who}: with each wave more come to you.`,
  race: (who) => `The race begins when you start: then you see ${who} go, too.`,
  ball: (who) => `When you have the ball, you have to get past ${who}.`,
};

/** "how do i fish", "the dog doesnt eat it" */
export function howToGet(game: Settings, engine: Engine, text: string): string {
  const { group, crowd } = askedAbout(game, text);
  const item = crowd === 'ITEMS' ? group : game.ITEMS[0];
  if (!item || game.ITEMS.some(({ deed }) => deed)) return howToWin(game, engine);
  return `Just touch ${those([item])}, and you have ${item.count === 1 ? 'it' : 'them'}.`;
}

const SEES = /^why (?:cant|dont|didnt) (?:i|we) (?:even |ever )?(?:see|find) (.+)/;
/** "why is there no barn", "why are there not any trees" */
const MISSES =
  /^why (?:(?:is|are|was|were) there (?:no|not)|(?:isnt|arent) there)(?: (?:an?|any|more|some))* (.+?)(?: (?:here|there|anymore|any more|left))*$/;
const IS_THERE = /^why (?:is|are) there /;
const GETS = said('(get|take|catch|collect|pick up|eat|grab|have|touch) .+');
/** "why is the dog …", "why wont the dog …": what it does or does not. */
const DOES = /^why (\w+) (?:(?:all )?(?:the|my|this|that|these|those) )?(\w+) ?(.*)/;

const NOT = /nt$|^wont$/;
/** "why does the cow just stand there", "why wont the dog come" */
const STANDS = said('not|(stand|sit|sleep|wait|stay|stop)(s|ing|ping)?|nothing');
const MOVES = said(
  '(mov|attack|chas|follow|fight|hunt|eat|do|go|com|walk|run|play|see|help|stand|sit|wait|sleep|stay|stop|leav)(e|es|ing|s|ping)?',
);
const HUNTS = said(
  '(want|try|chas|attack|follow|hunt|catch|eat|kill|steal|tak|hurt|bit|find|com|shoot|run|push|hit|mean|evil|bad|mad|angry|cross|after)(e|es|ing|s)?',
);

const FEELS =
  /\b(?:sad|happy|angry|cry\w*|hungry|tired|afraid|scared|lonely|alone|sick|laugh\w*|smil\w*|mad|bored)\b/;

export function why(game: Settings, engine: Engine, text: string): string {
  const [, missed] = SEES.exec(text) ?? MISSES.exec(text) ?? [];
  if (missed) return whereIs(game, engine, `where is ${missed}`).replace(/^Yes, it\b/, 'It');
  const asked = askedAbout(game, text);
  const { who, group, crowd } = asked;
  const [, verb = '', subject = '', does = ''] = DOES.exec(text) ?? [];
  if (/^(?:i|we)$/.test(subject)) {
    if (/\b(?:hearts|lives)\b/.test(does))
      return `${howMany(game, engine, text)} ${dangersOf(game)} Try “more hearts”.`.replace(
        '  ',
        ' ',
      );
    // "why cant i swim in the lava"
    if (new RegExp(`\\b${game.DANGER.name}$`).test(does)) return dangersOf(game);
    if (group && /^(?:need|have to)\b/.test(does)) return tellOf(game, [group]);
    return crowd === 'ITEMS' && GETS.test(does) ? howToGet(game, engine, text) : '';
  }
  // "why can he jump so high"
  if (verb === 'can' && !group && does.startsWith('jump')) return howHighOneJumps(game);
  if (/^(?:is|are)$/.test(verb) && colorIn(does)) return whyInThatColor(group ? who : subject);
  if (!group) return aboutOthers(game, engine, text, subject);
  const role = roleOf(game, asked);
  const waits =
    !IS_THERE.test(text) && !/\bnever\b/.test(does) && (NOT.test(verb) || STANDS.test(does));
  if (waits && crowd === 'ENEMIES' && /\bdie\b/.test(does)) return howToGetPast(game, engine, text);
  // "why does the kitten not bark"
  if (waits && !MOVES.test(does)) return '';
  const without = `Try “make ${who} nice” or “remove ${who}”.`;
  const isOne = group.count === 1;
  if (crowd === 'FRIENDS')
    return waits
      ? `${role.replace('.', '')}: when you walk, ${isOne ? 'it comes' : 'they come'}, too.`
      : `${role} ${without}`;
  if (waits)
    return crowd === 'ITEMS'
      ? howTheyWait(game, engine, text)
      : `${FOES_WAIT[game.KIND](who)} Try “make ${who} faster”.`;
  if (crowd === 'ENEMIES' && /^(?:race|ball)$/.test(game.KIND))
    return `${role} Try “make ${who} slower” or “make me faster”.`;
  if (crowd === 'ENEMIES' && (IS_THERE.test(text) || HUNTS.test(does)))
    return `${role} That makes it exciting! ${without}`;
  return IS_THERE.test(text) ? role : lifeOf(game, engine, text);
}

/** "The cows wait for you. Feed all the cows!" */
export function howTheyWait(game: Settings, engine: Engine, text: string): string {
  const { who, group } = askedAbout(game, text);
  // Mice that are caught run away.
  if (group && 'verb' in group && /^(?:eat|swallow|catch|chase|hunt)$/.test(group.verb ?? ''))
    return howToGet(game, engine, text);
  const wait = group?.count === 1 ? 'waits' : 'wait';
  return `T${who.slice(1)} ${wait} for you. ${howToGet(game, engine, text)}`;
}

const whyInThatColor = (name: string) => {
  const what = /^(?:me|i|he|she|it|everything|the .*)$/.test(name) ? name : `the ${name}`;
  const who = /^(?:i|he|she|it)$/.test(name) ? 'me' : what;
  return `That is how I painted it. Try “make ${who} pink” or “make ${who} blue”.`;
};

/** "why is the volcano not doing anything", where there is none, or where it only stands there. */
function aboutOthers(game: Settings, engine: Engine, text: string, name: string): string {
  const there = /^why ((?:is|are) there .+)/.exec(text)?.[1];
  if (there) return isThere(game, engine, there);
  const noun = nounIn(name);
  // "why do vampires drink blood"
  if (noun?.creature && text.startsWith(`why do ${name} `) && !/\b(?:i|me|us|my)\b/.test(text))
    return ASK_AT_HOME;
  if (noun && isHero(game, noun)) return FEELS.test(text) ? lifeOf(game, engine, text) : '';
  if (noun && isDanger(game, noun)) return aboutDanger(game);
  if (WORLD_WORDS[name])
    return WORLD_WORDS[name] === game.WORLD
      ? `The ${name} is only there to look at.`
      : `There is no ${name} in this game. Try “make it a ${name}”.`;
  const [foe] = game.ENEMIES;
  // "why does the wolf follow me", of foxes
  if (noun?.creature && foe && HUNTS.test(text) && /\b(?:me|us)\b/.test(text))
    return why(game, engine, text.replace(name, foe.plural));
  if (noun?.part === 'enemy' || name === 'nobody')
    return isThere(game, engine, 'is there an enemy');
  if (noun?.creature || noun?.item) return isThere(game, engine, `is there ${an(name)}`);
  // "why is it raining"
  const so = isItSo(game, engine, text.replace('why ', ''));
  return so.startsWith('Yes! ')
    ? `${so.replace('Yes! ', '')} Tell me if it shall be different.`
    : '';
}

const HARMS = said(
  '(hurt|bite|bit|sting|stung|pinch|eat|kill|catch|attack|chas|follow|touch|hunt|get|hit|scratch|punch|burn|poison|danger)(e|es|s|ing|ous)?',
);
const SHOOTS = said('(shoot|throw|spit|fire)s?');

/** "do the bees sting", "do the chickens lay eggs", "what are the potions for": what is known of those. */
export function aboutThose(game: Settings, engine: Engine, text: string): string {
  if (END.test(text)) return whereItEnds(game, engine);
  // "do i have to find every one"
  if (/^do i have to .*\b(?:all|every\w*|each|whole)\b/.test(text)) return goalOf(game);
  if (/^do i\b/.test(text) && COUNTED[game.KIND].test(text)) return lengthOf(game);
  const [foe, ...others] = spokenOf(game, /\bthey\b/.test(text) ? `${text} enemies` : text);
  const isOneOf = (all: unknown[]) => all.includes(foe);
  const [, subject = ''] =
    /^(?:do|does|are|is) (?:the |my )?(?:(?:baby|little|big|old|poor|evil) (?=\w+ \w))?(\w+)/.exec(
      text,
    ) ?? [];
  if (!foe) {
    const noun = nounIn(subject);
    if (noun && isDanger(game, noun)) return aboutDanger(game);
    // "do the crabs pinch", where there are none
    return noun?.creature &&
      !isHeroCalled(game, subject) &&
      !game.HERO.name.startsWith(`${subject} `)
      ? isThere(game, engine, `is there ${subject}`)
      : '';
  }
  const who = those([foe]);
  if (isOneOf(game.FRIENDS))
    return `T${who.slice(1)} ${foe.count === 1 ? 'goes' : 'go'} along with you, and nothing more.`;
  const isTold = /^(?:what|how)\b/.test(text);
  if (isOneOf(game.ENEMIES)) {
    if (/\bdie\b/.test(text)) return howToGetPast(game, engine, text);
    if (SHOOTS.test(text) && game.KIND !== 'ball')
      return foesFight(game.ENEMIES) || `No, not in this game. ${dangersOf(game)}`;
    if (isTold || HARMS.test(text))
      return dangersOf(game) || tellOf(game, [foe, ...others].slice(0, 1));
    return lifeOf(game, engine, text);
  }
  return isTold ||
    /^(?:do|does|will|are) i\b|\b(?:points?|count|need|help|good|bad|useful|all)\b/.test(text)
    ? tellOf(game, [foe])
    : lifeOf(game, engine, text);
}

/** "can the cow die" */
export function whoDies(game: Settings, engine: Engine, text: string): string {
  const { who, group, crowd } = askedAbout(game, text);
  if (crowd === 'ENEMIES') return howToGetPast(game, engine, text);
  return group ? `No fear: nothing happens to ${who}.` : dangersOf(game) || CANNOT_LOSE;
}

/** "can the bears eat me" */
export function whoHurts(game: Settings, engine: Engine, text: string): string {
  const { who, group, crowd } = askedAbout(game, text);
  if (!group) {
    const [, name = ''] = /^can (?:(?:the|my|an?) )?(\w+)/.exec(text) ?? [];
    return nounIn(name)?.creature || nounIn(name)?.part === 'enemy'
      ? isThere(game, engine, `is there ${an(name)}`)
      : '';
  }
  return crowd === 'ENEMIES'
    ? `${dangersOf(game)} Try “make ${who} slower”.`
    : `No fear: ${who} ${group.count === 1 ? 'does' : 'do'} nothing to you.`;
}

/** Where nothing is known of it: "I do not know how to let you land." */
export function cannotSayWhy(text: string): string {
  const [, verb = '', , does = ''] = DOES.exec(text) ?? [];
  const isNot = /^(?:wont|\w+nt)$/.test(verb) && !/^(?:is|are|was)nt$/.test(verb);
  const who = text.replace(/^why \w+ /, '').replace(/^((?:the |my )?\w+) not /, '$1 ');
  const deed = isNot || /^not /.test(does) ? deedOf(`can ${who}`) : null;
  // "why is the cow not eating"
  return deed && !/^\w+ing\b/.test(does.replace('not ', '')) ? `I do not know how to ${deed}.` : '';
}
