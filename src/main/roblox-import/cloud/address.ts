const ROBLOX = 'https://apis.roblox.com';
const LOOPBACK = new Set(['127.0.0.1', 'localhost', '[::1]']);

/** Where Roblox answers: only a server on this computer may take its place. */
export function robloxAddress(env: NodeJS.ProcessEnv): string {
  const other = env.BVL_ROBLOX_API;
  if (!other || !URL.canParse(other)) return ROBLOX;
  const { hostname, origin, protocol } = new URL(other);
  return LOOPBACK.has(hostname) && /^https?:$/.test(protocol) ? origin : ROBLOX;
}

export const API = robloxAddress(process.env);
