import { posix } from 'node:path';

/**
 * What a game is refused for. A guard against the ways in that stand in a game's files, not a
 * sandbox: a path or a class name that the game puts together while it runs passes.
 *
 * No pattern may run away on a long line: repeated parts never overlap what follows them.
 */
export const REASONS = {
  programs: 'runs other programs or changes the computer',
  network: 'uses the network',
  outside: 'opens files outside the game folder',
  changes: 'changes files outside the game folder',
  native: 'loads native code',
  written: 'runs code that stands in no script or scene',
  hidden: "names a file in a hidden folder, or in another game's",
  dialog:
    'lets a window choose among the files of the computer. Save to "user://" without asking, and show what is saved there in the game itself',
  unnamed: 'has a name that cannot be read. Give it a new one, with plain letters and numbers',
  looks: 'looks at what the player copied, at the screen or through the camera',
} as const;

type Reason = (typeof REASONS)[keyof typeof REASONS];

const { programs, network, outside, changes, native, written, hidden, dialog, looks } = REASONS;

/** Searched for in every line, the texts in it with their backslashes undone. */
export const IN_LINES: readonly { reason: Reason; pattern: RegExp }[] = [
  {
    reason: programs,
    pattern:
      /\bOS\s*\.\s*(?:execute|execute_with_pipe|create_process|create_instance|open_with_program|shell_open|shell_show_in_file_manager|kill|move_to_trash|set_environment|unset_environment|set_restart_on_exit)\b/,
  },
  // Everything answers to its number, and OS has the same one each time.
  { reason: programs, pattern: /\binstance_from_id\b/ },
  // Opens any file or program when it is pressed, and a game can press it by itself.
  { reason: programs, pattern: /\bLinkButton\b/ },
  // The editor starts what stands there, already while it imports the game.
  {
    reason: programs,
    pattern:
      /\b(?:blender_path|fbx2gltf_path|java_sdk_path|android_sdk_path|oidn_denoise_path|external\/exec_path|external_programs\/\w+|export\/ssh\/\w+)\b/,
  },
  {
    reason: network,
    pattern:
      /\b(?:HTTPRequest|HTTPClient|StreamPeer(?:TCP|TLS|UDS|Socket)|(?:TCP|UDP|UDS|DTLS|Socket)Server|PacketPeer(?:UDP|DTLS)|WebSocketPeer|WebRTCPeerConnection|ENetConnection|(?:ENet|WebSocket|WebRTC)MultiplayerPeer|UPNP\w*|JavaScriptBridge|resolve_hostname\w*)\b/,
  },
  // The add-on for online play may use the network; through these, a game would lead it elsewhere.
  { reason: network, pattern: /\b_bvl_\w+|\bbvl_(?:player_key|net\b(?!\/net\.gd))/i },
  {
    reason: outside,
    pattern: /\b(?:DirAccess|FileAccess)\s*\.\s*\w+\s*\(\s*[r&^]?["'](?!res:\/\/|user:\/\/)/,
  },
  // Godot follows `res://../` and `user://../`.
  { reason: outside, pattern: /(?:res|user):\/\/(?:[^"':]*[\\/])?\.\.(?=[\\/"'])/ },
  // These tell where the game lies, and so where everything else does, or lead there.
  {
    reason: outside,
    pattern: /\b(?:globalize_path|get_drive_name|create_link|create_temp|get_editor_paths)\b/,
  },
  // A game can walk through all folders with one, also without the player.
  { reason: dialog, pattern: /\b(?:FileDialog|file_dialog(?:_with_options)?_show)\b/ },
  {
    reason: looks,
    pattern: /\b(?:clipboard_get\w*|screen_get_(?:image|pixel)\w*|CameraServer|CameraFeed)\b/,
  },
  {
    reason: changes,
    pattern: /\w_absolute\s*\(|\b(?:copy|rename|remove|make_dir|make_dir_recursive)_absolute\b/,
  },
  {
    reason: native,
    pattern: /\b(?:GDExtension|load_library|load_resource_pack|load_extension)\b/,
  },
  {
    reason: written,
    pattern:
      /source_code\b|["':]script\/source["':]|\bGDScript\s*\.\s*new\b|\bObject\s*\(\s*GDScript\b|\bbytes_to_var_with_objects\b/,
  },
];

/** How a quoted text must not read, with its backslashes undone. */
export const IN_TEXTS: readonly { reason: Reason; pattern: RegExp }[] = [
  { reason: outside, pattern: /^[a-z]:[\\/]/i },
  { reason: outside, pattern: /^[\\/].*\.(?:gd|tscn|scn|tres|res)$/is },
  // Another computer's folder; a pipe to another program.
  { reason: outside, pattern: /^(?:\\\\|\/\/)[\w.?-]+[\\/]\w|^pipe:\/\// },
  {
    reason: outside,
    pattern:
      /^\/(?:home|Users|etc|tmp|usr|var|opt|proc|dev|mnt|media|Library|Applications|Volumes|ProgramData|Windows)\/\w/,
  },
  { reason: written, pattern: /^user:\/\/.*\.(?:gd|tscn|scn)$/is },
  // A file of this name makes code of the text beside it, or is code itself. An ending alone is none, and
  // neither is ".png.import": games look for their files by it.
  {
    reason: written,
    pattern:
      /^(?!(?:\.\w+)+\.(?:import|remap)$)[^…]*[^…\\/.]\.(?:import|remap|gdc|gdextension|dll|so|dylib)$/i,
  },
  // Windows also opens these folders under short names, such as `BVL-UN~1`.
  { reason: hidden, pattern: /(?:^|[\\/])(?:\.bvl|bvl[^\\/~]*~\d)/i },
  { reason: hidden, pattern: /^(?=.*\.(?:gd|cfg)$)(?:.*[\\/])?\.godot[\\/]/is },
  // On Windows one file can hold another one, behind a colon.
  { reason: hidden, pattern: /^(?:res|user):\/\/[^:]*:[^:]*\.(?:gd|tscn|scn|tres|res)$/i },
];

/** Where the editor puts a film of the game when its maker wants one. A game that is played never looks there. */
export const FILM = /^movie_writer\/movie_file="([^"\n]*\.(?:avi|ogv|png))"$/i;

interface SettingRule {
  /** In which kind of file. */
  kind: 'settings' | 'import';
  name: string;
  /** What the setting may say. */
  allowed?: RegExp;
  /** How it must be written, wherever it stands in the file. */
  written?: RegExp;
  /** Left out, the finding names the setting. */
  reason?: string;
}

/**
 * Without a good name right beside it, Godot takes the title of the game for the folder's name: a game
 * called "Microsoft" then saves among the settings of Windows. The setting before must be whole, or the
 * two could stand in different sections.
 */
const OWN_USER_FOLDER = (() => {
  const before = String.raw`(?:\[application\]|[\w/.]+=(?:"[^"\\]*"|true|false|[\d.-]+|PackedStringArray\([^()]*\)))`;
  const use = 'config/use_custom_user_dir=true';
  const name = String.raw`config/custom_user_dir_name="Vellumo/games/[\w-]+"`;
  const both = `^${before}(?:\\n(?:;.*)?)*\\n(?:${use}\\n${name}|${name}\\n${use})$`;
  return new RegExp(`${both}|^config/use_custom_user_dir=false$`, 'gm');
})();

export const IN_SETTINGS: readonly SettingRule[] = [
  // Godot makes this folder wherever it says, such as where Windows keeps what runs at each sign-in.
  {
    kind: 'settings',
    name: 'custom_user_dir_name',
    allowed: /^Vellumo\/games\/[\w-]+$/,
  },
  {
    kind: 'settings',
    name: 'use_custom_user_dir',
    written: OWN_USER_FOLDER,
    reason:
      'use_custom_user_dir=true needs custom_user_dir_name="Vellumo/games/…" on the line after it',
  },
  { kind: 'settings', name: 'project_settings_override' },
  { kind: 'settings', name: 'log_path' },
  // Godot then takes its list of native libraries from a folder that looks like the game's own.
  { kind: 'settings', name: 'use_hidden_project_data_directory' },
  // The editor may start any program in place of the game.
  { kind: 'settings', name: 'main_run_args', allowed: /^(?!.*%command%)/s },
  // In its list of classes, Godot takes any file for a script.
  { kind: 'settings', name: 'path', allowed: /\.(?:gd|cs)$/i, reason: written },
  // What Godot made of a picture; but where this names a script, the picture itself runs as one.
  {
    kind: 'import',
    name: 'path',
    allowed: /^res:\/\/\.(?:godot\/imported|import)\/(?!.*\.gd$)[^\\/]+$/is,
    reason: written,
  },
];

/**
 * A quoted text that names a file by the way from the script or scene in `folder`. Paths to nodes
 * have no ending, and those to the bones of a model have a colon.
 */
export function leavesGame(text: string, folder: string): boolean {
  return (
    text.includes('..') &&
    /^[^:]*\.[a-z]\w*$/i.test(text) &&
    posix.join(folder, text.replaceAll('\\', '/')).startsWith('../')
  );
}
