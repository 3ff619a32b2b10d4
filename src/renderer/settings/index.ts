import type { PublicSettings, SettingsPatch } from '../../common/settings';
import { bvl } from '../bridge';
import { button, byId } from '../elements';
import { change, state } from '../state';
import { saveSettings } from './save-settings';
import type { SettingsSection } from './section';
import {
  closeSettings,
  createSettingsDialog,
  fillSettings,
  showSettings,
  tellInSettings,
} from './settings-dialog';

export { section, tick, tickBox } from './fields';
export { saveSettings } from './save-settings';
export type { SettingsSection } from './section';
export { closeSettings, tellInSettings } from './settings-dialog';

/**
 * The Settings dialog behind the gear, made of what each area brings to it. Settled when it is known who
 * plays.
 */
export function startSettings(...sections: SettingsSection[]): Promise<unknown> {
  createSettingsDialog(sections, save);
  const gear = button('⚙', openSettings, 'icon small');
  Object.assign(gear, { id: 'gear', title: 'Settings', ariaLabel: 'Settings' });
  const bar = byId('accountBar');
  bar.append(gear);
  // Until it is known who plays, nobody is asked to sign in.
  bar.ariaBusy = 'true';
  return refreshSettings()
    .catch(() => {})
    .finally(() => {
      bar.ariaBusy = null;
    });
}

export async function openSettings(): Promise<void> {
  await refreshSettings().catch(() => {});
  showSettings();
}

/** Takes the settings into the page's state and the dialog. */
export async function refreshSettings(): Promise<PublicSettings> {
  const settings = await bvl.getSettings();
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
  fillSettings(settings);
  return settings;
}

async function save(patch: SettingsPatch): Promise<void> {
  const reply = await saveSettings(patch);
  if (!reply.ok) {
    tellInSettings(reply.message);
    return;
  }
  await refreshSettings();
  closeSettings();
}
