/*
 * Checks how wishes typed in a child's plain words are turned into edits of small HTML pages. A
 * wish and a page go into changedPage, and what comes back is compared as text; no page is ever
 * run in a browser. answerOn and talkOn give words instead of a new page, and saidWhole rewrites a
 * short follow-up as a wish that can stand alone. Nothing is kept between calls, so wherever a
 * second wish builds on a first, the test itself hands the page returned by the first to the
 * second.
 */
import { expect, test } from 'vitest';
import { answerOn } from './answers';
import { changedPage } from './changed-page';
import { saidWhole } from './goes-on';
import { talkOn } from './small-talk';

/**
 * The numbers and names in these pages are what the tables below count on. Size 40 has to grow to
 * 60, PIPE_GAP 100 to 125, JUMP -8 to -10, and the interval of 900 to 1386. Whoever changes a
 * value or the wording here must work out the expected lines anew.
 */
const PAGES = {
  blank: '<h1>For Mia</h1>',
  catcher: `<style>.card { background: white; width: 90px }</style><div class="card"></div>
<p>Press the arrow keys to move.</p>
<script>
const player = { x: 9, y: 90, size: 40, color: 'blue' };
const rocks = [], fruits = [];
let score = 0, lives = 3;
const PIPE_GAP = 100, JUMP = -8, WINNING_SCORE = 5;
function spawnRock() { rocks.push({ x: 5, y: 0, size: 30 }); }
setInterval(spawnRock, 900);
function addFruit() { fruits.push({ x: 5, y: 0, emoji: '🍎' }); }
function draw() {
  ctx.fillStyle = player.color;
  ctx.fillRect(player.x, player.y, player.size, player.size);
  ctx.fillStyle = 'gray';
  for (const rock of rocks) ctx.fillRect(rock.x, rock.y, rock.size, rock.size);
  for (const fruit of fruits) ctx.fillText(fruit.emoji, fruit.x, fruit.y);
  if (lives === 0) ctx.fillText('Game over', 9, 9);
}
function move() {
  if (keys.ArrowLeft) player.x -= 5;
  for (const rock of rocks) if (hit(player, rock)) lives--;
  score++;
}
</script>`,
  shop: `<button id="buy">Upgrade (10 coins)</button>
<script>
let coins = 0, perClick = 1, price = 10;
const goods = [{ name: 'Bakery', cost: 100 }, { name: 'Farm', cost: 40 }];
const cat = document.querySelector('#cat');
cat.onclick = () => { coins += perClick; };
function show() { buy.textContent = 'Upgrade (' + price + ' coins)'; }
</script>`,
};

