/*
 * Answers a question about a ready game with a fixed sentence, or gives null when no sentence here
 * fits. The wish is first brought into a plain form, then either taken whole as a question or cut
 * down to the question inside it. The scripts named in the game's own script decide which entries
 * of GAMES count, and the way of asking decides which of their rows are searched. The first row
 * that fits wins, so the order of games, and of rows within a game, is part of the meaning: narrow
 * patterns stand before wide ones, and ANYWHERE comes last. A pause is looked at only when no row
 * has answered. The tables are constants and their patterns have no g flag, so one call leaves
 * nothing behind for the next.
 */
import { ON_OTHER_DEVICE } from '../replies/answers';
import { plain } from '../words/plain';

// What one asks of a ready game in its first minutes, and what its recipes say to that. `ways.ts` answers wishes as
// well, so its words are wide: a question of which one word means something else there gets its row here.

type Rows = [about: RegExp, answer: string][];

/** By how somebody asks: “how” looks into `what` as well, and “can i …” only into `can`, as it may be a wish. */
interface Asked {
  /**
   * Searched only for questions that HOW recognises, and within one game before the what rows. In
   * a race "how do i jump" meets the row that says a car cannot jump by itself, long before
   * ANYWHERE would tell the player to press Space. "how many" and "how far" are not such questions
   * and skip these rows altogether, so an answer for them has to stand under what. A question such
   * as "which key do i press" does come here, though it does not begin with how.
   */
  how?: Rows;
  /**
   * Takes every question that is neither why nor can, and is also the second place to look for a
   * how question. That is why some of its patterns begin with "how do", as the one in the obby for
   * getting to a place. "how many towers can i build" reads these rows alone and gets the answer
   * that one tower fits on each pad. A wide word in a row here therefore also catches how
   * questions that the how rows of the same game have let pass.
   */
  what?: Rows;
  /**
   * Searched alone for a question that begins with why, with no second look into what. An answer
   * that should serve both ways of asking has to stand in both lists, as the one about passed and
   * coming gates does in the race. ANYWHERE has no such rows, so a why question is answered by the
   * matching entries of GAMES or, if it speaks of a pause, by the sentences about that. On the
   * plaza, whose entry has none either, other why questions end in null.
   */
  why?: Rows;
  /**
   * Searched alone, so a question that begins with can is answered only where a row was written
   * for just that. In the obby "can i get money" gives null, although the what rows of that game
   * have an answer for the word money: the player may be wishing for some. Before adding a wide
   * word here, consider that it takes such wishes away, because any answer from this table is
   * returned in place of null.
   */
  can?: Rows;
}

/**
 * Used in two places, and in one of them not at the beginning of a sentence: the kitchen puts it
 * behind a colon and makes its first letter small, which gives "Find all of them, and you win: you
 * see “YOU WIN!”, and it rains confetti." So it has to begin with a word that may be written
 * small, and must not be empty, as its first character is read while the table is built. It also
 * has to be declared above GAMES, since that table uses its value at once.
 */
const WIN_CARD = 'You see “YOU WIN!”, and it rains confetti.';
/**
 * Shared by the obby, the zombies, the race and the kitchen. It gives way when coins have been
 * added: the entry for coin.gd stands above those games in the table, so with obby_game.gd alone
 * "is there money" finds this sentence, and with coin.gd beside it the same question finds the one
 * that coins lie near the start. The kitchen is shut out of that coin entry by its lookahead and
 * keeps this answer. Moving the coin entry further down would make a game with coins deny them.
 */
const NO_COINS = 'There is no money in this game. For some coins to find try “add coins”.';

