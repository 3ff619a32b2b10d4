import { cleanCode } from '../../../common/social/parent-code';
import { playTime } from '../../../common/social/play-time';
import { SWITCHES } from '../../../common/social/switches';
import type { Panel } from '../panel';
import { parentPage } from './parent-page';

/** What other hosts of the parents' page find on the page. */
export const BvlParent = {
  render: parentPage,
  cleanCode,
  SWITCHES,
  /** For a host whose games play in the page. Tell it every 15 s whether one does. */
  playClock: (call: Panel['call']) =>
    playTime({
      report: (seconds) => void call('/parent/play', { method: 'POST', body: { seconds } }),
    }),
};
