import { answers } from './answers';
import { those } from './talk';

// Wishes that this builder cannot fulfil, with what comes close.

export const BUILDINGS =
  'What I can put up is a house, a castle, a bridge, a slide, a fountain, a pool, a trampoline and more: try “add a castle”.';

export const NAMED =
  'You, the game and a friend who comes along can have a name, and nothing can be written elsewhere: try “call me Ada”, “call it Star Hunt” or “add a dog called Rex”.';

export const PLACES =
  'A game can play in the forest, at the beach, in the desert, under water, on a volcano, in candyland or in space: try “make it a forest”, “make it underwater” or “make it space”.';

/** Wishes that many children have, and what comes close. */
export const INSTEAD = answers({
  // "i dont want to race"
  '(no|dont|not|less|fewer|without|hate|remove|away|shouldnt be) (\\w+ )*(mazes?|walls|race|racing|jump|jumping)$':
    ({ KIND }) =>
      /^(?:maze|race|jump)$/.test(KIND)
        ? 'Try “turn it into a collecting game” or “turn it into a shooting game”.'
        : '',
  'COLOR (tails?|ears?)|(tails?|ears?) (is |are |to be |should be )*COLOR': ({ HERO }) =>
    `Ears and tails have the colour of the fur. Try “make the ${HERO.name} green” or “make the ${HERO.name} pink”.`,
  'letters?|names?|called|named': NAMED,
  'music|songs?|melody|tune|volume|loud\\w*|quiet\\w*|sounds?|noises?|voices?':
    'The music and the sounds are fixed, and how loud they are you set on your computer. I can turn the music on and off: try “no music”.',
  // "the monster is scary" wants no ghosts.
  'jump ?scares?|^(?!.*\\b(not?|less|without|nothing|too|is|are|isnt)\\b).*(scare|scary|horror|creepy)':
    'Try “make it night” or “add 3 ghosts”.',
  '^(?!.*\\b(not|no|(?!want)\\w+nt)\\b).*(explo\\w+|shoot\\w*|kill(?!\\w* (me|us)\\b)\\w*|fight\\w*|destroy|throw|guns?|lasers?|bombs?|cannons?|weapons?|swords?)':
    ({ KIND, WEAPON }) => {
      if (KIND === 'race') return 'Nobody fights in a race. Try “turn it into a shooting game”.';
      return WEAPON.does || KIND === 'ball'
        ? ''
        : 'Try “give me a sword” or “turn it into a shooting game”.';
    },
  'seasons?|spring|weather|wind|windy|hail|tornados?|hurricane':
    'Try “make it autumn”, “make it snow”, “add thunder” or “add fog”.',
  '(?<!the )(soccer|foot ?ball|basket ?ball|bowling|hockey|hand ?ball)[ (game|match|with|against)\\b.*]$':
    'Try “turn it into soccer”, “turn it into basketball” or “turn it into bowling”.',
  '(?<!^)hide(?! (the|my|all)\\b)': ({ ENEMIES }) =>
    ENEMIES[0]
      ? `Nobody can hide here, but it helps to be quicker: try “make ${those(ENEMIES.slice(0, 1))} slower” or “make me faster”.`
      : '',
  'arrows?|signs?|where to go|(got|get|am|is) lost': 'Try “add a map”.',
  '^(?!(my|our) ).*\\b(talk\\w*|speak\\w*|says?)':
    'The words on the screen are fixed. But try “make him say hello”.',
  'shoes?|boots?|shirts?|jackets?|coats?|pants|trousers|socks|earrings?|necklaces?|gloves?|clothes|outfit|costumes?|suit|uniform|ears?|nose|makeup|lipstick|ponytail|braids?|belt|umbrella|wear[s|ing]':
    'Try “give me a crown”, “give me a blue shirt”, “give me a cape” or “give me glasses”.',
  '(an?|some|more) [NAME ](doors?|rooms?|fences?|towers?|schools?|shops?|beds?|tables?|ladders?|stairs|elevators?|lifts?|playgrounds?|statues?|chairs?|sofas?|mirrors?|lamps?|windows?|garages?|caves?|bench|benches)$':
    BUILDINGS,
  'field|pitch|court': ({ KIND }) =>
    KIND === 'ball' ? 'The field stays as it is. Try “make the goal bigger”.' : '',
  '(paths?|ways?|hallways?|corridors?|halls?) .*': ({ KIND }) =>
    KIND === 'maze'
      ? 'How the walls of the maze stand is fixed. Try “make the maze smaller” or “make the walls blue”.'
      : '',
  'road|track': ({ KIND }) => (KIND === 'race' ? 'The road stays as it is. Try “add 2 laps”.' : ''),
  '(add|put|make|want|need|have) [(an?|some|more|the) ][NAME ](sea|rivers?|lakes?|water|waterfalls?|beach|ocean)$':
    'Try “make it underwater” or “add a pool”.',
  '(add|want|more|some|put|enough) [more |some ][NAME ]trees[ (in|on|at|near|by|next to|all over|every\\w+)\\b.*]$':
    ({ WORLD }) =>
      WORLD === 'meadow'
        ? 'Try “more trees”.'
        : 'Trees grow in the forest. Try “make it a forest”.',
  // "i need to hit them only once", "they have too much health"
  '(too|so) (many|much) (hits?|shots?|lives|hearts?|health)|(hit|shoot) .* once|do (any|no|little) damage|(?<!\\bi )(dont|doesnt|never|wont) (die|pop|explode)|(kill|beat|shoot|hit)ing .* takes .*':
    ({ ENEMIES }) =>
      ENEMIES[0]
        ? `How often one has to hit somebody is fixed. Try “fewer ${ENEMIES[0].plural}” or “make the weapon faster”.`
        : '',
  // "the boss needs 20 hits"
  // But "i only have one heart left" speaks of the player.
  '(?<!\\b(i|we|she|he) [\\w+ ](have|has|had|got) .*)(NUMBER|more|many) (hits?|shots?|lives|hearts?)|(hit|shoot) [.* ](\\d+ times|twice)':
    ({ ENEMIES, HERO }, _, text) =>
      ENEMIES[0] && !text.includes(HERO.name)
        ? `How often one has to hit somebody is fixed. Try “more ${ENEMIES[0].plural}” or “make ${those(ENEMIES.slice(0, 1))} faster”.`
        : '',
  'steep\\w*|slopes?|hilly|uphill|downhill':
    'How steep the ground is stays so. Try “make me faster” or “make it harder”.',
  'troph(y|ies)|medals?|prizes?|rewards?|winner':
    'When you win there is confetti, and “Next level” brings a harder one. Try “give me a crown”.',
  'when|if|every time|each time|until|after': 'New rules are too hard for me.',
  '(flash ?)?lights?|lamps?|lanterns?|torch(es)?|candles?': 'Try “make it brighter”.',
  '(hoop|basket|net|ring)s? .*\\b(low|lower|high|higher|down)':
    'It hangs where it is. Try “make the hoop bigger”.',
  '(further|farther) apart|closer together|more space between':
    'Where everything stands, the game decides by itself.',
  'sky|clouds?|moon|sun|stars? in the sky':
    'The sky can change: try “make it night”, “make it sunset” or “make the sky pink”.',
  'background|scenery|landscape|^(make|play) (it|this) in .*': PLACES,
});