/** By the scripts that a game is made of. */
const GAMES: [made: RegExp, asked: Asked][] = [
  [
    /\/parts\/wings\.gd/,
    {
      how: [
        [
          /\b(?:get|come|go|fly) (?:back )?down\b|\b(?:land|stop flying)$/,
          'Let go of Space, and you come down.',
        ],
      ],
    },
  ],
  [
    // Where they are a wish that came true.
    /^(?!.*\/(?:biome_farm|biome_kitchen|pet_sim|tower_defense|tycoon_game)\.gd).*\/coin\.gd/s,
    { what: [[/\b(?:coins?|money)\b/, 'Coins lie near the start: walk into them.']] },
  ],
  [
    /\/parts\/friend\.gd/,
    {
      what: [
        [
          /\b(?:some|any)(?:body|one)\b|\bcustomers?\b|\bwith (?:him|her|them)$/,
          'Whoever you have wished for runs along beside you.',
        ],
      ],
    },
  ],
  [
    /\/obby_game\.gd/,
    {
      how: [
        [/\bwalls\b/, 'The steps lie left and right in turn: jump from one side to the other.'],
        [/\bmake\b.*\blevels?\b/, 'I build the stages: try “more stages” or “make it harder”.'],
        [
          /\b(?:ladder|climb|rungs)\b/,
          'Walk against the ladder and keep on walking: you climb up.',
        ],
        [
          /\b(?:wire|rope|beam|balance|thin)\b/,
          'Turn the view until you look straight along it, and then only walk ahead.',
        ],
        [
          /\b(?:higher|further|farther|far|up there|over the|across|next (?:one|platform|block))\b/,
          'Hold Shift to run, and press Space at the very edge. It is easier with “make me jump higher”.',
        ],
        [/\b(?:coins?|money|gold|rich)\b/, NO_COINS],
        [/^how do i start$/, 'Walk ahead and onto the first platform: the clock runs.'],
      ],
      what: [
        [/\b(?:yellow|gold(?:en)?)\b/, 'The golden gate at the end is the finish.'],
        [/\brecords?\b|\bold times\b/, 'TOP 5 shows your five best times.'],
        [/\bsame\b/, 'Yes, it is the same way each time, so you get better and better.'],
        [
          /\b(?:hurt|dangerous|bad)\b/,
          'Nothing hurts here: whoever touches the lava goes on from the last checkpoint.',
        ],
        [
          /\b(?:hurry|be fast)\b/,
          'Take all the time you like: the clock only shows how fast you were.',
        ],
        [
          /\bhardest\b/,
          'The stages get harder one after the other, so the last one is the hardest.',
        ],
        [
          /^what if\b.*\b(?:fall|die|lava|miss|touch|lose)\b/,
          'Then you go on from the last checkpoint.',
        ],
        [
          /\b(?:ladder|climb|rungs)\b/,
          'Walk against the ladder and keep on walking: you climb up.',
        ],
        [
          /\b(?:bar|thing)\b.*\b(?:turns?|spins?|spinning|turning)\b/,
          'The bar that turns is lava, too: wait until it has passed, and then run.',
        ],
        [
          /\b(?:tomorrow|close (?:it|the game))\b/,
          'Each checkpoint is saved: next time you go on from there.',
        ],
        [
          /\b(?:much longer|how far|still to go|stages? (?:are )?left)\b/,
          'At the top you see in which stage you are, and how many there are.',
        ],
        [
          /^how do (?:i|you|we) (?:get|come) to\b/,
          'Jump from platform to platform, straight ahead, and stay away from the lava.',
        ],
        [
          /\b(?:get|happens) .*\b(?:win|finish|end)\b/,
          'You see your time, and the five best ones.',
        ],
        [/\btop (?:5|five)\b/, 'TOP 5 shows your five best times.'],
        [
          /\b(?:numbers?|thing|text|writing)\b.*\b(?:top|screen|up there|above)\b/,
          'At the top you see in which stage you are, and your time.',
        ],
        [/\bsav(?:e|ed)\b/, 'Each checkpoint is saved: next time you go on from there.'],
        [
          /\bwhich way\b|^where (?:to|do i|should i|must i) (?:have to )?(?:go|run|walk|jump)\b/,
          'Straight ahead, from platform to platform: the finish is behind the last stage.',
        ],
        [
          /\b(?:lives|hearts|tries)\b|\bdie\b/,
          'You can try as often as you like: whoever falls goes on from the last checkpoint.',
        ],
        [/\bgreen\b/, 'A checkpoint is green once you have reached it.'],
        [/\b(?:coins?|money)\b/, NO_COINS],
      ],
      can: [
        [
          /\b(?:start|go on|begin)\b.*\b(?:where|there|here|from)\b/,
          'Yes: whoever falls goes on from the last checkpoint.',
        ],
      ],
      why: [
        [
          /\b(?:back|beginning|start|again|die|dead|lose|lost)\b/,
          'Whoever falls, or touches the lava, goes on from the last checkpoint.',
        ],
        [/\b(?:time|clock|timer)\b/, 'The clock runs until you are at the finish.'],
      ],
    },
  ],
  [
    /\/zombie_spawner\.gd/,
    {
      why: [
        [
          /\b(?:come back|still|more|again)\b/,
          'Each wave brings new zombies, until you have beaten the last one.',
        ],
        [/\btime is (?:up|over)\b/, 'Not all zombies were beaten by then. Try “more time”.'],
      ],
      how: [
        [
          /\b(?:kill|beat|hit|hitting|fight|fighting|attack|defeat|swing|stop) ?(?:them|it|him|the zombies?|zombies?|monsters?|someone|somebody)?(?: with .*)?$/,
          'Go near a zombie and press E: a few hits, and it is gone. You can jump on its head, too.',
        ],
        [
          /\b(?:away|hide|escape|safe)\b/,
          'The zombies always know where you are, but you are faster: hold Shift and run.',
        ],
        [
          /\b(?:better|stronger|bigger|new|other|another) (?:sword|weapon|gun)\b/,
          'There is one sword for all. Try “a stronger sword”.',
        ],
        [
          /\b(?:heal|healthy?|hearts?|lives|life)\b/,
          'Your health is full again in the next round. Try “more health” or “make Sam a healer”.',
        ],
      ],
      what: [
        [
          /\b(?:strongest|biggest|fastest)\b/,
          'All zombies are as strong, but some are a little faster.',
        ],
        [/\bheart\b/, 'The number beside the heart is your health: each hit takes some of it.'],
        [
          /^where (?:is|are)\b.*\b(?:zombies?|they|last one)$/,
          'They come to you by themselves: turn around, and wait for them.',
        ],
        [
          /\b(?:have|need) to\b.*\ball\b/,
          'Yes: you win when all zombies of all waves are beaten before the time is up.',
        ],
        [
          /^(?:do|does|are|will) (?:they|the zombies?|it) .*\b(?:stronger|harder|faster|more)\b/,
          'More zombies come with each wave.',
        ],
        [/\b(?:blue|light|beam|laser)\b/, 'That is your friend, who shoots at the zombies.'],
        [
          /\bdamage\b|\bhow (?:many (?:hits|times)|often)\b/,
          'A few hits with the sword beat a zombie.',
        ],
        [
          /\bget (?:more |some |new )?(?:life|lives|health|hearts?)\b/,
          'Your health is full again in the next round. For more try “more health”.',
        ],
        [/\b(?:ammo|bullets?)\b/, 'You have a sword, which needs no ammo: press E to hit.'],
        [
          /\b(?:are|still) (?:\w+ )*left\b|\bnumbers?\b/,
          'At the left you see which wave it is, and how many zombies are left of it.',
        ],
        [
          /\btime\b.*\b(?:up|over|out|gone|zero)\b/,
          'Whoever has not beaten all zombies by then loses. Try “more time”.',
        ],
        [
          /\bnext (?:wave|one|zombies)\b/,
          'The next wave comes a few seconds after the last zombie is beaten.',
        ],
        [
          /\b(?:i|we) (?:die|am dead|lose|get (?:bitten|killed|caught))\b|\b(?:touch|bite|catch|get) me\b/,
          'Each hit takes some of your health. Without any the round is over, and you can play again.',
        ],
        [
          /\b(?:hide|safe|escape)\b/,
          'No place is safe: the zombies always know where you are. But you are faster than they are.',
        ],
        [/\b(?:drop|loot|give me|leave)\b/, 'Whoever is beaten drops nothing.'],
        [/\b(?:coins?|money)\b/, NO_COINS],
        [/\bget .*\b(?:win|finish)\b/, WIN_CARD],
      ],
      can: [
        [
          /^can (?:they|the zombies?) .*\b(?:in|into|inside|climb|jump|swim|up)\b/,
          'Yes, they come after you wherever you go.',
        ],
        [
          /^can (?!i\b|we\b|you\b|they\b|(?:the )?(?:zombies?|monsters?|enem)\w*)(?:\w+ ){1,2}(?:die|get (?:hurt|killed|bitten))$/,
          'No, nobody can hurt your friend.',
        ],
      ],
    },
  ],
  [
    /\/race_laps\.gd/,
    {
      how: [
        [/\bdoor\b/, 'There is no door to open: go to the car and press E.'],
        [/\b(?:out|leave|exit|walk)\b/, 'Press E once more, and you get out.'],
        [
          /\b(?:turn|steer|left|right|corner|curve)\b/,
          'A and D steer the car, and so do the arrow keys.',
        ],
        [
          /\bstart (?:the )?(?:race|racing|clock|time)\b|^how do i (?:start|race|begin)$/,
          'Get into the car with E and drive through the START gate: then the clock runs.',
        ],
        [
          /\b(?:faster|fast|speed|quicker|better time)\b/,
          'Drive over the pads with arrows. Or try “make the car faster”.',
        ],
        [/\bjump\b/, 'A car cannot jump by itself. Try “add a ramp”.'],
        [/\bdrift\b/, 'This car cannot drift: brake with S before the corner.'],
        [
          /\b(?:new|other|another|different|better|change (?:the|my)) car\b/,
          'Tell me which one: try “i want a police car” or “i want a truck”.',
        ],
        [
          /\b(?:go|gas|accelerate|forwards?|drive)\b(?!.*\bback)/,
          'Get into the car with E. Then W drives, and S brakes.',
        ],
      ],
      what: [
        [
          /^where (?:is|did)\b.*\bcar\b/,
          'It stands where you got out. When you press ▶ Play once more, it is beside the START gate.',
        ],
        [/\brecords?\b/, 'TOP 5 shows your best times.'],
        [
          /\bmakes? (?:me|it|the car) (?:go )?fast/,
          'The pads with arrows on the road make you faster for a moment.',
        ],
        [
          /\b(?:at|on) (?:the )?top\b|\bwhich lap\b/,
          'At the top right you see your lap, its time and your best one.',
        ],
        [/\bhow long is\b.*\blap\b/, 'A lap goes through all gates and back to START.'],
        [/\bmiss(?:ed)?\b.*\bgates?\b/, 'Drive back to the yellow gate, and go on from there.'],
        [
          /\b(?:all|every)(?: of)?(?: the)? (?:gates?|them)\b/,
          'Yes: a lap counts once you have driven through all gates, one after the other.',
        ],
        [/\bhorn\b/, 'H honks, and that is all it does.'],
        [
          /\btime limit\b|\brun out of time\b/,
          'There is no time limit: the clock only shows how fast you are.',
        ],
        [
          /\b(?:finish|finish line|goal|end)\b/,
          'The START gate is the finish, too: drive through it after the last lap.',
        ],
        [/\bget .*\bwin\b/, 'You see your time, and TOP 5 keeps your best ones.'],
        [
          /\bgates?\b.*\b(?:colou?rs?|green|yellow|gr[ae]y|blue)\b|\b(?:colou?rs?|green|yellow)\b.*\bgates?\b/,
          'Yellow is the next gate, and green are those that you have passed.',
        ],
        [
          /\bwhich way\b|^where (?:to|do i|should i|must i) (?:have to )?(?:go|drive)\b|\b(?:next gate|gate is next)\b/,
          'Drive to the yellow gate: that is always the next one.',
        ],
        [
          /\bnumbers?\b|\btop right\b/,
          'At the top right you see your lap, its time and your best one.',
        ],
        [/\btop (?:5|five)\b/, 'TOP 5 shows your best times.'],
        [
          /\b(?:crash|bump|hit|break|broken)\b/,
          'Nothing breaks here: whoever drives into something only gets slow.',
        ],
        [
          /\b(?:off|next to|beside) the (?:road|track|street)\b|\b(?:grass|miss a gate)\b/,
          'The car drives on beside the road, too. But only who drives through all gates ends a lap.',
        ],
        [/\b(?:gas|fuel|petrol|battery)\b/, 'The car needs no gas.'],
        [/\b(?:coins?|money|prize)\b/, NO_COINS],
      ],
      why: [
        [
          /\b(?:count\w*|laps?)\b/,
          'A lap counts once you have driven through all gates, one after the other.',
        ],
        [
          /\bgates?\b.*\b(?:green|yellow|gr[ae]y|blue)\b/,
          'Yellow is the next gate, and green are those that you have passed.',
        ],
        [
          /\b(?:not|wont|doesnt|cant|dont) (?:\w+ )?(?:go|drive|move|start|work)\b/,
          'Go to the car and press E to get in. Then hold W, and it drives.',
        ],
      ],
      can: [
        [/^can i (?:walk|get out|run)\b/, 'Yes: press E, and you get out of the car.'],
        [/\bcrash\b/, 'You can drive into things, but nothing breaks.'],
        [/^can (?:it|the car|my car) jump\b/, 'Not by itself. Try “add a ramp”.'],
      ],
    },
  ],
  [
    /\/hangout_hub\.gd/,
    {
      how: [
        [
          /\b(?:close|hide|open|shut)\b.*\b(?:box|menu|panel|list)\b/,
          'Click on the title of the box: it folds up, and opens again.',
        ],
        [/\blie\b/, 'You can only sit: go to a seat in the lounge and press E.'],
        [
          /\b(?:some(?:body|one)|people)\b/,
          'You are alone here until friends come: press Create, and tell them the code of your room.',
        ],
        [/\b(?:get up|stand|stop sitting|off the)\b/, 'Press E once more, and you stand up.'],
        [/\bstop (?:the )?danc\w+/, 'Just walk on, and you stop dancing.'],
        [
          /\b(?:clothes|outfit|look|avatar|skin|hair)\b/,
          'Press “My avatar” in the box on the left. Or try “give me a hat”.',
        ],
        [/\b(?:talk|chat|speak)\b/, 'There is no way to talk to each other on the plaza.'],
        [/\bwave\b/, 'You cannot wave here, but dance: go to the stage and press E.'],
        [/\bwin\b/, 'Nobody wins or loses here. But you can find all eight stars.'],
      ],
      what: [
        [
          /\bpress (?:stop|play|next)\b/,
          '“Stop” ends the music, and “Play / Next” brings the other song.',
        ],
        [
          /\bpool\b.*\bswim/,
          'No, pool is a game with balls on a table: go to it in the arcade and press E.',
        ],
        [
          /\b(?:have|find|found|get|collect)\b.*\b(?:all|every|8|eight)\b.*|\bstars? (?:are )?(?:for|do|give)\b|\b(?:with|for) (?:the|my) stars\b/,
          'They are there to be found. When you have all eight, they hide again for another walk.',
        ],
        [
          /^(?:where|how)\b(?!.*\bmany\b).*\b(?:stars?|last one)\b/,
          'The stars lie all around the plaza, not far from the hedge.',
        ],
        [
          /\b(?:box|menu|panel|thing|list)\b.*\b(?:left|side|corner)\b/,
          'The box on the left has music, your avatar, pool and chess, and the code with which friends meet.',
        ],
        [/\bhow big\b/, 'The plaza reaches from hedge to hedge, and that is all there is.'],
        [/\b(?:water|fountain)\b/, 'The fountain stands in the middle, and is there to look at.'],
      ],
      can: [
        [
          /\bswim\b.*\bpool\b/,
          'No, pool is a game with balls on a table: go to it in the arcade and press E.',
        ],
        [
          /\b(?:swim|go in(?:to)?|jump in(?:to)?|drink)\b.*\b(?:fountain|water)\b/,
          'No, the fountain is only there to look at.',
        ],
        [/(?<!\bbe \w+ )\b(?:outside|leave|out of here)\b/, 'No, the plaza ends at the hedge.'],
        [/\bbuy\b/, 'There is nothing to buy in this game.'],
      ],
    },
  ],
  [
    /\/tycoon_game\.gd/,
    {
      how: [
        [
          /\bmake more\b/,
          'Buy more machines on the glowing BUY pad: each makes something of its own.',
        ],
        [
          /\bget (?:the |a )?(?:gold(?:en)? )?statue\b/,
          'The Golden Statue comes last: buy everything else before it.',
        ],
        [
          /\b(?:workers?|people to work)\b/,
          'The machines work by themselves, all the time. Try “add workers” for some company.',
        ],
        [
          /\b(?:fast(?:er)?|quick(?:ly|er)?|more) ?(?:money|coins|rich|cash)?$|\brich\b/,
          'Buy every machine as soon as you can, and fetch your coins from the green COLLECT pad.',
        ],
      ],
      what: [
        [
          /\bend of the (?:belt|conveyor)\b|\bgreen (?:box|block)\b/,
          'The green box takes in what the machines make. You get the coins for it on the COLLECT pad.',
        ],
        [
          /\bget (?:to )?(?:the |a )?(?:gold(?:en)? )?statue\b/,
          'The Golden Statue comes last: buy everything else before it.',
        ],
        [
          /\blose\b/,
          'Nothing is lost, except when you press R to begin anew: then you earn more instead.',
        ],
        [
          /\bafter (?:the statue|that|everything)\b/,
          'After the last machine you can begin anew with R, and earn more.',
        ],
        [
          /\b(?:other|more) (?:players|people|kids)\b/,
          'You are alone here, and the plot is yours.',
        ],
        [
          /\bx ?[23]\b/,
          'An arch makes the ore that passes through it worth more: x2 is twice as much, and x3 three times.',
        ],
        [
          /\b(?:away|not (?:here|playing)|closed?|sleep|asleep)\b/,
          'The machines only work while you play. But your coins are saved.',
        ],
        [
          /\b(?:customers?|buyers?|sell)\b/,
          'Nobody has to buy it: the belt takes the ore away, and you get the coins on the green COLLECT pad.',
        ],
        [
          /\bnumbers?\b.*\b(?:pad|green|collect)\b|\b(?:pad|green|collect)\b.*\bnumbers?\b/,
          'So many coins wait for you there: step onto the pad.',
        ],
        [
          /\bdroppers?\b(?=.*\b(?:do|for|is)\b)(?!.*\bcosts?\b)/,
          'A dropper makes ore. The belt takes it away, and it becomes coins.',
        ],
        [
          /\b(?:is|are|does) (?:the |this |that )?(?:ore|belt|conveyor)\b|\b(?:blocks|cubes|stones|balls)\b.*\b(?:fall|drop|come|go|belt)\b/,
          'The droppers make ore, the belt takes it away, and it becomes coins.',
        ],
        [
          /\bhow many (?:machines|things|buildings|upgrades)\b/,
          'There are eight things to buy, one after the other.',
        ],
        [
          /\bmost expensive\b|\b(?:last|best) (?:machine|thing|one)\b/,
          'The Golden Statue comes last, and costs the most.',
        ],
      ],
      why: [
        [
          /\bnothing\b.*\b(?:come|happen|fall)/,
          'Claim your plot with E, and buy a dropper on the glowing BUY pad: it makes ore.',
        ],
        [
          /\b(?:start|begin|zero|again)\b/,
          'With a rebirth you begin anew, and everything earns more.',
        ],
        [
          /\bcant (?:i )?(?:buy|get|build|have)\b|\b(?:buy|pad)\b.*\b(?:not|doesnt|dont)\b/,
          'You need enough coins: the BUY pad shows the price. More wait for you on the green COLLECT pad.',
        ],
      ],
      can: [
        [
          /\b(?:(?:give|take|bring) (?:it|that|this|them) back|sell (?:it|the|my)|get my (?:money|coins) back|undo)\b/,
          'What you have bought stays, but nothing is lost: you need all machines in the end.',
        ],
      ],
    },
  ],
  [
    /\/tower_defense\.gd/,
    {
      why: [
        [
          /\bcrystal\b|\bthrough\b/,
          'Your towers did not stop them in time: build more of them, and better ones.',
        ],
        [/\bhelmets?\b/, 'Big blobs with a helmet are stronger than the others.'],
        [/\b(?:lives|hearts?)\b/, 'Whoever reaches the crystal costs you lives. Try “more lives”.'],
      ],
      how: [
        [/\bget rid of\b.*\btowers?\b/, 'A tower stays where it is, and can only get better.'],
        [
          /\b(?:see|know) (?:how much|my)\b.*\b(?:gold|money|coins)\b/,
          'The number beside the coin at the top is your gold.',
        ],
        [
          /\b(?:press|button|key)\b.*\bbuild(?:ing)?$|^how do i build$/,
          'Go to a yellow pad beside the path and press E.',
        ],
        [
          /\b(?:stop|kill|beat|fight)(?: them| the (?!king|boss)\w+|ing)?$/,
          'Build towers beside the path: they shoot by themselves.',
        ],
        [
          /\b(?:change|choose|switch|pick|other|another|different)\b.*\b(?:towers?|kind|type)\b/,
          'Press T before you build: it goes from Blaster to Frost and to Cannon.',
        ],
        [
          /\b(?:kill|beat|stop|defeat)\b.*\b(?:king|boss)\b/,
          'Make your towers better before the last wave: Frost makes the king slow, and many Blasters beat him.',
        ],
        [/^how do i (?:start|begin)$/, 'Build a tower, and then press N: the first wave comes.'],
        [
          /\b(?:upgrade|level up|better tower)\b/,
          'Go to a tower and press E: it gets better, for gold.',
        ],
      ],
      what: [
        [
          /\bhow many (?:blobs|enemies|monsters)\b/,
          'Six blobs come with the first wave, and more with each one.',
        ],
        [/\bammo\b|\bbullets?\b/, 'The towers need no ammo: they shoot by themselves.'],
        [
          /\bstay (?:near|by|with|beside|close)\b/,
          'No, the towers shoot by themselves, wherever you are.',
        ],
        [
          /\b(?:big|fat|purple) (?:one|blob|monster)s?\b/,
          'The big ones are slow and strong, and cost more lives when they reach the crystal.',
        ],
        [
          /\b(?:lose|over)\b.*\b(?:through|reach|crystal|end)/,
          'Each one that reaches the crystal costs you lives. It is over when none are left.',
        ],
        [
          /\bhow (?:many times|often)\b|\bhighest level\b/,
          'A tower has three levels: build it, and make it better twice.',
        ],
        [
          /^where (?:should|do) i (?:put|place|build)\b.*\b(?:cannon|frost|blaster|best)\b|\bbest (?:place|spot|pad)\b/,
          'Where the path turns, a tower reaches the most of it.',
        ],
        [
          /\b(?:second|more) towers? help\b|\bdont build\b/,
          'The more towers you have, the fewer blobs reach the crystal.',
        ],
        [
          /\b(?:colou?rs?|helmets?|kinds? of (?:blobs|monsters|enemies))\b/,
          'Small blobs run fast, big ones with a helmet are strong, and the king wears a crown.',
        ],
        [/\bhow many towers\b/, 'One tower fits on each pad, as long as you have gold for it.'],
        [/\bpress n\b/, 'Yes: the next wave waits until you press N.'],
        [
          /\b(?:king|boss)\b/,
          'The king is big and red, and wears a crown. He comes with the last wave.',
        ],
        [
          /\b(?:yellow (?!tower)|circles?|round things?|pads?|dots?)\b/,
          'Those are the pads for your towers: go to one and press E.',
        ],
        [/\bhearts?\b/, 'The number beside the heart says how many lives are left.'],
        [/\bhow far\b/, 'Go to a tower: a white ring shows how far it shoots.'],
        [/\bwhite (?:ring|circle|line)\b/, 'The white ring shows how far a tower shoots.'],
        [
          /\b(?:hurt|hit|kill|touch|catch|attack) me\b/,
          'They do nothing to you: they only want the crystal.',
        ],
        [/\bget .*\bwin\b/, 'The crystal is safe, and you see “YOU WIN!”.'],
      ],
      can: [
        [
          /\btowers?\b.*\b(?:break|die|broken)\b|\b(?:break|destroy|attack|hurt|eat)\b.*\btowers?\b/,
          'No, nobody can break your towers.',
        ],
        [
          /\bbuild\b.*\b(?:anywhere|everywhere|here|where i want)\b/,
          'No, towers stand only on the pads beside the path.',
        ],
        [
          /\btowers?\b.*\bon the (?:path|road|way)\b/,
          'No, towers stand only on the pads beside the path.',
        ],
        [
          /^can (?:the|they|these) .*\b(?:hurt|kill|catch|get) me\b/,
          'No, they only want the crystal.',
        ],
      ],
    },
  ],
  [
    /\/pet_sim\.gd/,
    {
      how: [
        [
          /\bgolden (?:one|pet)\b/,
          'Golden pets are the legendary ones: most of them hatch from the golden egg.',
        ],
        [
          /\b(?:get|open|buy)\b.*\begg\b/,
          'Go to the egg and press E: it costs as many coins as stand above it. Dig some piles for more.',
        ],
        [
          /\bget .*\bdragons?\b/,
          'Dragons are epic or legendary: they hatch most often from the golden egg.',
        ],
        [
          /\bget .*\b(?:cats?|dogs?|bunny|bunnies|kitten|puppy)\b/,
          'Hatch some eggs: cats, dogs and bunnies come even from the cheapest ones.',
        ],
        [
          /\b(?:change|switch|choose|swap|take|put)\b.*\b(?:pets?|dogs?|cats?|away)\b/,
          'Press P and click on a pet: it comes along, or it rests.',
        ],
        [/\bsell\b/, 'Nobody buys pets here: you keep them all.'],
        [/\b(?:ride|sit on)\b/, 'Those that hatch only run along. Try “let me ride a dragon”.'],
      ],
      what: [
        [/\bsleep\b|\blive\b/, 'Your pets never sleep: they are always with you.'],
        [/\bdifferen\w+\b.*\beggs?\b/, 'The more an egg costs, the rarer are the pets in it.'],
        [/\bslimes? (?:good|rare|better|strong)\b/, 'Slimes are rare at least, so they dig fast.'],
        [
          /\bpiles?\b.*\b(?:back|again|new)\b/,
          'A new pile comes a few seconds later, somewhere else.',
        ],
        [/\blose (?:my|the|a) \w+\b/, 'You keep all pets that you have hatched: P shows them.'],
        [
          /\b(?:chance|odds|likely)\b/,
          'Legendary pets are very rare. Most of them hatch from the golden egg.',
        ],
        [
          /\b(?:different|kinds? of) (?:pets|animals)\b|\bwhich (?:pets|animals)\b/,
          'There are dogs, cats, bunnies, chicks, slimes and dragons.',
        ],
        [/\bbar\b/, 'The green bar shows how much of a pile is left to dig.'],
        [
          /\b(?:best|strongest|rarest) pets?\b|\bpets? .*\bbest\b/,
          'The legendary ones: they are golden, and dig the fastest.',
        ],
        [
          /\b(?:best|good|right) eggs?\b|\beggs? .*\b(?:best|better)\b/,
          'The golden egg: the rarest pets hatch from it.',
        ],
        [
          /^(?:what|which)\b(?!.*\b(?:get|find)\b).*\b(?:common|uncommon|rare|epic|legendary)\b|\b(?:colou?rs?)\b.*\bmean\b/,
          'It says how rare a pet is: common, uncommon, rare, epic or legendary. The rarer, the faster it digs.',
        ],
        [
          /\bhow many pets\b/,
          'You can have as many as you hatch. Press P to see them, and to choose who comes along.',
        ],
        [
          /\bpets? (?:do|for|help|good for)\b/,
          'They run along with you and help you dig: the rarer a pet, the faster.',
        ],
        [
          /^where .*\b(?:pets?|dog|cat|dragon|he|she|they)\b/,
          'Press P: there you see all your pets. Click on one, and it comes along.',
        ],
        [/\bpower\b/, 'Your power says how fast you and your pets dig.'],
        [/\bequip\b/, 'Equip means that a pet comes along. Q takes the best ones.'],
        [
          /\bpets? (?:grow|get (?:big|old))/,
          'Pets stay as big as they are. But the rarer ones are bigger.',
        ],
        [
          /\b(?:little|small|colou?rful|tiny) (?:balls|dots|things)\b|\bflowers\b/,
          'Those are only flowers in the meadow.',
        ],
        [
          /\bsaved?\b/,
          'Your pets and coins are saved: they are there again when you play once more.',
        ],
        [/\bshop\b/, 'There is no other shop than the three eggs: go to one and press E.'],
      ],
      why: [
        [
          /\bget\b.*\bsame\b|\bsame\b.*\bagain\b/,
          'Who hatches is luck. The golden egg has the rarest pets.',
        ],
        [/\begg\b.*\b(?:shak|mov|jump|wobbl)/, 'It hatches: a pet jumps out of it.'],
        [/\bsame\b/, 'The usual ones look alike. Rare pets have other colours, and are bigger.'],
        [
          /\bcant (?:i )?(?:buy|get|hatch|open|have)\b/,
          'You need enough coins: the price stands above each egg. Dig some more piles.',
        ],
        [
          /^why (?:is|are|does) (?:my|the) .*\b(?:slow|behind|far|follow)/,
          'Your pets run along behind you, as fast as you do.',
        ],
      ],
      can: [
        [
          /\b(?:throw|give|send)\b.*\bpets?\b.*\baway\b/,
          'No, but it can rest: press P and click on it.',
        ],
        [/^can (?:my|the|they) ?.* die$/, 'No, nothing can happen to your pets.'],
        [
          /^can i (?:ride|sit on) (?:my|the|a) pets?\b/,
          'Those that hatch only run along. Try “let me ride a dragon”.',
        ],
      ],
    },
  ],
  [
    /look = "cookie"|\/biome_kitchen\.gd .*\/coin\.gd /,
    {
      why: [
        [/\bopen\b/, 'Nothing opens in this kitchen: it is there to look at.'],
        [
          /\b(?:los[et]|over|stop|stopped|end)\b/,
          'It is over when the time is up, or when you have all cookies. Try “more time”.',
        ],
      ],
      how: [
        [
          /\bget (?:to )?the (?:last )?one\b/,
          'Walk right up to it: no cookie lies behind or inside anything.',
        ],
        [/\b(?:win|finish)\b/, 'Find all cookies before the time is up, and you win.'],
        [
          /\b(?:wash|clean|dishes)\b/,
          'There is nothing to wash or to clean here: you only find the cookies.',
        ],
        [
          /^(?!.*\btime\b).*\b(?:make|bake|cook) (?:an? |the |some )?\w+$/,
          'Nobody cooks here: what there is to eat is ready, and you find it. Try “add a pizza”.',
        ],
        [
          /\b(?:take|grab|pick|collect|eat)\b/,
          'Walk into a cookie, and you have it: there is nothing to press.',
        ],
      ],
      what: [
        [/^(?:does|do|will)\b.*\b(?:eat|steal|take)\b/, 'No, the cookies wait for you alone.'],
        [/\border\b/, 'You can find them in any order.'],
        [
          /\bhow many\b.*\b(?:missing|left|to find)\b/,
          'At the left you see how many cookies you have, and how many there are.',
        ],
        [
          /\b(?:be fast|hurry|timer|clock)\b/,
          'You have to find all cookies before the time is up. Try “more time”.',
        ],
        [
          /\b(?:have|find|found|got|get)\b.*\b(?:all|every|8|eight)\b/,
          'When you have them all before the time is up, you win.',
        ],
        [/\b(?:reach|on top|too high|up there)\b/, 'No cookie lies high up: walk right up to it.'],
        [
          /^where (?:do|should|must|did|to|can) (?:i )?.*\b(?:look|go|search)\b/,
          'Look by the stove, the fridge, the sink, the tables and the door.',
        ],
        [
          /\b(?:give|serve|bring|feed|sell)\b|\b(?:customers?|guests?|people)\b/,
          'Nobody waits for food here: you find the cookies for yourself. Try “add a customer”.',
        ],
        [
          /^(?!where\b).*\b(?:fridge|stove|oven|sink|tap|pot|bread|fruit)\b(?!.*\bcookies?\b)/,
          'That does not open or turn on: it is there to look at. But there are cookies nearby.',
        ],
        [
          /\b(?:behind|through|outside)\b.*\b(?:door|kitchen)\b|^what is outside/,
          'The door is open, but outside there is only empty ground.',
        ],
        [
          /\bget (?:for|when|if)\b/,
          `Find all of them, and you win: ${WIN_CARD[0]!.toLowerCase()}${WIN_CARD.slice(1)}`,
        ],
        [
          /\b(?:somebody|anybody|someone|anyone)\b/,
          'You are alone in this kitchen. Try “add a chef”.',
        ],
        [
          /\bnumbers?\b/,
          'At the left you see how much time is left, and how many cookies you have.',
        ],
        [/\b(?:coins?|money)\b/, NO_COINS],
      ],
      can: [
        [/\b(?:put|give|bring)\b.*\bback\b/, 'No, the cookies that you have found are yours.'],
        [
          /(?<!\bbe \w+ )\b(?:outside|leave|through the door)\b/,
          'Yes, the door is open. But outside there is only empty ground.',
        ],
        [/\beat\b.*\b(?:cookies?|them|it)\b/, 'Yes: walk into a cookie, and it is yours.'],
        [
          /\b(?:open|turn on|use)\b.*\b(?:fridge|stove|oven|sink)\b/,
          'No, that is only there to look at.',
        ],
      ],
    },
  ],
  [
    /\/biome_farm\.gd(?:.*look = "egg"| .*\/coin\.gd )/s,
    {
      how: [
        [
          /\bcall (?:the|my|him|biscuit)\b/,
          'Your dog runs along by itself. For another name try “call the dog Luna”.',
        ],
        [
          /\b(?:on|over|up)\b.*\b(?:barn|roof|fence)\b/,
          'That is too high to climb, and no egg lies there.',
        ],
        [/\b(?:win|finish)\b/, 'Find all golden eggs before the time is up, and you win.'],
        [
          /\b(?:take|grab|pick|collect)\b/,
          'Walk into an egg, and you have it: there is nothing to press.',
        ],
      ],
      what: [
        [
          /\bhow many\b.*\b(?:missing|left|to find)\b/,
          'At the left you see how many eggs you have, and how many there are.',
        ],
        [/\bcome back\b/, 'Whichever egg you have found is yours, and does not come back.'],
        [/\bmore eggs\b/, 'There are no more than you need to win. For more try “20 eggs”.'],
        [
          /\b(?:exit|way out|how far|how big|fence)\b/,
          'The farm ends at the fence. To stop playing just close the game.',
        ],
        [
          /\bdont (?:find|get|have)\b|\btime\b.*\b(?:over|up|out|gone)\b/,
          'Whoever has not found all eggs when the time is up loses, and can play again. Try “more time”.',
        ],
        [
          /\beggs?\b.*\bwhen i\b|\bdo with\b.*\beggs?\b|\b(?:have|find|found|got|get)\b.*\ball\b/,
          'Find all of them before the time is up, and you win.',
        ],
        [
          /^where\b(?!.*\bsell\b).*\b(?:eggs?|last|look|them)\b/,
          'Look by the barn, the corn, the gate, the pond, the shop and the bare soil, and between them.',
        ],
        [
          /\beggs?\b.*\b(?:for|do)$|\bget (?:for|when|if)\b/,
          `Find all of them before the time is up, and you win.`,
        ],
        [/\bhatch\b/, 'Nothing hatches from these eggs: you only find them.'],
        [/\b(?:dog|puppy|biscuit) (?:do|for|help)\b/, 'Your dog runs along beside you.'],
        [/\b(?:coins?|money)\b/, 'There is no money on this farm, and nothing to buy or to sell.'],
        [/\bnumbers?\b/, 'At the left you see how much time is left, and how many eggs you have.'],
      ],
      why: [
        [
          /\b(?:dog|biscuit|puppy)\b.*\b(?:help|find|search|do)\b/,
          'Your dog only runs along beside you: you find the eggs.',
        ],
        [
          /\b(?:los[et]|over|die|dead)\b/,
          'Whoever has not found all eggs when the time is up loses. Try “more time”.',
        ],
      ],
      can: [
        [
          /^can (?:the dog|biscuit|he)\b.*\b(?:find|search|look|help|get)\b/,
          'No, your dog only runs along beside you.',
        ],
        [/\b(?:pick|eat|cut|harvest)\b.*\b(?:corn|plants|crops)\b/, 'No, the corn stays as it is.'],
        [
          /\b(?:go|get|walk|look) in(?:to|side)?\b.*\b(?:barn|shop)\b/,
          'No, barn and shop are only there to look at.',
        ],
        [/\bswim\b|\bin(?:to)? the (?:pond|water)\b/, 'No, the pond is only there to look at.'],
      ],
    },
  ],
  [
    /\/tag_game\.gd(?: |.*mode = "freeze")/s,
    {
      can: [
        [
          /^can i (?:also |too )?freeze\b/,
          'Only taggers can freeze somebody. Try “i want to be the tagger”.',
        ],
      ],
      why: [
        [
          /\b(?:stop|over|end)\b/,
          'A round is over when the time is up, or when all runners are frozen.',
        ],
        [
          /\bstand\w*\b.*\bstill\b|\bnot mov\w+\b|\bfrozen\b/,
          'Whoever stands still in ice is frozen: touch him, and he is free.',
        ],
        [
          /\brun\b.*\bme\b/,
          'Whoever has a red arrow is a tagger, and the others run away from him.',
        ],
        [/\b(?:blue|ice)\b/, 'Whoever stands in blue ice is frozen: touch him, and he is free.'],
      ],
      how: [
        [
          /\bout of\b.*\bice\b|\b(?:free|unfreeze) (?:me|myself)\b/,
          'Wait until a friend touches you: then you are free.',
        ],
        [
          /\b(?:freeze|catch|tag)\b(?! tag\b)/,
          'Only taggers can freeze somebody, by a touch. Try “i want to be the tagger”.',
        ],
        [/\b(?:see|know|tell)\b.*\bfrozen\b/, 'Whoever is frozen stands in a block of ice.'],
      ],
      what: [
        [/^when can i move\b/, 'As soon as a friend touches you.'],
        [/\bover when i\b/, 'No: it is over when the time is up, or when all runners are frozen.'],
        [/\bhow many\b.*\bfree\b/, 'At the top you see how many runners are still free.'],
        [
          /\b(?:get|catch|touch|freeze|tag)(?:es|s)? me\b/,
          'You turn to ice, until a friend touches you.',
        ],
        [
          /\b(?:all|every(?:one|body))\b.*\b(?:frozen|freeze)\b/,
          'When all runners are frozen, the round is over, and the taggers have won.',
        ],
        [
          /\bfree \d|\bnumbers?\b/,
          'At the top you see the time that is left, and how many runners are still free.',
        ],
        [
          /\b(?:lives|hearts)\b/,
          'Nobody has lives here: whoever is frozen waits until a friend frees him.',
        ],
      ],
    },
  ],
  [
    /\/tag_game\.gd/,
    {
      how: [
        [
          /\b(?:away|escape|not get (?:caught|frozen|tagged))\b/,
          'Hold Shift to run, and keep a box between you and whoever has a red arrow.',
        ],
        [
          /\b(?:over|onto|out)\b.*\bwall\b/,
          'Nobody can jump over the wall: it is the end of the place.',
        ],
        [/\bnew round\b|\bplay again\b/, 'When a round is over, press “Play again”.'],
      ],
      what: [
        [
          /^when (?:does|do|will) .*\b(?:start|begin)\b/,
          'The game counts to three, and then everybody runs.',
        ],
        [
          /\b(?:choose|chosen|decide)\b/,
          'Who is a tagger is luck, each time anew. To be one try “i want to be the tagger”.',
        ],
        [/\bnames?\b/, 'Their names stand above their heads.'],
        [
          /\b(?:boxes|crates?|blocks)\b.*\b(?:do|for)$/,
          'The boxes are there to run around, and to hide behind.',
        ],
        [/\bsafe\b/, 'No place is safe: keep running, and stay behind the boxes.'],
        [/\bget .*\bwin\b/, 'You see “YOU WIN!”, and a new round can begin.'],
      ],
      can: [
        [
          /\b(?:on|onto|over) (?:the|a|those) (?:box\w*|crates?|blocks?)\b/,
          'Yes: jump onto the lower ones with Space. But taggers reach you there, too.',
        ],
      ],
    },
  ],
  [
    /\/block_world\.gd/,
    {
      why: [
        [/\b(?:water|sea)\b/, 'The world is an island, so there is the sea all around.'],
        [
          /\bcant i (?:put|place|build|mine|dig|break)\b/,
          'You may be too far away, or stand in its place yourself: take a step, and try again.',
        ],
      ],
      how: [
        [
          /\bnew (?:world|island|map)\b/,
          'Every new Block World has an island of its own: choose it once more among the ready games.',
        ],
        [
          /\b(?:back|climb|go) up\b/,
          'Mine steps into the wall with the left mouse button, and jump up from one to the next.',
        ],
        [/\b(?:light|lamp)\b/, 'Put a lamp: it is among your blocks, and B shows more of them.'],
        [
          /\b(?:take|get) (?:it|them|that|a block|blocks|the blocks?) (?:away|back|off|down)\b/,
          'Aim at the block and press the left mouse button: it is gone.',
        ],
        [
          /\bback to\b|\b(?:home|lost)\b/,
          'Press ▶ Play once more: you begin beside the cabin, and all that you have built is there.',
        ],
        [
          /\b(?:get|climb|go|come) (?:back )?down\b/,
          'Just walk over the edge: a fall does not hurt. Or mine the blocks below you.',
        ],
        [/\bdoor\b/, 'Leave a hole in the wall, two blocks high: that is your door.'],
        [
          /\b(?:make|build|get) (?:an? |some |the )?(?:\w+ )?(?:stairs|steps|roof|floor|walls?|window|bridge|table|chairs?|bed|path|road|room|cave|fence|boat|statue|garden|tree|tower)\b/,
          'You build that yourself, block by block: F puts one, and the keys 1 to 9 choose which.',
        ],
        [
          /\b(?:water|lake|pool)\b/,
          'Among the blocks is one that looks like water, the Pond Tile: B shows more of them.',
        ],
        [
          /\b(?:win|finish)\b/,
          'There is no end here: build what you like. At the left stands what you could do next.',
        ],
      ],
      what: [
        [
          /\b(?:what|which)\b.*\bblocks are there\b/,
          'Grass, dirt, stone, wood, sand, planks, bricks, glass, lamps, copper, snow and coloured tiles: B shows more of them.',
        ],
        [
          /\bcopper\b/,
          'Copper is among your blocks, B shows more of them, and there is some in the cave.',
        ],
        [/\bdangerous\b/, 'Nothing can hurt you here, unless somebody wishes for a monster.'],
        [
          /^what (?:do|can) i (?:do|use|need)\b(?!.*\bneed for\b).*\b(?:planks|wood|stone|bricks|sand|dirt|glass)\b/,
          'Build with it: F puts a block, and the keys 1 to 9 choose which.',
        ],
        [/\bnumbers?\b/, 'At the bottom are your blocks: the keys 1 to 9 choose one.'],
        [
          /\bgrow\b/,
          'Nothing grows here: what you have mined stays away, until you build it anew.',
        ],
        [/\b(?:plus|cross)\b/, 'The plus shows which block you mine, and where the next one goes.'],
        [
          /\b(?:can|do) i craft\b/,
          'You can craft planks, bricks, glass, lamps and coloured tiles: press C.',
        ],
        [
          /\b(?:get|gets|become) dark\b/,
          'Yes, day and night take turns. For daylight try “make it day”.',
        ],
        [
          /\b(?:pick ?axe|hammer|tools?)\b/,
          'Both lie in the chest beside the cabin. The pickaxe mines faster, the hammer builds faster, and T takes the other one.',
        ],
        [
          /\bchest\b/,
          'A pickaxe, a hammer and some blocks are in the chest beside the cabin: go there and press E.',
        ],
        [/\bcoal\b.*\b(?:for|do)$/, 'Glass and lamps are made with coal: press C to craft.'],
        [
          /\bneed (?:for|to (?:make|craft|build))\b/,
          'Press C: there stands what each block is made of.',
        ],
        [
          /^what .*\b(?:at|when it is) night\b/,
          'It gets darker at night, and that is all: lamps help.',
        ],
        [
          /\b(?:under|below) (?:the )?(?:ground|earth|world|island|me)\b|\bdig (?:all the way )?down\b/,
          'Below the grass are dirt, stone and some coal. The lowest blocks are too hard to mine.',
        ],
        [
          /\b(?:how big|end of the world|where does (?:it|the world) end)\b/,
          'The world is an island: it ends at the sea.',
        ],
        [/\bvillage\b/, 'A cabin, a garden, a pond and a cave are near the place where you begin.'],
        [
          /\b(?:supposed|have) to do\b|\bgoal\b/,
          'Mine blocks, and build what you like with them. At the left stands what you could do next.',
        ],
        [
          /\b(?:die|lives|hearts|hurt)\b/,
          'Nothing can hurt you here, unless somebody wishes for a monster.',
        ],
      ],
      can: [
        [
          /\b(?:break|destroy|mine|dig)\b.*\b(?:cabin|house|everything|trees?|all)\b/,
          'Yes, you can mine everything except for the lowest blocks.',
        ],
        [
          /\bswim\b|\bin(?:to)? the (?:sea|water|ocean)\b/,
          'No: whoever falls into the sea is back at the start.',
        ],
      ],
    },
  ],
];

