import type { ToolArgs, ToolConnection, ToolDescriptor, ToolResult } from '../engines';

/** A tool that the application answers itself. */
interface OwnTool {
  descriptor: ToolDescriptor;
  /** Whether it can work with the engine's tools. */
  canWork(tools: ToolDescriptor[]): boolean;
  call(args: ToolArgs): Promise<ToolResult>;
  /** The progress line while it runs. */
  status: string;
  doneStatus(out: string, isError: boolean): string;
}

/** The same connection with one tool more. A tool of that name that is there already stays the only one. */
export function withOwnTool(conn: ToolConnection, own: OwnTool): ToolConnection {
  const { descriptor } = own;
  return {
    get connected() {
      return conn.connected;
    },
    get tools() {
      const tools = conn.tools ?? [];
      const isThere = tools.some(({ name }) => name === descriptor.name);
      return isThere || !own.canWork(tools) ? tools : [...tools, descriptor];
    },
    callTool: (name, args, timeoutMs) =>
      name === descriptor.name ? own.call(args ?? {}) : conn.callTool(name, args, timeoutMs),
    statusFor: (name) => (name === descriptor.name ? own.status : conn.statusFor?.(name)),
    doneStatus: (name, out, isError) =>
      name === descriptor.name
        ? own.doneStatus(out, isError)
        : conn.doneStatus?.(name, out, isError),
  };
}
