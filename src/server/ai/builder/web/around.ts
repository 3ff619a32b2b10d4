import { COLORS } from '../words/colors';
import { RELATIVE } from '../words/relatives';

const NAMED = '(?: [a-z]+)?';
const SOMEBODY = `(?:he|she|(?:my|our|his|her) (?:\\w+ )?(?:${RELATIVE}${NAMED}|kids|children|students|boys|girls|twins|friends))`;

/** "put it back to apples" says what it shall be; "put it back to normal" does not. */
export const BACK_TO =
  /^(?:(?:no|please|can you|could you) )*(?:put|change|turn|make) (it|them|the \w+) back (?:in)?to (?=(?:(?:an?|the) )?(?!(?:normal|before|default|original|old|start)\b)[a-z]+(?: please)?\W*$)/i;

const COLOR = Object.keys(COLORS).join('|');

/** What stands around a wish for a page, and what it asks for without that. */
const AROUND: [said: RegExp, asked: string][] = [
  // "rite snake on the top", "a hart"
  [/^((?:(?:please|can|could|you|and|now|then|ok) )*)(?:rite|wright|right) (?=\w+ )/i, '$1write '],
  [/\bhart(s?)\b/gi, 'heart$1'],
  // "put a heart next to the score" asks for no more lives.
  [
    /^(?:(?:please|can|could|you|and|now) )*(?:put|draw|paint|show) (an? heart|hearts) (?:on|next to|beside|under|above|over|around|at) .*$/i,
    'put $1 in the background',
  ],
  // "no smaller then before", "can the worm be smaller than now"
  [
    /(?<=\b\w+er) (?:then|than) (?:before|now|that|this|it (?:was|is)|they (?:were|are))(?: (?:before|now))?\W*$/i,
    '',
  ],
  // "no, faster", and not "no timer"
  [/^no,? (?=(?:fast|slow|bigg|small|hard|easi|long|short|dark|bright|high|low|quick)er\W*$)/i, ''],
  // "its tiny": nobody is to become so.
  [
    /^(?:but )?(it|he|she|they|(?:the|my) \w+)(?:['’]?s|['’]?re| is| are) (?:(?:still|so+|really|very|just) )*(tiny|small)(?: now)?\W*$/i,
    '$1 is too $2',
  ],
  [/^(?:i am|i['’]?m) (?:(?:still|so+|really|very) )*(tiny|small)\W*$/i, 'make me bigger'],
  [/^(?:but )?(?:that|it)(?:['’]?s| is) (?:still )?not enough\W*$/i, 'not enough'],
  // "it looks weird make it a bowl"
  [
    /^(?:it|he|she|that|they) (?:looks?|is|are) (?:(?:so|too|very|really) )?(?:ugly|weird|boring|strange|silly|stupid|funny|bad)[,.]? (?=(?:please )?(?:make|turn|change|can|could) (?:you |it|him|her|them))/i,
    '',
  ],
  // Rain would only fall before the rocks.
  [/\b(be|into|to|an?) (an? )?raindrop(s?)(?=\W*$)/i, '$1 $2drop$3'],
  // "make everything slower but not the basket": not the basket alone.
  [
    /^make (?:everything|all|the game) ((?:fast|slow|hard|easi)er)(?:,? (?:but|and) not (?:the )?\w+)?\W*$/i,
    'make the game $1',
  ],
  // "take the cat away and put a planet"
  [
    /^(?:take|remove|delete) (the \w+) (?:(?:away|out|off) )?and (?:put|add|make) (an? \w+)(?: there| instead| in)?\W*$/i,
    'turn $1 into $2',
  ],
  // "i want to be pink and the rocks blue"
  [
    new RegExp(
      `^(?:i want to be|can i be|make me) (${COLOR}) and (?:make )?(the \\w+) (?:to be )?(${COLOR})\\W*$`,
      'i',
    ),
    'make me $1 and make $2 $3',
  ],
  // "i dont want the upgrade to get more expensive"
  [
    /^i (?:dont|don['’]t|do not) want (the \w+) to (?:be|get|become|cost) (?:(?:so|more|that) )+(?:expensive|much)?\W*$/i,
    'make $1 cheaper',
  ],
  // "the sharks are scary for my sister", "she likes dolphins more"
  [
    /(?<=^(?:the|my) \w+ (?:is|are) (?:so |too |very )?(?:scary|boring|ugly)) for (?:me|him|her|us|my (?:\w+ )?\w+)\W*$/i,
    '',
  ],
  [
    new RegExp(
      `^(?:i|${SOMEBODY}) likes? (?!it\\b|this\\b|that\\b)(\\w+s) (?:more|better)\\W*$`,
      'i',
    ),
    'i want $1 instead',
  ],
  [/^(?:make it |back to )*normal again\W*$/i, 'make it normal speed again'],
  [/^(?:(?:ok|but|no|well),? )*not (?:that|so) (?:big|giant|huge|large)\W*$/i, 'not that big'],
  // "make the apples little burgers"
  [
    /^((?:make|turn|change) (?:the|my) \w+ (?:(?:in)?to )?)(?:little|tiny|cute|funny) (?=(?!bit\b)\w+\W*$)/i,
    '$1',
  ],
  [/^(?:the|my) (\w+) should be (?:called|named) (?=[A-Z]\w+\W*$)/, 'name the $1 '],
  [
    new RegExp(`^make the (?:${COLOR}) (dark|light|bright)er\\W*$`, 'i'),
    'make the background $1er',
  ],
  // "my friend says its a baby game"
  [
    /^.*\b(?:its|it['’]s|it is|thats|that['’]s) (?:an? )?(?:baby game|for babies|babyish)\W*$/i,
    'it is too easy',
  ],
  [new RegExp(`^an? (${COLOR}) one\\W*$`, 'i'), 'make it $1'],
  // "he needs to be smaller"
  [
    /^((?:and |but )?(?:he|she|it|they|(?:the|my) \w+)) (?:needs?|has|have|ought) to be (?=(?:\w+ )?\w+er\W*$)/i,
    '$1 should be ',
  ],
  // "it should be a river not a road", "a street not space": of what no picture shows it has at least the colour.
  ...Object.entries({ gray: 'street|road|highway', blue: 'river|lake|pool|aquarium' }).map(
    ([color, places]): [RegExp, string] => [
      new RegExp(
        `^(?:(?:make |can |could )?(?:the (?:background|sky|floor)|it) (?:(?:should|to|be|like) )*an? (?:${places})\\b.*|(?:an? )?(?:${places}) (?:and )?(?:not|instead of) .*)$`,
        'i',
      ),
      `make the background ${color}`,
    ],
  ),
  // "i want to be blue not green"
  [
    new RegExp(
      `^(?!.*\\bwrite\\b)(.*\\b(?:${COLOR})),? (?:and )?(?:not|instead of) (?:the )?(?:${COLOR})\\W*$`,
      'i',
    ),
    '$1',
  ],
  [/^no,? (?=(?:make|change|turn|put|add|give|can|could) )/i, ''],
  // "why is the banana so small"
  [
    /^why (?:is|are) (it|they|(?:the|my) \w+) (?:so|too) (small|big|tiny|huge|fast|slow|hard|easy)\W*$/i,
    '$1 is too $2',
  ],
  // "blue letters on yellow"
  [
    new RegExp(
      `^(?:i want )?(${COLOR}) (letters|writing|text) on (?:an? )?(${COLOR})(?: background)?\\W*$`,
      'i',
    ),
    'make the background $3 and make the $2 $1',
  ],
  [/^start (?:a (?:bit|little) )?(\w+er)\W*$/i, 'make it $1'],
  [/^more \w+ (?:per|each|every|for (?:each|every|an?|one)) click\W*$/i, 'more coins each time'],
  // "can you add more stuff"
  [
    /^(?:(?:can|could|you|please|i|want|add|put|have|make) )*(?:more|some|other|fun|cool) (?:fun |cool )?(?:stuff|things)(?: to do)?\W*$|^like what\W*$/i,
    'its boring',
  ],
  // "aaaaa too fast"
  [/^(?:a{2,}h*|hm+|u+gh+|omg)\b\W+(?=\w+ \w)/i, ''],
  // "and the rocks are other cars"
  [/^and ((?:the|my) \w+s) are (?:the |other )?(?=\w+s\W*$)/i, '$1 should be '],
  // "still a bit fast for Ida"
  [
    /^still (?:(?:a (?:bit|little)|quite|very|way|much) )?(?:too )?(fast|slow|hard|easy|big|small)\b.*$/i,
    'still too $1',
  ],
  // "make it crazy fast"
  ...Object.entries({ fast: 'faster', slow: 'slower', hard: 'harder', easy: 'easier' }).map(
    ([how, more]): [RegExp, string] => [
      new RegExp(
        `^(make (?:it|the \\w+|my \\w+)) (?:crazy|super|mega|ultra|extra|insanely) ${how}\\W*$`,
        'i',
      ),
      `$1 much ${more}`,
    ],
  ),
  // "the snake i mean"
  [/^((?:the|my) \w+),? i (?:mean|meant)\W*$/i, 'no $1'],
  // "make the word lost big and red"
  [
    new RegExp(`^make the words? \\S+ (?=(?:big|small|huge|${COLOR}|\\w+er)\\b)`, 'i'),
    'make the text ',
  ],
  // "and the upgrade 500"
  [
    /^(?:and )?(?:make )?the (\w*upgrade) (?:for |should be |be )?(\d+)(?: coins)?\W*$/i,
    '$2 coins for the $1',
  ],
  [/^((?:(?:can|could) you |please )*make the \w+) not so far apart\W*$/i, '$1 closer together'],
  // "and why do i lose", "so can it be bigger"
  [
    /^(?:(?:and|so|but|ok|okay|then|well|or)\b\W*)+(?=(?:why|how|what|who|where|when|is|are|do|does|did|can|could|make|change|turn|put|add|give|let|(?:the|my) \w+ (?:is|are|looks?))\b)/i,
    '',
  ],
  // "that was so fun can we make another one"
  [
    /^(?:that|it|this) (?:was|is) (?:so |really |very )*(?:fun|cool|great|awesome|funny)[,.!]* (?=(?:can|could|now|lets|make|i want|add)\b(?!.*\banother one\b))/i,
    '',
  ],
  [
    /^(?:it|this|that|the \w+) hurts? (?:my|her|his|our) eyes,? (?:so |and )?(?=(?:can|could|make|please)\b)/i,
    '',
  ],
  // "add a shark picture please"; what is to be written stays whole.
  [/^(?!.*\b(?:write|says?|saying)\b)(\S+ \S+ .+?),? (?:please|pls|plz)\W*$/i, '$1'],
  // "can the floor be grass"
  [
    /^((?:can|could|make|turn) )?the floor (?=(?:should |to )?(?:be |into )?(?:grass|sand|snow|ice|water|lava)\b)/i,
    '$1the background ',
  ],
  // "change it to Apple Alarm", "and the title Goal Clicker"
  [/^(?:change|rename) it to (?=[A-Z]\w+ [A-Z])/, 'call it '],
  [/^(?:and )?the (?:title|name) (?=[A-Z])/, 'make the title '],
  [/^(?:and )?the background like (?=(?:an? |the )?\w+\W*$)/i, 'make the background like '],
  // "10 goals for a click"
  [
    /^(\d+) \w+ (?:for|per|with) (?:an?|each|every|one) click\W*$/i,
    'i want $1 points when i click',
  ],
  // "the rocks can be the aliens"
  [/^((?:the|my) \w+) (?:can|could|may) be (?:the )?(?=(?:an? )?\w+\W*$)/i, '$1 should be '],
  // "the snake is green too thats confusing"
  [
    new RegExp(
      `^((?:the|my) \\w+) (?:is|are) (?:also )?(?:${COLOR})(?: too| as well| already)?,? (?:and |but )?(?:that|it)(?: is|['’]?s) (?:so |too )?\\w+\\W*$`,
      'i',
    ),
    '$1 is ugly',
  ],
  // "hi whats this"
  [/^(?:hi|hey|hello|hallo)\b\W*(?=(?:what|how|why|who|where|can|could|make|i|please)\b)/i, ''],
  // "my little cousin cant press the keys so fast"
  [
    new RegExp(
      `^(?:i|${SOMEBODY}|they|we) (?:can['’]?t|cannot) (?:press|push|type|click|move|react|steer)\\b.*\\b(?:so|that|this|too) (?:fast|quick(?:ly)?)\\W*$`,
      'i',
    ),
    'make it slower',
  ],
  // "the blue sky is boring"
  [
    new RegExp(
      `^(the|my) (?:${COLOR}) (?=\\w+ (?:is|are|looks?) (?:so |too |very |really )?(?:boring|ugly|bad|stupid|weird)\\W*$)`,
      'i',
    ),
    '$1 ',
  ],
  // "name the cat Minka", "the cats name is Minka", "my cat is called Muffin, can it be called that too"
  [
    /^(?:(?:please|can you|could you|can i|can we|i want to|lets?) )*(?:name|call) (?:him|her|(?:the|my) (?!game\b|page\b|title\b|it\b)\w+) (?!it\b|that\b|something\b|the\b|an?\b)(\w+(?: \w+)?)\W*$/i,
    'write $1',
  ],
  [
    /^(?:the (?!game|page)\w+?['’]?s|(?:his|her|its) name|the name of (?:the|my) (?!game|page)\w+) (?:name )?(?:should be|must be|is) (?=[A-Z]\w+\W*$)/,
    'write ',
  ],
  [
    /^.*\b(?:called|named) ([A-Z]\w+)\b.*\b(?:called|named|name|have) (?:that|it|so|the same)(?: \w+)?(?: too)?\W*$/,
    'write $1',
  ],
  // "panda clicker is a better name"
  [
    /^(?!it\b|that\b|this\b)(.{3,30}?) (?:is|would be|sounds like) an? (?:much |way )?(?:better|cooler|nicer|good|funnier) (?:name|title)\W*$/i,
    'call it $1',
  ],
  // "i like strawberries more than apples"
  [
    /^(?:i|we) (?:like|love) (?!the\b|it\b|this\b)(\w+) (?:more|better) than (?:the )?(?!the\b|it\b|this\b)(\w+)\W*$/i,
    'turn the $2 into $1',
  ],
  // An orange is something else.
  [/^((?:the|my) \w+) should be (?=orange\W*$)/i, 'make $1 '],
  [/\b(an?) (?:wider|larger|taller|huger) (?=\w)/i, '$1 bigger '],
  [/^(make it dark(?:er)?) outside\b/i, '$1'],
  // "other fruit please"
  [
    /^(?:(?:some|i want|can i have|can there be) )*other (?!letters|words|colou?rs?|keys|games?|things?|ones?|people|music)(\w+?)s?(?: please)?\W*$/i,
    'different $1s',
  ],
  // "i want a really long worm at the start"
  [
    /^i want an? (?:(?:really|very|super|so) )*(long|small|fast|slow) (\w+)(?: (?:at|from) the (?:start|beginning))?\W*$/i,
    'make the $2 $1er',
  ],
  // "the basket isnt big enough", "it doesnt go fast enough when i press the arrow"
  ...Object.entries({ big: 'small', fast: 'slow', easy: 'hard', hard: 'easy', long: 'short' }).map(
    ([how, not]): [RegExp, string] => [
      new RegExp(
        `^(it|he|she|they|(?:the|my) \\w+) (?:is|are|does|do|was)(?: not|n['’]?t) (?:(?:go|move|run) )?${how} enough\\b.*$`,
        'i',
      ),
      `$1 is too ${not}`,
    ],
  ),
  // "instead of coins it should say bamboo"
  [/^instead of (?:the )?(\w+) (it should (?:say|be) .+?)\W*$/i, '$2 instead of $1'],
  // Elsewhere "a million" is only many.
  [/\ba million (?=\w)/i, '1000000 '],
  [/\ba billion (?=\w)/i, '1000000000 '],
  [/\ba thousand (?=\w)/i, '1000 '],
  // "she would love it if there were unicorns"
  [
    new RegExp(
      `^(?:i|${SOMEBODY}|they|we) (?:would |['’]d )?(?:really )?(?:love|like|prefer) it if (?:there (?:were|was|are|could be)|it had) `,
      'i',
    ),
    'i want ',
  ],
  // "my daughter finds the brown basket ugly, could it be purple"
  [
    new RegExp(
      `^${SOMEBODY} (?:finds?|thinks?) (the|my) (?:(?:${Object.keys(COLORS).join('|')}) )?(\\w+) (?:is |are )?(?=(?:ugly|boring|scary|weird)\\b)`,
      'i',
    ),
    '$1 $2 is ',
  ],
  // "she is a bit slow with the keys"
  [
    new RegExp(`^${SOMEBODY} (?:is|are) (?:\\w+ ){0,2}slow (?:with|at|on)\\b.*$`, 'i'),
    'make it slower',
  ],
  [/^not (?:the |my )?\w+,? (?:but )?(?=(?:the|my) \w+\W*$)/i, 'no '],
  // "my kids find the game a little slow", "cool but slow"
  [
    new RegExp(
      `^${SOMEBODY} finds? (it|this|the \\w+) (?:(?:a (?:little|bit)|too|so|very|quite|really) )?(\\w+)\\W*$`,
      'i',
    ),
    '$1 is too $2',
  ],
  [
    /^(?:it['’]?s? (?:is )?)?(?:cool|nice|good|fun|great|ok),? but (?:it['’]?s? (?:is )?)?(?:(?:a (?:little|bit)|too|so|very|kinda) )?(?=(?:slow|fast|hard|easy|boring|small|dark|short)\W*$)/i,
    'it is too ',
  ],
  [
    /^(?:it is|its|it['’]s|this is) (?:\w+ )?(?:fun|cool|nice|good|great),? but (?=(?:the|my|i|it) )/i,
    '',
  ],
  [
    /^(?:and |so |ok )?(?:what now|now what|what next|and now|i (?:bought|have|got) everything)\W*$/i,
    'its boring',
  ],
  [/^why (?:are|is) there no (?!end\b)(?=\w+\W*$)/i, 'add '],
  [/^more th[ae]n \d+ (?=\w+\W*$)/i, 'more '],
  [/^i want ((?:the|my) \w+) to be /i, '$1 should be '],
  [/^(?:only|just) (\w+)(?: then)?\W*$/i, '$1'],
  // "it was fine with the cat"
  [
    /^(?:it was|i liked it) (?:better|fine|good|nicer?|cooler|more fun) (?:with|as) (?:the |an? )?(\w+)\W*$/i,
    'make it a $1',
  ],
  [
    /^can there be (an? \w+ that (?:eats|catches|collects|dodges) \w+) instead\W*$/i,
    'i want to be $1',
  ],
  [/^can (it|he|she|the \w+) (?:turn|change) into (?=an? \w+\W*$)/i, 'make $1 '],
  [/^(?:put|give me) (?:the|my) (lives|hearts|time) back\W*$/i, 'more $1'],
  [/^and (?=the \w+ should be called )/i, ''],
  [
    /^((?:please |can you |could you )*(?:put|add|draw|there should be|can there be|i want)) ((?:an?|the) (?:\w+ ){0,2}\w+) (?:picture|photo|pic)(?= (?:in|at|on) the |\W*$)/i,
    '$1 $2',
  ],
  [/^(?:the |my |each )?clicks? should (?:count|give|be) double\W*$/i, 'more coins each time'],
  [/^(?:(?:and|i want) )*(?:some )?(\w+s) to (eat|catch|collect)\W*$/i, 'i want to $2 $1'],
  [
    /^(?:i want (?:it|the \w+) to|(?:can|could) (?:it|you|the \w+)|make (?:it|the \w+)) play (?:some )?(?:music|an? (?:\w+ )?song|jingle bells)(?: when (?:you|i|we) (?:open|start) it)?\W*$/i,
    'add music',
  ],
  // "can the game be pink for my sister"; a card for her is another matter.
  [
    new RegExp(
      `(?<=^(?:can|could|make|give|add|put|i want) (?!.*\\b(?:card|page|letter|poster|invitation|sign|list)\\b).*) for (?:my|our) (?:\\w+ )?${RELATIVE}s?\\W*$`,
      'i',
    ),
    '',
  ],
  [/^(?:i|we) (?:really )?(?:like|love) (?:it|this|the game),? but (?=(?:the|my|i|its?) )/i, ''],
  // "the cat is cute, but a bit large"
  [
    /^((?:the|my) \w+|it|he|she) (?:is|are|looks?) \w+,? but (?:it is |it['’]?s )?(?:a (?:bit|little)|too|so|very|kinda|quite) (\w+)\W*$/i,
    '$1 is too $2',
  ],
  [/^(?:is|would) it (?:be )?possible (?:that|if) /i, ''],
  // "its unfair the rocks are too big"
  [
    /^(?:it['’]?s|it is|that['’]?s|this is) (?:(?:so|really|very|too) )?(?:unfair|not fair|annoying|stupid|mean)[,.]? (?:(?:because|cause|that|when|how) )?(?=(?:the|my|they|i|there|its?|it['’]s) )/i,
    '',
  ],
  // "give me 9 lives like a cat"
  [
    /(?<=\b(?:\d+|one|two|three|five|ten) (?:life|lives|hearts?|seconds|minutes|points|coins)) (?:like|as) (?:an?|the|my|in) .*$/i,
    '',
  ],
  [/^(they|the \w+) (?:are|have) all the same colou?r\b.*$/i, '$1 should be different colours'],
  // "100 coins is too much for it"
  [
    /^\d+ \w+ (?:is|are) (?:way |much )?(?:too|to|so) (?:much|many|expensive|hard to get)\b.*$/i,
    'it costs too much',
  ],
  // "it should be Marie not Mary", "i spelled soup wrong its soupe"
  [
    /^.*\b(?:spell?ed|spelt|wrote) (\w+) wrong,? (?:it['’]?s|it is|it should be|write|with) (\w+)\b.*$/i,
    'change $1 to $2',
  ],
  // "i want music when you open it", "can it play music", "put a timer so its a race"
  [
    /(?<=\w \w+) when (?:you|i|we|he|she) (?:open|start|opens|starts) (?:it|the (?:page|game))\W*$/i,
    '',
  ],
  [
    /^((?:(?:can|could) you |please |i want |now )*(?:put|add|make|give|have)\b.{4,}?),? so (?:that )?(?:it['’]?s|it is|it can be|we can|i can|it looks) .*$/i,
    '$1',
  ],
  // "i want to catch presents for christmas"
  [/(?<=\w \w+) for (?:christmas|xmas|halloween|easter|winter|summer|my birthday)\W*$/i, ''],
  // "how do i make it stop when i have 20"
  [
    /^(?:how (?:do|can) i make it|can it|it should|make it|i want it to) (?:stop|end|finish|be over) (?:when|at|after|with) (?:(?:i|you) (?:have|get|got|reach) )?(\d+)(?: (?!sec|min)\w+)?\W*$/i,
    'i win with $1 points',
  ],
  // "change the basket into my dads car"
  [
    new RegExp(`(?<=\\b(?:into|be|to) )(?:my|our|his|her) ${RELATIVE}['’]?s (?=\\w+\\W*$)`, 'i'),
    'a ',
  ],
  // "my worm is called Willi write that on top"
  [
    /^.*\b(?:called|named|name is|name['’]?s) ([A-Z]\w+)\b.*\b(?:write|put) (?:that|it|(?:his|her|the) name)\b.*$/,
    'write $1',
  ],
  // "make it slower but more of them"
  [
    /^(make (?:the|my) (\w+) (?:\w+ )?\w+er),? (?:but|and) (more|less|fewer) of (?:it|them)\W*$/i,
    '$1 and $3 $2',
  ],
  [/(?<=\w \w+) like (?:crazy|mad)\W*$/i, ''],
  // "and a football for Yusuf"
  [/(?<=^(?:and |add |put )*an? \w+) for [A-Z]\w+\W*$/, ''],
  // "can you congratulate him when he has 15 points"
  [
    /^(?:(?:can|could) (?:you|it) |please )*(?:congratulate|praise|cheer for|cheer) (?:me|him|her|us|them) (?=(?:when|at|if|after)\b)/i,
    'it should say Well done ',
  ],
  // "thats boring delete it"
  [
    /^(?:that|it|this)(?:['’]?s| is) (?:so |too )?(?:boring|ugly|wrong|bad|stupid|silly)[,.]? (?=(?:delete|remove|take|put|change)\b)/i,
    '',
  ],
  // "i want it blue with fishes swimming"
  [
    new RegExp(
      `^(?:i want|make|can) (?:it|this|the page) (?:be |in )?(${COLOR}) (?:with|and) (\\w+s)(?: \\w+ing)?\\W*$`,
      'i',
    ),
    'make the background $1, background with $2',
  ],
  // "make it the same pink as the background", "make it purple quick"
  [new RegExp(`\\bthe same (${COLOR}) as .*$`, 'i'), '$1'],
  [
    new RegExp(
      `(?<=^make (?:it|the \\w+) (?:${COLOR})) (?:quick|quickly|fast|right now)\\W*$`,
      'i',
    ),
    '',
  ],
  [/^the (?:name|title) is (?=[A-Z])/, 'make the title '],
  // "let me go to the top too"
  [
    /^(?:can i|let me|i want to|why cant i) (?:go|move|fly|walk)(?: up| down)? to the (?:top|bottom)\b.*$/i,
    'i want to move up and down',
  ],
  // "feed him carrots", "i want to catch with a bucket"
  [
    /^(?:can i |i want to |please )?feed (?:him|her|it|them|the \w+|my \w+) (?:with )?(?:some )?(\w+)\W*$/i,
    'the food should be $1',
  ],
  [/^i want to (?:catch|collect)(?: (?:them|it))? (?:with|in) (an? \w+)\W*$/i, 'i want to be $1'],
  // "what happens at the wall"
  [
    /^what happens (?:at|by|on) (?=the (?:wall|edge|side|border)s?\b)/i,
    'what happens when i touch ',
  ],
  // "its not going when i press w", "make w work"
  [/^.*\bwhen i press [wasd]\W*$|^make (?:the )?[wasd](?: key)? work\W*$/i, 'i want to use wasd'],
  [/^(?:can|could) (the \w+) be called /i, '$1 should be called '],
  // "add a goal then, 500 coins"
  [
    /^(?:add|make|put|i want|set) an? (?:goal|target|aim)\b.*?\b(\d+)(?: \w+)?\W*$/i,
    'i win with $1 points',
  ],
  // "im a girl so the player should be a girl"
  [/^i['’]?a?m an? (girl|boy),? so .*\b(?:player|me|guy|hero|ship|one)\b.*$/i, 'i want to be a $1'],
  // "under that write i like unicorns"
  [
    /^(?:and )?(?:under|below) (?:it|that|this|there),? (?:please )?(?:write|put) (?!an? )/i,
    'write ',
  ],
  [/^(i want|can i|i would like) to have (?=an? |more |\d)/i, 'i want '],
  [new RegExp(`^(?:(?:ok|then|well|maybe|hm+|no|just)\\W+)+(${COLOR})(?: then)?\\W*$`, 'i'), '$1'],
  // "can he eat sheep"
  [/^(?:can|could) (he|she|it|they|(?:the|my) \w+) (?=(?:eat|catch|collect) )/i, '$1 should '],
  [/^i have a question\W+/i, ''],
  // "put my score in gold"
  [new RegExp(`^(?:put|make|write|show) ((?:the|my) \\w+) in (${COLOR})\\W*$`, 'i'), 'make $1 $2'],
  [/^make the upgrade better\W*$/i, 'make the upgrade cheaper'],
  // "a picture of a house behind the cat"
  [/^.*\b(?:picture|photo|drawing) of (an? \w+) behind .*$/i, 'put $1 in the background'],
  // "make the worm eat pizza"
  [/^make (him|her|it|them|(?:the|my) \w+) (?=(?:eat|catch|collect) )/i, '$1 should '],
  // "yellow apple green worm"
  [
    new RegExp(`^(?:an? )?(${COLOR}) (\\w+),? (?:and )?(?:an? )?(${COLOR}) (\\w+)\\W*$`, 'i'),
    'make the $2 $1 and make the $4 $3',
  ],
  // "can you draw a better spaceship"
  [
    /^(?:(?:can|could) you |please )*(?:draw|make|i want|give me|do) (?:me )?an? (?:better|nicer|cooler|prettier|different) (\w+)\W*$/i,
    'change the $1',
  ],
  [
    /^i (?:dont|don['’]t) like (?:the )?(\w+),? (?:but )?i (?:like|love|want) (?!the\b|it\b|to\b|an?\b)(\w+)\W*$/i,
    'turn the $1 into $2',
  ],
  [/(?<=^make (?:it|the \w+|my \w+) )the (small|fast|slow|long)est\b/i, '$1er'],
  [/(?<=^make (?:it|the \w+|my \w+) )the biggest\b/i, 'bigger'],
  // "500 coins should be the end"
  [/^(\d+) (?!sec|min)\w+ should be the (?:end|goal|target)\W*$/i, 'i win with $1 points'],
  [/^(?:(?:a (?:little|bit)|much) )?(\w+er) still\W*$/i, '$1'],
  // "it dies too easy"
  [
    /^.*\b(?:die|dies|dying|lose|loses|crash(?:es)?) (?:way |much )?(?:too|so) (?:eas(?:y|ily)|fast|quick(?:ly)?|soon|much|often)\b.*$/i,
    'make it easier',
  ],
  [/^i want to click (?:on )?(?=an? \w+\W*$)/i, 'make it '],
  // "can the snake be on grass"
  [
    /^(?:can|could) (?:the|my) \w+ be (?:in|on|at) (?:the |an? )?(?!top\b|bottom\b|middle\b|left\b|right\b|page\b|screen\b)(\w+)\W*$/i,
    'the background should be $1',
  ],
  [
    new RegExp(`^make (?:the game|everything|it all) (?=(?:${COLOR})\\b)`, 'i'),
    'make the background ',
  ],
  [/^(?:is there (?:a|any) way to |how can i )?stop the game\W*$/i, 'how do i stop it'],
  [
    new RegExp(
      `^(?:i want |can i have |and )*((?:dark |light )?(?:${COLOR})) (?:background|water|sky|grass|sea|ground|floor|space|universe)(?: please)?\\W*$`,
      'i',
    ),
    'make the background $1',
  ],
  // "choo choo write that"
  [/^(?!(?:can|could|please|just|ok|now|then)\b)(.{3,}?),? write (?:that|it)\W*$/i, 'write $1'],
  // "the text says score i want it to say points"
  [
    /^(?:the (?:text|title)|it) says (\w+),? (?:but )?i want (?:it to say )?(\w+)\W*$/i,
    'change $1 to $2',
  ],
  // "the black background is boring make it grass"
  [
    new RegExp(
      `^(the|my) (?:${COLOR}) (?=\\w+ (?:is|are|looks?) .*\\b(?:make|turn|change|can)\\b)`,
      'i',
    ),
    '$1 ',
  ],
  [/^yes,? (?=(?:i want|make|can|please|do|add)\b)/i, ''],
  [new RegExp(`^write (?:it|that|this) in (?=(?:${COLOR})\\W*$)`, 'i'), 'make the text '],
  [/\b(?:double|twice) (?:as|so) (?:wide|big|large|long)\b/i, 'much bigger'],
  // "make it a page about me, im Finn"
  [/^.*\bpage about me,? (?:i['’]?m|i am|my name is) (?=[A-Z]\w+\W*$)/, 'write '],
  // "ok thats good but faster"
  [
    /^(?:ok )?(?:that|it|this)(?:['’]?s| is) (?:\w+ )?(?:good|better|nice|great|cool|fine|ok),? but (?:an? (?:bit|little) )?(?=(?:more|less|\w+er)(?: \w+)?\W*$)/i,
    'make it ',
  ],
  // "what if i get hit"
  [
    /^what if (?=(?:i|it|they|the \w+) (?:get|gets|die|dies|lose|touch|touches|hit|hits|miss|fall|falls|crash|win)\b)/i,
    'what happens if ',
  ],
  // "i want the cat to be our rabbit Snowy"
  [/(?<=\b(?:be|into) )(?:our|my|his|her|an?) (\w+) (?:called |named )?[A-Z]\w+\W*$/, 'a $1'],
  // "can the fox be on the page"
  [
    /^(?:can|could) (?:the|my|an?) (\w+) be (?:on|in) (?:the|my|this) (?:page|picture|card|poster)\W*$/i,
    'put a $1 in the background',
  ],
  // "i only have 3 lives can i have 6"
  [
    /^i (?:only )?(?:have|got) (?:\d+|one|two|three) (\w+),? (?:(?:but|and|so) )?(?:can i have|i want|i need|give me|make it) (\d+)\W*$/i,
    'i want $2 $1',
  ],
  // "make the ghosts not scary"
  [
    /^(?:(?:can you|please) )*make ((?:the|my) \w+) (?:look )?(?:not|less) (?:so |as |that )?(?:scary|mean|creepy|ugly)\W*$/i,
    '$1 is too scary',
  ],
  // "i cant jump over them they are too high"
  [
    /^(?:i|he|she|we|my \w+) (?:can['’]?t|cannot|never|can never) jump (?:over |onto |on )?(?:it|them|that|high enough|the \w+)\b.*$/i,
    'i want to jump higher',
  ],
  // "she gets hungry too quick"
  [
    /^(?:he|she|it|they|the \w+|my \w+) (?:gets?|is) (?!over\b)\w+ (?:too|to|so) (?:fast|quick|quickly|soon)\W*$/i,
    'make it slower',
  ],
  // "put the score bigger", "turn the cat in a hamster"
  [/^((?:please |can you )*)put ((?:the|my) (?:\w+ )?\w+|it|them) (?=\w+er\W*$)/i, '$1make $2 '],
  [
    /^((?:please |can you )*(?:turn|change) (?:(?:the|my) \w+|me|it|him|her|them)) in (?=(?:an? )?\w+\W*$)/i,
    '$1 into ',
  ],
  [
    /^(.*\bthe (?:text|writing|words|letters|score|numbers?)) (?:at|on) the (?:top|bottom) (?=\w)/i,
    '$1 ',
  ],
  [/^(?:(?:can|could|should|may) )?the (?:title|name|heading) (?:should )?be /i, 'make the title '],
  [/^(?:and )?my name,? (?=[A-Z]\w+\W*$)/, 'write '],
  // "there are no clouds", "can birds fly in the sky"
  [/^there (?:are|is) no (?=\w+\W*$)/i, 'add '],
  [
    /^(?:can|could) (?:there be |some )?(\w+s) (?:fly|float|swim|be) (?:around )?in the (?:sky|background)\W*$/i,
    'add $1 to the background',
  ],
  [/^(\w.{2,30}) as (?:the|a|its) (?:name|title)\W*$/i, 'call it $1'],
  // "can you write the score in german? “Punkte”"
  [
    /^(?:(?:can|could) you |please )*(?:write|call|say) the (\w+) in \w+\W+(\w+)\W*$/i,
    'change $1 to $2',
  ],
  // "i dont like the black, make it grass"
  [
    new RegExp(
      `^i (?:dont|don['’]t) like the (?:${Object.keys(COLORS).join('|')})\\W+(?:make it|i want|can it be) (?:like )?(?!\\w+er\\b)(\\w+)\\W*$`,
      'i',
    ),
    'the background should be $1',
  ],
  [/^i think (?:that )?(?=(?:its?|the|there|they|this) )/i, ''],
  // "she says it is too hard", "no i meant the rocks are too fast"
  [
    new RegExp(
      `^(?:and |but )?(?:(?:they|${SOMEBODY}) (?:says?|said|thinks?|finds?)|(?:(?:no|oh|sorry|wait)\\W+)*i (?:mean|meant)) (?:that )?(?=(?:its?|the|there|they|this) )`,
      'i',
    ),
    '',
  ],
  // "change saturday to sunday mama says"
  [new RegExp(`,? (?:(?:my )?(?:${RELATIVE}|mama|papa)|he|she) (?:says?|said)\\W*$`, 'i'), ''],
  // "she would prefer to steer with the mouse"; who only wants to play, too, has to take turns.
  [
    new RegExp(
      `^(?:and )?${SOMEBODY} (?:would (?:prefer|like|love|rather)|wants?|prefers?|needs?) (?=(?:to (?!play\\b(?! (?:with|by|using) (?:the |her |his )?(?:mouse|finger|keys|arrows)))|an?|the|some|more|less|it|\\d+) ?)`,
      'i',
    ),
    'i want ',
  ],
  [/^i wish (?:there (?:was|were)|i had|it had|we had) /i, 'i want '],
  [/^i wish (it|the \w+|my \w+) (?:was|were) /i, '$1 should be '],
  // "i want it to end after 2 minutes"
  [
    /^.*\b(?:end|stop|finish|be over)s? (?:after|in) ((?:\d+|one|two|three|five|ten) (?:minutes?|seconds?))\W*$/i,
    'i want $1',
  ],
  // "is there a way to make the rocks smaller"
  [
    /^(?:is there (?:a|any) way to|(?:is|would) it (?:be )?possible to) (?=(?:make|have|change|add|put|turn|give|let|get rid|slow|speed|stop)\b)/i,
    '',
  ],
  // "i have 500 coins what can i buy": what is told before a question explains only why one asks.
  [
    /^(?:i|we|my|it|there|the) (?!.*\b(?:should|wants?|make|let|show|put|give|needs?|say|says|tell|jokes?|riddle|answer|tablet|i ?pad|phone|finger)\b).{3,60}?[,.]? (?:(?:and|so|but|now) )*(?=(?:what|how|why|where) (?:can|do|does|is|are|did|many|much|happens)\b)/i,
    '',
  ],
  // "why does it say worm its a snake"
  [
    /^why does it (?:still )?say (?:an? )?(\w+),? (?:when |but |if )?(?:it['’]?s|it is|i am|im|he is|hes) (?:now )?(?:an? )?(\w+)(?: now)?\W*$/i,
    'change $1 to $2',
  ],
  // "the worm is boring i want a cool one", "the letters look funny can you do other ones": of what kind is not said.
  [
    /^(?:the|my) (\w+) (?:is|are|looks?) .*\b(?:another|other|new|cool|cooler|better|different|nicer?|pretty) ones?\W*$/i,
    'change the $1',
  ],
  [
    /^(?:(?:please|can you|could you) )*make it (?:so )?(?:that )?i (?:have|get|start with) /i,
    'i want ',
  ],
  // "make it so the fruit is pizza", "make it that i get 10 coins"
  [
    /^(?:(?:please|can you|could you) )*make it (?:so )?(?:that )?((?:the|my) \w+) (?:is|are) (?!\w+er\b)/i,
    '$1 should be ',
  ],
  [
    /^(?:(?:please|can you|could you) )*make it (?:so )?(?:that )?(?=(?:the|my) \w+ \w|(?:i|it|you|they) )/i,
    '',
  ],
  [/^(?:then|just|only|maybe)\W+(?:just |only )?(?=an? )/i, ''],
  // "can you put her name Lotta in it"
  [
    /^(?:(?:please|can|could|you|i|want|to) )*(?:put|write|add|have) (?:my|his|her|our|the) name,? (?:(?:it['’]?s|it is|is) )?([A-Z]\w+)\b(?:.*?( in (?:(?:\w+ ){1,2}(?:letters|writing)|(?:red|orange|yellow|green|blue|purple|pink|brown|black|white))))?.*$/,
    'write $1$2',
  ],
  [/^(?:my|her|his) favou?rite colou?r is (?=\w+\W*$)/i, 'make the background '],
  // "could the fruit be his favourite, strawberries"
  [/ be (?:his|her|my|our) favou?rites?,? (?=\w+\W*$)/i, ' be '],
  [/^.*\bsunny (?:sky|background|day)\b.*$/i, 'put a sun in the sky'],
  [/^ok(?:ay)?,? (?=an? )/i, ''],
  [/(?<=^an? .*) then\W*$/i, ''],
  // "i want my name on it im Theo"
  [
    /^.*\b(?:want|put|write|add|say) (?:my|his|her|our) name\b.*(?:\b(?:im|i['’]m|its|it['’]s|it is|is|called),?|,) ([A-Z]\w+)\W*$/,
    'write $1',
  ],
  [
    /^the (?:title|name|heading) is \w+,? (?:it should (?:be|say)|make it|change it to) /i,
    'make the title ',
  ],
  [BACK_TO, 'make $1 '],
  [/^((?:the|my) \w+[^s\W]s) is (?=too |scary|ugly|boring|weird)/i, '$1 are '],
];

/** The wish alone: "she says it is too hard" asks for the same as "it is too hard". */
export const withoutWords = (wish: string) =>
  AROUND.reduce((told, [said, asked]) => told.replace(said, asked), wish);
