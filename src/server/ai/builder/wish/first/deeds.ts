// Who does what to whom, where a whole sentence tells it: who steals is fled, and what was stolen is looked for.
// The signs are those of `signs.ts`, which reads the single words behind.

const SOMEBODY = '(?:(?:an?|the|my|his|her|some|all|evil|bad|big|little) )*[a-z]+';
const TAKEN = '(?:captured|kidnapped|caught|taken|trapped|stolen|locked up|held)';
const TAKES =
  '(?:captur(?:es|ed)|kidnap(?:s|ped)?|caught|catch(?:es)?|stole|steals?|took|takes?|traps?|trapped|guards?|holds?|locks?|locked)';
const THEN = ',?(?: (?:and|so|but|then))* ';
const SAVES =
  '(?:(?:has to|have to|must|wants to|can|tries to|goes to|will) )*(?:sav|rescu|fre|help)(?:e|es|s) (?:him|her|it|them)\\b';

export const DEEDS: [said: RegExp, meant: string][] = [
  // "my sister turned into a zombie, and I must find the medicine": she comes along.
  [
    /\bmy ([a-z]+) (?:turn|chang)(?:s|ed|es)? (?:in)?to an? ([a-z]+) and (?=(?:i|you|we)\b)/g,
    ' with a pet $2 $1 and ',
  ],
  // "a bear looks for honey, but bees sting"
  [
    /(?<=\b(?:and|but) (?:the |some )?[a-z]+ )(?:sting|bite|scratch|chase|hunt)s?(?=\s*(?:$|[.,!?]))/g,
    ' @HUNTS ',
  ],
  // "it is winter, and the birds have no food"
  [
    /\b(?:has|have) no (?=(?:food|water|money|friends?|cookies|milk|honey|cheese|eggs?|carrots?)\b)/g,
    ' @FIND ',
  ],
  // "hunt for ghosts"
  [
    /\bhunt(?:s|ing)? (?:for )?(?=(?:the |some )?(?:ghost|monster|zombie|vampire|witch|alien|demon|robot)(?:e?s)?\b)/g,
    ' @FIGHT ',
  ],
  // "help a lost puppy"
  [/\b(?:help(?:s|ing)? )?(an?|the|some) lost (?=[a-z])/g, ' @FIND $1 '],
  // "a shark guards it", "with a dragon that guards it"
  [
    /\b(?:and|but|with) (?:an? |the |some )?([a-z]+) (?:that |who )?(?:guards?|protects?|watch(?:es)?|defends?) (?:it|them|that|the [a-z]+)\b/g,
    ' @FLEE $1 ',
  ],
  // "survive the tsunami"
  [
    /\b(?:escape|run (?:away )?from|flee|survive|outrun) (?:from )?(?:an? |the )?(?:[a-z]+ )?(?:flood|tsunami|tidal wave)s?\b/g,
    ' jump @OVER water ',
  ],
  // "protect the sheep from wolves"
  [
    /\b(?:protect|defend|guard|keep)(?:s|ing)? ((?:the|my|our|your|his|her|an?) [a-z]+)(?: safe)? (?:from|against)\b/g,
    ' @WITH $1 @FIGHT ',
  ],
  // "the witch eats children, so run": it is the witch from whom one runs.
  [
    new RegExp(
      `^(${SOMEBODY}) (?:eats?|bites?|hates?|kills?|hunts?|catch(?:es)?|steals?) ${SOMEBODY}(?: so| and|,)+ (?:(?:you|i|we) )?(?:must |have to )?(?:run|hide|escape|watch out|survive)(?: away)?(?=\\s*(?:$|[.,!?]))`,
      'g',
    ),
    ' @FLEE $1 ',
  ],
  [/\b([a-z]+) and ([a-z]+) are enemies\b/g, '$1 @FLEE $2'],
  // "a bear wants to steal my honey"
  [
    /\b(?:(?:tries|try|wants?|comes?) to )(?:steal|take|eat|get|catch|have) (?:my|your|our) (?=[a-z])/g,
    ' @HUNTS and you @FIND my ',
  ],
  [/\bmak(?:es?|ing) (?:(?:new|some|many) )*friends with\b/g, ' @FIND '],
  // "catch the baddies"
  [
    /\b(?:catch|get|find|stop|hunt|arrest|chase)(?:e?s|ing)? (?=(?:the |all |some )*(?:baddies?|villains?|enem(?:y|ies))\b)/g,
    ' @FIGHT ',
  ],
  // "you have an egg, and a thief wants it"
  [/\b((?:an? |the )?[a-z]+) wants? (?:it|them)\b(?! (?:to|back)\b)/g, '$1 @HUNTS '],
  // "a bunny sleeps, but a fox comes"
  [
    /\bbut ((?:the |an? |some )?[a-z]+) (?:comes?|is coming|are coming)(?=\s*(?:$|[.,!?]))/g,
    ', @FLEE $1 ',
  ],
  // "the baby elephant cant find its mother"
  [/\b(?:cant|couldnt|doesnt|didnt|never) finds? (?=(?:his|her|its|my|their|the)\b)/g, ' @FIND '],
  // "sneak out without the teacher seeing you"
  [
    /\bwithout (?:(?:the|any|an?|my) )?([a-z]+) (?:catch|see|notic|hear|gett|find|wak|spott|smell)ing(?: up)?(?: (?:me|you|us|him|her|it|them))?\b/g,
    ' @FLEE $1 ',
  ],
  // "a troll stole christmas"
  [
    /\b((?:the |an? |some )?[a-z]+) (?:stole|steals?) (christmas|easter|halloween)\b/g,
    ' you @FIND presents @FLEE $1 in $2 ',
  ],
  // "a boss battle with a giant octopus": it is the boss.
  [
    /\bboss (?:fight|battle)s?(?: ever)? (?:with|against|vs) (an? (?:[a-z]+ )?[a-z]+)(?=\s*(?:$|[.,!?]| and\b| in\b))/g,
    ' @FIGHT $1 boss ',
  ],
  // "defend the king": nobody fights him.
  [
    /\bdefend(?:s|ing)? (?=(?:the|my|our|your|his|her|an?) [a-z]+(?! (?:from|against)))/g,
    ' @FIGHT @WITH ',
  ],
  // "the prince is captured by a witch and the princess rescues him"
  [
    new RegExp(
      `^(${SOMEBODY}) (?:is|was|gets?|got) ${TAKEN} by (${SOMEBODY})${THEN}(${SOMEBODY}) ${SAVES}`,
      'g',
    ),
    ' $3 @FIND $1 @FLEE $2 ',
  ],
  // "a witch takes the prince and the princess rescues him"
  [
    new RegExp(
      `^(${SOMEBODY}) (?:has |have )?${TAKES} (${SOMEBODY})${THEN}(${SOMEBODY}) ${SAVES}`,
      'g',
    ),
    ' $3 @FIND $2 @FLEE $1 ',
  ],
  // "a dragon guards a princess and I am the knight"
  [
    new RegExp(
      `^(${SOMEBODY}) (?:has |have )?${TAKES} (${SOMEBODY})${THEN}(?=(?:only )?(?:i|you|we)\\b)`,
      'g',
    ),
    ' @FLEE $1 @FIND $2 and ',
  ],
  // "the rabbit hides eggs and I must find them"
  [
    /\b((?:the |an? |my )?[a-z]+) (?:hides?|hid|has hidden) (?:the |some |his |her |my |all )?([a-z]+) and (?:i|you|we) (?:must |have to |can |need to )*find (?:them|it)\b/g,
    ' you @FIND $2 @WITH $1 ',
  ],
  // "I climb up and monkeys throw bananas"
  [
    /\b((?:i|you|we)\b.*) and (?:the |some |evil )*([a-z]+) (?:throws?|drops?|shoots?|spits?) [a-z]+(?: at (?:me|you|us))?(?=\s*(?:$|[.,!?]))/g,
    '$1 and the $2 @HUNTS ',
  ],
  // "aliens attack the earth", "zombies attack my treehouse"
  [
    /\b(?:(?:are|is) )?(?:attack(?:s|ing)?|invad(?:es?|ing)|destroy(?:s|ing)?|tak(?:es?|ing) over|took over) (?:it\b|(?:my|our) [a-z]+|(?:the |a )?(?:earth|city|town|village|world|castle|planet|kingdom|school|farm|island|house|north pole|arctic))\b/g,
    ' @HUNTS ',
  ],
  // "a squirrel has a nut, and a dog wants to catch it"
  [
    /\b(?:(?:wants?|tries|try) to (?:catch|get|eat|bite|steal)|chases?|hunts?|follows?|runs? after) it\b/g,
    ' @HUNTS ',
  ],
  // "a sleeping dragon, and you take his eggs"
  [
    /\b((?:the |an? )?(?:[a-z]+ )?[a-z]+),? (?:and|but) (?:i|you|we) (?:(?:must|have to|can|want to) )*(?:take|steal|grab) (?:his|her|their)\b/g,
    ' @FLEE $1 and you @FIND his ',
  ],
  // "the king is hungry, bring him 10 cakes"
  [
    /\b(?:the |my |an? )([a-z]+) (?:is|are) (?:very |so |really )*(?:hungry|thirsty|sick|sad|cold|ill)[,.]?(?: and| so)?(?: i| you| we)?(?: must| have to| can)? (?:bring|give|get|find|fetch) (?:him|her|it|them) /g,
    ' you with a pet $1 @FIND ',
  ],
  // "my sister as a princess"
  [/\bmy ((?:little |big )?[a-z]+) as an? ([a-z]+)\b/g, ' @HERO a $2 $1 '],
  // "the wizard's hat was stolen by a crow"
  [
    /\b(the|my|his|her) (?:([a-z]+) )?([a-z]+) (?:was|is|were|are|got|has been|have been) (?:stolen|taken|kidnapped) by\b/g,
    ' $1 $2 @FIND his $3 @FLEE ',
  ],
  // "she has 5 kittens and they are lost"
  [
    /\b(?:has|have|had|with) ((?:[a-z0-9]+ )?[a-z]+) (?:and|but|who|that) (?:(?:they|he|she|it) )?(?:are|is|got|get|were) (?:all )?lost\b/g,
    ' @FIND $1 ',
  ],
  // "dig for treasure"
  [/\bdig(?:s|ging)? (?:for|up|out)\b/g, ' ~digging @FIND '],
  // "escape from a spaceship full of aliens"
  [
    /\b(?:escape|escapes|escaping|get out|gets out|break out)(?: from| of| out)* (?:an? |the |my )?(?:(?:toy|candy|old|big|dark|haunted) )?((?:space)?ship|island|castle|cave|prison|school|museum|zoo|lab|factory|mansion|hotel|dungeon|cage|basement|pyramid|temple|hospital|shop|store)\b/g,
    ' maze @IN the $1 ',
  ],
  // "the sea is full of sharks"
  [/\b(?:that |which )?(?:is |are )?full of\b/g, ' @OVER '],
  // "a knight on a horse"
  [
    /\bon an? (?=(?:flying |white |big )?(?:horse|pony|unicorn|dragon|elephant|camel|donkey|reindeer|llama|ostrich|dinosaur)\b)/g,
    ' with a pet ',
  ],
  // "giant spider boss battle"
  [
    /\b((?:(?:giant|big|huge|final|evil) )*(?:[a-z]+ )?boss) (?:fight|battle)s?\b/g,
    ' @FIGHT a $1 ',
  ],
  // "my favourite animal is the otter"
  [
    /\bmy favou?rite (?:animal|thing|food|toy|person|colou?r)s? (?:is|are) (?:the |an? )?/g,
    ' @ABOUT ',
  ],
  [/\b(?:the player|my character|the hero) is (?=an?\b|the\b)/g, ' @HERO '],
  [/\brescue (?:mission|team|game)s?\b/g, ' @FIND people '],
  // "the house is on fire"
  [/\b(?:is|are) (?:on fire|burning)\b/g, ' @WITH evil flames '],
  // "the enemies are spiders"
  [/\b(?:where )?the (?:enemies|baddies|monsters) are ([a-z]+s)\b/g, ' @FIGHT $1 '],
  // "cats and dogs fight"
  [
    /\b([a-z]+s) and ([a-z]+s) (?:fight|(?:have|are (?:at|in)|start) (?:an? )?(?:war|fight|battle))(?=\s*(?:$|[.,!?]| each))(?: each other)?/g,
    '$1 @FIGHT $2',
  ],
  // "you fly with a dragon": it is a friend.
  [
    /\b((?:fly|play|walk|go|travel|live|danc|explor|run|swim|sing|sleep|adventur|hang out|talk|work)(?:s|e|es|ing|ning)?(?: (?:the|an?) [a-z]+)?) with (?:an?|the) (?!bad|evil|mean|scary|giant)/g,
    '$1 with a pet ',
  ],
  // "my mom must not see me"
  [
    /\b([a-z]+) (?:must not|mustnt|should not|shouldnt|may not|cant|dont|doesnt|is not allowed to) (?:see|catch|find|notice|hear|get|spot) (?:me|you|us|him|her|it|them)(?=\s*(?:$|[.,!?]|(?:and|but|or|when|while|because)\b))/g,
    '$1 @HUNTS ',
  ],
  // "a puppy that got lost"
  [/\b((?:an? |the )?[a-z]+) (?:that|who) (?:got|gets|was|is) lost\b/g, ' @HERO $1 in a maze '],
];
