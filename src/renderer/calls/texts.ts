import { type CallRecord, nameOf } from './call';

export const MSG = {
  noConnect:
    'We couldn’t connect on this network. Some school or work Wi-Fi blocks calls. Try another Wi-Fi or mobile data, then call again.',
  noMic: 'We need your microphone to talk. Allow it in your browser settings, then try again.',
  noCam:
    'Your camera isn’t allowed, so this is a voice call. You can allow it in your browser settings.',
  noSupport: 'This browser can’t do calls. Try the newest Chrome or Safari.',
  camsOff: 'Cameras stay off until each of you turns yours on.',
};

export const NO_SERVER = 'Could not connect. Check the internet and try again.';
export const ENDED = 'Call ended.';

/** For each way in which a call ends: what the caller reads, and the other one where that differs. */
const BY_STATUS: Record<string, (name: string) => [caller: string, callee: string]> = {
  declined: (name) => [`${name} can’t talk right now.`, 'Call declined.'],
  missed: (name) => [`${name} didn’t answer. Try again later.`, `You missed a call from ${name}.`],
  canceled: (name) => ['Call canceled.', `${name} hung up.`],
};
const BY_REASON: Record<string, (name: string) => string> = {
  no_connect: () => MSG.noConnect,
  lost: () => 'The call dropped. You can call again.',
  too_long: () => 'Calls end after an hour. You can call again.',
  blocked: () => 'The call ended.',
  report: () => 'The call ended.',
  no_mic: (name) => `${name}’s microphone isn’t working.`,
};

/** What is said of a call that the server reports to be over. */
export function endText(call: CallRecord, status: string, reason: string): string {
  const name = nameOf(call);
  const texts = BY_STATUS[status]?.(name);
  if (texts) return texts[call.role === 'caller' ? 0 : 1];
  return BY_REASON[reason]?.(name) ?? ENDED;
}
