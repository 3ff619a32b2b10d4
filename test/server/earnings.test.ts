/*
 * Drives the server through its HTTP routes, as makers, parents and strangers do, to check who may
 * sell items, who may pay for them and how the money is split. The people helpers give functions
 * that send a request as one person and return status and JSON; when a reply carries a page url,
 * press or browse completes that page, and only then does the next step count. Server and clock
 * are shared by the whole file, so each test makes its own people and games. Within a test the
 * order matters, since later expectations rest on the purchases, links and clock changes before
 * them.
 */
import { expect, test } from 'vitest';
import { browse } from '../helpers/browse';
import { grownUp, kid, type Person, parentOf } from './people';
import { packOf, publisher, publishPack } from './publish-pack';
import { useServer } from './use-server';

const { server, clock } = useServer();

const HAT = { name: 'Gold Hat', perks: 'A shiny hat', price_usd: 1.99, kind: 'once' };

/**
 * Gives a published game with a free plan for four players, the state that the tests for plans and
 * items start from. The replies are not checked here, so a failed set-up shows up only in a later
 * expectation.
 */
async function onlineGame(maker: Person): Promise<string> {
  const { id } = await publishPack(maker, packOf(99));
  await maker('POST /mp/plan', { gameId: id, plan: 'free', maxPlayers: 4 });
  return id;
}
/** Does what somebody does on the page that a reply opened. */
const press = (reply: { j: { url: string } }) => browse(reply.j.url, {});
/**
 * Takes the first item of the maker's summary, so the maker must have added one before.
 */
const passOf = async (maker: Person) => (await maker('GET /earn/summary')).j.passes[0];

test('a kid neither pays, sells nor is paid, whatever it says of itself', async () => {
  const mia = await kid(server, 'mia');
  const gameId = await onlineGame(mia);
  // Counted after the game is online, so that lines logged during set-up do not matter.
  const before = server.logged.length;
  for (const [request, body] of [
    ['POST /mp/plan', { gameId, plan: 'paid', maxPlayers: 8 }],
    ['POST /mp/passes', { gameId, ...HAT }],
    ['POST /payouts/onboard', { who: 'adult', country: 'CA' }],
    ['POST /payouts/onboard', { who: 'guardian', country: 'CA' }],
    ['POST /payouts/dashboard', {}],
  ] as const) {
    const { status, j } = await mia(request, body);
    // The request stands next to the status on both sides so that a failure names the route that
    // let the kid through.
    expect([request, status]).toEqual([request, 403]);
    expect(j.error).toMatch(/parent/);
  }
  expect((await mia('POST /social/age', { over13: true })).status).toBe(403);
  expect((await mia('POST /parent/link', { code: 'x', adult: true })).status).toBe(403);
  // Nobody is asked to confirm a kid as a grown-up.
  expect(server.logged.length).toBe(before);
  // The refused upgrade must leave no trace: the plan is still the free one from onlineGame.
  expect((await mia('GET /mp/mine')).j.games[0].plan.plan).toBe('free');
});

test('13 or older is not yet 18: whoever runs the server confirms that, once', async () => {
  const tom = await publisher(server, 'tom');
  await tom('POST /social/age', { over13: true });
  const gameId = await onlineGame(tom);
  // Kept as a function because the same request is sent twice: refused before the confirmation,
  // answered with a payment page after it.
  const pay = () => tom('POST /mp/plan', { gameId, plan: 'paid', maxPlayers: 8 });
  expect((await pay()).j.error).toContain('Free Server');
  // The refused payment has just logged the address that confirms the age, so it is read from the
  // last line, before anything else can log.
  const address = server.logged.at(-1)!.match(/http:\S+/)![0];
  expect(await (await fetch(address)).text()).toContain('Is tom 18 or older?');
  // GET only shows the question, and it is the POST to the same address that answers it. A later
  // GET then finds the address used up.
  await fetch(address, { method: 'POST' });
  expect((await pay()).j.url).toContain('/pay/');
  expect(await (await fetch(address)).text()).toContain('used already');
});

