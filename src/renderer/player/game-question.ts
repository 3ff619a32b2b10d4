import { h } from '../elements';

/** Asks over a game that has just begun whether the music goes on under it. */
export function askKeepMusic(answer: (low: boolean) => void): { remove(): void } {
  const choice = (text: string, low: boolean) =>
    h('button', {
      type: 'button',
      text,
      on: {
        click() {
          question.remove();
          answer(low);
        },
      },
    });
  const question = h(
    'div',
    { class: 'vm-question', role: 'dialog', 'aria-label': 'Keep music on low?' },
    h('span', { text: 'Keep music on low?' }),
    choice('Yes', true),
    choice('No', false),
  );
  document.body.append(question);
  return question;
}
