import { inWords } from './emoji';

// Children write as they speak. Here their words become the few plain ones that the builder reads.

const WORDS = (list: string) => new RegExp(`\\b(?:${list})\\b`, 'g');

/** What one does to foes, with whatever one has. */
export const FIGHTS =
  '(?:shoot|zap|blast|fight|battle|defeat|kill|slay|destroy|attack|defend|beat|smash|hit|sting|punch|slap|scratch)(?:s|es|ing|ed|er)?';

const PLAYING =
  'win|go|jump|move|walk|run|play|drive|steer|shoot|zap|start|finish|press|push|get|find|look|climb|open|make|add|change|put';

/** Written out, with every apostrophe gone: "it's" and "its" are both "it is". */
const WRITTEN_OUT: [RegExp, string][] = [
  [/[’‘`´]/g, "'"],
  // "not only fish, also some turtles"
  [/^not (?:just|only) (?:the )?(?!one\b)[a-z]+,? (?:(?:but|and) )?(?:also )?(?=[a-z]+ )/, ''],
  // "no wait, on the beach"
  [/^no+,? (?:wait,? )?(?=(?:in|on|at|under|with) (?:the|an?)\b)/, ''],
  // "add cows", and then "no wait, sheep"
  [
    /^(?:(?:no+|oh|ok|but|and),? )*(?:(?:wait+|oo+ps|who+ps|i meant?)[,.! ]+)+(?=(?:an? \w+|(?!yes|this|less|its|always)\w+s|sheep|fish)\W*$)/,
    'rather ',
  ],
  // "no wait purple", "oops too big"
  [
    /^(?:(?:no+|oh|ok|but|and),? )*(?:wait+|oo+ps|who+ps|no way(?= (?:its?|thats?|this|too?)\b))[,.! ]+(?!(?:for|until|till|in|on|at|and|here|there)\b)(?=\w)/,
    '',
  ],
  [/^(?:nah+|nope)\b/, 'no'],
  [/^(?:shall|should) (?=we\b)/, 'can '],
  [/^(?:no+,? )?i (?:meant?|said) (?:to )?(?=(?:add|put|make|give|change|turn|remove)\b)/, ''],
  [/\bwe're\b/g, 'we are'],
  [/\b(games?|one|something) (?:were|wer)\b/g, '$1 where'],
  [/\b(it|that|he|she|there|what|who|where|when|how|let|here)'s\b/g, '$1s'],
  [/'s\b/g, ''],
  [/'/g, ''],
  [/^(?:the )?([a-z ]+?) ?[-=]*>+ ?/g, 'turn the $1 into '],
  [/[&+]/g, ' and '],
  [/\bi(?:m|ma)\b/g, 'i am'],
  [
    /\b(\w+ing|chases?|loses?|lost|finds?|to|from|in|with|of|on|wants?|gets?|eats?|for) its\b/g,
    '$1 his',
  ],
  [/\bits (?=(?:name|colou?r|hair|tail|ears|eyes|nose|legs)\b)/g, 'his '],
  [/\bits\b/g, 'it is'],
  [
    /\b(sea|lady|jelly|star|sand|hover|skate|snow|surf) (horse|lion|bug|fish|castle|board)/g,
    '$1$2',
  ],
  [/\b(he|she|that|there|who|where|when|how|what)s\b/g, '$1 is'],
  [/\b(you|they)re\b/g, '$1 are'],
  [/\blets\b/g, ''],
  [/\bid (?=like|love)/g, 'i would '],
  [/\b(?:has|have|is|he is|she is) got (?=an?\b|some\b|\d)/g, 'has '],
  [/\bu\b/g, 'you'],
  [/(?<=[a-z] )n (?=[a-z])/g, 'and '],
  [/\bur\b/g, 'your'],
  [/\bppl\b/g, 'people'],
  [/\bin which\b/g, 'where'],
  [/\br\b/g, 'are'],
  // "its supposed to have a goalkeeper"
  [/\b(?:is|are) supposed to\b/g, 'should'],
  [/\bthere (?:was|were) supposed to\b/g, 'there should'],
  [/\bwan(?:na|t a be)\b/g, 'want to'],
  // "i wana be a pirate"
  [/\bi want (?=(?:be|become|have|get|go|play|ride|drive|fly|swim|see|build)\b)/g, 'i want to '],
  [/\bgonna\b/g, 'going to'],
  [/\b(?:gotta|has to|needs to|need to)\b/g, 'have to'],
  [/\bgimme\b/g, 'give me'],
  [/\bdo not\b/g, 'dont'],
  [/^dont (?=(?:want|need|like)\b)/, 'i dont '],
  [/\b((?:turn|switch|shut) (?:(?:it|(?:the |all )?(?!one |some )\w+) )?)of\b/g, '$1off'],
  [/\bfirst[- ]person\b/g, 'first-person'],
  [/\b(?:the|all) (?:bad|evil) ones\b/g, 'the enemies'],
  [/\b(is|are|was|does|did|would|could|should|has) not\b/g, '$1nt'],
  [/\b(?:can not|cannot)\b/g, 'cant'],
  // Who learns English asks in the order of his own language: "how i can win", "where i go", "how win".
  [/^(how|what|where|which \w+) (i|we) (can|could|must|should)\b/g, '$1 $3 $2'],
  [
    new RegExp(`^(how|what|where|which \\w+) (i|we) (?=(?:have to|do|${PLAYING})\\b)`, 'g'),
    '$1 do $2 ',
  ],
  [new RegExp(`^(how|where) (?=(?:${PLAYING})\\b)`, 'g'), '$1 do i '],
  [/\bbad (?:guy|man|boy|dude)\b/g, 'baddie'],
  [/\bbad (?:guys|men|boys|dudes|people)\b/g, 'baddies'],
  // The others stay.
  [
    /^(?:i want to|can i|could i|let me|we should|i should) (?:also )?(collect|find|eat|catch|pick) (.+?) (?:too|also|as well)$/,
    'add $2 to $1',
  ],
  // "i want to fight against planes too"
  [
    /^(?:i want to|can i|could i|let me|we should|i should) (?:also )?(fight|shoot) (?:(?:against|at) )?(?!with\b)([a-z]+s) (?:too|also|as well)$/,
    'add $2 to $1',
  ],
  [
    /^(?:i want to|can i|could i|let me|we should|i should) also (collect|find|eat|catch|pick) (.+)$/,
    'add $2 to $1',
  ],
  // "i want it pinker", "a greenish sky"
  [/\b(pink|green|yellow|brown|black|gr[ae]y)(?:er|ish)\b/g, '$1'],
  [/\b(blu|purpl|orang|whit)(?:er|ish)\b/g, '$1e'],
  [/\bice[- ]cream/g, 'icecream'],
  [/\bhot[- ]dog/g, 'hotdog'],
  [/\bcandy (?:land|world)\b/g, 'candyland'],
  [/\b(?:iron|super|bat|spider)[- ]?(?:m[ae]n|girl|woman|boy|hero)\b/g, 'superhero'],
  // "can the bears be good guys"
  [/\b((?:the|my|all) \w+s (?:(?:should|must|to) )?(?:be )?)good guys\b/g, '$1nice'],
  [/\bgood guys?\b/g, 'superhero'],
  [/\b(pink|purple|hair|cute|pretty) ?bow\b(?! and)/g, '$1 ribbon'],
  [/\barmy (?:m[ae]n|guys?)\b/g, 'soldiers'],
  [/\b(?:world|champions) cup\b/g, 'soccer'],
  [/\bfire fighter/g, 'firefighter'],
  [/\b(day|night) time\b/g, '$1time'],
  [/\bpolar (?=bears?\b)/g, 'white '],
  [/\bguinea pig/g, 'guineapig'],
  [/\b(bear|lion|tiger|panda) cub(s?)\b/g, 'baby $1$2'],
  [/\bblack hole/g, 'blackhole'],
  // "make up a game" invents one, a "make up game" is another matter.
  [/\bmake up (?=games?\b|art|studio|salon|shop|for\b|on\b)/g, 'makeup '],
  [/\blion king\b/g, 'lion'],
  // "a duck crosses the road with her babies": no road has any.
  [
    /\b([a-z]+)( [a-z]+s (?:the|an?|to|over|in|on) [a-z ]{1,40}?)? (?:with|and) (?:her|his|its) (?:little )?bab(?:y|ies|ys)\b/g,
    '$1$2 with 3 little $1s',
  ],
  [
    /(?:\b(?:an?|the) |^)([a-z]+) (?:who|that) (?:is(?: also)?|wants to be(?:come)?) an? (?:(?:bad|terrible|good|great|lazy) )?([a-z]+)\b/g,
    'a $2 $1',
  ],
  [/\b(?:i am|he is|she is) \d+(?: years?)?(?: old)?\b/g, ' '],
  [/\b(?:i have|here is|i got) an? (?:\w+ )?idea\b|\b(?:so )?basically\b|\bar{2,}g?h?\b/g, ' '],
  [/\bunder water\b/g, 'underwater'],
  [/\bin to\b/g, 'into'],
  [/\ba lot (?=\w+er\b)/g, 'much '],
  // "a lot more stars" are more than one.
  [/\ba (?:whole )?(?:lot|bunch|load|ton) (?=more [a-z]+s\b)/g, ''],
  // "i would like it better if i was slower"
  [
    /\bi (?:wish|would (?:really )?(?:love|like|prefer) it (?:\w+ )*if) i (?:was|were) (?=(?:(?:much|a lot|way|a bit) )?(?:fast|slow|bigg|small|tall)er\b)/g,
    'make me ',
  ],
  // "i would like it better if the fox was bigger"
  [
    /\b(?:i|we) would (?:really )?(?:love|like|prefer) it (?:(?:(?:much|a lot|even|way) )?(?:more|better) )?(?:if|when) /g,
    '',
  ],
  [/\ba few\b/g, 'some'],
  [/\bbow ties?\b/g, 'bowtie'],
  [/\bbow (?=(?:on|in|for) (?:her|his|its|the|my)\b)|(?<=\bwear(?:s|ing)? an? )bow\b/g, 'ribbon '],
  // Whoever fights has the other kind.
  [
    new RegExp(
      `^(?!.*\\b(?:${FIGHTS}|arrows?)\\b)(.*\\b(?:girl|princess|lady|her|she|pink|cute|hair|pupp(?:y|ies)|kittens?|bunn(?:y|ies)|pon(?:y|ies)|unicorns?)\\b.*)\\bbow\\b`,
    ),
    '$1ribbon',
  ],
  [/\b(?:them|us|you) all\b|\ball of them\b/g, 'everyone'],
  [/\blife guard/g, 'lifeguard'],
  [/\bfish ?tank/g, 'aquarium'],
  [/\b(mail|post|fire) man\b/g, '$1man'],
  [/\b(?:north|south) pole\b/g, 'arctic'],
  [/\bwild west\b/g, 'desert'],
  [/\bdeep sea\b/g, 'ocean'],
  [/\bthru\b/g, 'through'],
  [/\b(?:s)o{2,}\b/g, 'so'],
  [/([a-df-np-z])\1{2,}/g, '$1'],
  [/ i said$/g, ''],
  // "slower slower"
  [/\b(\w+er)(?:,? \1)+\b/g, '$1'],
  [/\bto (many|much)\b/g, 'too $1'],
  // "i wanna be a slime to"
  [/(?<=\b(?:an? \w+|me|him|them|it|one)) to$/, ' too'],
  [/\brain(ing)? cats and dogs\b/g, 'rain'],
  [
    /\b(?:big|space|dump|tow|construction|bumper|dirt|toy|electric|choo choo|thomas the|paper|fighter) (trucks?|cars?|bikes?|trains?|jets?|rockets?|(?:air)?planes?)/g,
    '$1',
  ],
  [
    /\b(fire|school|space|rocket|race|jet|air|speed|mine|monster) (truck|bus|ship|craft|car|cart|ski|plane|boat)/g,
    '$1$2',
  ],
  [/\bfire ?engine/g, 'firetruck'],
  [/\b(?:train (?:tracks?|stations?)|railway)\b/g, 'train'],
  [/\bjet pack/g, 'jetpack'],
  [/\bair (?=hockey)/g, ''],
  [/\bhot ?air ?balloon/g, 'airship'],
  [
    /\b(?:sports? cars?|formula (?:1|one)(?: cars?)?|f1|(?:drag|street|highway|traffic|road)(?= rac))\b/g,
    'car',
  ],
  [
    /\b(?:even |way |much )*(?:more|many) (\w+) (?:like|about|maybe) (\d+)\b(?! (?:minute|second))/g,
    '$2 $1',
  ],
  // "more time like 4 minutes"
  [/\bmore time,? (?:like|about|maybe) (?=\d+ (?:minute|second)s?\b)/g, ''],
  [/\b(?:swap|switch|exchange) (?!off)([a-z ]+?) and ([a-z ]+)/g, 'swap $1 with $2'],
  [/\bt[- ]rex/g, 'trex'],
  [/\bin (?:the )?fall\b/g, 'in autumn'],
  [
    /\b([a-z]+) (?:are )?(?:fall|rain|com)(?:s|es?|ing)? .*\b(dodge|avoid) (?:them|it)\b/g,
    '$2 the falling $1',
  ],
  [/\b(?:show ?jumping|equestrian)\b/g, 'horse riding'],
  [/\b(?:a|one) second (?=[a-z])(?!player)/g, 'another '],
  [/\b(?:a )?(?:lot|lots|loads|tons|bunch|ton|load|millions|hundreds|thousands) of\b/g, 'many'],
  [/\b(?:(?:many|lots) and )+many\b/g, 'many'],
  [/(?<=\bmany \w+),? like an? (?:million|billion|thousand|hundred)\b/g, ''],
  [/\bcouple (?:of )?/g, 'two '],
  [/\ba (?:million|billion|zillion|thousand) (?=[a-z]+s\b)/g, 'many '],
  [/\b(?:a|one) hundred$/g, '100'],
];

/** What changes nothing of a wish. */
const POLITE = WORDS(
  '(?:a )?(?:little |tiny )?bit(?! (?:me|us|him|her)\\b)|pretty please|please+|pls+|plz+|pleas|kindly|just|maybe|actually|ok|okay|hey|hi|hello(?! kitty)|v+r+o+m+|h?um+|hm+|uh+|oh no(?= \\w)|oh|u+gh+|e+w+|a+w+|a+h+|omg|lol|(?:ha)+|(?:he|hi){2,}|wow|whoa+|woah+|yay|thanks|thank you|thx|dude|bro|i think|i guess|i mean|btw|right now|for now|now|again|(?<!\\bone )(?:sort|kind) of|kinda|sorta|tho|though|also|too(?=[\\s?!.]*$|, | (?:that|who|which|but|and) )|as well|all of the sudden|somehow|instantly|immediately',
);

export const FLIES = /^(?:fly|flys|flies|flying|flew|glid(?:e|es|ing))$/;

/** What somebody does that a game can do without: its hero is there all the same. */
export const DOING =
  /^(?:swing|slid|roll|skat|surf|danc|sing|sleep|explor|travel|howl|float|spin|crawl|div|sail|march|wander|dash|sneak|talk|speak|dream|laugh|smil|giggl|cry|snor|sneez|rid|swim|bounc|throw|wear|visit|liv|march|dig|splash|bark|meow|roar|sledg|ski|crash)(?:e|es|s|ed|ing|ming|ging|ning)?$/;

/** A word as the child wrote it, where two were read as one. */
export function asWritten(word: string): string {
  return word
    .replace(/^trex/, 't-rex')
    .replace(/(?<=ice|guinea|police|monster|black)(?=cream|pig|car|truck|hole)/, ' ');
}

/** Of a longer text the beginning says what it is about, and the patterns stay quick. */
const LONGEST = 400;

export function plain(text: string): string {
  return WRITTEN_OUT.reduce(
    (short, [long, word]) => short.replace(long, word),
    inWords(text.slice(0, LONGEST)).toLowerCase(),
  )
    .replace(POLITE, ' ')
    .replace(/[^\p{L}\p{N}\s.,;:!?"-]/gu, ' ')
    .replace(/[ \t]+/g, ' ')
    .trim();
}
