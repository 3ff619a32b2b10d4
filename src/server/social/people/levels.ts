/*
 * Works out somebody's level, XP and badges from counts taken afresh at each call; nothing is
 * stored here. `levelOf` gathers the counts, weighs them by XP, climbs the levels as far as the
 * sum reaches, and tests each badge against the same counts.
 */
import type { LevelInfo } from '../../../common/social/profile';
import type { Account } from '../../accounts/accounts';
import type { Social } from '../core';

/** As the page explains them. */
const XP = { games: 50, plays: 1, reactions: 5, posts: 5, comments: 2, cocreated: 25, jams: 30 };

/**
 * Tied to the keys of XP, so a new way to earn points must also be counted in `levelOf` before it
 * compiles.
 */
type Stats = Record<keyof typeof XP, number>;

const BADGES: (LevelInfo['badges'][number] & { isWon(stats: Stats): boolean })[] = [
  badge('maker', '🎮', 'Game maker', 'Publish a game', ({ games }) => games >= 1),
  badge('studio', '🏗️', 'Little studio', 'Publish 5 games', ({ games }) => games >= 5),
  badge('hit', '🔥', 'Hit game', '100 plays by others', ({ plays }) => plays >= 100),
  badge('loved', '💛', 'Loved', '50 reactions from others', ({ reactions }) => reactions >= 50),
  badge('helper', '🤝', 'Team player', 'Help make a game', ({ cocreated }) => cocreated >= 1),
  badge('jam', '🏁', 'Jammer', 'Enter a jam', ({ jams }) => jams >= 1),
];

/** Grows with what somebody made and what others think of it. Nothing is ever taken away for a pause. */
export function levelOf({ published, games, tags, desk }: Social, who: Account): LevelInfo {
  const own = published.ofAccount(who);
  const stats: Stats = {
    games: own.length,
    plays: own.reduce((sum, game) => sum + games.plays(game), 0),
    cocreated: tags.of(who, 'game').length,
    ...desk.feed.counts(who),
    jams: desk.events.jamsEntered(who),
  };
  // With 2 games, 30 plays, 4 reactions and nothing else: 100 + 30 + 20 = 150 XP.
  const xp = Object.entries(XP).reduce(
    (sum, [key, each]) => sum + each * stats[key as keyof Stats],
    0,
  );
  // For 150 XP: level 2 starts at 50 and level 3 at 150, which is just reached, while level 4
  // needs 300. So the level is 3, and `next_xp` is 300.
  let level = 1;
  while (startOf(level + 1) <= xp) level += 1;
  // Comments earn XP but are not among the numbers shown.
  const { comments: _, ...shown } = stats;
  return {
    level,
    xp,
    level_xp: startOf(level),
    next_xp: startOf(level + 1),
    stats: shown,
    badges: BADGES.filter(({ isWon }) => isWon(stats)).map(({ isWon: _, ...each }) => each),
  };
}

/** Each level takes 50 XP more than the one before. */
function startOf(level: number): number {
  // Level 1 starts at 0, so an account without any XP has a level too.
  return 25 * level * (level - 1);
}

function badge(
  key: string,
  icon: string,
  label: string,
  how: string,
  isWon: (s: Stats) => boolean,
) {
  return { key, icon, label, how, isWon };
}
