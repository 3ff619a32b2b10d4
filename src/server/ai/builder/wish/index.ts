import { DEFAULTS, type Settings } from '../settings';
import { clausesOf } from '../words/mentions';
import { amounts, numbers, speeds } from './amounts';
import { characters, swaps, things, unknownHero, worlds } from './cast';
import { kindOf } from './kind';
import { colors, extras, feelings } from './looks';

export { kindOf } from './kind';

export interface Changed {
  settings: Settings;
  /** What changed, each as a short sentence for the player. */
  said: string[];
}

/** One clause of a wish and the game that it changes. Each rule says what it did. */
export interface Rule {
  settings: Settings;
  /** The names of the settings that this wish has decided already. */
  decided: Set<keyof Settings>;
  /** A new game, not a change to one that is there. */
  fresh: boolean;
}

/** A new game after the player's words. */
export function newGame(text: string): Settings {
  const KIND = kindOf(text) ?? 'collect';
  const start = { KIND, TITLE: '', ...DEFAULTS[KIND] };
  const { settings, decided } = apply(start, text, true);
  if (!decided.has('HERO')) settings.HERO = unknownHero(text) ?? settings.HERO;
  return { ...settings, TITLE: titleIn(text) ?? titleFor(settings) };
}

const ABOUT_THIS = /\b(?:make|turn|change) (?:it|this|the game)\b/i;

/** "a game where …" is another one, "make it a game with more stars" is not. */
export function asksForNewGame(text: string): boolean {
  return (
    !ABOUT_THIS.test(text) && /\bgame (?:where|with|about|in which)\b|\bnew game\b/i.test(text)
  );
}

/** The same game, changed as the player's words ask. */
export function changeGame(settings: Settings, text: string): Changed {
  if (asksForNewGame(text)) {
    const other = newGame(text);
    return { settings: other, said: [`This is a new game: ${other.TITLE}.`] };
  }
  const kind = ABOUT_THIS.test(text) ? kindOf(text) : null;
  const { HERO, ITEM, WORLD, SKY, GROUND, WEATHER, DANGER, HERO_SPEED, HERO_SIZE } = settings;
  const kept = { HERO, ITEM, WORLD, SKY, GROUND, WEATHER, DANGER, HERO_SPEED, HERO_SIZE };
  const other = kind !== null && kind !== settings.KIND;
  const start = other ? { ...DEFAULTS[kind], ...kept, KIND: kind, TITLE: '' } : settings;

  const changed = apply(start, text, false);
  const title = titleIn(text) ?? (other ? titleFor(changed.settings) : settings.TITLE);
  const said = [...changed.said];
  if (title !== settings.TITLE) said.push(`The game is called ${title} now.`);
  return { settings: { ...changed.settings, TITLE: title }, said };
}

function apply(before: Settings, text: string, fresh: boolean) {
  const rule: Rule = { settings: { ...before }, decided: new Set(), fresh };
  const said = clausesOf(text).flatMap((clause) =>
    [swaps, worlds, characters, things, colors, numbers, amounts, speeds, feelings, extras].flatMap(
      (follow) => follow(clause, rule),
    ),
  );
  return { ...rule, said: [...new Set(said)] };
}

/** The name that the player gives the game. */
export function titleIn(text: string): string | null {
  const match = /\b(?:called|named|name it|call it)\s+["“']?([^"”'.,!?\n]{2,40})/i.exec(text);
  return match ? match[1]!.trim() : null;
}

function titleFor({ KIND, HERO, ENEMY, ITEM, DANGER, WORLD }: Settings): string {
  const big = (name: string) => name.replace(/(^|[\s-])\p{L}/gu, (letter) => letter.toUpperCase());
  const hero = big(HERO.name);
  return {
    jump: `${hero} Jumps over ${big(DANGER.name)}`,
    collect: `${hero} and the ${big(ITEM.plural)}`,
    race: `${hero} Kart Race`,
    shoot: `${hero} against the ${big(ENEMY.plural)}`,
    maze: `${hero} in the ${WORLD === 'meadow' ? 'Big' : big(WORLD)} Maze`,
  }[KIND];
}
