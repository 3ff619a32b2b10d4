const LONGEST = 48;

/** A name as part of a folder's name. */
export function slug(text: string): string {
  const plain = (text || 'game')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');
  return plain.slice(0, LONGEST) || 'game';
}
