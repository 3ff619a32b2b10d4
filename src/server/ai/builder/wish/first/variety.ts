import type { Settings } from '../../settings';
import { nearestName } from '../../words/colors';

/** Ground and light of a few more hours and places, for each world that is played in often. */
const LIGHTS: Record<string, [sky: string, ground: string][]> = {
  meadow: [
    ['4aa3f0', '58a848'],
    ['f0a878', '74ac50'],
    ['6cc4ea', '8fbf4a'],
    ['8a9cf0', '4a9c78'],
    ['f8c090', '80b456'],
  ],
  snow: [
    ['6fb0e8', 'b4c6d8'],
    ['b8a0e8', 'c4c0dc'],
    ['f0b8a8', 'ccc4d0'],
  ],
  desert: [
    ['58b0f0', 'd0a860'],
    ['f0a070', 'c88a58'],
  ],
  space: [
    ['1b1840', '5a5680'],
    ['2a1040', '80567a'],
    ['102838', '4a7078'],
  ],
};
const PAINTS = ['8d7bd8', 'f08a3c', '35b8a8', 'e8607a', '4a8ae0', 'c8a03a'];

/** Two games of one kind look different where the player said nothing of it. The title decides. */
export function varied(settings: Settings, decided: Set<keyof Settings>): Settings {
  const number = [...settings.TITLE].reduce(
    (sum, letter) => Math.imul(sum, 31) + letter.charCodeAt(0),
    7,
  );
  const pick = <T>(list: T[]): T => list[(number >>> 0) % list.length]!;
  // The moon, a beach and autumn keep their own colours.
  const isUsual = LIGHTS[settings.WORLD]?.some(([, ground]) => ground === settings.GROUND);
  const [sky, ground] = pick(
    (isUsual && LIGHTS[settings.WORLD]) || [[settings.SKY, settings.GROUND]],
  );
  // A blue platform over a blue river looks like water.
  const danger = settings.KIND === 'jump' && nearestName(settings.DANGER.color);
  const paints = PAINTS.filter((paint) => nearestName(paint) !== danger);
  const free = (name: keyof Settings) => !decided.has(name);
  return {
    ...settings,
    ...(free('SKY') && { SKY: sky }),
    ...(free('GROUND') && { GROUND: ground }),
    ...(free('PAINT') && settings.KIND !== 'shoot' && { PAINT: pick(paints) }),
  };
}
