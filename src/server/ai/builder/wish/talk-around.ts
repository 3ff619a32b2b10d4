import { isFirstName } from '../words/no-slips';
import { plain } from '../words/plain';
import { RELATIVE } from '../words/relatives';

// "im back, more trees for real, or is that too hard?": what stands around a wish, and has no word of a game in it,
// says nothing of it. No table knows all that is said there, so the words themselves decide.

/** Of these none says what a game is like: no thing, colour, number or grade, and nothing that one does in it. */
const OF_NO_GAME = new Set(
  `
  i id ill im ive me my mine you youre your yours u ur we us our he hes him his she shes her they theyre them their
  it its itd this that thats thatd these those everyone everybody someone somebody who all both
  am is are was were be been being will would can could should must may might do does did done have has had having
  get gets got isnt arent doesnt
  want wants wanted need like likes liked love loves loved think thinks thinking thought say says said tell told ask
  asks asked talked hope hopes wish promise swear beg bet guess suppose know knows understand manage go goes going come
  comes leave play playing wait waiting cry cries cried laugh laughs laughing smile smiles work works help look looks sound
  sounds show try wonder wondering forget forgot bother won lets
  good better best nice nicer cool cooler coolest great awesome amazing perfect lovely sweet brilliant fun funny
  funnier prettier happy happier sad glad proud sure serious seriously honestly honest joke joking kidding kind
  possible allowed listen ok okay okey okie alright able fine right well sorry excuse
  please pls plz plss pleas plis pwease pretty thank thanks thankyou thx thnx ty cheers welcome bye hello hi hii hey
  hiya hallo helo dear morning afternoon evening
  ooh uhm yes yeah yep yup yay yippee hooray hurray woohoo wow whoa oh ah aha um ehm hm mh uh eh omg lol lolol xd haha hehe hihi m d idk
  btw deal
  idea ideas thing things request question favor favour trouble secret sense day moment second minute way lot sugar top
  advance
  now today tonight tomorrow later soon finally almost already last once again next another new one first here
  there ready back away straight
  birthday christmas party school class dinner lunch breakfast bed bedtime home weekend holidays
  real life movie film tv dream game maker computer builder ai bro dude buddy mister guys
  a an the and or but so then because cause cuz coz cos bc since if when while before after until at in on of for to
  from with about by as just only really very much still also too even maybe perhaps actually otherwise else
  promised believe trust opinion offense problem agree agrees agreed hear heard listening nicely silly dared finished
  homework bored grumpy angry excited super hold whats bcs bcos lmao pinky sake cousin yours hahaha wheee finish mad
  monday tuesday wednesday thursday friday saturday sunday afterwards favourite favorite worth true wishes speak talk
  decide decided laughed giggle giggles smiled remember care cares hurt feelings feel feels feeling happily
  what how why whatever something anything everything nothing stuff hurry asap quick quickly forever up
  little big baby old years year friend friends cousins kids children family students people`
    .trim()
    .split(/\s+/),
);

/** "sooo" and "plsss" */
const withoutDrawl = (word: string) => word.replace(/(.)\1{2,}/g, '$1');

/** Each says nothing as a whole, though a word in it would alone. */
const IDIOMS = new RegExp(
  [
    '(?:if|is|isnt|was) (?:it|its|that|thats|this)(?: is)?(?: (?:not|too|very|so))* (?:hard|difficult|much|many|easy|impossible)(?: work| trouble| to ask)?(?: for you)?',
    'as (?:fast|quick|quickly|soon) as (?:you can|possible)',
    'no (?:really|joke|kidding|fun)|(?:not|im not) (?:joking|kidding|sure|bad)|or not|why not|many thanks',
    'dont (?:mind|forget|worry|know|be mad|be angry|say no|cry)|cant (?:you|wait)|(?:doesnt|wont) (?:cry|get sad)',
    '(?:would )?(?:really )?makes? (?:(?:my|his|her|our|their) day|(?:more )?sense)',
    'would (?:really )?make (?:me|him|her|us|my \\w+) (?:so |very )?(?:happy|happier|proud|laugh|smile)',
    '(?:this|next|have|one more|every) time|(?:one|once) more|more fun|(?:like|love) (?:that|it|this) more|lets see|oh no|my turn|good (?:night|job)|surprise me|as a (?:surprise|present)|old times|every day|like always|(?:no|nothing|not) more|(?:hi|hey|hello) robot|(?:last|first) time|no (?:problem|offense|worries)|see (?:you|u)|(?:i|you|u) mean',
    'for the next round',
  ]
    .map((idiom) => `\\b(?:${idiom})\\b`)
    .join('|'),
  'g',
);
const RELATED = new RegExp(`^(?:${RELATIVE})s?$`);
/** "for my sister who is 4" */
const AGE =
  /\b((?:is|are|am|im|hes|shes|only|just|turns|turned) )(?:\d+|three|four|five|six|seven|eight|nine|ten)\b/g;

