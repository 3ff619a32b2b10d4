import { BUSY } from '../build';

type Shelf = 'templates' | 'props';

/** Which shelves are open; all are closed at every start. */
export function createShelves() {
  const open = { templates: false, props: false };
  return {
    isOpen: (name: Shelf) => open[name],
    toggle(name: Shelf) {
      open[name] = !open[name];
      return open[name];
    },
    set(name: Shelf, value: boolean) {
      open[name] = value;
    },
  };
}

export function shelfLabel(name: string, count?: number | null, open?: boolean): string {
  return `${open ? '▾' : '▸'} ${name}${count == null ? '' : ` (${count})`}`;
}

interface PropsState {
  engine: string;
  connected: boolean;
  running: boolean;
}

export function propsEnabled({ engine, connected, running }: PropsState): boolean {
  return engine === 'roblox' && connected && !running;
}

export function propsHint({ engine, connected, running }: PropsState): string {
  if (engine !== 'roblox') return 'Roblox only for now.';
  if (!connected) return 'Connect to Roblox Studio to add props.';
  return running ? BUSY.text : '';
}
