import { execFileSync } from 'node:child_process';
import { copyFileSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, describe, expect, onTestFinished, test } from 'vitest';
import { createLocalStarter } from '../src/main/content/starters/local-starter';
import { FileSandbox, godotUndo } from '../src/main/engines';
import { Versions } from '../src/main/games/versions';
import { importGame } from '../src/main/roblox-import/import-game';
import { writeMesh } from '../src/server/roblox/write-mesh';
import { type PlaceItem, writePlace } from '../src/server/roblox/write-place';
import { JPEG } from './helpers/clip';
import { newFolder, writeFiles } from './helpers/folder';
import { localServer } from './server/local-server';
import { grownUp } from './server/people';
import { packOf, publisher, publishPack } from './server/publish-pack';

/** A small disk of its own. What was never written to it is gone when its power is cut. */
class Disk {
  private readonly base = newFolder();
  private image = join(this.base, 'disk');
  private cuts = 0;
  readonly folder = join(this.base, 'mounted');

  constructor() {
    mkdirSync(this.folder);
    run('truncate', '-s', '64M', this.image);
    run('mkfs.ext4', '-q', '-F', this.image);
    this.mount();
  }

  /** Afterwards it is there as the next start finds it. What still runs from it is ended by `stop`. */
  async cutPower(stop?: () => Promise<void>): Promise<void> {
    const found = `${this.image}-${++this.cuts}`;
    copyFileSync(this.image, found);
    await stop?.();
    this.remove();
    this.image = found;
    this.mount();
  }

  remove(): void {
    run('umount', this.folder);
  }

  private mount(): void {
    run('mount', '-o', 'loop', this.image, this.folder);
  }
}

function run(program: string, ...args: string[]): void {
  execFileSync(program, args, { stdio: 'ignore' });
}

/** Few users may mount a disk; the others do without these tests. */
function tryDisk(): Disk | null {
  try {
    return new Disk();
  } catch {
    return null;
  }
}

const disk = tryDisk();

describe.skipIf(!disk)('after a power cut', () => {
  afterAll(() => disk?.remove());
  const root = join(disk?.folder ?? '', 'game');
  const game = () =>
    ['main.gd', 'enemy.gd', 'coin.gd'].map((file) => readFileSync(join(root, file), 'utf8'));
  const put = (text: string) => {
    const files = { 'main.gd': text, 'enemy.gd': text, 'coin.gd': text };
    writeFiles(root, { 'project.godot': 'config_version=5\n', ...files });
    run('sync', '-f', root);
  };

  test('in a Build, Undo puts back what was there', async () => {
    put('old');
    const sandbox = new FileSandbox(root);
    godotUndo(sandbox).begin('a Build');
    for (const path of ['main.gd', 'enemy.gd']) sandbox.write_file({ path, content: 'new' });
    sandbox.delete_file({ path: 'coin.gd' });
    run('sync', root);
    await disk!.cutPower();
    expect(godotUndo(new FileSandbox(root)).undoLast()).toMatchObject({ ok: true, restored: 3 });
    expect(game()).toEqual(['old', 'old', 'old']);
  });

  test('right after a restore, the game is whole', async () => {
    put('old');
    const versions = new Versions({ dir: join(disk!.folder, 'versions'), now: Date.now });
    const v = versions.snapshot('game', root, 'old')!;
    put('new');
    rmSync(join(root, 'coin.gd'));
    expect(versions.restore('game', v, root)).toMatchObject({ ok: true });
    run('sync', root);
    await disk!.cutPower();
    expect(game()).toEqual(['old', 'old', 'old']);
  });

  test('right after a game was begun or brought over from Roblox, it is whole', async () => {
    const games = join(disk!.folder, 'games');
    const part: PlaceItem = { cls: 'MeshPart', props: { MeshId: ['string', 'rbxassetid://501'] } };
    const assets: Record<string, Buffer> = {
      100: writePlace([{ cls: 'Workspace', children: [part] }]),
      501: writeMesh(
        [
          [
            [1, 2, 3],
            [0, 0, 1],
            [0, 0],
          ],
        ],
        [[0, 0, 0]],
      ),
    };
    await importGame({
      client: {
        universe: async () => ({}),
        assetMeta: async () => ({ creationContext: { creator: { userId: '1' } } }),
        download: async (id) => ({ bytes: assets[id]! }),
        ended: null,
      },
      owner: { userId: '1', groupIds: [] },
      game: { universeId: '1', name: 'Lava', rootPlaceId: '100', visibility: '' },
      gamesDir: games,
    });
    createLocalStarter({ id: 'godot-baseplate', projectsRoot: games });
    const sizes = () =>
      readdirSync(games, { recursive: true, withFileTypes: true })
        .filter((entry) => entry.isFile())
        .map((entry) => `${entry.name} ${statSync(join(entry.parentPath, entry.name)).size}`);
    const before = sizes();
    run('sync', games);
    await disk!.cutPower();
    expect(sizes()).toEqual(before);
  });

  test('what the server has answered is there: games, packs and pictures', async () => {
    const options = { stateFolder: join(disk!.folder, 'server') };
    const before = await localServer(options);
    const mia = await grownUp(before, 'mia');
    const { id } = await publishPack(mia, packOf(99, 'x'));
    const keep = async (text: string) => {
      await mia('PUT /sync/games/lava', { files: { 'main.gd': text } });
      await mia('POST /social/profile/photo', { slot: 'avatar', image: JPEG });
    };
    await keep('old');
    run('sync', '-f', options.stateFolder);

    await publishPack(mia, packOf(99, 'y'), { id });
    await mia(`PUT /games/${id}/thumb`, Buffer.from(JPEG.split(',')[1]!, 'base64'));
    const shared = await mia('POST /social/media', { kind: 'picture', image: JPEG, hold: true });
    await keep('new');
    run('sync', options.stateFolder);
    await disk!.cutPower(before.close);

    const after = await localServer(options);
    onTestFinished(after.close);
    const again = await publisher(after, 'mia');
    const played = async (file: string) =>
      (await fetch(`${after.url()}/play/${id}/${file}`)).arrayBuffer().then(Buffer.from);
    const shown = async (path: string) =>
      Buffer.from((await again(`GET /social/${path}`)).j.data ?? '', 'base64');
    expect((await again('GET /sync/games/lava')).j.files).toEqual({ 'main.gd': 'new' });
    expect(await played('game.pck')).toEqual(packOf(99, 'y'));
    const pictures = [
      await played('picture'),
      await shown('photo/mia/avatar'),
      await shown(`media/${shared.j.id}/part/0`),
    ];
    expect(pictures.map((bytes) => bytes.toString('hex', 0, 2))).toEqual(['ffd8', 'ffd8', 'ffd8']);
  });
});
