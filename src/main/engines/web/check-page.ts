import { parse as parseScript } from 'acorn';
import { messageOf } from '../../../common/message-of';
import { MAIN, MAX_BYTES, sanitizeHtml } from './clean-page';
import { attribute, readTags } from './markup';

export interface PageCheck {
  ok: boolean;
  errors: string[];
  /** The report for the AI. */
  text: string;
}

const OUTSIDE_ADDRESS = /\b(?:src|href)\s*=\s*(["'])\s*((?:https?:)?\/\/[^"']*)/i;
const NETWORK = /\bfetch\s*\(|XMLHttpRequest|WebSocket\s*\(|navigator\.sendBeacon|EventSource\s*\(/;
const DRAWN = /<canvas\b|requestAnimationFrame/i;
const TOUCH = /touchstart|pointerdown|pointermove|ontouch|onpointer/i;
/** What a browser does not run as a classic script. */
const NO_CLASSIC_SCRIPT =
  /^\s*(?:text\/template|text\/html|text\/x-|application\/json|importmap|module)/i;

/** What a page must pass before a Build of it counts as good. Nothing of it is run. */
export function checkPage(files: Record<string, unknown>, { parse = true } = {}): PageCheck {
  const html = files[MAIN];
  const errors =
    typeof html === 'string' && html.trim()
      ? problemsOf(html, parse)
      : [`${MAIN} is missing: the whole game lives in ${MAIN}.`];
  const text =
    errors.length === 0
      ? 'OK, no errors. The page is clean and playable by touch, mouse and keyboard.'
      : ['Problems found:', ...errors.map((error) => `- ${error}`)].join('\n');
  return { ok: errors.length === 0, errors, text };
}

function problemsOf(html: string, parse: boolean): string[] {
  const errors: string[] = [];
  if (html.length > MAX_BYTES) {
    errors.push(`${MAIN} is too big (${Math.round(html.length / 1000)} KB, max 200 KB).`);
  }
  const clean = sanitizeHtml(html);
  if (clean.ok && clean.removed.length > 0) {
    errors.push(
      `${MAIN} uses things web games cannot have (${clean.removed.join(', ')}). Remove them; draw everything yourself and put all code inside the page.`,
    );
  }
  const address = OUTSIDE_ADDRESS.exec(html)?.[2];
  if (address) {
    errors.push(
      `${MAIN} loads ${address.slice(0, 80)} from the internet. Games have no internet: put the code or picture inside the page.`,
    );
  }
  if (NETWORK.test(html)) {
    errors.push(
      `${MAIN} tries to use the network (fetch/XMLHttpRequest/WebSocket). Web games have no internet: remove it.`,
    );
  }
  if (parse) errors.push(...syntaxErrors(html));
  if (DRAWN.test(html) && !TOUCH.test(html)) {
    errors.push(
      'The game has no touch controls: phones cannot play it. Add on-screen buttons or tap/drag controls (pointer events), as well as the keyboard.',
    );
  }
  return errors;
}

function syntaxErrors(html: string): string[] {
  return inlineScripts(html).flatMap((script, index) => {
    try {
      parseScript(script, { ecmaVersion: 'latest', allowReturnOutsideFunction: true });
      return [];
    } catch (error) {
      return [`Script ${index + 1} in ${MAIN} has a syntax error: ${messageOf(error)}`];
    }
  });
}

function inlineScripts(html: string): string[] {
  return readTags(html)
    .filter((tag) => tag.name === 'script' && tag.textEnd !== undefined)
    .filter((tag) => attribute(tag, 'src') === undefined)
    .filter((tag) => !NO_CLASSIC_SCRIPT.test(attribute(tag, 'type') ?? ''))
    .map((tag) => html.slice(tag.end, tag.textEnd));
}
