import type { GroupChatReply } from '../../../common/social/messages';
import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';
import type { Who } from '../friends';
import type { MessageLog } from './message-log';
import { NOT_NOW, type Room } from './room';

/** Group chats between friends, which anybody in them may bring friends into. */
export type GroupChats = ReturnType<typeof createGroupChats>;

export interface GroupChat {
  id: number;
  /** Empty when its members gave it none. */
  name: string;
  owner: number | null;
  /** Who gave it its name. */
  namer: number | null;
}

const keyOfChat = (id: number): string => `chat ${id}`;

export function createGroupChats({ store, may, people, friends }: Social, log: MessageLog) {
  store.tables('group-chats', [
    `create table group_chats (
      id integer primary key autoincrement,
      name text not null,
      owner integer references accounts on delete set null
    );
    create table group_chat_members (
      chat integer not null references group_chats on delete cascade,
      account integer not null references accounts on delete cascade,
      -- In the order in which they came.
      place integer not null,
      primary key (chat, account)
    ) without rowid;
    create index group_chat_members_account on group_chat_members (account)`,
    `alter table group_chats add column namer integer references accounts on delete set null;
    update group_chats set namer = owner`,
  ]);

  const find = (id: number) => store.get<GroupChat>('select * from group_chats where id = ?', id);

  const membersOf = (id: number): Account[] =>
    store.all<Account>(
      `select id, username from group_chat_members join accounts on accounts.id = account
       where chat = ? order by place`,
      id,
    );

  const isIn = (id: number, { id: account }: Who): boolean =>
    store.get('select 1 from group_chat_members where chat = ? and account = ?', id, account) !==
    undefined;

  function add(id: number, account: Who): void {
    store.run(
      `insert or ignore into group_chat_members
       select :id, :account, coalesce(max(place), 0) + 1 from group_chat_members where chat = :id`,
      { id, account: account.id },
    );
    // What was said before somebody came was not said to them.
    const newest = log.newestId(keyOfChat(id));
    log.setPlace(keyOfChat(id), account, { from_id: newest, read_id: newest });
  }

  /**
   * Only whoever has blocked somebody here is told so: the other one must not learn of it, nor those
   * whom it does not concern.
   */
  function problem(viewer: Who, members: Account[]): GroupChatReply['problem'] {
    if (!may.chatTogether(members)) return 'kid_friends';
    return members.some((member) => may.hasBlocked(viewer, member)) ? 'blocked' : undefined;
  }

  /** A name is a sentence by whoever gave it, like the name that they gave themselves. */
  const nameFor = ({ name, namer }: GroupChat, viewer: Who): string =>
    may.seeChosenName(viewer, { id: namer ?? 0 }) ? name : '';

  return {
    problem,
    nameFor,

    /** With this viewer in it; nothing for anybody else. */
    find: (viewer: Who, id: number): GroupChat | undefined =>
      may.useGroupChats(viewer) && isIn(id, viewer) ? find(id) : undefined,

    room(viewer: Account, { id }: GroupChat): Room {
      const members = membersOf(id);
      const others = members.filter((one) => one.id !== viewer.id);
      const isRead = others.length === 0 || others.some(may.useGroupChats);
      return {
        kind: 'chat',
        key: keyOfChat(id),
        members,
        scope: id,
        place: log.placeOf(keyOfChat(id), viewer),
        closed: isRead && !problem(viewer, members) ? null : NOT_NOW,
        hidden: friends.apartFrom(viewer),
      };
    },

    /** What it is called, or who else is in it. */
    title(chat: GroupChat, viewer: Who, members: Account[]): string {
      const name = nameFor(chat, viewer);
      const others = members.filter((one) => one.id !== viewer.id && may.seeInGroup(viewer, one));
      return name || others.map((one) => people.nameFor(viewer, one)).join(', ') || 'Group chat';
    },

    /** Without those that they have left. */
    madeBy: ({ id }: Who) =>
      store.all(
        'select id from group_chats join group_chat_members on chat = id where owner = ? and account = owner',
        id,
      ),
    make: (owner: Account, name: string, others: Account[]): GroupChat =>
      store.transaction(() => {
        const { id } = store.run(
          'insert into group_chats (name, owner, namer) values (:name, :id, :id)',
          { name, id: owner.id },
        );
        for (const member of [owner, ...others]) add(id, member);
        return { id, name, owner: owner.id, namer: owner.id };
      }),

    add,

    rename: (id: number, name: string, { id: namer }: Who): void =>
      void store.run('update group_chats set name = ?, namer = ? where id = ?', name, namer, id),

    remove(id: number, account: Who): void {
      store.transaction(() => {
        store.run('delete from group_chat_members where chat = ? and account = ?', id, account.id);
        log.leave(keyOfChat(id), account);
        if (membersOf(id).length > 0) return;
        store.run('delete from group_chats where id = ?', id);
        log.removeRoom(keyOfChat(id));
      });
    },
  };
}
