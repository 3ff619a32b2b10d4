import { applyEdits, type Edit, editCalls } from '../code/edits';
import { tune } from '../code/tune';
import type { Turn } from '../conversation';
import { isOffered } from '../first-game';
import { IDEAS_FOR_OTHERS } from '../ideas';
import type { Works } from '../replies/examples';
import { remarkOnOther } from '../replies/refusal';
import { CANNOT_REWRITE, cannot, leftOut, NOTHING_LEFT, OWN_GAME } from '../replies/talk';
import { gameNameIn } from '../wish';
import { type Ask, heardIn } from '../wish/asks';
import { commandOf } from '../wish/command';
import { call, NothingChanged, type Work } from '../work';
import { addOnFor, TOUCH_BUTTONS, takeOff } from './add-ons';
import { ownGame } from './own-game';
import { swapPictures } from './pictures';

const PAGE = 'index.html';
const CHECK = call('check_page');

/** Changes a page that somebody else wrote: what is there stays, and what is asked comes to it. */
export function* webWork(turn: Turn): Work {
  const { wish, mistakes } = turn;
  if (/\banew\b|\bwithout \S+\.js\b/i.test(wish)) throw new NothingChanged(CANNOT_REWRITE);
  if (isOffered(wish)) throw new NothingChanged(OWN_GAME);
  const read = { say: 'I read your game first.', calls: [call('read_file', { path: PAGE })] };
  const [page = ''] = yield read;
  const wanted = mistakes.length === 0 && wish !== '';
  const remark = wanted && remarkOnOther(wish, worksOn(page));
  if (remark) throw new NothingChanged(remark);
  const {
    edits,
    said: done,
    left: missed,
  } = wanted ? changesFor(page, turn) : { edits: [], said: [], left: [] };
  const said = [...done, ...leftOut(missed)];
  if (wanted && edits.length === 0)
    throw new NothingChanged(cannot(IDEAS_FOR_OTHERS.filter(worksOn(page))));

  const first = {
    say: said[0] ?? 'I look for mistakes.',
    calls: [...editCalls(PAGE, page, edits), CHECK],
  };
  let report = (yield first).at(-1) ?? '';
  if (report.includes('no touch controls')) {
    const now = applyEdits(page, edits);
    const calls = [...editCalls(PAGE, now, [atEnd(now, TOUCH_BUTTONS)]), CHECK];
    report = (yield { say: 'I add buttons for phones and tablets.', calls }).at(-1) ?? '';
    said.push('On phones and tablets there are buttons to play with.');
  }
  const left = /^- (.+)$/m.exec(report)?.[1];
  if (left) return `${said.join(' ')} One thing is still not right: ${left}`.trim();
  return said.length > 0 ? `${said.join(' ')} Press Play to try it!` : NOTHING_LEFT;
}

/** What works on an empty page does on any. */
export const worksOn =
  (page: string): Works =>
  (wish) => {
    try {
      const { edits, left } = changesFor(page, { wish, earlier: '' });
      return edits.length > 0 && left.length === 0;
    } catch (error) {
      // "turn it into a maze" asks for a game, and tells of none.
      if (error instanceof NothingChanged) return false;
      throw error;
    }
  };

type Asked = Pick<Turn, 'wish' | 'earlier'>;

/** Changes what the game has, or else brings something new to it. What is not understood is not guessed. */
function changesFor(page: string, turn: Asked): { edits: Edit[]; said: string[]; left: string[] } {
  const { wish } = turn;
  const name = gameNameIn(wish);
  const rest = name ? name.rest : wish;
  const game = ownGame(page, turn, rest);
  const names = name ? nameEdits(page, name.title) : [];
  if (game) {
    const edits = game.edit ? [game.edit, ...names] : [atEnd(page, game.html!)];
    return { edits, said: game.said, left: [] };
  }
  const all = { edits: [] as Edit[], said: [] as string[] };
  const left: string[] = [];
  all.edits.push(...names);
  if (name) all.said.push(`The game is called ${name.title} now.`);
  for (const heard of heardIn(rest)) {
    const changes = heard.asks.flatMap((ask) => changeFor(page, ask) ?? []);
    if (changes.length === 0) left.push(heard.text);
    for (const { edits, said } of changes) {
      const free = edits.filter(({ at }) =>
        all.edits.every((edit) => edit.at !== at || edit.at === edit.end),
      );
      if (free.length === 0) continue;
      all.edits.push(...free);
      all.said.push(...said);
    }
  }
  return { ...all, left };
}

const lettersOf = (text: string) =>
  text.toLowerCase().replace(/\b(?:document|game|app|over)\b|&\w+;|[^\p{L}\d]/gu, '');

/** Puts a name into the page's title, by which My games goes, and where a heading says the same. */
function nameEdits(page: string, name: string): Edit[] {
  const text = name.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  const title = /(?<=<title\b[^>]*>)[^<]*/i.exec(page);
  if (!title) return [atEnd(page, `<title>${text}</title>\n`)];
  const old = lettersOf(title[0]);
  // Other headings tell the score, or that the game is over.
  const headings = [...page.matchAll(/(?<=<h1\b[^>]*>)[^<]+(?=<\/h1)/gi)].filter(([heading]) => {
    const letters = lettersOf(heading);
    return letters.length > 1 && (old.includes(letters) || letters.includes(old));
  });
  return [title, ...headings].map(({ index, 0: { length } }) => ({
    at: index,
    end: index + length,
    text,
  }));
}

function changeFor(page: string, ask: Ask): { edits: Edit[]; said: string[] } | null {
  const changed = swapPictures(page, ask) ?? takeOff(page, ask);
  if (changed) return { edits: changed.edits, said: [changed.said] };
  const tuned = tune(page, commandOf(ask));
  if (tuned.edits.length > 0) return tuned;
  const added = addOnFor(page, ask);
  return added && { edits: [atEnd(page, added.html)], said: [added.said] };
}

function atEnd(page: string, text: string): Edit {
  const body = page.toLowerCase().lastIndexOf('</body>');
  const at = body < 0 ? page.length : body;
  return { at, end: at, text };
}
