export interface KitErrorDetails {
  /** What the AI is told to go by; "kit_tool_error" where nothing more is known. */
  code?: string;
  /** Pauses the Build: trying again right away would only cost the player more. */
  stopBuild?: boolean;
  /** What a model holds, beside what it may hold. */
  counts?: unknown;
  limits?: unknown;
}

/** A refusal or failure of the model kit: its message is written for the AI and the player. */
export class KitError extends Error {
  override readonly name = 'KitError';

  constructor(
    message: string,
    readonly details: KitErrorDetails = {},
  ) {
    super(message);
  }
}
