import type { PublicSettings } from '../../common/settings';
import { bvl } from '../bridge';
import { change, state } from '../state';

/** The Settings dialog behind the gear. */
export function startSettings(): void {
  refreshSettings().catch(() => {});
}

/** Takes the settings into the page's state. */
export async function refreshSettings(): Promise<PublicSettings> {
  const settings = await bvl.getSettings();
  const { signedIn, username, hasKey, useOwnKey, ownKeySetting } = settings;
  const balance = signedIn === state.signedIn ? state.balance : null;
  change({ signedIn, username, balance, hasKey, useOwnKey, ownKeySetting });
  return settings;
}
