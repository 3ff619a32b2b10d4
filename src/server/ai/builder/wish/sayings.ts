import { COLORS } from '../words/colors';
import { GRADE } from '../words/grades';
import { MOODS } from '../words/noun';
import { WORLD_WORDS } from '../words/worlds';

const WORLD = [...WORLD_WORDS.keys()].join('|');
const COLOR = Object.keys(COLORS).join('|');

/** What is said in other words than those for what the game has. */
export const SAYINGS: [RegExp, string][] = [
  [
    /^(?:give )?(?:the|my) (\w+) (?:(?:should|must|can|could) )?(?:have |gets? |wants |needs )?(?:an? )?baby(?: \w+)?$/,
    'add a little nice $1',
  ],
  [
    new RegExp(
      `^(?:i want )?(?:me|us|him|her|he|she|i|(?:the|my) \\w+) (?:to|should) be (?:in|on|at) (?:the |a )?(${WORLD})$`,
    ),
    'make it $1',
  ],
  [
    /^(?:i want to collect(?: (?:things|stuff|items))?(?: instead)?|(?:turn|make|change) it (?:into |to )?an? collect(?:ing)? game)$/,
    'turn it into a game of collecting',
  ],
  [
    /^(?:i am|he is|she is|(?:the|my) \w+ (?:is|looks)) (?:so |very )?(?:lonely|alone)$/,
    'add a friend',
  ],
  [
    /^i want to (?:find|collect|catch|hunt) (?!all |the |more |things|items|stuff|it\b|them|him|her|every)(\w+)(?: not (?:the )?\w+)?$/,
    'turn the items into $1',
  ],
  [/^(?:you|i|we) (?:can |should )?see (?=(?:the|an?|some) )/, 'add '],
  [/^(.+?) (?:is|are) (?:too|so) small to (?:see|find|notice)$/, 'make $1 bigger'],
  [/^(?:i want |add |give me )?more speed$/, 'make me faster'],
  [
    /^(?:i want )?(?:i|he|she|(?:the|my) \w+|him|her) (?:to |should |must |can )collect (?!the |all |more |things|stuff)(\w+)$/,
    'turn the items into $1',
  ],
  [/^(everyone|everybody) (?:should |must |can )?(?:have|has|wears?|gets?|needs?) /, 'give $1 '],
  [
    /^(?:remove|take(?: away| off)?|delete) ((?:the|my|his|her) \w+) (?:from|off) (?:the \w+|him|her|me)$/,
    'remove $1',
  ],
  [new RegExp(`^make it (?:an? )?(${WORLD})[- ]?(?:themed|like|style)$`), 'make it $1'],
  [/^(?:the|my) (\w+) won(?: again)?$/, 'the $1 slower'],
  [
    /^i (?:would )?(?:rather have|prefer) (\w+)(?: to (?:collect|find|catch))?$/,
    'turn the items into $1',
  ],
  [/^(?:give .+|.+ (?:needs|have)|put on) a jet ?pack$/, 'give me wings, make me jump higher'],
  [
    /^(?:(?:can|could) (?:we|i) have |i want )?(one|two|three|\d+) (\w+) (?:less|fewer)$/,
    'remove $1 $2',
  ],
  [/^(?:add |i want |it needs )?(?:some |more )?dangers?$/, 'add enemies'],
  [/^fill (?:the |my )?\w+ with (?:many )?(\w+)$/, 'add 30 $1'],
  [
    /^make ((?:the|my) \w+|him|her|me) (?:look )?(?:more )?(?:cool|cooler|awesome|fancy|stylish)$/,
    'give $1 sunglasses',
  ],
  [/^i cant (?:make|do) (?:the|this|that|these) (?:\w+ )?jumps?$/, 'make me jump higher'],
  [/^it is (?:too|so|to) far(?: away)?$/, 'make me jump higher'],
  [
    /^(?:give .+|.+ needs|i want|add|can i have|i need) an? (faster|slower) (?:kart|car)$/,
    'make me $1',
  ],
  [/^(?:make it |turn it into )(?:look like |like )?halloween$/, 'make it night, add 10 pumpkins'],
  [
    /^(?:i|he|she|(?:the|my) \w+) jumps? (?:way )?(?:too|to|so) (?:far|high)$/,
    'make me jump lower',
  ],
  [/^(?:i|he|she|(?:the|my) \w+) (?:have|has) no (\w+)$/, 'add $1'],
  [
    new RegExp(
      `^(?:(?:(?:can|could) (?:we|i)|let (?:me|us)|i want to) )?(?:(?:race|play|drive|jump|be|walk|live) (?:in|on|at)|(?:go|fly|travel) to) (?:the |a )?(${WORLD})$`,
    ),
    'make it $1',
  ],
  [/^(?:my |the )?(?:hearts|lives) (?:are|is|go) (?:gone|away|over|empty).*$/, 'more hearts'],
  [/^there (?:is|are) no (\w+)$/, 'add $1'],
  [/^(?:change|make) the goal (?:to |be )?(?:to (?:find|collect|get) )?(\d+ \w+)$/, '$1'],
  [new RegExp(`^(?:add |put )?(?:more |some )?(${GRADE}) (?:stuff|things|parts)$`), 'make it $1'],
  [
    /^(?:i|he|she) (?:should )?(?:never|cant|dont|shouldnt) (?:fall|die|lose)(?: .*)?$/,
    'make it easier',
  ],
  [
    /^(?:i want to |let me |can i )?(?:see|show(?: me)?) .+ on (?:the |a )?(?:mini-)?map$/,
    'add mini-map',
  ],
  // There is only one piece of music.
  [
    /^(?:(?:i want|add|play|put|change|give me|can (?:i|we) have) )?(?:the )?(?:music to )?(?:an?other|new|different|better|happy|scary|cool|faster|slower) (?:music|song)$|^change the (?:music|song)$/,
    'music of another kind',
  ],
  [/^turn (?:the speed down|down the speed)$/, 'make it slower'],
  [/^turn (?:the speed up|up the speed)$/, 'make it faster'],
  [
    /^(?:make |let |can )?(him|her|he|she|me|(?:the|my) \w+) (?:should |could )?smile$/,
    'make $1 happy',
  ],
  [
    /^(?:can |could |let |make )?(them|they|him|her|he|she|(?:the|my) \w+) (?:should )?(?:be )?dressed (?:up )?(?:as|like) /,
    'turn $1 into ',
  ],
  [
    /^(?:make )?((?:the|my) \w+|him|her|me|them) (?:should be |to be )?strip(?:e?y|ed)$/,
    'give $1 stripes',
  ],
  [
    /^(?:make )?((?:the|my) \w+|him|her|me|them) (?:should be |to be )?(?:spott?(?:y|ed)|dotted)$/,
    'give $1 spots',
  ],
  [new RegExp(`^make (?:it|the game|this) (?:to be )?about (${WORLD})$`), 'make it $1'],
  [/^(?:fewer|less) jumps$/, 'fewer platforms'],
  [
    /^(?:it needs |add |i want |make it )?(?:more )?(?:action|exciting|excitement)$/,
    'make it harder',
  ],
  [
    /^(?:i (?:want|would like) )?the sky (?:to |should )?changes? colou?rs?(?: .*)?$/,
    'add day-night',
  ],
  [/^(?:turn|switch|put) on (?:the |some )?(?!lights?$)(\w+)$/, 'add $1'],
  [/^(?:no more|stop) (?:racing|jumping|collecting|shooting|mazes?)$/, ''],
  [
    /^i want to (race|shoot|jump)(?: (?:things|stuff|around))?(?: instead)?$/,
    'turn it into a $1 game',
  ],
  [/^make (the sky|it) look like (?:an? )?(sunset|sunrise|night|day)$/, 'make it $2'],
  [/^((?:put|add) my \w+) \w+ in (?:it|the game|there|here)$/, '$1'],
  [
    /^(?:make|let) (me|him|her|the \w+|them) (?:look|dress)(?: up)? (?:like|as) (?=an? |the |\w+s$)/,
    'turn $1 into ',
  ],
  [/^(?:make me|i want to be|can i be|let me be) (?:immortal|invincible|unbeatable)$/, '10 hearts'],
  [/^(?:in |make it (?:in )?)?slow ?-?mo(?:tion)?$/, 'make it slower'],
  [
    /^(?:(?:can|could|should|may) )?he (?:needs?|wants(?: to (?:have|wear|get))?|(?:(?:should|must|can) )?(?:have|get|wear)) (?!to )(?=\w)/,
    'give him ',
  ],
  [
    /^(?:(?:can|could|should|may) )?she (?:needs?|wants(?: to (?:have|wear|get))?|(?:(?:should|must|can) )?(?:have|get|wear)) (?!to )(?=\w)/,
    'give her ',
  ],
  [
    /^(?:(?:can|could|should|may) )?((?:the|my) \w+) (?:needs?|wants(?: to (?:have|wear|get))?|(?:(?:should|must|can) )?(?:have|get|wear)) (?!to )(?=\w)/,
    'give $1 ',
  ],
  [
    new RegExp(
      `^((?:the |my )?\\w+) (?:kill|catch|get|eat|hit|beat)s? (?:me|us) (?:(?:way|much) )?(?:too|to|so) (${GRADE})$`,
    ),
    '$1 is too $2',
  ],
  [
    /^the (?:camera|view) is (?:(?:too|so|to|very|way) )*(?:close|near|low|small)(?: to .*)?$/,
    'make the camera bigger',
  ],
  [/^((?:the|my) .+?) should be (?:better|smarter|stronger|good)$/, '$1 faster'],
  [
    /^(?:can|could|make|let) (they|them|(?:the )?\w+) (?:be )?(?:my friends?|friends|nice)(?: (?:with|to) (?:me|us))?$/,
    'make $1 nice',
  ],
  [/^(?:add |i want )?(?:an? )?timer (?:of|with|for) (\d+ \w+)$/, '$1'],
  [/^(?:let me |i want to |i should )?start with (\d+ \w+)$/, '$1'],
  [/^can (an? \w+) (?:help|join|come|play)\b.*$/, 'add $1'],
  [/^dont let (the \w+|them) win$/, '$1 slower'],
  [/^the (sky|ground|floor|grass) is (?:so |too )?(?:ugly|boring|weird)$/, 'change colour of $1'],
  [
    new RegExp(
      `^((?:the |my )?\\w+) (?:come|go|run|move|walk|fly|shoot|follow)(?:s|es)? .*(?:too|to|so) (${GRADE})$`,
    ),
    '$1 is too $2',
  ],
  [
    new RegExp(
      `^(?:put|make|play|i want) (?:it|the (?:game|race)) (?:to be )?(?:at|in|on) (?:the |a )?(${WORLD}) at night$`,
    ),
    'make it $1, make it night',
  ],
  [
    new RegExp(`^i want (?:it|the (?:game|race)) (?:to be )?(?:at|in|on) (?:the |a )?(${WORLD})$`),
    'make it $1',
  ],
  [
    new RegExp(`^(?:the |my )?(\\w+) (?:is|are) (?:too|so|to) (?:${COLOR})$`),
    'change colour of $1',
  ],
  [/^(?:the |my )?jumps? (?:isnt|arent) (?:high|big|long) enough$/, 'make me jump higher'],
  [/^i cant (?:reach|get) (?:them|it|the \w+)$/, 'make me jump higher'],
  [/^(?:(?:\d+|one|two|three|four|five|ten) )?(\w+) (?:isnt|arent) enough$/, 'more $1'],
  [/^i (?:want|would like) ((?:the|my) \w+|him|her) to (?:have|wear|get) (?=\w)/, 'give $1 '],
  [
    new RegExp(
      `^(?:(?:make|add|put|i want|give me|can i have|turn on) )?(?:an? |the )?(${GRADE}) (?:mode|level|version)(?: for .*)?$`,
    ),
    'make it $1',
  ],
  [
    /^(?:the )?(?!it |this |that )(\w+) (?:is|are) (?:way )?(?:too|to|so) (?:many|much)$/,
    'fewer $1',
  ],
  [/^(.*\ban? )(.+?) (?:to ride|(?:that )?i can ride|for riding)(?: on)?$/, '$1nice $2 to ride'],
  // Friends would follow, too.
  [/^(.+?) (?:shouldnt|dont|not) follow (me|us)$/, '$1 behind $2 no more'],
  [/^(?:make |move |put )?the (?:finish|goal|end|island) (?:closer|nearer)$/, 'make it shorter'],
  [
    /^(?:make |move |put )?the (?:finish|goal|end|island) (?:farther|further)(?: away)?$/,
    'make it longer',
  ],
  [
    /^(?:it|the (?:game|race)) (?:is (?:over|finished)|ends?) (?:too |to |so )?(?:quick\w*|fast|soon|early)$/,
    'make it longer',
  ],
  [/^(.*\ban? )(.+) as (?:an?|my) (?:pet|friend|buddy)$/, '$1nice $2'],
  [/^(?:make )?(?:me )?(?:bigger|higher|longer|more|super|mega) jumps?$/, 'make me jump higher'],
  [/^((?:the |my )?\w+)(?: is| are)? (?:way )?(?:too|to|so) good(?: at .+)?$/, '$1 slower'],
  [
    /^(?:(?:put|add|give me|i want|i need|we need|turn|switch) (?:on )?)?(?:more |some |the )?lights?$/,
    'make it brighter',
  ],
  [/^(.+?) (?:is|are) (?:too |so |very )?(?:hard|difficult) to (?:see|find)$/, 'make $1 bigger'],
  [
    /^((?:the )?(?!it |that |this )\w+) (?:cheats?|(?:is|are) (?:always )?(?:cheating|(?:(?:so|too|to|very) )*(?:smart|strong|unfair)))$/,
    '$1 slower',
  ],
  [/^make (?:it|the game|this) (?:to be )?about (\w+)$/, 'i want to be a $1'],
  [
    new RegExp(`^dont (?:let|make) (.+?) (?:(?:be|get|go|run|move|so|too|that) )*(${GRADE})$`),
    '$1 is too $2',
  ],
  [
    /^(?:i want to )?(?:race|play|drive|run) (?:against|with) (?!the |my )(\w+s|an? \w+)$/,
    'add $1',
  ],
  [
    /^(?!i |he |she |we )((?:the |my )?\w+) (?:cant|shouldnt|dont) (?:get ahead|overtake|pass|catch|beat)\b.*$/,
    '$1 slower',
  ],
  [
    /^(?:(?:let me|i want to) )?(?:collect|find|catch|eat) (\w+) (?:instead of|not) (?:the )?(\w+)$/,
    'turn the $2 into $1',
  ],
  [/^(?:no|less|low|zero|turn off)(?: the)? gravity$/, 'make me jump higher'],
  [
    new RegExp(`^(?:an? )?(${Object.keys(MOODS).join('|')}) ones?(?: (?:that|who|which) .*)?$`),
    'make it $1',
  ],
  [/^i am (?:scared|afraid|frightened) of (?:the )?(\w+)$/, 'the $1 is frightening'],
  [/^(?:make|let) (?:it|the (?:game|race|level)) (?:take|last|go on) longer$/, 'make it longer'],
  [new RegExp(`^(?:in|on|at) (?:the |a )?(${WORLD})$`), 'make it $1'],
  [/^(?:not|isnt) (?:dangerous|scary|evil|mean|bad|angry)\b.*$/, 'make it nice'],
  [
    /^give (him|her|me|(?:the|my) \w+) (?:(?:super|more|extra|much) )*speed(?: .*)?$/,
    'make $1 faster',
  ],
  [/^(?:(?:make|set) )?(?:the )?([a-z]+s) (?:to )?(\d+)$/, '$2 $1'],
  [/^make (?:it|the (?:race|game|level)) (?:at|in the) (night|evening|morning)$/, 'make it $1'],
  [
    /^(?:make )?(?:the )?(?:platforms|blocks) (?:should be |are |be )?(?:closer|nearer)(?: together)?$/,
    'make me jump higher',
  ],
  [new RegExp(`^(.+?) (?:isnt|arent) (${COLOR}) enough$`), 'make $1 $2'],
  [/^make (?:the |my )?jumps? (?:(?:so|very|really) )?eas(?:y|ier)$/, 'make it easier'],
  [
    /^(?:the |my )?(\w+) (?:is|are|has|have) (?:the |a )?(?:wrong|ugly) colou?r$/,
    'change colour of $1',
  ],
  [/^(?:stop|dont) (?:making|make) it (?:so )?(?:hard|harder|difficult)$/, 'make it easier'],
  [
    /^(?:let|make) (?:everyone|everybody) (?:be )?an? (\w+)$/,
    'turn the enemies into $1s, i want to be a $1',
  ],
  [/^((?:one|two|three|four|five|\d+) \w+) (?:is|are) enough(?: for .*)?$/, 'only $1'],
  [
    /^dont let (the \w+) (?:touch|hurt|catch|get|eat|kill|bite|scare) (?:me|us|him|her|(?:the|my) \w+)$/,
    'make $1 nice',
  ],
  [/^make (?:everyone|everybody) (\w+s)$/, 'turn the enemies into $1'],
  [/^make everything (fast|slow)(?:er)?$/, 'make me $1er, make the enemies $1er'],
  [/^take (one|two|three|four|five|\d+) away$/, 'remove $1 of them'],
  [/^(?:let|make) the sun shine$/, 'make it day'],
  [/^make it (snow|rain) (?:harder|more|a lot|much)$/, 'make it $1'],
  [/^(?:the )?(\w+) (?:is|are) (?:too|so) few$/, 'more $1'],
  [/^make (?:the )?(\w+s) look like (\w+s)$/, 'turn the $1 into $2'],
  [
    /^(?:(?:can|could) )?((?:the |my )?\w+) (?:should )?be replaced (?:by|with) (.+)$/,
    'turn $1 into $2',
  ],
  [/^(?:turn|put|set|bring) (?:down the difficulty|the difficulty down)$/, 'make it easier'],
  [/^(?:put|add|bring) (.+) in$/, 'add $1'],
  [/^(?:i want to|can i|let me) (?:drive|use|wear|hold|carry) (?=an? )/, 'i want '],
  [/^(?:make (?:it|the \w+) )?(\d+ \w+) (?:long|big|wide)$/, '$1'],
  [/^(?:i )?(?:always |keep )?get(?:ting)? lost$|^show me (?:the way|where)\b.*/, 'add mini-map'],
  [
    /^(?:i want to |let me |can i )?(?:see|look at) (?:it|everything|(?:the|my) \w+) from (?:above|the top|far(?:ther|ther)? ?(?:away)?)$/,
    'make the camera bigger',
  ],
  [
    /^(?:(?:i|he|she|(?:the|my) (?:\w+ )?\w+) (?:cant|never) (?:reach|get (?:up|on|to|over)|jump (?:over|on|onto|to|up))\b.*|(?:the )?(?:jumps?|platforms?|gaps?|blocks?) (?:is|are) (?:too |to |so )?far(?: apart| away)?|more jumping)$/,
    'make me jump higher',
  ],
  [/^(?:the |my )?jump(?:s|ing)? (?:is|are) (?:too|to|so) high$/, 'make me jump lower'],
  [
    /^(?:the |my )?jump(?:s|ing)? (?:is|are) (?:too|to|so) (?:low|small|short)$/,
    'make me jump higher',
  ],
  [/^(?:make )?(.+?) easier to (?:see|find)$/, 'make $1 bigger'],
  [
    /^(?:make )?(?:everything|it|the (?:whole )?(?:world|game)) (?:should be |is |to be )?(?:made )?(?:out )?of (?:candy|sweets)$/,
    'make it candyland',
  ],
  [/^(?:kill|fight|attack|hit|beat) .+ with (an? \w+)$/, 'i want $1'],
  [/^make (?=\w+s (?:that|who|which) )/, 'add '],
  [
    /^(?:the )?(\w+) (?:wants?|should|can) (?:to )?(?:play|be friends)(?: with (?:me|us))?$/,
    'make $1 nice',
  ],
  [/^i (?:dont want to be|am not) (?:an? |the )?\w+(?: any ?more)?$/, 'another hero'],
  [/^(?:spawn|put|take|bring) me (?:to )?somewhere else$/, 'another place'],
  [
    /^(?:i (?:dont|do not) like|i hate|change) the colou?r of (?:the |my )?(\w+)$|^(?:make |give |change )?(?:the |my )?(\w+) (?:should have |to )?(?:an?other|a different|a new) colou?r$/,
    'change colour of $1$2',
  ],
  [
    /^(?:(?:i want to|let me|can i|make (?:me|him|her)|(?:i|he|she|(?:the|my) \w+) (?:should|can)) )?(?:double-jump|jump (?:twice|two times|again in the air|in the air))(?:ing)?$/,
    'add double-jump',
  ],
  [
    /^(?:i want to|let me|can i|i want) (?:fight|hit|kill|attack|beat|defeat)(?: (?:the |my )?\w+)?$|^(?:kill|fight|attack|hit) the \w+$/,
    'add sword',
  ],
  [
    /^(?:add |i want |can i have |put )?(?:a |the )?(?:little |small |mini )?(?:mini-map|map)(?: (?:in|on|at) (?:the |a )?(?:\w+ )?(?:corner|screen|top|side))?(?: (?:where|that|which|so|with|to) .*)?$/,
    'add mini-map',
  ],
  [
    /^(?:i want |make |let )?the sun (?:to |should |can )?(?:go(?:es)? (?:down|up)|moves?|sets?|rises?)\b.*$/,
    'add day-night',
  ],
  [
    /^(?:make |can |could |let |i want )?((?:the |all the )?\w+) (?:should |are |is |were |to |to be |can |could )?(?:be )?(?:my|our) (?:friends?|pets?|budd(?:y|ies))$/,
    'make $1 nice',
  ],
  [
    /^(?:the |my )?(\w+) (?:scares?|frightens?|(?:is|are) scaring) (?:me|us|him|her|my \w+(?: \w+)?)$/,
    'the $1 is frightening',
  ],
  [
    /^(?:make (?:it|the game) )?(?:just )?(?:peaceful|calm|relaxing|(?:let there be |i want )peace)$/,
    'no enemies',
  ],
  [
    /^(?:the |some )?(\w+s) (?:should|can|must|could) (?:race|play|drive|come|join|run|be there|be in (?:it|the game))(?: (?:with|against) (?:me|us))?$/,
    'add the $1',
  ],
  [
    new RegExp(
      `^(?:(?:a|make (?:his|her|my|the)) )?(${GRADE}) (?:head|face|body|belly|tummy|feet|legs|arms)$`,
    ),
    'make me $1',
  ],
  [/^nerf ((?:the |my )?\w+)$/, '$1 slower'],
  [/^(an? .+?) (?:comes?|appears?|shows? up|arrives?)(?: along| by| in)?$/, 'add $1'],
  [
    new RegExp(
      `^(?:can you )?(?:make it look like|(?:put|set|move) (?:it|me|us|the game|everything) (?:in|on|to|into|at)|(?:change|turn|make|set) (?:the )?(?:background|world|place|scene|map) (?:to|into|to be)) (?:an? |the )?(${WORLD})$`,
    ),
    'make it $1',
  ],
  [/^((?:add|give me|i want|can i have) a friend) for .*$/, '$1'],
  [/^(?:the |my )?(\w+) with (an? \w+)$/, 'give the $1 $2'],
  [/^(?:make )?(?:the )?(?:floor|ground)(?: is| to be| into)? lava$/, 'make it lava'],
  [/^(?:be )?quiet$/, 'no music'],
  [/^(sunny|night|day|snowy) not \w+$/, 'make it $1'],
  [
    /^(?:the )?time (?:runs? out|is up|ends) (?:(?:too |to |so )?(?:fast|quick\w*|soon)|before .*)$/,
    'more time',
  ],
  [
    /^(?:i (?:want to|can|could|should)|let me|can (?:i|we)|could i|make me|i wish i could|may i|i would like to) fly(?: (?:away|around|high|up|in the (?:sky|air)))?$|^(?:(?:add|i want|give me|can i have|i need) )?a jet ?pack$/,
    'give me wings, make me jump higher',
  ],
  [
    /^(?:make |let |can )?(?:the |my )?(?!i |me |we |you )(\w+) (?:can |should |could |to )?fly$/,
    'give the $1 wings',
  ],
  [
    /^(?:can you |(?:make|put|have|get|set|i want|can) (?:the |it )?)?(?:zoom(?: the camera)? out|(?:the )?(?:camera|view) (?:be )?(?:further|farther|bigger|away|back)(?: away| back)?|move the camera (?:back|away|up|higher))(?: more)?$|^(?:i want to|let me|i cant|(?:i|you) (?:can|could)) see (?:more|the whole (?:map|level|world|game|track|race|road))$/,
    'make the camera bigger',
  ],
  [
    /^(?:can you |(?:make|put|have|get|set|i want|can) (?:the |it )?)?(?:zoom(?: the camera)? in|(?:the )?(?:camera|view) (?:closer|nearer|near|smaller)|move the camera closer)(?: more| to .*)?$|^the camera is (?:too |so )?far(?: away)?$|^i cant see (?:the|my) (?!camera)\w+$/,
    'make the camera smaller',
  ],
  [/^(?:turn |put |switch )(?:the |some )?music (?:back )?(?:on|in)$/, 'add music'],
];
