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
  /\b(?:no|without|skip|avoid|don'?t|can'?t|do\s+not|never|not)\s+(?:(?:from|use|using|run|running|need|require|want|like|any|new|extra|actual|a|the|invoke|call)\s+){0,5}(?:blender|kit)\b/gi;
const NOT_NEEDED =
  /\b(?:blender|kit)\s+(?:(?:generation|rendering|render|use|access|tools?)\s+)?(?:is\s+)?(?:not|isn'?t)\s+(?:needed|required|necessary|wanted)\b/gi;
/** Things in a game; they may be written in capitals, too. */
const OTHER_KITS = /\b(?:first[\s-]+aid|health|med|repair|tool|drum|survival)[\s-]+kit\b/gi;

/** A cat may be called Kit, and a blender makes smoothies: the catalog and the program are named like this. */
const NAMES_KIT = [/\bKIT\b/, /\b(?:with|from|use|using)\s+the\s+kit\b/i, /\bkit\s+models?\b/i];
const NAMES_BLENDER = [/\b(?:Blender|BLENDER)\b/, /\b(?:with|in|use|using)\s+blender\b/i];

const REMODELS =
  /\b(?:make|create|generate|rebuild|remodel|regenerate|reconstruct|refine|sculpt|modify|reshape)\b/i;
const OLD_RESULT =
  /\b(?:existing|previous|ready[\s-]made|already[\s-](?:made|generated|imported))\s+(?:\S+\s+){0,3}?blender\b/gi;

/** Of what is to be added, put, fetched or made anew, "the KIT dog" is none that is there. */
const GETS =
  '(?:add|put|place|build|create|generate|get|fetch|bring|from|use|using|with|rebuild|remake|remodel|refine|sculpt|me|us)';
const NAMED = [
  '(?:the|my|our|his|her|this|that|these|those|all|every) ',
  '(?:(?:\\w+ )?(?:kit|blender) \\w+',
  '|(?:\\w+ ){1,2}(?:from|made (?:in|with)) (?:the )?(?:kit|blender))\\b',
].join('');
/** What a game that has something of the kit means by its name. "I want the KIT dog" wants it, "… to bark" has it. */
const THERE = new RegExp(
  [
    `(?<!\\b${GETS} )(?<!\\b(?:make|give|wants?|needs?) (?=${NAMED}(?: pl\\w+)?\\W*$))\\b${NAMED}(?! again)`,
    '\\b(?:remove|delete|move|turn|paint) (?:kit|blender)',
    "\\b(?:kit|blender) \\w+ (?:is|are|isn'?t|should|needs?|looks?|can'?t|won'?t|doesn'?t|bigger|smaller)\\b",
  ].join('|'),
  'gi',
);

/**
 * Goes by this request alone: what came before counts only when a Build is continued. Whoever names the
 * kit wants something new of it, unless the game `hasKit` things that may be meant.
 */
export function intent(prompt: unknown, hasKit = false): KitIntent {
  let text = String(prompt ?? '');
  if (SHOWS.test(text) && KEEPS_MODEL.test(text) && !MAKES_MODEL.test(text)) {
    return { required: false, blender: false, presentation_only: true };
  }
  text = text.replace(/[‘’]/g, "'");
  for (const other of [OTHER_KITS, NOT_WANTED, NOT_NEEDED]) text = text.replace(other, ' ');
  if (!REMODELS.test(text)) text = text.replace(OLD_RESULT, ' ');
  if (hasKit) text = text.replace(THERE, ' ');
  const names = (ways: RegExp[]) => ways.some((way) => way.test(text));
  const blender = names(NAMES_BLENDER);
  return { required: blender || names(NAMES_KIT), blender };
}
