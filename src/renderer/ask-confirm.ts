import { createDialog } from './dialogs';
import { el } from './elements';
import { isTyping } from './prompt-focus';

const question = el('p', { className: 'asked' });
const yes = el('button', { type: 'button', className: 'gold' });
const no = el('button', { type: 'button', textContent: 'Cancel' });
let answer: (agreed: boolean) => void = () => {};
let asked: Promise<unknown> = Promise.resolve();

const dialog = createDialog('askPanel', question, [el('div', { className: 'ending' }, no, yes)], {
  layer: 'question',
  role: 'alertdialog',
  keys: {
    Escape: () => answer(false),
    // With the focus on the box itself, the player has not looked at the question yet.
    Enter: () => document.activeElement !== dialog.box && answer(true),
  },
});
yes.onclick = () => answer(true);
no.onclick = () => answer(false);

/** The page's only yes/no question; line breaks in `text` show. A second one waits for the first. */
export function askConfirm(text: string, okLabel = 'OK'): Promise<boolean> {
  const answered = asked.then(() => ask(text, okLabel));
  asked = answered;
  return answered;
}

function ask(text: string, okLabel: string): Promise<boolean> {
  return new Promise((resolve) => {
    answer = (agreed) => {
      dialog.close();
      resolve(agreed);
    };
    question.textContent = text;
    yes.textContent = okLabel;
    dialog.open(isTyping() ? undefined : yes);
  });
}
