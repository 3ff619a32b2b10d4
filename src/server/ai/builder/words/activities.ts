import { creature } from './creatures';
import { plain } from './plain';

/**
 * What one does in games that have rules of their own: this builder has no such kind, and half of one
 * would only disappoint. Beside each stands the game of this builder that comes nearest to it.
 */
interface Activity {
  asked: RegExp;
  near: string;
}

/** Whoever collects footballs plays no football. */
const NOT_FOUND =
  '(?<!\\b(?:collect|find|gather|catch|get|grab|eat|pick|look|search|lost|lose|bring|deliver|pop|with|has|have|his|her|their|shoot|zap|dodge|steal|stole|from|of)(?:e?s|ing)? (?:[a-z]+ ){0,2})';
const PLAYED = '(?: (?:game|match|simulator|manager|cup|club|school|player|team)s?)';

/** A word that names a game, and also what one plays it with. */
function played(words: string): RegExp {
  return new RegExp(
    `\\b(?:${words})${PLAYED}\\b|\\bplay(?:s|ing)? (?:[a-z]+ )?(?:${words})\\b|${NOT_FOUND}\\b(?:${words})\\b(?! (?:that|who|which)\\b)`,
  );
}

const ACTIVITIES: Activity[] = [
  {
    asked: /\b(?:quiz\w*|trivia|capitals|questions?|guess\w*|riddles?)\b/,
    near: 'an owl that looks for 8 books in a maze',
  },
  {
    asked:
      /\b(?:maths?|sums|times tables?|multiplication|spelling|alphabet|typing|wordle|crosswords?|hangman|(?:learn\w*|practi[cs]e) (?:english|spanish|french|german|reading|words|letters|numbers|to (?:read|write|count)|about)|(?:english|find|word) (?:words|search|games?)|homework|something for learning|educational)\b/,
    near: 'an owl that collects 10 books',
  },
  {
    asked: played('football|soccer|goal ?keeper|goalie|penalt(?:y|ies)|fifa'),
    near: 'a boy that collects 10 footballs',
  },
  { asked: played('basketball|dunk(?:s|ing)?'), near: 'a boy that collects 10 basketballs' },
  {
    asked:
      /\bcricket (?:match|game|team|world|bat|ball)|\bplay(?:s|ing)? cricket\b|\b(?:ping ?pong|table tennis|pong|pinball|marble run|marbles|air hockey|foosball|beer pong|dodge ?ball|ball games?)\b/,
    near: 'a boy that collects 12 balls',
  },
  {
    asked: played(
      'tennis(?! balls?)|volley ?ball|hockey|golf|mini ?golf|base ?ball|rugby|badminton|bowling|billiards|hand ?ball|darts|frisbee',
    ),
    near: 'a boy that collects 12 balls',
  },
  {
    asked:
      /\b(?:boxing|(?<=to )box|wrestl\w+|sumo|karate|judo|kung ?fu|fencing|arm ?wrestl\w+|street fight\w*)\b/,
    near: 'a ninja that zaps robots',
  },
  {
    asked:
      /\b(?:gymnast\w*|ballet|cheer ?lead\w*|figure skat\w*|ice skat\w*|skate ?board\w*|acrobat\w*|trampolin(?:e|ing) (?:tricks?|park)|olympics?|high jump|long jump)\b/,
    near: 'a girl that jumps over clouds',
  },
  {
    asked:
      /\b(?:dress(?:es|ing)?[- ]?ups?\b|dress(?:es|ing)? (?=(?:my|the|your|an?|her|him|people|dolls?|girls?)\b)|make-?up|make ?overs?|fashion\w*|hair ?(?:salon|dresser|cut|style|dressing)s?|beauty (?:salon|shop|parlou?r|contest)|barber\w*|nail (?:polish|art)|salon|manicure|outfits?|(?:mak|design|choos|wear)\w* (?:[a-z]+ )?clothes|stylist|models (?:walk|game))\b/,
    near: 'a princess that collects 10 flowers',
  },
  {
    asked:
      /\b(?:draw(?:s|ing)?|paint(?:s|ing)? (?:game|the|a|my|pictures?|by)|painting|colou?ring|sketch\w*|colou?r in)\b/,
    near: 'a purple cat that collects purple stars',
  },
  {
    asked:
      /\b(?:karaoke|play(?:s|ing)? (?:music|in a band)|piano|guitar|drums?|violin|rhythm|singing|sing (?:a |songs?)|music (?:game|maker|band|studio)|mak\w* (?:music|songs?|beats)|(?:rock|my|music) band|dj)\b(?! (?:that|who))/,
    near: 'a bird that collects 12 bells',
  },
  {
    asked:
      /\b(?:chess|checkers|monopoly|uno|tic[- ]?tac[- ]?toe|connect (?:4|four)|snakes and ladders|sudoku|bingo|tetris|memory(?: cards?| game)?|playing cards|card games?|cards game|solitaire|board games?|domino(?:s|es)?|jigsaws?|puzzles?(?! pieces?)|match (?:3|three)|candy crush|merge|merging|bubble shooter|rock paper scissors|find the (?:different|odd|difference)\w*|spot the|what(?: i)?s different|differences)\b/,
    near: 'a mouse that looks for cheese in a maze',
  },
  {
    asked:
      /\bmake (?:some |a )?(?:slime|perfume|jewel\w*|bracelets?|movies?|videos?)\b(?! games?)|\b(?:making|mak(?:e|es) (?:your|my|our) own|mix(?:es|ing)?|brew\w*|craft\w*) (?:an? |some |the )?(?:[a-z]+ )?(?:slimes?|potions?|perfumes?|jewel\w*|bracelets?|toys?|spells?)\b/,
    near: 'a wizard that collects 10 potions',
  },
  {
    asked: /\bdanc(?:e|ing) (?:battle|off|show|class|school|floor|studio|competition|contest)\b/,
    near: 'a dancer that collects 10 stars',
  },
  {
    asked: /\b(?:robbery|heist|rob(?:s|bing)? (?:an?|the))\b/,
    near: 'a thief that collects 15 gold coins and runs away from police',
  },
  {
    asked: /\b(?:water|aqua) ?parks?\b/,
    near: 'an otter that jumps over water',
  },
  {
    asked: /\bcross(?:es|ing)? (?:an? |the )?(?:[a-z]+ )?(?:roads?|streets?|highways?)\b/,
    near: 'a frog that jumps over water',
  },
  {
    asked: /\b(?:minecraft|voxels?)\b/,
    near: 'a mole that looks for 12 gems in a maze',
  },
  {
    asked: /\b(?:tower defen[cs]e|fortnite|battle royale?)\b/,
    near: 'a knight that zaps slimes',
  },
  {
    asked:
      /\b(?:hide and seek|hot potato|duck duck goose|musical chairs|hopscotch|simon says|red light green light|tug of war|among us|impost[eo]rs?|escape room)\b/,
    near: 'a mouse that looks for cheese in a maze with a cat',
  },
  {
    asked:
      /\b(?:brawl stars|angry birds|plants vs|zombies vs plants|squid game|gta|adopt me|brookhaven|sims|roblox)\b/,
    near: 'a fox that collects berries and runs away from bears',
  },
  {
    asked:
      /\b(?:clicker|click (?:to|on|the|for)|clicking|idle|rebirths?|simulator|tycoon|lifting)\b/,
    near: 'a king that collects 30 coins',
  },
  {
    asked:
      /\b(?:role[- ]?play\w*|rp|play(?:ing)? (?:house|family)|baby ?sit\w*|nanny|family (?:game|life|simulator)|real life|life simulator|(?:take|takes|taking) care of (?:an? |the |my )?(?:\w+ )?bab(?:y|ies)(?! [a-z])|(?:baby|mom|mum|dad|kid|child)(?: or an? \w+)* or an? (?:\w+ )?(?:baby|mom|mum|dad|kid|child))\b/,
    near: 'a girl with her pet dog that collects 10 hearts',
  },
  {
    asked:
      /\b(?:detectives? (?:game|case|story)|solv\w+ (?:[a-z]+ )?(?:crimes?|mystery|mysteries|cases?)|myster(?:y|ies)|murder|(?<!\b(?:an?|the|my|some) [a-z]+ )who (?:stole|did it|is the thief)|clues?)\b/,
    near: 'a detective that looks for 5 keys in a maze',
  },
  {
    asked:
      /\b(?:captur\w+ the flag|(?:steal|get|catch) the (?:other )?flag|flags?\b.*\bbase|two teams)\b/,
    near: 'a knight that collects 10 stars and runs away from robots',
  },
  {
    asked:
      /\b(?:fly(?:ing)?|land(?:ing)?|pilot\w*|driv\w*|crash\w*) (?:an? |the |my |your |big |fast )*(?:air ?)?(?:planes?|jets?|helicopters?)\b|\b(?:air ?)?planes?(?: landing| game| simulator|$)|\bhelicopters?(?: game|$)|\bair ?port\b|\bpilot\b|\bhot air balloons?\b/,
    near: 'a bird that jumps over clouds and collects stars',
  },
  {
    asked:
      /\b(?:theme|amusement) parks?\b|\broller ?coast\w*\b|\bbuild(?:s|ing)? (?:an? |the |my |your )?(?:rafts?|robots?|cars?|rockets?|boats?|rides?|bridges?|machines?)\b/,
    near: 'a beaver that collects 12 bricks',
  },
];

/** In a "whale simulator" one is a whale, and that is all. */
function withoutSimulators(text: string): string {
  return text.replace(/\b([a-z]+) sim(?:ulator)?\b/g, (said, who: string) => {
    const look = creature(who);
    return look && !look.coat ? who : said;
  });
}

/** What a wish asks one to do in a game of another kind, in the child's own words, and what comes near. */
export function activityIn(wish: string): { said: string; near: string } | undefined {
  const text = withoutSimulators(plain(wish));
  for (const { asked, near } of ACTIVITIES) {
    const said = asked.exec(text)?.[0];
    if (said) return { said: said.trim(), near };
  }
  return undefined;
}
