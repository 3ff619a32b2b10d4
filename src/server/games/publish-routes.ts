import { checkFields, LIMITS, robloxLink } from '../../common/games/publishing';
import type { Accounts } from '../accounts/accounts';
import { type ApiRequest, ok, type Routes, refuse, text } from '../http';
import { dataAddress, pictureFrom } from '../safety/jpeg';
import type { PictureCheck } from '../safety/pictures';
import type { TextCheck } from '../safety/words';
import { CHUNK, type Publication, type Published } from './published';

const PACK_MARK = 'GDPC';
const GONE = refuse(404, 'That upload is not there any more. Press Publish to try again.');

/** Putting games on the web. A game is played at the link that `finalize` answers. */
export function publishRoutes(
  accounts: Accounts,
  published: Published,
  { problemIn, checkPictures }: { problemIn: TextCheck; checkPictures: PictureCheck },
): Routes {
  return {
    'POST /games/publish': accounts.signedIn(({ body }, account) => {
      const game = publicationOf(body);
      const problem =
        checkFields(game) ?? problemIn(account, game.title) ?? problemIn(account, game.description);
      if (problem) return refuse(400, problem, { code: 'bad_text' });
      if (game.engine === 'roblox' && !game.robloxUrl) {
        return refuse(400, 'That is no link of a Roblox game.', { code: 'bad_link' });
      }
      const packBytes = game.engine === 'godot' ? Number(body.pckBytes) : 0;
      if (
        game.engine === 'godot' &&
        !(Number.isInteger(packBytes) && packBytes > PACK_MARK.length)
      ) {
        return refuse(400, 'That is no packed game.');
      }
      if (packBytes > LIMITS.maxMB * 1024 * 1024) {
        return refuse(413, 'Your game is too big to publish.', { code: 'too_big' });
      }
      const oldId = body.asNew === true ? '' : text(body.id);
      return ok({ ...published.begin(account, game, { oldId, packBytes }), chunkMax: CHUNK });
    }),

    'PUT /games/:id/pck/:version/:part': accounts.signedIn(async ({ params, bytes }, account) => {
      const [version, part] = [Number(params.version), Number(params.part)];
      if (!Number.isInteger(version) || !Number.isInteger(part)) return GONE;
      if (part === 0 && Buffer.from(bytes.subarray(0, 4)).toString('latin1') !== PACK_MARK) {
        return refuse(400, 'That is no packed game.');
      }
      const isTaken = await published.addPart(account, { id: params.id!, version, part }, bytes);
      return isTaken ? ok({}) : GONE;
    }),

    'PUT /games/:id/thumb': accounts.signedIn(async ({ params, bytes }, account) => {
      const picture = bytes.length <= LIMITS.thumbBytes && pictureFrom(Buffer.from(bytes));
      if (!picture) return refuse(400, 'That picture cannot be used.');
      const problem = await checkPictures(account, [dataAddress(picture.bytes)]);
      if (problem) return refuse(422, problem);
      return (await published.setPicture(account, params.id!, picture.bytes)) ? ok({}) : GONE;
    }),

    'POST /games/:id/finalize': accounts.signedIn(async (request, account) => {
      const { params, body } = request;
      const game = await published.finish(account, params.id!, Number(body.version));
      return game ? ok({ url: playLink(request, game.id) }) : GONE;
    }),
  };
}

/** Where a game is played: at the address by which this server was asked. */
export function playLink({ headers }: ApiRequest, id: string): string {
  return `http://${headers.host}/play/${id}`;
}

/** Where only this game is: a site of its own to the browser, with saves of its own. */
export function gameOrigin({ headers }: ApiRequest, id: string): string {
  return `http://${id}.localhost:${headers.host!.split(':').at(-1)}`;
}

/** The type of a picture by its first bytes; null for anything else. */
export function pictureType(bytes: Uint8Array): string | null {
  const start = Buffer.from(bytes.subarray(0, 12)).toString('latin1');
  if (start.startsWith('\x89PNG')) return 'image/png';
  if (start.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  return start.startsWith('RIFF') && start.endsWith('WEBP') ? 'image/webp' : null;
}

function publicationOf(body: Record<string, unknown>): Publication {
  const engine = body.engine === 'roblox' ? 'roblox' : 'godot';
  return {
    engine,
    title: text(body.title).trim(),
    description: text(body.description).trim(),
    kind: body.kind === 'multiplayer' ? 'multiplayer' : 'single',
    robloxUrl: engine === 'roblox' ? (robloxLink(body.robloxUrl) ?? '') : '',
  };
}
