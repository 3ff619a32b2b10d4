/*
 * Leads the player through two dialogs, first where a game should live and then how it begins, and
 * hands the result to the host's callbacks. A known engine skips the first dialog, and Back
 * returns to it. Both steps share the panel's one layer, so each dialog replaces the one before.
 * Nothing is built or stored here.
 */
import { h } from '../../elements';
import type { Panel } from '../panel';
import { closeLayer, closeRow, dialog } from './dialogs';

type Engine = 'roblox' | 'godot';

const GODOT_LINE = 'Vellumo Mobile Roblox-Friendly Builder · powered by Godot 4';

/**
 * Each row holds the button's `data-act`, icon, label and line, then the action that the host
 * receives.
 */
const ACTIONS = [
  ['buildNew', '➕', 'New game', 'Tell the builder your idea', 'new'],
  ['buildStarter', '⭐', 'Start from a template', 'A tested starter game to change', 'starter'],
  ['buildContinue', '📂', 'Continue a game', 'Pick one from My games', 'continue'],
] as const;

/** Asks where a new game should live, and how it begins; the host takes it from there. */
export function buildSheet(panel: Panel, engine?: string | null): void {
  // Any other string falls through to the question, so `begin` only gets an engine it knows.
  if (engine === 'roblox' || engine === 'godot') {
    begin(panel, engine);
    return;
  }
  const { onMyGames } = panel.options;
  // The layer closes before the host is called; the other way round, closing would wipe a dialog
  // that the host had just opened in it.
  const myGames = () => {
    closeLayer(panel);
    onMyGames?.();
  };
  dialog(
    panel,
    '🎮 Build a game',
    onMyGames &&
      option(
        'buildMyGames',
        '📂',
        'My games',
        'Play, keep building or share a game you made',
        myGames,
      ),
    h('p', {
      class: 'vs-hint',
      text: onMyGames
        ? 'Or make a new game. Where should it live?'
        : 'Where should your game live?',
    }),
    option('buildRoblox', '🟥', 'Roblox', 'Builds in Roblox Studio on your computer', () =>
      begin(panel, 'roblox'),
    ),
    option('buildGodot', '🌐', 'Mobile Builder', GODOT_LINE, () => begin(panel, 'godot')),
    closeRow(panel),
  );
}

function begin(panel: Panel, engine: Engine): void {
  const { options } = panel;
  const choose = (action: string) => {
    closeLayer(panel);
    // Choosing the starter for Roblox sends `{ engine: 'roblox', action: 'starter' }`.
    // `onMakeGame` is the fallback without `onBuild`, and learns neither engine nor action.
    if (options.onBuild) options.onBuild({ engine, action });
    else options.onMakeGame?.();
  };
  // Called without an engine, so the first question shows even when the sheet was opened with one.
  const back = h('button', {
    type: 'button',
    'data-act': 'buildBack',
    text: '← Back',
    on: { click: () => buildSheet(panel) },
  });
  const close = h('button', {
    type: 'button',
    'data-act': 'closeMenu',
    text: 'Close',
    on: { click: () => closeLayer(panel) },
  });
  dialog(
    panel,
    engine === 'roblox' ? 'Build for Roblox Studio' : 'Mobile Builder',
    engine === 'godot' && h('p', { class: 'vs-hint', text: GODOT_LINE }),
    ...ACTIONS.map(([act, icon, label, line, action]) =>
      option(act, icon, label, line, () => choose(action)),
    ),
    h('div', { class: 'vs-row vs-end' }, back, close),
  );
}

/** A large choice with a line that explains it. */
function option(act: string, icon: string, label: string, line: string, press: () => unknown) {
  return h(
    'button',
    { type: 'button', class: 'vs-option', 'data-act': act, on: { click: press } },
    h('span', { class: 'vs-menuicon', 'aria-hidden': 'true', text: icon }),
    h('span', { class: 'vs-words' }, h('b', { text: label }), h('small', { text: line })),
  );
}
