import { cpSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { BuildSession, runBuild } from '../../src/main/ai';
import {
  getTemplate,
  newStarterGame,
  seedProject,
  type TemplateStage,
  withRecipeTool,
} from '../../src/main/content';
import { localSource } from '../../src/main/content/recipes/library';
import { FileSandbox } from '../../src/main/engines';
import { writeFiles } from '../helpers/folder';
import { describeGodot } from '../helpers/godot';
import { perform } from '../recipes/stage';
import { openStudio } from '../studio/place-conn';
import { godotPlayer } from './godot-player';
import { type LocalServer, localServer } from './local-server';

/** What a player can do in each of the games that the local server's own builder makes of a template. */
const ROBLOX: Record<string, string> = {
  'blaster-arena': `return mia.Character:FindFirstChild("shoot your toy gun") ~= nil`,
  'obby-course': `return mia.leaderstats.Stage.Value == 0`,
  'racing-track': `
    studio.put(mia, workspace.RedKart)
    return #workspace.RacingTrack:GetChildren() > 20`,
  tycoon: `return mia.leaderstats.Coins.Value == 0`,
  simulator: `
    studio.touch(mia.Character.HumanoidRootPart, workspace.Orbs2:FindFirstChildWhichIsA("BasePart", true))
    return mia.leaderstats.Coins.Value == 5`,
  'tower-defense': `
    for _, at in { 1, 3, 5 } do
      local pad = workspace.TowerDefense.Pads:GetChildren()[at]
      studio.put(mia, pad)
      studio.press(mia, pad.Build)
    end
    local empty = mia.leaderstats.Cash.Value == 0
    task.wait(40)
    return empty and mia.leaderstats.Cash.Value > 0 and mia.leaderstats.Wave.Value == 1`,
  'empty-baseplate': `return workspace.StarterPlace.Ground.Anchored`,
};

describe('without a provider', () => {
  let server: LocalServer;
  let apiKey: string;
  beforeAll(async () => {
    server = await localServer();
    await server.register('Mia');
    apiKey = (await server.login('Mia')).j.token;
  });
  afterAll(() => server.close());

  test.for(Object.entries(ROBLOX))('%s becomes a game in Roblox', async ([id, play]) => {
    const conn = await openStudio();
    const session = new BuildSession('roblox');
    for (const [at, { prompt }] of getTemplate(id)!.stages.entries()) {
      const { done, stats } = await runBuild({
        apiKey,
        server: true,
        baseUrl: server.url(),
        path: '/build',
        conn: withRecipeTool(conn, 'roblox'),
        session,
        runId: `${id}${at}`,
        prompt,
      });
      expect([done, stats?.toolFail]).toEqual([true, 0]);
    }
    const played = await conn.place.play(`
      local mia = studio.join("Mia")
      task.wait(2)
      ${play}`);
    expect(played).toMatchObject({ errors: [], values: ['true'] });
  });
});

describeGodot('without a provider', () => {
  const IDS = ['platformer', 'racing', 'arena', 'tycoon', 'obby', 'simulator', 'td'];
  /** Played to their end, and begun again. */
  const PLAYED = ['platformer', 'simulator', 'td'];

  test('every template becomes a game in Godot that runs, ends and begins again', async () => {
    const built = IDS.map(async (name) => {
      const id = `godot-${name}`;
      const child = await godotPlayer({}, localSource());
      seedProject(new FileSandbox(child.root), id);
      const [{ prompt }] = getTemplate(id)!.stages as [TemplateStage];
      const { result, texts } = await child.build(prompt);
      // Never over a game that is there.
      await expect(child.build(prompt)).rejects.toThrow('There is a game in this project already.');
      await child.close();
      const reports = texts.filter((text) => /^(?:check_project|run_game)/.test(text));
      const told = [result.done, ...reports.map((text) => text.split('\n', 1)[0])];
      return [id, ...told, PLAYED.includes(name) ? await play(child.root, name) : ''];
    });
    for (const [id, ...outcome] of await Promise.all(built)) {
      expect(outcome, String(id)).toEqual([
        true,
        expect.stringContaining('no errors'),
        expect.stringContaining('no errors'),
        '',
      ]);
    }
  });

  test('over a ready-to-play game none is built, and none is paid for', async () => {
    const child = await godotPlayer({}, localSource());
    writeFiles(child.root, newStarterGame('sg-obby'));
    const before = [readdirSync(child.root), await child.balance()];
    for (const name of IDS) {
      const [{ prompt }] = getTemplate(`godot-${name}`)!.stages as [TemplateStage];
      await expect(child.build(prompt)).rejects.toThrow('There is a game in this project already.');
    }
    expect([readdirSync(child.root), await child.balance()]).toEqual(before);
    await child.close();
  });

  /** Answers what goes wrong while the game is played as `plays/` says. */
  async function play(root: string, name: string): Promise<string | undefined> {
    cpSync(join(import.meta.dirname, '..', 'recipes', 'stage'), root, { recursive: true });
    cpSync(join(import.meta.dirname, 'plays'), join(root, 'plays'), { recursive: true });
    return (await perform(root, [`play:${name}`])).get(`play:${name}`);
  }
});
