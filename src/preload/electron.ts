// The page's half of the Electron host, run in a world of its own before the page's scripts.
import { contextBridge, ipcRenderer } from 'electron';
import { makeBridge } from './make-bridge';

contextBridge.exposeInMainWorld(
  'bvl',
  makeBridge({
    request: (channel, args) =>
      ipcRenderer.invoke(channel, ...args).catch((error: Error) => {
        // Electron puts words of its own before those that are meant for the player.
        throw new Error(
          error.message.replace(/^Error invoking remote method '.*?': (?:Error: )?/, ''),
        );
      }),
    message: (channel) => ipcRenderer.send(channel),
    listen(channel, callback) {
      ipcRenderer.on(channel, (_event, value) => callback(value));
    },
  }),
);
