import { describe, expect, test } from 'vitest';
import { chatSystem, ENGINES, engineKey, engineOf, fastSystem, QUICK_FIX_START } from '.';
import { CUT_OFF_NOTE, changeRequest, FAST_OUT_OF_STEPS, roundsLeftNote } from './turns';

const buildMemory =
  '"Memory: <this game in one short sentence> | style: <look/feel choices the user made, or -> | decided: <choices agreed so far, or ->"';
const identity =
  'If anyone asks which AI, model or company you are, say you are the Vellumo AI; never name the model or company behind it.';
const closing = [buildMemory, 'under 250 characters', 'addresses, schools, ages or contact data'];

/** What each prompt must tell the AI, in the order in which it does. */
const contents: Record<string, [prompt: string, contents: string[]]> = {
  'Roblox Build': [
    ENGINES.roblox.system,
    [
      ...['You are Vellumo', 'Roblox Studio for kids', 'execute_luau in the Edit data model'],
      ...['kid-friendly', 'No game collects names', 'free chat'],
      ...["never from others' assets", 'Never delete or replace'],
      ...['Anchor', 'in a Model with a clear name', 'Never publish or upload'],
      ...['gaps under 8, or under 6', 'AssemblyLinearVelocity', 'rbxasset://sounds/'],
      ...[
        'start_stop_play (is_start true)',
        'task.wait(4)',
        'get_console_output',
        'is_start false',
      ],
      ...['"build what we planned"', 'under about 150 lines', 'loops in code', 'gets cut off'],
      ...['one or two short, cheerful sentences', '\nA message that begins "Change:"', 'game tree'],
      ...['change only what is asked', 'one short sentence saying what changed', 'in ONE reply'],
      '\nRounds: a Build has only about 15 rounds (one round = one reply of yours with its tool calls), so make each one count:',
      ...[
        '2 to 5 lines',
        'under about 150 lines',
        'door, coins, leaderboard, checkpoint, kill brick',
      ],
      ...[
        'shop, round timer, moving platform',
        'get_recipe',
        'Stop as soon as',
        '\nEnd your final',
      ],
      ...closing,
      `\n${identity}`,
    ],
  ],
  'Godot Build': [
    ENGINES.godot.system,
    [
      ...['You are Vellumo', 'Godot 4 (for the Web)', 'list_files', 'read_file', 'write_file'],
      ...['edit_file', 'delete_file', 'make_dir', 'res://', 'no internet', 'check_project'],
      ...['run_game', 'headless', 'file:line', 'falling forever', 'HIDDEN', 'current camera'],
      ...['collision layers', 'labels', 'say what is left', 'Never claim', 'not downloaded'],
      ...['empty folder is normal', 'project.godot and a main scene first', 'BASEPLATE', 'main.gd'],
      ...[
        'WorldEnvironment',
        'Sun',
        '512 x 2 x 512',
        'y = 0',
        'grid shader',
        '6 x 0.4 x 6',
        'Level',
      ],
      ...[
        'add_part(name, size, pos, color, anchored)',
        'CharacterBody3D "Player" in group "player"',
      ],
      ...['2.1 m tall', '2.4 Roblox studs', 'facing -Z', 'set_spawn', 'respawn', 'rotate_camera'],
      ...['move_left', 'move_right', 'move_up', 'move_down', 'jump', 'sprint', 'Enemies', 'Area3D'],
      ...[
        'CanvasLayer',
        'bottom corners free',
        'grid',
        '3D IS THE DEFAULT',
        '2D, flat or pixel art',
      ],
      ...['"Top-down", "side view" and "board game"', 'LOCKED', 'player.gd and touch_controls.gd'],
      ...[
        'player_2d.gd and touch_controls_2d.gd',
        'Model',
        'respawn()',
        'not done until the player',
      ],
      ...['move_up (2D: move_right)', 'list every thing the user asked for', 'config_version=5'],
      ...['config/name=', 'run/main_scene="res://main.tscn"', '"4.3", "GL Compatibility"'],
      ...['renderer/rendering_method="gl_compatibility"', 'rendering_method.mobile="gl_compat'],
      ...['GDScript 2.0', 'never Godot 3', ':=', 'format=3', 'Several small scenes', 'CSG'],
      ...['filled in _ready()', 'camera that frames', 'directional light', '@tool scripts only'],
      ...['Engine.is_editor_hint()', 'model-kit tools', 'licence', 'Never invent asset paths'],
      ...['keyboard and touch', 'No networking', 'running programs', 'res:// and user://'],
      ...['kid-friendly', 'nothing from other games', 'collects names', 'free chat'],
      ...['files that you did not make', '.godot or .bvl folders', '"build what we planned"'],
      ...[
        'tabs kept',
        'occurs only once',
        'write_file only for new files',
        'under about 150 lines',
      ],
      ...['cut off', 'one or two short, cheerful sentences', 'Play will try it'],
      ...['\nA message that begins "Change:"', 'list_files / read_file', 'test,', 'in ONE reply'],
      ...['\nRounds:', 'about 15 replies with tools', 'ONE check_project per batch', 'get_recipe'],
      ...['no persistence, autosave', 'no reason to invent more', 'are clean', '\nEnd your final'],
      ...closing,
      `\n${identity}`,
    ],
  ],
  'web game': [
    ENGINES.web.system,
    [
      ...['You are Vellumo', 'ONE self-contained index.html', 'read_file index.html', 'edit_file'],
      ...['write_file of the WHOLE new page', 'check_page', 'inline scripts', 'audio synthesis'],
      ...[
        'NO internet',
        'scripts, fonts, pictures or libraries',
        'network requests, sockets, forms',
      ],
      ...['frames, pop-ups or cookies', 'thumb', 'arrows or WASD, and Space', '360 pixels wide'],
      ...['No gore', 'no chat', 'no collecting names or personal information', '2D and 3D'],
      ...['\nA message that begins "Change:"', 'run check_page,', '\nTool calls', 'in ONE reply'],
      ...['\nRounds:', 'about 15 rounds', 'check_page once', '200 KB', '2 to 4 short', 'no code'],
    ],
  ],
  'Fast Roblox': [
    fastSystem('roblox'),
    [
      ...[
        'Roblox Studio',
        'Edit data model',
        'QUICK EDIT with at most 3 rounds',
        'colour, position',
      ],
      ...[
        'size, name, text or number',
        'then stop',
        'Never add features, rebuild, delete, publish',
      ],
      ...['change nothing', 'normal mode (Fast mode off)', 'one short, cheerful sentence'],
      ...['in one execute_luau call', 'FindFirstChild("Door", true)', 'in the same call'],
      ...closing,
      `\n${identity}`,
    ],
  ],
  'Fast Godot': [
    fastSystem('godot'),
    [
      ...['Godot 4 web games', 'relative', 'QUICK EDIT with at most 3 rounds', 'list_files'],
      ...['read_file', 'edit_file', 'GDScript 2.0', 'check_project in the same reply'],
      '.godot or .bvl folders',
      ...closing,
      `\n${identity}`,
    ],
  ],
  Chat: [
    chatSystem('godot'),
    [
      ...[
        'planning a game (Roblox or Godot 4 Web)',
        'Chat Mode',
        'only talk',
        'never say that you',
      ],
      ...['map, goal, rules, fun extras', 'Never ask for personal information'],
      ...['real names, addresses, passwords or school', 'do not repeat them', 'danger', 'stranger'],
      ...['parent or another trusted adult', '"2D", "top-down", "side-view" or "pixel"'],
      ...['"3D with the camera looking down"', '"Build prompt:"', 'Build mode and press Build'],
      ...['"build what we planned"', '"[Open game:" note', 'follow-up change', 'protected player'],
      '"Memory: <the game being planned in one short sentence> | style: ',
      ...closing.slice(1),
      `\n${identity}`,
      '\nThe user is making a Godot 4 game for the Web (GDScript, scenes, runs in a browser).',
    ],
  ],
};

