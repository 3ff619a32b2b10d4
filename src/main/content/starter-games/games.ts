import type { StarterCard } from '../../../common/games/starter-games';

interface StarterGame {
  id: string;
  label: string;
  emoji: string;
  /** One line on its card. */
  blurb: string;
  /** The recipes that it is made of; what they need comes along. */
  kits: readonly string[];
  /** Its own keys, for players at a computer. */
  keys?: string;
  /** GDScript that runs in the Baseplate's main script, once the player stands on the spawn. */
  lines: readonly string[];
}

/** The game of the one-click start. */
export const FIRST_GAME = 'sg-obby';

/** The ready-to-play games, in the order of their cards. */
export const GAMES: readonly StarterGame[] = [
  {
    id: 'sg-hangout',
    label: 'Hangout Plaza',
    emoji: '🎡',
    blurb: 'A lounge, dance stage, star trail and Pool/Chess arcade. Make it yours.',
    kits: ['hangout_hub'],
    keys: 'E: join in',
    lines: script(`
var hub := preload("res://hangout_hub.gd").new()
level.add_child(hub)`),
  },
  {
    id: 'sg-block-world',
    label: 'Block World',
    emoji: '🧱',
    blurb: 'Explore, mine and build: a cabin, caves, gardens and unlimited Creative blocks.',
    kits: ['block_world', 'sound_kit'],
    keys: 'Left mouse button: mine   F: place',
    lines: script(`
var world := preload("res://block_world.gd").new()
world.creative = true
world.starter_village = true
world.guided_goals = true
world.start_items = {"planks": 24, "wood": 8, "stone": 16, "coal": 4, "glass": 8}
level.add_child(world)
${sound('chill')}`),
  },
  {
    id: 'sg-obby',
    label: 'Sky Obby',
    emoji: '🏃',
    blurb: 'Jump, climb and dodge lava to the finish. Beat your best time!',
    kits: ['obby_game', 'sound_kit', 'ui_kit'],
    keys: 'R: new run',
    lines: script(`
var obby := preload("res://obby_game.gd").new()
obby.stages = 6
level.add_child(obby)
${hud({ health: false })}
${sound('happy')}`),
  },
  {
    id: 'sg-tycoon',
    label: 'Ore Tycoon',
    emoji: '💰',
    blurb: 'Claim a plot, buy droppers and grow your ore factory.',
    kits: ['tycoon_game', 'sound_kit'],
    keys: 'E: claim your plot',
    lines: script(`
var tycoon := preload("res://tycoon_game.gd").new()
level.add_child(tycoon)
${sound('happy')}`),
  },
  {
    id: 'sg-pet-sim',
    label: 'Pet Hatchers',
    emoji: '🥚',
    blurb: 'Dig for coins, hatch eggs and collect rare pets.',
    kits: ['pet_sim', 'sound_kit'],
    keys: 'E: hatch   P: pets',
    lines: script(`
var pets := preload("res://pet_sim.gd").new()
level.add_child(pets)
${sound('happy')}`),
  },
  {
    id: 'sg-kitchen',
    label: 'Cookie Kitchen',
    emoji: '🍪',
    blurb: 'Find all 8 cookies in the kitchen before the timer runs out.',
    kits: ['biome_kitchen', 'score_hud', 'coin', 'win_lose', 'ui_kit', 'sound_kit'],
    lines: script(`
var kitchen := preload("res://biome_kitchen.gd").new()
level.add_child(kitchen)
${counter('Cookies')}
for place in ["stove", "fridge", "sink", "counter", "island", "table1", "table2", "door"]:
	var cookie := preload("res://coin.gd").new()
	cookie.look = "cookie"
	cookie.color = Color(0.85, 0.6, 0.32)
	cookie.position = kitchen.spot(place) + Vector3(0, 0.9, 0)
	level.add_child(cookie)
${coinRound(8, 90)}
${hud({ health: false })}
${sound('happy')}`),
  },
  {
    id: 'sg-farm',
    label: 'Farm Friends',
    emoji: '🐄',
    blurb: 'Your farm dog helps you find 10 golden eggs around the farm.',
    kits: ['biome_farm', 'pet', 'score_hud', 'coin', 'win_lose', 'ui_kit', 'sound_kit'],
    lines: script(`
var farm := preload("res://biome_farm.gd").new()
level.add_child(farm)
var dog := preload("res://pet.gd").new()
dog.pet_name = "Biscuit"
dog.color = Color(0.85, 0.6, 0.3)
level.add_child(dog)
${counter('Eggs')}
var egg_places := [
	farm.spot("barn") + Vector3(4, 0, 6),
	farm.spot("field"),
	farm.spot("field") + Vector3(6, 0, -4),
	farm.spot("gate") + Vector3(3, 0, -3),
	farm.spot("pond") + Vector3(0, 0, 5),
	farm.spot("plot"),
	farm.spot("shop") + Vector3(-3, 0, 2),
	Vector3(-14, 0, -10),
	Vector3(15, 0, -16),
	Vector3(-8, 0, 12),
]
for place in egg_places:
	var egg := preload("res://coin.gd").new()
	egg.look = "egg"
	egg.color = Color(1.0, 0.85, 0.2)
	egg.position = Vector3(place.x, 1.0, place.z)
	level.add_child(egg)
${coinRound(10, 120)}
${hud({ health: false })}
${sound('chill')}`),
  },
  {
    id: 'sg-racing',
    label: 'Speedway Racer',
    emoji: '🏎️',
    blurb: 'Jump in the sports car and race 3 laps. Beat your best lap!',
    kits: ['race_laps', 'sports_car', 'leaderboard', 'sound_kit'],
    keys: 'E: get in and out   H: honk',
    lines: script(`
var times := preload("res://leaderboard.gd").new()
times.lower_is_better = true
times.title = "Fastest Times"
add_child(times)
var race := preload("res://race_laps.gd").new()
race.position = Vector3(0, 0, -6)
race.laps = 3
race.gates = [Vector3(0, 0, -40), Vector3(40, 0, -40), Vector3(40, 0, 0)]
race.boosts = [Vector3(0, 0, -20), Vector3(40, 0, -20)]
level.add_child(race)
var car := preload("res://sports_car.gd").new()
car.style = "sports"
car.position = Vector3(3, 0.6, -2)
level.add_child(car)
${sound('happy')}`),
  },
  {
    id: 'sg-tower-defense',
    label: 'Crystal Defense',
    emoji: '🏰',
    blurb: 'Build Blaster, Frost and Cannon towers to guard your crystal.',
    kits: ['tower_defense', 'sound_kit'],
    keys: 'E: build   N: next wave',
    lines: script(`
var defense := preload("res://tower_defense.gd").new()
level.add_child(defense)
${sound('happy')}`),
  },
  {
    id: 'sg-freeze-tag',
    label: 'Freeze Tag',
    emoji: '🧊',
    blurb: 'Run from the taggers and unfreeze your frozen friends.',
    kits: ['tag_game', 'sound_kit'],
    lines: script(`
var tag := preload("res://tag_game.gd").new()
tag.mode = "freeze"
tag.bots = 5
level.add_child(tag)
${sound('happy')}`),
  },
  {
    id: 'sg-zombies',
    label: 'Zombie Night',
    emoji: '🧟',
    blurb: 'Beat all five waves of zombies with your teammate Sam.',
    kits: [
      'biome_forest',
      'health',
      'zombie_spawner',
      'player_attack',
      'teammate',
      'win_lose',
      'ui_kit',
      'sound_kit',
    ],
    keys: 'E: hit',
    lines: script(`
# Moonlight and a dark sky.
$Sun.light_energy = 0.6
$Sun.light_color = Color(0.65, 0.75, 1.0)
var night: Environment = $WorldEnvironment.environment
night.sky.sky_material.sky_top_color = Color(0.01, 0.02, 0.08)
night.sky.sky_material.sky_horizon_color = Color(0.1, 0.1, 0.28)
night.sky.sky_material.ground_horizon_color = Color(0.1, 0.1, 0.28)
night.ambient_light_color = Color(0.4, 0.45, 0.8)
night.ambient_light_sky_contribution = 0.0
var forest := preload("res://biome_forest.gd").new()
level.add_child(forest)
get_tree().call_group("night_light", "show")
add_child(preload("res://health.gd").new())
var zombies := preload("res://zombie_spawner.gd").new()
zombies.spawn_radius = 14
zombies.max_waves = 5
level.add_child(zombies)
add_child(preload("res://player_attack.gd").new())
# The HIT button does the same.
get_tree().set_group("touch_controls", "use_label", "")
var sam := preload("res://teammate.gd").new()
sam.mate_name = "Sam"
level.add_child(sam)
var game_round := preload("res://win_lose.gd").new()
game_round.goal = "enemies"
game_round.seconds = 120
add_child(game_round)
${hud({ health: true })}
${sound('chill')}`),
  },
];

export function byId(id: string): StarterGame | null {
  return GAMES.find((game) => game.id === id) ?? null;
}

/** What the page shows of each. */
export function cards(): StarterCard[] {
  return GAMES.map(({ id, label, emoji, blurb }) => ({
    id,
    label,
    emoji,
    blurb,
    thumb: `starters/${id}.jpg`,
  }));
}

function script(text: string): string[] {
  return text.trim().split('\n');
}

function sound(music: 'happy' | 'chill'): string {
  return `var sound := preload("res://sound_kit.gd").new()
sound.music = "${music}"
add_child(sound)`;
}

/** Health, coins that no other counter shows, and the pause menu. */
function hud({ health }: { health: boolean }): string {
  return `var hud := preload("res://ui_kit.gd").new()
hud.show_health = ${health}
add_child(hud)`;
}

function counter(things: string): string {
  return `var counter := preload("res://score_hud.gd").new()
counter.label_prefix = "${things}"
add_child(counter)`;
}

function coinRound(coins: number, seconds: number): string {
  return `var game_round := preload("res://win_lose.gd").new()
game_round.goal = "coins"
game_round.goal_coins = ${coins}
game_round.win_coins = 0
game_round.seconds = ${seconds}
add_child(game_round)`;
}
