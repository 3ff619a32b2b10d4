import type { Send } from '../../common/bridge';
import type { BuildCheck, BuildOptions, BuildResult } from '../../common/build';
import { messageOf } from '../../common/message-of';
import { withoutPictures } from '../../common/pictures/reading';
import { type BuildSession, brokenTurn, coldCompact, type RunResult, runBuild } from '../ai';
import type { Settings } from '../app';
import { pageTitle, type WebMode } from '../engines';
import type { AiJob } from './ai-job';
import { autoCheck } from './auto-check';
import type { BuildState } from './build-state';
import {
  type BuildUndo,
  type GameContext,
  nameGame,
  type OpenGame,
  type TurnMemory,
} from './game-context';
import { billOf, nothingWorked, notInFiles } from './nothing-worked';

export interface WebBuildServices {
  game: OpenGame;
  undo: Pick<BuildUndo, 'undoBegin'>;
  web: Pick<WebMode<BuildSession>, 'state' | 'rename'>;
  state: Pick<BuildState, 'stopRequested'>;
  settings: Settings;
  send: Send;
  log(line: string): void;
}

/**
 * One Build of the open web game. It has one page, always at hand: nothing to prepare or to
 * picture, and versions in place of undo steps.
 */
export async function buildWebGame(
  services: WebBuildServices,
  job: AiJob,
  text: string,
  { fast = false }: BuildOptions,
): Promise<BuildResult> {
  const { game, undo, web, settings, send } = services;
  const conversation = game.conversation();
  const ctx = await game.gameCtx();
  const digest = () => game.openGameDigest(ctx);
  const titleBefore = pageTitle(ctx?.root);
  const turn = { kind: 'build', prompt: withoutPictures(text) } as const;
  await undo.undoBegin(turn.prompt || 'Continue Build');
  let memory: TurnMemory | null = null;
  try {
    coldCompact(conversation, { digest });
    memory = game.memoryFor(ctx);
    const result = await runBuild({
      ...(await job.options(text)),
      runId: job.runId,
      asChange: text !== '' && conversation.hasRun,
      memoryText: memory?.text,
      projectDigest: digest,
    });
    const failure = notInFiles(result);
    const check = failure ? null : await checkPage(services, job, result, fast);
    await game.rememberTurn(ctx, memory, turn, failure ? { reply: failure.text } : result);
    if (failure) {
      const answer = await nothingWorked(job, result, failure);
      return { ...answer, canContinue: conversation.hasRun, web: true };
    }

    const { done, stopped } = result;
    const bill = await billOf(job, result);
    if (done && bill.charged > 0) settings.recordBuildCost('normal', bill.charged);
    if (ctx) followTitle(services, ctx, titleBefore, turn.prompt);
    send('web-state', web.state());
    return {
      ...bill,
      ok: true,
      done,
      stopped: stopped === true || services.state.stopRequested,
      canContinue: conversation.hasRun,
      celebrate: settings.takeCelebrate(),
      web: true,
      check,
    };
  } catch (error) {
    const broken = brokenTurn(error);
    if (broken) await game.rememberTurn(ctx, memory, turn, broken);
    return job.failed(error);
  }
}

/** "call it Wiggly Worm" changes the page. A title that only the AI thought of takes no name away. */
function followTitle(
  { web, log }: WebBuildServices,
  game: GameContext,
  before: string,
  wish: string,
): void {
  const title = pageTitle(game.root);
  const isWanted = game.name === before || wish.toLowerCase().includes(title.toLowerCase());
  if (!title || title === before || !isWanted) return;
  try {
    nameGame(game, title);
    web.rename(title);
  } catch (error) {
    log(`game memory: ${messageOf(error)}`);
  }
}

async function checkPage(
  { game, state, settings, send, log }: WebBuildServices,
  job: AiJob,
  { done, toolTexts }: RunResult,
  fast: boolean,
): Promise<BuildCheck | null> {
  if (!done || state.stopRequested || settings.load().autoCheck === false) return null;
  const check = await autoCheck({
    engine: 'web',
    conn: game.gameConn(),
    known: toolTexts,
    noFix: fast,
    runFix: job.runFix,
    onStatus: (text) => send('status', text),
  });
  if (check) log(check.text);
  return check;
}
