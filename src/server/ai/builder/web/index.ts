import { applyEdits, type Edit, editCalls } from '../code/edits';
import { tune } from '../code/tune';
import type { Turn } from '../conversation';
import { CANNOT_REWRITE, CANNOT_WEB, NOTHING_LEFT } from '../talk';
import { titleIn } from '../wish';
import { call, NothingChanged, type Work } from '../work';
import { addOnsFor, TOUCH_BUTTONS } from './add-ons';
import { ownGame } from './own-game';
import { swapPictures } from './pictures';

const PAGE = 'index.html';
const CHECK = call('check_page');

/** Changes a page that somebody else wrote: what is there stays, and what is asked comes to it. */
export function* webWork({ wish, mistakes }: Turn): Work {
  if (/\banew\b|\bwithout \S+\.js\b/i.test(wish)) throw new NothingChanged(CANNOT_REWRITE);
  const read = { say: 'I read your game first.', calls: [call('read_file', { path: PAGE })] };
  const [page = ''] = yield read;
  const wanted = mistakes.length === 0 && wish !== '';
  const { edits, said } = wanted ? changesFor(page, wish) : { edits: [], said: [] };
  if (wanted && edits.length === 0) throw new NothingChanged(CANNOT_WEB);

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

/** Changes what the game has, or else brings something new to it. */
function changesFor(page: string, wish: string): { edits: Edit[]; said: string[] } {
  const game = ownGame(page, wish);
  if (game) return { edits: [game.edit ?? atEnd(page, game.html!)], said: game.said };
  const swapped = swapPictures(page, wish);
  const tuned = tune(page, swapped.left.join('. '));
  const edits = [...swapped.edits, ...tuned.edits];
  const said = [...swapped.said, ...tuned.said];
  const title = titleIn(wish);
  const names = title ? [...page.matchAll(/(<(?:title|h1)\b[^>]*>)([^<]+)<\//gi)] : [];
  for (const { index, 1: tag, 2: old } of names) {
    const at = index + tag!.length;
    edits.push({ at, end: at + old!.length, text: title!.replace(/[<&]/g, '') });
  }
  if (names.length > 0) said.push(`The game is called ${title} now.`);
  const isTitle = (part: string) => title && part.includes(title.toLowerCase());
  const added = addOnsFor(tuned.left.filter((part) => !isTitle(part)).join('. '));
  if (added.length > 0) edits.push(atEnd(page, added.map(({ html }) => html).join('')));
  return { edits, said: [...said, ...added.map((addOn) => addOn.said)] };
}

function atEnd(page: string, text: string): Edit {
  const body = page.toLowerCase().lastIndexOf('</body>');
  const at = body < 0 ? page.length : body;
  return { at, end: at, text };
}
