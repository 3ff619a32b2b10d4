import { ROBLOX_EXAMPLE } from '../../../common/games/publishing';
import { byId, h } from '../../elements';

/** What only a Roblox game asks for: it is published in Roblox Studio, and listed here by its link. */
export function createRobloxPart() {
  const checklist = h('button', {
    id: 'pubChkBtn',
    type: 'button',
    class: 'small',
    text: '📋 Open the step-by-step checklist',
  });
  checklist.onclick = () => byId('rbxBtn').click();
  const help = h(
    'div',
    { id: 'pubRbxHelp', class: 'card' },
    h('p', {}, h('b', { text: 'First publish it in Roblox Studio ' }), '(ask a grown-up to help):'),
    h(
      'ol',
      {},
      h('li', {}, 'In Roblox Studio, choose File > Publish to Roblox.'),
      h(
        'li',
        {},
        'Make it public: Home > Experience Settings > Permissions in Studio, or create.roblox.com.',
      ),
      h('li', {}, 'Open your game on www.roblox.com and copy the link from the address bar.'),
    ),
    checklist,
  );
  const link = h('input', {
    id: 'pubRbx',
    type: 'url',
    spellcheck: 'false',
    placeholder: ROBLOX_EXAMPLE,
  });
  const element = h(
    'div',
    { class: 'stack' },
    help,
    h('label', { class: 'field' }, 'Roblox game link', link),
  );
  return { element, link };
}
