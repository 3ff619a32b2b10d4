import { allowed } from '../allowed';
import { add } from '../chat';
import { h, once } from '../elements';
import { playGodot } from '../engine';
import { engine, state, watch } from '../state';
import { playWebGame } from '../web-game';

const card = once(createFinishCard);

/** The big card after a finished Build, with the one thing to do next, and how the game looks now. */
export const addFinish = (text: string, look?: string | null) => card().addFinish(text, look);

function createFinishCard() {
  /** One for all cards: it stands on the newest, since it plays the game as it is now. */
  const play = h('button', { type: 'button', text: '▶ Play' });
  play.ariaLabel = '▶ Play your game';
  play.onclick = () => void (state.webOn ? playWebGame() : playGodot());

  const picture = h('img', { class: 'shot', alt: 'Your game' });

  let newest: HTMLElement | null = null;
  let openGame = '';
  let undoCount = 0;
  watch(() => {
    const game = [state.webOn, engine(), state.conn.folder].join();
    if (game !== openGame) shrinkNewest();
    openGame = game;
    // After an Undo the game looks otherwise.
    if (state.undo.count < undoCount) picture.remove();
    undoCount = state.undo.count;
    play.disabled = !state.webOn && !allowed().play;
  });

  function addFinish(text: string, look?: string | null): void {
    shrinkNewest();
    newest = add(text, 'finish');
    if (look) {
      picture.src = look;
      newest.prepend(picture);
    }
    if (playsHere()) newest.append(play);
  }

  /** Another Build or another game has taken its place. */
  function shrinkNewest(): void {
    newest?.classList.add('past');
    play.remove();
    picture.remove();
  }

  return { addFinish };
}

/** A Roblox game is played in Studio. */
function playsHere(): boolean {
  return state.webOn || engine() === 'godot';
}
