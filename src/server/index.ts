import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { IceServer } from '../common/social/calls';
import { accountRoutes } from './accounts/account-routes';
import { createAccounts } from './accounts/accounts';
import type { Ai, AiRequest } from './ai/ai';
import { buildRoutes } from './ai/build-routes';
import { createBuilder } from './ai/builder';
import { ownBuilders } from './ai/own-builders';
import { type ProviderSettings, providerAi } from './ai/provider';
import { type Script, scriptedAi } from './ai/script';
import { walletRoutes } from './credits/wallet-routes';
import { createWallets } from './credits/wallets';
import { confirmRoutes } from './family/confirm-routes';
import { createDoings } from './family/doings';
import { createFamily } from './family/family';
import { createAccountEnd } from './games/account-end';
import { arcadeRoutes } from './games/arcade-routes';
import { earnRoutes, sellItem } from './games/earn-routes';
import { gameRoutes } from './games/game-routes';
import { grownUpsOnly } from './games/grown-ups-only';
import { itemRoutes } from './games/item-routes';
import { createLibrary } from './games/library';
import { createOnlinePlans } from './games/online-plans';
import { onlineRoutes, startPaidPlan } from './games/online-routes';
import { createPayments } from './games/payments';
import { playRoutes } from './games/play-routes';
import { publishRoutes } from './games/publish-routes';
import { createPublished } from './games/published';
import { createRelay } from './games/relay';
import { createRemixes } from './games/remixes';
import { createShop } from './games/shop';
import { ENGINE_FILES, ENGINE_NOTICE, webEngineRoutes } from './games/web-engine';
import { type Intercept, type Listening, type ListenOptions, listen } from './http';
import { kitRoutes } from './kit/kit-routes';
import { createPhoneJobs, type PhoneJobs } from './phone/jobs';
import { phoneRoutes } from './phone/phone-routes';
import { pictureRoutes } from './pictures/picture-routes';
import { pictureProvider } from './pictures/provider';
import { createPictureCheck } from './safety/pictures';
import { siteRoutes } from './site-routes';
import { createSocial } from './social';
import { openStore } from './store';
import { takeOverFiles } from './take-over';

export type { Script, ScriptedReply } from './ai/script';
export { sampleWorld, startRoblox } from './roblox';

export interface ServerOptions {
  /** Where accounts and everything else lie; a server started on the same folder goes on with them. */
  stateFolder: string;
  /** Left out: the one of the last start, so that links to games go on working; else a free one. */
  port?: number;
  log: (line: string) => void;
  /** The file with Godot's engine for the browser; without it no game can be published or played. */
  webEngine?: string;
  /** The licence of that engine, for whoever plays a published game. */
  engineNotice?: string;
  /** The file with the furniture library; without it the catalog has only a few models of our own. */
  furniture?: string;
  /** The user name of the account that counts as the owner, if it is there at the start. */
  owner?: string;
  /** What an account gets on its first sign-in, in US dollars. */
  starterUsd?: number;
  /** Who answers the AI steps; without one the builder of this server does. */
  provider?: ProviderSettings;
  /** The builder as a program, which then runs for each player apart; left out, it runs in the server. */
  builder?: string;
  /** Servers that help the two computers of a call to find each other; on one machine none is needed. */
  ice?: IceServer[];
  /** For tests: the replies of the AI, in place of provider and builder. */
  script?: Script;
  /** For tests: answers any request in place of its route, such as with `{ broken: 'silence' }`. */
  intercept?: Intercept;
  now?: () => number;
}

export interface RunningServer {
  url: string;
  /** With a script: every AI step that came in, oldest first. */
  aiRequests: AiRequest[];
  /** What the phone app would ask for. There is none for this server, so its tests do. */
  phone: PhoneJobs;
  close(): Promise<void>;
}

/** All that a published game needs: its page, the engine, its passes, its rooms, and paying. */
const GAME_ROUTES = [
  'GET /play/:id',
  'GET /play/:id/game.pck',
  'GET /play/:id/picture',
  `GET ${ENGINE_FILES}/:file`,
  `GET ${ENGINE_NOTICE}`,
  'GET /games/:id/passes/mine',
  'GET /mp/:id/ws',
  'GET /pay/:token',
  'POST /pay/:token',
];

/**
 * Where whole games, pictures and videos arrive. Everywhere else a body is small: going through a text of
 * many millions of letters would keep everybody waiting.
 */
const WITH_FILES = [
  'POST /build',
  'POST /vision/describe',
  'POST /remote/pc/progress',
  'POST /remote/pc/finish',
  'PUT /sync/games/:id',
  'POST /remix/src/:published',
  'PUT /games/:id/pck/:version/:part',
  'PUT /games/:id/thumb',
  'POST /social/profile/photo',
  'POST /social/media',
  'POST /social/media/:id/part',
  'POST /social/dating/photos',
];

