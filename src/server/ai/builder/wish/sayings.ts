import { wholly } from '../words/wordings';

/** What a piece of a wish means, and the other words in which children say it. The first that fits counts. */
export const SAYINGS = wholly([
  // How one moves
  [
    'make me jump higher',
    'more jumping',
    '[make ][me ](bigger|higher|longer|more|super|mega) jumps?',
    '[the |my ]jump[s|ing] (is|are) TOO (low|small|short)',
    '[the |my ]jumps? (isnt|arent) (high|big|long) enough',
    '[the ](jumps?|platforms?|gaps?|blocks?) (is|are) [TOO ]far[ apart| away]',
    'i cant get (them|it|the NAME)',
    '(WHO|my NAME NAME) (cant|never) (reach|get (up|on|to|over)|jump (over|on|onto|to|up))[ .*]',
    '(no|less|low|zero|turn off)[ the] gravity',
  ],
  ['make me jump lower', '[the |my ]jump[s|ing] (is|are) TOO high', 'WHO jumps? TOO (far|high)'],
  [
    'add double-jump',
    '[(i want to|let me|can i|make WHO|WHO (should|can)) ](double-jump|jump (twice|two times|[again ]in the air))',
  ],
  [
    'give me wings, make me jump higher',
    '(i (want to|can|could|should|wish i could|would like to)|let me|can (i|we)|could i|make me|may i) fly[ (away|around|high|up|in the (sky|air))]',
    '[(add|i want|give me|can i have|i need) ]a jet ?pack',
  ],
  [
    'make me faster',
    '[(i want|add|give me) ](more|extra|super) speed',
    'i (am|run|walk|go|move) TOO slow[ly]',
  ],
  ['make it slower', '[in |make it [in ]]slow ?-?mo[tion]'],
  ['make me $1er, make the enemies $1er', 'make everything {fast|slow}[er]'],

  // Who is too strong, and how hard and how long the game is
  [
    '$1 slower',
    'nerf {[the |my ]NAME}',
    '{the NAME} (always wins?|wins? always|won[ again]|keeps? winning)',
    '{[the ](?!it |that |this |game )NAME} (cheats?|(is|are) [always ](cheating|TOO (good|smart|strong|unfair))[ at .+])',
  ],
  [
    '$1 is too $2',
    '{[the |my ]NAME} (come|go|run|move|walk|fly|shoot|follow|kill|catch|get|eat|hit|beat)[s|es] [.* ]TOO {GRADE}',
  ],
  [
    '$1 faster',
    '{(the|my) .+?} should be (better|smarter|stronger|good)',
    'make {the NAME} (better|smarter|stronger)',
  ],
  ['10 hearts', '(make me|i want to be|can i be|let me be) (immortal|invincible|unbeatable)'],
  [
    'make it $1',
    '[(make|add|put|i want|give me|can i have|turn on) ][an? |the ]{GRADE} (mode|level|version)[ for .*]',
  ],
  ['make the $2 $1', 'make it an? {COMPARED|longer|shorter} {NAME}'],
  ['make it easier', '(turn|put|bring) (down the difficulty|the difficulty down)'],
  [
    'make it longer',
    '(it|the (game|race)) (is (over|finished)|ends?) [TOO ](quick|quickly|fast|soon|early)',
  ],
  [
    'more time',
    'the (clock|timer|time) is TOO (fast|quick|short)',
    '[the ]time (runs? out|is up|ends) ([TOO ](fast|quick|quickly|soon)|before .*)',
  ],
  [
    '$1',
    '[add |i want ][an? ]timer[ (of|with|for)] {\\d+ NAME}',
    '[i want to ]win (with|after|at) {\\d+ NAME}',
    '[[the ]first (to|with) |(i|we|you) (want|need|have(?= to)) ][to ][(score|get|play|do) ]{NUMBER NAME}[ (to win|wins?)]',
    '[let me |i want to |i should ]start with {\\d+ NAME}',
    '[make (it|the NAME) ]{\\d+ NAME} long',
    'make it {NUMBER NAME}',
  ],

  // How many there are
  ['add $1', '(there (is|are)|WHO (have|has)) no {NAME}'],
  ['more $1', '[the |NUMBER ]{NAME} (isnt|arent) enough', '[the ]{NAME} (is|are) TOO few'],
  ['$1, $2', '{(less|fewer|more) NAME} {(more|less|fewer) NAME}'],
  ['turn the $1 into $2', '{\\w+s} (to|into) {\\w+s}'],
  ['only $1', '{NUMBER NAME} (is|are) enough[ for .*]'],
  ['remove $1 $2', '[can (we|i) have |i want ]{NUMBER} {NAME} (less|fewer)'],
  ['$2 $1', '[make |set ][the ]{\\w+s} [to ]{\\d+}'],

  // Who comes, and who is whose friend
  [
    'add $1 nice $2',
    '(can|could|let) {an?|my} {NAME} (come|go|run|walk|ride)[ along] (with|behind|beside|next to) (me|us)[ .*]',
  ],
  [
    'add $1',
    '(let|make|can) [the |my ]NAME (drive|ride|sit (in|on)) {an? [NAME ]NAME}',
    'can {an? NAME} (help|join|come|play)[ .*]',
    '[i want to ](race|play|drive|run) with {(?!the |my )(\\w+s|an? NAME)}',
    '{an? .+?} [should |can |must |could ](comes?|appears?|shows? up|arrives?)[ along| by| in]',
    '(turn|switch|put) on [the |some ]{(?!lights?$)NAME}',
    '(put|add|bring) {.+} in',
    'make {\\w+s (that|who|which) .+}',
  ],
  ['turn the enemies into $1', '[i want to ](race|play|drive|run) against {(?!the )[my ]NAME}'],
  ['more enemies', 'more (racers|drivers|players)'],
  [
    'add the $1',
    '[the |some ]{\\w+s} (should|can|must|could) (race|play|drive|come|join|run|be there|be in (it|the game))[ (with|against) (me|us)]',
  ],
  ['add a friend', '(i am|he is|she is|(the|my) NAME (is|looks)) [so |very ](lonely|alone)'],
  [
    'add a little nice $1',
    '[give ](the|my) {NAME} [(should|must|can|could) ][have |gets? |wants |needs ][an? ]baby[ NAME]',
  ],
  ['$1nice $2 to ride', '{.*\\ban? }{.+?} (to ride|[that ]i can ride|for riding)[ on]'],
  ['$1nice $2', '{.*\\ban? }{.+} as (an?|my) (pet|friend|buddy)'],
  [
    'make $1 nice',
    '(can|could|make|let) {they|them|[the ]NAME} [be ](my friends?|friends|nice)[ (with|to) (me|us)]',
    '[make |can |could |let |i want ]{[the |all the ]NAME} [(should|are|is|were|to|can|could) ][be ](my|our) (friends?|pets?|buddy|buddies)',
  ],
  ['make it $1', '[an? ]{nice|friendly|good|evil|bad|mean|scary} ones?'],
  // Friends would follow, too.
  ['$1 behind $2 no more', '{.+?} (shouldnt|dont|not) follow {me|us}'],
  [
    'give the $1 wings',
    '[make |let |can ][the |my ]{(?!(i|me|we|you) )NAME} [(can|should|could|needs to|has to|wants to|to) ]fly',
  ],
  ['make it nice', '(not|isnt) (dangerous|scary|evil|mean|bad|angry)[ .*]'],
  [
    'the $1 is frightening',
    '(i am|my [NAME ]RELATIVE is) (scared|afraid|frightened) of [the ]{NAME}',
    '[the |my ]{NAME} (scares?|frightens?|(is|are) scaring) (me|us|him|her|my NAME[ NAME])',
  ],
  ['no enemies', '[make (it|the game) ][just ](peaceful|calm|relaxing)'],
  [
    'add sword',
    '(i want to|let me|can i|i want) (fight|hit|kill|attack|beat|defeat)[ [the |my ]NAME]',
    '(kill|fight|attack|hit) the NAME',
  ],

  // Who one is, and how somebody looks
  ['make me $1', '(i want to|let me|can i) be {GRADE}'],
  ['call me $1', 'be (called|named) {.+}'],
  ['another hero', 'i (dont want to be|am not) [an? |the ]NAME[ any ?more]'],
  ['i want to be a $1', '(make|i want) (it|the game|this) [to be ]about [an? ]{(?!(WORLD)$)NAME}'],
  [
    'turn the enemies into $1s, i want to be a $1',
    '(let|make) (everyone|everybody) [be ]an? {NAME}',
  ],
  [
    'turn $1 into $2',
    '[make |let |can |could ]{WHO} [should ][be ](look|dress|dressed)[ up] (like|as) {(an?|the) .+|\\w+s}',
  ],
  ['give him $1', '[can |could |should |may ]he HAS {.+}'],
  ['give her $1', '[can |could |should |may ]she HAS {.+}'],
  [
    'give $1 $2',
    '[can |could |should |may ]{(the|my) NAME} HAS {.+}',
    '{everyone|everybody} [should |must |can ](have|has|wears?|gets?|needs?) {.+}',
  ],
  [
    'remove $1',
    '(remove|take[ away| off]|delete) {(the|my|his|her) NAME} (from|off) (the NAME|him|her|me)',
  ],
  ['give $1 sunglasses', 'make {WHO} [look ][more ](cool|cooler|awesome|fancy|stylish)'],
  ['give $1 stripes', '[make ]{WHO} [should be |to be ](stripy|stripey|striped)'],
  ['give $1 spots', '[make ]{WHO} [should be |to be ](spotty|spotted|dotted)'],
  ['make me $1', '[a |make (his|her|my|the) ]{GRADE} (head|face|body|belly|tummy|feet|legs|arms)'],
  [
    'make $1 bigger',
    '[make ]{.+?} ((is|are) [TOO |very ](hard|difficult|small)|easier) to (see|find|notice)',
  ],
  [
    'change colour of $1',
    '[the |my ]{NAME} (is|are) TOO COLOR',
    '[the |my ]{NAME} (is|are|has|have) [the |a ](wrong|ugly) colou?r',
    'the {sky|ground|floor|grass} is [TOO ](ugly|boring|weird)',
    '(i dont like|i hate|change) the colou?r of [the |my ]{NAME}',
    '[make |give |change ][the |my ]{NAME} [should have |to ](an?other|a different|a new) colou?r',
  ],

  // What one collects
  [
    'turn it into a game of collecting',
    'i want to collect[ things| stuff| items][ instead]',
    '(turn|make|change) it [into |to ]an? collect[ing] game',
  ],
  [
    'turn the $2 into $1',
    '[let me |i want to ](collect|find|catch|eat) {NAME} (instead of|not) [the ]{NAME}',
  ],
  [
    'turn the items into $1',
    '[i want to |let me ](find|collect|catch|hunt) {(?!(all|the|more|things|items|stuff|it|them|him|her|every\\w+)\\b)NAME}',
    '[i want ]WHO (to|should|must|can) collect {(?!(all|the|more|things|stuff)\\b)NAME}',
  ],

  // Where and when it is, and what one hears
  [
    'make it $1',
    '[(WHO|it) (to|should) |(can|could) (we|i) |let (me|us) |i want[ WHO] to ][(race|play|drive|jump|be|walk|live|go|fly|travel) ](in|on|at|to) [the |a ]{WORLD}',
    '[can you ](make it look like|(put|set|move) (it|me|us|him|her|them|the game|everything) (in|on|to|into|at)|(change|turn|make|set) [the ](background|world|place|scene|map) (to|into|to be)) [an? |the ]{WORLD}',
  ],
  // Gold is something to have.
  ['make it $1', 'more {(?!gold)COLOR}'],
  [
    'make it candyland',
    '[make ](everything|it|the [whole ](world|game)) [should be |is |to be ][made ][out ]of (candy|sweets)',
  ],
  ['make it $1', '[make ][the ](floor|ground)[ is| to be| into] {lava|ice|snow|sand}'],
  ['make it night, add 10 pumpkins', '(make it|turn it into) [look ][like ]halloween'],
  ['another place', '(spawn|put|take|bring) me [to ]somewhere else'],
  ['make it day', '(let|make) the sun shine'],
  [
    'make it night',
    '[(make|let) ]the sky (have|with|full of) stars|(put|add) stars (in|on|to) the sky',
  ],
  [
    'make it brighter',
    '[(put|add|give me|i want|i need|we need|turn|switch) [on ]][more |some |the ]lights?',
  ],
  [
    'add day-night',
    '[i want |make |let |can |could ]the sun [to |should |can ](go|goes|moves?|sets?|rises?)[ .*]',
  ],
  ['add music', '[turn |put |switch ][the |some ]music [back ](on|in)'],
  // There is only one piece of it.
  [
    'music of another kind',
    '[(i want|add|play|put|change|give me|can (i|we) have) ][the ][music to ](an?other|new|different|better|happy|scary|cool|faster|slower) (music|song)',
    'change the (music|song)',
  ],

  // What one sees
  [
    'add mini-map',
    '[add |i want |can i have |put |(give|show) me ][a |the ][little |small |mini ](mini-map|map)[ (in|on|at) [the |a ][NAME ](corner|screen|top|side)][ (where|that|which|so|with|to) .*]',
    '[i ][always |keep ]get[ting] lost',
    'show me (the way|where)[ .*]',
  ],
  [
    'make the camera bigger',
    '[can you |(make|put|have|get|set|i want|can) [the |it ]](zoom[ the camera] out|[the ](camera|view) [be ](further|farther|bigger|away|back)[ away| back]|move the camera (back|away|up|higher))[ more]',
    'the (camera|view) is TOO (close|near|low|small)[ to .*]',
    '(i want to|let me|i cant|(i|you) (can|could)) see (more|the whole NAME)',
  ],
  [
    'make the camera smaller',
    '[can you |(make|put|have|get|set|i want|can) [the |it ]](zoom[ the camera] in|[the ](camera|view) (closer|nearer|near|smaller)|move the camera closer)[ more| to .*]',
    'the camera is [TOO ]far[ away]',
    'i cant see (the|my) (?!camera)NAME',
  ],
  ['i want $1', '(i want to|can i|let me) (drive|use|wear|hold|carry) {an? .+}'],
]);
