import type { Settings } from './settings';
import { an, NOTHING_CHANGED, UNDO, WHO_I_AM } from './talk';
import { ideaIn } from './wish';
import type { Heard } from './wish/asks';
import { onlyEnglish } from './words/languages';
import { nounIn } from './words/noun';
import { plain } from './words/plain';

// A wish that is not understood costs nothing, and the child reads what of it was heard.

/** What is no wish for something new, and the answer. */
const REMARKS: [said: RegExp, answer: string][] = [
  [
    /^(?:(?:so|very|really|that is|it is|this is|this game is|i|we|super) )*(?:cool|nice|good|great|awesome|amazing|perfect|fun|funny|love (?:it|this|the game)|like (?:it|this|the game)|yay|best game ever|thank you)(?: game| job)?$/,
    'Thank you! What shall we add next?',
  ],
  [
    /^(?:no )*(?:undo\b.*|(?:go|put it|put everything|change it|bring it|make it go|turn it|take it|take that|take this) back\b.*|(?:no )?(?:not|i didnt (?:say|mean|want)|i dont (?:want|like)) (?:like )?(?:that|this|it)(?: one)?|(?:that|this|it) is (?:wrong|not (?:right|what i (?:want\w*|said|meant|asked).*)|ugly|bad|worse)|(?:i )?(?:liked )?it (?:was )?(?:better|how it was|like) before|how it was(?: before)?|before(?: (?:it )?was better)?|back|(?:delete|remove) (?:that|it|this)|revert|cancel|restore.*|wrong|(?:i )?hate (?:it|this|that)|no+|nope|not what i \w+.*)$/,
    UNDO,
  ],
  [
    /\b(?:doesnt|dont|isnt|not|wont|didnt) work(?:ing)?\b|\b(?:nothing (?:happen\w*|changed)|broken|bugs?|glitch\w*|laggy|lags?|stuck|crash(?:ed|es)|error|freez\w*|frozen)\b|^fix (?:it|this|the game)$/,
    `${NOTHING_CHANGED} Press ▶ Play once more. If something is still wrong, “Undo last Build” takes back the last change.`,
  ],
];

/** Questions about the game, and what it has already. */
const KNOWN: [asked: RegExp, answer: string][] = [
  [/\b(?:fireworks?|confetti)\b/, 'There is confetti when you win. Press ▶ Play and try it!'],
  [
    /^(?:where (?:do|should) i go|what (?:do|should) i (?:have to )?do|how (?:do|can) i (?:play|win)(?: this)?|i dont (?:get|understand) it)$/,
    'Press ▶ Play: a card at the start tells what to do and which keys you need.',
  ],
];

/** Wishes that many children have, and what comes close. */
const INSTEAD: [asked: RegExp, hint: string][] = [
  [
    /\b(?:shoot|gun|sword|weapon|kill|fight|laser|attack|bomb)/,
    'Try “turn it into a shooting game”.',
  ],
  [/\b(?:fly|flying|flies)\b/, 'Try “give me wings” or “make me jump higher”.'],
  [/\b(?:car|drive|motorbike|truck|bike)\b/, 'Try “turn it into a race”.'],
  [
    /\b(?:2|two|second|multi) ?-?players?\b|\bmy (?:friend|sister|brother)\b/,
    'I can only make games for one player. Try “add a friend”.',
  ],
  [/\b(?:levels?|stages?)\b/, 'More levels come by themselves: win, and press “Next level”.'],
  [/\b(?:sound|noise|song)/, 'Try “no music”.'],
];

export function remarkOn(wish: string): string | null {
  const text = plain(wish)
    .replace(/[.,;:!?"]+/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();
  return onlyEnglish(wish) ?? [...REMARKS, ...KNOWN].find(([said]) => said.test(text))?.[1] ?? null;
}

/** Why a change was not made: what was heard, and what one could say instead. */
export function cannotChange(wish: string, missed: Heard[], game: Settings | null): string {
  const remark = remarkOn(wish);
  if (remark) return remark;
  const text = plain(wish);
  const names = missed.flatMap(({ about, text: piece }) =>
    about.length > 0 ? about.map(({ word }) => word) : namesIn(piece),
  );
  const heard = [...new Set(names)].slice(0, 2).map((name) => `“${name}”`);
  const start =
    heard.length > 0
      ? `I heard ${heard.join(' and ')}, but I do not know how to do that`
      : 'I do not know how to do that';
  const instead = INSTEAD.find(([asked]) => asked.test(text))?.[1];
  return `${start}, so I changed nothing. ${WHO_I_AM} ${instead ?? examplesFor(game)}`;
}

/** Names of a piece that says something unknown of them. */
function namesIn(piece: string): string[] {
  return ideaIn(piece)
    .named.filter(
      ({ creature, item, part }) => creature || item || (part && !/^(?:it|hero|game)$/.test(part)),
    )
    .map(({ word }) => word);
}

function examplesFor(game: Settings | null): string {
  const hero = game?.HERO.name ?? 'hero';
  const [things] = game?.ITEMS ?? [];
  const [foe] = game?.ENEMIES ?? [];
  const examples = [
    `make the ${hero} faster`,
    `add 10 ${things?.plural ?? 'stars'}`,
    foe ? `remove the ${foe.plural}` : 'add ghosts',
    'make the sky pink',
    'make it snow',
  ];
  return `Try something like ${examples
    .slice(0, -1)
    .map((each) => `“${each}”`)
    .join(', ')} or “${examples.at(-1)}”.`;
}

/** Why no game was made: what was heard, and a game of it that the builder can make. */
export function cannotInvent(wish: string): string {
  const foreign = onlyEnglish(wish);
  if (foreign) return foreign;
  const { named, missed, extra } = ideaIn(wish);
  const who = named.find(({ creature }) => creature)?.creature;
  const thing = named.find(({ item }) => item)?.item;
  const unknown = [...new Set([...missed, ...extra])]
    .filter((word) => nounIn(word))
    .slice(0, 2)
    .map((word) => word.replace('bigtruck', 'monster truck'));
  const example = who
    ? `${an(who.name)} that collects ${thing && thing.name !== who.name ? thing.plural : 'stars'}`
    : thing
      ? `a fox that collects ${thing.plural}`
      : 'a panda that jumps over a river';
  const heard = who ?? thing;
  const start = heard
    ? `I heard “${heard.name}”, but I do not know${unknown.length > 0 ? ` “${unknown.join('” and “')}”` : ' the rest'}.`
    : 'I do not know that one.';
  return `${start} ${WHO_I_AM} I can make jump, collect, race, shoot and maze games: try “${example}”.`;
}
