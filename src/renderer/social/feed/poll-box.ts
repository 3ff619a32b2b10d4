/*
 * Draws a post's poll into a box and keeps it current as the viewer votes or ends it. A press
 * sends a request, and the poll in the reply replaces the one on the post and repaints the whole
 * box. The helpers at the end word the line under the choices.
 */
import type { Poll, Post } from '../../../common/social/feed';
import { h } from '../../elements';
import { redraw } from '../frame/keep-place';
import { errText, flash } from '../frame/notes';
import type { Panel } from '../panel';

const HOUR_MS = 3_600_000;

/** The poll of a post: choices, shares, and what one can do with it. */
export function pollBox(panel: Panel, post: Post): HTMLElement {
  const box = h('div', { class: 'vs-poll' });
  let busy = false;

  // One `busy` flag covers voting and ending, so while either request runs a further press sends
  // nothing and gets false.
  async function send(what: 'vote' | 'end', body: object): Promise<boolean> {
    if (busy) return false;
    busy = true;
    const reply = await panel.call(`/social/polls/${post.id}/${what}`, { method: 'POST', body });
    busy = false;
    const poll = reply.j?.poll;
    // A refused request may bring the poll too, so it is painted before the error is shown.
    if (poll) {
      post.poll = poll;
      paint(poll);
    }
    if (!reply.ok) flash(panel, errText(reply), 'vs-err');
    return reply.ok;
  }

  function paint(poll: Poll): void {
    const most = Math.max(...poll.options.map(({ count }) => count));
    const options = poll.options.map(({ text, count }, at) => {
      // Each share is rounded alone, so they needn't add up to 100: three choices with one vote
      // each show 33% apiece.
      const share = poll.total > 0 ? Math.round((count * 100) / poll.total) : 0;
      const chosen = poll.mine === at;
      // Without `most > 0` every choice of a poll that closed with no votes would win. Choices
      // tied for the lead all get the cup.
      const won = poll.closed && most > 0 && count === most;
      return h(
        'button',
        {
          type: 'button',
          class: 'vs-polloption',
          'data-choice': at,
          'aria-pressed': chosen ? 'true' : 'false',
          disabled: !poll.can_vote,
          on: { click: () => send('vote', { choice: chosen ? null : at }) },
        },
        h('span', { class: 'vs-pollbar', w: `${share}%` }),
        h('span', {
          class: 'vs-polltext',
          text: `${won ? '🏆 ' : ''}${chosen ? '✔ ' : ''}${text}`,
        }),
        h('span', { class: 'vs-pollshare', text: poll.total > 0 ? `${share}% (${count})` : '' }),
      );
    });
    redraw(
      box,
      ...options,
      h('p', { class: 'vs-hint', text: pollLine(poll, panel.state.access?.age === 'kid') }),
      ...(poll.can_end ? [endButton()] : []),
    );
  }

  function endButton(): HTMLElement {
    const end = h('button', { type: 'button', class: 'vs-sm', text: '🏁 End poll now' });
    // Belongs to this one button, so a repaint of the box brings a new button that needs two taps
    // again.
    let armed = false;
    end.onclick = async () => {
      if (!armed) {
        armed = true;
        end.textContent = '🏁 Tap again to end it (votes stop)';
        return;
      }
      end.disabled = true;
      await send('end', {});
      end.disabled = false;
    };
    return end;
  }

  if (post.poll) paint(post.poll);
  return box;
}

/** What stands under the choices. */
function pollLine(poll: Poll, isKid: boolean, now = Date.now()): string {
  const votes = `${poll.total} vote${poll.total === 1 ? '' : 's'}`;
  if (poll.closed) return `${votes} · 🏁 Poll ended: final results`;
  const ends = poll.closes_at ? ` · ⏱ ends in ${timeLeft(poll.closes_at - now)}` : '';
  return votes + ends + whatToDo(poll, isKid);
}

function whatToDo(poll: Poll, isKid: boolean): string {
  // Asked before `can_vote`, since somebody who has voted needs the hint on taking it back.
  if (poll.mine !== null) return ' · tap your choice again to take it back';
  if (poll.can_vote) return ' · tap to vote';
  return isKid ? ' · you can vote on your friends’ polls' : '';
}

/**
 * Hours round up and days to the nearest: 90 minutes gives 2 hours, 47.5 hours give 2 days and 60
 * hours give 3 days. A time already past reads as less than an hour.
 */
function timeLeft(ms: number): string {
  const hours = Math.ceil(ms / HOUR_MS);
  if (hours <= 1) return 'less than an hour';
  return hours < 48 ? `${hours} hours` : `${Math.round(hours / 24)} days`;
}
