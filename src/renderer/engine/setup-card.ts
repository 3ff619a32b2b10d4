import { setupCardVisible } from '../../common/flow';
import { byId, h, once } from '../elements';
import { refocusPromptSoon } from '../prompt-focus';
import { engine, state, watch } from '../state';
import { wasReady } from './connection';
import { mobileBuilderButton } from './engine-switch';
import { cornerPicture, mcpClip } from './studio-pictures';

const card = byId('setup');
const clip = once(mcpClip);

/** The player asked for the card, or closed it; both last as long as the page. */
let help = false;
let hidden = false;

/** "How to connect Roblox Studio", and the ? in the header that opens it. */
export function startSetupCard(): void {
  const close = h('button', {
    type: 'button',
    class: 'icon small',
    text: '×',
    title: 'Hide',
    'aria-label': 'Hide',
  });
  close.onclick = () => show(false);
  const again = h('button', {
    type: 'button',
    class: 'small',
    text: '↻ Show me again',
  });
  again.onclick = () => {
    draw(true);
    refocusPromptSoon();
  };
  const question = h('button', {
    id: 'helpBtn',
    type: 'button',
    class: 'icon small',
    text: '?',
    title: 'How to connect Roblox Studio',
    'aria-label': 'How to connect Roblox Studio',
  });
  question.onclick = () => show(isHidden());
  byId('connectionTools').append(question);

  const message = h('p', { id: 'setupMsg', class: 'hint' });
  card.append(
    h('header', {}, h('h3', { text: 'How to connect Roblox Studio' }), close),
    h(
      'div',
      { class: 'seen' },
      h('div', { class: 'stack' }, clip().element, again),
      h('div', { class: 'stack' }, message, mobileBuilderButton()),
    ),
    steps(),
    h('p', {
      class: 'note',
      text: 'Close other AI tools (like Wexley). Studio only lets one AI connect at a time. Vellumo connects by itself (or click Reconnect now).',
    }),
  );
  watch(
    () => {
      question.hidden = engine() !== 'roblox';
      message.textContent = state.conn.state === 'connected' ? '' : state.conn.message;
      draw(false);
    },
    'conn',
    'setupSeen',
  );
}

function show(wanted: boolean): void {
  help = wanted;
  hidden = !wanted;
  draw(true);
  if (wanted) card.scrollIntoView({ block: 'nearest' });
  refocusPromptSoon();
}

function isHidden(): boolean {
  return card.hidden === true;
}

function draw(restart: boolean): void {
  const { conn, setupSeen } = state;
  card.hidden = !setupCardVisible({ ...conn, everConnected: wasReady(), setupSeen, help, hidden });
  if (restart && !card.hidden) clip().restart();
}

function steps(): HTMLElement {
  const strong = (text: string) => h('strong', { text });
  return h(
    'ol',
    { class: 'steps' },
    h('li', {}, 'Open a place in Roblox Studio (a blank Baseplate is great).'),
    h(
      'li',
      {},
      'Click the small ',
      strong('MCP off'),
      ' label in the very bottom-right corner of the Studio window (under the command bar). It just means MCP is off right now. Clicking it opens the switch to turn it on.',
      cornerPicture(),
      h('p', {
        class: 'note',
        text: "Don't see it? Or click Assistant → … → Settings → MCP Servers (older Studio: Manage MCP Servers).",
      }),
    ),
    h(
      'li',
      {},
      'Then switch ',
      strong('Enable Studio as MCP server'),
      ' from OFF to ',
      strong('ON'),
      '.',
    ),
    h(
      'li',
      { class: 'good' },
      "It's ON when you see ",
      strong('1 client connected'),
      ', or the corner changes from MCP off to ',
      strong('MCP · 1'),
      '. That means it worked!',
    ),
  );
}
