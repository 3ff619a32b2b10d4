/*
 * Shows the sheet for inviting people or sharing a game. The dialog opens at once with a loading
 * note; the account is loaded if needed, a link is asked for, and the reply decides which rows
 * follow: the feed, places outside, and chats. These rows mostly report through one shared result
 * line, passed along as `tell`. An unknown age without a link leads to the age card instead, and
 * its answer starts the sheet anew.
 */
import type { ReplyOf } from '../../../common/server-reply';
import { BRAND } from '../../../common/social/people';
import { h } from '../../elements';
import { type NewPost, sendPost } from '../feed/share-game';
import { loadMe } from '../frame/account';
import { dialog, doneRow } from '../frame/dialogs';
import { fbInvite } from '../frame/facebook-invite';
import { ageCard } from '../frame/gate';
import { errText, note } from '../frame/notes';
import { shareUrls } from '../frame/share-links';
import { sendToChat } from '../messages/send-to-chat';
import type { Panel } from '../panel';

/** A game to share; empty for an invite to come here. */
export interface ShareTarget {
  gameId?: string;
  /**
   * Used in the title and the message; a general wording stands in where it is missing.
   */
  name?: string;
  /** It lives in Roblox Studio and has no copy for the web. Phone hosts only. */
  roblox?: boolean;
  /** Makes a link for this very game. Phone hosts only. */
  makeLink?(): Promise<ReplyOf<Link>>;
}

interface Link {
  /** Missing where sharing outside is off for the account. */
  url?: string;
  text?: string;
  /** Why there is no link. */
  note?: string;
  /** It was made by `makeLink`. */
  share?: boolean;
  /**
   * Names the link to the server when the player stops sharing it.
   */
  code?: string;
  /** The published game that it opens. */
  game?: { id: string; title: string };
}

/**
 * Writes the outcome of a press into a result line, as a success unless told otherwise.
 */
type Tell = (text: string, isGood?: boolean) => void;

const POSTED = 'Posted to your feed! Your friends can see it.';
const SHARING_OFF = `Sharing outside ${BRAND.name} is off. Ask a grown-up.`;

/** Invites people, or shares a game: outside, on the feed and in chats. */
export async function share(panel: Panel, target: ShareTarget): Promise<void> {
  const { gameId, name, makeLink, roblox } = target;
  const loading = note('Making your link…');
  // Any one of the three makes it a game, so an unpublished one without a `gameId` still gets the
  // title for games.
  const isGame = gameId || makeLink || roblox;
  const title = isGame ? `Share “${name || 'your game'}”` : 'Invite friends';
  const box = dialog(panel, title, loading);
  // The rows and the age check below read the access from `panel.state`, so the account is loaded
  // first.
  if (!panel.state.me) await loadMe(panel);
  // Added before the link is asked for, so these rows remain even when that request fails.
  if (roblox) box.append(...robloxRows(panel, name));
  const reply = await askLink(panel, target);
  loading.remove();
  const done = doneRow(panel, reply.ok ? 'Done' : 'Close');
  if (!reply.ok) {
    box.append(note(errText(reply), 'vs-err'), done);
    return;
  }
  const link = reply.j;
  if (!link.url && panel.state.access?.age === 'unknown') {
    // The link depends on the answer, so it is asked for here.
    box.append(ageCard(panel, () => box.isConnected && share(panel, target)));
    return;
  }
  const [result, tell] = resultLine();
  box.append(
    ...feedRows(panel, target, link, tell),
    ...linkRows(panel, target, link, tell),
    ...chatRows(panel, target, link, tell),
    result,
    done,
  );
}

/** A game that is not published yet is shared as an invite that names it. */
async function askLink(panel: Panel, { gameId, makeLink }: ShareTarget): Promise<ReplyOf<Link>> {
  // The host's own link comes first. Its success or failure is final, except for the code
  // 'share_off', which goes on to the ordinary invite.
  if (makeLink) {
    // A rejection is turned into a failed reply with status 0, so the sheet shows it like any
    // other error and does not hang on the loading note.
    const made = await makeLink().catch((error: unknown): ReplyOf<Link> => {
      const message = error instanceof Error && error.message;
      const text = message || 'Could not make the link. Check your internet.';
      return { ok: false, status: 0, j: { error: text } };
    });
    if (made.ok || made.j.code !== 'share_off') return made;
  }
  const ask = (body: unknown) => panel.call('/social/invite', { method: 'POST', body });
  const reply = await ask(gameId ? { game_id: gameId } : {});
  // For game g1 the body is first `{ game_id: 'g1' }`; a 404 leads to a second request with `{}`,
  // a plain invite. Other failures are returned as they are.
  return gameId && reply.status === 404 ? ask({}) : reply;
}

