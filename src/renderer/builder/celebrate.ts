import { refreshWallet } from '../account';
import { createDialog } from '../dialogs';
import { h, once } from '../elements';
import { pauseInTyping } from '../prompt-focus';
import { change } from '../state';

const LASTS_MS = 4500;
const COLOURS = ['#ffc83d', '#79dcea', '#84e5a9', '#ff8fb3', '#b79cff', '#ff9d5c'];

interface Piece {
  x: number;
  y: number;
  dx: number;
  dy: number;
  angle: number;
  turn: number;
  width: number;
  height: number;
  colour: string;
}

const party = once(createParty);

/** Once in an account's life: its first game is finished. */
export const celebrate = (): void => void party().celebrate();

function createParty() {
  const canvas = h('canvas', { class: 'confetti', 'aria-hidden': 'true' });
  const ok = h('button', { type: 'button', class: 'gold', text: 'OK' });
  const dialog = createDialog(
    'celebrate',
    "Congratulations, you're officially a Game Developer! 🎮",
    [
      h(
        'p',
        {},
        'You finished your first Build. Your ',
        h('span', { class: 'badge', text: '🎮 Game Developer' }),
        ' badge now shows next to your name, and on games you publish.',
      ),
      ok,
    ],
    { keys: { Enter: () => dialog.close() } },
  );
  dialog.box.classList.add('celebration');
  dialog.box.prepend(h('div', { class: 'sign', text: '🎮', 'aria-hidden': 'true' }));
  dialog.box.before(canvas);
  ok.onclick = dialog.close;

  async function celebrate(): Promise<void> {
    change({ gameDev: true });
    void refreshWallet();
    await pauseInTyping();
    dialog.open(ok);
    throwConfetti();
  }

  function throwConfetti(): void {
    const paper = canvas.getContext('2d');
    if (!paper) return;
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches;
    canvas.width = innerWidth;
    canvas.height = innerHeight;
    const pieces = Array.from({ length: still ? 60 : 160 }, (_, index) => newPiece(index, still));
    const start = performance.now();

    const frame = () => {
      paper.clearRect(0, 0, canvas.width, canvas.height);
      for (const piece of pieces) {
        if (!still) fall(piece);
        draw(paper, piece);
      }
      if (!still && dialog.isOpen && performance.now() - start < LASTS_MS) {
        requestAnimationFrame(frame);
      }
    };
    requestAnimationFrame(frame);
  }

  function newPiece(index: number, still: boolean): Piece {
    const { width, height } = canvas;
    return {
      x: Math.random() * width,
      y: still ? Math.random() * height : -20 - Math.random() * 0.6 * height,
      dx: (Math.random() - 0.5) * 3,
      dy: 2 + Math.random() * 3.5,
      angle: Math.random() * 6.28,
      turn: (Math.random() - 0.5) * 0.3,
      width: 6 + Math.random() * 6,
      height: 4 + Math.random() * 4,
      colour: COLOURS[index % COLOURS.length]!,
    };
  }

  return { celebrate };
}

function fall(piece: Piece): void {
  piece.x += piece.dx;
  piece.y += piece.dy;
  piece.angle += piece.turn;
  piece.dy += 0.03;
}

function draw(paper: CanvasRenderingContext2D, piece: Piece): void {
  paper.save();
  paper.translate(piece.x, piece.y);
  paper.rotate(piece.angle);
  paper.fillStyle = piece.colour;
  paper.fillRect(-piece.width / 2, -piece.height / 2, piece.width, piece.height);
  paper.restore();
}
