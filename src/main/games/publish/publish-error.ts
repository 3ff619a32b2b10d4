type PublishCode =
  | 'offline'
  | 'download'
  | 'bad_download'
  | 'precheck'
  | 'no_godot'
  | 'export'
  | 'too_big'
  | 'server'
  | 'signed_out'
  | 'bad_text'
  | 'bad_link';

/** Why a game was not published; the player reads the message as it stands. */
export class PublishError extends Error {
  constructor(
    /** One of ours, or what the server calls it. */
    readonly code: PublishCode | (string & {}),
    message: string,
    /** Of the server's reply. */
    readonly status?: number,
  ) {
    super(message);
  }
}
