/*
 * Turns a game's files and memory into a prompt that asks for the same game in Roblox. The facts
 * are read out of the texts with patterns, not by running or parsing them, and each list is cut to
 * a fixed number. The prompt is then put together line by line, and what is empty gets no line. A
 * game with a settings file is told by its settings in place of those facts.
 */
import { clip, cut } from '../../common/cut';
import { SETTINGS_FILE, settingsLine } from '../../common/games/game-settings';
import { isRecord } from '../../common/record';

/**
 * In characters, with the closing ellipsis. A prompt with settings may be longer.
 */
export const PROMPT_MAX = 1900;

interface GameForRoblox {
  name?: string;
  summary?: string;
  memory?: { summary?: unknown; style?: unknown; decisions?: unknown } | null;
  files: Record<string, string>;
  /** Where it was made. */
  from?: 'phone' | 'Godot';
}

/** What a game's own files tell of how it plays. */
export function gameFacts(files: Record<string, string>) {
  // File names without folder and ending: `levels/main.tscn` gives `main`. Without a slash,
  // lastIndexOf gives -1, so the name starts at 0.
  const named = (ending: string) =>
    Object.keys(files)
      .filter((path) => path.endsWith(ending))
      .map((path) => path.slice(path.lastIndexOf('/') + 1, -ending.length));
  // Sorted, so that the order of the files does not decide which names come within the limits
  // below.
  const scripts = Object.keys(files)
    .filter((path) => path.endsWith('.gd'))
    .sort();
  // A pattern needs the `g` flag, or matchAll raises, and its first group must hold the name.
  // Doubles go after the cleaning and before the cut: `ui_accept` and `accept` count as one.
  const found = (pattern: RegExp, most: number, clean = (name: string) => name) => {
    const names = scripts.flatMap((path) =>
      [...files[path]!.matchAll(pattern)].map((match) => clean(match[1]!)),
    );
    return [...new Set(names)].slice(0, most);
  };
  return {
    scripts: scripts.map((path) => path.slice(path.lastIndexOf('/') + 1, -3)),
    scenes: named('.tscn'),
    actions: found(/\bfunc\s+([A-Za-z]\w*)/g, 24, (name) => name.replaceAll('_', ' ')),
    inputs: found(/\bis_action_(?:just_)?pressed\(\s*"([^"]+)"/g, 10, (name) =>
      name.replace(/^ui_/, ''),
    ),
    groups: found(/\badd_to_group\(\s*"([^"]+)"/g, 12),
    is3d: Object.values(files).some((text) => /\b(?:CharacterBody3D|Node3D|Camera3D)\b/.test(text)),
  };
}

/** Asks for the same game in Roblox. The player reads it, and only then builds. */
export function robloxPrompt({ name, summary, memory, files, from = 'phone' }: GameForRoblox) {
  const { scripts, scenes, actions, inputs, groups, is3d } = gameFacts(files);
  const about = clip(memory?.summary, 300) || clip(summary, 300);
  const style = lines(memory?.style, 5);
  const decisions = lines(memory?.decisions, 6);
  // A script named like a scene is told once: scenes `main` with scripts `main` and `player` give
  // "main, player".
  const parts = [...scenes, ...scripts.filter((script) => !scenes.includes(script))];
  const more = [
    clip(parts.join(', '), 260),
    actions.length > 0 && `it can ${clip(actions.join(', '), 300)}`,
    groups.length > 0 && `things: ${clip(groups.join(', '), 160)}`,
    inputs.length > 0 && `controls: ${inputs.join(', ')}`,
  ].filter((part) => part !== false);
  // All games of the small builder have the same scripts: what one of them is stands in its settings.
  const settings = settingsLine(files[SETTINGS_FILE]);

  const text = [
    `Make a Roblox version of my ${from} game "${clip(name, 80) || 'My game'}".`,
    Object.hasOwn(files, 'hangout_hub.gd') &&
      'Its music player and the doors to outside arcade games exist only in Godot: leave that player and those links out, keep the arcade cabinets as decoration and the lounge, and do not imitate outside streaming.',
    about && `What it is: ${about}`,
    style && `Style: ${style}`,
    decisions && `Decided on the phone: ${decisions}`,
    settings || `From the phone game (${is3d ? '3D' : '2D'}): parts ${more.join('; ')}.`,
    `Rebuild the same gameplay the Roblox way (${is3d ? '' : 'turn the 2D game into a 3D Roblox game, '}Roblox controls, server scripts for scoring and winning, a leaderboard if it has a score). Keep the same name, goal and feel.`,
  ]
    .filter(Boolean)
    .join('\n');
  // Of settings that were cut off nothing can be read.
  return !settings && text.length > PROMPT_MAX ? `${cut(text, PROMPT_MAX - 1)}…` : text;
}

/**
 * Joins the first entries of a list, each a plain text or a record with `text` or `name`. Empty
 * ones go before the cut and so take up no place. What is not a list gives an empty text, and with
 * it no line in the prompt.
 */
function lines(value: unknown, most: number): string {
  return (Array.isArray(value) ? value : [])
    .map((line) => clip(isRecord(line) ? (line.text ?? line.name) : line, 80))
    .filter((line) => line !== '')
    .slice(0, most)
    .join('; ');
}
