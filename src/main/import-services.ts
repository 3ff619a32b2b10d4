/*
 * Connects the Roblox import to the desktop, the game library and the engines through callbacks. A
 * game is known by a key made from its folder path alone, so register and beforeChange reach the
 * same library entry without sharing an id.
 */
import { join } from 'node:path';
import type { Desktop } from './desktop';
import type { Engines } from './engine-services';
import type { Frame } from './frame';
import type { GameLibrary } from './games';
import { createRobloxImport, kitPaths } from './roblox-import';

interface ImportServices {
  desktop: Desktop;
  frame: Frame;
  engines: Engines;
  library: GameLibrary;
}

/** Brings the player's Roblox games over into My games. */
export function makeRobloxImport({ desktop, frame, engines, library }: ImportServices) {
  const { games, versions } = library;
  const keyOf = (root: string) => `godot:${root}`;
  return createRobloxImport({
    file: join(desktop.folders.userData, 'roblox-import.json'),
    secrets: desktop.secrets,
    openExternal: (url) => desktop.openLink(url),
    // An empty folder path becomes null as well, which ?? would let through.
    gamesDir: () => engines.manager.godotFolder || null,
    register: ({ root, name }) => {
      const key = keyOf(root);
      // Imported again, it keeps the name that its player gave it.
      const id = games.register({ engine: 'godot', key, root, name: games.nameOf(key) ?? name });
      games.undelete(id);
      frame.send('mygames-changed', { id, imported: true });
      return id;
    },
    begin: (name) => library.underWay.begin({ kind: 'import', name }),
    // The snapshot answers null and writes nothing while the folder holds no game yet.
    beforeChange: (root) =>
      versions.snapshot(games.idForKey(keyOf(root)), root, 'Before importing again'),
    kit: kitPaths({ packaged: desktop.installed }),
    send: frame.send,
    log: frame.log,
  });
}
