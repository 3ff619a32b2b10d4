/*
 * Runs `applyEdit` on one small script with two functions, where a text can match once, twice or
 * not at all, and checks both the new text and the way it was matched.
 */
import { expect, test } from 'vitest';
import { applyEdit } from './apply-edit';

const script = 'func a():\n\tvar x = 1\n\tpass\n\nfunc b():\n\tpass\n';

// The `$` signs in the first case must land as they are written. In the last, ten blanks become
// two tabs and the two blanks that are left over.
test.each([
  {
    how: 'exact match',
    find: 'x = 1',
    replace: "x = $'Sprite 2D' # $& $1",
    text: "func a():\n\tvar x = $'Sprite 2D' # $& $1\n\tpass\n\nfunc b():\n\tpass\n",
  },
  {
    how: 'matched whole lines',
    find: '\r\nfunc a():\r\n\tvar x = 1  \r\n',
    replace: 'func c():\r\n',
    text: 'func c():\n\tpass\n\nfunc b():\n\tpass\n',
  },
  {
    how: 'exact match, spaces turned into tabs',
    find: '    var x = 1\n    pass',
    replace: '    if x:\n          pass',
    text: 'func a():\n\tif x:\n\t\t  pass\n\nfunc b():\n\tpass\n',
  },
])('$how', ({ how, find, replace, text }) => {
  expect(applyEdit(script, find, replace)).toEqual({ text, how });
});

test('whole lines match in a text with other line ends', () => {
  expect(applyEdit('a\r\nb\r\nc\r\n', 'a\nb', 'd')).toEqual({
    text: 'd\nc\r\n',
    how: 'matched whole lines',
  });
});

test.each([
  ['', 'x', '"find" is empty.'],
  ['pass', 'pass', '"find" and "replace" are the same'],
  ['pass', 'return', 'appears 2 times in main.gd;'],
  ['\tpass  ', 'return', 'appears 2 times in main.gd;'],
  ['func b():\n\treturn', 'x', 'Its first line is at line 5 but'],
  ['func c():', 'x', 'with the same tabs).'],
])('refuses %j', (find, replace, error) => {
  expect(applyEdit(script, find, replace, 'main.gd')).toEqual({
    error: expect.stringContaining(error),
  });
});
