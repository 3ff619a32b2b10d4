import { randomBytes } from 'node:crypto';
import type { CallSignal, CallState } from '../../../common/social/calls';
import type { Account } from '../../accounts/accounts';
import type { Store } from '../../store';
import type { Who } from '../friends';

/** The two of a call are its `caller` and its `callee`, by the ids of their accounts. */
export interface Call {
  id: string;
  caller: number;
  callee: number;
  video: 0 | 1;
  status: CallState;
  end_reason: string;
  started_at: number;
  answered_at: number | null;
  ended_at: number | null;
  /** When each page last asked how the call stands. */
  caller_at: number;
  callee_at: number;
  /** By which match of the dating part the two know each other; nothing for friends. */
  match: string | null;
}

interface PastCall {
  isOut: boolean;
  other: Account;
  isVideo: boolean;
  at: number;
  answered: boolean;
  seconds: number;
}

const SECOND = 1000;
const RINGS_FOR = 45 * SECOND;
/** A caller who gives up while the call is only beginning cannot say so: their page stops asking. */
const CALLER_GONE = 6 * SECOND;
const SIDE_GONE = 30 * SECOND;
const LONGEST = 3600 * SECOND;
const MOST_SIGNALS = 500;

const TABLES = [
  `create table calls (
    id text primary key,
    caller integer not null references accounts on delete cascade,
    callee integer not null references accounts on delete cascade,
    video integer not null,
    status text not null,
    end_reason text not null default '',
    started_at integer not null,
    answered_at integer,
    ended_at integer,
    caller_at integer not null,
    callee_at integer not null
  );
  create index calls_caller on calls (caller, started_at);
  create index calls_callee on calls (callee, started_at);
  create index calls_live on calls (ended_at) where ended_at is null;
  -- They name the addresses of the two computers, and go with the end of the call.
  create table call_signals (
    n integer primary key autoincrement,
    call text not null references calls on delete cascade,
    sender integer not null,
    kind text not null,
    body text not null
  );
  create index call_signals_call on call_signals (call, n)`,
  'alter table calls add column match text',
];

/** The calls of all accounts: those that run now, and when the others were. Nothing that was said. */
export function createCallLog(store: Store, now: () => number, missed: (call: Call) => void) {
  store.tables('calls', TABLES);

  function end(call: Call, status: CallState, reason = '', at = now()): void {
    store.transaction(() => {
      store.run(
        'update calls set status = :status, end_reason = :reason, ended_at = :at where id = :id',
        { status, reason, at, id: call.id },
      );
      store.run('delete from call_signals where call = ?', call.id);
    });
    if (status === 'missed' || status === 'canceled') missed(call);
  }

  /** Ends what has ended by itself. Nothing watches the calls: whoever asks about one finds it so. */
  function settle(): void {
    const at = now();
    for (const call of store.all<Call>('select * from calls where ended_at is null')) {
      const { answered_at, started_at, caller_at, callee_at } = call;
      const lastBoth = Math.min(caller_at, callee_at);
      if (answered_at === null) {
        if (at - started_at >= RINGS_FOR) end(call, 'missed');
        else if (at - caller_at >= CALLER_GONE) end(call, 'canceled');
      } else if (at - lastBoth >= SIDE_GONE) end(call, 'ended', 'lost', lastBoth);
      else if (at - answered_at >= LONGEST) end(call, 'ended', 'too_long', answered_at + LONGEST);
    }
  }

  return {
    end,

    /** A call of this account, running or over. */
    find(account: Who, id: string): Call | undefined {
      settle();
      return store.get<Call>(
        'select * from calls where id = :id and :account in (caller, callee)',
        { id, account: account.id },
      );
    },

    /** The calls that ring or run for an account now, newest first. */
    running(account: Who): Call[] {
      settle();
      return store.all<Call>(
        `select * from calls where ended_at is null and :account in (caller, callee)
         order by started_at desc`,
        { account: account.id },
      );
    },

    start(caller: Who, callee: Who, isVideo: boolean, match: string | null = null): string {
      const id = randomBytes(12).toString('hex');
      store.run(
        `insert into calls (id, caller, callee, video, match, status, started_at, caller_at, callee_at)
         values (:id, :caller, :callee, :isVideo, :match, 'ringing', :now, :now, :now)`,
        { id, caller: caller.id, callee: callee.id, isVideo, match, now: now() },
      );
      return id;
    },

    answer: ({ id }: Call): void =>
      void store.run(
        `update calls set status = 'active', answered_at = :now, caller_at = :now, callee_at = :now
         where id = :id`,
        { id, now: now() },
      ),

    /** The page of this side is still there. */
    hear(call: Call, { id }: Who): void {
      if (id === call.caller) {
        store.run('update calls set caller_at = ? where id = ?', now(), call.id);
      } else {
        store.run('update calls set callee_at = ? where id = ?', now(), call.id);
      }
    },

    /** False when there were far more than two pages need. */
    addSignal(call: Call, from: Who, kind: string, body: object): boolean {
      const { changes } = store.run(
        `insert into call_signals (call, sender, kind, body)
         select :call, :from, :kind, :body
         where (select count(*) from call_signals where call = :call) < :most`,
        { call: call.id, from: from.id, kind, body: JSON.stringify(body), most: MOST_SIGNALS },
      );
      return changes > 0;
    },

    /** What the other side has sent since. */
    signalsFor: (call: Call, to: Who, after: number): CallSignal[] =>
      store
        .all<{ n: number; kind: CallSignal['kind']; body: string }>(
          `select n, kind, body from call_signals
           where call = :call and sender != :to and n > :after order by n`,
          { call: call.id, to: to.id, after },
        )
        .map(({ n, kind, body }) => ({ n, kind, body: JSON.parse(body) })),

    /** Those between friends, newest first: the others' names are not told. */
    past(account: Who, since = 0): PastCall[] {
      settle();
      return store
        .all<Call & { other: number; username: string }>(
          `select calls.*, accounts.id as other, username from calls
           join accounts on accounts.id = iif(caller = :account, callee, caller)
           where :account in (caller, callee) and started_at >= :since and match is null
           order by started_at desc`,
          { account: account.id, since },
        )
        .map(({ caller, other, username, video, started_at, answered_at, ended_at }) => ({
          isOut: caller === account.id,
          other: { id: other, username },
          isVideo: video === 1,
          at: started_at,
          answered: answered_at !== null,
          seconds: answered_at ? Math.round(((ended_at ?? now()) - answered_at) / SECOND) : 0,
        }));
    },
  };
}
