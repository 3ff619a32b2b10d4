import type { ImageStatus } from '../../common/pictures/making';
import type { VisionStatus } from '../../common/pictures/reading';
import { bvl } from '../bridge';
import { createState } from '../create-state';

/** What the account may do with pictures, and at what price; null until the server has told. */
export const {
  state: may,
  change: changeMay,
  watch: watchMay,
} = createState<{
  read: VisionStatus | null;
  make: ImageStatus | null;
}>({ read: null, make: null });

const NO_ANSWER = { ok: false, allowed: false, signedIn: true };
export const CANNOT_READ = 'Pictures are not available right now.';
export const CANNOT_MAKE = 'Making pictures is not available right now.';

export async function refreshReading(): Promise<VisionStatus> {
  const note = `${CANNOT_READ} Please try again later.`;
  const read = await bvl.visionStatus().catch(() => ({ ...NO_ANSWER, note }));
  changeMay({ read });
  return read;
}

export async function refreshMaking(): Promise<ImageStatus> {
  const note = `${CANNOT_MAKE} Please try again later.`;
  const make = await bvl.imageStatus().catch(() => ({ ...NO_ANSWER, note }));
  changeMay({ make });
  return make;
}

/** Another player may have signed in, and the prices may be others. */
export function refreshPictures(): void {
  changeMay({ read: null });
  void refreshReading();
  void refreshMaking();
}