/**
 * Kept apart from the table because it stands in both the what and the can rows of ANYWHERE, which
 * are never searched together: "do the arrow keys work" reads the one list and "can i use the
 * arrow keys" the other. The type is that of a single row, a pattern and its answer; without it
 * TypeScript would infer a plain array of mixed values, which does not fit into Rows. Bare
 * "arrows" counts only before "to" or "instead", so arrows painted on a road do not match.
 */
const ARROWS: Rows[number] = [
  /\barrow (?:keys?|buttons?)\b|\barrows (?:to|instead)\b/,
  'The arrow keys do the same as W, A, S and D.',
];
/**
 * The device has to follow "on" or "with", which keeps "switch" as a verb out of it: "how do i
 * switch pets" does not match. Between the two, any number of the small words may stand, so "on my
 * dads tablet" passes through "my" and "dads" and reaches "tablet", and "on phone" needs none of
 * them. Possessives are spelled without an apostrophe, like the other words in these patterns. The
 * answer is imported, so its wording is changed in the replies and not here.
 */
const OTHER_DEVICE: Rows[number] = [
  /\b(?:on|with) (?:(?:my|the|a|an|our|his|her|mums?|dads?) )*(?:phone|tablet|ipad|tv|xbox|playstation|switch)\b/,
  ON_OTHER_DEVICE,
];
/**
 * Here the word alone is enough, wherever it stands in the question. It comes after OTHER_DEVICE
 * in both lists, so a question that names both gets the answer about the device: "can i play on
 * the xbox with a controller" stops at "on the xbox" and never reaches this row. Like the two rows
 * above it, it is reached by what, how and can questions, but not by those that begin with why.
 */
