import type { MemoryFields, MemoryReply } from '../../common/games/game-memory';
import { askConfirm } from '../ask-confirm';
import { bvl } from '../bridge';
import { add } from '../chat';
import { createDialog } from '../dialogs';
import { h, once } from '../elements';
import { orFailure } from '../jobs';

type Memory = Extract<MemoryReply, { ok: true }>;

const panel = once(createMemoryPanel);

/** Shows what the AI remembers about the open game. `button` is busy until it is there. */
export const openMemory = (button: HTMLButtonElement) => panel().openMemory(button);

function createMemoryPanel() {
  const lines = (rows: number) => h('textarea', { rows });
  const boxes = {
    summary: h('textarea', { rows: 2, maxlength: 300 }),
    style: lines(3),
    decisions: lines(3),
    objects: lines(4),
    scripts: lines(4),
    recipes: h('input'),
    history: lines(5),
  };
  const NAMES = Object.keys(boxes) as (keyof MemoryFields)[];

  const title = h('h2');
  const where = h('p', { class: 'note' });
  const empty = h('p', {
    text: 'Nothing remembered yet. It fills in by itself after your next Build or chat.',
  });
  const message = h('p', { class: 'result', role: 'status' });
  const clear = h('button', { type: 'button', text: 'Clear memory' });
  const close = h('button', { type: 'button', text: 'Close' });
  const save = h('button', { type: 'button', class: 'gold', text: 'Save' });
  const dialog = createDialog(
    'memPanel',
    title,
    [
      where,
      empty,
      h(
        'div',
        { class: 'memory' },
        field('summary', 'What this game is'),
        field('style', 'Style choices (one per line)'),
        field('decisions', 'Decisions (one per line)'),
        field('objects', 'Key objects / scenes (one per line)'),
        field('scripts', 'Scripts (one per line)'),
        field('recipes', 'Recipes installed'),
        field('history', 'Past talks (kept short automatically)'),
      ),
      h('div', { class: 'ending' }, clear, message, close, save),
    ],
    { wide: true },
  );
  clear.onclick = clearMemory;
  close.onclick = dialog.close;
  save.onclick = saveMemory;

  /** The game that the panel shows, and its fields as they came. */
  let key = '';
  let shown = typed();

  async function openMemory(button: HTMLButtonElement): Promise<void> {
    if (button.ariaBusy) return;
    button.ariaBusy = 'true';
    const reply = await orFailure(bvl.memoryGet());
    button.ariaBusy = null;
    if (!reply.ok) {
      add(reply.text, 'err');
      return;
    }
    message.textContent = '';
    fill(reply);
    dialog.open(boxes.summary);
  }

  /** Takes what the main process holds; what the player has typed since `before` stays. */
  function fill({ key: game, name, where: place, view }: Memory, before = typed()): void {
    key = game;
    title.textContent = name ? `🧠 Game memory: ${name}` : '🧠 Game memory';
    where.textContent = `${place} The AI reads it at the start of each Build or chat (${view.chars} characters), so it remembers your game without re-reading everything. It updates by itself.`;
    empty.hidden = !view.empty;
    for (const each of NAMES) {
      if (boxes[each].value === before[each]) boxes[each].value = view[each];
    }
    shown = view;
  }

  /** Only what the player changed: a Build may have learned more since the panel was opened. */
  function saveMemory(): void {
    const now = typed();
    const changed = NAMES.filter((name) => now[name] !== shown[name]);
    const edit = Object.fromEntries(changed.map((name) => [name, now[name]]));
    void send(save, bvl.memorySave({ key, ...edit }));
  }

  async function clearMemory(): Promise<void> {
    const question =
      'Clear this game’s memory?\nThe AI forgets the saved notes about this game. Your game itself is not changed.';
    if (await askConfirm(question, 'Clear memory')) await send(clear, bvl.memoryClear(key));
    boxes.summary.focus();
  }

  async function send(button: HTMLButtonElement, request: Promise<MemoryReply>): Promise<void> {
    const game = key;
    const before = typed();
    button.ariaBusy = 'true';
    const reply = await orFailure(request);
    button.ariaBusy = null;
    if (game !== key) return;
    message.textContent = reply.text ?? '';
    message.className = reply.ok ? 'good result' : 'bad result';
    if (reply.ok) fill(reply, before);
  }

  function typed(): MemoryFields {
    return Object.fromEntries(NAMES.map((name) => [name, boxes[name].value])) as never;
  }

  function field(name: keyof MemoryFields, label: string): HTMLElement {
    return h('label', { class: `field ${name}` }, label, boxes[name]);
  }

  return { openMemory };
}
