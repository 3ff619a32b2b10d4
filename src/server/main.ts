// The server as a program of its own: `node dist/server/main.js <state folder>`. It prints its
// address as a JSON line, `{"url": "http://127.0.0.1:..."}`, and ends with the program that started it.
//
// BVL_AI_URL        an OpenAI-compatible provider, such as https://host/v1; without it the server's own
//                   small builder makes the games
// BVL_AI_KEY        the provider's key
// BVL_AI_MODEL      the model to use in place of the one that the application names
// BVL_LOCAL_OWNER   the user name of the account that counts as the owner
// BVL_LOCAL_PORT    a fixed port
import { startServer } from './index';

const PARENT_CHECK_MS = 1000;

const stateFolder = process.argv[2];
if (!stateFolder) {
  console.error('Usage: main.js <state folder>');
  process.exit(2);
}

const { BVL_LOCAL_PORT, BVL_LOCAL_OWNER, BVL_AI_URL, BVL_AI_KEY = '', BVL_AI_MODEL } = process.env;
const server = await startServer({
  stateFolder,
  port: Number(BVL_LOCAL_PORT) || 0,
  owner: BVL_LOCAL_OWNER,
  provider: BVL_AI_URL ? { url: BVL_AI_URL, key: BVL_AI_KEY, model: BVL_AI_MODEL } : undefined,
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
