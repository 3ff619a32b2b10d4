import { rmdirSync } from 'node:fs';
import { cut } from '../../../common/cut';
import type { WebGameState, WebImportReply, WebPlayReply } from '../../../common/games/web-game';
import { messageOf } from '../../../common/message-of';
import type { Desktop, PlayWindow } from '../../desktop';
import { folderTrouble } from '../folder-trouble';
import { looksLikeHtml, MAX_BYTES, pageIn, sanitizeHtml } from './clean-page';
import { outsideLibraries } from './outside-libraries';
import { isWithoutGame, loadedExtras, missingFrom } from './page-parts';
import { playDoc } from './play-document';
import { createWebGame, readPage } from './web-folder';

/** The AI conversation of a web game, as far as this module knows it. */
export interface WebSession {
  /** A Build has run in it: what the player types changes the game that is there. */
  hasRun: boolean;
}

interface OpenWebGame<Session extends WebSession> {
  root: string;
  name: string;
  session: Session;
  /** What the game told of errors while this page was played. */
  reported(page: string): readonly string[];
  /** Pictures and other things that the page asked for in vain when it was opened. */
  cameWithout: readonly string[];
}

interface WebModeOptions<Session extends WebSession> {
  openPlayWindow: Desktop['openPlayWindow'];
  newSession(): Session;
  gamesFolder(): string;
  /** Makes the folder of a new game. */
  nextFolder(gamesFolder: string): string;
  onState(state: WebGameState): void;
  /** A line for the player about the running game. */
  onStatus(line: string): void;
  onImported(root: string, name: string): void | Promise<void>;
  log(line: string): void;
}

const UNNAMED = 'My web game';
const NAME_LENGTH = 80;
/** Of the files that are missing. */
const NAMED_MOST = 4;
const ERROR_LENGTH = 300;
/** How the browser says that the page's policy kept something out that comes from the internet. */
const KEPT_OUT =
  /^(?:Loading|Refused to load) (?:the )?(stylesheet|font|image|media) .*Content Security Policy/;
const NO_INTERNET =
  '⚠️ Your game asks for pictures or sounds from the internet. Games have no internet, so these are missing.';
/** What one play window tells the player at most: a game may report something new in every frame. */
const ERRORS_MAX = 20;

/** While a web game is open, it takes the place of the Godot or Roblox game. */
export class WebMode<Session extends WebSession> {
  cur: OpenWebGame<Session> | null = null;
  private win: Promise<PlayWindow> | null = null;
  private played: { root: string; page: string; errors: string[] } | null = null;

  constructor(private readonly options: WebModeOptions<Session>) {}

  state(): WebGameState {
    const { cur } = this;
    return cur ? { on: true, name: cur.name, root: cur.root } : { on: false };
  }

  enter(root: string, name?: string): OpenWebGame<Session> {
    this.closeWin();
    const session = this.options.newSession();
    const opened = readPage(root);
    if (opened !== null) session.hasRun = true;
    const cameWithout = loadedExtras(opened ?? '');
    const reported = (page: string) => {
      const { played } = this;
      return played?.root === root && played.page === page ? played.errors : [];
    };
    this.cur = { root, name: cut(name || UNNAMED, NAME_LENGTH), session, reported, cameWithout };
    this.options.onState(this.state());
    return this.cur;
  }

  /** The open web game has another name now; nothing happens when there is none. */
  rename(name: string): void {
    if (!this.cur || this.cur.name === name) return;
    this.cur.name = cut(name, NAME_LENGTH);
    this.options.onState(this.state());
  }

  /** False when no web game was open. */
  leave(): boolean {
    if (!this.cur) return false;
    this.cur = null;
    this.closeWin();
    this.options.onState(this.state());
    return true;
  }

  /** Makes a game of the player's own from a page that came from anywhere. */
  async importHtml(html: unknown, name?: unknown): Promise<WebImportReply> {
    const page = pageIn(html);
    if (!looksLikeHtml(page)) {
      const text =
        'That does not look like a web page. Paste the whole HTML file (it starts with <!DOCTYPE html> or <html>).';
      return { ok: false, text };
    }
    if (Buffer.byteLength(page) > MAX_BYTES) {
      return { ok: false, text: 'That page is too big (the limit is 200 KB).' };
    }
    const clean = sanitizeHtml(page);
    if (!clean.ok) return { ok: false, text: clean.error };
    const { files, fromInternet } = missingFrom(clean.html);
    if (isWithoutGame(clean.html)) {
      const text = `This is not the whole game: it also needs ${inWords(files)}. Ask for everything in one HTML page, and import that.`;
      return { ok: false, text };
    }
    let root: string;
    try {
      root = this.options.nextFolder(this.options.gamesFolder());
    } catch (error) {
      return { ok: false, text: `Could not make a game folder: ${folderTrouble(error)}` };
    }
    let game: ReturnType<typeof createWebGame>;
    try {
      game = createWebGame(root, page);
    } catch (error) {
      game = { ok: false, text: `Could not save the page: ${messageOf(error)}` };
    }
    if (!game.ok) {
      removeEmpty(root);
      return game;
    }

    const wanted = String(name ?? '').trim();
    const { name: given } = this.enter(root, wanted || game.title);
    try {
      await this.options.onImported(root, given);
    } catch (error) {
      this.options.log(`web import: ${messageOf(error)}`);
    }
    const libraries = outsideLibraries(page);
    const missing = inWords([
      ...files,
      ...(fromInternet ? ['pictures or sounds from the internet'] : []),
    ]);
    return {
      ok: true,
      name: given,
      root,
      removed: game.removed,
      ...(libraries.length > 0 && { libraries }),
      ...(missing && { missing }),
      state: this.state(),
    };
  }

  async play(): Promise<WebPlayReply> {
    const { cur } = this;
    if (!cur) return { ok: false, text: 'Open a web game first.' };
    const page = readPage(cur.root);
    if (page === null) return { ok: false, text: 'This web game has no page yet.' };
    this.closeWin();
    const errors: string[] = [];
    const told = new Set<string>();
    this.played = { root: cur.root, page, errors };
    this.win = this.options.openPlayWindow({
      width: 1100,
      height: 760,
      title: `${cur.name} – Vellumo`,
      backgroundColor: '#111111',
      html: playDoc(page),
      onError: (message) => {
        const keptOut = KEPT_OUT.exec(message)?.[1];
        // It only has plainer letters then.
        if (keptOut === 'stylesheet' || keptOut === 'font') return;
        const error = cut(message, ERROR_LENGTH);
        const line = keptOut ? NO_INTERNET : `⚠️ Your game reported: ${error}`;
        if (told.has(line) || told.size === ERRORS_MAX) return;
        told.add(line);
        if (!keptOut) errors.push(error);
        this.options.onStatus(line);
      },
    });
    await this.win;
    return { ok: true, text: `▶ Playing “${cur.name}” in its own window.` };
  }

  /** Also one that is only just opening. */
  closeWin(): void {
    this.win?.then(
      (win) => win.close(),
      () => {},
    );
    this.win = null;
  }
}

function inWords(names: string[]): string {
  const more = names.length - NAMED_MOST;
  const shown = more > 0 ? [...names.slice(0, NAMED_MOST), `${more} more`] : names;
  return new Intl.ListFormat('en-GB').format(shown);
}

/** What else lies in the folder by now is not ours to delete. */
function removeEmpty(folder: string): void {
  try {
    rmdirSync(folder);
  } catch {}
}
