/** What the application says of a picture that the player has made, in a Godot game and in a Roblox one. */
const NOTES = [
  /\[I made a picture for the game: (?<path>res:\/\/art\/[a-z0-9-]+\.(?:png|jpg|webp))[^—]*— "(?<shows>[\s\S]*?)"\. Use it as [\s\S]*?\)\.\]/,
  /\[I made a picture for the game, saved on this computer at [^—]*— "(?<shows>[\s\S]*?)"\. I want to use it as [\s\S]*? in Studio\.\]/,
];

export interface MadePicture {
  /** Its path in the game; empty for none, and in Roblox, where it has to be uploaded first. */
  path: string;
  /** The player's own words, without the note; in a new game "this" is what the picture shows. */
  text: string;
}

/** Of these words alone, "put it on the title screen" says no more than that the picture is to come in: it does. */
const TO_COME_IN =
  /^(?:\W|\b(?:and|can|could|you|please|pls|put|use|show|add|make|set|take|i|we|want|have|made|drew|painted|here|is|this|that|it|the|my|our|an?|as|to|be|picture|pic|image|drawing|painting|photo|logo|icon|sign|cover|title|game|in|into|at|on|up|for|of|with|like|about|when|starts?|beginning|front|top|first|screen|menu|page)\b)*$/i;

/** Whether it says so of a picture for a Roblox game. */
export const isNotUploaded = (wish: string) => wish.includes('It is not uploaded to Roblox yet');

export function madePicture(wish: string, fresh: boolean): MadePicture {
  const found = NOTES.map((note) => note.exec(wish)).find(Boolean);
  if (!found) return { path: '', text: wish };
  const { path = '', shows = '' } = found.groups ?? {};
  const clauses = wish.replace(found[0], () => '\n').split(/(?<=[.,!?\n])|(?=\sand\s)/);
  const text = clauses.filter((clause) => !TO_COME_IN.test(clause)).join('');
  const isAbout = fresh && (!text || /\b(?:this|it|him|her|them)\b/i.test(text));
  return { path, text: `${text}\n${isAbout ? shows : ''}`.trim() };
}
