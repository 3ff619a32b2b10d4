import type { Account, Accounts } from '../accounts/accounts';
import { escaped, portalPage } from '../games/portal-page';
import { type ApiRequest, ok, type Routes, refuse, text } from '../http';
import type { Family } from './family';

export interface FamilyServices {
  accounts: Accounts;
  family: Family;
  log(line: string): void;
}

const NO_CODE = 'That code does not work. Ask your kid to make a new one.';
const KID_AS_PARENT = 'Only a grown-up can link a kid. Ask your parent to do it on their account.';

/** The age question, linking a parent, and the page on which whoever runs the server confirms both. */
export function familyRoutes({ accounts, family, log }: FamilyServices): Routes {
  return {
    'POST /social/age': accounts.signedIn(({ body }, account) => {
      if (typeof body.over13 !== 'boolean') return refuse(400, 'Please pick one of the two.');
      if (body.over13 && family.ageOf(account) === 'kid') {
        return refuse(403, 'Your account is for a kid. Ask a parent for help.');
      }
      family.setAge(account, body.over13);
      return ok({ access: { age: family.ageOf(account) } });
    }),

    'POST /parent/code': accounts.signedIn(({ headers }, account) => {
      const code = family.newCode(account);
      const show = `${code.slice(0, 5)}-${code.slice(5)}`;
      return ok({ code, show, link: `http://${headers.host}/?parent=${code}` });
    }),

    'POST /parent/link': accounts.signedIn((request, account) => {
      const { body } = request;
      if (body.adult !== true || family.ageOf(account) === 'kid') return refuse(403, KID_AS_PARENT);
      const kid = family.link(account, codeIn(text(body.code)));
      if (!kid) return refuse(404, NO_CODE);
      log(confirmLine(family, request, account, kid));
      return ok({
        text: `Linked with @${kid.username}. Whoever runs this server has to confirm it first.`,
        kid: { username: kid.username, display_name: kid.username, verified: false },
      });
    }),

    'GET /confirm/:token': ({ params }) => {
      const asked = family.toConfirm(params.token!);
      if (!asked) return portalPage('Nothing to confirm', '<h1>This page was used already</h1>');
      const name = escaped(asked.username);
      const question = asked.kid
        ? `Is ${name} a grown-up, and the parent of ${escaped(asked.kid)}?`
        : `Is ${name} 18 or older?`;
      return portalPage(
        'Confirm a grown-up',
        `<h1>${question}</h1><p>Say yes only when you know who it is. Grown-ups can pay, be paid, and
        decide for their kids.</p><form method="post"><button>Yes, I know that</button></form>`,
      );
    },

    'POST /confirm/:token': ({ params }) =>
      family.confirm(params.token!)
        ? portalPage('Confirmed', '<h1>Confirmed</h1><p>Go back to Vellumo and try again.</p>')
        : portalPage('Nothing to confirm', '<h1>This page was used already</h1>'),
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

/** A code as it was typed, or the link that carries it. */
function codeIn(typed: string): string {
  return typed
    .toLowerCase()
    .replace(/^.*[?&]parent=/, '')
    .replace(/[^a-z0-9]/g, '')
    .slice(0, 10);
}
