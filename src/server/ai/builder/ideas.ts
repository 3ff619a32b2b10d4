import lists from './ideas.json';
import type { Kind } from './settings';

/** Changes that suit each kind of game. */
export const IDEAS: Record<Kind, string[]> = lists.changes;

/** The same for a game that somebody else made: whoever names one tries it there first. */
export const IDEAS_FOR_OTHERS = lists.others;

/** "make it better", "more fun": the player leaves it to the builder. */
export const WANTS_IDEA =
  /^(?:please |can you )?(?:make (?:it|this|the (?:game|race|level)|everything) (?:look |be )?|(?:it|the game) (?:should be|needs to be) |)(?:more |way |much |a lot |even )*(?:better|fun|funnier|cooler|cool|awesome|good|nice|nicer|pretty|prettier|beautiful|amazing|epic|interesting|exciting|boring)(?: for (?:me|us|my \w+))?\W*$|(?<!\b(?:when|if|until) )\b(?:it|this|game|maze|level|race|park|track|parkour)(?:['’]?s| isn?t?| looks?|['’]?s getting| is getting| gets) (?:so |too |very |really |a bit )*(?:(?<!isnt.*)(?:boring|empty|plain)|(?<=isnt.*)fun)\b|^i am (?:so |very )?bored\b|\balways the same\b|\b(?:nothing|(?:not|arent|isnt) enough(?: things| stuff)?) to do\b(?! with\b)|^there is nothing (?:here|there)$|^(?:(?:can|could) you |i want |give me )?(?:add |change |do |make )?(?:something|anything|(?:more )?(?:stuff|things))(?: (?:new|cool|fun|funny|silly|crazy|else|surprising|random|special|to do))(?:,? (?:but|and) .*)?$|^(?:i want |it needs |there should be )?more (?:to do|action)$|^(?:surprise me|add a surprise)$|^(?:add|change) (?:something|anything|(?:more )?(?:stuff|things))$/i;

/** For whoever wants "something funny". */
export const FUNNY = lists.funny;

/** New games for whoever has no idea. */
export const SURPRISES = lists.games;

/** In these two can play against each other. */
export const DUELS = lists.duels;
