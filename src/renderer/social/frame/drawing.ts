import { isLost, type ServerReply } from '../../../common/server-reply';
import type { SocialOptions } from '../../../common/social-call';
import type { Panel } from '../panel';

/** What a screen was drawn from, by question. */
export type Answers = Map<string, Answer>;

interface Answer {
  /** What the server said last; null when it did not answer, undefined when nobody asks it again. */
  text: string | null | undefined;
  /** What stands on the screen of it. */
  shown?: ServerReply;
}

/** The time of an answer makes it no other one. */
export const textOf = ({ status, j }: ServerReply): string =>
  JSON.stringify([status, j], (key, value) => (key === 'now' ? undefined : value));

/** Something that happens once, and can be waited for. */
export function moment() {
  let happens = () => {};
  const promise = new Promise<void>((resolve) => {
    happens = resolve;
  });
  return { promise, happens };
}

/** The screen as it still stands there while it is drawn anew. */
export function shownBefore({ host, body }: Panel): Element | null {
  const shown = host.querySelector(':scope > .vs-body');
  return shown === body ? null : shown;
}

/**
 * The panel as one screen gets it to draw in `place`, which may stand on the page only later. For a drawing that
 * is given up its screen does not show any more, and it touches nothing that does.
 *
 * What the server does not answer is drawn as it was before. A new question has no answer before: a screen that
 * waits for it gives way to the one that stands there, and one that does not is drawn without. It gives way to
 * the player, too, who `hasBegun` something.
 */
export function drawingIn(
  panel: Panel,
  place: HTMLElement,
  before: Answers | undefined,
  hasBegun: () => boolean,
) {
  const answers: Answers = new Map();
  /** Undefined while it is drawn, false once it was given up. */
  let isWhole: boolean | undefined;
  const ended = moment();
  const end = (whole: boolean) => {
    isWhole ??= whole;
    ended.happens();
  };
  /** Questions on their way. */
  const open = new Set<Promise<ServerReply>>();
  /** Something new was asked for in vain. */
  let isShort = false;
  let lost: ServerReply | undefined;

  async function call(path: string, sent?: SocialOptions): Promise<ServerReply> {
    if (isWhole !== undefined || sent?.method) return panel.call(path, sent);
    const answer: Promise<ServerReply> = panel.call(path, sent);
    open.add(answer);
    const reply = await answer;
    open.delete(answer);
    // After the drawing has gone on, if this was what it waited for.
    setTimeout(() => isShort && open.size === 0 && end(false));
    if (isWhole === undefined && hasBegun()) end(false);
    if (!isLost(reply)) {
      // The screen has not waited for a late one, and is not drawn anew for it.
      answers.set(path, { text: isWhole ? undefined : textOf(reply), shown: reply });
      return reply;
    }
    lost = reply;
    const shown = before ? before.get(path)?.shown : reply;
    answers.set(path, { text: null, shown });
    if (shown) return shown;
    before?.set(path, { text: null });
    isShort = true;
    await ended.promise;
    return reply;
  }

  const drawn: Panel = Object.create(panel, {
    call: { value: call },
    body: { get: () => (isWhole ? panel.body : place) },
    shows: {
      value: (...screen: Parameters<Panel['shows']>) => isWhole !== false && panel.shows(...screen),
    },
  });
  return {
    panel: drawn,
    answers,
    lost: () => lost,
    rest: () => Promise.all(open),
    /** Waits for the screen, unless the player has `left` it. Answers whether it is whole. */
    async finish(screen: Promise<void>, left: Promise<void>): Promise<boolean> {
      const whole = screen.then(() => end(true));
      await Promise.race([whole, ended.promise, left]).finally(() => end(false));
      return isWhole === true;
    },
  };
}
