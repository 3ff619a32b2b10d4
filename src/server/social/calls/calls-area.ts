import type { CallPoll } from '../../../common/social/calls';
import type { Account } from '../../accounts/accounts';
import { type Answer, type ApiRequest, ok, refuse, text } from '../../http';
import type { Area, SocialRoutes } from '../area';
import { isFromComputer } from '../clients';
import { NOBODY, type Social } from '../core';
import type { Desk } from '../desk';
import { type Call, createCallLog } from './call-log';

const ASK_AGAIN = 4000;
/** While nobody is there to call. A friend who has just come still rings for half a minute after it. */
const ASK_ALONE = 15_000;
/** While no friend may call at all. */
const ASK_SELDOM = 30_000;
const WEEK = 7 * 24 * 3600 * 1000;
const KINDS = ['offer', 'answer', 'ice'];
/** What a page may say of why it ends a call. Everything else is a plain end. */
const REASONS = ['no_connect', 'no_mic', 'blocked', 'report'];
const LONGEST_DIAG = 2000;

const GONE = refuse(404, 'That call has ended.');
const NOT_NOW = refuse(403, 'You can only call friends who have calls turned on.');
const NO_MATCH = refuse(404, 'This match has ended.');
const ANSWERED = refuse(409, 'That call was answered on another device.');
const OVER = refuse(409, 'That call has ended.');

