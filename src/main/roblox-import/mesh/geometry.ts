/** A mesh in studs. */
export interface MeshGeometry {
  /** Three numbers for each vertex. */
  P: Float32Array;
  /** Two numbers for each vertex. */
  UV?: Float32Array;
  /** Three vertices for each triangle. */
  F: Uint32Array;
}
