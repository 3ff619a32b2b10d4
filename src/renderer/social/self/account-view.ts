/*
 * Shows two cards: one downloads the player's data as a JSON file, the other deletes the account.
 * The first is drawn at once, while the second waits for the server to say whether anything blocks
 * deletion; blockers are listed in place of the form. Each card keeps its own status line for
 * progress and errors. A successful deletion replaces the whole body of the panel and later calls
 * the host's `onAccountDeleted`, if there is one.
 */
import { h } from '../../elements';
import { errText, note } from '../frame/notes';
import { subHead } from '../frame/pieces';
import type { Panel, View } from '../panel';

const FILE = 'vellumo-my-data.json';
/**
 * How long the address of the download stays valid after the click.
 */
const LINK_MS = 60_000;
/**
 * Time to read the farewell before the host's callback runs.
 */
const LEAVE_MS = 2500;

/** What the account has, as one file, and its end. */
export const accountView: View = {
  tab: 'me',
  async draw(panel) {
    panel.body.append(subHead(panel, '👤 Account'), dataCard(panel));
    const blocked = await panel.call('/social/account/delete-check');
    if (!panel.shows('account')) return;
    // A failed check counts as no blockers, so the form shows and the delete request can still
    // bring back an error.
    const blockers = (blocked.ok && blocked.j.blockers) || [];
    panel.body.append(
      h(
        'div',
        { class: 'vs-card' },
        h('h3', { text: '🗑️ Delete my account' }),
        blockers.length ? blockers.map(({ text }) => note(text, 'vs-err')) : deleteForm(panel),
      ),
    );
  },
};

function dataCard(panel: Panel): HTMLElement {
  const status = h('p', { class: 'vs-note', 'aria-live': 'polite', hidden: true });
  // The line starts hidden and appears with its first message. Setting the whole class drops the
  // look of the message before, so an error's style does not stay on a later success.
  const tell = (text: string, kind = '') => {
    status.hidden = false;
    status.className = `vs-note ${kind}`.trim();
    status.textContent = text;
  };
  const get = h('button', {
    type: 'button',
    'data-act': 'exportData',
    text: '⬇️ Download my data',
  });
  get.onclick = async () => {
    get.disabled = true;
    tell('Getting your data…');
    const reply = await panel.call('/social/account/export');
    get.disabled = false;
    if (!reply.ok) return tell(errText(reply), 'vs-err');
    offerFile(JSON.stringify(reply.j, null, 2));
    // A part that is absent or is not an array counts as 0, so the summary can still be written.
    const count = (name: string) => (Array.isArray(reply.j[name]) ? reply.j[name].length : 0);
    tell(
      `Saved ${FILE}: ${count('posts')} posts, ${count('photos')} pictures, ${count('friends')} friends, ${count('games')} games.`,
      'vs-ok',
    );
  };
  return h(
    'div',
    { class: 'vs-card' },
    h('h3', { text: '⬇️ Download my data' }),
    h('p', {
      class: 'vs-hint',
      text: 'One file with your posts, comments, picture list, friends, games, groups and messages you sent.',
    }),
    get,
    status,
  );
}

/**
 * Makes a temporary address for the text and clicks a link to it that is never put on the page;
 * `download` gives the file its name.
 */
function offerFile(text: string): void {
  const address = URL.createObjectURL(new Blob([text], { type: 'application/json' }));
  h('a', { href: address, download: FILE }).click();
  // Revoking straight after the click could cut off a download that has not read the data yet.
  // Without revoking, the address would hold the data in memory as long as the page lives.
  setTimeout(() => URL.revokeObjectURL(address), LINK_MS);
}

function deleteForm(panel: Panel): HTMLElement[] {
  const password = h('input', {
    type: 'password',
    autocomplete: 'current-password',
    placeholder: 'Your password',
    'aria-label': 'Your password',
  });
  const confirm = h('input', {
    type: 'text',
    autocomplete: 'off',
    autocapitalize: 'characters',
    placeholder: 'Type DELETE',
    'aria-label': 'Type DELETE to confirm',
  });
  const status = h('p', { class: 'vs-note', 'aria-live': 'polite', hidden: true });
  const go = h('button', {
    type: 'button',
    class: 'vs-red',
    'data-act': 'deleteAccount',
    disabled: true,
    text: 'Delete my account',
  });
  // Runs on each input in either field. “ delete ” passes, because spaces around it and case don't
  // count; an empty password keeps the button off.
  const judge = () => {
    go.disabled = !password.value || confirm.value.trim().toUpperCase() !== 'DELETE';
  };
  password.oninput = judge;
  confirm.oninput = judge;
  go.onclick = async () => {
    // Stops a second press while the request runs. After a failure `judge` decides from the fields
    // whether it may be pressed again.
    go.disabled = true;
    status.hidden = false;
    status.className = 'vs-note';
    status.textContent = 'Deleting…';
    const reply = await panel.call('/social/account/delete', {
      method: 'POST',
      body: { password: password.value, confirm: confirm.value },
    });
    if (!reply.ok) {
      judge();
      status.classList.add('vs-err');
      status.textContent = errText(reply);
      return;
    }
    // Empties the field before the form is taken off the page.
    password.value = '';
    panel.body.replaceChildren(
      h(
        'div',
        { class: 'vs-card' },
        h('h3', { text: '👋 Account deleted' }),
        note(reply.j.text, 'vs-ok'),
      ),
    );
    const { onAccountDeleted } = panel.options;
    if (onAccountDeleted) setTimeout(onAccountDeleted, LEAVE_MS);
  };
  return [
    h('p', {
      class: 'vs-hint',
      text: 'This deletes your profile, posts, pictures, friends, messages and games, and signs you out everywhere. It can’t be undone. Groups you own are closed.',
    }),
    password,
    confirm,
    go,
    status,
    h('p', {
      class: 'vs-hint',
      text: 'Kept for the law and safety: payment records and safety reports.',
    }),
  ];
}
