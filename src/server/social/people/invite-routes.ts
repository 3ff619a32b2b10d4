/*
 * Makes invite links, accepts them, and invites all friends to one game. A code made by the first
 * route is looked up by the second, which hands the inviter to `acceptInvite` and turns its
 * outcome into a text and a state for the page. Inviting everybody uses no code: it sends a
 * message to each friend whom the account may write to.
 */
import { portalLink } from '../../../common/sites';
import { PARENTS_URL } from '../../../common/social/outside';
import { ok, refuse, text } from '../../http';
import type { SocialRoutes } from '../area';
import type { Social } from '../core';
import { type Accepted, acceptInvite } from './accept-invite';

const NO_INVITE = refuse(
  404,
  'That invite does not work any more. Your friend can add you by your user name.',
);
const OWN_INVITE = refuse(400, 'That is your own invite. It is for your friends.');
const NO_GAME = refuse(404, 'That game is not published yet.');

/** Invite links: making them, and following them once there is an account. */
export function inviteRoutes(social: Social): SocialRoutes {
  const { accounts, games, invites, may, people, friends, desk } = social;

  return {
    'POST /social/invite': accounts.signedIn(({ body }, account) => {
      // Three cases: null when no game was named, undefined when one was named but not found,
      // otherwise the game. The second is refused, the first goes on to a general invite.
      const game = body.game_id === undefined ? null : games.find(account, text(body.game_id));
      if (game === undefined) return NO_GAME;
      const about = game && { game: { id: game.id, title: game.title } };
      // Not a refusal but a normal answer with a note and no `url`. It comes before `codeOf`, so
      // no code is stored for an account that may not share.
      if (!may.shareOutside(account)) {
        const note =
          may.access(account).age === 'unknown'
            ? 'First open Social and say how old you are.'
            : 'Sharing outside Vellumo is off. Ask a grown-up.';
        return ok({ note, ...about });
      }
      // Without a game the id is undefined, and `codeOf` falls back to its default, the row for
      // invites without a game. Asking twice for the same game gives the same code, until the
      // links are renewed.
      const code = invites.codeOf(account, game?.id);
      return ok({
        url: portalLink(game ? `/g/${game.id}?ref=${code}` : `/i/${code}`),
        text: game
          ? `Play “${game.title}” with me on Vellumo!`
          : 'Come make games with me on Vellumo!',
        ...about,
      });
    }),

    'POST /social/invite/accept': accounts.signedIn(({ body }, account) => {
      const invite = invites.find(text(body.code));
      if (invite?.inviter.id === account.id) return OWN_INVITE;
      // An unknown code and an invite that cannot be accepted end in the same NO_INVITE, so the
      // answer does not tell them apart.
      const accepted = invite && acceptInvite(social, account, invite.inviter);
      if (!accepted) return NO_INVITE;
      // Looked up for the guest, after accepting: a game that is gone by now is left out of the
      // reply and does not spoil the invite.
      const game = invite.game && games.find(account, invite.game);
      const name = people.nameFor(account, invite.inviter);
      const reply = {
        text: textOf(accepted, name),
        inviter: people.summary(account, invite.inviter),
        ...(game && { game: games.summary(game) }),
      };
      // These two outcomes are settled or in the inviter's hands. The remaining ones, 'age',
      // 'parent' and 'inviter', are reported as pending.
      if (accepted === 'friends' || accepted === 'requested') {
        return ok({ ...reply, friend: accepted });
      }
      // False for the other outcomes, and spreading false adds no keys.
      const parent = accepted === 'parent' && { code: 'parent_needed', parent_url: PARENTS_URL };
      return ok({ ...reply, pending: true, ...parent });
    }),

    'POST /social/invite-all': accounts.signedIn(({ body }, account) => {
      // Gives either a game or a ready answer; the `status` key tells which.
      const game = games.toShow(account, text(body.game_id), NO_GAME);
      if ('status' in game) return game;
      const invited = friends.of(account).filter((friend) => may.message(account, friend));
      for (const friend of invited) desk.messages.inviteToPlay(account, friend, game.id);
      return ok({
        text: invited.length ? `Invited: ${invited.length} 🎉` : 'Add some friends first.',
      });
    }),
  };
}

/**
 * Null is excluded because the route has answered by then. An outcome added to `Accepted` needs
 * its text here, or the lookup no longer type-checks.
 */
function textOf(accepted: Exclude<Accepted, null>, name: string): string {
  return {
    friends: 'See their games, and show them yours.',
    requested: `${name} gets your friend request and decides.`,
    age: 'Answer one question first. We keep the invite for you.',
    parent: `You and ${name} will be friends once a parent turns on Friends.`,
    inviter: `You will be friends once ${name} can have friends here.`,
  }[accepted];
}
