import { TAKING } from './deeds';

// What somebody or something new is there for, as it is told behind its name: "mice to catch", "bombs you must not
// touch", "a cat that needs to be saved". It decides who comes as what.

/**
 * To be found or caught, to be kept away from, to be fought, to sit on, to be thrown, to come from above, to be offered
 * to guests, or only to look on.
 */
export type Purpose = 'find' | 'flee' | 'fight' | 'ride' | 'throw' | 'fall' | 'serve' | 'watch';

const FIND = `${TAKING}|collect|rescue|save|grab|get|free|take|fetch|look for|search for|help|cuddle|pet|feed|drink|bring(?: home| back)?`;
const FOUND = 'caught|collected|found|eaten|rescued|saved|freed|chased|helped';
const FLEE =
  'avoid|dodge|escape(?: from)?|flee(?: from)?|(?:run|get|stay|hide|keep|jump)(?: away)? from|(?:watch|look) out for|(?:jump|hop|leap) over|(?:go|drive|steer|walk) (?:around|past)';
const FIGHT =
  '(?:fight|shoot|beat|kill|battle|attack|hit|defeat|destroy|punch|zap|blast)(?: at| against| with)?';
const SERVE = 'sell|serve|cook|bake|help|heal|cure|feed|wash|look after|take care of';
const TOUCH =
  'touch|catch|hit|eat|get|take|grab|collect|(?:bump|run|crash|drive|walk|jump) into|step on|wake(?: up)?';

const ONE = '(?:i|you|we|he|she|they|(?:the|my) player)';
const MUST = '(?:(?:can|could|must|may|should|have to|want to|try to) )?';
const NOT =
  '(?:(?:must|may|should|can|will|are) not|(?:must|ca|should|may|wo|do|are|could)nt|never)(?: (?:allowed|supposed) to)?';
const WHO = '(?:(?:that|which|who) )?';
/** "a maze where you have to find them" and "nobody comes to eat" tell of no one thing. */
const BEHIND = '(?<!\\b(?:where|when|if|and|so|but|because|until|then|nobody (?:comes|wants))) ';
const END = '(?: (?:it|them))?$';

const told = (...ways: string[]) => new RegExp(`${BEHIND}(?:${ways.join('|')})$`);
const toDo = (verbs: string, end = END) =>
  new RegExp(`${BEHIND}(?:(?:for (?:me|us) )?to |${WHO}${ONE} ${MUST})(${verbs})${end}`);

/** The first that fits counts. */
const WAYS: [Purpose, RegExp][] = [
  ['flee', new RegExp(`${BEHIND}(?:not to|dont|${WHO}${ONE} ${NOT}) (?:${TOUCH})${END}`)],
  [
    'flee',
    told(
      '(?:(?:that )?(?:is|are) )?(?:standing )?in (?:the|my|our) way',
      '(?:that )?block(?:s|ing)? (?:the|my|our) way',
      // "rocks that fall on me"
      '(?:that |which )?(?:com|fly|fli|roll|fall)(?:e|es|s|ing)?(?: down)? (?:at|towards?|on|onto) (?:me|us)',
      '(?:that|which) (?:is|are) (?:bad|poisonous|toxic|dangerous|deadly)(?: for (?:me|you|us))?',
      '(?:that|which|who) (?:can |will )?(?:hit|hurt|kill|crush|sting|burn|explode|poison|bite)s?(?: (?:me|you|us|him|her))?',
    ),
  ],
  [
    'fall',
    told(
      `${WHO}(?:fall|rain|drop|com)(?:e|s|es|ing)? (?:down|(?:down )?from (?:the \\w+|above|trees))`,
    ),
  ],
  ['throw', toDo('throw', '(?: (?:it|them))?(?: (?:at|to) (?:the )?\\w+)?$')],
  ['ride', toDo('ride|sit on|ride on')],
  ['flee', toDo(FLEE)],
  ['fight', toDo(FIGHT)],
  ['find', toDo(FIND)],
  ['serve', toDo(SERVE)],
  [
    'find',
    told(
      `(?:${WHO}(?:have to|must|should|want to|can) |to )be (?:${FOUND})`,
      '(?:that|which|who) (?:is|are|got) (?:lost|trapped|stuck|missing|kidnapped|in (?:danger|trouble|a cage|prison|jail))',
      '(?:that|which|who) needs? (?:my |our )?help',
    ),
  ],
  [
    'watch',
    told(
      '(?:(?:watch|cheer|clap)ing|(?:that|who) (?:watch|cheer|clap)(?:e?s)?)(?: (?:(?:on|at|for|to) )?(?:me|us|him|her|it|them|(?:the|my) \\w+))?',
    ),
  ],
];

interface ThereFor {
  name: string;
  purpose?: Purpose;
  /** What one does with them: "eat". */
  verb?: string;
}

/** "… and you have to catch them", behind those of whom one just spoke. */
export function toldOfThem(piece: string): Omit<ThereFor, 'name'> | null {
  const { name, ...told } = thereFor(` ${piece}`);
  return name === '' && / (?:it|them|him|her)$/.test(piece) ? told : null;
}

/** The name, and what is told behind it of what it is for. */
export function thereFor(text: string): ThereFor {
  for (const [purpose, way] of WAYS) {
    const [behind, verb] = way.exec(text) ?? [];
    if (behind) return { name: text.slice(0, -behind.length), purpose, ...(verb && { verb }) };
  }
  return { name: text };
}

const EASY = 'catch|eat|rescue|save|chase|hunt|free';
const DONE = `${EASY}|${SERVE}|dodge|avoid|escape(?: from)?|run away from|${FIGHT}`;
const DOES = new RegExp(
  `^(?:and |then |so |also )*(i|we|he|she|it|(?:the|my) \\w+) (?:(?:(?:wants?|have|tries|try) to |must |should |can |could )(${DONE})|(${EASY})) (.+)$`,
);

const SPARES = new RegExp(
  `^(?:dont|${ONE} ${NOT}) (?:touch|hit|run over|step on|wake(?: up)?|(?:bump|run|crash|drive) into) (.+)$`,
);

const WARNS = /^(?:(?:watch|look) out for|beware(?: of)?|be careful of) (.+)$/;

/** "i want to shoot asteroids", "she has to save a cat", "dont hit the dogs": who does it, and the same told behind the name. */
export function whatOneDoes(piece: string): [who: string, what: string] | null {
  // "watch out for the bear", of which nobody knew yet
  const danger = WARNS.exec(piece)?.[1]
    ?.replace(/^the (?=.*s$)/, '')
    .replace(/^the /, 'a ');
  if (danger) return ['me', `${danger} to avoid`];
  const spared = SPARES.exec(piece)?.[1];
  if (spared) return ['me', `${spared} to avoid`];
  // "i beat my brother" is a story.
  const [, who, wanted, done, name] = DOES.exec(piece) ?? [];
  const verb = wanted ?? done;
  if (!who || !verb || !name) return null;
  return [who.replace(/^(?:i|we)$/, 'me'), `${name.replace(/^my /, 'a ')} to ${verb}`];
}
