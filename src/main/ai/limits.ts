const SECOND = 1000;
const MINUTE = 60 * SECOND;

// Steps and replies of a run
export const FAST_MAX_STEPS = 3;
/** The server caps it too; the provider counts reasoning tokens against it. */
export const MAX_OUTPUT_TOKENS = 24_576;
export const MAX_CUT_OFFS_IN_A_ROW = 2;
export const CUT_OFF_TEXT_MAX = 2000;
/** The AI is told when this many steps remain, in runs long enough for it to matter. */
export const ROUNDS_LEFT_NOTE_AT = 2;
export const ROUNDS_LEFT_NOTE_MIN_STEPS = 8;
export const SAY_MIN = 3;
export const SAY_MAX = 240;
/** The AI is asked for less than 250 characters. */
export const MEMORY_LINE_MAX = 400;
/** For replies that come without token counts. */
export const CHARACTERS_PER_TOKEN = 4;

// Requests to the AI
export const REQUEST_TIMEOUT_MS = 180 * SECOND;
export const ERROR_TEXT_MAX = 500;
export const QUEUE_MAX_WAIT_MS = 10 * MINUTE;
export const QUEUE_WAIT_MIN_SEC = 5;
export const QUEUE_WAIT_MAX_SEC = 90;
export const QUEUE_WAIT_DEFAULT_SEC = 10;
/** Each further "queued" answer to the same request lengthens the wait. */
export const QUEUE_WAIT_GROWTH = 1.5;
export const RUN_ID_MAX = 40;
export const FIRST_REQUEST_SEQ = 1_000_000;

// The conversation, in characters of its JSON text
export const HISTORY_BUDGET = 90_000;
export const COMPACT_KEEP = 24_000;
export const COMPACT_KEEP_SHARE = 0.4;
export const COLD_GAP_MS = 60 * MINUTE;
export const COLD_MIN = 30_000;
export const RECENT_KEEP = 12;
export const OLD_TOOL_MAX = 600;
export const OLD_FIND_MAX = 200;
export const OLD_REPLACE_MAX = 300;
export const TRIM_TO = 0.75;

// The summary that stands for packed turns
export const SUMMARY_MAX = 4000;
export const SUMMARY_MEMORY_MAX = 2400;
export const SUMMARY_PROJECT_MAX = 1600;
export const SUMMARY_REQUESTS = 8;
export const SUMMARY_REQUEST_MAX = 160;
export const SUMMARY_ANSWER_MAX = 140;
export const SUMMARY_FILES = 30;
export const SUMMARY_CHECK_MAX = 120;

// What travels with a turn
export const APP_NOTES = 5;
export const APP_NOTE_MAX = 400;
export const SENT_NOTES_KEPT = 50;
export const CHAT_VIEW_RESULT_MAX = 300;
export const RECENT_CONTEXT_LINES = 4;
export const RECENT_CONTEXT_LINE_MAX = 300;

// Tools and their results
export const TOOL_OUT_MAX = 8000;
/** Shorter results cost less than the line that would point back to them. */
export const REPEAT_MIN = 300;
export const COMMON_TREE_LINES_MIN = 8;
export const PARALLEL_MAX = 4;
export const TOOL_NAME_MAX = 64;
export const TOOL_DESCRIPTION_MAX = 1024;
export const TOOL_STATUS_MAX = 120;
