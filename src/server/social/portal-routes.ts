/*
 * Serves pages and pictures that open without signing in: the page of an invite link, the page
 * with help for groups and parents, and the picture of a published game. Since anybody can call
 * these, text that comes from players or from the address is escaped or checked against a strict
 * pattern before it goes into the HTML.
 */
import { readFile } from 'node:fs/promises';
import { pictureType } from '../games/publish-routes';
import { escaped, portalPage, type Routes, refuse } from '../http';
import type { Social } from './core';

const NO_INVITE = portalPage(
  'No invite here',
  '<h1>This invite does not work any more</h1><p>Ask your friend for a new link.</p>',
  404,
);
const NO_PICTURE = refuse(404, 'No such picture.');
/** As the application's own link to a parent's page writes it. */
const PARENT_CODE = /^[a-z0-9]{10}$/;

const FOR_GROUP = `<h2>You are invited to a group!</h2>
<p>Copy the address of this page. In the application open Social, then 👥 Groups, and paste it where it asks
for a group link.</p>`;

const FOR_PARENTS = `<section id="parents" style="text-align:left">
<h2>For parents: how to turn on Friends</h2>
<ol>
<li>Make your own account in the application, on this computer.</li>
<li>On your kid’s account open Social, then Me, then 👪 Parent, and press “Make a code for my parent”.</li>
<li>On your account open the same page, and type the code.</li>
<li>Whoever runs this server confirms that you are the parent. Its log has the address for that.</li>
<li>Switch on what you allow: Friends first, then messages, groups, calls and the rest.</li>
</ol>
<p>Kids under 13 only ever have to do with their friends. Bad words, phone numbers and addresses are
stopped, and you are told.</p>
</section>`;

/** The pages that links lead to: for those who have no account yet, and for parents. */
export function portalRoutes({ invites, published, people, may }: Social): Routes {
  return {
    'GET /i/:code': ({ params }) => {
      const invite = invites.find(params.code!);
      // Whatever the reason that a code finds nothing, the visitor sees the same page.
      if (!invite) return NO_INVITE;
      // Anybody may open this page.
      const name = may.isKid(invite.inviter) ? 'A friend' : people.displayName(invite.inviter);
      // The name is a player's own choice and must be escaped, or it could bring its own markup
      // into the page.
      return portalPage(
        'You are invited',
        `<h1>${escaped(name)} invited you to Vellumo!</h1>
        <p>Make your own games, play your friends’ games, and show them yours.</p>
        <p>Open the application, press “Create account”, and paste the link of this page where it asks for
        your friend’s invite link.</p>`,
      );
    },

    'GET /Vellumo': ({ query }) => {
      // Put in small letters first, so that a code typed in capitals still fits the pattern.
      const code = query.get('parent')?.toLowerCase() ?? '';
      // The pattern lets through only letters and digits, which is why the code can go into the
      // HTML unescaped; loosening it would make escaping necessary. The code is shown in two
      // halves: abcde12345 becomes abcde-12345. Anything else is left out without a message.
      const shown = PARENT_CODE.test(code)
        ? `<p>The code from your kid: <b style="white-space:nowrap">${code.slice(0, 5)}-${code.slice(5)}</b></p>`
        : '';
      // Only the presence of `glink` counts. Its value is not read, as the visitor is told to copy
      // the whole address.
      return portalPage(
        'Vellumo',
        `<h1>Vellumo</h1><p>Create games, share your progress, and connect with friends.</p>
        ${query.has('glink') ? FOR_GROUP : ''}${shown}${FOR_PARENTS}`,
      );
    },

    // The version in the address only makes a new picture a new address.
    'GET /g/:id/thumb': async ({ params }) => {
      const game = published.find(params.id!);
      // A file that cannot be read becomes null and ends in the same 404 as an unknown game,
      // instead of failing the request.
      const content = game && (await readFile(published.pictureFile(game)).catch(() => null));
      // The type is judged from the bytes themselves; content that `pictureType` does not
      // recognise is not sent.
      const type = content && pictureType(content);
      return type ? { status: 200, type, content } : NO_PICTURE;
    },
  };
}
