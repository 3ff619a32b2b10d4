import { openAlarm } from './alarms/alarms';
import { loadMe } from './frame/account';
import { buildSheet } from './frame/build-sheet';
import { seenReacts, seesReacts, tellHost } from './frame/counters';
import { cleanDialog } from './frame/dialogs';
import { fbInvite } from './frame/facebook-invite';
import type { InviteWelcome } from './frame/frame-state';
import { acceptInvite } from './frame/invite';
import { isLive } from './frame/poll';
import { groupDialog } from './groups/group-dialog';
import { endMedia } from './media/media-state';
import { quietPosts, reelStopIn } from './media/outside-card';
import { newChat } from './messages/new-chat';
import type { Layout, Panel } from './panel';
import { friendSearch } from './people/friend-search';
import { type ShareTarget, share } from './people/share-sheet';

/** A host's only handle on its panel. */
export interface SocialController {
  show: Panel['show'];
  render: Panel['render'];
  /** Invites people, or shares a game. */
  share(target?: ShareTarget): Promise<void>;
  /** Takes the invite that a new account came with. */
  acceptInvite(code: string): Promise<unknown>;
  fbInvite(): Promise<void>;
  /** Greets a new player on the feed. */
  welcome(record?: InviteWelcome | null): Promise<void>;
  /** Shows the parents' page, with the code of a link filled in. */
  openParent(code?: string | null): Promise<void>;
  /** Opens the alarm of a tapped notification; `loud` when that made no sound. */
  openAlarm(id: number, loud?: boolean): Promise<void>;
  openAlarms(): Promise<void>;
  openChat(username: string): Promise<void>;
  openGroupChat(id: number): Promise<void>;
  /** Chooses the friends of a new group chat. */
  newChat(): Promise<void>;
  /** Begins a group. */
  newGroup(): Promise<void>;
  /** Shows the group that a link leads to. */
  openGroupLink(code: string): Promise<void>;
  /** A field that finds people, for a place of the host's. */
  friendSearch(): HTMLElement;
  openEarn(): Promise<void>;
  /** Shows what a game's Buy button is about. */
  openBuy(id: string): Promise<void>;
  /** Opens the choice of where a new game lives. */
  builder(engine?: string): void;
  /** Shows the feed, whose composer begins with this text. */
  postDraft(text?: string | null): Promise<void>;
  setLayout(layout: Layout): void;
  setVisible(visible: boolean): void;
  /** Loads the account's own record anew. */
  refresh(): Promise<void>;
  /** Somebody has signed in or out: nothing of the account before is left. */
  accountChanged(): void;
  poll: Panel['poll'];
  stop(): void;
  state: Panel['state'];
}

const DRAFT_LENGTH = 500;

export function controllerOf(panel: Panel): SocialController {
  const { host, options, state } = panel;
  let draftsGiven = 0;
  return {
    show: panel.show,
    render: panel.render,
    state,
    share: (target = {}) => share(panel, target),
    acceptInvite: (code) => acceptInvite(panel, code),
    fbInvite: () => fbInvite(panel),
    welcome(record) {
      state.welcome = record ?? {};
      return panel.show('feed');
    },
    openParent(code) {
      state.parentCode = code ?? null;
      return panel.show('parent');
    },
    openAlarm: (id, loud) => openAlarm(panel, id, loud),
    openAlarms: () => panel.show('alarms'),
    openChat: (username) => panel.show('chat', username),
    openGroupChat: (id) => panel.show('gchat', id),
    newChat: () => newChat(panel),
    async newGroup() {
      await panel.show('groups');
      groupDialog(panel, null, state.access?.age === 'kid');
    },
    openGroupLink: (code) => panel.show('glink', code),
    friendSearch: () => friendSearch(panel),
    openEarn: () => panel.show('earn'),
    openBuy(id) {
      state.buyId = id;
      return panel.show('buy');
    },
    builder: (engine) => buildSheet(panel, engine),
    postDraft(text) {
      state.draft = (text ?? '').slice(0, DRAFT_LENGTH);
      // As a screen of its own: what stands in the composer now does not go over to it.
      return panel.show('feed', null, ++draftsGiven);
    },
    setLayout(layout) {
      options.layout = layout;
      host.classList.remove('vs-dock', 'vs-page');
      host.classList.add(`vs-${layout}`);
      panel.drawHead();
    },
    setVisible(visible) {
      state.visible = visible;
      if (visible) {
        if (state.react && seesReacts(state)) {
          seenReacts(panel);
          tellHost(panel);
        }
        // A `show` in the same step paints the panel itself.
        state.visPaint = true;
        queueMicrotask(() => {
          if (state.visPaint) void panel.catchUp();
          state.visPaint = false;
        });
      } else quietPosts(host);
      panel.schedule();
    },
    async refresh() {
      await loadMe(panel);
      // Drawn anew, a conversation begins at its end.
      if (!isLive(panel)) await panel.render();
    },
    accountChanged: panel.forget,
    poll: panel.poll,
    stop() {
      cleanDialog(panel);
      endMedia(state);
      reelStopIn(host);
      state.stopped = true;
      panel.schedule();
    },
  };
}
