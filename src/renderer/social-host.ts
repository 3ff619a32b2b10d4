import { startNewProject } from './builder';
import { add } from './chat';
import { byId } from './elements';
import { switchEngine } from './engine';
import { refocusPrompt } from './prompt-focus';
import { openTemplates } from './shelves';
import { mount } from './social';
import { engine, state } from './state';
import { type SocialHost, showBuild } from './tabs';

const LONGEST_IDEA = 500;

/** The social panel's ways into the builder. */
export function socialHost(openMyGames: () => void): SocialHost {
  return {
    mount,
    onMyGames: openMyGames,
    onMakeGame() {
      showBuild();
      void startNewProject();
    },
    async onBuild({ engine: wanted, action, prompt = '' }) {
      showBuild();
      if (state.running) {
        add('Please wait until the Build finishes.', 'st');
        return;
      }
      await switchEngine(wanted);
      // It has said why it could not.
      if (engine() !== wanted) return;
      if (action === 'continue') openMyGames();
      else if (action !== 'starter') await startNewProject(prompt.slice(0, LONGEST_IDEA));
      else if (wanted === 'godot') {
        if (byId('sgPanel').hidden) byId('sgOpen').click();
      } else {
        openTemplates();
        add('Pick a Roblox template below, or type your idea and press Build.', 'st');
        refocusPrompt();
      }
    },
  };
}