/** Rings, and passes on what two pages need to connect. Sound and picture never come here. */
export function callsArea(social: Social): Area & Desk['calls'] {
  const { accounts, people, friends, privacy, may, alerts, desk, store, now, log, ice } = social;
  const calls = createCallLog(store, now, ({ caller, callee, match }) => {
    // An alert shows on every device, with a name that matches do not know.
    if (match) return;
    const from = people.byId(caller);
    const to = people.byId(callee);
    if (!from || !to) return;
    const missed = `You missed a call from ${people.nameFor(to, from)}`;
    alerts.add(to, { kind: 'missed_call', icon: '📞', text: missed, actor: from });
  });

  const otherOf = (account: Account, { caller, callee }: Call) =>
    people.byId(caller === account.id ? callee : caller);

  const mayTalk = (account: Account, other: Pick<Account, 'id'>, { match }: Call) =>
    match ? desk.dating.date(account, match) !== undefined : may.call(account, other);

  /**
   * When a computer asks again whether it rings. Whoever hides when they are online counts as there at all
   * times: else this would tell.
   */
  function askIn(account: Account): number {
    const callers = friends.of(account).filter((friend) => may.call(account, friend));
    if (callers.length === 0) return ASK_SELDOM;
    const isThere = callers.some((each) => people.isOnline(each) || privacy.of(each).hide_online);
    return isThere ? ASK_AGAIN : ASK_ALONE;
  }

  /** A route of one call that still rings or runs. Two who may not call each other any more are cut off. */
  const ofCall = <Reply>(
    answer: (account: Account, call: Call, request: ApiRequest) => NoInfer<Answer<Reply>>,
    over: (call: Call) => NoInfer<Answer<Reply>> = () => OVER,
  ) =>
    accounts.signedIn<Reply>((request, account) => {
      const call = calls.find(account, request.params.id!);
      const other = call && otherOf(account, call);
      if (!call || !other) return GONE;
      if (call.ended_at === null && mayTalk(account, other, call)) {
        return answer(account, call, request);
      }
      if (call.ended_at === null) calls.end(call, 'ended', 'blocked');
      return over(calls.find(account, call.id)!);
    });

  const standing = ({ status, end_reason }: Call, signals: CallPoll['signals'] = []) =>
    ok({ call: { status, end_reason }, signals } satisfies CallPoll);

  return {
    routes: {
      'GET /social/calls/incoming': accounts.signedIn((request, account) => {
        const call = calls.running(account).find((each) => {
          const isForMe = each.status === 'ringing' && each.callee === account.id;
          if (!isForMe || (each.match && isFromComputer(request))) return false;
          return mayTalk(account, { id: each.caller }, each);
        });
        const caller = call && people.byId(call.caller);
        const date = call?.match ? desk.dating.date(account, call.match) : undefined;
        const other = date?.shown ?? (caller && people.summary(account, caller));
        return ok({
          call:
            call && other
              ? {
                  id: call.id,
                  video: call.video === 1,
                  role: 'callee',
                  status: 'ringing',
                  other,
                  dating: date !== undefined,
                }
              : null,
          // Matches call phones alone, and nobody knows when.
          ice,
          next: isFromComputer(request) ? askIn(account) : ASK_AGAIN,
        });
      }),

      'POST /social/calls/start': accounts.signedIn((request, account) => {
        const { body } = request;
        const match = text(body.match) || null;
        const date =
          match && !isFromComputer(request) ? desk.dating.date(account, match) : undefined;
        if (match && !date) return NO_MATCH;
        const other = date?.other ?? people.find(account, text(body.username));
        const shown = date?.shown ?? (other && people.summary(account, other));
        if (!other || !shown) return NOBODY;
        if (!date && !may.call(account, other)) return NOT_NOW;
        // Who calls has no other call: a page that was closed in the middle of one could not end it.
        for (const call of calls.running(account)) {
          if (call.caller === account.id || call.answered_at) calls.end(call, 'ended', 'hangup');
        }
        const name = date?.shown.name ?? people.displayName(other);
        const [busy] = calls.running(other);
        if (busy?.callee === account.id) {
          return refuse(409, `${name} is calling you right now. Wait a moment for the ring.`);
        }
        if (busy) return refuse(409, `${name} is in another call. Try again later.`);
        const id = calls.start(account, other, body.video === true, match);
        return ok({ call: { id, other: shown }, ice });
      }),

      'POST /social/calls/:id/accept': ofCall((account, call) => {
        if (call.callee !== account.id) return GONE;
        if (call.status !== 'ringing') return ANSWERED;
        calls.answer(call);
        return ok({ ice });
      }),

      'POST /social/calls/:id/decline': ofCall(
        (account, call) => {
          if (call.callee === account.id && call.status === 'ringing') calls.end(call, 'declined');
          return ok({});
        },
        () => ok({}),
      ),

      'POST /social/calls/:id/end': accounts.signedIn(({ body, params }, account) => {
        const call = calls.find(account, params.id!);
        if (!call) return GONE;
        // Only how far the two computers came: no addresses.
        if (body.diag) {
          log(`A call did not connect: ${JSON.stringify(body.diag).slice(0, LONGEST_DIAG)}`);
        }
        if (call.ended_at !== null) return ok({});
        const reason = REASONS.find((each) => each === body.reason) ?? 'hangup';
        const isPlain = reason === 'hangup' && call.status === 'ringing';
        if (!isPlain) calls.end(call, 'ended', reason);
        else calls.end(call, call.caller === account.id ? 'canceled' : 'declined');
        return ok({});
      }),

      'POST /social/calls/:id/poll': ofCall((account, call, { body }) => {
        calls.hear(call, account);
        return standing(call, calls.signalsFor(call, account, Number(body.after) || 0));
      }, standing),

      // Before the answer nobody learns where the other's computer is.
      'POST /social/calls/:id/signal': ofCall((account, call, { body }) => {
        if (call.status !== 'active') return refuse(409, 'Nobody has answered yet.');
        const isSignal = KINDS.includes(text(body.kind)) && body.body instanceof Object;
        if (!isSignal) return refuse(400, 'That is no signal of a call.');
        return calls.addSignal(call, account, text(body.kind), body.body as object)
          ? ok({})
          : refuse(429, 'That is too much for one call.');
      }),
    } satisfies SocialRoutes,

    reportable: {
      /** Nothing of it was recorded: only who called whom, and when. */
      call(account, username) {
        const about = people.byName(username);
        const last = calls.past(account).find(({ other }) => other.id === about?.id);
        if (!about || !last) return;
        const { isOut, isVideo, answered, seconds, at } = last;
        const caller = isOut ? account : about;
        return {
          about,
          evidence: {
            caller: caller.username,
            video: isVideo,
            answered,
            seconds,
            at: new Date(at).toISOString(),
          },
        };
      },
    },

    callsOf: (kid) =>
      calls.past(kid, now() - WEEK).map(({ isOut, other, answered, seconds, isVideo }) => ({
        dir: isOut ? 'out' : 'in',
        other: other.username,
        answered,
        secs: seconds,
        video: isVideo,
      })),

    takeOut: (account) => ({
      calls: calls.past(account).map(({ isOut, other, isVideo, at, seconds }) => ({
        [isOut ? 'to' : 'from']: other.username,
        video: isVideo,
        at,
        seconds,
      })),
    }),
  };
}
