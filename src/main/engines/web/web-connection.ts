import { messageOf } from '../../../common/message-of';
import type { FileSandbox } from '../sandbox/file-sandbox';
import {
  type ToolArgs,
  type ToolConnection,
  type ToolDescriptor,
  type ToolResult,
  textResult,
} from '../tool-connection';
import { checkPage } from './check-page';
import { looksLikeHtml, MAIN, MAX_BYTES, sanitizeHtml } from './clean-page';

const EDIT_TOOL: ToolDescriptor = {
  name: 'edit_file',
  description:
    'Change part of a file: replace the exact text "find" (copied from read_file, it must appear exactly once) with "replace". Use it for small changes instead of rewriting the whole page.',
  inputSchema: {
    type: 'object',
    properties: {
      path: { type: 'string', description: 'File path, e.g. index.html' },
      find: { type: 'string', description: 'The exact text to replace (appears once).' },
      replace: { type: 'string', description: 'The new text.' },
    },
    required: ['path', 'find', 'replace'],
  },
};

const CHECK_TOOL: ToolDescriptor = {
  name: 'check_page',
  description:
    'Check the web game (index.html): no internet use, no syntax errors in its scripts, touch controls present. It reads the page and runs nothing, so think through what happens in play yourself. Call it after your changes.',
  inputSchema: { type: 'object', properties: {} },
};

const FILE_TOOLS = ['list_files', 'read_file', 'write_file', 'delete_file'];

export interface PageStore {
  /** The game's files by name; only texts. */
  snapshot(): Record<string, string>;
  /** What the game reported while this page was played. */
  reported?(page: string): readonly string[];
  /** What the page asked for in vain when it was opened. */
  cameWithout?: readonly string[];
  /** Stores the cleaned page. */
  write(path: string, text: string): void | Promise<void>;
}

/** What a Build of a web game talks to: the game's folder, whose one page is written through the cleaner only. */
export class WebConn implements ToolConnection {
  readonly connected = true;
  readonly tools: ToolDescriptor[];

  constructor(
    readonly sandbox: FileSandbox,
    private readonly page: PageStore,
  ) {
    const files = sandbox.tools.filter((tool) => FILE_TOOLS.includes(tool.name));
    this.tools = [...files.map(forWebGame), EDIT_TOOL, CHECK_TOOL];
  }

  statusFor(name: string): string | undefined {
    if (name === 'check_page') return 'Checking the game for mistakes… 🔍';
    return name === 'write_file' ? 'Writing the game… ✏️' : undefined;
  }

  doneStatus(name: string, out: string): string | undefined {
    if (name !== 'check_page') return undefined;
    return out.includes('OK, no errors')
      ? 'No mistakes found! ✅'
      : 'Found some mistakes – fixing them… 🔧';
  }

  async callTool(name: string, args: ToolArgs = {}): Promise<ToolResult> {
    const path = textOf(args.path).replace(/^(?:\.?\/)/, '');
    switch (name) {
      case 'check_page':
        return textResult(this.check());
      case 'edit_file':
        return this.editPage(path, textOf(args.find), textOf(args.replace));
      case 'write_file':
        return this.writePage(path, textOf(args.content));
      case 'delete_file':
        if (path === MAIN || this.isPage(args.path)) {
          return refusal(
            `${MAIN} is the game itself: change it with edit_file or write_file instead of deleting it.`,
          );
        }
        return this.sandbox.callTool(name, args);
      case 'list_files':
      case 'read_file':
        return this.sandbox.callTool(name, args);
      default:
        return refusal(`Unknown tool ${name}`);
    }
  }

  private check(): string {
    const { cameWithout } = this.page;
    const files = this.page.snapshot();
    const reported = this.page.reported?.(files[MAIN] ?? '');
    return checkPage(files, { reported, cameWithout }).text;
  }

  /** The only way a page is written. */
  async writePage(path: string, content: string): Promise<ToolResult> {
    if (path !== MAIN) {
      return refusal(
        `A web game is one page: put everything (scripts, styles, pictures as data: URLs or drawings) inside ${MAIN}.`,
      );
    }
    if (content.length > MAX_BYTES) {
      const size = Math.round(content.length / 1000);
      return refusal(`${MAIN} would be too big (${size} KB, max 200 KB). Make it smaller.`);
    }
    if (!looksLikeHtml(content)) {
      return refusal(
        `That is not an HTML page. ${MAIN} must be the whole page (<!doctype html>...).`,
      );
    }
    const clean = sanitizeHtml(content);
    if (!clean.ok) return refusal(clean.error);
    try {
      await this.page.write(path, clean.html);
    } catch (error) {
      return refusal(`Could not save ${MAIN}: ${messageOf(error)}`);
    }
    const removed = clean.removed.length
      ? ` For safety these were taken out (they are not allowed in a game): ${clean.removed.join(', ')}. Do not add them again.`
      : '';
    return textResult(`Wrote ${MAIN} (${clean.html.length} characters).${removed}`);
  }

  private async editPage(path: string, find: string, replace: string): Promise<ToolResult> {
    const files = this.page.snapshot();
    const text = Object.hasOwn(files, path) ? files[path] : undefined;
    if (text === undefined) return refusal(`"${path}" does not exist.`);
    if (!find) return refusal('"find" is empty.');
    const parts = text.split(find);
    if (parts.length === 1) {
      return refusal(`The "find" text is not in ${path} (copy it exactly from read_file).`);
    }
    if (parts.length > 2) {
      return refusal(
        `The "find" text appears ${parts.length - 1} times; include more of the surrounding text so it appears once.`,
      );
    }
    return this.writePage(path, parts.join(replace));
  }

  /** Whatever way the path is spelled, and whatever its letter case. */
  private isPage(path: unknown): boolean {
    try {
      return this.sandbox.rel(this.sandbox.resolve(path)).toLowerCase() === MAIN;
    } catch {
      return false;
    }
  }
}

function forWebGame(tool: ToolDescriptor): ToolDescriptor {
  return JSON.parse(
    JSON.stringify(tool).replace(/(?:Godot )?project folder/g, 'web game folder'),
  ) as ToolDescriptor;
}

function textOf(value: unknown): string {
  return String(value ?? '');
}

function refusal(text: string): ToolResult {
  return textResult(text, true);
}
