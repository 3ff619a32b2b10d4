import type { DirectReply } from '../../../common/social/messages';
import type { PersonSummary } from '../../../common/social/people';
import type { Panel } from '../panel';
import { headButton } from './talk-head';

/** What a conversation needs of the page's one service for calls, which publishes itself as `BvlCall`. */
interface CallService {
  ready(): boolean;
  start(
    username: string,
    video: boolean,
    who: Pick<PersonSummary, 'username' | 'display_name' | 'avatar'>,
  ): unknown;
}

export const callService = () => (window as { BvlCall?: CallService }).BvlCall;

/** Nothing where the two may not call each other, or no call would come through. */
export function callBtns(
  _panel: Panel,
  { can_call }: Pick<DirectReply, 'can_call'>,
  { username, display_name, avatar }: PersonSummary,
): HTMLElement[] {
  const calls = callService();
  if (!can_call || !calls?.ready()) return [];
  const start = (video: boolean) => () =>
    calls.start(username, video, { username, display_name, avatar });
  return [
    headButton('📞', start(false), `Voice call ${display_name}`, 'Voice call'),
    headButton('🎥', start(true), `Video call ${display_name}`, 'Video call'),
  ];
}
