/** Reads the bytes of a Roblox file from front to back. Reading past its end fails. */
export class R {
  #at = 0;
  readonly #view: DataView;

  constructor(private readonly body: Uint8Array) {
    this.#view = new DataView(body.buffer, body.byteOffset, body.byteLength);
  }

  get left(): number {
    return this.body.length - this.#at;
  }

  u8 = () => this.#view.getUint8(this.#skip(1));
  u16 = () => this.#view.getUint16(this.#skip(2), true);
  u32 = () => this.#view.getUint32(this.#skip(4), true);
  i32 = () => this.#view.getInt32(this.#skip(4), true);
  f32 = () => this.#view.getFloat32(this.#skip(4), true);
  f64 = () => this.#view.getFloat64(this.#skip(8), true);

  bytes(count: number): Uint8Array {
    const from = this.#skip(count);
    return this.body.subarray(from, from + count);
  }

  str(): string {
    return utf8(this.bytes(this.u32()));
  }

  /**
   * The words of an interleaved array, one after another and most significant byte first: the file
   * holds the first bytes of all words, then all second bytes, and so on.
   */
  inter(count: number, width: number): Uint8Array {
    const planes = this.bytes(count * width);
    const words = new Uint8Array(planes.length);
    for (let byte = 0; byte < width; byte++) {
      const plane = byte * count;
      for (let k = 0; k < count; k++) words[k * width + byte] = planes[plane + k]!;
    }
    return words;
  }

  u32s(count: number): Uint32Array {
    const b = this.bytes(count * 4);
    const words = new Uint32Array(count);
    const [second, third, fourth] = [count, count * 2, count * 3];
    for (let k = 0; k < count; k++) {
      words[k] = (b[k]! << 24) | (b[second + k]! << 16) | (b[third + k]! << 8) | b[fourth + k]!;
    }
    return words;
  }

  i32s(count: number): Int32Array {
    const words = this.u32s(count).map((word) => (word >>> 1) ^ -(word & 1));
    return new Int32Array(words.buffer);
  }

  /** Referents are stored as the difference to the one before; their sum may leave 32 bits. */
  refs(count: number): number[] {
    let sum = 0;
    return Array.from(this.i32s(count), (step) => {
      sum += step;
      return sum;
    });
  }

  /** Floats whose sign was moved to the lowest bit. */
  rf32s(count: number): Float32Array {
    const words = this.u32s(count).map((word) => (word >>> 1) | (word << 31));
    return new Float32Array(words.buffer);
  }

  i64s(count: number): number[] {
    const words = this.inter(count, 8);
    const view = new DataView(words.buffer);
    return Array.from({ length: count }, (_, k) => {
      const word = view.getBigUint64(k * 8);
      return Number((word >> 1n) ^ -(word & 1n));
    });
  }

  #skip(count: number): number {
    const from = this.#at;
    if (count > this.left) throw new RangeError('the file ends in the middle of a value');
    this.#at += count;
    return from;
  }
}

/** Text with a replacement sign for what is no UTF-8. */
export function utf8(bytes: Uint8Array): string {
  return Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength).toString('utf8');
}
