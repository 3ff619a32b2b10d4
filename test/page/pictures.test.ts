/*
 * Attaches files to the prompt and makes pictures in their own panel, while each test sets what
 * reading and making reply. A file comes in by the file input, a paste or a drop; the page checks
 * it, makes it smaller if needed and shows it in `#attachChip`. Only sending the message asks
 * `visionDescribe`, and the `block` of its reply goes below the words for `build` or `chat`. Most
 * tests therefore wait for the chip before they send. Sent pictures are judged by size and colour,
 * as JPEG does not keep exact values.
 */
import { expect, test } from 'vitest';
import type { BuildResult } from '../../src/common/build';
import type { ImageReply, ImageUseReply } from '../../src/common/pictures/making';
import type { VisionReply, VisionRequest, VisionStatus } from '../../src/common/pictures/reading';
import { makePng } from '../helpers/png';
import { colorsAt, recordClip, turned } from './media';
import { type Answers, READY } from './page';
import { later, type OpenPage, usePages } from './use-pages';

const openPage = usePages();
let open: OpenPage;

const MAY_READ: VisionStatus = {
  ok: true,
  allowed: true,
  signedIn: true,
  note: null,
  costImage: 'Reading this picture costs about $0.001 of credit.',
  costVideo: 'Reading this video costs about $0.001 of credit.',
};
/**
 * Each size has a price of its own, so the cost line in the panel tells which one is chosen.
 */
const MAY_MAKE = {
  ok: true,
  allowed: true,
  signedIn: true,
  note: null,
  sizes: [
    { id: 'square512', label: 'Small', w: 64, h: 64, estUsd: 0.002, cost: 'About $0.002.' },
    { id: 'thumb', label: 'Wide', w: 96, h: 54, estUsd: 0.005, cost: 'About $0.005.' },
    { id: 'square1024', label: 'Big', w: 128, h: 128, estUsd: 0.004, cost: 'About $0.004.' },
  ],
  uses: ['any', 'logo', 'thumbnail'].map((id) => ({ id, label: id })),
  styles: [{ id: 'none', label: 'Normal' }],
};
const READ: VisionReply = {
  ok: true,
  kind: 'image',
  block: '[It shows a kart.]',
  prompt: '',
  charged: 0.001,
};
const PICTURES: Answers = { visionStatus: MAY_READ, visionDescribe: READ, imageStatus: MAY_MAKE };
const BUILT: BuildResult = { ok: true, done: true, text: 'The kart is there.', canContinue: true };

/**
 * `Buffer.alloc` repeats the three bytes of one red dot over all 30 × 20 = 600 dots, which makes
 * 1800 bytes.
 */
const red = makePng(30, 20, Buffer.alloc(30 * 20 * 3, Buffer.from([255, 0, 0])));

/**
 * Done as soon as the input has the file. The page may still be decoding it, so wait with
 * `chipSays` before relying on the picture.
 */
async function attach(buffer: Buffer, name = 'a.png', mimeType = 'image/png'): Promise<void> {
  await open.page.setInputFiles('#buildControls input[type=file]', { name, mimeType, buffer });
}
const chip = () => open.page.innerText('#attachChip');
/** Decoding a big file takes a busy machine its time. */
const chipSays = (text: string) => expect.poll(chip).toContain(text);
/**
 * Reads the calls anew each time, so it can be polled. The length of the list is the number of
 * readings that were asked for.
 */
const sent = () => open.callsOf('visionDescribe').map(([asked]) => asked as VisionRequest);
const inBuildMode = async (text: string) => {
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', text);
};

