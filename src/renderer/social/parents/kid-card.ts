/*
 * Builds the card on which a parent sets what one kid may do. The card element and its activity
 * area live as long as the card, while everything else is built anew by `paint` from the newest
 * `LinkedKid`. A pressed box sends its new value; the kid in the reply is painted, and a refusal
 * turns the box back and shows why. Activity and waiting tags load on their own, so the card
 * stands before they arrive.
 */
import type { LinkedKid } from '../../../common/social/parents';
import { type Feature, SWITCHES } from '../../../common/social/switches';
import { h } from '../../elements';
import { redraw } from '../frame/keep-place';
import type { Panel } from '../panel';
import { showActivity } from './kid-activity';
import { errText } from './texts';
import { showTags } from './waiting-tags';

type Call = Panel['call'];
/** Where a parent asks about one kid. */
export type KidPath = `/parent/kids/${string}`;

/** One linked kid: what it may do, whose tags wait, and what it did. */
export function kidCard(call: Call, first: LinkedKid): HTMLElement {
  // Encoded so that the name stays one segment of the path, whatever characters it has.
  const path: KidPath = `/parent/kids/${encodeURIComponent(first.username)}`;
  // Made outside `paint`, so each repaint puts the same element back with the activity that it
  // already holds.
  const activity = h('div', { class: 'vs-activity' });
  const card = h('section', { class: 'vs-card vs-kid', 'data-kid': first.username });

  // Takes the whole kid and not just the changed value, because one switch can alter the labels of
  // others.
  const paint = (kid: LinkedKid) => {
    const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });

    /** Asks for what a box now says; a refusal turns the box back. */
    const change = async (
      box: HTMLInputElement,
      route: 'switches' | 'secret',
      body: Record<string, boolean>,
    ): Promise<LinkedKid | null> => {
      const reply = await call(`${path}/${route}`, { method: 'POST', body });
      problem.textContent = reply.ok ? '' : errText(reply);
      if (reply.ok) return reply.j.kid;
      box.checked = !box.checked;
      return null;
    };
    // The browser has already flipped the box, so `box.checked` is the wish to send. The box is
    // locked until the reply, or a second press could change the value that a refusal has to turn
    // back. Answers whether the change went through.
    const changeAndPaint = async (
      box: HTMLInputElement,
      route: 'switches' | 'secret',
      key: string,
    ): Promise<boolean> => {
      box.disabled = true;
      const now = await change(box, route, { [key]: box.checked });
      box.disabled = false;
      if (now) paint(now);
      return now !== null;
    };

    const switches = SWITCHES.map(([key, label, help]) => {
      const [row, box] = tickRow(key, labelOf(kid, key, label), help, kid.set[key]);
      box.onchange = async () => {
        // The activity is asked for again only after an accepted change; a refusal leaves it as it
        // is.
        if (await changeAndPaint(box, 'switches', key)) await showActivity(call, path, activity);
      };
      return row;
    });

    const tags = h('div', { class: 'vs-tags' });
    const reviewLabel = (waiting: number) =>
      `🏷️ Review tags before they show${waiting > 0 ? ` (${waiting} waiting)` : ''}`;
    const [reviewRow, review] = tickRow(
      'review_tags',
      reviewLabel(kid.tags_waiting),
      `When a friend tags ${kid.display_name} in a post, picture or comment, the tag waits here until you approve it. Until then it shows as plain text.`,
      kid.review_tags,
    );
    // The repaint is what makes the list of waiting tags appear or go, as `paint` loads it only
    // while the review is on.
    review.onchange = () => changeAndPaint(review, 'switches', 'review_tags');
    // Lets the tag list correct the number in the label by itself; a repaint would load the list
    // again. With 3 waiting the label ends in "(3 waiting)", with 0 it has no brackets.
    const told = (waiting: number) => {
      reviewRow.querySelector('b')!.textContent = reviewLabel(waiting);
    };
    if (kid.review_tags) void showTags(call, path, tags, told);

    const [alertsRow, alerts] = tickRow(
      'alerts',
      '🔔 Safety alerts',
      'Tell me when the filter stops personal info (phone, email, address, other apps) from or to my kid. The message itself is never kept.',
      kid.alerts,
    );
    // Skips the repaint: the box already shows the new state, and a refusal turns it back.
    alerts.onchange = () => change(alerts, 'switches', { alerts: alerts.checked });

    const newcomers = (kid.newcomers ?? []).map(({ username }) => {
      const end = h('button', {
        type: 'button',
        class: 'vs-sm',
        'data-act': 'endLink',
        text: 'End it',
      });
      end.onclick = async () => {
        end.disabled = true;
        // Naming a parent ends that other parent's link. The card's own Unlink button sends an
        // empty body to the same route instead.
        const reply = await call(`${path}/unlink`, { method: 'POST', body: { parent: username } });
        end.disabled = false;
        if (!reply.ok) problem.textContent = errText(reply);
        else if (reply.j.kid) paint(reply.j.kid);
      };
      return h(
        'div',
        { class: 'vs-tick' },
        h(
          'span',
          { class: 'vs-words' },
          h('b', { text: `⚠️ @${username} says they are a parent, too` }),
          h('small', {
            text: 'They can turn things off and see when your kid plays. If you don’t know them, end it.',
          }),
        ),
        end,
      );
    });

    redraw(
      card,
      head(kid),
      ...newcomers,
      h('h4', { text: 'Switches' }),
      h(
        'div',
        { class: 'vs-switches' },
        switches,
        reviewRow,
        tags,
        secretRow(kid, (box) => changeAndPaint(box, 'secret', 'secret_ok')),
        alertsRow,
      ),
      problem,
      activity,
      unlinkButton(kid, async () => {
        const reply = await call(`${path}/unlink`, { method: 'POST', body: {} });
        // Nothing of the kid is left to show here, so the card goes as a whole; after a refusal it
        // stays and says why.
        if (reply.ok) card.remove();
        else problem.textContent = errText(reply);
      }),
    );
  };

  paint(first);
  void showActivity(call, path, activity);
  return card;
}

