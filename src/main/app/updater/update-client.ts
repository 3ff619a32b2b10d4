import { type IncomingMessage, request as plainRequest, type RequestOptions } from 'node:http';
import { request as secureRequest } from 'node:https';
import type { AppUpdater, Logger } from 'electron-updater';
import type { InstallOptions } from 'electron-updater/out/BaseUpdater.js';

/** What is used of the update client. It checks each installer against the feed's SHA-512 by itself. */
export type UpdateClient = Pick<
  AppUpdater,
  | 'autoDownload'
  | 'autoInstallOnAppQuit'
  | 'allowDowngrade'
  | 'allowPrerelease'
  | 'disableDifferentialDownload'
  | 'disableWebInstaller'
  | 'setFeedURL'
  | 'checkForUpdates'
  | 'quitAndInstall'
  | 'on'
> & { logger: Logger | null };

export type LoadClient = () => Promise<UpdateClient>;

/** The client of the installed Windows application. */
export const installedClient: LoadClient = async () => {
  const { NsisUpdater } = await import('electron-updater');
  return new NsisUpdater();
};

interface TestedApplication {
  version: string;
  /** Where the installer lands. */
  folder: string;
  quit(): void;
}

/**
 * The same client in a copy that is not installed, on any system and without Electron, to try an
 * update out against a feed of one's own. Only the installation itself needs Windows.
 */
export function testClient({ version, folder, quit }: TestedApplication): LoadClient {
  return async () => {
    const { NsisUpdater } = await import('electron-updater');
    const { ElectronHttpExecutor } = await import('electron-updater/out/electronHttpExecutor.js');

    class NodeHttp extends ElectronHttpExecutor {
      override createRequest(
        options: RequestOptions,
        callback: (response: IncomingMessage) => void,
      ) {
        const send = options.protocol === 'http:' ? plainRequest : secureRequest;
        return send(options, callback) as never;
      }
    }

    class TestUpdater extends NsisUpdater {
      override quitAndInstall(silent?: boolean, runAfter?: boolean) {
        if (this.install(silent, runAfter)) this.app.quit();
      }

      protected override doInstall(options: InstallOptions) {
        return process.platform === 'win32' ? super.doInstall(options) : true;
      }
    }

    const client = new TestUpdater(null, {
      version,
      name: 'brimvale',
      isPackaged: true,
      appUpdateConfigPath: '',
      userDataPath: folder,
      baseCachePath: folder,
      whenReady: async () => {},
      relaunch() {},
      quit,
      onQuit: (install) => void process.once('exit', install),
    });
    // The client's own tests set these too.
    return Object.assign(client, {
      httpExecutor: new NodeHttp(),
      _testOnlyOptions: { platform: 'win32' },
      configOnDisk: { value: Promise.resolve({ updaterCacheDirName: 'installer' }) },
    });
  };
}
