import { h } from '../elements';
import { avatar } from '../social';
import { type CallRecord, nameOf } from './call';
import { connect } from './connection';
import { datingCam } from './dating';
import { toggleCam, toggleMic } from './media';
import type { Phone } from './phone';
import { safetyRow } from './safety';
import { MSG } from './texts';

/** A friend calls. */
export function incoming(phone: Phone, call: CallRecord): void {
  let note = 'Tap Accept to talk.';
  if (call.dating) note = `Dating video date. ${MSG.camsOff}`;
  else if (call.video) note = 'Your camera turns on only if you tap Accept.';
  const decline = round('✖', 'Decline', 'vc-red', phone.decline);
  const accept = round(call.video ? '🎥' : '📞', 'Accept', 'vc-green', phone.accept);
  phone.view.show({
    look: 'ringing',
    accept,
    focus: accept,
    children: [
      kindLine(call),
      ...who(call, h('p', { class: 'vc-line', text: 'is calling you…' })),
      h('p', { class: 'vc-note', text: note }),
      h('div', { class: 'vc-buttons' }, decline, accept),
      safetyRow(phone),
    ],
  });
}

/** The own call to a friend who has not answered yet. */
export function calling(phone: Phone, call: CallRecord, text: string): void {
  const name = nameOf(call);
  let note = `Waiting for ${name} to answer.`;
  if (call.dating) note = MSG.camsOff;
  else if (call.video) note = `Your camera turns on when ${name} answers.`;
  const status = h('p', { class: 'vc-line', role: 'status', text });
  const cancel = round('✖', 'Cancel', 'vc-red', () => phone.hangUp(), 'Cancel the call');
  phone.view.show({
    look: 'ringing',
    focus: cancel,
    status,
    children: [
      kindLine(call),
      ...who(call, status),
      h('p', { class: 'vc-note', text: note }),
      h('div', { class: 'vc-buttons' }, cancel),
    ],
  });
}

/** Both have agreed to talk; `note` says what is missing, such as the own camera. */
export function inCall(phone: Phone, call: CallRecord, note?: string): void {
  const name = nameOf(call);
  const { view } = phone;
  const hasCamera = call.video || call.dating;
  const remote = h('video', { class: 'vc-remote', playsinline: true, autoplay: true });
  const own = hasCamera
    ? h('video', { class: 'vc-own', playsinline: true, autoplay: true, hidden: !call.camOn })
    : null;
  if (own) own.muted = true;
  const clock = h('span', { class: 'vc-clock' });
  const face = h(
    'div',
    { class: 'vc-face' },
    ...who(call, call.dating && h('p', { class: 'vc-line', text: `${name}’s camera is off` })),
  );
  const stage = h('div', { class: 'vc-stage' }, remote, face, own);
  const status = h('p', {
    class: 'vc-line',
    role: 'status',
    'aria-live': 'polite',
    text: note ?? 'Connecting…',
  });
  const hear = h('button', {
    type: 'button',
    class: 'gold',
    hidden: true,
    text: `🔈 Tap to hear ${name}`,
    on: {
      async click() {
        remote.muted = false;
        await remote.play().then(
          () => {
            hear.hidden = true;
          },
          () => {},
        );
      },
    },
  });
  const mic = round('🎙️', 'Mute', 'vc-switch', () => toggleMic(phone));
  const toggle = () => (call.dating ? datingCam(phone) : toggleCam(phone));
  const cam = hasCamera
    ? round(
        '🎥',
        call.camOn ? 'Camera off' : 'Camera on',
        call.camOn ? 'vc-switch' : 'vc-switch vc-off',
        toggle,
        call.dating ? 'Turn my camera on' : undefined,
      )
    : null;
  mic.ariaPressed = 'false';
  if (cam) cam.ariaPressed = String(!call.camOn);
  const end = round('☎️', 'Hang up', 'vc-red vc-end', () => phone.hangUp());
  view.show({
    look: 'talking',
    focus: end,
    status,
    talk: { stage, remote, own, clock, mic, cam, hear },
    children: [
      h('header', { class: 'vc-top' }, h('b', { text: name }), clock),
      stage,
      status,
      call.dating && h('p', { class: 'vc-note', text: MSG.camsOff }),
      hear,
      h('div', { class: 'vc-buttons' }, mic, cam, end),
      safetyRow(phone),
    ],
  });
  connect(phone, call);
}

/** How it went, with a button that closes the window. */
export function message({ view }: Phone, text: string): void {
  view.show({
    look: 'message',
    children: [
      h('p', { class: 'vc-message', role: 'status', text }),
      h('button', { type: 'button', class: 'vc-ok', text: 'OK', on: { click: view.close } }),
    ],
  });
}

const kindLine = ({ video }: CallRecord) =>
  h('p', { class: 'vc-kind', text: video ? '🎥 Video call' : '📞 Voice call' });

function who(call: CallRecord, line?: HTMLElement | false): HTMLElement[] {
  return [
    h('div', { class: 'vc-avatar' }, avatar(call.other.avatar, 'lg')),
    h('h2', { text: nameOf(call) }),
    ...(line ? [line] : []),
  ];
}

function round(
  sign: string,
  label: string,
  className: string,
  press: () => unknown,
  name = label,
): HTMLButtonElement {
  return h(
    'button',
    { type: 'button', class: `vc-round ${className}`, 'aria-label': name, on: { click: press } },
    h('span', { class: 'vc-sign', 'aria-hidden': 'true' }, h('i', { text: sign })),
    h('span', { class: 'vc-label', text: label }),
  );
}
