import { colorName } from '../words/colors';
import type { Look } from '../words/creatures';
import type { Clause } from '../words/mentions';
import { areOrIs, set, tell } from './amounts';
import { painted } from './cast';
import type { Rule, Told } from './index';
import { changeMeant, isHero } from './meant';

// Colours, and how the whole game feels: weather, music, the clock, easy or hard.

export function colors({ mentions }: Clause, { settings, fresh, decided }: Rule): Told[] {
  return mentions.flatMap((mention): Told[] => {
    const { color, parts, danger, word } = mention;
    if (!color) return [];
    const text = `The ${word} ${areOrIs(word)} ${colorName(color)} now.`;
    const part = (['SKY', 'GROUND', 'PAINT'] as const).find((name) =>
      parts.includes(name.toLowerCase() as 'sky' | 'ground' | 'paint'),
    );
    if (part) {
      settings[part] = color;
      decided.add(part);
      return [{ about: part, text }];
    }
    if (danger && danger === settings.DANGER.name) {
      settings.DANGER = { name: danger, color };
      return [{ about: 'DANGER', text }];
    }
    if (fresh) return [];
    if (isHero(settings, mention)) {
      settings.HERO = { ...settings.HERO, ...painted(settings.HERO, color) };
      return [{ about: 'HERO', text }];
    }
    const before = JSON.stringify(settings);
    const crowd = changeMeant(settings, mention, (group) => painted(group as Look, color));
    return crowd && JSON.stringify(settings) !== before ? [{ about: crowd, text }] : [];
  });
}

/** "easier", "longer". */
export function feelings({ text }: Clause, { settings }: Rule): Told[] {
  const told: Told[] = [];
  const easier = /\b(?:easier|easy)\b/.test(text);
  if (easier || /\b(?:harder|hard|difficult|challenging|impossible|insane|extreme)\b/.test(text)) {
    const news = easier ? 'It is easier now.' : 'It is harder now.';
    settings.ENEMY_SPEED = Math.round(settings.ENEMY_SPEED * (easier ? 75 : 125)) / 100;
    if (settings.HEARTS > 0) set(settings, 'HEARTS', settings.HEARTS + (easier ? 2 : -2));
    if (settings.SECONDS > 0) set(settings, 'SECONDS', settings.SECONDS * (easier ? 1.4 : 0.8));
    for (const about of ['ENEMY_SPEED', 'HEARTS', 'SECONDS'] as const) {
      if (settings[about] > 0) told.push({ about, text: news });
    }
  }
  if (/\b(?:longer|shorter)\b/.test(text)) {
    set(settings, 'LENGTH', settings.LENGTH * (text.includes('longer') ? 1.5 : 0.6));
    told.push(tell(settings, 'LENGTH'));
  }
  return told;
}

const OFF =
  /\b(?:no|stop|without|remove|turn off|less|quieter|annoying|boring|hate|(?:don['’]?t|do not) (?:like|want|need))\b/;

/** Weather, music and the time limit. */
export function extras({ text }: Clause, { settings, fresh }: Rule): Told[] {
  const told: Told[] = [];
  const off = OFF.test(text);
  const weather = /\b(snow|rain)(?:s|ing|y)?\b/.exec(text)?.[1];
  if (weather) {
    settings.WEATHER = off ? 'none' : weather;
    told.push({
      about: 'WEATHER',
      text: off ? `The ${weather} has stopped.` : `It ${weather}s now.`,
    });
  }
  if (/\bmusic\b/.test(text) && !/\b(?:louder|faster|slower)\b/.test(text)) {
    settings.MUSIC = !off;
    told.push({ about: 'MUSIC', text: off ? 'The music is off.' : 'There is music now.' });
  }
  if (/\b(?:timer|clock|time limit|countdown)\b/.test(text)) {
    settings.SECONDS = off ? 0 : settings.SECONDS || 90;
    told.push(tell(settings, 'SECONDS'));
  } else if (/\bmore time\b/.test(text) && settings.SECONDS > 0 && !fresh) {
    set(settings, 'SECONDS', settings.SECONDS + 40);
    told.push(tell(settings, 'SECONDS'));
  }
  return told;
}
