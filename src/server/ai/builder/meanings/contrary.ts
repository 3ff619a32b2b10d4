/** What a meaning cannot be where the sentence says so, as [meaning, what is said]. */
export const CONTRARY: [meaning: RegExp, said: RegExp][] = [
  // "make the fox not black", "dont make it blue", "i hate the sky being blue"
  [
    /COLOR$/,
    /^(?!.*\bCOLOR\b.*\bCOLOR\b).*\b(?:(?:not|shouldnt)(?: be)?|dont (?:make|paint|turn|want) (?:(?:the|my) )?\w+|(?:dont like|hate) .*\b(?:being|is|are)) COLOR\b/,
  ],
  // "why are the elephants grey"
  [/COLOR$/, /^why (?:is|are) (?:the|my) \w+ COLOR$/],
  // "dont make them die", "please dont remove the dog"
  [/^(?:no|fewer) |go away$/, /\bdont (?:remove|delete|take|kill|(?:make|let) \w+ [a-z])/],
  // "can the dog sit in the truck"
  [/ go away$/, /^(?:can|could|let) (?!.*\b(?:away|go|leave|out|home|without|alone)\b)/],
  // "take the red things away"
  [/^no [eT]/, /\bCOLOR (?:things|ones)\b/],
  // "a bucket to get more water when its empty"
  [/^add SOMETHING/, /\b(?:when|if|in (?:the|my) way)\b/],
  // "dont let the sun come up"
  [/^make it (?:brighter|night|snow|rain)/, /\bdont let\b|^(?:can|could) it not\b/],
  // "make everybody bigger except me"
  [/\bme\b/, /\bexcept me\b/],
  // "nobody attacks me": somebody should.
  [/^(?:no|fewer) /, /^(?:nobody|no one) \w+s me\b/],
  // "player 2 cant jump"
  [/^two players$/, /\bplayer NUMBER\b/],
  // "the stars should sparkle"
  [/^make me rainbow$/, /^(?:the|my) (?:THINGS|FOES|FRIENDS|SOMEBODY|SOMETHING)\b/],
  // "its not boring"
  [/more fun/, /\b(?:not|isnt) (?:\w+ )?boring\b/],
  // "the pig is still hungry"
  [/^more /, /\b(?:hungry|thirsty)\b/],
  // "he just runs around and has fun", "it didnt change anything"
  [
    /more fun/,
    /\b(?:didnt|doesnt|nothing) change|\b(?:has|have|having|had) (?!no\b)(?:\w+ ){0,3}fun\b/,
  ],
  // "why is it so cold"
  [/^make it snow$/, /\b(?:so|too) cold\b/],
  // "the king throws rocks", "ants should not fly": that is not the player.
  [
    /^(?:throw |give me wings|add (?:gun|a weapon))/,
    /^(?:(?:an?|the|my) )?(?:FOES|FRIENDS|SOMEBODY|THINGS) (?:should|must|can|could|throws?|shoots?|fl(?:y|ies))\b/,
  ],
  // "can the knights ride on horses"
  [/^ride /, /\b(?:FOES|FRIENDS|SOMEBODY) (?:should |could |must )?(?:ride|sit|drive)\b/],
  // "make the ball faster"
  [/^make me \w+er$/, /^make (?:the|my) (?!HERO|player|hero|game|character)\w+ \w+er$/],
  // The sea and the moon are no ground.
  [/ground COLOR/, /\b(?:sea|ocean|water|lake|river|moon|sun)\b/],
  // "higher mountains"
  [/jump higher/, /\bhigher (?!jump)[a-z]+$/],
  // "make the title purple"
  [/COLOR/, /\b(?:title|text|letters|writing|buttons?|score)\b/],
  // "a coat with a lion on it", "i have a dog at home"
  [/^add /, /\bwith an? SOMEBODY on\b|\bat home$/],
  // "the sheep are so fluffy i want to hug them", where one collects the sheep
  [/FOES/, /^(?:the|my|these) THINGS (?:are|is) (?!.*\bFOES\b)/],
  // "the bees are bothering her": they are thought to be there.
  [/^add .*SOMEBODY/, /^the SOMEBODY (?:is|are|keeps?|always)\b/],
  // "my dog is afraid of thunder"
  [/^(?:add |make it (?:rain|snow|night|scarier))/, /\b(?:scared|afraid) of\b/],
  [/^make it night$/, /\bsun is shining\b/],
  // "my real horse is yellow"
  [/COLOR/, /^my real\b/],
  // "the brown one looks like Bello"
  [/^call the HERO/, /\blooks? like\b/],
  // "the bats should hurt me"
  [/^make FOES nice/, /\bshould (?:hurt|bite|attack|chase|catch|kill)\b/],
  // "the gaps should be bigger", "further apart"
  [
    /gaps smaller/,
    /\b(?:further|farther|bigger|wider)\b|\b(?:gaps?|holes?) (?:is|are) (?:too|so) (?:small|tiny)/,
  ],
  // "i won without losing a heart": whoever is proud complains of nothing.
  [
    /^make it harder$/,
    /^(?!.*\b(?:too|so|easy|easier|boring|harder|tough|difficult|challenge|bab\w+|always|never|every|even|nothing|anything|looking|need|give|should)\b).*\b(?:first try|without (?:losing|dying|a scratch))\b/,
  ],
  // "the gun does not shoot far": it shall, and further.
  [/^no weapon$/, /\b(?:doesnt|dont|cant|wont|not) (?:shoot|fight|hit|work)\b/],
  // "make it so i can lose"
  [/easier/, /\b(?:i|we|you) can (?:lose|die)\b/],
];

/** "too much fog" wants none, "i want to be red not green" no green, and "dont make me yellow" no yellow. */
export function isContrary(words: string[], meaning: string): boolean {
  const text = words.join(' ');
  const [, what] = /^(?:make it|add) (\w+)$/.exec(meaning) ?? [];
  return (
    CONTRARY.some(([means, said]) => means.test(meaning) && said.test(text)) ||
    // "no i mean fog not rain", "turn off the rain"
    (what !== undefined &&
      new RegExp(`(?<!\\bdoes )\\b(?:not?|off|stop)(?: the)? ${what}\\b|\\b${what} off\\b`).test(
        text,
      ))
  );
}
