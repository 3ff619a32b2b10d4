const EXTENSIONS = { png: 'png', jpeg: 'jpg', webp: 'webp' } as const;
const START = /^data:image\/(png|jpeg|webp);base64,/;

export interface PictureData {
  ext: (typeof EXTENSIONS)[keyof typeof EXTENSIONS];
  base64: string;
  /** Once decoded. */
  size: number;
}

/** The picture in a data address; null for everything that is no PNG, JPEG or WebP picture. */
export function pictureData(url: unknown): PictureData | null {
  const [start, type] = START.exec(String(url ?? '')) ?? [];
  if (!start) return null;
  const base64 = String(url).slice(start.length);
  const letters = base64.replace(/=+$/, '');
  if (!letters || /[^A-Za-z0-9+/]/.test(letters)) return null;
  const padding = Math.min(2, base64.length - letters.length);
  return {
    ext: EXTENSIONS[type as keyof typeof EXTENSIONS],
    base64,
    size: Math.floor((base64.length * 3) / 4) - padding,
  };
}
