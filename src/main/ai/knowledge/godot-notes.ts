import { prose } from '../prompts/prose';
import { keywords, READY_MADE_KEYS } from './keywords';
import type { Note } from './note';

export const GODOT_NOTES: Note[] = [
  {
    id: 'gd-baseplate',
    engine: 'godot',
    title: 'Building on the 3D Baseplate starter',
    keys: keywords(`baseplate, spawn…, obby, parkour, level(s), map(s), world(s), part(s), block(s),
      platform(s), wall(s), tower(s), house(s), arena, course, 3d`),
    text: prose`
In main.gd, add_part("Wall", Vector3(4, 2, 1), Vector3(0, 1, -10), Color.RED, true) makes a solid block
under Level. Positions are CENTRES: a 2 m high wall stands at y = 1; 1 m is about 2.4 studs. main.gd is
a @tool script: game code goes below its if Engine.is_editor_hint(): return. Move the node
SpawnLocation to move the start. A trap is an Area3D: body_entered, then if body.is_in_group("player"):
body.respawn(). Find the player with get_tree().get_first_node_in_group("player"). Build big structures
as real nodes in a scene of their own, placed under Level.`,
  },
  {
    id: 'gd-character',
    engine: 'godot',
    title: 'CharacterBody3D movement',
    keys: keywords(`player(s), character(s), move…, jump…, walk…, run…, controller, gravity, physics,
      speed`),
    text: prose`
The player is ready: do not rewrite it; tune it with speed_multiplier (walk 7 m/s, run 11) and
jump_multiplier (jump 10.5). Your own CharacterBody3D, in _physics_process(delta): if not
is_on_floor(): velocity.y -= 28.0 * delta; jump only on the floor; set velocity.x and velocity.z in
metres per second, never times delta; end with move_and_slide() without arguments. Camera-relative
input: var input := Input.get_vector("move_left", "move_right", "move_up", "move_down"), then
Vector3(input.x, 0, input.y).rotated(Vector3.UP, pivot.rotation.y). Enemies and allies:
get_recipe enemy_chase, teammate. collision_layer is what a body is, collision_mask what it hits.`,
  },
  {
    id: 'gd-signals',
    engine: 'godot',
    flat: true,
    title: 'Signals',
    keys: keywords(`signal(s), connect…, event(s), button(s), collect…, pick( )up(s), coin(s), timer(s),
      score(s), trigger(s), area(s), door(s), key(s), checkpoint(s)`),
    text: prose`
Declare signal scored(points: int), send scored.emit(1), listen with node.scored.connect(_on_scored);
buttons: button.pressed.connect(_on_pressed). Repeat with a Timer's timeout; wait once with await
get_tree().create_timer(1.5).timeout, never yield. Call all of a group with
get_tree().call_group("enemy", "take_hit", 10). An Area3D reports body_entered only when its
collision_mask includes the player's layer (1) and it has a CollisionShape3D. Pick up once:
set_deferred("monitoring", false), give the points, then queue_free().`,
  },
  {
    id: 'gd-web',
    engine: 'godot',
    flat: true,
    title: 'Web export limits',
    keys: keywords(`web, browser(s), export…, html, html5, itch, phone(s), mobile, publish…,
      performance, lag…, slow, fps, sound(s), music, audio, save, saves, saved, saving, shader(s),
      fullscreen, mouse`),
    text: prose`
Compatibility renderer only (no volumetric fog, SDFGI or compute shaders). No threads and no long loops
in one frame: spread work with await get_tree().process_frame. No OS.execute; save only under user://,
e.g. with ConfigFile and save("user://game.cfg"). Sound and Input.MOUSE_MODE_CAPTURED start only after
the first click, tap or key. GDScript only, no C# and no GDExtension. Keep it small: few lights with
shadows, one MultiMesh for many like things. Phones need touch controls and
window/stretch/aspect="expand". Test with run_game.`,
  },
  {
    id: 'gd-kits',
    engine: 'godot',
    title: 'Ready-made kits (get_recipe)',
    keys: READY_MADE_KEYS,
    text: prose`
Load each in main.gd: var pet := preload("res://pet.gd").new(), set its options,
level.add_child(pet); HUDs go straight under Main with add_child(hud). score_hud (coins),
leaderboard (title, lower_is_better), pet (pet_name, size), day_night (day_length), trader_npc
(offers), quest_npc (lines, goal), vehicle (max_speed), race (gates). pet_2d and day_night_2d are
for 2D games.`,
  },
  {
    id: 'gd-kits-combat',
    engine: 'godot',
    title: 'Kits for enemies, health and hazards (get_recipe)',
    boost: 1.5,
    keys: keywords(`enemy, enemies, monster(s), zombie(s), wave(s), survival, boss…, fight…, battle,
      attack…, sword(s), weapon(s), shoot…, gun(s), turret(s), guard(s), patrol…, chas…, health, hp,
      lives, hurt, damage, die, dies, dead, respawn…, lava, spike(s), poison, trap(s), teammate(s),
      friend(s) who, helper(s), allies, ally, healer(s), heal…, medic, doctor`),
    text: prose`
health comes first (max_health). enemy_chase (hp, speed, damage, detect_range), enemy_patrol (points),
enemy_shooter (turret, fire_rate), zombie_spawner (first_wave, per_wave, max_waves), boss (hp,
slam_damage), player_attack (damage, attack_range), teammate (role fighter or follower), healer
(heal_amount), damage_zone (kind lava, spikes or poison, size, damage). Set the options before
add_child, and put enemies at least 10 m from the spawn.`,
  },
  {
    id: 'gd-kits-economy',
    engine: 'godot',
    title: 'Kits for shops, money and tycoons (get_recipe)',
    boost: 1.5,
    keys: keywords(`shop(s), store, sell…, buy…, seed(s), crop(s), harvest…, merchant(s), vendor(s),
      money, cash, coin(s), gold, currency, save, saved, saves, saving, inventory, backpack, bag,
      item(s), tycoon(s), plot(s), claim…, dropper(s), income, upgrade(s), simulator(s)`),
    text: prose`
cash comes first: saved coins with a counter (start_coins, save_key); earn and pay with add_coins(n) and
spend(n), which is true when there were enough. inventory: saved items and a BAG button (names);
add(id, n), remove(id, n), count(id). shop_npc: a keeper with BUY and SELL lists (npc_name, stock,
buys). plot_claim: a plot whose builds earn coins each second (plot_id, builds). They find each other by
groups; use one save_key for the game.`,
  },
  {
    id: 'gd-kits-obby',
    engine: 'godot',
    title: 'Kits for obby courses, races, stars and scores (get_recipe)',
    boost: 1.5,
    keys: keywords(`obby( )course(s), course(s), truss…, tightrope(s), wall( )hop(s), spinner(s), stairs,
      falling, bounc…, trampoline(s), conveyor(s), blinking, disappearing, boost…, speed( )pad(s),
      jump( )pad(s), lap(s), rac…, star(s), gem(s), heart(s), collect…, combo(s), score(s), points,
      multiplier(s)`),
    text: prose`
obby_parts: a whole course (parts, or random_course and course_seed). platform_pack: kind slide, spin,
fall, bounce, blink or conveyor. boost_pad: kind speed or jump. race_laps: gates, laps, speed pads at
boosts. collectibles: kind star, gem or heart, spots, reward. score_combo: SCORE and BEST with a
multiplier; add(n). The smaller checkpoint and moving_platform still work.`,
  },
  {
    id: 'gd-kits-life',
    engine: 'godot',
    title:
      'Kits for pets, weather, talking NPCs, quests, cars, boats, city and forest (get_recipe)',
    boost: 1.5,
    keys: keywords(`pet(s), puppy, puppies, dog(s), cat(s), bunny, dragon(s), weather, rain…, snow…,
      fog…, storm(s), lightning, villager(s), talk…, dialog…, conversation(s), choices, quest(s),
      mission(s), sports( )car(s), car(s), police, taxi, jeep, drive, driving, boat(s), sail…, lake(s),
      water, city, town, street(s), road(s), skyscraper(s), forest, woods, trees, camp…, adventure`),
    text: prose`
A new game in a city or forest: ONE biome first, biome_city or biome_forest, whose spot("park") or
spot("camp") gives a place to put things. pet_pack: kind dog, cat, bunny, chick, slime or dragon,
pet_name. weather: kind rain, snow, fog, storm, clear or cycle. npc_dialogue: npc_name, lines or tree
with choices. quest_log: collect, reach, defeat and talk quests. sports_car: style sports, police, taxi
or jeep. boat: brings its own lake.`,
  },
  {
    id: 'gd-kits-world',
    engine: 'godot',
    title: 'Kits for worlds, rounds, UI and sound (get_recipe)',
    boost: 1.5,
    keys: keywords(`farm…, barn, field(s), ranch, countryside, garden, kitchen, restaurant, cook…, chef,
      cafe, diner, bakery, pizza, biome(s), key(s), locked, door(s), elevator(s), lift(s), timer(s),
      round(s), win…, lose, losing, game( )over, hud, health( )bar(s), pause…, menu(s), sound(s), sfx,
      music, audio`),
    text: prose`
A new game on a farm or in a kitchen: ONE biome first, biome_farm or biome_kitchen; spot("barn"),
spot("stove") and the like give places to put things. key_door: a locked door and its key
(key_position, key_name). elevator: floors, auto. win_lose: a timed round (seconds, goal survive,
coins, enemies or manual) with a win and a game-over screen. ui_kit: health bar, pause button,
toast(text). sound_kit: steps, jumps, coins and music happy or chill.`,
  },
  {
    id: 'gd-kits-games',
    engine: 'godot',
    title:
      'Whole-game starter kits: block world, tower defense, battle royale, imposter / hide and seek (get_recipe)',
    boost: 2.5,
    keys: keywords(`mine( )craft…, terraria, voxel(s), block( )world, block( )game, block( )building,
      mining, crafting, hotbar, fort( )nite, pubg, free( )fire, battle( )royale, shrinking zone,
      shrinking circle, shrinking storm, last one standing, last man standing, last person standing,
      loot…, tower( )defence, tower( )defense, bloons, btd, tds, defend the base, among( )us, amogus,
      imposter(s), impostor(s), sus, crew( )mate(s), emergency meeting, vote out, vote off, voting out,
      voting off, hide and( )seek, hide n( )seek, hide &( )seek, hide( )n( )seek, seeker(s), hider(s),
      murder( )mystery, mm2`),
    text: prose`
Each is a complete, tested game: add it in main.gd, then only set options or add extras. block_world:
mine, build and craft (world_size, creative, starter_village). tower_defense: path_points, waves,
lives, start_gold. battle_royale: bots, arena_radius, shrink_time, loot. hide_seek: mode "imposter"
(tasks, meetings, votes) or "hide", bots. Use only our own names, such as "Block World" or "Mystery
Crew"; never the name of another game or brand.`,
  },
  {
    id: 'gd-kits-games2',
    engine: 'godot',
    title: 'Whole-game starter kits: pet collecting, tycoon, tag, parkour obby (get_recipe)',
    boost: 2.5,
    keys: keywords(`pet( )sim…, adopt( )me, egg(s), hatch…, rarity, rarities, legendary, collect pets,
      collecting pets, pet collect…, tycoon(s), dropper(s), rebirth(s), upgrader(s), freeze( )tag,
      tag game, play tag, you're it, youre it, tagger(s), tower( )of( )hell, toh, obby( )game,
      full obby, parkour, speed( )run(s), stages, difficulty chart`),
    text: prose`
Each is a complete, tested game: add it in main.gd, then only set options or add extras. pet_sim: eggs
with rarities, pets that break coin piles (eggs, max_equipped, piles). tycoon_game: droppers, belt,
upgrades, rebirth (builds, rebirth_price). tag_game: mode "tag" or "freeze" with bots (player_role,
taggers, round_time). obby_game: stages that get harder, checkpoints, best time (stages, course_seed).
Use only our own names, such as "Pet Pals"; never the name of another game or brand.`,
  },
];
