import type { Engine } from '../follows';
import type { Settings } from '../settings';
import { isHero } from '../wish/crowds';
import { nounIn } from '../words/noun';
import { said } from '../words/wordings';
import { askedAbout } from './about-somebody';
import { type Answer, answerIn, answers, STORY } from './answers';
import { keysOf } from './keys';
import { goalOf, those } from './talk';
import {
  aboutDanger,
  dangersOf,
  howToWin,
  lengthOf,
  whatIsCounted,
  whenAllIsDone,
  whereItEnds,
  whyOneLoses,
} from './this-game';
import { tellOf, whereIs } from './who-is-there';
import { FOES_WAIT, howTheyWait, howToGet } from './why';

// What happens while one plays, and a child tells or asks about: how it goes there, and what helps.

/** "the bees should sit still", "i want a door that opens", and "so slippery, i love it" */
const NO_TROUBLE = said(
  '^if .*(game over|lose|over)|(play|go|race) (until|till|to)|first to|love|like|fun|^(count|show)|want(?! (it|that|this|them)$)|should[nt]|shall|must|(?<!do )(i|we|he|she|it|they|you) (have to|needs?)|lets?(?! go)|make|add|give|(?<!i )put|turn (it|the|them)|please|more(?! (came|come|coming)\\b)|would|(can|could) (you|we|he|she|it|they|the)',
);

/** How one aims, as nobody presses a key for that. */
const AIMING: Record<Settings['TARGET'], string> = {
  goal: 'Run to the ball, and it stays with you. Run near to the goal before you kick: every kick is as hard as it can be. Try “make the goal bigger”.',
  keeper: 'Run to where the ball comes, and you hold it. Try “make it easier”.',
  hoop: 'Run towards the hoop, and throw when you are near: the ball flies there by itself, and from afar it may miss. Try “make the hoop bigger”.',
  pins: 'The ball rolls straight ahead: first step to the left or right until the pins are before you. Try “make the pins bigger”.',
};

/** "the bad guys just stand there", "the cat doesnt do anything" */
function whyNobodyMoves(game: Settings, engine: Engine, text: string): string {
  const { group, crowd } = askedAbout(game, text);
  if (crowd === 'ITEMS') return howTheyWait(game, engine, text);
  const [, name = ''] = /^(?:but )?(?:the|my) (\w+)/.exec(text) ?? [];
  // "the vacuum does nothing", "my sword does nothing"
  const noun = nounIn(name);
  if (noun && isHero(game, noun) && !/\b(?:me|us)\b/.test(text)) return keysOf(game, engine, text);
  if (!group && noun && !noun.part && !noun.creature) return '';
  const [foe] = crowd === 'ENEMIES' ? [group!] : game.ENEMIES;
  // "nobody comes to eat": customers wait to be served.
  if (!foe && game.ITEMS.some(({ deed }) => deed)) return howToWin(game, engine);
  if (crowd === 'FRIENDS' || !foe) return '';
  const who = those([foe]);
  return `${FOES_WAIT[game.KIND](who)} Try “make ${who} faster” or “more ${foe.plural}”.`;
}

/** What is true of whoever or whatever a complaint speaks of. */
function howItIs(game: Settings, engine: Engine, text: string): string {
  const isOfThings =
    /^(?:collect|maze)$/.test(game.KIND) && askedAbout(game, text).crowd === 'ITEMS';
  const goes = isOfThings ? [howToGet(game, engine, text)] : [goalOf(game), dangersOf(game)];
  return ['This is how it goes here:', ...goes].filter(Boolean).join(' ');
}

/** Where the last ones are that one has to find. */
const whereTheRestIs: Exclude<Answer, string> = (game, engine, text) =>
  /^(?:collect|maze)$/.test(game.KIND) && !/\b(?:hearts?|li[fv]es?|seconds?)\b/.test(text)
    ? whereIs(game, engine, `where are the ${game.ITEMS[0]?.plural}`)
    : '';

