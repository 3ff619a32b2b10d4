/*
 * Builds a button that sends one answer about a friendship, redraws the screen with the outcome,
 * and refreshes the badges only if the server agreed.
 */
import { actBtn } from '../frame/act-button';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

/**
 * The keys are also the last part of the address, so renaming one changes which request is sent.
 */
const ACTS = { request: 'addFriend', accept: 'accept', decline: null, remove: null, unblock: null };

/** Says something about a friendship, and draws the screen anew. */
export function answerBtn(
  panel: Panel,
  answer: keyof typeof ACTS,
  label: string,
  { username }: { username: string },
  kind = 'vs-sm',
): HTMLElement {
  const press = async () => {
    const path = `/social/friends/${answer}`;
    const reply = await panel.call(path, { method: 'POST', body: { username } });
    await panel.render(reply.ok ? null : errText(reply));
    if (reply.ok) await panel.badges();
  };
  return actBtn(ACTS[answer], label, press, kind);
}
