import { MOODS } from '../../words/noun';

export const ACTS =
  /^(?:(?:that|who|which|can|must|and) )*(?:@FIND|@FIGHT|@FLEE|@OVER|jump|hop|climb|leap|race|racing|walks|runs|flies|talks)/;

/** "a cupcake that runs away", "a pizza with legs runs away from me": it is somebody. */
const TOLD =
  /^(?:that|who|which) (?!is\b|are\b|i\b|you\b|we\b)|^(?:@WITH (?:an? )?[a-z]+ )?(?:@FLEE [a-z]|@FIND (?!games?\b)[a-z]|(?:goes|runs|walks|wants|lives|dreams|flies|jumps|hops)\b)|^@WITH (?:an? )?[a-z]+ (?:jumping|running|racing|flying|walking)\b/;

const SUBJECT =
  /^(?:(?:can|must|will|always|keeps?) )*(?:@(?:FIND|FIGHT|FLEE)\b|(?:throws?|drops?|bakes?|cooks?|sells?|hides?|wakes?|comes?|lives?|runs? away|escapes?)\b)/;

/** Something is said of whoever stands before: "robots shooting", "the cat is dangerous", "bees angry". */
const BUSY = new RegExp(
  `^(?:who|that (?:can|must)|(?:is|are)(?! \\d)|[a-z]+ing|runs?|wants?|needs?|tries|try|comes?|wakes?|${Object.keys(MOODS).join('|')}) `,
);

/** What the words behind a name say of whoever has it. */
export interface Told {
  /** "a bunny hops" */
  acts: boolean;
  /** "a cupcake that runs away" */
  isTold: boolean;
  /** "the ghosts steal", and not "a ghost that steals" */
  isSubject: boolean;
  /** "robots shooting", "a friend who is lost" */
  isBusy: boolean;
  /** "a zombie game" has more than one. */
  isGame: boolean;
}

export function toldOf(behind: string): Told {
  return {
    acts: ACTS.test(behind),
    isTold: TOLD.test(behind),
    isSubject: SUBJECT.test(behind),
    isBusy: BUSY.test(`${behind} `),
    isGame: /^games?\b/.test(behind),
  };
}
