import { ARCADES, type Arcade } from '../../common/games/arcades';
import type { ServerReply } from '../../common/server-reply';
import type { SocialOptions } from '../../common/social-call';
import { createDialog, type Dialog } from '../dialogs';
import { h } from '../elements';
import { onAccountChange } from '../state';

interface ServiceOptions {
  call(path: string, options?: SocialOptions): Promise<ServerReply>;
  open(url: string): unknown;
  copy(text: string): Promise<boolean>;
  onClose?(): void;
  phone?: boolean;
  /** Where a page of the portal lies now; left out, at its own address. */
  locate?(url: string): Promise<string>;
}

interface SocialScreen {
  show(view: string): unknown;
  setVisible(visible: boolean): void;
  accountChanged(): void;
}

/** What this needs of the social module, which its host may not have loaded. */
interface SocialModule {
  mount(element: HTMLElement, options: object): SocialScreen;
}

const PANELS: Record<string, { view: string; title: string }> = {
  music: { view: 'music', title: 'Vellumo Music · Player stays visible' },
  avatar: { view: 'me', title: 'Vellumo character' },
};

let current: ServiceOptions | null = null;
let overlay: { dialog: Dialog; title: HTMLElement; content: HTMLElement } | null = null;
let screen: { element: HTMLElement; social: SocialScreen } | null = null;

/** Shows what a played game has asked for, over the page; the game goes on in its own window. */
function open(id: string, options: ServiceOptions): boolean {
  const arcade = ARCADES.find((each) => each.id === id);
  const panel = Object.hasOwn(PANELS, id) ? PANELS[id] : undefined;
  if (!arcade && !panel) return false;
  current = options;
  overlay ??= makeOverlay();
  screen?.social.setVisible(false);
  const { dialog, title, content } = overlay;
  title.textContent = arcade ? `${arcade.name} · Your Hangout stays open` : panel!.title;
  content.replaceChildren();
  dialog.open();
  if (arcade) {
    content.append(...arcadeFrame(arcade, options));
    return true;
  }
  return showPanel(panel!.view, content);
}

function close(): void {
  if (!overlay?.dialog.isOpen) return;
  // An arcade game ends with its frame.
  overlay.content.replaceChildren();
  screen?.social.setVisible(false);
  overlay.dialog.close();
  current?.onClose?.();
}

function makeOverlay() {
  const title = h('h2', {});
  const content = h('div', { class: 'serviceContent' });
  const back = h('button', { type: 'button', text: '← Return to Hangout' });
  back.onclick = close;
  const dialog = createDialog('playServices', title, [back, content], {
    layer: 'welcome',
    withPlayer: true,
    keys: {
      Escape() {
        // A dialog of the panel in it goes first.
        const inner = content.querySelector<HTMLElement>('.vs-dialoghead > button');
        if (inner) inner.click();
        else close();
      },
    },
  });
  dialog.box.removeAttribute('aria-labelledby');
  dialog.box.ariaLabel = 'Vellumo game services';
  return { dialog, title, content };
}

function arcadeFrame({ name, url }: Arcade, options: ServiceOptions): HTMLElement[] {
  const frame = h('iframe', {
    title: name,
    sandbox: 'allow-scripts allow-same-origin allow-forms allow-popups',
    allow: 'autoplay; fullscreen',
  });
  let address = url;
  const outside = h('button', {
    type: 'button',
    class: 'small outside',
    text: `Open ${name} in browser`,
  });
  outside.onclick = () => void options.open(address);
  const show = (found: string) => {
    address = found;
    frame.src = found;
  };
  if (options.locate) options.locate(url).then(show, () => show(url));
  else show(url);
  return [frame, outside];
}

function showPanel(view: string, content: HTMLElement): boolean {
  const social = (window as { BvlSocial?: SocialModule }).BvlSocial;
  if (!social) {
    content.append(h('p', { class: 'serviceNote', text: 'Update Vellumo to open this panel.' }));
    return false;
  }
  screen ??= mountScreen(social, view);
  content.append(screen.element);
  screen.social.setVisible(true);
  screen.social.show(view);
  return true;
}

/** One for the life of the page: each has a poll of its own. */
function mountScreen(social: SocialModule, startView: string) {
  const element = h('div', { class: 'serviceScreen' });
  const mounted = social.mount(element, {
    layout: 'full',
    startView,
    visible: false,
    // The builder's own panel is always there.
    quiet: true,
    phone: current?.phone,
    // Always through the options of the last opening.
    call: (path: string, options?: SocialOptions) => current!.call(path, options),
    open: (url: string) => current!.open(url),
    copy: (text: string) => current!.copy(text),
    onClose: close,
  });
  // The next player at this computer sees nothing of the last one's.
  onAccountChange(() => mounted.accountChanged());
  return { element, social: mounted };
}

export const BvlPlayServices = { open, close, arcades: ARCADES };
