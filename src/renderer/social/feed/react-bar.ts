import type { Reacted, ReactionKind, Reactions } from '../../../common/social/feed';
import { REACTS } from '../../../common/social/people';
import { h } from '../../elements';
import { redraw } from '../frame/keep-place';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

/** Sends the viewer's reaction to a post, game or comment; '' takes it back. */
export async function react(
  panel: Panel,
  target: 'post' | 'game' | 'comment',
  id: number | string,
  kind: ReactionKind | '',
): Promise<Reacted | { error: string }> {
  const reply = await panel.call('/social/react', { method: 'POST', body: { target, id, kind } });
  if (!reply.ok) return { error: errText(reply) };
  const { reactions, my_reaction } = reply.j;
  return { reactions: reactions ?? {}, my_reaction: my_reaction ?? '' };
}

/** The five reactions to a post or game, with their counts. A second tap takes one back. */
export function reactBar(
  panel: Panel,
  target: 'post' | 'game',
  id: number | string,
  counts: Reactions | null | undefined,
  mine: ReactionKind | '' | null | undefined,
): HTMLElement {
  const bar = h('div', {
    class: 'vs-postreacts',
    role: 'group',
    'aria-label': 'Reactions',
    'data-target': `${target}:${id}`,
  });
  /** The viewer's last press, and whether one is on its way. */
  let wanted: ReactionKind | '' = '';
  let isSending = false;
  /** What the server said last. */
  let known: Reacted = { reactions: counts ?? {}, my_reaction: mine ?? '' };

  async function send(): Promise<void> {
    isSending = true;
    let reply: Awaited<ReturnType<typeof react>>;
    let sent: ReactionKind | '';
    do {
      sent = wanted;
      reply = await react(panel, target, id, sent);
    } while (!('error' in reply) && sent !== wanted);
    isSending = false;
    if ('error' in reply) await panel.render(reply.error);
    else known = reply;
    paint(known.reactions, known.my_reaction);
  }

  const paint = (counts: Reactions, mine: ReactionKind | ''): void => {
    const buttons = REACTS.map(([kind, emoji, label]) => {
      const count = counts[kind] ?? 0;
      const press = () => {
        wanted = mine === kind ? '' : kind;
        // At once, as it will most likely be; the answer has the last word.
        paint(afterReaction(counts, mine, wanted), wanted);
        if (!isSending) return send();
      };
      return h(
        'button',
        {
          type: 'button',
          class: 'vs-react',
          'data-kind': kind,
          title: label,
          'aria-label': count > 0 ? `${label} (${count})` : label,
          'aria-pressed': mine === kind ? 'true' : 'false',
          on: { click: press },
        },
        h('span', { text: emoji }),
        count > 0 && h('b', { text: count }),
      );
    });
    redraw(bar, ...buttons);
  };
  paint(known.reactions, known.my_reaction);
  return bar;
}

/** The counts once somebody has moved or taken back their one reaction. */
function afterReaction(
  counts: Reactions,
  mine: ReactionKind | '',
  next: ReactionKind | '',
): Reactions {
  const after = { ...counts };
  if (mine) after[mine] = (after[mine] ?? 1) - 1;
  if (next) after[next] = (after[next] ?? 0) + 1;
  return after;
}
