/*
 * Answers the bridge's publishing requests: facts for the publish form, an automatic picture, the
 * publish itself, and copying or opening a play link. `publish-game` first looks for reasons to
 * refuse, then takes the build hold and passes control to the inner `publish`. That sends a Roblox
 * listing, or packs and uploads a Godot project and afterwards uses the id it got for the
 * follow-up work. What fails under the hold is turned into a reply by `refusal`, not thrown to the
 * caller. The `publishing` flag is shared, so no automatic picture is started while a publish
 * runs.
 */
import { randomUUID } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Handlers, Send } from '../../../common/bridge';
import { BUSY, IMPORTING } from '../../../common/build';
import { cut } from '../../../common/cut';
import {
  LIMITS,
  type PublishedBefore,
  type PublishInfo,
  type PublishReply,
  type PublishRequest,
  type ThumbReply,
} from '../../../common/games/publishing';
import { messageOf } from '../../../common/message-of';
import { type Account, isPlayUrl, type Settings } from '../../app';
import { type BuildState, isNamed, type OpenGame } from '../../build';
import { FileSandbox, type GodotRunner, type GodotRuntime, hasProject } from '../../engines';
import type { GameKeeper } from '../game-keeper';
import type { GameLibrary } from '../library';
import { addNet } from '../online/add-net';
import { hasNet, usesNet, writeNetConfig } from '../online/net-addon';
import { sendRemixSource } from '../remix';
import { takeName } from '../take-name';
import { missingMedia } from './missing-media';
import { PublishError } from './publish-error';
import { publishGodot, publishRoblox } from './publish-game';
import {
  begunFile,
  projectMetaFile,
  readMeta,
  robloxListing,
  robloxStoreFile,
} from './publish-records';
import { type PublishMeta, thumbFromDataUrl } from './upload';

export interface PublishServices {
  game: Pick<OpenGame, 'curEngine' | 'godotSandbox' | 'webGame' | 'gameCtx'>;
  /**
   * `hold` answers a function that ends the hold, or nothing when it cannot be had; whoever gets
   * the function must call it.
   */
  state: Pick<BuildState, 'building' | 'hold'>;
  runner: Pick<GodotRunner, 'precheck' | 'importChanges' | 'run' | 'screenshot'>;
  runtime: Pick<GodotRuntime, 'resolve'>;
  settings: Pick<Settings, 'publicSettings' | 'getAccountToken'>;
  account: Pick<Account, 'endSignIn' | 'isCurrent'>;
  library: GameLibrary;
  keeper: Pick<GameKeeper, 'saveToAccount'>;
  /** The import from Roblox is just writing the open Godot game. */
  isImporting(): boolean;
  serverUrl: string;
  userData: string;
  copyText(text: string): void;
  openLink(url: string): Promise<void>;
  send: Send;
  log(line: string): void;
}

/** More than the fields take, so that they are refused by name and not cut without a word. */
const TITLE_CUT = 80;
const DESCRIPTION_CUT = 600;
const PICTURE_SECONDS = 3;
/**
 * The picture must stay below this: one of exactly 4,194,304 bytes is already turned down.
 */
const PICTURE_BYTES = 4 * 1024 * 1024;
const WEB_GAME_OPEN =
  'Web games cannot be published yet. Press Close beside the web game first to publish your other game.';

