/*
 * Makes a small catalog without any files: models put together from boxes and many-sided pieces,
 * and pictures drawn as SVG. The pieces are written out as Wavefront text and go through `readObj`
 * and `writeGlb`, as the library's models do, but without `resize`. Pictures are rendered to PNG.
 * Each entry is built once when the set is made, to learn its size, and again at every `load`.
 */
import { Resvg } from '@resvg/resvg-js';
import { type Entry, MATERIAL_USAGE, MODEL_USAGE } from './entry';
import { readObj } from './models/read-obj';
import { writeGlb } from './models/write-glb';

/**
 * Red, green and blue from 0 to 1. The keys serve as material names too: `materials` defines them
 * and `pieceLines` refers to them, so both must use them unchanged.
 */
const COLORS = {
  wood: '0.55 0.36 0.2',
  dark: '0.32 0.2 0.12',
  cloth: '0.75 0.22 0.2',
  pale: '0.93 0.9 0.82',
  leaf: '0.26 0.55 0.24',
  stone: '0.55 0.55 0.57',
  iron: '0.3 0.31 0.35',
  gold: '0.95 0.75 0.2',
};

/**
 * A piece of a model: its name, its colour, how wide, high and deep it is, and where the middle of its
 * bottom stands. A number of sides makes it round, and `top` says how much of it is left up there.
 */
type Piece = [
  name: string,
  color: keyof typeof COLORS,
  size: number[],
  at: number[],
  sides?: number,
  top?: number,
];

/** Four of a piece, this far from the middle. */
function legs(color: Piece[1], height: number, x: number, z: number): Piece[] {
  // For the table, 0.62 and 0.32 put legs at x = ±0.62 and z = ±0.32. They share a name, so
  // `readObj` gathers them into one mesh.
  return [-x, x].flatMap((left) =>
    [-z, z].map((front): Piece => ['Leg', color, [0.07, height, 0.07], [left, 0, front]]),
  );
}

/**
 * Sizes and places go into the file as they stand, so they are metres. Where pieces are stacked,
 * `top` has to fit the next one: the barrel's lower half is 0.6 wide and grows by 1.18 to 0.708,
 * the width of the upper half. The armchair has the same ID and title as the one `readFurniture`
 * marks for the application's check, so that can be found with or without the library.
 */
