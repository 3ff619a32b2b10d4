// The server as a program of its own: `node dist/server/main.js <state folder>`. It prints its
// address as a JSON line, `{"url": "http://127.0.0.1:..."}`, and ends with the program that started it.
import { startServer } from './index';

const PARENT_CHECK_MS = 1000;

const stateFolder = process.argv[2];
if (!stateFolder) {
  console.error('Usage: main.js <state folder>');
  process.exit(2);
}

const server = await startServer({
  stateFolder,
  port: Number(process.env.BVL_LOCAL_PORT) || 0,
  owner: process.env.BVL_LOCAL_OWNER,
  log: (line) => console.error(line),
});
console.log(JSON.stringify({ url: server.url }));

const parent = process.ppid;
setInterval(() => {
  if (process.ppid !== parent || !alive(parent)) end();
}, PARENT_CHECK_MS);
process.on('SIGTERM', end);
process.on('SIGINT', end);

// Windows keeps the number of a parent that has gone.
function alive(pid: number): boolean {
  try {
    process.kill(pid, 0);
    return true;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}

function end(): void {
  server.close().finally(() => process.exit(0));
}
