import { cut } from '../common/cut';
import { signOut } from './account';
import { bvl } from './bridge';
import { startNewProject } from './builder';
import { add } from './chat';
import { byId } from './elements';
import { applyConn, switchEngine } from './engine';
import { BvlRemix } from './games';
import { refocusPrompt } from './prompt-focus';
import { openTemplates } from './shelves';
import { mount } from './social';
import { BvlSocialPage } from './social-page';
import { change, engine, onAccountChange, state } from './state';
import { type SocialHost, showBuild } from './tabs';
import { announce } from './toast';

const LONGEST_IDEA = 500;
/** The window lies open by then. */
const CREATOR_MS = 50;

/** The social panel's ways into the builder. */
export function socialHost(openMyGames: () => void): SocialHost {
  const openCreator = () => {
    openMyGames();
    setTimeout(() => byId('mgCreator').scrollIntoView(), CREATOR_MS);
  };
  return {
    mount(element, options) {
      const games = BvlRemix.watchFeed({
        el: element,
        call: (path) => bvl.remixCheck(path.split('ids=')[1]!.split(',')),
        onRemix: (id, _title, button) => buildOn(id, button),
      });
      onAccountChange(() => void games.forget());
      let rights: string | undefined;
      return mount(element, {
        ...options,
        async call(path, sent) {
          const reply = await options.call(path, sent);
          const now = JSON.stringify(reply.j.access);
          // The age question was answered, or a parent has used a switch.
          if (now && rights && now !== rights) void games.forget();
          rights = now ?? rights;
          return reply;
        },
      });
    },
    mountColumns: (place) =>
      BvlSocialPage.mount({ ...place, myGames: openMyGames, creator: openCreator }),
    onMyGames: openMyGames,
    onAccountDeleted: () => void signOut(),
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
      if (wanted) await switchEngine(wanted);
      // It has said why it could not.
      if (wanted && engine() !== wanted) return;
      if (action === 'continue') openMyGames();
      else if (action !== 'starter') await startNewProject(cut(prompt, LONGEST_IDEA));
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

/** Makes the player's own copy of a friend's game, and opens it. */
async function buildOn(id: string, button: HTMLButtonElement): Promise<void> {
  if (state.running) {
    announce('Please wait until the Build finishes, then press Build on this again.', 'st');
    return;
  }
  button.disabled = true;
  const reply = await bvl.remixFeed(id).catch((error: Error) => ({
    ok: false as const,
    text: error.message,
  }));
  button.disabled = false;
  showBuild();
  if (!reply.ok) {
    add(reply.text || 'Could not copy that game.', 'err');
    return;
  }
  applyConn(reply.state);
  change({ mode: 'build' });
  add(`🛠️ ${reply.text}`, 'st');
  refocusPrompt();
}
