/*
 * Turns a wish in plain words into a changed main script and a sentence that tells the player what
 * changed. The wish goes through plain and is then held against the patterns in WAYS from top to
 * bottom. The first way that finds something to change in this game wins, while one that returns
 * null leaves the wish to the patterns below it. The ways look up options and pieces in the main
 * script, then set values with withOption, add script lines behind a piece with linesFor, or
 * replace text directly. They keep no state between wishes: what an earlier wish did stands in
 * main and is read from there.
 */
import { ideaIn } from '../wish/first/idea';
import { item } from '../words/items';
import { nounIn } from '../words/noun';
import { plain } from '../words/plain';
import { said } from '../words/wordings';
import { PURSE } from './newcomers';
import { optionsOf, type Scripts, setOption, type Tuned } from './options';
import { linesFor, piecesIn, withOption } from './pieces';
import { machinesMake } from './ready-games';

// What one asks for where there is something to buy and to save up for, and nowhere else.

const PAUSES = said(
  '(time|pause|break|rest|gap|wait)\\b.* (between|before|until|after) [the |each |every |a ][next |new ](wave|round)s?',
);
const LUCK = said(
  '(rare|epic|legendary|golden)\\b.* (more|often|common|easier|easy|chance)',
  '(all|only) .*(rare|epic|legendary)',
  '(never|always|only) (get|hatch)\\b.* (common|rare|epic|legendary|good|bad|same)',
  '(opened|hatched|got) \\d+ .*(nothing|only)',
  '(more|better|good) (luck|rare|epic|legendary|chance)|lucky|luckier',
  '(i want|give me|can i have) [an? ](better|cooler|rarer|nicer|stronger) (one|pet|animal)',
);
/**
 * Each pattern is tied to the start of the text, because a match throws progress away: "the waves
 * start over" is no wish to lose one's money.
 */
const OVER = said(
  '^((can|could|may|i want to|let|please|me|you|i|we) )*(start|begin)[ it| the game| all][ (over|again|anew|new|from (zero|scratch|the (start|beginning)|0|1))][ again] with (no|nothing|zero|0)\\b.*$',
  '^((can|could|may|i want to|let|please|me|you|i|we) )*(start|begin)[ it| the game| all] (over|again|anew|new|from (zero|scratch|the (start|beginning)|0|1))[ again]$',
  '^(delete|remove) everything and (start|begin) [all ](over|again|anew|new)$',
  '^(reset|restart) (it|everything|all|the game|my .*)$',
);
/** "the enemies get through all the time", "i cant catch anyone" */
const TOO_HARD = said(
  '^i am always it\\b',
  '(gets?|comes?|goes|go|walks?|slips?|runs?) (through|past)|(reach|get to|got to|hit|destroy|break|steal)(es|s)? (my|the) (crystal|base)',
  '(behind|after|chasing|following) (me|us) (all the time|always|everywhere)',
  '(finds?|found|sees?|catch(es)?|caught) (me|us) (always|every time|all the time|right away|too|so|at once|TOO )',
  '(all|every(body|one)) .*(behind|after|chasing|following) (me|us)',
  '(he|she|they|the NAME) (always (wins?|(beat|find|see|catch|get)(s|es)? (me|us))|keeps? winning)',
  '(cant|never|dont|couldnt) (catch|get|tag|freeze|reach) (anyone|anybody|them|him|her|any[ of them]|someone|the others)',
);
const HITS_HARDER = said(
  '(better|bigger|stronger|new|another|good|super) (sword|weapon|gun)|(sword|weapon|gun) [(is|should be) ][TOO |so |really ](weak|better|stronger|rubbish|useless|bad)',
  '(make me|i want to be|can i be) [\\w+ ](strong|stronger|powerful|super strong)',
  '(more|do|deal) damage|(hit|fight) (harder|better)|one hit',
  '(zombies?|monsters?|enem(y|ies)|they|he|who|that) [just ](dont|doesnt|wont|never) dies?|cant (kill|beat) (them|the NAME)',
);
/**
 * "far" counts unless "away" follows it, but "from far away" counts again.
 */
const TOWERS_REACH = said(
  '(shoot|reach|hit)(s|es|ing)?[ [the ]\\w+] (further|farther|far(?! away)|from far[ away])',
  '(more|bigger|longer|larger|better) (range|reach)|(range|reach) [is |should be ][TOO ](short|small|bigger|longer|little)',
);
/**
 * "they" may be towers or somebody else. That does no harm, since a game without the tower option
 * gets null and the wish goes on to HITS_HARDER.
 */
