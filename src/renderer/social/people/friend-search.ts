import type { FoundPerson } from '../../../common/social/friends';
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { acceptInvite } from '../frame/invite';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';
import { personRow } from './person-row';

const PAUSE_MS = 250;
/** Then Friends is drawn anew, and lists the request itself. */
const LISTED_MS = 1200;
/** Long enough for a child to read what became of a request. */
const READ_MS = 5000;
const REFUSED_MS = 20_000;
const LONGEST = 200;
const USERNAME = /^\w{2,20}$/;
const INVITE = /^https?:\/\/\S+(?:[?&]ref=|\/i\/)([a-z0-9]{6,16})\b/;

/** So that each field on the page names its own list. */
let boxes = 0;

/** Finds people as one types, and asks them to be friends. Takes a friend's invite link, too. */
export function friendSearch(panel: Panel): HTMLElement {
  boxes++;
  const list = h('div', { id: `vsFound${boxes}`, class: 'vs-list vs-hits', hidden: true });
  const result = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const field = h('input', {
    type: 'text',
    role: 'combobox',
    'aria-label': 'Search for a friend by name or username',
    'aria-controls': list.id,
    'aria-expanded': 'false',
    'aria-autocomplete': 'list',
    placeholder: 'Search a name or username',
    maxlength: LONGEST,
    autocomplete: 'off',
    autocapitalize: 'off',
    spellcheck: 'false',
  });
  let pause: ReturnType<typeof setTimeout> | undefined;
  let asked = 0;
  /** What was searched last, and what the rows in the list were found for. */
  let last = '';
  let foundFor = '';

  const typed = () => field.value.trim();
  const say = (text: string, kind = '') => {
    result.textContent = text;
    result.className = `vs-note ${kind}`.trim();
  };
  const open = (isOpen: boolean) => {
    list.hidden = !isOpen;
    field.ariaExpanded = String(isOpen);
  };

  const clear = () => {
    field.value = last = '';
    list.replaceChildren();
    open(false);
    say('');
  };

  /** Done with, unless the next name stands there already. */
  const clearAfter = (text: string, ms: number) =>
    setTimeout(() => {
      if (typed() === text) clear();
    }, ms);

  async function search(): Promise<void> {
    const text = typed();
    if (text === last) return;
    last = text;
    // Whatever is still on its way was asked for another text.
    const turn = ++asked;
    const code = INVITE.exec(text)?.[1];
    if (code) {
      open(false);
      say('Opening the invite…');
      await acceptInvite(panel, code);
      // The feed says what came of it.
      if (typed() === text) clear();
      return;
    }
    if (!USERNAME.test(text)) {
      open(false);
      list.replaceChildren();
      say(whyNoSearch(text));
      return;
    }
    const reply = await panel.call(`/social/search?q=${encodeURIComponent(text)}`);
    if (turn !== asked) return;
    const { results = [], note } = reply.j;
    const people = reply.ok ? results : [];
    panel.state.found = { text, people };
    show(text, people);
    if (!reply.ok) say(errText(reply), 'vs-err');
    else say(people.length > 0 ? '' : note || 'No one found.');
    const said = result.textContent;
    // The answer goes, and what was typed stays: the child may still be looking for the right spelling.
    setTimeout(() => {
      if (result.textContent === said) say('');
    }, REFUSED_MS);
  }

  function show(text: string, people: FoundPerson[]): void {
    list.replaceChildren(...people.map(row));
    foundFor = text;
    open(people.length > 0);
  }

  function row(person: FoundPerson): HTMLElement {
    const { username, can_add, friend, note } = person;
    const shown = personRow(panel, { ...person, online: false }, note || null);
    if (can_add) {
      const label = friend === 'incoming' ? 'Accept' : '➕ Add';
      const button = h('button', {
        type: 'button',
        class: 'vs-gold vs-sm',
        'data-act': 'suggestAdd',
        text: label,
      });
      button.onclick = () => add(username, button);
      shown.append(button);
    } else if (friend === 'requested' || friend === 'friends') {
      const tag = friend === 'friends' ? 'Friends' : 'Requested';
      shown.append(h('span', { class: 'vs-pill', text: tag }));
    }
    return shown;
  }

  async function add(username: string, button?: HTMLButtonElement): Promise<void> {
    if (button) button.disabled = true;
    panel.state.found = null;
    const text = typed();
    const reply = await panel.call('/social/friends/request', {
      method: 'POST',
      body: { username },
    });
    const areFriends = reply.j.friend === 'friends';
    if (button) {
      button.disabled = reply.ok;
      if (reply.ok) {
        button.className = 'vs-sm';
        button.textContent = areFriends ? 'Friends' : 'Requested';
      }
    }
    if (!reply.ok) {
      say(errText(reply), 'vs-err');
      clearAfter(text, REFUSED_MS);
      return;
    }
    say(areFriends ? 'You are now friends!' : 'Friend request sent!', 'vs-ok');
    void panel.badges();
    clearAfter(text, field.closest('.vs-body') ? LISTED_MS : READ_MS);
    setTimeout(() => {
      if (panel.shows('friends')) void panel.render();
    }, LISTED_MS);
  }

  function enter(): void {
    clearTimeout(pause);
    const text = typed();
    // The rows may still be those of a shorter text: nobody asks a stranger by pressing Enter too soon.
    const isFound = !list.hidden && foundFor === text;
    const only = isFound && list.childElementCount === 1 ? list.firstElementChild : null;
    const button = only?.querySelector<HTMLButtonElement>('[data-act="suggestAdd"]');
    if (button) button.click();
    else if (USERNAME.test(text) && !list.querySelector(`[data-user="${text}"]`)) void add(text);
    else {
      last = '';
      void search();
    }
  }

  field.oninput = () => {
    clearTimeout(pause);
    const { found } = panel.state;
    // Whoever has just seen the person presses Enter, also when the list was drawn anew in that moment.
    if (found && found.text === typed() && foundFor !== found.text) show(found.text, found.people);
    pause = setTimeout(search, PAUSE_MS);
  };
  field.onkeydown = (event) => {
    if (event.isComposing) return;
    if (event.key === 'Enter') {
      event.preventDefault();
      enter();
    } else if (event.key === 'Escape' && !list.hidden) {
      // Only the list goes, not the window behind it.
      event.stopPropagation();
      open(false);
    }
  };
  const addTyped = () => (typed() ? add(typed()) : undefined);
  return h(
    'div',
    { class: 'vs-search' },
    h('div', { class: 'vs-searchrow' }, field, actBtn('addFriend', 'Add', addTyped, 'vs-gold')),
    list,
    result,
  );
}

function whyNoSearch(text: string): string {
  if (text.length === 1) return 'Type at least 2 letters.';
  return /\W/.test(text) ? 'Use letters, numbers or _ only.' : '';
}
