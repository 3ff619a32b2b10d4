/*
 * Handles the tag and the kind of game of a post: choosing them, changing them later and showing
 * them. The composer and the tag dialog share one picker, whose choice goes to the server as
 * body() gives it. The chips write the pressed tag into the panel's state and draw a feed again. A
 * kind of game is a place in GENRES8 inside a choice, but a label on a finished post.
 */
import { FLAIRS, GENRES8, type Post } from '../../../common/social/feed';
import { h } from '../../elements';
import { cancelRow, closeLayer, dialog } from '../frame/dialogs';
import { errText } from '../frame/notes';
import type { Panel } from '../panel';

export interface FlairChoice {
  /** The tag's key. */
  flair: string | null;
  /** The place of the kind of game in its list. */
  genre: number | null;
}

interface FlairPicker {
  el: HTMLElement;
  body(): FlairChoice;
  clear(): void;
  restore(choice: FlairChoice): void;
}

/** Chooses a tag and a kind of game for a post. */
export function flairPicker(flair?: string | null, genre?: string | null): FlairPicker {
  const tag = h(
    'select',
    { 'aria-label': 'Tag' },
    h('option', { value: '', text: 'No tag' }),
    FLAIRS.map(([key, label]) => h('option', { value: key, text: label })),
  );
  const kind = h(
    'select',
    { 'aria-label': 'Kind of game' },
    h('option', { value: '', text: 'Any kind of game' }),
    GENRES8.map((label, at) => h('option', { value: at, text: label })),
  );
  const restore = (choice: FlairChoice) => {
    tag.value = choice.flair ?? '';
    kind.value = choice.genre === null ? '' : String(choice.genre);
  };
  // Turns the label into its place: the third label gives 2. A missing or unknown one gives -1,
  // which becomes null, "any kind".
  const place = GENRES8.indexOf(genre ?? '');
  restore({ flair: flair ?? null, genre: place < 0 ? null : place });
  return {
    el: h('div', { class: 'vs-flairs' }, tag, kind),
    // The select holds strings, so "0" must become the number 0, the first kind. Testing for the
    // empty string keeps it apart from no choice.
    body: () => ({
      flair: tag.value || null,
      genre: kind.value === '' ? null : Number(kind.value),
    }),
    clear: () => restore({ flair: null, genre: null }),
    restore,
  };
}

/** Changes the tags of one's own post. */
export function tagDialog(panel: Panel, post: Post): void {
  const picker = flairPicker(post.flair?.key, post.genre);
  const problem = h('p', { class: 'vs-note vs-err', 'aria-live': 'polite' });
  const save = h('button', { type: 'button', class: 'vs-gold', text: 'Save' });
  save.onclick = async () => {
    // Held down during the request so that a second press sends nothing; after a refusal the
    // dialog stays open for another try.
    save.disabled = true;
    const reply = await panel.call(`/social/posts/${post.id}/flair`, {
      method: 'POST',
      body: picker.body(),
    });
    save.disabled = false;
    if (!reply.ok) {
      problem.textContent = errText(reply);
      return;
    }
    closeLayer(panel);
    await panel.render();
  };
  dialog(panel, '🏷️ Tag this post', picker.el, problem, cancelRow(panel, save));
}

/** The tags on a post; a press on one shows the posts that have it too. */
export function flairChips(panel: Panel, post: Post): HTMLElement | null {
  const { flair, genre, weekly } = post;
  if (!flair && !genre && !weekly) return null;
  const filter = () => {
    // Back to one page, since the count belonged to the former list. In a group the filter stays
    // within that group; from elsewhere it leads to the home feed.
    Object.assign(panel.state, { fflair: flair?.key ?? '', feedPages: 1 });
    return panel.state.view === 'group' ? panel.render() : panel.show('feed');
  };
  return h(
    'div',
    { class: 'vs-chips' },
    weekly && h('span', { class: 'vs-chip', text: '📌 Weekly thread' }),
    flair &&
      h('button', {
        type: 'button',
        class: 'vs-chip',
        title: 'Show posts with this tag',
        text: flair.label,
        on: { click: filter },
      }),
    genre && h('span', { class: 'vs-chip', text: `🎮 ${genre}` }),
  );
}
