import type { Engine } from '../follows';
import { IDEAS } from '../ideas';
import type { Settings } from '../settings';
import { nounIn } from '../words/noun';
import { said } from '../words/wordings';
import {
  aboutThing,
  anyColor,
  askedAbout,
  colorOf,
  howHighOneJumps,
  howToGetPast,
  lifeOf,
  nameOf,
  OUTFITS,
  paceOf,
  whatOneDoes,
  whatOneFightsWith,
} from './about-somebody';
import { oneOf, worksIn } from './examples';
import { isItSo } from './is-it-so';
import { keysOf } from './keys';
import { ofThatKind, tellKinds } from './of-that-kind';
import {
  ASK_AT_HOME,
  BYE,
  CANNOT_LOSE,
  goalOf,
  NOTHING_CHANGED,
  notForTwo,
  SHARE,
  STAYS,
  those,
  UNDO,
  WHO,
  whoElsePlays,
} from './talk';
import {
  dangersOf,
  howLong,
  howLongItTook,
  howOneLearns,
  howToDo,
  howToWin,
  isSoHere,
  lengthOf,
  NO_HEARTS,
  ruleForLosing,
  ruleForWinning,
  whatIsCounted,
  whenAllIsDone,
  whenHeartsAreGone,
  whenTimeIsOver,
  whereItEnds,
  whereOneGoesOn,
  whoCanWin,
  whyOneLoses,
} from './this-game';
import {
  howMany,
  isThere,
  tellOf,
  whereIs,
  whereOneIs,
  whoAndWhat,
  whoIs,
  whoIsThere,
} from './who-is-there';
import { aboutThose, whoDies, whoHurts, why } from './why';

// What children say to a game besides wishes, and what helps them: questions, and mistakes that they met.

export type Answer = string | ((game: Settings, engine: Engine, text: string) => string);
type Answers = [said: RegExp, answer: Answer][];

/** What is said, and the answer to it. */
export const answers = (table: Record<string, Answer>): Answers =>
  Object.entries(table).map(([way, answer]) => [said(way), answer]);

export const LISTENS = 'Thank you for telling me!';
export const ASKS_WHAT_ELSE = 'Tell me if something in your game shall be different.';
/** For whoever tells of home, of a friend or of what has happened. */
export const STORY = `${LISTENS} ${ASKS_WHAT_ELSE}`;
export const BROKEN = `${NOTHING_CHANGED} Press ▶ Play once more. If something is still wrong, “Undo last Build” takes back the last change.`;

/** The same for somebody who falls through the floor. */
export const GOES_WRONG =
  'That should not happen. Press ▶ Play once more. If it came with the last change, “Undo last Build” takes it back. “make it easier” helps, too.';

