/*
 * Lets players save posts and games, sort them into folders and list them again. The store holds
 * only ids, so each listing looks the things up afresh for the viewer, and what they may not see
 * now is left out while its row stays. Requests pass the sign-in and the check that Friends are
 * open, then have their kind, id or name tidied, and then reach the store. Folder ids from a
 * request are looked up together with the account before they are used.
 */
import type { SocialGame } from '../../../common/social/games';
import { FOLDER_CHARS, type SavedFolder, type SavedKind } from '../../../common/social/saved';
import type { Account, PlayerRoute } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { Area, SocialRoutes } from '../area';
import type { Social } from '../core';
import type { Desk } from '../desk';
import { createSaved, type SavedRow } from './saved-store';

/** A list comes in one piece, so it has an end. */
const MOST = 300;
const MOST_FOLDERS = 50;
const GATED = 'Saved opens when Friends are on.';
const GONE = refuse(404, 'That is not there any more.');
const FULL = refuse(400, 'That list is full. Take something off it first.');
const NOT_SAVED = refuse(404, 'Save it first, then you can put it in a folder.');
const NO_FOLDER = refuse(404, 'That folder is not there any more.');
const NO_NAME = refuse(400, 'Give your folder a name.');
const TOO_LONG = refuse(400, `A folder’s name has ${FOLDER_CHARS} letters at most.`);
const ENOUGH = refuse(400, `You have ${MOST_FOLDERS} folders, the most you can have.`);

const SAID = {
  post: ['Saved. Only you can see it.', 'Taken off Saved.'],
  game: ['It waits for you in Play later.', 'Taken off Play later.'],
} as const;

