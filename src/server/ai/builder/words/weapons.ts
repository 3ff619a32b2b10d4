import { isSameCreature, type Look } from './creatures';
import { item } from './items';

/** What one fights with: a toy, and whoever is hit goes “poof”. `parts/things.gd` draws it. */
export interface Weapon {
  /** What one does with it, before whom it hits: "breathe fire at"; empty where nobody fights. */
  does: string;
  /** What is in the hand, and what flies. */
  held: string;
  shape: string;
  color: string;
  /** How far it hits, in metres, when nothing flies. */
  reach: number;
  /** How big and strong, how fast, and how many fly at once. */
  size: number;
  pace: number;
  count: number;
}

const weapon = (own: Partial<Weapon>): Weapon => ({
  ...{ does: '', held: '', shape: '', color: '5ce1ff', reach: 0, size: 1, pace: 1, count: 1 },
  ...own,
});
export const NO_WEAPON = weapon({});
/** Of whoever has nothing else. */
export const ZAPS = weapon({ does: 'zap', shape: 'ball' });

/** What one does with whatever flies. */
export const SHOOTS =
  '(?:breath|spitt?|spew|blow|shoot|squirt|spray|fir|throw|toss|hurl|cast|flick)(?:e?s?|ing)';

const A = '(?:(?:it is|[a-z]+) )?';
const attacks = (shots: string) => `(?:${SHOOTS} ${A}(?:${shots})s?|(?:${shots})[ -]${SHOOTS})`;

/**
 * What one does with it; what is in the hand, and what flies or how far one reaches; its colour; what it is called;
 * what it is called only behind "shoot" or "breathe"; who has it by nature. A new one is a new line.
 */
const WEAPONS = `
breathe fire at; - flame ff7a1a; flame ?thrower; fire|flame|fire ?ball|lava; dragon flame
breathe ice at; - gem a8ecff; freeze ray; ice|frost|snow; yeti
squirt water at; gun drop 3aa8ff; (?:water|squirt) ?(?:gun|pistol)|super soaker|water fight; water|ink|slime|acid; elephant whale firefighter
shoot lasers at; - beam ff3a5a; laser(?: ?(?:gun|eye|beam|tag))?; laser; superhero robot alien astronaut rocket ufo plane
shoot webs at; - web f4f6fa; spider[- ]?man|web shooter; (?:spider ?)?web; spider
shoot arrows at; bow arrow c08a4a; bow|crossbow|archery|arrow; arrow; archer elf centaur
fire your cannon at; cannon ball 3a3a4a; cannon|bazooka; cannon ?ball; tank boat
cast spells at; wand star c77aff; wand|spell; spell|magic; wizard witch fairy genie magician unicorn
shoot your toy gun at; gun ball ffa62e; gun|pistol|rifle|shotgun|weapon|blaster|nerf|bullet; dart; soldier police spy
throw snowballs at; ball ball f7f3fb; none; snow ?ball; penguin snowman
throw bananas at; banana banana ffdb3a; none; banana; monkey
swing your light saber at; saber 3.2 5aff8a; light ?saber|jedi|star wars; none; none
swing your hammer at; hammer 3 8a93a6; hammer; none; none
swing your axe at; axe 3 b8c4d4; axe; none; viking lumberjack
swing your pillow at; pillow 3 fbf6ea; pillow fight; pillow; none
swing your sword at; sword 3.2 cfe0f2; sword|dagger|knife|katana|spear|fencing; none; knight ninja samurai pirate gladiator
punch; glove 2.8 e8323c; boxing(?: glove)?; none; kangaroo gorilla boxer
kick; foot 3 ffd43a; karate(?: kick)?|kung ?fu; none; none
flick your tongue at; tongue 5 ff7a9a; none; tongue; frog chameleon`
  .trim()
  .split('\n')
  .map((line) => {
    const [does = '', looks = '', called = '', shots = '', who = ''] = line.split('; ');
    const [held = '', shape = '', color] = looks.replace('-', '').split(' ');
    const own = { does, held, color, ...(Number(shape) ? { reach: Number(shape) } : { shape }) };
    const said = new RegExp(`\\b(?:(?:${called}|${does})s?|${attacks(shots)})\\b`);
    return { own: weapon(own), called, shots, said, who: who.split(' ') };
  });

/** "breathes fire", "fire breathing", in the words of a pattern. */
export const ATTACKS = attacks(WEAPONS.map(({ shots }) => shots).join('|'));
export const ARMS = `(?:${WEAPONS.map(({ called }) => called).join('|')})s?`;

/** "throws coconuts", "shoot carrots at robots", "a tomato fight" */
const THROWN = new RegExp(
  `\\b(?:throw(?:s|ing)? ([a-z]+)(?= at\\b|,|$)|${SHOOTS} ([a-z]+) at|([a-z]+) (?:fight|battle)s?)\\b`,
);

/** What somebody fights with in these words; nothing when they speak of nothing of the kind. */
export function weaponIn(text: string): Weapon | undefined {
  const known = WEAPONS.find(({ said }) => said.test(text))?.own;
  const thrown = item(THROWN.exec(text)?.slice(1).find(Boolean) ?? '');
  if (known || !thrown) return known;
  const { plural, shape, color } = thrown;
  return weapon({ does: `throw ${plural} at`, held: shape, shape, color });
}

/** "breathe fire" */
export const withWeapon = ({ does }: Weapon) => does.replace(/ at$/, '');

/** What somebody fights with by nature: a dragon breathes fire. In a shooting game it flies. */
export function weaponOf({ name, ride }: Look, flies = false): Weapon {
  const names = [ride?.name, ...name.split(' ')].filter((each) => each !== undefined);
  const isTheirs = (isSame: typeof isSameCreature) =>
    WEAPONS.find(
      ({ own, who }) =>
        !(flies && own.reach) && names.some((one) => who.some((other) => isSame(one, other))),
    )?.own;
  return (
    isTheirs((one, other) => one === other) ??
    isTheirs(isSameCreature) ??
    (flies ? weaponIn('gun')! : ZAPS)
  );
}
