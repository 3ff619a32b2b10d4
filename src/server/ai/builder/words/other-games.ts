import { activityIn } from './activities';
import { plain } from './plain';

/**
 * Games of other makers, and of other kinds. What the builder makes of one is a game of our own, with our
 * own hero, world and name: nobody in it looks like the known one. Of what it has no such kind, it says so.
 */
const OF_OUR_OWN: [asked: RegExp, game: string][] = [
  [/\bmario ?kart\b|\bmcqueen\b/i, 'a raccoon kart race against 3 bears'],
  [
    /\b(?:fnaf|five nights|freddy\W?s?|poppy playtime|huggy|granny game|slender ?man)\b/i,
    'a boy that looks for keys in a maze with 2 monsters at night',
  ],
  [
    /\b(?:snow white|cinderella|rapunzel|sleeping beauty|belle)\b/i,
    'a princess that collects gems and runs away from wolves',
  ],
  [
    /\b(?:red riding hood|hansel (?:and|&) gretel|goldilocks|pinocchio|peter pan)\b/i,
    'a girl that collects berries and runs away from wolves',
  ],
  [/\bgrinch\b/i, 'an elf that collects presents and runs away from trolls'],
  [/\b99 nights\b/i, 'a boy that collects 12 berries at night and runs away from wolves'],
  [/\bcrossy road\b/i, 'a duck that jumps over water'],
  [/\bgeometry dash\b/i, 'a robot that jumps over lava'],
  [
    /\b(?:fall guys|stumble guys|tower of hell)\b/i,
    'a panda that jumps over water on 24 platforms',
  ],
  [
    /\b(?:grow a garden|stardew|animal crossing|hay ?day)\b/i,
    'a farmer that collects 15 carrots and runs away from foxes',
  ],
  [/\bskibidi(?: toilets?)?\b/i, 'a raccoon that zaps robots'],
  [/\bbrain ?rots?\b/i, 'a raccoon that collects 12 eggs and runs away from robots'],
  [/\bninja turtles?\b|\btmnt\b/i, 'a samurai frog that zaps robots'],
  [/\bprincess peach\b/i, 'a queen that jumps over water and collects coins'],
  [
    /\b(?:black panther|ant-? ?man|captain america|wonder woman|pink panther)\b/i,
    'a superhero fox that zaps robots',
  ],
  [/\bfinding (?:nemo|dory)\b/i, 'a turtle that looks for her friend in a maze underwater'],
  [/\bkung fu panda\b/i, 'a ninja otter that zaps thieves'],
  [/\b(?:waldo|wally)\b/i, 'a boy that looks for a clown in a maze'],
  [/\bgodzilla\b|\bking kong\b/i, 'a giant crocodile that zaps robots'],
  [/\blabubus?\b/i, 'a girl that collects toys'],
  [/\bghost ?busters?\b/i, 'a raccoon that zaps ghosts'],
  [/\bdonkey kong\b/i, 'a goat that jumps over lava and collects carrots'],
  [/\bjungle book\b/i, 'a parrot that jumps over water and collects bananas'],
  [/\bminions?\b/i, 'a hamster that collects bananas'],
  [/\bninjago\b|\bnaruto\b|\bdragon ball\b/i, 'a wizard that zaps robots'],
  [/\btoy story\b/i, 'a bear that collects toys'],
  [/\b(?:moana|vaiana|encanto|lilo|stitch)\b/i, 'an otter that collects shells'],
  [/\bhello kitty\b/i, 'a koala that collects cakes'],
  [/\bsplatoon\b/i, 'a frog that zaps snails, blue zaps'],
  [/\btransformers?\b/i, 'a knight that zaps robots'],
  [/\btrain your dragon\b/i, 'a lizard that jumps over clouds and collects gems'],
  [
    /\b(?:super )?(?:mario|luigi)(?: (?:bros|kart))?\b/i,
    'a fox that jumps over water and collects coins',
  ],
  [/\bsonic\b/i, 'a fast squirrel that jumps over water and collects stars'],
  [/\bpac-?\s?man\b/i, 'a hamster that collects berries in a maze and runs away from 4 robots'],
  [/\b(?:pok[eé]mons?|pikachu|charizard|eevee)\b/i, 'a girl that catches 6 slimes and 4 dragons'],
  [/\bback ?rooms\b/i, 'a boy that looks for keys in a maze with a monster at night'],
  [/\bonly up\b/i, 'a monkey that jumps over clouds on 30 platforms'],
  [/\bsubway surf\w*|\btemple run\b/i, 'a raccoon that jumps over water and collects coins'],
  [
    /\belsa\b|^(?:the |like )?frozen(?: game| movie| 2)?$/i,
    'a penguin that collects fish in the snow',
  ],
  [/\bspider-?\s?(?:man|girl)\b/i, 'a ninja frog that jumps over water and collects stars'],
  [
    /\b(?:bat|iron|super)-?\s?(?:man|girl|woman)\b|\b(?:hulk|avengers|marvel)\b/i,
    'a superhero cat that zaps robots',
  ],
  [/\b(?:star wars|jedi)\b/i, 'an astronaut that zaps robots in space'],
  [/\b(?:harry potter|hogwarts)\b/i, 'a mouse that looks for keys in a maze'],
  [/\bpaw patrol\b|\bbluey\b/i, 'a bear that rescues 10 kittens'],
  [/\b(?:barbie|peppa\w*)\b/i, 'a bunny that collects flowers'],
  [/\bjurassic\b/i, 'a turtle that collects eggs'],
  [/\bflappy ?bird\b/i, 'a frog that jumps over clouds and collects stars'],
  [
    /\bthe lion king\b|^lion king\b(?! of)/i,
    'an elephant that collects apples and runs away from crocodiles',
  ],
  [/\bmy little pony\b/i, 'a zebra that jumps over clouds and collects apples'],
  [/\bfruit ninja\b/i, 'a raccoon that collects fruit'],
  [/\bzelda\b/i, 'a fox that looks for gems in a maze with slimes'],
];
/** Games that the application has ready in a manner of its own. */
const READY = /\b(?:minecraft|fortnite|among us)\b/i;
/** Of these a game can be made that comes near, but each is more than its thing. */
const CHORES =
  /\b(?:cooking|baking|farming|fishing|dance|dancing) (?:game|match|simulator)\b|^(?:a |play )?(?:fishing|cooking|baking|farming|dancing|pool|cards)(?: (?:with|against|where|for)\b.*)?$/i;