/** Posts and games that a player keeps for later. Nobody else sees what, or how it is sorted. */
export function savedArea(social: Social): Area & Desk['saved'] {
  const { accounts, desk, games, may, published, store } = social;
  const saved = createSaved(store);

  // Undefined both for a game that is not published and for one whose owner the viewer may not
  // see, so the two look alike to callers.
  function gameOf(viewer: Account, id: string): SocialGame | undefined {
    const game = published.find(id);
    return game && may.seeGame(viewer, { id: game.account }) ? games.card(viewer, game) : undefined;
  }

  /** Only what the viewer may see today: it comes back when they are friends again. */
  const shown = <Item>(
    viewer: Account,
    rows: SavedRow[],
    find: (viewer: Account, id: string) => Item | undefined,
  ) =>
    rows.flatMap(({ id, folder }) => {
      const item = find(viewer, id);
      return item ? { item, folder } : [];
    });

  // Counts only what the viewer can see now: a folder with three saved posts, one of them hidden,
  // shows 2. Each kind is listed and looked up once for all folders and then split by folder id.
  function foldersOf(viewer: Account): SavedFolder[] {
    const folders = saved.folders(viewer);
    // With no folders there is nothing to count, so the list is not read. Items outside folders
    // are dropped here, before each remaining one is looked up.
    const sorted = (kind: SavedKind) =>
      folders.length > 0 ? saved.list(viewer, kind).filter(({ folder }) => folder !== null) : [];
    const posts = shown(viewer, sorted('post'), desk.feed.post);
    const later = shown(viewer, sorted('game'), gameOf);
    return folders.map(({ id, name }) => {
      const here = ({ folder }: { folder: number | null }) => folder === id;
      return { id, name, posts: posts.filter(here).length, games: later.filter(here).length };
    });
  }

  // For routes that need Friends to be open; others get 403. The list of saved things checks for
  // itself, as it answers the same sentence as a note and not as a refusal.
  const open = <Reply>(answer: PlayerRoute<Reply>) =>
    accounts.signedIn<Reply>((request, account) =>
      may.isOpen(account) ? answer(request, account) : refuse(403, GATED),
    );

  /** Makes a folder or gives it another name. */
  const named = <Reply>(
    keep: (account: Account, request: ApiRequest, name: string) => NoInfer<Answer<Reply>>,
  ) =>
    open<Reply>((request, account) => {
      // Trimmed before both checks, so a name of spaces counts as empty and outer spaces do not
      // use up FOLDER_CHARS.
      const name = text(request.body.name).trim();
      if (!name) return NO_NAME;
      return name.length > FOLDER_CHARS ? TOO_LONG : keep(account, request, name);
    });

  // Reads the folders again after the change, so that the answer has the new name and the counts.
  // The id must be of a folder that this account has now, since the result of find is taken as
  // present.
  const answerFolder = (account: Account, id: number, said: string) =>
    ok({ folder: foldersOf(account).find((folder) => folder.id === id)!, text: said });

  return {
    routes: {
      'POST /social/save': open(({ body }, account) => {
        const [kind, id] = [kindIn(body.kind), idIn(body.id)];
        const [kept, gone] = SAID[kind];
        // Anything but true takes it off. This comes before the check that the thing can be seen,
        // so what is gone or hidden can still be removed.
        if (body.on !== true) {
          saved.remove(account, kind, id);
          return ok({ saved: false, text: gone });
        }
        if (!(kind === 'post' ? desk.feed.post(account, id) : gameOf(account, id))) return GONE;
        // Saving again must work even when the list is full: with 300 posts saved, one of those
        // passes and a new one gets FULL. Each kind has its own 300.
        const isNew = !saved.find(account, kind, id);
        if (isNew && saved.list(account, kind).length >= MOST) return FULL;
        saved.add(account, kind, id);
        return ok({ saved: true, text: kept });
      }),

      'POST /social/save/move': open(({ body }, account) => {
        const [kind, id] = [kindIn(body.kind), idIn(body.id)];
        if (!saved.find(account, kind, id)) return NOT_SAVED;
        // null and undefined differ here: null takes the item out of its folder, undefined means
        // that the account has no such folder.
        const folder = body.folder === null ? null : saved.folder(account, body.folder);
        if (folder === undefined) return NO_FOLDER;
        saved.move(account, kind, id, folder?.id ?? null);
        return ok({ text: folder ? `Now in “${folder.name}”.` : 'Taken out of its folder.' });
      }),

      'GET /social/saved': accounts.signedIn(({ query }, account) => {
        if (!may.isOpen(account)) return ok({ note: GATED });
        const asked = query.get('folder');
        const folder = asked === null ? null : saved.folder(account, asked);
        if (folder === undefined) return NO_FOLDER;
        // Without a folder in the query everything of the kind is listed, sorted into a folder or
        // not.
        const inFolder = ({ folder: id }: SavedRow) => folder === null || id === folder.id;
        const kind = kindIn(query.get('kind'));
        const rows = saved.list(account, kind).filter(inFolder);
        const items =
          kind === 'post'
            ? { posts: shown(account, rows, desk.feed.post).map(({ item }) => item) }
            : { games: shown(account, rows, gameOf).map(({ item }) => item) };
        return ok({ folders: foldersOf(account), ...items });
      }),

      'GET /social/saved/folders': open((_request, account) => ok({ folders: foldersOf(account) })),

      'POST /social/saved/folders': named((account, _request, name) => {
        // Counted before the insert, so with 49 folders the fiftieth is made and the next one is
        // refused.
        if (saved.folders(account).length >= MOST_FOLDERS) return ENOUGH;
        return answerFolder(account, saved.makeFolder(account, name), `“${name}” is ready.`);
      }),

      'POST /social/saved/folders/:id': named((account, { params }, name) => {
        // This lookup keeps players to their own folders, because rename goes by the folder's id
        // alone.
        const folder = saved.folder(account, params.id);
        if (!folder) return NO_FOLDER;
        saved.rename(folder, name);
        return answerFolder(account, folder.id, `It is called “${name}” now.`);
      }),

      'DELETE /social/saved/folders/:id': open(({ params }, account) => {
        const folder = saved.folder(account, params.id);
        if (!folder) return NO_FOLDER;
        saved.removeFolder(folder);
        return ok({ text: `“${folder.name}” is gone. What was in it is still saved.` });
      }),
    } satisfies SocialRoutes,

    savedAs: saved.find,

    takeOut(account) {
      const names = new Map(saved.folders(account).map(({ id, name }) => [id, name]));
      // An item outside folders gives false here, and spreading false adds nothing, so its entry
      // has no `folder` at all.
      const inFolder = (folder: number | null) => folder !== null && { folder: names.get(folder) };
      return {
        saved_posts: shown(account, saved.list(account, 'post'), desk.feed.post).map(
          ({ item, folder }) => ({
            text: item.text,
            by: item.author.username,
            ...inFolder(folder),
          }),
        ),
        play_later: shown(account, saved.list(account, 'game'), gameOf).map(({ item, folder }) => ({
          title: item.title,
          ...inFolder(folder),
        })),
      };
    },
  };
}

/**
 * Anything but "game" counts as a post, so a list asked for without a kind shows posts.
 */
const kindIn = (value: unknown): SavedKind => (value === 'game' ? 'game' : 'post');
/** A post's id is a number, a game's a text. */
const idIn = (value: unknown): string => (typeof value === 'number' ? String(value) : text(value));
