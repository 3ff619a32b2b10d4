// The desktop shell with an empty page and one handler: what any application on this host costs.
import type { Handlers } from '../../src/common/bridge';
import { openDesktop } from '../../src/main/desktop';

const desktop = await openDesktop();
void run();

async function run() {
  if (!(await desktop.lock(() => {}))) process.exit(1);
  desktop.serve({ refocus: () => true } as Partial<Handlers> as Handlers, {
    'flash-frame': () => {},
  });
  desktop.guardPage({ allowed: () => true, headers: () => ({}), permitted: () => false });
  desktop.onShutDown(async () => {});
  desktop.whenReady(async () => {
    await desktop.openWindow({
      width: 980,
      height: 720,
      title: 'Empty',
      backgroundColor: '#0d1017',
      icon: '',
      page: process.env.EMPTY_PAGE!,
      onFocus: () => {},
      onNewWindow: () => {},
    });
  });
}
