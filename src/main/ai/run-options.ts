import type { BuildStats, ProgressEvent } from '../../common/ai-run';
import type { GameEngine } from '../../common/settings';
import type { ToolConnection } from '../engines';
import type { PickedNotes } from './knowledge';
import type { BuildSession } from './session';
import type { ProjectDigest } from './summary';
import type { WireOptions } from './wire';

/** Everything that one AI run needs. It reports through the callbacks; a failing one never ends it. */
export interface RunBuildOptions extends WireOptions {
  /** The request as the AI should get it; empty continues the last Build. */
  prompt?: string;
  /** The text as the player typed it, where `prompt` carries notes of ours. */
  kitPrompt?: string;
  /** Mends what the Build before it made, so that what was asked of the model kit then still counts. */
  continuation?: boolean;
  model?: string;
  maxSteps?: unknown;
  conn?: ToolConnection | null;
  session?: BuildSession;
  /** Ties the requests of one Build together, for the server's refunds and repeated steps. */
  runId?: string;
  /** Typed text on a game that already had a Build changes that game. */
  asChange?: boolean;
  /** The game-memory block for this turn; empty when the conversation has it. */
  memoryText?: string;
  projectDigest?: ProjectDigest;
  /** Picks the reference notes that go with a request. */
  knowledge?: (
    engine: GameEngine,
    text: string,
    sentIds: string[],
    toolNames: string[],
  ) => PickedNotes;
  /** Follows the engine's system prompt. */
  extraSystem?: string;
  /** Replaces the engine's system prompt. */
  system?: string;
  onProgress?: (event: ProgressEvent) => void;
  /** Awaited when the run is over, however it ended. It must not raise. */
  onEnd?: () => void | Promise<void>;
  onDebug?: (line: string) => void;

  /** For hosts that save the conversation after each step and take a run up again after a restart. */
  resume?: { step: number };
  onStep?: (at: StepMark) => void;
  onCheckpoint?: (at: StepMark) => void | Promise<void>;

  now?: () => number;
  coldGapMs?: number;
}

/** How far a run is: a half step means that its reply is in and its tools have not run. */
interface StepMark {
  step: number;
  maxSteps: number;
}

export interface RunResult {
  /** The AI finished by itself. */
  done: boolean;
  steps: number;
  /** The text for the player. */
  reply: string;
  /** Stop ended the run. */
  stopped?: true;
  /** Two replies in a row were cut off. */
  cutOff?: true;
  /** The AI did nothing at all. */
  empty?: true;
  /** A tool asked to pause the Build. */
  blocked?: true;
  /** The model kit's record of what it delivered. */
  kit?: unknown;
  /** Refused before any request: the Build needs Blender, and none is set up. */
  kitUnavailable?: true;

  // These travel with the result itself, never with a copy or its JSON.

  readonly stats?: BuildStats;
  /** The AI's "Memory:" line, for the game memory. */
  readonly memoryLine?: string;
  /** The texts of the run's tool results as they came. */
  readonly toolTexts?: string[];
}

export type HiddenValues = Pick<RunResult, 'stats' | 'memoryLine' | 'toolTexts'>;

/** Attaches values to a result so that neither a copy of it nor its JSON shows them. */
export function attach<T extends object>(result: T, values: HiddenValues): T & HiddenValues {
  for (const [name, value] of Object.entries(values))
    Object.defineProperty(result, name, { value });
  return result;
}

type Callbacks = Required<
  Pick<RunBuildOptions, 'onStatus' | 'onProgress' | 'onWallet' | 'onDebug' | 'onStep'>
>;
export type QuietOptions = RunBuildOptions & {
  [K in keyof Callbacks]: NonNullable<Callbacks[K]>;
};

/** The options with callbacks that are always there and never raise: a run that costs money goes on. */
export function withQuietCallbacks(options: RunBuildOptions): QuietOptions {
  const quiet =
    <T>(callback: ((value: T) => void) | undefined) =>
    (value: T) => {
      try {
        callback?.(value);
      } catch {
        // The page missed a line of news, no more.
      }
    };
  return {
    ...options,
    onStatus: quiet(options.onStatus),
    onProgress: quiet(options.onProgress),
    onWallet: quiet(options.onWallet),
    onDebug: quiet(options.onDebug),
    onStep: quiet(options.onStep),
  };
}
