import { DEFAULT_SITE_URL } from '../sites';

/** A game of the maker's own that plays on the portal; a hangout's stations ask for it by its `id`. */
export interface Arcade {
  id: 'pool' | 'chess';
  name: string;
  url: string;
}

export const ARCADES: readonly Arcade[] = [
  { id: 'pool', name: 'Vellumo Pool', url: `${DEFAULT_SITE_URL}/arcade/pool` },
  { id: 'chess', name: 'Vellumo Chess', url: `${DEFAULT_SITE_URL}/arcade/chess` },
];
