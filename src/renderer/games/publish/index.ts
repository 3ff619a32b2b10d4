import type { OnlinePlan, PlanReply } from '../../../common/online-play';
import {
  BAD_ROBLOX_LINK,
  checkFields,
  type GameKind,
  LIMITS,
  type PublishInfo,
  type PublishProgress,
  ROBLOX_EXAMPLE,
  robloxLink,
} from '../../../common/publishing';
import { signInFirst } from '../../account';
import { bvl } from '../../bridge';
import { add } from '../../chat';
import { createDialog } from '../../dialogs';
import { byId, h } from '../../elements';
import { orFailure } from '../../jobs';
import { change, state, watch } from '../../state';
import { choice } from './choice';
import { createPicture } from './picture';
import { normalize, titleCard } from './thumbnail';

const PHASES: Record<PublishProgress['phase'], string> = {
  template: 'Getting the web game maker (one time, 10 MB)…',
  import: 'Getting your game ready…',
  export: 'Packing your game for the web…',
  upload: 'Uploading your game…',
};
const SIGN_IN = 'Sign in to publish your game (publishing is free).';
const TEST_CARD = 'TEST MODE: use card 4242 4242 4242 4242';
const MAX_PLAYERS = 8;

/** The dialog that puts a game online, and the button that opens it. */
export function startPublishing() {
  let info: PublishInfo | null = null;
  let kind: GameKind = 'single';
  let plan: OnlinePlan = 'paid';
  let busy = false;
  let url = '';

  // ---- The form ----

  const checklist = h('button', {
    id: 'pubChkBtn',
    type: 'button',
    class: 'small',
    text: '📋 Open the step-by-step checklist',
  });
  const rbxHelp = h(
    'div',
    { id: 'pubRbxHelp', class: 'card' },
    h('p', {}, h('b', { text: 'First publish it in Roblox Studio ' }), '(ask a grown-up to help):'),
    h(
      'ol',
      {},
      h('li', {}, 'In Roblox Studio, choose File > Publish to Roblox.'),
      h('li', {}, 'Make it public: Game Settings > Permissions in Studio, or create.roblox.com.'),
      h('li', {}, 'Open your game on www.roblox.com and copy the link from the address bar.'),
    ),
    checklist,
  );
  const rbx = h('input', {
    id: 'pubRbx',
    type: 'url',
    spellcheck: 'false',
    placeholder: ROBLOX_EXAMPLE,
  });
  const rbxField = h('label', { class: 'field' }, 'Roblox game link', rbx);
  const title = counted(
    'Game title',
    h('input', { id: 'pubTitle', maxlength: LIMITS.titleMax, placeholder: 'My Awesome Game' }),
    LIMITS.titleMax,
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
    LIMITS.descMax,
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
  const plans = choice<OnlinePlan>(
    'Server for online play',
    [
      {
        value: 'paid',
        id: 'pubPlanPaid',
        content: offer(
          'Multiplayer Server',
          '$5 / month',
          'Up to 8 players per room, more rooms and play time. Cancel any time.',
        ),
      },
      {
        value: 'free',
        id: 'pubPlanFree',
        content: offer(
          'Free Server',
          'Free',
          'Smaller limits. You can sell optional memberships; you get 50%, Vellumo keeps 50%.',
        ),
      },
    ],
    (chosen) => {
      plan = chosen;
    },
  );
  const testMode = h('p', {
    class: 'note testMode',
    text: 'TEST MODE: no real money is charged. Test card 4242 4242 4242 4242, any future date, any CVC.',
  });
  const online = h(
    'div',
    { id: 'pubMp', class: 'stack' },
    testMode,
    plans.element,
    h('p', {
      class: 'note',
      text: 'The online play helper is added to your game. Ask a grown-up before paying. Change or cancel any time in My Games.',
    }),
  );
  const oldLink = h('span');
  const asNew = h('input', { id: 'pubNew', type: 'checkbox' });
  const update = h(
    'div',
    { id: 'pubUpd', class: 'stack' },
    h('p', { class: 'note' }, 'Publishing again updates your game at ', oldLink),
    h('label', { class: 'tick' }, asNew, 'Publish as a new game (new link)'),
  );

  // ---- How it goes ----

  const progressText = h('p', { id: 'pubProgText', role: 'status' });
  const bar = h('progress', { id: 'pubBar', max: 100 });
  const progress = h('div', { id: 'pubProg', hidden: true }, progressText, bar);
  const error = h('p', { id: 'pubErr', class: 'result bad', 'aria-live': 'polite' });
  const cancel = h('button', { id: 'pubCancel', type: 'button', text: 'Cancel' });
  const go = h('button', { id: 'pubGo', type: 'button', class: 'gold', text: '🚀 Publish' });
  const form = h(
    'div',
    { id: 'pubForm', class: 'stack' },
    rbxHelp,
    rbxField,
    h(
      'div',
      { class: 'pubMain' },
      picture.element,
      h('div', { class: 'stack' }, title.element, description.element),
    ),
    picture.tools,
    h('div', { class: 'field' }, h('b', { text: 'Game type' }), kinds.element),
    online,
    update,
    h('div', { class: 'ending' }, progress, error, cancel, go),
  );

  // ---- The end ----

  const doneText = h('p', { id: 'pubDoneText' });
  const link = h('output', { id: 'pubLink' });
  const doneNote = h('p', { id: 'pubDoneNote', class: 'note', role: 'status' });
  const copy = h('button', { id: 'pubCopy', type: 'button', class: 'gold', text: 'Copy' });
  const openLink = h('button', { id: 'pubOpen', type: 'button', text: 'Open' });
  const end = h('button', { id: 'pubClose', type: 'button', text: 'Close' });
  const done = h(
    'div',
    { id: 'pubDone', hidden: true },
    h('p', { class: 'sign', 'aria-hidden': 'true', text: '🎉' }),
    doneText,
    link,
    h('div', { class: 'row' }, copy, openLink, end),
    doneNote,
  );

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
      done,
    ],
    { wide: true, keys: { Escape: close } },
  );

  const button = h('button', { id: 'publishBtn', type: 'button', text: '🚀 Publish Game' });
  byId('newGameBar').append(button);
  button.onclick = () => void open();
  watch(() => {
    button.disabled = state.running;
  }, 'running');

  cancel.onclick = close;
  end.onclick = close;
  go.onclick = () => void publish();
  checklist.onclick = () => byId('rbxBtn').click();
  copy.onclick = async () => {
    if (await bvl.publishCopy(url).catch(() => false)) copy.textContent = 'Copied!';
  };
  openLink.onclick = () => void bvl.publishOpen(url).catch(() => false);
  bvl.onPublishProgress(({ phase, done, total }) => {
    if (!busy) return;
    const part = total ? Math.round(((done ?? 0) * 100) / total) : phase === 'export' ? 50 : 10;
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
    if (state.webOn) {
      add(
        'A web game is open, and web games cannot be published yet. Press Close beside it to publish your other game.',
        'err',
      );
      return;
    }
    const isGodot = reply.engine === 'godot';
    if (isGodot && !reply.hasProject) {
      add('There is no game to publish yet. Build a game first, then press Publish Game!', 'err');
      return;
    }
    info = reply;
    const { saved } = reply;
    form.hidden = false;
    done.hidden = true;
    progress.hidden = true;
    error.textContent = '';
    rbxHelp.hidden = isGodot;
    rbxField.hidden = isGodot;
    rbx.value = saved?.robloxUrl ?? '';
    title.set(saved?.title || reply.suggestedTitle || '');
    description.set(saved?.description ?? '');
    asNew.checked = false;
    update.hidden = !saved?.url;
    oldLink.textContent = saved?.url ?? '';
    kind = saved?.kind === 'multiplayer' ? 'multiplayer' : 'single';
    kinds.set(kind);
    setKind(kind);
    plan = 'paid';
    plans.set(plan);
    dialog.open(title.box);
    picture.reset(isGodot && reply.godotReady === true);
    if (isGodot) void askTestMode();
  }

  /** Once real money moves, nothing here says otherwise. */
  async function askTestMode(): Promise<void> {
    const reply = await orFailure(bvl.mpMine());
    if (reply.ok) testMode.hidden = reply.test_mode === false;
  }

  function close(): void {
    if (busy) return;
    picture.drop();
    dialog.close();
  }

  function setKind(chosen: GameKind): void {
    kind = chosen;
    online.hidden = kind !== 'multiplayer' || info?.engine !== 'godot';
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
    const robloxUrl = rbx.value.trim();
    const isRoblox = info?.engine === 'roblox';
    error.textContent = '';
    const problem = game.title.length < 3 && checkFields(game);
    if (problem) return complain(problem, title.box);
    if (isRoblox && !robloxLink(robloxUrl)) return complain(BAD_ROBLOX_LINK, rbx);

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

    url = reply.url;
    let note = '';
    if (reply.kind === 'multiplayer' && !isRoblox && reply.id) {
      showProgress('Turning on online play…', 95);
      const asked = { gameId: reply.id, plan, maxPlayers: MAX_PLAYERS };
      note = onlineNote(await orFailure(bvl.mpPlan(asked)));
      progress.hidden = true;
    }
    link.textContent = url;
    doneText.textContent = 'Your game is live! Share this link:';
    doneNote.textContent = `${note}${reply.note ? `${reply.note} ` : ''}Anyone with the link can play it now. The Vellumo team checks games before they show in the public gallery.`;
    copy.textContent = 'Copy';
    form.hidden = true;
    done.hidden = false;
    copy.focus();
    add(`✨ Your game is live! Share this link: ${url}`, 'finish');
  }

  return { BvlPublish: { open, titleCard, normalize } };
}

function onlineNote(reply: PlanReply): string {
  if (!reply.ok) {
    return `Online play is not on yet: ${reply.text || 'please try again in My Games.'} `;
  }
  if (!reply.checkout) return 'Online play is on (Free Server). ';
  const test = reply.test_mode === false ? '' : ` (${TEST_CARD})`;
  return `Finish the $5/month payment in your browser to turn on online play${test}. You can check it in My Games. `;
}

function offer(name: string, price: string, about: string): HTMLElement[] {
  return [
    h('b', { text: name }),
    h('span', { class: 'price', text: price }),
    h('small', { text: about }),
  ];
}

/** A field that says how much of its room is used. */
function counted<Box extends HTMLInputElement | HTMLTextAreaElement>(
  label: string,
  box: Box,
  most: number,
  onInput = () => {},
) {
  const count = h('small', { id: `${box.id}N`, class: 'note' });
  const draw = () => {
    count.textContent = `${box.value.length}/${most}`;
  };
  box.oninput = () => {
    draw();
    onInput();
  };
  return {
    box,
    element: h('label', { class: 'field' }, h('span', {}, `${label} `, count), box),
    set(text: string) {
      box.value = text;
      draw();
    },
  };
}