/** For whoever tells that somebody is near who hunts him. */
const run: Exclude<Answer, string> = (game, _, text) => {
  const { group = game.ENEMIES[0], crowd } = askedAbout(game, text);
  const isFoe = crowd === 'ENEMIES' || (!crowd && text.startsWith('some'));
  return isFoe && group ? `Run! ${dangersOf(game)} Try “make ${those([group])} slower”.` : '';
};

const WELL_DONE = 'Well done! Press “Next level” for a harder one, or tell me what to change.';

/** What sounds like a wish for nobody, for only one, or for higher jumps, and is none. */
const NO_WISHES = answers({
  // "he is hungry", the squirrel that collects nuts
  '^(he|she|it|(the|my) NAME) is [(still|so|very|always|really) ](hungry|thirsty)$': (
    game,
    _,
    text,
  ) => {
    const { crowd } = askedAbout(game, text);
    const isFed = game.KIND !== 'collect' || game.ITEMS.some(({ deed }) => deed);
    return isFed || crowd === 'FRIENDS' ? '' : `Oh! ${goalOf(game)}`;
  },
  '^(where (is|are)|i cant see) (the|my) (points?|score)$': whatIsCounted,
  // "i shot all of them but more came"
  '^(i|we) .*\\b(but|and) [then ](more|others|new ones) [(just|still|keep|kept) ](came|come|coming)\\b.*':
    (game) =>
      game.KIND === 'shoot'
        ? `With each wave more come, until all are beaten. ${lengthOf(game)}`
        : '',
  // "they got a goal"
  '^(he|she|they|(the|an?) NAME) [(just|always) ](got|scored|made|shot) (an?|another|one|NUMBER) goals?\\b.*':
    (game) => (game.KIND === 'ball' ? `Oh no! ${whyOneLoses(game)}` : ''),
  // "i keep shooting but nothing comes out"
  '^(i|we) .*\\b(shoot|fire|throw|spray|squirt|press)\\w* .*\\bnothing (comes|came)\\b.*': (
    game,
    engine,
  ) => (game.WEAPON.does ? keysOf(game, engine, 'shoot') : ''),
  // "one cow doesnt want it", where one feeds them
  '^(one|an?|the|this) NAME (doesnt|didnt) (want|take|like|eat) (it|that|this|them|anything)$': (
    game,
    _,
    text,
  ) =>
    askedAbout(game, text).crowd === 'ITEMS' && game.ITEMS.some(({ deed }) => deed)
      ? 'Look at the white bubble above: it shows what they need.'
      : '',
  '^(the|my|one|an?) NAME (ate|took|drank|liked|has) (it|them|that)[ all]$|^(i|we) (gave|brought|fed|served|healed) .*\\b(all|every\\w*)\\b(?!.*\\b(but|nothing|still)\\b).*':
    (game, _, text) =>
      askedAbout(game, text).crowd === 'ITEMS' && game.ITEMS.some(({ deed }) => deed)
        ? WELL_DONE
        : '',
  // "a mummy is blocking the way", where there are some
  '^(an?|the|one) NAME (is|sits|stands|keeps) .*\\b(blocking|(in|on) (the|my) way)\\b.*': (
    game,
    _,
    text,
  ) => {
    const { who, crowd } = askedAbout(game, text);
    return crowd === 'ENEMIES' && game.KIND !== 'race'
      ? `Oh no! Wait a moment until the way is free. Try “make ${who} slower” or “remove ${who}”.`
      : '';
  },
  '^can i (be|play) [(the|a) ](goalie|goal ?keeper|keeper)$': ({ KIND, TARGET }) =>
    KIND === 'ball' && TARGET !== 'keeper'
      ? 'In this game you are the one who plays the ball. For another game press ✨ New project, and say there that you are the goalkeeper.'
      : '',
  // "why does nothing happen when i press f"
  '^why .*\\bnothing\\b.* (press|push|click|hit|tap)\\b.*': keysOf,
  // Where that is all there is to do
  '^(no|stop|without) [more |the |all the ](fighting|shooting|killing|violence)[ (anymore|any more|at all)]$':
    ({ KIND, ENEMIES }) =>
      KIND === 'shoot'
        ? `You win here by beating ${those(ENEMIES)}, so it cannot go without. Try “turn it into a maze game”.`
        : '',
  // "the horse isnt there", where there is one
  '^(the|my) NAME (isnt|arent) (there|here)$': (game, engine, text) =>
    askedAbout(game, text).crowd
      ? whereIs(game, engine, text.replace(/^(.+) (?:is|are)nt .*/, 'where is $1'))
      : '',
  // "i made it to the end in my first try", and not "i won every time, its boring"
  '^[(yes|yay|and|so|finally) ][(i|we|he|she|my [NAME ]RELATIVE) [(have|finally|really|both|already) ]](won|(did|made|done|beat) (it|him|them|the NAME))(?!.*\\b(work|but|too|to (fast|quick|soon)|so|easy|easier|easily|boring|hard|harder|more|always|every|even|never|cant|nothing|anything|looking|still|next|what|only|because|dont|if|when|should|want|need|give|look|against (me|us)|for (me|him|her))\\b)[ .*]$':
    WELL_DONE,
  // "my best time is 43 seconds", "i have 24 points thats my record", "i knocked him out 6 times in a row"
  '^(my|our) [new ](record|[high ]score|(best|fastest|highest) \\w+) (is|was) .*NUMBER\\b.*|^(i|we) .*NUMBER\\b.* (that|this|it) (is|was) (my|a|our) [new ][(best|highest|high) ](record|score|time)$|^(i|we) (found|got|caught|collected|scored|shot|ate) NUMBER .* in (an?|NUMBER) (minute|second)s?$|^(i|we) (?!(lost|died|fell|crashed|missed|got)\\b)(\\w+ed|won|beat|hit|shot|caught|made|did)\\b.* (NUMBER times[ (in a row|already)]|in a row)$':
    WELL_DONE,
  '^(i|we) [have ](finished|did|made|won|reached|got|ran|beat)(?!.*\\b(too|easy|boring|short|over)\\b).*\\bin [(only|under) ]NUMBER (second|minute)s?\\b.*':
    WELL_DONE,
  // "i fell in 8 times but now i made it"
  '^(i|we) .*\\b(but|and) [(then|finally|this time) ](i|we) [(have|finally) ](made it|did it|won|got (it|there))$':
    WELL_DONE,
  // "i overtook all of them in the last corner"
  '^(i|we) [(just|finally|even) ](overtook|outran|passed) .*': WELL_DONE,
  // "theres no fuel left but i still havent won"
  '^there (is|are) (no|none)\\b.* left\\b.*\\b(havent|didnt|isnt|still|nothing|what)\\b.*': (
    game,
    engine,
  ) => `${whatIsCounted(game)} Is none missing? ${whenAllIsDone(game, engine, '')}`,
  // "there are 10 stars but i only ever find 9"
  '^there (is|are) NUMBER .*\\bbut (i|we) .*\\b(only|cant|couldnt|dont)\\b.*\\b(find|found|see|got|get|have)\\b.*':
    whereTheRestIs,
  // "its 4 to 4 now, who wins"
  '^it is NUMBER (to|against) NUMBER\\b.*': (game) =>
    game.KIND === 'ball' ? `How exciting! ${lengthOf(game)}` : '',
  // "theres nothing to do after i got all the stars"
  '^there is nothing [left ]to do[ (now|here)]( (after|when|once|because) .*\\b(all|every\\w*|won|finished)\\b.*)$':
    whenAllIsDone,
  '^there is no (music|sound|song)s?$|^(i|we) (cant|dont) hear [(the|any) ](music|sound|song)s?$':
    ({ MUSIC }) =>
      MUSIC ? 'There are music and sounds in your game. Is your computer loud enough?' : '',
  // "i fell in the water and now im stuck", "i flipped and cant get back up"
  '^(i|we|he|she|it|(the|my) NAME) (?!.*\\b(if|when)\\b).*\\b(fell|flipped|tipped|rolled|drove|ran|swam|crashed|landed|turned|jumped|flew)\\b.*\\b(stuck|cant (get|come|stand|go|move) (out|up|free|back|anymore|away))\\b.*':
    'Oh no! Press ▶ Play once more: then you begin at the start again.',
  // "the horse doesnt want to jump", where one is the horse
  '^(he|she|it|(the|my) NAME) (doesnt|wont|isnt|never|cant) [want[s] to ](jump|move|walk|run|go|drive|fly|swim|turn|dive)(s|ing)?[ (anymore|when i (press|push) .*)]$':
    (game, engine, text) => {
      const [, name = ''] = /^(?:the|my) (\w+)/.exec(text) ?? [];
      const noun = nounIn(name);
      return !name || (noun && isHero(game, noun)) ? keysOf(game, engine, text) : '';
    },
  // "im at 1 heart", "i needed 50 seconds": both are told, and not asked for.
  '^[(i|we|he|she) (am|is|was) ][(only|just) ](at|on|down to) (my last|one|NUMBER) (hearts?|li(fe|ves))\\b.*':
    'Careful! You can do it! Try “more hearts”.',
  '^(i|we|he|she|it) (needed|took) [(me|us|him|her) ][(only|just) ]NUMBER (seconds?|minutes?|tries)$':
    'Well done! Press “Next level” for a harder one, or tell me what to change.',
  // "one turtle is already dead"
  '^(NUMBER|some|an?) [NAME ]NAME (is|are|was|were) [(already|still|now|all) ](dead|gone|hurt|sick|asleep|sad|alone)\\b.*':
    'Oh no! Try “make me faster” or “make it easier”.',
  // "gooooal"
  '^goal$': ({ KIND }) => (KIND === 'ball' ? 'Goal! Well done! What shall we add next?' : ''),
  // "my sword doesnt work"
  '^(the|my|his|her) .*\\b(doesnt|isnt|wont|nothing|broken)\\b.*|^why (does|is|doesnt|isnt|wont) (the|my) .*\\bwork(ing)?$|^i cant use (the|my) .*':
    (game, engine, text) =>
      game.WEAPON.held && text.includes(game.WEAPON.held) ? keysOf(game, engine, 'shoot') : '',
  '^(i|we) .*\\b(all|every\\w*)\\b.*\\bbut (one|NUMBER)\\b.*': whereTheRestIs,
  '^i cant (get|reach|catch|take) the (ball|puck)$': ({ KIND, TARGET }) =>
    KIND === 'ball' ? AIMING[TARGET] : '',
  // "the shark still bites me", where it is a friend
  '^(the|my) NAME [(is|are) ]still (bit|hurt|attack|chas|push|kill|eat|hunt|sting|catch)(e|es|s|ing)? me$':
    (game, _, text) => {
      const { group, crowd } = askedAbout(game, text);
      const verb =
        group?.count === 1 ? 'goes along with you and hurts' : 'go along with you and hurt';
      return crowd === 'FRIENDS' ? `No fear: ${those([group!])} ${verb} nobody.` : '';
    },
  // "ouch the bees", "there is a wolf behind me", "something is chasing me"
  '^(ouch|ow|a+h+|oh no|eek|help|argh) (the|an?) NAME[ again]$|^(there (is|are) .*|(something|somebody|someone) is) (behind|after|next to|near|in front of|[(who|that) (is|are) ](chas|follow|attack)ing) me\\b.*':
    run,
  // "a zombie jumped at me", "there was a ghost behind the corner": no other one is to come. "a big red cat" is.
  '^(?!.*\\b(who|that)\\b)[(eek|help|argh|suddenly|then|and) ]((there (was|were)|i saw) (an?|NUMBER) [NAME ]NAME|(an?|another) [NAME ]NAME (came|ran|stood|sat|hid|ate|bit|hit|took|broke|caught|sprang|flew|fell|went|swam|crept|stole|was|(?!(needed|red|called|named|\\w*(headed|eyed|striped|bearded|spotted|winged|horned|haired|legged))\\b)\\w+ed)\\b(?! \\w+$))(?!.*\\b(too|if|than|where|why|what|how)\\b).*':
    (game, engine, text) => run(game, engine, text) || STORY,
  // "the pig is still hungry", where one feeds it
  '^(he|she|it|they|(the|my) NAME) (is|are|looks?) [(still|so|very|always|really|all) ](hungry|thirsty|dirty|sick|ill|sad|cold)[ again]$':
    (game, engine, text) =>
      game.ITEMS.some(({ deed }) => deed) && askedAbout(game, text).crowd === 'ITEMS'
        ? howToWin(game, engine)
        : '',
  // "the zombies dont hurt me" asks for no nicer ones.
  '^[but ](they|he|she|(the|these|those) NAME) (dont|doesnt|never|arent|isnt) [(even|ever|really) ](hurt|bit|catch|kill|sting|scar)(e|es|s|ing)? me$':
    whyNobodyMoves,
  // "nobody attacks me", and not "my sister says bears dont eat penguins"
  '^(?!(i|we|it|dont|never|when|if|so|how|what|who|which|where)\\b|.*\\b(press|push|click|says?|said|thinks?)).*\\b(only (stand|sit|lie|wait|stay)s?|(stand|sit|sleep)s? (around|there|still|all the time)|(is|are) [(only|just|all) ](standing|sitting|waiting|sleeping)[ (there|around|still)]$|(dont|doesnt|never|wont|arent|isnt|nobody|no one) [(is|even|ever|really|of them) ](mov|attack|chas|follow|fight|hunt|eat|do|com)(e|es|ing|s)?|does? nothing|ignores? me|(dont|doesnt|never) (hit|touch) me)\\b.*':
    whyNobodyMoves,
});

