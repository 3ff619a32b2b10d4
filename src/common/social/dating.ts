import type { Avatar } from './people';

/** Years, as the check of the age has found them; text where it only found a grown-up. */
type DatingAge = number | '18+';

/** What people of the dating part know of each other: no user name, no friends, no posts. */
export interface DatingPerson {
  /** Of the dating profile. */
  id: string;
  name: string;
  age: DatingAge;
  area: string;
  bio: string;
  interests: string[];
  avatar: Avatar;
  /** Ids, the main one first. */
  photos: string[];
}

/** The other one of a call between two matches. */
export type DatingCaller = Pick<DatingPerson, 'id' | 'name' | 'avatar'>;

/** The player's own. */
export interface DatingProfile
  extends Pick<DatingPerson, 'name' | 'age' | 'area' | 'bio' | 'interests' | 'avatar'> {
  status: 'active' | 'paused';
  photos?: string[];
}

export interface DatingLimits {
  interests?: number;
  area?: number;
  bio?: number;
  msg?: number;
  /** The age comes from the check and cannot be typed. */
  age_locked?: boolean;
  age?: DatingAge;
}

/** The player's own side; without a profile there is none yet. */
export interface DatingMe {
  profile: DatingProfile | null;
  interests?: string[];
  limits?: DatingLimits;
}

export interface DatingPhotos {
  photos: DatingPhoto[];
}

/** How many photos there can be, and how large. */
export interface DatingPhotoLimits {
  max?: number;
  side?: number;
  bytes?: number;
}

export interface DatingPhoto {
  id: string;
  main: boolean;
  /** Others see it once it is "approved". */
  status: string;
}

export interface DatingMessage {
  /** Rises within a match. */
  id: number;
  mine: boolean;
  text: string;
  at: number;
}

export interface DatingMatch {
  id: string;
  at: number;
  other: DatingPerson;
  last: Pick<DatingMessage, 'mine' | 'text' | 'at'> | null;
}

/** Why somebody is reported, also from a call. */
export const DATING_REASONS = [
  ['mean', 'Harassment or being rude'],
  ['unsafe', 'Something unsafe or explicit'],
  ['personal_info', 'Asking for money or personal info'],
  ['spam', 'Fake profile or spam'],
  ['other', 'Something else'],
] as const;
