import { h } from '../elements';

/** A drawing made of boxes: sharp at every size, and its words stay words of our own. */
function picture(className: string, label: string, ...parts: HTMLElement[]): HTMLElement {
  const drawn = h('div', { class: `studio ${className}`, role: 'img' }, ...parts);
  drawn.ariaLabel = label;
  return drawn;
}

const part = (className: string, ...inside: (HTMLElement | string)[]) =>
  h('span', { class: className }, ...inside);

/** Studio's bottom-right corner, with the label to click circled. */
export function cornerPicture(): HTMLElement {
  return picture(
    'corner',
    'The bottom-right corner of Roblox Studio: the small label MCP off is circled.',
    part('command', '> Run a command'),
    part('bottom', part('label circled', 'MCP off')),
  );
}

export interface Clip {
  element: HTMLElement;
  /** It also begins anew whenever it comes into view, and rests while hidden. */
  restart(): void;
}

/** A short clip that goes round: the label in the corner is clicked, and its switch is put to ON. */
export function mcpClip(): Clip {
  const element = picture(
    'clip',
    'In the bottom-right corner of Roblox Studio, MCP off is clicked and its switch is put to ON.',
    part('ribbon'),
    part('view', part('plate')),
    part('explorer'),
    part('command', '> Run a command'),
    part('bottom', part('label off', 'MCP off'), part('label on', 'MCP · 1')),
    part('switchBox', 'Enable Studio as MCP server', part('toggle')),
    part('pointer'),
  );
  return {
    element,
    restart() {
      for (const animation of element.getAnimations({ subtree: true })) animation.currentTime = 0;
    },
  };
}
