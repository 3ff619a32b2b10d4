/*
 * Adds a card with today's and coming birthdays to a slot on the feed. Each friend becomes a row,
 * and on the day itself the row has a button to the chat and, where the panel has onBuild, one
 * that hands the builder a prompt for a game. If the card is hidden, the request fails or there is
 * nothing to tell, the slot is left as it was.
 */
import { MONTHS } from '../../../common/months';
import type { BirthdayFriend } from '../../../common/social/self';
import { h } from '../../elements';
import { closeLayer } from '../frame/dialogs';
import type { Panel } from '../panel';
import { personRow } from '../people/person-row';
import { dayCard } from './day-card';
import { isHidden, today } from './today';

/** Whose birthday it is, on the feed. */
export async function birthdayCard(panel: Panel, slot: HTMLElement): Promise<void> {
  const { query, key } = today();
  // The key from today() is part of the name, so a card hidden under one key shows again under the
  // next.
  const hidden = `bvl.bdhide.${key}`;
  if (isHidden(hidden)) return;
  const reply = await panel.call(`/social/birthdays?${query}`);
  const { mine_today, today: now = [], soon = [] } = reply.j;
  if (!reply.ok || (!mine_today && !now.length && !soon.length)) return;
  slot.append(
    dayCard(
      'Birthdays',
      '🎂 Birthdays',
      hidden,
      mine_today === true &&
        h('p', { text: '🎉 Happy birthday from Vellumo! Have an awesome day.' }),
      ...now.map((friend) => row(panel, friend)),
      soon.length > 0 &&
        h(
          'details',
          null,
          h('summary', { text: `Coming up (${soon.length})` }),
          soon.map((friend) => row(panel, friend)),
        ),
    ),
  );
}

function row(panel: Panel, friend: BirthdayFriend): HTMLElement {
  const { username, month, day, in_days } = friend;
  const date = `${MONTHS[month - 1]} ${day}`;
  // The list covers 0 and 1 by index; any higher number finds nothing there and falls through to
  // the count. So 0 gives "Birthday today!" and 5 gives the date with "in 5 days".
  const line = ['Birthday today!', `${date} · tomorrow`][in_days] ?? `${date} · in ${in_days} days`;
  const button = (act: string, text: string, click: () => unknown) =>
    h('button', { type: 'button', class: 'vs-sm', 'data-act': act, text, on: { click } });
  return personRow(
    panel,
    friend,
    line,
    in_days === 0 &&
      button('sayBirthday', '🎈 Say happy birthday', () => panel.show('chat', username)),
    in_days === 0 &&
      panel.options.onBuild &&
      button('birthdayGame', '🎂 Make a birthday game', () => bdGame(panel, friend)),
  );
}

/** Puts the idea of a game for a friend's birthday into the builder. */
function bdGame(panel: Panel, { display_name }: BirthdayFriend): void {
  const name = (display_name || 'my friend').slice(0, 40);
  // Spreading splits by code points, so this cut does not halve a surrogate pair such as an emoji.
  // From "Captain Dragon Fox" the first 15 end in a space, and trim leaves "Captain Dragon".
  const short = [...name].slice(0, 15).join('').trim();
  closeLayer(panel);
  panel.options.onBuild?.({
    action: 'prompt',
    name: `Happy Birthday ${short}`,
    prompt: `A happy birthday game for ${name}: catch falling presents, balloons and cake slices, with a big "Happy Birthday ${name}!" and confetti at the end.`,
  });
}
