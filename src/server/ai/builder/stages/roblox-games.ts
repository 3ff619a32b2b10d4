import games from './roblox-games.json';

/** Settings by recipe, as `get_recipe` takes them. */
type Config = Record<string, Record<string, unknown>>;

interface StagedPart {
  /** What the player reads while it is made, with what it leaves out. */
  say: string;
  /** Recipes to install, a call for each entry. */
  recipes?: Config[];
  /** A program of the builder's own that runs after them. */
  luau?: string;
  /** A wish for one of the games that the builder makes by itself. */
  wish?: string;
}

/** The stages of each game, by what their first lines call it. */
export const ROBLOX_GAMES: Readonly<Record<string, StagedPart[]>> = games as unknown as Record<
  string,
  StagedPart[]
>;
