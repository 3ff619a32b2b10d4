import type { GodotStatus } from '../../common/godot-status';
import type { PublicSettings, SettingsPatch } from '../../common/settings';
import { PRODUCT_SITE } from '../../common/sites';
import { accountSection } from '../account/account-section';
import { walletNews } from '../account/wallet';
import { bvl } from '../bridge';
import { createDialog } from '../dialogs';
import { button, el } from '../elements';
import { applyConn, chooseGodot, useDownloadedGodot } from '../engine';
import { orFailure } from '../jobs';
import { change, state, watch } from '../state';
import { refreshSettings } from '.';
import { KEY_FORM, showKeyPanel } from './own-key';
import { saveSettings } from './save-settings';

const folder = el('p', { id: 'godotFolder', className: 'path' });
const program = el('p', { id: 'godotExe', className: 'path' });
const maxSteps = el('input', { type: 'number', id: 'maxSteps', min: '1', max: '50' });
maxSteps.placeholder = '15';
const ticks = {
  godotScreenshots: tickBox(),
  autoCheck: tickBox(),
  buildShots: tickBox(),
};
const own = {
  use: tickBox(),
  state: el('span'),
  key: el('input', { type: 'password', placeholder: KEY_FORM, autocomplete: 'off' }),
  model: el('input', {
    placeholder: 'Recommended AI',
    title: 'Leave empty to use the recommended AI',
    maxLength: 64,
    spellcheck: false,
  }),
};
const advanced = el(
  'details',
  { id: 'advanced' },
  el('summary', { textContent: 'Advanced (owner)' }),
  el(
    'div',
    { className: 'stack' },
    tick(own.use, 'Use my own AI key (no Build Credits used)'),
    el('label', { className: 'field' }, el('span', {}, 'AI key ', own.state), own.key),
    el(
      'div',
      { className: 'row' },
      button('Help me get a key', () => {
        dialog.close();
        showKeyPanel();
      }),
      button('Remove key', removeKey),
    ),
    el('label', { className: 'field' }, 'Model', own.model),
  ),
);
const message = el('p', { id: 'setMsg', className: 'bad', role: 'alert' });
const heading = el('h2', { textContent: 'Settings' });

const dialog = createDialog(
  'settings',
  heading,
  [
    accountSection(() => dialog.close()),
    section(
      'Godot',
      note('Vellumo Mobile Roblox-Friendly Builder project folder (powered by Godot 4):'),
      el('div', { className: 'setting' }, folder, button('Change folder…', changeFolder, 'small')),
      note('Godot program (used to test and play your game):'),
      el(
        'div',
        { className: 'setting' },
        program,
        button('Use my own Godot…', chooseProgram, 'small'),
        button('Use downloaded Godot', useDownloadedGodot, 'small'),
      ),
      tick(
        ticks.godotScreenshots,
        'Let the AI take screenshots of the game (experimental: a game window pops up for a moment)',
      ),
      note('Godot is free and open source under the MIT licence: godotengine.org/license'),
    ),
    section(
      'Builds',
      el('label', { className: 'number' }, 'Max steps per Build (1-50)', maxSteps),
      tick(
        ticks.autoCheck,
        'Auto-check after each Build: look for mistakes and fix them once (uses a little AI only when it finds one)',
      ),
      tick(
        ticks.buildShots,
        'Before/after pictures of each Build (Godot opens your game for a moment; Roblox needs a Studio that offers screen pictures)',
      ),
    ),
    advanced,
    note(`Vellumo · help@${PRODUCT_SITE}`),
    el(
      'div',
      { className: 'ending' },
      message,
      button('Close', () => dialog.close()),
      button('Save', save, 'gold'),
    ),
  ],
  { wide: true },
);
dialog.box.prepend(
  el(
    'header',
    {},
    heading,
    button('Close', () => dialog.close(), 'small'),
  ),
);
watch(() => {
  program.textContent = programText(state.godot);
}, 'godot');

export function showSettings(): void {
  message.textContent = '';
  walletNews.textContent = '';
  dialog.open();
  dialog.box.scrollTop = 0;
}

export function fillSettings(settings: PublicSettings): void {
  folder.textContent = settings.godotFolder;
  maxSteps.value = String(settings.maxSteps);
  for (const [name, box] of Object.entries(ticks)) {
    box.checked = settings[name as keyof typeof ticks];
  }
  own.use.checked = settings.useOwnKey;
  own.state.textContent = settings.hasKey ? '(saved)' : '(not set)';
  own.key.value = '';
  own.model.value = settings.model;
  advanced.hidden = !settings.ownKeySetting;
  if (settings.useOwnKey) advanced.open = true;
}

async function save(): Promise<void> {
  const patch: SettingsPatch = {
    maxSteps: maxSteps.value,
    godotScreenshots: ticks.godotScreenshots.checked,
    autoCheck: ticks.autoCheck.checked,
    buildShots: ticks.buildShots.checked,
    ...(state.ownKeySetting && {
      apiKey: own.key.value,
      model: own.model.value,
      useOwnKey: own.use.checked,
    }),
  };
  const reply = await saveSettings(patch);
  own.key.value = '';
  if (!reply.ok) {
    message.textContent = reply.message;
    return;
  }
  await refreshSettings();
  dialog.close();
}

async function removeKey(): Promise<void> {
  const reply = await saveSettings({ clearKey: true, useOwnKey: false });
  message.textContent = reply.ok ? '' : reply.message;
  await refreshSettings();
}

async function changeFolder(): Promise<void> {
  const before = state.conn.folder;
  const reply = await orFailure(bvl.chooseFolder());
  message.textContent = reply.ok ? '' : (reply.text ?? '');
  if (!reply.ok) return;
  folder.textContent = reply.settings.godotFolder;
  // Another game, and the AI knows nothing of it yet.
  if (reply.state.folder !== before) change({ canContinue: false });
  applyConn(reply.state);
}

/** The chat, which hears of it too, lies behind this dialog. */
async function chooseProgram(): Promise<void> {
  const reply = await chooseGodot();
  message.textContent = reply.ok ? '' : (reply.text ?? '');
}

function programText(godot: GodotStatus | null): string {
  if (!godot) return '';
  if (!godot.installed) return 'Not downloaded yet';
  return godot.custom ? (godot.exe ?? '') : `Downloaded Godot ${godot.version}`;
}

function section(title: string, ...content: Node[]): HTMLElement {
  return el('section', { className: 'stack' }, el('h3', { textContent: title }), ...content);
}

function tickBox(): HTMLInputElement {
  return el('input', { type: 'checkbox' });
}

function tick(box: HTMLInputElement, label: string): HTMLElement {
  return el('label', { className: 'tick' }, box, label);
}

function note(textContent: string): HTMLElement {
  return el('p', { className: 'note', textContent });
}