const CONTROLLER: Rows[number] = [
  /\b(?:controller|gamepad|joystick)\b/,
  'This game knows keys, mouse and fingers, and no controller.',
];

/** What is the same in all of them. */
const ANYWHERE: Asked = {
  how: [
    [
      /\b(?:run|walk|go|move|be)\b.* (?:fast|faster|quick|quicker|quickly)$|\bsprint\b|^how do i run$/,
      'Hold Shift while you walk, and you run. To be faster still try “make me faster”.',
    ],
    [
      /\b(?:look|see) (?:the whole|everything|around|up|down|behind|me|myself|my (?:face|hair|hat|clothes))\b|\b(?:turn|move|change) (?:around|the (?:camera|view|picture))\b|\bzoom\b/,
      'Hold the right mouse button and move the mouse to look around. The mouse wheel takes you closer or further away.',
    ],
    [
      /\b(?:get|come|climb|jump) (?:up )?(?:up|over|on|onto|higher)\b/,
      'Press Space to jump. To jump higher try “make me jump higher”.',
    ],
    [
      /\buse (?:it|him|her|the|my)\b/,
      'Walk up to it, or jump onto it. Where a key does something, the game tells you which.',
    ],
    [/ jump$/, 'Press Space to jump.'],
    [/ (?:walk|move|go)$/, 'You walk with W, A, S and D, or with the arrow keys.'],
    [/\b(?:get|come|go) (?:back )?down$/, 'Just walk over the edge: a fall does not hurt.'],
  ],
  what: [
    ARROWS,
    OTHER_DEVICE,
    CONTROLLER,
    [
      /^what happens (?:after|when|if) (?:i|we) (?:win|lose|am out)\b/,
      'Then the round is over, and you can play again.',
    ],
    [
      /^(?:do|does) the (?:rain|snow|fog|wind|night)\b|\bslippery\b/,
      'Weather is only there to look at, and changes nothing else.',
    ],
    [/\b(?:exit|way out)\b/, 'To stop playing just close the game.'],
    [
      /\bwho made (?:this|the game|it)\b/,
      'It was there to play, and with your wishes you make your own game of it.',
    ],
    [/\ba (?:boy|girl)\b/, 'That is for you to say!'],
    [
      /^(?:when|does) .*\b(?:get dark|night|day)$/,
      'It stays as it is, until you wish for something else: try “make it night” or “make it day”.',
    ],
    [/^is there (?:a|any) way .*\bfly$/, 'Try “let me fly”.'],
    [
      /\breal (?:people|players|kids|children|persons?)\b|\bbots?\b/,
      'No real people are in this game: the computer moves all others.',
    ],
  ],
  can: [
    [
      /\b(?:die|hurt|happen)\b.*\b(?:real|really)\b/,
      'No, nothing can happen to you: it is only a game.',
    ],
    ARROWS,
    OTHER_DEVICE,
    CONTROLLER,
    [/\bwith (?:the|my|a) mouse\b/, 'No, you move with the keys: W, A, S and D, or the arrows.'],
  ],
};
/**
 * Tried only after all rows have failed, because "stop it" may mean something in the game: among
 * zombies "how do i stop it" is answered with the sword. The word pause counts anywhere in the
 * question, while the second form has to be the whole of it: "how do i stop the game for a minute"
 * fits, and "how do i stop the game music" does not. It looks at the question alone, so the single
 * word "pause", which asks nothing, gets no answer from this function.
 */