test('a kid sells once a parent is paid for it, asks for what it wants, and the parent decides', async () => {
  const mia = await kid(server, 'mia');
  const gameId = await onlineGame(mia);
  const ann = await parentOf(server, mia, 'ann');
  const eve = await grownUp(server, 'eve');
  const [child] = (await ann('GET /earn/summary')).j.kids;
  expect(child).toMatchObject({ username: 'mia', payouts_linked: false });
  // A grown-up who is not the parent gets 404, as if there were no such kid, although the id is
  // right.
  expect((await eve('POST /payouts/link-kid', { kid: child.id })).status).toBe(404);

  // The parent's payouts are set up first and the kid is linked to them second; the kid's own
  // payout then reads as ready, with the parent's country.
  await press(await ann('POST /payouts/onboard', { country: 'US' }));
  await ann('POST /payouts/link-kid', { kid: child.id });
  expect((await mia('GET /mp/mine')).j.payout).toEqual({
    ready: true,
    guardian: true,
    country: 'US',
  });
  const page = () => browse(`${server.url()}/play/${gameId}`);
  expect(await page()).not.toContain('things to buy');
  // The code comes from the name: "Gold Hat" becomes gold_hat. The game asks for owned items by
  // this code further down.
  expect((await mia('POST /mp/passes', { gameId, ...HAT })).j.pass.code).toBe('gold_hat');
  expect(await page()).toContain('things to buy. On this computer’s server only its maker');

  const pass = await passOf(mia);
  const { buy } = (await mia('POST /earn/test-buy', { passId: pass.id })).j;
  const record = async () => (await mia(`GET /earn/buy/${buy}`)).j;
  expect(await record()).toMatchObject({ can_pay: false, can_ask: true, asked: null });
  expect((await mia(`POST /earn/buy/${buy}/pay`)).status).toBe(403);
  // Asks as the kid and reads the result as the parent, so one call covers both sides. Asking
  // again after a refusal revives the request under the same id, which is why payPage can keep
  // using the first one.
  const wish = async () => {
    await mia(`POST /earn/buy/${buy}/ask`);
    return (await ann('GET /earn/summary')).j.requests[0];
  };
  const { id, kid: asks, item } = await wish();
  expect([asks, item.name, item.game]).toEqual(['mia', 'Gold Hat', 'Lava Run']);
  // Even the kid who asked cannot pay through the parent's route, and both get 404 and not 403.
  for (const stranger of [mia, eve]) {
    expect((await stranger(`POST /earn/requests/${id}/pay`)).status).toBe(404);
  }
  // Pages that are still open when their payer or the maker has changed their mind sell nothing.
  const payPage = () => ann(`POST /earn/requests/${id}/pay`);
  // Opened before the parent declines and pressed only after the kid has asked again: the new
  // request must not bring the old page back to life.
  const declined = await payPage();
  await ann(`POST /earn/requests/${id}/decline`);
  expect((await record()).asked).toBe('declined');
  expect((await payPage()).status).toBe(404);
  await wish();
  expect(await press(declined)).toContain('not there any more');
  // The same for the maker's side: the page is opened while the item is on sale and pressed once
  // it is switched off.
  const stopped = await payPage();
  await mia(`POST /mp/passes/${pass.id}`, { active: false });
  expect(await press(stopped)).toContain('not there any more');
  await mia(`POST /mp/passes/${pass.id}`, { active: true });
  // With the item on sale again, this shows that neither of the two stale pages gave it away.
  expect(await record()).toMatchObject({ owned: false });

  // The page sends along who plays in the same browser.
  const pk = 'ab'.repeat(32);
  // A fresh page is needed here, since both earlier ones sell nothing. The pk sent along is what
  // the game later looks the owner up by.
  const { url } = (await payPage()).j;
  await browse(url, { pk });
  const owned = await fetch(`${server.url()}/games/${gameId}/passes/mine?pk=${pk}`);
  expect(await owned.json()).toEqual({ passes: [{ code: 'gold_hat' }] });
  expect(await record()).toMatchObject({ owned: true, asked: 'paid' });
  // The 163 cents left after the fee do not halve evenly, so one share is 82 and the maker's is
  // 81; 36 + 82 + 81 gives back the 199 exactly.
  const { months } = (await mia('GET /earn/summary')).j;
  // $1.99: 36 cents for the card, and the rest in two.
  expect(months).toEqual([
    {
      month: '2026-03',
      sales: 1,
      gross_usd: 1.99,
      stripe_fee_usd: 0.36,
      vellumo_usd: 0.82,
      you_usd: 0.81,
      waivers: [],
    },
  ]);

  // Without the link the kid is back where it began: no new items, and the item that exists is no
  // longer announced on the game's page.
  await ann('POST /payouts/unlink-kid', { kid: child.id });
  expect((await mia('POST /mp/passes', { gameId, ...HAT })).status).toBe(403);
  expect(await page()).not.toContain('things to buy');
});

