/*
 * Checks the ideas and the daily challenge, which fill the prompt box without sending anything,
 * and the publish checklist with its ticks, its copying and its way to the picture dialog and
 * back. Each test puts its own page into the shared variable and then reads the results from the
 * document. The order of presses counts, because later steps build on what earlier ones left in
 * the box or on the screen.
 */
import { expect, test } from 'vitest';
import { type OpenPage, usePages } from './use-pages';

const openPage = usePages();
let open: OpenPage;

const MAKING = {
  allowed: true,
  uses: [
    { id: 'any', label: 'Anything' },
    { id: 'icon', label: 'Icon' },
    { id: 'thumbnail', label: 'Thumbnail' },
  ],
  sizes: [
    { id: 'square1024', label: 'Square', w: 1024, h: 1024 },
    { id: 'square512', label: 'Small square', w: 512, h: 512 },
  ],
  styles: [{ id: 'none', label: 'None' }],
} as never;

test('an idea lands in the box with its price, and nothing is sent', async () => {
  open = await openPage();
  const { page } = open;
  const idea = page.locator('#ideas .cards button').first();
  // Name and text are read from the page before the press, because the test does not know which
  // ideas are offered. What has to land in the box is the title attribute.
  const name = await idea.textContent();
  const text = await idea.getAttribute('title');
  await idea.click();
  expect(await page.inputValue('#prompt')).toBe(text);
  expect((await open.lines('.st')).at(-1)).toBe(
    `${name}! It’s in the box. Change anything you like, then press Build.`,
  );
  expect(await page.isVisible('#ideaBar')).toBe(false);
  expect(await page.textContent('#costPreview')).toBe(
    '💰 This Build: about $0.02 of Build Credits. Big builds can use more.',
  );
  await page.click('#fastBtn');
  expect(await page.textContent('#costPreview')).toContain('⚡ Fast Build');
  // Neither choosing an idea nor switching to Fast may start a Build, so no call has been made by
  // now.
  expect(open.callsOf('build')).toEqual([]);

  // A box with nothing but a blank counts as empty. The pattern below starts with ^, so the
  // challenge has to replace the blank and not follow it.
  await page.fill('#prompt', ' ');
  await page.click('#challenge button:text-is("Try it")');
  expect(await page.inputValue('#prompt')).toMatch(
    /^Today’s challenge: .+ Keep it small and fun\.$/,
  );
  // The box is emptied first, since a filled one hid the idea bar above. Hiding the challenge must
  // then leave the ideas in view.
  await page.fill('#prompt', '');
  await page.click('#challenge [aria-label="Hide today\'s challenge"]');
  expect(await page.isVisible('#challenge')).toBe(false);
  expect(await page.isVisible('#ideas')).toBe(true);
});

test('the publish checklist keeps its ticks, copies, and comes back from a picture', async () => {
  open = await openPage({ imageStatus: MAKING });
  const { page } = open;
  await page.click('#rbxBtn');
  const name = page.locator('#rbxPanel input:not([type=checkbox])');
  await page.click('[aria-label="Copy: Game name"]');
  expect(await page.textContent('#rbxPanel .result')).toBe('Type it first.');
  await name.fill(' Lava Run ');
  await page.click('[aria-label="Copy: Game name"]');
  await expect
    .poll(() => page.textContent('#rbxPanel .result'))
    .toBe('Copied! Paste it in Roblox Studio.');
  await page.check('#rbxPanel li:nth-child(1) input');
  expect(await page.textContent('#publishProgress')).toBe('1 of 9 done');

  await page.click('#rbxPanel li:nth-child(3) button');
  await page.locator('#imgPanel').waitFor();
  // The name was typed with blanks around it and arrives trimmed. The list item has also chosen
  // the use and the size: square512, although square1024 stands first.
  expect(await page.inputValue('#imgPanel textarea')).toBe('Game icon for "Lava Run": ');
  expect(await page.locator('#imgPanel select').nth(0).inputValue()).toBe('icon');
  expect(await page.locator('#imgPanel select').nth(1).inputValue()).toBe('square512');
  // Escape closes only the picture dialog, and the checklist it was opened from is there again.
  await page.keyboard.press('Escape');
  expect(await page.isVisible('#rbxPanel')).toBe(true);
  // The first one leaves the words.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  expect(await page.isVisible('#rbxPanel')).toBe(false);

  // Pictures are not allowed from here on, so the fourth item has to explain itself inside the
  // checklist. The tick set before must have outlived the closing.
  open.answer({ imageStatus: { allowed: false } as never });
  await page.click('#rbxBtn');
  expect(await page.isChecked('#rbxPanel li:nth-child(1) input')).toBe(true);
  await page.click('#rbxPanel li:nth-child(4) button');
  await expect
    .poll(() => page.textContent('#rbxPanel .result'))
    .toBe('Making pictures is not available right now (are you signed in?).');
});