const PAUSE = /\bpause\b|^how do i stop (?:it|the game)(?: for .*)?$/;
/**
 * Given only when the game's script names ui_kit.gd. It tells the player a certain key and a
 * certain button, and this code has no link to either beyond that file name. Whoever changes how a
 * game is halted has to change this sentence by hand, and whoever renames the script has to change
 * the test at the end of answerTo, or the other sentence would be given instead.
 */
const WAITS =
  'Press Esc, or the round button at the top right: the game waits until you come back.';
/**
 * A real answer and not a missing one: once a question about a pause has come as far as the last
 * line of answerTo, it gets one of the two sentences, and null is left for questions that nothing
 * here knows. For a game that has no script to show, not even this is said, since answerTo has
 * returned long before.
 */
const NO_PAUSE = 'This game has no pause.';

/**
 * Chooses between the how rows with what behind them and the what rows alone. Besides "how do",
 * "how can" and "how to" it takes questions for a key, so "what button do i press to jump" can
 * reach the row that ends in jump. The lookahead turns away those that ask what a key is good for:
 * in "what does this button do" the text after "button" ends in "do", so only the what rows are
 * read. "how does" is no match either, as a whole word "do" is needed.
 */
const HOW =
  /^(?:how (?:do|can|to)\b|(?:what|which)\b.*\b(?:press|push|click|key|button)\b(?!.*\b(?:do|for)$))/;
