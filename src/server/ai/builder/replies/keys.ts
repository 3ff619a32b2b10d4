import type { Engine } from '../follows';
import { isOnFoot, type Settings } from '../settings';
import { canFly } from '../words/creatures';
import { withWeapon } from '../words/weapons';
import { said } from '../words/wordings';
import { whoElsePlays } from './talk';

// Which keys do what in the open game. Whoever asks for one reads that one only.

export const DRIVE =
  'You drive with W or the up arrow, steer with A and D or the left and right arrows, and brake with S.';
const LOOK = 'Hold the right mouse button to look around.';
const CLICK_FIRST =
  'First click into the game. On a tablet or a phone there are buttons on the screen.';

/** What the key for a jump does; nothing in a flat game that one sees from above. */
function spaceDoes(game: Settings, engine: Engine): 'fly' | 'swim' | 'jump' | null {
  const { KIND, HERO, WEARS, WORLD, ITEMS, DANGER } = game;
  const swims = WORLD === 'water' && /^(?:collect|shoot)$/.test(KIND);
  const hasWings = canFly(HERO) || WEARS.includes('wings');
  const rises = engine !== 'roblox' && (swims || (hasWings && !/^(?:maze|ball)$/.test(KIND)));
  const falls = DANGER.falls || ITEMS.some((each) => each.falls);
  const isFromSide =
    (KIND === 'jump' && DANGER.name !== 'traffic') || (KIND === 'collect' && (rises || falls));
  if (KIND === 'ball' || (engine === '2d' && !isFromSide)) return null;
  if (rises) return swims ? 'swim' : 'fly';
  return KIND === 'race' && !DANGER.shape ? null : 'jump';
}

function walking(game: Settings, engine: Engine): string {
  const { KIND, HERO } = game;
  if (KIND === 'race' && engine !== '2d')
    return isOnFoot(game) ? DRIVE.replace('drive', 'run') : DRIVE;
  return `You ${HERO.ride ? 'move' : 'walk'} with W, A, S, D or the arrow keys.`;
}

function rising(game: Settings, engine: Engine): string {
  const does = spaceDoes(game, engine);
  return does === 'jump' ? 'Press Space to jump.' : does ? `Hold Space to ${does} up.` : '';
}

const kicking = ({ KIND, TARGET }: Settings) =>
  KIND !== 'ball'
    ? ''
    : TARGET === 'keeper'
      ? 'Run to the ball: you hold it when you touch it.'
      : `Press E, Space or the left mouse button to ${{ goal: 'kick', hoop: 'throw', pins: 'roll' }[TARGET]} the ball.`;

const fighting = (game: Settings) =>
  game.WEAPON.does
    ? `Hold E or the left mouse button to ${withWeapon(game.WEAPON)}.`
    : kicking(game) ||
      (game.KIND === 'race'
        ? 'Nobody fights in a race.'
        : 'You have nothing to fight with. Try “give me a sword”.');

const running = ({ KIND }: Settings, engine: Engine) =>
  KIND === 'race'
    ? 'There is no key for more speed: what lies on the road makes you faster for a moment. Try “make me faster”.'
    : engine === '3d'
      ? 'Hold Shift to run.'
      : 'There is no key for that. Try “make me faster”.';

const RISES = {
  fly: 'Hold Space to fly up, and let it go to come down.',
  swim: 'Hold Space to swim up, and let it go to dive.',
  jump: '',
};

/** What somebody wants to do, and how one does it. The first that fits counts. */
const WAYS: [wants: RegExp, how: (game: Settings, engine: Engine) => string][] = [
  [
    said(
      '(shoot|attack|fight|kill|hit|beat|zap|cast|swing|spit|throw|kick|pass)\\w*|fire|breathe|swords?|weapons?|guns?',
    ),
    fighting,
  ],
  [said('go (up|down)|come down'), (game, engine) => RISES[spaceDoes(game, engine) ?? 'jump']],
  [
    said('fly(ing)?|flap|land|float|wings|hover'),
    (game, engine) =>
      spaceDoes(game, engine) === 'fly' ? RISES.fly : 'You cannot fly here. Try “give me wings”.',
  ],
  [
    said('dive|diving|swim(ming)?'),
    (game, engine) => (spaceDoes(game, engine) === 'swim' ? RISES.swim : walking(game, engine)),
  ],
  [
    said('(jump|hop|climb)(s|ing|ping)?|get (up|over)'),
    (game, engine) => rising(game, engine) || 'There is nothing to jump over here.',
  ],
  [said('run(ning)?|dodge|get away|sprint|faster|fast|quick\\w*|speed|turbo|shift'), running],
  [said('look|camera|view|see'), (_, engine) => (engine === '2d' ? '' : LOOK)],
  [
    said(
      '(pick|take|grab|collect|eat|catch|open)|get (the|all|more|them)|how do i \\w+ (them|him|her|it)$',
    ),
    ({ ITEMS, KIND }) =>
      KIND !== 'ball' && ITEMS[0] && !ITEMS[0].deed
        ? `There is no key for that: touch the ${ITEMS[0].plural}, and you have them.`
        : '',
  ],
];

/** "what button is the horn" asks for more than these can do. */
const FOR_MORE = said('^(what|which) (button|key) (is|for|to|does|do|makes|lets)\\b');
const WALKS = said(
  '(move|walk|go|steer|turn|drive|play|control|brake|stop|left|right|forwards?|back\\w*|up|down)\\w*',
);

/** "i press it and nothing happens" */
const FAILS = said('cant|wont|nothing|doesnt|dont|not');

export function keysOf(game: Settings, engine: Engine, text = ''): string {
  if (engine === 'page') {
    if (/^(?:jump|race)$/.test(game.KIND))
      return 'Press Space or tap to jump, and twice for a high jump.';
    const shoots = game.KIND === 'shoot' ? ' You shoot by yourself when somebody comes near.' : '';
    return `You walk with the arrow keys, with W, A, S, D or with your finger.${shoots}`;
  }
  const both = whoElsePlays(game);
  // "how do i spray water"
  const isShot = game.WEAPON.does.split(' ').some((word) => word.length > 3 && text.includes(word));
  const [, way] = isShot ? [null, fighting] : (WAYS.find(([wants]) => wants.test(text)) ?? []);
  const asked = !both && way?.(game, engine);
  if (asked) return FAILS.test(text) ? `${asked} ${CLICK_FIRST}` : asked;
  return [
    FOR_MORE.test(text) && !WALKS.test(text) && 'There is no key for that.',
    both || walking(game, engine),
    !both && rising(game, engine),
    engine === '3d' && game.KIND !== 'race' && 'Shift makes you run.',
    game.WEAPON.does && fighting(game),
    kicking(game),
    engine !== '2d' && game.KIND !== 'race' && LOOK,
    CLICK_FIRST,
  ]
    .filter(Boolean)
    .join(' ');
}
