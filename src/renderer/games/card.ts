import { creditLine, type MyGamesCard } from '../../common/games/my-games';
import { h } from '../elements';
import { ago } from './ago';
import { switchButton } from './remix-switch';

export type Action =
  | 'play'
  | 'roblox'
  | 'continue'
  | 'editor'
  | 'export'
  | 'versions'
  | 'rename'
  | 'save'
  | 'share'
  | 'post'
  | 'delete';

export interface CardActions {
  /** Runs an action of this card; its button is off meanwhile. */
  press(action: Action, game: MyGamesCard, card: HTMLElement): void;
  remixSwitched: Parameters<typeof switchButton>[2];
}

const LABELS: Record<Action, string> = {
  play: '▶ Play',
  roblox: '🟥 Build it on Roblox',
  continue: '🔨 Continue Build',
  editor: '🛠 Open in Godot editor',
  export: '📤 Export',
  versions: '🕘 Versions',
  rename: '✏️ Rename',
  save: '☁️ Save',
  share: '📣 Share with friends',
  post: '📰 Post to my feed',
  delete: '🗑 Delete',
};

/** What a child comes for; the rest is for once in a while. */
const MAIN: Record<string, Action[]> = {
  web: ['play', 'continue'],
  godot: ['play', 'roblox', 'continue', 'editor'],
  roblox: ['roblox', 'continue'],
};

export function drawCard(game: MyGamesCard, isOpen: boolean, actions: CardActions): HTMLElement {
  const { id, name, engine, from, updated, saved, imported } = game;
  const kind = engine === 'web' || engine === 'roblox' ? engine : 'godot';
  const button = (action: Action, className: string) =>
    h('button', {
      type: 'button',
      class: className,
      text: LABELS[action],
      'data-act': action,
      'aria-label': `${LABELS[action]}: ${name}`,
      on: { click: () => actions.press(action, game, card) },
    });
  const main = MAIN[kind]!.filter((action) => !(imported && action === 'roblox'));
  const isRoblox = kind === 'roblox';
  const credit = creditLine(game.remix);

  const card: HTMLElement = h(
    'article',
    { class: isOpen ? 'myCard cur' : 'myCard', 'data-id': id },
    h(
      'header',
      {},
      h('strong', { text: name || 'My game' }),
      isOpen && h('span', { class: 'badge', text: 'Open now' }),
    ),
    h(
      'div',
      { class: 'about note' },
      h('span', { text: from === 'phone' ? '📱 Phone' : '💻 PC' }),
      h('span', { text: { web: '🌐 Web', godot: 'Godot', roblox: 'Roblox' }[kind] }),
      h('span', { text: `${saved ? 'Saved' : 'On this PC'} · updated ${ago(updated)}` }),
      credit && h('span', { text: credit }),
    ),
    h(
      'div',
      { class: 'row main' },
      main.map((action) => button(action, action === 'play' ? 'gold' : '')),
    ),
    h(
      'div',
      { class: 'row quiet' },
      imported && button('export', 'small'),
      !isRoblox && button('versions', 'small'),
      game.remixKnown &&
        !isRoblox &&
        !imported &&
        switchButton(id, game.remixOff, actions.remixSwitched),
      !isRoblox && button('rename', 'small'),
      button('save', 'small'),
      button('share', 'small'),
      button('post', 'small'),
      button('delete', 'small'),
    ),
  );
  return card;
}
