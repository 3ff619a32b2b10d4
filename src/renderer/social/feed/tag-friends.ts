/*
 * A button that opens the friend picker and writes the chosen names into the text box as tags, at
 * the cursor.
 */
import { POST_MAX } from '../../../common/social/feed';
import { h } from '../../elements';
import { closeLayer } from '../frame/dialogs';
import { pickFriends } from '../frame/pick-friends';
import type { Panel } from '../panel';
import { withTags } from './rich-text';

/** Puts friends' names into a text. There is no other way to tag, so only friends are ever tagged. */
export function tagBtn(panel: Panel, box: HTMLTextAreaElement): HTMLElement {
  async function put(usernames: string[]): Promise<undefined> {
    // `maxLength` is -1 on a box without a limit, so the general one applies then.
    const max = box.maxLength > 0 ? box.maxLength : POST_MAX;
    const { text, cursor } = withTags(box.value, box.selectionStart, usernames, max);
    box.value = text;
    closeLayer(panel);
    // Setting `value` from code fires no input event, so listeners would miss the new text without
    // this one.
    box.dispatchEvent(new Event('input', { bubbles: true }));
    box.focus();
    box.setSelectionRange(cursor, cursor);
  }
  const pick = () => pickFriends(panel, { title: '🏷️ Tag friends', label: 'Tag', onPick: put });
  return h('button', {
    type: 'button',
    class: 'vs-sm',
    title: 'Tag friends',
    text: '🏷️ Tag',
    on: { click: pick },
  });
}
