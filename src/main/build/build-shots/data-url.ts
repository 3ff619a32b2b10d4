import { readFile, stat } from 'node:fs/promises';
import type { ToolResult } from '../../engines';

const FILE_MAX = 4 * 1024 * 1024;
const BASE64_MIN = 100;
const MIME_TYPES = ['image/png', 'image/jpeg', 'image/webp'];

export interface Picture {
  /** Base64. */
  data: string;
  mimeType: string;
}

export function dataUrl({ data, mimeType }: Picture): string {
  return `data:${MIME_TYPES.includes(mimeType) ? mimeType : 'image/png'};base64,${data}`;
}

/** A PNG file as it is; null when it is too big for the page, or cannot be read. */
export async function imageDataUrl(file: string): Promise<string | null> {
  try {
    if ((await stat(file)).size >= FILE_MAX) return null;
    return dataUrl({ data: await readFile(file, 'base64'), mimeType: 'image/png' });
  } catch {
    return null;
  }
}

/** The picture in a tool's answer; tools hand it over as an image, as a resource or in a text. */
export function imageFromResult(result: ToolResult): Picture | null {
  for (const item of result.content ?? []) {
    const picture = pictureIn(item);
    if (picture) return picture;
  }
  return null;
}

function pictureIn(item: { type: string; [key: string]: unknown }): Picture | null {
  if (item.type === 'image') {
    const { data, mimeType } = item;
    const isPicture = typeof data === 'string' && data.length > BASE64_MIN;
    return isPicture ? { data, mimeType: String(mimeType ?? 'image/png') } : null;
  }
  if (item.type === 'resource') {
    const { blob, mimeType } = (item.resource ?? {}) as Record<string, unknown>;
    const isPicture = typeof blob === 'string' && String(mimeType).startsWith('image/');
    return isPicture ? { data: blob, mimeType: String(mimeType) } : null;
  }
  const [, mimeType, data] =
    /data:(image\/(?:png|jpeg|webp));base64,([A-Za-z0-9+/=]{100,})/.exec(String(item.text)) ?? [];
  return mimeType && data ? { data, mimeType } : null;
}
