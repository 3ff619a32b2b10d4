import { expect, test } from 'vitest';
import { IMPORTING } from '../../../common/build';
import { templateHandlers } from './template-handlers';

test('no template begins in a game that the import from Roblox still writes', async () => {
  const handlers = templateHandlers({
    game: { curEngine: () => 'godot' },
    newPlace: { refusal: () => null },
    isImporting: () => true,
  } as never);
  expect(await handlers['run-template']('godot-td', {})).toBe(IMPORTING);
});
