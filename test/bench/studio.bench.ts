import { join } from 'node:path';
import { Client } from '@modelcontextprotocol/sdk/client/index.js';
import { StdioClientTransport } from '@modelcontextprotocol/sdk/client/stdio.js';
import { StudioConnection } from '../../src/main/engines';
import { startStudio } from '../studio/studio';
import { medianMs, type Report } from './report';

const CALLS = 300;

export default async function studio(report: Report): Promise<void> {
  const program = await startStudio(join(process.cwd(), 'test', 'studio'));
  const conn = new StudioConnection(() => {});
  const bare = new Client({ name: 'bench', version: '1' });
  try {
    await bare.connect(new StdioClientTransport({ command: program.exe }));
    await conn.connect(program.exe);
    await conn.checkReady();
    const code = 'return 1';
    const args = { code, studio_id: conn.studioId, datamodel_type: 'Edit' };
    const ours = () => conn.callTool('execute_luau', { code });
    const theirs = () => bare.callTool({ name: 'execute_luau', arguments: args });
    // Both programs have to warm up.
    for (const call of [theirs, ours]) await medianMs(CALLS, call);
    const client = await medianMs(CALLS, theirs);
    const whole = await medianMs(CALLS, ours);
    report('Roblox Studio, a tool call by the bare client', client, 'ms');
    report('Roblox Studio, the same call by our connection', whole, 'ms');
    report('Roblox Studio, our own time around a call', whole - client, 'ms', 'under 2');
    report('Roblox Studio, leaving it', await medianMs(1, () => conn.close()), 'ms');
  } finally {
    await conn.close();
    await bare.close();
    await program.close();
  }
}