// The third column is a fragment that the changed page must contain, not the whole result. A wish
// without a number gets a step from the present value: with price = 10, "too cheap" leads to 20
// and "takes forever" to 5. Several rows ask for the same thing in other words, so that a new
// pattern for one wording does not lose another.
test.each<[page: keyof typeof PAGES, wish: string, line: string]>([
  ['shop', 'i want 100 coins when i click', 'perClick = 100'],
  ['shop', 'i want to start with 50 coins', 'coins = 50'],
  ['shop', 'give me 100 coins to start', 'coins = 100'],
  ['shop', 'start with 500', 'coins = 500'],
  ['shop', 'make the title Star Shop', '<title>Star Shop</title>'],
  ['shop', '20 coins for the upgrade', 'price = 20'],
  ['shop', 'the bakery costs too much', "'Bakery', cost: 50"],
  ['shop', 'the button should say buy fish', "'Buy fish (' + price"],
  ['shop', 'i want a robot that clicks for me', 'cat.click()'],
  ['shop', 'can the upgrade be a fish', "'Fish (' + price"],
  ['catcher', 'every rock should give 5 points', 'score += 5;'],
  ['catcher', 'play until 10', 'WINNING_SCORE = 10'],
  ['catcher', 'i jump too low', 'JUMP = -10'],
  ['catcher', 'the hole is too small', 'PIPE_GAP = 125'],
  ['catcher', 'too many stones', 'setInterval(spawnRock, 1386)'],
  ['catcher', 'also bananas', "emoji: ['🍎', '🍌'].sort("],
  ['catcher', 'i want to be a rocket', "showPicture(ctx, '🚀', player.x, player.y, player.size"],
  ['catcher', 'the gray thing should be a fish', "'🐟', rock.x, rock.y, rock.size"],
  ['catcher', 'make the cards red', '.card { background: #e8323c;'],
  ['catcher', 'when i lose it should say Oops Mia', "fillText('Oops Mia', 9, 9)"],
  ['catcher', 'make the gray things brown', "ctx.fillStyle = '#8f6038'"],
  ['catcher', 'every 10 points it should get faster', 'Math.floor(score / 10)'],
  ['catcher', 'after every ten points it should get harder', 'Math.floor(score / 10)'],
  ['catcher', 'my ship goes out of the picture', "querySelector('canvas').width - wide, player.x"],
  ['catcher', 'the rocks are boring make them bananas', "'🍌', rock.x, rock.y"],
  ['catcher', 'make my blue thing bigger', 'y: 90, size: 60'],
  ['catcher', 'make the rocks dark red', "fillStyle = '#74191e'"],
  ['catcher', 'the rocks are gray i want red', "fillStyle = '#e8323c'"],
  ['catcher', 'a sky with clouds', "const picture = '☁️'"],
  ['catcher', 'can i play with the mouse', 'player.x = Math.max('],
  ['catcher', 'can you make bananas fall too', "emoji: ['🍎', '🍌'].sort("],
  ['catcher', "I can't read the text it's so tiny", '"text":{"size":1.3}'],
  ['shop', 'the upgrade is too cheap', 'price = 20'],
  ['shop', 'it takes forever to get the upgrade', 'price = 5'],
  ['catcher', 'it should say hi Mia when i have 20', "sign.textContent = 'Hi Mia'"],
  ['blank', 'an invitation for my party', '<h2>Invitation for my party</h2>'],
  ['blank', 'write see you soon', '<h1>For Mia</h1><h2>See you soon</h2>'],
  ['blank', 'write under it that i am 7', '<h2>I am 7</h2>'],
  ['blank', 'put this joke: why is it so dark', '<h2>Why is it so dark</h2>'],
  ['blank', 'a list of what he eats. seeds and apple', '<h2>What he eats: seeds and apple</h2>'],
  ['shop', 'can i have different letters', 'Comic Sans MS'],
  ['blank', 'write For Ben instead of For Mia', '<h1>For Ben</h1>'],
  ['blank', 'put the date of today at the bottom', 'toLocaleDateString'],
  ['blank', 'change Mia to Tom Smith', '<h1>For Tom Smith</h1>'],
])('in %s “%s” changes what its author named so', (page, wish, line) => {
  // Each row starts from the untouched page and with no earlier wish, so "it" or "them" can only
  // refer to something within the wish itself.
  const changed = changedPage(PAGES[page], { wish, earlier: '' });
  // The empty left demands that every piece of the wish was understood; a right edit with a
  // remainder still fails. calls and said are not compared.
  expect(changed).toMatchObject({ left: [], page: expect.stringContaining(line) });
});

// Many of these come close to wishes that do change a page. "20 coins for the upgrade" sets a
// price, yet "50 coins for the robot" must not, since the shop has no robot.
test.each([
  'can the cat get a hat when i have 50 coins',
  'add a second button that gives 5 more per click',
  'my mum says it is too loud',
  'every 10 coins it should get faster',
  '50 coins for the robot',
  'a golden cat gives 5 coins',
  'a dog costs 100 coins',
  'cats should shoot back',
  'can it be a car game',
  'i want to save my coins',
  'put a fish next to the cat',
  'pink is for babies',
  'why do i need coins',
  'how do i save my game',
  'and a bear that chases me',
  'dont let me lose when i click',
  'can the cat turn around',
  'cat needs a tail',
  'add a star that gives me a coin',
  'add rocks you cant touch',
  'a second button that buys a mouse which makes coins by itself',
])('of “%s” nothing else is done than was asked for', (wish) => {
  // Compares the whole page, so even a harmless extra edit fails. What is said or left over is
  // free.
  expect(changedPage(PAGES.shop, { wish, earlier: '' }).page).toBe(PAGES.shop);
});

test('what is to go away neither comes nor takes somebody’s line along', () => {
  // Neither dogs nor bones occur here, so there is nothing to take off. The second heading is the
  // bystander that must survive, and a word after "no" or "delete" must not be read as a picture
  // to add.
  const page = '<h1>For Mia</h1><h2>I love you</h2>';
  for (const wish of ['delete 🐶', 'no bones', 'delete dogs'])
    expect(changedPage(page, { wish, earlier: '' }).page).toBe(page);
});

