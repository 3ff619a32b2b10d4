/**
 * What every Build talks to, whatever the engine. A tool that fails or refuses answers with
 * `isError` and a text the AI can act on; only the Studio connection raises, and only when a call
 * could not be carried to Studio at all.
 */
export interface ToolConnection {
  readonly connected: boolean;
  readonly tools: ToolDescriptor[];
  /** `timeoutMs` counts for Studio, which may never answer. */
  callTool(name: string, args?: ToolArgs, timeoutMs?: number): Promise<ToolResult>;
  /** Progress line while the tool runs. */
  statusFor?(name: string): string | undefined;
  /** Progress line after the call; `out` is the result's text. */
  doneStatus?(name: string, out: string, isError: boolean): string | undefined;
  /** Studio only: whether Studio itself can take a Build right now. */
  checkReady?(timeoutMs?: number): Promise<StudioReadiness>;
  /** Studio only: ends the playtest that a Build has left running. Never raises. */
  endPlaytest?(): Promise<void>;
  /** Studio only: until the answer is called, nothing goes to another place than the chosen one. */
  holdWindow?(): () => void;
  /** Studio only: shows the open windows one after the other and stays with the first that suits. */
  findWindow?(suits: () => Promise<boolean>): Promise<boolean>;
  /** Godot only: the project folder. */
  readonly root?: string;
  /** The model kit's hooks; the tool loop uses each only when it is there. */
  kitGuidance?: string;
  /** Why the request cannot be built, when it needs a program that is not set up. */
  kitAvailability?(request: string): string | null;
  kitBegin?(request: string, messages: unknown[], run: { continuation: boolean }): void;
  /** What the request still lacks, when the AI ends with this answer. */
  kitCompletion?(answer?: string): string | null;
  /** What the kit delivered. */
  kitEvidence?(): unknown;
  /** The built-in player's kind and its movement test, added by the guard of the locked player. */
  kitKind?(): string | null;
  kitSpec?(): unknown;
}

export type ToolArgs = Record<string, unknown>;

export interface JsonSchema {
  type?: string;
  description?: string;
  properties?: Record<string, JsonSchema>;
  required?: string[];
  [key: string]: unknown;
}

export interface ToolDescriptor {
  name: string;
  description?: string;
  inputSchema: JsonSchema;
}

export type ToolContent =
  | { type: 'text'; text: string }
  | { type: 'image'; data: string; mimeType: string }
  | { type: string; [key: string]: unknown };

export interface ToolResult {
  isError?: boolean;
  content?: ToolContent[];
  structuredContent?: Record<string, unknown>;
  /** The tool asks to pause the Build after this call. */
  stopBuild?: boolean;
  /** What the player reads of it then, where the text is for the AI. */
  stopText?: string;
}

export interface StudioReadiness {
  ok: boolean;
  reason: 'ok' | 'not-connected' | 'no-studio' | 'playing' | 'error';
  text: string;
  at: number;
}

/** The one text form of a tool result: for the AI, for progress lines and for marker matching. */
export function resultText(result: ToolResult | null | undefined): string {
  if (!result) return '';
  const parts = (result.content ?? []).map((item) =>
    item.type === 'text' ? String(item.text ?? '') : `[${item.type}]`,
  );
  if (parts.length === 0 && result.structuredContent !== undefined) {
    parts.push(JSON.stringify(result.structuredContent));
  }
  return (result.isError ? 'ERROR: ' : '') + parts.join('\n');
}

export function textResult(text: string, isError = false): ToolResult {
  return isError
    ? { isError: true, content: [{ type: 'text', text }] }
    : { content: [{ type: 'text', text }] };
}
