import { DEFAULT_SITE_URL } from '../sites';

/** Where players share what they made. What is shared follows, escaped. */
export const FACEBOOK_SHARE = 'https://www.facebook.com/sharer/sharer.php?u=';
export const WHATSAPP_SHARE = 'https://wa.me/?text=';
export const SMS_SHARE = 'sms:?&body=';
/** Takes no text along: the player pastes the copied link there. */
export const MESSENGER_HOME = 'https://www.messenger.com/';

/** What a grown-up reads before a child gets friends. */
export const PARENTS_URL = `${DEFAULT_SITE_URL}/Vellumo#parents`;

/** The portal's own team game. */
export const ARENA_URL = `${DEFAULT_SITE_URL}/arena/`;

interface FeaturedGame {
  id: string;
  icon: string;
  title: string;
  line: string;
  url: string;
}

/** The maker's own games on the portal, for everybody. */
export const FEATURED: readonly FeaturedGame[] = [
  featured('arena', '🤖', 'Robot Arena', 'Zap the waves of robots'),
  featured('pool', '🎱', 'Vellumo Pool', 'Pocket every ball'),
  featured('chess', '♟️', 'Vellumo Chess', 'Think ahead, take the king'),
  featured('racers', '🏎️', 'Sky Racers', 'Three laps above the clouds'),
];

function featured(id: string, icon: string, title: string, line: string): FeaturedGame {
  return { id, icon, title, line, url: `${DEFAULT_SITE_URL}/${id}/` };
}
