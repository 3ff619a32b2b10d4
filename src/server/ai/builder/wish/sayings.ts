import { wholly } from '../words/wordings';

/** What a piece of a wish means, and the other words in which children say it. The first that fits counts. */
export const SAYINGS = wholly({
  // How one moves
  'more jumping': 'make me jump higher',
  '(less|not so much) (lava|water)': 'make the platforms bigger',
  '[(let|make|can|i want) ][(WHO|it) ][(should|can|to|must) ]jump over {(fence|hurdle|gate|log|wall|bush|bin|puddle|cactus)e?s}':
    'add $1',
  '[make ][me ](bigger|higher|longer|more|super|mega) jumps?': 'make me jump higher',
  '[the |my ]jump[s|ing] (is|are) TOO (low|small|short)': 'make me jump higher',
  '[the |my ]jumps? (isnt|arent) (high|big|long) enough': 'make me jump higher',
  '[the ](jumps?|platforms?|gaps?|blocks?) (is|are) [TOO ]far[ apart| away]': 'make me jump higher',
  'i cant get (them|it|the NAME)': 'make me jump higher',
  '(WHO|my NAME NAME) (cant|never) (reach|get (up|on|to|over)|jump (over|on|onto|to|up))[ .*]':
    'make me jump higher',
  '(no|less|low|zero|turn off)[ the] gravity': 'make me jump higher',
  'WHO jumps? TOO (far|high)': 'make me jump lower',
  'WHO jumps? TOO (low|short|little)': 'make me jump higher',
  '[(i want to|let me|can WHO|make WHO|WHO (should|can)) ][do ][a ](double-jump|jump (twice|two times|[again ]in the air))':
    'add double-jump',
  '((i|you|we) (want to|can|could|should|wish i could|would like to)|let me|can (i|we)|could i|make me|may i|he (needs to|should|can)|she (needs to|should|can)) fly[ (away|around|high|up|in the (sky|air))]':
    'give me wings, make me jump higher',
  '[(add|i want|give me|can i have|i need) ]a jet ?pack': 'give me wings, make me jump higher',
  '[(i want|add|give me) ](more|extra|super) speed': 'make me faster',
  '[(i want to|let me|can i|make (it|me)) ][go ](speed|zoom|turbo)': 'make me faster',
  'i (am|run|walk|go|move) TOO slow[ly]': 'make me faster',
  '[in |make it [in ]]slow ?-?mo[tion]': 'make it slower',
  'make everything {fast|slow|bigg|small}[er]': 'make me $1er, make the enemies $1er',

  // Who is too strong, and how hard and how long the game is
  'nerf {[the |my ]NAME}': '$1 slower',
  '{the NAME} (always wins?|wins? always|won[ again]|keeps? winning)': '$1 slower',
  '{[the ](?!it |that |this |game )NAME} (cheats?|(is|are) [always ](cheating|TOO (good|smart|strong|unfair))[ at .+])':
    '$1 slower',
  '{[the |my ]NAME} (come|go|run|move|walk|fly|shoot|follow|kill|catch|get|eat|hit|beat)[s|es] [.* ]TOO {GRADE}':
    '$1 is too $2',
  '{(the|my) .+?} should be (better|smarter|stronger|good)': '$1 faster',
  'make {the NAME|enem(y|ies)} (better|smarter|stronger)': '$1 faster',
  'make {the NAME|enem(y|ies)|them} (worse|weaker|dumber|not so good)': '$1 slower',
  '(make|let|can) {the \\w+s|them} run': '$1 faster',
  '[i |we ][keep |always ](go|going|fall|falling|drive|driving) off the (road|track)[ .*]':
    'make the road bigger',
  '(make me|i want to be|can i be|let me be) (immortal|invincible|unbeatable)': '10 hearts',
  '[(make|add|put|i want|give me|can i have|turn on) ][an? |the ]{GRADE} (mode|level|version)[ for .*]':
    'make it $1',
  'make it an? {COMPARED|longer|shorter} {NAME}': 'make the $2 $1',
  '(turn|put|bring) (down the difficulty|the difficulty down)': 'make it easier',
  '(it|the (game|race)) (is (over|finished)|ends?) [TOO ](quick|quickly|fast|soon|early)':
    'make it longer',
  '(i run out of time|the (clock|timer|time) is TOO (fast|quick|short))': 'more time',
  '[the ]time (runs? out|is up|ends) ([TOO ](fast|quick|quickly|soon)|before .*)': 'more time',
  '[(add|put|make|set|i want|i need|give me) ][(an?|the) ](timer|clock)[ (is|of|with|for|from|to|at)] {NUMBER NAME}':
    '$1',
  '[(i|you|we) (have|get|need) ]{NUMBER (minute|second)s?}[ [of ]time]': '$1',
  '[[the ]first (to|with) |(i|we|you) (want|need|have(?= to)) ][to ][(score|get|play|do) ]{NUMBER NAME}[ (to win|wins?)]':
    '$1',
  '[let me |i want to |i should ](start|win) (with|after|at) {\\d+ NAME}': '$1',
  '[make (it|the NAME) ]{\\d+ NAME} long': '$1',
  'make it {NUMBER NAME}': '$1',

  // How many there are
  '(there (is|are)|WHO (have|has)) no {NAME}': 'add $1',
  '[the ]{NAME} (is|are) TOO few': 'more $1',
  '{(less|fewer|more) NAME} {(more|less|fewer) NAME}': '$1, $2',
  '{\\w+s} (to|into) {\\w+s}': 'turn the $1 into $2',
  '{NUMBER NAME} (is|are) enough[ for .*]': 'only $1',
  '[can (we|i) have |i want ]{NUMBER} {NAME} (less|fewer)': 'remove $1 $2',
  '[make |set ][the ]{\\w+s} [to ]{\\d+}': '$2 $1',

  // Who comes, and who is whose friend
  '(can|could|let) {an?|my} {NAME} (come|go|run|walk|ride)[ along] (with|behind|beside|next to) (me|us)[ .*]':
    'add $1 nice $2',
  '(let|make|can) [the |my ]NAME (drive|ride|sit (in|on)) {an? [NAME ]NAME}': 'let me ride $1',
  'can {an? NAME} (help|join|come|play)[ .*]': 'add $1',
  '[i want to ](race|play|drive|run) with {(?!the |my )(\\w+s|an? NAME)}': 'add $1',
  '{an? .+?} [should |can |must |could ](comes?|appears?|shows? up|arrives?)[ along| by| in]':
    'add $1',
  '(turn|switch|put) on [the |some ]{(?!lights?$)NAME}': 'add $1',
  '(put|add|bring) {.+} in': 'add $1',
  'make {\\w+s (that|who|which) .+}': 'add $1',
  '(fight|[(i want to|let me|can i) ](race|(race|play|drive|run|fight) against)) {(?!(the|my|them|him|her|it|me|with|in|on|to) )[my ]NAME}':
    'turn the enemies into $1',
  'more (racers|drivers|players)': 'more enemies',
  '[the |some ]{\\w+s} (should|can|must|could) (race|play|drive|come|join|run|be there|be in (it|the game))[ (with|against) (me|us)]':
    'add the $1',
  '(i am|he is|she is|(the|my) NAME (is|looks)) [so |very ](lonely|alone)': 'add a friend',
  '[give ](the|my) {NAME} [(should|must|can|could) ][have |gets? |wants |needs ][an? ]baby[ NAME]':
    'add a little nice $1',
  '{.*\\ban? }{.+?} (to ride|[that ]i can ride|for riding)[ on]': '$1nice $2 to ride',
  '{.*\\ban? }{.+} as (an?|my) (pet|friend|buddy)': '$1nice $2',
  '(can|could|make|let) {they|them|[the ]NAME} [be ](my friends?|friends|nice)[ (with|to) (me|us)]':
    'make $1 nice',
  '[make |can |could |let |i want ]{[the |all the ]NAME} [(should|are|is|were|to|can|could) ][be ](my|our) (friends?|pets?|buddy|buddies)':
    'make $1 nice',
  '[an? ]{nice|friendly|good|evil|bad|mean|scary} ones?': 'make it $1',
  // Friends would follow, too.
  '{.+?} (shouldnt|dont|not) follow {me|us}': '$1 behind $2 no more',
  '[make |let |can ][the |my ]{(?!(i|me|we|you) )NAME} [(can|should|could|needs to|has to|wants to|to) ]fly':
    'give the $1 wings',
  '{it|he|she} (flies|can fly)': 'give $1 wings',
  '(not|isnt) (dangerous|scary|evil|mean|bad|angry)[ .*]': 'make it nice',
  '(i am|my [NAME ]RELATIVE is) (scared|afraid|frightened) of [the ]{NAME}':
    'the $1 is frightening',
  '[the |my ]{NAME} (scares?|frightens?|(is|are) scaring) (me|us|him|her|my NAME[ NAME])':
    'the $1 is frightening',
  '[make (it|the game) ][just ](peaceful|calm|relaxing)': 'no enemies',
  '[(i want to|let me|can i|i want) ](fight|hit|kill|attack|beat|defeat|shoot) [the |my ]NAME with {.+}':
    'add $1',
  '(i want to|let me|can i|i want) (fight|hit|kill|attack|beat|defeat)[ [the |my ]NAME]':
    'add sword',
  '(kill|fight|attack|hit) the NAME': 'add sword',
  '[(i want to|let me|can i|i should|make me|add|i want) ]shoot[ing][ [at ](them|people|things|the (?!ball)NAME)]':
    'add gun',
  '[(i want to|let me|can i|i should|make (me|him|it)) ](shoot[ing] (faster|quicker)|(faster|quicker) shooting)':
    'make the weapon faster',

  // Who one is, and how somebody looks
  '[.* ](be|am|play) [(in|on|for) ]the {COLOR} team': 'make me $1',
  'be (called|named) {.+}': 'call me $1',
  'i (dont want to be|am not) [an? |the ]NAME[ any ?more]': 'another hero',
  '(make|i want) (it|the game|this) [to be ]about [an? ]{(?!(WORLD)$)NAME}': 'i want to be a $1',
  '(let|make) (everyone|everybody) [be ]an? {NAME}': 'turn the enemies into $1s, i want to be a $1',
  '[make |let |can |could ]{WHO} [should ][be ](look|dress|dressed)[ up] (like|as) {(an?|the) .+|\\w+s}':
    'turn $1 into $2',
  '[can |could |should |may ](he|him) HAS {.+}': 'give him $1',
  '[can |could |should |may ](she|her) HAS {.+}': 'give her $1',
  '[can |could |should |may ]{(the|my) NAME} HAS {.+}': 'give $1 $2',
  '{everyone|everybody} [should |must |can ](have|has|wears?|gets?|needs?) {.+}': 'give $1 $2',
  '(remove|take[ away| off]|delete) {(the|my|his|her) NAME} (from|off) (the NAME|him|her|me)':
    'remove $1',
  'make {WHO} [look ][more ](cool|cooler|awesome|fancy|stylish)': 'give $1 sunglasses',
  '[make ]{WHO|it} ((look|more|really|super|so) )*(cuter?|prettier|pretty|adorable)':
    'give $1 a pink ribbon',
  '[more ](cuter?|prettier)': 'give me a pink ribbon',
  '[make ]{WHO} [should be |to be ](stripy|stripey|striped)': 'give $1 stripes',
  '[make ]{WHO|it} [should |to |be |more |look |all ](sparkl\\w+|glow\\w*|glitter\\w*|shiny|magic|magical)':
    'give $1 sparkles',
  '(add|more|i want|put) [some |more ](glitter|magic|sparkles?)': 'give me sparkles',
  '[make |i want ]{WHO|it} [should be |to be |have ]rainbow[ colou?rs?| colou?red]':
    'give $1 rainbow-colours',
  '[i want |make it ]a rainbow {unicorn|cat|dog|horse|dragon|pony|bunny}':
    'give the $1 rainbow-colours',
  '[make ]everything [should be |to be ]rainbow[ colou?rs?| colou?red]':
    'give me rainbow-colours, add a rainbow',
  '[make ]{WHO} [should be |to be ](spotty|spotted|dotted)': 'give $1 spots',
  '[a |make (his|her|my|the) ]{GRADE} (head|face|body|belly|tummy|feet|legs|arms)': 'make me $1',
  '[make ]{.+?} ((is|are) [TOO |very ](hard|difficult|small)|easier) to (see|find|notice)':
    'make $1 bigger',
  '[the |my ]{NAME} (is|are) TOO COLOR': 'change colour of $1',
  '[the |my ]{NAME} (is|are|has|have) [the |a ](wrong|ugly) colou?r': 'change colour of $1',
  'the {sky|ground|floor|grass} is [TOO ](ugly|boring|weird)': 'change colour of $1',
  '(i dont like|i hate|change) the colou?r of [the |my ]{NAME}': 'change colour of $1',
  '[make |give |change ][the |my ]{NAME} [should have |to ](an?other|a different|a new) colou?r':
    'change colour of $1',

  // What one collects
  'i want to collect[ things| stuff| items][ instead]': 'turn it into a game of collecting',
  '(turn|make|change) it [into |to ]an? collect[ing] game': 'turn it into a game of collecting',
  '[let me |i want to ](collect|find|catch|eat) {NAME} (instead of|not) [the ]{NAME}':
    'turn the $2 into $1',
  '[i want to |let me ](find|collect|catch|hunt) {(?!(all|the|more|things|items|stuff|it|them|him|her|every\\w+)\\b)NAME}':
    'turn the items into $1',
  '[i want ]WHO (to|should|must|can) collect {(?!(all|the|more|things|stuff)\\b)NAME}':
    'turn the items into $1',
  // Where nobody is fed or healed, nobody comes for it.
  '[(i want to|let me|can i|WHO (should|can|must)) ](feed|heal|cure) {\\w+s}': 'only $1',

  // Where and when it is, and what one hears
  '[(WHO|it) (to|should) |(can|could) (we|i) |let (me|us) |i want[ WHO] to ][(race|play|drive|jump|be|walk|live|go|fly|travel) ](in|on|at|to) [the |a ]{WORLD|night|dark|rain}':
    'make it $1',
  '[can you ](make it look like|(put|set|move) (it|me|us|him|her|them|the game|everything) (in|on|to|into|at)|(change|turn|make|set) [the ](background|world|place|scene|map) (to|into|to be)) [an? |the ]{WORLD}':
    'make it $1',
  // Gold is something to have.
  '[make ][it |everything ]more {(?!gold)COLOR}': 'make it $1',
  '[make ](everything|it|the [whole ](world|game)) [should be |is |to be ][made ][out ]of (candy|sweets)':
    'make it candyland',
  '[make ][the ](floor|ground)[ is| to be| into] {lava|ice|snow|sand}': 'make it $1',
  '(make it|turn it into) [look ][like ]halloween': 'make it night, add 10 pumpkins',
  '(spawn|put|take|bring) me [to ]somewhere else': 'another place',
  '(let|make) the sun shine': 'make it day',
  '[(make|let) ]the sky (have|with|full of) stars|(put|add) stars (in|on|to) the sky':
    'make it night',
  '[(put|add|give me|i want|i need|we need|turn|switch) [on ]][more |some |the ]lights?':
    'make it brighter',
  '[i want |make |let |can |could ]the sun [to |should |can ](go|goes|moves?|sets?|rises?)[ .*]':
    'add day-night',
  '[turn |put |switch ][the |some ]music [back ](on|in)': 'add music',
  // There is only one piece of it.
  '[(i want|add|play|put|change|give me|can (i|we) have) ][the ][music to ](an?other|new|different|better|happy|scary|cool|faster|slower) (music|song)':
    'music of another kind',
  'change the (music|song)': 'music of another kind',

  // What one sees
  '[add |i want |can i have |put |(give|show) me ][a |the ][little |small |mini ](mini-map|map)[ (in|on|at) [the |a ][NAME ](corner|screen|top|side)][ (where|that|which|so|with|to) .*]':
    'add mini-map',
  '[i ][always |keep ]get[ting] lost': 'add mini-map',
  '[[add |put ](arrows?|signs?) [that |to ]]show(s|ing)? me (the way|where)[ .*]': 'add mini-map',
  '[can you |(make|put|have|get|set|i want|can) [the |it ]](zoom[ the camera] out|[the ](camera|view) [be ](further|farther|bigger|away|back)[ away| back]|move the camera (back|away|up|higher))[ more]':
    'make the camera bigger',
  'the (camera|view) is TOO (close|near|low|small)[ to .*]': 'make the camera bigger',
  '(i want to|let me|i cant|(i|you) (can|could)) see (more|the whole NAME)':
    'make the camera bigger',
  '[can you |(make|put|have|get|set|i want|can) [the |it ]](zoom[ the camera] in|[the ](camera|view) (closer|nearer|near|smaller)|move the camera closer)[ more| to .*]':
    'make the camera smaller',
  'the camera is [TOO ]far[ away]': 'make the camera smaller',
  'i cant see (the|my) (?!camera)NAME': 'make the camera smaller',
  '(i want to|can i|let me) (use|wear|hold|carry) {an? .+}': 'i want $1',
});
