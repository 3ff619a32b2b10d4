import type { Settings } from '../settings';
import { an } from '../talk';
import { creature, type Look, pluralOf, unknownCreature } from '../words/creatures';
import { friendItem, type Item, unknownItem } from '../words/items';
import type { Clause, Mention } from '../words/mentions';
import { DANGERS } from '../words/worlds';
import { areOrIs } from './amounts';
import { bringFriend } from './company';
import { place } from './groups';
import type { Rule, Told } from './index';
import { type Crowd, groupsMeant, isHero } from './meant';
import { roleOf } from './roles';

// Who and what is in the game: the hero, the enemies, the things to collect.

/** "turn the ghosts into zombies", "change the coins to stars", "make the cat a dog". */
export function swaps({ text, mentions }: Clause, { settings, fresh, decided }: Rule): Told[] {
  // "donuts instead of berries"
  const isTurned = /\binstead of (?:the |an? )?\w+$/.test(text);
  const [old, next] = isTurned ? mentions.toReversed() : mentions;
  const wants = SWAPS.test(text);
  if (fresh || !wants || !old || !next || next.parts.includes('level')) return [];
  const isThere = { ENEMIES: false, ITEMS: false };
  for (const crowd of ['ENEMIES', 'ITEMS'] as const) {
    const groups = groupsMeant(settings, crowd, old);
    const look = crowd === 'ITEMS' ? (next.item ?? null) : next.creature && cross(next);
    isThere[crowd] = groups.length > 0;
    if (groups.length === 0 || !look || isHero(settings, old)) continue;
    const swapped = settings[crowd].map((group) =>
      (groups as object[]).includes(group) ? { ...look, count: group.count } : group,
    );
    Object.assign(settings, { [crowd]: swapped });
    const now = areOrIs(old.word) === 'is' ? `is ${an(look.name)}` : `are ${look.plural}`;
    return [{ about: crowd, text: `The ${old.word} ${now} now.` }];
  }
  if (next.creature && !isThere.ENEMIES && (isHero(settings, old) || old.creature)) {
    return [becomeHero(settings, decided, lookOf(next))];
  }
  if (old.danger && next.danger) {
    const [name, color] = DANGERS[next.danger]!;
    settings.DANGER = { name, color };
    decided.add('WORLD');
    return [{ about: 'DANGER', text: `The ${old.word} is ${name} now.` }];
  }
  return [];
}

export const SWAPS =
  /\b(?:turn|change|replace|swap|make)\b.*\b(?:into|to|with|by|an?)\b|\binstead of\b|\bmake (?:the|my|all) \w+ \w+$/;

/** Gives everybody and everything that the player names its place. */
export function cast(clause: Clause, rule: Rule): Told[] {
  const { settings, decided } = rule;
  return clause.mentions.flatMap((mention) => {
    switch (roleOf(clause, mention, rule)) {
      case 'hero':
        return decided.has('HERO') ? [] : [becomeHero(settings, decided, lookOf(mention))];
      case 'friend':
        return [bringFriend(settings, lookOf(mention))];
      case 'enemy':
        return place(clause, mention, rule, 'ENEMIES', mention.creature && cross(mention));
      case 'thing':
        return place(clause, mention, rule, 'ITEMS', thingOf(mention));
      default:
        return [];
    }
  });
}

/** "to collect broccoli", "escape the dentist": no list knows them, but they are there all the same. */
export function unknowns({ words, mentions }: Clause, { settings, fresh, decided }: Rule): Told[] {
  return UNKNOWNS.flatMap(({ crowd, verb, look }) => {
    const from = words.findIndex((word) => verb.test(word));
    const behind = words.slice(from + 1, from + 4);
    const noun = behind.find((word) => !NO_NAME.test(word))?.replace(/s$/, '');
    const isKnown = mentions.some(({ word }) => behind.includes(word));
    if (!fresh || decided.has(crowd) || from < 0 || !noun || isKnown) return [];
    const count = settings[crowd][0]?.count ?? 1;
    Object.assign(settings, { [crowd]: [{ ...look(noun), count }] });
    decided.add(crowd);
    return [{ about: crowd, text: `There are ${pluralOf(noun)} now.` }];
  });
}

const UNKNOWNS: { crowd: Crowd; verb: RegExp; look: (name: string) => Look | Item }[] = [
  { crowd: 'ITEMS', verb: /^(?:collect|catch|eat|gather|pick|find)/, look: unknownItem },
  {
    crowd: 'ENEMIES',
    verb: /^(?:from|against|escap|avoid|fight|shoot|zap)/,
    look: (name) => ({ ...unknownCreature(name), mood: 'cross' }),
  },
];
const NO_NAME =
  /^(?:\w+ing|the|all|a|an|some|up|\d+|as|many|more|for|my|your|lots|of|it|them|him|her|me|you|way|out|things?|stuff|everything|from|evil|bad|big|mean|scary|angry|each|other|school|prison|jail|house|home|castle|room|city|island|here|there|at|with|in|on|to)$/;

/** "a game where a broccoli jumps": no list knows the broccoli, but it is the hero all the same. */
export function unknownHero(text: string): Look | null {
  const acts =
    'that|who|which|can|must|has to|jumps|runs|races|collects|eats|finds|shoots|drives|hops|catches|fights|flies|climbs';
  const subject = new RegExp(
    `\\b(?:an?|my|the)\\s+(?:\\w+\\s+)?(?!that|who|which)([a-z]{3,14})\\s+(?:${acts})\\b`,
    'i',
  );
  const name = subject.exec(text)?.[1]?.toLowerCase();
  return name && !creature(name) && !NOBODY.test(name) ? unknownCreature(name) : null;
}

const NOBODY =
  /^(?:you|they|she|timer|clock|track|floor|light|lights|spaceship|game|player|place|world|level|one|person|thing|something|enemy)$/;

/** People keep their skin: a red knight wears red. */
export function painted(look: Look, color: string): Partial<Look> {
  return look.coat ? { coat: color } : { color };
}

function lookOf({ creature, color }: Mention): Look {
  return { ...creature!, ...(color && painted(creature!, color)) };
}

function cross(mention: Mention): Look {
  return { ...lookOf(mention), mood: 'cross' };
}

function thingOf(mention: Mention) {
  const { item, color } = mention;
  return item ? { ...item, ...(color && { color }) } : friendItem(lookOf(mention));
}

function becomeHero(settings: Settings, decided: Rule['decided'], look: Look): Told {
  settings.HERO = look;
  decided.add('HERO');
  return {
    about: 'HERO',
    text: `You are ${an(look.name)} now.`,
  };
}