const HAPPENS = answers({
  // "what happens if i get 100 coins", where there are 15
  '^what happens (when|if|after) (i|we) (get|have|find|collect|catch|reach|score|make|earn|eat|found|got) [more than ](NUMBER|points?)\\b(?! (hearts?|lives|seconds|minutes)).*':
    (game) =>
      game.KIND === 'ball' || !game.ITEMS[0]
        ? lengthOf(game)
        : tellOf(game, game.ITEMS.slice(0, 1)),
  '^what (if|happens (if|when)) ((i|we|he|she) (drop|miss|dont catch)|(it|they|one|(an?|the) NAME) (hit|fall|land|touch)(s|es)? .*(ground|floor|down))\\b.*':
    ({ ITEMS }) => (ITEMS.some((each) => each.falls) ? 'Nothing bad: it falls once more.' : ''),
  '^how (do|can) (i|we) (overtake|pass|catch up|(get|be|become) (faster|first|ahead))\\b.*': ({
    KIND,
  }) =>
    KIND === 'race'
      ? 'What lies on the road makes you faster for a moment. Try “make me faster”.'
      : '',
  // "what happens when i find her"
  '^what happens (when|if|after) (i|we|he|she|(the|my) NAME) (find|get|have|catch|reach|save|rescue)(s|es)? (him|her|it|(the|my) NAME)$':
    (game, engine) =>
      game.ITEMS.length === 1 && game.ITEMS[0]!.count === 1 ? whenAllIsDone(game, engine, '') : '',
  '^what happens (when|if) (the|my) (ball|puck) .*\\b(out|away|over|off|lost|gone)\\b.*': ({
    KIND,
  }) => (KIND === 'ball' ? 'It comes back by itself.' : ''),
  '^what do (i|we) win\\b.*': whenAllIsDone,
  '^what do (i|we) get (when|if|for)\\b(?!.*\\b(all|every\\w*|win)\\b).*': (game) =>
    `${whatIsCounted(game)} ${goalOf(game)}`,
  '^why did (they|(the|those) [other ]NAME) (get|score|win|shoot)\\b.*': (game) =>
    game.KIND === 'ball' ? whyOneLoses(game) : '',
  '^how (do|can) (i|we) (know|see) (how many|how much|if|whether|when)\\b(?!.*\\b(close|near|far|warm|cold)\\b).*|^where (do|does|did) .* go (when|after|if|once)\\b.*':
    whatIsCounted,
  // "how do i cook"
  '^how (do|can) (i|we) (cook|make|serve|wash|spray|heal|feed|water|bake|sell|deliver|clean|help|repair|fix)\\b(?! (me|it|the game)\\b).*|^how long does it take\\b.*':
    (game, engine, text) => {
      // A firefighter can squirt water, too.
      const isShot = game.WEAPON.does.split(' ').some((word) => text.endsWith(` ${word}`));
      return !isShot && game.ITEMS.some(({ deed }) => deed) ? howToWin(game, engine) : '';
    },
  '^(are|is) (all|every\\w*)\\b .*': whatIsCounted,
  // "how do i know which one is hungry", "who is next"
  '^(who|which NAME|what) (do|should|must|can) (i|we) .*\\bnext$|.*\\b(who|which NAME) (is|are|needs?|wants?) ((still|the|most|to be) )*(next[ one]|waiting|hungry|left|missing|sick|thirsty|dirty|help|food|washed|fed|healed)$':
    (game) =>
      game.ITEMS.some(({ deed }) => deed)
        ? 'Whoever still waits for you has a white bubble above.'
        : '',
  '^(did|have) (i|we) .*\\b(all|every\\w*|any|one)$': whatIsCounted,
  '^(i|we) ([have ](only|just) [have ](found|got|have|caught|collected)|[have ](found|got|caught|collected) only) (one|NUMBER)[ NAME]$|(one|NUMBER) [NAME ](is |are )?[still ](left|missing)|^(an?|one|NUMBER) NAME (is|are) still .*|the last (one|NAME)':
    whereTheRestIs,
  // "i put out all of them and nothing happened"
  '^((i|we|he|she) (.*\\b(all|every\\w*)|[have ](found|got|collected) (the|my) \\w+)|there (is|are) (no|none)\\b.* (left|more))\\b.*\\b(nothing|but|and it|didnt|doesnt|isnt|still|now what|what (now|next|(do|should|can) i))\\b.*':
    (game, engine) =>
      /^(?:collect|maze)$/.test(game.KIND)
        ? `${whatIsCounted(game)} Is none missing? ${whenAllIsDone(game, engine, '')}`
        : `This is how one wins here: ${goalOf(game)}`,
  '^(the|those|these) NAME (hurt|burn|bite|sting)s?$|^why .*\\b(hurt|burn|kill|bit|touch|hit|eat|sting|catch|attack)\\w* me\\b.*':
    whyOneLoses,
  // "the customers are so impatient"
  '^(he|she|they|(the|my|all the) NAME) .*\\b(impatient|in a hurry|(dont|doesnt|wont|cant) wait|should wait|leaves?|left|(runs?|walks?|goe?s?) away|queue|in line)\\b.*|^there is [always ]an? [NAME ](queue|line)\\b.*':
    ({ ITEMS }) =>
      ITEMS.some(({ deed, shape }) => deed && shape === 'friend')
        ? 'Take your time! All of them wait until you come, and nobody goes away.'
        : '',
  // "the horse runs away when i come near"
  '^(?!an? |why (dont|doesnt|wont)\\b|.*\\b(too|so)\\b).* (runs?|jumps?|fl(y|ies)|swims?|hops?|goe?s?) away\\b.*':
    (game, engine, text) =>
      askedAbout(game, text).crowd === 'ITEMS'
        ? `${howToGet(game, engine, text)} Be quicker: try “make me faster”.`
        : '',
  '(door|gate|exit)s? .*\\b(open|unlock|closed|locked|shut|work)\\w*|(open|unlock) the (door|gate|exit)':
    (game, engine) =>
      game.KIND === 'maze' ? whereItEnds(game, engine) : `No door opens here. ${goalOf(game)}`,
  '^what happens (when|if|after) .*\\b(all|every\\w*)\\b.*': whenAllIsDone,
  '^can (i|we) (eat|get|take|catch|collect|touch|pick up) (it|them|(the|these) NAME)$': (
    game,
    engine,
    text,
  ) =>
    /^(?:collect|maze|jump)$/.test(game.KIND) && askedAbout(game, text).crowd !== 'ENEMIES'
      ? howToGet(game, engine, text)
      : '',
  '^what happens (when|if) i (touch|get|catch|take|hit|find|eat|reach) .*': (game, engine, text) =>
    askedAbout(game, text).crowd === 'ITEMS' ? howToGet(game, engine, text) : '',
  '^i (have|got|found) NUMBER .*\\b(now|next)$': howToWin,
  // "i drive into them and nothing happens"
  '^[(when|if|every time) ](i|we|he|she) (?!.*\\b(forever|press|click|typ|writ|wrote|add|build)).*\\bnothing happen\\w*':
    howItIs,
  // "how do i save the cats"
  '^how (do|can) (i|we) .*': (game, engine, text) =>
    game.KIND !== 'ball' &&
    (askedAbout(game, text).crowd === 'ITEMS' ||
      // "how do i dig", where one digs up treasure
      game.ITEMS.some(({ verb }) => verb && text.split(' ').includes(verb.split(' ')[0]!)))
      ? howToGet(game, engine, text)
      : '',
  // "i touched the honey and it disappeared"
  '.* (disappear[(s|ed)]|vanish(es|ed)|(is|are|was|were) gone)': (game, engine, text) =>
    askedAbout(game, text).crowd === 'ITEMS'
      ? `That is right! ${howToGet(game, engine, text)} ${whatIsCounted(game)}`
      : '',
  // "why does it stop when i touch the fence", where one jumps over them
  '^why (does|do|did) (it|i|we|he|she|(the|my) NAME) (stop|fall|stumble|slow down|go back)\\b.*': (
    game,
    _,
    text,
  ) =>
    game.DANGER.shape && text.includes(game.DANGER.name.replace(/s$/, '')) ? aboutDanger(game) : '',
  '^why (?!.*\\b(keep|always)).* fall\\w*( down)?$': (game, engine) => {
    if (game.KIND === 'jump') return dangersOf(game);
    // "why is she falling", where she can fly
    const keys = keysOf(game, engine, 'fly higher');
    return /\bto fly\b/.test(keys) ? keys : '';
  },
  '^when (do|does|is|will|are) .*\\bwaves?\\b.*': ({ KIND }) =>
    KIND === 'shoot' ? 'The next wave comes when all of this one are beaten.' : '',
  // "how do i steer" asks for the keys.
  '^(?!(how|can|could)\\b).*\\b(flip\\w*|(tip|fall|roll|turn)s? over|slid\\w*|slip\\w*|skid\\w*|drift\\w*|spin\\w*|steer\\w*|turns? TOO \\w+|off the (road|track)|corners?|curves?|crash(ed|es|ing)?|(bump|driv|run)\\w* into (?!them|him|her)\\w+|stuck|(on|over) the grass|brakes?|backwards|turn(ed)? around|spun)\\b.*|^why .* fall':
    ({ KIND, HERO }) => {
      if (KIND !== 'race' && !HERO.ride) return '';
      const road = KIND === 'race' ? ' and stay on the road, as the grass makes you slow' : '';
      return `Steer with short presses${road}. It is easier when you are slower: try “make me slower”.`;
    },
  '^where (do|should|must) i [have to ]stand\\b.*|(?<!\\b(is|are) )miss\\w*|aim\\w*|(shoot|throw|kick|roll)\\w* .*(hard|high|far|strong|fast|straight|better)\\w*|^(?!(how|what|which|where|who|can|yes|yay|my NAME (is|was|has|plays?|can|loves?))\\b)(?!.*\\b(won|scored|first|made|got|hurray|hooray)\\b).*\\b(ball|puck|goals?|points?|baskets?|hoops?|pins?|(in|off)$).*':
    ({ KIND, TARGET }) => (KIND === 'ball' ? AIMING[TARGET] : ''),
  'how (many|often) (?!\\w+ do (i|we) (have|need) to (shoot|hit)$).*\\b(hit|shoot|shots?|hits)\\b.*|^how (many|much) (hearts|lives|health|life) (do|does) (?!(i|we)\\b).*':
    ({ WEAPON }) =>
      WEAPON.does
        ? 'A few hits are enough, and whoever is big needs more. Try “make the weapon bigger”: then it is stronger, too.'
        : '',
  // "the water doesnt go far enough"
  '^(?!they\\b|.* me\\b).*(dont|doesnt|cant|never|wont|didnt) .*(reach|hit|far)\\b.*|^why (doesnt|dont|wont|cant) .*\\b(hurt|hit|kill|beat) (him|her|it|them|the NAME)$|(fly|flies|goe?s?) (over|past|through) (them|him|her|it)|how .*\\baim\\w*.*|how .*\\b(shoot|throw|spray|squirt|spit|hit) .*(hard|far|fast|strong|better)\\w*':
    ({ WEAPON }) =>
      WEAPON.does
        ? `Go nearer: ${WEAPON.reach ? 'you hit all who are close to you' : 'you aim by yourself at whoever is nearest'}. Try “make the weapon bigger” or “make the weapon faster”.`
        : '',
  '(runs?|ran|running) out( of (?!time|hearts|lives|ammo|bullets|arrows)\\w+|[ right]$)|needs? [to ](air|breathe?|eat|food|drink|fuel|gas|petrol|sleep)|^(do|does|will|am|is|are) .*(hungry|thirsty|tired)':
    (game, engine) =>
      game.ITEMS.some(({ deed }) => deed?.way === 'brings')
        ? howToWin(game, engine)
        : `Nothing runs out here, and nobody needs air, food or fuel. ${dangersOf(game)}`,
});

