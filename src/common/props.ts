/** A ready-made object for a Roblox place, as the page shows it. */
export interface PropInfo {
  id: string;
  label: string;
  cat: string;
  /** One of the program's own pictures, as an SVG element. */
  svg: string;
}

export interface PropReply {
  ok: boolean;
  code?: string;
  text: string;
}
