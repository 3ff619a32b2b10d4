/** Compresses one LZ4 block: simple and not the smallest, as a test needs it. */
export function packLz4(body: Buffer): Buffer {
  const out: Buffer[] = [];
  const seen = new Int32Array(1 << 16).fill(-1);
  let from = 0;
  const write = (to: number, match: number, offset: number) => {
    const literals = to - from;
    const token = (Math.min(literals, 15) << 4) | Math.min(Math.max(match - 4, 0), 15);
    out.push(Buffer.of(token), more(literals), body.subarray(from, to));
    if (match) out.push(Buffer.of(offset & 255, offset >> 8), more(match - 4));
    from = to + match;
  };
  // A block ends with literals.
  for (let at = 0; at < body.length - 12; ) {
    const four = body.readUInt32LE(at);
    const slot = Math.imul(four, 2654435761) >>> 16;
    const before = seen[slot]!;
    seen[slot] = at;
    if (before < 0 || at - before > 0xffff || body.readUInt32LE(before) !== four) {
      at++;
      continue;
    }
    let length = 4;
    while (at + length < body.length - 5 && body[before + length] === body[at + length]) length++;
    write(at, length, at - before);
    at = from;
  }
  write(body.length, 0, 0);
  return Buffer.concat(out);
}

function more(length: number): Buffer {
  if (length < 15) return Buffer.alloc(0);
  const full = Math.floor((length - 15) / 255);
  return Buffer.concat([Buffer.alloc(full, 255), Buffer.of((length - 15) % 255)]);
}
