import { type Measured, measure } from './measure';

/** What the application writes for the AI; empty fields are left out there. */
export interface Description {
  genre: string;
  camera: string;
  setting: string;
  style_notes: string;
  screen_text: string;
  problem: string;
  objects: string[];
  colors: string[];
  ui: string[];
  mechanics: string[];
}

export const NOTHING: Description = {
  genre: '',
  camera: '',
  setting: '',
  style_notes: '',
  screen_text: '',
  problem: '',
  objects: [],
  colors: [],
  ui: [],
  mechanics: [],
};

/** Says what can be measured, and that nobody has looked. Null when the picture cannot be decoded. */
export async function describeBySize(image: string, frames: number): Promise<Description | null> {
  const measured = await measure(image, frames).catch(() => null);
  if (!measured) return null;
  return {
    ...NOTHING,
    setting: settingOf(measured, frames > 1),
    colors: measured.colors,
    style_notes:
      'Only the colors, the brightness and the shape were measured. What the picture shows is not known: go by the words of the player.',
  };
}

function settingOf({ width, height, top, bottom, brightness }: Measured, isVideo: boolean): string {
  const light = brightness > 0.62 ? 'bright' : brightness < 0.35 ? 'dark' : 'medium bright';
  const ratio = width / height;
  const shape = ratio > 1.2 ? 'wide' : ratio < 0.83 ? 'tall' : 'square';
  const what = isVideo ? `a ${light} video` : `a ${light}, ${shape} picture`;
  const colors = top === bottom ? `mostly ${top}` : `${top} at the top, ${bottom} at the bottom`;
  return `${what}, ${colors}`;
}
