/** What a download is, told by its first bytes alone. */

function startsWith(bytes: Uint8Array, text: string, at = 0): boolean {
  return latin1(bytes, at, at + text.length) === text;
}

export function latin1(bytes: Uint8Array, from: number, to: number): string {
  return Buffer.from(bytes.subarray(from, to)).toString('latin1');
}

export function isMesh(bytes: Uint8Array): boolean {
  return /^version \d/.test(latin1(bytes, 0, 10));
}

export function isRbxBinary(bytes: Uint8Array): boolean {
  return bytes.length > 14 && startsWith(bytes, '<roblox!\x89\xff\r\n\x1a\n');
}

export function isRbxXml(bytes: Uint8Array): boolean {
  return /^\s*<roblox[\s>]/.test(latin1(bytes, 0, 64));
}

export function sniffImage(bytes: Uint8Array): 'png' | 'jpg' | 'webp' | undefined {
  if (bytes.length > 8 && startsWith(bytes, '\x89PNG')) return 'png';
  if (bytes.length > 3 && startsWith(bytes, '\xff\xd8\xff')) return 'jpg';
  const isWebp = startsWith(bytes, 'RIFF') && startsWith(bytes, 'WEBP', 8);
  return bytes.length > 12 && isWebp ? 'webp' : undefined;
}

export function sniffAudio(bytes: Uint8Array): 'ogg' | 'flac' | 'wav' | 'mp3' | undefined {
  if (startsWith(bytes, 'OggS')) return 'ogg';
  if (startsWith(bytes, 'fLaC')) return 'flac';
  if (startsWith(bytes, 'RIFF') && startsWith(bytes, 'WAVE', 8)) return 'wav';
  const isFrame = bytes[0] === 0xff && (bytes[1] ?? 0) >= 0xe0;
  return startsWith(bytes, 'ID3') || isFrame ? 'mp3' : undefined;
}
