import type { Send } from '../../../common/bridge';
import { isRecord } from '../../../common/record';
import type { Account } from '../../app';

export interface PictureServices {
  account: Pick<Account, 'call'>;
  signedIn(): boolean;
  send: Send;
  log(line: string): void;
}

type CallOptions = NonNullable<Parameters<Account['call']>[1]>;
type AccountReply = Awaited<ReturnType<Account['call']>>;

/** Asks for something about pictures; a refused token ends the sign-in, and the page is told. */
export async function askForPictures(
  { account, send }: Pick<PictureServices, 'account' | 'send'>,
  path: string,
  options: CallOptions,
): Promise<AccountReply> {
  const reply = await account.call(path, { ...options, endsSignIn: true });
  if (reply.status === 401 && !reply.stale) send('signed-out');
  return reply;
}

/** What went wrong is the account's own affair: the page would take it for the one signed in by now. */
export function failureFor<Failure extends { code: string }>(
  { stale }: AccountReply,
  failure: Failure,
): Failure {
  const ofAccount = failure.code === 'signed_out' || failure.code === 'out_of_credits';
  return stale && ofAccount ? { ...failure, code: 'no_access' } : failure;
}

/** What a picture cost, from the reply's wallet record; the new balance goes to the page. */
export function takeCharge(
  { j, stale }: AccountReply,
  send: Send,
): { charged: number; leftThisHour?: number } {
  const { bvl } = j;
  if (!isRecord(bvl)) return { charged: 0 };
  const { balance_usd, charged_usd, owner_free, left_this_hour } = bvl;
  if (typeof balance_usd === 'number' && !stale) send('wallet', balance_usd);
  return {
    charged: !owner_free && typeof charged_usd === 'number' ? charged_usd : 0,
    leftThisHour: stale ? undefined : (left_this_hour as number | undefined),
  };
}
