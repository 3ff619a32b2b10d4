/*
 * Turns settings into GDScript constants, one `const NAME := value` for each, and edits such a
 * text later without writing it anew. `writeSettings` builds the whole file in commented groups,
 * while `changedSettings` starts from the existing text and replaces or appends single settings.
 * Both take their lines from `writtenLine`, so a value is spelled the same way in a new file and
 * in an edited one.
 */
import { readSettings, settingLine } from '../../../../common/games/game-settings';
import { type Kind, MEANING, type Settings } from '../settings';

/** What `PAINT` and `LENGTH` are in such a game. */
function meanings(kind: Kind): [paint: string, length: string] {
  const { paint, length } = MEANING[kind];
  return [`The colour of ${paint}`, `How many ${length}`];
}

/** The lines of a game's `settings.gd`, each with what it means to whoever reads the file. */
export function writeSettings(settings: Settings): string {
  const [paint, length] = meanings(settings.KIND);
  const part = (about: string, names: string) => {
    // The cast skips the type check: a misspelt name would end up in the file as `undefined`.
    const lines = names.split(' ').map((name) => writtenLine(settings, name as keyof Settings));
    // The empty last entry puts a blank line between groups and a line break at the end of the
    // file.
    return [`# ${about}`, ...lines, ''].join('\n');
  };
  return [
    'extends RefCounted',
    '# Everything that makes this game yours. Change a number or a colour, save, and press Play.',
    '',
    part('What it is', 'KIND TITLE'),
    part(
      'Who you are, and in "ride" what you drive. 1.0 is the usual speed, jump and size',
      'HERO HERO_SPEED HERO_JUMP HERO_SIZE WEARS HEARTS',
    ),
    part('Whether you grow with all that you eat', 'GROWS'),
    part('Who goes along with you, and how many of each', 'FRIENDS'),
    part('What there is to collect, and how many of each', 'ITEMS'),
    part(
      'Who is in your way, how many of each, and how fast. Whoever is "last" comes when all else is done',
      'ENEMIES ENEMY_SPEED',
    ),
    part('The place. WEATHER can be "none", "snow" or "rain"', 'WORLD SKY GROUND DANGER WEATHER'),
    part(
      'What else stands there: "house", "castle", "pool", "tent", "rainbow", "clouds", "trampoline", "igloo", "fountain", "slide", "campfire", "bridge"',
      'BUILT',
    ),
    part('What you fight with. Colour, reach, size, pace and count can be others', 'WEAPON'),
    part('Ready scripts that play along, such as a map: take one out and it is gone', 'PIECES'),
    part('How far away you look on from: 1.5 shows more, 0.7 is closer', 'VIEW'),
    part('Trees and the like that stand around: 0 for none, 2.0 for twice as many', 'TREES'),
    part('The colour of their leaves', 'LEAVES'),
    part('A picture of yours that stands at the start: "res://" and then its name', 'PICTURE'),
    part(paint, 'PAINT'),
    part(length, 'LENGTH'),
    part('What you call out now and then', 'SAYS'),
    part('What stands there when you have won', 'PRAISE'),
    part('How wide the platforms, the road, the goal or the hoop are; 1.0 is usual', 'ROOM'),
    part('What one does with a ball: "goal", "keeper", "hoop" or "pins"', 'TARGET'),
    part('What one learns: each task with the right answer, and then wrong ones', 'LEARN'),
    part('What you climb: "tower", "mountain", "tree", "beanstalk", or "" for nothing', 'CLIMB'),
    part('The time limit; 0 means as long as you like', 'SECONDS'),
    part('Music while you play', 'MUSIC'),
  ].join('\n');
}

/** The file with the settings that are others now. What somebody wrote in another way stays, as long as no wish changes it. */
export function changedSettings(text: string, before: Settings, settings: Settings): string {
  const found = readSettings(text);
  const isSame = (name: keyof Settings, old: unknown) =>
    JSON.stringify(old) === JSON.stringify(settings[name]);
  const meant = meanings(settings.KIND);
  // When the kind changes, the remarks above PAINT and LENGTH have to change too. If somebody
  // reworded one, nothing matches and it stays.
  const start = meanings(before.KIND).reduce(
    (file, about, i) => file.replace(`# ${about}`, `# ${meant[i]}`),
    text,
  );
  return (Object.keys(settings) as (keyof Settings)[]).reduce((file, name) => {
    const [line] = text.match(settingLine(name)) ?? [];
    // A setting missing from `found` is compared with `before` instead, so a line that could not
    // be read stays until a wish changes that setting. The comparison is by JSON text, so the
    // order of keys counts. Without a line there is nothing to keep, and the setting is written
    // even if its value is the same.
    if (line && isSame(name, name in found ? found[name] : before[name])) return file;
    const next = writtenLine(settings, name);
    // Keeps a remark at the end of the line, such as ` # mine`. A `#` inside a string does not
    // count, because a quote still follows it.
    const comment = /\s*#[^"#\n]*$/.exec(line ?? '')?.[0] ?? '';
    // The replacement is a function so that a `$` in a title or a remark is taken literally.
    // Missing settings go to the end, one after the other.
    return line ? file.replace(line, () => next + comment) : `${file.trimEnd()}\n${next}\n`;
  }, start);
}

function writtenLine(settings: Settings, name: keyof Settings): string {
  return `const ${name} := ${gdscript(name, settings[name])}`;
}

function gdscript(name: string, value: unknown): string {
  if (name === 'SKY' || name === 'GROUND' || name === 'PAINT' || name === 'LEAVES')
    return `Color("${value}")`;
  // GDScript infers the type from the literal after `:=`, so a plain `1` would make the constant
  // an int. HERO_SPEED 1 becomes `1.0`, 1.5 passes through unchanged, and counts such as HEARTS
  // stay whole.
  if (
    typeof value === 'number' &&
    /SPEED|JUMP|SIZE|TREES|VIEW|ROOM/.test(name) &&
    Number.isInteger(value)
  ) {
    return `${value}.0`;
  }
  // JSON's strings, numbers, lists and objects are also valid GDScript literals.
  return JSON.stringify(value);
}
