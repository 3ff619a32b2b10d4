import { startApplication } from '../helpers/application';
import { openDisplay } from '../helpers/display';
import { findProgram } from '../helpers/programs';
import { Player } from '../road/player';
import type { Report } from './report';

/** From the welcome to a ready-to-play game on the screen, which should take 15 seconds at most. */
export default async function firstGame(report: Report): Promise<void> {
  const display = await openDisplay();
  const env = { DISPLAY: display.env.DISPLAY!, BVL_GODOT: findProgram('godot')! };
  const app = await startApplication({ env });
  try {
    const player = new Player(app.page);
    const start = performance.now();
    await player.press('Look around first');
    await player.press('Use Mobile Builder instead');
    await player.press(/Build my first game/);
    while (display.share(isGame) < 0.1) await new Promise((resolve) => setTimeout(resolve, 50));
    const seconds = (performance.now() - start) / 1000;
    report('First game, from the welcome to the screen', seconds, 's', 'at most 15');
  } finally {
    await app.quit();
    display.close();
  }
}

/** The grass of the Baseplate. */
const isGame = (red: number, green: number, blue: number) =>
  red < 110 && green > 130 && green < 200 && blue < 150;
