import { cut } from '../../common/cut';
import {
  SUMMARY_ANSWER_MAX,
  SUMMARY_CHECK_MAX,
  SUMMARY_FILES,
  SUMMARY_MAX,
  SUMMARY_MEMORY_MAX,
  SUMMARY_PROJECT_MAX,
  SUMMARY_REQUEST_MAX,
  SUMMARY_REQUESTS,
} from './limits';
import {
  ACKNOWLEDGED,
  type AiMessage,
  callArguments,
  clip,
  isAppNote,
  isAppReply,
  isSummary,
  memoryBlock,
  requestText,
  SUMMARY_START,
} from './messages';
import { splitMemoryLine } from './reply-text';

/** "The project now" for a summary: a text, or a function that is asked only when one is written. */
export type ProjectDigest = string | (() => string);

const HEADER = `${SUMMARY_START} (older messages were packed by the app to save space). The game itself is the truth: look at what you need before you change it.]`;
const PROJECT = 'The project now:';
const REQUESTS = 'Earlier requests:';
const FILES = 'Files changed earlier: ';
const CHECK = 'Last check before that: ';

const CHANGING_TOOLS = ['write_file', 'edit_file', 'delete_file', 'make_dir'];
const CHECK_STARTS = ['check_project:', 'check_page', 'OK, no errors', 'Problems found'];

/** What is worth keeping of the messages that leave the conversation. */
interface Kept {
  memory: string;
  requests: string[];
  files: Set<string>;
  check: string;
}

/** Writes the one turn that stands for `dropped`, without any AI. */
export function summarize(
  dropped: AiMessage[],
  digest: ProjectDigest | undefined,
): { text: string; hasMemory: boolean } {
  const kept: Kept = { memory: '', requests: [], files: new Set(), check: '' };
  const earlier = dropped.find(isSummary);
  if (earlier) readSummary(earlier.content, kept);
  readMessages(
    dropped.filter((message) => message !== earlier),
    kept,
  );

  const project = projectNow(digest);
  const pieces = [HEADER];
  if (kept.memory) pieces.push(kept.memory);
  if (project) pieces.push(PROJECT, project);
  if (kept.requests.length) pieces.push(REQUESTS, ...kept.requests.slice(-SUMMARY_REQUESTS));
  if (kept.files.size) pieces.push(FILES + [...kept.files].slice(-SUMMARY_FILES).join(', '));
  if (kept.check) pieces.push(CHECK + kept.check);

  const text = pieces.join('\n');
  return {
    text: text.length > SUMMARY_MAX ? `${cut(text, SUMMARY_MAX - 1)}…` : text,
    hasMemory: kept.memory !== '',
  };
}

function readSummary(text: string, kept: Kept): void {
  const lines = text.split('\n');
  const section = (line: string) =>
    [PROJECT, REQUESTS, FILES, CHECK].some((start) => line.startsWith(start));

  const memory = memoryBlock(text).split('\n');
  const end = memory.findIndex(section);
  kept.memory = memory.slice(0, end < 0 ? undefined : end).join('\n');
  kept.memory = cut(kept.memory, SUMMARY_MEMORY_MAX);

  const first = lines.indexOf(REQUESTS) + 1;
  for (let i = first; first > 0 && i < lines.length && !/^[A-Z[]/.test(lines[i]!); i++) {
    kept.requests.push(lines[i]!);
  }
  const files = lines.find((line) => line.startsWith(FILES));
  for (const file of files?.slice(FILES.length).split(', ') ?? []) kept.files.add(file);
}

function readMessages(messages: AiMessage[], kept: Kept): void {
  let answer = '';
  const answered = () => {
    if (answer && kept.requests.length) kept.requests.push(`${kept.requests.pop()} -> ${answer}`);
    answer = '';
  };
  for (const message of messages) {
    if (message.role === 'user') {
      kept.memory = cut(memoryBlock(message.content), SUMMARY_MEMORY_MAX) || kept.memory;
      const request = isAppNote(message) ? '' : requestText(message.content);
      if (!request || request === ACKNOWLEDGED) continue;
      answered();
      kept.requests.push(`- "${clip(request, SUMMARY_REQUEST_MAX)}"`);
    } else if (message.role === 'assistant') {
      for (const path of changedPaths(message)) kept.files.add(path);
      if (!isAppReply(message) && !message.tool_calls?.length) {
        answer = clip(splitMemoryLine(message.content).text, SUMMARY_ANSWER_MAX) || answer;
      }
    } else if (CHECK_STARTS.some((start) => message.content.startsWith(start))) {
      kept.check = cut(message.content.split('\n', 1)[0]!, SUMMARY_CHECK_MAX);
    }
  }
  answered();
}

function changedPaths(message: AiMessage): string[] {
  return (message.tool_calls ?? [])
    .filter((call) => CHANGING_TOOLS.includes(call.function.name))
    .flatMap((call) => {
      const { path } = callArguments(call);
      if (typeof path !== 'string' || !path) return [];
      const short = path.replace(/^res:\/\//, '');
      return call.function.name === 'delete_file' ? `(deleted) ${short}` : short;
    });
}

/** The digest without its headline and its list of Builds, which the summary tells itself. */
function projectNow(digest: ProjectDigest | undefined): string {
  try {
    const text = typeof digest === 'function' ? digest() : digest;
    const lines = (text ?? '')
      .split('\n')
      .filter((line) => !/^(\[Open game:|Recent Builds:|- ")/.test(line));
    return cut(lines.join('\n').trim(), SUMMARY_PROJECT_MAX);
  } catch {
    return '';
  }
}
