import type { Settings } from '../settings';
import { type Look, unknownCreature } from '../words/creatures';
import { friendItem, unknownItem } from '../words/items';
import type { Clause, Mention } from '../words/mentions';
import { DANGERS, WORLDS } from '../words/worlds';
import type { Rule } from './index';

// Who and what is in the game: the hero, the enemies, the things to collect, the place.

const FOE =
  /^(?:from|avoid\w*|against|fight\w*|shoots?|shooting|zap\w*|blast\w*|escap\w*|dodg\w*|evil|bad|angry|scary|defeat\w*|chased|beat\w*|beware|destroy\w*|defend\w*|waves?|stop\w*|by|enem\w+)$/;
const PREY =
  /^(?:collect\w*|catch\w*|eat\w*|find\w*|sav(?:e|es|ing)|rescu\w+|pick\w*|gather\w*|get\w*|grab\w*|search\w*|hunt\w*|looks?|looking)$/;
const CHASES = /^(?:chas\w+|attack\w*|follow\w*)$/;
const ADDS = /\b(?:add|more|put|with|want|there should be|give me|have)\b/;
const BECOMES =
  /\b(?:make (?:it|me|him|her|the player|the hero|my \w+)|(?:be|am|as|into|play) an?)\b/;

/** "turn the ghosts into zombies", "change the coins to stars", "make the cat a dog". */
export function swaps({ text, mentions }: Clause, { settings, fresh, decided }: Rule): string[] {
  const [old, next] = mentions;
  const wants = /\b(?:turn|change|replace|swap|make)\b.*\b(?:into|to|with|by|an?)\b/.test(text);
  if (fresh || !wants || !old || !next) return [];
  if (next.creature && isEnemy(settings, old)) {
    settings.ENEMY = { ...next.creature, mood: 'cross' };
    decided.add('ENEMY').add('HERO');
    return [`The ${old.word} are ${next.creature.plural} now.`];
  }
  if (next.creature && (isHero(settings, old) || old.creature)) {
    return [becomeHero(settings, decided, next.creature)];
  }
  if (next.item && isItem(settings, old)) {
    settings.ITEM = next.item;
    decided.add('ITEM');
    return [`The ${old.word} are ${next.item.plural} now.`];
  }
  if (old.danger && next.danger) {
    const [name, color] = DANGERS[next.danger]!;
    settings.DANGER = { name, color };
    decided.add('DANGER').add('WORLD');
    return [`The ${old.word} is ${name} now.`];
  }
  return [];
}

export function worlds({ text, mentions }: Clause, rule: Rule): string[] {
  const { settings, fresh, decided } = rule;
  const said: string[] = [];
  const place = mentions.find((mention) => mention.world && !mention.item);
  // "make the lava green" speaks of the lava that is there.
  const there = mentions.some(
    ({ danger }) => danger && DANGERS[danger]![0] === settings.DANGER.name,
  );
  if (place?.world && !decided.has('WORLD') && (fresh || !there)) {
    const world = WORLDS[place.world]!;
    settings.WORLD = world.world;
    settings.SKY = world.sky;
    settings.GROUND = world.ground;
    settings.WEATHER = world.weather ?? 'none';
    settings.DANGER = { name: world.danger[0], color: world.danger[1] };
    decided.add('WORLD');
    said.push(`Everything looks like ${place.word} now.`);
  }
  const danger = mentions.find((mention) => mention.danger)?.danger;
  if (danger && settings.KIND === 'jump' && !decided.has('DANGER') && (fresh || !there)) {
    const [name, color] = DANGERS[danger]!;
    settings.DANGER = { name, color };
    decided.add('DANGER');
    said.push(`Watch out for the ${name} now.`);
  }
  if (/\b(?:night|dark|spooky|halloween|haunted)\b/.test(text)) {
    settings.SKY = '1a2350';
    said.push('It is night now.');
  } else if (!fresh && /\b(?:day|sunny|daytime|sunshine)\b/.test(text)) {
    settings.SKY = '4aa3f0';
    said.push('The sun shines now.');
  }
  return said;
}

