import { join } from 'node:path';
import { createUpdater, RemoteConfig, type Settings, type Updater } from './app';
import type { Desktop } from './desktop';
import type { Frame } from './frame';

interface ConfigOptions {
  desktop: Desktop;
  frame: Frame;
  settings: Settings;
  serverUrl: string;
  version: string;
}

/** The server's configuration and the updates of this copy, which the page shows together. */
export function makeConfig({ desktop, frame, settings, serverUrl, version }: ConfigOptions) {
  const { log, send } = frame;
  let updater: Updater | null = null;
  const remote = new RemoteConfig({
    url: `${serverUrl}/config`,
    cacheFile: join(desktop.folders.userData, 'app-config.json'),
    version,
    settings,
    autoUpdate: () => updater?.state() ?? null,
    log,
    onChange: (info) => send('app-config', info),
  });
  return {
    remote,
    updater: () => updater,
    /** Waits for nothing: the last run's copy serves until the server has answered. */
    start() {
      remote.loadCache();
      void remote.refresh();
      updater = createUpdater({ desktop, version, log, onState: () => remote.changed() });
    },
  };
}
