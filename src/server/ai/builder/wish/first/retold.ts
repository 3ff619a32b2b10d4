import { creature, isMonster } from '../../words/creatures';
import { item } from '../../words/items';
import { withoutAsides } from './asides';
import { nounIsKnown } from './name-words';
import { EMPTY } from './no-names';

// Sentences that mean one thing with somebody in them and another with a thing: these are told anew in plainer
// words, before the tables read them.

/** "the dragons gold": who has it is not to be found, too. */
function withOwners(text: string): string {
  const from = /\b(?:steal|stole|take)/.test(text) ? '@FLEE' : '@WITH';
  const owned = (said: string, who: string, what: string) => {
    const owner = creature(who);
    const isThing = item(what) || /^(?:crown|hat|cape|mask)$/.test(what);
    return owner && isThing && !creature(what) ? `${what} ${from} the ${owner.name}` : said;
  };
  return text
    .replace(/\b(?:the|my) ([a-z]+) ([a-z]+)$/, owned)
    .replace(/\b([a-z]+) of (?:the|my|an?) ([a-z]+)\b/g, (said, what: string, who: string) =>
      owned(said, who, what),
    );
}

/** "ninjas vs pirates but the pirates are good": one is a pirate. */
function withGoodOnes(text: string): string {
  return text.replace(
    /^(?:the )?([a-z]+) (vs|versus|against) (?:the )?([a-z]+),? (?:but|and|where) (?:the \3|you) are (?:the )?(?:good|nice|\3)(?: (?:ones|guys))?$/,
    '$3 $2 $1',
  );
}

/** "the cat wants to catch the mouse, and you are the mouse" */
function withChosenSide(text: string): string {
  return text.replace(
    /^(?:an? |the )?([a-z]+) (?:(?:wants?|tries|try|has|have) to )?(?:catch(?:es)?|chases?|eats?|hunts?|gets?) (?:an? |the )?([a-z]+),? (?:and|but) (?:you|i) (?:are|am|play) (?:an? |the )?(\1|\2)$/,
    (_said, hunter: string, prey: string, own: string) =>
      own === prey ? `${prey} @FLEE ${hunter}` : `${hunter} @FIND ${prey}`,
  );
}

/** "1000 zombies vs 1 knight", "zombies attack the knight": it is the knight whom one plays. */
function withHeroFirst(text: string): string {
  return text.replace(
    /^((?:\d+ |the |an? )?([a-z]+)(?: [a-z]+)?) (vs|versus|against|attack) ((?:\d+ |the |an? |my )?([a-z]+))$/,
    (said, foes: string, foe: string, against: string, heroes: string, hero: string) => {
      const [one, other] = [creature(foe), creature(hero)];
      const isOtherWay = one && other && isMonster(one) && !isMonster(other);
      return isOtherWay ? `${heroes} ${against} ${foes}` : said;
    },
  );
}

/** "wolf family", "a wolf and her family": a wolf and its little ones. */
function withFamilies(text: string): string {
  return text.replace(
    /\b([a-z]+)(?: (?:and|with) (?:his|her|their))? family\b/g,
    (said, who: string) => (creature(who) ? `${who} @WITH 3 little ${who}s` : said),
  );
}

/** "boss fight", "ghost hunter": it is you who fights them. A pillow fight is another matter. */
function withFights(text: string): string {
  // "cowboy duel": there one is a cowboy.
  const duels = text.replace(/\b([a-z]+) duels?\b/g, (said, who: string) =>
    creature(who)?.coat ? `${who} @FIGHT` : said,
  );
  // "zombie shooter": a robot may well be the one who shoots.
  const shooters = duels.replace(
    /\b([a-z]+) (?:shooter|shooting|defen[cs]e|defender|killer|blaster|smasher|hunt)s?(?= games?\b|\s*(?:$|[.,!?]| (?:with|in|on|at)\b))/g,
    (said, who: string) => {
      return creature(who)?.mood === 'cross' ? ` @FIGHT ${who} ` : said;
    },
  );
  return shooters.replace(
    /\b([a-z]+) (?:fight|battle|duel|war|fighter|slayer|hunter|hunting)s?(?= games?\b| arena\b|\s*(?:$|[.,!?\d]| in (?:the|an?)\b))/g,
    (said, who: string) =>
      (creature(who) && !/[^s]s$/.test(who)) || /man$/.test(who) ? ` @FIGHT ${who} ` : said,
  );
}

const IS_SOMEBODY = /\b(?:you are|i am|we are|(?:play|be) (?:as )?an?)\b/;

/** "I ride a horse": the horse is who one plays, unless one is somebody already. */
function withRider(text: string): string {
  if (IS_SOMEBODY.test(text)) return text;
  const ridden = text.replace(/\b([a-z]+) riders?\b/g, (said, who: string) =>
    creature(who) ? who : said,
  );
  return ridden.replace(
    /(?:^(?:to )?|\b(?:i|you|we) (?:(?:can|want to|must|have to) )?)rid(?:e|ing) (?:on )?((?:an?|the|my|your) (?:(?:big|little|white|black|brown|fast|giant|magic) )*([a-z]+))/g,
    (said, whom: string, who: string) => (creature(who) ? `you are ${whom}` : said),
  );
}

