import { shade, toHsl } from '../colors';
import type { Icon } from './icons';
import type { Idea } from './idea';
import { type Box, lettering } from './lettering';

export interface Canvas {
  width: number;
  height: number;
  /** What it is for: `logo`, `icon`, `texture`, `thumbnail` or `any`. */
  use: string;
}

const BRIGHT = ['#4aa3f0', '#f08ac0', '#ffb43a', '#5cc86a', '#9a6be0', '#35c8c0'];
const DARK = '#231a3a';

/** Puts an idea together as one SVG. `random` gives the same drawing for the same seed. */
export function compose(idea: Idea, canvas: Canvas, random: () => number): string {
  const { width, height, use } = canvas;
  const colour = BRIGHT[Math.floor(random() * BRIGHT.length)]!;
  const { title, things, place } = idea;
  const full = { x: 0, y: 0, w: width, h: height };
  const parts: string[] = [];

  if (use === 'icon') parts.push(tile(full, colour));
  else if (use === 'texture') parts.push(board(full, place?.sky ?? colour));
  else if (place || use === 'thumbnail') {
    parts.push(scene(full, place ?? SUNNY, random));
  }

  const room = inset(full, use === 'icon' || use === 'texture' ? 0.16 : 0.05);
  const titleShare = things.length > 0 ? (use === 'thumbnail' ? 0.38 : 0.46) : 1;
  if (things.length > 0) {
    const below = title
      ? { ...room, y: room.y + room.h * titleShare, h: room.h * (1 - titleShare) }
      : room;
    parts.push(...arrange(things, below, random));
  }
  if (title) {
    const above = { ...room, h: room.h * titleShare };
    parts.push(sign(title, idea.letters ?? '#ffc83d', inset(above, 0.04)));
  }
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${parts.join('')}</svg>`;
}

const SUNNY = { sky: '#4aa3f0', ground: '#58a848', night: false };

function inset({ x, y, w, h }: Box, share: number): Box {
  const edge = Math.min(w, h) * share;
  return { x: x + edge, y: y + edge, w: w - 2 * edge, h: h - 2 * edge };
}

// ---- What lies behind ----

function scene(
  { w, h }: Box,
  { sky, ground, night }: NonNullable<Idea['place']>,
  random: () => number,
): string {
  const back = `${gradient('sky', shade(sky, -0.08), shade(sky, 0.14))}<rect width="${w}" height="${h}" fill="url(#sky)"/>`;
  const stars = Array.from(
    { length: night ? 60 : 0 },
    () =>
      `<circle cx="${round(random() * w)}" cy="${round(random() * h * 0.7)}" r="${round((0.001 + random() * 0.003) * h)}" fill="#fff" opacity="${round(0.4 + random() * 0.6)}"/>`,
  ).join('');
  if (ground === sky) return back + stars;
  const hill = (level: number, rise: number, colour: string) =>
    `<path d="M0 ${round(h * level)}Q${round(w * (0.2 + random() * 0.2))} ${round(h * (level - rise))} ${w / 2} ${round(h * level)}T${w} ${round(h * level)}V${h}H0Z" fill="${colour}"/>`;
  return [back, stars, hill(0.72, 0.14, shade(ground, 0.08)), hill(0.82, 0.08, ground)].join('');
}

/** The button that an icon of a game usually is. */
function tile(box: Box, colour: string): string {
  const { x, y, w, h } = inset(box, 0.03);
  const round4 = round(Math.min(w, h) * 0.22);
  const line = round(Math.min(w, h) * 0.03);
  return `${gradient('tile', shade(colour, 0.1), shade(colour, -0.12))}<rect x="${round(x)}" y="${round(y)}" width="${round(w)}" height="${round(h)}" rx="${round4}" fill="url(#tile)" stroke="#fff" stroke-width="${line}"/>`;
}

/** A wooden sign's place is filled to its edges: it goes onto a part of the game. */
function board({ w, h }: Box, colour: string): string {
  const line = Math.min(w, h) * 0.035;
  return `<rect width="${w}" height="${h}" fill="${colour}"/><rect x="${round(line * 1.5)}" y="${round(line * 1.5)}" width="${round(w - line * 3)}" height="${round(h - line * 3)}" rx="${round(line * 2)}" fill="${shade(colour, 0.08)}" stroke="#fff" stroke-width="${round(line)}"/>`;
}

// ---- What stands on it ----

/** One thing fills the room; several stand in rows, the fullest row in front. */
function arrange(things: Icon[], { x, y, w, h }: Box, random: () => number): string[] {
  const count = things.length;
  const columns = Math.min(count, Math.ceil(Math.sqrt(count * (w / h))));
  const rows = Math.ceil(count / columns);
  const inFirst = count - columns * (rows - 1);
  const side = Math.min(w / columns, h / rows);
  return things.map((thing, at) => {
    const row = at < inFirst ? 0 : 1 + Math.floor((at - inFirst) / columns);
    const column = row === 0 ? at : (at - inFirst) % columns;
    const inRow = row === 0 ? inFirst : columns;
    const left = x + w / 2 + (column - inRow / 2) * side;
    const top = y + (h - rows * side) / 2 + row * side;
    return icon(thing, left, top, side, (random() - 0.5) * 14, random() < 0.4);
  });
}

function icon(
  { body }: Icon,
  x: number,
  y: number,
  side: number,
  turn: number,
  mirrored: boolean,
): string {
  const flip = mirrored ? 'translate(32 0) scale(-1 1)' : '';
  return `<g transform="translate(${round(x)} ${round(y)}) scale(${round(side / 32)}) rotate(${round(turn)} 16 16) ${flip}">${ownIds(body)}</g>`;
}

let drawn = 0;

/** Two drawings may call their colour ramps the same. */
function ownIds(body: string): string {
  drawn += 1;
  return body.replace(/\b(id="|url\(#|href="#)/g, `$1i${drawn}-`);
}

function sign(title: string, colour: string, box: Box): string {
  const { path, size } = lettering(title, box);
  if (!path) return '';
  const edge = toHsl(colour).l > 0.35 ? DARK : '#ffffff';
  const drop = round(size * 0.05);
  const stroke = (width: number, paint: string) =>
    `stroke="${paint}" stroke-width="${round(size * width)}" stroke-linejoin="round"`;
  return [
    gradient('letters', shade(colour, 0.1), shade(colour, -0.08)),
    `<path d="${path}" transform="translate(0 ${drop})" fill="${edge}" ${stroke(0.16, edge)}/>`,
    `<path d="${path}" fill="${edge}" ${stroke(0.14, edge)}/>`,
    `<path d="${path}" fill="url(#letters)"/>`,
  ].join('');
}

function gradient(id: string, top: string, bottom: string): string {
  return `<defs><linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient></defs>`;
}

function round(value: number): number {
  return Math.round(value * 100) / 100;
}