function head({ display_name, username, verified }: LinkedKid): HTMLElement {
  return h(
    'div',
    { class: 'vs-kidhead' },
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: display_name }),
      h('small', { text: `@${username}` }),
    ),
    h('span', {
      class: `vs-chip ${verified ? 'vs-on' : 'vs-waits'}`,
      text: verified ? '✔ Confirmed' : '⏳ Waiting for a check',
    }),
    !verified &&
      h('p', {
        class: 'vs-hint',
        text: 'New parent links are checked by Vellumo first. Until then you can turn things OFF (always safe) and see counts. Turning things on and seeing names opens after the check.',
      }),
  );
}

/**
 * Marks a switch that is set but has no effect at present. The keys of `works` lack the ending, so
 * `friends_ok` is looked up as `friends`. Without `works` nothing is marked, and the Friends
 * switch never is, as it cannot wait for itself.
 */
function labelOf({ set, works }: LinkedKid, key: keyof LinkedKid['set'], label: string): string {
  const idle = set[key] && works && !works[key.replace('_ok', '') as Feature];
  return idle && key !== 'friends_ok' ? `${label} (needs Friends on)` : label;
}

function tickRow(
  key: string,
  label: string,
  help: string,
  on: boolean,
): [row: HTMLElement, box: HTMLInputElement] {
  const box = h('input', { type: 'checkbox', class: 'vs-switch', 'data-act': key, checked: on });
  const row = h(
    'label',
    { class: 'vs-tick' },
    h('span', { class: 'vs-words' }, h('b', { text: label }), h('small', { text: help })),
    box,
  );
  return [row, box];
}

function secretRow(
  { display_name, secret_age, secret_ok }: LinkedKid,
  change: (box: HTMLInputElement) => unknown,
): HTMLElement[] {
  // Without a value from the server there is no row; the empty array adds nothing to the switches.
  if (secret_ok === undefined) return [];
  const teen = secret_age === 'teen';
  const help = teen
    ? `Phone-only 1:1 chats with friends where messages disappear. On for 13+ unless you turn it off. Turning it off ends ${display_name}’s secret chats. Reports still keep a copy.`
    : 'Secret chats (messages that disappear) are always off under 13.';
  const label = `🔒 Secret chats${teen ? '' : ' (off under 13)'}`;
  // For anybody but a teen the box is unticked and locked, even if `secret_ok` came as true.
  const [row, box] = tickRow('secret_ok', label, help, teen && secret_ok);
  box.disabled = !teen;
  box.onchange = () => change(box);
  return [row];
}

function unlinkButton({ username }: LinkedKid, unlink: () => Promise<void>): HTMLElement {
  const made = h('button', {
    type: 'button',
    class: 'vs-sm',
    'data-act': 'unlink',
    text: 'Unlink',
  });
  // Belongs to this one button, so a repaint of the card, which makes a new button, asks for both
  // presses again.
  let sure = false;
  made.onclick = async () => {
    if (!sure) {
      sure = true;
      made.classList.add('vs-red');
      made.textContent = `Tap again to unlink ${username}`;
      return;
    }
    made.disabled = true;
    await unlink();
    // Matters after a refusal: the button is still armed, so one more press tries again.
    made.disabled = false;
  };
  return made;
}
