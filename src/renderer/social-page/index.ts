import { isLost, type ReplyOf } from '../../common/server-reply';
import { FEATURED } from '../../common/social/outside';
import type { AccessRights } from '../../common/social/people';
import { h } from '../elements';
import { placeIn, released, rightsOf } from '../social';
import type { ColumnPlace, SideColumns } from '../tabs';
import { leftColumn } from './left-column';
import { type Around, box, hint } from './parts';
import { featuredBox, rightColumn } from './right-column';

interface ColumnOptions extends ColumnPlace {
  myGames(): void;
  creator(): void;
}

const GAP_MS = 5_000;
const PERIOD_MS = 30_000;
const SIGNED_OUT = 'Sign in (top right) to see your friends.';

/** Fills the two columns beside the social panel, which they move for whatever they open. */
function mount({ left, right, ctl, call, open, ...ways }: ColumnOptions) {
  let search = ctl.friendSearch();
  let isVisible = false;
  let lastAt = Number.NEGATIVE_INFINITY;
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** What the player may do, as the columns show it. */
  let shown: string | null = null;
  /** The refresh under way. Another account begins anew, and what was asked for the last one is dropped. */
  let busy: symbol | null = null;
  /** Something has changed since it began, so it is done once more. */
  let isOld = false;

  const around = (): Around => ({
    ctl,
    open,
    search,
    ...ways,
    async send(path, body) {
      await call(path, { method: 'POST', body });
      void ctl.refresh();
      void ctl.poll();
      await refresh(true);
    },
  });

  async function refresh(force = false): Promise<void> {
    // Behind other windows nobody sees them, and drawing them costs more than all else there.
    if (!force && document.hidden) return;
    if (!force && (busy || Date.now() - lastAt < GAP_MS)) return schedule(GAP_MS);
    if (busy) {
      isOld = true;
      return;
    }
    const turn = Symbol('refresh');
    busy = turn;
    isOld = false;
    lastAt = Date.now();
    try {
      const draw = await columns();
      for (const column of [left, right]) await released(column);
      if (busy === turn && !isOld) draw();
    } finally {
      if (busy === turn) {
        busy = null;
        if (isOld) void refresh(true);
      }
    }
  }

  /** Answers what draws them. */
  async function columns(): Promise<() => void> {
    const reply = await call('/social/me');
    if (isLost(reply) && left.hasChildNodes()) return keep;
    if (!reply.ok) {
      return () => {
        fill(left, () => [box(null, hint(reply.j?.error ?? SIGNED_OUT))]);
        fill(right, () => [featuredBox({ open })]);
      };
    }
    const me = reply.j;
    const access = me.access ?? {};
    shown = textOf(access);
    const replies = await Promise.all([
      call('/social/friends'),
      access.messages ? call('/social/chats') : null,
      access.groups ? call('/social/groups') : null,
    ]);
    if (replies.some((each) => each && isLost(each)) && left.hasChildNodes()) return keep;
    const [people, talks, clubs] = [record(replies[0]), record(replies[1]), record(replies[2])];
    const { friends = [], incoming = [] } = people ?? {};
    const chats = talks && (talks.chats ?? []);
    const groups = clubs && { ...clubs, groups: clubs.groups ?? [] };
    const known = people && { friends, incoming };
    return () => {
      fill(left, () => leftColumn(around(), me, access, known, groups?.groups ?? []));
      fill(right, () => rightColumn(around(), access, friends, chats, groups));
    };
  }

  function schedule(wait = PERIOD_MS): void {
    clearTimeout(timer);
    if (!isVisible) return;
    timer = setTimeout(() => {
      schedule();
      void refresh();
    }, wait);
  }

  document.addEventListener('visibilitychange', () => {
    if (isVisible) void refresh();
  });

  return {
    refresh,
    changed() {
      // Who has just answered the age question is not asked to do so for half a minute more.
      const { access } = ctl.state;
      if (isVisible) void refresh(access !== null && shown !== null && textOf(access) !== shown);
    },
    setVisible(visible) {
      isVisible = visible;
      schedule();
      if (visible) void refresh(true);
    },
    accountChanged() {
      busy = null;
      search = ctl.friendSearch();
      left.replaceChildren();
      right.replaceChildren();
      if (isVisible) void refresh(true);
    },
  } satisfies SideColumns & { refresh: typeof refresh };
}

const textOf = (access: Partial<AccessRights>): string => rightsOf({ access }).join();

function fill(column: HTMLElement, draw: () => HTMLElement[]): void {
  const top = column.scrollTop;
  // Before it is drawn: the search field moves along, and whoever types in it types on.
  const giveBack = placeIn(column);
  column.replaceChildren(h('div', { class: 'vs vs-side' }, draw()));
  column.scrollTop = top;
  giveBack(column);
}

/** What a reply holds; nothing when there was none. */
function record<Reply>(reply: ReplyOf<Reply> | null): Reply | null {
  return reply?.ok ? reply.j : null;
}

/** What stands there is still the newest that is known. */
const keep = () => {};

export const BvlSocialPage = { mount, FEATURED };
