import { randomBytes, timingSafeEqual } from 'node:crypto';
import type { Account } from '../accounts/accounts';
import { hashOf } from '../hash-of';
import type { Store } from '../store';

const TABLES = [
  `create table phone_computers (
    id text primary key,
    account integer not null references accounts on delete cascade,
    -- The secret itself is nowhere on disk.
    secret_hash text not null,
    name text not null,
    -- What it told of itself last, as JSON.
    state text,
    linked_at integer not null
  );
  create table phone_jobs (
    id text primary key,
    account integer not null references accounts on delete cascade,
    -- The Build that was asked for, as JSON.
    job text not null,
    -- waiting, running, done, failed or cancelled
    status text not null default 'waiting',
    cancel integer not null default 0,
    computer text references phone_computers on delete set null,
    -- Why it waits, how far it is, and how it went: the last as JSON.
    waits_for text,
    progress text,
    result text,
    asked_at integer not null
  );
  create index phone_jobs_of on phone_jobs (account, status, asked_at)`,
  `alter table phone_jobs add column heard_at integer not null default 0`,
];
const MOST_COMPUTERS = 3;
const DAY = 24 * 60 * 60 * 1000;
/** A computer that builds tells how far it is at least once a minute. */
const LOST_MS = 3 * 60 * 1000;

/** What the phone asks for. */
interface PhoneOrder {
  prompt: string;
  project_key?: string;
  project_name?: string;
  notes?: string;
}

/** What the phone shows of a job. */
interface PhoneJob {
  status: 'waiting' | 'running' | 'done' | 'failed' | 'cancelled';
  waitsFor: string | null;
  progress: Record<string, unknown> | null;
  /** The end as the computer sent it, with its pictures. */
  result: Record<string, unknown> | null;
}

export interface Computer {
  id: string;
  account: number;
}

export type PhoneJobs = ReturnType<typeof createPhoneJobs>;

/** The Builds that players ask for on their phones, and the computers that take them. */
export function createPhoneJobs(store: Store, now: () => number) {
  store.tables('phone', TABLES);

  const newId = () => randomBytes(12).toString('hex');
  const ofComputer = 'id = :id and computer = :computer';

  /** Ends what nobody will build any more: the phone would wait for ever. */
  function endLost(): void {
    store.run(
      `update phone_jobs set status = 'failed'
       where status = 'waiting' and asked_at <= ? or status = 'running' and heard_at <= ?`,
      now() - DAY,
      now() - LOST_MS,
    );
  }

  return {
    // ---- The phone's side ----

    send(username: string, order: PhoneOrder): string {
      const id = newId();
      store.run(
        `insert into phone_jobs (id, account, job, asked_at)
         select ?, id, ?, ? from accounts where username = ?`,
        id,
        JSON.stringify(order),
        now(),
        username,
      );
      return id;
    },

    /** A waiting job is gone at once; a running one when its computer hears of it. */
    cancel(id: string): void {
      store.run(
        `update phone_jobs set cancel = 1, status = iif(status = 'waiting', 'cancelled', status)
         where id = ?`,
        id,
      );
    },

    job(id: string): PhoneJob | null {
      endLost();
      const row = store.get<Record<string, string | null>>(
        'select status, waits_for, progress, result from phone_jobs where id = ?',
        id,
      );
      if (!row) return null;
      return {
        status: row.status as PhoneJob['status'],
        waitsFor: (row.status === 'waiting' && row.waits_for) || null,
        progress: row.progress ? JSON.parse(row.progress) : null,
        result: row.result ? JSON.parse(row.result) : null,
      };
    },

    computers: (username: string): { id: string; name: string; state: string | null }[] =>
      store.all(
        `select phone_computers.id, name, state from phone_computers
         join accounts on accounts.id = account where username = ? order by linked_at`,
        username,
      ),

    unlink(id: string): void {
      store.run('delete from phone_computers where id = ?', id);
    },

    // ---- The computer's side ----

    /** The newest computers stay: one more pushes the oldest out. */
    link({ id: account }: Account, name: string): { id: string; secret: string } {
      const id = newId();
      const secret = randomBytes(32).toString('hex');
      store.transaction(() => {
        store.run(
          `insert into phone_computers (id, account, secret_hash, name, linked_at)
           values (?, ?, ?, ?, ?)`,
          id,
          account,
          hashOf(secret),
          name,
          now(),
        );
        store.run(
          `delete from phone_computers where account = :account and id not in
            (select id from phone_computers where account = :account
             order by linked_at desc, rowid desc limit :most)`,
          { account, most: MOST_COMPUTERS },
        );
      });
      return { id, secret };
    },

    /** The computer that a call comes from; null when it is not linked to this account. */
    computer({ id: account }: Account, link = ''): Computer | null {
      const [id = '', secret = ''] = link.split('.');
      const row = store.get<{ secret_hash: string }>(
        'select secret_hash from phone_computers where id = ? and account = ?',
        id,
        account,
      );
      const fits =
        row && timingSafeEqual(Buffer.from(hashOf(secret)), Buffer.from(row.secret_hash));
      return fits ? { id, account } : null;
    },

    /** Takes what a computer tells, and answers what waits for it. */
    poll(computer: Computer, state: unknown, waits: Record<string, unknown>) {
      const { id, account } = computer;
      store.run(
        'update phone_computers set state = ? where id = ?',
        JSON.stringify(state ?? null),
        id,
      );
      for (const [job, why] of Object.entries(waits).slice(0, 10)) {
        store.run(
          'update phone_jobs set waits_for = ? where id = ? and account = ?',
          String(why).slice(0, 200),
          job,
          account,
        );
      }
      endLost();
      const waiting = store.all<{ id: string; job: string }>(
        `select id, job from phone_jobs where account = ? and status = 'waiting'
         order by asked_at, rowid`,
        account,
      );
      const cancelled = store.all<{ id: string }>(
        `select id from phone_jobs where computer = ? and status = 'running' and cancel = 1`,
        id,
      );
      return {
        jobs: waiting.map((row) => ({ ...JSON.parse(row.job), id: row.id })),
        cancel: cancelled.map((row) => row.id),
      };
    },

    /** False when another computer has it, or the phone has taken it back. */
    claim({ id: computer, account }: Computer, id: string): boolean {
      const { changes } = store.run(
        `update phone_jobs set status = 'running', computer = :computer, heard_at = :now
         where id = :id and account = :account and status = 'waiting'`,
        { id, account, computer, now: now() },
      );
      return changes === 1;
    },

    /** Answers whether the phone wants it stopped. */
    progress({ id: computer }: Computer, id: string, progress: unknown): boolean {
      store.run(`update phone_jobs set progress = :progress, heard_at = :now where ${ofComputer}`, {
        id,
        computer,
        progress: JSON.stringify(progress ?? null),
        now: now(),
      });
      const job = store.get<{ cancel: number }>(
        `select cancel from phone_jobs where ${ofComputer}`,
        { id, computer },
      );
      return job?.cancel === 1;
    },

    /** Sent twice, the first one counts; also of a computer that was taken for lost. */
    finish({ id: computer }: Computer, id: string, end: Record<string, unknown>): void {
      const { ok } = (end.result ?? {}) as { ok?: unknown };
      const status = end.cancelled === true ? 'cancelled' : ok === true ? 'done' : 'failed';
      store.run(
        `update phone_jobs set status = :status, result = :result
         where ${ofComputer} and result is null`,
        { id, computer, status, result: JSON.stringify(end) },
      );
    },
  };
}
