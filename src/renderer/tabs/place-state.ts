import { createState } from '../create-state';
import { SHARE } from './split';

/** What fills the window. */
interface Place {
  /** Where the one social panel is: hidden, beside Build, or in the middle of its own page. */
  socialMode: 'build' | 'dock' | 'page';
  tvOn: boolean;
  myGamesOn: boolean;
  /** The part of the window that the player wants for the docked panel, in percent. */
  socialShare: number;
}

export const {
  state: place,
  change: changePlace,
  watch: watchPlace,
} = createState<Place>({
  socialMode: 'build',
  tvOn: false,
  myGamesOn: false,
  socialShare: SHARE.first,
});
