import { isDeepStrictEqual } from 'node:util';
import { type Engine, hasKeysForTwo, isFollowed } from '../follows';
import { IDEAS, WANTS_IDEA } from '../ideas';
import { goalOf, ofSecond, whoElsePlays } from '../replies/talk';
import { DEFAULTS, isOnFoot, rulesOf, type Settings } from '../settings';
import { wantsAnyGame } from '../words/any-game';
import { isEnglish } from '../words/english';
import { isFirstName } from '../words/no-slips';
import { nounIn } from '../words/noun';

import { plain } from '../words/plain';
import { topicIn } from '../words/topics';
import { said } from '../words/wordings';
import { amountOf } from './amounts';
import { type Ask, type Heard, heardIn } from './asks';
import { callOut, newcomerSays } from './calls';
import { doAsked } from './change';
import { plainOrder } from './courtesies';
import { called, crowdOf, isHero } from './crowds';
import { armFoes, fightsForMe, foesArmedIn, rearmed, withFoeNamed, withHeroHunted } from './fights';
import { numberOf } from './first/habits';
import { ideaIn } from './first/idea';
import { invent } from './first/new-game';
import { playSport } from './first/sport';
import { climb, rise, withRising } from './first/up-and-down';
import { EASIER } from './grades';
import { byName, callSomebody, inShortNames } from './hero-name';
import { asKind, kindOf } from './kind';
import { madePicture } from './made-picture';
import { withoutLosing } from './no-losing';
import { spread } from './parts';
import { withoutReason } from './pieces';
import { moveTo, switched } from './places';
import {
  aboutSecond,
  letPlay,
  playersIn,
  saidOfSecond,
  secondOf,
  withSecond,
  withSecondNamed,
} from './players';
import { spare, sparedIn } from './spared';
import { teachAnew } from './teach';
import { gameNameIn, IS_TITLE_FOR, titleFor } from './title';
import { toldAround } from './told-around';
import { aboutOf } from './ways-of-asking';

export { plainOrder } from './courtesies';
export { ideaIn } from './first/idea';
export { invent } from './first/new-game';
export { kindOf } from './kind';
export { notSo, playersIn } from './players';
export { gameNameIn, titleIn } from './title';

export interface Changed {
  settings: Settings;
  /** What changed, each as a short sentence for the player. */
  said: string[];
  /** The pieces of the wish that were not understood, or that this game cannot do. */
  missed: Heard[];
}

/** What an ask did: the setting that it changed, and a sentence for the player. */
export interface Told {
  about: keyof Settings;
  text: string;
}

/** Whether enough of it is understood to make the game that is asked for. */
export function isUnderstood(text: string): boolean {
  const isElse = /^(?:others|is|no)$/.test(topicIn(text)?.near ?? '');
  return wantsAnyGame(text) || (!isElse && invent(text).isUnderstood);
}

/** A new game after the player's words. */
export function newGame(text: string, engine: Engine = '3d'): Settings {
  return forPlayers(invent(playersIn(text).rest, engine).settings, text, engine);
}

/** A new game with a second player, if the wish speaks of one. */
export function forPlayers(settings: Settings, wish: string, engine: Engine): Settings {
  const players = playersIn(wish);
  if (players.count < 2 || !hasKeysForTwo(engine)) return settings;
  const game = withSecond(settings, players);
  const said = aboutSecond(wish);
  return said ? changeGame(game, said, engine).settings : game;
}

const ABOUT_THIS =
  /\b(?:make|turn|change|set) (?:it|this|the game|everything)\b(?: (?:in)?to| be)?\b(?! (?:have|in|on|at)\b)/i;
const NEW_GAME =
  /(?<!\b(?:in|into|to) (?:the|this|my) |^what is (?:the|this|my) )\bgame (?:where|were|with|about|in which|like)\b|\b(?:new|other|another|different) (?:\w+ )?game\b|^(?:can you )?(?:(?:please )?(?:make|build|create)(?: me)?|i want|i want to play) an? (?!(?:\w+ )?(?:long|short|hard|easi|bigg|small|fast|slow|scari|dark)er game\b)(?:\w+ ){0,3}game\b/i;

/** "a game where …" is another one, "make it a game with more stars" and "i want a longer game" are not. */
export function asksForNewGame(text: string): boolean {
  return !ABOUT_THIS.test(text) && NEW_GAME.test(text);
}

