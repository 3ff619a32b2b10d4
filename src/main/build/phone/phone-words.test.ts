import { expect, test } from 'vitest';
import { OLD_GAME_BACK, OWN_GAME } from '../../../server/ai/builder/replies/talk';
import { PLAY_FIRST } from '../auto-check/fix-round';
import { notInStudio } from '../nothing-worked';
import { notReadyText } from '../studio-gate';
import { forPhone } from './phone-words';

test.each([
  [notReadyText('playing'), 'Press Stop in Studio, then send it again.'],
  [notReadyText(), 'Then send it again.'],
  [notInStudio('failed').text, 'Send it again.'],
  [OWN_GAME, 'Press ✨ New project on your computer, then send it again.'],
  [OLD_GAME_BACK, 'Press “Undo last Build” on your computer.'],
  [PLAY_FIRST, 'then Fix my game on your computer looks again.'],
  ['Press “🕘 Versions” in 📂 My games.', '“🕘 Versions” in 📂 My games on your computer.'],
])('%s', (text, said) => {
  expect(forPhone(text)).toContain(said);
});
