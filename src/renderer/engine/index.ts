import type { ConnInfo } from '../../common/connection';
import { bvl } from '../bridge';
import { change } from '../state';

export { openStudioGuide } from './studio-guide';

/** The engine switch, the connection's state and the cards about them. */
export function startEngine(): void {
  bvl.onConnState(applyConn);
  bvl.connState().then(applyConn, () => {});
}

/** Takes a connection state, from its event or from a reply that carries one. */
export function applyConn(conn: ConnInfo): void {
  change({ conn });
}
