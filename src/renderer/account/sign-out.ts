import { bvl } from '../bridge';
import { orFailure } from '../jobs';
import { refreshSettings } from '../settings';
import { announce } from '../toast';
import { tell } from './wallet';

export async function signOut(): Promise<void> {
  const reply = await orFailure(bvl.signOut());
  await refreshSettings().catch(() => {});
  if ('text' in reply) tell(reply.text, 'err');
  else announce('Signed out.', 'st');
}
