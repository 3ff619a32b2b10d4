import { randomBytes } from 'node:crypto';
import { type ApiRequest, escaped, portalPage, type Routes } from '../http';
import type { Store } from '../store';
import { PLAYER_KEY_SCRIPT } from './player-key';

export type Payments<Kind extends string = string> = ReturnType<typeof createPayments<Kind>>;

interface PaymentKind {
  /** What its button says. */
  press: string;
  /**
   * What the press does: `subject` says for what. Whoever plays in the same browser has `playerKey`, if
   * anybody has played there. False when it cannot be had any more.
   */
  done(subject: string, playerKey: string): boolean;
}

const TABLES = [
  `create table payments (
    token text primary key,
    kind text not null,
    subject text not null,
    -- What stands on its page.
    title text not null
  )`,
  // The published game under whose own name the page opens; empty for the server's plain one.
  `alter table payments add game text not null default ''`,
];

/**
 * Where the real server sends a player to a payment company, this one opens a page of its own. It says
 * that no money moves, and one press does what a payment would. A kind that is null has nothing to press.
 */
export function createPayments<Kind extends string>(
  store: Store,
  kinds: Record<Kind, PaymentKind | null>,
) {
  store.tables('payments', TABLES);
  const find = ({ params, game = '' }: ApiRequest) =>
    store.get<{ kind: Kind; subject: string; title: string }>(
      'select kind, subject, title from payments where token = ? and game = ?',
      params.token!,
      game,
    );

  return {
    /**
     * Answers the path of a page that works once. What is bought for a `game` is paid under that game's
     * name, where the browser keeps the key by which the game knows its player.
     */
    open(kind: Kind, subject: string, title: string, game = ''): string {
      const token = randomBytes(12).toString('hex');
      store.run('insert into payments values (?, ?, ?, ?, ?)', token, kind, subject, title, game);
      return `/pay/${token}`;
    },

    routes: {
      'GET /pay/:token': (request) => {
        const payment = find(request);
        if (!payment) return page('This page was used already', '');
        const press = kinds[payment.kind]?.press;
        return page(
          payment.title,
          press
            ? `<form method="post"><input type="hidden" name="pk"><button>${escaped(press)}</button></form>
              ${request.game ? KEY_SCRIPT : ''}`
            : '',
        );
      },

      'POST /pay/:token': (request) => {
        const { params, bytes } = request;
        const given = new URLSearchParams(Buffer.from(bytes).toString()).get('pk') ?? '';
        const playerKey = PLAYER_KEY.test(given) ? given : '';
        const payment = find(request);
        if (payment) store.run('delete from payments where token = ?', params.token!);
        return payment && kinds[payment.kind]?.done(payment.subject, playerKey)
          ? page('All done', '<p>You can close this page and go back to Vellumo.</p>')
          : page('That is not there any more', '');
      },
    } satisfies Routes,
  };
}

const PLAYER_KEY = /^[0-9a-f]{64}$/;
const KEY_SCRIPT = `<script>${PLAYER_KEY_SCRIPT}
  document.forms[0].pk.value = pk;
</script>`;

function page(title: string, rest: string) {
  return portalPage(
    title,
    `<h1>${escaped(title)}</h1>
    <p>This page comes from the server on this computer. <strong>No money moves here</strong>, and no
    card is asked for.</p>${rest}`,
  );
}
