import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { describeWith } from '../helpers/programs';
import { Player } from './player';

const SOON = { interval: 250 };

const PAGE = `<!doctype html>
<html>
  <head><title>Stars</title><style>body { margin: 0; background: #00aa44; }</style></head>
  <body>
    <canvas id="sky" width="400" height="300"></canvas>
    <script>
      const speed = 4;
      let x = 200;
      const sky = document.getElementById('sky').getContext('2d');
      onkeydown = ({ key }) => { x += key === 'ArrowLeft' ? -speed : speed; };
      (function draw() {
        sky.clearRect(0, 0, 400, 300);
        sky.fillText('★', x, 250);
        requestAnimationFrame(draw);
      })();
    </script>
  </body>
</html>`;

describeWith(['Xvfb'], 'a web game', () => {
  let display: Display;
  let app: Application;
  let player: Player;
  beforeAll(async () => {
    display = await openDisplay();
    // With real windows, so that the game is seen to play.
    app = await startApplication({ env: { BVL_HEADLESS: '', DISPLAY: display.env.DISPLAY! } });
    player = new Player(app.page);
    await player.signUp('mia');
  });
  afterAll(async () => {
    await app?.quit();
    display.close();
  });

  test('begins as a pasted page, plays in its own window, and changes by a wish', async () => {
    await player.press('Import a game');
    await player.press(/^📋 Paste HTML/);
    await app.page.getByLabel('Paste the whole HTML page').fill(PAGE);
    await app.page.getByLabel('Game name (optional)').fill('Stars');
    await player.press('🌐 Make it my game');
    await player.reads('“Stars” is now your web game');
    await player.press('▶ Play');
    await expect.poll(() => display.share(isGreen), SOON).toBeGreaterThan(0.3);

    await player.build('make the background purple');
    await player.reads('All done! 🎉 Press ▶ Play');
    await player.press('OK');
    await player.press('▶ Play');
    await expect.poll(() => display.share(isPurple), SOON).toBeGreaterThan(0.3);

    await player.build('call it Wiggly Worm');
    await player.reads('The game is called Wiggly Worm now.');
    await expect
      .poll(() => app.ask((bvl) => bvl.myGamesList()))
      .toMatchObject({ games: [{ name: 'Wiggly Worm', saved: true }] });
  });
});

const isGreen = (red: number, green: number, blue: number) =>
  red < 20 && green > 150 && blue > 40 && blue < 90;
const isPurple = (red: number, green: number, blue: number) =>
  red > 80 && green < 110 && blue > 110;
