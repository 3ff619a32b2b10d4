/*
 * Lists the message requests, each as a card with its sender, text and answers. renderMsgReq puts
 * the head up first, asks the server, then adds either an error or the cards. Each card hands its
 * own removal to answerRequest, which calls it once a deletion has succeeded.
 */
import type { MessageRequest } from '../../../common/social/messages';
import { h } from '../../elements';
import { ago } from '../frame/ago';
import { avatar } from '../frame/avatar';
import { errText, note } from '../frame/notes';
import type { Panel, View } from '../panel';
import { report } from '../people/block-and-report';
import { answerRequest } from './requests';
import { talkHead } from './talk-head';

/** The first messages of people who are no friends. */
export const requestsView: View = { tab: 'chats', draw: renderMsgReq };

async function renderMsgReq(panel: Panel): Promise<void> {
  panel.body.append(talkHead(panel, { title: '📨 Message requests' }));
  const reply = await panel.call('/social/msgrequests');
  // The player may have gone to another view during the request, and the body would then belong to
  // that one.
  if (!panel.shows('msgreq')) return;
  if (!reply.ok) {
    panel.body.append(note(errText(reply), 'vs-err'));
    return;
  }
  const requests = reply.j.requests;
  panel.body.append(
    note(
      'From people 13+ who aren’t your friends. Accept to chat, or Delete. Never share where you live or your phone number.',
    ),
    ...(requests.length > 0
      ? requests.map((request) => requestCard(panel, request))
      : [note('No message requests.')]),
  );
}

function requestCard(
  panel: Panel,
  { username, display_name, avatar: face, text, at }: MessageRequest,
): HTMLElement {
  // Runs only after an answer to a click, so card is set by then although it is declared further
  // down.
  const deleted = () => {
    card.remove();
    // With the last card gone the body would stay bare; a new render asks again and can say that
    // there are none.
    if (!panel.body.querySelector('.vs-request')) void panel.render();
  };
  const reportThem = h('button', {
    type: 'button',
    text: '⚠ Report',
    on: { click: () => report(panel, username, 'user') },
  });
  const card = h(
    'div',
    { class: 'vs-card vs-request' },
    h(
      'button',
      { type: 'button', class: 'vs-chatrow', on: { click: () => panel.show('chat', username) } },
      avatar(face),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: display_name || username }),
        h('span', { class: 'vs-last', text }),
      ),
      h('small', { text: ago(at) }),
    ),
    answerRequest(panel, username, deleted, reportThem),
  );
  return card;
}
