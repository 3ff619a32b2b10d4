import { allowed } from '../allowed';
import { el } from '../elements';
import { playGodot } from '../engine';
import { engine, state, watch } from '../state';
import { playWebGame } from '../web-import';
import { add } from './chat';

/** One for all cards: it stands on the newest, since it plays the game as it is now. */
const play = el('button', { type: 'button', textContent: '▶ Play' });
play.ariaLabel = '▶ Play your game';
play.onclick = () => void (state.webOn ? playWebGame() : playGodot());
watch(() => {
  if (!playsHere()) play.remove();
  play.disabled = !state.webOn && !allowed().play;
});

let newest: HTMLElement | null = null;

/** The big card after a finished Build, with the one thing to do next. Those before it become small. */
export function addFinish(text: string): void {
  newest?.classList.add('past');
  newest = add(text, 'finish');
  if (playsHere()) newest.append(play);
}

/** A Roblox game is played in Studio. */
function playsHere(): boolean {
  return state.webOn || engine() === 'godot';
}