/** What is known of that in the open game, before anybody looks for a wish in it. */
export function noWish(game: Settings, engine: Engine, words: string): string {
  const text = words.replace(/(?<=\w) can you (?:beat|do) (?:that|it|me|better)$/, '');
  return (!NO_TROUBLE.test(text) && answerIn(NO_WISHES, text, game, engine)) || '';
}

/** The same where no wish was found. */
export function whatHappens(game: Settings, engine: Engine, words: string): string {
  // "i found it but nothing happened, what should i do now"
  const text = words.replace(/(?<=\w) (?:what|how) (?:should|can|do|must) (?:i|we)\b.*$/, '');
  return (!NO_TROUBLE.test(text) && answerIn(HAPPENS, text, game, engine)) || '';
}

/** "the trolls come from behind", "it never works when i jump", and not "the troll is green" */
const TELLS = said(
  '^[(but|and|so) ](i|we|he|she|it|they|there|nobody|everyone|(the|my|all the) [NAME ]NAME|when i) .*\\b(dont|doesnt|didnt|cant|wont|isnt|arent|never|always|keeps?|only|when|me|nothing|through|behind|all the time|\\w+[^e]ed|got|ran|lost|fell|went|took|had|came|was|were|flew)\\b.*',
);

const COMPLAINS =
  /\b(?:only|nothing|nobody|never|always|keeps?|not|too|so (?!close)|when|all the time|(?!want)\w+nt)\b/;
const HURT_ME = /\b(?:\w+ed|got|bit|hit|ate|stung|caught|stole|took) (?:me|us|him|her|my \w+)\b/;

/** What can be said to any complaint of how it goes. */
export function howItGoes(game: Settings, engine: Engine, text: string): string {
  if (NO_TROUBLE.test(text) || !TELLS.test(text)) return '';
  const { who, crowd } = askedAbout(game, text);
  // "the wolf scared me"
  if (crowd === 'ENEMIES' && HURT_ME.test(text))
    return `Oh no! Try “make ${who} slower”, “make it easier” or “remove ${who}”.`;
  // "she lost them" complains of nothing.
  if (!COMPLAINS.test(text)) return STORY;
  const help = crowd === 'ENEMIES' ? `make ${who} slower` : 'make me faster';
  return `${howItIs(game, engine, text)} Try “${help}” or “make it easier”.`;
}
