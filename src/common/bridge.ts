import type { AccountReply, CreateAccountReply, FirstRunReply } from './account';
import type { PublicSettings, SaveSettingsReply, SettingsPatch } from './settings';

/**
 * Everything that crosses between the page and the main process, a line each. A request names its
 * channel, how the page's call becomes the channel's arguments, and what the reply gives. From this
 * table come `window.bvl` and the types on both sides.
 */
export const requests = {
  // The frame
  refocus: request('refocus', () => [], gives<true>()),
  firstRun: request('first-run', () => [], gives<FirstRunReply>()),
  firstRunDone: request('first-run-done', () => [], gives<true>()),

  // Settings and account
  getSettings: request('get-settings', () => [], gives<PublicSettings>()),
  saveSettings: request(
    'save-settings',
    (patch: SettingsPatch) => [patch],
    gives<SaveSettingsReply>(),
  ),
  signIn: request(
    'sign-in',
    (username: string, password: string) => [{ username, password }],
    gives<AccountReply>(),
  ),
  createAccount: request(
    'create-account',
    (username: string, password: string, confirm: string, agree: boolean) => [
      { username, password, confirm, agree },
    ],
    gives<CreateAccountReply>(),
  ),
  signOut: request('sign-out', () => [], gives<PublicSettings>()),
  openPrivacy: request('open-privacy', () => [], gives<true>()),
};

/** One-way messages from the page: no value, no reply. */
export const messages = {
  flashFrame: 'flash-frame',
} as const;

/** What the main process pushes. An event that gives `undefined` calls back without an argument. */
export const events = {
  onLog: event('log', gives<string>()),
  onWindowFocus: signal('window-focus'),
};

// ---- The types that both sides take from the table ----

type Requests = typeof requests;
type Events = typeof events;

export type RequestChannel = Requests[keyof Requests]['channel'];
export type MessageChannel = (typeof messages)[keyof typeof messages];
export type EventChannel = Events[keyof Events]['channel'];

type RequestOf<C extends RequestChannel> = Extract<Requests[keyof Requests], { channel: C }>;
export type RequestArgs<C extends RequestChannel> = ReturnType<RequestOf<C>['pack']>;
export type RequestReply<C extends RequestChannel> = Given<RequestOf<C>['gives']>;
export type EventValue<C extends EventChannel> = Given<
  Extract<Events[keyof Events], { channel: C }>['gives']
>;

/** One handler for each request channel. What the page sent is not to be trusted further than its shape here. */
export type Handlers = {
  [C in RequestChannel]: (
    ...args: [...RequestArgs<C>]
  ) => RequestReply<C> | Promise<RequestReply<C>>;
};

/** Pushes one event to the page; dropped while there is no window. */
export type Send = <C extends EventChannel>(
  channel: C,
  ...value: EventValue<C> extends undefined ? [] : [EventValue<C>]
) => void;

/** `window.bvl`, the page's one door to the main process. */
export type Bridge = {
  [M in keyof Requests]: (
    ...call: Parameters<Requests[M]['pack']>
  ) => Promise<Given<Requests[M]['gives']>>;
} & { [M in keyof typeof messages]: () => void } & {
  [M in keyof Events]: (
    callback: Given<Events[M]['gives']> extends undefined
      ? () => void
      : (value: Given<Events[M]['gives']>) => void,
  ) => void;
};

// ---- How a line of the table is written ----

/** Carries a type through the table; at run time there is nothing in it. */
interface Gives<T> {
  readonly type?: () => T;
}
type Given<G> = G extends Gives<infer T> ? T : never;

function gives<T>(): Gives<T> {
  return {};
}

function request<
  const Channel extends string,
  Call extends unknown[],
  Args extends readonly unknown[] | [],
  Reply,
>(channel: Channel, pack: (...call: Call) => Args, gives: Gives<Reply>) {
  return { channel, pack, gives };
}

function event<const Channel extends string, Value>(channel: Channel, gives: Gives<Value>) {
  return { channel, gives, hasValue: true };
}

function signal<const Channel extends string>(channel: Channel) {
  return { channel, gives: gives<undefined>(), hasValue: false };
}
