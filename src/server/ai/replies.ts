import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

const TABLES = [
  `create table build_replies (
    id integer primary key,
    account integer not null references accounts on delete cascade,
    request_id text not null,
    reply text not null,
    unique (account, request_id)
  )`,
];
const KEPT = 20;

/** Each account's newest answered steps, so that one that is sent again costs nothing and is not done twice. */
export function createReplies(store: Store) {
  store.tables('build-replies', TABLES);

  return {
    find({ id }: Account, requestId: string): unknown {
      const found = store.get<{ reply: string }>(
        'select reply from build_replies where account = ? and request_id = ?',
        id,
        requestId,
      );
      return found && JSON.parse(found.reply);
    },

    keep({ id }: Account, requestId: string, reply: unknown): void {
      store.run(
        'insert into build_replies (account, request_id, reply) values (?, ?, ?)',
        id,
        requestId,
        JSON.stringify(reply),
      );
      store.run(
        `delete from build_replies where account = :id and id not in
          (select id from build_replies where account = :id order by id desc limit :kept)`,
        { id, kept: KEPT },
      );
    },
  };
}