/**
 * Says whether a whole wish begins as a question; it does not choose the rows. After "do" the
 * lookahead rules out orders such as "do it again" or "do a flip", while "do the zombies swim"
 * passes. After "is", "are" and "am" it rules out remarks without a subject: "is too hard" is
 * none, and "is it too hard" is a question. Anything that HOW accepts begins with how, what or
 * which and so is accepted here as well, which is why answerTo need not ask HOW for this.
 */
const WHAT =
  /^(?:how|what|where|who|when|which|will|do(?! (?:it|that|this|the same|not|something|anything|more|another|some|an?)\b)|does|did|(?:is|are|am)(?! (?:too|so|not|very)\b))\b/;
/**
 * Used twice: to see that something is asked at all, and then to pick the can rows. "am i allowed
 * to" also satisfies WHAT, so this pattern has to be asked before the what rows are taken as the
 * rest. On the plaza "am i allowed to swim in the fountain" thereby gets the can row that says no.
 * A question put with "could" or "may" is led to the same rows, but a row whose own pattern begins
 * with "^can" still looks for that very word.
 */
const CAN = /^(?:can|could|may|am i allowed to)\b/;
/** "i dont know how to brake", "she cant steer, can she use the arrow keys" */
const LATER =
  /(?<=\w )(?:(?:what|where) to|how (?:do|does|can|to|many|much|long|far)|where (?:is|are|do|does|can)|what (?:is|are|do|does|happens)|why (?:is|are|do|does|did|cant|am)|when (?:is|do|does)|what now|who (?:is|are)|can (?:i|we|he|she)) .*$/;
