import type { RemixOffReply } from '../../common/games/my-games';
import { bvl } from '../bridge';
import { h } from '../elements';

/** Lets friends build on a game, or no longer. `done` gets the answer; null when there was none. */
export function switchButton(
  id: string,
  off: boolean,
  done: (reply: RemixOffReply | null, off: boolean) => void,
): HTMLButtonElement {
  const made = h('button', { type: 'button', class: 'small bvl-rmxsw', 'data-act': 'remixSwitch' });
  const draw = () => {
    made.textContent = off ? '🔁 Remix: Off' : '🔁 Remix: On';
    made.ariaPressed = String(!off);
    made.title = off
      ? 'Nobody can build on this game. Tap to let friends build on it.'
      : 'Friends can build on this game (you get the credit). Tap to turn it off.';
  };
  draw();
  made.onclick = async (event) => {
    event.stopPropagation();
    made.disabled = true;
    const reply = await bvl.remixOff(id, !off).catch(() => null);
    made.disabled = false;
    if (reply?.ok) off = reply.off;
    draw();
    done(reply, off);
  };
  return made;
}