/** In what Chat offers, what was asked for one after the other. */
export const THEN = '. Then: ';

/** "i hate this, its boring" speaks of the game, and of nobody who could go. */
const HATES_IT =
  /\b(?:and )?i (?:really )?(?:hate|dont like) (?:it|this|that)\b(?: game\b)?(?: (?:and|because)\b)?/;

/** The same game, changed as the player's words ask. What the engine cannot show is not changed. */
export function changeGame(
  before: Settings,
  told: string,
  engine: Engine = '3d',
  earlier = '',
): Changed {
  const wish = plainOrder(before, told, earlier);
  const [first = '', ...others] = wish.split(THEN);
  if (others.length > 0) {
    const done = changeGame(before, first, engine, earlier);
    const known = [earlier, first].filter(Boolean).join('. ');
    const next = changeGame(done.settings, others.join(THEN), engine, known);
    return {
      settings: next.settings,
      said: [...done.said, ...next.said],
      missed: [...done.missed, ...next.missed],
    };
  }
  const around = toldAround(wish);
  if (around) {
    const known = [earlier, around.told].filter(Boolean).join('. ');
    const changed = changeGame(before, around.wish, engine, known);
    const whole = changed.said.length > 0 ? null : changeAsAsked(before, wish, engine, earlier);
    // "i always die, i want a magic shield": it can be easier.
    return whole?.said[0]?.startsWith(EASIER) ? whole : changed;
  }
  const harmless = withoutLosing(before, wish);
  if (harmless) {
    const changed = changeAsAsked(before, harmless.wish, engine, earlier);
    return { ...changed, said: [harmless.said, ...changed.said] };
  }
  const asked = withoutReason(plain(wish)).replace(/^(?:but|and|or|so) /, '');
  // "it should be nice", behind "add a dragon"
  const isOfBefore = earlier !== '' && /^it should be (?:nice|good)\W*$/.test(asked);
  if (!WANTS_IDEA.test(asked) || isOfBefore) return changeAsAsked(before, wish, engine, earlier);
  // "the ghosts are too slow, its boring" says what is to change.
  const isOnlyThat = !/\w/.test(asked.replace(WANTS_IDEA, '').replace(HATES_IT, ''));
  // "now its boring, faster again"
  const rest = asked
    .replace(WANTS_IDEA, '')
    .replace(/^(?:\W|(?:so|and|but)\b)+/, '')
    .trim();
  const changed = (isOnlyThat ? [] : [wish, rest])
    .map((each) => changeAsAsked(before, each, engine, earlier))
    .find(({ said }) => said.length > 0);
  return changed ?? withIdea(before, engine);
}

/** The second player changes as the hero does. */
function changeSecond(before: Settings, wish: string, engine: Engine, earlier: string): Changed {
  const { HERO, HERO_SIZE, WEARS, TITLE } = before;
  const there = secondOf(before);
  const game = there ? before : withSecond(before, { count: 2 });
  const { count, ...second } = secondOf(game)!;
  const asHero = { ...game, HERO: second, HERO_SIZE: second.size ?? 1, WEARS: '' };
  const { settings, said, missed } = changeAsAsked(asHero, wish, engine, earlier);
  if (said.length === 0) return { settings: before, said, missed };
  const extra = `${settings.HERO.extra ?? ''} ${settings.WEARS}`.trim();
  const now = { ...settings.HERO, size: settings.HERO_SIZE, extra, player: 2 as const, count };
  const FRIENDS = settings.FRIENDS.map((friend) => (friend.player ? now : friend));
  const after = { ...settings, HERO, HERO_SIZE, WEARS, TITLE, FRIENDS };
  const news = said.map((text) => ofSecond(text.replace(`The ${now.name} `, 'Player 2 ')));
  return { settings: after, said: there ? news : [whoElsePlays(after)], missed };
}

/** "name it Pingu", and not "call it Star Hunt" */
const NAMES_IT = /^(?:name|call(?= it (\w+)$)) it (?=[\p{L}-]+$)/iu;

/** Behind "add a puppy" that is no name of the game. */
function withNewcomerNamed(wish: string, earlier: string): string {
  const [found, called] = NAMES_IT.exec(wish) ?? [];
  const word = called?.toLowerCase();
  if (!found || (word && isEnglish(word) && !isFirstName(word))) return wish;
  const last = heardIn(earlier).at(-1)?.asks.at(-1);
  const comer = last?.act === 'add' ? last.what : last?.act === 'swap' ? last.into : null;
  return comer?.creature && comer.isOne ? wish.replace(found, 'call him ') : wish;
}

