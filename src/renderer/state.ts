import type { ConnInfo } from '../common/connection';
import type { AiState, Mode } from '../common/flow';
import type { GodotStatus } from '../common/godot-status';
import type { Engine } from '../common/settings';
import type { UndoInfo } from '../common/undo';
import type { CreditPack, Plan, PlanOffer } from '../common/wallet';
import { createState } from './create-state';

/** What several areas of the page share; never stored. What only one of them shows is that area's own. */
export interface PageState {
  /** What a Build would talk to; `conn.engine` is the player's engine. */
  conn: ConnInfo;
  /** The player has pressed the other engine, and the answer is not there yet. */
  switching: boolean;
  /** Studio was connected once on this computer. */
  setupSeen: boolean;
  /** The Godot program; null until known. */
  godot: GodotStatus | null;
  /** A web game is open: a Build then needs no engine. */
  webOn: boolean;

  mode: Mode;
  /** The page's lock: something runs on this computer that the page waits for. */
  running: boolean;
  /** What runs lets Chat go on beside it: a Build, a build list or a phone job. */
  buildBusy: boolean;
  /** What runs opens a game that needs no AI: should it fail, what offers the others still stands. */
  opening: boolean;
  /** A question that was asked beside such a Build waits for its answer. */
  sideBusy: boolean;
  /** Continue Build has something to go on with. */
  canContinue: boolean;
  /** The last Build ended half-way: to continue is what comes next. */
  halfBuilt: boolean;
  /** The game that the player has just started and not built in; empty when there is none. */
  freshGame: string;
  fastOn: boolean;
  undo: UndoInfo;

  signedIn: boolean;
  username: string;
  /** Build Credits in US dollars; null until known. */
  balance: number | null;
  /** The account pays the AI provider's price. */
  costRate: boolean;
  /** The account has the badge of its first finished Build. */
  gameDev: boolean;
  /** When it was earned. */
  gameDevSince: number | null;
  plan: Plan | null;
  /** What is on sale, and the day on which a new plan would first start anew. */
  plans: PlanOffer[];
  packs: CreditPack[];
  firstReset: string;
  /** The owner's own AI key: offered, switched on, saved. */
  ownKeySetting: boolean;
  useOwnKey: boolean;
  hasKey: boolean;
}

export const { state, change, watch } = createState<PageState>({
  conn: {
    engine: 'roblox',
    state: 'connecting',
    message: 'Connecting…',
    tools: [],
    luauTool: null,
    ready: null,
    readyReason: null,
  },
  switching: false,
  setupSeen: true,
  godot: null,
  webOn: false,
  mode: 'chat',
  running: false,
  buildBusy: false,
  opening: false,
  sideBusy: false,
  canContinue: false,
  halfBuilt: false,
  freshGame: '',
  fastOn: false,
  undo: { count: 0, label: '', max: 5 },
  signedIn: false,
  username: '',
  balance: null,
  costRate: false,
  gameDev: false,
  gameDevSince: null,
  plan: null,
  plans: [],
  packs: [],
  firstReset: '',
  ownKeySetting: false,
  useOwnKey: false,
  hasKey: false,
});

/** The engine can be reached. */
export function isConnected(page: Readonly<PageState> = state): boolean {
  return !page.switching && page.conn.state === 'connected';
}

/** What the access rules look at. */
export function aiState(): AiState {
  const { signedIn, useOwnKey, hasKey } = state;
  return { connected: isConnected(), signedIn, useOwnKey, hasKey, engine: engine() };
}

export function engine(): Engine {
  return state.conn.engine;
}

/** Tells the open game from another one. Places in Studio have no name here. */
export function openGame(): string {
  return [engine(), state.conn.folder].join();
}

/** The open game is the one that was just started, so a "new game" request means this one. */
export function isFresh(): boolean {
  return !state.webOn && state.freshGame === openGame();
}

/** The player's choice does not count for a web game, which has no Fast mode. */
export function isFast(): boolean {
  return state.fastOn && !state.webOn;
}

/** Runs after each sign-in and sign-out: what belongs to one player is not for the next. */
export function onAccountChange(run: () => void): void {
  const player = () => (state.signedIn ? state.username : '');
  let last = player();
  watch(
    () => {
      // Signed in, but the name is still to come.
      if (state.signedIn && !state.username) return;
      if (player() === last) return;
      last = player();
      run();
    },
    'signedIn',
    'username',
  );
}
