/*
 * Draws the Manage tab of a group: who asks to join, posts that wait, the settings form, the
 * invite link and the weekly box. Three requests are sent together, and a failed one costs only
 * the cards that need it. The form keeps the settings it started from in the default values of its
 * own fields, and saving reads the server's settings again and joins the three versions through
 * joinEdits. The link card redraws only itself, so that words being typed in the form are left
 * alone.
 */
import type { ReplyOf } from '../../../common/server-reply';
import {
  GROUP_LIMITS,
  type GroupDetail,
  type GroupReply,
  type GroupSettings,
  QUESTION_CHARS,
  RULES_CHARS,
} from '../../../common/social/groups';
import type { Replies } from '../../../common/social/replies';
import { button, h } from '../../elements';
import { postCard } from '../feed/post-card';
import { avatar } from '../frame/avatar';
import { redraw } from '../frame/keep-place';
import { errText, flash, note } from '../frame/notes';
import type { Panel } from '../panel';
import { isHere, settle } from './act';
import { clashText, joinEdits } from './edits';
import { weeklyBox } from './weekly-box';

type Settings = Replies['GET /social/groups/:id/settings'];

const SETTING_NAMES: Record<keyof GroupSettings, string> = {
  rules: 'the rules',
  questions: 'the questions',
  member_approval: 'who approves members',
  post_approval: 'who approves posts',
};

/** For the owner and the mods: who and what waits, the rules, and the group's link. */
export async function groupManage(
  panel: Panel,
  { group }: Pick<GroupReply, 'group'>,
): Promise<void> {
  const path = `/social/groups/${group.id}` as const;
  const [requests, pending, settings] = await Promise.all([
    panel.call(`${path}/requests`),
    panel.call(`${path}/pending`),
    panel.call(`${path}/settings`),
  ]);
  // The viewer may have changed group or tab during the requests. Both are checked, as the cards
  // would otherwise land below another tab.
  if (!isHere(panel, group.id) || panel.state.gview !== 'manage') return;
  const { body } = panel;
  const set = settings.ok ? settings.j : null;
  body.append(
    requestsCard(panel, group, requests),
    pendingCard(panel, group, pending, Boolean(set?.post_approval)),
  );
  // Neither the form nor the link card can be drawn without the settings, as the link's hint
  // depends on `member_approval`. The two cards above stand all the same.
  if (!set) {
    body.append(card('⚙️ Rules and joining', note(errText(settings), 'vs-err')));
    return;
  }
  body.append(settingsCard(panel, group, set), linkCard(panel, group, set));
  await weeklyBox(panel, group);
}

const card = (title: string, ...contents: (Node | null | false)[]): HTMLElement =>
  h('section', { class: 'vs-card' }, h('h3', { text: title }), contents);

const counted = (title: string, count: number): string =>
  count > 0 ? `${title} (${count})` : title;

function requestsCard(
  panel: Panel,
  { id }: GroupDetail,
  reply: ReplyOf<Replies['GET /social/groups/:id/requests']>,
): HTMLElement {
  const title = '🚪 Asking to join';
  if (!reply.ok) return card(title, note(errText(reply), 'vs-err'));
  const { requests = [], questions = [] } = reply.j;
  if (requests.length === 0) return card(title, note('Nobody is waiting.'));
  const rows = requests.map(({ username, display_name, avatar: face, answers = [], via }) => {
    // `row` is assigned only below. That works because this runs at a press, when the row exists.
    const answer = (how: string): Promise<void> =>
      settle(panel, id, `requests/${username}/${how}`, row);
    const row: HTMLElement = h(
      'div',
      { class: 'vs-item', 'data-user': username },
      avatar(face),
      h(
        'span',
        { class: 'vs-words' },
        h('b', { text: display_name }),
        answers.map((answer, at) =>
          h('small', { text: questions[at] ? `${questions[at]} → ${answer}` : answer }),
        ),
        via === 'link' && h('small', { text: 'came by the group link' }),
      ),
      h(
        'span',
        { class: 'vs-groupmore' },
        button('Approve', () => answer('approve'), 'vs-sm vs-gold'),
        button('Decline', () => answer('decline'), 'vs-sm'),
      ),
    );
    return row;
  });
  return card(counted(title, requests.length), h('div', { class: 'vs-list' }, rows));
}

