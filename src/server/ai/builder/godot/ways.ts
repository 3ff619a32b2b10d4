/**
 * What the player speaks of, and how one does it. The first line of a game says how one begins. `isOnly`: a wish
 * for it is answered, too, as what could come in its place would be something else. So it is with what one looks
 * for in such a game, and it has not.
 */
export type Ways = [about: RegExp, how: string, isOnly?: true][];

/**
 * What ready games have of their own, by what stands in the script that puts them together; a Chat knows only the
 * names of its files.
 */
export const GAMES: [made: RegExp, ways: Ways][] = [
  [
    /\/pet_sim\.gd/,
    [
      [
        /\b(?:trad(?:e|ing)|sell\w*)\b|\bgive .* to my\b/,
        'You play alone here, so nobody is there to trade with.',
        true,
      ],
      [
        /\b(?:feed\w*|food|hungry|eat|fight\w*|(?:pet|stroke|cuddle|hug) (?:the|my|him|her|it))\b/,
        'Your pets need nothing and fight nobody: they come along with you and help you dig.',
        true,
      ],
      [
        /\b(?:two|2|three|3|more than one|all) .*(?:at (?:the same time|once)|together|with me)\b/,
        'Three pets can come along at the same time: press P to choose them.',
        true,
      ],
      [
        /\b(?:a new|another|a different) pet\b/,
        'Hatch one more egg, and you have another pet.',
        true,
      ],
      [
        /\beggs?\b.*\b(?:long|slow\w*|fast\w*|forever)\b/,
        'An egg hatches as soon as you have pressed E beside it.',
        true,
      ],
      [
        /\b(?:pets?|my (?:cat|kitten|dog|puppy|bunny|fox|pig|dragon|unicorn))\b.*\b(?:slow\w*|fast\w*|follow\w*|stay|behind|beside|next to)\b|^why .*\b(?:follow\w*|behind)\b/,
        'Your pets run along behind you, as fast as you do.',
        true,
      ],
      [
        /^(?:he|she|it|they) .*\b(?:slow\w*|fast\w*|follow\w*|behind)\b/,
        'Your pets run along behind you, as fast as you do.',
      ],
      [
        /\b(?:want|can i have|give me) (?:(?:an?|some) )?(?:rare|epic|legendary)\b/,
        'The golden egg has the rarest pets. For more luck try “more rare pets”.',
        true,
      ],
      [
        /\bdig.*\b(?:slow\w*|fast\w*|long|forever|ages)\b|\b(?:slow\w*|long|forever|ages)\b.*\bdig/,
        'The rarer your pets, the faster you dig.',
        true,
      ],
      [
        /\b(?:coins?|money|gold|rich|dig|piles?|expensive|cheap\w*)\b/,
        'Stand beside a pile of coins, and you dig it: for coins you get better eggs. Your pets help you.',
      ],
      [
        /\b(?:eggs?|hatch\w*|shop)\b/,
        'Go to an egg and press E: it hatches. The first one is free, the others cost coins.',
      ],
      [
        /^(?!.*\b(?:names?|call(?:ed)?)\b).*\b(?:pets?|rare\w*|epic|legendary|animals?|dogs?|cats?|slimes?|dragons?)\b/,
        'Pets hatch from the eggs, and the golden egg has the rarest ones. Press P to see yours and to choose who comes along.',
      ],
      [/\b(?:names?|call(?:ed)?)\b/, 'Pets that hatch bring names of their own.'],
      [/\bwin\b/, 'There is no end here. The best that you can hatch is a legendary pet.'],
    ],
  ],
  [
    /\/hangout_hub\.gd/,
    [
      [
        /\b(?:stage|danc\w+|disco|party)\b/,
        'There is a dance stage: go there and press E to dance.',
      ],
      [/\b(?:sit\w*|seats?|sofa|couch|lounge)\b/, 'Go to a seat in the lounge and press E to sit.'],
      [
        /\b(?:something|anything|nothing) to (?:eat|drink)\b|\bhungry\b/,
        'There is nothing to eat here yet. Try “add a pizza” or “add an ice cream”.',
        true,
      ],
      [/\bstars?\b/, 'Eight stars lie on a trail around the plaza: walk into them.'],
      [
        /\b(?:online|join|invite|meet|multiplayer|together|(?:friends?|sister|brother|cousin) (?:\w+ )*(?:come|play|visit|in here)|(?:play|come|be here) with (?=\w))\b/,
        'You are alone here until friends come: press Create, and tell them the code of your room.',
        true,
      ],
      [
        /\b(?:who|others?|code|friends?|nobody|no one|any(?:one|body)|alone|empty|people can)\b/,
        'You are alone here until friends come: press Create, and tell them the code of your room.',
      ],
      [
        /\b(?:music|songs?|tunes?)\b/,
        'The box on the left has music: “Play / Next” brings the other song, and “Stop” ends it.',
        true,
      ],
      [
        /\b(?:arcade|pool|chess|games? to play)\b/,
        'You can play pool and chess: go to one of them and press E.',
      ],
    ],
  ],
  [
    /\/tycoon_game\.gd/,
    [
      [
        /^(?!.*\bcome\b).*\b(?:steal\w*|stole|rob|robbed|took my)\b|\b(?:friend|brother|sister|others?)\b.*\b(?:factory|plot|money)\b/,
        'You are alone here: nobody else has a plot, and nobody can take your coins.',
        true,
      ],
      [
        /\bdont want (?:so|that|this|too) (?:many|much) (?:money|coins)\b/,
        'The coins that you have are saved. To begin from zero try “start over”.',
        true,
      ],
      [
        /\b(?:money|coins?|machines?|everything|it all) (?:is|are) (?:all )?(?:gone|away|lost)\b|\blost (?:all )?my (?:money|coins)\b|\b(?:sav(?:e|ed)|come back|tomorrow)\b/,
        'Your coins and machines are saved: they are there again when you play once more.',
        true,
      ],
      [
        /\b(?:doesn['’]?t|don['’]?t|not) (?:give|get|make|have)\b.*\b(?:money|coins?|cash)\b|\bno (?:money|coins?|cash)\b|\bgreen\b.*\bnothing\b/,
        'Your machines make ore. Step onto the green COLLECT pad, and you get the coins for it.',
        true,
      ],
      [
        /^wh.*\b(?:arch|upgrader)/,
        'An arch makes the ore that passes through it worth more.',
        true,
      ],
      [/^wh.*\bstatue\b/, 'The golden statue earns coins by itself.', true],
      [/\b(?:plot|claim)\b/, 'Go to the plot in front of the start and press E: it is yours.'],
      [
        /\b(?:buy|upgrades?|machines?|droppers?|statue|arch|factory|shop|next|(?:com(?:es|ing)|came) out|(?:with|spend) .*(?:money|coins|cash))\b/,
        'Step onto the glowing BUY pad on your plot: it buys the next machine.',
      ],
      [
        /\b(?:coins?|money|cash|rich|earn|collect|green|expensive|cheap\w*)\b/,
        'Your machines make ore. Step onto the green COLLECT pad, and you get the coins for it.',
      ],
      [
        /\brebirths?\b|\b(?:bought|built|have|got) (?:everything|(?:it )?all)\b/,
        'Once all machines are built and you have enough coins, press R: you begin anew, and earn more.',
      ],
      [
        /\b(?:win|finish\w*|end)\b/,
        'There is no end here: buy all machines, and then begin anew with R to earn even more.',
      ],
    ],
  ],
  [
    /\/tower_defense\.gd/,
    [
      [
        /\b(?:until|before|between|for) .*\bwave\b|\bwaves? takes?\b|\b(?:long|ages|forever)\b.* (?:till?|until|before) (?:they|the \w+|it) (?:comes?|starts?)\b/,
        'Press N, and the next wave comes at once.',
        true,
      ],
      [
        /\b(?:walls?|fences?|traps?)\b/,
        'Nothing but towers can stop them: build more beside the path, and better ones.',
        true,
      ],
      [/^where\b.*\bcome\b/, 'The blobs come through the gate at the end of the path.', true],
      [
        /\btowers?\b.*\b(?:nothing|doesnt|doesn't|dont|don't|not|never|miss\w*)\b(?!.*\b(?:far|further|enough|strong)\b)/,
        'A tower shoots by itself as soon as a blob comes near it: so build it close to the path.',
        true,
      ],
      [
        /\b(?:ice|frost|freez\w*) towers?\b|\btowers?\b.*\b(?:ice|freez\w*)\b/,
        'Press T until it says Frost: such a tower makes the blobs slow.',
        true,
      ],
      [
        /\bsell\w*\b|\btowers?\b.*\b(?:wrong|somewhere else|mov(?:e|ing))\b|\bmove .*\btowers?\b/,
        'A tower stays where it is, and can only get better.',
        true,
      ],
      [
        /^(?:can|could|let|give|i want|i need)\b(?!.*\btowers?\b).*\b(?:shoots?|fight|swords?|guns?|weapons?|bow)\b/,
        'Only towers can stop the blobs: you build them, and they shoot.',
        true,
      ],
      [
        /\b(?:towers?|shoot\w*)\b.*\b(?:fire|flames?|lasers?|lightning|arrows?|bombs?|rockets?)\b|\b(?:fire|flame|laser|lightning|arrow|bomb|rocket) towers?\b/,
        'The towers are Blasters, Frost and Cannons, and no others: press T to choose one.',
        true,
      ],
      [
        /\b(?:path|way|road)\b.*\b(?:long|short|wid|narrow|big|curv|turn|around|straight)\w*|\b(?:longer|shorter|wider|bigger) (?:path|way|road)\b/,
        'The path stays as it is. For a longer game try “more waves”.',
        true,
      ],
      [
        /\b(?:start|begin)\b(?! (?:over|again))/,
        'Build a tower, and then press N: the first wave comes.',
      ],
      [
        /\bboss\b.*\b(?:at|in|for) the (?:end|last)\b|\bthe last (?:one|wave|enemy|monster)\b.*\bboss\b/,
        'With the last wave comes the king: he is the boss.',
        true,
      ],
      [/\bwin\b/, 'Stop all waves, and you win. With the last one comes the king.'],
      [
        /(?<!\benough .*)(?!.*\b(?:strong|powerful|better))\b(?:an?|new|other|another|different) (?:\w+ ){0,2}(?:tower|cannon|blaster)\b|\btowers? (?:that|which|who|with)\b|\bkinds? of towers?\b/,
        'Press T to choose a Blaster, Frost or Cannon, and E on a pad beside the path: you build a tower there, and later a better one.',
        true,
      ],
      [
        /\b(?:ice|frost|cannons?|blasters?|kinds?|differen\w+|best|strongest)\b|\b(?:blue|orange) towers?\b|\bwhat do(?:es)? .*\btowers? do\b/,
        'Blasters are blue and shoot fast, Frost makes the blobs slow, and a Cannon, which is orange, hits many at once.',
      ],
      [
        /\b(?:towers?|build|upgrades?|place|buy)\b/,
        'Go to a pad beside the path and press E: you build a tower there, and later a better one.',
      ],
      [
        /\btime\b.*\b(?:to build|between (?:the )?waves|(?:before|until|till) (?:it|they|the \w+) (?:starts?|comes?|begins?))\b/,
        'Take all the time you need to build: the next wave waits until you press N.',
        true,
      ],
      [/\b(?:gold|money|coins?)\b/, 'You get gold for each blob that your towers stop.'],
      [
        /\b(?:waves?|boss|king|monsters?|enemies)\b/,
        'Press N for the next wave: it comes through the gate at the end of the path. With the last one comes the king.',
      ],
      [/\b(?:crystal|base)\b/, 'The blobs want the crystal: whoever reaches it costs you lives.'],
      [/\b(?:rings?|gates?|portal|hole)\b/, 'That is the gate through which the blobs come.'],
      [
        /^why .*\b(?:los[et]|die|dead)\b/,
        'Whoever reaches the crystal costs you lives, and without any you lose. Try “more lives”.',
        true,
      ],
    ],
  ],
  [
    /\/tag_game\.gd(?: |.*mode = "freeze")/s,
    [
      [
        /\bwho\b.*\bfriends?\b/,
        'Whoever has a red arrow above the head is a tagger, and all others are your friends.',
        true,
      ],
      [
        /^(?!.*\blook).*\b(?:unfreez\w*|(?:un)?frozen|melt)\b|^how long .*\bice\b|\bam i (?:blue|ice|stuck)\b|\bcan['’]?t i? ?move\b/,
        'Whoever is frozen is free again when a friend touches him: so wait for one, or free the others.',
        true,
      ],
      [
        /\b(?:frees?|help|friends?)\b/,
        'Whoever is frozen is free again when a friend touches him: so wait for one, or free the others.',
      ],
      [
        /^why .*\blos[et]\b/,
        'Runners lose when all of them are frozen at once. Try “fewer taggers”.',
        true,
      ],
      [/\bfreez\w+\b/, 'The taggers freeze whom they touch, and the others run away.'],
      [
        /\bhow many (?:taggers?|catchers?|chasers?)\b/,
        'About a quarter of all are taggers: those with a red arrow above the head.',
      ],
    ],
  ],
  [
    /\/tag_game\.gd/,
    [
      [
        /^why .*\b(?:los[et])\b/,
        'Whoever is it when the time is up loses. To run away more easily try “make me faster”.',
        true,
      ],
      [/\bwin\b/, 'Run away from whoever is it until the time is up, and you win.'],
      [
        /\bwhos?\b|^(?:what|how|which|where|is|are)\b.*\b(?:taggers?|red)\b/,
        'Whoever has a red arrow above the head is it, and catches the others.',
      ],
      [/\bhid\w+\b(?! and seek)/, 'You can hide behind the boxes.'],
    ],
  ],
  [
    /\/hide_seek\.gd.*mode = "hide"/s,
    [
      [
        /\b(?:more|other|new|bigger|better) (?:\w+ )?(?:rooms?|places|spots|furniture)\b/,
        'There are nine rooms with 24 places to hide, and no more fit in.',
        true,
      ],
      [
        /\b(?:hid\w+|places?)\b/,
        'Run into one of the rooms while the seeker counts, and stay out of sight.',
      ],
    ],
  ],
  [
    /\/hide_seek\.gd(?!.*mode = "hide")/s,
    [
      [
        /\btasks?\b/,
        'The screen tells your next task: go there, press E and stay until it is done.',
      ],
      [
        /\b(?:vot\w+|meetings?|button|who)\b/,
        'Press E at the red button in the hall: it calls a meeting, and there you vote.',
      ],
    ],
  ],
  [
    /\/obby_game\.gd/,
    [
      [
        /\b(?:dont want|hate|always|every time)\b.*\b(?:beginning|start again|start over)\b|\bbeginning every time\b/,
        'Behind each stage is a checkpoint: whoever falls goes on from there.',
        true,
      ],
      [/\bskip\b/, 'No stage can be left out. Try “make it easier” or “fewer stages”.', true],
      [
        /\bspin\w*\b/,
        'The spinners belong to the harder stages: wait until the bar has passed, and then run.',
        true,
      ],
      [
        /\b(?:add|put|more|less|no|remove|delete|without) (?:(?:more|less|some|all|any|the) )*lava\b/,
        'Lava is part of the harder stages, and stays there. Its colour can be another: try “make the lava green”.',
        true,
      ],
      [
        /\b(?:checkpoints?|fall\w*|die|again|restart|save|lives|hearts?|tries|beginning)\b/,
        'Behind each stage is a checkpoint: whoever falls goes on from there. R begins a new run.',
      ],
      [
        /^what .*\b(?:(?:at|after|get to) the (?:end|finish|top|last))\b/,
        'At the end you see your time, and the five best ones.',
        true,
      ],
      [
        /\b(?:levels?|stages?|how far)\b/,
        'The screen shows in which stage you are, and how many there are.',
      ],
      [
        /\b(?:finish|win|end|trophy)\b/,
        'The finish is behind the last stage: there you see your time, and R begins a new run.',
      ],
      [
        /\b(?:red|lava|orange)\b/,
        'That is lava: whoever touches it goes on from the last checkpoint.',
      ],
    ],
  ],
  [
    /\/block_world\.gd.*creative = true/s,
    [[/\b(?:unlimited|infinite|endless)\b/, 'You have as many blocks as you like.', true]],
  ],
  [
    /\/block_world\.gd/,
    [
      [
        /\bsleep\w*\b/,
        'Nobody has to sleep here: the night goes by. For daylight try “make it day”.',
        true,
      ],
      [
        /\b(?:(?:kinds?|colou?rs?) of|paint .*)\bblocks?\b|\b(?:more|other|new|different|blue|pink|red|white|yellow) (?:\w+ )?blocks?\b/,
        'There are more blocks than you see at first: press B, and the next ones come.',
        true,
      ],
      [
        /\b(?:gold|golden|diamond|iron|emerald|ruby|obsidian) (?:blocks?|ore|sword|armou?r|tools?|pick ?axe)\b/,
        'There is no gold, iron or diamond among the blocks. But there are copper, bricks, glass and coloured tiles: B shows more of them.',
        true,
      ],
      [
        /\b(?:explo\w+|tnt|dynamite|blow up)\b/,
        'Nothing explodes here, so what you build stays. For somebody to run from try “add a monster”.',
        true,
      ],
      [
        /\b(?:delete|remove|destroy|take away|get rid of) .*\bi (?:made|built)\b/,
        'What you have built you can take down yourself: mine its blocks with the left mouse button.',
        true,
      ],
      [
        /\b(?:br[eo]ak|destroy|steal|stole|burn|(?:blew|blow|blown) up)\w*\b.*\b(?:everything|house|home|base|castle|buildings?|stuff|things)\b/,
        'Nobody but you can break what you have built.',
        true,
      ],
      [
        /\b(?:holes?|stuck|get (?:back )?(?:out|up)|climb (?:out|up))\b/,
        'Mine steps into the wall with the left mouse button, and jump up from one to the next.',
        true,
      ],
      [
        /\b(?:wood|trees?|stone|coal|dig|mine|blocks?|dirt)\b/,
        'Press the left mouse button to mine a block: then you have it. F puts one, and the keys 1 to 9 choose which.',
      ],
      [
        /\b(?:craft\w*|pick ?axes?|axe|tools?|inventory|chests?|(?:how|where) .*(?:glass|bricks?|planks|tiles?))\b/,
        'Press C to craft. There are tools in the chest beside the cabin, and T takes the next one.',
      ],
      [
        /^why .*\b(?:night|dark)\b/,
        'Day and night take turns here. For daylight try “make it day”.',
        true,
      ],
      [/\bcaves?\b/, 'Steps beside the cabin lead down into a cave.'],
      [/\b(?:village|cabin)\b/, 'The cabin stands near the place where you begin.'],
      [
        /\b(?:torch\w*|lamps?|lanterns?)\b/,
        'There are lamps among your blocks: B shows more of them.',
      ],
      [
        /\b(?:save\w*|lose|lost|gone|close\w*|stay)\b/,
        'All that you build is saved: it is there again when you play once more.',
      ],
      [
        /^how .*\b(?:make|build) (?:an? |my )(?:\w+ )?(?:house|home|hut|castle|tower|wall|roof|bridge|door|window|bed|farm|pool|garden|base)\b/,
        'You build that yourself: mine blocks with the left mouse button, put them with F, and choose which with the keys 1 to 9.',
      ],
      [
        /\b(?:where|find|dig|are there|is there|any)\b.*\b(?:gold|diamonds?|iron|ores?|emeralds?)\b/,
        'Under the ground there is coal, and no gold, iron or diamonds.',
      ],
      [
        /\b(?:delete|remove|take away|destroy)\b/,
        'What you have built goes block by block: mine it with the left mouse button.',
      ],
    ],
  ],
  [
    /\/zombie_spawner\.gd/,
    [
      [/\bblood\w*\b/, 'There is no blood here: whoever is beaten just disappears.', true],
      [/^where\b.*\b(?:come|from)\b/, 'The zombies come out of the forest all around you.', true],
      [/^why .*\b(?:night|dark)\b/, 'Zombies come by night. For daylight try “make it day”.', true],
      [
        /\b(?:zombies?|win|waves?|monsters?)\b/,
        'The zombies come in waves: beat them all before the time is up, and you win.',
      ],
      [
        /^why .*\b(?:los[et]|die|dead)\b/,
        'Each hit takes some of your health, and without any it is over. So is it when the time is up. Try “more health”.',
        true,
      ],
    ],
  ],
  [
    /\/(?:leaderboard|obby_game)\.gd/,
    [
      [
        /\b(?:times?|timer|clock|best|records?|fastest|how long)\b/,
        'The clock runs at the top of the screen, and TOP 5 shows the best times.',
      ],
    ],
  ],
  [
    /\/player_attack\.gd/,
    [
      [
        /\b(?:bullets?|ammo)\b/,
        'You have a sword, which needs no bullets: press E to hit whoever is in front of you.',
        true,
      ],
      [
        /\b(?:guns?|shoot\w*|swords?|weapons?|hit|fight|attack|kill|beat)\b/,
        'You have a sword, which needs no bullets: press E to hit whoever is in front of you.',
      ],
    ],
  ],
  [
    /\/teammate\.gd/,
    [
      [/\b(?:sam|friend|mate)\b/, 'Your friend comes along with you and shoots at the zombies.'],
      [/\bheal(?:s|ers?|ing)?\b/, 'A healer does that: try “make Sam a healer”.'],
    ],
  ],
  [
    /\/race_laps\.gd/,
    [
      [
        /^(?:i want to|can i|let me|how (?:do|can) i) (?:honk|beep)\b/,
        'Sit in the car and press H: it honks.',
        true,
      ],
      [
        /\b(?:car|it) (?:doesn['’]?t|won['’]?t|isn['’]?t) (?:go|driv|mov|start)\w*/,
        'Go to the car and press E to get in. Then W drives.',
        true,
      ],
      [/\bget out\b/, 'Press E once more, and you get out.', true],
      [
        /\b(?:guns?|swords?|weapons?|shoot)\b/,
        'You drive alone here, so there is nobody to fight. To be faster try “make the car faster”.',
        true,
      ],
      [
        /^the others\b|\brace (?:with )?my\b|\bmy \w+ race\b|\b(?:first|second|third|last) place\b|\bcars? (?:that )?(?:i|we) can race\b|\b(?:against|opponents?|rivals?|racers|drivers|other (?:cars|people)|computer cars?)\b|\b(?:nobody|no one|anyone|alone)\b.*\b(?:rac|driv)\w+/,
        'You drive alone here, against your own best time.',
        true,
      ],
      [
        /\b(?:others|overtake|no ?(?:one|body)|anyone|alone|who)\b/,
        'You drive alone here, against your own best time.',
      ],
      [
        /\b(?:back(?:wards?)?|reverse|brakes?|stop)\b/,
        'W drives and S brakes. Hold S longer, and you drive backwards.',
      ],
      [
        /^(?:are|is) there .*\b(?:tracks?|roads?)\b/,
        'There is one track at a time. For another one try “change the track”.',
      ],
      [/\bhow .*\b(?:drive|steer|start)\b|\bget in\b/, 'Go to the car and press E to get in.'],
      [
        /\b(?:blue|arrows?|pads?|boosts?|turbo)\b/,
        'The pads with arrows on the road make you faster for a moment.',
      ],
      [/\bhow fast\b/, 'Nothing on the screen tells how fast you are: the clock shows your time.'],
      [
        /\b(?:laps?|gates?|win|where)\b/,
        'Drive through the gates one after the other and back to the start: that is a lap.',
      ],
    ],
  ],
  [
    /look = "cookie"|\/biome_kitchen\.gd .*\/coin\.gd /,
    [
      [
        /\b(?:(?:found|ate|got|have|collected) (?:them all|all|every)|found \d)\w*(?!.*\b(?:make|add|more|give|where|last)\b)/,
        'Well done! For more to find try “20 cookies”.',
        true,
      ],
      [
        /(?<!\b(?:add|more|some|an?) )\b(?:customers?|orders?)\b/,
        'No customers come here: you find what there is to eat before the time is up. Try “more time”.',
        true,
      ],
      [
        /^(?!.*\b(?:time|music|songs?)\b).*\b(?:bak(?:e|ing)|burn(?:t|s|ed)?|(?<!\ban? )cook(?:ing)?|restaurant|recipes?)\b/,
        'Nobody cooks here: what there is to eat is ready, and you find it. Try “add a pizza”.',
        true,
      ],
      [
        /\b(?:fridge|stove|oven|sink|counter)\b/,
        'Fridge, stove and sink stand along the wall at the back.',
      ],
      [
        /\b(?:cookies?|find|win|missing|last one)\b/,
        'The cookies lie by the stove, the fridge, the sink, the tables and the door: walk into them.',
      ],
      [
        /^(?:why|what happens) .*\b(?:los[et]|over|up|out)\b/,
        'It is over when the time is up. Try “more time”.',
        true,
      ],
    ],
  ],
  [
    /\/biome_farm\.gd(?:.*look = "egg"| .*\/coin\.gd )/s,
    [
      [
        /\b(?:(?:found|ate|got|have|collected) (?:them all|all|every)|found \d)\w*(?!.*\b(?:make|add|more|give|where|last)\b)/,
        'Well done! For more to find try “20 eggs”.',
        true,
      ],
      [
        /\b(?:sell\w*|sold|buy|prices?|expensive|paid)\b|\b(?:money|coins) for (?:the|my|each|every)\b/,
        'There is no money on this farm, and nothing to buy or to sell.',
        true,
      ],
      [
        /\b(?:eggs?|golden|find|win|missing|last one)\b/,
        'Golden eggs lie all around the farm: walk into them.',
      ],
      [
        /(?<!\bso .*)\b(?:grow\w*|harvest\w*|seeds?)\b|\b(?:carrots?|corn|plants|crops|wheat) (?:takes?|(?:is|are) (?:done|ready|ripe))\b|\bhow .*\bplant\b/,
        'Nothing grows on this farm, and nothing is harvested: the corn stays as it is.',
        true,
      ],
      [
        /\bwater(?:ing)? (?:them|it|the|my|can|plants|flowers)\b/,
        'Nothing has to be watered on this farm.',
        true,
      ],
      [/\b(?:gate|fence|pond|barn|shop)\b/, 'Barn, shop, pond and gate are there to look at.'],
      [
        /\b(?:milk|feed|eat|hungry|wool|shear|(?:pet|stroke|cuddle|hug) (?:the|my|him|her|it))\b/,
        'The animals need nothing: they only come along with you.',
        true,
      ],
      [
        /^(?:why|what happens) .*\b(?:los[et]|over|up|out)\b/,
        'It is over when the time is up. Try “more time”.',
        true,
      ],
    ],
  ],
  [
    /\/(?:race_laps|biome_kitchen|obby_game|tag_game|zombie_spawner|hangout_hub|block_world)\.gd/,
    [
      [
        /\bwhat (?:can|should|could|do) .*\b(?:buy|spend)\b|\b(?:where (?:can|do) (?:i|we|you)|is there|are there) .*\b(?:buy|shops?|store)\b/,
        'There is nothing to buy in this game.',
        true,
      ],
    ],
  ],
  [
    /\/health\.gd/,
    [
      [
        /\b(?:bar|health|hearts?)\b/,
        'The red bar is your health: every hit takes some of it. For more try “more health”.',
      ],
    ],
  ],
];
