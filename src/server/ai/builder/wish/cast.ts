import type { Settings } from '../settings';
import { creature, type Look, unknownCreature } from '../words/creatures';
import { friendItem, unknownItem } from '../words/items';
import type { Clause, Mention } from '../words/mentions';
import { DANGERS } from '../words/worlds';
import { place } from './groups';
import type { Rule, Told } from './index';
import { groupsMeant, isHero } from './meant';
import { roleOf } from './roles';

// Who and what is in the game: the hero, the enemies, the things to collect.

/** "turn the ghosts into zombies", "change the coins to stars", "make the cat a dog". */
export function swaps({ text, mentions }: Clause, { settings, fresh, decided }: Rule): Told[] {
  const [old, next] = mentions;
  const wants = /\b(?:turn|change|replace|swap|make)\b.*\b(?:into|to|with|by|an?)\b/.test(text);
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
    return [{ about: crowd, text: `The ${old.word} are ${look.plural} now.` }];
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

/** Gives everybody and everything that the player names its place. */
export function cast(clause: Clause, rule: Rule): Told[] {
  const { settings, decided } = rule;
  return clause.mentions.flatMap((mention) => {
    switch (roleOf(clause, mention, rule)) {
      case 'hero':
        return decided.has('HERO') ? [] : [becomeHero(settings, decided, lookOf(mention))];
      case 'enemy':
        return place(clause, mention, rule, 'ENEMIES', mention.creature && cross(mention));
      case 'thing':
        return place(clause, mention, rule, 'ITEMS', thingOf(mention));
      default:
        return [];
    }
  });
}

/** "to collect broccoli": no list knows it, but it is collected all the same. */
export function unknownThings({ words, mentions }: Clause, rule: Rule): Told[] {
  const verb = words.findIndex((word) => /^(?:collect|catch|eat|gather|pick|find)/.test(word));
  const behind = words.slice(verb + 1, verb + 4);
  const noun = behind.find((word) => !NO_THING.test(word));
  if (!rule.fresh || rule.decided.has('ITEMS') || verb < 0 || !noun) return [];
  if (mentions.some(({ word }) => behind.includes(word))) return [];
  const thing = unknownItem(noun.replace(/s$/, ''));
  const [usual] = rule.settings.ITEMS;
  rule.settings.ITEMS = [{ ...thing, count: usual!.count }];
  rule.decided.add('ITEMS');
  return [{ about: 'ITEMS', text: `There are ${thing.plural} to collect now.` }];
}

const NO_THING =
  /^(?:the|all|a|an|some|up|\d+|as|many|more|for|my|your|lots|of|it|them|way|out|things?|stuff|everything)$/;

/** "a game where a broccoli jumps": no list knows the broccoli, but it is the hero all the same. */
export function unknownHero(text: string): Look | null {
  const acts =
    'that|who|which|can|must|has to|jumps|runs|races|collects|eats|finds|shoots|drives|hops|catches|fights|flies|climbs';
  const subject = new RegExp(
    `\\b(?:an?|my|the)\\s+(?:\\w+\\s+)?(?!that|who|which)([a-z]{3,14})\\s+(?:${acts})\\b`,
    'i',
  );
  const name = subject.exec(text)?.[1]?.toLowerCase();
  const isKnown = !name || creature(name) || NOBODY.test(name);
  return !isKnown ? unknownCreature(name) : null;
}

const NOBODY = /^(?:game|player|place|world|level|one|person|thing|something|enemy)$/;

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
    text: `You are ${/^[aeio]/.test(look.name) ? 'an' : 'a'} ${look.name} now.`,
  };
}