const MODELS: [id: string, title: string, tags: string, pieces: Piece[]][] = [
  [
    'ph-models-ArmChair_01-ArmChair_01_1k.gltf',
    'ArmChair 01',
    'armchair chair seat furniture',
    [
      ['Seat', 'cloth', [0.6, 0.25, 0.7], [0, 0.15, 0.05]],
      ['Back', 'cloth', [0.9, 0.8, 0.18], [0, 0.15, -0.36]],
      ['Arm', 'cloth', [0.15, 0.5, 0.75], [-0.375, 0.1, 0.02]],
      ['Arm', 'cloth', [0.15, 0.5, 0.75], [0.375, 0.1, 0.02]],
      ...legs('dark', 0.15, 0.38, 0.33),
    ],
  ],
  [
    'own-table',
    'Table',
    'desk furniture',
    [['Top', 'wood', [1.4, 0.06, 0.8], [0, 0.7, 0]], ...legs('dark', 0.7, 0.62, 0.32)],
  ],
  [
    'own-bed',
    'Bed',
    'sleep bedroom furniture',
    [
      ['Frame', 'wood', [1, 0.3, 2], [0, 0, 0]],
      ['Head', 'wood', [1, 0.9, 0.08], [0, 0, -1]],
      ['Blanket', 'cloth', [0.96, 0.15, 1.4], [0, 0.3, 0.28]],
      ['Pillow', 'pale', [0.7, 0.14, 0.4], [0, 0.3, -0.7]],
    ],
  ],
  [
    'own-chest',
    'Treasure chest',
    'gold pirate box loot',
    [
      ['Box', 'wood', [1, 0.5, 0.6], [0, 0, 0]],
      ['Lid', 'dark', [1.04, 0.2, 0.64], [0, 0.5, 0]],
      ['Lock', 'gold', [0.14, 0.18, 0.06], [0, 0.42, 0.32]],
      ['Band', 'iron', [0.08, 0.72, 0.66], [-0.35, 0, 0]],
      ['Band', 'iron', [0.08, 0.72, 0.66], [0.35, 0, 0]],
    ],
  ],
  [
    'own-barrel',
    'Barrel',
    'wood keg pirate',
    [
      ['Barrel', 'wood', [0.6, 0.45, 0.6], [0, 0, 0], 14, 1.18],
      ['Barrel', 'wood', [0.708, 0.45, 0.708], [0, 0.45, 0], 14, 0.85],
      ['Ring', 'iron', [0.73, 0.07, 0.73], [0, 0.41, 0], 14],
    ],
  ],
  [
    'own-crate',
    'Crate',
    'wood box',
    [
      ['Box', 'wood', [0.9, 0.9, 0.9], [0, 0.05, 0]],
      ['Edge', 'dark', [1, 0.1, 1], [0, 0, 0]],
      ['Edge', 'dark', [1, 0.1, 1], [0, 0.9, 0]],
    ],
  ],
  [
    'own-tree',
    'Tree',
    'plant forest nature garden',
    [
      ['Trunk', 'dark', [0.4, 1.2, 0.4], [0, 0, 0], 8, 0.8],
      ['Leaves', 'leaf', [2.2, 1.6, 2.2], [0, 1, 0], 9, 0.3],
      ['Leaves', 'leaf', [1.6, 1.5, 1.6], [0, 2, 0], 9, 0],
    ],
  ],
  [
    'own-rock',
    'Rock',
    'stone boulder nature',
    [
      ['Rock', 'stone', [1.2, 0.4, 1], [0, 0, 0], 7, 1.1],
      ['Rock', 'stone', [1.32, 0.45, 1.1], [0, 0.4, 0], 7, 0.4],
    ],
  ],
  [
    'own-lamp',
    'Street lamp',
    'light lantern outdoor',
    [
      ['Foot', 'iron', [0.4, 0.15, 0.4], [0, 0, 0], 10, 0.6],
      ['Pole', 'iron', [0.1, 2.6, 0.1], [0, 0.1, 0], 8],
      ['Light', 'gold', [0.3, 0.35, 0.3], [0, 2.7, 0], 8, 1.4],
      ['Roof', 'iron', [0.5, 0.2, 0.5], [0, 3.05, 0], 8, 0.1],
    ],
  ],
  [
    'own-shelf',
    'Bookshelf',
    'bookcase books furniture',
    [
      ...[-0.48, 0.48].map((x): Piece => ['Side', 'wood', [0.04, 1.8, 0.3], [x, 0, 0]]),
      ...[0, 0.6, 1.2, 1.76].map((y): Piece => ['Board', 'wood', [1, 0.04, 0.3], [0, y, 0]]),
      ['Books', 'cloth', [0.6, 0.3, 0.2], [-0.14, 0.64, 0]],
      ['Books', 'leaf', [0.5, 0.34, 0.2], [0.15, 1.24, 0]],
    ],
  ],
  [
    'own-fence',
    'Fence',
    'garden farm wood',
    [
      ...[-0.9, -0.45, 0, 0.45, 0.9].map(
        (x): Piece => ['Post', 'pale', [0.14, 1, 0.05], [x, 0, 0]],
      ),
      ...[0.25, 0.7].map((y): Piece => ['Rail', 'pale', [2, 0.1, 0.04], [0, y, -0.04]]),
    ],
  ],
  [
    'own-tower',
    'Castle tower',
    'knight king stone building',
    [
      ['Wall', 'stone', [3, 5, 3], [0, 0, 0], 12, 0.9],
      ['Rim', 'stone', [3.2, 0.5, 3.2], [0, 5, 0], 12],
      ['Roof', 'cloth', [3.4, 2.4, 3.4], [0, 5.5, 0], 12, 0],
      ['Door', 'dark', [0.9, 1.7, 0.3], [0, 0, 1.4]],
    ],
  ],
];

/**
 * Each drawing is the inside of an SVG of 256 by 256 and starts with a rectangle over the whole
 * square, so nothing shows through between the lines.
 */
const MATERIALS: [id: string, title: string, tags: string, drawing: string][] = [
  [
    'own-wood',
    'Wood planks',
    'brown floor',
    '<rect width="256" height="256" fill="#9a6a3c"/><path d="M0 1h256M0 65h256M0 129h256M0 193h256M60 0v64M180 64v64M90 128v64M210 192v64" stroke="#5f3c1e" stroke-width="4"/>',
  ],
  [
    'own-stone',
    'Stone wall',
    'grey castle',
    '<rect width="256" height="256" fill="#8b8d92"/><path d="M0 2h256M0 66h256M0 130h256M0 194h256M2 0v64M130 0v64M66 64v64M194 64v64M2 128v64M130 128v64M66 192v64M194 192v64" stroke="#5b5d63" stroke-width="6"/>',
  ],
  [
    'own-cloth',
    'Linen cloth',
    'fabric white',
    '<rect width="256" height="256" fill="#f2efe8"/><path d="M32 0v256M96 0v256M160 0v256M224 0v256M0 32h256M0 96h256M0 160h256M0 224h256" stroke="#d9d4c8" stroke-opacity=".6" stroke-width="20"/>',
  ],
];