function shareText({ name }: ShareTarget, { text = '', share: isMade, game }: Link): string {
  // The text from the server is kept for a made link, for a published game and where there is no
  // name. Only a named game without either gets the sentence below, because the plain invite would
  // not mention it.
  if (isMade || !name || game) return text;
  return `I just built “${name}” with ${BRAND.name}! Come make games with me on Corvanta:`;
}

function resultLine(): [HTMLElement, Tell] {
  const line = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  return [
    line,
    (text, isGood = true) => {
      line.className = `vs-note ${isGood ? 'vs-ok' : 'vs-err'}`;
      line.textContent = text;
    },
  ];
}

// ---- To the feed ----

async function post(panel: Panel, body: NewPost, tell: Tell): Promise<boolean> {
  const reply = await sendPost(panel, body);
  tell(reply.ok ? POSTED : errText(reply), reply.ok);
  // Lets a caller decide whether its button may be pressed again.
  return reply.ok;
}

/**
 * Brings a result line of its own, since the Roblox rows stand in the dialog before the shared one
 * exists.
 */
function postText(panel: Panel, label: string, text: string): HTMLElement[] {
  const [result, tell] = resultLine();
  const button = h('button', { type: 'button', 'data-act': 'postShare', text: label });
  button.onclick = async () => {
    button.disabled = true;
    // True after a success, so the button stays off; a failed post turns it on again.
    button.disabled = await post(panel, { text }, tell);
  };
  return [button, result];
}

function robloxRows(panel: Panel, name: string | undefined): HTMLElement[] {
  const words = `I built a Roblox game called “${name || 'My game'}” on ${BRAND.name}! 🟥🎮`;
  return [
    h('p', {
      text: `🟥 Roblox games play inside Roblox, so there’s no play link yet. Tell your friends about it on ${BRAND.name}!`,
    }),
    ...(panel.state.access?.friends
      ? postText(panel, `📰 Share with friends on ${BRAND.name}`, words)
      : []),
  ];
}

function feedRows(panel: Panel, target: ShareTarget, link: Link, tell: Tell): HTMLElement[] {
  if (!panel.state.access?.friends) return [];
  const { url, game, share: isMade } = link;
  // A published game is posted by its id and not as text, so this case goes before those that
  // write a sentence.
  if (game) {
    const button = h('button', {
      type: 'button',
      class: 'vs-gold',
      'data-act': 'postShare',
      text: '📰 Post to my feed',
    });
    button.onclick = () => {
      button.disabled = true;
      void post(panel, { game_id: game.id }, tell);
    };
    return [button];
  }
  // Past this point there is no published game. A plain invite gets no feed row; only a host that
  // can make links goes on.
  if (!target.makeLink) return [];
  // A made link is posted with its text. A link that is only an invite gives no row, and with no
  // link at all the friends get words alone.
  if (url && isMade) {
    return postText(panel, '📰 Post to my feed', `${shareText(target, link)} ${url}`);
  }
  if (url) return [];
  const words = `I made a game called “${target.name || 'My game'}” on ${BRAND.name}! 🎮`;
  return postText(panel, `📰 Share with friends on ${BRAND.name}`, words);
}

// ---- Outside ----

