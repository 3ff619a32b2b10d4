import { existsSync, lstatSync, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { writeWhole } from '../../whole-file';
import { FileSandbox } from '../sandbox/file-sandbox';
import { MAIN, sanitizeHtml, titleOf } from './clean-page';
import { type PageStore, WebConn } from './web-connection';

type NewWebGame = { ok: true; removed: string[]; title: string } | { ok: false; text: string };

/** The page of a web game's folder; null when there is none. A link is no page: it may lead anywhere. */
export function readPage(root: string): string | null {
  const file = join(root, MAIN);
  try {
    return lstatSync(file).isFile() ? readFileSync(file, 'utf8') : null;
  } catch {
    return null;
  }
}

/** Empty when the page has none. */
export function pageTitle(root: string | null | undefined): string {
  return titleOf((root && readPage(root)) ?? '');
}

export function isWebFolder(root: string | null | undefined): boolean {
  return (
    Boolean(root) && existsSync(join(root!, MAIN)) && !existsSync(join(root!, 'project.godot'))
  );
}

/** Writes a page that came from elsewhere, cleaned, as a game of its own. */
export function createWebGame(root: string, html: unknown): NewWebGame {
  const clean = sanitizeHtml(html);
  if (!clean.ok) return { ok: false, text: clean.error };
  mkdirSync(root, { recursive: true });
  writeWhole(join(root, MAIN), clean.html);
  return { ok: true, removed: clean.removed, title: titleOf(clean.html) };
}

/** What a Build of this folder's game talks to. Versions in My games take the place of undo steps. */
export function webConn(
  root: string,
  { reported, cameWithout }: Pick<PageStore, 'reported' | 'cameWithout'> = {},
): WebConn {
  const sandbox = new FileSandbox(root);
  return new WebConn(sandbox, {
    snapshot: (): Record<string, string> => {
      const page = readPage(root);
      return page === null ? {} : { [MAIN]: page };
    },
    reported,
    cameWithout,
    write: (path, text) => writeWhole(join(sandbox.ensureRoot(), path), text),
  });
}
