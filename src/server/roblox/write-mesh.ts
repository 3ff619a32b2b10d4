/** A vertex: its position, its normal and its place on the texture. */
type Vertex = [position: number[], normal: number[], texture: number[]];

/** Writes a mesh file of version 2.00 as Roblox hands it out. */
export function writeMesh(vertices: Vertex[], faces: number[][]): Buffer {
  const header = Buffer.alloc(12);
  header.writeUInt16LE(12, 0);
  header[2] = 36;
  header[3] = 12;
  header.writeUInt32LE(vertices.length, 4);
  header.writeUInt32LE(faces.length, 8);
  const records = vertices.map(([position, normal, texture]) =>
    // The last four bytes are the tangent, which nobody needs.
    Float32Array.of(...position, ...normal, ...texture, 0),
  );
  return Buffer.concat([
    Buffer.from('version 2.00\n'),
    header,
    ...records.map((record) => Buffer.from(record.buffer)),
    Buffer.from(Uint32Array.from(faces.flat()).buffer),
  ]);
}
