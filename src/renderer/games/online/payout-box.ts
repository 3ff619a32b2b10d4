import type { MultiplayerInfo, PayoutWho } from '../../../common/games/online-play';
import { bvl } from '../../bridge';
import { h } from '../../elements';
import { orFailure } from '../../jobs';
import { type Around, accepted, choice } from './around';

/** Where payouts can go. */
const COUNTRIES: Record<string, string> = { CA: 'Canada', US: 'United States' };

/** Who is paid for what the player's games sell, and how that is set up. */
export function payoutBox(around: Around): Node[] {
  const { payout } = around.data;
  return payout ? isSetUp(payout, around) : setUp(around);
}

function isSetUp(
  { ready, guardian, country }: NonNullable<MultiplayerInfo['payout']>,
  around: Around,
): Node[] {
  const { button, say, reload } = around;
  if (ready) {
    const who = guardian ? ' (by a parent/guardian)' : '';
    const open = async () => {
      accepted(await orFailure(bvl.payoutDashboard()), { say }, 'Could not open it.');
    };
    return [
      h('p', {
        class: 'good',
        text: `Payouts are set up${who}. Players can buy your memberships.`,
      }),
      h('div', { class: 'row' }, button('Open payout dashboard', open, 'small')),
    ];
  }
  const check = async () => {
    accepted(await orFailure(bvl.payoutStatus()), around);
    await reload();
  };
  const go = () => onboard(guardian ? 'guardian' : 'adult', country, around);
  return [
    h('p', {
      text: 'Payout setup is not finished yet. Players cannot buy memberships until it is.',
    }),
    h(
      'div',
      { class: 'row' },
      button('Continue payout setup', go, 'gold small'),
      button('Check again', check, 'small'),
    ),
  ];
}

function setUp(around: Around): Node[] {
  const { data, say, button } = around;
  const who = choice('Who is setting this up?', [
    ['', 'Who is setting this up?'],
    ['adult', 'I am 18 or older'],
    ['guardian', 'I am the parent or guardian of the creator'],
  ]);
  const offered = data.countries.filter((code) => code in COUNTRIES);
  const country = choice(
    'Country',
    (offered.length > 0 ? offered : Object.keys(COUNTRIES)).map((code) => [code, COUNTRIES[code]!]),
  );
  const begin = async () => {
    if (who.value) return onboard(who.value as PayoutWho, country.value, around);
    const ask = 'Please pick who is setting this up. Under 18? Ask a parent or guardian to do it.';
    say(ask, 'bad');
  };
  return [
    h('div', { class: 'row' }, who, country, button('Set up payouts (Stripe)', begin, 'gold')),
  ];
}

async function onboard(who: PayoutWho, country: string, around: Around): Promise<void> {
  const reply = await orFailure(bvl.payoutOnboard({ who, country }));
  if (!accepted(reply, around)) return;
  around.say('Finish the Stripe payout form in your browser, then press Refresh here.', 'good');
}