/** What is no wish for something new, whatever game is open. */
export const REMARKS = answers({
  // "but it is a snail so ok leave it"
  '^[(but|no|well) .* ][(so|then|no) ](leave|keep) (it|that|this|them|him|her)[ (there|(like|as) (it|that|this|he|she|they)[ (is|are)])]$|^(he|she|it|they|(the|my) NAME) (can|may) stay$|can (he|she|it|they) stay$|^(never ?mind|forget (it|that|about it))$':
    STAYS,
  // "now its good dont change anything", "im done you can stop"
  '(?<!\\b(if|when|but) .*)(dont|no need to) (change|touch|do|add) (it|this|that|(any|some)thing)[ (else|more|any ?more|now)]$|^(no|dont make any) more changes$|^[.* (good|great|perfect|fine|done|ready) ][now ](you can|please) stop$':
    STAYS,
  '^[.* ](no|not|any|dont|without|less|so much|too much|remove|stop|hate|shouldnt) ((want|like|see|need|to|have|any|some|the|all) )*(blood|bleed(s|ing)?)[ (in it|here|there|in (the|my) game)]$|^(nobody|noone|no one|they|he|she) (should|must|shouldnt) bleed$':
    'There is no blood here: whoever is beaten just disappears.',
  // "hello" is left out of every wish.
  '^$': 'Hello! Tell me what to change: for example “make it snow” or “add a dragon”.',

  '^[(no|(can|could) (you|we|i)) ](undo.*|revert|cancel|restore.*|back|wrong|no+|nope|nah+)$': UNDO,
  '^[no |i dont like (it|this|that) ](go|put (it|everything)|(change|bring|turn|take) it|make it go|take (that|this)) back.*':
    UNDO,
  '^[no ](not|i didnt (say|mean|want)|i dont want) [like ](that|this|it)[ one]$': UNDO,
  '^[(and|so|but|hey) ]what (did|have) you (change|do|add|make|build|fix|changed|done|added|made|built)[ (now|there|just now|new)]$|^what (is new|changed|has changed)[ (now|here|there)]$':
    'Look above: below each of your wishes I told you what I changed. Press ▶ Play to see all of it.',
  // "did you do it", "did you make the wolf slower"
  '^[(and|so|but|hey) ]did you [(already|really|just) ](do|change|fix|add|put|remove|take|give|turn|(make|build)(?! (this|it|that|my|the)[ game]$)) .*|^[(and|so) ](did (it|that) work|is (it|that) (done|ready|in there))[ (now|yet|already)]$':
    'What I said I changed is in your game: press ▶ Play once more to see it. If something is missing, tell me once more.',
  '^[no ](i |we )*(dont like|hate|dislike) (it|(this|that|the|my)[ (game|one)])[ at all]$':
    'I am sorry! Tell me what should be different, and I try it: who you are, the place, or how hard it is. “Undo last Build” takes back the last change.',
  '^(this|that|it) isnt [like |really |even |the ](an? [NAME ]NAME|real \\w+|minecraft|roblox|fortnite|mario|sonic|pokemon)[,? (it|that|this|he|she) is an? NAME]$':
    'You are right, mine is small and all our own. Tell me what you miss, and I try to bring it in: somebody, something to find, or another place.',
  '^(that|this|it) is (wrong|not right|not what i .*|ugly|bad|worse)$|^(that |this |it )*(isnt|not) what i .+|^i (dont like|hate) (it|him|her|them|that) COLOR$':
    UNDO,
  '^(delete|remove) (that|it|this)$|^[no ](that|this|it) was [just |only ](an? )?(mistake|accident|joke)\\b.*|^[no ](i was |just |only )*(joking|kidding)$|^[(actually|but|no) ]i liked the NAME$':
    UNDO,
  '^[i liked ][it [was ]](better|how it was|like) before$|^how it was$|^before[ [it ]was better]$':
    UNDO,
  '^[i ](liked|loved|preferred) (it|the (old|other|first) (one|game))[ more| better][ before]$':
    UNDO,
  '^[i want |give me |bring |can i have ][back ]the (old|other|first|last) (one|game|version)[ back]$':
    UNDO,
  '^[no ](it|that|this|the (first|old) (one|way)) was (better|nicer|cooler|more fun).*': UNDO,
  '(like|how|as) [it was ](yesterday|before|earlier|last time|(in|at) the (beginning|start))': UNDO,
  'it was (better|nicer|good|cooler|more fun|fine) (before|yesterday|earlier)': UNDO,
  '^[(no|.* (mean|bad|wrong|ugly|stupid)) ]take (it|that) back$': UNDO,
  '^[(no|but|i (like|love) .*) ]dont (remove|delete|get rid of|take .* (away|out))\\b.*$':
    'All that is there stays.',
  // But "make the last one a big boss" speaks of a wave.
  '^((take|delete|remove|undo) [the ]|make the )(last|new) (thing|one|change|stuff)s?(?! an?\\b)':
    UNDO,
  '^(delete|remove|undo|take away) .*\\b(i|you|we) (added|made|built|did|put)': UNDO,
  '^i (dont|didnt) like the new (one|thing|version|game)': UNDO,
  'my old \\w+ back': UNDO,
  '(?<!\\b(to|can|cant|must) )\\bbring (them|him|her|it) back|^(he|she|it|they) (can|should|may) come back':
    UNDO,
  '^[no ][(i (mean|meant)|make) ]the other (one|guy)s?$':
    'Which one do you mean? Tell me the name, and what is to change.',
  'lags?|laggy|lagging|stutters?|(?<!^(call|name) .*)(it|game|this|screen) [(?!called\\b)\\w+ ](freez(?!e tag)\\w*|frozen)':
    'A game lags when the computer has too much to do. Close other programs. You can make it lighter, too: try “fewer trees” or “make the world smaller”.',
  '(doe?snt|dont|isnt|not|wont|didnt) work[ing]|^it (wont|doesnt) start$': BROKEN,
  'flips? (over|around)': BROKEN,
  '^(it|that|this) ((didnt|doesnt|did not) (change|do) (anything|nothing|it)|(did|does|changed) nothing)$|^nothing (changed|is (different|new))$|^i (dont|cant) see (it|(any|a|the) (change|difference))$|^it is still the same$':
    'Press ▶ Play once more: only then you see what is new. If it is not there, tell me once more what to change.',
  // "i found all the treasure and then nothing happened" has won.
  '(?<!\\b(all|every\\w*|won|finished)\\b.*)nothing (happen\\w*|changed)(?! (when|if) (i|he|she) (touch|hit|catch|meet)\\w* (the|my) )|(?<!(the|my|his|her) (?!game|level|screen|sound|music|keyboard|button)\\w+ (is|are|was|looks) |and was )broken|(?<!(the|my|his|her|one|an?|some) (?!game|level|screen|sound|music|keyboard|button)\\w+ )broke(?! (my|the|his|her|our) (?!game)NAME)|(?<!\\b(add|some|any|other|of|what|which|enough|more|the|with|like|into|be|eats?|collects?|catch|\\d+) )bugs?(?! (to|for me to|that|who|on)\\b)|glitch\\w*|error':
    BROKEN,
  // "start again from the beginning"
  '^[(can|could) (i|we) |(i|we) want to |let me |lets ](start|begin|go|play) [(again|over|back) ](from|at|to) the (beginning|start)[ again]$':
    'Press ▶ Play once more: then you begin at the start again.',
  '^[(help|oh no) ](i|we) [(always|keep) ](am|are|got|get|getting) [\\w+ ]stuck$':
    'Oh no! Press ▶ Play once more: then you begin at the start again.',
  '^[my [NAME ]]RELATIVE ([just ]beat me[ again]|won against me|(is|was) [(always|much|way) ](faster|better|quicker) than me)\\b(?!.*\\b(make|want|can|should)\\b).*':
    'Next time it is your turn! Try “make it easier”.',
  // "it should be muddy, and you get stuck" and "a cat is stuck in the tree" are wishes.
  '^(?!.*\\b(last (year|week|summer|winter)|yesterday|cant (get|reach|come|jump|climb))\\b).*(?<!\\b(should|if|when)\\b.*|^an? .*)(stuck|crash(ed|es)(?! into))':
    BROKEN,
  '^fix (it|this|the game)$|wrong in this screenshot': BROKEN,
  '(copy|duplicate|clone) [of ](my|this|the) game':
    'I cannot copy a game. But nothing is lost: “Undo last Build” takes back what the last Build changed.',
  '^[oh ]poor [(little|old) ]NAME$': 'Oh no! Shall it be easier? Try “make it easier”.',
  '^my [(best|new|high) ](record|score|time) (is|was) [\\w+ ]NUMBER[ \\w+]$':
    'Well done! What shall we add next?',
  // "whooo"
  '^who$': 'Wheee! What shall we add next?',
  '^go NAME go$|^(i|we) (did|made) an? [NAME ](jump|trick|spin|\\w*flip|somersault)$':
    'Well done! What shall we add next?',
  // "take that, troll!"
  '^(take that[ you][ (?!away|off|out|back|down|thing|one)NAME]|got (you|him|her|them)|(you|he|she|they) (cant|wont) (catch|get|find) me|(nobody|no one) can (beat|catch|get|stop) me|(it|that) (doesnt|didnt) hurt[ at all]|i am [(the|a) ](best|winner|king|queen|boss|champion|first|winning)[ i am first])$':
    'Well done! What shall we add next?',
  // "look what i can do"
  '^look (what (i|we)\\b.*|at (me|this|that))$': 'Well done! What shall we add next?',
  '^(i want|make|can you make|can) (it|this|the (game|music|sounds?)) [(to )be ](very |more |really )*(loud|noisy|noisi)(er)?$':
    'How loud the music and the sounds are you set on your computer.',
  '^(he|she|they|my [NAME ]NAME) (wants?|would like) to (play|do) (it|this)[ (and|all day|all the time|every day|forever|over and over)]$':
    'Thank you! What shall we add next?',
  '^(i|we) (am|was|were) so (fast|quick|good|clever) [that ](nobody|no one|they|he|she)\\b.*':
    'Well done! What shall we add next?',
  '^(he|she|it|they|(the|my|these) NAME) (is|are|looks?) (so|very|really) (cute|fluffy|sweet|adorable|soft|pretty)(?!.*\\b(but|make|add|should|dont|can you)\\b) .*\\b(hug|cuddle|kiss|pet|keep|stroke) (him|her|it|them)\\b.*':
    'Thank you! What shall we add next?',
  '^[(and|so) ]can (he|she|they|my [NAME ]RELATIVE) play (it|this)[ (too|alone)]$':
    'Of course! For somebody little, try “make it easier”.',
  // "its my turn now but he doesnt let me"
  '^(?!.*\\b(make|add|put|should)\\b).*\\b((it is|is it) (my|his|her) turn|(doesnt|wont) (let me play|let me|share)$|(fight|argue|quarrel|fought|fighting|arguing|quarrelling) (about|over|who))\\b.*':
    'Take turns: one round each is fair! Or try “two players”.',
  '^(he|she|they|everybody|everyone|my [NAME ]NAME) would [(really|also) ](like|love) (this|it|that)[ game]$|^(my|his|her|our) favou?rite (NAME )*is the (NAME )*one$':
    'Thank you! What shall we add next?',
  // "grandma says hi", "mum here"
  '^[my ]RELATIVE (says?|said|here)$|^(i am|this is) (her|his|their) RELATIVE$':
    'Hello! What shall we add next?',
  '^i dont want to play (this|it)[ game][ (anymore|any more|now)]$':
    'For another game press ✨ New project, and tell me what you want to play. This game stays as it is.',
  // "i scored 12 points, is that good"
  '^(i|we) (got|have|had|scored|made|reached|found|caught) [(only|already) ]NUMBER\\b.* is (that|this|it) (good|a lot|much|many|enough|ok|a (good|high) score)$':
    'That is good! And next time you get even more.',
  // "i killed 6 of them"
  '^(i|we) [(have|already) ](killed|shot|caught|saved|scared|beat|hit|found|smashed|popped) NUMBER[ of them| NAME][ already]$':
    'Well done! What shall we add next?',
  '^(one more|another) (time|try|go)$|^(can|could) (i|we) (do|play) (it|this|that)$':
    'When a round is over, a button on the card lets you play again.',
  '^(can my [\\w+ ]RELATIVE|my [\\w+ ]RELATIVE wants to) see (it|this|[my |the ]game)$': SHARE,
  '^can we be friends$': 'It is fun to build with you! What shall we add next?',
  '^(how (do|can) i|i want to|can i) (stop|quit|exit|leave)[ (it|this|playing|[my |the ]game)][ (it is late|because .*|for today|when .*)]$':
    'Close the window of the game to stop. Your game waits for you here.',
  '^how (do|can) i start[ (it|this|playing|[my |the ]game)]$|^where is [the ]play button$':
    'Press ▶ Play to start your game.',
  // "do penguins really eat fish", "what is the biggest dinosaur in real life"
  '^(what|which|who|how|are|is|do|does|did) .*\\b(in real life|in the [whole ]world|on earth)$|^are there [any ]real NAME$|^(did|do|does|are|is) (?!(it|this|that|the|my|i|we|you|he|she|they|there)\\b)\\w+ [\\w+ ]really\\b.*|\\b(is|are) (that|this|it) [really ]true$':
    ASK_AT_HOME,
  '^it is for (my|our|her|his) .*(birthday|party|class|school)$':
    'That is a lovely idea! What shall we add next?',
  // What one tells of oneself
  '^[today ][(it |tomorrow )is ]my birthday[ (today|tomorrow|soon|next week|on \\w+|party)]$|^my birthday (is|was) .*|^(i|he|she) (turned|turns|will be|will turn) NUMBER[ (today|tomorrow|yesterday|soon)]$':
    'Happy birthday! What shall we add next?',
  '^(i|my [NAME ]RELATIVE) (am|is|was|have|has|got) [(so|very|really) ](sick|ill|(a|the) (cold|fever|flu|cough|broken \\w+))[ (today|yesterday)]$|^(i|my [NAME ]RELATIVE) broke (my|his|her) (arm|leg|finger|nose|toe|tooth|foot|hand)\\b.*':
    'Get well soon! Your game waits for you here.',
  '^(i|he|she|my [NAME ]RELATIVE) can [(really|already|even) ](count|read|write|spell|whistle|swim|do (a|the) (cartwheel|handstand|headstand|splits))\\b.*':
    'Wow, that is great! What shall we add next?',
  '^[(next time|tomorrow|one day|soon) ](i|we) (will|am going to|are going to) (win|beat|do it|make it|get (him|her|it|them)|try)\\b.*':
    'You can do it! What shall we add next?',
  '^i dont want to play( (anymore|any more|now|today))*$': BYE,
  // "onions make me cry"
  '^(?!(please|can|could|should|that|this|it)\\b)\\w+ makes? me (cry|laugh|sneeze|smile|happy|sad|sick|hungry|thirsty|sleepy)$':
    STORY,
  '^(i|we) have [(still|some|lots of) ](homework|school|training|practice|piano)\\b.*': BYE,
  // "the zombies are funny not scary"
  '^(he|she|it|they|(the|my) NAME) (is|are) [(so|very|really) ](funny|cute|nice|sweet),? [(and|but) ]not scary[ (at all)]$':
    'Thank you! What shall we add next?',
  '^(i|we) have to [go ](pee|poo|wee|to the (toilet|loo|bathroom)|home|outside|to (bed|school|sleep))\\b.*':
    BYE,
  '^(i|we|he|she|they|my [NAME ]NAME) (like|love|enjoy)s? [it ](when|how|that) (?!.*\\b(should|but|more|add|make)\\b).*':
    'Thank you! What shall we add next?',
  '^(i|we) (need|take|am taking|want) a [(little|short|small) ](break|rest|nap)$|^[it is ][(my|already|almost|nearly) ]((bed|dinner|lunch)[ ]time|time (for|to) (bed|dinner|lunch|school|sleep|go|eat))[ for (me|us)]$|^[(so|well|and) ](good)?bye( bye)*[ (my|little|dear)][ NAME]$':
    BYE,
  '^(this|it) [(one|game) ]is for my [NAME ]RELATIVE\\b(?!.*\\b(make|add|want|should|can)\\b).*':
    'That is kind of you! Tell me what they like, and I add it.',
  '^(my heart (is|was) (racing|beating|pounding)|i [can ]hear my heart|my (legs|hands|knees) (are|were) (shaking|sweaty|trembling))\\b.*':
    'How exciting! You can do it!',
  '^[my ]RELATIVE (says?|said) [(only|just) ]NUMBER [more ](minutes?|rounds?|times?)$': BYE,
  // "one more second and i would have won"
  '^.*\\b(i|we|he|she) would have (won|made it|got|done|had|been|caught|beat|finished)\\b.*':
    'So close! Next time you do it. Try “make it easier”.',
  // "im done for today": "good" alone is praise.
  '^[(ok|so|well|bye) ](good ?night|(i am|we are) done for (today|tonight))\\b(?!.*\\b(make|add|can|should)\\b).*':
    BYE,
  // "wow i got 40 points"
  '^(i|we) (got|have|scored|made|reached) NUMBER[ (points?|coins?|stars?|goals?|laps?|rounds?|times)][ (already|now)][ (that|it|this) is .*]$':
    'Well done! What shall we add next?',
  'fireworks?|confetti': 'There is confetti when you win. Press ▶ Play and try it!',
});