function pendingCard(
  panel: Panel,
  { id }: GroupDetail,
  reply: ReplyOf<Replies['GET /social/groups/:id/pending']>,
  isOn: boolean,
): HTMLElement {
  const title = '📝 Posts to approve';
  if (!reply.ok) return card(title, note(errText(reply), 'vs-err'));
  const posts = reply.j.posts ?? [];
  if (posts.length === 0) {
    // An empty list means two different things, so the text depends on whether approval is
    // switched on.
    return card(title, note(isOn ? 'No posts waiting.' : 'Post approval is off.'));
  }
  const cards = posts.map((post) => {
    const answer = (how: string) => settle(panel, id, `pending/${post.id}/${how}`, shown);
    const shown = postCard(panel, post);
    shown.append(
      h(
        'div',
        { class: 'vs-row' },
        button('✅ Approve', () => answer('approve'), 'vs-gold'),
        button('Decline', () => answer('decline')),
      ),
    );
    return shown;
  });
  return card(counted(title, posts.length), ...cards);
}

function settingsCard(panel: Panel, { id }: GroupDetail, set: Settings): HTMLElement {
  // Limits sent with the settings go before the built-in ones.
  const { maxRules, maxQuestions } = set.limits ?? GROUP_LIMITS;
  const rules = h('textarea', {
    rows: 4,
    maxlength: RULES_CHARS,
    'aria-label': 'Group rules',
    placeholder: 'One rule per line, like: Be kind',
  });
  // There is a field for each question that is allowed, used or not; reading the form drops the
  // empty ones.
  const questions = Array.from({ length: maxQuestions }, (_, at) => {
    const label = `Join question ${at + 1} (optional)`;
    return h('input', {
      type: 'text',
      maxlength: QUESTION_CHARS,
      placeholder: label,
      'aria-label': label,
    });
  });
  const tick = (text: string) => {
    const box = h('input', { type: 'checkbox' });
    return { box, row: h('label', { class: 'vs-tick' }, box, h('span', { text })) };
  };
  const members = tick('Mods approve new members');
  const posts = tick('Mods approve posts before the group sees them');
  const said = h('p', { class: 'vs-note', 'aria-live': 'polite' });
  const lines = (texts: string[]) => texts.map((line) => line.trim()).filter(Boolean);
  const path = `/social/groups/${id}/settings` as const;
  // Reads the form in two ways: 'value' and 'checked' give what stands there now, the defaults
  // give what the edits started from. Rules typed as "Be kind", an empty line and " No spam " come
  // out as two rules, trimmed.
  const read = (text: 'value' | 'defaultValue', tick: 'checked' | 'defaultChecked') => ({
    rules: lines(rules[text].split(/\r?\n/)),
    questions: lines(questions.map((field) => field[text])),
    member_approval: members.box[tick],
    post_approval: posts.box[tick],
  });
  // The rules come first and the questions follow, the same order as in textsOf. Everything below
  // matches the two by index.
  const texts = [rules, ...questions];
  const ticks = [members.box, posts.box];
  // Gives one text per field, with empty ones for questions that are not set. With three question
  // fields and one question that makes four texts: the rules, the question and two empty ones.
  const textsOf = (settings: GroupSettings) => [
    settings.rules.join('\n'),
    ...questions.map((_, at) => settings.questions[at] ?? ''),
  ];
  /** What is edited here. It goes over with the words when the screen is drawn anew. */
  const base = (settings: GroupSettings) => {
    // A default changes what a field shows only while nobody has edited it. So the first call
    // fills the form, and later ones leave typed words alone.
    for (const [at, text] of textsOf(settings).entries()) texts[at]!.defaultValue = text;
    members.box.defaultChecked = settings.member_approval;
    posts.box.defaultChecked = settings.post_approval;
  };
  /** As they are kept: without empty lines, and with no empty question before another. */
  const closeGaps = (settings: GroupSettings) => {
    // With the first question left empty and "Why?" in the second, `settings.questions` holds just
    // "Why?", so it moves up to the first field and the second becomes empty.
    for (const [at, text] of textsOf(settings).entries()) {
      // Fields that need no change are skipped, which spares them the event and a jump of the
      // cursor.
      if (texts[at]!.value === text) continue;
      texts[at]!.value = text;
      // It is what the player has typed all the same.
      texts[at]!.dispatchEvent(new Event('input', { bubbles: true }));
    }
  };
  /** What is as it was at the press shows what has been saved. The player may have gone on with the rest. */
  const follow = () => {
    // A snapshot of the form at the press. It has to be taken after closeGaps, or the fields that
    // it tidied would look as if they had been edited during the request.
    const [typed, ticked] = [texts.map(({ value }) => value), ticks.map((box) => box.checked)];
    return (settings: GroupSettings) => {
      // Compared before base runs, because new defaults can change the value of an untouched field
      // and make it look edited.
      const isSame = texts.map(({ value }, at) => value === typed[at]);
      base(settings);
      for (const [at, field] of texts.entries()) if (isSame[at]) field.value = field.defaultValue;
      for (const [at, box] of ticks.entries()) {
        // A box that was switched during the request keeps the player's choice, and only its
        // default moves to what was saved.
        if (box.checked === ticked[at]) box.checked = box.defaultChecked;
      }
    };
  };
  // Fills the form for the first time.
  base(set);
  /** As the settings were when the player was told that others had changed them, too. */
  let told: GroupSettings | undefined;
  const save = async () => {
    said.textContent = '';
    const edited = read('value', 'checked');
    closeGaps(edited);
    const show = follow();
    // After a clash the edits are measured against the settings that joinEdits gave back as seen,
    // so the next press does not start from the older ones in the form.
    const shown = told ?? read('defaultValue', 'defaultChecked');
    // Read again just before saving, so that changes made by others since the form was drawn take
    // part in the joining.
    const now = await panel.call(path);
    // Whatever is wrong there, saving tells it.
    const current = now.ok ? { ...shown, ...now.j } : shown;
    const { joined, clashes, seen } = joinEdits(shown, edited, current);
    // Nothing is posted on a clash. The player's words stay in the form, and pressing Save again
    // tries anew.
    if (clashes.length > 0) {
      told = seen;
      said.className = 'vs-note vs-err';
      said.textContent = clashText(clashes.map((key) => SETTING_NAMES[key]));
      return;
    }
    const reply = await panel.call(path, { method: 'POST', body: joined });
    // On a failure both `told` and the defaults stay as they were, so another try compares with
    // the same starting point.
    if (reply.ok) {
      told = undefined;
      show(joined);
    }
    said.className = `vs-note ${reply.ok ? 'vs-ok' : 'vs-err'}`;
    said.textContent = reply.ok ? 'Saved.' : errText(reply);
  };
  return card(
    '⚙️ Rules and joining',
    h('label', { class: 'vs-question' }, h('span', { text: `Rules (up to ${maxRules})` }), rules),
    h(
      'div',
      { class: 'vs-question' },
      h('span', { text: 'Questions for people who ask to join' }),
      questions,
    ),
    members.row,
    posts.row,
    said,
    h('div', { class: 'vs-row vs-end' }, button('Save', save, 'vs-gold')),
  );
}