/** Putting the open game online. One at a time, and nothing else changes a game meanwhile. */
export function publishHandlers(services: PublishServices) {
  const { game, state, runner, settings, serverUrl, userData, send, log } = services;
  // Belongs to this one call of `publishHandlers`, so a second set of handlers would not see it.
  let publishing = false;

  // The player's own name for it: a ready-to-play game's project keeps the one that it was made with.
  const suggestTitle = (root: string) =>
    services.library.games.nameOf(`godot:${root}`) || titleOf(root);
  // Null while a web game is open, even if a Godot project lies behind it, so no handler works on
  // a project that the player is not looking at.
  const projectRoot = () => (game.webGame() ? null : (game.godotSandbox()?.root ?? null));

  // Runs with the hold already taken by `publish-game`. The Roblox branch returns early, as it has
  // no folder to pack; the Godot branch packs, uploads, and then does what needs the id of the
  // published game. Anything thrown here reaches the player through `refusal`.
  async function publish(meta: PublishMeta, token: string, thumb: Buffer | null) {
    const onProgress = (progress: Parameters<typeof send<'publish-progress'>>[1]) =>
      send('publish-progress', progress);
    const common = { serverUrl, token, meta, thumb, onProgress };
    if (game.curEngine() !== 'godot') {
      const place = (await game.gameCtx())?.key;
      return publishRoblox({ ...common, storeFile: robloxStoreFile(userData), place });
    }

    // Read once and used to the end: asking again after an await could give the folder of another
    // game.
    const root = projectRoot();
    if (!root) throw new Error('The project folder is not ready.');
    if (services.isImporting()) throw new Error(IMPORTING.text);
    // Asked for now: the player may open another game before the last step.
    const published = await game.gameCtx();
    // A random name for each publish, so its packs cannot mix with those of an earlier one that
    // was cut off.
    const packs = join(tmpdir(), `bvl-web-${randomUUID()}`);
    // Notes the publish as under way, with its folder and its packs, before either is worked on.
    // The function that comes back takes the note away again.
    const isDone = services.library.underWay.begin({
      kind: 'publish',
      name: meta.title,
      root,
      packs,
    });
    try {
      // Has to come before packing, or the pack would go online without what this adds to the
      // project.
      if (meta.kind === 'multiplayer') addNet(services);
      const templateDir = join(userData, 'godot', 'web-template');
      const done = await publishGodot({
        ...common,
        runner,
        root,
        templateDir,
        packs,
        begunFile: begunFile(userData),
      });
      // From here on the game is online. `published` is the game as it was when the publish began,
      // and a game without a name of its own takes the title it was published under.
      if (published) {
        if (!isNamed(published)) takeName(published, meta.title.trim());
        void sendRemixSource(services.library, done.id, published, meta.title).catch(log);
      }
      // The id is known only after the upload, so this is written into the project now and not
      // before packing. It asks the folder and not `meta.kind`, so a project that already had the
      // add-on gets its id too.
      if (hasNet(root)) writeNetConfig(new FileSandbox(root), { api: serverUrl, gameId: done.id });
      // From another computer the same game is to be updated. Nothing is saved while this one is held.
      if (published) setImmediate(() => void services.keeper.saveToAccount(published));
      // The `setImmediate` callback runs after the promise steps that follow this return. By then
      // the `finally` of `publish-game` has called `letGo`, and the save no longer meets the hold.
      return done;
    } finally {
      // Runs after a failure as well, else the publish would stay noted as under way.
      isDone();
    }
  }

  return {
    'publish-info': async (): Promise<PublishInfo> => {
      const engine = game.curEngine();
      const { signedIn, username } = settings.publicSettings();
      const common = { engine, signedIn, username, limits: LIMITS };
      if (engine === 'roblox') {
        // Without an open game the key is undefined, and `robloxListing` then falls back to the
        // last listing.
        const place = (await game.gameCtx())?.key;
        return { ...common, hasProject: true, saved: robloxListing(userData, place) };
      }
      // With no project open the answer still has its full shape: no project, nothing saved, an
      // empty title, nothing missing, and `playsAlone` false.
      const root = projectRoot();
      return {
        ...common,
        hasProject: root !== null && hasProject(root),
        godotReady: services.runtime.resolve().ok,
        saved: root ? (readMeta(projectMetaFile(root)) as PublishedBefore | null) : null,
        suggestedTitle: root ? suggestTitle(root) : '',
        missing: root ? missingMedia(root) : [],
        playsAlone: root !== null && !usesNet(root),
      };
    },

    'publish-auto-thumb': async (): Promise<ThumbReply> => {
      const root = projectRoot();
      // A Build or a publish may be using the project at this moment, so no picture is taken then.
      // The form gets a plain `ok: false`, without a text.
      if (state.building || publishing || !root || !hasProject(root)) return { ok: false };
      const outFile = join(userData, 'shots', 'publish-thumb.png');
      try {
        // The last game's picture would pass for this one's.
        await rm(outFile, { force: true });
        const shot = await runner.screenshot(root, { seconds: PICTURE_SECONDS, outFile });
        const picture = shot.ok ? await readFile(outFile) : null;
        if (!picture || picture.length >= PICTURE_BYTES) return { ok: false };
        return { ok: true, dataUrl: `data:image/png;base64,${picture.toString('base64')}` };
      } catch {
        return { ok: false };
      }
    },

    'publish-game': async (asked: PublishRequest): Promise<PublishReply> => {
      // From this check to `publishing = true` nothing is awaited, so two requests that arrive
      // together cannot both get through. An `await` put in between would open that gap.
      if (publishing) return { ok: false, text: 'Already publishing…' };
      if (state.building) return BUSY;
      const token = settings.getAccountToken();
      if (!token) {
        return { ok: false, code: 'signed_out', text: 'Sign in to publish your game.' };
      }
      if (game.webGame()) return { ok: false, text: WEB_GAME_OPEN };
      // The last check, because it is the one that takes something: a refusal after it would have
      // to let go first.
      const letGo = state.hold();
      if (!letGo) return BUSY;
      publishing = true;
      try {
        // The request may be missing or have fields of other types. Text fields become strings,
        // any `kind` but `multiplayer` counts as `single`, and a `thumb` that is no usable picture
        // becomes null, so the game goes up without one.
        const { title, description, kind, thumb, asNew, robloxUrl } = asked ?? {};
        const meta: PublishMeta = {
          title: cut(String(title ?? ''), TITLE_CUT),
          description: cut(String(description ?? ''), DESCRIPTION_CUT),
          kind: kind === 'multiplayer' ? 'multiplayer' : 'single',
          asNew: Boolean(asNew),
          robloxUrl,
        };
        const { url, id, note, updated } = await publish(meta, token, thumbFromDataUrl(thumb));
        log(`Published: ${url}`);
        return { ok: true, url, id, note, updated, kind: meta.kind };
      } catch (error) {
        return refusal(error, token);
      } finally {
        // Both are undone whatever happened; otherwise one failed publish would block later ones
        // and Builds.
        publishing = false;
        letGo();
      }
    },

    'publish-copy': (url) => {
      // The link comes in with the request, so it is compared with this server's play links before
      // it reaches the clipboard.
      if (!isPlayUrl(url, serverUrl)) return false;
      services.copyText(url);
      return true;
    },

    'publish-open': async (url) => {
      if (!isPlayUrl(url, serverUrl)) return false;
      await services.openLink(url);
      return true;
    },
  } satisfies Partial<Handlers>;

  // Turns an error into the reply. Errors other than `PublishError` give their text alone; a
  // status other than 401 adds the code. For a 401, `endSignIn` is given the token that this
  // publish began with, and its answer decides whether the sign-out is announced.
  function refusal(error: unknown, token: string): PublishReply {
    const text = messageOf(error);
    if (!(error instanceof PublishError)) return { ok: false, text };
    if (error.status !== 401) return { ok: false, code: error.code, text };
    if (services.account.endSignIn(token)) {
      send('signed-out');
      return { ok: false, code: error.code, text };
    }
    // Another account is signed in by now, and stays so.
    return { ok: false, text };
  }
}

/**
 * Reads the name from the project file: `config/name="Lava"` gives `Lava`. A missing file or a
 * missing line gives an empty string.
 */
function titleOf(root: string): string {
  const file = join(root, 'project.godot');
  const project = existsSync(file) ? readFileSync(file, 'utf8') : '';
  return /^config\/name *= *"([^"]*)"/m.exec(project)?.[1] ?? '';
}
