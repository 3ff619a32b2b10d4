import { isAbsolute, resolve } from 'node:path';
import { toEngine } from '../../../common/settings';
import { clampSteps } from '../../../common/steps';
import type { StoredSettings } from './record';

/** What a feature of the main process may change through `update`. */
export interface StorePatch {
  blenderExe?: unknown;
  autoCheck?: unknown;
  buildShots?: unknown;
  phoneRemote?: unknown;
  godotExe?: unknown;
  godotScreenshots?: unknown;
  engine?: unknown;
  godotFolder?: unknown;
  godotGame?: unknown;
  lastConnection?: unknown;
  maxSteps?: unknown;
  model?: unknown;
  setupSeen?: unknown;
  useOwnKey?: unknown;
  clearKey?: unknown;
  apiKey?: unknown;
}

type Rule = (record: StoredSettings, value: unknown, encrypt: (text: string) => string) => void;

const MODEL_LENGTH = 64;

/** They apply in this order: a patch with `clearKey` and `apiKey` ends with the new key. */
const RULES: Record<keyof StorePatch, Rule> = {
  blenderExe: (record, value) => {
    if (value === null) delete record.blenderExe;
    else if (typeof value === 'string' && isAbsolute(value)) record.blenderExe = value;
  },
  autoCheck: flag('autoCheck'),
  buildShots: flag('buildShots'),
  phoneRemote: (record, value) => {
    record.phoneRemote = Boolean(value);
    if (!value) delete record.remotePcEnc;
  },
  godotExe: path('godotExe'),
  godotScreenshots: flag('godotScreenshots'),
  engine: (record, value) => {
    record.engine = toEngine(value);
  },
  godotFolder: (record, value) => {
    if (value !== null) path('godotFolder')(record, value);
  },
  godotGame: path('godotGame'),
  lastConnection: (record, value) => {
    const last = value as { exe?: unknown; at?: unknown } | null;
    if (typeof last?.exe !== 'string') return;
    record.lastConnection = { exe: last.exe, at: Number(last.at) || Date.now() };
  },
  maxSteps: (record, value) => {
    record.maxSteps = clampSteps(value);
  },
  model: (record, value) => {
    if (typeof value !== 'string') return;
    const model = value.trim().slice(0, MODEL_LENGTH);
    if (model) record.model = model;
    else delete record.model;
  },
  setupSeen: (record, value) => {
    if (value) record.setupSeen = true;
  },
  useOwnKey: flag('useOwnKey'),
  clearKey: (record, value) => {
    if (value) delete record.keyEnc;
  },
  apiKey: (record, value, encrypt) => {
    if (typeof value === 'string' && value.trim()) record.keyEnc = encrypt(value.trim());
  },
};

export function applyPatch(
  record: StoredSettings,
  patch: StorePatch,
  encrypt: (text: string) => string,
): void {
  for (const [key, rule] of Object.entries(RULES)) {
    const value = patch[key as keyof StorePatch];
    if (value !== undefined) rule(record, value, encrypt);
  }
}

function flag(key: 'autoCheck' | 'buildShots' | 'godotScreenshots' | 'useOwnKey'): Rule {
  return (record, value) => {
    record[key] = Boolean(value);
  };
}

function path(key: 'godotExe' | 'godotFolder' | 'godotGame') {
  return (record: StoredSettings, value: unknown) => {
    if (value === null) delete record[key];
    else if (typeof value === 'string' && value.trim()) record[key] = resolve(value.trim());
  };
}
