import { join } from 'node:path';
import { Client } from '@modelcontextprotocol/sdk/client/index.js';
import { StdioClientTransport } from '@modelcontextprotocol/sdk/client/stdio.js';
import { StudioConnection } from '../../src/main/engines';
import { startStudio } from '../studio/studio';
import { type Bench, medianMs } from './report';

const CALLS = 300;

const bench: Bench = async (report) => {
  const studio = await startStudio(join(process.cwd(), 'test', 'studio'));
  studio.control({ asksForIds: true });
  const conn = new StudioConnection(() => {});
  const bare = new Client({ name: 'bench', version: '1' });
  try {
    await bare.connect(new StdioClientTransport({ command: studio.exe }));
    await conn.connect(studio.exe);
    await conn.checkReady();
    const code = 'return 1';
    const args = { code, studio_id: conn.studioId, datamodel_type: 'Edit' };
    const ours = () => conn.callTool('execute_luau', { code });
    const theirs = () => bare.callTool({ name: 'execute_luau', arguments: args });
    // Both programs have to warm up.
    for (const call of [theirs, ours]) await medianMs(CALLS, call);
    const client = await medianMs(CALLS, theirs);
    const whole = await medianMs(CALLS, ours);
    report('Studio tool call by the bare client', client, 'ms');
    report('the same call by the connection', whole, 'ms');
    report('our own time around it', whole - client, 'ms', 'under 2');
    const close = await medianMs(1, () => conn.close());
    report('leave Studio', close, 'ms');
  } finally {
    await conn.close();
    await bare.close();
    await studio.close();
  }
};
export default bench;
