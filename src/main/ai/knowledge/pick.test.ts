import { describe, expect, test } from 'vitest';
import { HEADER, KITS, MAX_CHARS, NOTES, pick, score } from './pick';

describe('the notes for a request', () => {
  test.each([
    ['roblox', 'make a lava obby with kill bricks', ['rbx-kits-combat', 'rbx-luau']],
    // That on scripts would come second, but is too long.
    ['roblox', 'a pet simulator: fix the script of the eggs', ['rbx-kits-games', 'rbx-kits']],
    ['godot', 'add a shop that sells seeds and save my coins', ['gd-kits-economy', 'gd-signals']],
    ['godot', 'MINECRAFT with pets', ['gd-kits-games', 'gd-kits-life']],
    ['godot', "freeze tag where you're it", ['gd-kits-games2']],
    ['unheard of', 'weather', ['rbx-kits-obby']],
    ['godot', 'hello', []],
    ['godot', '  ', []],
  ])('%s: %s', (engine, request, ids) => {
    const picked = pick(engine, request);
    expect(picked.ids).toEqual(ids);
    const lines = NOTES.filter((note) => ids.includes(note.id)).map(
      (note) => `- ${note.title}: ${note.text}`,
    );
    const kits = lines.some((line) => line.includes('get_recipe')) ? [KITS] : [];
    expect(picked.text.split('\n').sort()).toEqual(
      ids.length ? [HEADER, ...kits, ...lines].sort() : [''],
    );
    expect(picked.text.length).toBeLessThanOrEqual(MAX_CHARS);
  });

  test('a note goes out once in a conversation, and the next best take its place', () => {
    const request = 'a zombie game with a shop';
    const first = pick('godot', request).ids;
    const second = pick('godot', request, first).ids;
    expect(first).toEqual(['gd-kits-combat', 'gd-kits-economy']);
    expect(second).toEqual([]);
    expect(pick('godot', 'zombies that talk', first).ids).toEqual(['gd-kits-life', 'gd-kits']);
  });
});

test('nothing is said of tools that are not there, nor of 3D in a 2D game', () => {
  const ids = (toolNames: string[]) =>
    pick('roblox', 'a lava obby with checkpoints', [], { toolNames }).ids;
  expect(ids(['execute_luau', 'get_recipe'])).toEqual(['rbx-kits-combat', 'rbx-luau']);
  expect(ids(['execute_luau'])).toEqual(['rbx-luau']);

  const wish = 'the player jumps through doors and walks to a coin';
  const without = pick('godot', wish, [], { toolNames: [] });
  expect(without.ids).toEqual(['gd-character', 'gd-signals']);
  expect(without.text).not.toMatch(/get_recipe|run_game/);
  expect(without.text).toContain('collision_mask what it hits.');
  const flat = pick('godot', wish, [], { flat: true });
  expect(flat.ids).toEqual(['gd-signals']);
  expect(flat.text).not.toContain('3D');
});

test.each([
  ['rbx-luau', 'lava, lava and LAVA', 1.3],
  ['rbx-luau', 'kill brick', 1.1],
  ['rbx-luau', 'killbrick touched the scripts', 3.3],
  ['rbx-luau', 'kill bricks', 0],
  ['rbx-kits-games', 'pet simulator with eggs and hatching', 5.8],
  ['rbx-datastore', 'please keep my levels', 1.1],
  ['gd-character', 'running over the overrun', 1.1],
  ['gd-kits-games', 'hide & seek', 3.6],
])('%s scores "%s" with %d', (id, request, points) => {
  expect(score(NOTES.find((note) => note.id === id)!, request)).toBe(points);
});

test('every note names its ready-made recipes, and two notes usually fit together', () => {
  const recipes: Record<string, string> = {
    'rbx-kits-obby':
      'obby_parts platform_pack boost_pad collectibles npc_dialogue weather leaderboard',
    'rbx-kits-combat':
      'health enemy_chase zombie_spawner damage_zone elevator plot_claim leaderboard',
    'rbx-kits-games': 'pet_sim tycoon_game tag_game obby_game',
    'rbx-kits': 'pet day_night trader_npc quest_npc vehicle race leaderboard',
    'gd-kits':
      'score_hud leaderboard pet pet_2d day_night day_night_2d trader_npc quest_npc vehicle race',
    'gd-kits-combat':
      'health enemy_chase enemy_patrol enemy_shooter zombie_spawner boss player_attack teammate healer damage_zone',
    'gd-kits-economy': 'cash inventory shop_npc plot_claim',
    'gd-kits-obby':
      'obby_parts platform_pack boost_pad race_laps collectibles score_combo checkpoint moving_platform',
    'gd-kits-life':
      'biome_city biome_forest pet_pack weather npc_dialogue quest_log sports_car boat',
    'gd-kits-world': 'biome_farm biome_kitchen key_door elevator win_lose ui_kit sound_kit',
    'gd-kits-games': 'block_world tower_defense battle_royale hide_seek',
    'gd-kits-games2': 'pet_sim tycoon_game tag_game obby_game',
  };
  const line = (note: (typeof NOTES)[number]) => `\n- ${note.title}: ${note.text}`.length;
  let pairs = 0;
  let fitting = 0;
  for (const note of NOTES) {
    for (const id of recipes[note.id]?.split(' ') ?? []) {
      expect(note.text, note.id).toMatch(new RegExp(`\\b${id}\\b`));
    }
    expect(note.text, note.id).not.toContain('\n');
    for (const other of NOTES) {
      if (other === note || other.engine !== note.engine) continue;
      pairs += 1;
      const kits = `${note.title}${other.title}`.includes('get_recipe') ? KITS.length + 1 : 0;
      if (HEADER.length + kits + line(note) + line(other) <= MAX_CHARS) fitting += 1;
    }
  }
  expect(NOTES).toHaveLength(21);
  expect(fitting / pairs).toBeGreaterThan(0.95);
});
