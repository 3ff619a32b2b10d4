import { readFileSync } from 'node:fs';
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
  const script = readFileSync(appFile('resources', 'luau', 'script-check.luau'), 'utf8');
  const head = `local OLD = ${old === undefined ? 'nil' : `"${old}"`}\n`;
  const { ok, text } = await runLuau(conn, head + script, PATIENCE_MS);
  const json = ok && /BVL_SCRIPTS (\{.*\})/s.exec(text)?.[1];
  if (!json) return null;
  try {
    const { texts, broken } = JSON.parse(json);
    return { texts: String(texts), broken: Array.isArray(broken) ? broken : [] };
  } catch {
    return null;
  }
}
