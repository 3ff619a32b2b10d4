/*
 * Makes the poll part of a composer, closed at first, and returns the functions that work it. The
 * inputs on the page are the only record of the choices, and the `hidden` flag of the outer
 * element tells whether there is a poll at all. The composer can thus drop, keep or bring back a
 * draft without other state.
 */
import {
  type NewPoll,
  POLL_CHOICE_MAX,
  POLL_CHOICES,
  POLL_ENDS,
} from '../../../common/social/feed';
import { h } from '../../elements';

/**
 * `read` and `restore` carry a draft as it was typed, while `body` gives the tidied poll.
 */
interface PollEditor {
  el: HTMLElement;
  toggle(): void;
  /** Nothing while it is closed. */
  body(): NewPoll | null;
  clear(): void;
  /** As it stands, unfinished choices too; nothing while it is closed. */
  read(): NewPoll | null;
  restore(poll: NewPoll): void;
}

/** The part of a composer that makes a poll. */
export function pollEditor(): PollEditor {
  const choices = h('div', { class: 'vs-pollchoices' });
  const more = h('button', { type: 'button', class: 'vs-sm', text: '➕ Add a choice' });
  const ends = h(
    'select',
    { 'aria-label': 'When the poll ends' },
    POLL_ENDS.map(([hours, label]) => h('option', { value: hours, text: `⏱ ${label}` })),
  );
  const el = h(
    'div',
    { class: 'vs-polledit', hidden: true },
    h('p', {
      class: 'vs-hint',
      text: '📊 Poll: write your question above, then 2 to 4 choices. People see counts, never who voted.',
    }),
    choices,
    h('div', { class: 'vs-row vs-pollends' }, more, ends),
  );
  const inputs = () => [...choices.querySelectorAll('input')];

  // Numbers the new choice from the inputs already there, and hides the add button once the most
  // allowed is reached; that is what keeps presses within the limit.
  function addChoice(): HTMLInputElement {
    const name = inputs().length + 1;
    const input = h('input', {
      type: 'text',
      maxlength: POLL_CHOICE_MAX,
      placeholder: `Choice ${name}`,
      'aria-label': `Poll choice ${name}`,
    });
    choices.append(input);
    more.hidden = name >= POLL_CHOICES.most;
    return input;
  }
  for (let n = 0; n < POLL_CHOICES.least; n++) addChoice();
  more.onclick = () => addChoice().focus();

  const read = () =>
    el.hidden ? null : { options: inputs().map((input) => input.value), ends: Number(ends.value) };

  return {
    el,
    toggle() {
      el.hidden = !el.hidden;
      if (!el.hidden) inputs()[0]?.focus();
    },
    read,
    body() {
      const poll = read();
      if (!poll) return null;
      // Blank choices drop out, so the list can be shorter than the least allowed: "a", " " and
      // "b" give two options.
      const options = poll.options.map((option) => option.trim()).filter(Boolean);
      return { options, ends: poll.ends };
    },
    clear() {
      // Empties the inputs but doesn't remove those that were added.
      for (const input of inputs()) input.value = '';
      ends.selectedIndex = 0;
      el.hidden = true;
    },
    restore(poll) {
      // Missing inputs are added on the way: three saved options in a fresh editor with two inputs
      // make a third. Options beyond the limit are dropped.
      poll.options.slice(0, POLL_CHOICES.most).forEach((text, at) => {
        (inputs()[at] ?? addChoice()).value = text;
      });
      ends.value = String(poll.ends);
      el.hidden = false;
    },
  };
}
