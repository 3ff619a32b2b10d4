import type { Handlers } from '../../common/bridge';
import { isSecure, type RemoteConfig } from './app-config';
import type { Updater } from './updater';

interface AppConfigServices {
  remote: RemoteConfig;
  updater(): Updater | null;
  isBuilding(): boolean;
  openLink(url: string): Promise<void>;
}

export function appConfigHandlers({ remote, updater, isBuilding, openLink }: AppConfigServices) {
  return {
    'app-config': () => remote.info(),

    'open-update': async () => {
      if (!isSecure(remote.updateUrl)) return false;
      await openLink(remote.updateUrl);
      return true;
    },

    // A restart would end a Build that the player has paid for.
    'install-update': () => !isBuilding() && (updater()?.install() ?? false),
  } satisfies Partial<Handlers>;
}
