import { existsSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { messageOf } from '../../common/message-of';
import { FileSandbox, godotUndo } from '../engines';
import type { GameLibrary } from './library';
import { restorePresets } from './publish/export-presets';
import type { Work } from './under-way';

type FinishServices = Pick<GameLibrary, 'underWay' | 'games' | 'versions' | 'log'> & {
  /** Where the player's games lie. */
  gamesFolder: string;
  /** The memory of the game in this folder must not name what is gone. */
  rememberUndo(root: string, label: string): void;
};

/**
 * Takes up what the application was killed in: brings to its end what can be, and answers what the player
 * has to know. Called at the start, before anybody looks at the games.
 */
export function finishWork(services: FinishServices) {
  const { underWay, games, gamesFolder, log } = services;
  const works = underWay.leftUndone();
  const texts = works.flatMap((work) => {
    try {
      return finish(services, work);
    } catch (error) {
      log(`left undone: ${messageOf(error)}`);
      return [];
    }
  });
  if (works.length > 0) underWay.clear();
  const imports = works.flatMap(({ kind, name }) => (kind === 'import' ? `“${name}”` : []));
  if (imports.length > 0) {
    texts.push(
      `🧱 Vellumo was closed while it brought ${imports.join(', ')} over from Roblox. Import again: what has arrived is kept, and it goes on from there.`,
    );
  }
  games.load();
  if (games.isNew) {
    texts.push(
      `📂 The list of your games was damaged, so some may be missing in My games: they are still in the folder “${gamesFolder}”.`,
    );
  }
  return texts;
}

function finishUndo({ root, step = '' }: { root: string; step?: string }) {
  return existsSync(root) ? godotUndo(new FileSandbox(root)).finish(step) : null;
}

/** Only what has changed something has a step. */
function hasStep({ root, step }: { root: string; step: string }): boolean {
  return (
    existsSync(root) &&
    godotUndo(new FileSandbox(root))
      .list()
      .some(({ id }) => id === step)
  );
}

function finish({ games, versions, rememberUndo }: FinishServices, work: Work): string | [] {
  const { name } = work;
  if (work.kind === 'restore') {
    const reply = versions.finishRestore(work.id, work.v, games.folderOf(work.id));
    return reply.ok
      ? `🕘 Vellumo was closed while it put an earlier version of “${name}” back. That is done now.`
      : `🕘 Vellumo was closed while it put an earlier version of “${name}” back, and could not finish: ${reply.text} Press 🕘 Versions on it in 📂 My games: the state from before is there, too.`;
  }
  if (work.kind === 'build') {
    return hasStep(work)
      ? `🔨 Vellumo was closed while it built “${name}”, so it may be half done. Open it, write what is missing and press Build, or press “Undo last Build” to go back.`
      : [];
  }
  if (work.kind === 'undo') {
    const undone = finishUndo(work);
    if (undone?.label) rememberUndo(work.root, undone.label);
    return !undone || undone.ok
      ? `↩️ Vellumo was closed while it undid the last Build of “${name}”. That is done now.`
      : `↩️ Vellumo was closed while it undid the last Build of “${name}”, and could not finish. ${undone.text} Press “Undo last Build” to try again.`;
  }
  if (work.kind === 'account') {
    // As it was before: then all of it is fetched anew.
    if (work.step) finishUndo(work);
    else rmSync(join(work.root, 'project.godot'), { force: true });
    return `☁️ Vellumo was closed while the newest “${name}” came from your account. It comes again when you open the game.`;
  }
  if (work.kind === 'publish') {
    restorePresets(work.root);
    if (work.packs) rmSync(work.packs, { recursive: true, force: true });
    return `🌐 Vellumo was closed while “${name}” was being published. Your game is safe. Press Publish to try again.`;
  }
  return [];
}
