import { toEngine } from '../../../common/settings';
import { GODOT_NOTES } from './godot-notes';
import type { Note } from './note';
import { ROBLOX_NOTES } from './roblox-notes';

export const MAX_NOTES = 2;
export const MAX_CHARS = 1500;
export const HEADER =
  '[Reference notes for this request (Vellumo knowledge pack). Follow them; they are correct for this engine.]';

/** Stands below the notes about recipes: none of them orders what the game has already. */
export const KITS =
  'When the request asks for such a thing and the game has none yet, you MUST use these tested kits (ONE get_recipe, install=true) instead of writing them.';

/** Their order decides between notes that match equally well. */
export const NOTES: readonly Note[] = [...ROBLOX_NOTES, ...GODOT_NOTES];

/** The tool that most notes are about. */
const RECIPES = 'get_recipe';
/** Tools that other notes name in passing. */
const NAMED_TOOLS = [RECIPES, 'run_game'];

export interface PickedNotes {
  /** Goes to the end of the user turn; empty when nothing fits the request. */
  text: string;
  ids: string[];
}

/** How well a note fits a request: above all the number of different keywords found in it. */
export function score(note: Note, text: string): number {
  const matches = text.toLowerCase().match(note.keys);
  if (!matches) return 0;
  // Counted in tenths, so that equal scores are equal numbers.
  return (10 * (new Set(matches).size + (note.boost ?? 0)) + matches.length) / 10;
}

export interface Around {
  toolNames?: readonly string[];
  /** The game is a 2D one. */
  flat?: boolean;
}

/** The notes for one request, without those that the conversation already holds or that do not fit the game. */
export function pick(
  engine: string,
  text: string,
  sentIds: readonly string[] = [],
  { toolNames = NAMED_TOOLS, flat = false }: Around = {},
): PickedNotes {
  const side = toEngine(engine);
  const missing = NAMED_TOOLS.filter((name) => !toolNames.includes(name));
  const misleads = (words: string) =>
    missing.some((name) => words.includes(name)) || (flat && /3D\b/.test(words));
  const candidates = NOTES.filter((note) => note.engine === side && !sentIds.includes(note.id))
    .filter((note) => !misleads(note.title) && (note.flat || !flat))
    .map((note) => ({ note, score: score(note, text) }))
    .filter((candidate) => candidate.score > 0)
    .sort((a, b) => b.score - a.score);

  const ids: string[] = [];
  const lines: string[] = [];
  for (const { note } of candidates) {
    if (ids.length === MAX_NOTES) break;
    const sentences = note.text.split(/(?<=\.) /).filter((sentence) => !misleads(sentence));
    const line = `- ${note.title}: ${sentences.join(' ')}`;
    if (blockOf([...lines, line]).length > MAX_CHARS) continue;
    ids.push(note.id);
    lines.push(line);
  }
  return { text: ids.length > 0 ? blockOf(lines) : '', ids };
}

function blockOf(lines: string[]): string {
  const hasKits = lines.some((line) => line.includes(`(${RECIPES})`));
  return [HEADER, ...lines, ...(hasKits ? [KITS] : [])].join('\n');
}
