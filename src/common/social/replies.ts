import type { ReplyOf, ServerRecord } from '../server-reply';
import type { SavedFolder, SavedReply } from './saved';

/** What the action has done, in words for the player. */
interface Said {
  text: string;
}

/**
 * What the server replies to each social request, a row a route. The server's routes and the screens
 * take their types from here: `panel.call('/social/saved')` gives what `GET /social/saved` replies.
 */
export interface Replies {
  // Saved
  'POST /social/save': Said & { saved: boolean };
  'POST /social/save/move': Said;
  'GET /social/saved': SavedReply;
  'GET /social/saved/folders': { folders: SavedFolder[] };
  'POST /social/saved/folders': Said & { folder: SavedFolder };
  'POST /social/saved/folders/:id': Said & { folder: SavedFolder };
  'DELETE /social/saved/folders/:id': Said;
}

/** Asks the server; GET when no method is given. */
export type Ask = <Path extends string, Method extends string = 'GET'>(
  path: Path,
  options?: { method?: Method; body?: unknown },
) => Promise<ReplyOf<ReplyTo<Method, Path>>>;

/** The reply to what a screen asks, such as `DELETE` and `/social/saved/folders/12`. */
export type ReplyTo<Method extends string, Path extends string> =
  Shape<`${Method} ${Path}`> extends infer Asked extends keyof ByShape
    ? ByShape[Asked]
    : ServerRecord;

// ---- How a path finds its row ----

type ByShape = { [Row in keyof Replies as Shape<Row>]: Replies[Row] };

/** A route or path with `:` in place of each id and name, and without what stands behind a `?`. */
type Shape<Path extends string> = Path extends `${infer Before}?${string}`
  ? Shape<Before>
  : Path extends `${infer Piece}/${infer Rest}`
    ? `${PieceShape<Piece>}/${Shape<Rest>}`
    : PieceShape<Path>;

type PieceShape<Piece extends string> = string extends Piece
  ? ':'
  : `${number}` extends Piece
    ? ':'
    : Piece extends `:${string}`
      ? ':'
      : Piece;
