import { Parser } from 'acorn';
import { messageOf } from '../../../common/message-of';
import { MAIN, MAX_BYTES, sanitizeHtml } from './clean-page';
import { inlineScripts, loadedAddresses, networkCalls } from './page-parts';

interface PageCheck {
  ok: boolean;
  errors: string[];
  /** The report for the AI. */
  text: string;
}

/** Of the line with a syntax error, so that it can be changed without another look at the page. */
const LINE_MOST = 160;
const DRAWN = /<canvas\b|requestAnimationFrame/i;
/** What the small builder brings is no way to play the game, but for its buttons. */
const ADDED = /<!-- Added: (?!buttons for phones)[\s\S]*?<\/(?:script|style)>/g;
const TOUCH = /touchstart|pointerdown|pointermove|ontouch|onpointer/i;

interface PageCheckOptions {
  parse?: boolean;
  /** What the game reported while it was played as it stands. */
  reported?: readonly string[];
  /** What the page asked for in vain when the player brought it. */
  cameWithout?: readonly string[];
}

/** What a page must pass before a Build of it counts as good. Nothing of it is run. */
export function checkPage(
  files: Record<string, unknown>,
  { parse = true, reported = [], cameWithout = [] }: PageCheckOptions = {},
): PageCheck {
  const html = files[MAIN];
  const errors =
    typeof html === 'string' && html.trim()
      ? [
          ...problemsOf(html, parse, cameWithout),
          ...reported.map((message) => `While it was played, the game reported: ${message}`),
        ]
      : [`${MAIN} is missing: the whole game lives in ${MAIN}.`];
  const text =
    errors.length === 0
      ? 'OK, no errors. The page is clean and playable by touch, mouse and keyboard. (It was read, not run.)'
      : ['Problems found:', ...errors.map((error) => `- ${error}`)].join('\n');
  return { ok: errors.length === 0, errors, text };
}

function problemsOf(html: string, parse: boolean, cameWithout: readonly string[]): string[] {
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
  const missing = loadedAddresses(html).filter((address) => !cameWithout.includes(address));
  errors.push(...missing.map(notInside));
  if (networkCalls(html).some((call) => !cameWithout.includes(call))) {
    errors.push(
      `${MAIN} tries to use the network (fetch/XMLHttpRequest/WebSocket). Web games have no internet: remove it.`,
    );
  }
  if (parse) errors.push(...syntaxErrors(html));
  const own = html.replace(ADDED, '');
  if (DRAWN.test(own) && !TOUCH.test(own)) {
    errors.push(
      'The game has no touch controls: phones cannot play it. Add on-screen buttons or tap/drag controls (pointer events), as well as the keyboard.',
    );
  }
  return errors;
}

/**
 * A script may lie so deep within itself that the stack is full. The parser would find that out down there,
 * where the engine has no room left for it and ends the whole application.
 */
const SafeParser = Parser.extend(
  (Base) =>
    class extends Base {
      catchStackOverflow<T>(read: () => T): T {
        return read();
      }
    },
);

function notInside(address: string): string {
  const shown = address.slice(0, 80);
  return /^(?:https?:)?\/\//i.test(address)
    ? `${MAIN} loads ${shown} from the internet. Games have no internet: put the code or picture inside the page.`
    : `${MAIN} loads ${shown}, which is not there: a web game is one page. Put the code or picture inside the page.`;
}

function syntaxErrors(html: string): string[] {
  const scripts = inlineScripts(html);
  const errors = (sourceType: 'script' | 'module', nameOf: (index: number) => string) =>
    scripts
      .filter((script) => script.sourceType === sourceType)
      .flatMap(({ text }, index) => {
        try {
          SafeParser.parse(text, {
            ecmaVersion: 'latest',
            sourceType,
            allowReturnOutsideFunction: sourceType === 'script',
          });
          return [];
        } catch (error) {
          const { line = 0 } = (error as { loc?: { line: number } }).loc ?? {};
          const written = text.split('\n')[line - 1]?.trim().slice(0, LINE_MOST);
          return [
            `${nameOf(index)} in ${MAIN} has a syntax error: ${messageOf(error)}${written ? ` in the line: ${written}` : ''}`,
          ];
        }
      });
  return [
    ...errors('script', (index) => `Script ${index + 1}`),
    ...errors('module', (index) => `Module script ${index + 1}`),
  ];
}
