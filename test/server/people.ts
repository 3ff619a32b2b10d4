import { SWITCH_KEYS, type SwitchKey } from '../../src/common/social/switches';
import type { LocalServer } from './local-server';
import { publisher } from './publish-pack';

/**
 * The people of a test, each of whom answers requests: `await mia('GET /social/me')`. With `kid`, `teen`,
 * `parentOf` and `grownUp` the rules that keep children safe are tried past the page.
 */
export type Person = Awaited<ReturnType<typeof publisher>>;

/** Does what whoever runs the server does with the last thing that it asked them to confirm. */
async function confirmLast({ logged }: LocalServer): Promise<void> {
  const address = logged.flatMap((line) => line.match(/http:\S+\/confirm\/\w+/)?.[0] ?? []).at(-1);
  if (!address) throw new Error('The server asked for nothing to be confirmed.');
  await fetch(address, { method: 'POST' });
}

/** Under 13, and without a parent: everything with other people is off. */
export async function kid(server: LocalServer, name: string): Promise<Person> {
  const ask = await publisher(server, name);
  await ask('POST /social/age', { over13: false });
  return ask;
}

/** Under 13, with a parent who has switched on all, or what is named. */
export async function openKid(
  server: LocalServer,
  name: string,
  on: readonly SwitchKey[] = SWITCH_KEYS,
): Promise<Person> {
  const ask = await kid(server, name);
  const parent = await parentOf(server, ask, `${name}_parent`);
  for (const key of on) await parent(`POST /parent/kids/${name}/switches`, { [key]: true });
  return ask;
}

/** 13 or older, by their own word. */
export async function teen(server: LocalServer, name: string): Promise<Person> {
  const ask = await publisher(server, name);
  await ask('POST /social/age', { over13: true });
  return ask;
}

/** Somebody whose age was confirmed. */
export async function grownUp(server: LocalServer, name: string): Promise<Person> {
  const ask = await publisher(server, name);
  await ask('POST /payouts/onboard', { country: 'CA' });
  await confirmLast(server);
  return ask;
}

/** The confirmed parent of a player. */
export async function parentOf(server: LocalServer, child: Person, name: string): Promise<Person> {
  const ask = await publisher(server, name);
  const { code } = (await child('POST /parent/code', {})).j;
  await ask('POST /parent/link', { code, adult: true });
  await confirmLast(server);
  return ask;
}

/** What the requests of a phone say of it. */
export const PHONE = {
  'user-agent': 'Mozilla/5.0 (Linux; Android 15; Pixel 9) Mobile',
  'x-bvl-client': 'phone',
};

/** Somebody who is there already, signed in on a phone. */
export async function onPhone(server: LocalServer, { username }: Person): Promise<Person> {
  const ask = await publisher(server, username, PHONE);
  await ask('POST /social/secret/phone');
  return ask;
}

/** One asks, the other says yes. Nobody older asks a kid, so then it is the kid who does. */
export async function befriend(one: Person, other: Person): Promise<void> {
  const ask = (from: Person, to: Person) =>
    from('POST /social/friends/request', { username: to.username });
  const [asker, asked] = (await ask(one, other)).status === 200 ? [one, other] : [other, one];
  if (asker === other) await ask(other, one);
  const { status } = await asked('POST /social/friends/accept', { username: asker.username });
  if (status !== 200) throw new Error(`${one.username} and ${other.username} cannot be friends.`);
}

export const rename = (who: Person, display_name: string) =>
  who('PUT /social/profile', { display_name, bio: '', avatar: {} });

/** What the alerts of somebody say, the newest first. */
export const alertsOf = async (who: Person): Promise<string[]> =>
  (await who('GET /social/notifications')).j.items.map(({ text }: { text: string }) => text);

/** The code at the end of somebody's invite link. */
export const codeOf = async (who: Person, body = {}): Promise<string> =>
  (await who('POST /social/invite', body)).j.url.match(/[a-z0-9]+$/)[0];
