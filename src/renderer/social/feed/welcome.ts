/*
 * Helps a new player get going, with a card of first steps and, where the feed is empty, also
 * people, starter games and groups. `welcomeTop` asks for the state first and shows the card only
 * if it is needed, while `welcomeFeed` shows it at once and lets it fill itself in. Both respect
 * the player's choice to hide the card, which is kept on the device.
 */
import { button, h } from '../../elements';
import { groupRow } from '../groups/group-row';
import { joinGroup } from '../groups/join';
import type { Panel } from '../panel';
import { share } from '../people/share-sheet';
import { suggestions } from '../people/suggestions';

type StepName = 'game' | 'friends' | 'photo' | 'invite';

/** The first things to do here, and which of them are done. */
interface WelcomeState {
  /**
   * A step that is missing or false counts as not done.
   */
  steps: Partial<Record<StepName, boolean>>;
  /** The account is still a new one. */
  new: boolean;
  /** How many steps show, and how many of these are done. */
  of: number;
  done: number;
}

interface Step {
  name: StepName;
  icon: string;
  label: string;
  line: string;
  press(): unknown;
}

/** A ready-to-play game that the host offers. */
interface StarterCard {
  id: string;
  label: string;
  emoji: string;
  thumb: string;
}

const MOST_STARTERS = 6;
const MOST_GROUPS = 3;

/**
 * The name is part of the key, so players who share a device each hide the card for themselves;
 * lower case makes `Fox` and `fox` one player.
 */
const hideKey = ({ state }: Panel) => `bvl.welcomehide.${(state.me?.username ?? '').toLowerCase()}`;

function isHidden(panel: Panel): boolean {
  try {
    return Boolean(localStorage.getItem(hideKey(panel)));
  } catch {
    return false;
  }
}

function hide(panel: Panel): void {
  try {
    localStorage.setItem(hideKey(panel), '1');
  } catch {
    // It stands there again the next time.
  }
}

/**
 * Gives null when the call fails or brings no steps, and callers then do without the state.
 */
export async function welcomeState(panel: Panel): Promise<WelcomeState | null> {
  const { onMakeGame, myGames } = panel.options;
  const { ok, j } = await panel.call('/social/welcome');
  if (!ok || !j.steps) return null;
  const steps = { ...j.steps };
  if (!steps.game && myGames) {
    // A game that was made here counts before it is published.
    const games = await Promise.resolve(myGames()).catch(() => null);
    if (Array.isArray(games) && games.length > 0) steps.game = true;
  }
  // Without a way to make games that step isn't offered, so it has to go before the count. With
  // game and friends done, such a host gets 1 of 3, not 2 of 3.
  if (!onMakeGame) delete steps.game;
  const done = Object.values(steps).filter((each) => each === true).length;
  // These totals have to match the number of steps that `stepsFor` returns.
  return { steps, new: j.new, of: onMakeGame ? 4 : 3, done };
}

/** The first steps. Without a state it asks for one, and shows it as soon as it is there. */
export function gettingStartedCard(
  panel: Panel,
  name: string,
  state: WelcomeState | null,
): HTMLElement {
  const close = () => {
    hide(panel);
    card.remove();
  };
  const line = state
    ? `Here’s what’s next (${state.done} of ${state.of} done):`
    : 'This is your home. Games and posts from your friends show up here. Here’s how to start:';
  const isDone = (step: Step) => state?.steps[step.name] === true;
  // Open steps come first, and the sort keeps the order within each half: if only the game is
  // done, the row reads friends, photo, invite, game.
  const steps = stepsFor(panel).sort((a, b) => Number(isDone(a)) - Number(isDone(b)));
  const card: HTMLElement = h(
    'details',
    { class: 'vs-card vs-start', 'data-act': 'gettingStarted' },
    h('summary', { text: 'Welcome to Vellumo · Getting started' }),
    h(
      'div',
      { class: 'vs-viewhead' },
      h('h3', { text: `👋 Welcome to Vellumo${name ? `, ${name}` : ''}!` }),
      h('button', {
        type: 'button',
        class: 'vs-icon vs-ghost',
        'aria-label': 'Hide the welcome card',
        text: '✕',
        on: { click: close },
      }),
    ),
    h('p', { text: line }),
    h(
      'div',
      { class: 'vs-steps' },
      steps.map((step) => stepButton(step, isDone(step))),
    ),
  );
  // The second card is built with a state, so it doesn't ask again. If the answer is null, the
  // general card stays. If the player has closed the card meanwhile, it has no parent and
  // `replaceWith` does nothing.
  if (!state) {
    void welcomeState(panel).then((known) => {
      if (known) card.replaceWith(gettingStartedCard(panel, name, known));
    });
  }
  return card;
}

