// What the AI gets to read of a game's mistakes: enough to mend it, and cheap.

export const MAX_ERR_LINES = 8;
export const MAX_ERR_CHARS = 1200;
/** Of one line that an engine wrote. Our own sentences stay whole: their end says what to do. */
export const ERR_LINE_MAX = 240;
