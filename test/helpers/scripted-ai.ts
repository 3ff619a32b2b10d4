import type { IncomingHttpHeaders } from 'node:http';
import {
  type ToolArgs,
  type ToolConnection,
  type ToolResult,
  textResult,
} from '../../src/main/engines';
import { startWebServer } from './web-server';

// An AI that answers from a script, and tools that work in memory.

export interface ScriptedReply {
  text?: string;
  calls?: [name: string, args: ToolArgs | string][];
  /** "tool_calls" or "stop" unless said otherwise. */
  finish?: string;
  /** Members of the reply beside the choices, such as `usage` and `bvl`. */
  extra?: object;
  /** An answer of another kind, sent as it is. */
  status?: number;
  body?: string | object;
  /** The connection falls silent after this part of the body. */
  stallAfter?: number;
}

interface SeenRequest {
  path: string;
  headers: IncomingHttpHeaders;
  text: string;
  // biome-ignore lint/suspicious/noExplicitAny: tests look anywhere into a request.
  body: any;
}

let callNumber = 0;

/** The JSON text of a chat completion. */
export function completion({ text = '', calls = [], finish, extra }: ScriptedReply): string {
  const tool_calls = calls.map(([name, args]) => ({
    id: `call_${++callNumber}`,
    type: 'function',
    function: { name, arguments: typeof args === 'string' ? args : JSON.stringify(args) },
  }));
  const message = { role: 'assistant', content: text, ...(calls.length && { tool_calls }) };
  const finish_reason = finish ?? (calls.length ? 'tool_calls' : 'stop');
  return JSON.stringify({ choices: [{ message, finish_reason }], ...extra });
}

/** A real server that gives one reply of the script after the other, and keeps every request. */
export async function scriptedAi(...script: ScriptedReply[]) {
  const requests: SeenRequest[] = [];
  const server = await startWebServer(async (request, response) => {
    let text = '';
    for await (const chunk of request) text += chunk;
    const { url: path = '', headers } = request;
    requests.push({ path, headers, text, body: text ? JSON.parse(text) : null });

    const reply = script.shift() ?? { status: 500, body: 'The script is at its end.' };
    const { status = 200, body = completion(reply), stallAfter } = reply;
    const whole = typeof body === 'string' ? body : JSON.stringify(body);
    response.writeHead(status, { 'Content-Type': 'application/json' });
    if (stallAfter === undefined) response.end(whole);
    else {
      response.flushHeaders();
      response.write(whole.slice(0, stallAfter));
    }
  });
  return { ...server, requests, script };
}

type MemoryTool = (args: ToolArgs) => ToolResult | string | Promise<ToolResult | string>;

/** File tools over a map, and whatever else a test adds. */
export function memoryTools(files: Map<string, string>, more: Record<string, MemoryTool> = {}) {
  const run: Record<string, MemoryTool> = {
    list_files: () => [...files.keys()].join('\n'),
    read_file: ({ path }) => files.get(String(path)) ?? textResult('No such file.', true),
    write_file: ({ path, content }) => {
      files.set(String(path), String(content));
      return `Wrote ${path}.`;
    },
    ...more,
  };
  const connection: ToolConnection & { connected: boolean } = {
    connected: true,
    tools: Object.keys(run).map((name) => ({
      name,
      description: `The tool ${name}.`,
      inputSchema: { type: 'object', properties: { path: { type: 'string' } } },
    })),
    async callTool(name, args = {}) {
      const result = await run[name]!(args);
      return typeof result === 'string' ? textResult(result) : result;
    },
  };
  return connection;
}
