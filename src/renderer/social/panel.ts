/**
 * What a social panel is. It has three parts: the tabs, one screen, and a layer for one dialog.
 *
 * A screen is a `View`: a record in `<area>/<name>-view.ts` and a row for it in `views.ts`.
 *
 *     export const closeFriendsView: View = {
 *       tab: 'friends',
 *       async draw(panel) {
 *         panel.body.append(subHead(panel, '⭐ Close friends', 'friends'));
 *         const reply = await panel.call('/social/close-friends');
 *         if (!panel.shows('close')) return; // the player has gone on
 *         panel.body.append(reply.ok ? list(panel, reply.j) : note(errText(reply), 'vs-err'));
 *       },
 *     };
 *
 * A piece that several screens draw is a plain function, and takes the panel first if it needs it:
 * `avatar(person.avatar)`, `dialog(panel, 'Report', …)`. Screens reach each other by name alone:
 * `panel.show('profile', username)`.
 *
 * A page may have several panels, and a panel several accounts, one after the other: whatever belongs to
 * the account is a field of `panel.state`, declared in the area's `…-state.ts`.
 */
import type { ServerReply } from '../../common/server-reply';
import type { Ask } from '../../common/social/replies';
import type { SocialOptions } from '../../common/social-call';
import type { PanelState } from './state';
import type { views } from './views';

/** Every screen that a panel can show: a row of `views.ts`. */
export type ViewName = keyof typeof views;

/** A user name, or the id of what a screen shows. */
export type ViewArgument = string | number | null;

/** A screen with what `show` was given for it: the way back there. */
export type Place = [view: ViewName, argument?: ViewArgument, sub?: ViewArgument];

/** One screen: a row of `views.ts`. */
export interface View {
  /**
   * Draws into the empty body, which stands on the page only afterwards when the screen is painted anew.
   * After a wait for the server it draws only if `panel.shows(…)` still.
   */
  draw(panel: Panel): unknown;
  /** The tab that is lit while it shows; its own name when left out. */
  tab?: ViewName;
  /** Shows before the age question is answered and Friends are on. */
  open?: true;
  /** A conversation: fills the panel, and is polled every 5 s. */
  conversation?: true;
  /** Some parts come later than the rest. News waits for them, or all below them would jump up and down. */
  hasLateParts?: true;
  /** Polled every 5 s while this is so, without filling the panel. */
  live?(state: PanelState): boolean;
  /** Keeps what `show` was given. `from` is the screen before. */
  keep?(state: PanelState, argument: ViewArgument, sub: ViewArgument, from: Place): void;
  /**
   * Runs with each poll while it is on screen, and takes in what is new where it belongs. Answers whether the
   * screen has to be drawn anew for the rest, which waits until the player is done.
   */
  refresh?(panel: Panel): Promise<boolean>;
}

export type Layout = 'dock' | 'page' | 'full';

/** What the builder is to begin with. An idea alone leaves the engine as it is. */
interface BuildChoice {
  engine?: 'roblox' | 'godot';
  action: string;
  name?: string;
  prompt?: string;
}

/** What the host of a panel gives it. Phone hosts pass more than the desktop does. */
export interface MountOptions {
  layout?: Layout;
  phone?: boolean;
  secret?: boolean;
  startView?: ViewName;
  visible?: boolean;
  /** Its page may sound before anybody has pressed anything, so no sound is made ready that may never come. */
  soundsFreely?: boolean;
  /** Another panel of the page tells what is new, and rings the alarms. */
  quiet?: boolean;
  call(path: string, options?: SocialOptions): Promise<ServerReply>;
  /** Opens an outside link; false when it could not. */
  open?(address: string): unknown;
  copy?(text: string): Promise<boolean> | boolean;
  /** A public game's picture as a data address. */
  thumb?(path: string): Promise<string | null>;
  openExternal?(address: string): unknown;
  push?: {
    enable(key: string): Promise<{ state: string; subscription?: unknown; device?: string }>;
    state(): Promise<string> | string;
    disable(): Promise<string | null>;
    asked(username: string): boolean;
    setAsked(username: string): void;
  };
  nativeShare?(content: { title: string; text: string; url: string }): unknown;
  starters?(): unknown[];
  onPlayStarter?(id: string): unknown;
  myGames?(): unknown;
  onShareGame?(game: unknown): unknown;
  onUnread?(count: number): void;
  onMessages?(count: number): void;
  onNotify?(text: string, open: () => void, icon: string): void;
  onAttention?(): void;
  onClose?(): void;
  onExpand?(): void;
  onRender?(view: ViewName): void;
  onMakeGame?(): void;
  onMyGames?(): void;
  onBuild?(choice: BuildChoice): void;
  onInvite?(code?: string): void;
  onRefresh?(): void;
  onAccountDeleted?(): void;
}

/** One mounted panel, handed to every screen and piece that draws in it. */
export interface Panel {
  readonly options: MountOptions & { layout: Layout };
  readonly state: PanelState;
  /** The host's element, and in it the tabs, the screen, and the layer of dialogs. */
  readonly host: HTMLElement;
  readonly head: HTMLElement;
  readonly body: HTMLElement;
  readonly layer: HTMLElement;
  /**
   * Asks the product server. Never raises: without an answer `status` is 0. What a path replies stands in
   * `common/social/replies.ts`.
   */
  call: Ask;
  /** Moves to another screen; settled when that is drawn. */
  show(view: ViewName, argument?: ViewArgument, sub?: ViewArgument): Promise<void>;
  /**
   * Paints the screen again, one paint after the other, for something that the player has done. With a
   * problem it stays as it is, and a line on top says why.
   */
  render(problem?: string | null): Promise<void>;
  /** The same for what others have done: once the player is in the middle of nothing. */
  renew(): Promise<void>;
  /**
   * Asks again what the screen was drawn from, or only what was not answered then. Gives the answers that
   * are other ones now.
   */
  news(isOnlyLost?: boolean): Promise<ServerReply[]>;
  /** Looks for what is new on the screen, and at all of it once the panel shows again. */
  look(isBack?: boolean): Promise<void>;
  /** Brings the screen up to date after a time in which nobody saw it. */
  catchUp(): Promise<void>;
  /** The row of the screen that shows. */
  readonly view: View | undefined;
  /** Whether this screen is (still) the one to draw; ask it after every wait. */
  shows(view: ViewName, argument?: ViewArgument): boolean;
  /** Draws the tabs and their counters anew. */
  drawHead(): void;
  /** Asks for the counters now; a question on its way is shared. */
  poll(): Promise<void>;
  /** Asks for the counters after something that changed them, and leaves the screen as it is. */
  badges(): Promise<void>;
  /** Starts the countdown to the next poll anew. */
  schedule(): void;
  /**
   * Another account, or none, has the panel now: nothing of the one before is left. `state` begins anew,
   * and replies that were on their way never arrive, so keep there what belongs to the account.
   */
  forget(): void;
}
