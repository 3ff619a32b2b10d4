import { isRecord } from './record';

/** What the built-in 3D player can be coloured in, each part from a palette of eight. */
export const LOOK_PARTS = ['skin', 'shirt', 'pants', 'hair'] as const;
export type LookPart = (typeof LOOK_PARTS)[number];

/** An index into each part's palette. */
export type CharacterLook = Record<LookPart, number>;

export const LOOK_COLORS: Readonly<Record<LookPart, readonly string[]>> = {
  skin: palette('#f5d5b5 #eeb681 #d7955e #b87549 #8c5235 #5c3626 #ffd56b #b9dbec'),
  shirt: palette('#067e9e #5d64d9 #d85e77 #eaae39 #489467 #e6eaf0 #343d50 #9a5eb5'),
  pants: palette('#18283d #374e69 #5a6b50 #665050 #44375f #b1bbc8 #242629 #96794b'),
  hair: palette('#25160f #5b3525 #996b3d #dfbc66 #d6dbe6 #7352ac #c2654b #243d57'),
};

/** A look from outside; what is no index of a palette becomes the first colour. */
export function normalizeLook(look: unknown): CharacterLook {
  const given: Record<string, unknown> = isRecord(look) ? look : {};
  const index = (part: LookPart) => {
    const value = given[part];
    return Number.isInteger(value) && LOOK_COLORS[part][value as number] ? (value as number) : 0;
  };
  return { skin: index('skin'), shirt: index('shirt'), pants: index('pants'), hair: index('hair') };
}

/** Colours the player of a project. Without a look, or a player, it is the same project. */
export function colourPlayer<Files extends Readonly<Record<string, string>>>(
  files: Files,
  look: unknown,
): Files {
  let scene = files['player.tscn'];
  if (!look || typeof scene !== 'string') return files;
  const normal = normalizeLook(look);
  for (const part of LOOK_PARTS) {
    const color = LOOK_COLORS[part][normal[part]]!;
    const [r, g, b] = [1, 3, 5].map((at) =>
      (Number.parseInt(color.slice(at, at + 2), 16) / 255).toFixed(6),
    );
    // Only as far as the next part of the scene: a material may have no colour of its own.
    const line = new RegExp(
      `(^\\[sub_resource [^\\]\\n]*id="Material_${part}"\\]\\r?\\n(?:(?!\\[).*\\n)*?)albedo_color = .*`,
      'm',
    );
    scene = scene.replace(line, `$1albedo_color = Color(${r}, ${g}, ${b}, 1)`);
  }
  return { ...files, 'player.tscn': scene };
}

function palette(colors: string): string[] {
  return colors.split(' ');
}
