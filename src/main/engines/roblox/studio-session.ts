import { Client } from '@modelcontextprotocol/sdk/client/index.js';
import {
  ErrorCode,
  ListToolsResultSchema,
  McpError,
  ResultSchema,
  ToolListChangedNotificationSchema,
} from '@modelcontextprotocol/sdk/types.js';
import { messageOf } from '../../../common/message-of';
import {
  type ToolArgs,
  type ToolDescriptor,
  type ToolResult,
  textResult,
} from '../tool-connection';
import { HelperProcess } from './helper-process';
import { StudioError } from './studio-error';

const BUSY_HINT = 'Close other AI tools like Wexley and try again.';

/** One run of Studio's helper program, and the protocol that is spoken with it. */
export class StudioSession {
  /** The program has gone, whoever ended it. */
  onClosed?: () => void;
  onToolsChanged?: () => void;
  private readonly client = new Client({ name: 'Vellumo', version: '0.1.0' });
  private readonly helper: HelperProcess;

  constructor(command: string, args: string[], log: (line: string) => void) {
    this.helper = new HelperProcess(command, args, log);
    this.client.onclose = () => this.onClosed?.();
    this.client.setNotificationHandler(ToolListChangedNotificationSchema, () =>
      this.onToolsChanged?.(),
    );
  }

  get pid(): number | null {
    return this.helper.pid;
  }

  async start(timeoutMs: number): Promise<ToolDescriptor[]> {
    try {
      const greeting = this.client.connect(this.helper, { timeout: timeoutMs });
      await inTime(greeting, 'Studio did not answer in time.');
      return await this.listTools(timeoutMs);
    } catch (error) {
      throw withHint(error);
    }
  }

  async listTools(timeoutMs: number): Promise<ToolDescriptor[]> {
    const asked = this.client.request({ method: 'tools/list' }, ListToolsResultSchema, {
      timeout: timeoutMs,
    });
    const { tools } = await inTime(asked, 'Studio did not list its tools in time.');
    return tools as ToolDescriptor[];
  }

  /** Studio's answer, also one that says no. It raises only when there was none. */
  async callTool(name: string, args: ToolArgs, timeoutMs: number): Promise<ToolResult> {
    // The library's own schema of tool results refuses content of a kind that it does not know.
    const asked = this.client.request(
      { method: 'tools/call', params: { name, arguments: args } },
      ResultSchema,
      { timeout: timeoutMs },
    );
    try {
      return (await inTime(asked, `Tool ${name} timed out`)) as ToolResult;
    } catch (error) {
      // The library raises a refusal like a lost connection, but only the lost one has no transport.
      const refused = error instanceof McpError && this.client.transport;
      if (refused) return textResult(messageOf(error), true);
      throw error;
    }
  }

  close(): Promise<void> {
    return this.helper.close();
  }
}

async function inTime<T>(asked: Promise<T>, message: string): Promise<T> {
  try {
    return await asked;
  } catch (error) {
    const late = error instanceof McpError && error.code === ErrorCode.RequestTimeout;
    throw late ? new StudioError(message, 'TIMEOUT') : error;
  }
}

function withHint(error: unknown): Error {
  const message = `${messageOf(error)} ${BUSY_HINT}`;
  return error instanceof StudioError ? new StudioError(message, error.code) : new Error(message);
}
