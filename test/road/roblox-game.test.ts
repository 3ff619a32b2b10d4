import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type Studio, startStudio } from '../studio/studio';
import { Player } from './player';

let studio: Studio;
let app: Application;
let player: Player;
/** Happens as soon as the AI was asked for its next step. */
let meanwhile: (() => void) | null = null;
beforeAll(async () => {
  studio = await startStudio();
  app = await startApplication({
    settings: { lastConnection: { exe: studio.exe, at: 1 } },
    server: {
      intercept: ({ path }) => {
        if (path === '/build') meanwhile?.();
        return undefined;
      },
    },
  });
  player = new Player(app.page);
  await player.signUp('mia', { firstStart: false });
});
afterAll(async () => {
  await app?.quit();
  await studio?.close();
});

/** Reaches the goal of the game in the place; answers how often the player has won. */
const PLAY = `
  local player = studio.join("Mia")
  task.wait(1)
  local goal = game:GetService("CollectionService"):GetTagged("GameGoal")[1]
  studio.touch(player.Character.HumanoidRootPart, goal)
  return player.leaderstats.Wins.Value`;

test('a wish becomes a game in the open place, and Undo takes it out again', async () => {
  const objects = () => studio.run('return #workspace:GetDescendants()');
  const before = await objects();
  await player.build('a game where a cat jumps over lava');
  await player.reads('All done! 🎉 Press F5 in Roblox Studio');
  expect(await player.chat()).toMatch(
    /“Cat Jumps over Lava” is ready!.*Auto-check: no mistakes found/s,
  );
  expect(await studio.play(PLAY)).toMatchObject({ errors: [], values: ['1'] });

  await player.press('OK');
  await player.press('↶ Undo last Build (1)');
  await player.press('Undo');
  await player.reads('Your game is back to how it was before that Build.');
  expect(await objects()).toEqual(before);
});

test('Studio closes in mid-Build: once it is open again, the Build goes on', async () => {
  meanwhile = () => studio.control({ exits: true });
  await player.build('make the sky green');
  await player.reads('Studio disconnected during the build.');
  meanwhile = null;
  studio.control({});
  await player.reads('Reconnected to Studio.');
  await player.press('Continue Build');
  await player.reads('All done!');
});
