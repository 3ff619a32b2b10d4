import { readFileSync } from 'node:fs';
import { isRecord } from '../../../common/record';
import { appFile } from '../../app-files';
import { runLuau, type ToolConnection } from '../../engines';

/** A script that does not compile, by its path in the place. */
interface BrokenScript {
  name: string;
  problem: string;
}

interface PlaceScripts {
  /** The texts of all scripts, each as a number. */
  texts: string;
  broken: BrokenScript[];
}

/** A place of thousands of scripts takes some seconds. */
const PATIENCE_MS = 20_000;

/**
 * Compiles the scripts whose text is not among `old`, which this has answered earlier; without it, none.
 * No script runs. Null when Studio cannot tell.
 */
export async function lookAtScripts(
  conn: ToolConnection | null,
  old?: string,
): Promise<PlaceScripts | null> {
  const head = `local OLD = ${old === undefined ? 'nil' : `"${old}"`}`;
  const answer = await ask(conn, 'script-check', head, /BVL_SCRIPTS (\{.*\})/s);
  if (!isRecord(answer)) return null;
  const { texts, broken } = answer;
  return { texts: String(texts), broken: Array.isArray(broken) ? broken : [] };
}

/** The lines of scripts that these mistakes name; empty where there is none. */
export async function linesOf(conn: ToolConnection | null, mistakes: string[]): Promise<string[]> {
  const texts = mistakes.map((text) => `[==[${text.replace(/\]=+/g, '')}]==]`);
  const head = `local MISTAKES = {${texts.join(', ')}}`;
  const answer = await ask(conn, 'script-lines', head, /BVL_LINES (\[.*\])/s);
  return mistakes.map((_, i) => (Array.isArray(answer) ? String(answer[i] ?? '') : ''));
}

async function ask(
  conn: ToolConnection | null,
  script: string,
  head: string,
  marked: RegExp,
): Promise<unknown> {
  const code = readFileSync(appFile('resources', 'luau', `${script}.luau`), 'utf8');
  const { ok, text } = await runLuau(conn, `${head}\n${code}`, PATIENCE_MS);
  try {
    return JSON.parse((ok && marked.exec(text)?.[1]) || 'null');
  } catch {
    return null;
  }
}
