import type { AccountReply, CreateAccountReply, FirstRunReply } from './account';
import type { KeyTestResult, ProgressEvent } from './ai-run';
import type { ConfigInfo } from './app-config';
import type {
  BuildFinished,
  BuildOptions,
  BuildResult,
  FixCheckReply,
  FixRunReply,
  RemoteJobEvent,
  ShotPair,
} from './build';
import type { BatchControl, BatchItem, BatchReply, BatchView, BuildEstimate } from './build-list';
import type { ChooseFolderReply, ConnInfo, OpenFolderReply, SetEngineReply } from './connection';
import type { MemoryEdit, MemoryReply } from './games/game-memory';
import type {
  DeleteReply,
  MyGamesChanged,
  MyGamesReply,
  OpenGameName,
  OpenGameReply,
  PhoneGamesReply,
  PlayReply,
  RemixOffReply,
  RemixReply,
  RenameReply,
  RestoreReply,
  RobloxPromptReply,
  SaveReply,
  ShareTarget,
  VersionsReply,
} from './games/my-games';
import type { NewGameReply, TestPartReply } from './games/new-game';
import type {
  AddNetReply,
  MultiplayerReply,
  NewPass,
  OnlineReply,
  PayoutWho,
  PlanReply,
  PlanRequest,
} from './games/online-play';
import type {
  PublishInfo,
  PublishProgress,
  PublishReply,
  PublishRequest,
  ThumbReply,
} from './games/publishing';
import type {
  ExportReply,
  ImportDone,
  ImportProgress,
  ImportStartReply,
  ImportStatusReply,
  RobloxImportStatus,
} from './games/roblox-import';
import type { StarterInfo, StarterReply } from './games/starter-games';
import type { WebCloseReply, WebGameState, WebImportReply, WebPlayReply } from './games/web-game';
import type { GameAction, GodotRunResult } from './godot-run';
import type {
  ChooseGodotReply,
  GodotDownloadProgress,
  GodotDownloadReply,
  GodotStatus,
} from './godot-status';
import type { CatalogRequest, KitPreview, KitStatus } from './kit';
import type { Notice } from './notice';
import type {
  ImageReply,
  ImageRequest,
  ImageSaveReply,
  ImageStatus,
  ImageUseReply,
  MadePicture,
} from './pictures/making';
import type { VisionReply, VisionRequest, VisionStatus } from './pictures/reading';
import type { PropInfo, PropReply } from './props';
import type { RemoteStatus } from './remote';
import type { ServerReply } from './server-reply';
import type { Engine, PublicSettings, SaveSettingsReply, SettingsPatch } from './settings';
import type { SocialOptions } from './social-call';
import type { TemplateInfo, TemplateOptions, TemplateProgress, TemplateResult } from './templates';
import type { UndoReply, UndoState } from './undo';
import type {
  CheckoutReply,
  Plan,
  PlanChangeReply,
  PlanId,
  RedeemReply,
  WalletReply,
} from './wallet';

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
  notices: request('notices', () => [], gives<Notice[]>()),
  testKey: request('test-key', (key: string) => [key], gives<KeyTestResult>()),

  // Build Credits
  wallet: request('wallet', () => [], gives<WalletReply>()),
  upgrade: request(
    'upgrade',
    (pack?: string, plan?: PlanId) => [{ pack, plan }],
    gives<CheckoutReply>(),
  ),
  changePlan: request(
    'plan-change',
    (plan?: PlanId, cancel?: boolean) => [{ plan, cancel: Boolean(cancel) }],
    gives<PlanChangeReply>(),
  ),
  redeemCode: request('promo-redeem', (code: string) => [{ code }], gives<RedeemReply>()),

  // News and updates of the application itself
  appConfig: request('app-config', () => [], gives<ConfigInfo>()),
  openUpdate: request('open-update', () => [], gives<boolean>()),
  installUpdate: request('install-update', () => [], gives<boolean>()),

  // Building
  build: request(
    'build',
    (prompt: string, options: BuildOptions = {}) => [prompt, options],
    gives<BuildResult>(),
  ),
  chat: request('chat', (message: string) => [message], gives<BuildResult>()),
  stop: request('stop', () => [], gives<boolean>()),
  newChat: request('new-chat', () => [], gives<boolean>()),
  buildEstimate: request('build-estimate', () => [], gives<BuildEstimate>()),
  batchStart: request('batch-start', (items: BatchItem[]) => [items], gives<BatchReply>()),
  batchControl: request(
    'batch-control',
    (action: BatchControl, index?: number) => [action, index],
    gives<BatchView | null>(),
  ),
  batchState: request('batch-state', () => [], gives<BatchView | null>()),

  // Templates: games that are built in stages
  listTemplates: request('list-templates', () => [], gives<TemplateInfo[]>()),
  runTemplate: request(
    'run-template',
    (id: string, options: TemplateOptions = {}) => [id, options],
    gives<TemplateResult>(),
  ),

  // Ready-to-play games
  starterInfo: request('starter-info', () => [], gives<StarterInfo>()),
  starterStart: request('starter-start', (id: string) => [id], gives<StarterReply>()),

  // Pictures: reading what the player attaches, and making new ones
  visionStatus: request('vision-status', () => [], gives<VisionStatus>()),
  visionDescribe: request(
    'vision-describe',
    (asked: VisionRequest) => [asked],
    gives<VisionReply>(),
  ),
  imageStatus: request('image-status', () => [], gives<ImageStatus>()),
  imageGenerate: request('image-generate', (asked: ImageRequest) => [asked], gives<ImageReply>()),
  imageSave: request('image-save', (picture: MadePicture) => [picture], gives<ImageSaveReply>()),
  imageUse: request('image-use', (picture: MadePicture) => [picture], gives<ImageUseReply>()),
  imageShow: request('image-show', (file: string) => [file], gives<boolean>()),

  // Builds from the player's phone
  remoteStatus: request('remote-status', () => [], gives<RemoteStatus>()),

  // The open game
  newGame: request('new-game', () => [], gives<NewGameReply>()),
  undoInfo: request('undo-info', () => [], gives<UndoState>()),
  undoLast: request('undo-last', () => [], gives<UndoReply>()),
  fixCheck: request('fix-check', () => [], gives<FixCheckReply>()),
  fixRun: request('fix-run', () => [], gives<FixRunReply>()),
  memoryGet: request('memory-get', () => [], gives<MemoryReply>()),
  memorySave: request('memory-save', (edit: MemoryEdit) => [edit], gives<MemoryReply>()),
  memoryClear: request('memory-clear', (key: string) => [key], gives<MemoryReply>()),
  shareCopy: request('share-copy', () => [], gives<{ ok: true; text: string }>()),

  // The engine
  setEngine: request('set-engine', (engine: Engine) => [engine], gives<SetEngineReply>()),
  chooseFolder: request('choose-folder', () => [], gives<ChooseFolderReply>()),
  openFolder: request('open-folder', () => [], gives<OpenFolderReply>()),
  connState: request('conn-state', () => [], gives<ConnInfo>()),
  connect: request('connect', () => [], gives<ConnInfo>()),
  studioCheck: request('studio-check', () => [], gives<ConnInfo>()),
  studioRunning: request('studio-running', () => [], gives<boolean | null>()),
  testPart: request('test-part', () => [], gives<TestPartReply>()),

  listProps: request('list-props', () => [], gives<PropInfo[]>()),
  insertProp: request('insert-prop', (id: string) => [id], gives<PropReply>()),

  // Godot
  godotStatus: request('godot-status', () => [], gives<GodotStatus>()),
  godotDownload: request('godot-download', () => [], gives<GodotDownloadReply>()),
  godotCancel: request('godot-cancel', () => [], gives<boolean>()),
  godotChooseExe: request('godot-choose-exe', () => [], gives<ChooseGodotReply>()),
  godotClearExe: request('godot-clear-exe', () => [], gives<GodotStatus>()),
  godotPlay: request('godot-play', () => [], gives<GodotRunResult>()),
  godotStopPlay: request('godot-stop-play', () => [], gives<boolean>()),
  godotEditor: request('godot-editor', () => [], gives<GodotRunResult>()),

  // Web games
  webState: request('web-state', () => [], gives<WebGameState>()),
  webImport: request(
    'web-import',
    (html: string, name: string) => [html, name],
    gives<WebImportReply>(),
  ),
  webPlay: request('web-play', () => [], gives<WebPlayReply>()),
  webClose: request('web-close', () => [], gives<WebCloseReply>()),

  // Import from Roblox
  rbxImportStatus: request('rbximport-status', () => [], gives<RobloxImportStatus>()),
  rbxImportSignIn: request('rbximport-signin', () => [], gives<ImportStatusReply>()),
  rbxImportCancelSignIn: request('rbximport-cancel-signin', () => [], gives<{ ok: true }>()),
  rbxImportGames: request('rbximport-games', () => [], gives<ImportStatusReply>()),
  rbxImportRun: request('rbximport-run', (ids: string[]) => [ids], gives<ImportStartReply>()),
  rbxImportStop: request('rbximport-stop', () => [], gives<{ ok: true }>()),
  rbxImportSignOut: request('rbximport-signout', () => [], gives<RobloxImportStatus>()),
  rbxImportExport: request('rbximport-export', (id: string) => [id], gives<ExportReply>()),

  // My games
  myGamesList: request('mygames-list', () => [], gives<MyGamesReply>()),
  myGamesCurrent: request('mygames-current', () => [], gives<OpenGameName>()),
  myGamesRename: request(
    'mygames-rename',
    (id: string, name: string) => [id, name],
    gives<RenameReply>(),
  ),
  myGamesAuto: request('mygames-auto', (on: boolean) => [on], gives<{ ok: true; auto: boolean }>()),
  myGamesSave: request('mygames-save', (id?: string) => [id], gives<SaveReply>()),
  myGamesDelete: request('mygames-delete', (id: string) => [id], gives<DeleteReply>()),
  myGamesOpen: request('mygames-open', (id: string) => [id], gives<OpenGameReply>()),
  myGamesPlay: request('mygames-play', (id: string) => [id], gives<PlayReply>()),
  myGamesEditor: request('mygames-editor', (id: string) => [id], gives<PlayReply>()),
  myGamesRoblox: request('mygames-roblox', (id: string) => [id], gives<RobloxPromptReply>()),
  myGamesVersions: request('mygames-versions', (id: string) => [id], gives<VersionsReply>()),
  myGamesRestore: request(
    'mygames-restore',
    (id: string, version: string) => [id, version],
    gives<RestoreReply>(),
  ),
  myGamesLeftUndone: request('mygames-left-undone', () => [], gives<string[]>()),
  myGamesShareTarget: request('mygames-share-target', (id: string) => [id], gives<ShareTarget>()),
  shareTarget: request('share-target', () => [], gives<ShareTarget>()),
  phoneGames: request('phone-games', () => [], gives<PhoneGamesReply>()),
  phoneRoblox: request('phone-roblox', (id: string) => [id], gives<RobloxPromptReply>()),
  remixCheck: request('remix-check', (ids: string[]) => [ids], gives<ServerReply>()),
  remixOff: request('remix-off', (id: string, off: boolean) => [id, off], gives<RemixOffReply>()),
  remixFeed: request('remix-feed', (published: string) => [published], gives<RemixReply>()),

  // Putting a game online
  publishInfo: request('publish-info', () => [], gives<PublishInfo>()),
  publishAutoThumb: request('publish-auto-thumb', () => [], gives<ThumbReply>()),
  publishGame: request('publish-game', (asked: PublishRequest) => [asked], gives<PublishReply>()),
  publishCopy: request('publish-copy', (url: string) => [url], gives<boolean>()),
  publishOpen: request('publish-open', (url: string) => [url], gives<boolean>()),

  // 3D models
  kitStatus: request('kit-status', () => [], gives<KitStatus>()),
  kitLibrary: request(
    'kit-library',
    (asked: CatalogRequest) => [asked],
    gives<Record<string, unknown>>(),
  ),
  kitChooseBlender: request('kit-choose-blender', () => [], gives<{ ok: boolean; text: string }>()),

  // Online play of published games
  mpMine: request('mp-mine', () => [], gives<MultiplayerReply>()),
  mpPlan: request('mp-plan', (asked: PlanRequest) => [asked], gives<PlanReply>()),
  mpRefresh: request('mp-refresh', (gameId: string) => [gameId], gives<OnlineReply>()),
  mpPassCreate: request(
    'mp-pass-create',
    (pass: NewPass) => [pass],
    gives<OnlineReply<{ pass: { code: string } }>>(),
  ),
  mpPassActive: request(
    'mp-pass-active',
    (asked: { id: string; active: boolean }) => [asked],
    gives<OnlineReply>(),
  ),
  payoutOnboard: request(
    'payout-onboard',
    (asked: { who: PayoutWho; country: string }) => [asked],
    gives<OnlineReply<{ opened: true }>>(),
  ),
  payoutStatus: request('payout-status', () => [], gives<OnlineReply>()),
  payoutDashboard: request('payout-dashboard', () => [], gives<OnlineReply>()),
  mpAddNet: request('mp-add-net', () => [], gives<AddNetReply>()),

  // Social screens
  social: request(
    'social',
    (path: string, options?: SocialOptions) => [path, options],
    gives<ServerReply>(),
  ),
  socialOpen: request('social-open', (url: string) => [url], gives<boolean>()),
  socialCopy: request('social-copy', (text: string) => [text], gives<boolean>()),
  /** A game's public picture as a data address. */
  socialThumb: request('social-thumb', (path: string) => [path], gives<string | null>()),
  /** Where the portal's pages lie now. */
  siteUrl: request('site-url', () => [], gives<string>()),
};

