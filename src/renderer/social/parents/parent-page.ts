import type { ParentMe } from '../../../common/social/parents';
import { h } from '../../elements';
import { note } from '../frame/notes';
import type { Panel } from '../panel';
import { kidSide } from './kid-side';
import { parentSide } from './parent-side';
import { errText } from './texts';

export interface ParentOptions {
  call: Panel['call'];
  /** The code of the link that brought the parent here. */
  code?: string | null;
  copy?(text: string): Promise<boolean> | boolean;
  onBack?(): void;
  onLinked?(): void;
}

/** One page for both: a kid sees what its parents have set, and anybody else sets it. */
export async function parentPage(
  body: HTMLElement,
  options: ParentOptions,
): Promise<ParentMe | undefined> {
  const reply = await options.call('/parent/me');
  const page = h('div', { class: 'vs-parent' });
  body.append(page);
  if (!reply.ok) {
    page.append(note(errText(reply), 'vs-err'));
    return undefined;
  }
  const me = reply.j;
  if (options.onBack) {
    page.append(
      h('button', {
        type: 'button',
        class: 'vs-sm',
        text: '← Back',
        on: { click: options.onBack },
      }),
    );
  }
  page.append(...(me.age === 'kid' ? kidSide(me, options) : parentSide(me, options)));
  return me;
}
