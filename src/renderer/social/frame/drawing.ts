import { isLost, type ServerReply } from '../../../common/server-reply';
import type { SocialOptions } from '../../../common/social-call';
import type { Panel } from '../panel';

/**
 * What a screen was drawn from: the server's answers, by question. Null is one that did not come, and "" one
 * that did not come again.
 */
export type Answers = Map<string, string | null>;

/** The time of an answer makes it no other one. */
export const textOf = ({ status, j }: ServerReply): string =>
  JSON.stringify([status, j], (key, value) => (key === 'now' ? undefined : value));

/** The screen as it still stands there while it is drawn anew. */
export function shownBefore({ host, body }: Panel): Element | null {
  const shown = host.querySelector(':scope > .vs-body');
  return shown === body ? null : shown;
}

/**
 * The panel as one screen gets it to draw in `place`, which may stand on the page only later. Drawn anew, a
 * screen gives way when the server is away: what stands there has more to say. `lost` is its answer then. It
 * is null when the player `hasBegun` something before an answer came.
 */
export function drawingIn(
  panel: Panel,
  place: HTMLElement,
  before: Answers | undefined,
  hasBegun: () => boolean,
) {
  const answers: Answers = new Map();
  let isWhole = false;
  let giveWay: (reply: ServerReply | null) => void = () => {};
  const lost = new Promise<ServerReply | null>((resolve) => {
    giveWay = resolve;
  });

  async function call(path: string, sent?: SocialOptions): Promise<ServerReply> {
    const isPart = !isWhole && !sent?.method;
    const reply: ServerReply = await panel.call(path, sent);
    if (!isPart) return reply;
    if (!isWhole && hasBegun()) {
      giveWay(null);
      return new Promise(() => {});
    }
    if (isLost(reply)) {
      answers.set(path, null);
      if (!isWhole && before && before.get(path) !== null) {
        before.set(path, '');
        giveWay(reply);
        return new Promise(() => {});
      }
    } else if (!isWhole) answers.set(path, textOf(reply));
    return reply;
  }

  const drawn: Panel = Object.create(panel, {
    call: { value: call },
    body: { get: () => (isWhole ? panel.body : place) },
  });
  const whole = () => {
    isWhole = true;
  };
  return { panel: drawn, answers, lost, whole };
}