function linkCard(panel: Panel, { id, link }: GroupDetail, set: Settings): HTMLElement {
  const shown = h('section', { class: 'vs-card' });
  const draw = (now: GroupDetail['link']) => {
    // `send` is defined further down, but draw is first called after that.
    redraw(shown, h('h3', { text: '🔗 Group invite link' }), ...linkParts(panel, now, set, send));
  };
  /** Nothing else is drawn anew: somebody may be writing the rules. */
  const send = async (body: object) => {
    // The link is read from the group after the change. A failed change stands in for that second
    // answer, so the one check below covers both requests.
    const reply = await panel.call(`/social/groups/${id}/link`, { method: 'POST', body });
    const now = reply.ok ? await panel.call(`/social/groups/${id}`) : reply;
    if (!now.ok) return panel.render(errText(now));
    // Tells the group's answer from that of the link request, which the type of `now` still allows
    // for.
    if ('group' in now.j) draw(now.j.group.link);
  };
  draw(link);
  return shown;
}

function linkParts(
  panel: Panel,
  link: GroupDetail['link'],
  set: Settings,
  send: (body: object) => unknown,
): HTMLElement[] {
  // A group without link details counts as one for which no link can be made, and ends at the note
  // at the bottom.
  const { code, url = '', can_make, note: why } = link ?? { can_make: false };
  if (code) {
    const copy = async () => {
      // `copy` is optional; where the panel has none, the result is undefined and the player reads
      // that it could not be copied.
      const isDone = await panel.options.copy?.(url);
      if (isDone) flash(panel, 'Link copied!');
      else flash(panel, 'Could not copy.', 'vs-err');
    };
    // The hint follows the settings as they were loaded with the tab, not a box ticked since.
    const then = set.member_approval ? ' and ask to join.' : ' and join.';
    return [
      h('p', { class: 'vs-grouplink', text: url }),
      h('p', { class: 'vs-hint', text: `Anyone 13+ with this link can find the group${then}` }),
      h(
        'div',
        { class: 'vs-row' },
        button('📋 Copy', copy, 'vs-gold'),
        button('↻ New link', () => send({ new: true })),
        button('Turn off', () => send({ on: false })),
      ),
    ];
  }
  // There is no code yet, but one may be made; `send` then redraws this card with the new link.
  if (can_make) {
    return [
      h('p', { text: 'Make a link that people 13+ can use to find and join this group.' }),
      h(
        'div',
        { class: 'vs-row' },
        button('🔗 Make a link', () => send({})),
      ),
    ];
  }
  // The server's own reason goes first, and the general text stands in when there is none.
  return [note(why || 'Invite links are off for this group. Invite friends instead.')];
}