/** "to get her baby": it is the baby, and not her. */
function withHis(text: string): string {
  return text.replace(/\bher ([a-z]+)/g, (said, next: string) =>
    item(next) || creature(next) ? `his ${next}` : said,
  );
}

/** "you are a ghost and help the people find their things": it is the ghost who finds them. */
function withHelper(text: string): string {
  const [before = '', ...behind] = text.split(/\bhelp(?:s|ing)? /);
  if (behind.length !== 1 || !IS_SOMEBODY.test(before)) return text;
  return (
    before +
    behind[0]!.replace(
      /^((?:[a-z]+ ){1,6}?)(?:to )?(?=(?:find|get|collect|catch|gather|look)\b)/,
      'with $1 and ',
    )
  );
}

/** "a pig wants to be a knight", "3 cats, and they are ninjas": dressed so they can play. No worm becomes a snake. */
function withDreams(text: string): string {
  const dressed = (said: string, before: string, who: string, dream: string) => {
    const look = creature(dream);
    return look?.coat && creature(who) ? `${before}${look.name} ${who}` : said;
  };
  return text
    .replace(
      /^((?:an? |the |my )?)([a-z]+) wants to (?:be|become) an? ([a-z]+)(?=\s*(?:$|[.,!?]| and\b))/,
      dressed,
    )
    .replace(
      /\b((?:\d+ |an? |my |the )?)([a-z]+) and (?:they|he|she|it) (?:are|is) (?:an? )?([a-z]+)$/,
      dressed,
    );
}

/** "a dragon friend", "my friends mia and lena" */
function withPals(text: string): string {
  const unnamed = text.replace(
    /\b(friends|brothers|sisters) ([a-z]+) and ([a-z]+)\b/g,
    (said, who: string, ...names: string[]) =>
      names.slice(0, 2).some((name) => nounIsKnown(name) || EMPTY.has(name)) ? said : who,
  );
  return unnamed.replace(
    /\b(?:an? |my |his |her )?([a-z]+) (?:friend|buddy|sidekick)\b/g,
    (said, who: string) => (creature(who) ? `a pet ${who}` : said),
  );
}

/** "knights fight with sticks": these are no foes. */
function withoutWeapons(text: string): string {
  return text
    .replace(
      /\b(fight(?:s|ing)?|battles?|duels?|wars?|shoot(?:s|ing)?) with (?:an? |the |my |his |her |their )?(?:([a-z]+) )?([a-z]+)(?=$| and\b| in\b|[.,!?])/g,
      (said, fight: string, _how: string, what: string) => (creature(what) ? said : fight),
    )
    .replace(
      /\bwith (?:an? |the |my |his |her |their )?([a-z]+) (?=(?:against|vs|versus)\b)/g,
      (said, what: string) => (creature(what) ? said : `~${what} `),
    );
}

/** "a berry picking bear": it is the bear who picks berries. */
function withDoer(text: string): string {
  return text.replace(
    /\b([a-z]+) (?:pick|eat|steal|collect|catch|lov)ing ([a-z]+)$/,
    (said, what: string, who: string) =>
      item(what) && !creature(what) && creature(who) ? `${who} @FIND ${what}` : said,
  );
}

/** "and a camel helps you": it comes along. */
function withHelpers(text: string): string {
  return text.replace(
    /\b(?:an? |the |my |your |some )?((?:[a-z]+ )?)([a-z]+) (?:(?:can|will|must|always|that|who) )*helps? (?:me|you|us)\b(?: (?:to )?(?=[a-z]))?(?! (?:with|in|on|at|and|but)\b)/g,
    (said, how: string, who: string) =>
      creature(who) && !/^(?:you|i|we|can|to) $/.test(how) ? `with a pet ${who} and you ` : said,
  );
}

/** "running a small animal rescue centre": the animals are rescued, but a firefighter rescues others. */
function withRescued(text: string): string {
  return text.replace(
    /\b(?:(?:run(?:s|ning)?|own(?:s|ing)?|hav(?:e|ing)|work(?:s|ing)? (?:at|in)) )?(?:(?:an?|the|my|your|small|little|big) )*([a-z]+) (?:rescue|adoption) (?:cent(?:re|er)|shelter|home|station|place|farm|game)s?\b/g,
    (said, who: string) => {
      const rescued = creature(who);
      return rescued && !rescued.coat ? `you rescue ${rescued.plural} ` : said;
    },
  );
}

/** "not baby hard", "not for babies": nobody plays the baby. */
function withoutLikenesses(text: string): string {
  return text.replace(
    /\b(?:and |but )?not (?:(?:for|like|an?) )*([a-z]+)(?: (?:hard|easy|fast|slow|stuff|games?|mode|level|style))?(?=\s*(?:$|[.,!?]|and\b|but\b))/g,
    (said, who: string) => (creature(who) || item(who) ? ' ' : said),
  );
}

/** In this order, as each reads what the ones before it made. */
const RETELLINGS = [
  withoutAsides,
  withoutLikenesses,
  withDoer,
  withDreams,
  withRider,
  withRescued,
  withHelpers,
  withHelper,
  withPals,
  withHis,
  withoutWeapons,
  withOwners,
  withFamilies,
  withHeroFirst,
  withGoodOnes,
  withChosenSide,
  withFights,
];

/** The player's words, retold where it matters who is somebody. */
export function retold(text: string): string {
  return RETELLINGS.reduce((told, retell) => retell(told), text);
}
