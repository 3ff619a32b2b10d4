import { join } from 'node:path';

/** The library of 3D models, where `npm test` puts it if it can be had. */
export const furnitureFile = join(
  import.meta.dirname,
  '../../.cache/furniture/BlendSwap-CC-0.sh3f',
);