test('a month in which games sell enough costs no hosting', async () => {
  const ann = await grownUp(server, 'ann');
  const { id: gameId } = await publishPack(ann, packOf(99));
  await press(await ann('POST /payouts/onboard', { country: 'CA' }));
  await press(await ann('POST /mp/plan', { gameId, plan: 'paid', maxPlayers: 8 }));
  // The same name twice, to show that codes stay unique within a game: castle, then castle_2. At
  // 15 dollars each, one sale stays below the 25 needed and two reach 30.
  for (const name of ['Castle', 'Castle']) {
    await ann('POST /mp/passes', { gameId, ...HAT, name, price_usd: 15 });
  }
  const { passes, this_month } = (await ann('GET /earn/summary')).j;
  expect(passes.map(({ code }: { code: string }) => code)).toEqual(['castle', 'castle_2']);
  // The plan has been paid for by now, yet the gross is 0: only sales of items count towards the
  // 25 dollars.
  expect(this_month).toEqual({ gross_usd: 0, qualified: false, need_usd: 25 });
  for (const { id: passId } of passes) {
    const { buy } = (await ann('POST /earn/test-buy', { passId })).j;
    await press(await ann(`POST /earn/buy/${buy}/pay`));
    // Paying a second time for the same purchase is a conflict and must not add to the month's
    // sales.
    expect((await ann(`POST /earn/buy/${buy}/pay`)).status).toBe(409);
  }
  const waivers = async () => (await ann('GET /earn/summary')).j.months[0].waivers;
  expect(await waivers()).toMatchObject([{ status: 'waiting', title: 'Lava Run', amount_usd: 5 }]);
  // The waiver earned in March waits until the month is over. Moving the clock into April applies
  // it and starts the new month's gross at 0.
  clock.time = Date.parse('2026-04-02T12:00:00Z');
  expect(await waivers()).toMatchObject([{ status: 'applied' }]);
  expect((await ann('GET /earn/summary')).j.this_month.gross_usd).toBe(0);
});

test.each([
  [{ name: '' }],
  [{ name: 'shit hat' }],
  [{ perks: 'call me: 555 123 4567' }],
  [{ price_usd: 0.5 }],
  [{ price_usd: 'free' }],
  [{ gameId: 'other' }],
])('an item with %o is refused', async (wrong) => {
  const ann = await grownUp(server, 'ann');
  const gameId = await onlineGame(ann);
  await press(await ann('POST /payouts/onboard', { country: 'CA' }));
  // The wrong field is spread last so that it replaces the good one, gameId included.
  expect((await ann('POST /mp/passes', { gameId, ...HAT, ...wrong })).status).toBeGreaterThan(399);
  // The same item without the wrong field is accepted, so the refusal above came from that field
  // and not from the set-up.
  expect((await ann('POST /mp/passes', { gameId, ...HAT })).status).toBe(200);
});
