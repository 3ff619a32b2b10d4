import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { browse } from '../helpers/browse';
import { type Display, openDisplay } from '../helpers/display';
import { describeGodot } from '../helpers/godot';
import { findProgram } from '../helpers/programs';
import { webEngineFile } from '../helpers/web-engine';
import { type LocalServer, localServer } from '../server/local-server';
import { parentOf } from '../server/people';
import { publisher } from '../server/publish-pack';
import { Player } from './player';

describeGodot('one evening', () => {
  let display: Display;
  let server: LocalServer;
  const apps: Application[] = [];
  beforeAll(async () => {
    display = await openDisplay();
    server = await localServer({ webEngine: webEngineFile });
    const env = { DISPLAY: display.env.DISPLAY!, BVL_GODOT: findProgram('godot')! };
    const open = () => startApplication({ server: server.url(), env });
    apps.push(...(await Promise.all([open(), open()])));
  });
  afterAll(async () => {
    await Promise.all(apps.map((app) => app.quit()));
    await server?.close();
    display?.close();
  });

  test('a game goes from one sister to the other and on, and their father sees what they did', async () => {
    const [hers, other] = apps as [Application, Application];
    const lena = new Player(hers.page);
    await lena.signUp('lena');
    await lena.press('Use Mobile Builder instead');
    await lena.press(/Build my first game/);
    await lena.reads('Sky Obby is YOUR game now');
    await lena.build('make it night time');
    await lena.reads('All done! 🎉');
    await lena.press('OK');

    await lena.press('🚀 Publish Game');
    const title = hers.page.getByLabel('Game title');
    await expect.poll(() => title.inputValue()).toBe('Sky Obby');
    await title.fill('Night Obby');
    await lena.press('🚀 Publish');
    await hers.page.locator('#pubDone').waitFor();
    const link = await hers.page.locator('#pubLink').textContent();
    await lena.press('Close');

    await hers.page.click('#friendsBtn');
    await lena.press("I'm 13 or older");
    await lena.press('📣 Share a game');
    const dialog = hers.page.locator('#socialMount').getByRole('dialog');
    await dialog.getByRole('button', { name: 'Night Obby' }).click();
    await dialog.waitFor({ state: 'hidden' });
    await lena.press('➕ Invite friends');
    const invite = await dialog.locator('[data-link]').first().getAttribute('data-link');
    await lena.press('Done');

    const mia = new Player(other.page);
    await mia.signUp('mia', { invite: invite! });
    await mia.press("I'm under 13");
    const father = await parentOf(server, await publisher(server, 'mia'), 'papa');
    for (const key of ['messages_ok', 'remix_ok', 'friends_ok']) {
      await father('POST /parent/kids/mia/switches', { [key]: true });
    }
    const post = other.page.locator('#socialMount .vs-post', { hasText: 'Night Obby' });
    await post.getByRole('button', { name: '▶ Play' }).click();
    const opened = () => readFileSync(join(other.userData, 'desktop-calls.jsonl'), 'utf8');
    await expect.poll(opened).toContain(`"${link}"`);
    expect(await browse(link!)).toContain('Night Obby');
    await post.getByRole('button', { name: '🛠️ Build on this' }).click();
    await mia.reads('Your own copy of “Night Obby” is in My games (Remixed from @lena).');

    await other.page.click('#friendsBtn');
    await other.page.locator('#socialPage').getByText('lena', { exact: true }).first().click();
    await mia.press('💬 Message');
    await other.page.getByLabel('Message', { exact: true }).fill('again!');
    await other.page.keyboard.press('Enter');
    await other.page.getByText('Sent', { exact: true }).waitFor();
    await lena.press('Chats');
    await hers.page.locator('#socialMount .vs-chatrow', { hasText: 'again!' }).waitFor();

    // The father sits down at the same computer.
    await hers.page.click('#gear');
    await lena.press('Sign out');
    await hers.page.getByText('Not signed in.').waitFor();
    await hers.page.keyboard.press('Escape');
    await lena.press('Sign in');
    await hers.page.getByLabel('Username', { exact: true }).fill('papa');
    await hers.page.getByLabel('Password', { exact: true }).fill('a long secret');
    await hers.page.keyboard.press('Enter');
    await lena.sees('Signed in as papa.');
    await lena.press('Menu');
    await hers.page.locator('#socialMount [data-act="openParent"]').click();
    await hers.page.getByText('Friends: lena (@lena)').waitFor();
  });
});
