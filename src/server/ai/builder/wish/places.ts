import type { Clause } from '../words/mentions';
import { DANGERS, WORLDS } from '../words/worlds';
import type { Rule, Told } from './index';

// Where it plays, over what one jumps, and by day or by night.

const NIGHT = {
  sky: '1a2350',
  said: 'It is night now.',
  words: /\b(?:night|dark(?:er)?|spooky|scary|halloween|haunted)\b/,
};
const DAY = {
  sky: '4aa3f0',
  said: 'The sun shines now.',
  words: /\b(?:day|sunny|daytime|sunshine|brighter)\b/,
};

export function places({ text, mentions }: Clause, { settings, fresh, decided }: Rule): Told[] {
  const told: Told[] = [];
  // "make the lava green" speaks of the lava that is there.
  const isThere = mentions.some(
    ({ danger }) => danger && DANGERS[danger]![0] === settings.DANGER.name,
  );
  const name = mentions.find((mention) => mention.world && !mention.item)?.world;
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
  const isGone = /\b(?:no|remove|without|take away|delete)\b/.test(text);
  const danger = isGone ? null : mentions.find((mention) => mention.danger)?.danger;
  if (danger && settings.KIND === 'jump' && !decided.has('DANGER') && (fresh || !isThere)) {
    const [name, color] = DANGERS[danger]!;
    settings.DANGER = { name, color };
    decided.add('DANGER');
    told.push({ about: 'DANGER', text: `Watch out for the ${name} now.` });
  }
  const light = [NIGHT, DAY].find(({ words }) => words.test(text));
  if (light && (fresh ? light === NIGHT : true)) {
    settings.SKY = light.sky;
    decided.add('SKY');
    told.push({ about: 'SKY', text: light.said });
  }
  return told;
}
