import {
  type CharacterLook,
  colourPlayer,
  LOOK_COLORS,
  LOOK_PARTS,
  type LookPart,
  normalizeLook,
} from '../common/character-look';
import { h, note } from './elements';

/** The doll's pieces from its top left, in pixels: x, y, width, height. */
const DOLL: [part: LookPart, x: number, y: number, width: number, height: number][] = [
  ['hair', 29, 0, 34, 12],
  ['skin', 29, 12, 34, 30],
  ['shirt', 22, 43, 48, 47],
  ['skin', 5, 45, 16, 44],
  ['skin', 71, 45, 16, 44],
  ['pants', 23, 91, 22, 48],
  ['pants', 48, 91, 22, 48],
];

/** The colours of the player's character, and where they are chosen. */
export const BvlAvatarProfile = {
  colors: LOOK_COLORS,
  normalize: normalizeLook,
  apply: colourPlayer,
  editor,
};

/** Picks a colour for each part. It saves nothing: `onChange` gets the whole look after every choice. */
function editor(look: unknown, onChange: (look: CharacterLook) => void): HTMLElement {
  const chosen = normalizeLook(look);
  const doll = h('div', { class: 'doll', role: 'img', 'aria-label': 'Character colour preview' });
  const pieces = DOLL.map(([part, x, y, width, height]) => {
    const piece = h('span');
    Object.assign(piece.style, {
      left: `${x}px`,
      top: `${y}px`,
      width: `${width}px`,
      height: `${height}px`,
    });
    doll.append(piece);
    return { part, piece };
  });
  const draw = () => {
    for (const { part, piece } of pieces) piece.style.background = LOOK_COLORS[part][chosen[part]]!;
  };
  draw();

  const rows = LOOK_PARTS.map((part) => {
    const list = h(
      'select',
      { 'aria-label': `${part} colour` },
      ...LOOK_COLORS[part].map((color, index) => {
        const entry = h('option', { value: index, bg: color, text: `Colour ${index + 1}` });
        entry.style.color = isLight(color) ? '#000' : '#fff';
        entry.selected = index === chosen[part];
        return entry;
      }),
    );
    list.onchange = () => {
      chosen[part] = list.selectedIndex;
      draw();
      onChange({ ...chosen });
    };
    return h('label', {}, part.charAt(0).toUpperCase() + part.slice(1), list);
  });
  return h(
    'section',
    { class: 'card lookEditor' },
    h('h3', { text: 'Your Vellumo game character' }),
    h('div', { class: 'lookRow' }, doll, h('div', { class: 'lookParts' }, ...rows)),
    note(
      'Save below. This character is used in new ready-to-play Vellumo Godot games on PC and phone. Existing games keep their characters.',
    ),
  );
}

function isLight(color: string): boolean {
  const [r, g, b] = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  return r! * 0.3 + g! * 0.6 + b! * 0.1 > 130;
}
