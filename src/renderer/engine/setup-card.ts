import { setupCardVisible } from '../../common/flow';
import { byId, el } from '../elements';
import { refocusPromptSoon } from '../prompt-focus';
import { engine, state, watch } from '../state';
import { wasReady } from './connection';
import { mobileBuilderButton } from './engine-switch';
import { cornerPicture, mcpClip } from './studio-pictures';

const card = byId('setup');
const clip = mcpClip();
const message = el('p', { id: 'setupMsg', className: 'hint' });

/** The player asked for the card, or closed it; both last as long as the page. */
let help = false;
let hidden = false;

/** "How to connect Roblox Studio", and the ? in the header that opens it. */
export function startSetupCard(): void {
  const close = el('button', {
    type: 'button',
    className: 'icon small',
    textContent: '×',
    title: 'Hide',
    ariaLabel: 'Hide',
  });
  close.onclick = () => show(false);
  const again = el('button', {
    type: 'button',
    className: 'small',
    textContent: '↻ Show me again',
  });
  again.onclick = () => {
    draw(true);
    refocusPromptSoon();
  };
  const question = el('button', {
    id: 'helpBtn',
    type: 'button',
    className: 'icon small',
    textContent: '?',
    title: 'How to connect Roblox Studio',
    ariaLabel: 'How to connect Roblox Studio',
  });
  question.onclick = () => show(isHidden());
  byId('connectionTools').append(question);

  card.append(
    el('header', {}, el('h3', { textContent: 'How to connect Roblox Studio' }), close),
    el(
      'div',
      { className: 'seen' },
      el('div', { className: 'stack' }, clip.element, again),
      el('div', { className: 'stack' }, message, mobileBuilderButton()),
    ),
    steps(),
    el('p', {
      className: 'note',
      textContent:
        'Close other AI tools (like Wexley). Studio only lets one AI connect at a time. Vellumo connects by itself (or click Reconnect now).',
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
  const wasHidden = isHidden();
  card.hidden = !setupCardVisible({ ...conn, everConnected: wasReady(), setupSeen, help, hidden });
  if (card.hidden) clip.pause();
  else clip.play(restart || wasHidden);
}

function steps(): HTMLElement {
  const strong = (textContent: string) => el('strong', { textContent });
  return el(
    'ol',
    { className: 'steps' },
    el('li', {}, 'Open a place in Roblox Studio (a blank Baseplate is great).'),
    el(
      'li',
      {},
      'Click the small ',
      strong('MCP off'),
      ' label in the very bottom-right corner of the Studio window (under the command bar). It just means MCP is off right now. Clicking it opens the switch to turn it on.',
      cornerPicture(),
      el('p', {
        className: 'note',
        textContent:
          "Don't see it? Or click Assistant → … → Settings → MCP Servers (older Studio: Manage MCP Servers).",
      }),
    ),
    el(
      'li',
      {},
      'Then switch ',
      strong('Enable Studio as MCP server'),
      ' from OFF to ',
      strong('ON'),
      '.',
    ),
    el(
      'li',
      { className: 'good' },
      "It's ON when you see ",
      strong('1 client connected'),
      ', or the corner changes from MCP off to ',
      strong('MCP · 1'),
      '. That means it worked!',
    ),
  );
}
