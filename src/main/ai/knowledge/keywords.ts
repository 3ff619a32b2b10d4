/**
 * The keywords of a note as one pattern that matches each of them as a whole word. In the list,
 * "(s)" is an ending or blank that may be missing, and "…" lets the word go on.
 */
export function keywords(list: string): RegExp {
  const patterns = list
    .trim()
    .split(/\s*,\s*/)
    .map((word) => word.replace(/\((.+?)\)/g, '(?:$1)?').replace(/…/g, '\\w*'));
  return new RegExp(`\\b(?:${patterns.join('|')})\\b`, 'g');
}

/** Both engines have the same small kits: pets, day and night, talking characters, karts, races. */
export const READY_MADE_KEYS = keywords(`kit(s), pet(s), follow…, companion(s), buddy, day, night,
  daytime, nighttime, sun, moon, cycle, npc(s), quest…, dialog…, talk…, trad…, merchant(s),
  shopkeeper(s), vendor(s), vehicle(s), car(s), kart(s), driv…, race…, racing, lap(s), checkpoint(s),
  leaderboard(s), high( )score(s), best time(s), mission(s)`);
