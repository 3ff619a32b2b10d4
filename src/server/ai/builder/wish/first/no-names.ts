// Words of a first wish that name neither somebody nor something to find.

/** What says nothing of the game, or only what kind it is. */
export const EMPTY = new Set(
  `a an the and or but then so of for it its this that these those there here is are was be being am do does did will would should can could must have has had to
  i you we he she they him his her their them me my your our us himself herself one who which where were when while what how like if not
  game games gam gaem gaming play plays playing player make makes making made want wanna wants try tries trying start go goes going went walk walks walking run runs running move moves moving
  hot mega challenge contest forever speed by almost soon deserted come comes coming idk cool coolest fun funny nice good great awesome best better ever super really very much more most some any all many lots every other another new big little small cute happy kind kinda sort simple small
  around away back off out up down along together alone about just only as with win wins winning lose finish end goal points point score way world land place day adventure adventures mission story
  race races racing racer kart karts drive drives driving driver track tracks lap laps round rounds wave waves
  maze mazes labyrinth dungeon corridors corridor exit jump jumps jumping jumper jumped bounce bounces bouncing obby parkour platformer platform platforms hop hops hopping climb climbs climbing leap leaps leaping obstacle obstacles
  level levels stage stages life lives heart hearts second seconds minute minutes time timer laser lasers zapper blaster shooter shooting
  something somewhere hero whole picture easter isnt hard harder easy easier fast faster quick slow scary spooky creepy haunted dark night halloween calm peaceful relaxing quiet called named 2d 3d flat pixel treasure hunt attack apocalypse invasion vs jumpy course tower pack herd
  stand stands standing falling burning sick hurt tired poor longer taller stronger war wars army battles brave sad lonely sleepy lazy old young strong clever smart magic magical famous silly lost little
  epic soccer bowling hockey penalty penalties shootout goalie goalkeeper goalkeepers keeper cup match stadium score scores hoop hoops dunk dunks basket baskets goals strikes pins handball rugby nba fifa messi ronaldo bowl league american sport sports team teams
    zapper zappers survival duel course horror first last then next after until because always never really checkpoints checkpoint get gets getting side begin beginning both needs help helps someone anybody nobody full own idea instead 1v1 multiplayer players wins strong strongest ready others without scared tournament simulator sim phase phases map top too ate different special normal free waddle waddles wander wanders explore explores exploring travel travels travelling traveling visit visits march marches stroll sneak sneaks sneaking crawl crawls sometimes ancient medieval hidden even everywhere underground weird screen yet alive
    anyone anything anywhere besides later middle outside same several still such than today tomorrow tonight twice whatever whenever yourself themselves itself ago already although anyway apart aside certain during each either else enough extra front left right half however kinds late least lot main meanwhile often once opposite per perfect perhaps possible quite rather real since straight strange sure though throughout total toward towards various well whose why within able amazing worst worse favorite favourite interesting random ultimate enchanted cursed abandoned modern futuristic wooden got keep keeps kept let set sets start starts started happen happens been done doing know knows think thinks feel feels seem seems say says said tell tells told stay stays stayed wait waits waiting sit sits sitting lie lies lying living work works working reach reaches enter enters arrive arrives return returns weekend moment edge corner center centre bottom piece pieces pair group groups type types version style mode modes ways system scroller power powers places beneath below untitled`
    .split(/\s+/)
    .filter(Boolean),
);
/** What stands round: a game without it is still that game. */
export const SCENERY =
  /^(?:earth|city|town|village|island|school|house|houses|castle|street|road|trees?|hills?|fences?|hoops?|rings?|bridges?|rainbows?|clouds?|playground|zoo|museum|cafe|cafeteria|pyramid|ponds?|party|parties|cage|zoo|farm|lab|factory|hotel|prison|jail|cellar|basement|attic|garage|beds?|wardrobe|tunnels?|stairs|barrels?|tents?|roofs?|broom|wand|wall|walls|hole|holes|cannons?|swords?|kitchen|room|rooms|hive|nest|trampolines?|lily|pads?|fridge|table|bedroom|backyard|cave|mansion|hospital|farmhouse|barn|flowers?|rivers?|lake|pool|buildings?|rooftops?|traps?|chimneys?|webs?)$/;
/** What lies to be collected may be anything. */
export const NO_NAME =
  /^(?:baths?|naps?|showers?|\w+ing|\w+ly|\w{3,}[^e]ed|way|home|out|friends?|school|prison|jail|house|castle|room|city|stuff|everything|something|someone|people|each|other|rich|bigger|smaller|power|better|care|over|under|nights?|days?|hours?|island|road|street|tower|towers|cent(?:re|er)s?|stations?|shelters?|sanctuar(?:y|ies)|offices?|agency|company|business|clubs?|academy|salons?|resorts?)$/;
/** How somebody looks or feels: by its ending, or one of the short ones. */
export const LOOKS =
  /^(?!(?:carry|bury|copy|marry|study|enjoy|destroy|annoy|family|party)$)(?:[a-z]{2,}(?:y|ful|less|ish|ous|rable|some)|shy|wet|rich|square|dead|weak|blind|proud|bored|dumb|stupid|weird|polite|rude|striped|spotted|soft|warm|cold|frozen|glowing|sparkling|excited|surprised|confused|elegant|sleeping)$/;
