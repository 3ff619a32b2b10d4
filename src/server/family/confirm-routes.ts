import type { Account } from '../accounts/accounts';
import { type ApiRequest, escaped, portalPage, type Routes } from '../http';
import type { Confirmed, Family } from './family';

const [ADULT, OLDEST] = [18, 120];
const TOO_YOUNG = portalPage(
  'Not confirmed',
  '<h1>Only who is 18 or older is a grown-up</h1>',
  400,
);
const USED = portalPage('Nothing to confirm', '<h1>This page was used already</h1>');

/** The page on which whoever runs the server confirms grown-ups and parents. Its address is in the log. */
export function confirmRoutes(family: Family, told: (confirmed: Confirmed) => void): Routes {
  return {
    'GET /confirm/:token': ({ params }) => {
      const asked = family.toConfirm(params.token!);
      if (!asked) return USED;
      const name = escaped(asked.username);
      const question = asked.kid
        ? `Is ${name} a grown-up, and the parent of ${escaped(asked.kid)}?`
        : `Is ${name} 18 or older?`;
      return portalPage(
        'Confirm a grown-up',
        `<h1>${question}</h1><p>Say yes only when you know who it is. Grown-ups can pay, be paid, and
        decide for their kids.</p><form method="post"><p><label>How old are they? Only Dating shows it.
        <input name="age" type="number" min="${ADULT}" max="${OLDEST}"></label></p>
        <button>Yes, I know that</button></form>`,
      );
    },

    'POST /confirm/:token': ({ params, bytes }) => {
      const typed = new URLSearchParams(Buffer.from(bytes).toString()).get('age') ?? '';
      const age = /^\d{2,3}$/.test(typed) ? Number(typed) : undefined;
      if (age !== undefined && (age < ADULT || age > OLDEST)) return TOO_YOUNG;
      const confirmed = family.confirm(params.token!, age);
      if (!confirmed) return USED;
      told(confirmed);
      return portalPage('Confirmed', '<h1>Confirmed</h1><p>Go back to Vellumo and try again.</p>');
    },
  };
}

/** What the log says to whoever runs the server. */
export function confirmLine(
  family: Family,
  { headers }: ApiRequest,
  account: Account,
  kid?: Account,
): string {
  const what = kid ? `is the parent of ${kid.username}` : 'is 18 or older';
  const address = `http://${headers.host}${family.askToConfirm(account, kid)}`;
  return `To confirm that ${account.username} ${what}, open ${address}`;
}
