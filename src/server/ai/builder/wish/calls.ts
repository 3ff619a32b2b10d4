import { hasBadWord } from '../../../safety/bad-words';
import calls from '../words/calls.json';
import { wordList } from '../words/word-list';

const CALLS = wordList<string>(calls);
/** What stands before it: "it needs to go …", "can the dog …", "he should say …". */
const LEAD =
  /^(?:(?:please|can|could|you|i|want|needs?|has|have|it|he|she|him|her|me|makes?|let|should|must|to|go|goes|say|shout|do|an?|(?:the|my) \w+) )+/;

/** What the hero is to call out, when a wish asks for nothing else. */
export function callIn(wish: string): string | null {
  const text = wish.toLowerCase().replace(/[^\w' ]+/g, '');
  const [, told = text, words = ''] = /^(.*?\b(?:say|shout) )(.{1,30})$/.exec(text) ?? [];
  const [lead = ''] = LEAD.exec(told) ?? [];
  const call = told.slice(lead.length).replace(/ (?:sounds?|noises?|when .*)$/, '');
  const said = CALLS[call] ?? (call ? '' : words);
  return said && !hasBadWord(said) ? `${said[0]!.toUpperCase()}${said.slice(1)}!` : null;
}