/** "the goblins should be small and have hats": the goblins, and not the hero. */
const AND_HAVE =
  /\b((?:the|my) (?:\w+ )??\w+) (?:(?:should|must|can|to) )?be [^,.;]+? and (?=(?:have|wear|breathe|spit|throw|shoot|follow|help) )/gi;

/** "a friendly alien who says hello" */
const SPEAKS = /^(.*\ban? [\w -]+) (?:that|who) says? (.{1,30})$/i;

/** Once he is there, he can say it. */
function withSpeaker(before: Settings, words: string, engine: Engine, earlier: string) {
  const [, who = '', call = ''] = SPEAKS.exec(words) ?? [];
  const { settings, said, missed } = changeAsAsked(before, who, engine, earlier);
  const told = said.length > 0 && newcomerSays(before, settings, call, engine);
  return told ? { settings, said: [...said, told.text], missed } : null;
}

function changeAsAsked(before: Settings, words: string, engine: Engine, earlier: string): Changed {
  const spoken = SPEAKS.test(words) && withSpeaker(before, words, engine, earlier);
  if (spoken) return spoken;
  const whole = words.replace(AND_HAVE, '$&$1 should ');
  const named = withNewcomerNamed(withSecondNamed(whole, before, earlier), earlier);
  const wish = withRising(before, named, earlier);
  const ofOther = hasKeysForTwo(engine) && saidOfSecond(wish);
  if (ofOther) return changeSecond(before, ofOther, engine, earlier);
  const players = hasKeysForTwo(engine) ? playersIn(wish) : { rest: wish, count: 0 };
  const { path, text } = madePicture(players.rest, false);
  const settings = { ...before };
  let told = letPlay(settings, players);
  const missed: Heard[] = [];
  const name = gameNameIn(text);
  const lesson = teachAnew(settings, name ? name.rest : text, engine);
  told.push(...lesson.told);
  const call = callOut(settings, lesson.rest, earlier, engine);
  if (call) told.push(call);
  const { rest, spared } = sparedIn(call ? '' : lesson.rest);
  const armed = foesArmedIn(
    settings,
    withFoeNamed(settings, withHeroHunted(settings, rest), earlier),
    engine,
  );
  for (const heard of newcomersFirst(
    heardIn(
      heroFights(
        settings,
        toWin(
          settings,
          inShortNames(
            settings,
            withJumps(settings, withoutShooting(settings, overFences(settings, armed.rest))),
          ),
        ),
      ),
      playersIn(earlier).rest,
    ),
  )) {
    // "a map or arrows": one of both is enough.
    const isOther = told.length > 0 && heard.asks.every(({ act }) => act === 'add');
    if (isOther && plain(rest).includes(` or ${heard.text}`)) continue;
    // "my pony is purple and has a star", where there is no pony
    if (missed.length > 0 && told.length === 0 && /^(?:has|have|wears) /.test(heard.text)) {
      missed.push(heard);
      continue;
    }
    if (fightsForMe(settings, heard)) {
      missed.push(heard);
      continue;
    }
    const kind = otherKind(settings, heard.asks, engine);
    if (kind) {
      told.push(...kind);
      continue;
    }
    const saved = { ...settings };
    const undone = heard.undoes ? (shown(settings, heard.undoes, engine) ?? []) : [];
    const done =
      callSomebody(settings, heard.text, {
        wish: text,
        told,
        isFirst: missed.length === 0,
        engine,
      }) ??
      (isFollowed(engine, 'jump', 'CLIMB') ? rise(settings, heard.text) : null) ??
      (isFollowed(engine, 'jump', 'ROOM') ? spread(settings, heard.text) : null) ??
      heard.asks.flatMap((ask) => shown(settings, ask, engine) ?? []);
    if (done.length === 0) {
      Object.assign(settings, saved);
      missed.push(heard);
      continue;
    }
    told.push(...undone, ...done);
  }
  // "now its night and it rains", but not "its raining, stop it"
  for (const heard of missed.filter(({ text }) => IS_SO.test(text))) {
    const what = nounIn(heard.text.replace(IS_SO, '$1'))!;
    const done = shown({ ...settings }, { act: 'add', what, adds: false }, engine) ?? [];
    if (done.some(({ about }) => told.some((each) => each.about === about))) continue;
    told.push(...(shown(settings, { act: 'add', what, adds: false }, engine) ?? []));
    missed.splice(missed.indexOf(heard), 1);
  }
  told.push(...armFoes(settings, armed.foes));
  rearmed(settings, before);
  // Who ran runs on, whoever that is by now.
  if ((before.HERO.runs || isOnFoot(before)) && !settings.HERO.ride && !isOnFoot(settings))
    settings.HERO = { ...settings.HERO, runs: true };
  if (spared.length > 0 && !isDeepStrictEqual(settings, before)) {
    told = spare(settings, before, spared, told);
    // "make everybody bigger except me", where only the hero could be
    if (isDeepStrictEqual(settings, before)) told = [];
  }
  if (name) {
    settings.TITLE = name.title;
    told.push({ about: 'TITLE', text: `The game is called ${name.title} now.` });
  }
  if (path) {
    settings.PICTURE = path;
    told.push({ about: 'PICTURE', text: 'Your picture stands at the start now.' });
  }
  // Of two places the last one is where it plays.
  const place = told.findLast(({ about }) => about === 'WORLD');
  const news = told
    .filter((each) => each.about !== 'WORLD' || each === place)
    .filter((each, i, all) => !all.slice(i + 1).some((next) => isToldAnew(each, next)));
  // Against whom one plays may be said behind the kind of game.
  const textOf = ({ about, text }: Told) => (about === 'KIND' ? goalOf(settings) : text);
  const said = [...new Set(news.map(textOf))].map((text) => byName(before, byName(settings, text)));
  return {
    settings: said.length > 0 ? settings : before,
    said,
    missed: missed.filter(
      ({ asks, text }) =>
        // "i want to be the princess and save the knight"
        !tellsGoal(settings, text) &&
        // "no pizza, only burgers": one word took out the other.
        !(said.length > 0 && isGone(before, settings, asks)) &&
        // "add coins on the road", where all lie
        !(said.length > 0 && WHERE_ALL_IS.test(text)) &&
        // "more space between the platforms"
        !(/^between /.test(text) && told.some(({ about }) => about === 'ROOM')) &&
        // "where is the queen? i want a queen"
        !(said.length > 0 && /^where (?:is|are) /.test(text)) &&
        // "the fox is mean, take it out": why it shall go needs no answer.
        !(said.length > 0 && asks.some(({ act }) => act === 'dislike')) &&
        // "he is too fast, i cant get away"
        !(said.length > 0 && /^(?:i|we) (?:cant|never|couldnt) /.test(text)),
    ),
  };
}

