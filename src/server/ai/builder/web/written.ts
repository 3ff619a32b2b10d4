import { isFitToRead } from '../../../safety/words';
import type { Edit } from '../code/edits';
import { talkIn } from '../meanings/talk';
import { careFor } from '../replies/care';
import { nounIn } from '../words/noun';
import { RELATIVE } from '../words/relatives';
import { NothingChanged } from '../work';
import { atEnd, filled, isEmpty } from './add-ons';
import { changeWords } from './change-text';
import { picturesOf } from './emojis';
import { gameOver } from './own-game';
import { changeScenery } from './scenery';

interface Change {
  edits: Edit[];
  said: string;
}

/** "write the cat is mine" tells the words, and "write the words bigger" does not. */
const TELLS_OF =
  ' (?:is|are|was|were|ha[sd]|have|can|cant|lives?|lived|likes?|liked|loves?|loved|eats?|ate|went|got|goes|wants?|sleeps?|plays?|comes?|came|won|lost|scored|made|found|saw|did|will) ';
/** "write: see you soon", "it should say keep out", "write under it that i am 7", "and put that they have 300 teeth"; "write about my dog" does not tell the words. */
const WRITES = new RegExp(
  `^(?:(?:please|can you|and|also|ok|just|then|now|no) )*(?:(?:write|say)(?: down)?(?: also)?(?: (?:under|below|beside|on|next to) (?:it|that|this|there|the \\w+))?(?: that(?= .*\\b(?:is|are|was|were|ha[sd]|have|can|should|must|will|may)\\b| (?:i|we|he|she|they|it|my|our|his|her|the) ))?|(?:put|add) that(?! (?:\\w+ ){1,3}(?:can|should|must|will) )(?= .*\\b(?:is|are|was|were|ha[sd]|have)\\b| (?:i|we|he|she|they) )|(?:it|the (?:page|sign)) should say|(?:add|put) (?:an?|the|some) (?:text|words?|sentence) (?:that says|saying)|(?:(?:make|put|add|create|i want) )?(?:an? |the )?(?:(?:big|small|huge|nice) )?(?:sign|title|heading|page|card|poster) (?:that says|saying|which says)):? ["“]?(?!(?:it|that|this)(?: (?:\\w+er|again)\\b| (?:on|in|at|here|there|down)\\b|$)|(?:something|about|an?|my|the|his|her) (?!.*${TELLS_OF})|.* (?:when|if) )([^"”]+?)["”.!]*(?: (?:under|below) (?:it|that|there))?(?: (?:(?:on|at|in) (?:the )?(?:top|bottom|middle|page|screen|it)))?$`,
  'i',
);
/** "put this joke: why did the chicken cross the road", "my joke goes what is brown and sticky" */
const TELLS_JOKE =
  /^(?:(?:please|can|could|you|and|also|ok|now|then|next|i|want|to|put|write|add|type|here|is|heres|this|my|the|an?|another|one|more) )+(?:joke|riddle|poem|rhyme|message|sentence|text)(?:: ?| is:? (?=(?:why|what|how|who|where|when|knock)\b)| goes:? |,? (?=(?:why|what|how|who|where|knock) ))["“]?([^"”]{8,}?)["”]?$/i;
/** "a list of what he eats. carrots, seeds and apple" */
const LISTS = /\blist (?:of|with) ([^.:,]{3,40})[.:,]+ ((?:[^,]+, )*[^,]+?(?: and |, )[^,]+)$/i;
/** "a page about my hamster Krümel", "an invitation for my party" */
const ABOUT =
  /^(?:(?:please|can|could|you|i|we|want|would|like|to|make|build|create|write|it|this|be|into|have) )*(?:an? )?((?:\w+ ){0,2}(page|website|card|invitation|invite|poster|letter|advert|flyer|menu|banner|notice|list|book|sign)) (?:about|for|to|of|that shows|showing|with(?! an? )) (?:me and )?([\p{L}\d ]+)[.!]*$/iu;
/** "i want to write about my holiday" */
const WRITES_ABOUT =
  /^(?:(?:please|can|could|you|i|we|want|would like|to) )*(?:write|tell|talk|say) (?:something |a text |you )?about ([\p{L}\d ]+)[.!]*$/iu;
/** "i want to write a story": what, its author tells next. */
const BEGINS_TEXT =
  /^(?:(?:please|can|could|i|we|want|would like|to|let|me|lets) )*write (?:an?|my|some|our|the) (?:\w+ )?((?:rules|story|poem|letter|diary|book|song|joke|riddle|rhyme)(?: (?:for|to|about) (?:\w+ ){0,2}\w+)?)\W*$/i;
/** Below such a heading follows what was announced. */
const IS_WRITING =
  /<h2>[^<]*\b(?:poster|notice|invitation|jokes?|riddles?|poem|letter|story|card|diary|song|rhyme|rules)\b/i;
/** "the second line should be you cook so well" */
const OTHER_LINE =
  /\b(first|1st|second|2nd|third|3rd|last) (?:line|sentence)\b.*\b(?:should (?:be|say)|(?:in)?to) ["“]?(.+?)["”]?$/i;
/** "make me a birthday list" */
const KIND_ONLY =
  /^(?:(?:please|can|could|you|i|we|want|would|like|to|lets|make|write|create|build|me) )+(?:an? )?((?!new|another|other|different|empty|second|third|next|better|nicer)(?:\w+ ){1,3}(?:card|invitation|poster|menu|list|sign|page))\W*$/i;
/** "he is brown and loves carrots", "our teacher is Mrs Klein": what somebody tells a page that he writes. */
const TELLS = [
  /^(?:and )?(?:hes?|shes?|he['’]s|she['’]s|it|its|it['’]s|they|theyre|i|im|we|my|our|his|her|their|on|at|come|bring) (?:\S+ )+\S+$/i,
  /^(?:and )?(?:the|my|our) \w+(?: \w+)? (?:is|are) (?:called )?[A-Z]/,
];
/** "lava is melted rock", on a page for school */
const FACTS =
  /^(?!(?:it|this|that|there|make|put|add|can|could)\b)(?:\w+ ){1,5}(?:is|are|was|were|lives?|eats?|has|sleeps?) \w+/i;
const ASKS_OR_CHATS =
  /^it['’]?s for (?:my|our|his|her)\b|\b(?:wants?|should|make|can|could|please|needs?|too|add|put|change|remove|how|why|looks?|ca['’]?nt|do['’]?nt|does['’]?nt|is['’]?nt|not|more|less|(?:bigg|small|fast|slow|nic|prett?i|bett|hard|easi|dark|bright)er|wrong|nothing|lol|haha|page|text|letters|writing|words?|background|picture|hate|(?:love[ds]?|like[ds]?) (?:it|this)|idea|bed|bye|annoying|ugly|boring|weird|says?|take (?:it|them|him|her|that) (?:away|off|out|down))\b|^(?:it|this|that)['’]? ?i?s (?!on |at )(?:\w+ )?\w+$/i;
/** "One day he met a bear.": whoever ends a sentence so is writing. */
const PROSE = /^\p{Lu}\p{Ll}*(?: \S+){3,}[.!]$/u;
/** "my football team" */
const TITLE =
  /^(?:my|our) (?!(?:\w+ )?(?:is|are|has|have|wants?|likes?|says?)\b)(?:\w+ ){0,2}\w+$/i;
/** "5 euro for one hour", "call 12345" */
const FACT =
  /\d ?(?:euros?|dollars?|pounds?|cents?|pm|am|o ?clock|hours?|years)\b|\bfrom \d+ to \d+|\d:\d\d|\d{4,}/i;
/** "Mia, Tom and Ben" */
const NAMES = /^\p{Lu}\p{L}+(?:(?:,| and|, and) \p{Lu}\p{L}+)+$/u;
/** So begins what is to be read, and no wish. */
const BEGINS =
  /^(?:dear|love,? from|knock knock|once (?:there|upon)|one day|from \w+\W*$|the end\W*$|(?:mon|tues|wednes|thurs|fri|satur|sun)day \w+|happy (?!ones?\b)|merry|get well|with love|you are invited|thank you for|see you|once upon|no \w+ allowed|keep out|do not|beware|welcome to|today is|here is|my name is|i love you|roses are)\b/i;
/** "the hello has to go away", "make the hello disappear", "delete the text" */
const REMOVES =
  /^(?:(?:please|can you|now) )*(?:remove|delete|take (?:away|off|out)|cross out|rub out|get rid of|no|without) (?:the )?(?:(?:thing|text|line|part) (?:with|that says|where it says) )?(.+?)(?: away)?$|^(?:make |let )?(?:the )?(.+?) (?:(?:has to|should|must|can) )?(?:go|disappear|be gone)(?: away)?$/;
/** A card for mum needs no picture of one. */
const IS_RELATIVE = new RegExp(`^(?:${RELATIVE}|mama|papa|fan)s?$`, 'i');
const IN_THE_MIDDLE =
  /\b(?:words?|text|letters|writing|name|title|everything|all)\b.*\b(?:middle|cent(?:er|re)(?:ed)?)\W*$/i;
const CENTERED = `<!-- Added: words in the middle -->
<style>
  body { text-align: center; }
</style>
`;
const TELLS_FIRST =
  /^(?!.*\b(?:not|dont|don['’]t|cant|can['’]t|didnt)\b.* write )(?:oh|and|one|my|his|her|our|the|it|he|she|we) .{4,}?[,.!]? (?:so |please )?(?=write \w)/i;
/** "pencils, paper, glue", and then "i forgot scissors" */
const ITEMS = /^[\w ]+(?:, ?[\w ]+)+$|^\d[.)]? [a-z]+(?: \w+)?$/i;
const FORGOT = /^(?:oh )?i forgot (?:about )?(?:the )?(\w+)\W*$/i;
/** "i want a bike and a puppy", in a letter to santa */
const WISHES =
  /^i (?:want|wish for|would like) (?!.*\b(?:letters?|background|picture|page|game|text|words)\b)(?:an? |some )\w+.*$/i;
/** "another one: why is 6 afraid of 7" */
const NEXT_ONE =
  /^(?:and )?(?:another|(?:the )?next|one more|second)(?: one| joke| riddle)?: ?(.{5,})$/i;
/** "what do you call a sleeping bull? a bulldozer" */
const JOKE = /^(?:what|why|how|who|where|when|knock)\b.{8,}\? ?\w.*$/i;
/** "write the names Mia, Ben and Ali" */
const THE_NAMES =
  /^(?:please |can you )*(?:write|put|add) (?:the|our|their) names:? (?:of )?(\p{Lu}.+)$/u;
/** "i have riding lessons on tuesday" may only be told, and not for a page that says “Welcome”. */
const HAPPENED = /^i (?:have|had|went|go|got|saw|did|ate|played|was|need|must) /i;
const LINES = /<(h\d|p)\b[^<>]*>([^<>]+)<\/\1>\n?/gi;

/** A page without a game is there to be read. What stands there may be somebody's work: what is told gets a line of its own. */
export function changeWritten(page: string, wish: string): Change | null {
  if (!isEmpty(page) || gameOver(page)) return null;
  // "oh and my brothers name is Tim write no Tims"
  const text = wish
    .trim()
    .replace(TELLS_FIRST, '')
    .replace(/^(?:(?:and|now|then) )+(?=the end\W*$)/i, '');
  // "write my name its Jonas", "write my name on it, Leo"
  const own = text.replace(
    /^(.*?write) my name(?: (?:on|at|in) (?:it|the \w+))?(?:,? (?:(?:it|he|she|i) ?['’]?(?:s|m)|is|it is|i am)|,) /i,
    '$1 ',
  );
  const isDone =
    /^(?:thanks|thx)\b|\b(?:done|finished|ready)\W*$|^(?:ok\W+)?that['’]?s (?:it|all)\b/i.test(
      text,
    );
  const isTold =
    !isDone &&
    (BEGINS.test(text) ||
      NAMES.test(text) ||
      TITLE.test(text) ||
      (PROSE.test(text) && !ASKS_OR_CHATS.test(text)) ||
      // Before anything stands there, a story is only a story.
      (page.includes('<h2>') &&
        !ASKS_OR_CHATS.test(text) &&
        ([...TELLS, FACTS, FACT].some((way) => way.test(text)) ||
          (IS_WRITING.test(page) &&
            /^(?!(?:thank|yes|no|ok|wow|oh|send|print|share|save|show|when (?:i|you|we))\b)(?:\S+ ){2}/i.test(
              text,
            )) ||
          // "and then they all went home"
          (/^(?!when (?:i|you|we) (?:click|press|touch))(?:\S+ ){3}/i.test(text) &&
            talkIn(null, text, true) === 'talk: story'))));
  // "write The Millers": a name, and not "write the words to it"
  const name =
    /\b[Ww]rite:? ["“]?(\p{Lu}[^"”]*?)["”]?(?: (?:under|below|above|over|beside|next to) (?:it|that|them))?$/u.exec(
      own,
    )?.[1];
  const [, names] = THE_NAMES.exec(text) ?? [];
  const day = DAY.exec(text)?.slice(1).find(Boolean)?.toLowerCase();
  if (day) return today(page, /clock|time/.test(day));
  if (WHICH_WORDS.test(text)) return { edits: [], said: 'Which words? Say it so: “write hello”.' };
  const fixed = corrected(page, text);
  if (fixed) return fixed;
  if (
    isTold &&
    HAPPENED.test(text) &&
    !IS_WRITING.test(page) &&
    !/<h2>(?:[^<]* )?(?:I|we|my|our)\b/i.test(page)
  )
    return { edits: [], said: `Shall that stand on your page? Say “write ${text}”.` };
  const [, list, items] = LISTS.exec(text) ?? [];
  // "i forgot Mia", behind the names of others
  const forgotten = /^(?:oh )?i forgot (?:about )?(\p{Lu}\p{L}+)\W*$/u.exec(text)?.[1];
  const told =
    name ??
    (/<h2>[^<]*\b(?:list|top \d+)\b/i.test(page) && !ASKS_OR_CHATS.test(text)
      ? (ITEMS.exec(text)?.[0] ?? FORGOT.exec(text)?.[1])
      : undefined) ??
    (/<h2>(?:letter|dear)\b/i.test(page) ? WISHES.exec(text)?.[0] : undefined) ??
    NEXT_ONE.exec(text)?.[1] ??
    (/<h2>[^<]*\b(?:joke|riddle)/i.test(page) ? JOKE.exec(text)?.[0] : undefined) ??
    forgotten ??
    (/<h2>[^<]*\brules\b/i.test(page) && !ASKS_OR_CHATS.test(text)
      ? RULE.exec(text)?.input
      : undefined) ??
    names ??
    putsIn(text) ??
    TELLS_JOKE.exec(text)?.[1] ??
    (list ? `${list}: ${items}` : undefined) ??
    WRITES.exec(own)?.[1] ??
    (isTold ? text.replace(/^(?:(?:oh|and|also),? )+(?!no\b)/i, '') : null);
  if (told) {
    // Where one lives, or what nobody should read.
    const care = isFitToRead(told) ? undefined : careFor(`write ${told}`);
    if (care) throw new NothingChanged(care);
    return line(page, told);
  }
  const [, which = '', instead] = OTHER_LINE.exec(text) ?? [];
  if (instead && isFitToRead(instead)) return otherLine(page, which.toLowerCase(), instead);
  if (IN_THE_MIDDLE.test(text))
    return { edits: [atEnd(page, CENTERED)], said: 'The words are in the middle now.' };
  return begin(page, text) ?? drop(page, text.toLowerCase());
}

/** "can you write that on the page": nobody keeps what was only told. */
const WHICH_WORDS =
  /^(?:i want to |can i |how do i )write(?: something| here| on it| words)?\W*$|^(?:(?:please|can|could|you|and|now) )*write (?:my|his|her|our) names?\W*$|^(?:(?:please|can|could|you|and|now) )*(?:write|put) (?:that|this|it)(?: too| also| as well| down| there| here| (?:on|in|at) (?:the|my) (?:page|top|bottom|card|middle))?\W*$/i;

/** "put class 3b at the top": words, where no picture shows it. */
function putsIn(text: string): string | undefined {
  const [, told = ''] =
    /^(?:(?:please|can|could|you|and|also|now) )*(?:put|add) (?!(?:the|my|his|her|our|an?|it|this|that|them|some|more|all|everything)\b)(.+?) (?:at|on|in) the (?:very )?(?:top|bottom|page)\W*$/i.exec(
      text,
    ) ?? [];
  const noun = nounIn(told);
  return told && (!noun || picturesOf(noun).length === 0) ? told : undefined;
}

/** "put the date of today at the bottom", "a clock" */
const DAY =
  /^(?:(?:please|can|could|you|i|want|and|also|now|to|put|write|add|show|have) )*(?:the |an? )?(?:(?:todays |today['’]s )?(date|day)|(clock|time))(?: (?:of )?(?:today|now|it is))?(?: (?:on|at|in) (?:the|my|this) \w+| here| there)?\W*$/i;

/** What a calendar says may be another day when the page is opened. */
function today(page: string, isTime: boolean): Change {
  const [WHAT, SHOWN] = isTime
    ? ['the time', "toLocaleTimeString([], { hour: '2-digit', minute: '2-digit' })"]
    : ['the date', "toLocaleDateString([], { dateStyle: 'full' })"];
  const html = filled('today.html', { WHAT, SHOWN });
  return page.includes(html.split('\n')[0]!)
    ? { edits: [], said: 'That is there already.' }
    : { edits: [atEnd(page, html)], said: `It shows ${WHAT} now.` };
}

/** "write My name is Nora instead of hello", "no it is Lena not Lisa", "Ben is spelled Benn": old and new words. */
const CORRECTS = [
  /\b(?:write|put|say) ["“]?(?<next>.+?)["”]? instead of ["“]?(?<old>.+?)["”]?\W*$/i,
  /^(?:(?:no|oh|sorry|wait|but)\W+)*(?:it['’]?s|it is|it should (?:be|say)|i meant?|(?:his|her|my) name is) (?<next>\S+)(?:,? (?:and )?not|,? instead of) (?<old>\S+?)\W*$/i,
  /^(?:no|oh|sorry|wait)\W+not (?<old>\S+?),? (?:but )?(?<next>\S+?)\W*$/i,
  // "tuesday is not football its judo"
  /\bnot (?<old>\w+),? (?:but )?(?:it['’]?s|it is) (?<next>\w+)\W*$/i,
  /^(?<old>[A-Z]\w+) is (?:spell?ed|spelt|written) (?:with |like )?(?<next>[A-Z]\w+)\W*$/,
];
/** "no lying", below the rules of a club */
const RULE = /^(?:no|never|always|be|do not|dont|don['’]t|only|everybody|everyone) \w+/i;
const WEEKDAY = '(?:mon|tues|wednes|thurs|fri|satur|sun)day';
function corrected(page: string, text: string): Change | null {
  const last =
    /^(?:write|put|say) (.+) instead\W*$/i.exec(text)?.[1] ??
    // "no wait Knock first"
    /^(?:[Nn]o\W+)?(?:[Ww]ait|[Oo]h|[Ss]orry|[Aa]ctually)\W+(?:no\W+)?(?:write )?(\p{Lu}.{2,})$/u.exec(
      text,
    )?.[1];
  if (last) return otherLine(page, 'last', last) ?? line(page, last);
  // "its on saturday at 3", and then "no its at 4"
  const time = /^(?:no|sorry|wait|oh)\b\W*(?:it['’]?s |it is )?(?:at |on )?(\d[\d:.]*)\W*$/i.exec(
    text,
  )?.[1];
  const timed = [...page.matchAll(/(?<=<h2>)[^<]*\d[^<]*/g)].at(-1)?.[0];
  if (time && timed)
    return changeWords(page, `change ${timed} to ${timed.replace(/\d[\d:.]*(?!.*\d)/, time)}`);
  // "no pizza is 5 euro", behind "pizza 3 euro"
  const [, anew = '', first = ''] =
    /^(?:no|sorry|wait|oh)\b\W*(?:the )?((\w{3,}) .*\d.*)$/i.exec(text) ?? [];
  const wrong = [...page.matchAll(/(?<=<h2>)[^<]+/g)].findLast(
    ([each]) => first && /\d/.test(each) && each.toLowerCase().startsWith(first.toLowerCase()),
  );
  if (wrong) return changeWords(page, `change ${wrong[0]} to ${anew}`);
  // "no tuesday"
  const day = new RegExp(
    `^(?:no|sorry|wait|oh|i meant?)\\b\\W*(?:its |on )*(${WEEKDAY})\\W*$`,
    'i',
  ).exec(text)?.[1];
  const before = day && new RegExp(WEEKDAY, 'i').exec(page)?.[0];
  if (before) return changeWords(page, `change ${before} to ${day}`);
  const { next, old } = CORRECTS.map((way) => way.exec(text)?.groups).find(Boolean) ?? {};
  return next && old && isFitToRead(next) ? changeWords(page, `change ${old} to ${next}`) : null;
}

function line(page: string, told: string): Change {
  const text = told.replace(/[<>&]/g, '').replace(/^./u, (first) => first.toUpperCase());
  return { edits: [atEnd(page, `<h2>${text}</h2>\n`)], said: `It says “${text}” now.` };
}

/** A heading, and a picture of what it is about. */
function begin(page: string, wish: string): Change | null {
  const [, title] = KIND_ONLY.exec(wish) ?? [];
  if (title) return line(page, title);
  const begun = BEGINS_TEXT.exec(wish)?.[1];
  const matter = begun ? (/ /.test(begun) ? begun : `my ${begun}`) : WRITES_ABOUT.exec(wish)?.[1];
  if (matter) {
    const { edits, said } = line(page, matter);
    return { edits, said: `${said} Tell me what to write below it!` };
  }
  const [, kind = '', what = '', about = ''] = ABOUT.exec(wish) ?? [];
  const nouns = about.split(' ').flatMap((word) => nounIn(word) ?? []);
  // "a page about space" has its colour.
  if (!about || nouns.some(({ world }) => world)) return null;
  const heading = line(page, /^(?:page|website)$/i.test(what) ? about : `${kind} for ${about}`);
  const shown = nouns.find(
    ({ word, creature, item }) =>
      (creature || item) && !IS_RELATIVE.test(word) && picturesOf(nounIn(word)!).length > 0,
  );
  const picture =
    shown && changeScenery(page, `a picture of ${shown.isOne ? 'a ' : ''}${shown.word}`);
  return {
    edits: [...(picture?.edits ?? []), ...heading.edits],
    said: [heading.said, picture?.said].filter(Boolean).join(' '),
  };
}

function drop(page: string, wish: string): Change | null {
  const [, one, other] = REMOVES.exec(wish) ?? [];
  const asked = one ?? other;
  if (!asked) return null;
  const lettersOf = (text: string) =>
    text.toLowerCase().replace(/^(?:the|my|an?) |[^\p{L}\d]/gu, '');
  const isAny =
    /^(?:the |an? )?(?:last )?(?:text|writing|words|letters|line|sentence|joke|riddle|poem|thing)$/.test(
      asked,
    );
  // "delete 🐶" and "no i" name no words.
  if (lettersOf(asked).length < 2) return null;
  const found = [...page.matchAll(LINES)].findLast(
    ([, , text = '']) => isAny || lettersOf(text).startsWith(lettersOf(asked)),
  );
  if (!found) return withoutName(page, asked);
  const { index, 0: whole, 2: text } = found;
  return {
    edits: [{ at: index, end: index + whole.length, text: '' }],
    said: `“${text}” is gone.`,
  };
}

function otherLine(page: string, which: string, text: string): Change | null {
  const at = /^(?:first|1st)/.test(which)
    ? 0
    : /^(?:second|2nd)/.test(which)
      ? 1
      : which === 'last'
        ? -1
        : 2;
  const found = [...page.matchAll(/(?<=<h2>)[^<]+/g)]
    .filter(({ 0: line }) => !IS_WRITING.test(`<h2>${line}`))
    .at(at);
  return found
    ? {
        edits: [
          { at: found.index, end: found.index + found[0].length, text: text.replace(/[<>&]/g, '') },
        ],
        said: `It says “${text}” now, and no longer “${found[0]}”.`,
      }
    : null;
}

/** "take Paul off", of "Emma, Paul and Ben" */
function withoutName(page: string, name: string): Change | null {
  const inList = new RegExp(`(?:,| and) (?:\\w+ )?${name}\\b|\\b${name}(?:, | and )`, 'i');
  const found = /^\w+$/.test(name)
    ? [...page.matchAll(LINES)].findLast(([, , text = '']) => inList.test(text))
    : undefined;
  if (!found) return null;
  const text = found[2]!.replace(inList, '');
  const at = found.index + found[0].indexOf(found[2]!);
  return { edits: [{ at, end: at + found[2]!.length, text }], said: `It says “${text}” now.` };
}
