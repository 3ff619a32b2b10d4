import { randomUUID } from 'node:crypto';
import type { Ai } from '../ai';
import { type ChatRequest, completion } from '../completion';
import { chatAnswer } from './chat';
import { currentTurn } from './conversation';
import { godotWork } from './godot';
import { Memory } from './memory';
import { robloxWork } from './roblox';
import { luauRunner } from './roblox/luau-tool';
import { CANNOT } from './talk';
import { webWork } from './web';
import { nextStep, type Step } from './work';

/**
 * Answers the AI steps when no provider is set. It is no AI: it knows a few kinds of games, reads what
 * it can from the player's words, and uses the tools that each request offers, step by step.
 */
export function createBuilder(): Ai {
  const memory = new Memory();
  return async ({ chat }) => {
    const step = answer(chat, memory);
    if (typeof step === 'string') return { completion: completion({ content: step }) };
    const tool_calls = step.calls.map(({ name, args }) => ({
      id: `call_${randomUUID()}`,
      type: 'function' as const,
      function: { name, arguments: JSON.stringify(args) },
    }));
    return { completion: completion({ content: step.say, tool_calls }) };
  };
}

function answer({ messages, tools }: ChatRequest, memory: Memory): Step | string {
  const offered = new Set(tools?.map((tool) => tool.function.name));
  if (offered.size === 0) return chatAnswer(messages);
  const turn = currentTurn(memory.restore(messages));
  if (offered.has('check_project')) return nextStep(godotWork(turn, offered), turn.since);
  if (offered.has('check_page')) return nextStep(webWork(turn), turn.since);
  const run = luauRunner(tools ?? []);
  return run ? nextStep(robloxWork(turn, run), turn.since) : CANNOT;
}
