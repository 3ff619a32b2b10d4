import { colorName } from '../words/colors';
import type { Clause } from '../words/mentions';
import { set, tell } from './amounts';
import { isEnemy, isHero, isItem, painted } from './cast';
import type { Rule } from './index';

// Colours, and how the whole game feels: weather, music, the clock, easy or hard.

export function colors({ mentions }: Clause, { settings, fresh }: Rule): string[] {
  return mentions.flatMap((mention) => {
    const { color, parts, danger, word } = mention;
    if (!color) return [];
    const many = word.endsWith('s') ? 'are' : 'is';
    const said = [`The ${word} ${many} ${colorName(color)} now.`];
    if (parts.includes('sky')) settings.SKY = color;
    else if (parts.includes('ground')) settings.GROUND = color;
    else if (parts.includes('paint')) settings.PAINT = color;
    else if (danger && danger === settings.DANGER.name) settings.DANGER = { name: danger, color };
    else if (fresh) return [];
    else if (isHero(settings, mention))
      settings.HERO = { ...settings.HERO, ...painted(settings.HERO, color) };
    else if (isEnemy(settings, mention))
      settings.ENEMY = { ...settings.ENEMY, ...painted(settings.ENEMY, color) };
    else if (isItem(settings, mention)) settings.ITEM = { ...settings.ITEM, color };
    else return [];
    return said;
  });
}

/** "easier", "too hard", "longer". */
export function feelings({ text }: Clause, { settings }: Rule): string[] {
  const said: string[] = [];
  const easier = /\b(?:easier|easy|(?:too|less|not so) (?:hard|difficult))\b/.test(text);
  if (easier || /\b(?:harder|hard|difficult|challenging|too easy)\b/.test(text)) {
    settings.ENEMY_SPEED = Math.round(settings.ENEMY_SPEED * (easier ? 75 : 125)) / 100;
    if (settings.HEARTS > 0) set(settings, 'HEARTS', settings.HEARTS + (easier ? 2 : -2));
    if (settings.SECONDS > 0) set(settings, 'SECONDS', settings.SECONDS * (easier ? 1.4 : 0.8));
    said.push(easier ? 'It is easier now.' : 'It is harder now.');
  }
  if (/\b(?:longer|shorter)\b/.test(text)) {
    set(settings, 'LENGTH', settings.LENGTH * (text.includes('longer') ? 1.5 : 0.6));
    said.push(tell(settings, 'LENGTH'));
  }
  return said;
}

/** Weather, music and the time limit. */
export function extras({ text }: Clause, { settings, fresh }: Rule): string[] {
  const said: string[] = [];
  const off = /\b(?:no|stop|without|remove|turn off|less)\b/.test(text);
  const weather = /\b(snow|rain)(?:s|ing|y)?\b/.exec(text)?.[1];
  if (weather) {
    settings.WEATHER = off ? 'none' : weather;
    said.push(off ? `The ${weather} has stopped.` : `It ${weather}s now.`);
  }
  if (/\bmusic\b/.test(text)) {
    settings.MUSIC = !off;
    said.push(off ? 'The music is off.' : 'There is music now.');
  }
  if (/\b(?:timer|clock|time limit|countdown)\b/.test(text)) {
    settings.SECONDS = off ? 0 : settings.SECONDS || 90;
    said.push(off ? 'You have all the time you want.' : tell(settings, 'SECONDS'));
  } else if (/\bmore time\b/.test(text) && settings.SECONDS > 0 && !fresh) {
    set(settings, 'SECONDS', settings.SECONDS + 40);
    said.push(tell(settings, 'SECONDS'));
  }
  return said;
}
