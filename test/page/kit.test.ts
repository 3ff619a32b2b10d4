/*
 * Checks the KIT catalog dialog and the KIT part of the settings against handlers that the tests
 * supply. A single kitLibrary handler answers searches, entries and readings, told apart by the
 * action asked for. It can read variables of the test, so changing one of them changes the next
 * answer. The tests go from a search to an entry and on to its text, and cover what can go wrong
 * on the way: a checksum that does not fit, a failed request, an answer that comes too late.
 */
import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import type { CatalogRequest } from '../../src/common/kit';
import { later, usePages } from './use-pages';

const openPage = usePages();

const TEXT = 'Use res:// paths.';
/**
 * One entry for all the searches. Its 1536 bytes are shown as 1.5 KB, as 1 KB is 1024 bytes, and
 * its missing term makes the line about a partial match.
 */
const paths = {
  id: 'godot-paths',
  title: 'Godot: <b>paths</b>',
  kind: 'reference',
  format: 'md',
  bytes: 1536,
  license: 'Free',
  status: 'A short text.',
  retrievable: true,
  stored: true,
  indexed: true,
  match: { missing_terms: ['big'] },
};

test('the catalog is looked through, page by page, down to a text that proves to be whole', async () => {
  // The handler reads this at each call. Once the test has exchanged it, the same text comes with
  // a sum that does not fit.
  let sha256 = createHash('sha256').update(TEXT).digest('hex');
  const { page, callsOf } = await openPage({
    appConfig: { version: '1.0.0' } as never,
    kitLibrary: (asked: CatalogRequest): Record<string, unknown> => {
      if (asked.action !== 'search') {
        const text = { kind: 'reference', verified: true, text: TEXT, sha256 };
        return asked.action === 'read' ? text : { ...paths, usage: 'To read.' };
      }
      if (asked.query === 'dragon') throw new Error('Sign in to Vellumo first.');
      // Offset 0 points on to 20, and any other offset ends the list, so "Next results" has to
      // vanish after one press.
      const next_offset = asked.offset === 0 ? 20 : null;
      return {
        assets: [paths],
        catalog_version: '1',
        catalog_entries: 1200,
        matching: 21,
        next_offset,
      };
    },
  });
  const dialog = page.getByRole('dialog', { name: 'KIT master catalog' });
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).click();
  const status = () => dialog.locator('#kitLibraryStatus').textContent();
  const next = dialog.getByText('Next results');

  await page.click('#kitBrowseBuild');
  await next.waitFor();
  // 1200 gets its comma, and the archive members, of which the answer says nothing, are shown as
  // 0.
  expect(await status()).toBe(
    'Vellumo 1.0.0 • 1 • 1,200 shared objects + 0 sampled archive members • 21 matches. No AI request.',
  );
  // If the title were taken for markup, its tags would be gone from the first text here.
  expect(await dialog.locator('article > *').allTextContents()).toEqual([
    'Godot: <b>paths</b>',
    'reference · md · 1.5 KB · Free',
    'A short text.',
    'Partial match — missing: big',
    'Stored: true · Indexed: true · Import: unchecked · Marketplace: not approved',
  ]);
  await next.click();
  await next.waitFor({ state: 'hidden' });
  const godot = { action: 'search', query: 'godot', kind: 'documentation' };
  expect(callsOf('kitLibrary')).toEqual([[{ ...godot, offset: 0 }], [{ ...godot, offset: 20 }]]);

  // In a window this low the heading of the opened entry has to lie within the upper 300 pixels
  // (400 - 100). Further down, a press on a title could seem to do nothing.
  const height = 400;
  await page.setViewportSize({ width: 900, height });
  await press(paths.title);
  const below = async () => (await dialog.locator('h3').boundingBox())?.y;
  await expect.poll(below).toBeLessThan(height - 100);
  await press('Read reference');
  await expect.poll(status).toContain('retrieved godot-paths; SHA-256 matched. Reference only;');
  expect(await dialog.locator('pre.text').allTextContents()).toEqual([TEXT]);
  sha256 = 'another';
  await press('Read reference');
  await expect.poll(status).toBe('Reference checksum mismatch');
  // Still one text: a reading with the wrong sum adds none, although the answer itself says
  // verified.
  expect(await dialog.locator('pre.text').count()).toBe(1);

  // The handler fails only for exactly "dragon", so the message below also shows that the outer
  // blanks were cut off.
  await dialog.getByLabel('KIT search').fill(' dragon ');
  await page.keyboard.press('Enter');
  await expect.poll(status).toBe('Catalog search failed: Sign in to Vellumo first.');
  // The failed search has not cleared the results away.
  expect(await dialog.locator('article').count()).toBe(1);
  await press('Close');
  await page.click('#kitBrowseBuild');
  // A dialog opened again starts with its own search word and not with the last one typed.
  expect(await dialog.getByLabel('KIT search').inputValue()).toBe('godot');
});

test('an entry that comes late does not take the place of a newer one', async () => {
  // The answer for Tree is held back until Rock is on the screen, so the older request is the last
  // one to finish.
  const slow = later<Record<string, unknown>>();
  const { page } = await openPage({
    appConfig: { version: '1.0.0' } as never,
    kitLibrary: (asked: CatalogRequest) => {
      if (asked.action === 'search') {
        return { assets: ['Tree', 'Rock'].map((title) => ({ ...paths, id: title, title })) };
      }
      return asked.id === 'Tree' ? slow.reply : { title: 'Rock' };
    },
  });
  await page.click('#kitBrowseBuild');
  const dialog = page.getByRole('dialog', { name: 'KIT master catalog' });
  for (const name of ['Tree', 'Rock']) await dialog.getByRole('button', { name }).click();
  await dialog.getByRole('heading', { name: 'Rock' }).waitFor();
  slow.give({ title: 'Tree' });
  // Leaves the page one frame to handle the late answer. Without it the check could pass before
  // Tree had a chance to push Rock out.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  expect(await dialog.locator('h3').allTextContents()).toEqual(['Rock']);
});

test('the settings tell how the check of the kit went', async () => {
  const { page, answer } = await openPage({
    kitStatus: { ok: false, blender: false, text: 'KIT check: Sign in to check KIT.' },
    kitChooseBlender: { ok: false, text: 'Selection canceled.' },
  });
  await page.click('#gear');
  const kit = page.locator('#settings section', { hasText: 'Vellumo KIT' });
  const status = () => kit.getByRole('status').textContent();
  await kit.getByText('Check model + Blender').click();
  // The first sentence is the text of the answer. The advice to choose Blender is added because
  // blender is false.
  await expect
    .poll(status)
    .toBe(
      'KIT check: Sign in to check KIT. Choose your installed Blender to enable model generation.',
    );
  await kit.getByText('Choose Blender…').click();
  await expect.poll(status).toBe('Selection canceled.');
  // The handler now throws, as if the connection had gone. The user must read the general sentence
  // below and not the word from the error.
  answer({
    kitStatus: () => {
      throw new Error('gone');
    },
  });
  await kit.getByText('Check model + Blender').click();
  await expect.poll(status).toBe('Could not check KIT. Try again when connected.');
});