/** "how do i make the zombies slower" */
const WISHES =
  /\b(?:make|paint) (?:it|him|her|them|me|us|everything|the|my|this)\b(?! stop\b)|\bchange .* (?:to|into)\b|\b(?:add|remove|delete|want|should|please)\b/;

/** The answer to what is asked of a ready game, if it stands here; `made`: the script that puts it together. */
export function answerTo(wish: string, made: string): string | null {
  // The order of the steps matters. Punctuation becomes a blank and not nothing, so that words on
  // both sides of a comma stay apart; only then are blanks joined into one, and at last the ends
  // are cut. "how do i jump ?!" becomes "how do i jump" and fits the row that ends in jump; with
  // anything left behind it, that pattern would fail. The rows are spelled in lower case and
  // without apostrophes, as in "dont", and have no i flag, so that much has to come from plain.
  const words = plain(wish)
    .replace(/[.,;:!?"]+/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();
  // True when the wish is a question from its first word on. This decides two things further down:
  // whether the whole wish or only a part of it counts as the text, and whether a row may also be
  // held against the words before the question. The patterns are anchored at the start and so
  // depend on the trimming above. "hey how do i jump" is false here, and its question is found by
  // LATER instead.
  const isAsked = [WHAT, CAN, /^why\b/].some((way) => way.test(words));
  // For a wish that does not begin as a question, the part from the first question in it to the
  // end is taken. "i dont know how to brake" gives "how to brake", and "she cant steer can she use
  // the arrow keys" gives "can she use the arrow keys", which then counts as a can question and
  // finds the row about arrow keys. The cut matters because the choice of rows below looks at how
  // the text begins. Where LATER finds nothing the text is empty, and the next line ends the
  // search.
  const text = isAsked ? words : (LATER.exec(words)?.[0] ?? '');
  // Returns null for three reasons: nothing is asked, there is no script of a game, or the words
  // are a wish in the form of a question. WISHES is held against the whole wish and not only its
  // question, so a "please" before it counts too. "how do i make the zombies slower" is stopped by
  // "make the", while "how do i make it stop" goes on, as "stop" right behind is excepted. A wish
  // that begins with do or does also goes on: "does the dropper make the ore" only asks.
  if (!text || !made || (WISHES.test(words) && !/^(?:do|does)\b/.test(words))) return null;
  // Collects the entries whose pattern fits the script, in the order of the table; an empty array
  // drops an entry that does not. Several may fit at once. In a freeze tag game the entry for
  // freezing comes before the one for any tag game, so "what happens if they touch me" is answered
  // with turning to ice, and whatever the first leaves open can still be found in the second.
  // ANYWHERE is put last, so that its general answers never outdo those of a game, and is there
  // even when no entry fits.
  const games = [...GAMES.flatMap(([script, asked]) => (script.test(made) ? asked : [])), ANYWHERE];
  // Makes one flat list out of the chosen games, one whole game after the other. An earlier game
  // therefore comes first even with its what rows: in an obby with added coins "how do i get
  // money" is answered by the what row of the coin entry, and not by the how row of the obby
  // behind it. Sorting by the way of asking first, and by game second, would turn this round. The
  // empty defaults are needed because an entry may leave out any of the four lists.
  const rows = games.flatMap(({ how = [], what = [], why = [], can = [] }) => {
    // A text that begins like this always has why as a whole word, whether it came from the start
    // of the wish or out of LATER, so the simple test is enough. It keeps the reasons apart from
    // the rest: "why cant i buy it" in the tycoon game looks only at the why rows and finds that
    // enough coins are needed. No what row is added behind them, so a question for a reason is not
    // met with a mere description.
    if (text.startsWith('why')) return why;
    // No what rows are added here, unlike for how. In the pet game "can i have a shop" contains a
    // word that a what row would catch, but as it may be a wish for a shop, no row is offered to
    // it and the result is null. Adding the what rows at this point would turn many such wishes
    // into answers, and the wide words in those rows would decide which.
    if (CAN.test(text)) return can;
    // The how rows come first, and the what rows of the same game catch the remainder, so an
    // answer that fits both ways of asking can be written once under what. On the plaza "how do i
    // find the last one" passes all the how rows and then meets the what row that tells where the
    // stars lie; "where is the last one" goes straight to that same row. Anything left over at
    // this point, such as "how many" or "who", reads the what rows only.
    return HOW.test(text) ? [...how, ...what] : what;
  });
  // "i missed a gate what now"
  const found = rows.find(([about]) => about.test(text) || (!isAsked && about.test(words)));
  // The first row that fits has decided, and no later one is weighed against it. For a question
  // inside a longer wish, each row was tried on the question and then on the whole wish, since the
  // subject may stand before it: of "i missed a gate what do i do" only "what do i do" is the
  // text, but the race row about a missed gate finds its words in the front part. When the wish
  // was a question from the start, both are the same, and the second test is left out.
  if (found) return found[1];
  // The last resort, for questions that no row has answered. "i dont know how to pause" arrives
  // here as "how to pause" and gets the sentence about Esc if the script names the kit, and
  // otherwise the one that there is no pause. The slash before the file name makes sure that a
  // script whose longer name merely ends in the same letters does not count. Null means that this
  // table has nothing to say, and is not an answer for the player.
  return PAUSE.test(text) ? (made.includes('/ui_kit.gd') ? WAITS : NO_PAUSE) : null;
}
