import { isFoe, nounIn } from '../../words/noun';
import { type Game, isScript, type Setting } from './sources';

// Whose number one is, by the names that its maker gave it and its script.

/** A word for it must be in a number's name, and none of another matter. */
interface Quality {
  core: RegExp;
  besides: RegExp;
}

export const SPEED: Quality = {
  core: /^(?:speed|velocity|vel|acceleration|accel|thrust|engine)$/,
  besides:
    /^(?:max|min|top|base|default|original|initial|start|normal|current|move|moving|movement|walk|walking|run|running|sprint|patrol|chase|fast|slow|forward|horizontal|scroll|ground|floor|air|force|power|value|player|hero|character)$/,
};
export const JUMP: Quality = {
  core: /^(?:jump|flap|hop)$/,
  besides:
    /^(?:max|min|default|normal|double|second|high|speed|velocity|force|strength|impulse|power|height|acceleration|player)$/,
};

const READS_KEYS =
  /\bInput\.(?:is_(?:action|key|physical_key)_(?:just_)?pressed|get_(?:axis|vector|action_strength))\b|^func _(?:unhandled_)?(?:key_)?input\b/m;
const PLAYER = /^(?:players?|hero)$/;
const FOE = /^(?:enem(?:ys?|ies)|mobs?|monsters?|foes?|creeps?|aliens?|boss)$/;
const VIEW = /^(?:camera|cam|view|hud|ui|gui|menu)$/;
/** Their scripts may be called after somebody, too, and say nothing of how that one moves. */
const NOBODY =
  /^(?:bullets?|projectiles?|shots?|lasers?|arrows?|spawn|spawner|manager|counter|label|bar|hitbox|hurtbox|platforms?)$/;

/** The one whom the keys move. */
export function ofPlayer(game: Game, quality: Quality): Setting[] {
  const all = settingsOf(
    game,
    quality,
    (script) =>
      isSomebody(script) && !isFoes(game, script) && READS_KEYS.test(game.sources.get(script)!),
  );
  const called = all.filter(({ script }) => wordsOf(script).some((word) => PLAYER.test(word)));
  // One called so may be left over from an earlier try, and another one runs.
  const isInScene = ({ script }: Setting) =>
    [...game.sources].some(([path, text]) => !isScript(path) && text.includes(`//${script}"`));
  if (called.length === all.length || called.some(isInScene)) return called;
  // Several that nobody calls a player may be anything.
  return new Set(all.map(({ script }) => script)).size === 1 ? all : [];
}

export function ofEnemies(game: Game, quality: Quality): Setting[] {
  return settingsOf(game, quality, (script) => isFoes(game, script));
}

/** Any other thing: its script has its name, or the number itself. */
export function ofThing(game: Game, thing: string, quality: Quality): Setting[] {
  const isIt = (word: string) => singular(word) === singular(thing);
  return game.settings.filter(
    ({ script, name }) =>
      tells(name, quality, isIt) &&
      (wordsOf(name).some(isIt) || wordsOf(fileOf(script)).some(isIt)),
  );
}

function settingsOf(game: Game, quality: Quality, isHis: (script: string) => boolean) {
  return game.settings.filter(({ script, name }) => {
    const own = wordsOf(fileOf(script));
    return tells(name, quality, (word) => own.includes(word)) && isHis(script);
  });
}

function tells(name: string, { core, besides }: Quality, isName: (word: string) => boolean) {
  const words = wordsOf(name);
  return (
    words.some((word) => core.test(word)) &&
    words.every((word) => core.test(word) || besides.test(word) || isName(word))
  );
}

function isSomebody(script: string): boolean {
  return !isView(script) && !wordsOf(fileOf(script)).some((word) => NOBODY.test(word));
}

export function isView(script: string): boolean {
  return wordsOf(fileOf(script)).some((word) => VIEW.test(word));
}

function isFoes(game: Game, script: string): boolean {
  const own = wordsOf(fileOf(script));
  if (!isSomebody(script) || own.some((word) => PLAYER.test(word))) return false;
  if (wordsOf(script).some((word) => FOE.test(word))) return true;
  const isKnown = (word: string) => {
    const noun = nounIn(word);
    return noun !== null && isFoe(noun);
  };
  // In some games one is the snake.
  return own.some(isKnown) && !READS_KEYS.test(game.sources.get(script)!);
}

/** The words of a name: "MAX_SPEED", "jumpForce" or "enemies/slime_2.gd". */
export function wordsOf(name: string): string[] {
  return name
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[^a-z]+/)
    .filter(Boolean);
}

export const singular = (word: string) => word.replace(/ies$/, 'y').replace(/(?<=[^s])s$/, '');

const fileOf = (path: string) => path.split('/').at(-1)!.replace(/\.gd$/, '');
