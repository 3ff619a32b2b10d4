import type { SaveSettingsReply, SettingsPatch } from '../../common/settings';
import { bvl } from '../bridge';

/** A request that failed outright looks like any other refusal. */
export function saveSettings(patch: SettingsPatch): Promise<SaveSettingsReply> {
  return bvl
    .saveSettings(patch)
    .catch((error: Error) => ({ ok: false as const, message: error.message }));
}
