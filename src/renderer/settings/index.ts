import type { PublicSettings } from '../../common/settings';
import { refreshWallet } from '../account';
import { bvl } from '../bridge';
import { button, byId } from '../elements';
import { refreshGodot } from '../engine';
import { change, state } from '../state';
import { fillSettings, showSettings } from './settings-dialog';

/** The Settings dialog behind the gear. */
export function startSettings(): void {
  const gear = button('⚙', openSettings, 'icon small');
  Object.assign(gear, { id: 'gear', title: 'Settings', ariaLabel: 'Settings' });
  const bar = byId('accountBar');
  bar.append(gear);
  // Until it is known who plays, nobody is asked to sign in.
  bar.ariaBusy = 'true';
  refreshSettings()
    .catch(() => {})
    .finally(() => {
      bar.ariaBusy = null;
    });
}

export async function openSettings(): Promise<void> {
  await refreshSettings().catch(() => {});
  showSettings();
}

/** Takes the settings into the dialog and the page's state. */
export async function refreshSettings(): Promise<PublicSettings> {
  const settings = await bvl.getSettings();
  fillSettings(settings);
  void refreshGodot();
  const { signedIn, username, hasKey, useOwnKey, ownKeySetting, setupSeen, costRate } = settings;
  const balance = signedIn === state.signedIn ? state.balance : null;
  change({
    signedIn,
    username,
    balance,
    hasKey,
    useOwnKey,
    ownKeySetting,
    setupSeen,
    costRate,
  });
  if (signedIn) void refreshWallet();
  return settings;
}
