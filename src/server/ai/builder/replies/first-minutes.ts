import { rulesOf, type Settings } from '../settings';
import { isHero } from '../wish/crowds';
import { isDanger } from '../wish/places';
import { nounIn } from '../words/noun';
import { askedAbout } from './about-somebody';
import { answers } from './answers';
import { keysOf } from './keys';
import { goalOf, those } from './talk';
import {
  aboutDanger,
  dangersOf,
  howToWin,
  lengthOf,
  whatIsCounted,
  whenAllIsDone,
  whenTimeIsOver,
  whereItEnds,
  whereOneGoesOn,
  whyOneLoses,
} from './this-game';
import { tellOf, whereIs, whereOneIs } from './who-is-there';
import { howToGet } from './why';

// What children ask in the first minutes of what they see, and of what it does: each answer is true of the open game
// only, and empty where there is nothing of the kind.

const crosses = ({ DANGER }: Settings) => DANGER.name === 'traffic';

const FROM_STAND = 'All that they want lies on the stand: walk up to it, and you take some along.';
const COUNTS = 'Whatever you find or do counts one, at the top left. There is nothing to buy here.';

const namesDanger = (game: Settings, text: string) =>
  text.split(' ').some((word) => {
    const noun = nounIn(word);
    return noun !== null && isDanger(game, noun);
  });

