// Words that sound like another one. Both are English, so only what stands around one tells which was meant.

const PEOPLE = 'mum|mom|dad|parents|family|friends?|brothers?|sisters?|bab(?:y|ies)';
const OWNED = `${PEOPLE}|own|hair|house|home|castle|village|school|food|eggs?|money|gold|toys?|cars?|pets?|way`;
const CLOTHES = 'hat|cap|crown|dress|cape|mask|helmet|scarf|coat|skirt|costume|suit|tie|bow';
const TOO =
  'fast|slow|hard|easy|big|small|tiny|scary|high|low|long|short|dark|bright|loud|quiet|difficult|boring|late|close|far';
const ENDS =
  '(?=\\s*(?:$|[.,!?]|(?:and|but|so|because|for|i|you|he|it|when|at|now|please|pls|can|make)\\b))';
const OF_SEA = 'monsters?|horses?|turtles?|lions?|shells?|weed|creatures?|serpents?|animals';
const WHOLE =
  'city|world|town|day|night|game|family|time|school|class|house|planet|universe|map|country|island|village|thing|team';

const MIX_UPS = {
  '\\b(an?|one|my|another|little|pretty|beautiful|saves?|rescues?) (the )?princes\\b':
    '$1 $2princess',
  '^(\\W*)princes(?=\\W*$)': '$1princess',
  '\\bprinces(?= (?:castle|dress|game|party|crown|is|has|was|wants|needs|lives|must|gets|runs|jumps|who (?:is|has|wants))\\b)':
    'princess',
  '(?<!\\b(?:two|three|many|some|all|both|\\d+) )\\bprinces\\b(?=.*\\b(?:she|her)\\b)': 'princess',
  '\\bdessert(?= (?:islands?|world|map|storm|race|sand|with (?:cactus|camel|sand|pyramid)\\w*)\\b)':
    'desert',
  '\\b(in|through|across) (the|a) dessert\\b': '$1 $2 desert',
  '\\b(eats?|bakes?|cooks?|sweet|yummy|delicious|tasty|chocolate|serves?) (the |a )?desert(s?)\\b':
    '$1 $2dessert$3',
  '(?<!\\b(?:an?|the|water|food|feeding|pig) )\\btrough(?= [a-z])': 'through',
  [`\\b(is|are|was|its|it's|im|am|way|much|goes|go|moves?|runs?) to (${TOO})\\b${ENDS}`]:
    '$1 too $2',
  '\\b(you|i|we|they|he|she|to|or|dont|never|can|will|always|doesnt) loose\\b': '$1 lose',
  '\\bloos(es|ing)\\b': 'los$1',
  '\\b(games?|one|something|place|world|level|map|maze|room|island|city|land) were (?=(?:you|u|i|we|my|an?|the|he|she|they|there|everyone|people)\\b)':
    '$1 where ',
  [`\\b(with|of|from|for|to|at|find|finds|lost|steals?|protects?) there (?=(?:${OWNED})\\b)`]:
    '$1 their ',
  '\\b(at|all|every|last|to|(?<!bad .*)good|mid) ?knight\\b(?! (?:who|that|with))': '$1 night',
  '\\bknight (?=time\\b)': 'night ',
  '\\b(an?|the|brave|my) night(?= (?:who|fights|saves|rides|rescues|on a horse|with (?:an? |his )?(?:sword|armou?r|shield|horse)|and (?:an?|his|the) (?:dragon|horse|princess|king|queen))\\b)':
    '$1 knight',
  '\\b(an?|the|evil|bad|good|wicked|old|ugly|scary) which\\b': '$1 witch',
  '\\bwhich(?= ?craft\\b)': 'witch',
  '\\bbattle royal\\b': 'battle royale',
  '(?<!\\b(?:an?|the|evil|bad|good|wicked|old|my) )\\bwitch (?=(?:one|ones|way|door|colou?r|animal|car|player|side)\\b)':
    'which ',
  '\\b(an?|the|teddy|polar|brown|grizzly|baby|mama|papa|big|scary|gummy|panda) bare(?= *(?:$|[.,!?]|(?:who|that|and|is|has|in|chases|eats|comes|with|wants|from)\\b))':
    '$1 bear',
  '\\bbares\\b': 'bears',
  '\\bchaises?\\b': 'chase',
  // Whoever looks for "mummy", and for no mummies, misses her.
  '\\b(my|your|his|her|their|finds?|where is|wheres|lost|miss|misses|looks? for|with|love|helps?) mummy\\b(?! (?:tomb|curse|maze|game))':
    '$1 mum',
  '\\bmummy (?=(?:pig|bear|duck|cat|dog|bird|elephant|penguin|horse|dinosaur|lion|rabbit|bunny|fox|monkey|dragon|whale|and (?:daddy|me|baby))\\b)':
    'mum ',
  '\\b(in|into|under|at|on|by|over|of|near|across) the see\\b': '$1 the sea',
  [`(?<=^|\\b(?:an?|the|giant|big|with|\\d+|evil) )see (?=(?:${OF_SEA})\\b)`]: 'sea ',
  '\\b(to|can|cant|i|you|me) sea\\b': '$1 see',
  '\\b(picks?|waters?|plants?|smells?|red|pink|yellow|blue|purple|pretty|beautiful|magic) (the |an? )?flour\\b':
    '$1 $2flower',
  '\\bflours\\b': 'flowers',
  '\\b(fl(?:y|ies|ys|ying)|pilots?|driv(?:e|es|ing)|lands?) (an?|the|my|your|his|her) plain(?= *(?:$|[.,!?]|(?:and|over|to|through|into|with|that)\\b))':
    '$1 $2 plane',
  '\\b(an?|the) plain(?= (?:crash|flies|lands|landing|that (?:flies|flys|fly|lands|crashes))\\b)':
    '$1 plane',
  '\\b(paper|toy|fighter) plain(s?)\\b': '$1 plane$2',
  [`\\b(the|my|a) hole (?=(?:${WHOLE})\\b)`]: '$1 whole ',
  '\\b(i|we|you|he|she|they) wont (?=(?:an?|the|to|some|more|my|\\d+)\\b)': '$1 want ',
  [`\\b(to|him|her|me|them|can|should) where (?=an? (?:[a-z]+ )?(?:${CLOTHES})\\b)`]: '$1 wear ',
  '\\b(he|she|it|what|how|game) dose\\b': '$1 does',
  '\\b(jump(?:s|ing)?|hop|fly|bounce)( much| way| even| a bit)? hire\\b': '$1$2 higher',
  '\\b(away|comes?|coming|escapes?|hides?|far) form\\b': '$1 from',
  '\\b(be|very|so|too) quite(?= *(?:$|[.,!?]|(?:and|or|so|because|when)\\b))': '$1 quiet',
  '\\b(an?|the|baby) dear(?= (?:in|that|who|runs|jumps|and)\\b)': '$1 deer',
  '(?<!\\b(?:an?|the|of|with) )\\bsteel(s?) (?=(?:the|my|your|his|her|all|our|gold|money)\\b)':
    'steal$1 ',
};

const PATTERNS = Object.entries(MIX_UPS).map(
  ([around, meant]) => [new RegExp(around, 'gi'), meant] as const,
);

/** "a princes in the see" is a princess in the sea; "two princes see the dragon" stays. */
export function withoutMixUps(text: string): string {
  return PATTERNS.reduce((wish, [around, meant]) => wish.replace(around, meant), text);
}
