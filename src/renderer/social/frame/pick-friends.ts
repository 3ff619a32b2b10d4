import type { ReplyOf } from '../../../common/server-reply';
import type { PersonSummary } from '../../../common/social/people';
import { h } from '../../elements';
import type { Panel } from '../panel';
import { avatar } from './avatar';
import { cancelRow, closeRow, dialog } from './dialogs';
import { errText, note } from './notes';

interface FriendPick {
  title: string;
  /** Who is there already, and left out. */
  skip?: readonly string[];
  /** What the gold button says. */
  label: string;
  /** What to know before choosing. */
  hint?: string;
  /** Offers a field for the name of a group. */
  withName?: boolean;
  /** Gets the names in the order they were ticked. It closes the dialog itself, or answers what failed. */
  onPick(usernames: string[], name: string): Promise<ReplyOf | undefined>;
}

const LONGEST_NAME = 30;

/** Asks which friends. */
export async function pickFriends(
  panel: Panel,
  { title, skip, label, hint, withName, onPick }: FriendPick,
): Promise<void> {
  const loading = note('Loading your friends…');
  const box = dialog(panel, title, loading);
  const reply = await panel.call('/social/friends');
  loading.remove();
  if (!reply.ok) {
    box.append(note(errText(reply), 'vs-err'), closeRow(panel));
    return;
  }
  const { friends = [] } = reply.j;
  const left = friends.filter(({ username }) => !skip?.includes(username));

  const picked = new Set<string>();
  const name = h('input', {
    'data-act': 'chatName',
    maxlength: LONGEST_NAME,
    placeholder: 'Group name (optional)',
    'aria-label': 'Group name',
    autocomplete: 'off',
  });
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const done = h('button', {
    type: 'button',
    class: 'vs-gold',
    'data-act': 'pickDone',
    disabled: true,
    text: label,
  });
  const tick = (username: string, on: boolean) => {
    if (on) picked.add(username);
    else picked.delete(username);
    done.disabled = picked.size === 0;
  };
  done.onclick = async () => {
    done.disabled = true;
    problem.textContent = '';
    const answer = await onPick([...picked], withName ? name.value.trim() : '');
    if (!answer || answer.ok) return;
    problem.textContent = errText(answer);
    done.disabled = picked.size === 0;
  };
  const nobody = skip
    ? 'All your friends are already here.'
    : 'Add some friends first, then you can make a group chat.';
  box.append(
    ...(withName ? [name] : []),
    h(
      'div',
      { class: 'vs-choices' },
      left.length > 0 ? left.map((friend) => pickRow(friend, tick)) : note(nobody),
    ),
    hint ? h('p', { class: 'vs-hint', text: hint }) : '',
    problem,
    cancelRow(panel, done),
  );
}

function pickRow(
  { username, display_name, avatar: face, online }: PersonSummary,
  tick: (username: string, on: boolean) => void,
): HTMLElement {
  const box = h('input', { type: 'checkbox', 'data-user': username });
  box.onchange = () => tick(username, box.checked);
  return h(
    'label',
    { class: 'vs-tick' },
    box,
    avatar(face, 'sm', online),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: display_name }),
      h('small', { text: `@${username}` }),
    ),
  );
}