test('a big picture becomes a small JPEG of its dots alone, black where it was transparent', async () => {
  open = await openPage({ ...PICTURES, build: BUILT });
  // The left 500 of 2000 columns stay transparent, the rest is blue. The longer side shrinks to
  // 1024, a factor of 0.512, so 1500 rows become 768 and the edge lies at column 256. The dots at
  // 5 and 900 are thus well on either side of it.
  const png = await open.page.evaluate(async () => {
    const canvas = new OffscreenCanvas(2000, 1500);
    const paper = canvas.getContext('2d')!;
    paper.fillStyle = '#00f';
    paper.fillRect(500, 0, 1500, 1500);
    const bytes = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
    return Array.from(bytes);
  });
  await attach(Buffer.from(png));
  await chipSays('Picture (1024 × 768)');
  expect(await chip()).toMatch(
    /costs about \$0\.001 of credit\.\s*Please don't send photos of yourself or other people\./,
  );
  await open.page.click('#modeBuild');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.bot')).toEqual([BUILT.text]);
  // Nothing was typed, so the page puts a sentence of its own before what was read.
  expect(open.callsOf('build')).toEqual([
    ['Make a game like this picture.\n\n[It shows a kart.]', { fast: false }],
  ]);
  const [{ image }] = sent() as [VisionRequest];
  const [corner, rest] = await colorsAt(open.page, image, [
    [5, 5],
    [900, 700],
  ]);
  // JPEG has no transparency and shifts colours a little, hence limits instead of exact values:
  // nearly black on the left, nearly full blue on the right.
  expect(Math.max(...corner!)).toBeLessThan(8);
  expect(rest![2]).toBeGreaterThan(245);
  expect(await open.page.isVisible('#attachChip')).toBe(false);
});

test('📎 and 🎨 are as the account that is signed in', async () => {
  const guest = { ok: false, allowed: false, signedIn: false, note: 'Sign in first.' };
  open = await openPage({ ...PICTURES });
  const dim = () =>
    open.page.locator('#buildControls .dim').evaluateAll((all) => all.map((each) => each.id));
  await expect.poll(dim).toEqual([]);
  // Changed before the event, because the event makes the page ask for both again. The same order
  // holds for the sign-in below.
  open.answer({ visionStatus: guest, imageStatus: guest });
  await open.push('onSignedOut');
  await expect.poll(dim).toEqual(['attachBtn', 'imgBtn']);
  const settings = READY.getSettings as never;
  const signIn = { ok: true, username: 'tom', balance: 5, starterUsd: 0, settings } as const;
  open.answer({ ...PICTURES, signIn });
  await open.page.click('#signin');
  await open.page.getByLabel('Username').fill('tom');
  await open.page.getByLabel('Password', { exact: true }).fill('secret');
  await open.page.keyboard.press('Enter');
  await expect.poll(dim).toEqual([]);
});

test('a photo that was taken sideways comes upright, without what the camera wrote into it', async () => {
  open = await openPage({ ...PICTURES, chat: { ok: true, text: 'Nice.' } });
  const jpeg = await open.page.evaluate(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 60;
    canvas.height = 30;
    canvas.getContext('2d')!.fillRect(0, 0, 60, 30);
    return canvas.toDataURL('image/jpeg').split(',')[1]!;
  });
  // With an empty type and an extension in capitals, the page cannot go by the MIME type alone.
  // The stored picture is 60 × 30, and its sides change places when it is turned upright.
  await attach(turned(Buffer.from(jpeg, 'base64')), 'photo.JPG', '');
  await chipSays('Picture (30 × 60)');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.bot')).toEqual(['Nice.']);
  // The camera's block in a JPEG begins with these letters and can hold the place of the photo. It
  // must not leave the computer with the picture.
  expect(Buffer.from(sent()[0]!.image, 'base64').includes('Exif')).toBe(false);
});