/** "The race has 3 laps now.", before "The race has 8 laps now."; "You have a hat now.", before "You have a red hat now." */
function isToldAnew(old: Told, next: Told): boolean {
  const kind = ({ about, text }: Told) =>
    about === 'WEARS'
      ? / (\w+) now\./.exec(text)?.[1]
      : text.replace(/\b(?:\d+|one|is|are)\b/g, '');
  return old.about === next.about && old.text !== next.text && kind(old) === kind(next);
}

/** What was taken out of the game is there no more. */
const isGone = (before: Settings, now: Settings, asks: Ask[]) =>
  asks.length > 0 &&
  asks.every(
    (ask) => ask.act === 'remove' && doAsked({ ...before }, ask) && !doAsked({ ...now }, ask),
  );

const WHERE_ALL_IS =
  /^(?:on|along) (?:the|my) (?:[a-z]+ )?(?:platform|block|pad|ground|floor|grass|road|track|street|path|way|field)s?$/;
const IS_SO = /^it (?:is )?(night|day|sunny|rain|snow)(?:s|ing|y)?$/;

/** "i dont want to shoot any more, i want to dodge": where one wins by that, it becomes another game. */
const NO_SHOOTING = said(
  // But "i dont want to fight a bear, take a crocodile" wants to fight.
  '^[and |so ](i|we|he|she) (dont|doesnt) (want|like) (to |)(shoot|fight|kill)(ing|)\\b(?! [against ](an?|the|this|that|\\w+s),? .*\\b(want|take|make|put|rather|but)\\b).*$',
  '^[(can|could) (we|i) have it |i want it |make it ](no|without|stop|enough) (more |the |all |any )*(shoot|fight|kill)ing\\b.*$',
);

