// The page's half of the Chromium host, run before every document's own scripts.

import type { Answer } from '../main/desktop/answer';
import {
  type HostMessage,
  type PageMessage,
  TO_HOST,
  TO_PAGE,
} from '../main/desktop/chromium/page-messages';
import { type Link, makeBridge } from './make-bridge';
import { watchFocus } from './watch-focus';

// A frame inside the page gets no bridge, nor does the empty page that the window starts with.
if (window === window.top && location.protocol === 'file:') install();

function install(): void {
  const scope = window as unknown as Record<string, unknown>;
  const post = scope[TO_HOST] as (text: string) => void;
  delete scope[TO_HOST];
  const send = (message: PageMessage) => post(JSON.stringify(message));

  const answers = new Map<number, (answer: Answer) => void>();
  const listeners = new Map<string, ((value: unknown) => void)[]>();
  // Later than every number of the page before a reload, whose answers may still come.
  let requests = Date.now();

  const link: Link = {
    request(channel, args) {
      // JSON would silently drop a function or a page element; a copy fails on it.
      const copy = structuredClone(args);
      const request = ++requests;
      send({ request, channel, args: { ...copy, length: copy.length } });
      return new Promise((resolve) => answers.set(request, resolve));
    },
    message: (channel) => send({ message: channel }),
    listen(channel, callback) {
      listeners.set(channel, [...(listeners.get(channel) ?? []), callback]);
    },
  };

  const receive = (text: string) => {
    const message: HostMessage = JSON.parse(text);
    if ('answer' in message) {
      answers.get(message.answer)?.(message.reply);
      answers.delete(message.answer);
      return;
    }
    for (const listener of listeners.get(message.event) ?? []) {
      try {
        listener(message.value);
      } catch (error) {
        reportError(error);
      }
    }
  };

  Object.defineProperty(window, TO_PAGE, { value: receive });
  Object.defineProperty(window, 'bvl', {
    value: Object.freeze(makeBridge(link)),
    enumerable: true,
  });
  watchFocus((focused) => send({ focused }));
}
