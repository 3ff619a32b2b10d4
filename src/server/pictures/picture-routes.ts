import { randomInt } from 'node:crypto';
import type { Account, Accounts } from '../accounts/accounts';
import { hasCredits, planRecord } from '../credits/wallet';
import type { Wallets } from '../credits/wallets';
import { type Answer, ok, type Routes, refuse, text } from '../http';
import type { Store } from '../store';
import { draw } from './drawing';
import { refusalFor } from './for-children';
import { createHourly, PER_HOUR, type PictureWork } from './hourly';
import type { PictureProvider } from './provider';
import { describeBySize } from './reading';

interface PictureRouteServices {
  store: Store;
  accounts: Accounts;
  wallets: Wallets;
  /** Who reads and makes pictures first; without one the server does it alone. */
  provider?: PictureProvider;
  now: () => number;
}

const READING_USD = 0.001;
const MAX_SIDE = 1024;
const MAX_KB = 1500;
const VIDEO_SECONDS = 30;
const MAX_PROMPT = 500;
const PICTURE = /^data:image\/(?:png|jpeg|webp);base64,/;

const SIZES = [
  { id: 'square1024', w: 1024, h: 1024, label: 'Big (1024 × 1024)', est_usd: 0.004 },
  { id: 'square512', w: 512, h: 512, label: 'Small (512 × 512)', est_usd: 0.002 },
  { id: 'thumb', w: 1920, h: 1080, label: 'Wide (1920 × 1080)', est_usd: 0.005 },
];
const USES = [
  { id: 'any', label: 'Anything' },
  { id: 'logo', label: 'Game logo' },
  { id: 'icon', label: 'Icon for a button' },
  { id: 'texture', label: 'Sign or decal' },
  { id: 'thumbnail', label: 'Thumbnail' },
];
const STYLES = [
  { id: 'none', label: 'Normal' },
  { id: 'pixel', label: 'Pixel art' },
];

/** Reading pictures that players attach, and making new ones. */
export function pictureRoutes(services: PictureRouteServices): Routes {
  const { store, accounts, wallets, provider, now } = services;
  const hourly = createHourly(store, now);

  /** Does paid work within the account's limits. Only what worked is charged and counted. */
  async function paid(
    account: Account,
    work: PictureWork,
    usd: number,
    run: () => Promise<Record<string, unknown> | Answer>,
  ): Promise<Answer> {
    if (!hasCredits(wallets.of(account))) {
      return refuse(402, 'You are out of Build Credits.', { code: 'out_of_credits' });
    }
    const giveBack = hourly.take(account, work);
    if (!giveBack) {
      const most = `${PER_HOUR[work]} pictures an hour`;
      return refuse(429, `That was a lot! You can ${work} ${most}. Please wait a bit.`, {
        code: 'rate_limited',
      });
    }
    try {
      const result = await run();
      if ('status' in result || 'broken' in result) {
        giveBack();
        return result as Answer;
      }
      const charged = wallets.charge(account, undefined, usd);
      const wallet = wallets.of(account);
      const bvl = {
        charged_usd: charged,
        balance_usd: wallet.balanceUsd,
        left_this_hour: hourly.left(account, work),
        ...(wallet.plan && { plan: planRecord(wallet) }),
      };
      return ok({ ...result, bvl });
    } catch (error) {
      giveBack();
      throw error;
    }
  }

  return {
    'GET /vision/status': accounts.signedIn((_request, account) =>
      ok({
        enabled: true,
        allowed: true,
        note: '',
        est_usd: READING_USD,
        owner_free: false,
        left_this_hour: hourly.left(account, 'read'),
        max_side: MAX_SIDE,
        max_kb: MAX_KB,
        video_max_sec: VIDEO_SECONDS,
      }),
    ),

    'POST /vision/describe': accounts.signedIn(({ body }, account) => {
      const image = text(body.image);
      const data = image.replace(PICTURE, '');
      if (data === image || !/^[A-Za-z0-9+/]+={0,2}$/.test(data)) return refuse(400, NO_PICTURE);
      if ((data.length * 3) / 4 > MAX_KB * 1024 + 2) {
        return refuse(413, 'That picture is too big. Please try a smaller one.');
      }
      const frames = Math.min(6, Math.max(1, Math.round(Number(body.frames)) || 1));
      return paid(account, 'read', READING_USD, async () => {
        const description =
          (await provider?.describe(image, frames, text(body.hint).slice(0, 300))) ??
          (await describeBySize(image, frames));
        return description ? { description } : refuse(422, NO_PICTURE);
      });
    }),

    'GET /image/status': accounts.signedIn((_request, account) =>
      ok({
        enabled: true,
        allowed: true,
        note: '',
        owner_free: false,
        left_this_hour: hourly.left(account, 'make'),
        per_hour: PER_HOUR.make,
        max_prompt: MAX_PROMPT,
        sizes: SIZES,
        uses: USES,
        styles: STYLES,
      }),
    ),

    'POST /image/generate': accounts.signedIn(({ body }, account) => {
      const prompt = text(body.prompt).trim().slice(0, MAX_PROMPT);
      if (prompt.length < 2) return refuse(400, 'Please describe the picture in a few words.');
      const refusal = refusalFor(prompt);
      if (refusal) return refuse(422, refusal.text, { category: refusal.category });

      const size = SIZES.find(({ id }) => id === body.size) ?? SIZES[0]!;
      const use = text(body.use);
      const style = text(body.style);
      const seed = Number.isInteger(body.seed) ? (body.seed as number) : randomInt(2 ** 31 - 1);
      return paid(account, 'make', size.est_usd, async () => {
        const { w: width, h: height } = size;
        const want = { w: width, h: height };
        const made = await provider?.make(prompt, use, style);
        // Its size is the provider's own: the application fits it to the one that is wanted.
        if (made) return { image: made, width: MAX_SIDE, height: MAX_SIDE, want, seed };
        const drawing = await draw({ prompt, use, style, width, height, seed });
        if (!drawing) return refuse(422, UNKNOWN_THINGS, { category: 'unknown' });
        const image = `data:image/png;base64,${drawing.toString('base64')}`;
        return { image, width, height, want, seed };
      });
    }),
  };
}

const NO_PICTURE = 'That picture could not be read. Please use a PNG, JPG or WebP picture.';
const UNKNOWN_THINGS =
  'I am only the small picture maker of this computer, and I know none of these things. Try animals, food, vehicles or treasure, like “a red dragon” or “a blue potion”.';
