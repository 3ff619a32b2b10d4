interface KitErrorDetails {
  /** What kind of failure it is; "kit_tool_error" where there is nothing more to say. */
  code?: string;
  /** Pauses the Build: trying again right away would only cost the player more. */
  stopBuild?: boolean;
  /** What the player reads of it then, where the message is for the AI alone. */
  stopText?: string;
  /** What a model holds, beside what it may hold. */
  counts?: unknown;
  limits?: unknown;
}

/** A refusal or failure of the model kit. Its message is written for the AI, and mostly for the player too. */
export class KitError extends Error {
  constructor(
    message: string,
    readonly details: KitErrorDetails = {},
  ) {
    super(message);
  }
}

/** The call's own arguments are to blame, so the same call would only fail again. */
export class CallError extends KitError {}
