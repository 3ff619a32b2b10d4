import { existsSync, readFileSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gameTexts, kitFiles, makersOwn, PRESETS } from '../../engines';
import { renamePatiently, writeWhole } from '../../whole-file';

export const PRESET_NAME = 'Brimvale Web';
export const PRESETS_BACKUP = `${PRESETS}.bvl-backup`;

/** Godot's settings for the export of a game for the browser. `kept`: the files that stay here. */
function presetText(templateZip: string, kept: string[]): string {
  const template = templateZip.replaceAll('\\', '/').replaceAll('"', '');
  return `[preset.0]

name="${PRESET_NAME}"
platform="Web"
runnable=true
advanced_options=false
dedicated_server=false
custom_features=""
export_filter="all_resources"
include_filter=""
exclude_filter="${['.bvl/*', '.bvl-undo/*', PRESETS_BACKUP, ...kept].join()}"
export_path=""
patches=PackedStringArray()
patch_delta_encoding=false
patch_delta_compression_level_zstd=19
patch_delta_min_reduction=0.1
patch_delta_include_filters="*"
patch_delta_exclude_filters=""
encryption_include_filters=""
encryption_exclude_filters=""
seed=0
encrypt_pck=false
encrypt_directory=false
script_export_mode=2

[preset.0.options]

custom_template/debug=""
custom_template/release="${template}"
variant/extensions_support=false
variant/thread_support=false
vram_texture_compression/for_desktop=true
vram_texture_compression/for_mobile=false
html/export_icon=true
html/custom_html_shell=""
html/head_include=""
html/canvas_resize_policy=2
html/focus_canvas_on_start=true
html/experimental_virtual_keyboard=false
progressive_web_app/enabled=false
progressive_web_app/ensure_cross_origin_isolation_headers=true
progressive_web_app/offline_page=""
progressive_web_app/display=1
progressive_web_app/orientation=0
progressive_web_app/icon_144x144=""
progressive_web_app/icon_180x180=""
progressive_web_app/icon_512x512=""
progressive_web_app/background_color=Color(0, 0, 0, 1)
threads/emscripten_pool_size=8
threads/godot_pool_size=4
`;
}

/** Runs `work` while the project has our export settings; the player's own come back afterwards. */
export async function withPreset<T>(
  root: string,
  templateZip: string,
  work: () => Promise<T>,
): Promise<T> {
  const presets = join(root, PRESETS);
  restorePresets(root);
  // Whole or not at all: half a backup would be put back over the player's file.
  writeWhole(
    join(root, PRESETS_BACKUP),
    existsSync(presets) ? readFileSync(presets) : '',
    join(root, `${PRESETS_BACKUP}.tmp`),
  );
  try {
    const { files, left } = gameTexts(root);
    // What cannot be read, such as a packed scene, may name any of them.
    const triedOut = left.length > 0 ? [] : kitFiles(root, files).triedOut;
    // With the pictures that Godot took out of them.
    const models = triedOut.map((path) => path.replace(/\.\w+$/, '*'));
    writeWhole(presets, presetText(templateZip, [...makersOwn(root), ...models]));
    return await work();
  } finally {
    try {
      restorePresets(root);
    } catch {
      // The next publish does it.
    }
  }
}

/** Gives the player's own export settings back, also after a run that was cut off. */
export function restorePresets(root: string): void {
  const presets = join(root, PRESETS);
  const backup = join(root, PRESETS_BACKUP);
  const kept = statSync(backup, { throwIfNoEntry: false });
  if (!kept) return;
  if (kept.size > 0) {
    renamePatiently(backup, presets);
    return;
  }
  // An empty one stands for a project that had none.
  rmSync(presets, { force: true });
  rmSync(backup, { force: true });
}
