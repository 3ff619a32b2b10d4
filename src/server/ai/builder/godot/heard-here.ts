import { type Ask, type Heard, heardIn } from '../wish/asks';
import { ideaIn } from '../wish/first/idea';
import { corrected } from '../wish/goes-on';
import { WANTS } from '../wish/patterns';
import { COLORS } from '../words/colors';
import { gradeOf } from '../words/grades';
import { type Noun, nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { pieceName } from '../words/ready-pieces';
import { RELATIVE } from '../words/relatives';
import { companionIn, FRIEND, heroIn, IS_COMPANION, isMeant, piecesIn, SOMEBODY } from './pieces';

// A wish as it is meant in a ready game: there the player says “i”, and others have names of their own.

export function heardHere(wish: string, earlier: string, main: string): Heard[] {
  // "everybody" is no “it” that was spoken of.
  const before = /\bevery(?:body|one)\b/i.test(wish) ? '' : earlier;
  const heard = heardIn(withArticles(wish, main), before);
  // "a monster truck would be cool", too
  const isWanted =
    (WANTS.test(plain(wish)) && !/\bthere\b/i.test(wish)) ||
    /^(?:can you )?give me |^an? .* would be /i.test(wish);
  // "what about a tractor", where one drives
  const isRace = /^(?:what|how) about /i.test(wish) && main.includes('res://race_laps.gd');
  const isDriven = isRace || DRIVES.test(plain(wish));
  const own = isDriven || isWanted ? driven(heard, isDriven) : heard;
  // "sam walks in front of me all the time" is no complaint about the others.
  const isOfFriend = piecesIn(main).some(
    ({ script, words }) =>
      FRIEND.test(script) && words.some((word) => wish.toLowerCase().startsWith(`${word} `)),
  );
  // "can sam drive a car" seats nobody else in one.
  const isOther = /^(?:can|could|should|let|make|i want) the \w+ (?:to )?(?:drive|ride|fly)\b/i;
  const isYou = ({ act }: Ask) => act !== 'drive' || !isOther.test(withArticles(wish, main));
  return withoutComplaints(withLooks(own), wish)
    .map((each) => ({
      ...each,
      asks: isOfFriend && isTooHard(each, wish) ? [] : each.asks.filter(isYou),
    }))
    .flatMap(apart)
    .flatMap((each) => asGuard(inAll(each)))
    .map((each) => ofCompanion(each, main));
}

/** "can Biscuit be a cat": the Biscuit of this game, as one says “the dog”. */
export function withArticles(wish: string, main: string): string {
  const names = [...main.matchAll(/\.(?:pet|mate|enemy)_name = "(\p{L}+)"/gu)].map((row) => row[1]);
  const isBare = '(?<=^|\\b(?:can|could|should|make|turn|let|paint|give|is|and|with|for) )';
  return names.length > 0
    ? wish
        .replace(new RegExp(`\\bmy \\w+ (?=(?:${names.join('|')})\\b)`, 'gi'), '')
        .replace(new RegExp(`${isBare}\\b(${names.join('|')})\\b`, 'gi'), 'the $1')
    : wish;
}

/** "make everything pink", and then "no only the floor": all is as it was, and then the floor is pink. */
function apart(heard: Heard): Heard[] {
  return heard.asks[0]?.act === 'usual'
    ? heard.asks.map((ask) => ({ ...heard, asks: [ask] }))
    : [heard];
}

/** "he is too mean, make him slower": the last words say what shall be done about it. */
function withoutComplaints(heard: Heard[], wish: string): Heard[] {
  const isComplaint = (each: Heard) =>
    each.asks.length > 0 && (each.asks.every(isDislike) || isTooHard(each, wish) || isTold(each));
  return heard.some((each) => each.asks.length > 0 && !isComplaint(each))
    ? heard.filter((each) => !isComplaint(each))
    : heard;
}
/** "take the trees away, i always drive into them" */
const isTooHard = ({ text }: Heard, wish: string) =>
  (text === 'easier' && !/\beas/i.test(wish)) ||
  // "i need less time its too easy"
  (text === 'it is harder' && !/\bhard/i.test(wish)) ||
  // "make it 2 laps its too long"
  (/^(?:make )?(?:it (?:is )?)?(?:too )?(?:long|short)(?:er)?$/.test(text) &&
    /\btoo (?:long|short)\b/i.test(wish));
/** "remove the pigs they are in my way" asks for no others. */
const isTold = ({ text, asks }: Heard) =>
  /^(?:he|she|it|they) (?:is|are) /.test(text) &&
  asks.every((ask) => ask.act === 'add' && ask.what.isThe);
const isDislike = ({ act }: Ask) => act === 'dislike';

/** "add a tractor i can drive": one that walks along would be none. A car has doors of its own. */
const DRIVES = /\b(?:(?:i|we) can (?:drive|ride|sail|fly)|to (?:drive|ride|sail))$/i;
function driven(heard: Heard[], isDriven: boolean): Heard[] {
  // "can i have a motorbike"
  const comes = (ask: Ask) =>
    ask.act === 'add' &&
    ask.what.creature !== null &&
    (isDriven || (ask.what.creature.ride && ask.what.isOne && !ask.what.color)) &&
    !pieceName(ask.what.word);
  // "some cows and a horse i can ride": the horse.
  const last = heard.findLast(({ asks }) => asks.some(comes));
  const sat = (ask: Ask) =>
    ask.act === 'add' && comes(ask) ? ({ act: 'drive', what: ask.what } as const) : ask;
  return heard
    .map((each) => (each === last ? { ...each, asks: each.asks.map(sat) } : each))
    .filter(({ asks, text }) => asks.length > 0 || !DRIVES.test(text));
}

/** "can we have 5 laps" says how many there shall be, and "add 5 laps" how many more. */
function inAll(heard: Heard): Heard {
  const isWhole = WANTS.test(heard.text);
  const asks = heard.asks.map((ask) =>
    ask.act === 'add' && ask.what.count && isWhole ? { ...ask, adds: false } : ask,
  );
  return { ...heard, asks };
}

/** "a dog that guards the money" does so for the player, who has it here. */
const GUARDS = /\bguards? (?:the|my|it|me|us)\b/;
/** "a cat that scares the wolf away" is after the wolf: it comes, and leaves him in peace. */
const AFTER_OTHERS =
  /(?:(?:that|who|to) )?\b(?:chas|catch|scar|fight|hunt|beat|attack|kill)\w* (?:off )?(?:all )?the (?!(?:player|guy|character|kids|people)\b)\w+.*$/;
function asGuard(heard: Heard): Heard[] {
  const [does] = AFTER_OTHERS.exec(heard.text) ?? [];
  const isForPlayer = does !== undefined || GUARDS.test(heard.text);
  if (!isForPlayer || !heard.asks.some(({ act }) => act === 'add')) return [heard];
  const asks = heard.asks.map((ask) =>
    ask.act === 'add' ? { ...ask, what: { ...ask.what, mood: 'nice' as const } } : ask,
  );
  return [{ ...heard, asks }, ...(does ? [{ text: does, asks: [], about: [] }] : [])];
}

/** "make him faster", "she should have a hat" */
function ofCompanion(heard: Heard, main: string): Heard {
  const pet = main.includes('res://pet_sim.gd') && !heroIn(main) ? 'pet' : '';
  const noun = nounIn(companionIn(main) ?? pet);
  const meant = <N extends Noun | null>(said: N) =>
    noun && IS_COMPANION.test(said?.word ?? '') ? { ...said, ...noun, isThe: true } : said;
  const asks = heard.asks.map((ask) => {
    // "i want to run faster": that is no pace of the others.
    if (ask.act === 'grade' && !ask.what && RUNS.test(heard.text))
      return { ...ask, what: nounIn('me') };
    if (ask.act === 'wear') return { ...ask, who: meant(ask.who) };
    // "he should breathe fire"
    if (ask.act === 'add' && ask.to) return { ...ask, to: meant(ask.to) };
    // "the frog should jump higher", where the player is one
    if (ask.act === 'grade' && isHero(main, ask.what)) return { ...ask, what: nounIn('me') };
    return 'what' in ask ? ({ ...ask, what: meant(ask.what) } as Ask) : ask;
  });
  return { ...heard, asks };
}

const RUNS = /^(?:i want to )?(?:run|walk) \w+er$/;

const isHero = (main: string, noun: Noun | null) =>
  noun?.isThe &&
  noun.creature &&
  [heroIn(main)?.name, heroIn(main)?.ride?.name].includes(noun.creature.name) &&
  !piecesIn(main).some((piece) => SOMEBODY.test(piece.script) && isMeant(noun, piece));

/** "add a dog and make it pink" brings a pink dog: what it could be else, its script tells once it is there. */
function withLooks(heard: Heard[]): Heard[] {
  const newcomers: Noun[] = [];
  const isOfNewcomer = (ask: Ask) => {
    const who =
      'what' in ask && ask.what?.isThe && newcomers.find(({ word }) => word === ask.what?.word);
    if (ask.act === 'add' && ask.what.creature) newcomers.push(ask.what);
    else if (who && ask.act === 'paint') who.color = ask.color;
    else if (who && ask.act === 'grade' && /^(?:bigg|small)er$/.test(ask.how)) who.size = ask.how;
    else if (who && ask.act === 'grade' && ask.how === 'scarier') who.mood = 'cross';
    else return false;
    return ask.act !== 'add';
  };
  return heard.flatMap((each) => {
    const asks = each.asks.filter((ask) => !isOfNewcomer(ask));
    return asks.length > 0 || each.asks.length === 0 ? [{ ...each, asks }] : [];
  });
}

const MILLION =
  /\b(?:(?:an?|one) (?:million|billion|trillion|zillion) (?:of )?|(?:infinite|unlimited|endless) (?=coins|money|gold|cash|dollars))(?=\w)/i;
/** "make the jumps shorter" asks for smaller gaps, and "the jumps are too short" does not. */
const FAR =
  /^(?:(?:can|could) you )?(?:make )?(?:the |my )?(?:jumps?|gaps?|holes?) (?:(?:is|are|should be|a bit|way|much|so|too?) )*(?:(?<!\b(?:so|too?) )(?:short|small|clos)er?|(?<=\b(?:so|too?) )(?:far|big|long|wide))\b.*$/i;

const CUTE =
  /\b(?:make|can|could|should|want|let)\b.*(?<!\bso )\b(?:zombies|monsters|enemies|them|they|blobs)\b(?: (?:look|be|to|all|more|really|a bit|should|are))* (?:(?:cut|funn|sill)\w+|something (?:else|nicer|friendlier|less scary))\??$|^(?:cut|funn|sill)\w+ (?:zombies|monsters|enemies)(?: please| pls)?$/i;
/** But "make it really bloody" wants more of it. */
const VIOLENT =
  /\b(?:too?|(?:is|it['’]?s) (?:so|very|really|quite)) (?:violent|brutal|bloody|gory)\b/i;
const ALL_ARE =
  /\b(?:every(?:body|one)(?: else)?|we all)\b(?= (?:(?:should|to) )?(?:be|look like|into) )/i;
const ONLY_NUMBER = /^(?:\d+ .*)?i want (\d+)$/i;
/** "its boring when there is no zombies for so long", "it takes ages until the next zombies come" */
const NONE_FOR_LONG =
  /\bboring\b.* (?:when|if|because|until) .*\b(?:no|nobody|none|next)\b|\b(?:ages|forever|so long|too long)\b.* (?:until|till|before|for) (?:the )?(?:next|new|more) (?:zombies?|monsters?|ones?|waves?)\b|^the (?:next )?(?:zombies|monsters|waves?) should come (?:sooner|earlier)$/i;
const ANY_COLOR = Object.keys(COLORS).join('|');

/** "paint the buildings pink", where one stands that has another name */
const BUILDINGS = new RegExp(`\\bthe buildings(?= (?:(?:to )?be |all )*(?:${ANY_COLOR})\\b)`, 'i');

/** What others are called here: "more players", where they play along by themselves, and blobs, which hunt. */
export function inOwnNames(said: string, main: string): string {
  // Elsewhere "a million" is only many: here one can begin with so much.
  const wish = said
    .replace(MILLION, '1000000 ')
    // It is made of wings.
    .replace(/\bjet ?pack\b/i, main.includes('res://parts/wings.gd') ? 'wings' : '$&');
  if (main.includes('res://zombie_spawner.gd') && NONE_FOR_LONG.test(wish))
    return 'less time between the waves';
  if (BUILDINGS.test(wish) && !main.includes('res://parts/built.gd')) {
    if (main.includes('res://biome_farm.gd')) return wish.replace(BUILDINGS, 'the barn');
    if (main.includes('res://tycoon_game.gd')) return wish.replace(BUILDINGS, 'the factory');
  }
  // The trees give it.
  if (main.includes('res://block_world.gd'))
    return wish.replace(/\bmore wood(?: for .*)?$/i, 'more trees');
  // "can sam shoot faster"
  const [, mate = ''] = /\.mate_name = "(\w+)"/.exec(main) ?? [];
  const shoots = `^.*\\b${mate}\\b.* (?:shoot|fire|attack|hit|fight)s? (?:faster|quicker|more|better)$`;
  if (mate && new RegExp(shoots, 'i').test(wish)) return `make ${mate} faster`;
  if (
    main.includes('res://player_attack.gd') &&
    /^(?:can i|i want to|let me|make me) (?:hit|swing|attack|fight) (?:\w+ )?(?:faster|quicker)$/i.test(
      wish,
    )
  )
    return 'make the sword faster';
  // "make sam stronger and faster"
  const stronger = `^(?:make|can|could) ${mate} (?:be )?(?:much |a lot )?stronger(?: and (?=\\w+er$))?`;
  if (mate && new RegExp(stronger, 'i').test(wish))
    return wish
      .replace(new RegExp(stronger, 'i'), `give ${mate} a better sword and make ${mate} `)
      .replace(/ and make \w+ $/, '');
  if (mate && /^(?:i want to|let me|can i) (?:fight|play|be|do it) (?:all )?alone$/i.test(wish))
    return `remove ${mate}`;
  // "can you tone it down? This is too violent", "make the monsters look cute"
  const isViolent = main.includes('res://zombie_spawner.gd') && VIOLENT.test(wish);
  if (isViolent || (/res:\/\/(?:zombie_spawner|tower_defense)\.gd/.test(main) && CUTE.test(wish)))
    return 'turn the enemies into ducks';
  if (main.includes('res://tower_defense.gd')) return wish.replace(/\bblobs\b/gi, 'enemies');
  if (main.includes('res://obby_game.gd'))
    return wish
      .replace(FAR, 'make the platforms bigger')
      .replace(
        /^.*\bmore (?:space|room) (?:to|for) (?:land|stand|jump)\w*$/i,
        'make the platforms bigger',
      )
      .replace(/^.*\blava\b.* (?:be|to|into) water\b.*/i, 'make the lava blue');
  // "can the cookies be pink", where the machines make them
  const [, made = 'ore'] = /machine\.name = "(\w+) Maker"/.exec(main) ?? [];
  const product = `\\bthe ${made}(?:e?s)?(?= (?:(?:to|should|must) )?(?:be )?`;
  if (main.includes('res://tycoon_game.gd'))
    return wish
      .replace(new RegExp(`${product}(?:${ANY_COLOR})\\b)`, 'i'), 'the ore')
      .replace(
        new RegExp(`${product}(?:come |go )?(?:faster|quicker|slower)\\b)`, 'i'),
        'the machines',
      );
  // "can the car be a unicorn": one rides it.
  if (main.includes('res://race_laps.gd'))
    return wish.replace(
      /^(?:(?:can|could|make|turn|i want|change) )+(?:the|my) car (?:(?:to )?(?:be|look like) |into )?an? (?=\w+$)/i,
      (said) =>
        ideaIn(wish).named.some(({ creature }) => creature && !creature.ride)
          ? 'let me ride a '
          : said,
    );
  // "can everybody be cats"
  if (/res:\/\/(?:tag_game|hide_seek)\.gd/.test(main) && ALL_ARE.test(wish))
    return wish.replace(ALL_ARE, 'the others');
  // "8 is not enough i want 20"
  const [, things = ''] = /\.label_prefix = "(\w+)"/.exec(main) ?? [];
  if (things && ONLY_NUMBER.test(wish))
    return wish.replace(ONLY_NUMBER, `$1 ${things.toLowerCase()}`);
  if (main.includes('res://biome_kitchen.gd')) return wish.replace(/\bthe room\b/i, 'the kitchen');
  return /res:\/\/(?:battle_royale|hide_seek|tag_game)\.gd/.test(main)
    ? wish.replace(/(?<=\b(?:more|other|some|fewer|less) )players\b/i, 'kids')
    : wish;
}

/** "i want my friends there, Mia, Ben and Lotte" */
const FRIENDS_BY_NAME =
  /^(?:add|put|bring|i want|can (?:i|we) have) (?:all )?my friends(?: (?:there|here|in|too))*,? (?:called |named )?(\p{L}+(?:(?:, ?| and |, and )\p{L}+)+)$/iu;

/** What goes on about somebody or something that has just come, in whole words. */
export function ofNewcomer(text: string, earlier: string): string {
  const names = FRIENDS_BY_NAME.exec(text)?.[1]?.split(/,? and |, ?/) ?? [];
  if (names.length > 0 && !names.some((name) => nounIn(name.toLowerCase())?.creature))
    return names.map((name) => `add my friend ${name}`).join(' and ');
  const before = heardIn(earlier);
  // "bus is too slow"
  const isBare = nounIn(
    /^(\w+) (?:is|are) (?:too|so) /i.exec(text)?.[1]?.toLowerCase() ?? '',
  )?.creature;
  const said = REWORDED.reduce(
    (wish, [way, meant]) => wish.replace(way, meant),
    isBare ? `the ${text}` : text,
  );
  // "my daughter loves unicorns", and then "can she be one"
  const kind = IS_ONE.test(said) && ideaIn(earlier).named.findLast(({ creature }) => creature);
  if (kind) return `i want to be a ${kind.creature!.name}`;
  const wish = corrected(said, before);
  // "turn the music off", and then "put it on again"
  if (BACK_ON.test(wish) && /\b(?:music|songs?|sounds?)\b/i.test(earlier)) return 'play the music';
  const last = before.flatMap(({ about }) => about).at(-1);
  if (!last) return wish;
  // "now a baby one", behind "a pink dragon would be cool"
  const [, other = ''] = /^(?:(?:now|and|also) )+an? (\w+) one(?: too)?$/i.exec(said) ?? [];
  if (last.creature && other) return `add a ${other} ${last.creature.name}`;
  // "could she ride on it", behind "add a pony"
  if (last.creature && RIDES_IT.test(wish)) return `let me ride a ${last.creature.name}`;
  // "call it Sparky", behind "add a dragon": that is no name for the game, as "call it Star Hunt" is.
  const isName =
    /^(?:(?:(?:can|could) (?:i|we) )?(?:call|name|rename) (?:it(?= (?:to )?\p{L}+[.!?]?$)|him|her)(?: to)?|(?:its|his|her) name (?:is|should be)|(?:(?:it|he|she) (?:is|should be)|(?:can|could) (?:it|he|she) be) (?:called|named)) (?=\p{L}+(?: \p{L}+)?[.!?]?$)/iu;
  if (last.creature && isName.test(wish)) return wish.replace(isName, `call the ${last.word} `);
  // "bigger", "a really big one", "no, a black one"
  const [, how = ''] = HOW_IT_IS.exec(plain(wish)) ?? [];
  return /^(?:bigg|small|long)er$/.test(gradeOf(how) ?? '') || COLORS[how]
    ? `make the ${last.word} ${how}`
    : wish;
}
const RIDES_IT =
  /^(?:(?:can|could|may) (?:i|he|she|we)|let (?:me|him|her|us)|i want to) (?:ride|sit)(?: on)? (?:it|him|her|them)[?. ]*$/i;
const BACK_ON = /^(?:no,? )?(?:put|turn|switch) it (?:back )?on(?: again)?$/i;
const IS_ONE = /^(?:(?:can|could|may) (?:i|he|she|we) be|i want to be) one(?: too)?[?!. ]*$/i;
const OTHER_PLAYER = `^(?:and )?my (?:\\w+ )?${RELATIVE} (?:wants|would like) to `;
const COMES =
  '(?:come|show up|appear|spawn)(?: (?:here|out|anymore|(?:in|into|to) my \\w+|(?:at|in the) night|when its (?:dark|night)))*(?: please)?$';
/** What is meant otherwise than in this builder's own games, where one plays somebody with a name. */
const REWORDED: [said: RegExp, meant: string][] = [
  // "call it Sparky", behind "add a dragon", beside which the player may be one himself
  [/^call the other (?=\w+ \p{L}+\W*$)/iu, 'call the '],
  // "make it so monsters dont come at night", "i dont want zombies to come", "no monsters at night"
  [
    new RegExp(
      `^(?:(?:please |can you )*make (?:it )?(?:so )?(?:that )?|i want (?:it so )?(?:that )?)(?:the )?(\\w+s) (?:(?:do|wo|ca|should)n['’]?t|never|do not|should not) ${COMES}`,
      'i',
    ),
    'no $1',
  ],
  [new RegExp(`^i (?:don['’]?t|do not) want (?:the |any )?(\\w+s) to ${COMES}`, 'i'), 'no $1'],
  [
    new RegExp(
      `^(?:make it (?:so )?(?:that )?|i want (?:that )?)?(?:there (?:are|should be) )?no (\\w+s) (?:(?:should )?${COMES}|(?:at|in the) night$)`,
      'i',
    ),
    'no $1',
  ],
  // "can pets have hats"
  [/^(can|could|should) (\w+s|sheep) (?=(?:have|wear) )/i, '$1 the $2 '],
  // "a bit harder again but not as hard as before"
  [
    /(?<=\w),? but not (?:as|so|that) \w+ (?:as|like) (?:before|last time|it was|the last \w+)$/i,
    '',
  ],
  // "no not the fox thats mean", but "no not the sky the sky should be blue" goes on.
  [
    /^no,? not the (\w+)(?:,? (?:(?:that|it|he|she)(?: i|['’]?)s|they(?: a|['’]?)re) .*)?$/i,
    'remove the $1',
  ],
  [
    /^(?:now )?(?:thats|that is|this is) (?:(?:so|a bit|kinda|really) )?boring(?: now)?$/i,
    'its boring',
  ],
  // "she wants pink everywhere", "make everything a bit more green"
  [new RegExp(`^(?:.* )?(${ANY_COLOR}) everywhere$`, 'i'), 'make everything $1'],
  [
    new RegExp(`^make (\\w+|the \\w+) (?:a bit |much |even )?more (${ANY_COLOR})$`, 'i'),
    'make $1 $2',
  ],
  // "a bit more yellow on the walls"
  [
    new RegExp(`^(?:a bit |much |can i have )*more (${ANY_COLOR}) (?:on|for) (the \\w+)$`, 'i'),
    'make $2 $1',
  ],
  // "paint the car in my favourite colour green"
  [
    new RegExp(`\\b(?:in )?my favou?rite colou?r,? (?:which is |is )?(?=(?:${ANY_COLOR})$)`, 'i'),
    '',
  ],
  [/\ba crowd\b/i, 'some people'],
  // "my son asks if he can be a knight"
  [
    new RegExp(
      `^my (?:\\w+ )?${RELATIVE} (?:asks|wants to know|wonders) if (?:he|she|they) (?:can|could) `,
      'i',
    ),
    'can i ',
  ],
  // "the monkey is in front of me all the time"
  [/^(the \w+) (?:is|walks|runs|stands) (?:always )?in front of me\b.*$/i, 'remove $1'],
  // "put my name up there, Nora"
  [/^(?:put|write|show) my name\b.*, (\p{L}+)$/iu, 'write $1'],
  // "my friend says there should be a boss", "give my daughter more lives"
  [
    new RegExp(
      `^my (?:\\w+ )?${RELATIVE} (?:says?|said|thinks?) (?:that )?(?=(?:there|it|we|i) (?:should|must|need))`,
      'i',
    ),
    '',
  ],
  [
    new RegExp(
      `^(?:please )?(?:(?:can|could) you )?give my (?:\\w+ )?${RELATIVE} (?=(?:(?:a few|some|a bit|a little) )?more )`,
      'i',
    ),
    '',
  ],
  // "make them bigger so she sees them", "way more zombies so its more fun"; but not "make it so they fly"
  [/(?<=\w \w.*)(?<!\bit),? so (?:that )?(?:she|he|they|its?|every(?:one|body)) \w+.*$/i, ''],
  // "the game is over too soon"
  [
    /^(?:the |my )?(?:round|game|time|its?)(?: is|['’]?s)? (?:over|up|ends?|finish(?:es|ed)) (?:(?:way|so|too?) )+(?:fast|quick|quickly|soon|early)\b.*$/i,
    'more time',
  ],
  // "wave 4 is too much", "the last level is so hard"
  [
    /^(?:the )?(?:\w+ )?(?:wave|level|stage|round|part)s?(?: \d+)? (?:is|are) (?:(?:way|much) )?(?:too|so) (?:much|hard|difficult)\b.*$/i,
    'this is too hard',
  ],
  [/^(?:thats|that is|its|it is) not (?:(?:very|so|that) )?long$/i, 'make it longer'],
  [/^(?:the|my) car (?:is too big|does ?n['’]?t fit)\b.* gates?$/i, 'make the gates bigger'],
  // "is there an easier mode for small children"
  [/^is there an? (\w+er) (?:mode|version|setting)\b.*$/i, 'make it $1'],
  // "is there a faster car"
  [/^(?:is|are) there an? (\w+er) (?:one|car)$/i, 'make it $1'],
  // "can one of them be called Lily"
  [/^(?:can|could) (one of them|(?:the |my )?\w+) be (?:called|named) (?=\p{L}+$)/iu, 'call $1 '],
  // "can my team be blue"
  [/^(?:can|could|make) (?:my|our) team (?:be )?(?=\w+$)/i, 'make me '],
  // "a pet that helps me dig": what pets do they do all by themselves.
  [/(?<=\ban? pet) (?:that|who|which) (?!is\b|looks?\b).+$/i, ''],
  // "sorry dog come back"
  [
    /^(?:(?:sorry|oh no|no),? )?(?:the |my )?(?!please\b)(\w+),? (?:please )?come back$/i,
    'add a $1 who is nice',
  ],
  // "i like it better with the moon"
  [
    /^i liked? it (?:better|more) (?:with|in|at|by) (?:the )?(?:moon|moonlight|stars)$/i,
    'make it night',
  ],
  [
    /^i liked? it (?:better|more) (?:with|in|at|by|when it (?:is|was)) (?:the )?(night|day|dark|rain|snow|fog)(?:time)?$/i,
    'make it $1',
  ],
  // "what if we race on a rainbow"
  [/^what if (?:we|i) (?:could |can )?/i, 'can we '],
  [/^what if there (?:is|was|were) /i, 'add '],
  // "the green blobs are gross" wants no green ones.
  [
    new RegExp(
      `^(the|my) (?:${ANY_COLOR}) (\\w+) (is|are|looks?) (?=(?:so |too |really )*(?:gross|ugly|horrible|weird|stupid|mean|scary|annoying|bad)\\b)`,
      'i',
    ),
    '$1 $2 $3 ',
  ],
  // "the arena is boring"
  [
    /^(?:the|this|my) (?:arena|place|map|level|world|island|kitchen|farm|plaza|factory|course) (?:is|looks?|gets?) (?:(?:so|too?|very|really|a bit|kinda) )*(?:boring|empty|dull)$/i,
    'its boring',
  ],
  // "put more guys to help me"
  [/\b(more|some|add|\d+) guys\b/i, '$1 people'],
  // "the cat is too fast i cant get the cheese"
  [/^((?:the|my|it|he|she|they)\b.* (?:too?|so) \w+),? (?:so |and )?i can['’]?t \w+.*$/i, '$1'],
  // "now its too many i die right away"
  [
    /^(?:now |but )*(?:its|it is|there are|theyre|they are) (?:way |much )*too? many(?:,? (?:i|we|he|she|they|it|for)\b.*)?$/i,
    'there are too many',
  ],
  // "she is too little for this"
  [
    /^(?:he|she|my (?:\w+ )?\w+) is (?:(?:way|much|a bit|only|still) )*(?:too? )?(?:little|small|young) for (?:this|it|that)\b/i,
    'this is too hard',
  ],
  // "there are only 2 zombies thats boring"
  [/^there (?:is|are) only (?:\d+|one|two|three) (\w+?)s?\b(?! in)(?:,? .*)?$/i, 'more $1s'],
  // "i get frozen all the time", "they keep freezing me"
  [
    /^(?:i|we)(?: am|['’]?m)?(?: always| keep| just)? (?:get(?:ting)? |being )?(?:frozen|caught|tagged|found|hit)\b.* (?:(?:all|the whole) (?:the )?time|again and again|every time|always|so (?:often|fast|quick\w*)|right away|straight away)\b.*|^(?:i|we) (?:always|keep) (?:get(?:ting)?|being) (?:frozen|caught|tagged|found|hit|killed)\b.*|^(?:they|he|the \w+) (?:always|keeps?) (?:freez|catch|tagg?|find|hitt?|kill)\w* (?:me|us)\b.*/i,
    'this is too hard',
  ],
  // "my sister wants to be a farmer": she plays now.
  [new RegExp(`${OTHER_PLAYER}(?=(?:be|have|wear|ride|drive|fly) )`, 'i'), 'i want to '],
  // "my mum wants to try too, can you start it again"
  [
    new RegExp(
      `${OTHER_PLAYER}(?:try|play)(?: it)?(?: too)?,? (?!too\\b|as well\\b|can s?he$)(?=\\w)`,
      'i',
    ),
    '',
  ],
  // "i want mummy to be in the kitchen": only "a mummy" walks out of a tomb.
  [/(?<=\b(?:my|want|and) )mummy\b/i, 'mum'],
  [
    /^(?:the|that|this) (?:\w+ )?(?:jump|step|platform|wall)s? (?:is|are) (?:way |much )*(?:too?|so) high\b.*/i,
    'make me jump higher',
  ],
  // "the enemies never reach the end lol"
  [
    /^(?:the )?(?:enemies|monsters|zombies|they) never (?:reach|get|catch|hit|touch) (?!me a)(?:the|my|me)\b.*/i,
    'make the enemies faster',
  ],
  // "a pet dragon that burns the zombies" is none to flee from.
  [/\b(?:that|who|which) (?:can )?burns? (?=the \w+s\b)/i, 'that fights '],
  // "the zombies need to be funny" wants no more of them.
  [/(?<=^(?:the|my) \w+) needs? to be\b/i, ' should be'],
  // "can i have 3 lives only"
  [/\b(\d+ \w+) only$/i, 'only $1'],
  // "ive been stuck on level 3 for ages"
  [
    /^i.*\bstuck (?:on|at|in) (?:the |this )?(?:\w+ )?(?:level|stage|part|jump)\b.*/i,
    'this is too hard',
  ],
  [/^(?:there is |theres )?(?:way )?too much (fog|rain|snow|wind)\b.*/i, 'remove the $1'],
  [/\bslow (them|him|her|it|everything|the \w+)(?: all)? down\b/i, 'make $1 slower'],
  [/^i.*\bmiss(?:ing)? the gates?\b.*/i, 'make the gates bigger'],
  // "not that one a white puppy"
  [
    new RegExp(`^(?:no,? )?not (?:that|this)(?: one)?,? an? (${ANY_COLOR}) \\w+$`, 'i'),
    'make it $1',
  ],
  [
    /\bturn (?:(?:the|my) )?(music|sounds?)(?: (?:a (?:bit|little)|way))? down\b|\bturn down (?:the )?(music|sounds?)\b/i,
    'make the $1$2 quieter',
  ],
  [/(?<=\d (?:minute|second)s?) long$/i, ''],
  // "can it last 5 minutes", "make the round last longer"
  [
    /^(?:.* )?(?:last|be|take|make (?:it|the (?:round|game|time))|timer (?:.* )?(?:of|for|only)) (?=\d+ (?:minute|second)s?\b)/i,
    'i want ',
  ],
  [/^.*\b(?:game|round|it) (?:should |to )?lasts? longer\b.*/i, 'more time'],
  // "can i play longer", "i want it to go on a lot longer"
  [
    /^.*\b(?:play|last|go on) (?:(?:a (?:lot|bit|little)|much|even) )?longer$/i,
    'make the game longer',
  ],
  // "i want it to be 5 rounds", "make it 3 laps"
  [
    /^(?:i want it to (?:be|have)|make it|can it (?:be|have)|it should (?:be|have)) (?=\d+ (?:rounds?|laps?|waves?|levels?|stages?)$)/i,
    'i want ',
  ],
  // "make it day all the time"; but "it is night all the time" complains.
  [
    /^((?:make|let|can|could|i want|keep|it should)\b.* (?:day|night|dark|bright|light|sunny|summer|winter|rain|snow)(?:time)?) (?:all the time|the whole time|always|for ?ever)$/i,
    '$1',
  ],
  // "can it be dark outside with stars": those are none to find.
  [/\b(dark|night)(?: outside)? (?:with|and) (?:(?:lots of|many|the|a) )*(?:stars|moon)$/i, '$1'],
  // "can you make it a bit less", "not that much"
  [
    /^(?:(?:no|ok|now|please|(?:can|could) you),? )*(?:(?:make|put) it )?(?:(?:a (?:little )?bit|a little|much) )?(?:less|not (?:that|so) much)(?: please| pls)?$/i,
    'thats too much',
  ],
  // "a bit smaller would be good", "now the same but blue"
  [
    /^(?:(?:no|ok|now),? )*(?:(?:a (?:little )?bit|a little|much) )?(\w+er) would be (?:good|nice|better|great|cool|perfect)$/i,
    'make it $1',
  ],
  [new RegExp(`^(?:now )?the same but (?:in )?(${ANY_COLOR}|\\w+er)$`, 'i'), 'make it $1'],
  // "pink kitchen with white floor": nobody wears that.
  [
    new RegExp(
      `^((?:.* )?(?:${ANY_COLOR}) \\w+) with (?:an? |the )?(?=(?:${ANY_COLOR}) (?:floor|walls?|ground|sky|road|path|grass|platforms|lava|barn)\\b)`,
      'i',
    ),
    '$1 and ',
  ],
  // "everything is so grey make it colourful"
  [
    /^(?:.* )?make (?:it|this|everything|the (?:game|place|world|\w+ land))(?: (?:all|look|more|really|a bit))* colou?rful$/i,
    'make it candyland',
  ],
  // "take all the sheep away except one"
  [
    /^(?:take|remove|delete|get rid of) all (?:of )?(?:the )?(\w+) (?:away )?(?:except|but) (one|two|\d+)$/i,
    'only $2 $1',
  ],
  [/^hide (?=\d+ more \w+$)/i, 'add '],
  // "he wants the duck to be called Quacky"
  [
    /^(?:i|he|she|my (?:\w+ )?\w+) wants? (it|him|her|(?:the|my) \w+) to be (?:called|named) (?=\p{L}+$)/iu,
    'call $1 ',
  ],
  // "less eggs, 4 is enough"
  [
    /^(?:less|fewer|not so many) (\w+),? (\d+) (?:is|are|would be) (?:enough|plenty|ok|fine|good)$/i,
    'only $2 $1',
  ],
  [/^(?:make it )?(?:a (?:little )?bit )?less dark\b.*$/i, 'make it day'],
  // "give it a name like Rexi"
  [
    /^(?:please )?give (it|him|her|(?:the|my) \w+) (?:a|the) name (?:(?:like|of|called) )?(?!please|now|too)(?=\p{L}+$)/iu,
    'call $1 ',
  ],
  // "more animals like pigs and cows"
  [
    /\b(?:(?:more|some|other|new) )?animals,? (?:like|such as|maybe|for example) (?=an? \w+|\w+s\b)/i,
    '',
  ],
  // "rain is boring make sun"
  [
    /^(?:the )?(rain|snow|fog|storm) is (?:(?:so|too|really) )?(?:boring|stupid|annoying|ugly),? (?:please )?make (?:it )?(?:the )?sun(?:ny|shine)?$/i,
    'remove the $1 and make it day',
  ],
  // "the hat is too much take it off"
  [
    /^(?:the |my )?(\w+) (?:is|are) (?:(?:way |so )?too much|boring|annoying),? (?:take|turn|put) (?:it|them) (?:off|away|out)$/i,
    'remove the $1',
  ],
  [/\bthe whole (?:thing|map|world|place|land|game)(?= \w+$)/i, 'everything'],
  [/ (?:right here|right there|over there|over here)$/i, ''],
  // "can you make the cookies easier to spot for my little one"
  [/^.*\bmake (the \w+) easier to (?:see|find|spot)\b.*$/i, 'make $1 bigger'],
  // "more lives i lose always"; but "more zombies i want 20" says how many.
  [
    /^((?:more|less|fewer) \w+),? (?:(?:because|cause|cuz) )?(?:i|we|he|she) (?!want|need).*$/i,
    '$1',
  ],
  // "a pet in my factory that is a lion"
  [
    /\ban? pet\b(?: in (?:the|my) \w+)?,? (?:that|who|which) (?:is|looks like) (an? \w+)$/i,
    '$1 who is nice',
  ],
  // "sam is useless i want a dog instead"
  [
    /^(?:the )?(\w+) is (?:(?:so|too|really) )?(?:useless|boring|stupid|bad|dumb|annoying|ugly),? (?:so )?(?:i want|can i have|give me) an? (\w+) instead$/i,
    'turn the $1 into a $2',
  ],
  // "only one mouse, not three"
  [/(?<=\bonly (?:\d+|one|two) \w+),? not (?:\d+|two|three|four|five|so many)$/i, ''],
  // "give me and sam a helmet"
  [/^(?:please )?give me and (\w+|(?:the|my) \w+) (an? .+)$/i, 'give me $2 and give $1 $2'],
  // "a wolf like in the other game"
  [/(?<=\w \w.*),? like in (?:the|my|that) (?:other |last |old )?game$/i, ''],
  // "i want the zombies to look like dinosaurs"
  [
    /^(?:i want|make|let|can|could) (the \w+|(?!it\b|me\b|my\b|i\b|we\b)\w+) (?:to )?look like (an? \w+|\w+s)$/i,
    'turn $1 into $2',
  ],
  [/\bspeed ((?:(?:the|my) )?\w+) up\b/i, 'make $1 faster'],
  // "my factory is called Zoes Toys": that is the game.
  [
    /^(?:(?:(?:can|could) (?:i|we|you) |i want to )?(?:call|name) (?:my|the) (?:factory|company|shop|store|farm|kitchen|restaurant|plaza|island)|(?:my|the) (?:factory|company|shop|store|farm|kitchen|restaurant|plaza|island) (?:is|should be) (?:called|named)) (?=\w)/i,
    'call the game ',
  ],
  // "no not a boat, i want a car"
  [/^no,? not an? \w+,? (?=(?:i want|make|give|it should)\b)/i, ''],
  // "it should be a cat, not a dog"
  [
    /^(?:no,? )?(?:it|he|she) should be (an? \w+),? (?:and )?not an? (\w+)$/i,
    'turn the $2 into $1',
  ],
  [/^there is an? \w+ (?:that )?i can['’]?t (?:get|reach)\b.*/i, 'make me jump higher'],
  [
    /^(?:(?:i want to|can (?:i|we)|let (?:me|us)) )?(?:start|begin) with (?:more|lots of|a lot of) (money|coins|gold)\b.*/i,
    'give me 500 $1',
  ],
  // But of "make the sky like sunset and the car blue" the car is left.
  [
    /^(?:can|make|could|i want) .*\bsun(?:set|rise)\b(?:(?! and (?:the|my) ).)*/i,
    'make the sky orange',
  ],
];
const HOW_IT_IS =
  /^(?:(?:no|ok|but|an?|little|bit|even|much|way|really|very|super) )*(\w+)(?: one)?$/;
