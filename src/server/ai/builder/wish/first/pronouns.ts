import { isFoe } from '../../words/noun';
import type { Idea, Named, Relation } from './idea';
import { isName, nounIsKnown } from './name-words';

/** Words between somebody and what he does. */
const MODAL = /^(?:must|can|will|has|have|had|to|wants?|tries|try|always|then|comes|goes|and)$/;

/**
 * Reads "him", "her", "them" or "it": whoever is meant gets what is done to them. False when it is none of
 * these, or says nothing of anybody.
 */
export function readPronoun(
  words: string[],
  at: number,
  relation: Relation,
  isMe: boolean,
  idea: Idea,
): boolean {
  const word = words[at]!;
  if (!/^(?:them|him|her|it)$/.test(word) || isBeforeName(words, at)) return false;
  const isFought = relation === 'fight' || relation === 'flee';
  const isDone = /^@FIND_/.test(words[at - 1] ?? '');
  const isFound = isDone || (words[at - 1] === '@FIND' && word !== 'it');
  const isNumber = ({ isOne }: Named) => isOne === (word !== 'them');
  // "the elves lost the presents, find them": what is gone is meant, and not who lost it.
  if (isFound && !isDone && idea.named.some((each) => each.relation === 'find' && isNumber(each)))
    return true;
  const all = idea.named.filter((each) => each.creature && isNumber(each));
  const doer = isMe ? undefined : doerBefore(words, at, idea);
  if (doer) {
    const [meant, ...others] = all.filter((each) => each !== doer);
    if (!meant) return false;
    const isClear = others.length === 0 && (isFound || isFought);
    // "the raccoon steals, and the ghosts and I hit him": one could be any of them.
    if (!isClear) idea.missed.push(word);
    // "the mouse king has a castle, and cats attack it"
    else if (isFought && !isFoe(meant)) doer.hunts = true;
    else meant.relation = relation;
    return true;
  }
  if (!isFought && !(isFound && isMe)) return false;
  // "aliens take the cows, stop them"
  const meant = (relation === 'fight' && all.findLast((each) => each.isSubject)) || all.at(-1);
  if (meant) meant.relation = relation;
  return meant !== undefined;
}

/** "the princess must save him": the princess. */
function doerBefore(words: string[], at: number, { named }: Idea): Named | undefined {
  const last = named.at(-1);
  let before = at - 2;
  while (MODAL.test(words[before] ?? '')) before--;
  const isDone = /^@F|[^s]s$/.test(words[at - 1] ?? '');
  const isNext = last?.creature && last.word.split(' ').at(-1) === words[before];
  return isDone && isNext && !last.relation ? last : undefined;
}

/** "her crown" is not her. */
function isBeforeName(words: string[], at: number): boolean {
  const next = words[at + 1] ?? '';
  return isName(next) || nounIsKnown(next);
}
