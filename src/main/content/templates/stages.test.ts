import { expect, test } from 'vitest';
import { createLibrary } from '../recipes/library';
import { GODOT_TEMPLATES, getTemplate, listTemplates, TEMPLATES } from './gallery';
import { GODOT_RULES, RULES } from './stages';

/**
 * What each stage must ask for: its title, its first line, and behind those every name, size, count,
 * price and timing that the games are made with. A shorter prompt makes a duller game.
 */
const STAGES: Record<string, [title: string, firstLine: string, facts: string][]> = {
  'blaster-arena': [
    [
      'The arena map',
      'Stage 1 of the Blaster Arena game (15 vs 15 team blaster game). Build the map in a Folder Workspace.BlasterArena.Map.',
      '600 | 400 | Y 0 | 50 by 50 | Concrete | 40 studs high | glass | -260 | +260 | RedBase | BlueBase | 80 by 120 | 6 studs high | 90 by 90 | 14 studs high | four wedge ramps | 30 studs long | at least 30 | 4 to 6 studs | sandbags | stairs | symmetrically | Technology Future | ClockTime 14 | Brightness 2 to 3 | Atmosphere | ColorCorrection | Bloom | PointLights | Floor | Walls | Middle | Cover | Decorations',
    ],
    [
      'Teams and spawns',
      'Stage 2 of Blaster Arena. Set up teams and spawning (the map is in Workspace.BlasterArena.Map).',
      '"Red" | "Bright red" | "Blue" | "Bright blue" | AutoAssignable | five SpawnLocations | ten in all | 15 players | Neutral off | AllowTeamChangeOnTouch off | Duration 0 | Workspace.BlasterArena.Spawns | "SpawnLocation" | Enabled = false | Workspace.BlasterArena.Config.MaxPlayersNote | "Set Max Players to 30 in Experience Settings" | ServerScriptService.BlasterArena.TeamBalance | ServerScriptService.BlasterArena.SpawnProtection | ForceField for 3 seconds | "Fired" | ReplicatedStorage.BlasterArena',
    ],
    [
      'The blaster',
      'Stage 3 of Blaster Arena. Make a simple, fun raycast blaster.',
      '"Blaster" | ServerStorage.BlasterArena | Handle | 1 by 1 by 3 | WeldConstraints | Massless | RequiresHandle is on | CanBeDropped is off | ReplicatedStorage.BlasterArena | Fire | HitMarker | AmmoUpdate | Activated | "12 / 12" | R is pressed | ServerScriptService.BlasterArena.BlasterServer | 6 shots per second | holds 12 | 1.5 seconds | 300 | 25 damage | TakeDamage | ForceField | "LastHitBy" | 0.1 seconds | Debris | Backpack | "Fired"',
    ],
    [
      'Rounds and scoreboard',
      'Stage 4 of Blaster Arena. Add the round system and scoreboard.',
      'Kills | Deaths | ServerScriptService.BlasterArena.RoundManager | "LastHitBy" | 50 kills | 10 minutes | draw | ReplicatedStorage.BlasterArena | RedScore | BlueScore | TimeLeft | RoundState | "Playing" | "Ended" | 8 seconds | LoadCharacter | StarterGui.BlasterArenaHUD | "RED 12  -  9:41  -  8 BLUE" | UICorner | UIStroke',
    ],
    [
      'Polish',
      'Stage 5 of Blaster Arena. Polish and finish.',
      'six | green | Workspace.BlasterArena.Pickups | heals 40 | 15 seconds | TweenService | "Alex  >>  Sam" | 5 seconds | at most 5 lines | KillFeed | 4 seconds | "Respawning in 3..." | banners | "Welcome to Blaster Arena! First team to 50 wins" | all five stages',
    ],
  ],
  'obby-course': [
    [
      'Start area and 20 stages',
      'Stage 1 of the Obby Course game. Build a start area and 20 obstacle stages of increasing difficulty in a Folder Workspace.ObbyCourse.',
      'Y 40 | safety floor | 40 by 40 | "Obby Course - reach the end!" | +X | Stage01 to Stage20 | 30 to 50 studs | 10 by 10 | "CheckpointPad" | Stages 1 to 5 | 4 to 8 studs | Stages 6 to 12 | TweenService | Reverses on | RepeatCount -1 | Stages 13 to 20 | Heartbeat | HingeConstraint | 3 seconds | wall hops | Neon | "KillBrick" | ServerScriptService.ObbyCourse.KillBricks | CollectionService | Health | 8 studs | 5 studs | per tool call',
    ],
    [
      'Checkpoints and stage counter',
      'Stage 2 of the Obby Course. Add checkpoints (the course is in Workspace.ObbyCourse, each StageNN model has a CheckpointPad).',
      '"Checkpoint" | "Stage" | 1 to 20 | ObbyStart | Neutral on | Duration 0 | starts at 0 | ServerScriptService.ObbyCourse.Checkpoints | never a lower one | sparkle | UserId | no DataStores | above the pad',
    ],
    [
      'Finish and timer',
      'Stage 3 of the Obby Course. Add the finish and a timer.',
      'Stage20 | 40 by 40 | "YOU WIN!" | "FinishPad" | 21 | 3 seconds | StarterGui.ObbyHUD | "Stage 7 / 20   02:41" | "Finished in 05:12!" | 6 seconds | "Best" | "Back to start"',
    ],
    [
      'Polish',
      'Stage 4 of the Obby Course. Polish and finish.',
      'ClockTime 13 | Atmosphere | Bloom | ColorCorrection | clouds | trees | "Medium" | "Hard" | stage 6 | stage 13 | safety floor | "KillBrick" | no skip buttons',
    ],
  ],
  'racing-track': [
    [
      'Race track with turns and ramps',
      'Stage 1 of the Racing game. Build a race track in a Folder Workspace.RacingTrack.Track (use the existing Baseplate as the ground; do not delete it).',
      '40 studs wide | SmoothPlastic | four big turns | two left, two right | S-bend | two gentle jump ramps | 12 degrees | red-and-white | 1 stud thick | 3 studs high | black and white | "START / FINISH" | Transparency 1 | CanCollide off | Checkpoint1 to Checkpoint4 | FinishLine | Workspace.RacingTrack.Checkpoints | grandstand | flags | per tool call',
    ],
    [
      'Drivable car and car spawner',
      'Stage 2 of the Racing game. Add a simple drivable car and a spawner (the track is in Workspace.RacingTrack).',
      '"RaceCar" | ServerStorage.RacingTrack | 6 by 2 by 10 | WeldConstraints | four cylinder wheels | VehicleSeat | MaxSpeed 60 | Torque | TurnSpeed | HingeConstraints | Motor | Servo | Throttle | Steer | Workspace.RacingTrack.Spawner | "Step here for a car!" | one car | 3 seconds | upside down',
    ],
    [
      'Laps, timer and finish',
      'Stage 3 of the Racing game. Add laps and a timer (checkpoints and FinishLine are in Workspace.RacingTrack.Checkpoints).',
      'Checkpoint1 to Checkpoint4 | FinishLine | 3 laps | "Best" | one decimal | "Lap 1/3" | mm:ss.t | "Wrong way / missed checkpoint" | confetti | ReplicatedStorage.RacingTrack',
    ],
  ],
  tycoon: [
    [
      'Plots, dropper, conveyor and collector',
      'Stage 1 of the Tycoon game. Build 4 tycoon plots in a Folder Workspace.Tycoon.Plots (use the existing Baseplate as the ground; do not delete it).',
      'Plot1 to Plot4 | 80 by 1 by 80 | blue, red, green, yellow | SmoothPlastic | 2 by 2 | 20 studs | 8 by 1 by 8 | ClaimPad | "Step here to claim this plot!" | Owner | Dropper | DropPoint | Belt | AssemblyLinearVelocity | Collector | CollectPart | no Robux | per tool call',
    ],
    [
      'Cash, claiming and dropping',
      'Stage 2 of the Tycoon game. Make the plots work (they are in Workspace.Tycoon.Plots).',
      'ServerScriptService.Tycoon.TycoonServer | "Cash" | starts at 0 | ClaimPad | Owner | one plot | Every 2 seconds | 1 by 1 by 1 | DropPoint | "Value" | CollectPart | "+1" | 20 seconds | Debris | at most 40',
    ],
    [
      'Buy buttons and upgrades',
      'Stage 3 of the Tycoon game. Add buy buttons that unlock upgrades on each plot (plots are in Workspace.Tycoon.Plots, cash is leaderstats.Cash, server code in ServerScriptService.Tycoon).',
      'Buttons | Cylinder | 6 studs wide | Upgrades | Transparency 1 | "Faster Dropper" for $25 | every 1 second | "Second Dropper" for $60 | "Golden Ore" for $150 | worth 3 | "Walls" for $250 | door | "Super Dropper" for $500 | worth 10 | "Upstairs" for $1000 | balcony | "Trophy" for $2500 | TweenService | "Need $X more" | no Robux | no Developer Products',
    ],
    [
      'Cash display, tips and polish',
      'Stage 4 of the Tycoon game. Add the finishing touches.',
      '"$ 1,250" | "Step on a Claim pad to get your plot!" | "Buy buttons unlock upgrades" | "next upgrade" | Beam | built-in sound ids | SpawnLocation | all four stages',
    ],
  ],
  simulator: [
    [
      'Orb field, bag and sell pad',
      'Stage 1 of the Simulator game. Put everything in a Folder Workspace.Simulator (use the existing Baseplate as the ground; do not delete it).',
      '`get_recipe` | "leaderboard" | Stats | Save true | "coin" | 20 glowing blue orbs | (0, 3, -40) | "Orbs1" | Layout "circle" | Spacing 25 | Value 1 | RespawnTime 5 | [80, 180, 255] | 20 purple orbs | (0, 3, -140) | "Orbs2" | Value 5 | [190, 90, 255] | both calls before | BVL_SimBag | "BagSize" | starts at 10 | "Bag full! Go sell" | 2 seconds | "SELL" | 14 by 1 by 14 | (20, 0.5, 0) | "+N coins" | path | no Robux',
    ],
    [
      'Upgrade shop and new area',
      'Stage 2 of the Simulator game. Add upgrades and a second area.',
      '"shop_ui" | Title "Upgrades" | "Speed Boost" | 25 | "WalkSpeed" | 24 | "Super Jump" | 60 | "JumpPower" | 70 | "Bigger Bag" for 40 | bag size 25 | "Huge Bag" for 150 | bag size 60 | "Mega Bag" for 500 | bag size 150 | "Bag 7/25" | Area2Gate | "Area 2: 100 coins" | "Need N more coins" | for that player alone',
    ],
    [
      'Rebirth, tips and polish',
      'Stage 3 of the Simulator game. Finish it.',
      '"Rebirth" for 1000 | twice as much | "Rebirths" | "Touch orbs to fill your bag" | "Sell on the green pad" | "Buy bigger bags" | arrow | SpawnLocation | "pet" | PetName "Orby" | [80, 180, 255] | all three stages',
    ],
  ],
  'tower-defense': [
    [
      'Path, base and slime waves',
      'Stage 1 of the Tower Defense game. Put everything in a Folder Workspace.TowerDefense (use the existing Baseplate as the ground; do not delete it).',
      '8 studs wide | 6 turns | EnemySpawn | Waypoint1 to WaypointN | TowerDefense.Waypoints | "BaseHealth" of 100 | "leaderboard" | "Cash", "Wave" | Save false | "round_timer" | RoundLength 45 | Intermission 8 | MinPlayers 1 | ArenaPart "" | BVL_Waves | 5 + 2 x wave | 3 + wave | TweenService | takes 5 | 5 Cash | sparkles | no Robux',
    ],
    [
      'Towers and shooting',
      'Stage 2 of the Tower Defense game. Add towers.',
      '8 round parts | TowerPad | "Build tower (50 Cash)" | FoamTower | BVL_Towers | 0.8 seconds | 25 studs | 1 Health | "Upgrade (100 Cash)" | twice as fast | gold | Level 2 is the highest | "Wave 3  Cash 120  Base 85"',
    ],
    [
      'Win, lose and polish',
      'Stage 3 of the Tower Defense game. Finish it.',
      '"The slimes got in! Try again" | wave 10 | "You saved the castle!" | without end | Every fifth wave | three times the size | ten times the health | slower | "Stand on a pad and hold E to build a tower" | "Pop slimes to earn Cash" | all three stages',
    ],
  ],
  'empty-baseplate': [
    [
      'Clean baseplate',
      'Set up a clean starter place in a Folder Workspace.StarterPlace.',
      '"Ground" | 512 by 4 by 512 | Y 0 | one SpawnLocation | Neutral on | Duration 0 | do not add a second | ClockTime 14 | Brightness 2 | Atmosphere | Bloom | Sky | 8 by 5 by 0.5 | "Welcome! Type what you want to build"',
    ],
  ],
  'godot-platformer': [
    [
      'Project and player',
      'Stage 1 of a 2D platformer (obby style) in Godot 4 for the Web.',
      '"Jump Course" | `res://main.tscn` | 1280x720 | canvas_items | Compatibility | `move_left` (A, Left) | `move_right` (D, Right) | `jump` (Space, W, Up) | `player.gd` | `player.tscn` | CharacterBody2D | Polygon2D | RectangleShape2D | speed 300 | gravity 1200 | velocity -520 | coyote time 0.1 s | jump buffering | Camera2D | `main.gd` | StaticBody2D',
    ],
    [
      'The course',
      'Stage 2 of the Jump Course platformer. Build the course in main.gd/main.tscn (or a course.gd that main adds).',
      '15 platforms | 2 moving platforms | AnimatableBody2D | bouncy pads | lava | Area2D | 3 checkpoints | Line2D | green | golden finish',
    ],
    [
      'Coins, timer and win screen',
      'Stage 3 of the Jump Course platformer. Add the game loop.',
      '20 spinning coins | "pop" | CanvasLayer | mm:ss.t | TouchScreenButton | "You did it!" | "Play again"',
    ],
  ],
  'godot-racing': [
    [
      'Track and kart',
      'Stage 1 of a 3D kart racing game in Godot 4 for the Web, on the tested 3D Baseplate starter (main.tscn with Level, the built-in Player). Read main.gd first and keep the Player working.',
      '`get_recipe` | "vehicle" | "race" | `_ready()` | `$Level` | 4 curves | 10 wide | white strips | StaticBody3D | trees | checkered | SpawnLocation | one kart | presses E | `check_project` | `run_game` | ["move_up"]',
    ],
    [
      'Laps, timer and finish',
      'Stage 2 of the 3D kart racer. Add the race.',
      '"race" | 4 gates | 3 laps | "Lap 1/3" | best time | 3-2-1-GO | "You finished! 1:12.4" | "Race again"',
    ],
  ],
  'godot-arena': [
    [
      'Arena and blaster',
      'Stage 1 of a 3D arena game in Godot 4 for the Web, on the tested 3D Baseplate starter (main.tscn with Level, the built-in Player). Kid-friendly: friendly robots that pop into sparkles. Read main.gd first and keep the Player working.',
      '`$Level` | 40 wide | 6 cover blocks | `interact` | Area3D | -Z | At most 4 bolts per second | 30 units | "FIRE" | `use_label` | `touch_controls` | ["move_up"]',
    ],
    [
      'Robots, waves and score',
      'Stage 2 of the 3D Robot Arena. Add the game loop.',
      'CharacterBody3D | two glowing eyes | 3 bolts | shrink and vanish | waves | 3 hearts | blink | "Game over" | "Play again"',
    ],
  ],
  'godot-tycoon': [
    [
      'Factory, dropper and conveyor',
      'Stage 1 of a Roblox-style 3D tycoon in Godot 4 for the Web, on the tested 3D Baseplate starter (main.tscn with Level, the built-in Player). Read main.gd first and keep the Player working.',
      '"score_hud" | `$Level` | funnel | RigidBody3D | every 2 seconds | every physics frame | collector bin | "bank" | "COLLECT" | ["move_up"]',
    ],
    [
      'Buy buttons and save',
      'Stage 2 of the 3D Coin Factory tycoon. Add upgrades the Roblox way: glowing buy pads on the floor (Area3D + Label3D with name and price) that you step on.',
      '"Faster Dropper" for 25 | every 1 s | "Second Dropper" for 60 | "Golden Coins" for 150 | worth 3 | "Walls" for 250 | "Super Dropper" for 500 | worth 10 | "Trophy" for 2500 | sparkles | "Need N more" | ConfigFile | user:// | No real money',
    ],
  ],
  'godot-obby': [
    [
      'Course with checkpoints and lava',
      'Stage 1 of a 3D obby in Godot 4 for the Web, on the tested 3D Baseplate starter (main.tscn with Level, player.gd with respawn). Read main.gd and player.gd first and keep them working.',
      '"checkpoint" | "kill_brick" | "moving_platform" | "coin" | 14 floating platforms | -Z | 3 to 5 units | 3 checkpoints | stages 1 to 3 | 4 strips of lava | 2 moving platforms | 8 coins | "You made it!" | ["move_up"]',
    ],
    [
      'Timer, score and finish',
      'Stage 2 of the 3D obby. Polish it.',
      '"score_hud" | top right | ConfigFile | user:// | "You win! Time 0:42" | GPUParticles3D | "Play again"',
    ],
  ],
  'godot-simulator': [
    [
      'Orbs, bag and sell pad',
      'Stage 1 of a 3D simulator game in Godot 4 for the Web, on the tested 3D Baseplate starter. Read main.gd and player.gd first and keep them working.',
      '"coin" | "score_hud" | 30 glowing blue orbs | value 1 | (0, 1, -30) | 20 purple orbs | value 5 | (0, 1, -90) | 5 seconds | size 10 | "Bag full! Go sell" | 2 seconds | "SELL" | "Bag 7/10" | ["move_up"]',
    ],
    [
      'Upgrade shop and save',
      'Stage 2 of the 3D simulator. Add upgrades.',
      '"shop_ui" | "Bigger Bag" for 40 | bag 25 | "Huge Bag" for 150 | bag 60 | "Speed Boost" for 25 | "Mega Bag" for 500 | bag 150 | "Area 2: 100 coins" | "Need N more coins" | ConfigFile | user:// | "pet" | `pet_name` "Orby" | blue `color`',
    ],
  ],
  'godot-td': [
    [
      'Path, base and slime waves',
      'Stage 1 of a 2D top-down tower defense game in Godot 4 for the Web, on the tested Empty starter. Read main.gd first.',
      '"Slime Defense" | `res://main.tscn` | 1280x720 | canvas_items | Compatibility | "round_timer" | "score_hud" | Path2D | 6 turns | Line2D | 20 hearts | 5 + 2 x wave | PathFollow2D | 3 + wave | 1 heart | `run_game`',
    ],
    [
      'Towers and shooting',
      'Stage 2 of the 2D tower defense. Add towers.',
      '8 round build pads | 50 coins | 100 coins | twice as fast | gold | Level 2 is the highest | 0.8 s | 180 px | 1 health | 5 coins | "Wave 3" | "Click a pad to build a tower (50 coins)" | `run_game`',
    ],
    [
      'Win, lose and polish',
      'Stage 3 of the 2D tower defense. Finish it.',
      '"The slimes got in! Try again" | Restart | wave 10 | "You saved the castle!" | endless | Every fifth wave | three times the size | ten times the health | slower | ConfigFile | user://',
    ],
  ],
};

