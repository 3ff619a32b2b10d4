import { toEngine } from '../../../common/settings';
import { GODOT_NOTES } from './godot-notes';
import type { Note } from './note';
import { ROBLOX_NOTES } from './roblox-notes';

export const MAX_NOTES = 2;
export const MAX_CHARS = 1500;
export const HEADER =
  '[Reference notes for this request (Vellumo knowledge pack). Follow them; they are correct for this engine.]';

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

  const block = [HEADER];
  const ids: string[] = [];
  let size = HEADER.length;
  for (const { note } of candidates) {
    const sentences = note.text.split(/(?<=\.) /).filter((sentence) => !misleads(sentence));
    const line = `- ${note.title}: ${sentences.join(' ')}`;
    if (ids.length === MAX_NOTES || size + line.length + 1 > MAX_CHARS) continue;
    block.push(line);
    ids.push(note.id);
    size += line.length + 1;
  }
  return ids.length > 0 ? { text: block.join('\n'), ids } : { text: '', ids };
}
