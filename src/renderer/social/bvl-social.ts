/*
 * Gathers values and functions of the social modules in one object, so that a host needs no
 * imports of its own. It keeps no state and mostly passes on what those modules export.
 */
import {
  BADGES,
  BRAND,
  COLORS,
  FACES,
  GROUP_EMOJI,
  REACTS,
  REASONS,
} from '../../common/social/people';
import { h } from '../elements';
import { ago } from './frame/ago';
import { avatar, forgetPhoto, gavatar } from './frame/avatar';
import { latestGames, playUrl } from './frame/games';
import { playerMessage } from './frame/player-message';
import { POLL } from './frame/poll';
import { shareUrls } from './frame/share-links';
import { playSound, SOUND_GAP, setSound, soundDefaults, soundOn, soundPrefs } from './frame/sounds';
import { applyTheme, setTheme, themePref } from './frame/theme';
import { mount } from './mount';

/** What other hosts of the social screens find on the page. */
export const BvlSocial = {
  sounds: {
    on: soundOn,
    prefs: soundPrefs,
    set: setSound,
    play: playSound,
    // A getter, so `soundDefaults` runs at each read and not once when the module loads.
    get defaults() {
      return soundDefaults();
    },
    gap: SOUND_GAP,
  },
  BRAND,
  FACES,
  COLORS,
  REASONS,
  BADGES,
  POLL,
  REACTS,
  GROUP_EMOJI,
  shareUrls,
  playerMessage,
  ago,
  mount,
  latestGames,
  playUrl,
  ui: { h, avatar, gavatar, forgetPhoto },
  themePref,
  setTheme,
  applyTheme,
};
