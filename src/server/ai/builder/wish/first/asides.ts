// What a child tells besides: how it ends, how long it lasts, what happens when one falls. The games do so
// by themselves, or are the same game without it.

const WHO = '(?:you|i|we|he|she|it|they|everyone|everybody)';

const ASIDES: RegExp[] = [
  // "and if you fall you start again"
  new RegExp(
    `\\b(?:(?:and|but|then) )*(?:if|when) ${WHO} (?:falls?|dies?|loses?|crash|miss|gets? hit|hits? (?:something|it|them))(?: (?:off|down|in|into|it|them|one|the water|the lava))*,? (?:then )?(?:${WHO} )?(?:have to |has to |must |will |can )*(?:starts?|go|goes|lose|loses?|die|dies|respawn|are|is|begin|try)(?: (?:over|back|at|to|from|the|a|an|start|beginning|one|life|heart|dead|out|again|checkpoint|new))*`,
    'g',
  ),
  // "because I dont want to take a bath"
  new RegExp(`\\bbecause ${WHO} (?:dont|doesnt|didnt|never|hates?) [a-z ]+?(?=$|[.,!?])`, 'g'),
  // "until she is happy"
  new RegExp(`\\b(?:and )?(?:until|till) ${WHO} (?:is|are|feels?|gets?) [a-z]+\\b`, 'g'),
  // "before winter comes", "before the time runs out"
  /\bbefore (?:(?:the|it|my|an?) )?(?:(?:winter|night|sun|rain|storm|time|timer|morning|midnight|christmas|day|school|bell|summer|evening)\b ?)?(?:is|gets?|comes?|runs?|starts?|rises?|goes|ends?|begins?|rings?|melts?|sets?)(?: (?:up|down|out|over|too|dark|late|cold|light|night|melts?|closed))*\b/g,
  /\bbefore (?:easter|christmas|halloween|bedtime|dark|midnight|lunch|dinner|breakfast|school)(?: (?:starts?|begins?|comes?))?\b/g,
  /\bbecause (?:they|he|she|it) (?:(?:has|have) )?(?:ran|run|escaped|flew|got) ?(?:away|out|lost|loose)?\b/g,
  // "before it explodes", "before he leaves the mall", "before the lights go out"
  /\bbefore (?:(?:the|an?|my) )?[a-z]+ (?:explodes?|sinks?|breaks?|melts?|ends?|crashes|closes|erupts?|falls?|leaves?|escapes?|hits?|reach(?:es)?|destroys?|lands?|gets? (?:away|out|to)|goes?(?: out| off)?|runs? away)(?: (?:down|apart|on|from|to|home|(?:the|my|our|a) [a-z]+)\b)*/g,
  // "where the walls move every 30 seconds"
  /\bevery (?:\d+|few|five|ten|thirty) (?:seconds?|minutes?)\b/g,
  /\b(?:and |but )?it (?:doesnt|does not|never) hurts?\b/g,
  // "and not let them get to the cheese"
  /\b(?:and |but )?(?:dont|not|never) let (?:them|him|her|it) [a-z ]+$/g,
  /\bbut (?:not|never) the (?:[a-z]+ )?ones?\b/g,
  /\b(?:there was )?once upon a time\b/g,
];

/** The wish without what is only told besides. */
export function withoutAsides(text: string): string {
  return ASIDES.reduce((rest, aside) => rest.replace(aside, ' '), text).replace(/ +/g, ' ');
}
