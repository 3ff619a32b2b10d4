import type { ServerReply } from '../../common/server-reply';
import { h } from '../elements';
import { cleanDialog } from './frame/dialogs';
import { note } from './frame/notes';
import type { MountOptions, Panel, ViewArgument, ViewName } from './panel';
import { panelState } from './state';
import { views } from './views';

/** A host's only handle on its panel. */
export interface SocialController {
  show: Panel['show'];
  render: Panel['render'];
  state: Panel['state'];
  setLayout(layout: NonNullable<MountOptions['layout']>): void;
  setVisible(visible: boolean): void;
  refresh(): Promise<void>;
  poll(): Promise<void>;
  stop(): void;
}

const NO_ANSWER: ServerReply = { ok: false, status: 0, j: {} };

/** Draws a social panel into an element of the host's. */
export function mount(host: HTMLElement, given: MountOptions): SocialController {
  const options = { ...given, layout: given.layout ?? 'dock' };
  const state = panelState(given.startView ?? 'chats', given.visible ?? options.layout !== 'dock');
  const head = h('div', { class: 'vs-head' });
  const body = h('div', { class: 'vs-body', 'aria-live': 'polite' });
  const layer = h('div', { class: 'vs-layer', hidden: true });
  host.classList.add('vs', `vs-${options.layout}`);
  host.replaceChildren(head, body, layer);

  let painting: Promise<void> = Promise.resolve();

  const panel: Panel = {
    options,
    state,
    host,
    head,
    body,
    layer,
    async call(path, sent = {}) {
      try {
        return (await options.call(path, sent)) ?? NO_ANSWER;
      } catch {
        return NO_ANSWER;
      }
    },
    async show(view, argument = null, sub = null) {
      const from = state.view;
      state.view = view;
      views[view]?.keep?.(state, argument, sub, from);
      cleanDialog(panel);
      layer.hidden = true;
      layer.replaceChildren();
      await panel.render();
      panel.schedule();
    },
    render(message) {
      // One paint after the other, or an older screen's late answer lands on a newer one.
      const paint = painting.catch(() => {}).then(() => drawView(panel, message));
      painting = paint;
      return paint;
    },
    shows: (view: ViewName, argument?: ViewArgument) =>
      state.view === view && (argument === undefined || state.with === argument),
    drawHead() {},
    async poll() {},
    schedule() {},
  };

  async function drawView(panel: Panel, message?: string | null): Promise<void> {
    panel.drawHead();
    body.replaceChildren();
    if (message) body.append(note(message, 'vs-err'));
    await views[state.view]?.draw(panel);
    options.onRender?.(state.view);
  }

  return {
    show: panel.show,
    render: panel.render,
    state,
    setLayout(layout) {
      options.layout = layout;
      host.classList.remove('vs-dock', 'vs-page');
      host.classList.add(`vs-${layout}`);
      panel.drawHead();
    },
    setVisible(visible) {
      state.visible = visible;
      if (visible) void panel.render();
    },
    refresh() {
      state.me = null;
      return panel.render();
    },
    poll: panel.poll,
    stop() {
      state.stopped = true;
    },
  };
}
