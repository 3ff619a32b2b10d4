import type { OnlinePlan, PlanReply } from '../../../common/games/online-play';
import { bvl } from '../../bridge';
import { h } from '../../elements';
import { orFailure } from '../../jobs';
import { choice } from './choice';

const MAX_PLAYERS = 8;

/** The server that online play of a published game runs on. */
export function createOnlinePart() {
  let plan: OnlinePlan = 'paid';
  /** Counts what decided on the plan; what the server says for an older count comes too late. */
  let run = 0;
  const plans = choice<OnlinePlan>(
    'Server for online play',
    [
      {
        value: 'paid',
        id: 'pubPlanPaid',
        content: offer(
          'Multiplayer Server',
          '$5 / month',
          'Up to 8 players per room, more rooms and play time. Cancel any time.',
        ),
      },
      {
        value: 'free',
        id: 'pubPlanFree',
        content: offer(
          'Free Server',
          'Free',
          'Smaller limits. You can sell optional memberships; you get 50%, Vellumo keeps 50%.',
        ),
      },
    ],
    (chosen) => {
      run += 1;
      plan = chosen;
    },
  );
  const alone = h('p', {
    class: 'note',
    text: 'Friends will play this game each for themselves, until you tell the AI to show them: “make it an online game for 4 players”.',
  });
  const testMode = h('p', {
    class: 'note testMode',
    text: 'TEST MODE: no real money is charged. Test card 4242 4242 4242 4242, any future date, any CVC.',
  });

  return {
    element: h(
      'div',
      { id: 'pubMp', class: 'stack' },
      alone,
      testMode,
      plans.element,
      h('p', {
        class: 'note',
        text: 'The online play helper is added to your game. Ask a grown-up before paying. Change or cancel any time in My Games.',
      }),
    ),

    /** `url` is the link of a game that was published before. */
    async reset(url?: string, playsAlone = false): Promise<void> {
      alone.hidden = !playsAlone;
      plan = 'paid';
      plans.set(plan);
      run += 1;
      const asked = run;
      const reply = await orFailure(bvl.mpMine());
      if (!reply.ok) return;
      // Once real money moves, nothing here says otherwise.
      testMode.hidden = reply.test_mode === false;
      // A new version of a game asks for no other server than the one it runs on.
      const now = reply.games.find((game) => game.url === url)?.plan;
      if (asked !== run || now?.status !== 'active') return;
      plan = now.plan;
      plans.set(plan);
    },

    /** Answers how it went, for the player. */
    async turnOn(gameId: string): Promise<string> {
      const asked = { gameId, plan, maxPlayers: MAX_PLAYERS };
      return noteOn(await orFailure(bvl.mpPlan(asked)), asked.plan);
    },
  };
}

function noteOn(reply: PlanReply, plan: OnlinePlan): string {
  if (!reply.ok) {
    return `Online play is not on yet: ${reply.text || 'please try again in My Games.'} `;
  }
  if (!reply.checkout) {
    return `Online play is on (${plan === 'paid' ? 'Multiplayer Server' : 'Free Server'}). `;
  }
  const test = reply.test_mode === false ? '' : ' (TEST MODE: use card 4242 4242 4242 4242)';
  return `Finish the $5/month payment in your browser to turn on online play${test}. You can check it in My Games. `;
}

function offer(name: string, price: string, about: string): HTMLElement[] {
  return [
    h('b', { text: name }),
    h('span', { class: 'price', text: price }),
    h('small', { text: about }),
  ];
}
