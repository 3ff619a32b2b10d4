// What the page asks of the main process before the bridge's table names it. A line leaves this file
// when its channel enters the table; with the last one, the file and its mention in `bridge.ts` go.

import type { KeyTestResult, ProgressEvent } from '../common/ai-run';
import type { ConfigInfo } from '../common/app-config';
import type {
  BuildFinished,
  BuildOptions,
  BuildResult,
  BuildShots,
  FixCheckReply,
  FixRunReply,
  RemoteJobEvent,
} from '../common/build';
import type { BatchItem, BatchView, BuildEstimate } from '../common/build-list';
import type {
  ChooseFolderReply,
  ConnInfo,
  OpenFolderReply,
  SetEngineReply,
} from '../common/connection';
import type { MemoryEdit, MemoryReply } from '../common/game-memory';
import type { GodotRunResult } from '../common/godot-run';
import type {
  ChooseGodotReply,
  GodotDownloadProgress,
  GodotDownloadReply,
  GodotStatus,
} from '../common/godot-status';
import type { NewGameReply, TestPartReply } from '../common/new-game';
import type { Engine } from '../common/settings';
import type { UndoInfo } from '../common/undo';
import type {
  CheckoutReply,
  Plan,
  PlanChangeReply,
  RedeemReply,
  WalletReply,
} from '../common/wallet';

export interface ComingRequests {
  // Building
  build(prompt: string, options: BuildOptions): Promise<BuildResult>;
  chat(text: string): Promise<BuildResult>;
  stop(): Promise<boolean>;
  newChat(): Promise<boolean>;
  newGame(): Promise<NewGameReply>;
  buildEstimate(): Promise<BuildEstimate>;
  batchStart(
    items: BatchItem[],
  ): Promise<{ ok: true; batch: BatchView } | { ok: false; text: string }>;
  batchControl(
    action: 'pause' | 'resume' | 'skip' | 'cancel',
    index?: number,
  ): Promise<BatchView | null>;
  batchState(): Promise<BatchView | null>;

  // The open game
  undoInfo(): Promise<UndoInfo & { ok: boolean; engine: Engine }>;
  undoLast(): Promise<{ ok: boolean; text: string; label?: string; undo?: UndoInfo }>;
  fixCheck(): Promise<FixCheckReply>;
  fixRun(): Promise<FixRunReply>;
  memoryGet(): Promise<MemoryReply>;
  memorySave(edit: MemoryEdit): Promise<MemoryReply>;
  memoryClear(key: string): Promise<MemoryReply>;
  testPart(): Promise<TestPartReply>;

  // The engine
  connState(): Promise<ConnInfo>;
  connect(): Promise<ConnInfo>;
  setEngine(engine: Engine): Promise<SetEngineReply>;
  chooseFolder(): Promise<ChooseFolderReply>;
  openFolder(): Promise<OpenFolderReply>;
  godotStatus(): Promise<GodotStatus>;
  godotDownload(): Promise<GodotDownloadReply>;
  godotCancel(): Promise<boolean>;
  godotChooseExe(): Promise<ChooseGodotReply>;
  godotClearExe(): Promise<GodotStatus>;
  godotPlay(): Promise<GodotRunResult>;
  godotEditor(): Promise<GodotRunResult>;

  // Money, updates and the own key
  wallet(): Promise<WalletReply>;
  upgrade(pack?: string, plan?: string): Promise<CheckoutReply>;
  changePlan(plan?: string, cancel?: boolean): Promise<PlanChangeReply>;
  redeemCode(code: string): Promise<RedeemReply>;
  appConfig(): Promise<ConfigInfo>;
  installUpdate(): Promise<boolean>;
  openUpdate(): Promise<boolean>;
  testKey(key: string): Promise<KeyTestResult>;
}

export interface ComingEvents {
  onStatus: Listen<string>;
  onProgress: Listen<ProgressEvent>;
  onBuildFinished: Listen<BuildFinished>;
  onBuildShots: Listen<BuildShots>;
  onBatch: Listen<BatchView>;
  onRemoteJob: Listen<RemoteJobEvent>;
  onConnState: Listen<ConnInfo>;
  onGodotProgress: Listen<GodotDownloadProgress>;
  /** A picture that the AI took of the running game, as a data address. */
  onGodotImage: Listen<string>;
  onAppConfig: Listen<ConfigInfo>;
  onWallet: Listen<number>;
  onPlanInfo: Listen<Partial<Plan> | null>;
  onUltraNotice: Listen<string>;
  onSignedOut(callback: () => void): void;
}

type Listen<Value> = (callback: (value: Value) => void) => void;

/** The bridge, where a request without a handler yet fails like any other and its event never comes. */
export function withComing<Bridge extends object>(bridge: Bridge) {
  return new Proxy(bridge, {
    get(table, name: string) {
      if (name in table) return Reflect.get(table, name);
      if (name.startsWith('on')) return () => {};
      return () => Promise.reject(new Error('This does not work yet.'));
    },
  }) as Bridge & ComingRequests & ComingEvents;
}
