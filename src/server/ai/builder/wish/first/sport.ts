import type { Settings } from '../../settings';
import { item } from '../../words/items';
import { set } from '../amounts';
import { goTo } from '../places';

/** Each ball game that is not soccer: what is played with, and with whom. */
const SPORTS: [said: RegExp, change: (settings: Settings) => void][] = [
  [
    /\b(?:basket ?balls?|hoops?|basket|dunk\w*)\b/i,
    (settings) => {
      settings.TARGET = 'hoop';
      settings.ITEMS = [{ ...item('basketball')!, count: 1 }];
    },
  ],
  [
    /\b(?:bowling|skittles|pins)\b/i,
    (settings) => {
      settings.TARGET = 'pins';
      settings.ITEMS = [{ ...item('bowling ball')!, count: 1 }];
      settings.ENEMIES = [];
      settings.LENGTH = 4;
    },
  ],
  [
    /\bhockey\b/i,
    (settings) => {
      settings.ITEMS = [{ ...item('puck')!, count: 1 }];
      goTo(settings, 'snow');
    },
  ],
  [
    /\b(?:penalt(?:y|ies)|shoot ?outs?)\b/i,
    (settings) => {
      settings.ENEMIES = [{ ...settings.ENEMIES[0]!, count: 1 }];
    },
  ],
];

const TO_WIN = /\b(\d+) (?:goals?|baskets?|strikes?|points?)\b/i;

export function playSport(settings: Settings, wish: string): void {
  for (const [said, change] of SPORTS) if (said.test(wish)) change(settings);
  const [, goals] = TO_WIN.exec(wish) ?? [];
  if (goals) set(settings, 'LENGTH', Number(goals));
}
