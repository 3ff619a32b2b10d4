import { h, note } from '../elements';
import { refreshPictures } from '../pictures';
import { type SettingsSection, section, tick, tickBox } from '../settings';

/** How far a Build may go, and what is done around it. */
export function buildSettings(): SettingsSection {
  const maxSteps = h('input', { type: 'number', id: 'maxSteps', min: '1', max: '50' });
  maxSteps.placeholder = '15';
  const autoCheck = tickBox();
  const buildShots = tickBox();
  const phoneRemote = tickBox();
  const aboutPhone = note('');
  return {
    element: section(
      'Builds',
      h('label', { class: 'number' }, 'Max steps per Build (1-50)', maxSteps),
      tick(
        autoCheck,
        'Auto-check after each Build: look for mistakes and fix them once (uses a little AI only when it finds one)',
      ),
      tick(
        buildShots,
        'Before/after pictures of each Build (Godot opens your game for a moment; Roblox needs a Studio that offers screen pictures)',
      ),
      tick(
        phoneRemote,
        '📱 Let my phone send Roblox Builds to this computer (they run here while this app is open and Roblox Studio is connected)',
      ),
      aboutPhone,
    ),
    fill(settings) {
      maxSteps.value = String(settings.maxSteps);
      autoCheck.checked = settings.autoCheck;
      buildShots.checked = settings.buildShots;
      phoneRemote.checked = settings.phoneRemote;
      phoneRemote.disabled = !settings.signedIn;
      aboutPhone.textContent = settings.signedIn
        ? 'Sign in on the phone app with the same account. Builds from the phone use your Build Credits, like Builds typed here.'
        : 'Sign in first to use this.';
      refreshPictures();
    },
    take: () => ({
      maxSteps: maxSteps.value,
      autoCheck: autoCheck.checked,
      buildShots: buildShots.checked,
      phoneRemote: phoneRemote.checked,
    }),
  };
}
