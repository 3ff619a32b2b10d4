import type { Edit } from '../code/edits';
import { template } from '../templates';
import { plain } from '../words/plain';
import { atEnd } from './add-ons';
import { changeNumber } from './change-number';
import { countersIn } from './counters';
import { readScripts } from './read-scripts';
import { isSame, type Scripts, wordsIn } from './script-facts';

interface Change {
  edits: Edit[];
  said: string;
}

const BEST = /\b(?:high ?-?scores?|best scores?|records?|leader ?boards?|scoreboard)\b/;
const WINS =
  /\b(?:when|if|once|at|after|with) .*?(\d+) (\w+) .*\bwin\b|\bwin\b.* (?:at|with|when|if|after) .*?(\d+)(?: (\w+))?/;
const AGAIN = /\b(?:restart|start (?:again|over)|play again|try again|again)\b/;
/** "i want to play again when its game over" */
const PLAYS_AGAIN =
  /\b(?:want to|(?:can|could) (?:i|we)|cant|let me|to) (?:play|start|try) (?:it |this |the game )?(?:again|over|anew)\b/i;

/** What one clicks to play, and not to buy or to begin. */
export const clickedIn = ({ clicked }: Scripts) =>
  clicked.filter(({ name }) => !name.some((word) => BUTTONS.test(word)));
const BUTTONS =
  /^(?:button|btn|start|restart|reset|upgrade|buy|shop|play|canvas|document|window|close|menu|sign|each|el|element)$/;

const BY_ITSELF =
  /\bwithout (?:me )?clicking\b|\bclicks? (?:it )?(?:for me|by itself|itself|alone|automatically)\b|\bauto ?-?click|\b(?:every|each) second\b|\b(?:coins?|points?|money|score|it) .*(?:\bby (?:it|them)sel\w+|\bon (?:its|their) own|\bautomatically|\bwhen i dont click)\b/;

/** What a page can have besides, of its own points: a record, a number with which one wins, a way to begin anew. */
export function bringExtra(page: string, wish: string, earlier: string): Change | null {
  const text = plain(wish);
  const isForThat =
    /\b(?:make|add|put) a button for (?:that|it)\b/.test(text) && AGAIN.test(earlier);
  if (isForThat || PLAYS_AGAIN.test(wish) || (/\bbutton\b/.test(text) && AGAIN.test(text)))
    return page.includes('<!-- Added: restart button')
      ? { edits: [], said: 'That is there already.' }
      : {
          edits: [atEnd(page, template('web', 'restart.html'))],
          said: 'There is a button to start again now.',
        };
  if (STOPS.test(text) && (BY_ITSELF.test(text) || BY_ITSELF.test(earlier))) return noClicker(page);
  // "a second button that buys a mouse, and the mouse makes coins by itself"
  if (BY_ITSELF.test(text) && !/\b(?:buy|buys|shop|sells?)\b/.test(text)) return clicker(page);
  if (BY_SPACE.test(text)) return bySpace(page);
  const wins = WINS.exec(text.replace(/^.*?(\d+ \w+) to win$/, 'win with $1'));
  if (!wins && !BEST.test(text)) return null;
  const known = wins && changeNumber(page, text);
  if (known) return known;
  const goal = wins && OWN_GOAL.exec(page);
  if (goal) {
    const edit = {
      at: goal.index,
      end: goal.index + goal[0].length,
      text: `${wins[1] ?? wins[3]}`,
    };
    return { edits: [edit], said: `You win with ${edit.text} now.` };
  }
  const scripts = readScripts(page);
  const isKnown = scripts?.sets.some(({ name }) =>
    /\b(?:best|high) score|^best$/.test(name.join(' ')),
  );
  if (!wins && isKnown) return { edits: [], said: 'This game remembers the best score already.' };
  const many = Number(wins?.[1] ?? wins?.[3]);
  const counted = wins?.[2] ?? wins?.[4] ?? 'points';
  const [counter] = scripts ? countersIn(scripts, [...wordsIn(counted), 'point']) : [];
  const own = scripts?.declared.find(
    ({ name, isLocal }) => counter && !isLocal && isSame(name, counter.name),
  );
  if (!own) return wins ? null : { edits: [], said: 'I find no points in this game.' };
  const { word, end } = own;
  const added = wins ? winning(word, many) : best(word);
  const said = wins
    ? `You win with ${many} ${counted} now.`
    : 'The game shows your best score now.';
  return { edits: [{ at: end, end, text: `\n${added}` }], said };
}

const HAVE =
  '(?:when(?:ever)?|if|once|after|at|with) (?:(?:i|you|we|he|she) )?(?:(?:have|has|get|gets|got|reach|reached|make|catch|caught) )?(?:to )?(\\d+)(?: (?!it\\b)\\w+)?';
const PRIZES: Record<string, string> = {
  confetti: '🎉 🎉 🎉',
  fireworks: '🎆 🎆 🎆',
  trophy: '🏆',
  cup: '🏆',
  medal: '🏅',
  star: '⭐',
  prize: '🎁',
};
const SHOW =
  '(?:(?:now|and|can|could|it|you|the game|there|i want|make|please|let|should|must|be|to) )*(?:(?:say|write|show)s? |(?:(?:an?|get) )*(?=(?:confetti|fireworks|trophy|medal|star|prize|cup)\\b))';
