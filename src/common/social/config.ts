import type { MediaLimits } from './media';

/** What the server has switched on. */
export interface SocialConfig {
  media: boolean;
  media_post?: boolean;
  media_limits?: MediaLimits;
  limits?: { caption?: number };
  dating?: boolean;
  reactions: string[];
}
