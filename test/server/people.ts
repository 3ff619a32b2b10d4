import type { LocalServer } from './local-server';
import { publisher } from './publish-pack';

export type Person = Awaited<ReturnType<typeof publisher>>;

/** Does what whoever runs the server does with the last thing that it asked them to confirm. */
async function confirmLast({ logged }: LocalServer): Promise<void> {
  const address = logged.at(-1)?.match(/http:\S+\/confirm\/\w+/)?.[0];
  if (!address) throw new Error('The server asked for nothing to be confirmed.');
  await fetch(address, { method: 'POST' });
}

export async function kid(server: LocalServer, name: string): Promise<Person> {
  const ask = await publisher(server, name);
  await ask('POST /social/age', { over13: false });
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
