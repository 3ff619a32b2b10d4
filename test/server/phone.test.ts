/*
 * Sends jobs through `server.phone` and lets linked computers poll, claim, report on and finish
 * them over HTTP. Each test has a new server with an empty folder, and its clock is the variable
 * `time`, which the server reads through a function. `player` signs an account in and returns a
 * function that links one more computer per call. Job states are read straight from the server,
 * not through a request.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type RunningServer, startServer } from '../../src/server';
import { newFolder } from '../helpers/folder';

let server: RunningServer;
let time: number;
beforeEach(async () => {
  time = Date.now();
  server = await startServer({ stateFolder: newFolder(), log: () => {}, now: () => time });
});
afterEach(() => server.close());

async function post(path: string, body: unknown, headers: Record<string, string> = {}) {
  const reply = await fetch(server.url + path, {
    method: 'POST',
    headers,
    body: JSON.stringify(body),
  });
  return { status: reply.status, j: await reply.json() };
}

/** Signs in and answers what links one more computer, and asks as that one. */
async function player(username: string) {
  const account = { username, password: 'a long secret' };
  await post('/api/auth/register', { ...account, agree: true });
  const Authorization = `Bearer ${(await post('/auth/login', account)).j.token}`;
  // The computers of one player share the login and differ in `link`, which joins the id and the
  // secret with a dot.
  return async () => {
    const { j } = await post('/remote/pc/register', { name: 'PC' }, { Authorization });
    const link = `${j.pc_id}.${j.pc_secret}`;
    return {
      link,
      // `as` swaps the link but keeps the account's token, so a test can present one account with
      // the link of another.
      ask: (call: string, body: object = {}, as = link) =>
        post(`/remote/pc/${call}`, body, { Authorization, 'X-BVL-PC': as }),
    };
  };
}

test('one computer takes a job, and one that falls silent loses it', async () => {
  const link = await player('mia');
  const [first, second] = [await link(), await link()];
  const id = server.phone.send('mia', { prompt: 'a door' });
  expect((await first.ask('poll', { state: {}, waits: {} })).j.jobs).toEqual([
    { id, prompt: 'a door' },
  ]);
  // Both claim at once and either may win, so the statuses are sorted before they are compared,
  // and the winner is looked up afterwards.
  const claims = await Promise.all([first, second].map(({ ask }) => ask('claim', { job_id: id })));
  expect(claims.map(({ status }) => status).sort()).toEqual([200, 409]);
  const owner = claims[0]!.status === 200 ? first : second;

  // Silence counts from the last report, not from the claim. Four minutes after the claim, but two
  // after the progress, the job still runs; two more without a word make four, and it has failed.
  time += 2 * 60_000;
  await owner.ask('progress', { job_id: id, progress: { step: 3 } });
  time += 2 * 60_000;
  expect(server.phone.job(id)).toMatchObject({ status: 'running', progress: { step: 3 } });
  time += 2 * 60_000;
  expect(server.phone.job(id)!.status).toBe('failed');
  // It was only the network.
  await owner.ask('finish', { job_id: id, cancelled: false, result: { ok: true } });
  // A late finish still counts: `failed` is not final, and the result turns it into `done`.
  expect(server.phone.job(id)!.status).toBe('done');
});

test('Builds that wait hold up no others, and one that runs waits for nothing', async () => {
  const { ask } = await (await player('mia'))();
  const castle = { prompt: 'a door', project_key: 'place-9' };
  // Twelve jobs for one project are ahead of the cat. The poll must list all 13 in the order they
  // were sent, or the last could not start before the others.
  const waiting = Array.from({ length: 12 }, () => server.phone.send('mia', castle));
  const id = server.phone.send('mia', { prompt: 'a cat' });
  const why = 'Your computer is finishing another Build. Yours is next.';
  // `waits` maps the id of a job to the reason that its owner is shown. Claiming the job sets it
  // back to null.
  const { jobs } = (await ask('poll', { state: {}, waits: { [id]: why } })).j;
  expect(jobs.map((job: { id: string }) => job.id)).toEqual([...waiting, id]);
  expect(server.phone.job(id)!.waitsFor).toBe(why);
  await ask('claim', { job_id: id });
  expect(server.phone.job(id)!.waitsFor).toBeNull();
});

test('a link counts for its own account alone, and a fourth computer pushes the first one out', async () => {
  const [mia, leo] = [await player('mia'), await player('leo')];
  const first = await mia();
  const stranger = await leo();
  const unlinked = { status: 403, j: { code: 'pc_unlinked' } };
  expect(await stranger.ask('poll', {}, first.link)).toMatchObject(unlinked);
  // One character more at the end makes the secret a wrong one, with the same answer as for a
  // stranger.
  expect(await first.ask('poll', {}, `${first.link}0`)).toMatchObject(unlinked);
  expect((await first.ask('poll')).status).toBe(200);
  // With the first one that makes four links, so three is the most that stay, and the oldest has
  // to go.
  for (let more = 0; more < 3; more++) await mia();
  expect(await first.ask('poll')).toMatchObject(unlinked);
});
