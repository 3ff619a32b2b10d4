import type { Handlers, Send } from '../common/bridge';
import type { FirstRun } from './app';
import type { AppWindow } from './desktop';

/**
 * The one window, as the services see it: a way to push events and log lines that never fails,
 * whether the window is there or not.
 */
export class Frame {
  private window: AppWindow | null = null;

  readonly send: Send = (channel, ...value) => {
    this.usable()?.send(channel, value[0]);
  };

  readonly log = (line: unknown): void => {
    console.log(String(line));
    this.send('log', String(line));
  };

  opened(window: AppWindow): void {
    this.window = window;
  }

  bringToFront(): void {
    this.usable()?.bringToFront();
  }

  /** After a native dialog, or after a game had the foreground, the page takes no keys until it gets them back. */
  readonly gainedFocus = (): void => {
    const window = this.usable();
    if (!window) return;
    window.flash(false);
    window.focusPage();
    this.send('window-focus');
  };

  /** Gets the taskbar button to flash until the player comes back. */
  readonly flash = (): void => {
    const window = this.usable();
    if (window && !window.focused) window.flash(true);
  };

  /** Never raises the window: Roblox Studio or Godot may be in front of it. */
  refocusPage(): void {
    const window = this.usable();
    if (window?.focused) window.focusPage();
  }

  private usable(): AppWindow | null {
    return this.window?.usable ? this.window : null;
  }
}

export function frameHandlers(
  frame: Frame,
  firstRun: FirstRun,
  app: { installed: boolean; version: string },
) {
  return {
    refocus: () => {
      frame.refocusPage();
      return true as const;
    },
    'first-run': () => ({ show: firstRun.show, installed: app.installed, version: app.version }),
    'first-run-done': () => {
      firstRun.done();
      return true as const;
    },
  } satisfies Partial<Handlers>;
}
