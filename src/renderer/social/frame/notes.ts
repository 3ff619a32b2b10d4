import type { ReplyOf } from '../../../common/server-reply';
import { h } from '../../elements';
import type { Panel } from '../panel';

/** The text for a player of an answer that was none. */
export function errText(reply: ReplyOf): string {
  if (!reply.ok && reply.j?.error) return reply.j.error;
  if (reply.status === 401) return 'Sign in to see your friends.';
  return 'Could not reach Vellumo. Check the internet and try again.';
}

/** A line in the place of a screen's content; errors are of the class "vs-err", good news "vs-ok". */
export function note(text: string, kind = ''): HTMLElement {
  return h('p', { class: `vs-note ${kind}`.trim(), text });
}

/** Why a child finds nowhere to write. */
export function messagesOff(): HTMLElement {
  return note('👪 Messages are off for your account. Ask a parent to turn them on.');
}

/** Long enough to read it. */
const FLASH_MS = 1500;
const LETTER_MS = 60;

/** A passing line at the top of the panel, also for who has scrolled down. */
export function flash({ body }: Panel, text = '', kind = 'vs-ok'): void {
  body.querySelector(':scope > .vs-flash')?.remove();
  const line = note(text, `vs-flash ${kind}`);
  body.prepend(line);
  setTimeout(() => line.remove(), FLASH_MS + text.length * LETTER_MS);
}
