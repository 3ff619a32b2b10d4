import type { Kind } from './settings';

/** Changes that suit each kind of game. */
export const IDEAS: Record<Kind, string[]> = {
  jump: ['make the level longer', 'add 3 slimes', 'make it night', 'add 5 stars', 'make it snow'],
  collect: [
    'make the world bigger',
    'make it snow',
    'make the player faster',
    'add 5 stars',
    'add a boss',
  ],
  race: [
    'add another lap',
    'make the kart gold',
    'make the rivals faster',
    'add a dragon',
    'make it snow',
  ],
  shoot: [
    'add another wave',
    'make the zaps pink',
    'make it night',
    'add 2 skeletons',
    'add 5 stars',
  ],
  maze: [
    'make the maze bigger',
    'add 2 ghosts',
    'make the walls orange',
    'add 5 gems',
    'make it night',
  ],
  ball: [
    'make the ball bigger',
    'add another robot',
    'make me faster',
    'add a second ball',
    'make it night',
  ],
};

/** "make it better", "more fun": the player leaves it to the builder. */
export const WANTS_IDEA =
  /^(?:please |can you )?(?:make (?:it|this|the (?:game|race|level)|everything) (?:look |be )?|it (?:should be|needs to be) |)(?:more |way |much |a lot |even )*(?:better|fun|funnier|cooler|cool|awesome|good|nice|nicer|pretty|prettier|beautiful|amazing|epic|interesting|exciting|boring)(?: for (?:me|us|my \w+))?\W*$|(?<!\b(?:when|if|until) )\b(?:it|this|game)(?:['’]?s| isn?t?| looks?) (?:so |too |very |really |a bit )*(?:boring|empty|plain|(?<=isnt.*)fun)\b|^i am (?:so |very )?bored\b|\balways the same\b|\b(?:nothing|(?:not|arent|isnt) enough(?: things| stuff)?) to do\b|^(?:(?:can|could) you |i want |give me )?(?:add |change |do |make )?(?:something|anything|(?:more )?(?:stuff|things))(?: (?:new|cool|fun|funny|crazy|else|surprising|random|special|to do))(?:,? (?:but|and) .*)?$|^(?:surprise me|add a surprise)$|^(?:add|change) (?:something|anything|(?:more )?(?:stuff|things))$/i;

/** New games for whoever has no idea. */
export const SURPRISES = [
  'a penguin that jumps over lava and collects fish',
  'a unicorn kart race against dragons in candyland',
  'a mouse that looks for cheese in a maze with a cat',
  'an astronaut that zaps aliens in space',
  'a fox that collects berries and runs away from bears',
  'a dog that plays soccer against robots',
  'a frog that hops over chocolate and collects donuts',
  'a wizard who fights skeletons at night',
  'a turtle that collects pearls underwater and runs away from sharks',
];
