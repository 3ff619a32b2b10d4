/*
 * Puts the actions for one group into a dialog titled with the group's name. Leaving and deleting
 * are confirmed first and then share one request helper, which ends on the list of groups; the
 * other entries hand over to their own dialogs or close the layer. Editing and deleting are there
 * for the owner only.
 */
import type { GroupDetail, GroupReply } from '../../../common/social/groups';
import { closeLayer, confirmDo, dialog } from '../frame/dialogs';
import { menuList } from '../frame/menus';
import { report2 } from '../frame/report';
import type { Panel } from '../panel';
import { groupDialog } from './group-dialog';
import { inviteToGroup } from './invite-friends';

/** What is done with the group as a whole. */
export function groupMenu(
  panel: Panel,
  group: GroupDetail,
  { kid }: Pick<GroupReply, 'kid'>,
): void {
  const { id, name } = group;
  const isOwner = group.role === 'owner';
  // `what` is also the last part of the path, so it has to match the server's route.
  const end = async (what: 'leave' | 'delete') => {
    await panel.call(`/social/groups/${id}/${what}`, { method: 'POST', body: {} });
    // It shows how things stand now, whatever the answer was.
    await panel.show('groups');
  };
  const leave = () =>
    confirmDo(
      panel,
      `Leave ${name}?`,
      isOwner
        ? 'A mod (or the longest member) becomes the owner. If nobody else is in it, the group, its chat, posts and game list go away.'
        : 'You can join again if it is open or someone invites you.',
      'Leave',
      () => end('leave'),
    );
  const remove = () =>
    confirmDo(
      panel,
      `Delete ${name}?`,
      'The group, its chat, posts and game list go away for everyone.',
      'Delete',
      () => end('delete'),
    );
  // For anyone but the owner, the two `isOwner &&` places hold false instead of an entry.
  const list = menuList(panel, [
    ['inviteToGroup', '➕', 'Invite friends', () => inviteToGroup(panel, group)],
    isOwner && ['editGroup', '✏️', 'Edit group', () => groupDialog(panel, group, kid)],
    ['reportGroup', '⚑', 'Report group', () => report2(panel, 'group', id, 'this group')],
    ['leaveGroup', '🚪', 'Leave group', leave],
    isOwner && ['deleteGroup', '🗑', 'Delete group', remove],
    ['cancel', '✕', 'Cancel', () => closeLayer(panel)],
  ]);
  // The entry is missing unless the viewer is the owner, hence the `?.`.
  list.querySelector('[data-act="deleteGroup"]')?.classList.add('vs-danger');
  dialog(panel, name, list);
}
