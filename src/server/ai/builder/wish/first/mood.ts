import type { Settings } from '../../settings';
import { difficulty } from '../grades';
import { NIGHT } from '../places';

// How the whole game feels: dark or calm, easy or hard, fast or slow.

const EASY = /\b(?:easy|easier|simple)\b/;
const HARD = /\b(?:hard|harder|difficult|impossible|insane)\b/;
const CALM =
  /\b(?:calm|peaceful|relaxing|quiet|cozy|(?:feed|brush|comb|groom|cuddle|wash|raise|train|walk|pet|take care of) (?:the|my|your|an?|some)|(?:no|without) (?:\w+ )?(?:enem(?:y|ies)|monsters|bad guys|fight(?:s|ing)?|shooting|violence|killing|blood|weapons|guns?)|(?:nothing|non|not|isn['’]?t)[ -](?:too |so )?(?:bad|scary|violent))\b/i;
const DARK = /\b(?:night|dark|spooky|scary|halloween|haunted|creepy|horror)\b/;
const TIMER =
  /\b(?:an?|the|with) (?:timer|clock|countdown|time limit)\b|\bagainst (?:the )?(?:time|clock)\b/;

/** "you are tiny, and the grass is like a forest" */
const AM_TINY =
  /\b(?:you|i|we|he|she)(?: are| am| is|['’]?re|['’]?m) (?:very |so |really |super )*(?:tiny|small|little|mini|shrunk)(?= (?:and|in|on|like|as|but)\b|\s*(?:$|[.,!?]))/;

/** How the whole game feels. */
export function mood(settings: Settings, decided: Set<keyof Settings>, wish: string): void {
  const text = wish.toLowerCase();
  if (CALM.test(text) && settings.KIND !== 'shoot') {
    if (!decided.has('ENEMIES')) settings.ENEMIES = [];
    settings.SECONDS = 0;
    decided.add('ENEMIES');
  } else if (DARK.test(text) && !decided.has('SKY')) {
    settings.SKY = NIGHT;
    decided.add('SKY');
  }
  if (/\bsun(?:set|rise)\b/.test(text)) {
    settings.SKY = 'f0a070';
    decided.add('SKY');
  }
  if (TIMER.test(text) && settings.SECONDS === 0) {
    settings.SECONDS = 90;
    decided.add('SECONDS');
  }
  const isEasy = EASY.test(text);
  if (isEasy || HARD.test(text)) {
    const given = [...decided].map((name) => [name, settings[name]]);
    difficulty(settings, isEasy);
    // "a hard game with 3 lives" has three.
    Object.assign(settings, Object.fromEntries(given));
  }
  const speed = /\b(super |really |very )?(?:fast|quick)\b/.exec(text);
  if (speed) settings.HERO_SPEED = speed[1] ? 1.6 : 1.35;
  if (/\bjumps? (?:\w+ )?high(?:er)?\b/.test(text)) settings.HERO_JUMP = 1.25;
  if (AM_TINY.test(text)) {
    settings.HERO_SIZE = 0.6;
    decided.add('HERO_SIZE');
  }
}