/** The product server for this computer: the same calls, with real state, on loopback only. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { stateFolder, port, log, owner, starterUsd = 5, ice = [], now = Date.now } = options;
  const store = openStore(join(stateFolder, 'store.db'));
  const aiRequests: AiRequest[] = [];
  const closing = new AbortController();
  try {
    const accounts = createAccounts(store, now);
    const wallets = createWallets(store, now);
    const phone = createPhoneJobs(store, now);
    const family = createFamily(store, now);
    const doings = createDoings(store, now);
    const library = createLibrary(store, now);
    const provider = options.provider && pictureProvider(options.provider, log);
    const remixes = createRemixes(store, (player, creator) => social.may.buildOn(player, creator));
    const published = createPublished({
      store,
      now,
      folder: join(stateFolder, 'published'),
      listGame: (creator, id, title) => remixes.publish(creator, id, '', title),
    });
    const plans = createOnlinePlans(store, now);
    const shop = createShop(store, family, now);
    const checkPictures = createPictureCheck(accounts, provider, log);
    const noPay = 'Go on without paying';
    const social = createSocial({
      store,
      accounts,
      family,
      doings,
      library,
      published,
      log,
      ice,
      now,
      money: createAccountEnd({ store, published, plans, now }),
      folder: join(stateFolder, 'social'),
      checkPictures,
    });
    const payments = createPayments(store, {
      plan: { press: noPay, done: startPaidPlan(plans) },
      buy: { press: noPay, done: sellItem({ plans, published, shop }) },
      payout: {
        press: 'Finish without a bank account',
        done: (id) => shop.finishPayout(Number(id)),
      },
      dashboard: null,
    });
    const money = {
      accounts,
      family,
      published,
      plans,
      payments,
      shop,
      grownUpsOnly: grownUpsOnly(family, log),
    };
    const relay = createRelay({ plans, now, isPublished: (id) => Boolean(published.find(id)) });
    const routes = [
      accountRoutes(accounts, wallets, starterUsd),
      siteRoutes(join(stateFolder, 'update')),
      walletRoutes(accounts, wallets, now),
      gameRoutes({ accounts, library, remixes, problemIn: social.problemIn }),
      publishRoutes(accounts, published, { problemIn: social.problemIn, checkPictures }),
      playRoutes(published, family, shop),
      confirmRoutes(family, social.confirmed),
      ...social.routes,
      onlineRoutes(money),
      itemRoutes({ ...money, problemIn: social.problemIn }),
      earnRoutes(money),
      webEngineRoutes(options.webEngine, options.engineNotice),
      kitRoutes(accounts, options.furniture),
      arcadeRoutes,
      payments.routes,
      buildRoutes({
        store,
        accounts,
        wallets,
        ai: chooseAi(options, aiRequests, closing.signal),
        built: doings.noteBuild,
      }),
      pictureRoutes({ store, accounts, wallets, now, provider }),
      phoneRoutes(accounts, phone),
    ];
    takeOverFiles(stateFolder, store, wallets);
    if (owner) accounts.nameOwner(owner);
    const { url, close } = await listenAgain(join(stateFolder, 'port'), port, {
      routes,
      log,
      folder: stateFolder,
      sockets: relay.sockets,
      forGames: GAME_ROUTES,
      mayBeLong: (route, request) =>
        WITH_FILES.includes(route) && accounts.of(request) !== undefined,
      intercept: options.intercept,
    });
    const stopSocial = social.start();
    return {
      url,
      aiRequests,
      phone,
      close: () => {
        closing.abort();
        relay.close();
        stopSocial();
        return close().finally(store.close);
      },
    };
  } catch (error) {
    store.close();
    throw error;
  }
}

async function listenAgain(
  portFile: string,
  port: number | undefined,
  options: Omit<ListenOptions, 'port'>,
): Promise<Listening> {
  // A power cut can leave the file without its number.
  const last = (existsSync(portFile) && Number(readFileSync(portFile, 'utf8'))) || 0;
  const listening = await listen({ ...options, port: port ?? last }).catch((error) => {
    // Another program may have it by now.
    if (port !== undefined || !last) throw error;
    return listen({ ...options, port: 0 });
  });
  writeFileSync(portFile, new URL(listening.url).port);
  return listening;
}

function chooseAi(
  { script, provider, builder, log }: ServerOptions,
  requests: AiRequest[],
  closing: AbortSignal,
): Ai {
  if (script) return scriptedAi(script, requests);
  if (provider) return providerAi(provider, log);
  return builder ? ownBuilders(builder, closing) : createBuilder();
}
