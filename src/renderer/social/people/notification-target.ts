/*
 * Leads from a notification to an event or into a thread, and tells the caller whether it did, so
 * that other kinds can be tried next.
 */
import type { AlertItem } from '../../../common/social/alerts';
import { openThread } from '../messages/thread';
import type { Panel } from '../panel';

/** Opens an event, or the conversation of an answered message. False: it is neither. */
export async function openNotifTarget(
  panel: Panel,
  { target, actor }: Pick<AlertItem, 'target' | 'actor'>,
): Promise<boolean> {
  if (!target) return false;
  if (target.kind === 'event') {
    await panel.show('event', Number(target.id));
    return true;
  }
  if (target.kind !== 'thread') return false;
  // The id has three parts: chat:15:3 shows group chat 3 and then opens thread 15 in it. For a dm
  // the sender names the chat instead.
  const [kind, root, scope] = String(target.id).split(':');
  if (kind === 'dm' && actor) await panel.show('chat', actor.username);
  else if (kind === 'chat') await panel.show('gchat', Number(scope));
  else if (kind === 'group') await panel.show('group', Number(scope), 'chat');
  else return false;
  // The conversation has to be on screen first.
  await openThread(panel, kind, Number(root));
  return true;
}
