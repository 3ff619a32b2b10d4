import type { PublicSettings, SettingsPatch } from '../../common/settings';

/** What one area of the page brings to the Settings dialog. */
export interface SettingsSection {
  element: HTMLElement;
  /** The dialog opens: what was said before is forgotten. */
  opened?(): void;
  /** Shows the stored settings, each time they were asked for. */
  fill?(settings: PublicSettings): void;
  /** What Save is to store. */
  take?(): SettingsPatch;
}
