import { resourceText } from '../project-files';

/** Godot's key codes of the keys that the games use. */
export const KEY = {
  A: 65,
  D: 68,
  W: 87,
  S: 83,
  Space: 32,
  E: 69,
  Shift: 4194325,
  Left: 4194319,
  Up: 4194320,
  Right: 4194321,
  Down: 4194322,
  Enter: 4194309,
} as const;

type KeyName = keyof typeof KEY;

/** One entry of a project's `[input]` section. Keys go by their place on the keyboard. */
export function action(name: string, keys: KeyName[], mouseButtons: number[] = []): string {
  const events = [
    ...keys.map((key) =>
      inputEvent(
        'InputEventKey',
        `"pressed":false,"keycode":0,"physical_keycode":${KEY[key]},"key_label":0,"unicode":0,"location":0,"echo":false`,
      ),
    ),
    ...mouseButtons.map((button) =>
      inputEvent(
        'InputEventMouseButton',
        `"button_mask":0,"position":Vector2(0, 0),"global_position":Vector2(0, 0),"factor":1.0,"button_index":${button},"canceled":false,"pressed":false,"double_click":false`,
      ),
    ),
  ];
  return `${name}={\n"deadzone": 0.2,\n"events": [${events.join(', ')}]\n}`;
}

function inputEvent(type: string, properties: string): string {
  return `Object(${type},"resource_local_to_scene":false,"resource_name":"","device":-1,"window_id":0,"alt_pressed":false,"shift_pressed":false,"ctrl_pressed":false,"meta_pressed":false,${properties},"script":null)`;
}

export const BASIC_ACTIONS: readonly string[] = [
  action('move_left', ['A', 'Left']),
  action('move_right', ['D', 'Right']),
  action('move_up', ['W', 'Up']),
  action('move_down', ['S', 'Down']),
  action('jump', ['Space']),
];

export const BASEPLATE_ACTIONS: readonly string[] = [
  ...BASIC_ACTIONS,
  action('sprint', ['Shift']),
  action('interact', ['E', 'Enter']),
];

/** The text of a new game's `project.godot`. */
export function projectGodot(
  name: string,
  actions: readonly string[] = [],
  { aspect }: { aspect?: string } = {},
): string {
  const display = [
    'window/size/viewport_width=1280',
    'window/size/viewport_height=720',
    'window/stretch/mode="canvas_items"',
    ...(aspect ? [`window/stretch/aspect="${aspect}"`] : []),
  ];
  return [
    '; Engine configuration file (Godot 4). Made by Vellumo.',
    'config_version=5',
    section('application', [
      `config/name="${name}"`,
      'run/main_scene="res://main.tscn"',
      'config/features=PackedStringArray("4.3", "GL Compatibility")',
    ]),
    section('display', display),
    ...(actions.length > 0 ? [section('input', actions)] : []),
    section('rendering', [
      'renderer/rendering_method="gl_compatibility"',
      'renderer/rendering_method.mobile="gl_compatibility"',
    ]),
    '',
  ].join('\n');
}

function section(name: string, lines: readonly string[]): string {
  return `\n[${name}]\n\n${lines.join('\n')}`;
}

/** A main scene that holds nothing but its script, which builds the level. */
export function mainTscn(root = 'Node2D'): string {
  const scene = resourceText('starters', 'shared', 'main.tscn').replace(
    'type="Node2D"',
    `type="${root}"`,
  );
  if (root !== 'Control') return scene;
  const fullWindow = resourceText('starters', 'shared', 'full_window.txt');
  return scene.replace('script = ', (script) => fullWindow + script);
}

export function README(name: string): string {
  return `# ${name}\n${resourceText('starters', 'shared', 'README.md')}`;
}
