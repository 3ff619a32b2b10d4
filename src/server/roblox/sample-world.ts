import { Resvg } from '@resvg/resvg-js';
import type { RobloxAsset, RobloxWorld } from './roblox';
import { writeMesh } from './write-mesh';
import { type PlaceItem, writePlace } from './write-place';

const PLAYER = { userId: '4100200', name: 'sunny_builder', displayName: 'Sunny' };
const MINE = { userId: PLAYER.userId };
const SOMEBODY = { userId: '77' };
const WOOD = 512;
const GRASS = 1280;
const NEON = 288;
const PLASTIC = 272;

type Triple = [number, number, number];

interface Look {
  cls?: string;
  color: Triple;
  material?: number;
  /** Degrees around the vertical. */
  turn?: number;
  /** Ball, Block or Cylinder, by Roblox's numbers. */
  shape?: 0 | 1 | 2;
  props?: PlaceItem['props'];
  children?: PlaceItem[];
}

function part(name: string, at: Triple, size: Triple, look: Look): PlaceItem {
  const { cls = 'Part', color, material = PLASTIC, turn = 0, shape, props, children = [] } = look;
  const [sin, cos] = [Math.sin((turn * Math.PI) / 180), Math.cos((turn * Math.PI) / 180)];
  return {
    cls,
    props: {
      Name: ['string', name],
      Anchored: ['bool', true],
      CFrame: ['frame', turn ? [...at, cos, 0, sin, 0, 1, 0, -sin, 0, cos] : at],
      size: ['vector', size],
      Color3uint8: ['color', color],
      Material: ['enum', material],
      ...(shape !== undefined && { shape: ['enum', shape] }),
      ...props,
    },
    children,
  };
}

/** A cylinder lies along X; this one stands. */
function column(name: string, at: Triple, height: number, width: number, look: Look): PlaceItem {
  const made = part(name, at, [height, width, width], { ...look, shape: 2 });
  return {
    ...made,
    props: { ...made.props, CFrame: ['frame', [...at, 0, -1, 0, 1, 0, 0, 0, 0, 1]] },
  };
}

function tree(x: number, z: number, height = 9): PlaceItem[] {
  const leaves = { color: [74, 151, 75] as Triple, shape: 0 as const, material: GRASS };
  return [
    column('Trunk', [x, height / 2, z], height, 2, { color: [124, 92, 70], material: WOOD }),
    part('Leaves', [x, height + 2, z], [8, 8, 8], leaves),
    part('Leaves', [x + 2.5, height, z + 1], [5, 5, 5], leaves),
  ];
}

function house(): PlaceItem[] {
  const wall = { color: [245, 205, 160] as Triple };
  const roof = { cls: 'WedgePart', color: [196, 60, 48] as Triple, material: WOOD };
  return [
    part('Back', [-26, 6, -38], [20, 12, 1], wall),
    part('Left', [-35.5, 6, -31], [1, 12, 14], wall),
    part('Right', [-16.5, 6, -31], [1, 12, 14], wall),
    part('Front', [-32, 6, -24.5], [8, 12, 1], wall),
    part('Front', [-20, 6, -24.5], [8, 12, 1], wall),
    part('Roof', [-26, 15, -27], [22, 6, 8], { ...roof, turn: 180 }),
    part('Roof', [-26, 15, -35], [22, 6, 8], roof),
  ];
}

function path(): PlaceItem[] {
  const colors: Triple[] = [
    [255, 89, 89],
    [255, 176, 0],
    [255, 225, 80],
    [91, 193, 90],
    [60, 150, 240],
    [170, 100, 230],
  ];
  return colors.map((color, i) =>
    part(`Step${i + 1}`, [12 + i * 7, 1 + i * 2, -12 - i * 4], [6, 1, 6], {
      color,
      material: NEON,
    }),
  );
}

function castle(): PlaceItem[] {
  return [
    part('Baseplate', [0, -2, 0], [160, 4, 160], { color: [120, 190, 90], material: GRASS }),
    part('Spawn', [0, 0.5, 18], [10, 1, 10], { cls: 'SpawnLocation', color: [230, 230, 235] }),
    ...house(),
    ...tree(-8, -20),
    ...tree(-44, -10, 12),
    ...tree(24, 10, 7),
    ...path(),
    part('Sign', [0, 5, -8], [12, 6, 1], {
      color: [124, 92, 70],
      material: WOOD,
      turn: 180,
      children: [{ cls: 'Decal', props: { Texture: ['string', 'rbxassetid://4100303'] } }],
    }),
    part('Gem', [47, 18, -32], [4, 6, 4], {
      cls: 'MeshPart',
      color: [80, 220, 255],
      props: { MeshId: ['string', 'rbxassetid://4100302'] },
      children: [
        {
          cls: 'PointLight',
          props: {
            Range: ['float', 24],
            Brightness: ['float', 2],
            Color: ['color', [80, 230, 255]],
          },
        },
        {
          cls: 'Sound',
          props: {
            SoundId: ['string', 'rbxassetid://4100304'],
            Playing: ['bool', true],
            Looped: ['bool', true],
          },
        },
      ],
    }),
    part('Statue', [30, 4, 26], [5, 8, 5], {
      cls: 'MeshPart',
      color: [163, 162, 165],
      props: { MeshId: ['string', 'rbxassetid://7700001'] },
    }),
  ];
}

