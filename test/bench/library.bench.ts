import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openLibrary } from '../../src/main/games';
import { newFolder } from '../helpers/folder';
import { bigGame } from './big-game';
import { medianMs, type Report } from './report';

const ACCOUNT = { ok: true, status: 200, stale: false };

/** My games beside what it cannot do without: reading the game, and a list with little in it. */
export default async function library(report: Report): Promise<void> {
  const root = bigGame(2000);
  writeFileSync(join(root, 'project.godot'), '');
  const read = await medianMs(9, () => {
    for (const file of readdirSync(root, { recursive: true, withFileTypes: true })) {
      if (file.isFile()) readFileSync(join(file.parentPath, file.name), 'utf8');
    }
  });
  report('My games, reading the 2,000 files of a game once', read, 'ms');

  const { versions, account } = open();
  const game = { engine: 'godot', key: `godot:${root}`, root };
  let change = 0;
  const build = () => {
    change += 1;
    for (let i = 0; i < 3; i++) writeFileSync(join(root, 'folder0', `new${i}.gd`), `# ${change}`);
  };
  const version = await medianMs(9, () => {
    build();
    versions.snapshot('pc0000', root, 'Build');
  });
  report('My games, a version of it after 3 of them changed', version, 'ms', 'under 200');
  const save = await medianMs(9, async () => {
    build();
    const reply = await account.save(game);
    if (!reply.ok) throw new Error(reply.text);
  });
  report('My games, a save of it, server left out', save, 'ms', 'under 200');

  for (const count of [3, 300]) {
    const { games, account: listed } = open();
    const folders = Array.from({ length: count }, newFolder);
    games.store({
      auto: true,
      games: Object.fromEntries(
        folders.map((folder, index) => {
          const id = `pc${1000 + index}`;
          return [id, { id, engine: 'godot', key: `godot:${folder}`, root: folder, name: id }];
        }),
      ),
    });
    const list = await medianMs(9, () => listed.list());
    report(`My games, the list with ${count} games`, list, 'ms', 'under 50');
  }
}

function open() {
  return openLibrary({
    userData: newFolder(),
    call: async () => ({ ...ACCOUNT, j: { games: [] } }),
    player: () => ({ username: 'mia', token: 'x' }),
    isBuilding: () => false,
    tell() {},
    log() {},
  });
}
