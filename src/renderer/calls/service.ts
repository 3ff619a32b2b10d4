import type { ReplyOf } from '../../common/server-reply';
import type { CallPoll, IncomingReply } from '../../common/social/calls';
import { BvlMini } from '../player';
import { quietPosts } from '../social';
import { type CallRecord, newCall, type Other } from './call';
import { onSignal } from './connection';
import { diagOf } from './diagnosis';
import { canCall, getMedia, stopAll } from './media';
import { type CallHost, callPath, type EndReason, type Phone } from './phone';
import { startRing } from './ring';
import { calling, inCall, incoming, message } from './screens';
import { ENDED, endText, MSG, NO_SERVER } from './texts';
import { createWindow } from './window';

const FIRST_ASK = 1500;
const AFTER_CALL = 3000;
const WHILE_CALLED = 15_000;
const AFTER_FAILURE = 15_000;
const SIGNED_OUT = 300_000;
const [SOONEST, USUAL, LATEST] = [2000, 4000, 300_000];
/** Between two polls of a call. */
const CALLEE_RINGS = 2000;
const CALLER_RINGS = 1500;
const CONNECTING = 1000;
const TALKING = 2500;
/** A call that rings without the server is no call. */
const SILENCE = 30_000;

type WakeAction = 'ring' | 'answer' | 'decline';
type Started = { ok: boolean; id?: string };

