export { type PickedNotes, pick } from './pick';
