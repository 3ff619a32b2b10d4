/*
 * Holds the ways into secret chats: a button for one friend, a row for the list of chats, and
 * openSecret, which both the start dialog and the list use. The first two give null where
 * hasSecrets says no. A press on the button runs secretStart, which asks the server whether a chat
 * is possible, opens one that exists, or lets the player choose a time and starts a new one.
 */
import { h } from '../../../elements';
import { closeLayer, dialog } from '../../frame/dialogs';
import { errText, note } from '../../frame/notes';
import { nBadge } from '../../frame/pieces';
import type { Panel } from '../../panel';
import { hasSecrets, sCall } from './phone';
import { TTL_PICK, TTL_TEXT } from './texts';

/** Begins a secret chat with a friend, where there are any. */
export function secretBtn(
  panel: Panel,
  username: string,
  displayName: string,
  label: string,
  extraClass = '',
): HTMLButtonElement | null {
  if (!hasSecrets(panel)) return null;
  return h('button', {
    type: 'button',
    class: extraClass,
    title: 'Secret chat (phone only)',
    'aria-label': `Secret chat with ${displayName}`,
    text: label,
    on: { click: () => secretStart(panel, username, displayName) },
  });
}

/** The way to the secret chats in the list of chats. */
export function secretRow(panel: Panel): HTMLElement | null {
  // Checked before the request below, so a computer neither shows the row nor asks the server.
  if (!hasSecrets(panel)) return null;
  const row = h(
    'button',
    { type: 'button', class: 'vs-chatrow', on: { click: () => panel.show('secrets') } },
    h('span', { class: 'vs-av vs-shelf', 'aria-hidden': 'true', text: '🔒' }),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: 'Secret chats' }),
      h('span', { class: 'vs-last', text: 'Only on your phone · messages disappear' }),
    ),
  );
  // The row is returned at once and completed later. A failed request leaves it as it is, without
  // a badge.
  void sCall(panel, '/social/secret').then(({ ok, j }) => {
    if (!ok) return;
    // Only a plain false takes the row away; a reply that lacks the field keeps it.
    if (j.allowed === false) row.remove();
    else row.append(nBadge(Number(j.unread)) ?? '');
  });
  return row;
}

export function openSecret(panel: Panel, id: string): Promise<void> {
  // The id must be there before the view is shown, because renderSecret reads it first and goes
  // back to the chats without one.
  panel.state.secretId = id;
  return panel.show('secret');
}

export function secretNotice(ttl: string): HTMLElement {
  // The time comes in as any string. hasOwn also turns away inherited names such as "toString",
  // and whatever is unknown gets the text for "seen".
  const when = Object.hasOwn(TTL_TEXT, ttl)
    ? TTL_TEXT[ttl as keyof typeof TTL_TEXT]
    : TTL_TEXT.seen;
  return h(
    'p',
    { class: 'vs-note vs-secretnote' },
    h('b', { text: `🔒 Secret chat · messages disappear ${when}.` }),
    ' Only on phones. Screenshots can’t be blocked or detected, so only send what you’d be OK with them keeping. If you report this chat, a copy of the recent messages is saved for our safety team.',
  );
}

async function secretStart(panel: Panel, username: string, displayName: string): Promise<void> {
  const checking = note('Checking…');
  const box = dialog(panel, `🔒 Secret chat with ${displayName}`, checking);
  const close = (text: string) =>
    h('button', { type: 'button', text, on: { click: () => closeLayer(panel) } });
  const reply = await sCall(panel, `/social/secret/can?username=${encodeURIComponent(username)}`);
  const { ok, j } = reply;
  // The player may have closed the dialog while the server was asked; nothing may open after that.
  if (!box.isConnected) return;
  checking.remove();
  // This comes before the look at j.can: a chat that already exists is opened, whether or not a
  // new one could be started.
  if (ok && j.chat_id) {
    closeLayer(panel);
    return openSecret(panel, j.chat_id);
  }
  if (!ok || !j.can) {
    const why = reply.ok ? reply.j.text || 'Secret chats aren’t available here.' : errText(reply);
    box.append(note(why, 'vs-err'), h('div', { class: 'vs-row vs-end' }, close('Close')));
    return;
  }

  // The first choice, "seen", is ticked from the start. The shared name makes the browser keep a
  // single one ticked.
  const choices = TTL_PICK.map(([value, title, line], at) => {
    const choice = h('input', { type: 'radio', name: 'secretTtl', value, checked: at === 0 });
    const words = h('span', null, h('b', { text: title }), ` · ${line}`);
    return { choice, row: h('label', { class: 'vs-tick' }, choice, words) };
  });
  const result = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const start = h('button', { type: 'button', class: 'vs-gold', text: 'Start secret chat' });
  start.onclick = async () => {
    start.disabled = true;
    // Read at the press and not before: with the third choice ticked, the body carries "24h".
    const ttl = choices.find(({ choice }) => choice.checked)?.choice.value ?? 'seen';
    const body = { username, ttl };
    const reply = await sCall(panel, '/social/secret/start', { method: 'POST', body });
    // Enabled again before the outcome is known, so after a failure the player can try once more
    // in the same dialog.
    start.disabled = false;
    if (!reply.ok) {
      result.textContent = errText(reply);
    } else if (box.isConnected) {
      // If the dialog was closed during the request, the new chat is not forced on the player.
      closeLayer(panel);
      await openSecret(panel, reply.j.id);
    }
  };
  box.append(
    h('p', { text: 'Messages disappear by themselves. Pick when:' }),
    h(
      'div',
      { class: 'vs-choices', role: 'radiogroup', 'aria-label': 'Messages disappear' },
      choices.map(({ row }) => row),
    ),
    secretNotice('seen'),
    result,
    h('div', { class: 'vs-row vs-end' }, close('Cancel'), start),
  );
}
