import { IN_LINES, REASONS } from './findings';
import type { Word } from './read/script';

/**
 * Of what reaches beyond the game, these members are known to be harmless. What calls, gets or makes
 * something by its name is not, nor what tells the computer's folders, user or environment.
 */
const HARMLESS: Record<string, ReadonlySet<string>> = {
  OS: setOf(`
    add_logger alert crash delay_msec delay_usec delta_smoothing find_keycode_from_string
    get_cmdline_args get_cmdline_user_args get_connected_midi_inputs get_distribution_name
    get_entropy get_keycode_string get_locale get_locale_language get_main_thread_id get_memory_info
    get_model_name get_name get_process_id get_processor_count get_processor_name
    get_static_memory_peak_usage get_static_memory_usage get_system_fonts get_thread_caller_id
    get_unique_id get_version get_version_alias get_video_adapter_driver_info
    has_feature is_debug_build is_in_low_processor_usage_mode is_keycode_unicode is_sandboxed
    is_stdout_verbose is_userfs_persistent low_processor_usage_mode
    low_processor_usage_mode_sleep_usec open_midi_inputs close_midi_inputs remove_logger request_permission
    request_permissions get_granted_permissions set_low_processor_usage_mode set_thread_name
    get_ticks_msec get_ticks_usec get_unix_time get_datetime get_time get_date get_window_size
    get_screen_size window_size window_fullscreen center_window
  `),
  Engine: setOf(`
    get_architecture_name get_author_info get_copyright_info get_donor_info get_frames_drawn
    get_frames_per_second get_license_info get_license_text get_main_loop get_max_fps
    get_max_physics_steps_per_frame get_physics_frames get_physics_interpolation_fraction
    get_physics_jitter_fix get_physics_ticks_per_second get_process_frames get_singleton_list
    get_time_scale get_version_info has_singleton is_editor_hint is_embedded_in_editor
    is_in_physics_frame is_printing_error_messages max_fps max_physics_steps_per_frame
    physics_jitter_fix physics_ticks_per_second print_error_messages print_to_stdout set_max_fps
    set_max_physics_steps_per_frame set_physics_jitter_fix set_physics_ticks_per_second
    set_time_scale time_scale
  `),
  ClassDB: setOf(`
    can_instantiate class_exists class_get_api_type class_get_enum_constants class_get_enum_list
    class_get_integer_constant class_get_integer_constant_enum class_get_integer_constant_list
    class_get_method_argument_count class_get_method_list class_get_property_default_value
    class_get_property_list class_get_signal class_get_signal_list class_has_enum
    class_has_integer_constant class_has_method class_has_signal get_class_list
    get_inheriters_from_class get_parent_class is_class_enabled is_parent_class
  `),
};

/** With `true`, these also make the objects that a file describes: scripts, for one. */
const READS_OBJECTS = setOf('get_var decode_var base64_to_variant to_native');
const GIVES_NUMBER = /(?:attach_object_instance|region_set_owner|link_set_owner)_id$/;
const ARGUMENT_WORDS = 50;
const OF_THE_GAME = /^(?:res|user):\/\//;
/** Whatever Godot may find a script in: the last ones are binary resources under their own endings. */
const CODE_FILE =
  /\.(?:gd|tscn|scn|tres|res|anim|atlastex|curvetex|dpitex|fontdata|lmbake|material|mesh|meshlib|meshtex|mp3str|multimesh|occ|oggvorbisstr|phymat|repl|sample|shape|stylebox|tex|theme|translation)$/i;
/** Of a folder, by paths from there. */
const CHANGES_FILES = setOf('copy rename remove make_dir make_dir_recursive create_link');
/** By these a game looks for its files, unless it writes one of such a name. */
const ENDINGS = /^\*?(?:\.\w+)+\.(?:import|remap)$/i;
const WRITES_FILE = /^(?:copy|rename|save\w*)$/;
const WAY_UP = /(?:^|[\\/])\.\.(?:[\\/]|$)/;

/** What only shows when the words of a script are read in their order. */
export function findingsInCode(words: readonly Word[]): { line: number; reason: string }[] {
  return words.flatMap(({ kind, value, line }, at) => {
    // In a scene it is where a script stands; a script that names it writes another one.
    if (kind === 'text' && value.includes('script/source')) {
      return [{ line, reason: REASONS.written }];
    }
    // Godot looks up where `user://` lies each time.
    if (kind === 'text' && value.includes('custom_user_dir')) {
      return [{ line, reason: REASONS.outside }];
    }
    const reason = kind === 'name' && reasonAt(words, at);
    return reason ? [{ line, reason }] : [];
  });
}

