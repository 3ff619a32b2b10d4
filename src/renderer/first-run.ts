import { showSignIn } from './account';
import { bvl } from './bridge';
import { createDialog } from './dialogs';
import { h } from './elements';

/** The welcome of the first start on this computer. Only its three buttons close it. */
export async function startFirstRun(): Promise<void> {
  const { show, installed } = await bvl.firstRun();
  if (!show) return;
  const where = installed
    ? 'Vellumo is installed. Open it any time from the Vellumo icon on your Desktop or in the Start menu.'
    : 'Open it any time from the Vellumo icon on your Desktop.';
  const choice = (label: string, then: () => void) => {
    const button = h('button', { type: 'button', text: label });
    button.onclick = () => {
      bvl.firstRunDone().catch(() => {});
      dialog.close();
      then();
    };
    return button;
  };
  const create = choice('Create a free account', () => showSignIn('new'));
  create.className = 'gold';
  const dialog = createDialog(
    'firstRun',
    'Welcome to Vellumo!',
    [
      h('p', { class: 'good', text: `✅ ${where}` }),
      h('p', {
        text: 'Type what you want, like "a farm game with cows and a tractor", and Vellumo builds it for you. Make Roblox games or web games you can share with a link.',
      }),
      h(
        'div',
        { class: 'stack' },
        create,
        choice('I already have an account', () => showSignIn('in')),
        choice('Look around first', () => {}),
      ),
    ],
    { layer: 'welcome', keys: { Escape: () => {} } },
  );
  dialog.box.prepend(h('div', { class: 'sign', text: '🎮', 'aria-hidden': 'true' }));
  dialog.box.classList.add('celebration');
  dialog.open(create);
}