/** What the builder makes of a game that others have made: one of that kind, in words that it knows. */
export function ofOurOwn(text: string): string | undefined {
  return OF_OUR_OWN.find(([asked]) => asked.test(text))?.[1];
}

/** What is left of a wish without the names of such games. */
export function withoutGamesOfOthers(text: string): string {
  return OF_OUR_OWN.reduce(
    (rest, [asked]) => rest.replace(new RegExp(asked.source, 'gi'), ' '),
    text,
  ).trim();
}

export function isMadeByOthers(text: string): boolean {
  return READY.test(text) || ofOurOwn(text) !== undefined;
}

/** Half of a game with rules of its own would only disappoint. */
export function isOtherGame(text: string): boolean {
  return activityIn(text) !== undefined || CHORES.test(text.trim());
}

const SMALL_TALK = new Set(
  'am a an another different other else any anything be best build can choose cool could create do dont ever even for fun funny game games give good great i idea idk if i’d is it just kids know let like make me my new nice no one ones pick play please random so some something surprise that the thing to u up us want whatever what whichever would wanna you your really super very awesome amazing epic interesting 2d 3d flat first have very hard easy difficult impossible calm relaxing peaceful quiet cozy nobody can win not too player players two 2 multiplayer'.split(
    ' ',
  ),
);

/** For whom it is says nothing of the game. */
const FOR_WHOM =
  /\bfor (?:me and )?(?:my|a|an|the) (?:(?:little|small|big|baby|best|younger|older|\d+) )*(?:brother|sister|bro|sis|cousin|friend|mom|mum|dad|grandma|grandpa|class|kid|toddler)s?\b|\b(?:and )?(?:he|she)(?: is|['’]?s) (?:only )?\w+(?: years?)?(?: old)?\b/gi;

/** "make a game", "surprise me": whatever the builder likes. */
export function wantsAnyGame(text: string): boolean {
  const words = plain(text.replace(FOR_WHOM, ' ')).match(/[\p{L}\d]+/gu) ?? [];
  return (
    words.every((word) => SMALL_TALK.has(word)) &&
    /\b(?:games?|surprise|any\w*|something|whatever|idk|choose|pick|random|dont know|no idea)\b/i.test(
      words.join(' '),
    )
  );
}
