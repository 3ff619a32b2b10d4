/** What went wrong with the connection to Studio, where the caller must know the kind. */
export class StudioError extends Error {
  override readonly name = 'StudioError';

  constructor(
    message: string,
    readonly code: 'TIMEOUT' | 'CANCELLED' | 'not-found',
  ) {
    super(message);
  }
}
