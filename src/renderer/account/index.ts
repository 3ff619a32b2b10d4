import { bvl } from '../bridge';
import { change } from '../state';

export { gate } from './gate';
export { addOutOfCredits } from './out-of-credits';
export { showSignIn } from './sign-in';

/** The account and its wallet in the header, and the panels to sign in. */
export function startAccount(): void {
  bvl.onWallet((balance) => change({ balance }));
  bvl.onSignedOut(() => change({ signedIn: false, balance: null }));
}

/** Asks for the wallet again. */
export async function refreshWallet(): Promise<void> {}

/** The line about the monthly plan that stands under the next result, once. */
export function takePlanLine(): string | null {
  return null;
}
