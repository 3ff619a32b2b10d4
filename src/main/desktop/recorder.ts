import { appendFileSync, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Desktop, Dialogs } from './desktop';

/** What the desktop would show outside the page. */
export type Shows = Pick<Desktop, 'dialogs' | 'openLink' | 'openFolder' | 'showFile' | 'copyText'>;

/**
 * The desktop of a run without a window (`BVL_HEADLESS=1`, or no display): nothing opens, and each
 * call becomes a JSON line in `desktop-calls.jsonl` in the user-data folder, such as
 * `{"call":"openLink","url":"https://…"}`.
 *
 * `BVL_DIALOG_ANSWERS` answers the dialogs. It is a JSON record, or the path of a file that holds one
 * and is read anew at each dialog: `{"chooseFolder": "/some/folder", "Choose a picture": "/a.png"}`.
 * A dialog takes the answer under its title, else the one under its kind (`openFile` or
 * `chooseFolder`); without either it was cancelled.
 */
export function recordedShows(record: Recorder, env = process.env): Shows {
  const ask =
    (call: keyof Dialogs) =>
    async (options: { title: string }): Promise<string | null> => {
      const answers = dialogAnswers(env.BVL_DIALOG_ANSWERS);
      const answer = answers[options.title] ?? answers[call] ?? null;
      record(call, { ...options, answer });
      return answer;
    };
  return {
    dialogs: { openFile: ask('openFile'), chooseFolder: ask('chooseFolder') },
    openLink: async (url) => record('openLink', { url }),
    openFolder: async (path) => {
      record('openFolder', { path });
      return '';
    },
    showFile: (path) => record('showFile', { path }),
    copyText: (text) => record('copyText', { text }),
  };
}

type Recorder = (call: string, details?: Record<string, unknown>) => void;

export function callRecorder(userData: string): Recorder {
  return (call, details) => {
    mkdirSync(userData, { recursive: true });
    appendFileSync(
      join(userData, 'desktop-calls.jsonl'),
      `${JSON.stringify({ call, ...details })}\n`,
    );
  };
}

function dialogAnswers(from = '{}'): Record<string, string | null> {
  return JSON.parse(from.trimStart().startsWith('{') ? from : readFileSync(from, 'utf8'));
}