/** "when i have 12 eggs i win", "you win with 10 points" */
const WINS_WITH = said(
  '(when|if|after|with) .*?{\\d+}[ {NAME}] (WHO|you|we) (wins?|won)$',
  '(WHO|you|we) [(want to|should|must|can|only) ](wins?|won) (when|if|after|with|at) .*?{\\d+}[ {NAME}]$',
  '{\\d+}[ {NAME}] and (WHO|you|we) (wins?|won)$',
  // "can we play to 10 instead of 5"
  'play [it |this ](to|until|till) [(one( of us|)|somebody|someone|anybody) (has|gets|scores) ]{\\d+}[ {NAME}],? (instead of|not|like|because|but) .*$',
  '(it|the game) (ends|stops|is (over|done|finished|won|enough)) (when|if|after|with|at) .*?{\\d+}(?! (minute|second))[ {NAME}]$',
);

/** "you need to scare 10 people", "i want to burn more castles", where one does that */
const HAS_TO = said(
  '^((WHO|you|we) (have to|must|should|want to|can)|let me) \\w+[ up] {\\d+|more} {NAME}[ to win]$',
);

const HERO_FIGHTS =
  /^(?:(?:can|could|make|let|i want) )?the (\w+)(?: (?:should|can|could|must|to))* (shoot|fight)\W*$/i;

/** "can the rocket shoot", which one flies: "i want to shoot". */
const heroFights = (settings: Settings, wish: string) =>
  wish.replace(HERO_FIGHTS, (all, name: string, deed: string) => {
    const noun = nounIn(`the ${name}`);
    return noun && isHero(settings, noun) ? `i want to ${deed}` : all;
  });

/** "make the jumps lower", where one jumps over fences */
const overFences = (settings: Settings, wish: string) =>
  rulesOf(settings) === 'hurdles'
    ? wish.replace(/\bthe jumps\b/i, `the ${settings.DANGER.name}`)
    : wish;

const withoutShooting = ({ KIND }: Settings, wish: string) =>
  KIND === 'shoot' && NO_SHOOTING.test(plain(wish))
    ? 'turn it into a collecting game, no weapon'
    : wish;

/** "more jumps": more to jump over or onto, and elsewhere one jumps higher. */
const withJumps = ({ KIND, DANGER }: Settings, wish: string) =>
  KIND === 'jump'
    ? wish.replace(/\bmore jumps\b/i, `more ${DANGER.shape ? DANGER.name : 'platforms'}`)
    : wish;

/** Where one has to find them all, how many there are says when one wins; elsewhere laps or goals do. */
function toWin(settings: Settings, wish: string): string {
  const { KIND } = settings;
  const [, asked = '', things = ''] = HAS_TO.exec(plain(wish)) ?? [];
  const what = things ? nounIn(things) : null;
  if (what && (crowdOf(settings, what) ?? called(settings, things)?.[0]) === 'ITEMS')
    return `${asked} ${things}`;
  const found = WINS_WITH.exec(plain(wish));
  if (!found) return wish;
  const [many, name = 'points'] = found.slice(1).filter(Boolean);
  const noun = nounIn(name) ?? nounIn('points')!;
  if (amountOf(noun, KIND) === 'LENGTH') return `${many} ${name}`;
  if (!/^(?:collect|maze)$/.test(KIND)) return wish;
  // "when i ate 10 dinos i win", where there are none to eat yet
  const isNew = noun.creature && crowdOf(settings, noun) !== 'ITEMS';
  return `${isNew ? 'find ' : ''}${many} ${name}`;
}

const tellsGoal = (settings: Settings, text: string) =>
  goalOf(settings)
    .toLowerCase()
    .includes(text.replace(/^(?:save|free) /, 'rescue '));

/** "no coins, I want fish": the coins can go once there is something else to find. */
function newcomersFirst(all: Heard[]): Heard[] {
  const goes = ({ asks }: Heard) => asks.some(({ act }) => act === 'remove');
  // "the fox is scary, take it out", "make him small, he is scary": that is why.
  const isWhy = ({ text, asks: [ask] }: Heard) =>
    ask?.act === 'dislike' ||
    (/ (?:is|are) /.test(text) &&
      ((ask?.act === 'grade' && ask.how === 'nicer') || ask?.act === 'mood'));
  const meant = all.filter((each) => !isWhy(each)).flatMap(({ asks }) => asks.flatMap(aboutOf));
  const heard = all.filter(
    (each) =>
      !(isWhy(each) && each.about.some(({ word }) => meant.some((noun) => noun.word === word))),
  );
  const names = heard.flatMap(({ about }) => about.map(({ word }) => word));
  const isTwice = new Set(names).size < names.length;
  return isTwice ? heard : [...heard.filter((each) => !goes(each)), ...heard.filter(goes)];
}

