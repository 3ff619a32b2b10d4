import { DATING_REASONS } from '../../common/social/dating';
import { chat } from './chat';
import { discover } from './discover';
import { matches } from './matches';
import { createOverlay } from './overlay';
import { profile } from './profile';

const { open, close, refresh } = createOverlay({ discover, matches, chat, profile });

/** Dating, for grown-ups on their phones: a host there opens it. On a computer nothing does. */
export const BvlDating = { open, close, refresh, REASONS: DATING_REASONS };