test('a recorded video becomes one sheet of numbered frames from all its parts', async () => {
  open = await openPage({ ...PICTURES, chat: { ok: true, text: 'Nice.' } });
  const shown = ['#f00', '#0f0', '#00f', '#ff0', '#fff'];
  // Puts a black second before each colour, ten seconds in all. A frame from an even second would
  // be black, so five right colours prove the right moments.
  const colors = shown.flatMap((color) => ['#000', color]);
  const clip = await recordClip(open.page, { width: 320, height: 180, colors });
  await attach(clip, 'clip.webm', 'video/webm');
  await chipSays('Short video: 5 frames from 10 seconds');
  await open.page.click('#build');
  await expect.poll(sent).toHaveLength(1);
  const [{ image, frames, kind }] = sent() as [VisionRequest];
  expect([frames, kind]).toEqual([5, 'video']);

  // 3 x 2 places of 341 x 191, the last one empty. Frames at 1, 3, 5, 7 and 9 seconds.
  const middles = [0, 1, 2, 3, 4, 5].map((place): [number, number] => [
    (place % 3) * 341 + 170,
    Math.floor(place / 3) * 191 + 95,
  ]);
  // Video and JPEG both change colours a little, so each part counts only as on or off: 250, 12, 3
  // becomes `#f00`. Place 4, for example, is read at 341 + 170 = 511 across and 191 + 95 = 286
  // down.
  const bright = (await colorsAt(open.page, image, middles)).map(
    (parts) => `#${parts.map((part) => (part > 128 ? 'f' : '0')).join('')}`,
  );
  expect(bright).toEqual([...shown, '#000']);
});

test.each([
  [
    'a long video',
    31,
    /^That video is 31 seconds long\. Please use a clip of 30 seconds or less\.$/,
  ],
  ['no video', 0, /^That video could not be played/],
])('%s is refused, and nothing stays attached', async (_what, seconds, problem) => {
  open = await openPage(PICTURES);
  // Each colour lasts a second, so 31 of them are just over the limit of 30. Zero stands for bytes
  // that are no video, although their name and type say so.
  const colors = Array.from({ length: seconds }, () => '#123');
  const clip = seconds
    ? await recordClip(open.page, { width: 64, height: 36, colors })
    : Buffer.from('no video');
  await attach(clip, 'clip.webm', 'video/webm');
  await expect.poll(() => open.lines('.err')).toEqual([expect.stringMatching(problem)]);
  expect(await open.page.isVisible('#attachChip')).toBe(false);
});

test('a picture is read once, however often its Build has to wait for Studio', async () => {
  const text = 'Studio plays. Nothing was built and nothing was charged.';
  const asleep: BuildResult = { ok: false, code: 'studio_not_ready', reason: 'playing', text };
  open = await openPage({ ...PICTURES, build: asleep });
  await inBuildMode('like this');
  await attach(red);
  await chipSays('Picture (30 × 20)');
  open.answer({ connState: { ...(READY.connState as object), ready: false } as never });
  await open.page.click('#build');
  await open.page.getByRole('dialog').getByText('Cancel').click();
  await expect.poll(() => open.page.inputValue('#prompt')).toBe('like this');
  // The words "and nothing was charged" of the reply are left out, because reading the picture did
  // cost credit.
  expect(await open.lines('.st')).toContain('Studio plays. Nothing was built.');
  expect(await chip()).toContain('Already read');

  open.answer({ build: BUILT });
  await open.page.fill('#prompt', 'like this, but red');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.bot')).toEqual([BUILT.text]);
  expect(sent()).toHaveLength(1);
  // The second Build has the new words but the block of the first reading. The words may change
  // without the picture being read again.
  expect(open.callsOf('build')[1]![0]).toBe('like this, but red\n\n[It shows a kart.]');
});

