import type { MultiplayerReply } from '../../../common/games/online-play';
import { bvl } from '../../bridge';
import { button, h, note } from '../../elements';
import { orFailure } from '../../jobs';
import type { Around } from './around';
import { gameCard } from './game-card';
import { payoutBox } from './payout-box';

const SIGN_IN = 'Sign in (top right) to put games online and see your published games.';
const NO_GAMES = 'No published Godot games yet. Build a game, then press Publish Game.';

interface OnlineHalf {
  element: HTMLElement;
  load(keepMessage?: boolean): Promise<void>;
}

/** The part of My games about published games: how they are played online, what they sell, who is paid. */
export function onlineHalf(openEarnings: () => void): OnlineHalf {
  const message = h('p', { id: 'mgMsg', class: 'result', role: 'status' });
  const games = h('div', { id: 'mgGames', class: 'stack' });
  const payout = h('div', { id: 'mgPayout', class: 'stack' });
  const test = h('p', {
    id: 'mgTest',
    class: 'testMode',
    text: 'TEST MODE: no real money is charged or paid out. Test card 4242 4242 4242 4242.',
    hidden: true,
  });
  const say = (text: string, kind = '') => {
    message.textContent = text;
    message.className = `result ${kind}`;
  };

  let loads = 0;
  /** The reply that the cards show. */
  let shown = '';
  async function load(keepMessage = false): Promise<void> {
    loads += 1;
    const mine = loads;
    if (!keepMessage) say('');
    if (games.childElementCount === 0) games.replaceChildren(note('Loading…'));
    const reply = await orFailure<MultiplayerReply>(bvl.mpMine());
    // A later one knows more.
    if (mine !== loads) return;
    if (!reply.ok) {
      const isSignedOut = 'code' in reply && reply.code === 'signed_out';
      // The next player at this computer does not see whose account the last one's money goes to.
      earnings.hidden = isSignedOut;
      if (isSignedOut) {
        shown = '';
        payout.replaceChildren();
      } else say(reply.text, 'bad');
      if (!shown) games.replaceChildren(...(isSignedOut ? [note(SIGN_IN)] : []));
      return;
    }
    test.hidden = !reply.test_mode;
    earnings.hidden = false;
    const now = JSON.stringify(reply);
    // A membership may be being written there.
    if (now === shown) return;
    shown = now;
    const around = { data: reply, say, reload: () => load(true), button: guarded };
    const cards = reply.games.map((game) => gameCard(game, around));
    games.replaceChildren(...(cards.length > 0 ? cards : [note(NO_GAMES)]));
    payout.replaceChildren(...payoutBox(around));
  }

  let busy = false;
  const guarded: Around['button'] = (text, action, className) =>
    button(
      text,
      async () => {
        if (busy) return;
        busy = true;
        // Of an earlier press, which may be true no longer.
        say('');
        await action().finally(() => {
          busy = false;
        });
      },
      className,
    );

  const addNet = button('🌐 Add online play to this project', async () => {
    const { ok, text } = await orFailure(bvl.mpAddNet());
    say(text, ok ? 'good' : 'bad');
  });
  addNet.id = 'mgAddNet';
  addNet.title = 'Adds the Net helper so the AI can build online multiplayer';
  const reload = button('Refresh', () => load());
  reload.id = 'mgReload';
  const earnings = button('💰 Earnings', openEarnings);

  const element = h(
    'section',
    { id: 'mgCreator', 'aria-labelledby': 'mgCreatorTitle' },
    h('h3', {
      id: 'mgCreatorTitle',
      text: '🌐 Online play & memberships (published games)',
    }),
    test,
    h('div', { class: 'row' }, addNet, reload),
    message,
    games,
    h('h3', { text: 'Getting paid for memberships' }),
    h(
      'p',
      { id: 'mgPayInfo', class: 'note' },
      "Memberships are optional extras players can buy on your game's page (like a hat or bonus levels). The game always stays free. You get 50% of each sale, Vellumo keeps 50%. Payouts go to a bank account through Stripe. ",
      h('strong', {
        text: 'You must be 18 or older to set this up. If you are under 18, a parent or guardian sets it up in their name.',
      }),
    ),
    payout,
    h('div', { class: 'row' }, earnings),
  );
  return { element, load };
}