/** The page's one telephone. It rings over every screen, and holds one call at a time. */
export function createCalls() {
  const view = createWindow();
  let host: CallHost | null = null;
  let current: CallRecord | null = null;
  let ringT: ReturnType<typeof setTimeout> | undefined;
  let ringDelay = USUAL;
  let stopRing: (() => void) | null = null;
  let woken: { id: string; action: WakeAction } | null = null;
  /** Its end may still be on its way to the server, which must not ring it again. */
  let lastId = '';

  const ask = (async (path: string, body?: object, to = host) => {
    const asked = to?.call(path, body && { method: 'POST', body });
    const reply = await asked?.catch(() => undefined);
    return reply ?? { ok: false, status: 0, j: {} };
  }) as Phone['ask'];

  const phone: Phone = {
    get call() {
      return current;
    },
    get host() {
      return host;
    },
    view,
    ask,
    finish,
    hangUp,
    accept,
    decline,
    tell: (text, closeAfter) => (current ? host?.toast?.(text) : finish(text, closeAfter)),
  };

  const errorOf = (reply: ReplyOf) => (!reply.ok && reply.j?.error) || NO_SERVER;

  // ---- The ring poll ----

  function ringIn(ms: number): void {
    clearTimeout(ringT);
    if (host) ringT = setTimeout(ringPoll, ms);
  }

  async function ringPoll(): Promise<void> {
    clearTimeout(ringT);
    const asker = host;
    if (!asker) return;
    if (!current) {
      const reply = await ask('/social/calls/incoming');
      // Another account has signed in meanwhile.
      if (host !== asker) return;
      if (reply.ok && reply.j) rings(reply.j);
      else ringDelay = reply.status === 401 ? SIGNED_OUT : AFTER_FAILURE;
    }
    ringIn(current ? WHILE_CALLED : ringDelay);
  }

  function rings({ call, ice, next }: Partial<IncomingReply>): void {
    ringDelay = Math.min(Math.max(next || USUAL, SOONEST), LATEST);
    if (current) return;
    if (call && call.id !== lastId) {
      const { id, video, role, other, dating } = call;
      begin(
        newCall(
          { id, video, role, other: other ?? {}, dating: Boolean(dating), status: 'ringing' },
          ice,
        ),
      );
      incoming(phone, current!);
      stopRing = startRing();
      loop(current!, CALLEE_RINGS);
      wakeNow();
    } else if (woken) {
      woken = null;
      host?.toast?.('That call already ended.');
    }
  }

  function onVisible(): void {
    if (!document.hidden && !current) ringIn(300);
  }

  // ---- Begin and answer ----

  function begin(call: CallRecord): void {
    const { on, paused } = BvlMini.state;
    if (on && !paused) BvlMini.pause(true);
    quietPosts(document.body);
    current = call;
  }

  async function start(
    username: string | null,
    video: boolean,
    who?: Other | null,
    match?: string,
  ): Promise<Started> {
    if (!host) return { ok: false };
    if (current) {
      host.toast?.('You’re already in a call.');
      return { ok: false };
    }
    if (!canCall()) {
      message(phone, MSG.noSupport);
      return { ok: false };
    }
    const name = username ?? undefined;
    const other = who ?? { username: name, display_name: name };
    const dating = match !== undefined;
    const call = newCall({ id: '', video, role: 'caller', other, status: 'starting', dating });
    begin(call);
    calling(phone, call, 'Calling…');
    const whom = dating ? { match } : { username };
    const reply = await ask('/social/calls/start', { ...whom, video });
    if (phone.call !== call) return { ok: false };
    if (!reply.ok) {
      finish(errorOf(reply), 3500);
      return { ok: false };
    }
    const { call: made, ice } = reply.j;
    call.id = made?.id ?? '';
    call.status = 'ringing';
    call.heardAt = performance.now();
    call.ice = ice ?? [];
    call.other = made?.other ?? call.other;
    calling(phone, call, 'Ringing…');
    loop(call, CALLER_RINGS);
    return { ok: true, id: call.id };
  }

  async function accept(): Promise<void> {
    const call = current;
    // A telephone's notice and the button may both be pressed: the camera is asked for once.
    const button = view.screen?.accept;
    if (call?.status !== 'ringing' || !button || button.disabled) return;
    quiet();
    button.disabled = true;
    const media = await getMedia(phone);
    if (current !== call) return;
    if (!media.ok) return noMedia(call, media.text);
    call.acceptSent = true;
    const reply = await ask(callPath(call, 'accept'), {});
    if (current !== call) return;
    if (!reply.ok) {
      finish(errorOf(reply), 3000);
      // It was not answered: the server rings it again for as long as the friend waits.
      lastId = '';
      return;
    }
    talk(call, media.note, reply.j.ice);
  }

  /** The friend has answered the own call. */
  async function answered(call: CallRecord): Promise<void> {
    call.status = 'active';
    view.status('Starting…');
    const media = await getMedia(phone);
    if (current !== call) return;
    if (media.ok) talk(call, media.note);
    else noMedia(call, media.text);
  }

  function talk(call: CallRecord, note?: string, ice?: unknown): void {
    call.status = 'active';
    if (Array.isArray(ice)) call.ice = ice;
    inCall(phone, call, note);
    loop(call, CONNECTING);
  }

  function noMedia(call: CallRecord, text: string): void {
    finish(text, 4000);
    void ask(callPath(call, 'end'), { reason: 'no_mic' });
  }

  async function decline(): Promise<void> {
    const call = current;
    if (!call) return;
    close();
    await ask(callPath(call, 'decline'), {});
    ringIn(AFTER_CALL);
  }

  // ---- While it runs ----

  function every(call: CallRecord, ms: number): void {
    clearInterval(call.pollT);
    call.pollT = setInterval(tick, ms);
  }

  function loop(call: CallRecord, ms: number): void {
    every(call, ms);
    void tick();
  }

  async function tick(): Promise<void> {
    const call = current;
    if (!call?.id) return;
    if (call.status === 'ringing' && performance.now() - call.heardAt >= SILENCE) {
      finish(NO_SERVER, 3500);
      // Nobody has said no: once the server is back it may ring on.
      lastId = '';
      return;
    }
    if (call.busy) return;
    call.busy = true;
    // What a page of another version sends must not end the call.
    await poll(call).catch(() => {});
    call.busy = false;
  }

  async function poll(call: CallRecord): Promise<void> {
    const reply = await ask(callPath(call, 'poll'), { after: call.after });
    if (current !== call) return;
    if (!reply.ok) {
      if (reply.status === 404) finish('That call has ended.', 2500);
      return;
    }
    call.heardAt = performance.now();
    const { call: now, signals = [] } = reply.j;
    if (now.status === 'active' && call.status === 'ringing') {
      // Camera and microphone may take their time, and the signals wait for them.
      if (call.role === 'caller') return void answered(call);
      // Another device of this account has answered, and talks.
      if (!call.acceptSent) return leave();
    }
    if (now.status !== 'ringing' && now.status !== 'active') return ended(call, now);
    for (const signal of signals) {
      call.after = Math.max(call.after, signal.n);
      await onSignal(phone, call, signal);
      if (current !== call) return;
    }
    if (call.connected) every(call, TALKING);
  }

  // ---- The end ----

  function quiet(): void {
    stopRing?.();
    stopRing = null;
  }

  /** Ends it on this page: nothing sounds, and camera and microphone are off. */
  function cleanUp(): void {
    quiet();
    const call = current;
    if (!call) return;
    current = null;
    lastId = call.id || lastId;
    clearInterval(call.pollT);
    clearTimeout(call.connT);
    clearInterval(call.clockT);
    call.pc?.close();
    stopAll(call.local);
    call.cam?.stop();
    view.silence();
  }

  function close(): void {
    cleanUp();
    view.close();
  }

  function leave(): void {
    close();
    ringIn(AFTER_CALL);
  }

  function finish(text: string, closeAfter: number): void {
    cleanUp();
    message(phone, text);
    const { screen } = view;
    if (closeAfter > 0) {
      setTimeout(() => {
        if (view.screen === screen) view.close();
      }, closeAfter);
    }
    ringIn(AFTER_CALL);
  }

  function hangUp(reason: EndReason = 'hangup', closeAfter = 1500): void {
    const call = current;
    if (!call) return;
    void sayEnd(call, reason);
    finish(ENDED, closeAfter);
  }

  /** Called before the connection closes, which can then say no more of what went wrong. */
  async function sayEnd(call: CallRecord, reason: EndReason): Promise<void> {
    // The server has not said yet which call it is, and ends it when nobody asks for it.
    if (call.status === 'starting' || !call.id) return;
    const to = host;
    const diag = call.pc && call.t0 === 0 ? await diagOf(call) : undefined;
    void ask(callPath(call, 'end'), { reason, ...(diag && { diag }) }, to);
  }

  async function ended(call: CallRecord, { status, end_reason }: CallPoll['call']): Promise<void> {
    if (call.pc && call.t0 === 0) {
      const diag = await diagOf(call);
      if (current !== call) return;
      void ask(callPath(call, 'end'), { reason: 'hangup', diag });
    }
    const text = endText(call, status, end_reason);
    finish(text, text === MSG.noConnect ? 0 : 2500);
  }

  // ---- For the page around it ----

  function stop(): void {
    if (current) {
      void sayEnd(current, 'hangup');
      close();
    }
    host = null;
    woken = null;
    clearTimeout(ringT);
    document.removeEventListener('visibilitychange', onVisible);
  }

  function wakeNow(): void {
    if (!woken || !current) return;
    const { id, action } = woken;
    woken = null;
    if (current.id !== id || current.status !== 'ringing') return;
    if (action === 'answer') void accept();
    if (action === 'decline') void decline();
  }

  return {
    init(given: CallHost): void {
      host = { ...given };
      view.attach(given.phone);
      document.addEventListener('visibilitychange', onVisible);
      ringDelay = USUAL;
      ringIn(FIRST_ASK);
    },
    stop,
    start,
    startDating: (match: string, video: boolean, who?: Other) => start(null, video, who, match),

    /** A telephone's notice of a call was tapped. */
    wake(id: string, action: WakeAction = 'ring'): void {
      if (!host) return;
      woken = { id, action };
      if (!current) ringIn(50);
      else if (current.id === id) wakeNow();
    },
    ready: () => host !== null,
    get state() {
      return current;
    },
    MSG,
  };
}