test('Stop ends a reading at once; what it brings later is not paid for again', async () => {
  const reading = later<VisionReply>();
  open = await openPage({ ...PICTURES, visionDescribe: () => reading.reply, build: BUILT });
  await inBuildMode('like this');
  await attach(red);
  await chipSays('Picture');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.st')).toContain('Looking at your picture…');
  // The reading is still open here. Stop gives the words and the button back without waiting for
  // it, and no Build follows.
  await open.page.click('#stop');
  await expect.poll(() => open.page.inputValue('#prompt')).toBe('like this');
  expect(await open.page.isEnabled('#build')).toBe(true);
  expect(open.callsOf('build')).toEqual([]);

  await open.page.click('#build');
  // Comes after the second press and serves it: that Build waits for the reading already on its
  // way instead of asking for another.
  reading.give(READ);
  await expect.poll(() => open.lines('.bot')).toEqual([BUILT.text]);
  expect(sent()).toHaveLength(1);
});

test('a failed reading sends nothing, and keeps the words and the picture', async () => {
  const text = 'The server sleeps.';
  open = await openPage({ ...PICTURES, visionDescribe: { ok: false, code: 'offline', text } });
  await open.page.fill('#prompt', 'like this');
  await attach(red);
  await chipSays('Picture');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.err')).toEqual([text]);
  expect(await open.page.inputValue('#prompt')).toBe('like this');
  expect(await open.page.isVisible('#attachChip img')).toBe(true);
  expect(open.callsOf('chat')).toEqual([]);
  // A failed reading is not kept, unlike a stopped one, so the next press asks again and makes it
  // two.
  await open.page.click('#build');
  await expect.poll(sent).toHaveLength(2);
});

test('of two files the later one wins, and a message that is sent meanwhile waits for it', async () => {
  const status = later<VisionStatus>();
  open = await openPage({
    ...PICTURES,
    // Every call gets the same open reply, so both files wait at the same point and are let go
    // together by `status.give`.
    visionStatus: () => status.reply,
    chat: { ok: true, text: 'Nice.' },
  });
  await open.page.fill('#prompt', 'like this');
  await attach(red, 'first.png');
  await attach(makePng(10, 40, Buffer.alloc(1200)), 'second.png');
  await open.page.click('#build');
  // The picture is not ready yet. A message sent now without it would lose the picture without a
  // word.
  expect(open.callsOf('chat')).toEqual([]);
  status.give(MAY_READ);
  await expect.poll(() => open.lines('.bot')).toEqual(['Nice.']);
  const size = await open.page.evaluate(async (src) => {
    const picture = new Image();
    picture.src = src;
    await picture.decode();
    return [picture.naturalWidth, picture.naturalHeight];
  }, sent()[0]!.image);
  // The first file is 30 × 20, so these sides can only belong to the second.
  expect(size).toEqual([10, 40]);
});

test.each(['paste', 'drop'])('a file comes in by %s too', async (way) => {
  open = await openPage(PICTURES);
  const give = (name: string, type: string) =>
    open.page.evaluate(
      ([event, file, mime, bytes]) => {
        // A `File` cannot be handed over from the test, so it is made in the page from plain
        // numbers.
        const dataTransfer = new DataTransfer();
        dataTransfer.items.add(new File([Uint8Array.from(bytes)], file, { type: mime }));
        const init = { bubbles: true, cancelable: true };
        document
          .getElementById('prompt')!
          .dispatchEvent(
            event === 'paste'
              ? new ClipboardEvent('paste', { ...init, clipboardData: dataTransfer })
              : new DragEvent('drop', { ...init, dataTransfer }),
          );
      },
      [way, name, type, [...red]] as const,
    );
  await give('notes.txt', 'text/plain');
  // A dropped file that is no picture is refused with a message. A paste of one stays silent, as
  // pasting is also the usual way to put in text.
  expect(await open.lines('.err')).toHaveLength(way === 'drop' ? 1 : 0);
  await give('a.png', 'image/png');
  await chipSays('Picture (30 × 20)');
});

