import { randomBytes } from 'node:crypto';
import type { Routes } from '../http';
import type { Store } from '../store';
import { escaped, portalPage } from './portal-page';

export type Payments = ReturnType<typeof createPayments>;

/** What a press on a payment page does: `subject` says for what. False when it cannot be had any more. */
export type Paid = (subject: string) => boolean;

const TABLES = [
  `create table payments (
    token text primary key,
    kind text not null,
    subject text not null,
    -- What stands on its page.
    title text not null
  )`,
];

/**
 * Where the real server sends a player to a payment company, this one opens a page of its own. It says
 * that no money moves, and one press does what a payment would.
 */
export function createPayments(store: Store, kinds: Record<string, Paid>) {
  store.tables('payments', TABLES);

  return {
    /** Answers the path of a page that works once. */
    open(kind: keyof typeof kinds & string, subject: string, title: string): string {
      const token = randomBytes(12).toString('hex');
      store.run('insert into payments values (?, ?, ?, ?)', token, kind, subject, title);
      return `/pay/${token}`;
    },

    routes: {
      'GET /pay/:token': ({ params }) => {
        const payment = store.get<{ title: string }>(
          'select title from payments where token = ?',
          params.token!,
        );
        return payment ? page(payment.title, BUTTON) : page('This page was used already', '');
      },

      'POST /pay/:token': ({ params }) => {
        const payment = store.get<{ kind: string; subject: string }>(
          'select kind, subject from payments where token = ?',
          params.token!,
        );
        store.run('delete from payments where token = ?', params.token!);
        const isDone = payment && kinds[payment.kind]?.(payment.subject);
        return isDone
          ? page('It is on', '<p>You can close this page and go back to Vellumo.</p>')
          : page('That is not there any more', '');
      },
    } satisfies Routes,
  };
}

const BUTTON = '<form method="post"><button>Go on without paying</button></form>';

function page(title: string, rest: string) {
  return portalPage(
    title,
    `<h1>${escaped(title)}</h1>
    <p>This page comes from the server on this computer. <strong>No money moves here</strong>, and no
    card is asked for.</p>${rest}`,
  );
}
