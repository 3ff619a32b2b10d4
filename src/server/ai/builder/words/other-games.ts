import { plain } from './plain';

/**
 * Games of other makers, and of other kinds. What the builder makes of one is a game of our own, with our
 * own hero, world and name: nobody in it looks like the known one. Of what it has no such kind, it says so.
 */
const OF_OUR_OWN: [asked: RegExp, game: string][] = [
  [
    /\b(?:super )?(?:mario|luigi)(?: (?:bros|kart))?\b/i,
    'a fox that jumps over water and collects coins',
  ],
  [/\bsonic\b/i, 'a fast squirrel that jumps over water and collects stars'],
  [/\bpac-?\s?man\b/i, 'a hamster that collects berries in a maze and runs away from 4 robots'],
  [/\bpok[eé]mons?\b/i, 'a girl that catches 6 slimes and 4 dragons'],
  [/\bback ?rooms\b/i, 'a boy that looks for keys in a maze with a monster at night'],
  [/\bonly up\b/i, 'a monkey that jumps over clouds on 30 platforms'],
  [/\bsubway surf\w*|\btemple run\b/i, 'a raccoon that jumps over water and collects coins'],
  [/\b(?:elsa|frozen)\b/i, 'a penguin that collects fish in the snow'],
  [/\bspider-?\s?(?:man|girl)\b/i, 'a ninja frog that jumps over water and collects stars'],
  [
    /\b(?:bat|iron|super)-?\s?(?:man|girl|woman)\b|\b(?:hulk|avengers|marvel)\b/i,
    'a superhero cat that zaps robots',
  ],
  [/\b(?:star wars|jedi)\b/i, 'an astronaut that zaps robots in space'],
  [/\b(?:harry potter|hogwarts)\b/i, 'a mouse that looks for keys in a maze'],
  [/\bpaw patrol\b|\bbluey\b/i, 'a bear that rescues 10 kittens'],
  [/\b(?:barbie|peppa\w*)\b/i, 'a bunny that collects flowers'],
  [/\bjurassic\b/i, 'a turtle that collects eggs'],
  [/\bflappy ?bird\b/i, 'a frog that jumps over clouds and collects stars'],
  [
    /\bthe lion king\b|^lion king\b(?! of)/i,
    'an elephant that collects apples and runs away from crocodiles',
  ],
  [/\bfruit ninja\b/i, 'a raccoon that collects fruit'],
  [/\bzelda\b/i, 'a fox that looks for gems in a maze with slimes'],
];
/** Games that the application has ready in a manner of its own. */
const READY = /\b(?:minecraft|fortnite|among us)\b/i;
const GAMES =
  /\b(?:minecraft|roblox|fortnite|among us|brawl stars|adopt me|brookhaven|gta|flappy|angry birds|candy crush|plants vs|tetris|pong|chess|checkers|monopoly|uno|tic[- ]?tac[- ]?toe|connect (?:4|four)|snakes and ladders|sudoku|bingo|sims?|tycoon|tower defen[cs]e|simulator|clicker|squid game|plays? (?:soccer|football|basketball|tennis|hockey|golf|baseball|volleyball|chess|cards)|hide and seek|escape room|battle royale?|role[- ]?play\w*|quiz|puzzles?|trivia)\b/i;
const SPORTS_AND_CHORES =
  /\b(?:football|soccer|basketball|tennis|golf|bowling|baseball|hockey|volleyball|boxing|wrestling|cooking|baking|cards?|dress[- ]?up|make-?up|fashion|farming|fishing|typing|math|maths|word|spelling|drawing|painting|coloring|music|singing|dance|dancing|memory) (?:game|match|simulator)\b|^(?:a |play )?(?:football|soccer|basketball|volleyball|fishing|cooking|farming|dancing|pool|cards)(?: (?:with|against|where|for)\b.*)?$/i;

/** What the builder makes of a game that others have made: one of that kind, in words that it knows. */
export function ofOurOwn(text: string): string | undefined {
  return OF_OUR_OWN.find(([asked]) => asked.test(text))?.[1];
}

export function isMadeByOthers(text: string): boolean {
  return READY.test(text) || ofOurOwn(text) !== undefined;
}

/** Half of a game with rules of its own would only disappoint. */
export function isOtherGame(text: string): boolean {
  return GAMES.test(text) || SPORTS_AND_CHORES.test(text.trim());
}

const SMALL_TALK = new Set(
  'am a an another different other else any anything be best build can choose cool could create do dont ever even for fun funny game games give good great i idea idk if i’d is it just kids know let like make me my new nice no one ones pick play please random so some something surprise that the thing to u up us want whatever what whichever would wanna you your really super very awesome amazing epic interesting 2d 3d flat first have'.split(
    ' ',
  ),
);

/** "make a game", "surprise me": whatever the builder likes. */
export function wantsAnyGame(text: string): boolean {
  const words = plain(text).match(/[\p{L}\d]+/gu) ?? [];
  return (
    words.every((word) => SMALL_TALK.has(word)) &&
    /\b(?:games?|surprise|any\w*|something|whatever|idk|choose|pick|random|dont know|no idea)\b/i.test(
      words.join(' '),
    )
  );
}
