import { plain } from '../words/plain';
import { wholly } from '../words/wordings';

// A wish of which nothing comes as it was said is tried once more in simpler words, row after row.

const PLACE = '{WORLD}[ (game|world|land|wonderland|place|theme|style|one)]';

const SIMPLER = wholly({
  // "spiders at night but not in my house"
  '{.+} but not (in|on|at|near|when|if|for) .+': '$1',
  // "make the others slower but not me"
  '{.+} but not (me|us|mine|(the|my) NAME)': '$1',
  // "not the platforms the sky should be blue"
  '[no ]not (the NAME|me|him|her|it|that) {(the|my|make) .+}': '$1',
  // "can they be chickens not zombies", "make the enemies look like my teacher"
  '{.+ be \\w+s},? not (the )?\\w+s': '$1',
  'make (the |all )*{NAME} look like (my|our) {NAME}.*': 'turn the $1 into a $2',

  // How many there are. "More gold" is no wish for a colour.
  '[please ](can|could|may|i|we|hide|put|place|drop|there should) .*?{(more|less|fewer) .*}': '$1',
  '.*\\b(isnt|arent|not|never|dont|havent) [have |get |got ]enough {NAME}': 'more $1',
  '.*\\b(isnt|arent|not|never|dont|havent) [have |get |got ]enough {NAME} (for|to) .*': 'more $1',
  '(a lot|much|way|many) {more .*}': '$1',
  '(too many|less|fewer) (jumps|parts)\\b.*': 'make it shorter',
  '(there|they) are TOO many[ of them][ (here|now|at .*)]': 'fewer enemies',
  '(i want|can i have|make) (everything|all)( of it)? in {COLOR}': 'make everything $1',
  '(i want|can i have|make) {(the|my) NAME} in {COLOR}': 'make $1 $2',
  '{more NAME} (should|must|can|could) (play|come|join|be here)[ too| along]': '$1',
  '.*\\b{more NAME} than (\\d+|my|the|any\\w+|every\\w+)\\b.*': '$1',
  'i want to play with [only |just ]{\\d+} (others|people|kids|players)': '$1 friends',
  // "what if i want more than 5 waves"
  '.*\\bwant more than \\d+ {NAME}': 'more $1',
  '.*\\b(with|more than) {\\d+ NAME}': '$1',

  '.*\\b(round|game|time) (is|ends) [over |up ]TOO (fast|quick|quickly|soon|early)': 'more time',

  // Who and what comes or goes
  // "put some people watching"
  '(put|add|i want|there should be|can there be) {(some|an?|more|NUMBER) NAME} \\w+ing( .*)?':
    'add $1',
  'make (it|this) an? {COLOR} {NAME}': 'make the $2 $1',
  '[(can|could|i want) ]{(my|an?) NAME[ NAME]} [(should|to) ](be|come|sit|stand|live)[ (in|into|to)] (it|here|there|too|this|the NAME)':
    'add $1',
  '(can you )?(build|make) [me ]{an? .+} (out|made) of .+': 'add $1',
  '(can you )?(build|make) me {an? .+}': 'add $1',
  '(add|give me|i want|can i have) an? NAME {sword}': 'add a $1',
  'i (dont like|hate) (being|to be) (chased|hunted).*': 'i want to be the tagger',
  '[make it |i want ]an? {NAME} race': 'let me ride a $1',
  '(i want to|can (i|we)|let (me|us)) race [(on|with|as) ]an? {NAME}[ instead]': 'let me ride a $1',
  '(i want to|can (i|we)|let (me|us)) make [(some|an?) ]{NAME}': 'add $1',
  '(can|could|let|should) {an? NAME} (be|come|live|play|sit|sleep|stand|stay|walk)\\b.*': 'add $1',
  '.*\\bplant {[(an?|some|more|many) ]NAME[ trees?]}': 'add $1',
  'how (do|can) i get {an? NAME}': 'add $1',
  'i want to go back to (the|an?) {NAME}': 'i want a $1',
  // But "can the animals be cats" asks for no others.
  '(?!.*\\b(remove|delete|TOO|away|no|not|dont|without|fewer|less|only|the animals (be|into|look))\\b).*\\b{animals}\\b.*':
    'add $1',
  '.*(nobody|no one|no people) (is )?(here|there|around|in it)': 'add people',
  '(i am|it is) (so |very |all )?(alone|lonely)': 'add people',
  '.*\\bwithout {[the |my ]NAME}': 'remove $1',
  '.*\\b(find|collect|look for|search|catch|eat) {NAME} instead': 'turn the items into $1',
  '{the NAME} (is|are) [(always|standing) ]in (the|my) way': 'remove $1',
  '.*?\\b{NAME} instead of [the |my ]{NAME}': 'change the $2 into $1',

  '(make|let|can|could) {everybody|everyone} (wear|have) {.+}': 'give $1 $2',

  'i want {(?!him|her|it|them|me|you)NAME} to {(be|have|wear) .+}': 'can $1 $2',

  // Where and when it plays
  '(make|let) [the ]{rain|snow} fall': 'make it $1',
  'the {rain|snow|fog|wind} is TOO (much|strong|thick|annoying)': 'remove the $1',
  '[why ]it is (always |still )?{rain|snow}ing .*\\b(stop|off|away|dont like|hate)\\b.*':
    'remove the $1',
  '(why )?(is it|it is) [always ]day( all the time| always)?': 'make it night',
  'it is [always ](night|dark)( all the time| always)?|(why )?is it always (night|dark)':
    'make it day',
  '.*\\b{rain|snow|winter|storm}s?\\b (on|in|over|at|so) .*': 'make it $1',
  // But of "creepy things should come out at night" more is asked.
  '(?!.* should (?!be|play|take)).*\\b(in|at|during|to|is|be) [the |always ]{day|night|sunset|morning|evening}(time)?\\b.*':
    'make it $1',
  '.*\\b{night|snow|rain|winter} (race|game|party|time)\\b.*': 'make it $1',
  // "can we have a beach party"
  '.*\\b{WORLD} party': 'make it $1',
  '.*\\b(dont|not|never)\\b.*\\bdark': 'make it day',
  '.*\\b(on|in|into|like|as) [an? |the ]candy\\b.*': 'make it candyland',
  [`(make|build) (it |an? )*${PLACE}`]: 'make it $1',
  [`.*\\b(on|in|into|like|as|be|is|live|play|go|race|drive|swim|through|grass|ground|floor) [at |to ][an? |the ]${PLACE}`]:
    'make it $1',

  // What is hard, and how one moves
  '(can|could) it be {NAME}[ instead]': 'turn the items into $1',
  '.*\\bmiss {the NAME}\\b.*': 'make $1 bigger',
  'make {the NAME} [look |more ]scar(y|ier)|{the NAME} isnt [so |very ]scary': 'make $1$2 bigger',
  'make (the NAME) scar(y|ier)': 'make it scarier',
  'make {the NAME} easier to (see|find)\\b.*': 'make $1 bigger',
  '[it is ]TOO far[ away| apart]': 'make the platforms bigger',
  '.*\\b(jumps|gaps|holes)\\b.* (smaller|shorter|closer|easier)': 'make the platforms bigger',
  '{(the|my) NAME} takes? (TOO |forever).*': 'make $1 faster',
  '.*\\boff the (road|track)\\b.*': 'make the road bigger',
  'i am {TOO .+}': 'make me $1',
  '.*?{[the |my ]NAME} [should |must |to ](shoot|fire|attack|walk|run|move|go|drive|come) {COMPARED}':
    'make $1 $2',
  '(he|she|we|my NAME) wants? to {.+}': 'i want to $1',

  // What can be left out: "too scary, delete the wolf", "make the lava green slime", "a pet that helps me",
  // "a tree to climb on"
  '(it is |he is |she is |they are )?TOO NAME {NAME .+}': '$1',
  '{make .+ COLOR} NAME': '$1',
  '{make .+} COLOR {NAME}': '$1 $2',
  '{.+?} (that|who|which|where|because|so (that|i|we)) .*': '$1',
  '(with|and|but) {.+}': '$1',
  '{.+?} (outside|inside|already .*)': '$1',
  // But of "i want him to do tricks" and "put the pony back in the stable" nothing, or they would come once more.
  '(?!i want (him|her|it|them|the NAME|my NAME) to\\b|put .* back ){.+?} (around|at|from|near|on(?! (it|him|her|them|my)\\b)|over|under|behind|before|after|next to|beside|between|in(?! COLOR$)|into|with|for|to) .*':
    '$1',
  '.*\\b(buy|in|at) {an? NAME}|.*\\b(over|on|off) {an? (ramp|trampoline)|trampolines}': 'add $1$2',
});

