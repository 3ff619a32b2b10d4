import { createHash, randomBytes } from 'node:crypto';
import { gzipSync } from 'node:zlib';
import { type Answer, type ApiRequest, type Intercept, listen, ok, type Routes } from '../http';

type Creator = { userId: string } | { groupId: string };

export interface RobloxAsset {
  id: string;
  /** As Roblox names it: Place, Mesh, Image, Audio, Model, Decal. */
  type: string;
  name: string;
  creator: Creator;
  /** Left out, it cannot be downloaded. */
  bytes?: Uint8Array;
}

/** A game that the player ticks on the page where they choose what to share. */
export interface RobloxGame {
  universeId: string;
  name: string;
  /** The asset that holds its place. */
  placeId: string;
  visibility?: 'PUBLIC' | 'PRIVATE';
}

export interface RobloxWorld {
  player: { userId: string; name: string; displayName: string };
  /** The groups whose games they share. */
  groupIds?: string[];
  games: RobloxGame[];
  assets: RobloxAsset[];
}

interface RobloxOptions {
  world: RobloxWorld;
  log: (line: string) => void;
  /** Left out: a free one. */
  port?: number;
  /** How long a token lasts. */
  tokenSeconds?: number;
  /** Sends downloads packed, as the real one often does. */
  packed?: boolean;
  /** For tests: sees every request, and may answer in the place of its route. */
  intercept?: Intercept;
  now?: () => number;
}

interface Grant {
  challenge: string;
  redirectUri: string;
}

/**
 * Roblox for this computer: what the import asks the real one, with real rules for its codes and tokens.
 * Whoever is sent here to sign in is sent back at once.
 */
export async function startRoblox(options: RobloxOptions) {
  const { world, log, port = 0, tokenSeconds = 900, packed = false, now = Date.now } = options;
  const codes = new Map<string, Grant>();
  /** By their access token. A refresh token works once. */
  const sessions = new Map<string, { refresh: string; until: number }>();
  const assets = new Map(world.assets.map((asset) => [asset.id, asset]));
  const url = () => server.url;

  function newTokens(): Answer {
    const access = newSecret();
    const refresh = newSecret();
    sessions.set(access, { refresh, until: now() + tokenSeconds * 1000 });
    return ok({
      access_token: access,
      refresh_token: refresh,
      token_type: 'Bearer',
      expires_in: tokenSeconds,
    });
  }

  function endSession(refresh: string): boolean {
    const found = [...sessions].find(([, session]) => session.refresh === refresh);
    return found !== undefined && sessions.delete(found[0]);
  }

  const isValid = (access: string) => (sessions.get(access)?.until ?? 0) > now();
  const signedIn =
    (answer: (request: ApiRequest) => Answer) =>
    (request: ApiRequest): Answer => {
      const access = request.headers.authorization?.replace('Bearer ', '') ?? '';
      return isValid(access) ? answer(request) : problem(401, 'invalid_token');
    };

  const signIn: Routes = {
    'GET /oauth/v1/authorize': ({ query }) => {
      const back = new URL(query.get('redirect_uri') ?? '');
      const code = newSecret();
      codes.set(code, {
        challenge: query.get('code_challenge') ?? '',
        redirectUri: back.href,
      });
      back.searchParams.set('code', code);
      back.searchParams.set('state', query.get('state') ?? '');
      return { ...problem(302, ''), headers: { location: back.href } };
    },
    'POST /oauth/v1/token': (request) => {
      const form = formOf(request);
      if (form.grant_type === 'refresh_token') {
        return endSession(form.refresh_token ?? '') ? newTokens() : problem(400, 'invalid_grant');
      }
      const grant = codes.get(form.code ?? '');
      codes.delete(form.code ?? '');
      const digest = createHash('sha256').update(form.code_verifier ?? '');
      const isRight =
        grant?.challenge === digest.digest('base64url') && grant.redirectUri === form.redirect_uri;
      return isRight ? newTokens() : problem(400, 'invalid_grant');
    },
    'POST /oauth/v1/token/resources': (request) => {
      if (!isValid(formOf(request).token ?? '')) return problem(400, 'invalid_token');
      const ids = world.games.map((game) => game.universeId);
      const owners = [
        { id: world.player.userId, type: 'User' },
        ...(world.groupIds ?? []).map((id) => ({ id, type: 'Group' })),
      ];
      return ok({
        resource_infos: owners.map((owner) => ({ owner, resources: { universe: { ids } } })),
      });
    },
    'GET /oauth/v1/userinfo': signedIn(() => {
      const { userId, name, displayName } = world.player;
      return ok({ sub: userId, preferred_username: name, nickname: displayName });
    }),
    'POST /oauth/v1/token/revoke': (request) => {
      endSession(formOf(request).token ?? '');
      return ok({});
    },
  };

  const openCloud: Routes = {
    'GET /cloud/v2/universes/:id': signedIn(({ params: { id } }) => {
      const game = world.games.find((each) => each.universeId === id);
      if (!game) return problem(404, 'NOT_FOUND');
      return ok({
        path: `universes/${id}`,
        displayName: game.name,
        visibility: game.visibility ?? 'PUBLIC',
        rootPlace: `universes/${id}/places/${game.placeId}`,
      });
    }),
    'GET /assets/v1/assets/:id': signedIn(({ params: { id = '' } }) => {
      const asset = assets.get(id);
      if (!asset) return problem(404, 'NOT_FOUND');
      const { type, name, creator } = asset;
      return ok({
        assetId: id,
        assetType: type,
        displayName: name,
        creationContext: { creator },
      });
    }),
    'GET /asset-delivery-api/v1/assetId/:id': signedIn(({ params: { id = '' } }) =>
      assets.get(id)?.bytes
        ? ok({ location: `${url()}/content/${id}` })
        : problem(404, 'NOT_FOUND'),
    ),
    'GET /content/:id': ({ params: { id = '' } }) => {
      const bytes = assets.get(id)?.bytes;
      if (!bytes) return problem(404, 'NOT_FOUND');
      const content = packed ? gzipSync(bytes) : bytes;
      return { status: 200, type: 'application/octet-stream', content };
    },
  };

  const server = await listen({
    routes: [signIn, openCloud],
    port,
    log,
    intercept: options.intercept,
  });
  return server;
}

function formOf(request: ApiRequest): Record<string, string> {
  return Object.fromEntries(new URLSearchParams(Buffer.from(request.bytes).toString()));
}

function problem(status: number, error: string) {
  return { status, json: { error } };
}

function newSecret(): string {
  return randomBytes(24).toString('base64url');
}
