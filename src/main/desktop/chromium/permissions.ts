import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { PageGuard } from '../desktop';

/** The web platform's names, and those of the browser's settings that belong to each. */
const SETTINGS: Record<string, string[]> = {
  media: ['media_stream_camera', 'media_stream_mic'],
  geolocation: ['geolocation'],
  notifications: ['notifications'],
  midiSysex: ['midi_sysex'],
  'clipboard-read': ['clipboard'],
  'idle-detection': ['idle_detection'],
  'local-fonts': ['local_fonts'],
  'window-management': ['window_placement'],
};
const ALLOW = 1;
const BLOCK = 2;
const FILES = 'file:///*,*';

interface Preferences {
  profile?: { content_settings?: { exceptions?: Record<string, unknown> } };
}

/**
 * Settles the window's own permissions before its browser starts. They go into the profile's settings,
 * because there a frame still gets nothing that its `allow` list does not name; the protocol's own
 * grants would reach every frame, since a page opened as a file has no origin to bind them to.
 */
export function settlePermissions(profile: string, guard: PageGuard | null, url: string): void {
  const folder = join(profile, 'Default');
  const file = join(folder, 'Preferences');
  const preferences = readPreferences(file);
  const exceptions = { ...preferences.profile?.content_settings?.exceptions };
  for (const [permission, names] of Object.entries(SETTINGS)) {
    const setting = guard?.permitted({ permission, url, ownPage: true }) ? ALLOW : BLOCK;
    for (const name of names) exceptions[name] = { [FILES]: { setting } };
  }
  preferences.profile = {
    ...preferences.profile,
    content_settings: { ...preferences.profile?.content_settings, exceptions },
  };
  mkdirSync(folder, { recursive: true });
  writeFileSync(file, JSON.stringify(preferences));
}

function readPreferences(file: string): Preferences {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return {};
  }
}