/** A small set for computers without the big library. */
export function ownModels(): Entry[] {
  return [
    ...MODELS.map(([id, title, tags, pieces]) => {
      // The pieces use colours only, so there is no picture to look up.
      const load = () => writeGlb(readObj(wavefront(pieces), materials(), () => undefined));
      return ownEntry({
        id,
        title,
        tags,
        load,
        kinds: ['model'],
        format: 'glb',
        status: 'A simple model in plain colours.',
        usage: MODEL_USAGE,
      });
    }),
    ...MATERIALS.map(([id, title, tags, drawing]) => {
      const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">${drawing}</svg>`;
      return ownEntry({
        id,
        title,
        tags,
        // The drawings have no text, so the computer's fonts need not be loaded.
        load: () => new Resvg(svg, { font: { loadSystemFonts: false } }).render().asPng(),
        kinds: ['material', 'texture', 'image'],
        format: 'png',
        status: 'A picture for surfaces that repeats without seams.',
        usage: MATERIAL_USAGE,
      });
    }),
  ];
}

function ownEntry(
  entry: Omit<Entry, 'bytes' | 'license' | 'source' | 'load'> & { load(): Uint8Array },
): Entry {
  // Possible because `load` gives its bytes at once here, not as a promise. The size is therefore
  // exact, at the price of building every entry when the set is made.
  const bytes = entry.load().length;
  return { ...entry, bytes, license: 'Free to use in your games', source: 'Vellumo' };
}

function materials(): string {
  // Every colour is defined for every model; `readObj` keeps those in use. The shininess of 10
  // comes out as a roughness of about 0.41.
  return Object.entries(COLORS)
    .map(([name, color]) => `newmtl ${name}\nKd ${color}\nNs 10`)
    .join('\n');
}

function wavefront(pieces: Piece[]): string {
  // The pieces can simply be joined: their faces count corners backwards, so no numbers have to be
  // shifted for what came before.
  return pieces.map(pieceLines).join('\n');
}

/** A ring of corners below and one above, with a face on every side. Counted from the end of the list. */
function pieceLines([name, color, [width, height, depth], [x, y, z], sides = 4, top = 1]: Piece) {
  // A box has its corners where the middle of a side would be.
  const [start, reach] = sides === 4 ? [Math.PI / 4, Math.SQRT1_2] : [0, 0.5];
  // `reach` is half the width for a round piece. A box starts at 45 degrees, where the cosine and
  // √½ multiply to 0.5, so a width of 1 has its corners at exactly ±0.5. `part` is 1 for the lower
  // ring and `top` for the upper.
  const ring = (up: number, part: number) =>
    Array.from({ length: sides }, (_, i) => {
      // The angle goes down from corner to corner, which runs counterclockwise as seen from above.
      // The upper face therefore points up in this order.
      const angle = start - (i * 2 * Math.PI) / sides;
      const across = x! + Math.cos(angle) * reach * width! * part;
      const along = z! + Math.sin(angle) * reach * depth! * part;
      return `v ${across} ${y! + up} ${along}`;
    });
  // A piece's corners are the last in the list when its faces are read. For a box the lower ring
  // is -8 to -5 and the upper -4 to -1. The remainder closes the ring: corner 4 is corner 0 again.
  const below = (i: number) => (i % sides) - 2 * sides;
  const above = (i: number) => (i % sides) - sides;
  const all = Array.from({ length: sides }, (_, i) => i);
  // Both rings have to stand before the faces, which count back from the end. The lower face is
  // reversed so that it points down, and the sides run so that they point outwards. With smoothing
  // off every face keeps its own corners, so a box has 6 × 4 = 24. Where `top` is 0 the upper
  // corners fall into one point; the upper face has no area then, and `faceOf` drops it.
  return [
    `o ${name}`,
    `usemtl ${color}`,
    's off',
    ...ring(0, 1),
    ...ring(height!, top),
    `f ${all.map(below).reverse().join(' ')}`,
    `f ${all.map(above).join(' ')}`,
    ...all.map((i) => `f ${below(i)} ${below(i + 1)} ${above(i + 1)} ${above(i)}`),
  ].join('\n');
}