test('who may not have pictures read is told why; a file of another kind is refused', async () => {
  const note = 'Sign in first.';
  open = await openPage({ ...PICTURES, visionStatus: { ...MAY_READ, allowed: false, note } });
  await attach(red);
  await expect.poll(() => open.lines('.st')).toContain(note);
  // No event tells the page of this. It has to ask again for the next file, which then fails for
  // its kind and no longer for the account.
  open.answer({ visionStatus: MAY_READ });
  await attach(Buffer.from('GIF89a'), 'a.gif', 'image/gif');
  await expect.poll(() => open.lines('.err')).toEqual([expect.stringMatching(/^Please add a PNG/)]);
});

test('a made picture has the chosen size, waits in its panel, and tells the AI of itself', async () => {
  const image = `data:image/png;base64,${red.toString('base64')}`;
  const made: ImageReply = {
    ok: true,
    image,
    width: 30,
    height: 20,
    want: null,
    seed: 1,
    charged: 0.0031,
  };
  const making = later<ImageReply>();
  const file = '/home/mia/Pictures/Brimvale/a.png';
  open = await openPage({
    ...PICTURES,
    // Held open, so that the panel can be closed and opened again while the picture is being made.
    imageGenerate: () => making.reply,
    imageSave: { ok: true, file, text: `Saved to ${file}` },
    imageShow: true,
    imageUse: { ok: false, text: 'Your Build is still running.' },
  });
  await open.page.fill('#prompt', 'Look:');
  const opener = open.page.getByRole('button', { name: 'Make a picture' });
  const panel = open.page.getByRole('dialog', { name: 'Make a picture' });
  await opener.click();
  await panel.getByText('Make it').click();
  await panel.getByText('Describe the picture in a few words first.').waitFor();
  // An empty description is refused on the page, before a request that could cost something.
  expect(open.callsOf('imageGenerate')).toEqual([]);

  await panel.getByLabel("What it's for").selectOption('thumbnail');
  // Choosing what the picture is for also chooses a fitting size, and the price follows: $0.005 is
  // that of `thumb`.
  expect(await panel.getByLabel('Size').inputValue()).toBe('thumb');
  await panel.getByText('About $0.005.').waitFor();
  await panel.getByLabel('Describe the picture').fill('a red wall');
  await open.page.keyboard.press('Enter');
  await panel.getByText('Close').click();
  await opener.click();
  await panel.getByText('Making your picture…').waitFor();
  making.give(made);
  // The charge of 0.0031 is rounded up to a tenth of a cent, so the page never names less than was
  // taken.
  await panel.getByText('Done! It used $0.004 of credit.').waitFor();
  await panel.getByText('Save', { exact: true }).click();
  await panel.getByText('Show file').click();
  expect(open.callsOf('imageShow')).toEqual([[file]]);
  // Saving asks for the chosen 96 × 54, not for the 30 × 20 that the reply happens to have.
  expect(open.callsOf('imageSave')[0]).toMatchObject([
    { width: 96, height: 54, prompt: 'a red wall', use: 'thumbnail' },
  ]);

  await panel.getByText('Use in my game').click();
  await panel.getByText('Your Build is still running.').waitFor();
  await panel.getByText('Close').click();
  await opener.click();
  await panel.getByAltText('Your new picture').waitFor();
  // The picture outlasts the closing of the panel, the choice of size does not: it was `thumb`
  // before.
  expect(await panel.getByLabel('Size').inputValue()).toBe('square1024');
  const used = { engine: 'godot', file, text: 'Added to your game as res://art/a.png' } as const;
  const use = later<ImageUseReply>();
  open.answer({ imageUse: () => use.reply });
  // A double click is one wish.
  await panel.getByText('Use in my game').dblclick();
  // Given only after both clicks. If each of them counted, the note would stand in the prompt
  // twice. It goes below the words already there, and nothing is sent yet.
  use.give({ ok: true, ...used, note: '[I made a picture]' });
  await expect.poll(() => open.page.inputValue('#prompt')).toBe('Look:\n\n[I made a picture]');
  expect((await open.lines('.st')).at(-1)).toBe(
    '🎨 Added to your game as res://art/a.png Tell the AI what to do with it, then press Send.',
  );
});
