import type { Area } from '../area';
import type { Social } from '../core';
import { kidRoutes } from './kid-routes';
import { linkRoutes } from './link-routes';

/** The "Parent" page: linking a kid and a parent, what the kid may do, and what it did. */
export function parentsArea(social: Social): Area {
  return { routes: { ...linkRoutes(social), ...kidRoutes(social) } };
}