test('the second text over a game does not cover the first', () => {
  const write = (wish: string, page: string) => changedPage(page, { wish, earlier: '' }).page;
  // The inner call runs first, so "For Mia" already stands on the page when "have fun" arrives and
  // has to join the same h2 after a line break.
  const both = write('write have fun', write('write for Mia', PAGES.shop));
  expect(both).toContain('>For Mia<br>Have fun</h2>');
});

test('a picture in place of a shape can still grow', () => {
  // The apple has no size of its own, only the literal 20, 20 in the drawing call. Growing it
  // therefore means scaling those last two arguments.
  const game = `<script>
let apple = { x: 5, y: 5 };
ctx.fillStyle = 'red';
ctx.fillRect(apple.x * 20, apple.y * 20, 20, 20);
</script>`;
  const change = (wish: string, page: string) => changedPage(page, { wish, earlier: '' }).page;
  const banana = change('make the apple a banana', game);
  // The wish says "banana", a word the starting script lacks, so the thing has to be found by what
  // the first change left behind.
  expect(change('make the banana bigger', banana)).toContain('20 * 1.4, 20 * 1.4)');
});

test('who wants to win with more coins after all gets no second goal', () => {
  const winWith = (many: number, page: string) =>
    changedPage(page, { wish: `i win when i have ${many} coins`, earlier: '' }).page;
  const once = winWith(20, PAGES.shop);
  // Expects the page after the first wish with just its limit altered from 20 to 30. A second
  // check added beside the first would make the pages differ.
  expect(winWith(30, once)).toBe(once.replace('coins < 20', 'coins < 30'));
});

// The answers are read off the code of the page: lives = 3, WINNING_SCORE = 5, color 'blue', and
// the lives-- in move when a rock hits the player.
test.each([
  ['how many lives do i have', 'You have 3 lives.'],
  ['what keys do i press', 'The game says “Press the arrow keys to move.”'],
  ['why did i die', 'You lose a life when a rock touches you.'],
  ['is there a way to win', 'You win with 5.'],
  ['what are the points for', 'You win with 5.'],
  ['what does the bomb do', 'I find no bomb in this game.'],
  ['what colour am i', 'You are blue.'],
  [
    'what button do i press to shoot',
    'One cannot shoot in this game. You play with the arrow keys.',
  ],
])('the page itself answers “%s”', (question, answer) => {
  expect(answerOn(PAGES.catcher, question)).toBe(answer);
});

test.each([
  ['my dad got to 32 points yesterday!!', 'Well played!'],
  ['i got to 23 and then i died', 'Well played!'],
  ['i clicked 200 times and my finger hurts', 'Ouch!'],
  ['i hate the sound', 'This game makes no sounds.'],
  ['ok never mind', 'All right, everything stays as it is.'],
  ['i died again because of my brother', 'Thank you for telling me!'],
  ['save it now', 'What you build is saved by itself.'],
  ['theres no music', undefined],
  ['i found a bug', undefined],
])('“%s” wishes for nothing', (said, answer) => {
  // Only the beginning is compared, cut to the length of the expected answer, so a reply may go on
  // after "Ouch!". Where undefined is expected, talkOn must give no answer at all, as any text
  // would come through uncut and fail.
  expect(talkOn(PAGES.catcher, said)?.slice(0, answer?.length)).toBe(answer);
});

test.each([
  ['make the rocks two times faster', 'oops too much', 'make the rocks slower'],
  ['make the player red', 'no the rocks not the player', 'make the rocks red'],
  ['turn the fruit into mice', 'ok then cheese', 'turn the mice into cheese'],
  ['turn the fruit into mice', 'i want the fruit back', 'turn the mice into fruit'],
  ['make the rocks pink', 'go back to the gray rocks', 'make the rocks gray'],
  ['write Jonas', 'make it bigger its so small', 'make the text bigger'],
  ['put the moon in the sky', 'and stars', 'put stars in the background'],
  ['give me 10 lives', 'half of that', 'give me 5 lives'],
  ['make the rocks smaller', 'a little more', 'make the rocks a bit smaller'],
  ['make me red and the rocks pink', 'swap them', 'make me pink and make the rocks red'],
  ['every rock gives 5 points', 'thats too easy make it 2', 'every rock gives 2 points'],
])('after “%s”, “%s” asks to %s', (earlier, wish, whole) => {
  // The earlier wish is really carried out first, because the follow-up is understood from the
  // page as it then is: once the fruit are mice, "ok then cheese" must speak of the mice.
  const { page } = changedPage(PAGES.catcher, { wish: earlier, earlier: '' });
  expect(saidWhole(page, { wish, earlier })).toBe(whole);
});
