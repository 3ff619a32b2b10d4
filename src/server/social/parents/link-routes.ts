/*
 * Makes the link between a kid's account and a parent's by means of a code, and shows each side
 * its links. One account gets a code from `POST /parent/code`, and the other sends it to `POST
 * /parent/link`. A new link starts to count in full only when it is verified, which happens
 * outside these routes; until then the server log gets a line for confirming it. `GET /parent/me`
 * tells both sides how things stand.
 */
import { portalLink } from '../../../common/sites';
import { cleanCode, showCode } from '../../../common/social/parent-code';
import { confirmLine } from '../../family/confirm-routes';
import { ok, refuse } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { linkedKid } from './linked-kid';
import { tellOfLink } from './parent-links';

const NO_CODE = 'That code does not work. Ask your kid to make a new one.';
const KID_AS_PARENT = 'Only a grown-up can link a kid. Ask your parent to do it on their account.';
const NOT_ADULT = 'Tick the box: only a parent or guardian who is 18 or older can link a kid.';

/** How a kid's account and its parent's find each other. */
export function linkRoutes(social: Social): SocialRoutes {
  const { accounts, family, may, people, doings, log } = social;
  return {
    'GET /parent/me': accounts.signedIn((_request, account) => {
      const age = family.ageOf(account);
      // An unknown age gets the parent's view too, with an empty list when there are no links.
      if (age !== 'kid') {
        const kids = family.linksOfParent(account).map((link) => linkedKid(social, link));
        return ok({ age, kids, gone: family.goneKids(account) });
      }
      const parents = family.linksOfKid(account).map(({ parent, isVerified }) => ({
        ...people.names(account, parent),
        verified: isVerified,
      }));
      return ok({ age, works: may.works(account), parents, can_link: true });
    }),

    'POST /parent/code': accounts.signedIn((_request, account) => {
      const code = family.newCode(account);
      return ok({ code, show: showCode(code), link: portalLink(`/Vellumo?parent=${code}`) });
    }),

    'POST /parent/link': accounts.signedIn((request, account) => {
      const { body } = request;
      // Comes before the tick box, so a kid's account is refused whatever it ticks.
      if (family.ageOf(account) === 'kid') return refuse(403, KID_AS_PARENT);
      if (body.adult !== true) return refuse(403, NOT_ADULT);
      // `family.link` gives the kid the code belongs to; nothing back means that the code did not
      // work.
      const kid = family.link(account, cleanCode(body.code));
      if (!kid) return refuse(404, NO_CODE);
      // `family.link` returns the kid and not the link, so the link is read back to learn whether
      // it is verified.
      const link = family.linksOfParent(account).find((each) => each.kid.id === kid.id)!;
      // Typing the code again on a confirmed link ends here, with no new log line and no alerts.
      if (link.isVerified) {
        return ok({ text: `Linked with @${kid.username}.`, kid: linkedKid(social, link) });
      }
      log(confirmLine(family, request, account, kid));
      tellOfLink(social, account, kid);
      return ok({
        text: `Linked with @${kid.username}. Whoever runs this server has to confirm it first, at the address in its terminal.`,
        kid: linkedKid(social, link),
      });
    }),

    'POST /parent/play': accounts.signedIn(({ body }, account) => {
      doings.notePlay(account, body.seconds);
      return ok({});
    }),
  };
}
