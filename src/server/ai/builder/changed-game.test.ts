import { expect, test } from 'vitest';
import { changedGame } from './changed-game';
import type { Engine } from './follows';
import { newGame } from './wish';

const CAT = 'a cat that collects stars and runs away from ghosts';
const FOX = 'a fox jumps over lava and collects gems';
const SUMS = 'plus and minus up to 20';
const RACE = 'a panda races against dogs';

function reply(game: string, wish: string, engine: Engine = '3d'): string {
  try {
    return changedGame(newGame(game, engine), { wish, earlier: '' }, engine).said.join(' ');
  } catch (refused) {
    return `No: ${(refused as Error).message}`;
  }
}

test.each<[game: string, wish: string, answer: RegExp]>([
  // A name is no wish, whatever it sounds like.
  [CAT, 'Change the name of the game to The Lost Flowers', /^The game is called The Lost Flowers/],
  [
    CAT,
    'call it Mia and the Big Rain and make it snow',
    /snow now\. .* called Mia and the Big Rain/,
  ],
  [CAT, 'call the game zombie tag', /^The game is called Zombie Tag now\.$/],
  [CAT, 'make the cat pink and call it Star Hunt please', /pink now\. .* called Star Hunt now\.$/],
  [CAT, 'add a timer 1 minute', /^You have 60 seconds now\.$/],
  ['a car race', 'more time', /^No: .*You have all the time you want\.$/],
  ['a car race', 'i want 100 lives', /^No: There are no hearts to lose in a race/],
  ['police car', 'where is the siren', /^No: .*“it needs to go nee naw”/],
  [CAT, 'i want it to fly', /^You have wings now\.$/],
  [CAT, 'i want a fly', /flies now\.$|^There is one fly now\.$/],
  [CAT, 'can her name be biscuit', /^The cat is called Biscuit now/],
  [CAT, 'can we call her biscuit', /^The cat is called Biscuit now/],
  [CAT, 'my daughter finds the enemies scary, can you take them out?', /^The ghosts are gone\.$/],
  [CAT, 'the ghosts are scary, remove them', /^The ghosts are gone\.$/],
  [CAT, 'do it at night in a forest', /^It is night now\. You are among trees/],
  [CAT, 'i dont like the red things take them away', /^No: /],
  [CAT, 'add a big ghost boss', /^There is one big ghost now\. At the end/],
  // What is told of somebody new, and is so anyway.
  [CAT, 'put a monster in it that chases you', /^There is one monster now\.$/],
  [CAT, 'add a dolphin that is her friend and follows her', /^Your friend the dolphin [^.]*\.$/],
  [CAT, 'add a dog and he chases the cat', /^There is one dog now\.$/],
  [CAT, 'add a robot that fights for me', /^Your friend the robot goes along with you now\.$/],
  [CAT, 'add a dragon and it flies', /^There is one dragon now\. The dragon has wings now\.$/],
  ['a dinosaur game', 'the t rex should be huge and chase me', /^There are 3 big t-rexes now\.$/],
  ['a kart race', 'more cars to race against', /^There are 3 cars now\.$/],
  ['a cat jumps over water', 'put lava on the floor', /^Watch out for the lava now\.$/],
  // Wolves and dogs are much alike, ghosts and snakes are not.
  ['a cat runs away from 2 wolves', 'the dogs are too fast', /^The wolves are slower now\.$/],
  [CAT, 'the snakes are too fast', /^No: There are no snakes/],
  [CAT, 'it isnt fast', /^The cat is faster now\.$/],
  [CAT, 'make it go like 1000 miles an hour', /^The cat is faster now\.$/],
  [CAT, 'i want the cat to be pink and called Bella', /pink now\. The cat is called Bella now/],
  [CAT, 'i want him to have a sword', /^You can swing your sword/],
  [CAT, 'the ghosts are zombies', /^The ghosts are zombies now\.$/],
  [CAT, 'make her cuter', /^You have a pink ribbon now\.$/],
  ['soccer', 'i want to be the red team', / is red now\.$/],
  ['a car race', 'i want a police car', /^You drive a police car now\.$/],
  ['a car race', 'add a police car that tries to catch me', /^There is one police car now\.$/],
  [CAT, 'i dont like it', /^No: I am sorry! Tell me what/],
  [CAT, 'this is not minecraft', /^No: You are right/],
  [CAT, 'the ghosts should be blue with hats', /^The ghosts are blue now\. The ghosts have a hat/],
  ['a boy plays soccer', 'make it basketball', /^Throw the ball into the hoop/],
  ['a boy plays soccer', 'add a second ball', /^There are 2 footballs now\.$/],
  ['a boy plays soccer', 'make the field bigger', /^No: /],
  ['a boy plays soccer', 'first to 3 goals wins', /^You need 3 to win now\.$/],
  ['a boy plays soccer', 'first to 5 goals', /^No: .*like that already/],
  ['a boy plays soccer against bears', 'make the goalie slower', /^The bears are slower now\.$/],
  ['a boy plays soccer against bears', 'add 2 more goalies', /^There are 5 bears now\.$/],
  ['a boy plays soccer', 'the other team should be ducks', /^The enemies are ducks now\.$/],
  ['a boy plays soccer', 'give me a blue shirt', /^You have a blue shirt now\.$/],
  ['a boy plays basketball', 'hockey', /^No: .*“turn it into soccer”/],
  ['a boy plays basketball', 'turn it into soccer', /^Kick the ball into the goal/],
  ['ice hockey', 'turn it into soccer', /^Kick the ball into the goal/],
  ['my dog Max plays soccer', 'turn it into basketball', /^Throw the ball(?!.*called)/],
  ['a boy plays soccer', 'i want to be the goalkeeper', /^No: I heard “goalkeeper”/],
  ['a boy plays soccer against bears', 'play against bears', /^No: .*like that already/],
  ['a boy plays soccer', 'make it a soccer game', /^No: .*like that already/],
  ['a boy plays soccer', 'make it a harder match', /^It is harder now\.$/],
  [RACE, 'turn it into soccer against cats', /^Kick the ball.*enemies are cats now\.$/],
  ['a boy plays soccer', 'make the ball faster', /^No: .*“make the ball bigger”/],
  ['bowling', 'add more pins', /^No: I do not know how/],
  ['basketball with Captain Banana', 'make captain banana faster', /^The captain is faster now\.$/],
  ['a boy plays soccer', 'make the ball a pumpkin', /^The football is a pumpkin now\.$/],
  [CAT, 'i want to be the ghost', /^You are a ghost now\. The ghosts are cats now\.$/],
  [CAT, 'let me ride a horse', /^You are a cat on a horse now\.$/],
  ['a truck that delivers parcels', 'now i drive a bus', /^You drive a bus now\.$/],
  ['a vet game where i heal dogs', 'heal cats too', /^There are 3 cats now\.$/],
  ['serve cake to bunnies, and foxes hunt me', 'more foxes', /^There are 4 foxes now\.$/],
  ['build a house', 'add a cat', /^Your friend the cat goes along/],
  ['feed the lions', 'add a cute bunny', /^There is one bunny now\.$/],
  ['serve cake to bunnies', 'add hungry bunnies', /^There are 13 bunnies now\.$/],
  ['serve cake to bunnies', 'add a bunny friend', /^Your friend the bunny goes along/],
  ['a bee that brings honey home', 'fewer pots of honey', /^There are 8 pots of honey now\.$/],
  [SUMS, 'make the sums harder', /^You practise plus and minus up to 40 now/],
  [SUMS, 'make it easier', /^You practise plus and minus up to 10 now/],
  [SUMS, 'no minus', /^You practise plus up to 20 now/],
  [SUMS, 'only the 7 times table', /^You practise the 7 times table now/],
  [SUMS, 'make it about spelling and make the sky pink', /^You practise spelling now\. .*pink/],
  [SUMS, 'i want dinosaurs in it', /^3 dinosaurs/],
  [SUMS, 'more sums', /^There are \d+ stars now/],
  [SUMS, 'make me 3 times bigger', /^(?!.*practise)/],
  ['addition up to 20', 'add minus', /^You practise plus and minus up to 20 now/],
  [CAT, 'can you add times tables', /^Practise times tables! Run to the right answers before/],
  [RACE, 'make it a maths game', /^Practise plus and minus up to 20! Win 2 laps/],
  [FOX, 'add spelling', /^Practise spelling! Run to the right answers!/],
  // The ghosts stay as they are.
  ['a spelling game with ghosts', 'the words are to easy', /^You practise [^.]* long words now\.$/],
  [SUMS, 'the questions are too hard', /^You practise plus and minus up to 10 now/],
  [CAT, 'no maths', /^No: /],
  [CAT, 'run fast', /^The cat is faster now\.$/],
  [CAT, 'when he eats he should get bigger', /You get bigger .* eat the ghosts, too\.$/],
  [CAT, 'i want to get bigger when i eat', /You get bigger/],
  [CAT, 'make the cat grow', /You get bigger/],
  [CAT, 'make the ghosts grow when i eat', /^No: (?!.*already)/],
  [CAT, 'make the cat bigger', /^The cat is bigger now\.$/],
  ['a fish that eats and grows', 'he should not grow', /^You stay as big as you are\.$/],
  ['snake', 'make it longer', /^The snake is longer now\.$/],
  // A question gets its answer, and changes nothing.
  [CAT, 'how do you win', /^No: Collect all the stars/],
  [RACE, 'how do i steer', /^No: You drive with W/],
  [FOX, 'why did he die', /^No: You lose a heart when you fall into the lava\./],
  [CAT, 'can i save it', /^No: Your game is saved by itself/],
  [CAT, 'it lags', /^No: A game lags when/],
  [CAT, 'i want the old one back', /^No: Press “Undo last Build”/],
  [CAT, 'it was good yesterday can you make it like yesterday', /^No: Press “Undo last Build”/],
  [CAT, 'what do i press to jump', /^No: You walk with W/],
  // Whoever is not there is no unknown word.
  [
    CAT,
    'the snake is too slow',
    /^No: There is no snake in this game.* You are a cat.*“add a snake”/,
  ],
  [CAT, 'remove the dogs', /^No: There are no dogs in this game(?!.*“add dogs”)/],
  [CAT, 'my mum says no guns so can it be a water gun', /^You can squirt water:/],
  // A long story is too much at once.
  [
    FOX,
    'when you found all the keys a door opens and behind it there is a dragon who is hungry and if you give him a fish you can ride on him',
    /^No: That is too much for me at once.*“add a dragon”/,
  ],
  [CAT, 'the apples should be red', /^No: There are no apples in this game/],
  // A rule is more than its half.
  [CAT, 'when i collect 10 i want to get bigger', /^No: /],
  [CAT, 'I want a crown when I have 50 points', /^No: /],
  [RACE, 'make it so the platforms move up and down', /^No: /],
  [FOX, 'let me build blocks', /^No: /],
  // Of whom more is told than this builder knows comes all the same, and it says what is left.
  [CAT, 'add a parrot that screams', /^Your friend the parrot .* do “that screams”\.$/],
  [CAT, 'a house i can go inside', /^There is a house now\. But I do not know/],
  [FOX, 'a police that catches you if you steal', /^There is one police now\./],
  [CAT, 'make him so fat that the ground shakes when he lands', /^The cat is bigger now\. But/],
  [
    CAT,
    'I would like the enemies to be knights instead, and they should only run after you when they see you',
    /^The enemies are knights now\. But/,
  ],
  [RACE, 'id like the race to be on the beach with palm trees', /^You are at the beach now\. But/],
  [CAT, 'add a dragon that breathes fire and it is blue', /The dragon is blue now\./],
  // Why, for whom and what not are no wishes of their own.
  [CAT, 'MAKE IT SUPER DUPER HARD SO NOBODY CAN WIN EXCEPT ME', /^It is harder now\.$/],
  [CAT, 'i mean the hero blue not the sky', /^The cat is blue now\.$/],
  [CAT, 'turn of the music its annoying', /^The music is off\.$/],
  [CAT, 'make a easy mode for my sister', /^It is easier now\.$/],
  [CAT, 'this is the wrong animal i said hamster', /^You are a hamster now\.$/],
  [CAT, 'i cant see my cat because its so dark make it light', /The sun shines now\.$/],
  [CAT, 'ghosts? im scared of ghosts. can they be bunnies', /The ghosts are bunnies now\.$/],
  [CAT, 'delete half of the stars', /^There are 8 stars now\.$/],
  [RACE, 'dogs with sunglasses', /^There are 3 dogs now\. The dogs have sunglasses now\.$/],
  [RACE, 'no apples i want bananas and 20 of them', /There are 20 bananas now\.$/],
  [CAT, 'fox -> wolf', /^No: There is no fox/],
  [FOX, 'i want to jump over cars and not lava', /^No: /],
  [
    RACE,
    'Could you make the dogs a little slower? My daughter cannot win.',
    /^The dogs are slower now\.$/,
  ],
  [CAT, 'The cat should collect mice, not stars.', /^The stars are mice now\.$/],
  [CAT, 'can u delete the ghosts but keep one', /^There is one ghost now\.$/],
  [CAT, 'add a giant spider it should be the boss', /^There is one spider now\./],
  [CAT, 'the dogs look the same make one bigger', /^No: /],
  [CAT, 'my dad wants to race too make him a gorilla', /^No: /],
  [CAT, 'add a boss with like 100 hp', /^There is one boss now\. .*! But/],
  [
    CAT,
    'make the cat purple and the ghosts too',
    /^The cat is purple now\. The ghosts are purple now\.$/,
  ],
  [
    RACE,
    'make the dogs orange and give them crowns',
    /The dogs have crowns? now\.|The dogs have a crown now\./,
  ],
  [
    CAT,
    'i want my best friend emma in the game with pink hair',
    /^Your friend the kid goes along with you now\. The kid has pink hair now\.$/,
  ],
  // Whoever is only named comes; what is told of somebody is another matter.
  [CAT, 'can someone help me in the game like a fairy', /^Your friend the fairy goes along/],
  [CAT, 'and lina has a bunny', /^Your friend the bunny goes along/],
  [CAT, 'in night come the wolf', /^There is one wolf now\.$/],
  [CAT, 'a shark guards it', /^No: /],
  [CAT, 'not a cat', /^You are a (?!cat)/],
  [CAT, 'not a cat, a tiger', /^You are a tiger now\.$/],
  [CAT, 'at the end there is a big cake', /^There is one cake now\. .* do “at the end”\.$/],
  [CAT, 'put a castle at the end', /^There is a castle now\. .* do “at the end”\.$/],
  [CAT, 'add a friend, a little bird', /^Your friend the bird goes along with you now\.$/],
  [CAT, 'i want a friend and it should be a bird', /^Your friend the bird [^.]*\.$/],
  [CAT, 'add a pet', /^Your friend the dog goes along/],
  [CAT, 'add a princess, she is bad', /^There is one princess now\.$/],
  [CAT, 'add a dinosaur as the boss', /^There is one dinosaur now\. At the end/],
  [CAT, 'add a fairy enemy', /^There is one fairy now\.$/],
  [CAT, 'remove a star', /^There are 14 stars now\.$/],
  [CAT, 'put a witch but a nice one', /^Your friend the witch goes along with you now\.$/],
  [CAT, 'put my name on the top, my name is Emma', /^The game is called Emma now\.$/],
  [
    FOX,
    'my sister has a cat and it is called momo',
    /^Your friend the cat(?!.*The game is called)/,
  ],
  [CAT, 'give the cat a green tail', /^No: .*the colour of the fur/],
  [CAT, 'he jumps to low', /^You jump higher now\.$/],
  [
    CAT,
    'add a knight with a horse that has wings',
    /the knight goes .* the horse goes .* “that has/,
  ],
  [FOX, 'add a second jump', /^You can jump once more in the air/],
  [CAT, 'make it a foggy morning', /^There is fog now\. The sun shines now\.$/],
  [FOX, 'no not so fast', /^The fox is slower now\.$/],
  ['feed the bunnies', 'my bunny is called luna', /^No: .*Only you and the game can have a name/],
  ['a bunny learns the alphabet', 'make it easier', /^No: Good idea! .* You practise the alphabet/],
  [CAT, 'it is too fast', /^The cat is slower now\. The ghosts are slower now\.$/],
  [CAT, 'i have a dog at home', /^No: /],
  [CAT, 'a giant that stomps', /^There is one giant now\./],
  [CAT, 'skins that you unlock like gold and ninja', /^A hat shop [^.]*\.$/],
  [CAT, 'mario hat', /^You have a hat now\.$/],
  [CAT, 'the game is cheating', /^It is easier now\.$/],
  [CAT, 'the ghosts always win', /^The ghosts are slower now\.$/],
  [CAT, 'crown not hat', /^You have a crown now\.$/],
  [CAT, 'a princess in a castle', /^Your friend the princess .* There is a castle now\.$/],
  [CAT, 'a unicorn with wings and a crown', /The unicorn has a crown now\.$/],
  [CAT, 'it should get dark slowly', /^It is night now\.$/],
  [CAT, 'hot dogs', /^There are 10 hotdogs now\.$/],
  [CAT, 'make the bad guys cupcakes', /cupcakes now\. .* look like little bears\.$/],
  // What was heard helps to say it.
  [CAT, 'squirt the flowers', /^No: .*Try “add flowers”/],
  [CAT, 'can the letters be in rainbow', /^No: (?!.*“add letters”)/],
  // What a wish leaves out stays.
  [
    CAT,
    'can everything be purple but not the stars they should stay yellow',
    /^Everything is purple now\. The stars stay as they are\.$/,
  ],
  [
    CAT,
    'make everything except the sky green',
    /^Everything is green now\. The sky stays as it is\.$/,
  ],
  [
    CAT,
    'make everything red except the ground and the sky',
    /^Everything is red now\. The ground stays as it is\. The sky stays as it is\.$/,
  ],
  [CAT, 'make everything faster but not the ghosts', /^The cat is faster now\. The ghosts stay/],
  // Who comes along is no rival, whoever else races.
  [RACE, 'my dragon should come with me', /^Your friend the dragon goes along with you now\.$/],
  [RACE, 'can my dog come with me everywhere', /^Your friend the dog goes along with you now\.$/],
  [RACE, 'i want a baby horse too that walks behind', /^Your friend the horse [^.]*\.$/],
  [RACE, 'add a horse', /^There is one horse now\.$/],
  [RACE, 'can she have a friend called Bella who helps her', /^Your friend the kid goes along/],
  [RACE, 'add hurdles', /^Jump over the hurdles now\.$/],
  [RACE, 'no hurdles', /^No: /],
  ['a horse race with hurdles', 'no hurdles', /^The hurdles are gone\.$/],
  ['dodge the meteors', 'make the meteors bigger', /^The meteors are bigger now\.$/],
  ['a horse that jumps', 'make the fences higher', /^The fences are higher now\.$/],
  ['obby', 'make the lava rise', /^Climb the tower before the lava gets you: it is rising!/],
  ['obby', 'make it a mountain to climb', /^Climb the mountain/],
  ['a horse race', 'turn it into a maze', /The game is called Horse in the Big Maze now\.$/],
  ['a horse race called Pony Race', 'turn it into a maze', /horses\.$/],
  ['obby', 'make the sun rise', /^(?!Climb)/],
  ['a horse that jumps', 'more fences', /^There are 25 fences now\.$/],
  ['a horse that jumps', 'no fences', /^Watch out for the water now\./],
  // Words in the order of another language, and words that sound like another.
  [CAT, 'how i can win', /^No: Collect all the stars/],
  [CAT, 'which is key for jump', /^No: You walk with W/],
  [FOX, 'where i must go', /^No: Jump to the golden island/],
  [CAT, 'make everybody bigger except me', /^No: I do not know/],
  [CAT, 'NO NOT THAT ONE I SAID A DRAGON', /^There is one dragon now\.$/],
  [CAT, 'Can the beginning be at night and then it slowly gets morning?', /^The sun moves now/],
  // A wish is no fault, and a fault no wish.
  [
    CAT,
    'it should rain and then theres mud and you get stuck',
    /^It rains now\. But .*“there is mud”/,
  ],
  [CAT, 'Their is a whole in the wall and I fell out of the world', /^No: That should not happen/],
  [
    CAT,
    'every time you get a star it asks a question and if its wrong you lose',
    /^No: .*New rules/,
  ],
  [CAT, 'i dont like the grass its ugly', /^No: .*“make the ground yellow”.*“another place”/],
  [RACE, 'more turns in the road and a ramp', /^No: .*The road stays as it is/],
  // Some words say another thing together.
  [CAT, 'Can I have a second player with the WASD keys?', /^No: /],
  [CAT, 'and a bucket to get more water when its empty', /^No: /],
  [CAT, 'make it first person so i see my hands', /^No: .*Hold the right mouse button/],
  [CAT, "Player 2 can't jump, only player 1 can, and that's unfair", /^No: .*for one player/],
  [CAT, 'what else can you do', /^No: Tell me what to change!/],
  // What comes close suits the wish.
  [CAT, 'add a jumpscare', /^No: .*Try “make it night”/],
  [CAT, 'give the ghosts guns', /^Look out, the ghosts can shoot their toy guns at you!/],
  [CAT, 'a coat with a lion on it', /^No: .*Try “give me a crown”/],
  [CAT, 'i want a ramp', /^No: I have no ramp yet.*try “add a castle”/],
  [CAT, 'can i play this on my moms phone', /^No: Your game plays on this computer/],
  [CAT, 'make the ghosts explode', /^No: .*“give me a sword”/],
  // Who one is, though somebody has it already, or is a girl now.
  ['a horse jumps over fences', 'make it a white horse and call her Bella', /white.* called Bella/],
  [CAT, 'i want it to be a rainbow cat', /all the colours of the rainbow/],
  [CAT, 'i want a lion not that one', /^You are a lion now\.$/],
  ['a superhero who flies', 'change the person to a girl', /^You are a girl superhero now\.$/],
  ['a princess in a castle', 'i want to be a boy', /^You are a prince now\.$/],
  ['a boy plays soccer', 'can i be messi', /^You are a footballer now\. You have a blue shirt/],
  ['a boy plays soccer', 'i want to play against someone', /^No: You play against .*two players/],
  [CAT, 'i dont like this one make a game with a pirate', /^This is a new game: Pirate/],
  [CAT, 'i dont like this one', /^No: I am sorry/],
  // What is so already, and shall be more so.
  [
    'a haunted house at night',
    'make it scary, its not scary at all',
    /^There are \d+ ghosts now\.$/,
  ],
  [CAT, 'make it dark and something is chasing you', /^It is night now\. There are \d ghosts/],
  ['a ninja fights zombies', 'when you kill them you get gems', /^Whoever you beat leaves gems/],
  [CAT, 'when you kill them you get coins', /^No: /],
  [
    'dodge falling rocks',
    'more rocks and make them fall faster',
    /^More rocks fall now\. .* faster/,
  ],
  ['dodge falling rocks', 'less rocks', /^Fewer rocks fall now\.$/],
  ['a ninja climbs a tower', 'make the tower taller', /^There are \d+ platforms now\.$/],
  ['a mermaid', 'purple tail', /^You have a purple tail now\.$/],
  [
    CAT,
    'the ghosts should come faster and be bigger',
    /^The ghosts are faster.* ghosts are bigger/,
  ],
  // Nothing is left out without a word.
  [
    'a boy plays soccer',
    'make the goal bigger and the goalie worse',
    /goal is bigger.* slower now/,
  ],
  [CAT, 'make everything pink and glittery', /pink now\. But .*“glittery”/],
])('in the game of "%s" answers "%s"', (game, wish, answer) => {
  expect(reply(game, wish)).toMatch(answer);
});

