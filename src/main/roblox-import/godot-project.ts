import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, relative, resolve, sep } from 'node:path';
import { APP_ROOT, builtFile } from '../app-files';
import { IMPORT_MARK } from '../engines';
import { writeFlushed } from '../whole-file';
import type { AssetMap } from './assets';
import type { PlaceTree } from './place';

/** Where the add-on and the two scripts of an imported game come from. */
export interface Kit {
  /** The folder of the add-on that builds Roblox places in Godot. */
  addon: string;
  player: string;
  main: string;
}

interface ProjectOptions {
  dir: string;
  dump: PlaceTree;
  srcmap: AssetMap;
  title: string;
  kit?: Kit;
}

const ADDON = 'addons/quarnel';
const NEEDED = ['runtime.gd', 'quarnel.gdextension'];
const MAIN_SCENE = `[gd_scene load_steps=2 format=3]

[ext_resource type="Script" path="res://rbx_main.gd" id="1"]

[node name="Main" type="Node3D"]
script = ExtResource("1")
`;

export function kitPaths({
  resourcesPath = process.resourcesPath,
  packaged = false,
}: {
  resourcesPath?: string;
  packaged?: boolean;
} = {}): Kit {
  const script = (name: string) => builtFile('main', 'roblox-import', 'project', name);
  return {
    addon: join(packaged ? resourcesPath : APP_ROOT, 'quarnel', 'addon'),
    player: script('player.gd'),
    main: script('rbx_main.gd'),
  };
}

/** The files that every imported game gets; its web build and the libraries for phones stay behind. */
export function addonFiles(addonDir: string): string[] {
  if (!existsSync(addonDir)) return [];
  return readdirSync(addonDir, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => withSlashes(relative(addonDir, join(entry.parentPath, entry.name))))
    .filter((path) => !path.startsWith('web/') && !path.endsWith('.uid'))
    .filter((path) => !/^bin\/.*android/.test(path))
    .sort();
}

/** The digest of each of the add-on's files: only as they are here may they run without a scan. */
export function trustedAddon(addonDir: string): Map<string, string> {
  return new Map(
    addonFiles(addonDir).map((path) => [
      `${ADDON}/${path}`,
      createHash('sha256')
        .update(readFileSync(join(addonDir, path)))
        .digest('hex'),
    ]),
  );
}

/** Where a player appears, in studs: above the first spawn. */
export function spawnOf({ tree }: PlaceTree): [number, number, number] {
  for (const { c, props } of tree) {
    const frame = c === 'SpawnLocation' ? numbers(props.CFrame) : undefined;
    if (!frame) continue;
    const [x = 0, y = 0, z = 0] = frame;
    const height = numbers(props.Size)?.[1] ?? 1;
    return [x, y + height / 2 + 3, z];
  }
  return [0, 10, 0];
}

/** `project.godot`; whoever finds it in a folder takes that for a game. */
export function projectFile(title: string): string {
  const name = (title || 'Imported game').replace(/[\\"]/g, '\\$&').replace(/[\r\n]+/g, ' ');
  return `config_version=5

[application]

config/name="${name}"
run/main_scene="res://main.tscn"
config/features=PackedStringArray("4.7")

[rendering]

renderer/rendering_method="gl_compatibility"
renderer/rendering_method.mobile="gl_compatibility"
textures/vram_compression/import_etc2_astc=true
`;
}

/** Makes the folder of an imported place a Godot project that plays it. */
export async function buildProject(options: ProjectOptions) {
  const { dir, dump, srcmap, title, kit = kitPaths() } = options;
  const addon = addonFiles(kit.addon);
  if (!NEEDED.every((name) => addon.includes(name))) {
    throw new Error('the Roblox scripting add-on is missing from this Vellumo build');
  }
  const settings = { title: title || 'Imported game', spawn: spawnOf(dump), memory_mb: 1024 };
  const files: Record<string, string | Uint8Array> = {
    'player.gd': readFileSync(kit.player),
    'rbx_main.gd': readFileSync(kit.main),
    'project.godot': projectFile(title),
    'main.tscn': MAIN_SCENE,
    [IMPORT_MARK]: `${JSON.stringify(settings, null, 1)}\n`,
  };
  for (const path of addon) files[`${ADDON}/${path}`] = readFileSync(join(kit.addon, path));
  for (const folder of ['original', 'rbxassets/raw']) {
    if (existsSync(join(dir, folder))) files[`${folder}/.gdignore`] = '';
  }

  const assets: AssetMap = {};
  const rbxassets = resolve(dir, 'rbxassets');
  for (const [id, entry] of Object.entries(srcmap)) {
    if (!entry.file) {
      assets[id] = entry;
      continue;
    }
    const file = resolve(dir, entry.file);
    if (!file.startsWith(rbxassets + sep) || !existsSync(file)) continue;
    assets[id] = { ...entry, file: withSlashes(relative(rbxassets, file)) };
    files[`${relative(dir, file)}.import`] = '[remap]\n\nimporter="keep"\n';
  }
  const about = "the owner's own assets for this place (quarnel runtime)";
  const map = { version: 1, about, assets };
  files['rbxassets/assetmap.json'] = `${JSON.stringify(map)}\n`;
  writeFlushed(Object.entries(files).map(([path, content]) => [join(dir, path), content]));
  return { ok: true as const, assets: Object.keys(assets).length, addonFiles: addon.length };
}

export function withSlashes(path: string): string {
  return path.split(sep).join('/');
}

function numbers(value: unknown): number[] | undefined {
  const v = (value as { v?: unknown } | null | undefined)?.v;
  return Array.isArray(v) ? v : undefined;
}
