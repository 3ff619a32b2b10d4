import { singleEstimate } from '../../common/build-list';
import type { MyGamesCard, PlayReply } from '../../common/games/my-games';
import { messageOf } from '../../common/message-of';
import { askConfirm } from '../ask-confirm';
import { bvl } from '../bridge';
import { doBuild, fillPrompt, refreshUndo } from '../builder';
import { add } from '../chat';
import { button, h } from '../elements';
import { applyConn, offerGodot, openStudioGuide, switchEngine } from '../engine';
import { refocusPrompt } from '../prompt-focus';
import { change, engine, state } from '../state';
import { postAbout, shareGame } from '../tabs';
import { BvlWeb } from '../web-game';
import type { Action, CardActions } from './card';
import type { RobloxGames } from './list';
import { renameForm } from './rename-form';

export const EDITOR_HINT = 'Press F5 or the ▶ button at the top right of Godot to play.';

interface ListAround {
  /** Shows a line above the games; a problem, unless `kind` is "good". */
  tell(text?: string, kind?: string): void;
  load(): Promise<void>;
  /** Leaves the window for the builder. */
  close(): void;
  /** A game to go on with was picked. */
  picked(): void;
  renamed(): void;
  exportGame: RobloxGames['exportGame'];
}

/** What the buttons of the cards do: one thing at a time, and nothing while a Build runs. */
export function cardActions(around: ListAround): CardActions {
  const { tell, load, close, picked } = around;
  let busy = false;

  const run = async (
    pressed: HTMLButtonElement | null,
    work: () => unknown,
    besideBuild = false,
  ) => {
    if (busy) return;
    if (state.running && !besideBuild) return tell('Please wait until the Build finishes.');
    busy = true;
    if (pressed) pressed.disabled = true;
    try {
      await work();
    } catch (error) {
      tell(`Something went wrong: ${messageOf(error)}`);
    } finally {
      busy = false;
      if (pressed) pressed.disabled = false;
    }
  };

  /** Godot comes with a button in the builder, which a player in this window does not see. */
  const needsGodot = ({ text, notInstalled }: PlayReply) => {
    if (!notInstalled) return false;
    close();
    add(text, 'err');
    offerGodot();
    return true;
  };

  const toBuilder = () => {
    close();
    change({ mode: 'build' });
    refocusPrompt();
  };

  const work: Record<Action, (game: MyGamesCard, card: HTMLElement) => unknown> = {
    async play({ id, name }) {
      tell(`Starting “${name}”…`, 'good');
      const reply = await bvl.myGamesPlay(id);
      applyConn(reply.state);
      if (needsGodot(reply)) return;
      tell(reply.text, reply.ok ? 'good' : 'bad');
      if (reply.ok) add(`▶ ${reply.text.replace(/^▶ /, '')}`, 'st');
      // It is the open game now, also when it could not start.
      if (reply.state) await load();
    },

    async continue({ id, name, engine: kind }) {
      if (kind === 'roblox') return continueRoblox(name);
      picked();
      const reply = await bvl.myGamesOpen(id);
      if (!reply.ok) return tell(reply.text);
      await BvlWeb.refresh();
      applyConn(reply.state);
      toBuilder();
      add(
        `Opened “${reply.name}”. Type what to add or change and press Build (or press Continue Build).`,
        'st',
      );
      change({ canContinue: true });
    },

    async editor({ id }) {
      const reply = await bvl.myGamesEditor(id);
      applyConn(reply.state);
      if (needsGodot(reply)) return;
      if (reply.ok) {
        tell(`Opening the Godot editor… ${EDITOR_HINT}`, 'good');
        add(`🛠 ${EDITOR_HINT}`, 'st');
      } else tell(reply.text);
      if (reply.state) await load();
    },

    async roblox({ id, name, engine: kind }) {
      if (kind === 'roblox') return continueRoblox(name);
      tell(`Getting “${name}” ready for Roblox…`, 'good');
      const reply = await bvl.myGamesRoblox(id);
      if (!reply.ok) return tell(reply.text);
      await switchEngine('roblox');
      if (engine() !== 'roblox') return tell('Switch to Roblox Studio at the top first.');
      toBuilder();
      fillPrompt(reply.prompt);
      const inBox = 'The Roblox version prompt is in the box.';
      if (!(await openStudioGuide())) {
        add(`${inBox} When Studio is connected, press Build. Nothing was built.`, 'st');
        return;
      }
      const estimate = await bvl.buildEstimate().catch(() => null);
      const { ownKey, ownerFree } = estimate ?? {};
      const agreed = await askConfirm(
        [
          `🟥 Build “${name}” on Roblox?`,
          `Make a Roblox version of “${name}”?`,
          ...(estimate ? [singleEstimate(estimate, { ownKey, ownerFree })] : []),
          'It builds in the Roblox Studio place that is open now. Tip: press ✨ Start New Game first for an empty place.',
        ].join('\n\n'),
        'Build it',
      );
      if (agreed) return doBuild(reply.prompt);
      add(`${inBox} Change it if you like, then press Build. Nothing was built.`, 'st');
      refocusPrompt();
    },

    export: (game) => around.exportGame(game, (text, ok) => tell(text, ok ? 'good' : 'bad')),

    async versions(game, card) {
      const open = card.querySelector('.versions');
      if (open) return open.remove();
      const reply = await bvl.myGamesVersions(game.id);
      if (!reply.ok) return card.append(h('p', { class: 'versions note', text: reply.text }));
      const { versions, text } = reply;
      if (versions.length === 0) {
        const nothing =
          text || 'No earlier versions yet. A version is kept after every Build or fix.';
        return card.append(h('p', { class: 'versions note', text: nothing }));
      }
      card.append(
        h(
          'div',
          { class: 'versions' },
          h('p', {
            class: 'note',
            text: 'Restore an earlier version if a fix broke your game. It stays the same game (your current version is kept here too).',
          }),
          h(
            'ul',
            {},
            versions.map(({ v, at, label }, index) => {
              const when = new Date(at).toLocaleString();
              const restoreButton = button(
                '↩ Restore this version',
                () => run(null, () => restore(game, v, when)),
                'small',
              );
              return h(
                'li',
                {},
                h('span', { text: `${when} · ${label}${index === 0 ? ' (newest)' : ''}` }),
                restoreButton,
              );
            }),
          ),
        ),
      );
    },

    rename(game, card) {
      const open = card.querySelector('.nameBox');
      if (open) return open.remove();
      const form = renameForm(game, (renamed) => {
        if (!renamed) return;
        around.renamed();
        tell(renamed.text, 'good');
        void load();
      });
      card.append(form.element);
      form.focus();
    },

    async save({ id }) {
      tell('Saving…', 'good');
      const reply = await bvl.myGamesSave(id);
      if (!reply.ok) return tell(reply.text);
      tell(reply.text || 'Saved to My Games.', 'good');
      await load();
    },

    async share({ id, name }) {
      close();
      await shareGame(bvl.myGamesShareTarget(id), name);
    },

    post({ name }) {
      close();
      postAbout(name || 'My game');
    },

    async delete({ id, name, from, engine: kind }) {
      const account = state.signedIn
        ? 'It is removed from your account (your phone and this PC will not show it any more).'
        : 'This PC will not show it any more.';
      const files =
        from === 'pc' && kind !== 'roblox'
          ? ' The game files on this PC are kept in its folder.'
          : '';
      const question = `Delete “${name}” from My Games?\n\n${account}${files}`;
      if (!(await askConfirm(question, 'Delete'))) return;
      const reply = await bvl.myGamesDelete(id);
      if (!reply.ok) return tell(reply.text);
      tell(`Deleted “${name}” from My Games.`, 'good');
      await load();
    },
  };

  const restore = async ({ id, name }: MyGamesCard, v: string, when: string) => {
    const question = `Restore “${name}” to the version from ${when}?\n\nYour current version is kept under Versions, so you can switch back.`;
    if (!(await askConfirm(question, 'Restore'))) return;
    const reply = await bvl.myGamesRestore(id, v);
    tell(reply.text, reply.ok ? 'good' : 'bad');
    if (!reply.ok) return;
    add(`↩ ${reply.text}`, 'st');
    void refreshUndo();
    await load();
  };

  const continueRoblox = async (name: string) => {
    await switchEngine('roblox');
    toBuilder();
    add(
      `Open your place “${name}” in Roblox Studio, then type what to change and press Build.`,
      'st',
    );
  };

  return {
    press: (action, game, card) =>
      void run(
        card.querySelector<HTMLButtonElement>(`[data-act="${action}"]`),
        () => work[action](game, card),
        action === 'share' || action === 'post',
      ),
    remixSwitched(reply) {
      if (reply?.ok) tell(reply.text, 'good');
      else tell(reply?.text || 'Could not change it. Check your internet.');
    },
  };
}