export function characters({ text, words, mentions }: Clause, rule: Rule): string[] {
  const { settings, fresh, decided } = rule;
  return mentions.flatMap((mention) => {
    const { creature, item, at } = mention;
    if (!creature || mention.parts.length > 0 || isHero(settings, mention, !fresh)) return [];
    if (!fresh && decided.has('HERO')) return [];
    const role = roleBefore(words, at);
    const look = mention.color ? { ...creature, ...painted(creature, mention.color) } : creature;
    if (role === 'prey') {
      if (!item && !decided.has('ITEM')) {
        settings.ITEM = friendItem(look);
        decided.add('ITEM');
        return [`There are ${look.plural} to find now.`];
      }
      return [];
    }
    const many = look.plural === mention.word && look.plural !== look.name;
    const foe = role === 'foe' || CHASES.test(words[at + 1] ?? '') || (fresh && many);
    if (!foe && (fresh ? !decided.has('HERO') : BECOMES.test(text) && !ADDS.test(text))) {
      return [becomeHero(settings, decided, look)];
    }
    if (decided.has('ENEMY') || (!fresh && (isEnemy(settings, mention) || !ADDS.test(text))))
      return [];
    settings.ENEMY = { ...look, mood: 'cross' };
    decided.add('ENEMY');
    const one = !many && settings.KIND !== 'shoot' && settings.KIND !== 'race';
    settings.ENEMIES = one ? 1 : settings.ENEMIES || 3;
    if (mention.count) return [];
    return [one ? `There is a ${look.name} now.` : `There are ${look.plural} now.`];
  });
}

export function things(
  { text, words, mentions }: Clause,
  { settings, fresh, decided }: Rule,
): string[] {
  if (decided.has('ITEM')) return [];
  const found = mentions.find(
    ({ item, creature, parts, at }) =>
      item && ((!creature && !parts.includes('hearts')) || roleBefore(words, at) === 'prey'),
  );
  if (!fresh && (!found || isItem(settings, found) || !ADDS.test(text))) return [];
  const thing = found?.item ?? (fresh ? unknownPrey(words, mentions) : null);
  if (!thing) return [];
  settings.ITEM = { ...thing, ...(found?.color && { color: found.color }) };
  decided.add('ITEM');
  return [`There are ${thing.plural} to collect now.`];
}

/** "a game where a broccoli jumps": no list knows the broccoli, but it is the hero all the same. */
export function unknownHero(text: string): Look | null {
  const acts =
    'that|who|which|can|must|has to|jumps|runs|races|collects|eats|finds|shoots|drives|hops|catches|fights|flies|climbs';
  const subject = new RegExp(
    `\\b(?:an?|my|the)\\s+(?:\\w+\\s+)?(?!that|who|which)([a-z]{3,14})\\s+(?:${acts})\\b`,
    'i',
  );
  const name = subject.exec(text)?.[1]?.toLowerCase();
  return name && !/^(?:game|player|place|world|level|one|person)$/.test(name)
    ? unknownCreature(name)
    : null;
}

export function isHero({ HERO }: Settings, { creature, parts }: Mention, byName = true): boolean {
  return parts.includes('hero') || (byName && creature?.name === HERO.name);
}

export function isEnemy({ ENEMY }: Settings, { creature, parts }: Mention): boolean {
  return parts.includes('enemy') || creature?.name === ENEMY.name;
}

export function isItem({ ITEM }: Settings, { creature, item, parts }: Mention): boolean {
  return parts.includes('item') || item?.name === ITEM.name || creature?.name === ITEM.name;
}

/** People keep their skin: a red knight wears red. */
export function painted(look: Look, color: string): Partial<Look> {
  return look.coat ? { coat: color } : { color };
}

function becomeHero(settings: Settings, decided: Rule['decided'], look: Look): string {
  settings.HERO = look;
  decided.add('HERO');
  return `You are a ${look.name} now.`;
}

/** What the nearest telling word before it makes of a creature. */
function roleBefore(words: string[], at: number): 'foe' | 'prey' | null {
  const near = words.slice(Math.max(0, at - 4), at);
  const telling = near.findLast((word) => FOE.test(word) || PREY.test(word));
  return telling === undefined ? null : FOE.test(telling) ? 'foe' : 'prey';
}

/** "to collect broccoli" */
function unknownPrey(words: string[], mentions: Mention[]) {
  const verb = words.findIndex((word) => /^(?:collect|catch|eat|gather|pick|find)/.test(word));
  const behind = words.slice(verb + 1, verb + 4);
  const noun = behind.find(
    (word) =>
      !/^(?:the|all|a|an|some|up|\d+|as|many|more|for|my|your|lots|of|it|them|way)$/.test(word),
  );
  if (verb < 0 || !noun || mentions.some(({ word }) => behind.includes(word))) return null;
  return unknownItem(noun.replace(/s$/, ''));
}
