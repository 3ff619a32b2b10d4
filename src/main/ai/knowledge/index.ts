export type { Note } from './note';
export type { PickedNotes } from './pick';
export { HEADER, MAX_CHARS, MAX_NOTES, NOTES, pick, score } from './pick';
