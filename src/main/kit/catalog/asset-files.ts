import { lstatSync, readFileSync } from 'node:fs';
import { intent, type KitIntent } from '../../../common/kit-intent';
import {
  type FileSandbox,
  gameTexts,
  KIT_ASSET,
  KIT_FOLDER,
  kitFiles,
  PROJECT_LIMITS,
  putFile,
  splitPath,
} from '../../engines';
import { KitError } from '../kit-error';
import { LIMITS } from '../model/limits';
import { sha256 } from '../stable-json';

/** Pictures and models lie in a game under the digest of their bytes, and never change there. */
const FOLDER = KIT_FOLDER.split('/');

/** Puts a file of the kit into the game, unless it is there. Answers its path; null without a game. */
export function putBinary(
  sandbox: FileSandbox | null,
  filename: string,
  bytes: Buffer,
): string | null {
  if (!sandbox) return null;
  const path = `${KIT_FOLDER}/${filename}`;
  if (!KIT_ASSET.test(path) || bytes.length > LIMITS.outputBytes) {
    throw new KitError('Unsupported KIT binary asset');
  }
  const target = sandbox.resolve(path, { forWrite: true });
  if (lstatSync(target, { throwIfNoEntry: false })) {
    if (sha256(readFileSync(target)) !== sha256(bytes)) {
      throw new KitError('KIT content-addressed file mismatch');
    }
    return `res://${path}`;
  }
  const { files, bytes: used } = sandbox.stats();
  if (files >= PROJECT_LIMITS.maxFiles || used + bytes.length > PROJECT_LIMITS.projectBytes) {
    throw new KitError('Project asset storage limit reached');
  }
  sandbox.beforeChange?.(target);
  putFile(target, bytes);
  return `res://${path}`;
}

/** What a request asks of the kit. It may mean what the game has of it already. */
export function askedOfKit(request: string, sandbox: FileSandbox | null): KitIntent {
  const asked = intent(request);
  if (!asked.required || !sandbox) return asked;
  return intent(request, kitFiles(sandbox.root, gameTexts(sandbox.root).files).named.length > 0);
}

/** Whether a tool's path leads to one of these files, however it is written. */
export function isAssetPath(path: unknown): boolean {
  try {
    const parts = splitPath(path);
    // Some systems open a folder under its name in any case.
    return parts.length > 2 && FOLDER.every((name, i) => parts[i]!.toLowerCase() === name);
  } catch {
    return false;
  }
}
