/*
 * Lists the matches as rows that open their chats. A placeholder stands until the reply comes, and
 * is then replaced by an error, an invitation to discover people, or the rows.
 */
import type { DatingMatch } from '../../common/social/dating';
import { h } from '../elements';
import { BvlSocial } from '../social';
import { type Dating, type DrawView, errText, note, press } from './overlay';
import { tick, who } from './person';

/** Those who like the player, too. */
export const matches: DrawView = async (dating) => {
  const main = dating.frame([note('Loading…')]);
  const reply = await dating.ask('matches');
  // Another tab may have been opened while waiting, and this reply must then draw nothing.
  if (!main.isConnected) return;
  const list = reply.j.matches ?? [];
  // Checked before the length, since a failed reply also leaves the list empty and would otherwise
  // read as having no matches.
  if (!reply.ok) {
    main.replaceChildren(note(errText(reply), true));
  } else if (list.length === 0) {
    const text = 'No matches yet. When you and someone both tap Like, you’ll find them here.';
    main.replaceChildren(
      h(
        'div',
        { class: 'vd-empty' },
        h('span', { 'aria-hidden': 'true', text: '💘' }),
        h('p', { text }),
        press('Discover people', () => dating.show('discover'), 'vd-gold'),
      ),
    );
  } else {
    const rows = list.map((match) => matchRow(dating, match));
    main.replaceChildren(
      h('h2', { text: 'Your matches' }),
      h('div', { class: 'vd-matches' }, rows),
    );
  }
};

function matchRow(dating: Dating, match: DatingMatch): HTMLElement {
  // `last` is missing until somebody has written. The row's time then falls back to `at` of the
  // match itself.
  const { other, last, at } = match;
  // A last message 'Hi' reads 'You: Hi' if the player wrote it and plain 'Hi' if the match did.
  const words = last ? (last.mine ? 'You: ' : '') + last.text : 'New match · say hi!';
  return h(
    'button',
    { type: 'button', on: { click: () => dating.show('chat', match) } },
    who(dating, other, 'medium'),
    h(
      'span',
      { class: 'vd-words' },
      h('b', null, `${other.name}, ${other.age} `, tick()),
      h('span', { text: words }),
    ),
    h('small', { text: BvlSocial.ago(last?.at ?? at) }),
  );
}
