/*
 * Draws one secret chat and keeps it current by polling. renderSecret loads the chat named by
 * state.secretId, builds the head, list and text field, and keeps its timer in state.secretTimer.
 * secretPoll runs on each tick and after a send: it drops expired messages, asks the server, and
 * gives the answer to list.paint, whose newly added messages go on to words.heard. Ending and
 * reporting work on the same path through dialogs of their own.
 */
import { isLost } from '../../../../common/server-reply';
import {
  SECRET_CHARS,
  type SecretChat,
  type SecretMessage,
} from '../../../../common/social/secret';
import { h } from '../../../elements';
import { ago } from '../../frame/ago';
import { avatar } from '../../frame/avatar';
import { cancelRow, closeLayer, dialog } from '../../frame/dialogs';
import { errText, flash, note } from '../../frame/notes';
import { reportForm } from '../../frame/report-form';
import { writtenIn } from '../../frame/send-once';
import type { Panel, View } from '../../panel';
import { composeBox } from '../compose';
import { stayAtEnd } from '../stay-at-end';
import { talkHead } from '../talk-head';
import { hasSecrets, sCall } from './phone';
import { secretNotice } from './start';
import { leftText, TTL_HEAD, TTL_TEXT } from './texts';

/** One secret chat. */
export const secretView: View = {
  tab: 'chats',
  conversation: true,
  draw: renderSecret,
  // It looks for itself what is new.
  refresh: async () => false,
};

const POLL_MS = 4000;
/** Signed out, forbidden, or ended by the other one. Any other failure passes. */
const OVER = [401, 403, 404];

async function renderSecret(panel: Panel): Promise<void> {
  const { body, state } = panel;
  const id = state.secretId;
  if (!hasSecrets(panel) || !id) {
    void panel.show('chats');
    return;
  }
  // The const assertion keeps the literal shape of the path in its type, from which sCall derives
  // the type of the reply.
  const path = `/social/secret/${encodeURIComponent(id)}` as const;
  // The id is compared too, because another secret chat may have been opened in the same view
  // meanwhile.
  const isShown = () => panel.shows('secret') && state.secretId === id && !state.stopped;
  const reply = await sCall(panel, path);
  if (!isShown()) return;
  if (!reply.ok) {
    const head = talkHead(panel, { title: '🔒 Secret chat', back: ['secrets', 'Back'] });
    body.append(head, note(errText(reply), 'vs-err'));
    return;
  }
  const chat = reply.j;
  const { with: other, ttl } = chat;
  const name = other.display_name;
  const list = secretList(ttl);

  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  /** Goes by itself once the server answers again. */
  const away = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const field = h('textarea', {
    rows: 1,
    maxlength: SECRET_CHARS,
    placeholder: `Secret message to ${name}`,
    'aria-label': 'Secret message',
  });
  const words = writtenIn(field, () => secretPoll(true));
  field.oninput = () => {
    problem.textContent = '';
    words.typed();
  };
  const send = h('button', { type: 'button', class: 'vs-gold', text: 'Send' });
  send.onclick = async () => {
    // Text of nothing but spaces is not sent.
    if (!field.value.trim()) return;
    send.disabled = true;
    const sent = await words.send((text) =>
      sCall(panel, `${path}/send`, { method: 'POST', body: { text } }),
    );
    send.disabled = false;
    problem.textContent = '';
    // A lost connection is told in the line that the next good poll empties. Any other refusal
    // goes to the problem line, which stays until the player types or sends again.
    if (sent?.ok) await secretPoll(true);
    else if (sent) (isLost(sent) ? away : problem).textContent = errText(sent);
  };
  const small = (text: string, click: () => void) =>
    h('button', { type: 'button', class: 'vs-sm vs-ghost', text, on: { click } });
  const head = talkHead(panel, {
    back: ['secrets', 'Back to secret chats'],
    picture: avatar(other.avatar),
    title: `🔒 ${name}`,
    line: `Secret · ${TTL_HEAD[ttl]}`,
    buttons: [
      small('End', () => endSecret(panel, path)),
      small('Report', () => secretReport(panel, path, name)),
    ],
  });
  const write = composeBox(field, send);
  body.append(
    h('div', { class: 'vs-talk' }, head, secretNotice(ttl), list.element, away, problem, write),
  );
  list.paint(chat);

  // An earlier paint may have left its timer running, so that one stops before the new one takes
  // its place in the state.
  clearInterval(state.secretTimer);
  const timer = setInterval(() => secretPoll(false), POLL_MS);
  state.secretTimer = timer;

  async function secretPoll(isForced: boolean): Promise<void> {
    // A timer that is no longer the one in the state belongs to an older paint. It stops itself
    // here, even if the same chat is on screen again.
    if (!isShown() || panel.state.secretTimer !== timer) return clearInterval(timer);
    // Its messages go at their time, with or without the server.
    list.forgetOld();
    // A hidden page or panel saves the request on ordinary ticks. A forced poll, as after a send,
    // asks regardless.
    if (!isForced && (document.hidden || !panel.state.visible)) return;
    const answer = await sCall(panel, path);
    // Checked again because the chat or the timer may have changed while the request ran.
    if (!isShown() || panel.state.secretTimer !== timer) return;
    away.textContent = answer.ok ? '' : errText(answer);
    if (answer.ok) {
      words.heard(list.paint(answer.j));
    } else if (OVER.includes(answer.status)) {
      // The chat is over for this player, so polling stops and the messages leave the screen at
      // once, without waiting for the renewal.
      clearInterval(timer);
      list.element.replaceChildren();
      await panel.renew();
    }
  }
}

