import { cut } from '../cut';

/** The most characters that a suggested prompt has: what the Build box takes. */
const PROMPT_MAX = 2000;
const SHORTEST = 5;

/** The prompt may stand on a line below its tag. */
const TAGGED = /^[\t >*_-]*build prompt:?\**:?\s*(?!\s|```)(.+)$/im;
/** The first line of a block may name its language. */
const FENCED = /```(?:[a-z]*\s*\n)?([\s\S]*?)```/i;
const QUOTED = /"([^"\r\n]{15,600})"|“([^”\r\n]{15,600})”/g;

/** The prompt that a chat answer names in its "Build prompt:" line. */
export function extractBuildPrompt(answer?: string): string | null {
  const named = TAGGED.exec(answer ?? '')?.[1];
  return longEnough(
    named
      ?.replace(/^["'“*_]+/, '')
      .replace(/["'”*_]+$/, '')
      .trim(),
  );
}

/** The prompt behind the "🔨 Build this" button: named, fenced, or else the longest quoted idea. */
export function suggestedPrompt(answer?: string): string | null {
  const text = answer ?? '';
  const found =
    longEnough(unwrap(extractBuildPrompt(text))) ??
    longEnough(FENCED.exec(text)?.[1]?.trim()) ??
    longestQuote(text);
  return found ? cut(found, PROMPT_MAX) : null;
}

/** A chat answer as a Build prompt: its text without list marks and emphasis. */
export function chatAsBuild(answer?: string): string | null {
  const plain = (answer ?? '')
    .split(/\r?\n/)
    .map((line) =>
      line
        .replace(/^\s*(?:[-*•]|\d+[.)])\s+/, '')
        .replace(/\*\*|__|`/g, '')
        .trim(),
    )
    .filter(Boolean)
    .join('\n');
  return plain.length >= 3 ? cut(plain, PROMPT_MAX) : null;
}

function longestQuote(text: string): string | null {
  let best: string | null = null;
  for (const [, straight, curly] of text.matchAll(QUOTED)) {
    const idea = (straight ?? curly ?? '').trim();
    if (/\s/.test(idea) && idea.length > (best?.length ?? 0)) best = idea;
  }
  return best;
}

/** Without the marks of a quote, a list or emphasis around it. */
function unwrap(text: string | null): string | undefined {
  return text
    ?.replace(/^(?:[\s>*_`]|-\s)+/, '')
    .replace(/[\s*_`]+$/, '')
    .replace(/^["'“]+/, '')
    .replace(/["'”]+$/, '')
    .trim();
}

function longEnough(text?: string): string | null {
  return text && text.length >= SHORTEST ? text : null;
}
