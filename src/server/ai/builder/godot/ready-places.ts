import { isOnlyAbout, nearVersion, ROAD } from '../stand-ins/small-versions';
import { isUnderstood } from '../wish';
import type { WholeGame } from './whole-game';

/** Eight stars on a ring round the middle of a place. */
const starsRound = (x: number, z: number, far: number, high = 1) =>
  `var stars := preload("res://collectibles.gd").new()
stars.save = false
stars.spots = range(8).map(func(i: int) -> Vector3: return Vector3(${x}, ${high}, ${z}) + Vector3(${far}, 0, 0).rotated(Vector3.UP, i * TAU / 8.0))
level.add_child(stars)`;
const MUSIC = `var sound := preload("res://sound_kit.gd").new()
sound.music = "happy"
add_child(sound)`;

const CARS: Record<string, string> = {
  taxi: 'taxi',
  jeep: 'jeep',
  police: 'police car',
  sports: 'sports car',
};

interface Place extends WholeGame {
  aside?: RegExp;
  /** It comes nearer than a game of the builder's own kinds. */
  isFirst?: boolean;
}

const drive = (asked: RegExp, style: string, title: string, isNear = false): Place => ({
  asked,
  aside: ROAD,
  isFirst: true,
  recipe: 'biome_city',
  more: ['sports_car', 'collectibles', 'sound_kit'],
  title,
  about: `${isNear ? 'I have no such car yet, so here is another one. ' : ''}Get into the ${CARS[style]} with E, and find all 8 stars in the streets.`,
  lines: `level.add_child(preload("res://biome_city.gd").new())
var car := preload("res://sports_car.gd").new()
car.style = "${style}"
car.position = Vector3(4, 0.3, 2)
level.add_child(car)
var stars := preload("res://collectibles.gd").new()
stars.save = false
stars.spots = [Vector3(35, 1, 0), Vector3(35, 1, -28), Vector3(12, 1, -35), Vector3(-22, 1, -35), Vector3(-35, 1, -10), Vector3(-35, 1, 24), Vector3(-8, 1, 35), Vector3(26, 1, 35)]
level.add_child(stars)
${MUSIC}`,
});

/** What the application's recipes make together, for wishes that are about a place or a vehicle. */
const PLACES: Place[] = [
  {
    // Out of blocks one can build nearly anything.
    asked:
      /^(?:i want to |i wanna |let me |you can )?build(?:ing)? (?:an? |the |my |your )?(?!(?:\w+ )?(?:game|maze|obby|race|parkour|course|labyrinth|track|\w*thing|farm|zoo)s?$)[a-z]+(?: [a-z]+)?$/i,
    isFirst: true,
    recipe: 'block_world',
    title: 'Block World',
    about: 'Build it out of blocks, on an island of your own.',
  },
  drive(/\b(?:taxi|cab)s?\b/i, 'taxi', 'City Taxi'),
  drive(/\bpolice cars?(?: chase)?\b/i, 'police', 'Police Drive'),
  drive(/\bjeeps?\b/i, 'jeep', 'Jeep Drive'),
  drive(/^(?:a |the |my )?(?:big )?(?:city|town)(?: game)?$/i, 'taxi', 'City Drive'),
  drive(
    /\b(?:ambulances?|(?:school )?bus(?:es)?|(?:(?:monster|garbage|big|dump) )?trucks?|lorr(?:y|ies)|vans?)\b/i,
    'jeep',
    'City Drive',
    true,
  ),
  drive(
    /\b(?:drift\w* cars?|cars? drift\w*|drifting|(?:sports?|fast|cool) cars?|cars? (?:game|simulator)|driving (?:game|simulator)|open world with cars)\b/i,
    'sports',
    'City Drive',
  ),
  {
    asked: /\b(?:restaurant|kitchen|cook(?:s|ing)?|bak(?:e|es|ing)|bakery|chefs?)\b/i,
    recipe: 'biome_kitchen',
    more: ['coin', 'score_hud', 'win_lose', 'sound_kit'],
    title: 'Kitchen Hunt',
    about: 'I cannot cook yet, but here is a kitchen: find all 8 cookies before the time is up.',
    lines: `var kitchen := preload("res://biome_kitchen.gd").new()
level.add_child(kitchen)
add_child(preload("res://score_hud.gd").new())
for place in ["stove", "fridge", "sink", "counter", "island", "table1", "table2", "door"]:
	var cookie := preload("res://coin.gd").new()
	cookie.color = Color(0.78, 0.52, 0.25)
	cookie.position = kitchen.spot(place) + Vector3(0, 0.9, 0)
	level.add_child(cookie)
var game_round := preload("res://win_lose.gd").new()
game_round.goal = "coins"
game_round.goal_coins = 8
game_round.seconds = 90
add_child(game_round)
${MUSIC}`,
  },
  {
    asked: /\b(?:boats?|ships?|sail(?:s|ing)?)\b/i,
    recipe: 'boat',
    more: ['collectibles', 'sound_kit'],
    title: 'Sailing Day',
    about: 'Get into the boat with E, and find all 8 stars on the lake.',
    lines: `var boat := preload("res://boat.gd").new()
boat.position = Vector3(0, 0, -26)
level.add_child(boat)
${starsRound(0, -26, 13, 1.4)}
${MUSIC}`,
  },
  {
    asked: /\b(?:camp(?:s|ing)?|tents?|campfire)\b/i,
    recipe: 'biome_forest',
    more: ['collectibles', 'sound_kit'],
    title: 'Camp in the Woods',
    about: 'Find the camp with its tents and its fire, and all 8 stars among the trees.',
    lines: `level.add_child(preload("res://biome_forest.gd").new())
${starsRound(0, -14, 15)}
${MUSIC}`,
  },
  {
    asked: /\b(?:disco|danc(?:e|ing) (?:game|party|club)|party|hang ?out)\b/i,
    recipe: 'hangout_hub',
    title: 'Party Plaza',
    about: 'Dance on the stage, sit down with friends, and follow the trail of stars.',
    lines: 'level.add_child(preload("res://hangout_hub.gd").new())',
  },
];

/** Nobody races in the streets. */
const RACE = /\brac(?:e|es|ing)\b/i;

/** A longer wish tells more than where it plays. */
const LONGEST = 120;

/** The place that a wish is about; none when this builder can make who and what is named. */
export function askedPlace(wish: string): WholeGame | undefined {
  const place = PLACES.find(
    ({ asked, aside }) => asked.test(wish) && isOnlyAbout(asked, wish, aside) && !RACE.test(wish),
  );
  return place &&
    wish.length < LONGEST &&
    (place.isFirst || (!isUnderstood(wish) && !nearVersion(wish)))
    ? place
    : undefined;
}
