// Everyday words that mean something else together, before anything is read of who does what to whom.
// "~" stands before what a game lacks, "^" before what nobody can leave out; both name it with "_" for spaces.

const SOMEBODY = '(?:(?:an?|the|my|his|her|some|all|evil|bad|big|little) )*[a-z]+';
const TAKEN = '(?:captured|kidnapped|caught|taken|trapped|stolen|locked up|held)';
const TAKES =
  '(?:captur(?:es|ed)|kidnap(?:s|ped)?|caught|catch(?:es)?|stole|steals?|took|takes?|traps?|trapped|guards?|holds?|locks?|locked)';
const THEN = ',?(?: (?:and|so|but|then))* ';
const SAVES =
  '(?:(?:has to|have to|must|wants to|can|tries to|goes to|will) )*(?:sav|rescu|fre|help)(?:e|es|s) (?:him|her|it|them)\\b';

export const PHRASES: [said: RegExp, meant: string][] = [
  // What no game has, though its words are everyday ones.
  [
    /\bwalls? (?:that |which )?(?:can |always )*(?:move|change|turn|shift)s?\b|\bmoving walls\b/g,
    ' ~moving_walls ',
  ],
  [/\b(?:run|walk|climb)(?:s|ing)? (?:on|up) (?:the )?walls\b/g, ' ~run_on_walls '],
  // "a ghost but a nice one"
  [
    /\ban? ([a-z]+),? but (?:(?:he|she|it) is )?(?:an? )?(nice|friendly|good|kind|bad|evil|mean|scary|tiny|giant|tame)(?: one)?\b/g,
    'a $2 $1',
  ],
  [
    /^((?:an? |the )?)([a-z]+),? but (?:they|he|she|it) (?:is|are) (?:very |really |so |actually )*(nice|friendly|good|kind)\b/g,
    '$1friendly $2',
  ],
  [/\bhelp(?:s|ing)? (an?|the|some) lost (?=[a-z])/g, ' @FIND $1 '],
  [/\bagility\b/g, 'obstacle course'],
  // "shoot zombies, but the zombies are vegetables"
  [/\b([a-z]+s)((?: [a-z]+)*?),? but the \1 are ([a-z]+s)\b/g, '$3$2'],
  [/\b(?:with )?my name(?: is)? [a-z]+\b/g, ' '],
  // "game with witch she fly on broom": it is she who plays.
  [
    /^((?:an? )?games?) with (?:an? |the )?([a-z]+) (?=(?:and )?(?:she|he|it) (?!chas|attack|hunt|eat)[a-z]+)/g,
    '$1 @HERO a $2 and ',
  ],
  [/\b(?:you are|i am) the (?:boss|owner|manager) of\b/g, 'you have'],
  [
    /\b(?:cross|crosses|crossing|get over|get across) (?=(?:an?|the) (?:[a-z]+ )?(?:river|water|lava|lake|swamp|stream)\b)/g,
    ' jump over ',
  ],
  [
    /\b(?:needs?|wants?|tries|tr(?:y|ying)|must|has|have)(?: to)? (?:get|go|come|find)(?: back)? home\b/g,
    ' in a maze ',
  ],
  // "a dino park, but they escape": then one runs away, or catches them, and nobody knows.
  [
    /\b(?:they|he|she|it) (?:all )?(?:escapes?|escaped|breaks? out|broke out|gets? out|got out)\b(?! (?:from|of) )/g,
    ' ^getting_out ',
  ],
  // "a shark guards it"
  [
    /\b(?:and|but) (?:an? |the |some )?([a-z]+) (?:guards?|protects?|watch(?:es)?|defends?) (?:it|them|that|the [a-z]+)\b/g,
    ' @FLEE $1 ',
  ],
  [/\b([a-z]+) (?:that|who) wants to be(?:come)? (king|queen|santa)\b/g, '$2 $1'],
  [
    /\b(?:escape|run (?:away )?from|flee|survive|outrun) (?:from )?(?:an? |the )?(?:[a-z]+ )?(?:flood|tsunami|tidal wave)s?\b/g,
    ' jump @OVER water ',
  ],
  [/\bwithout (?:armou?r|clothes|wings|legs|arms|eyes|teeth|hair|stripes|spots|friends)\b/g, ' '],
  [/\bfight(s|ing)? (?:the )?crimes?\b/g, 'fight$1 thieves'],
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
  [
    /\b(?:who |that )?(?:isnt|arent|is never|not) (?:scared|afraid|frightened) of (?=(?:the |an? )?[a-z]+)/g,
    ' @FIGHT ',
  ],
  // "a child gets lost, and his dog brings him home"
  [
    new RegExp(
      `^(${SOMEBODY}) (?:is|gets?|got) lost(?: in (?:the |an? )?[a-z]+)?${THEN}(${SOMEBODY}) (?:brings|takes|finds|looks for|searches|must find|has to find) (?:him|her|it)\\b(?: back)?(?: home)?`,
      'g',
    ),
    ' $2 @FIND $1 ',
  ],
  [
    /\b(?:(?:tries|try|wants?|comes?) to )(?:steal|take|eat|get|catch|have) (?:my|your|our) (?=[a-z])/g,
    ' @HUNTS and you @FIND my ',
  ],
  [
    /\b(?:looks?|looking|watch(?:es|ing)?) (?:at )?(?=(?:the |many |some )?[a-z]+s\b)/g,
    ' with friendly ',
  ],
  [/\bwho is (?:the )?(?:faster|fastest|quicker)\b/g, ' race '],
  [/\bmak(?:es?|ing) (?:(?:new|some|many) )*friends with\b/g, ' @FIND '],
  // "a lost robot makes friends": it is who one plays.
  [/^an? lost (?=[a-z]+ (?!and (?:i|you|we)\b|games?\b)[a-z]+ [a-z]+)/g, 'a '],
  [
    /\b(?:catch|get|find|stop|hunt|arrest|chase)(?:e?s|ing)? (?=(?:the |all |some )*(?:baddies?|villains?|enem(?:y|ies))\b)/g,
    ' @FIGHT ',
  ],
  // "you have an egg, and a thief wants it"
  [/\b((?:an? |the )?[a-z]+) wants? (?:it|them)\b(?! (?:to|back)\b)/g, '$1 @HUNTS '],
  [/\b(?:the )?(?:baddie|villain) wins\b/g, ' @HERO a villain '],
  [/\bgets? married\b/g, ' ^wedding '],
  // "my sister turned into a zombie, and I must find the medicine": she comes along.
  [
    /\bmy ([a-z]+) (?:turn|chang)(?:s|ed|es)? (?:in)?to an? ([a-z]+) and (?=(?:i|you|we)\b)/g,
    ' with a pet $2 $1 and ',
  ],
  // "a prince who is a bad cook": nobody flees him.
  [/\ban? ([a-z]+) (?:who|that) is an? (?:bad|terrible|good|great|lazy) ([a-z]+)\b/g, 'a $2 $1'],
  [
    /\bbut ((?:the |an? |some )?[a-z]+) (?:comes?|is coming|are coming)(?=\s*(?:$|[.,!?]))/g,
    ', @FLEE $1 ',
  ],
  [/\b(my|his|her|our) best (?=friends?\b)/g, '$1 '],
  [/\bbeat(?:s|ing)? the (?:clock|timer|time)\b/g, ' a timer '],
  [/\bfight club\b/g, ' ^fight_club '],
  [/\bwins? against\b/g, ' ^winning_against '],
  // "two friends, one is a snail, one is a cheetah"
  [
    /\b(?:two|2) [a-z]+,? (?:where )?one is (an? [a-z]+),?(?: and)? (?:the )?(?:one|other|other one) is (an? [a-z]+)\b/g,
    ' @HERO $1 and $2 ',
  ],
  [
    /\bwithout (?:(?:the|any|an?|my) )?([a-z]+) (?:catch|see|notic|hear|gett|find|wak|spott|smell)ing(?: up)?(?: (?:me|you|us|him|her|it|them))?\b/g,
    ' @FLEE $1 ',
  ],
  [/\b(?:and )?(?:get|go|come) out(?: again| alive| fast)*(?=\s*(?:$|[.,!?@]))/g, ' '],
  [
    /\b((?:the |an? |some )?[a-z]+) (?:stole|steals?) (christmas|easter|halloween)\b/g,
    ' you @FIND presents @FLEE $1 in $2 ',
  ],
  [/\bcarr(?:y|ies) (his|her) (?=(?:baby|babies|child|children|kids?)\b)/g, ' with $1 '],
  // "a boss battle with a giant octopus": it is the boss.
  [
    /\bboss (?:fight|battle)s?(?: ever)? (?:with|against|vs) (an? (?:[a-z]+ )?[a-z]+)(?=\s*(?:$|[.,!?]| and\b| in\b))/g,
    ' @FIGHT $1 boss ',
  ],
  [/\b[a-z]+ is the boss\b/g, ' ^being_the_boss '],
  // "defend the king": nobody fights him.
  [
    /\bdefend(?:s|ing)? (?=(?:the|my|our|your|his|her|an?) [a-z]+(?! (?:from|against)))/g,
    ' @FIGHT @WITH ',
  ],
  [/\b(?:from|out of) (?:an? |the )?burning [a-z]+\b/g, 'from the fire'],
  // "you can pick the colour"
  [
    /\b(?:and )?(?:i|you|we) (?:can )?(?:pick|choose|select|change) (?:the |your |my |an? |own |which )*(?:[a-z]+ )?(colou?r|skin|character|outfit|hero|car|kart|animal)s?\b(?: (?:you|i) (?:want|like))?/g,
    ' ~choosing_the_$1 ',
  ],
  [/\b(dew|rain|water) drops?\b/g, '$1drops'],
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
  [/\bwants to (?:be|become) (?:an? |the )?([a-z]+)\b/g, ' ^being_$1 '],
  // What cats hunt is no weapon.
  [/\blaser (?=(?:dot|pointer|light)s?\b)/g, ' '],
  [/\bfishing(?: game)?(?= .*\b(?:catch|fish)\b)/g, ' ~fishing_rod '],
  [/\babout my country\b/g, ' ~country '],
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
  // "the witch turned everyone into frogs and only I can save them"
  [
    new RegExp(
      `^(${SOMEBODY}) turn(?:s|ed)? (?:[a-z]+ ){1,3}into ([a-z]+)${THEN}(?=(?:only )?(?:i|you|we)\\b)`,
      'g',
    ),
    ' @FLEE $1 @FIND $2 and ',
  ],
  // "the rabbit hides eggs and I must find them"
  [
    /\b((?:the |an? |my )?[a-z]+) (?:hides?|hid|has hidden) (?:the |some |his |her |my |all )?([a-z]+) and (?:i|you|we) (?:must |have to |can |need to )*find (?:them|it)\b/g,
    ' you @FIND $2 @WITH $1 ',
  ],
  // "ghosts steal all the candy and we get it back"
  [
    /\b((?:the |an? |some )?[a-z]+) (?:steals?|stole|took|takes?|has stolen|have stolen) (?:all )?(?:the |our |my |some )?([a-z]+)(?: [a-z]+){0,3} and (?:i|you|we) (?:must |have to |can |need to )*(?:get|find|bring|take|catch|steal) (?:them|it)\b/g,
    ' you @FIND $2 @FLEE $1 ',
  ],
  // "I climb up and monkeys throw bananas"
  [
    /\b((?:i|you|we)\b.*) and (?:the |some |evil )*([a-z]+) (?:throws?|drops?|shoots?|spits?) [a-z]+(?: at (?:me|you|us))?(?=\s*(?:$|[.,!?]))/g,
    '$1 and the $2 @HUNTS ',
  ],
  [/\bfairy ?tales?\b/g, 'story'],
  // "aliens attack the earth"
  [
    /\b(?:attacks?|invades?|destroys?|takes? over|took over) (?:the |our |my |a )?(?:earth|city|town|village|world|castle|planet|kingdom|school|farm|island|house|north pole|arctic)\b/g,
    ' @HUNTS ',
  ],
  [
    /\b(?!the\b|an?\b|world\b|snowball|pillow|food|water)([a-z]+?)s? wars?(?= games?\b|\s*(?:$|[.,!?]))/g,
    ' @FIGHT $1s ',
  ],
  [
    /\bbut the ([a-z]+) (?:always )?(?:moves?|changes?|runs?|flies)(?: around)?(?=\s*(?:$|[.,!?]))/g,
    ' ~moving_$1 ',
  ],
  [
    /\bwants? to be (?:very |really )?(small|big|tall|strong|rich|famous|free|funny|scary|beautiful|pretty|invisible|human|happy)\b/g,
    ' ^$1 ',
  ],
  [/\b(?:chases?|hunts?|follows?|runs? after) it\b/g, ' @HUNTS '],
  [
    /\b(?:with|and|is) (an? (?:[a-z]+ )?[a-z]+) (?:that|who) (?:guards?|protects?|watches) (?:it|them|the [a-z]+)\b/g,
    ' @WITH $1 @HUNTS ',
  ],
  // "the pirates have a party, and you steal their map"
  [
    /^((?:the |an? )?[a-z]+) (.+?) and (?:i|you|we) (?:(?:must|have to|can|want to) )*steal (?:his|her|their)\b/g,
    ' @FLEE $1 and $2 and you @FIND his ',
  ],
  // "a sleeping dragon, and you take his eggs"
  [
    /\b((?:the |an? )?(?:[a-z]+ )?[a-z]+),? (?:and|but) (?:i|you|we) (?:(?:must|have to|can|want to) )*(?:take|steal|grab) (?:his|her|their)\b/g,
    ' @FLEE $1 and you @FIND his ',
  ],
  [/\b([a-z]+) out of (?=(?:the |my |some )?[a-z]+s\b)/g, ' ^$1 '],
  [/\b(rac[a-z]+|karts?|cars?) (.*)\bweapons?\b/g, '$1 $2 ~battle_cars '],
  [/\bplay(?:s|ing)? catch\b/g, ' ^ball_games '],
  [/\bhunting season\b/g, ' @FLEE hunters '],
  // "the king is hungry, bring him 10 cakes"
  [
    /\b(?:the |my |an? )([a-z]+) (?:is|are) (?:very |so |really )*(?:hungry|thirsty|sick|sad|cold|ill)[,.]?(?: and| so)?(?: i| you| we)?(?: must| have to| can)? (?:bring|give|get|find|fetch) (?:him|her|it|them) /g,
    ' you with a pet $1 @FIND ',
  ],
  [/\b(?:and )?beats? (?:his|her|its) (?:chest|drum)s?\b/g, ' '],
  [/\bicecream (?=man\b|lady\b)/g, ' '],
  [/\bmy ((?:little |big )?[a-z]+) as an? ([a-z]+)\b/g, ' @HERO a $2 $1 '],
  // "the food runs away"
  [
    /\b((?:i|you|we)\b.*) (?:and|but) (?:the|my|your|all) ([a-z]+) (?:always |keeps? )?(?:runs?|running|rolls?|flies) away(?=\s*(?:$|[.,!?]))/g,
    '$1 and you @FIND the $2 ',
  ],
  // "the wizard's hat was stolen by a crow"
  [
    /\b(the|my|his|her) (?:([a-z]+) )?([a-z]+) (?:was|is|were|are|got|has been|have been) (?:stolen|taken|kidnapped) by\b/g,
    ' $1 $2 @FIND his $3 @FLEE ',
  ],
  [/\b(?:with|and) (an? [a-z]+) (?:who|that) (?:is|got|gets) lost\b/g, ' and you @FIND $1 '],
  // "she has 5 kittens and they are lost"
  [
    /\b(?:has|have|had|with) ((?:[a-z0-9]+ )?[a-z]+) (?:and|but|who|that) (?:(?:they|he|she|it) )?(?:are|is|got|get|were) (?:all )?lost\b/g,
    ' @FIND $1 ',
  ],
  [/\bdig(?:s|ging)? (?:for|up|out)\b/g, ' ~digging @FIND '],
  [/\bat the (dentist|doctor|vet|hairdresser|barber|airport|gym|disco)\b/g, ' ~at_the_$1 '],
  // "every block is a donut"
  [
    /\b(?:every|each|all)(?: of)?(?: the)? (?:block|platform|step|wall|tree|house)s? (?:is|are) (?:an? )?(?:different )?([a-z]+)\b/g,
    ' ~blocks_of_$1 ',
  ],
  // "escape from a spaceship full of aliens"
  [
    /\b(?:escape|escapes|escaping|get out|gets out|break out)(?: from| of| out)* (?:an? |the |my )?((?:space)?ship|island|castle|cave|prison|school|museum|zoo|lab|factory|mansion|hotel|dungeon|cage|basement|pyramid|temple|hospital)\b/g,
    ' maze @IN the $1 ',
  ],
  [/\b(?:that |which )?(?:is |are )?full of\b/g, ' @OVER '],
  // "a lost balloon wants to go home": nobody looks for it.
  [/\b(an?|the) lost (?=[a-z]+ (?:wants?|who|that|looks?|tries|goes|has)\b)/g, '$1 '],
  // "the fish get stranger": nobody finds a stranger. Of some games that is the whole idea.
  [
    /\b(?:gets?|getting|becomes?) (?:more and )?(?=more\b|(?:fast|slow|hard|dark|deep|old)er\b)/g,
    ' ',
  ],
  [
    /\b(?:gets?|getting|grows?|becomes?) ((?:bigg|small|strong|strang|weird|angri|hungri|scari|tall|long|fatt)er)\b/g,
    ' ^$1 ',
  ],
  [/\b(?:mount|mt) (?:everest|[a-z]+)\b/g, 'mountain'],
  [/\bking of the (?:jungle|beasts|animals)\b/g, 'lion'],
  [/\b(ghost|monster|zombie|vampire|dragon|witch|alien|demon|robot)s? hunting\b/g, ' @FIGHT $1s '],
  [
    /\bon an? (?=(?:flying |white |big )?(?:horse|pony|unicorn|dragon|elephant|camel|donkey|reindeer|llama|ostrich|dinosaur)\b)/g,
    ' with a pet ',
  ],
  // "a giant who sleeps": giants are many things, and here somebody.
  [
    /\bgiants?(?=\s*(?:$|[.,!?]|(?:who|that|and|is|are|lives?|in|wakes?|steals?|sleeps?|wants?|has|eats?|comes?|chases?)\b))/g,
    'giant troll',
  ],
  [/\bliving room\b/g, ' ~living_room '],
  [/\b(?:police|fire) officers?\b/g, 'police'],
  // "giant spider boss battle"
  [
    /\b((?:(?:giant|big|huge|final|evil) )*(?:[a-z]+ )?boss) (?:fight|battle)s?\b/g,
    ' @FIGHT a $1 ',
  ],
  [
    /\bmy favou?rite (?:animal|thing|food|toy|person|colou?r)s? (?:is|are) (?:the |an? )?/g,
    ' @ABOUT ',
  ],
  [/\b(?:the player|my character|the hero) is (?=an?\b|the\b)/g, ' @HERO '],
  [/\bsecret (?=[a-z]+s\b)/g, ' '],
  // "ghosts are afraid of me": what one does with them is not said.
  [/\b(?:are|is) (?:so |very )?(?:afraid|scared|frightened) of (?:me|you|us)\b/g, ' ^afraid '],
  [/\band (?:he|she|it|they) (?:has|have|took|stole|got) my\b/g, ' @HUNTS and you @FIND my '],
  [
    /\bplay(?:s|ing)? with (?:my |the |some )?(dolls?|lego|slime|toys?|cards)\b/g,
    ' ^playing_with_$1 ',
  ],
  // "you jump with a frog": it is the frog who jumps.
  [
    /\b(?:i|you|we) (?:can |have to |must )?(jump|hop|climb) with (an? [a-z]+)\b/g,
    ' @HERO $2 and $1 ',
  ],
  [/\brescue (?:mission|team|game)s?\b/g, ' @FIND people '],
  [/\bthe giants? (gold|treasure|eggs?|crown)\b/g, '$1 @FLEE the giant troll'],
  [/\b(?:is|are) (?:on fire|burning)\b/g, ' @WITH evil flames '],
  [/\bwants? to (?:be|make) friends\b(?! with)/g, ' ^friends '],
  // "a lost sheep and a dog who looks for it"
  [
    /\b(an? (?:[a-z]+ )?[a-z]+) and (an? [a-z]+) (?:who|that) (?:looks?|searches|hunts|chases) (?:for |after )?(?:it|him|her|them)\b/g,
    '$2 @FIND $1',
  ],
  [/\b(?:gets?|is|are) thrown at (?:me|you|us)\b/g, ' @HUNTS '],
  [/\bwild (?=(?:horse|cat|pony|ponie|bunny|bunnie|duck|bird|goat|pig)s?\b)/g, ' '],
  [/^jump(?:ing)? (over [a-z]+) with (an? [a-z]+)\b/g, ' @HERO $2 and jump $1 '],
  [/\b(?:who|that) cooks?\b/g, ' ^cooking '],
  [
    /\b(?:polite|shy|lonely|lazy|clumsy|sleepy|silly) (?=(?:monster|ghost|zombie|vampire|skeleton|alien|troll|yeti)\b)/g,
    'friendly ',
  ],
  [/\b(?:where )?the (?:enemies|baddies|monsters) are ([a-z]+s)\b/g, ' @FIGHT $1 '],
  [/\b([a-z]+s) and ([a-z]+s) fight(?=\s*(?:$|[.,!?]| each))(?: each other)?/g, '$1 @FIGHT $2'],
  [/\b(?:attacks?|invades?) (?:my|our) [a-z]+\b/g, ' @HUNTS '],
  [/\b(?:wants?|tries|try) to (?:catch|get|eat|bite|steal) it\b/g, ' @HUNTS '],
  [/\bjump (?:and|n) run\b/g, 'platformer'],
  // "you fly with a dragon": it is a friend.
  [
    /\b((?:fly|play|walk|go|travel|live|danc|explor|run|swim|sing|sleep|adventur|hang out|talk|work)(?:s|e|es|ing|ning)?) with (?:an?|the) (?!bad|evil|mean|scary|giant)/g,
    '$1 with a pet ',
  ],
  // "my mom must not see me"
  [
    /\b([a-z]+) (?:must not|mustnt|should not|shouldnt|may not|cant|dont|doesnt|is not allowed to) (?:see|catch|find|notice|hear|get|spot) (?:me|you|us|him|her|it|them)\b/g,
    '$1 @HUNTS ',
  ],
  [/\b((?:an? |the )?[a-z]+) (?:that|who) (?:got|gets|was|is) lost\b/g, ' @HERO $1 in a maze '],
  [
    /\b(?:you are|i am) ((?:all )?(?:alone|lost|stuck|trapped)(?: [a-z]+){0,4}?) with an? /g,
    'you $1 with a pet ',
  ],
  [/\b(?:on|at) (?:the )?top (?:there )?is (?=an?\b)/g, ' with '],
  [/\b(an?|the) lost (?=(?:temple|city|island|world|kingdom|treasure|cave|land)\b)/g, '$1 '],
  [/\bcoral (?=reef|world)/g, ' '],
  [/\bbirthday (?=games?\b)/g, ' '],
];
