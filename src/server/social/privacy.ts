/*
 * Keeps one row per account, with its privacy choices as JSON text. Reading lays the stored
 * choices over the defaults in START; writing checks what was sent against VALUES, merges it onto
 * what a read gives and stores the whole object again.
 */
import type { Privacy } from '../../common/social/self';
import type { Store } from '../store';
import type { Who } from './friends';

export type PrivacyChoices = ReturnType<typeof createPrivacyChoices>;

const START: Privacy = {
  msg: 'friends',
  poke: 'friends',
  tag: 'friends',
  see: 'everyone',
  hide_online: false,
};

const VALUES: { [Key in keyof Privacy]: Privacy[Key][] } = {
  msg: ['friends', 'requests', 'nobody'],
  poke: ['friends', 'nobody'],
  tag: ['friends', 'nobody'],
  see: ['everyone', 'friends'],
  hide_online: [true, false],
};

export function createPrivacyChoices(store: Store) {
  store.tables('privacy', [
    `create table privacy (
      account integer primary key references accounts on delete cascade,
      choices text not null
    )`,
  ]);

  const of = ({ id }: Who): Privacy => {
    const found = store.get<{ choices: string }>(
      'select choices from privacy where account = ?',
      id,
    );
    // Spreading undefined adds nothing, so an account without a row gets START, and a key that a
    // stored row lacks keeps its default.
    return { ...START, ...(found && JSON.parse(found.choices)) };
  };

  return {
    of,

    /** Takes what it knows of the sent choices; the others stay. */
    set(account: Who, sent: Record<string, unknown>): Privacy {
      // The comparison is strict: hide_online sent as the text "true" is dropped, and so is a key
      // outside VALUES.
      const known = Object.entries(VALUES).filter(([key, values]) =>
        (values as unknown[]).includes(sent[key]),
      );
      const choices = {
        ...of(account),
        ...Object.fromEntries(known.map(([key]) => [key, sent[key]])),
      };
      store.run(
        'insert or replace into privacy values (?, ?)',
        account.id,
        JSON.stringify(choices),
      );
      return choices;
    },
  };
}
