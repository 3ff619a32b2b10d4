import { button, h } from '../elements';
import {
  closeSettings,
  refreshSettings,
  type SettingsSection,
  saveSettings,
  tellInSettings,
  tick,
  tickBox,
} from '../settings';
import { state } from '../state';
import { KEY_FORM, showKeyPanel } from './own-key';

/** The owner's own AI key and model; hidden from everybody else. */
export function ownKeySettings(): SettingsSection {
  const use = tickBox();
  const saved = h('span');
  const key = h('input', { type: 'password', placeholder: KEY_FORM, autocomplete: 'off' });
  const model = h('input', {
    placeholder: 'Recommended AI',
    title: 'Leave empty to use the recommended AI',
    maxlength: 64,
    spellcheck: 'false',
  });
  const helpWithKey = () => {
    closeSettings();
    showKeyPanel();
  };
  const element = h(
    'details',
    { id: 'advanced' },
    h('summary', { text: 'Advanced (owner)' }),
    h(
      'div',
      { class: 'stack' },
      tick(use, 'Use my own AI key (no Build Credits used)'),
      h('label', { class: 'field' }, h('span', {}, 'AI key ', saved), key),
      h(
        'div',
        { class: 'row' },
        button('Help me get a key', helpWithKey),
        button('Remove key', removeKey),
      ),
      h('label', { class: 'field' }, 'Model', model),
    ),
  );
  return {
    element,
    fill(settings) {
      use.checked = settings.useOwnKey;
      saved.textContent = settings.hasKey ? '(saved)' : '(not set)';
      key.value = '';
      model.value = settings.model;
      element.hidden = !settings.ownKeySetting;
      if (settings.useOwnKey) element.open = true;
    },
    take() {
      if (!state.ownKeySetting) return {};
      const apiKey = key.value;
      // A key never waits in a field, stored or refused.
      key.value = '';
      return { apiKey, model: model.value, useOwnKey: use.checked };
    },
  };
}

async function removeKey(): Promise<void> {
  const reply = await saveSettings({ clearKey: true, useOwnKey: false });
  if (!reply.ok) tellInSettings(reply.message);
  await refreshSettings();
}
