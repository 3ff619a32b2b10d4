import { cut } from '../../common/cut';
import { MEMORY_LINE_MAX, SAY_MAX, SAY_MIN } from './limits';

const PROVIDER = /deep[\s_-]*seek(?:[\s_-]*(?:chat|reasoner|v\d[\w.]*))?/gi;
const MEMORY_LINE = /^\s*[*_`]*memory[*_`]*:[*_`]*(.*)$/i;

/** Keeps the provider's and its models' names away from the player. */
export function hideProvider(text: string): string {
  return text.replace(PROVIDER, 'our AI');
}

/** Takes the hidden "Memory:" line, meant for the application, off an answer. */
export function splitMemoryLine(text: string): { text: string; memoryLine: string } {
  let memoryLine = '';
  const rest = text.split('\n').filter((line) => {
    const value = MEMORY_LINE.exec(line)?.[1]
      ?.replace(/[\s*_`]+$/, '')
      .trimStart();
    if (value) memoryLine = cut(value, MEMORY_LINE_MAX);
    return !value;
  });
  return { text: rest.join('\n').trim(), memoryLine };
}

/** What the AI says beside its tool calls, for the thought bubble; empty when it is not worth one. */
export function sayText(text: string): string {
  const said = hideProvider(text)
    .replace(/^[^\S\n]*memory:.*$/gim, '')
    .replace(/\s+/g, ' ')
    .trim();
  return said.length < SAY_MIN ? '' : cut(said, SAY_MAX);
}