/** One-way messages from the page: no value, no reply. */
export const messages = {
  flashFrame: 'flash-frame',
} as const;

/** What the main process pushes. An event that gives `undefined` calls back without an argument. */
export const events = {
  onLog: event('log', gives<string>()),
  onWindowFocus: signal('window-focus'),

  /** A line on what the running work does now. */
  onStatus: event('status', gives<string>()),
  onProgress: event('progress', gives<ProgressEvent>()),
  onBuildFinished: event('build-finished', gives<BuildFinished>()),
  onBuildShots: event('build-shots', gives<ShotPair>()),
  onRemoteJob: event('remote-job', gives<RemoteJobEvent>()),
  onBatch: event('batch', gives<BatchView>()),
  onTemplateProgress: event('template-progress', gives<TemplateProgress>()),

  onConnState: event('conn-state', gives<ConnInfo>()),
  onGodotProgress: event('godot-progress', gives<GodotDownloadProgress>()),
  /** A picture that the AI took of the running game, as a data address. */
  onGodotImage: event('godot-image', gives<string>()),
  onKitPreview: event('kit-preview', gives<KitPreview>()),
  onWebState: event('web-state', gives<WebGameState>()),
  onRbxImportProgress: event('roblox-import-progress', gives<ImportProgress>()),
  onRbxImportDone: event('roblox-import-done', gives<ImportDone>()),
  onPublishProgress: event('publish-progress', gives<PublishProgress>()),
  /** A game that is played asks for something of the application. */
  onGameService: event('game-service', gives<GameAction>()),
  onMyGamesChanged: event('mygames-changed', gives<MyGamesChanged>()),

  /** The balance in US dollars. */
  onWallet: event('wallet', gives<number>()),
  onPlanInfo: event('plan-info', gives<Partial<Plan> | null>()),
  onUltraNotice: event('ultra-notice', gives<string>()),
  onSignedOut: signal('signed-out'),
  onAppConfig: event('app-config', gives<ConfigInfo>()),
};

// ---- The types that both sides take from the table ----

type Requests = typeof requests;
type Events = typeof events;

type RequestChannel = Requests[keyof Requests]['channel'];
export type MessageChannel = (typeof messages)[keyof typeof messages];
export type EventChannel = Events[keyof Events]['channel'];

type RequestOf<C extends RequestChannel> = Extract<Requests[keyof Requests], { channel: C }>;
type RequestArgs<C extends RequestChannel> = ReturnType<RequestOf<C>['pack']>;
type RequestReply<C extends RequestChannel> = Given<RequestOf<C>['gives']>;
type EventValue<C extends EventChannel> = Given<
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