const TWO = 'a 2 player game where a cat collects stars';

test.each<[game: string, wish: string, answer: RegExp]>([
  [CAT, 'two players', /^Two can play now\. Player 2 is a blue cat and has the arrow keys/],
  [CAT, 'my sister wants to play too', /^Two can play now\./],
  [CAT, 'how can my brother play', /^Two can play now\./],
  [CAT, 'let my brother be a dog', /^Player 2 is a dog and has the arrow keys/],
  [CAT, 'can i play with friends online', /^No: .*“two players”.*Publish/],
  [TWO, 'make player 2 red', /^Player 2 is red now\.$/],
  [TWO, 'give my sister a crown', /^Player 2 has a crown now\.$/],
  [TWO, 'make the blue cat a fox', /^Player 2 is a fox now\.$/],
  [TWO, 'remove my friend', /^You play alone now\.$/],
  [TWO, 'how do i play', /^No: Player 2 .* you have W, A, S, D/],
  [CAT, 'make it for two players and add 5 ghosts', /^Two can play now.* ghosts now\.$/],
  [TWO, 'make me red', /^The cat is red now\.$/],
  [TWO, 'only one player', /^You play alone now\.$/],
  [TWO, 'two players', /^No: .*like that already/],
  [TWO, 'which keys does player 2 have', /^No: Player 2 is a blue cat and has the arrow keys/],
])('who plays "%s" may be changed: "%s"', (game, wish, answer) => {
  expect(reply(game, wish)).toMatch(answer);
});

test('names only examples that the open game can follow', () => {
  expect(reply(CAT, 'make the ghosts explode')).toContain('“give me a sword”');
  const page = reply(CAT, 'make the ghosts explode', 'page');
  expect(page).not.toContain('sword');
  expect(page).toContain('“turn it into a shooting game”');
  expect(reply(CAT, 'add a map', '2d')).toMatch(/^No: A map works only in 3D games so far/);
  expect(reply(CAT, 'how do i walk', '2d')).not.toContain('look around');
});