/** "“more stars” or “more ghosts”": what there is in the game. */
function ofThese(amount: 'more' | 'fewer', { ITEMS, ENEMIES }: Settings): string {
  const names = [...ITEMS, ...ENEMIES].slice(0, 2);
  return names.map(({ plural }) => `“${amount} ${plural}”`).join(' or ');
}

const SHAPES: Answer = ({ HERO }) =>
  `I build everything from simple shapes. Another colour or another animal may look better: try “make the ${HERO.name} blue” or “i want to be a fox”.`;

/** "how can my friend play with me", "how do i show it to grandma": neither asks for the keys. */
export const WITH_OTHERS =
  'show (my|our) OTHERS|(play|share|send|show|give (it|this|(my|the) game))\\b.*\\b(with|to) [(my|a|the|other) [NAME ]]OTHERS|OTHERS [(?!cant\\b)NAME ](play|join|see(?! (the|me|us|him|her)\\b))\\b|play[ (it|this|my game)] together|publish|online';

export const ONLINE =
  'Only a big AI can make an online game, and I am just the small builder of this computer. The README tells grown-ups how to connect one. Until then, friends play your game each for themselves.';

export const ON_OTHER_DEVICE =
  'Your game plays on this computer. 🚀 Publish Game gives it a link that opens in a browser, but only here: other devices need the real server, which a grown-up can set up.';

