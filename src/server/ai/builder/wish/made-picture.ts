/** What the application says of a picture that the player has made and put into a Godot game. */
const NOTE =
  /\[I made a picture for the game: (res:\/\/art\/[a-z0-9-]+\.(?:png|jpg|webp))[^—]*— "([\s\S]*?)"\. Use it as [\s\S]*?\)\.\]/;

export interface MadePicture {
  /** Its path in the game; empty for none. */
  path: string;
  /** The player's own words, without the note; a new game is also about what the picture shows. */
  text: string;
}

export function madePicture(wish: string, fresh: boolean): MadePicture {
  const [note, path = '', shows = ''] = NOTE.exec(wish) ?? [];
  return { path, text: note ? wish.replace(note, fresh ? shows : '').trim() : wish };
}
