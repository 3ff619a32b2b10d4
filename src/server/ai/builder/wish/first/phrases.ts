// Everyday words that mean something else together.
// "~" stands before what a game lacks, "^" before what nobody can leave out; both name it with "_" for spaces.

export const PHRASES: [said: RegExp, meant: string][] = [
  // "the floor is lava"
  [/\bfloor is (?:made of )?(?=(?:lava|water)\b)/g, 'jump over '],
  // "there is a lake, and sharks are in it"
  [
    /\b(?:and|but|where) ((?:the |some )?[a-z]+) (?:are|is|swims?|lives?) in (?:it|there)(?=\s*(?:$|[.,!?]))/g,
    ' with $1 ',
  ],
  // "you and a dragon fight": the dragon comes along.
  [/\b(?:you|i|me) and an? (?!friend\b)(?=[a-z]+ )/g, 'you with a pet '],
  // "ghosts are afraid of me": what one does with them is not said.
  [/\b(?:are|is) (?:so |very )?(?:afraid|scared|frightened) of (?:me|you|us)\b/g, ' ^afraid '],
  [/\bpet (?=(?:shop|store|hotel|clinic|hospital)s?\b)/g, ''],
  [/\banimal (?=(?:shop|hotel|clinic|hospital|shelter)s? (?:where|with|for|but)\b)/g, ''],
  // "the lava is rising"
  [
    /\b(lava|water|sea)(?: (?:is|slowly|always|keeps))* (?:ris(?:es?|ing)|(?:com|go)(?:es?|ing) up|gets? higher)\b/g,
    'jump over $1',
  ],
  // "catch monsters, and they evolve"
  [/\b(?:(?:and|that|which|they|it|he|she|can) )*evolv(?:es?|ing)\b/g, ' ~evolving '],
  [/\b(?:i|we) wish (?:i|we) (?:was|were|am|are|could be)\b/g, 'you are'],
  // "rides on a dragon"
  [/\b(rides?|riding) on (?=an?\b|the\b|my\b)/g, '$1 '],
  // What no game has, though its words are everyday ones.
  [
    /\bwalls? (?:that |which )?(?:can |always )*(?:move|change|turn|shift)s?\b|\bmoving walls\b/g,
    ' ~moving_walls ',
  ],
  [/\b(?:run|walk|climb)(?:s|ing)? (?:on|up) (?:the )?walls\b/g, ' ~run_on_walls '],
  // "a ghost but a nice one"
  [
    /(\ban? |\bthe |^)([a-z]+),? but (?:(?:he|she|it|they) (?:is|are) (?:very |really |so |actually )*)?(?:an? )?(nice|friendly|good|kind|bad|evil|mean|scary|tiny|giant|tame)(?: one)?\b/g,
    '$1$3 $2',
  ],
  // "with my name Yusuf"
  [/\b(?:with )?my name(?: it)?(?: is)? [a-z]+\b/g, ' '],
  // "you are the boss of a zoo"
  [/\b(?:you are|i am) the (?:boss|owner|manager) of\b/g, 'you have'],
  // "a kitten crosses the river"
  [
    /\b(?:cross|crosses|crossing|get over|get across) (?=(?:an?|the) (?:[a-z]+ )?(?:river|water|lava|lake|swamp|stream|pond|sea)\b)/g,
    ' jump over ',
  ],
  // "an alien wants to go home"
  [
    /\b(?:needs?|wants?|tries|tr(?:y|ying)|must|has|have)(?: to)? (?:get|go|come|find)(?: back)? home\b/g,
    ' in a maze ',
  ],
  // "a dino park, but they escape": then one runs away, or catches them, and nobody knows.
  [
    /\b(?:they|he|she|it) (?:all )?(?:escapes?|escaped|breaks? out|broke out|gets? out|got out)\b(?! (?:from|of) )/g,
    ' ^getting_out ',
  ],
  [/\bfight(s|ing)? (?:the )?crimes?\b/g, 'fight$1 thieves'],
  // "look at the fish"
  [
    /\b(?:looks?|looking|watch(?:es|ing)?) (?:at )?(?=(?:the |many |some )?[a-z]+s\b)/g,
    ' with friendly ',
  ],
  // "who is the fastest"
  [/\bwho is (?:the )?(?:faster|fastest|quicker)\b/g, ' race '],
  // "a lost robot makes friends" is who one plays, and nobody finds a lost city.
  [
    /\b(an?|the) lost (?=(?:temple|city|island|world|kingdom|treasure|cave|land)\b|[a-z]+ (?!and (?:i|you|we)\b|games?\b)[a-z]+ [a-z]+)/g,
    '$1 ',
  ],
  [/\b(my|his|her|our) best (?=friends?\b)/g, '$1 '],
  [/\bbeat(?:s|ing)? the (?:clock|timer|time)\b/g, ' a timer '],
  // "find 5 keys to get out"
  [/\b(?:and )?(?:get|go|come) out(?: again| alive| fast)*(?=\s*(?:$|[.,!?@]))/g, ' '],
  // "save people from burning houses"
  [/\b(?:from|out of) (?:an? |the )?burning [a-z]+\b/g, 'from the fire'],
  // "you can pick the colour"
  [
    /\b(?:and )?(?:i|you|we) (?:can )?(?:pick|choose|select|change) (?:the |your |my |an? |own |which )*(?:[a-z]+ )?(colou?r|skin|character|outfit|hero|car|kart|animal)s?\b(?: (?:you|i) (?:want|like))?/g,
    ' ~choosing_the_$1 ',
  ],
  [/\b(dew|rain|water) drops?\b/g, '$1drops'],
  // "santa drops presents"
  [
    /\bdrop(?:s|ping)? (?=(?:the |his |her |some )?(?:presents?|gifts?|letters?|packages?)\b)/g,
    'brings ',
  ],
  // "eats apples and gets longer"
  [
    /\b(eat(?:s|ing)? .*?)(?:and|then|to)? (?:then )?(?:it |he |she |you )?(?:gets?|grows?|becomes?) (?:(?:bigger|longer|fatter|taller|larger)(?: and )?)+(?! (?:and|until|than)\b)/g,
    '$1 ~growing ',
  ],
  // "girl want ride elephant"
  [
    /\b(wants?) (?=(?:ride|go|find|make|see|play|catch|be|have|eat|help|save|fly|build|fight|run|jump|collect|buy)\b)/g,
    '$1 to ',
  ],
  [/\bwants? to ride\b/g, 'rides'],
  // "the tiger wants to be king"
  [/\bwants to (?:be|become) (?:an? |the )?([a-z]+)\b/g, ' ^being_$1 '],
  // What cats hunt is no weapon.
  [/\blaser (?=(?:dot|pointer|light)s?\b)/g, ' '],
  // "fishing, and you catch a whale"
  [/\bfishing(?: game)?(?= .*\b(?:catch|fish)\b)/g, ' ~fishing_rod '],
  [/\babout my country\b/g, ' ~country '],
  [/\bfairy ?tales?\b/g, 'story'],
  // "sneaks out of class"
  [/\b([a-z]+) out of (?=(?:the |my |some )?[a-z]+s\b)/g, ' ^$1 '],
  // "a panda at the dentist"
  [/\bat the (dentist|doctor|vet|hairdresser|barber|airport|gym|disco)\b/g, ' ~at_the_$1 '],
  // "the fish get stranger": nobody finds a stranger. Of some games that is the whole idea.
  [
    /\b(?:gets?|getting|becomes?) (?:more and )?(?=more\b|(?:fast|slow|hard|dark|deep|old)er\b)/g,
    ' ',
  ],
  // "you eat a mushroom and get smaller"
  [
    /\b(?:gets?|getting|grows?|becomes?) ((?:bigg|small|strong|strang|weird|angri|hungri|scari|tall|long|fatt)er)\b/g,
    ' ^$1 ',
  ],
  [/\b(?:mount|mt) (?:everest|[a-z]+)\b/g, 'mountain'],
  // "a giant who sleeps": giants are many things, and here somebody.
  [
    /\bgiants?(?=\s*(?:$|[.,!?]|(?:who|that|and|is|are|lives?|in|wakes?|steals?|sleeps?|wants?|has|eats?|comes?|chases?)\b))/g,
    'giant troll',
  ],
  [/\b(?:police|fire) officers?\b/g, 'police'],
  // "a pig that cooks"
  [/\b(?:who|that) cooks?\b/g, ' ^cooking '],
  // "a shy ghost"
  [
    /\b(?:polite|shy|lonely|lazy|clumsy|sleepy|silly) (?=(?:monster|ghost|zombie|vampire|skeleton|alien|troll|yeti)\b)/g,
    'friendly ',
  ],
  [/\bjump (?:and|n) run\b/g, 'platformer'],
  // "a mountain, and on the top is an egg"
  [/\b(?:on|at) (?:the )?top (?:there )?is (?=an?\b)/g, ' with '],
  [/\bcoral (?=reef|world)/g, ' '],
  [/\bbirthday (?=games?\b)/g, ' '],
  // "but there is an octopus that is mean"
  [
    /(?<=[a-z] .*)\b(?:and |but )?there (?:is|are) (?:an?|the|some|this|one) ([a-z]+)(?: \1s?)?(?: (?:that|who|which))? (?:is|are) (?:(?:really|very|so|super) )*(?:mean|evil|bad|angry|naughty|dangerous|mad|scary)\b/g,
    ' @FLEE the $1 ',
  ],
  // "slides on his tummy": no playground has that.
  [
    /\b(?:(?:slid)(?:e|es|ing) )?on (?:his|her|its|their|my|your) (?:tummy|belly|back|bottom|bum|butt|knees|feet|toes|hands|head|nose|tail)\b/g,
    ' ',
  ],
  [/(?<=\b(?:that|who) )slides? (?=down|over|across|on the ice)/g, ' '],
  [
    /\b(?:the )?worlds (?=(?:hard|bigg|long|fast|scari|high|tall|craz)i?est (?:maze|obby|parkour|race|game|labyrinth)\b)/g,
    ' ',
  ],
  // "no fighting": the game is calm without it, and no fight.
  [
    /\b(?:and |but |with )?(?:no|without|not) (?:any )?(?:fight(?:s|ing)?|shoot(?:ing)?|violence|killing|blood|weapons?|guns?)(?: (?:or|and) (?:fight(?:s|ing)?|shoot(?:ing)?|violence|killing|blood|weapons?|guns?))*\b/g,
    ' ',
  ],
  [/\b(?:and |but )?(?:where )?nothing bad (?:ever |can )?happens?\b/g, ' '],
  // "where the bad guy wins"
  [
    /\b(?:where )?the (?:bad guy|baddie|villain)s? (?:always )?(?:wins?|is the hero)\b/g,
    ' you are a baddie ',
  ],
  // "before the mummy wakes up": from her one runs.
  [
    /\bbefore ((?:the|my|his|her|an?) [a-z]+) (?:wakes? up|wakes?|comes? (?:back|home)|notices?|sees? (?:me|you|us|it)|finds? (?:me|you|us|out))\b/g,
    ' @FLEE $1 ',
  ],
  // "a shark who is a vegetarian"
  [/\b(?:that|who) (?:is|are) (?:an? )?(?:vegetarian|vegan)s?\b/g, ' that eats vegetables '],
  [/\b(?:vegetarian|vegan) ([a-z]+)\b/g, '$1 that eats vegetables '],
  // "an obby, but everything is candy"
  [
    /\b(?:(?:but|and|where) )*(?:everything|the (?:whole )?world) is (?:made (?:out )?of )?(?:candy|candies|sweets|sugar|cake)\b/g,
    ' in candyland with candies ',
  ],
  // "10 hidden ducks"
  [/\b(\d+) (?:hidden|missing|lost|secret|escaped|stolen) (?=[a-z]+s\b)/g, '$1 '],
  // "but the wolf is nice"
  [
    /\b(?:but|and) the ([a-z]+) (?:is|are) (?:(?:actually|really|very|so) )*(?:nice|friendly|kind|good|not (?:evil|bad|mean|scary))(?=\s*(?:$|[.,!?]))/g,
    ' with a friendly $1 ',
  ],
  // "a dentist for crocodiles"
  [
    /\b(dentist|doctor|nurse|vet|teacher|hairdresser|barber|chef|cook|baker|waiter|restaurant) for (?:the )?(?=[a-z]+s\b)/g,
    '$1 with friendly ',
  ],
  // "the moon is gone, and a little fox has to find it"
  [
    /^((?:the|my) [a-z]+) (?:is|are|was|were|has|have|went|got) (?:gone|missing|lost|stolen|disappeared|vanished),? (?:and|so|but) ((?:an?|the|my) (?:[a-z]+ )??[a-z]+) (?:(?:has|have|wants?|goes|must|needs?|tries|is)(?: to)? )*(?:finds?|looks?(?:ing)? for|searches for|gets?|brings?) (?:it|them|him|her)(?: back)?\b/g,
    '$2 finds $1',
  ],
  // "the customers are monsters"
  [
    /\b(?:(?:and|but|where) )*(?:all )?(?:the|my|your) (?:customers|guests|visitors|patients|passengers) are (?:all )?([a-z]+s)\b/g,
    ' with friendly $1 ',
  ],
  // "a boat race", and nobody steers a boat
  [
    /\b((?:speed|sail|motor)?boat|ship|plane|jet ski|canoe|kayak|raft|sled|sledge|sleigh)s? (?=rac(?:e|es|ing)\b)/g,
    ' ~$1 ',
  ],
  // "the first wins a gold cup"
  [
    /\b(?:win|wins|get|gets) (?:an? |the )?(?:(?:gold|golden|silver|big|shiny) )*(?:cup|trophy|medal|prize)s?\b/g,
    ' win ',
  ],
  // "with double jump, wall jump and dash"
  [
    /\b(?:double|triple|wall) ?jump(?:s|ing)?(?:(?:,| and|, and) (?:(?:double|triple|wall) ?jump|dash|wall ?run|slid)(?:s|es|e|ing|ning)?\b)*/g,
    ' ~special_jumps ',
  ],
  [
    /\b(?:the |an? )?volcano(?:e?s)? (?:(?:is|are|will|starts?|to) )*(?:explod|erupt)(?:e|es|s|ing)?\b/g,
    ' jump over lava, ',
  ],
  [
    /\b(?:the )?(?:first|one|fastest) (?:(?:one|who|that|to) )*(?:comes?|gets?|reach(?:es)?|crosses|arrives?) (?:(?:to|at|the) )*(?:finish|end|goal)(?: line)?(?: first)?\b/g,
    ' finish ',
  ],
  [
    /\b(?:each|every)(?: (?:one|level|stage))? (?:has|is|with) (?:an? )?(?:different|new|own) [a-z]+\b/g,
    ' ',
  ],
];
