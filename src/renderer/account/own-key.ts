import { bvl } from '../bridge';
import { createDialog } from '../dialogs';
import { button, h, once } from '../elements';
import { saveSettings } from '../settings';
import { change } from '../state';
import { gate } from './gate';

/** How the AI provider's keys begin. */
export const KEY_FORM = 'sk-…';

const panel = once(createKeyPanel);

/** The owner's way to an AI key of their own. */
export const showKeyPanel = () => panel().showKeyPanel();

export const closeKeyPanel = () => panel().closeKeyPanel();

function createKeyPanel() {
  const key = h('input', { placeholder: KEY_FORM, autocomplete: 'off', spellcheck: 'false' });
  key.ariaLabel = 'AI key';
  const eye = button('👁', () => hideKey(key.type === 'text'), 'icon');
  eye.title = 'Show or hide';
  eye.ariaLabel = 'Show or hide';
  const message = h('p', { class: 'message', role: 'status' });

  const dialog = createDialog(
    'aiPanel',
    'Use your own AI key (Advanced)',
    [
      h('p', {
        class: 'note',
        text: 'Owner setting. Builds use this key directly instead of Build Credits.',
      }),
      h('p', { text: 'Paste your key here:' }),
      h('div', { class: 'withButton' }, key, eye),
      message,
      h(
        'div',
        { class: 'ending' },
        button('Later', () => gate.cancel()),
        button('Test key', testKey),
        button('Save', saveKey, 'gold'),
      ),
    ],
    { keys: { Escape: () => gate.cancel() } },
  );

  function showKeyPanel(): void {
    key.value = '';
    hideKey(true);
    say('');
    dialog.open(key);
  }

  function closeKeyPanel(): void {
    key.value = '';
    dialog.close();
  }

  async function testKey(): Promise<void> {
    say('Testing...');
    const result = await bvl.testKey(key.value).catch((error: Error) => ({
      ok: false,
      message: error.message,
    }));
    say(result.message, result.ok ? 'good' : 'bad');
  }

  async function saveKey(): Promise<void> {
    const apiKey = key.value.trim();
    if (!apiKey) {
      say('Paste your key first.', 'bad');
      return;
    }
    const reply = await saveSettings({ apiKey, useOwnKey: true });
    if (!reply.ok) {
      say(reply.message, 'bad');
      return;
    }
    const { hasKey, useOwnKey } = reply.settings;
    change({ hasKey, useOwnKey });
    gate.saved();
  }

  function hideKey(hidden: boolean): void {
    key.type = hidden ? 'password' : 'text';
    eye.ariaPressed = String(!hidden);
  }

  function say(text: string, look = ''): void {
    message.textContent = text;
    message.className = `message ${look}`;
  }

  return { showKeyPanel, closeKeyPanel };
}
