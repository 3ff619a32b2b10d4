import type { Heard } from '../wish/asks';
import { plain } from '../words/plain';
import { said } from '../words/wordings';

/** Nothing of it is a wish: "it is really good", "my brother says", "he thinks he is good". */
const TALK = said(
  '^(my NAME hurts?|[the ]NAME (is|are)|(they|it) (is|are) NAME|it (is|isnt) an? .*|(he|she|it|they|(the|my) NAME) (looks?|seems?) .*)$',
  '^(it|this|that|the game) (is|gets) (really |very |so |too )*(good|cool|nice|fun|great|awesome|boring)$',
  '^(the|my) NAME (is|are) [so |very ](funny|cute|cool|nice)$',
  '^my [NAME ]NAME (says?|thinks?|is|likes?|loves?|wants?)\\b.*$|^(he|she|they) (says?|thinks?|is|gets?|likes?|loves?|wants?|never|always|keeps?)\\b.*$',
  '^(with|for|at|to|on) (me|us|him|her|it|them)$',
  // "and then a tiger came and i was dead": what has happened asks for nothing.
  '^[then ](i|we|he|she|it|they|(the|an?|my) NAME) [(nearly|almost|just|only|already|finally) ](hid|ate|came|went|saw|had|got|was|were|ran|fell|took|gave|did|made|found|said|hit|lost|won|stood|sat|drove|flew|(?!need)\\w+ed)\\b.*$',
  '^i have (one|NUMBER) [NAME ]left$',
  '^(dear|honey|darling|sweetie|buddy|mate)$',
  // "its a bit fast for her little fingers"
  '^for (my|his|her|our|little|small|such|an?) .*$',
  // "my brother can do level 5", "after 5 baskets it is already over"
  '^my [NAME ]RELATIVE can .*$|^(i|we) only (get|come|got|came) .*$|^after \\d+ \\w+$|^it is [already ](over|finished|done)$',
  // "the race takes forever", "the first one is lonely", "i can never hit it"
  '^(it|this|(the|my) NAME) takes (forever|ages|TOO long)$|^the (first|second|last|other) one is NAME$|^(i|we) (can|could) never .*$',
  // "i dont see any horses, add some"
  '^add (one|some)$|^(the|my) NAME (can|may) stay$',
  '^i am (scared|afraid|bored|tired|sad|sorry|serious)$|^i was [only ](joking|kidding)$',
  // "can the mouse learn to read", "put a sun in the sky"
  '^(can|could) (the|my) NAME$|^in the sky$',
  // "he breathes ice, not fire"
  '^not NAME$',
  '^i ((win|won|lost|die|died|finished|beat)[ .*]|need help|changed my mind|have an? .*|(get|feel) NAME|cant (see|control|stop|keep up|catch|reach|find|do) .*|(always|keep|never|am always) .*|jump|run|walk)$',
  // Why it shall be so: "that is my favourite colour", "crabs are always red", "my sister gets lost in it"
  '^(that|this) (is(?! \\w+ing\\b)|was|would be|will be|makes?|looks?) .*$|^.*\\b(in real life|my favou?rite|usually)\\b.*$',
  '^[(the|my) ]NAME (is|are|was|were) (always|still|never|TOO|all) .*$|^my [NAME ]RELATIVE \\w+s .*$',
  '^[.* ]i am (already|only|just) \\d+\\b.*$|^like .*$|^at least$|^(he|she) is only .*$',
  // Who says so, and what is promised for it
  '^(we|everybody|everyone|people|[even ]my [NAME ](RELATIVE|class|family|friends)) (?!.*\\b(should|must|can|could|wants?|needs?)\\b).*$',
  '^i (promise|told|said|saw|dreamed|dreamt|bet|swear|know|thought|think|heard|read|asked|hope)\\b.*$|^i am your\\b.*$',
  '^dont (tell|forget|worry)\\b.*$|^dear NAME$|^yours[ NAME]$|^(after|before|at|in) (school|home|lunch|dinner|breakfast|kindergarten)\\b.*$',
  // "so high that i get dizzy", "he finished it in no time"
  '^that (i|we|he|she|it|they) (get|cant|never|always|fall|die|lose|am|is|are|feel|keep)s?\\b.*$|^that (the game|nobody|everybody|everyone) .*$',
  '^(i|we|he|she|they) [(only|just|already|never) ](\\w+ed|won|lost|got|had|was|were) .*$|^(nobody|no one) can .*$|^i (get|got|have|had) an? (headache|nightmare|stomach ache)$|^for once$|^[my ]NAME cant (see|read|find) (it|him|her|them)$|^only a (little|bit)$|^i (fall|fell) asleep$|^gets? (frustrated|bored|sad|angry|scared|upset)$|^not (that|so) COLOR$|^my (eyes?|fingers?|hands?|ears?|head)[ .*]$|^[i want to |i would like to |let (me|you) ](see|find) (him|her|it|them) better$',
  '^i (like|love|liked|loved|dont like|hate) .*$|^i want to (race|play|drive)$',
  '^(why .*|how (do|can)|.*\\b(what|how) (do|can|should) i\\b.*|(change|do) (it|that)|.*\\b(more|another|new|next) levels?)$',
);

/** What of a wish is left to do, in the child's own words. */
export function piecesLeft(wish: string, missed: Heard[]): string[] {
  const own = plain(wish);
  const clauses = own.split(/[,.;!?]+|\b(?:and|but)\b/).map((clause) => clause.trim());
  return missed
    .map(({ text }) => {
      const words = text.split(' ');
      // "the goalie" was put into a plainer word.
      const isMeant = (clause: string) => words.includes(clause.split(' ').at(-1)!);
      const clause = text && clauses.find(isMeant);
      // "wolves howling": the wolves have come.
      // "give the truck flames": the truck is there.
      const [, who = '', given] = /^give ((?:the|my) \w+) (\w+)$/.exec(text) ?? [];
      if (given && own.includes(given)) return given;
      // "make the fish glow" was read as sparkles.
      const asked = given && clauses.find((each) => each.includes(who));
      if (asked) return asked;
      return longestIn(own, words) || (clause && /^[a-z]+ing$/.test(text) ? text : clause) || '';
    })
    .filter((text) => text && !TALK.test(text));
}

/** The longest run of these words that stands in the text; the others were put into plainer ones. */
function longestIn(text: string, words: string[]): string {
  for (let length = words.length; length > 1; length--) {
    for (let start = 0; start + length <= words.length; start++) {
      const run = words.slice(start, start + length).join(' ');
      // "under the palm trees", of which only "under the trees" was read
      const rest = /\b(?:the|an?|my)$/.test(run)
        ? /^[^,.;!?]*/.exec(text.slice(text.indexOf(run)))
        : null;
      if (text.includes(run)) return rest?.[0].trim() || run;
    }
  }
  return '';
}
