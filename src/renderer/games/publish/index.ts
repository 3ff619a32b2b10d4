import {
  BAD_ROBLOX_LINK,
  checkFields,
  type GameKind,
  LIMITS,
  type PublishInfo,
  type PublishProgress,
  robloxLink,
} from '../../../common/games/publishing';
import { signInFirst } from '../../account';
import { bvl } from '../../bridge';
import { add } from '../../chat';
import { createDialog } from '../../dialogs';
import { byId, h } from '../../elements';
import { orFailure } from '../../jobs';
import { change, state, watch } from '../../state';
import { choice } from './choice';
import { counted } from './counted';
import { createFinished } from './finished';
import { createOnlinePart } from './online';
import { createPicture } from './picture';
import { createRobloxPart } from './roblox';
import { normalize, titleCard } from './thumbnail';

const PHASES: Record<PublishProgress['phase'], string> = {
  template: 'Getting the web game maker (one time, 10 MB)…',
  import: 'Getting your game ready…',
  export: 'Packing your game for the web…',
  upload: 'Uploading your game…',
};
const SIGN_IN = 'Sign in to publish your game (publishing is free).';

/** The dialog that puts a game online, and the button that opens it. */
export function startPublishing() {
  let info: PublishInfo | null = null;
  let kind: GameKind = 'single';
  let busy = false;

  // ---- What it shows ----

  const roblox = createRobloxPart();
  const title = counted(
    'Game title',
    h('input', { id: 'pubTitle', maxlength: LIMITS.titleMax, placeholder: 'My Awesome Game' }),
    () => picture.followTitle(),
  );
  const description = counted(
    'Short description',
    h('textarea', {
      id: 'pubDesc',
      rows: 3,
      maxlength: LIMITS.descMax,
      placeholder: 'What do you do in your game?',
    }),
  );
  const picture = createPicture(() => title.box.value);
  const kinds = choice<GameKind>(
    'Game type',
    [
      { value: 'single', id: 'pubSingle', content: ['Single-Player (Free)'] },
      { value: 'multiplayer', id: 'pubMulti', content: ['Multiplayer (online)'] },
    ],
    setKind,
  );
  const online = createOnlinePart();
  const oldLink = h('span');
  const asNew = h('input', { id: 'pubNew', type: 'checkbox' });
  const update = h(
    'div',
    { id: 'pubUpd', class: 'stack' },
    h('p', { class: 'note' }, 'Publishing again updates your game at ', oldLink),
    h('label', { class: 'tick' }, asNew, 'Publish as a new game (new link)'),
  );
  const missing = h('p', { id: 'pubMissing', class: 'bad', role: 'status' });
  const progressText = h('p', { id: 'pubProgText', role: 'status' });
  const bar = h('progress', { id: 'pubBar', max: 100 });
  const progress = h('div', { id: 'pubProg', hidden: true }, progressText, bar);
  const error = h('p', { id: 'pubErr', class: 'result bad', 'aria-live': 'polite' });
  const cancel = h('button', { id: 'pubCancel', type: 'button', text: 'Cancel' });
  const go = h('button', { id: 'pubGo', type: 'button', class: 'gold', text: '🚀 Publish' });
  const form = h(
    'div',
    { id: 'pubForm', class: 'stack' },
    roblox.element,
    h(
      'div',
      { class: 'pubMain' },
      picture.element,
      h('div', { class: 'stack' }, title.element, description.element),
    ),
    picture.tools,
    h('div', {}, h('b', { text: 'Game type' }), kinds.element),
    online.element,
    update,
    missing,
    h('div', { class: 'ending' }, progress, error, cancel, go),
  );
  const finished = createFinished(close);
  const dialog = createDialog(
    'pubPanel',
    '🚀 Publish Game',
    [
      h(
        'p',
        { class: 'note' },
        'Put your game online and get a link to share. Free! ',
        h('span', { class: 'badge', text: '✨ Built with Vellumo' }),
      ),
      form,
      finished.element,
    ],
    { wide: true, keys: { Escape: close } },
  );
  const button = h('button', { id: 'publishBtn', type: 'button', text: '🚀 Publish Game' });
  byId('newGameBar').append(button);

  // ---- What it does ----

  button.onclick = () => void open();
  cancel.onclick = close;
  go.onclick = () => void publish();
  watch(() => {
    button.disabled = state.running;
  }, 'running');
  bvl.onPublishProgress(({ phase, done = 0, total }) => {
    if (!busy) return;
    const part = total ? Math.round((done * 100) / total) : phase === 'export' ? 50 : 10;
    showProgress(PHASES[phase] ?? 'Publishing…', part);
  });

  async function open(): Promise<void> {
    if (state.running || busy) return;
    const reply = await orFailure(bvl.publishInfo());
    if ('ok' in reply) {
      add(reply.text, 'err');
      return;
    }
    if (!reply.signedIn) {
      signInFirst(SIGN_IN, () => void open());
      return;
    }
    const obstacle = obstacleTo(reply);
    if (obstacle) add(obstacle, 'err');
    else fill(reply);
  }

  function fill(now: PublishInfo): void {
    info = now;
    const { saved } = now;
    const isGodot = now.engine === 'godot';
    form.hidden = false;
    finished.element.hidden = true;
    progress.hidden = true;
    error.textContent = '';
    roblox.element.hidden = isGodot;
    roblox.link.value = saved?.robloxUrl ?? '';
    title.set(saved?.title || now.suggestedTitle || '');
    description.set(saved?.description ?? '');
    asNew.checked = false;
    update.hidden = !saved?.url;
    oldLink.textContent = saved?.url ?? '';
    missing.textContent = missingText(now.missing);
    missing.hidden = !now.missing?.length;
    setKind(saved?.kind === 'multiplayer' ? 'multiplayer' : 'single');
    kinds.set(kind);
    dialog.open(title.box);
    picture.reset(isGodot && now.godotReady === true);
    if (isGodot) void online.reset(saved?.url, now.playsAlone);
  }

  function close(): void {
    if (busy) return;
    picture.drop();
    dialog.close();
  }

  function setKind(chosen: GameKind): void {
    kind = chosen;
    online.element.hidden = kind !== 'multiplayer' || info?.engine !== 'godot';
  }

  function showProgress(text: string, part: number): void {
    progress.hidden = false;
    progressText.textContent = text;
    bar.value = part;
  }

  function setBusy(on: boolean): void {
    busy = on;
    go.disabled = on;
    cancel.disabled = on;
    progress.hidden = !on;
  }

  function complain(text: string, field: HTMLElement): void {
    error.textContent = text;
    field.focus();
  }

  async function publish(): Promise<void> {
    if (busy) return;
    const game = { title: title.box.value.trim(), description: description.box.value.trim() };
    const robloxUrl = roblox.link.value.trim();
    const isRoblox = info?.engine === 'roblox';
    error.textContent = '';
    const problem = game.title.length < 3 && checkFields(game);
    if (problem) return complain(problem, title.box);
    if (isRoblox && !robloxLink(robloxUrl)) return complain(BAD_ROBLOX_LINK, roblox.link);

    picture.followTitle();
    picture.drop();
    setBusy(true);
    showProgress('Publishing…', 5);
    const reply = await orFailure(
      bvl.publishGame({ ...game, kind, thumb: picture.url, asNew: asNew.checked, robloxUrl }),
    );
    setBusy(false);
    if (!reply.ok) {
      if ('code' in reply && reply.code === 'signed_out') {
        dialog.close();
        change({ signedIn: false });
        signInFirst(SIGN_IN, () => void open());
      } else error.textContent = reply.text || 'Publishing did not work. Please try again.';
      return;
    }

    const { url, id, note } = reply;
    let notes = note ? `${note} ` : '';
    if (reply.kind === 'multiplayer' && !isRoblox && id) {
      showProgress('Turning on online play…', 95);
      notes = (await online.turnOn(id)) + notes;
      progress.hidden = true;
    }
    form.hidden = true;
    finished.show(
      url,
      `${notes}Anyone with the link can play it now. The Vellumo team checks games before they show in the public gallery.`,
    );
    add(`✨ Your game is live! Share this link: ${url}`, 'finish');
  }

  return { BvlPublish: { open, titleCard, normalize } };
}

const NAMED = 3;

/** What the game would go online without: the account brings no pictures from another computer. */
function missingText(files: string[] = []): string {
  const more = files.length - NAMED;
  const names = files.slice(0, NAMED).join(', ') + (more > 0 ? ` and ${more} more` : '');
  return `⚠️ Not on this computer: ${names}. Your game would go online without that. Did you add it on another computer? Then publish from there.`;
}

/** Why there is nothing to publish, for the player. */
function obstacleTo({ engine, hasProject }: PublishInfo): string | null {
  if (state.webOn) {
    return 'A web game is open, and web games cannot be published yet. Press Close beside it to publish your other game.';
  }
  return engine === 'godot' && !hasProject
    ? 'There is no game to publish yet. Build a game first, then press Publish Game!'
    : null;
}
