import { readFile } from 'node:fs/promises';
import { unzipSync } from 'fflate';
import { TEMPLATE_PATH } from '../../common/games/web-engine';
import { type Routes, refuse } from '../http';

/** Where the pages that play games find the engine's pieces. */
export const ENGINE_FILES = '/play-engine';

const TYPES: Record<string, string> = { js: 'text/javascript', wasm: 'application/wasm' };
const MISSING = refuse(404, 'The web engine is not on this computer.');

/** What the engine's makers ask everybody to pass on with it. */
export const ENGINE_NOTICE = `${ENGINE_FILES}/notice`;

/** Hands out the engine for the browser: whole to the application, in pieces to the pages that play. */
export function webEngineRoutes(zip: string | undefined, notice: string | undefined): Routes {
  let pieces: Promise<Record<string, Uint8Array>> | undefined;
  const unpacked = () => {
    pieces ??= readFile(zip!).then((bytes) => unzipSync(bytes));
    return pieces.catch(() => {
      // It may still be on its way to this computer.
      pieces = undefined;
      return {};
    });
  };

  return {
    [`GET ${TEMPLATE_PATH}`]: async () => {
      const content = zip && (await readFile(zip).catch(() => null));
      return content ? { status: 200, type: 'application/zip', content } : MISSING;
    },

    [`GET ${ENGINE_NOTICE}`]: () =>
      notice ? { status: 200, type: 'text/plain; charset=utf-8', content: notice } : MISSING,

    [`GET ${ENGINE_FILES}/:file`]: async ({ params }) => {
      const files: Record<string, Uint8Array> = zip ? await unpacked() : {};
      const content = Object.hasOwn(files, params.file!) && files[params.file!];
      const type = TYPES[params.file!.split('.').at(-1)!];
      return content && type ? { status: 200, type, content } : MISSING;
    },
  };
}