const TOWERS_HIT = said(
  '(towers?|blasters?|cannons?|they) .*(stronger|(hit|shoot) harder|more (damage|power|powerful))|(strong|stronger|(more |super )?powerful|better) (towers?|cannons?|blasters?)|towers? [(is|are) ][TOO |so |really ](weak|bad|useless|rubbish)',
);
/**
 * Takes wishes for higher prices as well, such as "more expensive"; cheaper tells the two
 * directions apart.
 */
const CHEAPER = said(
  'costs? \\d+ .*(never|cant|too|so)\\b|(prices?|costs?) .*(steep|high)|cheap(er)?|for free|(be|everything) free|(less|more) expensive|costs? (less|fewer|more|too much|so much|TOO much|\\d+ .*a lot)|TOO expensive|expensive|cant afford|costs? [only ]half|half [the ]price',
);
/**
 * After "drop" or "produce", a "more" or "faster" must end the wish. Otherwise a product may
 * follow, as in "drop more diamonds", and that is left to PRODUCES further down.
 */
const RICHER = said(
  '(forever|slow(ly)?|(too|so) long|ages|hard) .*(money|coins?|cash|rich)|(money|coins?|cash) .*(slow(ly|er)?|forever|faster|quick(er|ly)?)|(be(come)?|get|make me) (rich|a (millionaire|billionaire))|(earn|get|make) (more|much|many) (money|coins|cash)|easier to (earn|get|make) (money|coins|cash)',
  '(get|earn|make) \\d+[ (money|coins|cash)] (every|each|per|a) (second|minute)',
  '(little|few|enough|double|twice the|triple) (money|coins|cash|gold)',
  '(drops?|droop|makes?|comes? out|produces?) (more|faster|quicker)$|more \\w+ (coming|to come) out|(nothing|not much|hardly anything) comes? out',
  '^[\\w+ ]have no (money|coins|cash|gold)\\b|(runs?|ran|am|are|is) out of (money|coins|cash|gold)|(i|we) got no (money|coins|cash|gold)',
  '(takes?|taking) (TOO long|forever|ages)',
  '(more|\\d+) (money|coins|cash) .*(every|each|per|a) (second|minute|time)|(have to|always|so long|boring) wait(ing)?|wait(ing)? (so|TOO) (long|much)',
);
/** A list of things with their prices. */
const PRICED = /^@export var (\w+): Array = \[\n\t\{.*"price"/m;

const OTHER_MUSIC = said(
  '(change|other|different|another|new|happier|funnier|better) (the |my )?(music|song|sound|tune)',
  '(music|song|tune) .*(more \\w+|happier|faster|funnier|better|like)',
  '(music|song) makes? (me|us|him|her) \\w+',
  'music (is|gets) .*(boring|annoying|bad|ugly|old|stupid|scary|creepy|sad|weird)',
);
/**
 * Tied to both ends, so that only filler words may stand around "music". A complaint about the
 * music that is there does not match.
 */
const MUSIC = said(
  '^((add|play|put|turn on|i want|can we have|with|some|the|more) )*music( on| back)?$',
);
/**
 * The order matters: the first that differs from the present song is taken, so "happy" gives
 * "chill" and anything else gives "happy".
 */
const SONGS = ['happy', 'chill'];

const BOOSTS = said(
  '(more|another|add|put|lots of|many|some) .*(boosts?|boosters?|turbos?|speed[- ]?(pads?|boosts?)|arrows?)\\b',
  '(things|stuff|pads|something) .*\\bmakes? (you|me|us|the car) (go )?(fast|faster|quick|quicker)',
);

/**
 * After "to" it is no wish for a new map: "i want to get to another level" speaks of playing on.
 */
const OTHER_MAP = said(
  '(?<!\\bto )(another|new|different|change[ the| my]) (track|map|level|course|world|place|island|road|parkour)',
  '(always|it is|its) the same (track|map|level|course|world|place|island|road)',
  '(more|some) (turns|curves|corners|bends)|(longer|bigger) (track|road)|(track|road) with .*(turns|curves)|track [(should|to) ][be ](longer|bigger)',
);
/**
 * Very loose, since a lone "drop" or "ore" is enough. It therefore comes last in WAYS, and
 * otherProduct checks more strictly whether a product is named at all.
 */
const PRODUCES = said(
  'sell|sells|produce|produces|drop|drops|ore|factory',
  '(machines?|droppers?|it|they) [(should|can|could) ]makes?|comes? out',
  'an? NAME[ NAME] (one|tycoon|shop|store)',
  '^(i want to|can (i|we)|let me) make NAME$',
);
const STEERS = said(
  '^i [(keep|always|just) ](crash|bump)(es|ing)?\\b.*$',
  '(fly|fall|slide|spin|drive|go)(s|es|ing)? (off|out)\\b.* (corners?|curves?|bends?|turns?)',
  'slid(es|ing)|slippery|steer(ing|s)?|handling|(drives?|feels?|is) like [on |an? ]ice',
  '(hard|cant|impossible)( to)? (drive|control|turn)',
  '^(it|he|[the |my ]car) (wont|cant|(doe?s|did)nt) turn[ (prop\\w+|right|well|enough)]$',
  '(turns?|corners?|curves?|bends?) [is |are ][TOO ](slow|bad|faster|hard|sharp|tight)(ly)?',
);
const COUNTS = said(
  '(more|longer|enough)( time)? to hide',
  'count(s|ing)? .*(\\d+|long(er)?|slow(ly|er)?|more)',
);
const ITSELF = said(
  'auto|automatic|automatically|by (itself|themselves|its self)|on (its|their) own',
);

/**
 * Gets the text as plain left it. Null means that this game has nothing to change here, and it
 * must come back before anything is promised, because the later ways are tried then.
 */
type Way = (main: string, scripts: Scripts, text: string) => Tuned | null;

/**
 * The order decides where patterns overlap. "they do more damage" fits both TOWERS_HIT and
 * HITS_HARDER: with towers in the game they get stronger, without them the sword does. The list is
 * built while the module loads, so the ways have to stay hoisted function declarations; a const
 * arrow function further down would not be ready yet. For the same reason towers may not read
 * later constants before the way it returns is called.
 */
const WAYS: [said: RegExp, way: Way][] = [
  [OTHER_MUSIC, otherMusic],
  [MUSIC, music],
  [PAUSES, pause],
  [LUCK, luckier],
  [COUNTS, count],
  [TOO_HARD, easier],
  [TOWERS_REACH, towers('reach', 'shoot further')],
  [TOWERS_HIT, towers('power', 'hit harder')],
  [HITS_HARDER, hitHarder],
  [OVER, startOver],
  [ITSELF, automatic],
  [STEERS, steer],
  [BOOSTS, moreBoosts],
  [OTHER_MAP, otherMap],
  [CHEAPER, cheaper],
  [RICHER, richer],
  [PRODUCES, otherProduct],
];

/** Does a wish of that kind; null where the game has nothing for it. */
export function ownWay(main: string, scripts: Scripts, wish: string): Tuned | null {
  // The patterns and the ways see the same text. Once a way has given a result, the ?? below keeps
  // the rest from being tested or run.
  const text = plain(wish);
  return WAYS.reduce<Tuned | null>(
    (done, [said, way]) => done ?? (said.test(text) ? way(main, scripts, text) : null),
    null,
  );
}

function otherMusic(main: string): Tuned | null {
  // The pattern wants at least one word character between the quotes, so set is undefined where no
  // song is named, and the wish is passed on.
  const [set, name] = /\.music = "(\w+)"/.exec(main) ?? [];
  const other = SONGS.find((song) => song !== name);
  return set
    ? { main: main.replace(set, `.music = "${other}"`), said: 'There is other music now.' }
    : null;
}

/** "more time between the waves" */
function pause(main: string, scripts: Scripts, text: string): Tuned | null {
  const option = optionsOf(main, scripts).find(({ name }) => name === 'wave_pause');
  if (!option) return null;
  // "too long" and "too much" complain about the pause, so they ask for less of it. A pause of 8
  // becomes 4 then, and 16 for any other wish.
  const isLess = /\b(?:less|no|short\w*|too (?:long|much))\b/.test(text);
  return {
    main: withOption(
      main,
      option.piece,
      option.name,
      String(Number(option.value) * (isLess ? 0.5 : 2)),
    ),
    said: `There is ${isLess ? 'less' : 'more'} time between the waves now.`,
  };
}

/** "can he count to 20 first", where one hides until then */
function count(main: string, scripts: Scripts, text: string): Tuned | null {
  const option = optionsOf(main, scripts).find(({ name }) => name === 'count_time');
  if (!option) return null;
  // The first number in the wish counts; without one the present time is doubled.
  const asked = Number(/\d+/.exec(text)?.[0] ?? Number(option.value) * 2);
  // Kept between 1 and the most that the option allows. The answer names this value and not the
  // one asked for, so "count to 0" is answered with 1.
  const seconds = Math.min(option.most, Math.max(1, asked));
  return {
    main: withOption(main, option.piece, option.name, String(seconds)),
    said: `The count goes to ${seconds} now.`,
  };
}

/** "i never get a legendary pet": each egg has a list of how often which comes, the rarest last. */
function luckier(main: string): Tuned | null {
  const game = piecesIn(main).find(({ script }) => script === 'pet_sim');
  // The extra tab puts these lines inside the loop, as linesFor indents all lines alike. They add
  // to the odds when the game runs, and a second wish puts in a second loop: odds[3] is 30 higher
  // then, not 15.
  const lines = ['\tegg.odds[3] += 15', '\tegg.odds[4] += 10'];
  return game
    ? {
        main: linesFor(main, game, [`for egg: Dictionary in ${game.it}.eggs:`, ...lines]),
        said: 'Epic and legendary pets hatch more often now.',
      }
    : null;
}

/** Where somebody is after the player, or after what he guards. */
function easier(main: string, scripts: Scripts): Tuned | null {
  // Only with one of these scripts is there somebody who could be too hard to beat; elsewhere the
  // wish is left to the other ways.
  const isHunted = /res:\/\/(?:hide_seek|tag_game|tower_defense|zombie_spawner)\.gd/.test(main);
  return isHunted
    ? setOption(main, scripts, { act: 'grade', what: null, how: 'easier', strong: false })
    : null;
}

/** "i need a better weapon" */
function hitHarder(main: string, scripts: Scripts, text: string): Tuned | null {
  const option = optionsOf(main, scripts).find(
    ({ piece, name }) => piece.script === 'player_attack' && name === 'damage',
  );
  // "sam needs a better gun", "give him a bigger one"
  const isOfMate = [...main.matchAll(/\.mate_name = "(\w+)"/g)].some(
    ([, name]) => text.includes(name!.toLowerCase()) || /\b(?:he|him|his|she|her)\b/.test(text),
  );
  // With a teammate in the game, his name or a "he" or "her" means that the weapon is not the
  // player's, so his damage stays as it is.
  if (!option || isOfMate) return null;
  // Rounded to a whole number: 1 becomes 2, 2 becomes 3 and 3 becomes 5.
  const value = Math.round(Number(option.value) * 1.5);
  return {
    main: withOption(main, option.piece, option.name, String(value)),
    said: 'Your sword hits harder now.',
  };
}

/** "the towers dont reach them", "make the cannon stronger" */
function towers(what: string, how: string): Way {
  // Makes a way for one tower option, so that reach and power share the same steps. The option's
  // name is put together from what, and how goes into the answer.
  return (main, scripts) => {
    const option = optionsOf(main, scripts).find(({ name }) => name === `tower_${what}`);
    if (!option) return null;
    // toFixed gives text with one decimal, so 6 becomes "7.8" and a whole result still has its
    // decimal point in the script.
    const value = (Number(option.value) * 1.3).toFixed(1);
    return {
      main: withOption(main, option.piece, option.name, value),
      said: `The towers ${how} now.`,
    };
  };
}

/** "the car is hard to steer" */
function steer(main: string, scripts: Scripts): Tuned | null {
  const option = optionsOf(main, scripts).find(({ name }) => name === 'turn_speed');
  if (!option) return null;
  // The limit is applied before the rounding. Repeated wishes raise the value by 1.3 each time
  // until it stays at the most allowed.
  const value = Math.min(option.most, Number(option.value) * 1.3).toFixed(1);
  return {
    main: withOption(main, option.piece, option.name, value),
    said: 'It steers better now.',
  };
}

/** "i want to collect automatically", "the waves should start by themselves" */
function automatic(main: string, scripts: Scripts, text: string): Tuned | null {
  // "the money should come by itself"
  const said = /\b(?:money|coins?|cash)\b/.test(text) ? `${text} collect` : text;
  const option = optionsOf(main, scripts).find(({ name }) => {
    // The word behind "auto_" without a plural s: "auto_waves" gives "wave", which is found in
    // "the waves should start by themselves". Other options give an empty word and are passed over
    // by the check below.
    const [, what = ''] = /^auto_(\w+?)s?$/.exec(name) ?? [];
    return what && said.includes(what);
  });
  return option
    ? {
        main: withOption(main, option.piece, option.name, 'true'),
        said: 'That goes by itself now.',
      }
    : null;
}

/** Round tracks, by their gates. */
const TRACKS = [
  '[Vector3(0, 0, -40), Vector3(40, 0, -40), Vector3(40, 0, 0)]',
  '[Vector3(0, 0, -50), Vector3(-45, 0, -60), Vector3(-60, 0, -25), Vector3(-35, 0, 0)]',
  '[Vector3(0, 0, -60), Vector3(30, 0, -80), Vector3(70, 0, -50), Vector3(60, 0, 0)]',
];
/**
 * The first group keeps the assignment, so that a replacement changes only the list behind it.
 */
const GATES = /(\.gates = )(\[.*\])/;

/** A turbo pad between each two gates, and before the first one. */
function moreBoosts(main: string): Tuned | null {
  const [, , gates = ''] = GATES.exec(main) ?? [];
  // Reads only whole numbers with a height of 0, the form in which TRACKS is written. A gate in
  // another form would be left out.
  const stops = [...gates.matchAll(/Vector3\((-?\d+), 0, (-?\d+)\)/g)].map(([, x, z]) => [
    +x!,
    +z!,
  ]);
  if (stops.length === 0) return null;
  // The start at 0, 0 joins the gates, and the remainder leads from the last gate back to it. The
  // gates 0,-40 then 40,-40 then 40,0 give four pads, at 0,-20 then 20,-40 then 40,-20 then 20,0.
  const between = [[0, 0], ...stops].map(([x = 0, z = 0], i, all) => {
    const [nextX = 0, nextZ = 0] = all[(i + 1) % all.length]!;
    return `Vector3(${(x + nextX) / 2}, 0, ${(z + nextZ) / 2})`;
  });
  return {
    main: main.replace(/(\.boosts = )\[.*\]/, `$1[${between.join(', ')}]`),
    said: `${between.length} pads on the road make you faster for a moment now.`,
  };
}

/** Another track; or dice have laid it all out, and fall another way. */
function otherMap(main: string, scripts: Scripts): Tuned | null {
  const [, , gates] = GATES.exec(main) ?? [];
  // The list is compared as text, so spaces count. One that is not in TRACKS has index -1 and gets
  // the first track; the last track leads back to the first as well.
  const track = gates && TRACKS[(TRACKS.indexOf(gates) + 1) % TRACKS.length]!;
  if (track) {
    // Pads beside the road would help nobody.
    const next = main
      .replace(GATES, (_, start: string) => start + track)
      .replace(/(\.boosts = )\[.*\]/, '$1[Vector3(0, 0, -20)]');
    return { main: next, said: 'You drive on another track now.' };
  }
  // Without gates, the first option with "seed" in its name is raised by one, so 7 becomes 8. A
  // seed of 0 is passed over.
  const seed = optionsOf(main, scripts).find(
    ({ name, value }) => /seed/.test(name) && value !== '0',
  );
  return (
    (seed && {
      main: withOption(main, seed.piece, seed.name, String(Number(seed.value) + 1)),
      said: 'It looks different now.',
    }) ??
    null
  );
}

/** "i want to sell cars", but not "a dog in my factory" */
const MADE = /\b(?:sells?|produces?|makes?|drops?) (\w+)$|\ban? (\w+) (?:factory|shop|store)$/;
/** "it makes fun" */
const NO_PRODUCT =
  /^(?:fun|noise|noises|sounds?|sense|more|less|much|it|them|that|money|coins?|cash|nothing|\w+er|\w+ing)$/;

/**
 * The color for a product of which only the name is known.
 */
const PLAIN_COLOR = 'a9714b';

/** "make the droppers drop diamonds", "a cookie factory" */
function otherProduct(main: string, scripts: Scripts, wish: string): Tuned | null {
  // MADE wants the product at the very end, so "sell cookies now" has to lose its last word first.
  const text = wish.replace(/ (?:instead|now)$/, '');
  // Only one of the two groups can match: the first for "sell cookies", the second for "a cookie
  // factory".
  const [name = ''] = (MADE.exec(text) ?? []).slice(1).filter(Boolean);
  // "sell them for 100 coins"
  if (/\bfor \d+\b/.test(text)) return null;
  // A known item anywhere in the wish goes before a creature, which is looked up only by the name
  // that MADE found.
  const known = ideaIn(text).named.find((noun) => item(noun.word))?.item ?? nounIn(name)?.creature;
  // Of "chocolate" it is enough to know the name.
  const stranger = name && !NO_PRODUCT.test(name) && { name, plural: name, color: PLAIN_COLOR };
  // A known thing brings its own names and color. Null is left where no name was found or
  // NO_PRODUCT rules it out, as in "it makes fun".
  const thing = known ?? (stranger || null);
  // "can my factory be on the moon"
  if (known && new RegExp(`\\b(?:on|in|at) (?:the )?${known.name}\\b`).test(text)) return null;
  // The piece is found by what its script contains, so its own name does not matter.
  const piece = piecesIn(main).find(({ script }) => /"dropper"/.test(scripts.get(script) ?? ''));
  return thing && piece
    ? {
        main: linesFor(main, piece, machinesMake(piece.it, thing)),
        said: `Your machines make ${thing.plural} now.`,
      }
    : null;
}

function music(main: string): Tuned | null {
  return /\.music = "/.test(main)
    ? { main: main.replace('.music = ""', '.music = "happy"'), said: 'There is music now.' }
    : null;
}

/** What is saved under another name stays, so that Undo brings it back. */
function startOver(main: string, scripts: Scripts): Tuned | null {
  const saved = optionsOf(main, scripts).filter(({ name }) => name === 'save_key');
  if (!saved[0]) return null;
  // A key without a number counts as the first: "farm" becomes "farm_2", and that becomes
  // "farm_3". The lazy group leaves the number to the one behind it.
  const [, name = '', times = 1] = /^"(.*?)(?:_(\d+))?"$/.exec(saved[0].value) ?? [];
  const next = `"${name}_${Number(times) + 1}"`;
  // "You begin with 1000000 coins" counts no more.
  const poor = main.replace(PURSE, (_, start: string) => `${start}0`);
  return {
    // What was put in may save under the same name.
    main: saved.reduce((text, option) => withOption(text, option.piece, 'save_key', next), poor),
    said: 'You begin from zero now.',
  };
}

function cheaper(main: string, scripts: Scripts, text: string): Tuned | null {
  const isDearer = /\b(?:more expensive|costs? more|too cheap)\b/.test(text);
  // The option must be the very list that its script declares with prices, not just any option of
  // such a script.
  const list = optionsOf(main, scripts).find(
    ({ piece, name }) => PRICED.exec(scripts.get(piece.script) ?? '')?.[1] === name,
  );
  // Towers are paid with the gold that one begins with.
  if (!list) return isDearer ? null : setOption(main, scripts, moreOf('gold'));
  // The prices change when the game runs, not in the script that declares them. Each wish adds a
  // loop of its own, so two wishes for cheaper things bring 100 down to 25.
  const lines = [
    `for thing: Dictionary in ${list.piece.it}.${list.name}:`,
    `\tthing.price = roundi(thing.price * ${isDearer ? 2 : 0.5})`,
  ];
  const said = `Everything costs ${isDearer ? 'twice' : 'half'} as much now.`;
  return { main: linesFor(main, list.piece, lines), said };
}

/**
 * Only for words that nounIn knows: for others the spread would add nothing, and the wish would
 * have no noun.
 */
const moreOf = (name: string) =>
  ({ act: 'add', what: { ...nounIn(name)!, amount: 'more' }, adds: false }) as const;

/** Machines that work faster, more to dig, or more to begin with. */
function richer(main: string, scripts: Scripts): Tuned | null {
  const machines = {
    act: 'grade',
    what: nounIn('the machines'),
    how: 'faster',
    strong: false,
  } as const;
  // Only the first that the game has an option for is changed, so a game whose machines can be
  // made faster gets no extra gold.
  return [machines, moreOf('piles'), moreOf('gold')].reduce<Tuned | null>(
    (done, ask) => done ?? setOption(main, scripts, ask),
    null,
  );
}
