import { rulesOf, type Settings } from '../settings';
import { builtName } from '../words/built';
import { COLORS, nearestName } from '../words/colors';
import { gradeOf } from '../words/grades';
import { type Noun, nounIn } from '../words/noun';
import { wordList } from '../words/word-list';
import { said } from '../words/wordings';
import { DANGERS } from '../words/worlds';
import { called, isHero } from './crowds';
import type { Told } from './index';

// What children call the parts of a game: platforms, walls, the water, and the gaps between.

type Names = [names: RegExp, word: string];

const BLOCKS: Names = [said('^((wall|cube|brick|box|block)[s]|boxes)$'), 'blocks'];
/** The names for what is the same in each kind of game, and the word that the rest of the builder knows. */
const SAME: Partial<Record<ReturnType<typeof rulesOf>, Names>> = {
  jump: [
    said(
      '^[NAME ]((pad|island|iceberg|cloud|stone|rock|ledge|plank|tile|cube|roof|rooftop|chimney|crate|table|bed|brick|block|platform)[s]|lilies|shel(f|ves)|branch[es]|boxes)$',
    ),
    'platforms',
  ],
  maze: [said('^[NAME ]((hedge|wall|bush|fence)[s]|bushes)$'), 'walls'],
  collect: BLOCKS,
  shoot: BLOCKS,
};
/** "the buildings should be red", where none were put up: what one jumps on. */
const JUMPED_ON = /^(?:buildings|houses|skyscrapers|planets|mushrooms)$/;
/** "make the cave bigger", where one is in it */
const PLACES = /^(?:cave|room|factory|city|town|village|zoo|kitchen|island|planet)$/;
/** What one climbs has one name in the game, and children have many. */
const CLIMBED = /^(?:tower|building|skyscraper|mountain|hill|cliff|ladder|tree|beanstalk)$/;
const GROUND: Names = [
  said('^(sand|dirt|earth|lawn|court|pitch|tiles|carpet|bottom|seabed)$'),
  'ground',
];
/** A race has one of its own. */
const ROAD: Names = [said('^(road|street|path)[s]$'), 'ground'];
export const WATER = said('^(water|sea|ocean|lake|river|pond|swamp|stream|creek|moat)$');

/** "the lily pads", where one jumps from platform to platform. */
export function partHere<N extends Noun | null>(settings: Settings, noun: N): N {
  if (!noun) return noun;
  const { HERO, DANGER, WORLD, ITEMS, KIND, CLIMB, BUILT } = settings;
  const { word } = noun;
  if (WATER.test(word)) {
    // Under water it is what one sees all around.
    if (WORLD === 'water') return { ...noun, part: 'sky', danger: null, world: null };
    // Whoever sails has it for the ground.
    if (HERO.ride?.shape === 'boat') return { ...noun, part: 'ground', danger: null, world: null };
    const isHere = KIND === 'jump' && /water|river/.test(DANGER.name);
    return { ...noun, ...nounIn('the water'), ...(isHere && { word: DANGER.name }) };
  }
  // "smaller blocks", where one smashes bricks
  if (/^blocks?$/.test(word) && ITEMS.some(({ plural }) => plural.endsWith('bricks')))
    return { ...noun, ...nounIn('the bricks') };
  if (isHero(settings, noun) || called(settings, word) || DANGER.name === word) return noun;
  if (noun.isThe && /^(?:collect|maze)$/.test(KIND) && PLACES.test(word))
    return { ...noun, part: 'world' };
  if (CLIMB && noun.isThe && CLIMBED.test(word)) return { ...noun, word: CLIMB };
  const isUsual = rulesOf(settings) === 'jump' && !BUILT.includes(builtName(word) ?? '');
  if (noun.isThe && isUsual && JUMPED_ON.test(word)) return { ...noun, ...nounIn('the platforms') };
  if (WORLD === 'snow' && word === 'ice') return { ...noun, ...nounIn('the ground') };
  const known = [SAME[rulesOf(settings)], GROUND, KIND === 'race' ? undefined : ROAD];
  const same = known.find((names) => names?.[0].test(word))?.[1];
  return same ? { ...noun, ...nounIn(`the ${same}`), danger: null } : noun;
}

/** The colour of what something is to be made of. */
export function colorOfMaterial(word: string): string | undefined {
  const { item, danger } = nounIn(word) ?? {};
  const color = COLORS[word] ?? MATERIALS[word] ?? (item ?? DANGERS[danger ?? ''])?.color;
  return color && COLORS[nearestName(color)];
}

const MATERIALS = wordList<string>({
  wood: COLORS.brown!,
  stone: COLORS.gray!,
  metal: COLORS.silver!,
  ice: COLORS.cyan!,
  snow: COLORS.white!,
  grass: COLORS.green!,
  trees: COLORS.green!,
  sea: COLORS.blue!,
  ocean: COLORS.blue!,
  river: COLORS.blue!,
  lake: COLORS.blue!,
  pond: COLORS.blue!,
  pool: COLORS.blue!,
  water: COLORS.blue!,
  moon: COLORS.gray!,
  desert: COLORS.yellow!,
  beach: COLORS.yellow!,
  mud: COLORS.brown!,
  fire: COLORS.orange!,
});

const GAPS = '(gaps?|holes?|space|distance)';
const APART = said(
  `${GAPS} .*(bigger|longer)|(more|bigger|longer) ${GAPS}|(further|farther|more) (apart|away from each other)|TOO close[ together]`,
);
const CLOSER = said(
  `(${GAPS}|jumps) .*(smaller|shorter)|jumps closer|(smaller|shorter) jumps|(fewer|less|smaller|shorter|no|many) ${GAPS}|closer (together|to each other)$|TOO far[ (apart|away)][ from each other]`,
);

const JUMPS = said(`^(${GAPS}|jumps?|river|water|lava)$`);

/** "make the gaps bigger", "the lily pads should be further apart", "a wider river" */
export function spread(settings: Settings, piece: string): Told[] | null {
  const { CLIMB, DANGER } = settings;
  const isOther = CLIMB || DANGER.name === 'traffic' || piece.startsWith('no more ');
  if (rulesOf(settings) !== 'jump' || isOther) return null;
  // The wider the river, the bigger the gaps; clouds may be what one stands on, and "no lava" asks for something else in
  // its place.
  const isGap = (word: string) =>
    !piece.startsWith('no ') &&
    word !== 'clouds' &&
    (DANGER.name.split(' ').includes(word) || (WATER.test(word) && WATER.test(DANGER.name)));
  const words = piece.split(' ').map((word) => {
    const grade = gradeOf(word) ?? '';
    if (/^(?:bigg|small|long|short)er$/.test(grade)) return grade;
    return isGap(word) ? 'gap' : word;
  });
  const text = words.join(' ');
  const isCloser = CLOSER.test(text);
  if (!isCloser && !APART.test(text)) return null;
  // "make the coins closer together"
  if (words.some((word) => called(settings, word))) return null;
  // "the hydrants come too close together"
  const [who, name = ''] = /^the ([a-z ]+) (?:is|are|comes?|stands?) /.exec(piece) ?? [];
  const part = who && partHere(settings, nounIn(`the ${name}`))?.part;
  if (who && part !== 'paint' && !JUMPS.test(name)) return null;
  const room = settings.ROOM * (isCloser ? 1.4 : 0.7);
  settings.ROOM = Math.round(Math.min(2, Math.max(0.75, room)) * 100) / 100;
  const told = isCloser
    ? 'The platforms are bigger now, so you land more easily.'
    : 'The platforms are smaller now, with bigger gaps between them.';
  return [{ about: 'ROOM', text: told }];
}
