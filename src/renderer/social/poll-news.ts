import { inviteNews } from './frame/invite';
import type { PollNews } from './frame/poll';
import { alertSound, onlineSounds } from './frame/poll-sounds';
import { notify } from './messages/notices';
import { pokeNote } from './people/pokes';

/** What the areas do with each reply of the server to a poll, in this order. */
export const pollNews: readonly PollNews[] = [
  alertSound,
  onlineSounds,
  notify,
  pokeNote,
  inviteNews,
];
