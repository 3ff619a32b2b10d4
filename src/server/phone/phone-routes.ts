import { isRecord } from '../../common/record';
import type { Accounts } from '../accounts/accounts';
import { type Answer, type ApiRequest, ok, type Routes, refuse, text } from '../http';
import type { Computer, PhoneJobs } from './jobs';

/** Computer and server are one machine, so it may ask often: a child waits at the phone. */
const POLL_MS = 5_000;
const NAME_LENGTH = 40;

/** Where computers fetch the Builds that were asked for on the phone. */
export function phoneRoutes(accounts: Accounts, jobs: PhoneJobs): Routes {
  /** Only a linked computer may take its account's Builds. */
  const linked = (run: (computer: Computer, body: ApiRequest['body']) => Answer) =>
    accounts.signedIn(({ headers, body }, account) => {
      const computer = jobs.computer(account, headers['x-bvl-pc']);
      if (computer) return run(computer, body);
      const more = { code: 'pc_unlinked' };
      return refuse(403, 'This computer was unlinked from your phone.', more);
    });

  return {
    'POST /remote/pc/register': accounts.signedIn(({ body }, account) => {
      const name = text(body.name).trim().slice(0, NAME_LENGTH) || 'My computer';
      const { id, secret } = jobs.link(account, name);
      return ok({ pc_id: id, pc_secret: secret });
    }),

    'POST /remote/pc/poll': linked((computer, { state, waits }) => {
      const news = jobs.poll(computer, state, isRecord(waits) ? waits : {});
      return ok({ interval_ms: POLL_MS, ...news });
    }),

    'POST /remote/pc/claim': linked((computer, { job_id }) =>
      jobs.claim(computer, text(job_id))
        ? ok({})
        : refuse(409, 'That Build has been taken or cancelled.', { code: 'taken' }),
    ),

    'POST /remote/pc/progress': linked((computer, { job_id, progress }) =>
      ok({ cancel: jobs.progress(computer, text(job_id), progress) }),
    ),

    'POST /remote/pc/finish': linked((computer, { job_id, ...end }) => {
      jobs.finish(computer, text(job_id), end);
      return ok({});
    }),

    'POST /remote/pc/unregister': linked(({ id }) => {
      jobs.unlink(id);
      return ok({});
    }),
  };
}
