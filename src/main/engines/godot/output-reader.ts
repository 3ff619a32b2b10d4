import { LIMITS } from './limits';

/** What one Godot process wrote, read into a record. */
export interface ParsedGodotOutput {
  errors: GodotIssue[];
  warnings: GodotIssue[];
  /** What the game itself printed: each distinct line once, in first-seen order. */
  prints: { text: string; count: number }[];
  /** The scene tree, cut off when its end never came; null when it never began. */
  tree: string[] | null;
  info: string | null;
  checkFails: string[];
  checkDone: string | null;
  started: boolean;
  fail: string | null;
  notes?: string[];
  /** Begins "SHOT size=" or "SHOT_FAIL". */
  shot: string | null;
}

interface GodotIssue {
  kind: 'error' | 'warning';
  file: string | null;
  line: number | null;
  message: string;
  count: number;
}

export type Issues = Pick<ParsedGodotOutput, 'errors' | 'warnings'>;

interface Place {
  file: string;
  line: number;
}

interface OpenIssue {
  kind: GodotIssue['kind'];
  message: string;
  at: Place | null;
  firstFrame: Place | null;
}

const HEAD = /^(?:USER )?(?:SCRIPT |SHADER )?(ERROR|WARNING):\s*(.*)$/;
const LOCATIONS = /(res:\/\/[^\s():]+\.[A-Za-z0-9]+):(\d+)/g;
const HELPER = 'res://.bvl/';
const CHATTER = /^(?:Godot Engine v\d|\[\s*(?:DONE|\d+%|\.\.\.)?\s*\]|OpenGL API |Vulkan API )/;

/** What an engine says about the computer it runs on; it tells nothing about the game. */
const NOISE = new RegExp(
  [
    'ALSA lib',
    'audio driver',
    'init_output_device',
    'All audio drivers failed',
    'PulseAudio',
    'XOpenIM',
    'DBus',
    'Your video card drivers',
    'Vulkan',
    'fallback to OpenGL',
    'joypad',
    'Condition "status < 0" is true',
    'wayland',
    'Unicode parsing error.*\\.bvl',
    // Its last words, where a game ends in the middle of its play.
    'ObjectDB instances? (?:were |was )?leaked',
    'RIDs? (?:allocations )?of type.*leaked',
    'Leaked instance',
    'were leaked at exit',
    '(?:still in use|in use exist|unclaimed string names) at exit',
    'Orphan StringName',
    // Said after an endless recursion, of which it tells the place.
    'Stack underflow!',
    'V-Sync mode',
    // The library of a game from Roblox does nothing, and not every computer has one.
    '\\.gdextension',
    'Condition "!FileAccess::exists\\(path\\)" is true',
  ].join('|'),
  'i',
);

export function parseOutput(raw: string): ParsedGodotOutput {
  const parsed: ParsedGodotOutput = {
    errors: [],
    warnings: [],
    prints: [],
    tree: null,
    info: null,
    checkFails: [],
    checkDone: null,
    started: false,
    fail: null,
    shot: null,
  };
  const issues = new Tally<GodotIssue>();
  const prints = new Tally<{ text: string; count: number }>();
  let open: OpenIssue | null = null;
  let inTree = false;

  const close = () => {
    const issue = open && finished(open);
    if (issue) issues.add(issueKey(issue), issue);
    open = null;
  };

  for (const line of stripAnsi(raw)
    .split('\n')
    .map((line) => line.trimEnd())) {
    if (inTree) {
      if (line.startsWith('BVL_TREE_END')) inTree = false;
      else parsed.tree!.push(line);
      continue;
    }
    const head = HEAD.exec(line);
    if (head) {
      close();
      const kind = head[1] === 'WARNING' ? 'warning' : 'error';
      open = { kind, message: head[2]!, at: null, firstFrame: null };
    } else if (open && /^\s/.test(line)) {
      addDetail(open, line);
    } else {
      close();
      if (line === 'BVL_TREE_BEGIN') {
        parsed.tree = [];
        inTree = true;
      } else if (line && !readMarker(line, parsed) && !CHATTER.test(line) && !NOISE.test(line)) {
        prints.add(line, { text: line.slice(0, 200), count: 1 });
      }
    }
  }
  close();

  const found = withoutEchoes(issues.list);
  parsed.errors = found.filter((issue) => issue.kind === 'error');
  parsed.warnings = found.filter((issue) => issue.kind === 'warning');
  parsed.prints = prints.list;
  return parsed;
}

/** The issues of two runs as one list of each kind. */
export function mergeParsed(a: Issues, b: Issues): Issues {
  const merge = (issues: GodotIssue[]) => {
    const tally = new Tally<GodotIssue>();
    for (const issue of issues) tally.add(issueKey(issue), issue);
    return withoutEchoes(tally.list);
  };
  return {
    errors: merge([...a.errors, ...b.errors]),
    warnings: merge([...a.warnings, ...b.warnings]),
  };
}

/** The report lines of the errors and the warnings; empty when there are none. */
export function issuesText({ errors, warnings }: Issues): string {
  return [...section('ERRORS', errors), ...section('WARNINGS', warnings)].join('\n');
}

