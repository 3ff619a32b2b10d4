/**
 * Games with rules of their own that the small builder does not know. Half of one would only
 * disappoint, so it says that it cannot make them.
 */
const GAMES =
  /\b(?:minecraft|pac-?\s?man|fortnite|tetris|chess|checkers|tic[- ]?tac[- ]?toe|sudoku|bingo|tycoon|tower defen[cs]e|simulator|hide and seek|escape room|battle royale|role[- ]?play\w*|quiz|puzzle)\b/i;
const SPORTS_AND_CHORES =
  /\b(?:football|soccer|basketball|tennis|golf|bowling|baseball|hockey|cooking|cards?|dress[- ]?up|make-?up|farming|fishing|typing|math|maths|word|drawing|music|dance|dancing) (?:game|match|simulator)\b/i;

/** Small words of other languages that English does not have, and some that it has. */
const FOREIGN =
  /(?<!\p{L})(?:ein|eine|einen|einem|der|das|und|mit|ich|ist|wo|mach|mache|bitte|spiel|möchte|über|un|una|el|los|las|con|que|juego|quiero|donde|le|les|avec|et|jeu|je|veux|où|gioco|che|voglio|jogo|quero|com|uma|een|het|spel|met|gra|jest)(?!\p{L})/giu;
const ENGLISH =
  /(?<!\p{L})(?:a|an|the|and|with|where|who|that|is|are|i|my|me|you|make|game|want|over|of|from|to|it)(?!\p{L})/giu;

export function isOtherGame(text: string): boolean {
  const count = (words: RegExp) => text.match(words)?.length ?? 0;
  const foreign = count(FOREIGN);
  return (
    GAMES.test(text) || SPORTS_AND_CHORES.test(text) || (foreign > 0 && foreign >= count(ENGLISH))
  );
}

const SMALL_TALK = new Set(
  'a an another any anything be build can choose cool could create do for fun funny game games give good great i idk i’d just kids let like make me my new nice one pick play please some something surprise that the to u us want what whatever would wanna you super really very awesome 2d 3d flat first best'.split(
    ' ',
  ),
);

/** "make a game", "surprise me": whatever the builder likes. */
export function wantsAnyGame(text: string): boolean {
  const words = text.toLowerCase().match(/[\p{L}\d’']+/gu) ?? [];
  return (
    words.every((word) => SMALL_TALK.has(word)) &&
    /\b(?:games?|surprise|any\w*|something|whatever|idk|choose|pick)\b/i.test(text)
  );
}
