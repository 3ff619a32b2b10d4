import type { Engine } from './follows';
import { asksForKit } from './godot/kit-models';
import { askedPlace } from './godot/ready-places';
import { askedGame, type WholeGame } from './godot/whole-game';
import { SURPRISES } from './ideas';
import { cannotInvent } from './replies/no-new-game';
import {
  an,
  comesNear,
  FLIES_BY_JUMPS,
  jumpsOver,
  NO_COPY,
  notIn,
  ONE_PLAYER,
  SMALL_VERSION,
} from './replies/talk';
import type { Settings } from './settings';
import { offeredIdea } from './stand-ins/offered-ideas';
import { nearVersion, smallVersion } from './stand-ins/small-versions';
import { condolence, happyPlace } from './stand-ins/somebody-died';
import { ideaIn, invent, isUnderstood, kindOf, newGame } from './wish';
import { activityIn } from './words/activities';
import { builtName } from './words/built';
import { creature, isSameCreature, isWild, type Look } from './words/creatures';
import { nounIn } from './words/noun';
import { isMadeByOthers, ofOurOwn, wantsAnyGame, withoutGamesOfOthers } from './words/other-games';
import { plain } from './words/plain';
import { NothingChanged } from './work';

/** The game that a wish asks for. Whoever wants just any game gets a surprise. */
export function firstGame(wish: string, engine: Engine): Settings {
  const idea = offeredIdea(wish);
  if (idea) return newGame(idea, engine);
  const happy = happyPlace(wish);
  if (happy) return newGame(happy, engine);
  const own = inOurManner(wish) ?? smallVersion(wish);
  if (own) return newGame(asTold(withThoseOf(own, wish), wish), engine);
  if (wantsAnyGame(wish)) {
    const surprise =
      FOR_LITTLE.test(wish) || GENTLY.test(wish)
        ? GENTLE
        : SURPRISES[Math.floor(Math.random() * SURPRISES.length)]!;
    return newGame(asTold(surprise, wish), engine);
  }
  const near = nearVersion(wish);
  if (near) return newGame(asTold(near.game, wish), engine);
  if (!isUnderstood(wish)) throw new NothingChanged(cannotInvent(wish));
  return newGame(wish, engine);
}

/** A game of our own for a known one. What the child adds to it is in ours too, or it is another game. */
function inOurManner(wish: string): string | undefined {
  const own = ofOurOwn(wish);
  if (!own) return undefined;
  const added = withoutGamesOfOthers(wish)
    .replace(SAYS_NOTHING, ' ')
    .replace(/^.*?\b(?=but|where|who|that|with|and)\b/i, '');
  const { named, missed, extra } = ideaIn(added);
  const [hero] = /^an? .*?(?= that| kart)/.exec(own) ?? [''];
  const kind = kindOf(added);
  if (kind && kind !== 'collect' && kind !== kindOf(own) && isUnderstood(`${hero} ${added}`))
    return `${hero} ${added}`;
  const isOnlyHero = named.filter(({ creature: who, item }) => who || item).length <= 1;
  if (missed.length + extra.length === 0 && isOnlyHero && !activityIn(added) && !DOES.test(added))
    return own;
  const game = `${hero} that ${added.replace(/^\W*(?:(?:but|where|who|that|and|he|she|it|they|you|i) )+/i, '')}`;
  if (!isUnderstood(game)) throw new NothingChanged(cannotInvent(wish));
  return game;
}

const SAYS_NOTHING =
  /\b(?:(?:first|third) person|(?:you|u|i|we) (?:(?:can|have to|must|get to) )?(?:explore|play|survive|escape|run|build)|the)\b/gi;
const DOES = /\b(?:he|she|it|they|you|i) (?!am\b|are\b|is\b)[a-z]+/i;

/** A game of ours has the hero and the foes whom the child names. */
function withThoseOf(own: string, wish: string): string {
  const game = withHeroOf(own, wish);
  if (isMadeByOthers(wish) || offeredIdea(wish)) return game;
  const { heard, settings } = invent(wish);
  const foe = heard.includes('ENEMIES')
    ? settings.ENEMIES.find(({ name }) => !isPerson(name) && !game.includes(` ${name} that`))
    : undefined;
  return foe ? game.replace(/(?<=\b(?:zaps|runs away from) )(?:an? )?[a-z]+/, foe.plural) : game;
}

/** A brother is there only once, and no foe. */
function isPerson(name: string): boolean {
  const look = creature(name);
  return look?.coat !== undefined && !isWild(look);
}

/** "like … but with dinosaurs": the child's own hero plays in it. */
function withHeroOf(own: string, wish: string): string {
  const isKnown = isMadeByOthers(wish);
  const but = (
    isKnown
      ? /\b(?:but (?:with |you are |i am )?|with )(.+)/i
      : /\bbut (?:with |you are |i am )?(.+)/i
  ).exec(wish)?.[1];
  const hero = but
    ? ideaIn(but).named.find(({ creature }) => creature)?.creature
    : !isKnown && heroBefore(wish);
  return hero ? own.replace(/^an? .*?(?= that| kart)/, an(hero.name)) : own;
}

/** "a yeti throws snowballs", "penguin prison break" */
function heroBefore(wish: string): Look | null | undefined {
  const [first] = ideaIn(wish).named;
  const does = new RegExp(
    `^(?:an? |the |my )?${first?.word} (?:[a-z]+s|prison|jail|pillow|food|water|snowball)\\b`,
    'i',
  );
  return first?.isOne && does.test(wish) ? first.creature : undefined;
}

