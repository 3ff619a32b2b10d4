/** What the application says of a picture that the player has made, in a Godot game and in a Roblox one. */
const NOTES = [
  /\[I made a picture for the game: (?<path>res:\/\/art\/[a-z0-9-]+\.(?:png|jpg|webp))[^—]*— "(?<shows>[\s\S]*?)"\. Use it as [\s\S]*?\)\.\]/,
  /\[I made a picture for the game, saved on this computer at [^—]*— "(?<shows>[\s\S]*?)"\. I want to use it as [\s\S]*? in Studio\.\]/,
];

export interface MadePicture {
  /** Its path in the game; empty for none, and in Roblox, where it has to be uploaded first. */
  path: string;
  /** The player's own words, without the note; a new game is also about what the picture shows. */
  text: string;
}

export function madePicture(wish: string, fresh: boolean): MadePicture {
  const found = NOTES.map((note) => note.exec(wish)).find(Boolean);
  if (!found) return { path: '', text: wish };
  const { path = '', shows = '' } = found.groups ?? {};
  return { path, text: wish.replace(found[0], () => (fresh ? shows : '')).trim() };
}
