import type { ServerReply } from '../../common/server-reply';
import { BRAND } from '../../common/social/people';
import type { Ask } from '../../common/social/replies';
import type { SocialOptions } from '../../common/social-call';
import { bvl } from '../bridge';
import { byId, h } from '../elements';
import type { MountOptions, SocialController } from '../social';
import { onAccountChange } from '../state';

/** The two columns beside the panel on the Social page. */
export interface SideColumns {
  changed(): void;
  setVisible(visible: boolean): void;
  accountChanged(): void;
}

export interface ColumnPlace {
  left: HTMLElement;
  right: HTMLElement;
  ctl: SocialController;
  call: Ask;
  open(url: string): Promise<boolean>;
}

/** What the panel is, and what its buttons do in the builder. */
export interface SocialHost
  extends Pick<MountOptions, 'onMakeGame' | 'onMyGames' | 'onBuild' | 'onAccountDeleted'> {
  mount(element: HTMLElement, options: MountOptions): SocialController;
  mountColumns?(columns: ColumnPlace): SideColumns;
}

interface Mounted {
  element: HTMLElement;
  ctl: SocialController;
  columns?: SideColumns;
}

const NO_ANSWER: ServerReply = { ok: false, status: 0, j: {} };

/** Its own buttons that move it. */
type Moves = Pick<MountOptions, 'onClose' | 'onExpand'>;

let host: SocialHost & Moves;
let mounted: Mounted | null = null;

export function useSocialHost(given: SocialHost & Moves): void {
  host = given;
}

/** The page's one social panel, which moves between its places. */
export function socialPanel(): SocialController {
  return mountedPanel().ctl;
}

export function mountedPanel(): Mounted {
  mounted ??= mountPanel();
  return mounted;
}

function mountPanel(): Mounted {
  const call = ((path: string, options: SocialOptions = {}) =>
    bvl.social(path, options).catch(() => NO_ANSWER)) as Ask;
  const open = (url: string) => bvl.socialOpen(url).catch(() => false);
  const element = h('div', { id: 'socialMount' });
  byId('socialDock').append(element);
  const { mount, mountColumns, ...buttons } = host;
  const ctl = mount(element, {
    ...buttons,
    layout: 'dock',
    startView: 'chats',
    soundsFreely: true,
    call,
    open,
    copy: (text) => bvl.socialCopy(text).catch(() => false),
    thumb: (path) => bvl.socialThumb(path).catch(() => null),
    onUnread: showUnread,
    onAttention: () => bvl.flashFrame(),
    onRender: () => columns?.changed(),
  });
  const columns = mountColumns?.({
    left: byId('spLeft'),
    right: byId('spRight'),
    ctl,
    call,
    open,
  });
  // The next player at this computer sees nothing of the last one's.
  onAccountChange(() => {
    ctl.accountChanged();
    columns?.accountChanged();
  });
  return { element, ctl, columns };
}

function showUnread(count: number): void {
  const badge = byId('friendsBadge');
  badge.hidden = count === 0;
  badge.textContent = count > 9 ? '9+' : String(count);
  byId('friendsBtn').title = count > 0 ? `${BRAND.name} (${count} new)` : BRAND.name;
}
