import type { GamePlan, OnlinePlan } from '../../common/games/online-play';
import { hashOf } from '../hash-of';
import type { Store } from '../store';

export type OnlinePlans = ReturnType<typeof createOnlinePlans>;

/** What a plan allows. */
interface PlanLimits {
  /** In one room. */
  players: number;
  /** At the same time. */
  rooms: number;
  /** In a month, all rooms of a game together. */
  room_hours: number;
}

export const PLAN_LIMITS: Record<OnlinePlan, PlanLimits> = {
  free: { players: 4, rooms: 5, room_hours: 100 },
  paid: { players: 8, rooms: 50, room_hours: 1000 },
};

/** Of the paid plan, in a month. */
export const PLAN_PRICE_USD = 5;

const HOUR_MS = 3_600_000;

const TABLES = [
  `create table online_plans (
    game text primary key references published on delete cascade,
    plan text not null,
    status text not null,
    max_players integer not null
  );
  create table online_hours (
    game text not null references published on delete cascade,
    -- Such as 2026-03.
    month text not null,
    ms integer not null,
    primary key (game, month)
  );
  create table passes (
    id text primary key,
    game text not null references published on delete cascade,
    name text not null,
    perks text not null,
    price_usd real not null,
    kind text not null,
    code text not null,
    active integer not null
  );
  create table pass_owners (
    pass text not null references passes on delete cascade,
    -- The player's key itself is nowhere on disk.
    player text not null,
    primary key (pass, player)
  )`,
];

/** What online play of each game runs on: its plan, the time used, and the extras that players own. */
export function createOnlinePlans(store: Store, now: () => number) {
  store.tables('online-plans', TABLES);
  const month = () => new Date(now()).toISOString().slice(0, 7);

  const planOf = (game: string): GamePlan | null =>
    store.get<GamePlan>(
      'select plan, status, max_players from online_plans where game = ?',
      game,
    ) ?? null;

  const hoursOf = (game: string): number =>
    (store.get<{ ms: number }>(
      'select ms from online_hours where game = ? and month = ?',
      game,
      month(),
    )?.ms ?? 0) / HOUR_MS;

  return {
    planOf,
    hoursOf,

    setPlan(game: string, { plan, status, max_players }: GamePlan): void {
      store.run('insert or replace into online_plans values (:game, :plan, :status, :players)', {
        game,
        plan,
        status,
        players: Math.min(max_players, PLAN_LIMITS[plan].players),
      });
    },

    /** A room of the game was open for so long. The game itself may have been taken down meanwhile. */
    addTime(game: string, ms: number): void {
      store.run(
        `insert into online_hours select id, :month, :ms from published where id = :game
         on conflict do update set ms = ms + :ms`,
        { game, month: month(), ms: Math.round(ms) },
      );
    },

    /** From now on the player with this key owns it. */
    givePass(pass: string, playerKey: string): void {
      store.run('insert or ignore into pass_owners values (?, ?)', pass, hashOf(playerKey));
    },

    /** The codes of what the player with this key owns in a game. */
    passesOf: (game: string, playerKey: string): string[] =>
      store
        .all<{ code: string }>(
          `select code from passes join pass_owners on pass = id where game = ? and player = ?`,
          game,
          hashOf(playerKey),
        )
        .map(({ code }) => code),
  };
}