/** Does what is asked, unless the engine shows nothing of it. */
function shown(settings: Settings, ask: Ask, engine: Engine): Told[] | null {
  const next = { ...settings };
  const told = doAsked(next, ask);
  // On a page all are little pictures with colours of their own; only a tail is painted.
  const isPicture = (name: keyof Settings) =>
    engine === 'page' &&
    ask.act === 'paint' &&
    (name === 'HERO' ? !settings.GROWS : /^(?:ITEMS|ENEMIES|FRIENDS)$/.test(name));
  const shows = (name: keyof Settings) =>
    isFollowed(engine, settings.KIND, name) && !isPicture(name);
  const seen = told?.filter(({ about }) => shows(about)) ?? [];
  if (seen.length === 0) return null;
  for (const name of Object.keys(next) as (keyof Settings)[]) {
    if (shows(name)) Object.assign(settings, { [name]: next[name] });
  }
  return seen;
}

/** How a change begins that nobody has named. */
export const OWN_IDEA = 'Here is an idea:';

/** "make it better" leaves it to the builder. */
function withIdea(settings: Settings, engine: Engine): Changed {
  // Each idea changes these words, so that the next one is another.
  const from = numberOf(JSON.stringify(settings));
  const all = IDEAS[settings.KIND];
  const ideas = all.map((_, i) => changeGame(settings, all[(from + i) % all.length]!, engine));
  const best = ideas.find((idea) => !isDeepStrictEqual(idea.settings, settings));
  return best
    ? { ...best, said: [`${OWN_IDEA} ${best.said.join(' ')}`] }
    : { settings, said: [], missed: [] };
}

/** "turn it into a space race": the same hero, with other rules or in another place. */
function otherKind(settings: Settings, asks: Ask[], engine: Engine): Told[] | null {
  const into = asks
    .map((ask) => (ask.act === 'turn' ? ask.into.replace(/ instead$/, '') : ''))
    .find(Boolean);
  // "make it England vs Germany", on a playing field
  const isMatch = settings.KIND === 'ball' && / vs | versus /.test(into ?? '');
  const kind = into && !isMatch ? kindOf(into) : null;
  const { heard, isUnderstood } = invent(into ?? '');
  if (!into || !kind || !isUnderstood) return null;
  const world = ideaIn(into).named.find((named) => named.world)?.world;
  const told: Told[] = [];
  const { KIND, CLIMB, TITLE } = settings;
  const isNamed = !IS_TITLE_FOR.test(TITLE) && TITLE !== titleFor(settings);
  if (kind !== KIND) Object.assign(settings, asKind(settings, kind));
  if (kind === 'jump' && isFollowed(engine, kind, 'CLIMB')) climb(settings, into);
  const isOther = kind !== KIND || settings.CLIMB !== CLIMB;
  if (settings.LEARN.about && !isFollowed(engine, kind, 'LEARN')) {
    settings.LEARN = DEFAULTS[kind].LEARN;
    told.push({ about: 'LEARN', text: 'There is nothing to practise in it.' });
  }
  const [ball] = settings.ITEMS;
  if (kind === 'ball') playSport(settings, into);
  const moved = world ? moveTo(settings, world) : null;
  const night = /\bnight\b/.test(into) ? switched(settings, nounIn('night')!, true) : null;
  // Over what one jumps is another matter in each place.
  if (isOther || settings.ITEMS[0]?.name !== ball?.name)
    told.push({ about: 'KIND', text: goalOf(settings) });
  if (moved) told.push(moved);
  if (night) told.push(night);
  const title = titleFor(settings);
  if (!isNamed && title !== TITLE && told.length > 0) {
    settings.TITLE = title;
    told.push({ about: 'TITLE', text: `The game is called ${title} now.` });
  }
  // "make it soccer", where it is so already
  if (told.length === 0 && heard.every((name) => name === 'KIND'))
    told.push({ about: 'KIND', text: goalOf(settings) });
  return told.length > 0 ? told : null;
}
