import type { Handlers } from '../../../common/bridge';
import { IMPORTING } from '../../../common/build';
import { getTemplate, listTemplates } from '../../content';
import type { NewPlaceGate } from '../../engines';
import type { KeepBuilt } from '../after-build';
import { type LocalStarterServices, openLocalStarter } from './local-starter';
import { buildTemplate, studioRefusal, type TemplateBuildServices } from './template-build';

type TemplateServices = TemplateBuildServices &
  LocalStarterServices & {
    newPlace: Pick<NewPlaceGate, 'refusal'>;
    /** The import from Roblox is just writing the Godot game that is open, or lies behind a web game. */
    isImporting(): boolean;
    keep: KeepBuilt;
  };

export function templateHandlers(services: TemplateServices) {
  const { game, state, newPlace, isImporting, leaveWeb, newConversation, keep } = services;
  return {
    'list-templates': () => listTemplates(game.curEngine()),

    'run-template': async (id, options) => {
      const engine = game.curEngine();
      const refusal = newPlace.refusal(engine);
      if (refusal) return refusal;
      const template = getTemplate(id);
      if (template?.engine !== engine) return { ok: false, text: 'Unknown template.' };
      if (engine === 'godot' && !template.localStarter && isImporting()) return IMPORTING;
      const release = state.hold();
      if (!release) return { ok: false, text: 'Already building, please wait.' };
      try {
        newConversation();
        const notReady = engine === 'roblox' ? await studioRefusal(services) : null;
        if (notReady) return notReady;
        if (template.localStarter) {
          return await openLocalStarter(services, template, options?.openEditor === true);
        }
        leaveWeb();
        const result = await buildTemplate(services, template);
        // Whole games are not for the next Build to keep: there may be none.
        if (result.ok && !result.stopped) await keep(template.label, release);
        return result;
      } finally {
        release();
      }
    },
  } satisfies Partial<Handlers>;
}
