/*
 * Puts together the player's own page from the head, the links to other screens, the editor, the
 * photo card and the choice of looks. These parts share one profile object from the panel state. A
 * part that saves something writes it into that object and then calls the common update, which
 * redraws what shows the profile elsewhere on the page. Nothing is fetched here before drawing.
 */
import { h } from '../../elements';
import { actBtn } from '../frame/act-button';
import { gateCard } from '../frame/gate';
import { soundBtn } from '../frame/pieces';
import type { Panel, View, ViewArgument, ViewName } from '../panel';
import { coverOf } from './cover';
import { earnBtn } from './earn-view';
import { editor } from './me-editor';
import { meHead } from './me-head';
import { photoPicker } from './photo-picker';
import { profileLook } from './profile-look';

/** The player's own page. It is there before friends are: who one is comes first. */
export const meView: View = {
  open: true,
  draw(panel) {
    const { body, options } = panel;
    // The profile must be in the state before this view is drawn; there is no fallback for a
    // missing one.
    const me = panel.state.me!;
    const head = meHead(panel, me);
    // Redraws pieces and not the page, so that unsaved words in the editor survive. The cover in
    // the photo card is replaced by hand, and skipped where there is no such card.
    const update = () => {
      head.update();
      body.querySelector('[data-act="profilePhotos"] > .vs-cover1b')?.replaceWith(coverOf(me));
      panel.drawHead();
    };
    body.append(
      head.element,
      h(
        'div',
        { class: 'vs-row vs-even vs-melinks' },
        to(panel, 'openParent', '👪 Parent', 'parent'),
        to(panel, 'openSaved', '🔖 Saved', 'saved', 'post'),
        to(panel, 'openLater', '🕒 Play later', 'saved', 'game'),
        earnBtn(panel),
      ),
      options.onRefresh
        ? actBtn('refresh', '↻ Refresh the app (get the newest version)', options.onRefresh)
        : '',
      editor(panel, me, update),
      gateCard(panel) ?? '',
      meLinks(panel),
      p2Links(panel),
      photoPicker(panel, me, update) ?? '',
      profileLook(panel, me, update),
    );
  },
};

/** A way to another screen. */
function to(panel: Panel, act: string, label: string, view: ViewName, argument?: ViewArgument) {
  // The act becomes the button's mark, and the argument picks a part of the screen, such as posts
  // or games among the saved things.
  return actBtn(act, label, () => panel.show(view, argument), 'vs-sm');
}

function meLinks(panel: Panel): HTMLElement {
  const find = () => {
    // Set before the search opens, so that its way back leads here.
    panel.state.findBack = 'me';
    return panel.show('search');
  };
  // A ready-made button, given the size and mark of its neighbours in this row.
  const sounds = soundBtn(panel);
  sounds.classList.add('vs-sm');
  sounds.dataset.act = 'openSounds';
  return h(
    'div',
    { class: 'vs-row vs-even vs-melinks' },
    to(panel, 'openActivity', '🗂️ Manage my posts', 'activity'),
    to(panel, 'openPrivacy', '🔒 Privacy', 'privacy'),
    actBtn('openSearch', '🔍 Search', find, 'vs-sm'),
    to(panel, 'openTheme', '🌓 Dark mode', 'theme'),
    to(panel, 'openAlarms', '⏰ Alarms', 'alarms'),
    sounds,
  );
}

/**
 * A second row with the same look, for followed things and events.
 */
function p2Links(panel: Panel): HTMLElement {
  return h(
    'div',
    { class: 'vs-row vs-even vs-melinks' },
    to(panel, 'openFollowing', '⭐ Following', 'following'),
    to(panel, 'openEvents', '📅 Events', 'events'),
  );
}