const MANNER =
  /\b(?:calm|peaceful|relaxing|quiet|cozy|(?:at|in the) (?:night|dark)|easy|difficult|hard|impossible|insane)\b/gi;
const GENTLY = /\b(?:calm|peaceful|relaxing|quiet|cozy)\b/i;
const GENTLE = 'a calm game where a bunny collects 8 carrots';
const FOR_LITTLE =
  /\b(?:[1-5] (?:years?|yrs?)|toddlers?|little (?:kids?|children|brother|sister|bro|sis))\b/i;

/** A game of ours plays where, and is as hard, as the child says. */
function asTold(game: string, wish: string): string {
  const placeIn = (text: string) => ideaIn(text).named.find(({ world, item }) => world && !item);
  const place = placeIn(game) ? undefined : placeIn(wish)?.word;
  const how = wish.match(MANNER) ?? [];
  return [
    game,
    place && (place === 'underwater' ? place : `in ${place}`),
    ...how,
    FOR_LITTLE.test(wish) && 'easy',
  ]
    .filter(Boolean)
    .join(' ');
}

const FOR_MORE =
  /\b(?:2|two|3|three|4|four|second|multi) ?-?(?:players?|persons?|people)\b|\bfor (?:2|two|3|three|4|four) (?:kids|children|friends)\b|\b1 ?v(?:s )?1\b|\bsplit ?screen\b|\bmultiplayer\b/i;

/** What is said first of a game that is not quite the one that was asked for; empty when it is. */
export function aboutNewGame(wish: string, engine: Engine): string {
  const isForMore = FOR_MORE.test(wish) && !offeredIdea(wish);
  return [isForMore && ONE_PLAYER, whatLacks(wish, engine)].filter(Boolean).join(' ');
}

function whatLacks(wish: string, engine: Engine): string {
  const sorry = condolence(wish);
  if (sorry) return sorry;
  const ready = engine === '3d' ? askedGame(wish) : undefined;
  if (ready)
    return [isMadeByOthers(wish) && NO_COPY, ...notInReady(wish, ready)].filter(Boolean).join(' ');
  if (isMadeByOthers(wish)) return NO_COPY;
  if (engine === '3d' && askedPlace(wish)) return SMALL_VERSION;
  const small = smallVersion(wish);
  if (small) return [SMALL_VERSION, ...notInSmall(wish, withThoseOf(small, wish))].join(' ');
  if (wantsAnyGame(wish) || (engine === '3d' && asksForKit(wish))) return '';
  const near = nearVersion(wish);
  if (near) {
    const { left } = invent(near.game, engine);
    const lacks = left.length > 0 ? [notIn(left)] : notInSmall(wish, near.game);
    return [comesNear(near.instead), ...lacks].join(' ');
  }
  const { left, flies, settings } = invent(wish, engine);
  const other = jumpedOver(wish, settings).filter(({ word }) => !left.includes(word));
  return [
    flies && FLIES_BY_JUMPS,
    left.length > 0 && notIn(left),
    other.length > 0 &&
      jumpsOver(
        settings,
        other.map(({ way, word }) =>
          way === 'from' ? `from ${word} to ${word}` : `${way} the ${word}`,
        ),
      ),
  ]
    .filter(Boolean)
    .join(' ');
}

/** A game that comes ready has its own things, whatever else was named. */
function notInReady(wish: string, { asked, has }: WholeGame): string[] {
  const missing = ideaIn(wish.replace(asked, ' ')).named.filter(
    ({ creature: who, item, word }) => (who || item) && !has?.test(word),
  );
  return wish.length <= LONGEST_OWN && missing.length > 0
    ? [notIn(missing.map(({ word }) => word))]
    : [];
}

/** Longer than what a child types: the application's own ideas name many who are only there to be seen. */
const LONGEST_OWN = 60;

/** "throw snowballs at my brother" is a snowball fight, but without him. */
function notInSmall(wish: string, small: string): string[] {
  if (wish.length > LONGEST_OWN) return [];
  const { HERO, ITEMS, ENEMIES, FRIENDS } = newGame(small);
  const there = [HERO, ...ITEMS, ...ENEMIES, ...FRIENDS];
  const missing = ideaIn(wish).named.filter(
    ({ creature: who }) => who && !there.some(({ name }) => isSameCreature(name, who.name)),
  );
  return missing.length > 0 ? [notIn(missing.map(({ word }) => word))] : [];
}

const JUMPS =
  /\b(?:jump|hop|leap)(?:s|p?ing)? (over|on|onto|across|from) (?:(?:an?|the|some|many|my|big|giant|tall|high|little|\d+) )*([a-z]+)/g;

/** What the hero was to jump over or on, where a game has only its platforms over water or lava. */
function jumpedOver(wish: string, { KIND }: Settings): { way: string; word: string }[] {
  if (KIND !== 'jump') return [];
  return [...plain(wish).matchAll(JUMPS)].flatMap(([, way = '', word = '']) => {
    const noun = nounIn(word);
    const isThere =
      noun?.danger || (noun?.world && !noun.item) || /^(?:cloud|trampoline)/.test(word);
    const isThing = noun?.item || noun?.creature || builtName(word) || /^trees?$/.test(word);
    return isThing && !isThere ? [{ way, word }] : [];
  });
}
