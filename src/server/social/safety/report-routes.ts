/*
 * Takes a player's report, stores it with a copy of the evidence and shows it on a page to whoever
 * has its id. The route looks for the reported thing in the `reportable` tables of the areas,
 * files it, and only then blocks somebody or runs `also`, if the player asked for that. Filing
 * stores the report first, because the log line needs the id that comes back, and then alerts the
 * owner if there is one.
 */
import { REASONS } from '../../../common/social/people';
import type { Account } from '../../accounts/accounts';
import { type ApiRequest, escaped, ok, portalPage, type Routes, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import { NOBODY, type Social } from '../core';
import { block } from '../people/block';
import type { Reported } from '../reports';

const GONE = refuse(404, 'That is not there any more.');
const THANKS = 'Thanks for telling us. A grown-up will look at it.';

/** Reports of anything. */
export function reportRoutes(social: Social): SocialRoutes {
  const { accounts, people, areas } = social;

  return {
    'POST /social/report': accounts.signedIn((request, account) => {
      const { body } = request;
      const kind = text(body.kind);
      // The first of the three that is neither null nor undefined counts, so a message_id wins
      // over a username sent along with it.
      const id = String(body.message_id ?? body.id ?? body.username ?? '');
      // Object.hasOwn keeps a kind such as "constructor" from reaching an inherited property.
      // Should two areas name the same kind, the first in `areas` answers.
      const find = (what: string) =>
        areas.flatMap(({ reportable = {} }) =>
          Object.hasOwn(reportable, what) ? reportable[what]! : [],
        )[0]?.(account, id);
      // A call is tried first if the body speaks of one. When none is found, the kind that was
      // sent is looked up instead.
      const call = body.call ? find('call') : undefined;
      const reported = call ?? find(kind);
      if (!reported) return kind === 'user' || kind === 'profile' ? NOBODY : GONE;
      fileReport(social, request, account, call ? 'call' : kind, reported);
      if (body.block === true) {
        const about = reported.about ?? people.byName(body.username);
        // `also` takes the place of the block. Without it, the one to block is `about`, or else
        // whoever the username names, but not the reporter.
        if (reported.also) reported.also();
        else if (about && about.id !== account.id) block(social, account, about, reported.alias);
      }
      return ok({ text: THANKS });
    }),
  };
}

/** The page on which whoever runs the server reads a report. */
export function reportPage({ reports }: Social): Routes {
  return {
    // Its address, which stands in the log, is the key to it.
    'GET /report/:id': ({ params }) => {
      const report = reports.find(params.id!);
      if (!report) return portalPage('No report', '<h1>There is no such report</h1>', 404);
      const { reporter, about, kind, reason, note, evidence, at } = report;
      const lines = [
        `<b>${escaped(reporter)}</b> reported a ${escaped(kind)}${about ? ` of <b>${escaped(about)}</b>` : ''}`,
        REASONS.find(([key]) => key === reason)?.[1],
        note && `“${escaped(note)}”`,
        new Date(at).toLocaleString('en'),
      ];
      const pictures: string[] = [];
      // push returns the new length, so the first jpeg leaves "picture 1" in the text and the
      // second "picture 2"; the images follow below in the same order.
      const words = JSON.stringify(
        evidence,
        (key, value) => (key === 'jpeg' ? `picture ${pictures.push(String(value))}` : value),
        2,
      );
      return portalPage(
        'A report',
        `<h1>A report</h1>${lines.map((line) => line && `<p>${line}</p>`).join('')}
        <pre style="text-align:left;white-space:pre-wrap">${escaped(words)}</pre>
        ${pictures.map((each) => `<img src="data:image/jpeg;base64,${escaped(each)}" alt="">`).join('')}`,
      );
    },
  };
}

/** Keeps a report and tells whoever runs the server. */
export function fileReport(
  { reports, alerts, accounts, log }: Social,
  { body, headers }: ApiRequest,
  reporter: Account,
  kind: string,
  reported: Reported,
): void {
  const id = reports.add(reporter, kind, reported, { reason: body.reason, note: body.note });
  const of = reported.about ? ` of ${reported.about.username}` : '';
  log(
    `${reporter.username} reported a ${kind}${of}. Read it at http://${headers.host}/report/${id}`,
  );
  const owner = accounts.owner();
  if (owner) alerts.add(owner, { kind: 'report_q', icon: '⚑', text: `A new report: ${kind}${of}` });
}