function race(): PlaceItem[] {
  const track = Array.from({ length: 24 }, (_, i) => {
    const turn = (i / 24) * 360;
    const angle = (turn * Math.PI) / 180;
    const at: Triple = [Math.sin(angle) * 60, 0.2, Math.cos(angle) * 60];
    return part('Road', at, [17, 0.4, 14], { color: i % 2 ? [90, 90, 100] : [75, 75, 85], turn });
  });
  return [
    part('Ground', [0, -2, 0], [200, 4, 200], { color: [224, 200, 140] }),
    part('Start', [0, 0.7, 60], [6, 0.6, 14], { cls: 'SpawnLocation', color: [255, 255, 255] }),
    ...track,
    ...[0, 1, 2, 3].flatMap((i) => tree(Math.sin(i * 1.6) * 30, Math.cos(i * 1.6) * 30)),
  ];
}

function placeOf(parts: PlaceItem[], time: string): Buffer {
  return writePlace([
    { cls: 'Workspace', props: { Name: ['string', 'Workspace'] }, children: parts },
    { cls: 'Lighting', props: { Name: ['string', 'Lighting'], TimeOfDay: ['string', time] } },
  ]);
}

function gem(): Buffer {
  const ring = Array.from({ length: 6 }, (_, i) => {
    const angle = (i / 6) * 2 * Math.PI;
    return [Math.cos(angle), 0.3, Math.sin(angle)];
  });
  const points = [[0, 1, 0], [0, -1.4, 0], ...ring];
  const faces = ring.flatMap((_, i) => {
    const [a, b] = [2 + i, 2 + ((i + 1) % 6)];
    return [
      [0, b, a],
      [1, a, b],
    ];
  });
  return writeMesh(
    points.map((point) => [point, [0, 1, 0], [0.5, 0.5]]),
    faces,
  );
}

function picture(): Buffer {
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 128">
    <rect width="256" height="128" rx="14" fill="#ffe9a8"/>
    <circle cx="206" cy="40" r="24" fill="#ffb300"/>
    <path d="M20 108 L80 36 L128 96 L160 62 L206 108 Z" fill="#4caf50"/>
    <path d="M60 108 V74 H74 V64 H86 V74 H100 V108 Z" fill="#d9534f"/></svg>`;
  // Reading the fonts of this computer takes longer than all else at a start.
  return new Resvg(drawing, { font: { loadSystemFonts: false } }).render().asPng();
}

/** Three notes, over and over. */
function tune(): Buffer {
  const rate = 11_025;
  const samples = Int16Array.from({ length: rate * 3 }, (_, i) => {
    const note = [523, 659, 784][Math.floor(i / rate)]!;
    const fade = 1 - (i % rate) / rate;
    return Math.sin((i / rate) * note * 2 * Math.PI) * fade * 6000;
  });
  const data = Buffer.from(samples.buffer);
  const header = Buffer.alloc(44);
  header.write('RIFF');
  header.writeUInt32LE(36 + data.length, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(rate, 24);
  header.writeUInt32LE(rate * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(data.length, 40);
  return Buffer.concat([header, data]);
}

/** A player with games to bring over, for tries on this computer. */
export function sampleWorld(): RobloxWorld {
  const mine = (id: string, type: string, name: string, bytes: Buffer): RobloxAsset => ({
    id,
    type,
    name,
    bytes,
    creator: MINE,
  });
  return {
    player: PLAYER,
    games: [
      { universeId: '4100', name: 'Rainbow Steps', placeId: '4100301' },
      { universeId: '4200', name: 'Desert Race', placeId: '4200301', visibility: 'PRIVATE' },
    ],
    assets: [
      mine('4100301', 'Place', 'Rainbow Steps', placeOf(castle(), '14:00:00')),
      mine('4200301', 'Place', 'Desert Race', placeOf(race(), '15:40:00')),
      mine('4100302', 'Mesh', 'Gem', gem()),
      mine('4100303', 'Image', 'Sign', picture()),
      mine('4100304', 'Audio', 'Tune', tune()),
      { id: '7700001', type: 'Mesh', name: 'Old statue', creator: SOMEBODY },
    ],
  };
}
