/*
 * Takes a kid's invite through two application windows on one server, from the parent's link to
 * the finished friendship. The first window is started together with the server and collects its
 * log lines; the second joins by the server's address, so it has to start later and quits first.
 * The test goes back and forth between the windows, and waits for a text before it relies on what
 * the other side did.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { Player } from './player';

const logged: string[] = [];
let anna: Application;
let cara: Application;
beforeAll(async () => {
  anna = await startApplication({ server: { log: (line) => void logged.push(line) } });
  cara = await startApplication({ server: anna.server!.url });
});
afterAll(async () => {
  await cara?.quit();
  await anna?.quit();
});

/** The social panel of a window. */
function panelOf({ page }: Application) {
  const panel = page.locator('#socialMount');
  return {
    panel,
    // The exact name keeps "Link" from matching a longer label. With several matches a click would
    // throw, so the first one is taken.
    press: (name: string) => panel.getByRole('button', { name, exact: true }).first().click(),
  };
}

test('a kid’s invite waits until its parent has linked it and switched Friends on', async () => {
  const mother = panelOf(anna);
  const kid = panelOf(cara);
  await new Player(anna.page).signUp('anna');
  await anna.page.getByRole('tab', { name: 'Social' }).click();
  await mother.press("I'm 13 or older");
  await mother.press('Menu');
  await mother.panel.locator('[data-act="invite"]').click();
  const link = await mother.panel.locator('[data-link]').getAttribute('data-link');
  await mother.press('Done');

  await new Player(cara.page).signUp('cara', { invite: link! });
  await kid.panel.getByText('anna invited you').waitFor();
  await kid.press("I'm under 13");
  await kid.panel.getByText('Ask your parent to turn on Friends').waitFor();
  await kid.press('👪 Parent settings');
  await kid.press('Make a code for my parent');
  const code = await kid.panel.locator('[data-code]').textContent();

  await mother.press('Menu');
  await mother.panel.locator('[data-act="openParent"]').click();
  await mother.panel.getByLabel('Code from your kid’s account').fill(code!);
  await mother.panel.getByLabel('18 or older').check();
  await mother.press('Link');
  await mother.panel.getByText('⏳ Waiting for a check').waitFor();
  const friends = mother.panel.locator('[data-act="friends_ok"]');
  // A plain click, because check() throws when the box does not end up checked, and here the
  // refusal is expected.
  await friends.click();
  await mother.panel.getByText('Until then you can turn things off.').waitFor();
  expect(await friends.isChecked()).toBe(false);

  // Whoever runs the server knows that she is the mother.
  const [address] = logged.flatMap((line) => line.match(/http:\S+\/confirm\/\w+/) ?? []);
  // The address comes from the first log line that holds one; lines without a match add nothing to
  // the list.
  await fetch(address!, { method: 'POST' });
  await mother.panel.getByText('✔ Confirmed').waitFor();
  await friends.click();
  await expect.poll(() => friends.isChecked()).toBe(true);

  // The kid's window asks for news every 20 s.
  await cara.page.clock.install();
  await kid.press('Home');
  await cara.page.clock.runFor(20_000);
  await kid.panel.getByText('You and anna are friends!').waitFor();
});
