import { STORY } from '../replies/answers';
import { ONE_PLAYER, PLEASED, SHARE, UNDO } from '../replies/talk';
import { COLORS } from '../words/colors';
import { oneOf } from '../words/english';
import { RELATIVE } from '../words/relatives';
import { ADDED, isEmpty, TOUCH_BUTTONS } from './add-ons';
import { answerOn, priceGrows } from './answers';
import { deedOf } from './deeds';
import { gameOver } from './own-game';

const WELL_PLAYED =
  'Well played! Shall it be another way? Try “make it slower” or “make it faster”.';
const [TOUCH_MARK] = TOUCH_BUTTONS.split('\n') as [string];
const TOUCH = 'On a phone or tablet the game has buttons of its own: press them with your finger.';
const SOUNDS = /\bAudio(?:Context)?\b|<audio\b|\.play\(|\boscillator/i;

/** What one tells a page, or complains of, where nothing is to change; the first answer counts. */
const TALK: [says: RegExp, answer: (page: string, about: string) => string | null][] = [
  // "i like the cat" asks for no other one.
  [/^(?:i|we) (?:really )?(?:like|love) (?:the|my|this|that|your|it)\b[^,]{0,30}$/i, () => PLEASED],
  // "i clicked 200 times and my finger hurts"
  [
    /\bmy (?:arms?|hands?|fingers?|thumbs?|wrists?|eyes) (?:(?:is|are|get|gets) (?:\w+ )?(?:tired|sore)|hurts?)\b(?!.*\b(?:make|can|could|want|change|less|colou?rs?)\b)/i,
    () => 'Ouch! Then take a little break: your game waits for you here.',
  ],
  // "i got to 23 and then i died", "i nearly made it to 100!!"
  [
    /^(?!.*\b(?:make|can|could|want|should|too|always|never|only|but then (?:it|the)|nothing|gone|why)\b)(?:(?:o+h|wow|yay|yes|no|look|haha|argh?)\W+)*(?:i|we|he|she|my \w+) (?:(?:just|nearly|almost|finally) )?(?:got|had|made|did|scored|reached|caught|ate|collected|was|were) (?:it )?(?:up )?(?:to |at )?(?:level |round )?\d+(?: \w+)?(?:,? (?:and|but|then|when|before) (?:then )?(?:i|he|she|we|it|the \w+) (?:\w+ )?(?:died|dead|crashed|lost|fell|hit|bumped|touched|missed|ended|was over|got (?:hit|me|squished))\b.*)?\W*$/i,
    () => WELL_PLAYED,
  ],
  // "i hit a rock but i didnt touch it", "the rock wasnt even near me"
  [
    /^(?!.*\b(?:make|can|could|want)\b).*\b(?:i|it|they|the \w+) (?:did ?n['’]?t|did not|was ?n['’]?t|never) (?:even |really )?(?:touch(?:ed)?|hit|near|close to) (?:it|me|them|him|that|the \w+|an?(?:ny)? \w+)\W*$/i,
    (page) =>
      isEmpty(page) || gameOver(page)
        ? null
        : 'Then it was very close! Most games take everybody for a box, so one corner is enough. Keep a little away.',
  ],
  // "but its pink already"
  [
    new RegExp(
      `^(?:but )?(?:it|that|the \\w+)(?:['’]?s| is| was) (?:${Object.keys(COLORS).join('|')}) (?:now )?already\\W*$|^(?:but )?(?:it|that|the \\w+) (?:already (?:is|was)|(?:is|was) already) (?:${Object.keys(COLORS).join('|')})\\W*$`,
      'i',
    ),
    () => 'You are right! Tell me if it shall have another colour.',
  ],
  // "i only got 3 points", "my dad got to 32 points yesterday!!", "ooh i caught a fish"
  [
    /^(?!.*\b(?:always|never|keep)\b)(?:(?:o+h|wow|yay|yes|look|haha)\W+)*(?:i|we|he|she|my \w+) (?:\w+ )?(?:(?:got|have|had|made|did|scored|reached|caught|found|ate|bought|collected|typed|popped|solved|won|shot|beat|beat me by) (?:up )?(?:to )?(?:level |round |wave |stage )?\d+(?: (?!and|but)\w+)?(?:,? (?:and|but) (?:i|he|she|(?:my )?\w+) (?:(?:only|just|got|had) )*\d+)?|(?:got|caught|hit|ate|found) (?:an?|the|all the|them all) ?(?!idea|question|problem|computer|tablet|phone|(?<=found an? )(?:bug|glitch|error|mistake))\w*)(?: (?:today|yesterday|already|now|in a row|once|in))?\W*$|^mine (?:is|was) \d+\W*$|^that (?:was|is) my (?:new )?(?:record|best)|^my (?:record|best|high ?score) is \d+|^(?:\w+ )?(?:i|he|she|we|my \w+) (?:beat|broke|got|have|has) (?:my|the|an?) (?:new )?(?:high ?-?score|record|best)\b(?!.*\b(?:show|save|want|can)\b)|^i \w+ed (?:it )?\d+ times\b(?!.*\b(?:nothing|but)\b)/i,
    () => WELL_PLAYED,
  ],
  // "i died again because of my brother", "my cat pushed me"
  [
    new RegExp(
      `^(?!.*\\b(?:make|can|could|want|should|too)\\b)(?:i|we) (?:just )?(?:died|lost|crashed|fell|missed)\\b.*\\b(?:my|the|our) (?:\\w+ )?(?:${RELATIVE}|cat|dog|teacher)\\b`,
      'i',
    ),
    () => STORY,
  ],
  [
    /^(?:i|we|he|she) (?:just )?(?:crashed|died|lost|failed|missed) (?:it )?\d+ times\b[^,]*$/i,
    (page) => (isEmpty(page) ? null : 'Oh no! Shall it be easier? Then say “make it easier”.'),
  ],
  // "i died because i sneezed"
  [
    /^(?:i|we) (?:just )?(?:died|lost|crashed|missed) (?:because|cause|cuz|when) i (?:had to |was |just )*(?:sneez|cough|laugh|look|blink|talk|drank|ate|fell asleep|need|forgot|slipp|got distracted)\w*\b[^,]*$/i,
    () => STORY,
  ],
  [
    /^my (?:\w+ )?(?:cat|dog|hamster|rabbit|bunny|baby|teddy) (?:also )?wants to (?:play|watch|help)(?: \w+){0,2}\W*$/i,
    () => 'Haha! What shall we change next?',
  ],
  // "my worm was sooo long"
  [
    /^(?:i|(?:the|my) \w+) (?:was|were) (?:so+|really|very|super) (?:long|big|high|rich|close|good|lucky|happy|excited)\W*$/i,
    () => PLEASED,
  ],
  // "my cat died"
  [
    /^(?:oh no\W+)?my (?:\w+ )?\w+ (?:just )?(?:died|is dead|is (?:very |so )?(?:sick|ill))\W*$/i,
    () => 'Oh no, I am sorry!',
  ],
  // "it makes my computer hot"
  [
    /\b(?:computer|laptop|tablet|pc) (?:(?:is|gets|goes|so|very|really|too|all|getting) )*(?:hot|warm|loud|noisy)\W*$/i,
    () => 'Then give it a little break, and close what else is open there.',
  ],
  // "my mum wants to try"
  [
    /^(?:and |now )?(?:my (?:\w+ )?\w+|he|she|they|i) (?:also )?wants? to (?:try|have a (?:go|turn|try))(?: it| this| too| now| as well)*\W*$/i,
    () => 'Press ▶ Play: then it begins anew.',
  ],
  // "my mom plays it too now"
  [
    /^(?:my \w+|he|she|they) (?:also )?plays? (?:it|this|my game|the game)\b(?!.*\b(?:with|but|wants?|can|cant|too (?!now)\w)\b)/i,
    () => STORY,
  ],
  // "what does the star do", "i cant catch the star", of what floats over the game
  [
    /^(?:but )?(?:what (?:does|do|is|are)|how (?:do|can) i (?:get|catch)|i (?:can['’]?t|cannot) (?:get|catch)|nothing happens with) (?:the|those) (\w+)(?: do| for)?\W*$/i,
    (page, what) =>
      [...page.matchAll(ADDED)].some(
        ([, about = '']) =>
          about.endsWith('float over the game') && oneOf(about.split(' ')[0]!) === oneOf(what),
      )
        ? 'Tap or click it with the mouse: then you get points.'
        : null,
  ],
  [
    /^(?:(?:wait|ok|oh|and)\W+)*(?:one more thing|another thing|i have an idea|i want to (?:change|say) something)\W*$/i,
    () => 'Yes? Tell me!',
  ],
  [
    /\bread (?:it|this|that|the \w+) (?:to (?:me|us)|out|aloud|loud)\b/i,
    () => 'I cannot read aloud. But whoever sits beside you can!',
  ],
  [
    /^(?:(?:oh|aww*|ok)\W+)*(?:what a (?:pity|shame)|too bad|bummer|oh man|oh well)\W*$/i,
    () => 'Never mind! What shall we change next?',
  ],
  [
    /^(?:is|does|do) (?:it|this|the game|i)\b.*\b(?:free|costs? (?:any |real )*money|pay (?:for|real)\b.*)\W*$/i,
    () => 'Playing it costs nothing.',
  ],
  // "i like oranges"
  [/^i (?:really )?(?:like|love) \w+\W*$/i, (page) => (isEmpty(page) ? null : PLEASED)],
  [/^where (?:did|has) (?:the|my) (?:\w+ )?(buttons?|title) (?:go|gone|went)\W*$/i, isStillThere],
  // "the cat should have a name"
  [
    /^(?:the|my) (\w+) (?:needs|should have|should get|must have) an? name\W*$/i,
    (_, who) => `Which one? Say it so: “name the ${who} Mimi”.`,
  ],
  [
    /^(?:please |can you )*make (?:it|this|the page) (?:look )?(?:more )?(?:nicer?|prett(?:y|ier)|beautiful|better|cool(?:er)?)\W*$/i,
    () => 'How? Try “make the background pink” or “put stars in the background”.',
  ],
  [
    /\b(?:wants?|lets (?:play|have)|play|can we have) (?:an? rematch|an? turn|(?:one more|another) (?:round|time))\W*$/i,
    () => 'Press ▶ Play: then it begins anew.',
  ],
  [
    /^(?:please |can you |could you )*save (?:it|this|(?:the|my) (?:game|page))(?: now)?\W*$/i,
    () => 'What you build is saved by itself.',
  ],
  // "mum said i can only play 5 minutes"
  [
    new RegExp(
      `^(?:my )?(?:${RELATIVE}|mama|papa) (?:says?|said) (?:that )?(?:i|we) (?:can|may|must|have to|should|need to) (?:only |not )?(?:play|stop|go|come|eat|sleep|clean|do)\\b`,
      'i',
    ),
    () => STORY,
  ],
  [
    /^(?:please |can you )*(?:delete|remove|clear|erase) (?:everything|all|it all|the (?:whole )?page)\W*$/i,
    () => 'Press ✨ New project for an empty one: this one stays as it is.',
  ],
  // "thanks i hope we find her"
  [
    /^(?:thanks|thank you|thx)\b(?! for\b)(?!.*\b(?:can|could|make|now|but|want)\b)/i,
    () => PLEASED,
  ],
  [
    new RegExp(
      `^(?:${Object.keys(COLORS).join('|')}) is (?:my|his|her|our) favou?rite(?: colou?r)?\\W*$`,
      'i',
    ),
    () => PLEASED,
  ],
  // "He is much happier now."
  [
    /^(?:he|she|they|my \w+) (?:is|are) (?:\w+ )?(?:happy|happier|glad|excited|proud)\b(?!.*\b(?:if|when|not)\b)/i,
    () => PLEASED,
  ],
  [
    /^(?:hi\W+)?my name is (\w+)\W*$/i,
    (page, name) =>
      isEmpty(page) ? null : `Hello! Shall it stand in your game? Say “write ${name}”.`,
  ],
  // "hahaha spaghetti"
  [
    /^(?:(?:ha){2,}h?|lol|(?:he){2,}|(?:hi){2,})\W+(?!.*\b(?:make|can|could|want|add|put|more|less|too|to|should|give|change|now|but|how|why|what)\b).{1,40}$/i,
    () => 'Haha! What shall we change next?',
  ],
  // "my brother says foxes are dumb"
  [
    new RegExp(
      `^my (?:\\w+ )?(?:${RELATIVE}) (?:says?|said|thinks?) (?!its?\\b|the\\b|i\\b|we\\b|my\\b|there|they|this|that)\\w+ (?:is|are) \\w+\\W*$`,
      'i',
    ),
    () => STORY,
  ],
  // "did you make this game or did my dad"
  [
    /^(?:did|have) (?:you|he|she|my \w+) (?:make|made|write|build|built) (?:this|it|the game)\b/i,
    (page) => (isEmpty(page) ? null : answerOn(page, 'who made this game')),
  ],
  // "mom can you look"
  [
    new RegExp(
      `^(?:hey )?(?:${RELATIVE}|mama|papa|mommy|mummy|daddy)\\W+(?:(?:can|could|you|come|please|and) )*(?:look|see|watch)\\b[^,]{0,20}$`,
      'i',
    ),
    () => PLEASED,
  ],
  // "my tablet has no arrows how do i steer", "can i play it on the ipad with my finger"
  [
    /^(?=.*\b(?:tablet|i ?pad|phone|finger|touch ?screen|no (?:arrows?|keyboard|keys))\b)(?=.*\b(?:how|can i|can we|can you|does it|doesnt|dont|cant|no)\b).*\b(?:play|steer|move|works?|control|go)\b/i,
    (page) => (page.includes(TOUCH_MARK) ? TOUCH : null),
  ],
  [
    /^what(?:['’]?s| is) (?:this|that|here)\W*$/i,
    (page) =>
      isEmpty(page) && !gameOver(page)
        ? 'This is your page. You can write on it, put pictures there and make a game: try “write hello”.'
        : null,
  ],
  // "its just a page with nothing"
  [
    /^(?:(?:but|it|its|it['’]s|this|there|theres|is|are|just|only|an?|the|page|with|my) )*(?:nothing|empty|blank)(?: (?:here|there|on it|in it|on (?:the|my) page|page))*\W*$/i,
    (page) =>
      isEmpty(page) && !gameOver(page)
        ? 'Then let us fill it! Try “write hello”, “put a dog in the background” or “a game where a cat collects stars”.'
        : null,
  ],
  // "i have 300 coins but theres nothing to buy"
  [/\b(?:nothing|what) to buy\W*$/i, (page) => answerOn(page, 'what can i buy')],
  [/^(?:(?:oh|aww*|ha+)\W+)*poor (?:little )?\w+\W*$/i, () => STORY],
  [
    /^(?:(?:vr+o+m+|br+u+m+|beep|woof|meow|boom|pow|zoom|yum+y?|m+h?m+|choo|roa+r|gr+|a+h+|ee+k|we+)\b\W*)+$/i,
    () => 'Haha! What shall we change next?',
  ],
  [
    /^(?:(?:no+|ok(?:ay)?|oh|well|stop)\W+)*(?:forget (?:it|that|about it|the \w+)|never ?mind|nvm|doesnt matter|just kidding|jk|leave it(?: like that)?|no more than that|(?:that['’]?s|it['’]?s) (?:ok(?:ay)?|fine|alright)|that['’]?s enough|enough now)\W*$/i,
    () => 'All right, everything stays as it is.',
  ],
  [
    /^(?:thanks|thank you|thx) (?:\w+ )?\w+\W*$|^(?:a+w+|its (?:finished|done|ready)|it is (?:finished|done|ready))\W*$/i,
    () => PLEASED,
  ],
  // "i dont know what to do when its over"
  [
    /\b(?:what|how|nothing)\b.*\b(?:when|after) (?:(?:it|the game)(?:['’]?s| is) over|i (?:am |['’]?m )?(?:dead|lose|lost|die|died))\W*$/i,
    (page) => (isEmpty(page) || gameOver(page) ? null : answerOn(page, 'how do i restart')),
  ],
  // "my cat is called Biscuit and she is orange" is no wish for an orange one.
  [
    /^(?:and )?my (?!player|hero|character|guy)(?:\w+ )?\w+(?: is|['’]?s)? (?:called|named) [\p{L}]+(?:,? (?:and )?(?:he|she|it|they)(?:['’]?s| is| are| has| likes?| loves?) .*)?\W*$/iu,
    (page) => (isEmpty(page) ? null : STORY),
  ],
  // "i want the upgrade button back", which nobody took
  [
    /\b(?:want|put|bring|give me|get|need) (?:the|my) (?:\w+ )?(buttons?|score|title) back\W*$/i,
    isStillThere,
  ],
  // "i have enough coins but it doesnt do anything"
  [
    /\benough (?:coins|money|points)\b.*(?:n['’]?t|\bnothing)\b/i,
    (page) => {
      const price = answerOn(page, 'how much does the upgrade cost');
      return price?.startsWith('It costs')
        ? `${price} ${priceGrows(page) ? 'Each one costs more than the last.' : ''}`.trim()
        : null;
    },
  ],
  // "can it remember my score"
  [
    /^(?:can|does|will) (?:it|the game) (?:remember|keep|save) (?:my|the) (?:score|points|coins)\W*$/i,
    (page) =>
      isEmpty(page)
        ? null
        : page.includes('localStorage')
          ? 'The game keeps some of what you do in it.'
          : 'This game begins anew each time, and I cannot make it remember. But while you play, it can show your best: try “show my best score”.',
  ],
  // "i cant buy the upgrade"
  [
    /^(?:but )?(?:i|we) (?:can['’]?t|cannot|never can) (?:\w+ )?(?:buy|afford|get) (?:the|an?|any) (?:\w+ )?(upgrades?|shop)\W*$/i,
    (page, what) => {
      const price = answerOn(page, `how much does the ${what} cost`);
      return price?.startsWith('It costs') ? `${price} Try “make the upgrade cheaper”.` : null;
    },
  ],
  // "it says lives 0 and then nothing happens"
  [
    /\b(?:lives|hearts|dead|died?|lost|lose|game over)\b.*\b(?:nothing (?:happens|happened)|stuck|frozen|(?:does|wo)n['’]?t (?:start|go on|restart))\b/i,
    (page) => (isEmpty(page) || gameOver(page) ? null : answerOn(page, 'how do i restart')),
  ],
  // "a timer how long i lived", "a countdown to my birthday"
  [
    /\bcount\w* ?(?:down )?(?:to|until|till) (?!\d|zero)|\b(?:timer|clock|stopwatch|count\w*|show\w*|see)\b.* how (?:long|many seconds|much time) (?:i|we|you|he|she) (?!have\b|get\b)/i,
    () => 'The only clock that I can bring counts down to 0: try “add a timer”.',
  ],
  // "start again"
  [
    /^(?:(?:please|now|ok|can you) )*(?:(?:start|begin|play) (?:it |the game )?(?:again|over|anew)|restart(?: it| the game)?)\W*$/i,
    (page) => (isEmpty(page) ? null : 'Press ▶ Play: then it begins anew.'),
  ],
  // "i dont know the answer"
  [
    /\b(?:don['’]?t|doesn['’]?t|do not) know (?:the|this|that|any) (?:answers?|word|question)\b/i,
    (page) => (isEmpty(page) ? null : 'Just guess: then the game tells you whether it was right.'),
  ],
  [
    /^who (?:else )?can (?:see|read|play|visit)\b|^can (?:he|she|they|my \w+) (?:see|read|open|visit|look at) (?:it|this|that|the page|my page) (?:on|at|from|with) (?:his|her|their|the|an?) \w+\W*$/i,
    () => SHARE,
  ],
  [
    /^what do you like(?: best| most)?\W*$|^what(?:['’]?s| is| do you think is) (?:your|the) (?:favou?rite|best|nicest|coolest) (?!score)\w+\W*$/i,
    () => 'I like them all! What shall we change next?',
  ],
  [
    /\b(?:make|put|add|have|want) (?:an? |some )?links?\b/i,
    () => 'I cannot make links to other pages. But I can write and put pictures.',
  ],
  // "cows dont fly lol", "i went to the top and it was fun"
  [
    /^(?!.*\b(?:make|can|could|want|should|add|put|give|change|please|need|too|to|more|less|how|why|what|no|not)\b).*\b(?:lol|(?:ha){2,}|(?:hi){2,})\W*$/i,
    () => 'Haha! What shall we change next?',
  ],
  [
    /^(?!.*\b(?:if|but)\b).*\b(?:it|that) was (?:(?:so|really|very|super) )?(?:much )?(?:fun|cool|great|nice|awesome|funny)\W*$/i,
    () => PLEASED,
  ],
  // "i crashed in the wall"
  [
    /^(?:i|he|she|we) (?:just )?crashed (?:in|into|against|with|at) (?:the |an? )?\w+\W*$/i,
    (page) => (isEmpty(page) || gameOver(page) ? null : answerOn(page, 'why did i die')),
  ],
  [
    /^(?:(?:much|way|thats|that['’]s|ok) )*better\W*$|^(?:it['’]?s|it is|that['’]?s) (?:fine|ok|good) (?:with|like|as)\b[^,]*$|^(?:yay\W+)?i can \w+ (?:it|them|that) now\W*$|^i(?:['’]?m| am) the (?:\w+ )?(?:king|queen|master|champion|winner|boss)\b[^,]*$|^(?:(?:yay|wow|yes|haha)\W+)*now i can \w+\b[^,]{0,12}$/i,
    () => PLEASED,
  ],
  // "where is the picture", behind what one writes
  [
    /^where (?:is|are) (?:the|my) (\w+)\W*$/i,
    (page, what) => {
      const shown = [...page.matchAll(/<!-- Added: (\w+) in the background/g)].map(
        ([, each]) => each!,
      );
      const isIt = /^(?:picture|photo|drawing)s?$/i.test(what)
        ? shown.length > 0
        : shown.some((each) => oneOf(each) === oneOf(what.toLowerCase()));
      return isEmpty(page) && isIt ? 'It is in the background: press ▶ Play and look.' : null;
    },
  ],
  // "ok no monster then", where none came
  [
    /^(?:(?:ok|fine|then)\W+)+no (\w+)(?: then)?\W*$/i,
    (page, what) =>
      page.toLowerCase().includes(oneOf(what.toLowerCase()))
        ? null
        : 'All right, everything stays as it is.',
  ],
  [
    /^where (?:do|can) i (?:see|find|look at|open) (?:the|my|this|it)\b/i,
    (page) => (isEmpty(page) ? 'Press ▶ Play: then you see it.' : null),
  ],
  // "how do i start again with a clean one"
  [
    /^(?:that|it|this) was .*\b(?:make|play|have|do) another one\W*$|^(?:how .*|(?:(?:can|could|i|we|you|want|have|make|please|me) )*(?:an?|another) )(?:clean|new|empty|fresh|other|different|second) (?:one|page|game)\W*$/i,
    () => 'Press ✨ New project: this one stays as it is.',
  ],
  // "ribbit ribbit"; "more more" is a wish.
  [
    /^(?!more|again|no|yes|help|please|\w+er\b)(\w{3,})(?:\W+\1)+\W*$/i,
    () => 'Haha! What shall we change next?',
  ],
  [
    /^it (?:tastes?|smells?|feels?|looks?) (?:so |very |really )?(?:good|great|nice|yummy|cool)\W*$/i,
    () => PLEASED,
  ],
  [
    /^(?:my \w+|he|she) (?:is|was) (?:much |way )?(?:better|faster) than (?:me|i am|us)\W*$/i,
    () => STORY,
  ],
  [
    /^(?:but )?why (?:not|only (?:one|1))\W*$/i,
    () => 'In a game that somebody else wrote I can change only some things: I am a small builder.',
  ],
  [
    /^(?:and )?(?:he|she|they|my \w+|every(?:one|body)) (?:really |all )?(?:like[ds]?|love[ds]?) (?:it|this|the game)\b[^,]{0,12}$|^(?:that|this|it) (?:would|will) be (?:so |very |really )?(?:cool|great|nice|awesome|fun|funny|good)\W*$|^(?!.*\b(?:not|if|would|should|but|make|can|could|want)\b)(?:the |my )?\w+(?: \w+){0,4}? (?:is|are|looks?) (?:so |very |really )?(?:pretty|cute|beautiful|awesome|lovely|funny|amazing|nice|cool|great|perfect)\W*$/i,
    () => PLEASED,
  ],
  // "my score is always 0"
  [
    /\b(?:score|points?|coins) (?:is|are|stays?|says?|shows?) (?:(?:always|still) )?(?:0|zero|the same)\b|\bi (?:dont|never) get (?:any )?(?:points|coins)\b/i,
    (page) => (isEmpty(page) || gameOver(page) ? null : answerOn(page, 'when do i get points')),
  ],
  [
    /^(?:i|we) (?:want to|have to|need to|must|gotta) (?:stop|go|leave|sleep|eat)(?: now| home| to bed| to sleep)?\W*$/i,
    () => 'Bye! Your game waits for you here.',
  ],
  // "ok now its scary"; "now its boring" is a complaint.
  [
    /^(?:(?:ok|yes|wow|yay)\W+)*now (?:it['’]?s|it is) (?:so |really )?(?:scary|good|better|perfect|nice|cool|funny|fun|great|right|pretty)\W*$/i,
    () => PLEASED,
  ],
  [
    /^(?:(?:then|ok|and)\W+)*(?:show me|i want to (?:see|know)|can i see) how many\b.*\b(?:ate|caught|got|have|collected|found)\b/i,
    (page) =>
      isEmpty(page) || gameOver(page) ? null : answerOn(page, 'can i see my points i got'),
  ],
  [
    /\bfor (?:2|two)(?: people| players| kids)?\W*$|\b(?:can|could) (?:we|he|she|they) (?:also )?play (?:it )?(?:together|as a team|both|too|as well|with me)\b/i,
    (page) => (isEmpty(page) ? null : ONE_PLAYER),
  ],
  [/^(?:he|she|they|my \w+) (?:really )?(?:likes?|loves?) (?!it|this|the)\w+\W*$/i, () => STORY],
  [
    /^(?:oh|ok|ah+)\W+(?:it does|i see(?: it)?|ok(?:ay)?|yes|there(?: it is)?|it works)\W*$/i,
    () => PLEASED,
  ],
  // "the whole page is red now", "my sister pressed something and now its weird"
  [
    /^(?:now )?(?:the whole|everything|all) .*\b(?:is|are) \w+ now\W*$|\b(?:pressed|clicked|touched|did) something\b/i,
    () => UNDO,
  ],
  [
    /^it looks (?:so|very|really) (?!ugly|boring|weird|bad|small|dark|empty|scary|stupid)\w+\W*$|^it works on \w+/i,
    () => PLEASED,
  ],
  [/^it['’]?s (?:a surprise|for (?:my|our) \w+|(?:my|almost my) birthday)\W*$/i, () => STORY],
  // "a cloud hit me lol"
  [
    /^(?:an?|the) \w+ (?:just )?(?:hit|got|caught|ate|bit) me\b.*\b(?:lol|(?:ha)+)\W*$/i,
    () => 'Haha! What shall we change next?',
  ],
  [
    /^(?:oh|ah+|ok(?:ay)?)\W+(?:so )?(?:i|you) (?:have to|need to|must|can|just|press|click|use|catch) \w+/i,
    () => 'Yes, that is it! What shall we change next?',
  ],
  [/^my \w+ is (?:also )?called \w+(?:,? too)\W*$/i, () => STORY],
  [
    /^my (?:arms?|hands?|fingers?|thumbs?|head|legs?|feet) (?:is|are|hurts?|falls?)\b(?!.*\b(?:can|make|want)\b)/i,
    () => STORY,
  ],
  [
    /^(?:i am|i['’]?m|he is|hes|she is|shes|we are|they are) (?:winning|getting better)\b/i,
    () => PLEASED,
  ],
  [
    /^(?!.*\b(?:and|to)\b).*\bgo back\W*$|\bgo back to (?:zero|normal|before|how it was)\b/i,
    () => UNDO,
  ],
  // "its not stuck anymore"
  [
    /^(?:oh |ok |yay )*(?:it['’]?s?|it is|the \w+|my \w+)(?: is)? (?:not|isnt|isn['’]t) (?:stuck|broken|slow|too \w+) any ?more\W*$|^(?:oh |ok |yay )*(?:now )?it works(?: now| again)?\W*$/i,
    () => PLEASED,
  ],
  [/^(?:(?:e+w+|yuck|ugh+|no+|nah|nope|not that|its ugly)\b\W*){2,}$/i, () => UNDO],
  // "i dont get it", "the worm doesnt listen to me"
  [
    /^i (?:dont|do not|don['’]t) (?:get|understand) (?:it|this|the game)\W*$|^(?:it|this|the game)(?:['’]?s| is) (?:so |very |too )?(?:confusing|complicated)\W*$|^why .*\b(?:not|doe?se?nt|dont|wont) (?:moving|move|walking|walk)\b|\b(?:doe?se?nt|dont) know (?:the|which|what) (?:key|button)s?\W*$|\b(?:which|what) (?:key|button)s?(?: it (?:is|was))?\W*$|^(?:the |my )?\w+ (?:doe?se?n['’]?t|wont|won['’]t|does not) (?:listen|obey|turn|move|react|do what i)\b/i,
    (page) => (isEmpty(page) || gameOver(page) ? null : answerOn(page, 'how do i play')),
  ],
  // "the shooting goes too slow", where one cannot shoot
  [
    /^(?:the |my )?(shoot|jump|fly|climb|swimm)ing (?:is|goes|are|does)/i,
    (page, deed) => {
      const told = answerOn(page, `how do i ${deed.replace('mm', 'm')}`);
      return told?.startsWith('One cannot') ? told : null;
    },
  ],
  // "my son loses his coins when he closes the page"
  [
    /\b(?:coins|points|money|score|everything)\b.*\b(?:when|if) (?:i|he|she|you|we) (?:closes?|leaves?|turns?)\b/i,
    () => 'This game begins anew each time, and I cannot make it remember.',
  ],
  // "my friend has a rocket at home" wants none to fall over the page.
  [
    new RegExp(`^(?:my|our) (?:\\w+ )?${RELATIVE} (?:has|have|had|got) (?!to\\b)`, 'i'),
    (page) => (gameOver(page) ? null : STORY),
  ],
  // "i ate the apple and nothing happened": that one gets a point for it is soon overlooked.
  [
    /\b(?:eat|ate|catch|caught|touch\w*|hit|click\w*|got|get)\b.*\bnothing (?:happens|happened|hap\w*)/i,
    (page) => answerOn(page, 'when do i get points'),
  ],
  // "the upgrade doesnt do anything"
  [
    /^(?:but )?(?:the |my )?(\w+)(?: button| thing)? (?:doe?se?n['’]?t|dont|does not) (?:do (?:any|some)thing|work)(?: when i (?:click|press|tap|push)(?: on)? it)?\W*$/i,
    whatItDoes,
  ],
  // "i hate the sound", "why doesnt it meow", where there is none
  [
    /^(?:please )?(?:turn|switch) (?:it|that) off\W*$|^why .*\b(?:meow|miaow|bark|woof|moo|roar|talk|honk|sing|quack|squeak)s?\b|^(?!.*\b(?:add|want|need|make|play)\b)(?:.*\b(?:hate|loud|annoying|off|stop|dont like)\b.*\b(?:sounds?|music|noises?)|.*\b(?:sounds?|music|noises?)\b.*\b(?:loud|annoying|off|stop|away|bad))\b/i,
    (page) =>
      SOUNDS.test(page.replace(ADDED, '')) || page.includes('<!-- Added: music')
        ? null
        : 'This game makes no sounds.',
  ],
  // "it covers my page", "where is my old game"
  [
    /\b(?:covers?|hides?|where (?:is|did)|(?:get|go) back to) (?:my|the) (?:old |other |first )?(?:page|card|game|writing|text)\b/i,
    (page) =>
      gameOver(page) ? 'The button at the top left leads to what was there before.' : null,
  ],
];

export function talkOn(page: string, wish: string): string | null {
  for (const [says, answer] of TALK) {
    const found = says.exec(wish);
    const told = found && answer(page, found[1] ?? '');
    if (told) return told;
  }
  return null;
}

function isStillThere(page: string, what: string): string | null {
  const own = page.replace(ADDED, '').toLowerCase();
  return own.includes(what.toLowerCase().replace(/s$/, ''))
    ? `The ${what} is still there: I took nothing away.`
    : null;
}

/** "“upgrade” does this: less coins, more per click. It costs 10 at first." */
function whatItDoes(page: string, what: string): string | null {
  const deed = !isEmpty(page) && deedOf(page, what) && answerOn(page, `what does the ${what} do`);
  return deed ? [deed, answerOn(page, `what does the ${what} cost`)].join(' ').trim() : null;
}
