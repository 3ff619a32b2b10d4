import { CANNOT_LOSE } from '../replies/talk';
import type { Settings } from '../settings';
import { plain } from '../words/plain';
import { said } from '../words/wordings';

// Whoever plays with a small child asks that it cannot lose. Each kind of game does for that what it can.

const LOSE = '(lose|die|fail|(get|be) (hurt|harmed|caught|killed))';
const PLAYER = '(i|we|you|he|she|they|my [NAME ]RELATIVE|NAME)';
const NO_LOSING = said(
  // "make it so i cannot lose", "make it impossible to die"
  `(make|do) (it|the game|this) [so ][that ]${PLAYER} (cant|never|dont|doesnt|wont|shouldnt|mustnt) [ever ]${LOSE}`,
  `[make (it|this|the game) ]impossible [for \\w+ ]to ${LOSE}`,
  // "he is 3 he cant lose ok", but not "he cant die", which may be the boss
  '(he|she|they|my [NAME ]RELATIVE) ((cant|mustnt|shouldnt|must not|should never) [be able to ](lose|get (hurt|killed))|(mustnt|must not|shouldnt|should never) die)(?! (to|against|so|that|too|after)\\b)',
  `(nobody|no one) (should|can|may|must) [be able to ][ever ]${LOSE}`,
  // "no game over please", "take out losing"
  '(no|without|(take|leave|turn|switch) out|(turn|switch) off|remove|stop|delete|get rid of) [the ][more ](losing|dying|game over|game-over)(?! (text|sound|music)\\b)|(take|turn|switch|leave) [the ](losing|dying|game over) (out|off|away)',
  '(never|not|dont|doesnt|shouldnt|mustnt) (want|like|have|see|get) [to ][(see|get|have) ][(a|the|any) ]game over',
  '(remove|delete|get rid of|take (out|away)|no|without) (anything|everything|all|things|whatever) [(that|which|what) ][(can|could|might|may) ](hurts?|harms?|kills?|dangerous)[ (me|us|him|her|them|you)]',
);
/** Behind such a wish another may stand, and before it only why. */
const ASKS = /\b(?:make|give|add|put|turn|change|let|want|more|less|fewer)\b/;

/** What the open game does for it, in plain wishes, and how far that gets; null where nobody asks. */
export function withoutLosing(game: Settings, wish: string): { wish: string; said: string } | null {
  const text = plain(wish);
  const [asked] = NO_LOSING.exec(text) ?? [];
  if (!asked) return null;
  const others = text
    .replace(asked, '')
    .split(/[,.;!?]+/)
    .filter((part) => ASKS.test(part));
  // "remove anything that can hurt her"
  const goes = /\b(?:anything|everything|things|whatever)\b/.test(asked);
  const helps = helpsIn(game).map((help) => (goes ? help.replace(NICE, 'no enemies') : help));
  const isSure = /^(?:collect|maze)$/.test(game.KIND);
  return {
    wish: [...helps, ...others].join(', '),
    said:
      helps.length === 0
        ? CANNOT_LOSE
        : isSure
          ? 'Nobody can lose now.'
          : 'It is hard to lose now.',
  };
}

const NICE = 'make the enemies nice';

function helpsIn({ KIND, ENEMIES, SECONDS, HEARTS, DANGER }: Settings): string[] {
  if (KIND === 'race') return ['make the enemies much slower', 'make me faster'];
  const isFree = /^(?:collect|maze|jump)$/.test(KIND);
  return [
    ENEMIES.length > 0 && (isFree ? NICE : 'make the enemies much slower'),
    DANGER.falls && `no ${DANGER.name}`,
    SECONDS > 0 && 'no timer',
    // Whoever falls, or lets a ball in, still loses one.
    !/^(?:collect|maze)$/.test(KIND) && HEARTS < 10 && '10 hearts',
    KIND === 'jump' && !DANGER.shape && 'make the platforms bigger',
  ].filter((help) => typeof help === 'string');
}
