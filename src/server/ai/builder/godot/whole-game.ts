import { call, NothingChanged, type Work } from '../work';
import { installCalls, nameCalls, sceneCalls, writeCalls } from './project';
import { askedPlace } from './ready-places';

export interface WholeGame {
  asked: RegExp;
  recipe: string;
  title: string;
  about: string;
  /** Somebody or something that is in it, beside what it is called. */
  has?: RegExp;
  /** Lines of GDScript that set its options. */
  options?: string;
  /** What else it is made of, and the lines that put it together in `level`. */
  more?: string[];
  lines?: string;
}

/** Games that the application has ready as recipes, what children call them, and what one does there. */
const GAMES: WholeGame[] = [
  {
    asked:
      /\b(?:minecraft|block ?world|blocks? (?:game|building)|voxels?|mining(?: game)?|dig(?:ging)? (?:down|an? (?:\w+ )?hole|holes)|island survival|surviv\w+ on an? (?:\w+ )?island)\b|\bbuild (?:an?|my|your|our) (?:own )?(?:city|town|village|house|home|castle|world)\b|\bmake my own (?:city|town|house|world)\b/i,
    recipe: 'block_world',
    title: 'Block World',
    about: 'Dig, collect and build on an island of your own.',
    has: /^(?:stone|rock|brick|lamp|leaf|leave)s?$/,
  },
  {
    asked: /\btower defen[cs]e\b|\bbuild (?:a |some )?towers?\b.*\bdefend\b/i,
    recipe: 'tower_defense',
    title: 'Tower Defense',
    about: 'Build towers beside the path and stop them all.',
  },
  {
    asked: /\btycoon\b|\b(?:get|become) (?:super |really )?rich\b/i,
    recipe: 'tycoon_game',
    title: 'My Tycoon',
    about: 'Claim your plot, earn coins and build it up.',
    has: /^(?:coin|money|gold|trophy)s?$/,
  },
  {
    asked: /\bpet sim\w*|\bhatch\w* (?:pets|eggs)\b/i,
    recipe: 'pet_sim',
    title: 'Pet World',
    about: 'Dig for coins and hatch your pets.',
    has: /^(?:egg|coin|animal|dog|puppy|cat|kitten|bunny|bunnie|rabbit|chick|slime|dragon)s?$/,
  },
  {
    asked: /\bbattle royale?\b|\bfortnite\b/i,
    recipe: 'battle_royale',
    title: 'Battle Royale',
    about: 'Be the last one in the ring.',
  },
  {
    asked: /\bhide (?:and|n|&) ?seek\b|^(?:a )?hiding game$|\bprop hunt\b/i,
    recipe: 'hide_seek',
    title: 'Hide and Seek',
    about: 'Hide in one of the rooms, and do not get found.',
    options: 'game.mode = "hide"',
  },
  {
    asked: /\bimpost[eo]rs?\b|\bamong us\b/i,
    recipe: 'hide_seek',
    title: 'Who Is the Imposter?',
    about: 'Do your tasks and find the imposter.',
  },
  {
    asked: /\bfreeze tag\b/i,
    recipe: 'tag_game',
    title: 'Freeze Tag',
    about: 'Run, and free your friends from the ice.',
    options: 'game.mode = "freeze"',
  },
  {
    asked: /\b(?:tag game|game of tag|play tag|tag with)\b|^(?!laser)(?:\w+ )?tag$/i,
    recipe: 'tag_game',
    title: 'Tag',
    about: 'Run, and do not get tagged.',
  },
];

/** The ready game that a wish asks for; whether the application has it is another matter. */
export function askedGame(wish: string): WholeGame | undefined {
  return GAMES.find(({ asked }) => asked.test(wish));
}

/** The same, if `offered`, the text of the recipe tool, names it. */
export function wholeGame(wish: string, offered: string): WholeGame | null {
  const game = askedGame(wish) ?? askedPlace(wish);
  return game && new RegExp(`\\b${game.recipe}\\b`).test(offered) ? game : null;
}

/** Takes a ready game into an empty 3D project. */
export function* placeWholeGame(game: WholeGame, scene: string, project: string): Work {
  const { recipe, title, about, more = [], lines } = game;
  const [told = ''] = yield {
    say: `I know that one! I bring “${title}” into your project.`,
    calls: installCalls([recipe, ...more]),
  };
  const file = /res:\/\/([\w/]+\.gd)/.exec(told)?.[1];
  if (!file)
    throw new NothingChanged(`I could not bring it into your project: ${told.slice(0, 200)}`);
  const script = lines ? scriptOf(lines) : scriptFor(file, game);
  const [...results] = yield {
    say: 'Now I put it into the world and test it.',
    calls: [
      ...writeCalls({ 'game.gd': script }),
      ...sceneCalls(scene, '3d'),
      ...nameCalls(title, project),
      call('check_project'),
    ],
  };
  const problem = results.at(-1)!.startsWith('check_project: problems');
  const end = problem ? 'But Godot finds a mistake in it.' : 'Press Play to try it.';
  return `“${title}” is ready! ${about} ${end}\nMemory: ${title}, made from the recipe ${recipe} | style: - | decided: -`;
}

function scriptFor(file: string, { options }: WholeGame): string {
  return `extends Node3D
# The whole game is made by ${file}; its options stand at the top there.


func _ready() -> void:
	var game := preload("res://${file}").new()
${options ? `\t${options}\n` : ''}	get_parent().add_child.call_deferred(game)
`;
}

function scriptOf(lines: string): string {
  return `extends Node3D
# Puts the game together. Each piece tells at the top of its file what can be changed.


func _ready() -> void:
	# The level is still busy with its own start.
	_build.call_deferred(get_parent())


func _build(level: Node3D) -> void:
${lines.replace(/^(?=.)/gm, '\t')}
`;
}