/** Questions about the open game, and what it has already. They are asked only when no wish was understood. */
export const TOPICS = answers({
  '^how old are you$|^what is your name$': WHO,
  '^(when|how) (do|did|will|have) (i|we) (win|won)$|^[(give me|do you have) ](an?|any|some) (tips?|hints?)$':
    howToWin,
  '^why is it so (quiet|silent)$': ({ MUSIC }) =>
    MUSIC
      ? 'There are music and sounds in your game. Is your computer loud enough?'
      : 'The music is off. Try “add music”.',
  // "which bunny am i", where all are bunnies
  '^which [of ][NAME ](am i|is me)$|^which NAME (do i (have|drive|play|ride|steer)|am i (in|on|driving))$|^(is|am) (that|this|i) [(one|NAME) ]me$|^(is|am i) the COLOR (one|NAME)[ me]$':
    whereOneIs,
  // "what do the friends want to eat"
  '^what (do|does) (he|she|they|(the|my) NAME) want[ to (eat|drink|have|buy|get)]$': (
    game,
    engine,
  ) => (game.ITEMS.some(({ deed }) => deed) ? howToWin(game, engine) : ''),
  '^which [(one|NAME) ]is mine$': (game, engine, text) =>
    /^which (?:goal|hoop|gate) /.test(text) ? whereItEnds(game, engine) : whereOneIs(game),
  // "what does the white bubble mean", "where do i get the flowers from", where somebody waits for them
  '^what (is|are|does|do) .*\\bbubbles?\\b.*|^where (do|can) (i|we) get (the|my|their) .*': (
    game,
    engine,
    text,
  ) => {
    const deed = game.ITEMS.find((each) => each.deed)?.deed;
    if (/bubble/.test(text))
      return deed ? 'Whoever still waits for you has a white bubble above.' : '';
    return deed?.way === 'brings' ? howToWin(game, engine) : '';
  },
  '^how (do|can) (i|we) (get|score|make|earn|win) [(more|some|many|lots of|a lot of) ]points$':
    howToWin,
  '^where (do|can) (i|we) (get|find|buy) [(more|new|some|another) ](hearts?|lives|life|health)$|^(how|where) (do|can) i (heal|cure|get) (myself|me|healthy|healed)$':
    ({ KIND }) =>
      KIND === 'race'
        ? NO_HEARTS
        : 'Nowhere in the game, but I can give you some: try “more hearts”.',
  '^is (it|this) (over|the end)$|^is that (all|it)$|^did i (win|lose)$|^was that good$|^what should i do (next|now)$':
    'When you win there is confetti, and “Next level” brings a harder one. Or tell me what to change!',
  '^what is that (sound|noise|music)$':
    'That is the music and the sounds of your game. Try “no music”.',
  '^can i change (the|its|his|her|my) name$': 'Yes! Try “call it Star Hunt” or “call me Ada”.',
  // "what now" and "like what"
  '^and$|^[so |and |but |like ]what[ (next|else|more|is next|(should|can|could|shall) (i|we) (add|make|build|(?<!can \\w+ )change)\\b.*)]$':
    ({ KIND }) => `Try ${oneOf(IDEAS[KIND].slice(0, 3))}.`,
  '^(what|which|who) .*': (game, engine, text) => {
    const kinds = ofThatKind(text, game, worksIn(game, engine));
    return kinds.length > 0 ? tellKinds(kinds) : '';
  },
  '(2|3)-?d(?! models? of)|flat game': (_, engine) =>
    `This game is ${engine === '2d' ? 'flat' : '3D'}, and stays so. For another one press ✨ New project, and say whether it is to be 2D or 3D.`,
  'player (2|two)': (game) =>
    whoElsePlays(game) || 'This game is for one player. Try “two players”.',
  '(play|fight|race|compete) (against|with|vs) (some(one|body)|any(one|body)|people|others|other people|the (computer|cpu))|some(one|body) [to |can |should ]play (against|with) me':
    ({ ENEMIES }) =>
      `${ENEMIES[0] ? `You play against ${those(ENEMIES)}!` : 'Try “add 2 enemies”.'} Does somebody sit beside you? Try “two players”.`,
  'online game': (_, engine) => notForTwo(engine) ?? ONLINE,
  [WITH_OTHERS]: (game) =>
    `${whoElsePlays(game) || 'Two can play at one keyboard: try “two players”.'} After 🚀 Publish Game others on this computer can play your game, too; friends elsewhere need the real server, which a grown-up can set up.`,
  '^i [have |already ](won\\b|(finished|beat|completed|did) (it|the game|this|everything|all|my NAME)\\b|(found|got|caught|saved|rescued|beat|defeated|killed) (it|him|her|them[ all]|(the|my) NAME|everyone|all)\\b|\\w+ed (them all|all of them|everyone)$)':
    'Well done! Press “Next level” for a harder one, or tell me what to change.',
  '^(how|when|where|is|are|what) .*\\blevels?|^.*\\b(have|has|had|more|add|another|new|next|extra|different|some|make|\\d+) levels?$|^.*\\blevel (2|two|3|three)[ please]$':
    'More levels come by themselves: win, and press “Next level”.',
  '^(do|did) you (like|love|enjoy)|^is (it|this|the game|my game) (good|fun|cool|nice|boring)$|^(do|does) .* look (good|cool|nice|pretty|cute|funny|great)$':
    'It is fun to build with you! What shall we add next?',
  '^(i|he|she|my [NAME ]RELATIVE) (am|is|was|got|feel) [so |very |really ](scared|afraid|frightened)$':
    ({ ENEMIES }) =>
      `Oh! Shall it be less scary? Try ${ENEMIES[0] ? `“remove the ${ENEMIES[0].plural}”, ` : ''}“make it day” or “make it easier”.`,
  // "from what", where one saves a city
  '^(from|against|with) (what|who|whom)$': ({ ENEMIES }) =>
    ENEMIES[0] ? `There are ${those(ENEMIES)}!` : '',
  'answers?|questions?|wrong|right one|\\d+ (times|plus|minus) \\d+': howOneLearns,
  // "you win when all are gone", "the first at the top wins"
  '(when|if|once|as soon as|after|with|the first|first one|who[ever] is first|whoever) \\w+ .*\\b(i|you|we|he|she|they|bottom|top|end|finish|line|there) [(have|has|want to|should|can) ](wins?|won)$|(WHO|you|we) [(should|must|can|only|want to|have to) ]wins? (when|if|once|as soon as|after|with|by|at) .*':
    ruleForWinning,
  '^[(you|i|we) (have to|must) ]\\w+ (all|every\\w*) .*\\bto win$': ruleForWinning,
  // "when all the gems are gone its over", "it ends when every rabbit is happy"
  '^(?!.*\\blose\\b)(?=.*\\b(it|the game) ((is|should be) (over|finished|won|done)|[should |must ](end|stop)s?)\\b).*\\b(when|if|once|as soon as) .*\\b(all|every\\w*|both)\\b.*':
    ruleForWinning,
  // How it ends, and what comes then.
  // "can i go back" may also mean the last Build.
  '^where (am|are|is) (we|i|he|she|they|(the|my) NAME) (go|sail|driv|fly|runn|swimm|walk)ing\\b.*':
    whereItEnds,
  '^what (is|are) .* made (of|from|out of)$': SHAPES,
  '^(why|what) does (it|that|the|NUMBER) [NAME ](say|show|mean)\\b.*': (game, _, text) =>
    // "what does the crocodile say"
    askedAbout(game, text).group ? '' : whatIsCounted(game),
  '^(how|where) (do|can) (i|we) hide\\b.*':
    'Nobody can hide here, but it helps to be quicker: try “make me faster”.',
  '^(do|does|can|will) (i|we|he|she) [also |still ]win (if|when)\\b.*': (game) =>
    game.KIND === 'race' ? dangersOf(game) : `This is how one wins here: ${goalOf(game)}`,
  '^how (do|can) (i|we) (know|see|tell) .*\\b(close|near|far|warm|cold|where)\\b.*':
    'Try “add a map”.',
  // "is his mom in the cave"
  '^(is|are) (the|my|his|her) NAME (in|on|at|behind|near|under|inside) .*': (game, engine, text) =>
    whereIs(game, engine, text.replace(/^(\w+ \w+ \w+) .*/, 'where $1')),
  '^where (do|does|did) .* come from$': (game, engine, text) =>
    askedAbout(game, text).crowd === 'ITEMS' ? lifeOf(game, engine, text) : '',
  '^(can|do|does|will) .*\\brun out of (?!(time|hearts?|lives|health)\\b)\\w+.*':
    'No, nothing runs out here.',
  '^(do|does|is|are|have) .*\\benough (?!(time|hearts|lives)\\b)\\w+$': (game, _, text) =>
    askedAbout(game, text).group ? whatIsCounted(game) : 'Nothing runs out here.',
  '^can (he|she|it|they|[(the|my|an?) ][NAME ]NAME) (eat|hurt|kill|bite|sting|get|catch|attack|see|hear|find|reach|smell|hit) (me|us)\\b.*':
    whoHurts,
  '^can (i|we|he|she) go back$':
    'Yes, turn around whenever you like. “Undo last Build” takes back what the last Build changed.',
  '^(is it|are they) [(always|all) ](the same|different|new|another)[ \\w+][ (every|each) time]$':
    'It is the same each time you try, and “Next level” brings another one.',
  '^how (do|can) (i|we) see (the (whole|entire)|all|everything|anything|better|more|where)\\b.*':
    'Try “make it day”, “add a map” or “zoom out”.',
  '^(can|do|does|will|did) (the|my|all the) NAME (die|drown|burn|get hurt)\\b.*': whoDies,
  '^can (we|they|you and i|i and .*|(my|the) .*) [both |all |also |even ]win[ too]$': whoCanWin,
  '^(what (happens|if|when)|when) .*\\b(time|clock|timer)\\b.*\\b(over|up|out|zero|0|ends?|gone)$':
    whenTimeIsOver,
  '^how (long|fast|quick) (did|was|were) (i|we|he|she|it)\\b.*|^what (is|was) my time$|^how (many|much) (time|seconds|minutes) did i .*':
    howLongItTook,
  '^how long is (the|this|my) (race|track|road|way|maze|level|game)$': (game) =>
    game.KIND === 'collect' ? howLong(game) : lengthOf(game),
  '^((do|will|can) (i|we) (get|win)|is there) (an?|any|some) (prize|present|reward|medal|trophy|cup|surprise)\\b.*':
    'When you win there is confetti, and up to three stars. Then “Next level” brings a harder one.',
  '^(what (happens|if|when)|do i|am i|is it) .*\\b((zero|0|no|last|all|out of) [(my|the|more) ](hearts?|lives|life)|(hearts|lives) are [all ]gone)\\b.*|^[and ]what happens then$':
    whenHeartsAreGone,
  // "whats behind the door"
  '^what is (behind|after|through) (the|that|this) [NAME ](door|gate)$': (game, engine) =>
    game.KIND === 'maze'
      ? `Behind the golden gate you win! ${whereItEnds(game, engine)}`
      : `Nothing: no door opens here. ${goalOf(game)}`,
  // "i always fall", and then "what can i do about that"
  '^what (can|could|do|should) (i|we) do (against|about) (it|that|this)$': whyOneLoses,
  // "how do i get past the dragon"
  '^how (do|can|could|should) (i|we) (get (past|by|around|away from)|escape( from)?|avoid|beat|survive|win against) .*|^what (can|do|should) (i|we) do (against|about) .*':
    howToGetPast,
  '^(can|could|do|does) (i|we|you|he|she|it) [even ]fall (off|down|out|in)\\b.*': (game) =>
    game.KIND === 'jump' ? dangersOf(game) : 'No, not in this game.',
  '^(that|this|it) (was|is) the last (one|NAME)$': whenAllIsDone,
  '(can|do|will|does|could) (i|we|you|he|she|they|anyone|anybody) [ever |even |also ](lose|die|crash|burn|drown|get (caught|hurt|hit|eaten))|(way|possible) to (lose|die)|^(i|you|he|she) cant (lose|die)':
    (game) => dangersOf(game) || CANNOT_LOSE,
  '^(when|if) (i|we) .* is it (over|finished|done)$|^is it (over|finished|done) (when|if) i (find|get|catch|have|reach)\\b.*':
    whenAllIsDone,
  '(when|if|after|once) (i|we|you|he|she) (win|finish|make it|get (there|across)|(?!lose)NAME (it all|them all|all|everything|every|the (end|finish|top))|NAME everyone)\\b(?!.* (i|we|you) (want|win|lose|get|can)\\b)|^what (do|can) (i|you|we) (win|get[ ((when|if) (i|you|we) win|for winning|at the end|now)])$|(do|get|come|comes|happens|is) (at|after) the end$':
    whenAllIsDone,
  '^which way\\b|^why is it (closed|locked|shut)$|^am i [going ][on ]the (right|wrong) way$|know where to go|^(where|when is|how far) .*(end|finish|goal|exit|way out|gate|door)|^what is (on|at) [the ][very ](top|end|finish)$|^(there is no|no|(there should be|i (want|need)|add|put) an?[ NAME]) (end|finish|goal|exit|way out|finish line|flag)[ (at|in|on|to) .*]$|(door|gate|exit) is (closed|locked|shut)|cant [i ](get|go) out|^how .* (get out|escape|leave|open .*(gate|door))\\b':
    whereItEnds,
  // "make it slower at the start", "start easy and then get harder"
  '^(it|the game) (gets|goes) (faster|harder|slower|easier)[ right]$|^(does|will) (it|the game) (get|go|become) [any |even ](faster|harder|slower|easier)$|(slow|fast|quick|easy|easi|hard)\\w* (at [the ](start|beginning|first)|in the beginning|after a while|over time|later|[with ](every|each) [new ](level|round|time))|(start|begin)s? [(off|out) ](slow|fast|quick|easy|easi|hard)\\w* .*(slow|fast|quick|easy|easi|hard)\\w*|(slow|fast|quick|easy|easi|hard)\\w*,? [at first ][(and|but) ]then ((it|should|gets?|be|becomes?|goe?s?|much|always) )*(slow|fast|quick|easy|easi|hard)\\w*|at [the ](start|beginning|first),? [(and|but) ]then [(always|much) ]more\\b':
    'It goes on as it begins until you win, and each “Next level” is harder. Try “make it easier” or “make it harder”.',
  'makes? (me|him|her|it|you) (fast|faster)\\b|(when|if) i .* faster$': isSoHere,
  '^(?!(what|how|why)\\b).*\\b(when|if|once|as soon as|every time) .*\\b(lose|loses|minus|die|dies|dead|costs?|game over|start again)\\b|\\b(lose|die|loses|dies|dead)\\b.* (when|if|once|as soon as) .*|(takes?|costs?|steals?) (an?|one|my|your|away|\\d) .*(life|lives|hearts?)\\b.*':
    ruleForLosing,
  // "how long is my worm"
  '^how (long|tall|heavy|strong) (is|are) (he|she|(the|my) NAME)$': (game, engine, text) =>
    / (?:s?he)$/.test(text) || nounIn(text.split(' ').at(-1)!)?.creature
      ? lifeOf(game, engine, text)
      : '',
  'time limit|^how much time\\b|^is there a (clock|timer)[ (here|in (it|here|(the|this|my) game))]$|^how long .*\\b(win|finish|play|last)$':
    howLong,
  // What has no part in a game.
  '^(?!.*\\b(i|my|is|are|was|why|who|what|how)\\b).*((watch|cheer|clapp)ing|(that|who) (watch|cheer|clap)\\w*|audience|spectators?)\\b.*':
    'Nobody only looks on here, so I changed nothing. But somebody can come along: try “add a friend”.',
  'sunken NAME|[ship ]wrecks?':
    'Nothing of the kind can lie there, so I changed nothing. But treasure can: try “add 5 treasures”.',
  // Behind an answer that has offered nothing.
  '^[(yes+|yeah|yep|sure|then|and) ](yes+|yeah|yep|sure|(do|make|try|build) (it|that|this))$':
    'Gladly! But tell me once more what to do: for example “make it easier”, “add a friend” or “make me faster”.',
  // What is known of somebody.
  '^(what|how) (should|can|could|shall|do) (i|we) (call|name) (it|him|her|them|(the|my) NAME)$': (
    game,
    _,
    text,
  ) => {
    const { group } = askedAbout(game, text);
    return `What about Coco or Rex? Try “call the ${group?.name ?? game.HERO.name} Coco”.`;
  },
  '^what is (he|she) called$|^what (is|are) (the|my|his|her|their) (?!game\\b)[NAME ](called|named|names?)[ in (the|this|my) game]$|^(what|who) (is|are) (the|my|his|her) (?!game\\b)NAME names?$|^(does|do|has) (he|she|the NAME|my NAME) .*\\bname$':
    nameOf,
  '^is (it|this|(the|this|my) game) [NAME ]for (girls|boys|everyone|everybody)$|^what age\\b.*':
    'It is for everybody who likes it! What shall we add next?',
  '^(is|will) (it|this|the game|(this|my) game) [be ][\\w+ ](hard|easy|difficult|scary|good|fun|boring)\\b.*|^is (it|this|(the|this|my) game) [NAME ]for (her|his|my|an?|kids|children|babies|girls|boys|NUMBER)\\b.*|^how (hard|easy|difficult|scary) .*':
    'It can be as hard as you like: try “make it easier” or “make it harder”.',
  '^(is|are) .* COMPARED[ now]$|^did ((it|that) work|(something|anything) (happen|change))$|^did you (?!(make|build|invent|think of) (it|this|(the|my|this) game)$)(make|turn|change|add|put|paint|give) .*':
    'Press ▶ Play and try it! Then tell me whether that is enough.',
  '^(do|does) (they|(the|my) NAME) have .*|^(is|are) (he|she|they|(the|my) NAME) (nice|friendly|good|evil|mean|bad|angry|happy|sad|COLOR)$|^(he|she|they|(the|my) NAME) (is|are) \\w+ right$':
    isItSo,
  '^what (is|are|do|does) (the|that|this|those|these) COLOR (things?|ones?|stuff)[ (do|for|(on|in) the (?!(corner|top|screen)\\b)\\w+)]$':
    whoIs,
  // "what are the round things for": most likely what lies about.
  '^what (is|are|do|does) (the|that|this|those|these|all the) (?!COLOR)[\\w+ ](things?|stuff)\\b(?!.* (me|corner|top|screen)\\b).*':
    (game) => (game.ITEMS[0] ? tellOf(game, game.ITEMS.slice(0, 1)) : ''),
  '^what (do|does|is|are) (the|my|his|her) NAME (do|for)$|^how (do|can) i use (the|my) NAME$':
    aboutThing,
  '^[ok |and ]what [NAME ](can|do|does|is|are) (he|she|it|they|(the|my) NAME) (do|doing)[ (then|there|here|all day)]$|^what (can|do|should) i do with (the|my) NAME$':
    whatOneDoes,
  '^what (do|does) .* say$': ({ HERO, SAYS }) =>
    SAYS ? `The ${HERO.name} says: ${SAYS}` : 'Nothing yet. Try “make me say hello”.',
  '^how (fast|quick|slow) (am|is|are|can|do|does)|\\bthe fastest (it|i|he|she|(the|my) NAME) can\\b.*|^(am|is|are) (i|he|she|they|(the|my) NAME) [so |very |really ]((fast|slow|quick)$|(faster|slower) than)':
    paceOf,
  '^how (high|far) (can|do|does) .*\\bjump$': howHighOneJumps,
  '^(what|which) [(other|kind of|new|more) ]colou?rs? [else ](can|could|are there|do you|does)':
    anyColor,
  '^(what|which) colou?r (am|is|are|has|have)': colorOf,
  '^(what|which) [(other|kind of|new|more) ](hats?|clothes|outfits?|things) (can|could) (i|he|she|they|we|(the|my) NAME) [also ](wear|have|put on|get)|^what [else ](can|could) (i|he|she|they|we|(the|my) NAME) wear$':
    OUTFITS,
  '^(what|which) [(other|kind of|new|more) ](spells?|magic|weapons?|guns?|swords?|powers?)|^what is (my|his|her) (weapon|power)s?$|^(can|does|do|is) (i|he|she|it|(the|my) NAME) .*\\b(spells?|magic)$|\\bin (my|his|her) hands?$':
    whatOneFightsWith,
  '^(but )?why (not|cant you( do (it|that))?)$':
    'I am small, and much is still too hard for me. Tell me what else should be different!',
  'best (score|time)|high ?scores?|leader ?boards?|record':
    'Nobody writes down the best score yet. Try “add a timer”: then you race against the clock.',
  '^why .*': why,
  '^[(what|where|how|when) ](do|does|is|are|has|have) (?!i\\b|we\\b|you\\b|there\\b).*\\b((eat|drink|like|love|live|sleep|dream|think|feel)s?(?! (me|us)\\b)[ .*]|(?<!\\byear )old|an? (boy|girl)[ NAME]|married|birthday|favou?rite .*)$|^how old (is|are) .*|^who (stole|took|threw|put|left|brought|ate|hid|lost|killed|broke|lives|did|(made|built|started)(?! (this|it|(the|my) game)\\b)) .*|^how many (legs|arms|eyes|ears|heads|teeth|wings|spots|stripes|tails|brothers|sisters|babies)\\b.*|^what (kind|sort) of (?!game)NAME (is|are|does|do)\\b.*|^what is (inside|in (it|there|them))$':
    lifeOf,
  '^(who|(what|which) (animal|creature|people|person)s?)[ else] (can|could|might|should) (?!i (do|find|get|make)\\b).*|^what (can|could|might|should) (the|my|his|her) NAME be$':
    'Whoever you like! Try “add a dragon”, “add a pony” or “add a robot”.',
  // "what is a lantern"
  '^what is an? NAME$': (game, engine, text) =>
    askedAbout(game, text).group ? whatOneDoes(game, engine, text) : '',
  // Who and what is there.
  '^do i have an? .*(weapon|sword|gun|knife|bow)$': keysOf,
  'sirens?': ({ HERO }) =>
    HERO.ride ? `The ${HERO.name} can call out like one: try “it needs to go nee naw”.` : '',
  // "is there only one shark"
  '^(is|are) there (only|just) [NUMBER ]NAME$': (game, engine, text) =>
    howMany(game, engine, text.replace(/^.* /, 'how many ')),
  // "i have 3 lives, right?"
  '^how (many|much)|(hearts|lives) right$|^how (far|big|high) (is (it|the NAME)|do i .*)[ (still|left|now|more)]$':
    howMany,
  '^(what|which) [(other|else) ][NAME ](is|are) [in ](there|here)$|^(what|which) [other ]\\w+s are (in|on|at) (the|this|my) NAME$':
    whoIsThere,
  '(am i|i am|did i come) (first|last|winning|ahead)$|what place (am i|i am)|count (the|my) \\w+$|^what is (the|my) score|(how many|what) points .*have$':
    whatIsCounted,
  '^who (made|invented|built|thought of) (this|it|the game|my game)|^did you (make|build) (this|it)':
    'You thought of it, and I built it: the small builder of this computer.',
  '^who (won|wins|is (winning|first|last|second|ahead|in front|leading))\\b': (game, engine) =>
    game.KIND === 'race' ? whatIsCounted(game) : `Nobody yet! ${howToWin(game, engine)}`,
  '^(is|are|does|do) (any(one|body)|some(one|body)|nobody|no one|they) .*(after|chas\\w+|hunt\\w*|follow\\w*) (me|us)':
    whoIs,
  '^who (?!.*\\byou\\b).*|^what (eats|hunts|chases|attacks|kills|follows) .*|^what (is|are) .*\\b(behind|after|next to|near|beside) me$|^(which|what) [NAME ](am i|is me)$|^am i (an?|the) \\w+$':
    whoIs,
  '^(what|which|what kind of) [game ]is (this|it|(the|my) game)[ game| called]$|^what is .* (called|name)$':
    whoAndWhat,
  '^(is|are) (there\\b|.* there$)|^when .*\\bboss\\b|^(do|does|will) .* come$|^do (i|we) have (an?|any) .*':
    isThere,
  '^where (do|should|can) (i|we) (start|begin)$|^where (do|does|should|must|can) (i|we|he|she|it|they) [have to |need to ](bring|take|put|carry|deliver|drop|land|park)\\b.*':
    howToWin,
  'where am i$|^(where (?!(can|do) i (see|buy|get|hide)\\b)|can you tell me where)|(cant|dont) (find|see) (the|my|any|all|more)\\b':
    whereIs,
  // Which keys there are.
  '(ammo|ammunition|reload)\\w*|get (more|new) (bullets|arrows|lasers|snowballs|shots|bombs)|run out of \\w+|only NUMBER (arrows|bullets|shots|balls|bombs)':
    ({ WEAPON }) => (WEAPON.does ? 'You never run out of it: just hold the button.' : ''),
  '^(what|which) (button|key)s?|what (do|should|must|can) i (press|push|click|tap|hit)|^how (do|can|to|does)\\b.* (move|walk|jump|run|steer|turn(?! (it|the|into|on|off|my)\\b)|drive|shoot|spit|zap|fight|hit|kill|attack|play|control|go|brake|stop$|look|climb|get (up|over)|dodge|get away|cast|fly|swim|dive|kick|throw)|(tell|show) me (the |my )*(keys|buttons)|^can (i|he|she|we) (jump|run|land|swim|dive)$|(want to|let me) (kick|throw|roll) the ball$|^why cant i [even ](go (left|right|up|down|back\\w*|forwards?)|land|come down|jump|move|walk|run|drive|steer|shoot|fly|look|climb up|kick|throw)':
    keysOf,
  '^how$|cant [i ][even ](jump|move|walk|run|drive|steer|shoot|turn|look around)[ (anymore|left|right|back|around)]$|arrow keys?|controls|space ?bar|joystick|(doesnt|dont) (know|remember) the (keys|buttons|controls)|(mix[es|ed] up|forg[(o|e)]t[s]|confuse[s|d]) (the|which|my|all the) (keys?|buttons?|controls)|(press|hit|push)(es|ed)? the wrong (key|button)s?':
    keysOf,
  // "i want to be invisible when i press a button" asks for no keys.
  '^(?!.*\\b(want|should|let|makes?)\\b(?!.*\\b(jump|walk|run|drive|move)\\b)).*\\b(press[ed] (space|the key)|(hold|press) shift|i (press|push|tap|click)[ed] (the|a|on) (button|key|mouse|arrow))\\b.*':
    keysOf,
  '^(i|he|she) (am|is|got|get) lost$': 'Try “add a map”.',
  // "whats the red thing in the corner"
  '^what (is|are) .*\\b(red|heart).* (in the corner|(at|on) the top|up there|on the screen)$|^what (is|are) the (red things|hearts)[ for]$':
    ({ KIND, HEARTS }) =>
      KIND === 'race' || HEARTS === 0 ? '' : `Those are your hearts: you have ${HEARTS}.`,
  '^what (is|are) .*\\b(numbers?|bar|counter) .*(corner|top|up there|screen)$|^what (do|does|is|are) (the|my|that|this) [COLOR ](numbers?|bar|counter|score|points?)( mean| do| for| good for)+$':
    whatIsCounted,
  // How it goes.
  '^(do|does|is|are|will|what (do|does|is|are)|how (do|can) i use) (i|we|the|my|his|her) (?!(point|goal|aim)\\b).*|^(do|are|what do|what are) \\w+ .*':
    aboutThose,
  // "the lion does nothing", "nothing happens when i touch the mouse"
  '^(the|my) NAME (does|do) nothing$|^nothing happen\\w* (when|if) ': aboutThose,
  '^how (do|can|to) .*': howToDo,
  'hints?|tips|clues?|^goal$|what (is|are) (this|it) (about|for)|what is (the|my) (goal|point|game about)|what (do|should|must|am|can) (i|you|we) [have to |supposed to ](do|to do)(?! (next|now|else)\\b)|dont (get it|understand|know (what to do|how|where))|^where to go|where (do|should|must|can) i [have to ]go|when (does|is) (it|the game) (end|over|finish\\w*|stop)|^when (do|can|will) (i|we)\\b|^how do (i|we) score':
    howToWin,
  '^why (does|did|is) (it|the game) (stop|end|over|finished)\\b.*|why (did|do|does|am|is) (i|he|she|it|we|my \\w+)\\b.*\\b(die|dead|dying|lose|lost|last|behind|hurt|losing)|game over|what (do|does|is|are) [the |my |a ][\\w+ ]hearts?|^(what happens|(is (it|the game)|am i) (over|finished|dead|out)) (when|if)|^what if (i|he|she|they|some(one|body)|(the|an?|another) \\w+) (hit|touch|miss|get|catch|bite|fall|lose|die|crash|bump)\\w*':
    whyOneLoses,
  'save (it|this|my game|the game)|is it saved|how (do|can) i save$':
    'Your game is saved by itself after every Build.',
  '(on|to (my|a|the|an|her|his)) [my |a |the |an |her |his ][\\w+ ](phone|tablet|ipad|laptop|tv|xbox|playstation|switch|computer)':
    ON_OTHER_DEVICE,
  '^(is|are) (it|this|you|the game) (done|ready|finished)[ yet]$|^[(are you|i am|we are) ]ready[ .*]$|^are you (done|finished)[ .*]$|^(i am|we are) (done|finished) .*\\bplay$|^can i play[ it][ now]$':
    'Yes! Press ▶ Play to try your game.',
  '^(?!why).*(start|play|try) [it ](over|again|once more)[ from the (beginning|start)]$|^[(can|could) (i|we) |i want to ](start|begin) from the (beginning|start)$|restart|play again':
    'When a round is over, a button on the card lets you play again.',
  '^(put|move|show|make|can) .*(score|points|counter|clock|timer|hearts|lives)\\b.* (middle|corner|top|bottom|side|left|right)':
    'What you have found, your hearts and the clock keep their places on the screen: I cannot move them.',
  '(see|show|know|count|tell)\\b.*\\b(how (many|much)|score|points|counter)|^i cant see (the|my) (time|timer|clock|hearts?|lives)$|(add|want|need|have|make|put|there (is|should be)|(where|what) is) [no ][an? |the |my ](score|points|counter|scoreboard)':
    whatIsCounted,
  'checkpoints?|flags? where|have to start (over|again)|start (at|from|again at) the (last|flag)|spawn at|last flag|(back|start|again) (to|at|from) the [very ]beginning|what (is|are|do|does) the flags?( for| do| mean)?':
    whereOneGoesOn,
  'camera|view|first-person|from inside|^i cant see (the|my|him|her|it|where|what)': (_, engine) =>
    engine === '2d'
      ? 'In a flat game the camera goes along with you by itself.'
      : 'Hold the right mouse button to look around. Turn the mouse wheel to look closer. Or try “zoom out”.',
  '[there is ]no (sound|music)s?|^(is there|(does|do|has|have) (it|the game|this|my game|you)[ have]) [any |some ](sound|music)s?$|cant hear|(music|sounds?) (stopped|is gone|is off)|sounds? [back ]on|no (sound|audio)':
    ({ MUSIC }) =>
      MUSIC
        ? 'There are music and sounds in your game. Is your computer loud enough?'
        : 'The music is off. Try “add music”.',
  '^(?!(do|does|is|are)\\b|.*\\b(should|want|let|make|add|put|can)\\b).*(\\bsays [that ]i lost\\b|\\b(fall[ing|s] through|(fell|falls?|falling|fl(y|ies)|jumps|goes|runs|swims|flew|ran|went|walked|jumped) (out|off)( of)? the (world|map|game|level|screen|picture)|an? (hole|whole) in the (wall|floor|ground|world|map|road|game)|through the (wall|floor|ground)|wrong way|upside down|sideways|sliding|(?<!^an? .*)slides|inside the (wall|floor)|cant stop|keeps? running|fall[ing] forever|it (keeps|just) falling)\\b)':
    GOES_WRONG,
  '^[i need ]help[ me]$|^(what|which things)[ \\w+] can (i|you|we) [\\w+ ](do|change|add|make)[ (here|in (this|the|my) game)]$':
    ({ HERO }) =>
      `Tell me what to change! For example “make the ${HERO.name} faster”, “make the sky pink”, “add a dragon” or “make it easier”. Press ▶ Play to try your game.`,
  '^((not so|too) many|less|fewer)$': (game) =>
    `Of what? Try ${ofThese('fewer', game) || '“fewer trees”'}.`,
  '^([(add|give me|some) ][NUMBER ]more|more more.*|bigger better|change (it|something|this)|do (it|something))$':
    (game) => `More of what? Try ${ofThese('more', game) || '“more hearts”'}.`,
  '(dont like|hate|dislike) the (grass|ground|floor|sky|background|place|world)':
    'How should it look? Try “make the ground yellow”, “make the sky pink” or “another place”.',
  'graphics|realistic|looks? [more ]real[istic]|^[(he|she|it|that|this) ]isnt an? \\w+\\b.* (is|it is) an? \\w+$|^[is ]not an? (\\w+) is an? \\w+$|looks? like (an? |not an? )\\w+|(?<!\\b(if|when|what) .*)(is|looks?) [so |really |very ](ugly|weird|stupid|strange|wrong)':
    SHAPES,
  '(delete|remove|clear) (everything|it all|all$|(the|my|this) [whole ]game)|from (scratch|zero)|start over':
    'For a fresh start press ✨ New project. This game stays as it is.',
  '(choose|pick|select) (my|a|the) [\\w+ ](character|hero|player|skin|animal)':
    'Tell me who you want to be: try “i want to be a fox” or “another hero”.',
  '^(i want|give me|can i have) [an? |the ]COLOR one$|^[no |i said |make it ]COLOR[ (not COLOR|(is|was|looks) (better|nicer))]$|^(change|different|other|another|new|wrong|ugly|nicer|better|prettier) [the ]colou?rs?$|^[can you |could you ]([add |put |use |i want ]more|make it[ .*]|it should be) colou?r[s|ful]\\b.*|^i (dont like|hate) (the|this|that|his|her) colou?rs?$':
    'What shall get another colour? Try “make the sky pink”, “make the ground yellow” or “make me blue”.',
});

