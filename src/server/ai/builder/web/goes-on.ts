import type { Turn } from '../conversation';
import { an } from '../replies/talk';
import { ideaIn } from '../wish';
import { heardIn } from '../wish/asks';
import { COLORS, colorName } from '../words/colors';
import { isEnglish, oneOf } from '../words/english';
import { type Noun, NUMBERS, nounIn } from '../words/noun';
import { ADDED, isEmpty } from './add-ons';
import { picturesOf } from './emojis';
import { markupOf } from './page-parts';
import { onlyThingIn } from './pictures';
import { readScripts } from './read-scripts';
import { comersIn, isIn } from './reworded';

/** "ok then cheese", "no, cheese" but not "no cheese", "bubbles would be nicer", "i want boxes instead" */
const RATHER = [
  /^(?:(?:ok(?:ay)?|no(?=[,.!])|hm+|then|better|rather|maybe|well|or)\W+)+(?:an? |the )?([a-z]+)(?: then| instead| please)?\W*$/i,
  /^(?:what|how) about (?:an? |some )?(?:\w+ )?([a-z]+)(?: instead| then)?\W*$/i,
  /(?:^|[.,!] )(?:an? )?([a-z]+) would be (?:\w+ )*(?:better|nicer?|cooler|cuter|prettier)\W*$/i,
  /^(?:i (?:want|would like)|(?:can|could) (?:i|we|it) (?:have|be)|make it) (?:an? )?([a-z]+) instead\W*$/i,
];
/** "give me 10 lives", and then "half of that" */
const HALF =
  /^(?:(?:no|ok|only|just|maybe|make it|i want)\W+)*half (?:of )?(?:that|it|them|as \w+)\W*$/i;
const SWAPS =
  /^(?:(?:now|and|no|oh|please|can you|i want to) )*(?:(?:swap|switch|flip) (?:them|it|both|(?:the|their) colou?rs)(?: (?:a?round|over))?|(?:do it )?(?:the )?other way a?round)\W*$/i;
/** "it still says cat clicker at the top", "now the title is wrong it still says cat" */
const STILL_SAYS =
  /^(?:.*\bwrong,? )?(?:but |and |why does )*(?:it|the (?:title|top|heading|name|page|game)) (?:still (?:says?|is(?: called)?)|is still(?: called)?) ["“]?(.+?)["”]?(?: (?:at|on|in) (?:the )?(?:top|title|heading|page|game|it))?\W*$/i;
