/*
 * Feeds `parseStudios` the shapes in which a list of windows can arrive, and checks which of the
 * windows `pickStudio` takes.
 */
import { expect, test } from 'vitest';
import { textResult } from '../tool-connection';
import { parseStudios, pickStudio } from './studio-windows';

const place = { id: 'abc', name: 'Place1', active: false };

// In the fourth case the second entry repeats the id `abc`, so the first keeps its name. In the
// sixth the outer object is no window, as `instance_id` counts only inside a list, and the search
// goes on inside it.
test.each([
  ['id: abc, name: Place1', [place]],
  ['Studio "studio_id": "abc" at 3, "name" = "Place1"\nvalid: yes', [place]],
  ['id=abc', [{ ...place, name: '' }]],
  ['{"studios": [{"studio_id": "abc", "title": "Place1"}, {"id": "abc"}]}', [place]],
  [
    '[{"instanceId": 7, "focused": true, "place": "Place1"}]',
    [{ ...place, id: '7', active: true }],
  ],
  ['{"instance_id": "abc", "windows": {"first": {"id": "abc", "name": "Place1"}}}', [place]],
  ['No Studio is open.', []],
])('Studio lists its windows as %s', (text, windows) => {
  expect(parseStudios(textResult(text))).toEqual(windows);
});

test('the window that the player used last is chosen', () => {
  const used = { id: 'def', name: 'Place2', active: true };
  const result = { structuredContent: { instances: [place, used] } };
  expect(pickStudio(parseStudios(result))).toEqual(used);
  expect(pickStudio([place])).toEqual(place);
  expect(pickStudio([])).toBeUndefined();
});
