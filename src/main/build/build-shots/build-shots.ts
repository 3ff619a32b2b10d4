import { lstatSync, readdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Engine } from '../../../common/settings';
import type { PictureTools } from '../../desktop';
import { type GodotRunner, hasProject, type ToolConnection } from '../../engines';
import { dataUrl, imageDataUrl, imageFromResult } from './data-url';

interface BuildShotsServices {
  runner: Pick<GodotRunner, 'screenshot' | 'procKind'>;
  pictures: PictureTools;
  /** Where Godot puts its pictures, outside every project. */
  shotDir: string;
  timeoutMs?: number;
}

/** What is pictured: the project folder of a Godot game, the connection of a Roblox place. */
export interface ShotPlace {
  root?: string | null;
  conn?: ToolConnection | null;
}

const ROBLOX_TOOL = 'screen_capture';
const ROBLOX_NOTE =
  'No before/after pictures: this Roblox Studio does not offer screen pictures to helpers yet. Updating Studio may add them.';
const GODOT_SECONDS = 2;
const WIDTH = 480;
const QUALITY = 80;
const URL_MAX = 1.5 * 1024 * 1024;
const STAMP_MAX = 3000;

/** Small pictures of the game from before and after a Build. A failure means no picture, never more. */
export class BuildShots {
  /** The last picture after a Build: it shows the game before the next one, if nothing changed. */
  private last: { root: string; stamp: string; url: string } | null = null;
  private noted = false;

  constructor(private readonly services: BuildShotsServices) {}

  async before(engine: Engine, { root, conn }: ShotPlace): Promise<string | null> {
    if (engine === 'roblox') return this.robloxShot(conn);
    if (!root || !hasProject(root)) return null;
    const { last } = this;
    if (last?.root === root && last.stamp === projectStamp(root)) return last.url;
    return this.godotShot('before', root);
  }

  async after(engine: Engine, { root, conn }: ShotPlace): Promise<string | null> {
    if (engine === 'roblox') return this.robloxShot(conn);
    const url = root && hasProject(root) ? await this.godotShot('after', root) : null;
    this.last = root && url ? { root, stamp: projectStamp(root), url } : null;
    return url;
  }

  /** Tells the player once why there are no pictures. */
  robloxNote(conn: ToolConnection | null): string | null {
    if (this.noted || !conn?.connected || hasRobloxShot(conn)) return null;
    this.noted = true;
    return ROBLOX_NOTE;
  }

  private async godotShot(tag: 'before' | 'after', root: string): Promise<string | null> {
    const { runner, shotDir } = this.services;
    // A picture run would close the window in which the player is playing.
    if (runner.procKind === 'play') return null;
    try {
      const outFile = join(shotDir, `build-${tag}.png`);
      const { ok, file } = await runner.screenshot(root, { seconds: GODOT_SECONDS, outFile });
      if (!ok || !file) return null;
      return await this.smallUrl(await readFile(file), await imageDataUrl(file));
    } catch {
      return null;
    }
  }

  private async robloxShot(conn: ToolConnection | null | undefined): Promise<string | null> {
    if (!conn || !hasRobloxShot(conn)) return null;
    try {
      const result = await withinMs(
        conn.callTool(ROBLOX_TOOL, {}),
        this.services.timeoutMs ?? 20_000,
      );
      const picture = result && imageFromResult(result);
      return picture
        ? await this.smallUrl(Buffer.from(picture.data, 'base64'), dataUrl(picture))
        : null;
    } catch {
      return null;
    }
  }

  /** The page and the phone get small pictures; the picture as it is only when it is small enough. */
  private async smallUrl(picture: Buffer, asItIs: string | null): Promise<string | null> {
    const box = { width: WIDTH, height: 20 * WIDTH };
    const jpeg = await this.services.pictures.toJpeg(picture, box, QUALITY).catch(() => null);
    if (jpeg) return dataUrl({ data: jpeg.toString('base64'), mimeType: 'image/jpeg' });
    return asItIs && asItIs.length < URL_MAX ? asItIs : null;
  }
}

export function hasRobloxShot(conn: ToolConnection): boolean {
  return conn.connected && conn.tools.some(({ name }) => name === ROBLOX_TOOL);
}

/** Changes with every file that is added, removed or saved. */
function projectStamp(root: string): string {
  let files = 0;
  let bytes = 0;
  let newest = 0;
  const add = (folder: string) => {
    for (const name of readdirSync(folder)) {
      if (name.startsWith('.') || files >= STAMP_MAX) continue;
      const path = join(folder, name);
      const info = lstatSync(path);
      if (info.isDirectory()) add(path);
      if (!info.isFile()) continue;
      files++;
      bytes += info.size;
      newest = Math.max(newest, Math.trunc(info.mtimeMs));
    }
  };
  try {
    add(root);
  } catch {
    // A file went while we looked, so the game is changing: no stamp is like this one.
    return `changing ${performance.now()}`;
  }
  return `${files}:${bytes}:${newest}`;
}

/** Null when the answer comes too late; then nobody asks for it any more. */
async function withinMs<T>(answer: Promise<T>, ms: number): Promise<T | null> {
  let timer: NodeJS.Timeout | undefined;
  const late = new Promise<null>((resolve) => {
    timer = setTimeout(resolve, ms, null);
  });
  return Promise.race([answer, late]).finally(() => clearTimeout(timer));
}
