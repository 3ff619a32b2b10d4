import { wordList } from './word-list';

/** By whom the list of creatures draws them, and who looks much alike. */
const ALIKE: Record<string, string> = {
  person: 'human parent neighbor neighbour customer guest villager worker',
  boy: 'student pupil bully papa daddy gentleman nephew grandson twin teenager prankster',
  girl: 'scout mama mommy lady auntie niece',
  teacher: 'principal librarian',
  chef: 'waiter',
  pirate: 'sailor captain',
  gladiator: 'roman',
  fairy: 'angel',
  robot: 'cyborg',
  octopus: 'kraken',
  elephant: 'mammoth',
  eagle: 'phoenix griffin',
  troll: 'gremlin orc',
  dog: 'husky poodle pug dachshund bulldog retriever labrador corgi chihuahua terrier dalmatian beagle',
  dinosaur: 'triceratops raptor velociraptor brachiosaurus stegosaurus pterodactyl dinosaurus',
  snake: 'cobra python viper anaconda',
  monkey: 'chimp chimpanzee orangutan baboon',
  bird: 'pelican stork robin sparrow woodpecker hummingbird puffin canary budgie dodo',
  lizard: 'axolotl newt salamander iguana',
  bull: 'yak bison buffalo ox',
  deer: 'antelope gazelle elk',
  pig: 'boar warthog piglet',
  fish: 'eel clownfish stingray piranha pufferfish starfish shrimp',
  whale: 'orca',
  bee: 'hornet bumblebee',
  beetle: 'mosquito firefly cockroach centipede',
  spider: 'tarantula',
  squirrel: 'meerkat',
  otter: 'weasel',
  bear: 'grizzly',
  tiger: 'lynx cougar',
  horse: 'stallion pegasus',
  police: 'sheriff guard',
  thief: 'outlaw smuggler',
  wizard: 'sorcerer warlock',
  witch: 'sorceress',
  knight: 'archer barbarian',
  monster: 'mutant cyclops devil ogress',
  clown: 'jester',
  explorer: 'miner hunter',
  farmer: 'lumberjack zookeeper scarecrow shepherd',
};

export const LOOK_ALIKES = wordList(
  Object.fromEntries(
    Object.entries(ALIKE).flatMap(([drawn, names]) =>
      names.split(' ').map((name) => [name, drawn]),
    ),
  ),
);