export const FIRST_MINUTES = answers({
  '^what (is|are|does|do) (the|that|this|those) [COLOR ](clock|timer|time|seconds)\\b.*':
    whenTimeIsOver,
  // "what is the number on the left"
  '^what (is|are|does|do) (the|that|this|those|these) [COLOR ]numbers?\\b.*': whatIsCounted,
  '^(do|does) .*\\bcounts? (more|double|twice|extra)\\b.*': 'No, everything counts one.',
  // "is it much further", "am i nearly there"
  '^(is it|are we|am i) [(still|very|so|much|almost|nearly) ](far|further|farther|long|longer|close|there|near)[ (now|yet|away|to go)]$':
    (game, engine) => whereItEnds(game, engine),
  '^i am [(now|already|nearly|almost) ](on|at|near) the (last|end|finish|top)\\b.*': (
    game,
    engine,
  ) =>
    /^(?:jump|maze|race)$/.test(game.KIND)
      ? `You are nearly there! ${whereItEnds(game, engine)}`
      : '',
  '^what is (under|below|beneath|down) .*': (game) =>
    rulesOf(game) === 'jump' && !crosses(game) ? `Do not fall! ${dangersOf(game)}` : '',
  // "can mummies go through walls"
  '^(can|do|does) [(the|these|my) ]NAME (go|walk|run|come|get|move) through [the ]walls?$': (
    game,
    _,
    text,
  ) =>
    askedAbout(game, text).crowd === 'ENEMIES' && game.KIND === 'maze'
      ? 'No: in the maze nobody goes through walls.'
      : '',
  '^what (if|happens (if|when)) i am (last|second|third|slow|slower|not first)$': whyOneLoses,
  '^why .*\\bslow(er)?\\b.* (sometimes|suddenly|here|there)$': ({ KIND }) =>
    KIND === 'race' ? 'Beside the road you are much slower: stay in the middle.' : '',
  // "why does the dragon not die"
  '^why (does|do|wont|doesnt|dont|isnt|arent) (he|she|it|they|(the|this|that) NAME) [not ](die|dead|fall( over| down)?|go away)\\b.*':
    ({ WEAPON }) =>
      WEAPON.does
        ? 'Go on: whoever is big needs more hits. Try “make the weapon bigger”: then it is stronger.'
        : '',
  '^what (comes|happens|is) after (the|all the|NUMBER|all|all NUMBER) (last one|NAME)$': (
    game,
    engine,
    text,
  ) => whenAllIsDone(game, engine, text),
  '^how (do|can) (i|we) give (him|her|it|them|(the|my) NAME) (?!an?\\b).*': (game, engine) =>
    game.ITEMS.some(({ deed }) => deed) ? howToWin(game, engine) : '',
  '^(which|who|what|where) .*\\b(forget|forgot|missed|left out)\\b.*': ({ ITEMS }) =>
    ITEMS.some(({ deed }) => deed) ? 'Whoever still waits for you has a white bubble above.' : '',
  // "what is the arrow pointing at"
  '^(what|why|where|who) .*\\barrow\\b(?! keys?).*': ({ KIND, ITEMS, ENEMIES, WEAPON }, engine) => {
    const shown = { collect: ITEMS, shoot: ENEMIES }[KIND as string];
    return engine === '3d' && shown && !WEAPON.does.includes('arrow')
      ? `The arrow shows the way to ${those(shown)} when you find nothing for a while.`
      : '';
  },
  '^(why|what|who) .*\\bflags?\\b.*': (game) =>
    rulesOf(game) === 'jump' && !crosses(game) ? whereOneGoesOn(game) : '',
  // "who ordered what", "what does the sign over her head mean"
  '^(what|why|who) .*\\b(bubbles?|order(s|ed)?|signs?|(over|above) (his|her|their|the) heads?)\\b.*|^who (wants|needs|gets) .*|^how (do|can) (i|we) (know|see) (who|what) .*\\b(wants?|needs?)\\b.*|^what (do|does|did) (he|she|it|they|[(the|my) ][NAME ]NAME) (want|need|like|eat)[ to eat]$':
    ({ ITEMS }) =>
      ITEMS.some(({ deed }) => deed)
        ? 'Whoever still waits for you has a white bubble above. It shows what they need.'
        : '',
  // "where do i get food"
  '^where (do|can) (i|we) (get|find|take|buy) (?!(the|more|out|there|hearts?|lives)\\b)\\w+[ for (him|her|them|the NAME)]$|^where is (his|her|their) \\w+$':
    (game, _, text) =>
      game.ITEMS.some(({ deed }) => deed?.way === 'brings') && !askedAbout(game, text).group
        ? FROM_STAND
        : '',
  // "what if i bring the wrong one", "what if i forget somebody"
  '^what (if|happens (if|when)) (i|we) .*\\b(wrong|forget|miss|leave|lose)\\b.*': (game) =>
    game.ITEMS.some(({ deed }) => deed)
      ? 'Nothing bad: all of them wait until they have what they need.'
      : '',
  '^why (is|are) (he|she|it|they|(the|my) NAME) [(still|just) ](waiting|standing|crying)\\b.*': (
    game,
    engine,
  ) => (game.ITEMS.some(({ deed }) => deed) ? howToWin(game, engine) : ''),
  // "what happens when i touch a cactus", "why did i stumble"
  '^what (if|happens (if|when)) .*|^why (did|do) (i|we|he|she) (stumble|trip|fall)\\b.*': (
    game,
    _,
    text,
  ) =>
    game.DANGER.shape && !game.DANGER.falls && (text.startsWith('why') || namesDanger(game, text))
      ? aboutDanger(game)
      : '',
  '^do (i|we) have to (start|begin|go back)\\b.*': whereOneGoesOn,
  '^(what|where) (do|can|should) (i|we) [have to ]jump (on|to|onto)[ to]$': (game, engine) =>
    rulesOf(game) === 'jump' && !crosses(game)
      ? `Jump from one platform to the next. ${whereItEnds(game, engine)}`
      : '',
  '^is (it|this) an? (big|long|small|short|huge) (maze|race|track|level)$': lengthOf,
  '^how (do|can) (i|we) (carry|hold|take|pick up|bring|get) (it|them|the \\w+)$': (
    { ITEMS },
    _,
    text,
  ) =>
    ITEMS.some(({ deed, plural }) => deed?.way === 'brings' && !text.includes(plural))
      ? FROM_STAND
      : '',
  '^(how (do|can)|can) (i|we) (get|climb|jump|fly|go|see) (over|on|through) (the |an? )?(wall|hedge|bush)(e?s)?$':
    ({ KIND }) =>
      KIND === 'maze'
        ? 'Nobody gets over the walls of the maze: look for the way around them.'
        : '',
  '^what is (that|this|it|the thing) [up there ]((in|at|on) )?the (top|left|corner)\\b.*':
    whatIsCounted,
  '^how many .*can (i|we) carry$': ({ ITEMS }) =>
    ITEMS.some(({ deed }) => deed?.way === 'brings')
      ? 'About 4 at once. Then walk up to the stand again, and you take more along.'
      : '',
  '^how (do|can) (i|we) (see|find|know|find out) where .*': (game, engine, text) =>
    askedAbout(game, text).group ? whereIs(game, engine, text.replace(/^.* where/, 'where')) : '',
  '^why .*\\b(seconds|so (little|much) time|a (clock|timer))\\b.*': whenTimeIsOver,
  // "how do i make the horse run", where one is the horse
  '^how (do|can) (i|we) (make|let|get) (him|her|it|the NAME) [to ](run|go|walk|drive|move|start|jump|fly|swim)$':
    (game, engine, text) =>
      askedAbout(game, text).group
        ? ''
        : keysOf(
            game,
            engine,
            text
              .split(' ')
              .at(-1)!
              .replace(/run|start/, 'go'),
          ),
  '^what do (i|we) get (for|if|when) .*\\b(first|win|wins|winning|won|place)\\b.*':
    'When you win there is confetti, and up to three stars. Then “Next level” brings a harder one.',
  '^(the|my) time (ran|runs|is|was) (out|up|over)$': ({ SECONDS }) =>
    SECONDS > 0 ? `Oh no! You have ${SECONDS} seconds. Try “more time” or “no timer”.` : '',
  // "my screen says level 2 now", "it says place 4 of 4"
  '^(it|there|(my|the) (game|screen)) [now ]says (level|wave|place)\\b.*': (game, _, text) =>
    text.includes('place')
      ? whatIsCounted(game)
      : 'Well done! The further you come, the harder it gets.',
  '^(he|she|they|(the|that) [COLOR ]NAME) [(is|are|always) ]cheat(s|ing|ed)?$': ({ ENEMIES }) =>
    ENEMIES[0] ? `Oh no! Try “make ${those(ENEMIES.slice(0, 1))} slower”.` : '',
  '^can (i|he|she|it|the NAME) fall$': (game) =>
    rulesOf(game) === 'jump' && !crosses(game) ? dangersOf(game) : '',
  '^which way (is|are|to) .*': (game, engine, text) =>
    askedAbout(game, text).group
      ? whereIs(game, engine, `where are ${text.split(' ').at(-1)}`)
      : '',
  '^(what|when|who) .*\\b(after|next)\\b.*\\bwaves?$': ({ KIND }) =>
    KIND === 'shoot' ? 'When all of this wave are beaten, the next one comes.' : '',
  // "what is the golden place over there"
  '^what (is|are) (the|that|this) gold(en)? .*': (game, engine) =>
    /^(?:jump|maze)$/.test(game.KIND) ? whereItEnds(game, engine) : '',
  // "what happens if i drive on the sand"
  '^(what|why|can|do) .*\\b((off|leave) the (road|track)|(on|over|through) the (sand|grass|snow|ice|side|field))\\b.*':
    ({ KIND }) => (KIND === 'race' ? 'Beside the road you are much slower.' : ''),
  '^(can|how (do|can)) (i|we|he|she|it|(the|my) NAME) [(go|drive|walk|run|move) ](backwards?|in reverse|reverse)$':
    (game, engine) => {
      if (engine === 'page') return '';
      const isSideways = engine === '2d' && rulesOf(game) === 'jump';
      return isSideways ? 'Hold A or the left arrow.' : 'Hold S or the down arrow.';
    },
  '^(how|what|which|is there|can i|where) .*\\b(honk|horn|hoot|beep)\\b.*': ({ HERO }) =>
    HERO.ride
      ? `There is no key for a horn, but the ${HERO.name} can call out: try “make me say beep beep”.`
      : '',
  // "what is that beeping"
  '^what (is|was) (that|this|the) [\\w+ ](beep|ring|click|whistl|knock|bang|buzz)\\w*$':
    'That is one of the sounds of your game.',
  '^what (is|are) (an?|the|these) waves?$': ({ KIND, ENEMIES }) =>
    KIND === 'shoot'
      ? `So many come at once: that is a wave. Beat ${those(ENEMIES)}, and the next one comes.`
      : '',
  '^how (do|can|will) (i|we) (know|see|tell) (if|when|whether|that) (i|we) [have ](won|win|(am|are) (done|finished))$':
    'When you win there is confetti, and a card tells it.',
  '^(what|who|which NAME) (open|unlock)s the (door|gate|exit)$|^what is (on|at|behind) the other side[ of .*]$|^why (does|do) .* (cross|go over|run over) the (road|street)$':
    whereItEnds,
  // "how do i take the ball away from him", "can i run with the ball"
  '^(how (do|can)|can|why cant) (i|we) [\\w+ ](get|reach|catch|take|pick up|hold|steal|run with|walk with|keep) the (ball|puck)\\b.*':
    ({ KIND, TARGET }) =>
      KIND !== 'ball'
        ? ''
        : /^(?:goal|keeper)$/.test(TARGET)
          ? 'Run to the ball, and you have it: it stays with you.'
          : 'The ball is with you from the start, and comes back by itself.',
  '^[what (if|happens (if|when)) ](i|the (ball|puck)) .*\\b(went|goes|rolled|rolls|flew|flies|kick|shoot|throw)\\b.*\\b(out|away|off|lost|gone|over|past)\\b.*':
    ({ KIND }) => (KIND === 'ball' ? 'No harm done: the ball comes back by itself.' : ''),
  '^(who|what) .*\\b(in|at|before|guards?) (the|my|their) goal$|^who is the (goalie|goal ?keeper|keeper)$':
    ({ KIND, TARGET, ENEMIES }) =>
      KIND !== 'ball' || !/^(?:goal|keeper)$/.test(TARGET)
        ? ''
        : TARGET === 'keeper'
          ? 'That is you: you are the goalkeeper.'
          : ENEMIES[0]
            ? `That is the goalkeeper: one of ${those(ENEMIES.slice(0, 1))}.`
            : 'Nobody keeps the goal here.',
  // "why do i get longer", "how big can i get"
  '^how (do|can) (i|he|she|it|(the|my) NAME) (grow|(get|become) (longer|bigger))$|^how (long|big) (must|should|do) i [have to ]be$':
    (game) => (game.GROWS ? goalOf(game) : ''),
  '^(why|how (long|big|far)) (am|are|is|do|does|can|will) (i|he|she|it|(the|my) NAME) .*(get|grow|become|longer|bigger|long|big)\\b.*':
    (game, _, text) =>
      game.GROWS && !/\b(?:too|take|slow|fast)\b/.test(text)
        ? `${goalOf(game)} There are ${game.ITEMS.reduce((sum, { count }) => sum + count, 0)}.`
        : '',
  // "what happens when i bite my tail", "what if i hit the wall"
  '^what (if|happens (if|when)) (i|we|he|she|the NAME) .*\\b(myself|itself|himself|herself|tail|walls?|trees?|rocks?|fence|edge)$':
    (game) =>
      /^(?:collect|maze|shoot)$/.test(game.KIND)
        ? `Nothing bad: that costs no heart. ${dangersOf(game)}`
        : '',
  // "does the snake get faster"
  '^(do|does|will) (i|they|he|she|(the|my) NAME) [(get|go|become) ][(even|any|always) ](faster|harder|slower|easier)[ (and|later|with|after|every) .*]$':
    'Everything stays as fast as it is until you win, and each “Next level” is harder.',
  '^(do|does|will|why (do|does|did|dont|doesnt|didnt)) .*\\b(cars?|trucks?|bus(es)?|traffic|they)\\b.* (stop|wait|brake)\\b.*|^(when|how) (do|can|should) (i|we) (go|cross|run|know .*\\b(safe|free|go)\\b.*)$|^can i (wait|stop|stand|rest) .*|^when is it safe\\b.*':
    (game) =>
      crosses(game)
        ? 'The cars never stop. Wait beside the road until there is room, and then run!'
        : '',
  '^when (do|should|must|can) (i|we) [have to ](press|jump|push|hit)\\b.*': (game) =>
    rulesOf(game) === 'hurdles'
      ? `Jump just before you reach the ${game.DANGER.name}.`
      : rulesOf(game) === 'jump'
        ? 'Jump when you are near the edge.'
        : '',
  // "does the horse run by itself"
  '^(do|does|can|will) (i|he|she|it|(the|my) NAME) .*\\b(alone|automatically|(by|on) ((my|him|her|it)self|(my|his|her) own))$':
    (game, engine, text) => {
      const { group } = askedAbout(game, text);
      return group ? '' : `No, you steer. ${keysOf(game, engine)}`;
    },
  '^what (can|do|should|must) (i|we) [have to ](collect|find|eat|catch|pick up|get|take)[ here]$': (
    game,
  ) => (game.ITEMS[0] ? tellOf(game, game.ITEMS) : goalOf(game)),
  // "can the frog eat flies", where there are some
  '^can (i|we|he|she|(the|my) NAME) (eat|get|take|catch|collect|pick up) (the |all )*[NAME ]NAME$':
    (game, engine, text) => {
      const what = text.split(' ').at(-1)!;
      const isThere = askedAbout(game, what).crowd === 'ITEMS';
      return isThere && /^(?:collect|maze|jump)$/.test(game.KIND)
        ? howToGet(game, engine, what)
        : '';
    },
  // "can i swim in the lava"
  '^(can|what (if|happens (if|when))) (i|we|he|she|(the|my) NAME) .*\\b(in|on|into|through|touch|drink) (the )?\\w+$':
    (game, _, text) =>
      game.DANGER.name.endsWith(text.split(' ').at(-1)!) && dangersOf(game)
        ? aboutDanger(game)
        : '',
  '^(do|does|can|will) (i|we|it|they|the NAME) (get|give|earn|make|have|bring) .*\\b(points?|money|coins)\\b.*':
    ({ ITEMS, KIND }, _, text) =>
      KIND === 'race' || ITEMS.some(({ plural }) => text.includes(plural)) ? '' : COUNTS,
  // "why does it start over here"
  '^why (do|does|did|am|is) (i|it|he|she|the game) .*\\b(start|begin|back|beginning)\\b.*\\b(over|again|here|there|start|beginning)\\b.*':
    (game) => (game.KIND === 'race' ? '' : whereOneGoesOn(game)),
  '^(where is|which (end|side|part) is) (my|the|his|her) (head|face|tail|nose|front|back)$': (
    game,
  ) => `${whereOneIs(game)} The head is always in front.`,
  '^where (do|does|did) .* come from$': (game, _, text) => {
    const { group, crowd } = askedAbout(game, text);
    return crowd === 'ITEMS' && group && 'falls' in group && group.falls
      ? 'They fall from above, one after the other.'
      : '';
  },
  '^how many .* (can|may) (i|we) (miss|drop|lose)$': ({ ITEMS }) =>
    ITEMS.some(({ falls }) => falls) ? 'As many as you like: what you miss falls once more.' : '',
  // "who drives the cars"
  '^who (drives|steers|is in|sits in) (the|those|these|that) .*': (game, _, text) => {
    const { who, crowd } = askedAbout(game, text);
    const noun = nounIn(text.split(' ').at(-1)!);
    return crowd === 'ENEMIES'
      ? `The computer steers ${who}.`
      : noun && isHero(game, noun)
        ? 'That is you!'
        : '';
  },
});
