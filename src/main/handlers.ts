import type { Handlers } from '../common/bridge';

/** The compiler's message when a channel has no handler, or two. */
type Missing<T> = Exclude<keyof Handlers, KeysOf<T>>;
type KeysOf<T> = T extends unknown ? keyof T : never;
type Twice<T> = {
  [A in keyof T]: { [B in keyof T]: A extends B ? never : keyof T[A] & keyof T[B] }[keyof T];
}[keyof T];

/**
 * Joins the areas' handlers into the one table that the desktop shell serves. It does not compile
 * while a channel of the bridge has no handler or two.
 */
export function joinHandlers<T extends Record<string, Partial<Handlers>>>(
  areas: T &
    ([Missing<T[keyof T]>] extends [never] ? unknown : { noHandlerFor: Missing<T[keyof T]> }) &
    ([Twice<T>] extends [never] ? unknown : { twoHandlersFor: Twice<T> }),
): Handlers {
  return Object.assign({}, ...Object.values(areas)) as Handlers;
}
