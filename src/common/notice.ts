/** Something that others have given, and on what terms. The build writes the list. */
export interface Notice {
  name: string;
  use: string;
  /** Its short name, such as `MIT`. */
  licence: string;
  /** The licence as it came; empty where none did. */
  text: string;
}
