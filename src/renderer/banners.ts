import type { ConfigInfo } from '../common/app-config';
import { type Banner, configBanners } from '../common/flow';
import { bvl } from './bridge';
import { byId, h } from './elements';
import { announce } from './toast';

const place = byId('banners');
const dismissed = new Set<string>();
let shown: ConfigInfo;

/** News of the application itself: updates and the server's messages. */
export function startBanners(): void {
  bvl.onAppConfig(draw);
  bvl.appConfig().then(draw, () => {});
}

function draw(info: ConfigInfo): void {
  shown = info;
  const banners = configBanners(info).filter(
    (banner) => banner.kind === 'required' || !dismissed.has(keyOf(banner)),
  );
  place.replaceChildren(...banners.map(drawBanner));
}

function drawBanner(banner: Banner): HTMLElement {
  const row = h('div', { class: `banner ${banner.kind}` }, h('p', {}, banner.text));
  if (banner.button) {
    const button = h('button', {
      type: 'button',
      class: banner.kind === 'required' ? 'small gold' : 'small',
      text: banner.button,
    });
    button.onclick = () => {
      if (banner.action === 'install') void install();
      else bvl.openUpdate().catch(() => {});
    };
    row.append(button);
  }
  if (banner.kind !== 'required') {
    const hide = h('button', {
      type: 'button',
      class: 'icon small',
      text: '×',
      title: 'Hide',
      'aria-label': 'Hide',
    });
    hide.onclick = () => {
      dismissed.add(keyOf(banner));
      draw(shown);
    };
    row.append(hide);
  }
  return row;
}

/** A restart would end a running Build, so the main process refuses it then. */
async function install(): Promise<void> {
  const restarts = await bvl.installUpdate().catch(() => false);
  if (!restarts) announce('Please wait until the build finishes.', 'st');
}

/** A download stays hidden while its percentage grows. */
function keyOf({ kind, action, text }: Banner): string {
  return `${kind}:${action ?? text.replace(/ \(\d+%\)/, '')}`;
}
