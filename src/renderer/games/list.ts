import type { MyGamesCard, MyGamesReply } from '../../common/games/my-games';
import { bvl } from '../bridge';
import { button, h } from '../elements';
import { orFailure } from '../jobs';
import { drawCard } from './card';
import { cardActions } from './card-actions';

const SECTIONS: { title: string; holds(engine: string): boolean }[] = [
  { title: '🟥 Roblox games', holds: (kind) => kind === 'roblox' },
  { title: '🎮 Godot / Web games', holds: (kind) => !/^(?:roblox|site|website)$/.test(kind) },
  { title: '🌐 Websites', holds: (kind) => kind === 'site' || kind === 'website' },
];
const RELOAD_MS = 250;

/** The panel that brings games over from Roblox, and out again. */
export interface RobloxGames {
  open(): unknown;
  exportGame(game: { id: string }, say: (text: string, ok: boolean) => void): Promise<void>;
}

interface ListWindow {
  robloxGames: RobloxGames;
  /** To the published games, below these. */
  showOnline(): void;
  /** The player wants to see what is new, there too. */
  refreshed(): void;
  isOpen(): boolean;
  /** Leaves it for the builder. */
  close(): void;
  /** The open game has another name. */
  renamed(): void;
}

interface GamesList {
  /** What stands above the games. */
  tools: HTMLElement[];
  element: HTMLElement;
  /** Asks for the games and draws them anew. */
  load(): Promise<void>;
  /** The next list asks for the game to go on with. */
  pick(): void;
  /** Forgets what was said last. */
  clearMessage(): void;
}

/** The player's games, a card each. */
export function createList(around: ListWindow): GamesList {
  const list = h('div', { id: 'myList' });
  const message = h('p', { id: 'myMsg', class: 'result', role: 'status' });
  const auto = h('input', { id: 'mgAuto', type: 'checkbox', checked: true });
  const reload = button(
    '↻ Refresh',
    () => {
      if (said.kind === 'bad') tell();
      around.refreshed();
      return load();
    },
    'small',
  );
  reload.id = 'mgListReload';
  const bring = button('📥 Import from Roblox', () => around.robloxGames.open(), 'small');
  bring.id = 'mgRbxImport';
  bring.hidden = true;
  const label = 'Auto-save my games to my account after each Build';
  const tools = h(
    'div',
    { class: 'row' },
    h('label', { class: 'tick' }, auto, label),
    bring,
    button('🌐 Online play', around.showOnline, 'small'),
    reload,
  );

  let picking = false;
  let loads = 0;
  /** What came of the last thing that the player did. The loads that follow from it leave it there. */
  let said = { text: '', kind: '' };
  const show = (text: string, kind: string) => {
    message.textContent = text;
    message.className = `result ${text && kind}`;
  };
  const tell = (text = '', kind = 'bad') => {
    said = { text, kind };
    show(text, kind);
  };

  async function load(): Promise<void> {
    loads += 1;
    const mine = loads;
    if (list.childElementCount === 0) {
      list.replaceChildren(h('p', { class: 'note', text: 'Loading…' }));
    }
    const reply = await orFailure<MyGamesReply>(bvl.myGamesList());
    // A later one has newer games.
    if (mine !== loads) return;
    if (!reply.ok) {
      list.replaceChildren();
      return show(reply.text || 'Could not load My Games.', 'bad');
    }
    auto.checked = reply.auto;
    bring.hidden = !reply.robloxImport;
    const hint = picking && '📥 Import: pick a game below and press 🔨 Continue Build on it.';
    if (said.text && said.kind === 'bad') show(said.text, 'bad');
    else show([said.text || hint, reply.note].filter(Boolean).join('\n'), 'good');
    drawGames(reply.games, reply.current);
  }

  function drawGames(games: MyGamesCard[], current: string | null): void {
    if (games.length === 0) {
      const text = 'No games yet. Press ✨ Start New Game to make one!';
      list.replaceChildren(h('p', { class: 'nothing', text }));
      return;
    }
    const around = list.parentElement!;
    const { scrollTop } = around;
    const forms = [...list.querySelectorAll<HTMLElement>('.nameBox')];
    const typing = document.activeElement as HTMLElement | null;
    list.replaceChildren(
      ...SECTIONS.flatMap(({ title, holds }) => {
        const own = games.filter((game) => holds(game.engine));
        if (own.length === 0) return [];
        const cards = own.map((game) => drawCard(game, game.id === current, actions));
        return [h('h3', { text: `${title} (${own.length})` }), ...cards];
      }),
    );
    // Whoever types a name for one of them goes on with that.
    for (const form of forms) {
      list.querySelector(`.myCard[data-id="${form.dataset.id}"]`)?.append(form);
      if (form.contains(typing)) typing?.focus();
    }
    around.scrollTop = scrollTop;
  }

  const actions = cardActions({
    tell,
    load,
    close: around.close,
    renamed: around.renamed,
    exportGame: around.robloxGames.exportGame,
    picked: () => {
      picking = false;
    },
  });

  auto.onchange = async () => {
    const reply = await bvl.myGamesAuto(auto.checked).catch(() => null);
    if (reply) auto.checked = reply.auto;
    tell(
      auto.checked
        ? 'Auto-save is on: your games are saved after each Build.'
        : 'Auto-save is off. Press ☁️ Save on a game to save it.',
      'good',
    );
  };
  let waiting: ReturnType<typeof setTimeout>;
  bvl.onMyGamesChanged(() => {
    if (!around.isOpen()) return;
    clearTimeout(waiting);
    waiting = setTimeout(() => around.isOpen() && void load(), RELOAD_MS);
  });

  return {
    tools: [tools, message],
    element: list,
    load,
    pick: () => {
      picking = true;
    },
    clearMessage: () => tell(),
  };
}