export function cap(text: string, length: number = LIMITS.reportChars): string {
  return text.length <= length ? text : `${text.slice(0, length - 30)}\n...[report cut off]`;
}

function stripAnsi(text: string): string {
  return text.replace(/\x1b\[[\d;?]*[A-Za-z]|\x1b\][^\x07]*\x07/g, '');
}

/** Lists distinct things in first-seen order and counts the rest. */
class Tally<T extends { count: number }> {
  private readonly seen = new Map<string, T>();

  add(key: string, thing: T): void {
    const known = this.seen.get(key);
    if (known) known.count += thing.count;
    else this.seen.set(key, { ...thing });
  }

  get list(): T[] {
    return [...this.seen.values()];
  }
}

function issueKey({ kind, file, line, message }: GodotIssue): string {
  return JSON.stringify([kind, file, line, message]);
}

function readMarker(line: string, parsed: ParsedGodotOutput): boolean {
  const [, marker, text = ''] = /^(BVL_[A-Z_]+) ?(.*)$/.exec(line) ?? [];
  switch (marker) {
    case 'BVL_INFO':
      parsed.info = text;
      return true;
    case 'BVL_CHECK_FAIL':
      parsed.checkFails.push(text.trim());
      return true;
    case 'BVL_CHECK_DONE':
      parsed.checkDone = text.trim();
      return true;
    case 'BVL_STARTED':
      parsed.started = true;
      return true;
    case 'BVL_FAIL':
      parsed.fail = text;
      return true;
    case 'BVL_NOTE':
      parsed.notes = [...(parsed.notes ?? []), text];
      return true;
    case 'BVL_SHOT':
    case 'BVL_SHOT_FAIL':
      parsed.shot = line.slice('BVL_'.length);
      return true;
    default:
      return false;
  }
}

/** An indented line below an issue: its own place, or a frame of the calls that led there. */
function addDetail(issue: OpenIssue, line: string): void {
  const place = placeIn(line);
  if (!place) return;
  if (/^\s*at: /.test(line)) issue.at ??= place;
  else issue.firstFrame ??= place;
}

function finished(open: OpenIssue): GodotIssue | null {
  const place = open.at ?? placeIn(open.message) ?? open.firstFrame;
  const message = open.message
    .replace(/^res:\/\/[^\n]*?:\d+ - /, '')
    .trim()
    .slice(0, 300);
  // A game may well speak of a "joypad": what stands in one of its own files is always told.
  if (!place && NOISE.test(message)) return null;
  return {
    kind: open.kind,
    file: place?.file ?? null,
    line: place?.line ?? null,
    message,
    count: 1,
  };
}

/** The first place in the game's own files; the test helper's lines mean nothing to anyone. */
function placeIn(text: string): Place | null {
  for (const [, file, line] of text.matchAll(LOCATIONS)) {
    if (!file!.startsWith(HELPER)) return { file: file!, line: Number(line) };
  }
  return null;
}

/** A file that cannot be loaded: Godot says so at every door through which it was asked for. */
const NOT_LOADED =
  /^(?:Failed to load script|Attempt to open script|(?:Failed|Error) loading resource:|Cannot open file|Resource file not found:) ["']?(res:\/\/.+?)["']?(?:\.$| with error | resulted in | \(expected type)/;
/** A line of the game that asks for a file that is not there. */
const ASKED_FOR =
  /(?:referenced non-existent resource at:|Preload file) "?(res:\/\/.+?)"?(?:\.$| does not exist)/;

/** Of what is said about one file that does not load, keeps what tells the reason or the place. */
function withoutEchoes(issues: GodotIssue[]): GodotIssue[] {
  const unloaded = ({ kind, message }: GodotIssue) =>
    kind === 'error' ? NOT_LOADED.exec(message)?.[1] : undefined;
  const explained = new Set(
    issues
      .filter((issue) => issue.kind === 'error' && issue.file && !unloaded(issue))
      .flatMap(({ file, message }) => [file, ASKED_FOR.exec(message)?.[1]]),
  );
  return issues.filter((issue) => {
    const file = unloaded(issue);
    if (!file) return true;
    if (explained.has(file)) return false;
    explained.add(file);
    return true;
  });
}

/** Said of each script that builds on one with a mistake. */
const FOLLOWS =
  /Could not (?:resolve|parse global class|preload resource script) |Failed to compile depended scripts/;

function section(title: string, issues: GodotIssue[]): string[] {
  if (issues.length === 0) return [];
  const more = issues.length - LIMITS.maxIssues;
  const follows = ({ message }: GodotIssue) => FOLLOWS.test(message);
  // Where not all can be told, the mistakes themselves come first.
  const sorted = more > 0 ? issues.toSorted((a, b) => +follows(a) - +follows(b)) : issues;
  return [
    `${title} (${issues.length}):`,
    ...sorted.slice(0, LIMITS.maxIssues).map(issueLine),
    ...(more > 0 ? [`- ...and ${more} more`] : []),
  ];
}

function issueLine({ file, line, message, count }: GodotIssue): string {
  const place = file ? `${file.replace('res://', '')}${line === null ? '' : `:${line}`}  ` : '';
  return `- ${place}${message}${count > 1 ? `  (x${count})` : ''}`;
}
