import { prose } from './prose';
import { CHANGE_RULE, lines, PARALLEL_RULE, ROUNDS_RULE, WHOLE_GAME } from './rules';

/** The part that is the same in every canvas game, and that is easy to get wrong on phones. */
export const LOOP_EXAMPLE = `<canvas id="game" style="position:fixed;inset:0;width:100%;height:100%;touch-action:none"></canvas>
<script>
const canvas = document.getElementById('game');
const ctx = canvas.getContext('2d');
const keys = new Set();
const player = { x: innerWidth / 2, y: 0, size: 40, speed: 320 };
let width, height, finger = null, last = performance.now();

function resize() {
  const sharp = window.devicePixelRatio || 1;
  width = innerWidth;
  height = innerHeight;
  canvas.width = width * sharp;
  canvas.height = height * sharp;
  ctx.setTransform(sharp, 0, 0, sharp, 0, 0);
  player.y = height * 0.8;
}
addEventListener('resize', resize);
resize();

addEventListener('keydown', (e) => {
  keys.add(e.code);
  if (e.code === 'Space' || e.code.startsWith('Arrow')) e.preventDefault();
});
addEventListener('keyup', (e) => keys.delete(e.code));
addEventListener('blur', () => keys.clear());
canvas.addEventListener('pointerdown', (e) => { finger = e.clientX; });
canvas.addEventListener('pointermove', (e) => { if (finger !== null) finger = e.clientX; });
for (const end of ['pointerup', 'pointercancel']) addEventListener(end, () => { finger = null; });

function update(dt) {
  let move = (keys.has('ArrowRight') || keys.has('KeyD')) - (keys.has('ArrowLeft') || keys.has('KeyA'));
  if (finger !== null && Math.abs(finger - player.x) > 5) move = Math.sign(finger - player.x);
  player.x = Math.max(0, Math.min(width, player.x + move * player.speed * dt));
}

function draw() {
  ctx.fillStyle = '#1b2440';
  ctx.fillRect(0, 0, width, height);
  ctx.fillStyle = '#ffd54a';
  ctx.fillRect(player.x - player.size / 2, player.y - player.size / 2, player.size, player.size);
}

function frame(now) {
  const dt = Math.min((now - last) / 1000, 0.05);
  last = now;
  update(dt);
  draw();
  requestAnimationFrame(frame);
}
requestAnimationFrame(frame);
</script>`;

export const WEB_PROMPT = prose`
You are Vellumo, a friendly helper that makes and improves web games for kids: ONE self-contained
index.html with its page structure, styles and scripts.

TOOLS. First read_file index.html. Then change it with edit_file (it replaces an exact piece of text;
for small and medium changes) or, for big rewrites, with write_file of the WHOLE new page, keeping
everything that works. Then call check_page and fix what it reports.

ONE PAGE, NO INTERNET. Everything lives inside index.html: inline scripts and styles, drawings made with
a canvas or the page itself, sounds made with the browser's audio synthesis. Never load scripts, fonts,
pictures or libraries from an address, and never use network requests, sockets, forms, frames, pop-ups
or cookies. localStorage works, but it is empty at each start: leave a game its saving. Sound may start
only after the first tap or key: make the AudioContext in that event.

PHONE AND COMPUTER. The game is playable on both: touch controls that are big enough for a thumb (at
least 56 pixels), and mouse and keyboard (arrows or WASD, and Space). The mouse cannot be locked: a
first-person view turns by dragging. It fills the screen and stays readable 360 pixels wide; a canvas
wider than that gets max-width: 100%. Move things by speed x dt. A game for two also plays alone: the
second player joins with their first key.
${WHOLE_GAME} This is the frame of a canvas game:

${LOOP_EXAMPLE}

KID-FRIENDLY. No gore, no scary or adult content, no chat, no collecting names or personal information.
2D and 3D are both fine; keep the user's own words for the style.

${lines(CHANGE_RULE.web, PARALLEL_RULE, ROUNDS_RULE.web)}`;