/**
 * Where the next sentence begins, though nothing says so: "he is only small can you make it slower", "now it is
 * too many i die right away".
 */
const NEXT_SENTENCE =
  /(?<=\w \w+)(?<!\b(?:and|but|so|or|because|cause|that|if|when|while|until|than|as|like|what|how|who|where|which|why|to|think|says?|said|know|make|let|can|could|should|want|is|are|the|an?|my|before|after|every|all)) (?=(?:(?:i|he|she|it|they|we|that|there) (?:am|is|are|have|has|cant|dont|doesnt|keep|always|never|want|need|die|lose|bump|crash|fall|fell|hate|get|got)|(?:can|could) (?:you|we|i|it)|please|(?<!^(?:make|let|can|could|should|i want)\b.*)(?:make (?:it|me|them|the)|give me))\b)/;

/** The sentences that were written as one. */
export const sentencesIn = (wish: string) => plain(wish).split(NEXT_SENTENCE);

/** Who is to go for it is no wish of its own. */
const NOT_THOSE = /^,? ?(?:but )?not (?:(?:(?:the|my) )?\w+s|me|mine)$/;

/** Other words for it, and what each leaves out. */
export function simpler(wish: string): { said: string; left: string[] }[] {
  return SIMPLER.flatMap(([way, meaning]) => {
    const said = way.test(wish) ? wish.replace(way, meaning) : wish;
    const rest = wish.startsWith(said) ? wish.slice(said.length).trim() : '';
    return said === wish ? [] : [{ said, left: rest && !NOT_THOSE.test(rest) ? [rest] : [] }];
  });
}
