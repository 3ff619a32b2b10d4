import type { MiniWindow } from './window';

interface Spot {
  x: number;
  y: number;
}

interface Placement {
  /** The part of a screen over which the player shows big. */
  slot: HTMLElement | null;
  min: boolean;
  inGame: boolean;
  place(): void;
  /** Lets the player be dragged by its grip. */
  connect(window: MiniWindow): void;
  /** Places it five times a second, so that it follows a slot that is scrolled. */
  start(): void;
  stop(): void;
}

const EVERY_MS = 200;
/** Lengths of a scrolled page are no whole pixels. */
const TOLERANCE = 1;

/** Decides where the player's window stands. The spots to which it was dragged last as long as the page. */
export function createPlacement(opened: () => MiniWindow | null): Placement {
  let pos: Spot | null = null;
  let gpos: Spot | null = null;
  let drag: Spot | null = null;
  let loop = 0;

  const placement: Placement = {
    slot: null,
    min: false,
    inGame: false,

    place() {
      const shown = opened();
      if (!shown) return;
      const { style } = shown.box;
      const { slot, inGame, min } = placement;
      const area = slot && !inGame && !min ? wholeOnScreen(slot) : null;
      if (area) {
        shown.mode = 'big';
        move(style, area.left, area.top);
        size(style, `${area.width}px`, `${area.height}px`);
        return;
      }
      shown.mode = inGame ? 'game' : 'mini';
      size(style, '', '');
      const spot = inGame ? gpos : pos;
      if (spot) {
        const inside = keepInside(spot, shown.box);
        move(style, inside.x, inside.y);
      } else if (style.left) {
        for (const side of ['left', 'top', 'right', 'bottom'] as const) style[side] = '';
      }
    },

    connect(shown) {
      const { grip, box } = shown;
      grip.onpointerdown = (event) => {
        if (shown.mode === 'big' || event.button !== 0) return;
        const { left, top } = box.getBoundingClientRect();
        drag = { x: event.clientX - left, y: event.clientY - top };
        grip.setPointerCapture(event.pointerId);
        event.preventDefault();
      };
      grip.onpointermove = ({ clientX, clientY }) => {
        if (!drag) return;
        const spot = keepInside({ x: clientX - drag.x, y: clientY - drag.y }, box);
        if (placement.inGame) gpos = spot;
        else pos = spot;
        placement.place();
      };
      const drop = () => {
        drag = null;
      };
      grip.onpointerup = drop;
      grip.onpointercancel = drop;
    },

    start() {
      if (loop) return;
      const again = () => {
        placement.place();
        loop = opened() ? window.setTimeout(again, EVERY_MS) : 0;
      };
      loop = window.setTimeout(again, EVERY_MS);
    },
    stop() {
      clearTimeout(loop);
      loop = 0;
      drag = null;
    },
  };
  return placement;
}

/** Its box when all of it can be seen: neither the window's edge nor a scrolled element cuts it off. */
function wholeOnScreen(slot: HTMLElement): DOMRect | null {
  const area = slot.getBoundingClientRect();
  const within = (top: number, bottom: number) =>
    area.top >= top - TOLERANCE && area.bottom <= bottom + TOLERANCE;
  if (!slot.isConnected || area.width <= 0 || !within(0, window.innerHeight)) return null;
  for (let around = slot.parentElement; around; around = around.parentElement) {
    // What the body or the root hides beyond its edge, the window does not show either.
    if (around === document.body) break;
    if (getComputedStyle(around).overflowY === 'visible') continue;
    const { top, bottom } = around.getBoundingClientRect();
    if (!within(top, bottom)) return null;
  }
  return area;
}

function keepInside({ x, y }: Spot, { offsetWidth, offsetHeight }: HTMLElement): Spot {
  const most = (room: number, taken: number) => Math.max(0, room - taken);
  return {
    x: Math.min(Math.max(0, x), most(window.innerWidth, offsetWidth)),
    y: Math.min(Math.max(0, y), most(window.innerHeight, offsetHeight)),
  };
}

function move(style: CSSStyleDeclaration, left: number, top: number): void {
  style.left = `${left}px`;
  style.top = `${top}px`;
  style.right = 'auto';
  style.bottom = 'auto';
}

function size(style: CSSStyleDeclaration, width: string, height: string): void {
  style.width = width;
  style.height = height;
}
