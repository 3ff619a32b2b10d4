import { BUSY } from '../../common/build';
import type { AccountGameSummary } from '../../common/games/my-games';
import type { ServerReply } from '../../common/server-reply';
import { folderGame } from '../build';
import {
  folderTrouble,
  gameTexts,
  hasOthers,
  isAlwaysKept,
  isGameFolder,
  isPlayable,
  isWebFolder,
} from '../engines';
import { type AccountCopy, accountCopy, writeAssets, writeRecord } from './account-copy';
import { type AccountServices, gameOfAccount, numberOf, type Player } from './account-services';
import { type AccountState, textsDigest } from './account-state';
import { cutName, newId, UNNAMED } from './game-list';
import { putTexts } from './put-texts';
import { takeName } from './take-name';

interface Meeting {
  id: string;
  root: string;
  /** What the account's list says. */
  summaries: AccountGameSummary[];
  /** The account's state may come into the folder: the game is about to be opened. */
  mayTake?: boolean;
}

type Met =
  | {
      ok: true;
      /** A new one, when the account has another game under the old one. */
      id: string;
      /** The account's state, which lies in the folder now. */
      taken?: AccountCopy;
      /** The account knew where the game is published, and this folder knows it now. */
      record?: true;
      /** The account's state is newer, and nothing has changed here since the last one. */
      behind?: true;
      /** The account lacks something that lies here: it never came, was lost there, or an older application left it out. */
      lost?: true;
    }
  | { ok: false; text: string; reply?: ServerReply };

/**
 * Comes before a game is opened or saved, and sees to it that no state takes the place of one that it
 * does not know of: neither what was built here, nor what was changed on the phone or on another
 * computer since.
 */
export async function meetAccount(
  services: AccountServices,
  player: Player,
  { id, root, summaries, mayTake = false }: Meeting,
): Promise<Met> {
  const { games, versions, states, underWay } = services;
  const summary = summaries.find((each) => each.id === id);
  if (!summary) {
    const known = states.read(player.username, id);
    return { ok: true, id, ...(known?.unsent && !known.there && { lost: true }) };
  }
  const updated = numberOf(summary.updated_at);
  const known = states.readAt(player.username, id, updated);
  followName(services, player, summary, root, known);
  const isNews = !updated || (updated !== known?.updated && updated !== known?.rev);
  const isEmpty = !isGameFolder(root);
  if (known?.all && !isNews && !isEmpty)
    return { ok: true, id, ...((!known.here || known.unsent) && { lost: true }) };

  const reply = await gameOfAccount(services, player, id);
  if (reply.status === 404) return { ok: true, id };
  if (!reply.ok) return { ok: false, text: reply.j.error ?? '', reply };
  if (services.isBuilding()) return BUSY;
  let isDone = () => {};
  try {
    const copy = accountCopy(reply.j);
    const now = gameTexts(root);
    const here = textsDigest(now.files);
    const there = textsDigest(copy.files);
    const always = Object.entries(now.files).filter(([path]) => isAlwaysKept(path));
    const mine = known?.all ? here : textsDigest(Object.fromEntries(always));
    const changedHere = !isEmpty && mine !== known?.here;
    const note = (changes: Partial<AccountState> = {}) => {
      const paths = Object.keys(copy.files);
      const agreed = changedHere && known ? known.here : here;
      const state = { ...known, here: agreed, updated, there, paths, all: true, ...changes };
      states.write(player.username, id, state);
    };
    const lacks = (files: Record<string, string>) =>
      !changedHere && Object.keys(files).some((path) => !Object.hasOwn(copy.files, path));
    // Of the other texts an older application may have an earlier state here.
    const hasNews = !known?.all && hasOthers(copy.files);
    const changedThere = there !== known?.there || hasNews || (isEmpty && isPlayable(copy.files));

    if (here === there) note({ here, unsent: false });
    else if (there === known?.sent) note({ here: there, unsent: false });
    else if (!known?.there) return { ok: true, id: giveId(services, id) };
    else if (!changedThere) note();
    else if (changedHere) {
      versions.keep(id, copy, 'From your account');
      // The version names them, and has texts alone.
      writeAssets(root, copy.assets);
      // Which of the two goes on, the next Build decides.
      note({ unsent: false });
      const name = cutName(games.entry(id)?.name);
      services.tell(
        `☁️ “${name}” was also changed somewhere else. To have that state, press 🕘 Versions on it in 📂 My games: it is called “From your account”.`,
      );
    } else if (!mayTake) return { ok: true, id, behind: true };
    else {
      versions.keep(id, now, 'Before the changes from your account');
      const fromAccount = new Set(known?.paths);
      putTexts(root, {
        now: now.files,
        next: copy.files,
        // An older application on another computer saves no others.
        removes: (path) => fromAccount.has(path) && (isAlwaysKept(path) || hasOthers(copy.files)),
        label: 'The changes from your account',
        begins: (step) => {
          isDone = underWay.begin({ kind: 'account', name: cutName(copy.name), root, step });
        },
      });
      writeAssets(root, copy.assets);
      writeRecord(root, copy);
      services.completeCopy?.(root);
      // Before it counts as known: what is taken back must be fetched again.
      isDone();
      const { files } = gameTexts(root);
      note({ here: textsDigest(files), sig: '', unsent: false });
      services.tell(
        `☁️ Got the newest “${cutName(copy.name)}” from your account. Press ▶ Play to see it!`,
      );
      return { ok: true, id, taken: copy, ...(lacks(files) && { lost: true }) };
    }
    const isUnsent = states.read(player.username, id)?.unsent;
    return {
      ok: true,
      id,
      ...((isUnsent || lacks(now.files)) && { lost: true }),
      ...(writeRecord(root, copy) && { record: true }),
    };
  } catch (error) {
    return { ok: false, text: folderTrouble(error) };
  } finally {
    isDone();
  }
}

/** Another game needs the id that this one has here; what the accounts know of it follows. Answers the new one. */
export function giveId({ games, states }: AccountServices, id: string, to = newId()): string {
  // First: cut off in between, the game is one that its account does not know, and none is written over.
  states.move(id, to);
  return games.renew(id, to);
}

/** A name that the player gave the game on another device; the next save would take it back. */
function followName(
  { games, states }: AccountServices,
  player: Player,
  { id, name }: AccountGameSummary,
  root: string,
  known: AccountState | null,
): void {
  if (!name || name === UNNAMED || !known?.name || name === known.name) return;
  known.name = name;
  states.write(player.username, id, known);
  if (name === games.entry(id)?.name) return;
  games.rename(id, name);
  takeName(folderGame(isWebFolder(root) ? 'web' : 'godot', root, name), name);
}
