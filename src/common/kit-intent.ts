/** What a request asks of the model kit. */
export interface KitIntent {
  /** It asks for the kit or for Blender. */
  required: boolean;
  blender: boolean;
  /** It only shows a model that is there already. */
  presentation_only?: true;
}

const SHOWS = /\b(?:cameras?|previews?|vertex count|triangle count|vertices|triangles)\b/i;
const KEEPS_MODEL =
  /\b(?:keep|preserve|leave)\b[\s\S]{0,120}\b(?:glb|model|mesh)\b[\s\S]{0,120}\b(?:untouched|unchanged)\b/i;
const MAKES_MODEL =
  /\b(?:make|build|create|generate|export|rebuild|remodel|regenerate|reconstruct|refine|sculpt)\b[\s\S]{0,50}\b(?:throne|chair|character|armor|wings|geometry|model|mesh|glb)\b/i;

const NOT_WANTED =
  /\b(?:no|without|skip|avoid|don't|do\s+not|never|not)\s+(?:(?:from|use|using|run|running|need|require|want|like|any|new|extra|actual|a|the|invoke|call)\s+){0,5}(?:blender|kit)\b/gi;
const NOT_NEEDED =
  /\b(?:blender|kit)\s+(?:(?:generation|rendering|render|use|access|tools?)\s+)?(?:is\s+)?(?:not|isn't)\s+(?:needed|required|necessary|wanted)\b/gi;
/** Things in a game; they may be written in capitals, too. */
const OTHER_KITS = /\b(?:first[\s-]+aid|health|med|repair|tool|drum|survival)[\s-]+kit\b/gi;

/** A cat may be called Kit, and a blender makes smoothies: the catalog and the program are named like this. */
const NAMES_KIT = [/\bKIT\b/, /\b(?:with|from|use|using)\s+the\s+kit\b/i, /\bkit\s+models?\b/i];
const NAMES_BLENDER = [/\b(?:Blender|BLENDER)\b/, /\b(?:with|in|use|using)\s+blender\b/i];

const REMODELS =
  /\b(?:make|create|generate|rebuild|remodel|regenerate|reconstruct|refine|sculpt|modify|reshape)\b/i;
const OLD_RESULT =
  /\b(?:existing|previous|ready[\s-]made|already[\s-](?:made|generated|imported))\s+(?:\S+\s+){0,3}?blender\b/gi;

/** With these, what follows belongs to no name. */
const JOINS =
  '(?:add|an?|and|at|by|for|from|in|into|more|near|new|of|on|please|some|that|to|use|using|which|who|with)\\b';
const WORD = `(?!${JOINS})[\\w'-]+`;
/** What is to go, to turn or to look different is there, and so is what "is" or "looks" like something. */
const CHANGED = new RegExp(
  [
    '\\b(?:remove|delete|take\\s+(?:away|out)|get\\s+rid\\s+of|move|turn|rotate|flip|hide|fix|paint|colou?r|resize|shrink)',
    `\\s+(?:${WORD}\\s+){0,3}(?:blender|kit)\\b`,
    `|(?<!\\b(?:${JOINS}|another|one)\\s+)\\b(?:blender|kit)\\s+${WORD}\\s+`,
    "(?:is|are|isn't|aren't|doesn't|don't|can't|won't|should|looks?|needs?)\\b",
  ].join(''),
  'gi',
);
/** What stands in the game already: "the Blender house", "the house from the KIT". With the words around it. */
const NAMED = new RegExp(
  [
    "(?:\\b(\\w+)\\s+)?(?:\\b(?:the|my|our|his|her|its|\\w+'s|this|that|these|those|all|both|every)\\s+|(?<=\\bmake\\s+))",
    `(?:(?:${WORD}\\s+){0,2}(?:kit|blender)\\s+${WORD}`,
    `|(?:${WORD}\\s+){1,4}(?:from\\s+(?:the\\s+)?kit|(?:from|made\\s+(?:in|with))\\s+blender))\\b`,
    `(?=(\\s+(?:to\\b|${WORD}))?)`,
  ].join(''),
  'gi',
);
const WANTS = /^(?:add|build|create|from|generate|use|using|with)$/i;

/** "Make the KIT house" wants one, "make the KIT house bigger" has one. */
function withoutNamed(text: string): string {
  return text.replace(NAMED, (thing, verb = '', more = '') => {
    const isMade = /^(?:make|need|want)$/i.test(verb)
      ? !more
      : REMODELS.test(verb) && /blender/i.test(thing);
    return isMade || WANTS.test(verb) ? thing : ' ';
  });
}

/** Goes by this request alone: what came before counts only when a Build is continued. */
export function intent(prompt: unknown): KitIntent {
  let text = String(prompt ?? '');
  if (SHOWS.test(text) && KEEPS_MODEL.test(text) && !MAKES_MODEL.test(text)) {
    return { required: false, blender: false, presentation_only: true };
  }
  text = text.replace(/[‘’]/g, "'");
  for (const other of [OTHER_KITS, NOT_WANTED, NOT_NEEDED, CHANGED])
    text = text.replace(other, ' ');
  if (!REMODELS.test(text)) text = text.replace(OLD_RESULT, ' ');
  text = withoutNamed(text);
  const names = (ways: RegExp[]) => ways.some((way) => way.test(text));
  const blender = names(NAMES_BLENDER);
  return { required: blender || names(NAMES_KIT), blender };
}