function stepsFor(panel: Panel): Step[] {
  const { onMakeGame } = panel.options;
  const steps: Step[] = [
    {
      name: 'friends',
      icon: '👫',
      label: 'Find your friends',
      line: 'Search names or send an invite link',
      press: () => panel.show('friends'),
    },
    {
      name: 'photo',
      icon: '📷',
      label: 'Add a profile picture',
      line: 'So friends know it’s you',
      press: () => panel.show('me'),
    },
    {
      name: 'invite',
      icon: '➕',
      label: 'Invite a friend',
      line: 'They join and you’re friends',
      press: () => share(panel, {}),
    },
  ];
  if (!onMakeGame) return steps;
  const game: Step = {
    name: 'game',
    icon: '🎮',
    label: 'Make your first game',
    line: 'Pick a ready game or describe your own',
    press: onMakeGame,
  };
  // The game leads the list, as long as it isn't done.
  return [game, ...steps];
}

function stepButton({ name, icon, label, line, press }: Step, done: boolean): HTMLElement {
  // Only an open game step is highlighted; for other open steps this is false, which adds no
  // class.
  const look = done ? 'vs-done' : name === 'game' && 'vs-next';
  return h(
    'button',
    {
      type: 'button',
      class: `vs-step ${look || ''}`.trim(),
      'data-step': name,
      on: { click: press },
    },
    h('span', { class: 'vs-sign', 'aria-hidden': 'true', text: done ? '✅' : icon }),
    h(
      'span',
      { class: 'vs-words' },
      h('b', { text: label }),
      h('small', { text: done ? 'Done' : line }),
    ),
  );
}

function nameOf({ state }: Panel): string {
  return state.me?.display_name || state.me?.username || '';
}

/** Above the posts of an account that is still new and has steps left. */
export async function welcomeTop(panel: Panel, slot: HTMLElement): Promise<void> {
  if (isHidden(panel)) return;
  const state = await welcomeState(panel);
  // Looks at the hidden mark again because it may have been set while the call was under way.
  if (!state?.new || state.done >= state.of || isHidden(panel)) return;
  slot.append(gettingStartedCard(panel, nameOf(panel), state));
}

/** In place of an empty feed. Each piece is left out when it cannot be had. */
export async function welcomeFeed(panel: Panel, box: HTMLElement): Promise<void> {
  const people = h('div', { class: 'vs-slot' });
  if (!isHidden(panel)) box.append(gettingStartedCard(panel, nameOf(panel), null));
  const groups = h('div', { class: 'vs-slot' });
  // The slots go in before their contents are loaded, so the order on the page doesn't depend on
  // which answer comes first. The empty string stands in for a missing row, since `append` would
  // write null out as text.
  box.append(people, startersRow(panel) ?? '', groups);
  // One piece that fails doesn't keep the other from being waited for, nor does it make this
  // function fail.
  await Promise.allSettled([suggestions(panel, people), groupsToJoin(panel, groups)]);
}

async function groupsToJoin(panel: Panel, slot: HTMLElement): Promise<void> {
  if (panel.state.access?.age !== 'teen') return;
  const { ok, j } = await panel.call('/social/groups/find');
  // A failed call is treated like an empty list, and the slot then stays empty, without a heading.
  const found = (ok && j.groups) || [];
  const open = found.filter(({ joined }) => !joined).slice(0, MOST_GROUPS);
  if (open.length === 0) return;
  const rows = open.map((group) =>
    groupRow(
      panel,
      group,
      button('Join', () => joinGroup(panel, group.id, 'join'), 'vs-sm'),
    ),
  );
  slot.append(h('h3', { text: '👥 Groups you can join' }), h('div', { class: 'vs-list' }, rows));
}

function startersRow({ options }: Panel): HTMLElement | null {
  const { starters, onPlayStarter } = options;
  if (!starters || !onPlayStarter) return null;
  let cards: StarterCard[] = [];
  try {
    // The host's function may throw; `cards` is then still empty and the whole row is left out.
    cards = (starters() as StarterCard[]).slice(0, MOST_STARTERS);
  } catch {
    // The host has none right now.
  }
  if (cards.length === 0) return null;
  return h(
    'div',
    null,
    h('h3', { text: '🎮 Games to play right now' }),
    h(
      'div',
      { class: 'vs-starters' },
      cards.map(({ id, label, emoji, thumb }) =>
        h(
          'button',
          {
            type: 'button',
            'aria-label': `Play ${label} and make it yours`,
            on: { click: () => onPlayStarter(id) },
          },
          h('img', { src: thumb, alt: '', width: 160, height: 90, loading: 'lazy' }),
          h('b', { text: `${emoji} ${label}` }),
          h('small', { text: '▶ Play · make it yours' }),
        ),
      ),
    ),
  );
}