function linkRows(panel: Panel, target: ShareTarget, link: Link, tell: Tell): HTMLElement[] {
  const { url, game, code, share: isMade } = link;
  // Without a link nothing outside can work, so the reason replaces all the buttons; the server's
  // own note is preferred to the fixed sentence.
  if (!url) return [note(`👪 ${link.note || SHARING_OFF}`)];
  const { nativeShare } = panel.options;
  const text = shareText(target, link);
  const native = () => nativeShare?.({ title: target.name || BRAND.name, text, url });
  const rows = [
    h('p', { text }),
    h('div', { class: 'vs-link', 'data-link': url, text: url }),
    nativeShare &&
      h('button', {
        type: 'button',
        class: 'vs-gold',
        text: '📤 Share… (all my apps)',
        on: { click: native },
      }),
    outside(panel, url, text, tell),
    isMade && code && stopButton(panel, code, tell),
    !game &&
      h('button', {
        type: 'button',
        'data-act': 'fbInvite',
        text: '📘 Invite from Facebook',
        on: { click: () => fbInvite(panel) },
      }),
  ];
  // Drops the gaps left by rows that do not apply: no native sharing, no code to stop, or a
  // published game, which has no Facebook invite.
  return rows.filter((row) => row instanceof HTMLElement);
}

/** The places outside; a computer has no apps to hand a message to, so it is copied. */
function outside(panel: Panel, url: string, text: string, tell: Tell): HTMLElement {
  const { options } = panel;
  const links = shareUrls(url, text, options.phone);
  const open = async (address: string) => {
    const opened = await options.open?.(address);
    // Only an explicit false is a failure; a host that has no `open` gives undefined and no
    // message.
    if (opened === false) tell('Could not open that page.', false);
  };
  const copy = async (words: string, said: string) => {
    // Here a missing `copy` does count as a failure, as the player would otherwise paste something
    // old.
    const copied = Boolean(await options.copy?.(words));
    tell(copied ? said : 'Could not copy.', copied);
    return copied;
  };
  const message = `${text} ${url}`;
  const messenger = async () => {
    // Messenger is opened only after the copy has worked, because the player has to paste the
    // message there.
    if (await copy(message, 'Link copied! Paste it in Messenger.')) await open(links.messenger);
  };
  // Name, icon, label and action of each button. On a phone, Messenger and SMS open their links
  // directly; elsewhere the message is copied first.
  const targets: [name: string, icon: string, label: string, press: () => unknown][] = [
    ['facebook', 'f', 'Facebook', () => open(links.facebook)],
    ['messenger', '✉', 'Messenger', options.phone ? () => open(links.messenger) : messenger],
    ['x', '𝕏', 'X', () => open(links.x)],
    ['whatsapp', '☎', 'WhatsApp', () => open(links.whatsapp)],
    [
      'sms',
      '📱',
      'SMS',
      () =>
        options.phone ? open(links.sms) : copy(message, 'Copied! Paste it into a text message.'),
    ],
    ['copy', '🔗', 'Copy link', () => copy(url, 'Link copied!')],
  ];
  return h(
    'div',
    { class: 'vs-sharerow' },
    targets.map(([name, icon, label, press]) => {
      const click = () => {
        // What is said there is about the press before.
        tell('');
        return press();
      };
      return h(
        'button',
        { type: 'button', 'data-share': name, on: { click } },
        h('span', { 'aria-hidden': 'true', text: icon }),
        h('small', { text: label }),
      );
    }),
  );
}

function stopButton(panel: Panel, code: string, tell: Tell): HTMLElement {
  const button = h('button', { type: 'button', text: '🚫 Stop sharing this link' });
  button.onclick = async () => {
    button.disabled = true;
    const reply = await panel.call(`/share/games/${code}`, { method: 'DELETE' });
    tell(reply.ok ? reply.j.text : errText(reply), reply.ok);
  };
  return button;
}

// ---- To friends ----

function chatRows(panel: Panel, { name }: ShareTarget, { game }: Link, tell: Tell): HTMLElement[] {
  // Both rows send the id of a published game, so an invite or an unpublished game has none.
  if (!game || !panel.state.access?.messages) return [];
  const send = h('button', {
    type: 'button',
    'data-act': 'sendToChat',
    text: '💬 Send in a chat',
    on: { click: () => sendToChat(panel, { kind: 'game', id: game.id, name: game.title || name }) },
  });
  const all = h('button', {
    type: 'button',
    'data-act': 'inviteAll',
    text: '👫 Invite all my friends to play',
  });
  all.onclick = async () => {
    all.disabled = true;
    const body = { game_id: game.id };
    const reply = await panel.call('/social/invite-all', { method: 'POST', body });
    tell(reply.ok ? reply.j.text : errText(reply), reply.ok);
  };
  return [send, all];
}
