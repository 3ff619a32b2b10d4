import { randomBytes } from 'node:crypto';
import { REASONS } from '../../common/social/people';
import type { Account } from '../accounts/accounts';
import type { Store } from '../store';

/**
 * Reports, each with a copy of what it is about. An area says what can be reported of it in the table
 * `reportable` of its `Area`: the copy is made there at once, so that it stays when the sender takes the
 * words back.
 */
export type Reports = ReturnType<typeof createReports>;

export interface Reported {
  /** Whom it is about, where that is one person. */
  about?: Account;
  /** What the reporter calls them, who never learns their user name. */
  alias?: string;
  /**
   * The thing itself, and for a message also the last of the conversation: what a grown-up has to see.
   * Pictures stand in it as `jpeg`, in Base64.
   */
  evidence: unknown;
  /** What the box "Also …" under the report does, where it is not to block somebody: leave a group. */
  also?(): void;
}

export interface Report {
  id: string;
  reporter: string;
  about: string | null;
  kind: string;
  reason: string;
  note: string;
  evidence: unknown;
  at: number;
}

const NOTE_LENGTH = 300;

export function createReports(store: Store, now: () => number) {
  store.tables('reports', [
    // Names in place of accounts: a report outlives both.
    `create table reports (
      id text primary key,
      reporter text not null,
      about text,
      kind text not null,
      reason text not null,
      note text not null,
      evidence text not null,
      at integer not null
    )`,
  ]);

  return {
    /** Answers the id, by which whoever runs the server reads it. */
    add(
      reporter: Account,
      kind: string,
      { about, evidence }: Reported,
      { reason, note }: { reason: unknown; note?: unknown },
    ): string {
      const id = randomBytes(16).toString('hex');
      store.run(
        `insert into reports values (:id, :reporter, :about, :kind, :reason, :note, :evidence, :now)`,
        {
          id,
          kind,
          reporter: reporter.username,
          about: about?.username ?? null,
          reason: REASONS.find(([key]) => key === reason)?.[0] ?? 'other',
          note: typeof note === 'string' ? note.slice(0, NOTE_LENGTH) : '',
          evidence: JSON.stringify(evidence ?? null),
          now: now(),
        },
      );
      return id;
    },

    find(id: string): Report | undefined {
      const found = store.get<Report>('select * from reports where id = ?', id);
      return found && { ...found, evidence: JSON.parse(String(found.evidence)) };
    },
  };
}
