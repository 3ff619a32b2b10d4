/*
 * Checks which route wins, what its params hold and when nothing is found, on one finder shared by
 * the table of requests; a second finder must fail while being built.
 */
import { expect, test } from 'vitest';
import { routeFinder } from './routes';

const find = routeFinder([
  {
    'GET /groups/:id': 'one group',
    'GET /groups/:id/members/:user': 'a member',
    'GET /groups/:name/find': 'inside a group',
  },
  { 'GET /groups/find': 'find', 'POST /groups/mine/members': 'my members' },
]);

// In `/groups/find/find` the written-out `find` leads nowhere, so the search goes back to `:name`.
// `%2F` is decoded after the split and stays inside its piece; the broken `%A` finds nothing.
test.each<[string, string | undefined, Record<string, string>?]>([
  ['GET /groups/find', 'find', {}],
  ['GET /groups/7', 'one group', { id: '7' }],
  ['GET /groups/find/find', 'inside a group', { name: 'find' }],
  ['GET /groups/mine/members/a%20b%2Fc', 'a member', { id: 'mine', user: 'a b/c' }],
  ['POST /groups/find', undefined],
  ['GET /groups/', undefined],
  ['GET /groups/7/', undefined],
  ['GET /groups/%E0%A4%A', undefined],
])('%s is answered by: %s', (request, target, params) => {
  const [method, path] = request.split(' ') as [string, string];
  expect(find(method, path)).toEqual(target && { route: expect.any(String), target, params });
});

// `:id` and `:game` lead to the same step, so the names cannot tell them apart; `PUT` does not
// clash.
test('a route that stands twice is an error, also under another name', () => {
  const games = { 'GET /games/:id': 1, 'PUT /games/:id': 1 };
  expect(() => routeFinder<number>([games, { 'GET /games/:game': 2 }])).toThrow(
    /GET \/games\/:id, GET \/games\/:game/,
  );
});
