import type { GodotRunResult } from '../../../common/godot-run';
import { messageOf } from '../../../common/message-of';
import type { TemplateResult } from '../../../common/templates';
import { createLocalStarter, type Template } from '../../content';
import type { EngineManager, GameChange } from '../../engines';
import type { BuildUndo } from '../game-context';

export interface LocalStarterServices extends GameChange {
  engines: Pick<EngineManager, 'godotFolder' | 'sandbox' | 'newGodotGame'>;
  undo: Pick<BuildUndo, 'undoInfo'>;
  /** Puts the open game into My games. */
  registerOpenGame(): Promise<unknown>;
  /** Opens the Godot editor on the open game. */
  openEditor(): Promise<GodotRunResult>;
}

/** Opens a starter as it is, in a folder of its own: no AI, nothing to pay and nothing to undo. */
export async function openLocalStarter(
  services: LocalStarterServices,
  { id, label }: Template,
  openEditor: boolean,
): Promise<TemplateResult> {
  const { engines, undo, connInfo, leaveWeb, registerOpenGame } = services;
  try {
    const { root } = createLocalStarter({
      id,
      projectsRoot: engines.godotFolder,
      currentRoot: engines.sandbox?.root,
    });
    leaveWeb();
    const state = engines.newGodotGame(() => root);
    await registerOpenGame();
    const editor = openEditor ? await services.openEditor() : null;
    const next = editor?.text ?? 'Press Play, or type your idea and press Build.';
    return {
      ok: true,
      localStarter: true,
      done: false,
      canContinue: false,
      charged_usd: 0,
      editor,
      root,
      state: connInfo(state),
      undo: undo.undoInfo(),
      text: `${label} is ready in ${root}. No AI used and no AI credits charged. ${next}`,
    };
  } catch (error) {
    return { ok: false, code: null, text: messageOf(error), canContinue: false };
  }
}
