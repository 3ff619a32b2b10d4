import type { Settings } from '../settings';
import { ideaIn, invent, isUnderstood } from '../wish';
import { atSea } from '../wish/first/habits';
import { activityIn } from '../words/activities';
import { creature, isSameCreature, type Look } from '../words/creatures';
import { type Item, item } from '../words/items';
import { plain } from '../words/plain';
import { an } from './talk';

/** What suits a wish of which only the matter is known. */
const MATTERS: [about: RegExp, game: string][] = [
  [
    /\b(?:cook\w*|bak\w*|kitchen|food|restaurant|cafe|bakery\w*|market|shop\w*|store|sell\w*|soup|salad)s?\b/,
    'a chef that collects 12 cakes',
  ],
  [/\b(?:school|class|teacher|homework|library)s?\b/, 'a teacher that looks for 5 books in a maze'],
  [
    /\b(?:car|truck|bus|train|tractor|driv\w*|moto\w*|bike|bmx|taxi|road|traffic|jeep|ambulance|digger|scooter)s?\b/,
    'a fox kart race against bears',
  ],
  [/\b(?:plane|helicopter|fly|pilot|carpet|kite|sky|cloud)s?\b/, 'a bird that jumps over clouds'],
  [
    /\b(?:submarine|boat|ship|sail\w*|beach|island|surf\w*|raft\w*|fishing|ocean|sea)s?\b/,
    'a diver that collects 12 pearls underwater',
  ],
  [
    /\b(?:zoo|circus|party\w*|birthday|wedding|festival|holiday)s?\b/,
    'a princess that collects 12 cakes',
  ],
  [/\b(?:magic|spell|wand|potion|witch)s?\b/, 'a wizard that collects 10 potions'],
  [
    /\b(?:tank|bomb|explo\w*|gun|war|army\w*|soldier|sword|tornado|storm)s?\b/,
    'a superhero that zaps robots',
  ],
  [/\b(?:planet|solar|space|rocket|galaxy\w*)s?\b/, 'an astronaut that collects 12 stars in space'],
  [
    /\b(?:house|room|hotel|hospital|city|door|elevator|clean\w*)s?\b/,
    'a girl that looks for 5 keys in a maze',
  ],
  [/\b(?:scary|horror|creepy|dark|candle|statue)s?\b/, 'a boy that looks for candies in a maze'],
  [/\b(?:ski\w*|snow|ice|sled|winter)s?\b/, 'a penguin that jumps over water in the snow'],
];

/** For whoever said nothing that the builder knows. */
const ANY = 'a panda that jumps over a river';

/**
 * A game that this builder can make for whoever asked for one that it cannot: with the child's own hero,
 * things and foes, in words that it understands.
 */
export function nearestGame(wish: string): string {
  const activity = activityIn(wish);
  const { settings, heard } = invent(wish);
  const { name } = settings.HERO;
  // In a "cricket match" nobody is a cricket.
  const [friend] = heard.includes('HERO') ? [] : settings.FRIENDS;
  const isHero = heard.includes('HERO') && !activity?.said.includes(name) && isKnown(settings.HERO);
  const hero = isHero ? name : friend && isKnown(friend) ? friend.name : undefined;
  const matter = activity?.near ?? MATTERS.find(([about]) => about.test(plain(wish)))?.[1];
  const [thing] = heard.includes('ITEMS') ? settings.ITEMS.filter(isThing) : [];
  const isKindSaid = heard.includes('KIND') && settings.KIND !== 'collect';
  const isTold = isKindSaid || (hero && (thing || heard.includes('ENEMIES')));
  const isMatter = matter && (activity || !isTold);
  if (isMatter) {
    const isThere = hero && (!matter.includes('underwater') || livesInWater(hero));
    const game = isThere ? matter.replace(/^an? .*?(?= that| with| kart)/, an(hero)) : matter;
    return thing && !activity ? game.replace(/(?<=collects )\d+ \w+/, manyOf(thing)) : game;
  }
  const [built] = settings.BUILT;
  if (heard.length === 0) return built ? `a panda that collects apples, with a ${built}` : ANY;
  const game = inWords(withKnown(settings, hero));
  return isUnderstood(game) && ideaIn(game).missed.length === 0 ? game : ANY;
}

/** Only what the lists know: nobody would type "a wolf that collects dens". */
function withKnown(settings: Settings, hero: string | undefined): Settings {
  const usual = invent(hero ? an(hero) : ANY).settings;
  const things = settings.ITEMS.filter(isThing);
  const foes = settings.ENEMIES.filter(
    (foe) => isKnown(foe) && !isFamily(foe) && !isSameCreature(foe.name, hero ?? usual.HERO.name),
  );
  return {
    ...settings,
    HERO: hero === settings.HERO.name ? settings.HERO : usual.HERO,
    ITEMS: things.length > 0 ? things : usual.ITEMS,
    ENEMIES: foes.length > 0 || settings.ENEMIES.length === 0 ? foes : usual.ENEMIES,
  };
}

function isKnown({ name }: Look | Item): boolean {
  return (
    !ANYBODY.test(name) &&
    (creature(name) !== null || name.split(' ').every((word) => creature(word)))
  );
}

/** Of whom one can make no picture. */
const ANYBODY = /^(?:animal|person|customer|guest|boss|villager|worker)$/;

/** Nobody zaps an aunt. */
function isFamily({ name }: Look): boolean {
  return isSameCreature(name, 'girl') || isSameCreature(name, 'boy');
}

/** People can dive, a firefly cannot. */
function livesInWater(name: string): boolean {
  return atSea(name) || Boolean(creature(name)?.coat);
}

/** People are met, and not collected. */
function isThing({ name }: Item): boolean {
  return item(name) !== null || Boolean(creature(name) && !creature(name)!.coat);
}

/** A few words that make this very game again. */
function inWords({ KIND, HERO, ITEMS, ENEMIES, DANGER, WORLD }: Settings): string {
  const hero = an(HERO.name);
  const things = ITEMS[0] && manyOf(ITEMS[0]);
  const foes = ENEMIES[0] && manyOf(ENEMIES[0]);
  const place =
    WORLD === 'space' || WORLD === 'snow' ? ` in ${WORLD === 'snow' ? 'the ' : ''}${WORLD}` : '';
  const games: Record<Settings['KIND'], string> = {
    race: `${hero} kart race against ${foes ?? 'bears'}`,
    shoot: `${hero} that zaps ${foes ?? 'robots'}`,
    maze: `${hero} that looks for ${things} in a maze`,
    jump: `${hero} that jumps over ${DANGER.name}`,
    collect: `${hero} that collects ${things}${foes ? ` and runs away from ${foes}` : ''}`,
    ball: `${hero} that plays soccer${foes ? ` against ${foes}` : ''}`,
  };
  return games[KIND] + place;
}

/** "honey" for "pots of honey". */
function manyOf({ name, plural }: Look | Item): string {
  return / /.test(plural) && !/ /.test(name) ? name : plural;
}
