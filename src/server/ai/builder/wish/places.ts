import type { Settings } from '../settings';
import type { Noun, Part } from '../words/noun';
import { DANGERS, WORLDS } from '../words/worlds';
import type { Told } from './index';

// Where it plays, over what one jumps, the hour and the weather.

export const NIGHT = '1a2350';
export const DAY = '4aa3f0';
const HOURS: Partial<Record<Part, [sky: string, said: string]>> = {
  night: [NIGHT, 'It is night now.'],
  day: [DAY, 'The sun shines now.'],
  sunset: ['f0a070', 'The sun is low now.'],
};

export function goTo(settings: Settings, name: string): Told {
  const world = WORLDS[name]!;
  settings.WORLD = world.world;
  settings.SKY = world.sky;
  settings.GROUND = world.ground;
  settings.WEATHER = world.weather ?? 'none';
  settings.DANGER = { name: world.danger[0], color: world.danger[1] };
  return { about: 'WORLD', text: world.said };
}

export function jumpOver(settings: Settings, danger: string): Told {
  const [name, color] = DANGERS[danger]!;
  settings.DANGER = { name, color };
  return { about: 'DANGER', text: `Watch out for the ${name} now.` };
}

/** Night, day, weather and music come and go; null for what is none of them. */
export function switched(settings: Settings, { part }: Noun, on: boolean): Told | null {
  const hour = part && HOURS[part];
  if (hour) {
    // Without the night it is day, and the other way round.
    const [sky, text] = on ? hour : HOURS[part === 'night' ? 'day' : 'night']!;
    settings.SKY = sky;
    return { about: 'SKY', text };
  }
  if (part === 'snow' || part === 'rain') {
    if (on || settings.WEATHER === part) settings.WEATHER = on ? part : 'none';
    return { about: 'WEATHER', text: on ? `It ${part}s now.` : `There is no ${part} now.` };
  }
  if (part !== 'music') return null;
  settings.MUSIC = on;
  return { about: 'MUSIC', text: on ? 'There is music now.' : 'The music is off.' };
}

export function isDark({ SKY }: Settings): boolean {
  const [red = 0, green = 0, blue = 0] = (SKY.match(/../g) ?? []).map((part) => parseInt(part, 16));
  return red * 0.3 + green * 0.6 + blue * 0.1 < 70;
}