test.each(Object.entries(contents))('the %s prompt tells all that it must', (_, [text, parts]) => {
  let from = 0;
  for (const part of parts) {
    const at = text.indexOf(part, from);
    expect(at, `"${part}" after "${text.slice(from - 40, from)}"`).toBeGreaterThanOrEqual(0);
    from = at + part.length;
  }
});

test('a web game has no memory line and no identity rule, and its quick edits the full prompt', () => {
  expect(ENGINES.web.system).not.toMatch(/Memory:|Vellumo AI/);
  expect(fastSystem('web')).toBe(ENGINES.web.system);
});

test.each([
  ['godot', 'godot'],
  ['web', 'web'],
  ['roblox', 'roblox'],
  ['Godot', 'roblox'],
  ['', 'roblox'],
  [undefined, 'roblox'],
  ['toString', 'roblox'],
])('the engine %j uses the texts of %s', (engine, key) => {
  expect(engineKey(engine)).toBe(key);
  expect(engineOf(engine)).toBe(ENGINES[engineKey(key)]);
});

test('with the model kit, a chat prompt ends with its guidance and the warning that nothing runs', () => {
  const kit = 'Blender is ready.';
  expect(chatSystem('godot', kit)).toBe(
    `${chatSystem('godot')}\n\n${kit}\nThis is Chat: do not claim any tool has run. Preserve the user’s explicit KIT or Blender requirement in the proposed Build prompt.`,
  );
});

describe('notes inside turns', () => {
  test.each([
    ['roblox', /execute_luau/, /list_files|edit_file|check_p/],
    ['godot', /list_files \/ read_file.*edit_file.*check_project once/, /execute_luau|check_page/],
    ['web', /read_file.*edit_file.*check_page once/, /execute_luau|check_project/],
  ])('a quick fix in %s names the tools that are there', (engine, own, others) => {
    const { quickFixNote } = engineOf(engine);
    expect(quickFixNote.startsWith(QUICK_FIX_START)).toBe(true);
    expect(quickFixNote).toMatch(/^\[[^\]\n]+\]$/);
    expect(quickFixNote).toMatch(own);
    expect(quickFixNote).not.toMatch(others);
  });

  test('the others stand as the player and the AI know them', () => {
    expect(CUT_OFF_NOTE).toMatch(/^Your last reply was cut off because it was too long\./);
    expect(CUT_OFF_NOTE).toMatch(/write_file.*150 lines.*edit_file.*execute_luau.*steps/);
    expect(changeRequest('make it red')).toBe(
      'Change: make it red\n(Change only what is asked; do not start over.)',
    );
    expect(roundsLeftNote(2)).toMatch(/^\n\[Vellumo: only 2 rounds left in this Build\. .*\]$/);
    expect(FAST_OUT_OF_STEPS).toBe(
      'Fast mode used its 3 quick steps. Press Continue Build to finish it in normal mode.',
    );
  });
});
