import type { MultiplayerInfo } from '../../../common/games/online-play';
import { h } from '../../elements';
import { answerLine, type EarnOptions, errorText, press, send } from './parts';

const KINDS = [
  ['once', 'A one-time extra'],
  ['monthly', 'A monthly membership'],
  ['game', 'The whole game'],
] as const;

/** A form, closed at first, that puts something new on sale. */
export function addForm(options: EarnOptions, added: () => void): HTMLElement {
  const answer = answerLine();
  const game = h('select', { 'data-field': 'game' });
  const kind = h(
    'select',
    { 'data-field': 'kind' },
    KINDS.map(([value, text]) => h('option', { value, text })),
  );
  const name = h('input', {
    'data-field': 'name',
    maxlength: 40,
    placeholder: 'Name (like Gold pass)',
  });
  const perks = h('input', { 'data-field': 'perks', maxlength: 200 });
  const price = h('input', {
    'data-field': 'price',
    type: 'number',
    min: 0.99,
    step: 0.01,
    value: 2.99,
  });
  const save = press(
    'earnAddSave',
    'Start selling',
    async () => {
      const body = {
        gameId: game.value,
        kind: kind.value,
        name: name.value,
        perks: perks.value,
        price_usd: Number(price.value),
      };
      if (await send(options, answer, '/mp/passes', body)) added();
    },
    'gold',
  );

  let isAsked = false;
  const askForGames = async () => {
    if (isAsked) return;
    isAsked = true;
    const reply = await options.call('/mp/mine');
    if (!reply.ok) {
      isAsked = false;
      return answer.tell(errorText(reply), 'bad');
    }
    const live = (reply.j as unknown as MultiplayerInfo).games.filter((each) => each.live);
    game.replaceChildren(...live.map(({ id, title }) => h('option', { value: id, text: title })));
    if (live.length === 0) {
      answer.tell('Publish a multiplayer game first, then you can sell in it.', 'bad');
    }
  };
  const field = (label: string, input: HTMLElement) => h('label', { class: 'field' }, label, input);
  const form = h(
    'details',
    { 'data-act': 'earnAdd' },
    h('summary', { text: '+ Sell something new' }),
    h(
      'div',
      { class: 'stack' },
      field('Game', game),
      field('What it is', kind),
      field('Name', name),
      field('What they get', perks),
      field('Price (US$)', price),
      h('div', { class: 'row' }, save),
      answer.element,
    ),
  );
  form.ontoggle = () => void (form.open && askForGames());
  return form;
}