/** For a word or two that are told. */
export const OH = `Oh! ${ASKS_WHAT_ELSE}`;

/** What a child tells, where nothing of it was heard: "i survived", "merry christmas", "yeehaw". */
export const TALK = answers({
  '^((i|we) (?!(want|need|wish|would|should|can|cant|could|must|have|like|love|do|dont)\\b|.* (more|\\w+er)\\b)NAME[ .*]|(merry|happy) NAME|\\w+)$':
    OH,
  // "clap clap", "let it go let it go"
  '^{.+}( \\1)+$': OH,
  // "he wants to go home", "it tickles": nothing is to be otherwise.
  '^(he|she|it|that|they) (?!(needs?|has|have|should|must|could|can|dont|doesnt|isnt|arent|walks?|runs?|moves?|looks?)\\b)\\w+(?!.*\\b(more|too|to far|hard|many|isnt|arent|dont|doesnt|\\w+er)\\b).*$':
    OH,
  '^(he|she|it|they|(the|my) NAME) looks? [(so|very|really|a bit) ](sad|happy|hungry|lonely|tired|sleepy|bored|cold|angry)$':
    OH,
  '^my [NAME ]RELATIVE \\w+ed$': STORY,
});

/** For what no other answer is there. */
export const QUESTIONS = answers({
  '^how$': keysOf,
  '^(ouch|ow|oops|uh oh|oh no|yum|yuck|e+w+|[no ](that|this) is[ \\w+]|(i|we) (am|are|was|got|feel) \\w+|(i|we|my NAME) (love|like|hate)s? \\w+|NAME (is|are) (my|our|his|her) fav(ou?rite)?[ NAME])$':
    OH,
  '^can (i|we|he|she|they) win$': howToWin,
  '^how (do|can) (i|we|you) (?!(get|find|win|finish|beat|make|reach|become|know|play|earn|score|add|put|change|remove|delete)\\b)':
    (game, engine) =>
      game.ITEMS.some(({ deed }) => deed)
        ? howToWin(game, engine)
        : `There is no key for that. ${keysOf(game, engine)}`,
  '^how (do|can|to)\\b(?! (i|we|you) (add|put (an?|the|my)|change|remove|delete)\\b)': howToWin,
  '^(is|are|do|does|has|have)\\b': isItSo,
  'hearts?|lives|health': ({ KIND }) => (KIND === 'race' ? NO_HEARTS : ''),
});

/** A question that nothing in a game tells. */
export const ASKS_OTHER = said(
  '^(how (?!(do|can|to)\\b)|who|what|which|where|when (does|do|is|will|can)|does|am|is|are|will|do (?!(it|something|anything|more|an?)\\b)\\w+)\\b(?! (if|about|it possible|there a way))',
);

/** The first answer that a table has for a text, in this game. */
export function answerIn(
  table: Answers,
  text: string,
  game: Settings | null,
  engine: Engine,
): string | undefined {
  for (const [said, answer] of table) {
    if (!said.test(text)) continue;
    const told = typeof answer === 'string' ? answer : game && answer(game, engine, text);
    if (told) return told;
  }
  return undefined;
}
