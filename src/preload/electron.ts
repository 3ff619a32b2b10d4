// The page's half of the Electron host, run in a world of its own before the page's scripts.
import { contextBridge, ipcRenderer } from 'electron';
import { makeBridge } from './make-bridge';

contextBridge.exposeInMainWorld(
  'bvl',
  makeBridge({
    request: (channel, args) => ipcRenderer.invoke(channel, ...args),
    message: (channel) => ipcRenderer.send(channel),
    listen(channel, callback) {
      ipcRenderer.on(channel, (_event, value) => callback(value));
    },
  }),
);