/** The messages that are there now. One that stays keeps its place, so that a reader keeps theirs. */
function secretList(ttl: SecretChat['ttl']) {
  // Bubbles by message id. It must match what is in the list, since draw takes an id missing here
  // as new.
  const drawn = new Map<number, HTMLElement>();
  const list = h('div', { class: 'vs-msglist' });
  const element = h('div', { class: 'vs-msgs' }, list);
  const { toEnd, hear } = stayAtEnd(element, list);
  const nothing = note(
    `No messages right now. Anything you send here disappears ${TTL_TEXT[ttl]}.`,
  );
  let held: SecretMessage[] = [];
  let answeredAt = 0;
  /** How far the server's clock is ahead. */
  let skew = 0;

  /** Answers what is new. */
  function draw(): SecretMessage[] {
    // Expiry is judged by the server's clock. If the server says 10000 while this device says
    // 7000, skew is 3000, and a message that expires at 12000 goes when the device reaches 9000.
    const time = Date.now() + skew;
    const now = held.filter(({ expires_at }) => expires_at > time);
    const ids = new Set(now.map(({ id }) => id));
    // Covers both kinds of loss: messages whose time is up and messages that the newest answer no
    // longer has.
    for (const [id, bubble] of drawn) {
      if (ids.has(id)) continue;
      bubble.remove();
      drawn.delete(id);
    }
    const added = now.filter(({ id }) => !drawn.has(id));
    for (const message of added) drawn.set(message.id, secretBubble(message));
    for (const message of now) {
      // Relies on the time being the last child in secretBubble. It is rewritten on each draw, so
      // the time left counts down in bubbles that stay.
      drawn.get(message.id)!.lastElementChild!.textContent = timeText(message, time);
    }
    // Only new bubbles are appended. Appending the others again would move them.
    list.append(...added.map(({ id }) => drawn.get(id)!));
    if (now.length > 0) nothing.remove();
    else list.append(nothing);
    // The player's own new message always scrolls into view; one from the other person leaves a
    // reader further up where they are and offers a button.
    if (added.some(({ mine }) => mine)) toEnd();
    else if (added.length > 0) hear();
    return added;
  }

  return {
    element,
    /** Takes away what has had its time since the last answer. */
    forgetOld: draw,
    paint({ messages, now }: SecretChat): SecretMessage[] {
      // An answer that was overtaken would bring back what has vanished.
      if (now < answeredAt) return [];
      // These three must be set before draw, which filters the held messages by the skew.
      answeredAt = now;
      skew = now - Date.now();
      held = messages;
      return draw();
    },
  };
}

function secretBubble(message: SecretMessage): HTMLElement {
  return h(
    'div',
    { class: message.mine ? 'vs-msg vs-mine' : 'vs-msg' },
    h('div', { class: 'vs-text', text: message.text }),
    h('small', { class: 'vs-time', 'aria-live': 'off' }),
  );
}

/**
 * For example, 61 seconds before its end a message shows "Gone in 2m", or "Seen · gone in 2m" if
 * it is the player's own and has been seen.
 */
function timeText({ at, expires_at, mine, seen }: SecretMessage, now: number): string {
  const left = leftText(expires_at - now);
  return `${ago(at, now)} · ⏳ ${mine && seen ? 'Seen · gone' : 'Gone'} in ${left}`;
}

function endSecret(panel: Panel, path: string): void {
  const end = h('button', { type: 'button', class: 'vs-red', text: 'End and delete' });
  end.onclick = async () => {
    end.disabled = true;
    const reply = await sCall(panel, `${path}/end`, { method: 'POST', body: {} });
    // The dialog may have been cancelled during the request. closeLayer gets the panel and not
    // this box, so it is called only while the box is still there.
    if (box.isConnected) closeLayer(panel);
    // The dialog is closed by now, so the failure is shown on the panel instead.
    if (!reply.ok) flash(panel, errText(reply), 'vs-err');
    else if (panel.shows('secret')) await panel.show('secrets');
  };
  const box = dialog(
    panel,
    'End this secret chat?',
    h('p', { text: 'All its messages are deleted now, for both of you.' }),
    cancelRow(panel, end),
  );
}

function secretReport(panel: Panel, path: `/social/secret/${string}`, name: string): void {
  reportForm(panel, {
    title: 'Report this secret chat',
    text: 'A copy of the recent messages is saved with your report, so our safety team can read them even after they disappear. If you feel unsafe, tell a parent or trusted adult too.',
    extra: `Also block ${name} (ends this chat)`,
    // The words of the form are the body of the request as they are, including the choice to
    // block.
    send: (words) => sCall(panel, `${path}/report`, { method: 'POST', body: words }),
    after({ block }) {
      // A block ends the chat, so there is nothing left to go back to here.
      if (block) void panel.show('secrets');
    },
  });
}
