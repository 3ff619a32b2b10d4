import { createDialog } from './dialogs';
import { h, once } from './elements';
import { isTyping } from './prompt-focus';

const panel = once(createQuestion);

/** The page's only yes/no question; line breaks in `text` show. A second one waits for the first. */
export const askConfirm = (text: string, okLabel?: string) => panel().askConfirm(text, okLabel);

function createQuestion() {
  const question = h('p', { class: 'asked' });
  const yes = h('button', { type: 'button', class: 'gold' });
  const no = h('button', { type: 'button', text: 'Cancel' });
  let answer: (agreed: boolean) => void = () => {};
  let asked: Promise<unknown> = Promise.resolve();

  const dialog = createDialog('askPanel', question, [h('div', { class: 'ending' }, no, yes)], {
    layer: 'question',
    role: 'alertdialog',
    keys: {
      Escape: () => answer(false),
      // With the focus on the box itself, the player has not looked at the question yet.
      Enter: () => document.activeElement !== dialog.box && answer(true),
    },
  });
  yes.onclick = ({ detail }) => {
    // The second half of a double click was meant for the button that asked.
    if (detail < 2) answer(true);
  };
  no.onclick = () => answer(false);

  function askConfirm(text: string, okLabel = 'OK'): Promise<boolean> {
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

  return { askConfirm };
}