test.each(Object.entries(STAGES))('%s asks for all that makes the game', (id, wanted) => {
  const { stages, engine } = getTemplate(id)!;
  const rules = engine === 'godot' ? GODOT_RULES : RULES;
  expect(stages.map(({ title }) => title)).toEqual(wanted.map(([title]) => title));
  for (const [at, [, firstLine, facts]] of wanted.entries()) {
    const { prompt } = stages[at]!;
    expect(prompt.split('\n', 1)[0]).toBe(firstLine);
    const [requirements, after] = prompt.split('\n\nHow to work (important):\n- ');
    expect(after, 'the rules, behind one empty line').toBe(rules.split('(important):\n- ')[1]);
    const missing = facts.split(' | ').filter((fact) => !says(requirements!, fact));
    expect(missing, firstLine).toEqual([]);
  }
});

/** As a whole word or number: "40" is not in "400", and the case of a sentence's start does not count. */
function says(text: string, fact: string): boolean {
  const escaped = fact.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  return new RegExp(`(?<![\\w.])${escaped}(?!\\w)`, 'i').test(text);
}

test('every stage stands in the table, and every recipe that one names is there', () => {
  const all = [...TEMPLATES, ...GODOT_TEMPLATES];
  const staged = all.filter(({ localStarter }) => !localStarter);
  expect(staged.map(({ id }) => id)).toEqual(Object.keys(STAGES));
  const library = createLibrary();
  for (const { id, engine, stages } of staged) {
    const recipes = new Set(library.list(engine).map((recipe) => recipe.id));
    const named = stages
      .flatMap(({ prompt }) => prompt.split('\n'))
      .filter((line) => line.includes('`get_recipe`'))
      .flatMap((line) => [...line.matchAll(/"([a-z]+(?:_[a-z]+)*)"/g)].map(([, name]) => name!))
      .filter((name) => name !== 'circle');
    expect(
      named.filter((name) => !recipes.has(name)),
      id,
    ).toEqual([]);
  }
});

test('a card carries what the shelf shows and no prompt', () => {
  expect(listTemplates('godot')).toHaveLength(9);
  expect(listTemplates('web')).toEqual(listTemplates());
  expect(listTemplates()[0]).toEqual({
    id: 'blaster-arena',
    engine: 'roblox',
    label: 'Blaster Arena',
    emoji: '🎯',
    description: '15 vs 15 team blaster arena',
    localStarter: false,
    stageTitles: [
      'The arena map',
      'Teams and spawns',
      'The blaster',
      'Rounds and scoreboard',
      'Polish',
    ],
  });
  expect(getTemplate('Tycoon')).toBeNull();
});
