import { expect, test } from 'vitest';
import { cap, issuesText, mergeParsed, parseOutput } from './output-reader';

const lines = (...text: string[]) => text.join('\n');

test('reads a run: engine chatter goes, prints are counted, markers and tree are told apart', () => {
  const parsed = parseOutput(
    lines(
      'Godot Engine v4.6.3.stable - https://godotengine.org',
      '\x1b[92m[ DONE ]\x1b[39m \x1b[1mfirst_scan\x1b[22m',
      '[   0% ] scanning | Started',
      'ALSA lib conf.c:5211: no such file',
      'BVL_STARTED res://main.tscn',
      'coin  ',
      'coin',
      'BVL_NOTE no input action named fly',
      'BVL_TREE_BEGIN',
      'Main Node2D',
      '  ERROR: Label text="ERROR: not one"',
      'BVL_TREE_END',
      'BVL_INFO viewport=(1152,648) player=NONE',
      'BVL_SHOT_FAIL no image (is this a headless run?)\r',
    ),
  );
  expect(parsed).toEqual({
    errors: [],
    warnings: [],
    prints: [{ text: 'coin', count: 2 }],
    tree: ['Main Node2D', '  ERROR: Label text="ERROR: not one"'],
    info: 'viewport=(1152,648) player=NONE',
    checkFails: [],
    checkDone: null,
    started: true,
    fail: null,
    notes: ['no input action named fly'],
    shot: 'SHOT_FAIL no image (is this a headless run?)',
  });
});

test.each([
  [
    'its own place',
    ['SCRIPT ERROR: Nil has no "x".', '   at: _ready (res://a.gd:3)', '   [1] f (res://b.gd:9)'],
    '- a.gd:3  Nil has no "x".',
  ],
  [
    'the first frame in the game when it was raised in the engine',
    [
      'ERROR: No such action.',
      '   at: is_pressed (core/input.cpp:378)',
      '       [0] _loads (res://.bvl/bvl_inspector.gd:81)',
      '       [1] _process (res://player.gd:6)',
    ],
    '- player.gd:6  No such action.',
  ],
  [
    'the place in the message, which then loses it',
    ['ERROR: res://bad.tscn:4 - Parse Error: missing.', '   at: _printerr (scene/text.cpp:40)'],
    '- bad.tscn:4  Parse Error: missing.',
  ],
  [
    'none for a shader, which Godot reports without one',
    ["SHADER ERROR: Invalid arguments to operator '='.", '          at: (null) (:3)'],
    "- Invalid arguments to operator '='.",
  ],
  [
    'none in the test helper',
    ['ERROR: Odd.', '   at: _ready (res://.bvl/bvl_inspector.gd:5)'],
    '- Odd.',
  ],
  [
    'one in the game, though the message sounds like noise',
    ['ERROR: No joypad for player 2', '   at: _ready (res://pads.gd:7)'],
    '- pads.gd:7  No joypad for player 2',
  ],
])('places an error: %s', (_name, text, expected) => {
  expect(issuesText(parseOutput(lines(...text)))).toBe(`ERRORS (1):\n${expected}`);
});

test('drops noise without a place, and the echo of a parse error', () => {
  const { errors, warnings } = parseOutput(
    lines(
      'ERROR: Condition "status < 0" is true. Returning: ERR_CANT_OPEN',
      '   at: init_output_device (drivers/alsa.cpp:90)',
      'WARNING: 1 RID of type "CanvasItem" was leaked.',
      'ERROR: Leaked instance dependency: Bug - did not call instance_notify_deleted when freeing.',
      '   at: ~Dependency (servers/rendering/storage/utilities.cpp:70)',
      'SCRIPT ERROR: Parse Error: Expected expression.',
      '          at: GDScript::reload (res://bad.gd:3)',
      'ERROR: Failed to load script "res://bad.gd" with error "Parse error".',
      '   at: load (modules/gdscript.cpp:2907)',
      'ERROR: Failed to load script "res://other.gd" with error "Parse error".',
      "ERROR: Error loading resource: 'res://bad.gd'.",
      'ERROR: Stack underflow! (Engine Bug)',
      'ERROR: Condition "!FileAccess::exists(path)" is true. Returning: ERR_FILE_NOT_FOUND',
      '   at: open_dynamic_library (drivers/unix/os_unix.cpp:1061)',
      "ERROR: GDExtension dynamic library not found: 'res://addons/quarnel/quarnel.gdextension'.",
    ),
  );
  expect(errors.map((error) => error.message)).toEqual([
    'Parse Error: Expected expression.',
    'Failed to load script "res://other.gd" with error "Parse error".',
  ]);
  expect(warnings).toEqual([]);
});

test('tells of a missing file once, where it is asked for', () => {
  const missing = lines(
    "ERROR: Attempt to open script 'res://gone.gd' resulted in error 'File not found'.",
    'ERROR: Failed loading resource: res://gone.gd.',
    "ERROR: Cannot open file 'res://lost.tscn'.",
    'ERROR: Failed loading resource: res://lost.tscn.',
  );
  const asked = 'Parse Error: [ext_resource] referenced non-existent resource at: res://gone.gd.';
  const check = parseOutput(lines(missing, `ERROR: res://main.tscn:8 - ${asked}`));
  expect(issuesText(mergeParsed(parseOutput(missing), check))).toBe(
    lines('ERRORS (2):', "- Cannot open file 'res://lost.tscn'.  (x2)", `- main.tscn:8  ${asked}`),
  );
});

test('counts what repeats, across runs too, and lists 25 of a kind', () => {
  const at = '   at: _process (res://a.gd:1)';
  const often = parseOutput(lines(...Array(40).fill(lines('ERROR: Again', at))));
  const once = parseOutput(lines('ERROR: Again', at, 'WARNING: Again', at));
  const merged = mergeParsed(often, once);
  expect(issuesText(merged)).toBe(
    lines('ERRORS (1):', '- a.gd:1  Again  (x41)', 'WARNINGS (1):', '- a.gd:1  Again'),
  );

  const many = parseOutput(lines(...Array.from({ length: 30 }, (_, i) => `ERROR: Number ${i}`)));
  expect(issuesText(many).split('\n').slice(-2)).toEqual(['- Number 24', '- ...and 5 more']);
});

test('cuts a long report', () => {
  expect(cap('x'.repeat(6100))).toBe(`${'x'.repeat(5970)}\n...[report cut off]`);
});
