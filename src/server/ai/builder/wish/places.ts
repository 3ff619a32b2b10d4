import type { Clause } from '../words/mentions';
import { DANGERS, WORLDS } from '../words/worlds';
import type { Rule, Told } from './index';

// Where it plays, over what one jumps, and by day or by night.

/** A new game is by day unless its words say otherwise. */
const LIGHTS: { sky: string; said: string; words: RegExp; inChanges?: true }[] = [
  {
    sky: '1a2350',
    said: 'It is night now.',
    words: /\b(?:night|dark(?:er)?|spooky|scary|halloween|haunted)\b/,
  },
  { sky: 'f0a070', said: 'The sun is low now.', words: /\b(?:sunset|sunrise|evening|morning)\b/ },
  {
    sky: '4aa3f0',
    said: 'The sun shines now.',
    words: /\b(?:day|sunny|daytime|sunshine|brighter)\b/,
    inChanges: true,
  },
];

const NOT = /^(?:no|not|without|remove|delete|away)$/;

export function places({ text, mentions }: Clause, { settings, fresh, decided }: Rule): Told[] {
  const told: Told[] = [];
  // "no lava, only clouds"
  const wanted = mentions.filter(({ before }) => !before.some((word) => NOT.test(word)));
  // "make the lava green" speaks of the lava that is there.
  const isThere = mentions.some(
    ({ danger }) => danger && DANGERS[danger]![0] === settings.DANGER.name,
  );
  const name = wanted.find((mention) => mention.world && !mention.item)?.world;
  if (name && !decided.has('WORLD') && (fresh || !isThere)) {
    const world = WORLDS[name]!;
    settings.WORLD = world.world;
    settings.SKY = world.sky;
    settings.GROUND = world.ground;
    settings.WEATHER = world.weather ?? 'none';
    settings.DANGER = { name: world.danger[0], color: world.danger[1] };
    decided.add('WORLD');
    told.push({ about: 'WORLD', text: world.said });
  }
  const danger = wanted.find((mention) => mention.danger)?.danger;
  if (danger && settings.KIND === 'jump' && !decided.has('DANGER') && (fresh || !isThere)) {
    const [name, color] = DANGERS[danger]!;
    settings.DANGER = { name, color };
    decided.add('DANGER');
    told.push({ about: 'DANGER', text: `Watch out for the ${name} now.` });
  }
  const light = LIGHTS.find(({ words }) => words.test(text));
  if (light && !(fresh && light.inChanges)) {
    settings.SKY = light.sky;
    decided.add('SKY');
    told.push({ about: 'SKY', text: light.said });
  }
  return told;
}
