import { DEFAULTS, type Settings } from '../../settings';
import { item } from '../../words/items';
import { said } from '../../words/wordings';
import { set } from '../amounts';
import { goTo } from '../places';

/** What is played with, and with whom. */
const SPORTS: Record<string, (settings: Settings) => void> = {
  'soccer|foot ?ball': (settings) => playWith(settings, 'football', 'goal'),
  'basket ?balls?|hoops?|basket|dunk\\w*|nba': (settings) =>
    playWith(settings, 'basketball', 'hoop'),
  'bowling|skittles|pins': (settings) => {
    playWith(settings, 'bowling ball', 'pins');
    settings.ENEMIES = [];
    settings.LENGTH = 4;
  },
  'golf\\w*': (settings) => {
    playWith(settings, 'golf ball', 'goal');
    settings.ENEMIES = [];
  },
  hockey: (settings) => {
    playWith(settings, 'puck', 'goal');
    goTo(settings, 'snow');
  },
  'penalt(y|ies)|shoot ?outs?': (settings) => {
    settings.ENEMIES = [{ ...settings.ENEMIES[0]!, count: 1 }];
  },
  // Whoever is the goalkeeper, and does not only play against one.
  '(?<!\\b(against|with|past|beat|has|have) [an? |the ][\\w+ ])(goal ?keep(er|ing)|goalie)': (
    settings,
  ) => {
    settings.TARGET = 'keeper';
  },
};

function playWith(settings: Settings, ball: string, target: Settings['TARGET']): void {
  // Who went bowling had nobody to play against.
  if (settings.TARGET === 'pins') settings.ENEMIES = DEFAULTS.ball.ENEMIES;
  settings.TARGET = target;
  settings.ITEMS = [{ ...item(ball)!, count: 1 }];
}

const TO_WIN = /\b(\d+) (?:goals?|baskets?|strikes?|points?)\b/i;

export function playSport(settings: Settings, wish: string): void {
  for (const [way, change] of Object.entries(SPORTS)) {
    if (said(way).test(wish.toLowerCase())) change(settings);
  }
  const [, goals] = TO_WIN.exec(wish) ?? [];
  if (goals) set(settings, 'LENGTH', Number(goals));
}
