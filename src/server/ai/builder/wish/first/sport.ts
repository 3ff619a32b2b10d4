import { DEFAULTS, type Settings } from '../../settings';
import { item } from '../../words/items';
import { set } from '../amounts';
import { goTo } from '../places';

/** Whoever is the goalkeeper, and does not only play against one. */
const KEEPS =
  /(?<!\b(?:against|with|past|beat|has|have) (?:an? |the )?(?:\w+ )?)\b(?:goal ?keep(?:er|ing)|goalie)\b/i;

/** What is played with, and with whom. */
const SPORTS: [said: RegExp, change: (settings: Settings) => void][] = [
  [/\b(?:soccer|foot ?ball)\b/i, (settings) => playWith(settings, 'football', 'goal')],
  [
    /\b(?:basket ?balls?|hoops?|basket|dunk\w*)\b/i,
    (settings) => playWith(settings, 'basketball', 'hoop'),
  ],
  [
    /\b(?:bowling|skittles|pins)\b/i,
    (settings) => {
      playWith(settings, 'bowling ball', 'pins');
      settings.ENEMIES = [];
      settings.LENGTH = 4;
    },
  ],
  [
    /\bgolf/i,
    (settings) => {
      playWith(settings, 'golf ball', 'goal');
      settings.ENEMIES = [];
    },
  ],
  [
    /\bhockey\b/i,
    (settings) => {
      playWith(settings, 'puck', 'goal');
      goTo(settings, 'snow');
    },
  ],
  [
    /\b(?:penalt(?:y|ies)|shoot ?outs?)\b/i,
    (settings) => {
      settings.ENEMIES = [{ ...settings.ENEMIES[0]!, count: 1 }];
    },
  ],
  [KEEPS, (settings) => Object.assign(settings, { TARGET: 'keeper' })],
];

function playWith(settings: Settings, ball: string, target: Settings['TARGET']): void {
  // Who went bowling had nobody to play against.
  if (settings.TARGET === 'pins') settings.ENEMIES = DEFAULTS.ball.ENEMIES;
  settings.TARGET = target;
  settings.ITEMS = [{ ...item(ball)!, count: 1 }];
}

const TO_WIN = /\b(\d+) (?:goals?|baskets?|strikes?|points?)\b/i;

export function playSport(settings: Settings, wish: string): void {
  for (const [said, change] of SPORTS) if (said.test(wish)) change(settings);
  const [, goals] = TO_WIN.exec(wish) ?? [];
  if (goals) set(settings, 'LENGTH', Number(goals));
}