function reasonAt(words: readonly Word[], at: number): string | null {
  const text = (offset: number) => words[at + offset]?.value ?? '';
  const sign = (offset: number) => (words[at + offset]?.kind === 'sign' ? text(offset) : '');
  const name = text(0);

  const passes = (kind: Word['kind'], wanted: RegExp) => isPassed(words, at + 1, kind, wanted);
  if (READS_OBJECTS.has(name)) return passes('name', /^true$/) ? REASONS.written : null;
  if (WRITES_FILE.test(name) && passes('text', ENDINGS)) return REASONS.written;
  // What a game gives its own number, it finds again; with another one it finds OS.
  if (GIVES_NUMBER.test(name) && sign(1) === '(') {
    return passes('name', /^get_instance_id$/) ? null : REASONS.programs;
  }
  if (CHANGES_FILES.has(name) && sign(1) === '(') {
    const [from, to = ''] = [text(2), sign(3) === ',' ? text(4) : undefined];
    if (WAY_UP.test(from) || WAY_UP.test(to)) return REASONS.changes;
    return becomesCode(from, to) ? REASONS.written : null;
  }
  if (sign(-1) === '.') return null;
  switch (name) {
    case 'extends':
      // Whatever file stands here is read as a script.
      return words[at + 1]?.kind === 'text' && !/\.gd$/i.test(text(1)) ? REASONS.written : null;
    case 'FileAccess':
    case 'DirAccess':
      return sign(1) === '.' && sign(3) === '(' && words[at + 4]?.kind === 'text'
        ? fileReason(text(2), text(4), text(8))
        : null;
    case 'GDScript':
      return isType(words, at) ? null : REASONS.written;
  }
  if (!Object.hasOwn(HARMLESS, name) || onlyNames(words, at)) return null;
  if (sign(1) !== '.') return `uses ${name} without one of its members`;
  if (HARMLESS[name]!.has(text(2))) return null;
  const use = `${name}.${text(2)}`;
  const known = IN_LINES.find(({ pattern }) => pattern.test(use));
  return known?.reason ?? `uses ${use}, which games may not`;
}

function fileReason(method: string, path: string, mode: string): string | null {
  if (!OF_THE_GAME.test(path)) return REASONS.outside;
  return method.startsWith('open') && CODE_FILE.test(path) && mode !== 'READ'
    ? REASONS.written
    : null;
}

/** A text that is saved under the name of a script or scene, which it was not when it was scanned. */
function becomesCode(from: string, to: string): boolean {
  const [ending] = CODE_FILE.exec(to) ?? [];
  return ending !== undefined && !from.toLowerCase().endsWith(ending.toLowerCase());
}

/** As in `x is GDScript`, `var x: GDScript` and `Array[GDScript]`, and not as a value. */
function isType(words: readonly Word[], at: number): boolean {
  const before = words[at - 1]?.value ?? '';
  if (words[at + 1]?.value === '.') return false;
  if (before === '[') return words[at - 2]?.value === 'Array';
  return /^(?:is|not|as|>)$/.test(before) || (before === ':' && words[at]!.inside !== '{');
}

/** `enum { Wheel, Engine }` and `{Engine = 1}` speak of something of their own. */
function onlyNames(words: readonly Word[], at: number): boolean {
  const { inside } = words[at]!;
  if (inside === 'enum') return /^[{,]$/.test(words[at - 1]!.value);
  return inside === '{' && words[at + 1]?.value === '=' && words[at + 2]?.value !== '=';
}

/** Whether such a word stands among the arguments of a call, or of another call there. */
function isPassed(
  words: readonly Word[],
  open: number,
  wantedKind: Word['kind'],
  wanted: RegExp,
): boolean {
  if (words[open]?.value !== '(') return false;
  let depth = 0;
  for (const { kind, value } of words.slice(open, open + ARGUMENT_WORDS)) {
    if (kind === wantedKind && wanted.test(value)) return true;
    if (kind === 'sign' && value === '(') depth++;
    if (kind === 'sign' && value === ')' && --depth === 0) return false;
  }
  return false;
}

function setOf(text: string): ReadonlySet<string> {
  return new Set(text.trim().split(/\s+/));
}
