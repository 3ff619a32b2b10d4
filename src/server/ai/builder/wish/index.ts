import { isDeepStrictEqual } from 'node:util';
import { type Engine, isFollowed } from '../follows';
import { IDEAS, WANTS_IDEA } from '../ideas';
import { DEFAULTS, type Settings } from '../settings';
import { goalOf } from '../talk';
import { type Clause, clausesOf, type Mention } from '../words/mentions';
import { isOtherGame, wantsAnyGame } from '../words/other-games';
import { amounts } from './amounts';
import { cast, swaps, unknownHero, unknowns } from './cast';
import { clothes, friends } from './company';
import { another } from './groups';
import { kindOf } from './kind';
import { colors, extras, feelings } from './looks';
import { madePicture } from './made-picture';
import { places } from './places';
import { qualities } from './qualities';
import { subjectIn } from './roles';
import { titleFor, titleIn } from './title';
import { varied } from './variety';

export { kindOf } from './kind';
export { titleIn } from './title';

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
  /** Whom a new game is about. */
  subject?: Mention;
}

/** What a rule did: the setting that it changed, and a sentence for the player. */
export interface Told {
  about: keyof Settings;
  text: string;
}

const RULES: ((clause: Clause, rule: Rule) => Told[])[] = [
  places,
  cast,
  another,
  clothes,
  friends,
  unknowns,
  colors,
  amounts,
  qualities,
  feelings,
  extras,
];

/** Whether it says anything that this builder can make a game of. */
export function isUnderstood(text: string): boolean {
  if (isOtherGame(text)) return false;
  if (wantsAnyGame(text) || kindOf(text) || unknownHero(text)) return true;
  return apply({ KIND: 'collect', TITLE: '', ...DEFAULTS.collect }, text, true).told.length > 0;
}

/** A new game after the player's words. */
export function newGame(text: string, engine: Engine = '3d'): Settings {
  const KIND = kindOf(text) ?? 'collect';
  const start = { KIND, TITLE: '', ...DEFAULTS[KIND] };
  if (!isFollowed(engine, KIND, 'ENEMIES')) start.ENEMIES = [];
  const { settings, decided } = apply(start, text, true, engine);
  if (!decided.has('HERO')) settings.HERO = unknownHero(text) ?? settings.HERO;
  return varied({ ...settings, TITLE: titleIn(text) ?? titleFor(settings) }, decided);
}

const ABOUT_THIS = /\b(?:make|turn|change) (?:it|this|the game)\b/i;

/** "a game where …" is another one, "make it a game with more stars" is not. */
export function asksForNewGame(text: string): boolean {
  return (
    !ABOUT_THIS.test(text) && /\bgame (?:where|with|about|in which)\b|\bnew game\b/i.test(text)
  );
}

/** The same game, changed as the player's words ask. What the engine cannot show is not changed. */
export function changeGame(settings: Settings, text: string, engine: Engine = '3d'): Changed {
  if (asksForNewGame(text)) {
    if (!isUnderstood(text)) return { settings, said: [] };
    const other = newGame(text, engine);
    return { settings: other, said: [`This is a new game: ${other.TITLE}.`] };
  }
  if (WANTS_IDEA.test(text)) {
    // Each idea changes these numbers, so that the next one is another.
    const from = settings.LENGTH + settings.ITEMS.length + settings.ENEMIES.length;
    const all = IDEAS[settings.KIND];
    const ideas = all.map((_, i) => changeGame(settings, all[(from + i) % all.length]!, engine));
    return (
      ideas.find((idea) => !isDeepStrictEqual(idea.settings, settings)) ?? { settings, said: [] }
    );
  }
  const kind = ABOUT_THIS.test(text) ? kindOf(text) : null;
  const { HERO, HERO_SPEED, HERO_SIZE, WEARS, FRIEND, ITEMS } = settings;
  const { WORLD, SKY, GROUND, WEATHER, DANGER } = settings;
  const hero = { HERO, HERO_SPEED, HERO_SIZE, WEARS, FRIEND };
  const kept = { ...hero, ITEMS, WORLD, SKY, GROUND, WEATHER, DANGER };
  const other = kind !== null && kind !== settings.KIND;
  const start = other ? { ...DEFAULTS[kind], ...kept, KIND: kind, TITLE: '' } : settings;
  // Whoever chased the hero is whom one zaps.
  const [foe] = settings.ENEMIES;
  if (kind === 'shoot' && other && foe)
    start.ENEMIES = [{ ...foe, count: start.ENEMIES[0]!.count }];

  const changed = apply(start, text, false, engine);
  const title = titleIn(text) ?? (other ? titleFor(changed.settings) : settings.TITLE);
  const said = [...new Set(changed.told.map((told) => told.text))];
  if (other) said.push(goalOf(changed.settings));
  if (title !== settings.TITLE) said.push(`The game is called ${title} now.`);
  return { settings: { ...changed.settings, TITLE: title }, said };
}

function apply(before: Settings, wish: string, fresh: boolean, engine: Engine = '3d') {
  const picture = madePicture(wish, fresh);
  const clauses = clausesOf(picture.text);
  const subject = subjectIn(clauses);
  const rule: Rule = { settings: { ...before }, decided: new Set(), fresh, subject };
  const told = clauses.flatMap((clause) => {
    const swapped = swaps(clause, rule);
    return swapped.length > 0 ? swapped : RULES.flatMap((follow) => follow(clause, rule));
  });
  if (picture.path) {
    rule.settings.PICTURE = picture.path;
    told.push({ about: 'PICTURE', text: 'Your picture stands at the start now.' });
  }
  const shows = (name: keyof Settings) => isFollowed(engine, before.KIND, name);
  const names = Object.keys(before) as (keyof Settings)[];
  const settings = Object.fromEntries(
    names.map((name) => [name, (shows(name) ? rule.settings : before)[name]]),
  ) as unknown as Settings;
  return { ...rule, settings, told: told.filter(({ about }) => shows(about)) };
}
