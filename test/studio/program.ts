import { connect } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { Server } from '@modelcontextprotocol/sdk/server/index.js';
import { StdioServerTransport } from '@modelcontextprotocol/sdk/server/stdio.js';
import {
  CallToolRequestSchema,
  ErrorCode,
  ListToolsRequestSchema,
  McpError,
} from '@modelcontextprotocol/sdk/types.js';
import { logEvent, readControl } from './control';
import { socketOf } from './place-client';
import { callTool, listTools } from './tools';

/** The program that the application starts to reach Studio: an MCP server on its input and output. */
const folder = process.argv[2]!;
logEvent(folder, { did: 'start' });
if (readControl(folder).exits) process.exit(1);
// However it behaves, it goes when Studio closes, so that no test leaves it behind.
const gone = () => process.exit(1);
connect(socketOf(folder)).on('error', gone).on('close', gone);

const server = new Server(
  { name: 'Roblox Studio', version: '1.0.0' },
  { capabilities: { tools: { listChanged: true } } },
);

let listed = '';
server.setRequestHandler(ListToolsRequestSchema, () => {
  const tools = listTools(readControl(folder));
  listed = JSON.stringify(tools);
  return { tools };
});

server.setRequestHandler(CallToolRequestSchema, async ({ params }) => {
  const { name, arguments: args = {} } = params;
  logEvent(folder, { did: 'call', tool: name, args });
  const control = readControl(folder);
  if (listed && listed !== JSON.stringify(listTools(control))) await server.sendToolListChanged();
  const result = await callTool(folder, control, name, args);
  if (!result) throw new McpError(ErrorCode.InvalidParams, `Unknown tool: ${name}`);
  return result;
});

const transport = new StdioServerTransport();
await server.connect(transport);
const deliver = transport.onmessage!;
transport.onmessage = async (message) => {
  const { exits, silent, delayMs } = readControl(folder);
  if (exits) process.exit(1);
  if (silent) return;
  if (delayMs) await wait(delayMs);
  deliver(message);
};

process.stdin.on('end', () => {
  if (!readControl(folder).ignoresEnd) process.exit();
});
