/** The most that a byte of a block can stand for. */
const MOST_PER_BYTE = 255;

/** Decodes one LZ4 block into exactly `outLen` bytes. */
export function lz4Block(src: Uint8Array, outLen: number): Uint8Array {
  if (outLen > src.length * MOST_PER_BYTE) throw new Error('bad lz4 data');
  const out = new Uint8Array(outLen);
  let from = 0;
  let to = 0;
  const next = () => {
    if (from >= src.length) throw new Error('bad lz4 data');
    return src[from++]!;
  };
  const length = (bits: number) => {
    let sum = bits;
    if (bits === 15) {
      let more: number;
      do {
        more = next();
        sum += more;
      } while (more === 255);
    }
    return sum;
  };
  const expectRoom = (count: number) => {
    if (to + count > outLen) throw new Error(`lz4: got ${to + count} of ${outLen} bytes`);
  };

  while (from < src.length) {
    const token = next();
    const literals = length(token >> 4);
    if (from + literals > src.length) throw new Error('bad lz4 data');
    expectRoom(literals);
    out.set(src.subarray(from, from + literals), to);
    from += literals;
    to += literals;
    if (from === src.length) break;

    const offset = next() | (next() << 8);
    if (offset === 0 || offset > to) throw new Error('bad lz4 data');
    const match = length(token & 15) + 4;
    expectRoom(match);
    // Byte by byte: a match may reach into what it is itself writing.
    for (const end = to + match; to < end; to++) out[to] = out[to - offset]!;
  }
  if (to !== outLen) throw new Error(`lz4: got ${to} of ${outLen} bytes`);
  return out;
}