const SAYS_AT = [
  new RegExp(`^${SHOW}(?<text>.+?) ${HAVE.replace('(\\d', '(?<many>\\d')}\\W*$`, 'i'),
  new RegExp(`^(?:and )?${HAVE.replace('(\\d', '(?<many>\\d')},? ${SHOW}(?<text>.+?)\\W*$`, 'i'),
];

/** "it should say well done Mia when i have 20", "confetti when i have 100 coins" */
export function sayAt(page: string, wish: string): Change | null {
  const { text = '', many = '' } = SAYS_AT.map((way) => way.exec(wish)?.groups).find(Boolean) ?? {};
  const own = text ? counterOf(page, wish) : undefined;
  if (!own) return null;
  const told = text
    .replace(/["“”'`\\<>&$]/g, '')
    .replace(
      /^(?:an? |get )*(\w+)\b.*/i,
      (all, prize: string) => PRIZES[prize.toLowerCase()] ?? all,
    );
  const said = told[0]!.toUpperCase() + told.slice(1);
  return {
    edits: [{ at: own.end, end: own.end, text: `\n${showing(own.word, Number(many), said)}` }],
    said: `With ${many} it says “${said}” now.`,
  };
}

/** Where the page counts what the wish speaks of, or else its points. */
function counterOf(page: string, text: string) {
  const scripts = readScripts(page);
  const [counter] = scripts
    ? countersIn(scripts, [...wordsIn(text.replaceAll(' ', '_')), 'point'])
    : [];
  return scripts?.declared.find(
    ({ name, isLocal }) => counter && !isLocal && isSame(name, counter.name),
  );
}

/** "turn it off again" */
const STOPS =
  /^(?:(?:please|no|now|ok|can you) )*(?:(?:turn|switch|take) (?:it|that) off|stop (?:it|that|clicking)|(?:no|remove|delete|without) )/;
function noClicker(page: string): Change | null {
  const found = /\n?setInterval\(\(\) => [^\n]+\.click\(\), 1000\);/.exec(page);
  return found
    ? {
        edits: [{ at: found.index, end: found.index + found[0].length, text: '' }],
        said: 'Nobody clicks for you any more.',
      }
    : null;
}

/** "my mouse is broken can i use space", where one only clicks */
const BY_SPACE =
  /\b(?:use|with|by|press|click|play)\b.*\b(?:space(?: ?bar)?|keyboard|enter(?: key)?)$/;
function bySpace(page: string): Change | null {
  const scripts = readScripts(page);
  const [what, ...others] = scripts ? clickedIn(scripts) : [];
  const text = what ? page.slice(what.node.start, what.node.end) : '';
  const own = scripts?.declared.find(({ word, isLocal }) => word === text && !isLocal);
  if (!own || others.length > 0 || /\bkey(?:down|up|press)\b/.test(page)) return null;
  const script = `addEventListener('keydown', ({ code, repeat }) => {
  if (code === 'Space' && !repeat) ${text}.click();
});`;
  return {
    edits: [{ at: own.end, end: own.end, text: `\n${script}` }],
    said: 'You can click with Space now, too.',
  };
}

/** "a robot that clicks for me" */
function clicker(page: string): Change | null {
  const scripts = readScripts(page);
  const [what] = scripts ? clickedIn(scripts) : [];
  // What grows by itself already is only a number.
  if (!what || scripts!.raises.some(({ rhythm }) => rhythm?.how === 'timer')) return null;
  const text = page.slice(what.node.start, what.node.end);
  const script = `setInterval(() => ${text}.click(), 1000);`;
  const own = scripts!.declared.find(({ word, isLocal }) => word === text && !isLocal);
  const said = 'It is clicked for you each second now.';
  if (own) return { edits: [{ at: own.end, end: own.end, text: `\n${script}` }], said };
  // `document.getElementById('cookie')` is found from everywhere.
  const html = `<!-- Added: a click each second -->\n<script>\n${script}\n</script>\n`;
  return text.startsWith('document.') ? { edits: [atEnd(page, html)], said } : null;
}

const SIGN =
  'position:fixed;z-index:70;padding:6px 14px;border-radius:18px;background:#fffd;color:#223;font:bold';

const winning = (counter: string, many: number) =>
  showing(counter, many, 'You win!').replaceAll('showing', 'winning');

const showing = (counter: string, many: number, text: string) => `{
  const showing = setInterval(() => {
    if (${counter} < ${many}) return;
    clearInterval(showing);
    const sign = document.createElement('div');
    sign.textContent = '${text}';
    sign.style.cssText = '${SIGN} 48px sans-serif;top:40%;left:50%;transform:translateX(-50%)';
    sign.onclick = () => sign.remove();
    document.body.append(sign);
  }, 100);
}`;
/** The number in it: "no, i win with 30 points". */
export const OWN_GOAL = /(?<=const winning = setInterval\(\(\) => \{\s+if \([\w$]+ < )\d+/;

const best = (counter: string) => `{
  let bestScore = 0;
  setInterval(() => {
    const sign = document.getElementById('best-score') ?? document.createElement('div');
    bestScore = Math.max(bestScore, ${counter});
    Object.assign(sign, { id: 'best-score', textContent: 'Best: ' + bestScore });
    sign.style.cssText = '${SIGN} 18px sans-serif;top:12px;right:12px';
    if (!sign.isConnected) document.body.append(sign);
  }, 200);
}`;