function saysNothing(text: string): boolean {
  const words = text
    .toLowerCase()
    .replace(/['’`]/g, '')
    .replace(/<3/g, ' ')
    .replace(IDIOMS, ' ')
    .replace(AGE, '$1')
    .match(/[\p{L}\p{N}]+/gu);
  return (words ?? []).every(
    (word) =>
      OF_NO_GAME.has(word) ||
      OF_NO_GAME.has(withoutDrawl(word)) ||
      RELATED.test(word) ||
      isFirstName(word),
  );
}

const PERSON = `(?:(?:my|our|his|her|the) (?:\\w+ )?)?(?:${RELATIVE}|class|family|kids)s?`;
const FEELS =
  '(?:really |both |all |just |already |also |will |would |(?:is|are|am) )*(?:says?|said|told|wants?|wanted|likes?|loves?|asks?|asked|thinks?|hopes?|laugh(?:s|ing)?|cr(?:y|ies)|had)';
const GOOD = '(?:(?:fun|cool|nice|better|prett|great|awesome|perfect|lovely)\\w*)';

/** Where it may begin that one only talks, behind a wish. */
const TALK_BEHIND = new RegExp(
  `(?<=[\\p{L}\\p{N})][\\s,.;:!?-]+)(?:${[
    // "a hat for her", "a crown for my friend": whoever gets it may be in the game.
    'for(?! (?:me|him|her|them|it|all|the (?!kids|children|party)\\w+|an?(?! laugh)|my (?:best )?friends?\\W*$)\\b)',
    'because|cause|cuz|coz|cos|bcs?|since|otherwise|else|or',
    "and (?:then|that['’]?s|that (?:is|was|would)|thanks?|thx|stuff|so on|hurry|don['’]?t)",
    'so (?:that|i|we|he|she|my|it|its|every\\w+)',
    "that(?:['’]?s|['’]?d| is| was| would| will| makes)",
    `it(?:['’]?s|['’]?d| is| would| will) (?:be |look )?(?:so |way |really |much |just |more )*(?:${GOOD}|my birthday|for)`,
    `(?:would|will) be ${GOOD}|would be(?= (?:so+|really|very|much|more)\\b)|would (?:make|look)|would that|(?<!\\b(?:the|my|that|it|which|he|she) (?:\\w+ )?)looks (?:\\w+ )?${GOOD}`,
    "(?:is|isn['’]?t|was) (?:that|it|this)|(?:will|does|did) (?:that|it|this)",
    "(?:can|could|would|will|do|did|are|don['’]?t|can['’]?t) (?:you|u)",
    'what (?:do|did) you|how about that|(?:got|get) it|if (?:you|u|it|its|that|thats|possible)',
    "i(?:['’]?d|['’]?m| am| would| will| really| just| already| hope| wish| mean| think| guess| swear| promise| know| want| need| love| like| said| told| asked| suppose| thank| don['’]?t know| can['’]?t wait)",
    `${PERSON} ${FEELS}|(?:he|she|they|we) ${FEELS}|(?:says|said) (?:my |the |our )?(?:he|she|${RELATIVE})`,
    "then (?:i['’]?m|i|we|he|she|it|its|my)|and (?:i['’]?m|i am|we|tell me)|(?:after|on) (?:my|school|lunch|dinner|monday|saturday|sunday)|every day|as an? (?:surprise|present)",
    "in my opinion|to be honest|trust me|believe me|(?:pinky )?promise|hooray|good job|agreed|no (?:problem|offense|worries)|(?:nothing|not) more|lmao|(?:just )?like (?:always|that)|i['’]?ll wait|what['’]?s your|if your|are you|hello",
    '(?:this|it) was|(?:everybody|everyone|all my friends|all of us) (?:wants?|likes?|loves?|thinks?|says?)',
    'like (?:i|you|he|she|we|my|our|in|on)|as (?:i|soon|fast|quick)',
    'when (?:you\\w*|u|ur)|before (?:i|we|my|mum|mom|dad|school|dinner|lunch|bed)',
    'you (?:are|can|know|said|promised)|u know|youre',
    '(?:good|cool|nice) idea|love you|see you|good night|many thanks|thanks?|thx|ty|cheers|bye|(?:ok|okay|okey),? bye',
    'pretty (?:please|pls|plz)|p(?:lea|we)+[sa]+e+|pl[sz]+',
    'today|tonight|finally|asap|hurry|this time|one more time|at (?:last|least|the moment)|from now on|maybe|perhaps|idk',
    "seriously|honestly|no (?:joke|kidding|really)|not (?:joking|kidding)|nothing else|don['’]?t (?:forget|worry|be mad|say no)",
    '(?:right|straight) away|forever|quickly|very quick|(?<!\\b(?:go|turn|steer|left|move|look|walk|drive|run|the|my) (?:\\w+ )?)right(?=\\W*$)',
    '<3|deal|mister|ai|yes|yeah|yep|yup|yay|wo+w|woohoo|ok|okay|okey|alright|understand|h+m+|xd|lo+l\\w*|(?:ha|he|hi){2,}h?|bro|dude|buddy',
  ].join('|')})(?!\\p{L})`,
  'giu',
);

const ORDER =
  "(?:make|add|put|give|turn|change|take|remove|paint|can (?:you|we|i)|could (?:you|we|i)|i (?:want|need|would like)|i['’]d like)";
/** Stories and questions are heard as a whole. */
const ASKS = new RegExp(
  `\\b(?:${ORDER}|should|need|no|more|less|fewer|only|another|too|to (?=\\w+\\W*$)|hate|ugly|(?:don['’]?t|do not) (?:like|want)|(?!(?:dinn|sup|nev|ev|aft|ov|und|h|broth|sist|moth|fath|comput)er\\b)\\w+er)\\b|^(?:(?:and|a|an|the|some|\\d+) )+(?!.*\\b(?:is|are|was|got|has)\\b)|^\\w+ing \\w+\\W*$`,
  'i',
);
const TELLS =
  /^\W*(?:how|what|where|who|whose|which|why|when|is|are|was|do|does|did|whats)\b|\b(?:how (?:many|much|long)|what)\b|^\W*(?:i|we|he|she|it|they) (?:have \d|was|were|had|got|won|lost|made|beat|found|fell|went|saw|(?!want|need)\w+ed)\b/i;
/** What has to go on: "make it", "add a", "he should say". */
const UNFINISHED =
  /\b(?:an?|the|my|his|her|its|our|to|is|are|be|am|should|can|could|will|would|you|u|i|we|he|she|they|it['’]?s|make|add|give|put|say|says|call|called|name|named|want|wants|with|and|or|not|no|more|less|so|too|very|of|for|from|than|like|looks?|if|when|that|who|which|because|what|how|why|where|don['’]?t|do|does|did|(?:make|do|have|change|put|turn|give|let|can|could|should|does|will) (?:it|him|her|them|me))\W*$/i;
/** "make it good for my sister" tells how it should be. */
const TELLS_HOW =
  /\b(?:it|this|game|level|one|something|good|fun|nice|ok|okay|page|invitation|card|too \w+)\W*$/i;
/** "a stable for luna" */
const FOR_ONE = new RegExp(
  `^for (?!(?:fun|real|once|today|tonight|tomorrow|now|us|christmas|every\\w+|${RELATIVE})\\b)\\w+\\W*$`,
  'i',
);
/** "a dog that is nice" */
const NEWCOMER = /\b(?:an?|another|second|some|\d+|one) (?:\w+ ){0,2}\w+\s*$/i;
/** "die right away", "run quickly" */
const GOES_SO =
  /\b(?:live|stay|play|last|run|go|move|fly|swim|drive|jump|shoot|walk|come|grow|race|die|lose|find|found|catch|get|take|start|stop|is|are|have)s?\b/i;
/** "my brother wants to play" asks for a second player. */
const PLAYS_TOO = /\b(?:wants?|would like) to play\b/i;
/** What is to be said or written in the game is part of the wish. */
const QUOTES =
  /["“”]|\b(?:says?|said|shouts?|screams?|sings?|calls?|called|names?|named|writes?|written|signs?|titles?|texts?|words?)\b/i;
const WHO_SAYS_SO = new RegExp(
  `\\b(?:says?|said) ${PERSON}\\W*$|${PERSON} (?:says?|said)(?: so)?\\W*$|\\bi (?:already )?said(?: so| that)?\\W*$|don['’]?t say no\\W*$|what do you say\\W*$`,
  'i',
);

function withoutTalkBehind(wish: string): string {
  if (QUOTES.test(wish.replace(WHO_SAYS_SO, ''))) return wish;
  for (const { index, 0: opener } of wish.matchAll(TALK_BEHIND)) {
    const [before, behind] = [wish.slice(0, index), wish.slice(index)];
    if (!saysNothing(behind) || !ASKS.test(before) || TELLS.test(before)) continue;
    if (UNFINISHED.test(before) || saysNothing(before)) continue;
    if (/^for/i.test(opener) && (TELLS_HOW.test(before) || FOR_ONE.test(behind))) continue;
    if (/^that/i.test(opener) && NEWCOMER.test(before)) continue;
    if (PLAYS_TOO.test(behind)) continue;
    if (/^(?:right|straight|forever|quick|very)/i.test(opener) && GOES_SO.test(before)) continue;
    return before.replace(/[\s,.;:-]+$/, '');
  }
  return wish;
}

const EXCLAIMS =
  '(?:oh no|now|so|ok(?:ay|ey)?|alright|well|yes+|yeah|yep|wo+w|omg|(?:ha ?|he ?|hi ?){2,}|a+h+|o+h+|m+|h+m+|e?u*h+m*|please|thanks|thank you|sorry|hey|hi+|hello|computer|guys|seriously|honestly|finally|actually|today|super|cool|ooh|wheee*|for fun|(?:hi|hey) robot|(?:one|another) thing|yippee|yay|woo+hoo+|hooray|cmon|come on)';
/** What leads to a wish without any mark between them. */
const LEADS = new RegExp(
  `^(?:(?:${EXCLAIMS}|and|but|then)\\W+)*(?:${EXCLAIMS}|(?:you )?(?:know|guess) what|${PERSON} (?:says?|said) (?:ok|okay|yes|yeah)(?: so)?|(?:${PERSON}|he|she) (?:also )?(?:says?|said|thinks?|thought)|.*\\b(?:i (?:\\w+ )?forgot|you (?:don['’]?t )?mind|if possible|fav(?:o|ou)r|so (?:nice|kind)|talked about it|(?:have|got) an? (?:good |new )?idea|my (?:idea|wish|question|request) is|was thinking|(?<!\\w )i know|for (?:my|our) (?:birthday|party)))\\s*$`,
  'i',
);
/** "my dad says there is no air on the moon" tells something. */
const SAYS_SO = /\b(?:says?|said|thinks?|thought)\W*$/i;
const SAYS_WISH = new RegExp(
  `^(?:(?:and|but|that|so|a|an|no|more|less|fewer|only|some|\\d+) )+(?!.*\\b(?:is|are)\\b)|^\\W*(?:drive|go|shoot)\\b|\\b(?:${ORDER}|should|must|needs?|too)\\b`,
  'i',
);
/** A wish may begin behind a mark, or anywhere. */
const WISH_BEGINS = /(?<=[.,:;!?…]+) *(?=[\p{L}\p{N}])| (?=[\p{L}\p{N}])/gu;
const BEGINS_WITH_ORDER = new RegExp(`^${ORDER}\\b`, 'i');
/** "if i say so", "i want people, birds and flowers", "my mum, my dad and a dog", "not that", "my grandma wants to play with me" */
const IS_PART = new RegExp(
  `^\\W*(?:if|when|until|after|every|not?(?! (?:really|joke|kidding|bad)))\\b(?! (?:you|it|its|that|thats|possible)\\b)|\\b(?:too(?! much (?:trouble|work|to ask))|don['’]?t like|hate|play (?:with|too|together))\\b|^\\W*(?:(?:(?:i|we) (?:want|need)|can (?:i|we) have|add) )?(?:an? |some )?(?:people|students|home)\\W*$|^(?!.*\\b(?:for|from)\\b).*\\b(?:${RELATIVE}|baby|friends?|kids)s?\\W*$`,
  'i',
);
const NAMES = /\b(?:my|his|her|the) \w/i;
const PRONOUN = /\b(?:them|they|him|her|he|she|his)\b/i;

function withoutTalkBefore(wish: string): string {
  const starts = [...wish.matchAll(WISH_BEGINS)].map(({ index, 0: space }) => index + space.length);
  for (const start of starts.reverse()) {
    const [before, rest] = [wish.slice(0, start), wish.slice(start)];
    if (!saysNothing(before) || saysNothing(rest) || IS_PART.test(before)) continue;
    const isLead = LEADS.test(before);
    if (SAYS_SO.test(before) && !SAYS_WISH.test(rest)) continue;
    if (!isLead && NAMES.test(before) && PRONOUN.test(rest)) continue;
    const isOver = /[.,:;!?…]\s*$/.test(before);
    const isOrder = BEGINS_WITH_ORDER.test(rest) && !UNFINISHED.test(before) && !TELLS.test(before);
    if (isOver || (isLead && ASKS.test(rest)) || isOrder) return rest;
  }
  return wish;
}

/** Who writes more than this tells a story. */
const LONGEST = 300;

/** A wish without the talk before it and behind it. */
export function withoutTalk(wish: string): string {
  if (wish.length > LONGEST) return wish;
  const asked = withoutTalkBehind(withoutTalkBefore(wish));
  // Single words of courtesy are known everywhere.
  return plain(asked) === plain(wish) ? wish : asked;
}
