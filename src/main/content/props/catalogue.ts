import { readFileSync } from 'node:fs';
import { appFile } from '../../app-files';
import { UNDO_STEP } from '../undo-step';
import { ICONS } from './icons';

export interface Prop {
  id: string;
  label: string;
  cat: 'Nature' | 'Build' | 'Buildings' | 'Fun' | 'Game';
  /** Luau that makes the parts, with the helpers. */
  body: string;
  /** The inner elements of an SVG picture. */
  icon: string;
}

function luauFile(name: string): string {
  return readFileSync(appFile('resources', 'props', `${name}.luau`), 'utf8');
}

/** What the bodies of the props are written with. */
export const HELPERS = luauFile('helpers');

export const JUMP_SCRIPT = luauFile('jump-pad-script');
export const COIN_SCRIPT = luauFile('coin-script');
export const CHECKPOINT_SCRIPT = luauFile('checkpoint-script');

function prop(id: string, label: string, cat: Prop['cat'], script?: string): Prop {
  const source = script ? `local SOURCE = [==[\n${script}]==]\n` : '';
  return { id, label, cat, body: source + luauFile(id), icon: ICONS[id]! };
}

export const PROPS: Prop[] = [
  prop('tree', 'Tree', 'Nature'),
  prop('pine', 'Pine Tree', 'Nature'),
  prop('rock', 'Rock', 'Nature'),
  prop('bush', 'Bush', 'Nature'),
  prop('mushroom', 'Mushroom', 'Nature'),
  prop('snowman', 'Snowman', 'Nature'),
  prop('fence', 'Fence', 'Build'),
  prop('bench', 'Bench', 'Build'),
  prop('lamp', 'Lamp Post', 'Build'),
  prop('crate', 'Crate', 'Build'),
  prop('barrel', 'Barrel', 'Build'),
  prop('table', 'Picnic Table', 'Build'),
  prop('house', 'House', 'Buildings'),
  prop('tower', 'Castle Tower', 'Buildings'),
  prop('bridge', 'Bridge', 'Buildings'),
  prop('arch', 'Portal Arch', 'Buildings'),
  prop('sign', 'Sign', 'Build'),
  prop('fountain', 'Water Fountain', 'Buildings'),
  prop('chest', 'Treasure Chest', 'Fun'),
  prop('campfire', 'Campfire', 'Fun'),
  prop('flag', 'Flag', 'Fun'),
  prop('cone', 'Traffic Cone', 'Fun'),
  prop('car', 'Car', 'Fun'),
  prop('ramp', 'Ramp', 'Game'),
  prop('jumppad', 'Jump Pad', 'Game', JUMP_SCRIPT),
  prop('coin', 'Coin', 'Game', COIN_SCRIPT),
  prop('checkpoint', 'Checkpoint', 'Game', CHECKPOINT_SCRIPT),
  prop('spawn', 'Spawn Pad', 'Game'),
];

const BEGIN = luauFile('frame-begin');
const PLACE = luauFile('frame-place');
const END = luauFile('frame-end');

/** A label stands in Luau texts and in the name of Studio's undo entry as it is. */
const SAFE_NAME = /^[A-Za-z][A-Za-z ]{1,30}$/;

/** One script for Studio: it makes the prop, sets it before the camera, and tells how that went. */
export function buildPropLuau(prop: Prop | undefined): string {
  if (!prop || !SAFE_NAME.test(prop.label)) throw new Error('bad prop');
  return [
    `local ID, LABEL = "${prop.id}", "${prop.label}"\n`,
    UNDO_STEP,
    BEGIN,
    HELPERS,
    'model.Name = LABEL\n',
    'local pivot, where = CFrame.new(), "origin"\n',
    'local built, problem = pcall(function()\n',
    prop.body,
    PLACE,
    'end)\n',
    END,
  ].join('');
}