/** "wheres the cake", on a page that shows none */
const MISSES =
  /^(?:but |and )?where(?:['’]?s| is| are) (?:the|my) (?:pictures? of (?:the |an? )?)?(\w+)\W*$/i;
/** "put back the black", "i want the blue back" */
const COLORS_KNOWN = Object.keys(COLORS).join('|');
const COLOR_BACK = new RegExp(
  `\\b(?:back (?:to )?(?:the )?(${COLORS_KNOWN})|(?:want|put|bring|give me) (?:the )?(${COLORS_KNOWN}) back)(?: again| please| one)?\\W*$`,
  'i',
);
/** "go back to the green snake", "i want the white background back" */
const COLORED_BACK = new RegExp(
  `\\b(?:back to|(?:want|put|bring|give me)(?= .* back\\b)) (?:an? |the |my )?(${COLORS_KNOWN}) (?!(?:one|again|please|now|back)\\b)(\\w+)(?: back)?(?: again| please)?\\W*$`,
  'i',
);
/** "every click should give 3 coins", and then "that is too easy now, make it 2" */
const OTHER_NUMBER = new RegExp(
  `^(?:.* )?(?:no|now|too (?:little|few|much|many|low|high)|actually|better|rather|i meant?|i said|make (?:it|that)|i want|only|just)\\W+(\\d+|${Object.keys(NUMBERS).join('|')})(?: (?:instead|then|please|now|not \\w+))?\\W*$`,
  'i',
);
/** "i want the cat back", "the cat was better" */
const MORE_OF_IT = /^(?:no|i mean|and|but|\W)*\bmore of (?:it|them|those)\W*$/i;
const LITTLE_MORE =
  /^(?:(?:and|even|just|yes|ok) )*(?:an? )?(?:(?:tiny|little) )?(?:bit|little) more\W*$/i;
const IS_NORMAL = /^(?:make (?:it|him|her|them) |a )?normal (?:size|speed)\b/i;
const HAS_TOO_MANY =
  /^(?:\w+ ){0,2}(?:i have|i['’]?ve got|that['’]?s|that is|it['’]?s) (?:way |much )?too (?:many|much)\b(?! (?!its|thats)\w+s\b)/i;
const TOO_MANY =
  /^(?:\d+|an? (?:hundred|thousand|million)) (?:is|are) (?:way |much )?(?:too|to|so) (?:much|many|high|long)\b/i;
const ONLY_NUMBER = /^(?:an? |only |just )*(\d+|hundred|thousand)\W*$/i;
const MUCH: Record<string, number> = {
  hundred: 100,
  thousand: 1000,
  million: 1_000_000,
};
const COUNTED = /\b(?:\d+|(?:a )?(?:hundred|thousand|million))\b/i;
const WANTS_BACK =
  /\b(?:want|put|bring|give me|get|(?:change it|go) back to) (?:the|my) (\w+)(?: back)?(?: please)?\W*$|\bthe (\w+) was (?:better|nicer|cooler|cuter)\b/i;
/** "no the background not the cookie" */
const OTHER_ONE =
  /^(?:(?:no|oh|not that|wait|sorry)\W+)+(?:i (?:mean|meant) )?(?:the|my) (\w+)(?:,? (?:and )?not (?:the |my )?\w+)?\W*$/i;
const TOO_MUCH =
  /^(?:(?:oops|no|ok|wow|it['’]?s|thats|that['’]s|now|way)\W+)*too much(?: now)?\W*$/i;
const CONTRARY: Record<string, string> = {
  faster: 'slower',
  slower: 'faster',
  bigger: 'smaller',
  smaller: 'bigger',
  longer: 'shorter',
  harder: 'easier',
  easier: 'harder',
};

/** What is only understood by the wish before it, said whole; null for any other. */
export function saidWhole(
  page: string,
  { wish, earlier }: Pick<Turn, 'wish' | 'earlier'>,
): string | null {
  const last = heardIn(earlier).at(-1)?.asks.at(-1);
  const how =
    last?.act === 'paint' ? colorName(last.color) : last?.act === 'grade' ? last.how : undefined;
  // "the orange is ugly", and then "green like my room"
  const [, old] = /(?:^|\. )the (\w+)$/.exec(earlier) ?? [];
  const [, next] =
    /^(?:(?:make it|can it be|i want|rather|better) )?(?:light |dark )?(\w+)(?: like \w.*)?\W*$/.exec(
      wish.toLowerCase(),
    ) ?? [];
  if (COLORS[old ?? ''] && COLORS[next ?? '']) return `make the ${old} thing ${next}`;
  if (isEmpty(page)) {
    // "write happy birthday", and then "make it bigger"
    const look = MAKES_IT.exec(wish)?.slice(1).find(Boolean);
    const about = earlier.split('. ').findLast((each) => !MAKES_IT.test(each)) ?? '';
    const last = [...page.matchAll(/(?<=<h2>)[^<]+/g)].at(-1)?.[0].toLowerCase();
    const isText =
      /\b(?:write|say|joke)\b/i.test(about) ||
      (last && about.toLowerCase().endsWith(last)) ||
      // "change happy to merry"
      (last &&
        /^change .* to \w+$/i.test(about) &&
        last.includes(about.toLowerCase().split(' ').at(-1)!));
    const shown = [...page.matchAll(/<!-- Added: (\w+) in the background/g)].at(-1)?.[1];
    // "make them bigger", on a page about sharks; "put a unicorn", and then "make it pink": its picture keeps its colours.
    const isOfPicture =
      /\bthem\b.*er\W*$/i.test(wish) ||
      (COLORS[look ?? ''] && /^(?:\w+ )*(?:put|add|draw)\b/i.test(about));
    if (
      shown &&
      look &&
      isOfPicture &&
      !/\b(?:write|say)\b/i.test(about) &&
      about.toLowerCase().includes(oneOf(shown))
    )
      return `make the ${/\bthem\b/i.test(wish) ? shown : oneOf(shown)} ${look}`;
    if (look && isText) return `make the text ${look}`;
    const [, size, color] = BIG_AND.exec(wish) ?? [];
    if (size && isText)
      return `make the text ${size === 'big' ? 'bigg' : size}er and make the text ${color}`;
    if (DELETES_IT.test(wish) && isText) return 'delete the text';
    const him = MAKES_HIM.exec(wish)?.[1];
    if (shown && him) return `make the ${oneOf(shown)} ${him}`;
    // "make the title green", and then "put it in the middle"
    const place = PUTS_IT.exec(wish)?.[1];
    const isOfText = isText || /\b(?:title|text|writing|words|letters)\b/i.test(about);
    if (place && (isOfText || shown))
      return `put the ${isOfText ? 'text' : oneOf(shown!)} ${place}`;
    const [, many, few] =
      /^(?:(more) pictures?|(not so many|fewer|less)(?: pictures?)?)\W*$/i.exec(wish) ?? [];
    if (shown && (many || few)) return `${many ? 'more' : 'fewer'} ${shown}`;
    // "the best was the elephant", and then "put him on the page"
    const who = PUTS_HIM.test(wish)
      ? ideaIn(earlier).named.findLast((noun) => picturesOf(noun).length > 0)
      : undefined;
    if (who) return `put ${who.isOne ? an(who.word) : who.word} in the background`;
    const missed = nounIn(MISSES.exec(wish)?.[1] ?? '');
    const isMissing = missed && (!shown || oneOf(shown) !== oneOf(missed.word));
    if (isMissing && (missed.creature || missed.item) && picturesOf(missed).length > 0)
      return `put ${missed.isOne ? an(missed.word) : missed.word} in the background`;
    if (THE_STORY.test(wish)) return wish.replace(THE_STORY, 'the text');
    if (shown && THE_PICTURE.test(wish) && !OTHER_ONE.test(wish))
      return wish.replace(THE_PICTURE, `the ${oneOf(shown)}`);
    // "the by Lina is too big", "make the diamond club words blue"
    const [, makes = '', told = '', how = ''] = OF_WORDS.exec(wish) ?? [];
    const noun = nounIn(told);
    const isQuoted = /\w \w/.test(told) || (makes && !noun?.part && !noun?.creature && !noun?.item);
    if (isQuoted && markupOf(page.replace(ADDED, '')).toLowerCase().includes(told.toLowerCase()))
      return `${makes}the text ${how}`;
    if (shown && look && THE_PICTURE.test(about)) return `make the ${oneOf(shown)} ${look}`;
  }
  // "write my name on the ship", and then "its Ella"
  const name = /^(?:(?:it['’]?s|i['’]?m|(?:my|his|her) name is) )?([A-Z][a-z]+)\W*$/.exec(
    wish,
  )?.[1];
  if (name && !isEnglish(name.toLowerCase()) && /(?:^|\. )the \w+$/.test(earlier))
    return `write ${name}`;
  // "how many lives does he have", and then "can you give him two more"
  const extra = /^(?:(?:can|could) you |please )*give (?:me|him|her|us|them) (\w+) more\W*$/i.exec(
    wish,
  )?.[1];
  const [counts] =
    /\b(?:lives|hearts|seconds|coins|points)\b/i.exec(earlier.split('. ').at(-1)!) ?? [];
  if (extra && counts) return `${extra} more ${counts}`;
  // "write Olis Game", and then "change it to OLI"
  const written = /\bwrite (.+?)(?: (?:at|on|in) the \w+)?$/i.exec(earlier)?.[1];
  const instead = /^(?:please )?change it to (.+?)\W*$/i.exec(wish)?.[1];
  if (written && instead && !COLORS[instead.toLowerCase()])
    return `change ${written} to ${instead}`;
  // "write Jonas", and then "make it bigger its so small"
  const look = MAKES_IT.exec(wish)?.slice(1).find(Boolean);
  const before = earlier.split('. ').findLast((each) => !MAKES_IT.test(each)) ?? '';
  if (look && /\bwrite\b/i.test(before)) return `make the text ${look}`;
  // "put the moon in the sky", and then "and stars"
  const beside = /^and (?:(?:an?|some) )?(\w+)\W*$/i.exec(wish)?.[1];
  const isShown =
    /\b(?:in|to) the (?:sky|background)$/i.test(before) ||
    (isEmpty(page) &&
      /^(?:\w+ )*(?:put|add) (?:an?|some|\w+s) .*\bon (?:it|the page|there)$/i.test(before));
  if (beside && isShown && !COLORS[beside]) return `put ${beside} in the background`;
  // "change the cat to a dog", and then what goes on about the cat
  const swap = heardIn(earlier)
    .flatMap(({ asks }) => asks)
    .findLast((ask) => ask.act === 'swap');
  const told = STILL_SAYS.exec(wish)?.[1];
  if (swap && told) {
    const was = new RegExp(`\\b${oneOf(swap.what.word)}`, 'i');
    const whole = /<title>([^<]+)</i.exec(page)?.[1] ?? told;
    const title = was.test(whole) ? whole : told;
    const name = title.replace(was, oneOf(swap.into.word));
    if (name !== title)
      return `call it ${name.replace(/\b[a-z]/g, (first) => first.toUpperCase())}`;
  }
  const back = WANTS_BACK.exec(wish)?.slice(1).find(Boolean)?.toLowerCase();
  if (swap && back && oneOf(back) === oneOf(swap.what.word))
    return `turn the ${swap.into.word} into ${swap.what.word}`;
  // "the page is too white", and then "yellow please"
  const part = /(?:^|\. )the (page|background|sky|text|letters|words|title|buttons?)$/.exec(
    earlier,
  )?.[1];
  const only =
    /^(?:(?:ok|then|maybe|(?:what|how) about|(?:make|paint|colou?r) it) )*(?:an? |the |some )?(\w+)(?: please| then)?\W*$/i
      .exec(wish)?.[1]
      ?.toLowerCase() ?? '';
  if (part && COLORS[only]) return `make the ${part === 'page' ? 'background' : part} ${only}`;
  // "the background is boring", and then "what about grass"
  if (/^(?:page|background|sky)$/.test(part ?? '') && /^(?:what|how) about\b/i.test(wish) && only)
    return `the background should be ${only}`;
  const [, shade, whose] = COLORED_BACK.exec(wish) ?? [];
  if (shade && whose) return `make the ${whose} ${shade}`;
  const color = COLOR_BACK.exec(wish)?.slice(1).find(Boolean)?.toLowerCase();
  if (color) {
    const painted =
      last?.act === 'paint' && last.what.part !== 'it' ? last.what.word : 'background';
    return `make the ${painted} ${color}`;
  }
  // "make the sky dark", and then "now i cant read the score"
  const ground = GONE_LETTERS.test(wish) ? (groundOf(earlier) ?? groundIn(page)) : null;
  if (ground) return `make the text ${ground === 'dark' ? 'white' : 'black'}`;
  // "the basket is huge", and then "make it normal size"
  if (IS_NORMAL.test(wish) && last?.act === 'grade' && CONTRARY[last.how]) {
    const who = last.what && last.what.part !== 'it' ? `the ${last.what.word}` : 'it';
    return `make ${who} ${CONTRARY[last.how]}`;
  }
  if (SWAPS.test(wish)) return swappedColors(earlier);
  if (HALF.test(wish)) return halfOf(earlier);
  // "1000 is too much its boring now"
  if (TOO_MANY.test(wish)) return halfOf(earlier);
  // "give me a million coins", and then "now i have too many"
  if (HAS_TOO_MANY.test(wish) && countedIn(earlier)) return halfOf(earlier);
  const many = numberIn(wish);
  const counted = many ? countedIn(earlier) : undefined;
  if (many && counted) return counted.replace(COUNTED, `${many}`);
  // "make them smaller", and then "a little more"
  if (last?.act === 'grade' && CONTRARY[last.how] && LITTLE_MORE.test(wish)) {
    const who = last.what && last.what.part !== 'it' ? `the ${last.what.word}` : 'it';
    return `make ${who} a bit ${last.how}`;
  }
  const other = OTHER_ONE.exec(wish)?.[1];
  if (other && how) {
    const shown = /<!-- Added: (\w+) in the background/.exec(page)?.[1];
    const isPicture = shown && isEmpty(page) && THE_PICTURE.test(`the ${other}`);
    return `make the ${isPicture ? oneOf(shown) : other} ${how}`;
  }
  // "the fruit is too slow", and then "no i mean more of it"
  const more =
    MORE_OF_IT.test(wish) &&
    heardIn(earlier)
      .flatMap(({ about }) => about)
      .at(-1);
  if (more && more.part !== 'it') return `more ${more.word}`;
  if (last?.act === 'grade' && CONTRARY[last.how] && TOO_MUCH.test(wish)) {
    const who = last.what && last.what.part !== 'it' ? `the ${last.what.word}` : 'it';
    return `make ${who} ${CONTRARY[last.how]}`;
  }
  return another(page, wish, earlier);
}

const MAKES_IT = new RegExp(
  `^(?:(?:can|could|please|now|and|you) )*(?:(?:make (?:it|that|this|them)|(?:it|that|they) should be) (?:all |even |much )?(\\w+)|(?:even |much |still |a bit |in )?(${COLORS_KNOWN}|\\w+er)(?: please| now)?)(?:,? (?:because )?(?:its?|it is|it['’]s) (?:so|too) \\w+)?\\W*$`,
  'i',
);
const MAKES_HIM = new RegExp(
  `^(?:(?:can|could|please|now|and|you) )*make (?:him|her) (?:\\w+ )?(\\w+er|${COLORS_KNOWN})\\W*$`,
  'i',
);
/** "make it big and red" */
const BIG_AND = new RegExp(
  `^(?:(?:can|could|please|now|and|you) )*make (?:it|them|that) (?:really |very )?(big|small)(?:g?er)? and (${COLORS_KNOWN})\\W*$`,
  'i',
);
const PUTS_IT =
  /^(?:(?:(?:can|could|please|now|and|you|no|oh|better|rather),? )*(?:(?:put|move|bring) (?:it|him|her|that) |(?:it|he|she) should (?:be|go|stand) )?)((?:in|on|at|to) the (?:top|bottom|middle|cent(?:er|re)|left|right|corner))\b(?! of the (?!page|screen))/i;
const THE_PICTURE = /\bthe (?:picture|drawing|photo|image)\b/i;
const THE_STORY =
  /(?<=^(?:(?:can|could|please|you) )*(?:make )?)the (?:story|joke|poem|sentence|letter|list)(?= (?:is too |should be )?\w+\W*$)/i;
const DELETES_IT =
  /^(?:please |no )*(?:delete|remove|take) (?:it|that|this)(?: away| off| out)?\W*$/i;
const PUTS_HIM =
  /^(?:(?:can|could|you|please|now|and) )*(?:put|add|draw|show) (?:him|her|it|them) (?:on|in|to) (?:the|my|this|it)\b/i;
const OF_WORDS =
  /^(?:can you |please )*(make )?(?:the )?(.{3,}?)(?: words?| text| letters| title)? ((?:(?:is|are|should be) )?(?:(?:too|so) )?\w+)\W*$/i;
const WHERE_GONE =
  /^(?:but |and |oh no )*(?:where(?:['’]?s| is| did| has)|what happened to|why is) (?:the|my) (\w+)(?: (?:go|gone|went))?\W*$/i;
const WHAT_CHANGED = /^(?:and |but )?what (?:did|have) you (?:just )?(?:changed?|do|done)\W*$/i;
const ASKS_IF_DONE =
  /^(?:but )?did you (?:really |already )?(?!make (?:this|the|my) (?:game|page)\b)((?:change|make|add|turn|put|paint) .*?(?:the|my) (\w+)[^?.!]*)/i;

const PRESSES_IT =
  /^(?:and |but )?(?:(?:what|nothing) (?:happens|does it do)|what does it do) (?:when|if) (?:i|you) (?:press|click|tap|touch|push)(?: on)? it\W*$|^(?:but )?(?:when|if) i (?:press|click|tap|push)(?: on)? it,? nothing happens\W*$/i;

/** "make the upgrade cost 5", and then "what happens when i press it" */
export function ofButton(wish: string, earlier: string): string {
  const what = /\b(\w*upgrade|button)\b/i.exec(earlier.split('. ').at(-1)!)?.[1];
  return what && PRESSES_IT.test(wish) ? `what does the ${what} do` : wish;
}

/** The answer to a question about what the last wishes have changed: "where did the cat go". */
export function toldOfChanges({ wish, earlier }: Pick<Turn, 'wish' | 'earlier'>): string | null {
  const gone = WHERE_GONE.exec(wish)?.[1];
  const swap = heardIn(earlier)
    .flatMap(({ asks }) => asks)
    .findLast((ask) => ask.act === 'swap' && oneOf(ask.what.word) === oneOf(gone ?? ''));
  if (swap?.act === 'swap') {
    const { isOne, word } = swap.into;
    return `The ${gone} ${isOne ? `is ${an(word)}` : `are ${word}`} now.`;
  }
  if (WHAT_CHANGED.test(wish)) {
    const latest = earlier.split('. ').findLast((each) => !/^(?:the \w+|)$/.test(each));
    return latest ? `Last I did “${latest}”.` : 'Nothing yet.';
  }
  // "is it faster now"
  const how = /^is (?:it|he|she|(?:the|my) \w+) (?:really )?(\w+er) now\W*$/i.exec(wish)?.[1];
  if (how && earlier.toLowerCase().includes(how.toLowerCase()))
    return `Yes! If it is not enough, say “even ${how}”.`;
  const [, deed, asked] = ASKS_IF_DONE.exec(wish) ?? [];
  if (!deed || !asked) return null;
  const done = earlier
    .split('. ')
    .findLast((each) => !/^the \w+$/.test(each) && new RegExp(`\\b${asked}`, 'i').test(each));
  return done
    ? `Yes, I did “${done}”. Press ▶ Play once more to see it.`
    : `If it is not so yet, say “${deed}”.`;
}

const GONE_LETTERS =
  /\b(?:numbers?|score|letters|text|words?|writing|points|lives) (?:is|are|have|has) (?:gone|invisible|disappeared|away)\b|\b(?:can['’]?t|cannot|hardly) (?:\w+ )?(?:see|read) (?:the |my |any )?(?:numbers?|coins|money|score|letters|text|words?|writing|points|lives|anything)\b/i;

/** Whether what lies behind all was made dark or light last. */
function groundOf(earlier: string): 'dark' | 'light' | null {
  const before = earlier.split('. ').at(-1)!;
  if (!/\b(?:background|sky|page|everything|make it)\b/i.test(before)) return null;
  if (/\b(?:dark|night|black|space)/i.test(before)) return 'dark';
  if (/\b(?:light|bright|white|day)/i.test(before)) return 'light';
  const color = before.split(/\W+/).flatMap((word) => COLORS[word.toLowerCase()] ?? [])[0];
  if (!color) return null;
  return shadeOf(color);
}

/** The same, of the colour that the page has got. */
function groundIn(page: string): 'dark' | 'light' | null {
  const color = /"background":\{"color":"#(\w{6})"/.exec(page)?.[1];
  return color ? shadeOf(color) : null;
}

function shadeOf(color: string): 'dark' | 'light' {
  const [red = 0, green = 0, blue = 0] = [0, 2, 4].map((at) =>
    Number.parseInt(color.slice(at, at + 2), 16),
  );
  return red * 0.3 + green * 0.6 + blue * 0.1 < 128 ? 'dark' : 'light';
}

/** "no 10", "a hundred": only another number. */
function numberIn(wish: string): number | undefined {
  const told = OTHER_NUMBER.exec(wish)?.[1] ?? ONLY_NUMBER.exec(wish)?.[1];
  return told ? numberOf(told) : undefined;
}

const numberOf = (told: string) => {
  const word = told.replace(/^an? /i, '').toLowerCase();
  return MUCH[word] ?? NUMBERS[word] ?? Number(word);
};

/** The last wish that told a number of something. */
const countedIn = (earlier: string) =>
  earlier
    .split('. ')
    .findLast((each) => COUNTED.test(each) && !TOO_MANY.test(each) && !numberIn(each));

/** "make the worm orange and the apple green", and then "swap them" */
function swappedColors(earlier: string): string | null {
  const paints = heardIn(earlier.replace(/\bi want to be (?=\w+(?:\.|$))/gi, 'make me '))
    .flatMap(({ asks }) => asks)
    .flatMap((ask) => (ask.act === 'paint' ? [{ ...ask, who: nameOf(ask.what) }] : []));
  const last = paints.at(-1);
  const other = paints.findLast(({ who }) => who !== last?.who);
  return last && other
    ? `make ${other.who} ${colorName(last.color)} and make ${last.who} ${colorName(other.color)}`
    : null;
}

const nameOf = ({ part, word }: Noun) => (part === 'hero' ? 'me' : `the ${word}`);

/** Of ten lives five, and of what has become faster a little less. */
function halfOf(earlier: string): string | null {
  const last = heardIn(earlier)
    .flatMap(({ asks }) => asks)
    .findLast((ask) => ask.act === 'add' || ask.act === 'grade');
  const wishes = earlier.split('. ');
  const latest = wishes.findLast(
    (each) => !numberIn(each) && !TOO_MANY.test(each) && !HALF.test(each),
  );
  const counted = COUNTED.test(latest ?? '') ? latest : undefined;
  const [told = ''] = COUNTED.exec(counted ?? '') ?? [];
  const later = wishes.flatMap((each) => numberIn(each) ?? []);
  const number = later.at(-1) ?? numberOf(told);
  if (counted && number > 1) return counted.replace(COUNTED, `${Math.round(number / 2)}`);
  if (last?.act === 'add') return `fewer ${last.what.word}`;
  if (last?.act !== 'grade' || !CONTRARY[last.how]) return null;
  const who = last.what && last.what.part !== 'it' ? `the ${last.what.word}` : 'it';
  return `make ${who} ${CONTRARY[last.how]}`;
}

/** "change apple to mouse", and then "ok then cheese" */
function another(page: string, wish: string, earlier: string): string | null {
  const into = nounIn(RATHER.map((way) => way.exec(wish)?.[1]).find(Boolean) ?? '');
  if (!into?.creature && !into?.item) return null;
  // "the rocks frighten her. bubbles would be nicer"
  const bad = /\b(?:the|my) \w+(?=.*[.,!] )/i.exec(wish)?.[0];
  const only = onlyThingIn(page);
  const what = bad
    ? nounIn(bad)
    : earlier === '' && only
      ? nounIn(`the ${only}`)
      : (ideaIn(earlier).named.at(-1) ??
        nounIn(earlier.split('. ').at(-1) ?? '') ??
        nounIn(comersIn(readScripts(page))[0] ?? ''));
  return what && isIn(page, what) ? `turn the ${what.word} into ${into.word}` : null;
}
