/*
 * Checks that a wish in plain words changes the right number or colour in a game's source, and by
 * the right amount. Each wish goes through `tune`, whose edits hold offsets into the source it was
 * given, so `applyEdits` must get that same text. The games are only read as text and never run.
 */
import { expect, test } from 'vitest';
import { applyEdits } from './edits';
import { tune } from './tune';

/**
 * Line breaks and neighbours matter here, since a value is matched to a word by its statement, its
 * block and the lines beside it. The unclosed bracket in 'Oh no :(' makes sure that brackets in
 * strings do not hide the end of a `setTimeout` call.
 */
const GAMES = {
  snake: `const SPEED = 120;
let snake = [{ x: 5, y: 5 }], dx = 1, dy = 0;
let apple = { x: 9, y: 9 };
function draw() {
  ctx.fillStyle = 'green';
  for (const part of snake) ctx.fillRect(part.x * 20, part.y * 20, 18, 18);
  ctx.fillStyle = 'red';
  ctx.fillRect(apple.x * 20, apple.y * 20, 18, 18);
}
setInterval(step, SPEED);`,
  catcher: `let dx = 10;
function main() { setTimeout(main, 100); }
setInterval(newApple, 1000);`,
  inline: `let delay = 100;
function main() {
  setTimeout(function onTick() {
    clearCanvas();
    if (over) alert('Oh no :(');
    main();
  }, delay);
}
setInterval(() => { apples.push(newApple()); }, 2000);`,
  rain: `<title>Flower Rain</title><style>#score{left:10px;font-size:24px}</style>
const size = 60;
let score = 0;

const cloud = { x: 4 };
ctx.font='30px serif'; ctx.fillText('🌸', fx, fy);
ctx.font='20px serif'; ctx.fillText('Flowers: ' + score, 9, 9);`,
  pong: `let ball = { x: 50, y: 50, dx: 3, dy: 3 };
let paddle = { x: 150, y: 380, w: 80, h: 10 };
let enemies = [];
for (let i = 0; i < 4; i++) enemies.push({ x: i * 80, size: 16 });
function loop() {
  if (ball.x > 390 || ball.x < 10) ball.dx *= -1;
  if (ball.y < 2) { ball = { x: 50, y: 50 }; paddle.lineWidth = 4; }
  if (keys.right) paddle.x += 7;
  ctx.fillStyle = 'white'; ctx.fillRect(paddle.x, paddle.y, 80, 10);
  enemies.forEach((each) => {
    ctx.fillStyle = 'red'; ctx.fillRect(each.x, 9, 16, 16);
  });
}`,
  breakout: `const brickRowCount = 3;
let dx = 2;
function drawBall() {
  ctx.fillStyle = '#0095DD';
}
function drawPaddle() {
  ctx.fillStyle = '#0095DD';
}
function loop() {
  if (++count < 4) return;
}`,
};

// Pauses are divided by the factor and other numbers multiplied: slower turns the pause 120 into
// 120 / 0.65, so 185, but the ball's 3 into 3 * 0.65, so 2. A complaint counts as its opposite, so
// "too slow" gives 120 / 1.5 = 80. Some strings pin what must stay, such as `dx = 2`.
test.each<[game: keyof typeof GAMES, wish: string, lines: string[]]>([
  ['snake', 'make the snake slower', ['const SPEED = 185;']],
  ['snake', 'it is too slow', ['const SPEED = 80;']],
  ['snake', 'make the snake blue', ["ctx.fillStyle = '#3a86f0';\n  for (const part"]],
  [
    'snake',
    'the apple should be blue',
    ["'green'", "ctx.fillStyle = '#3a86f0';\n  ctx.fillRect(apple"],
  ],
  ['catcher', 'faster', ['setTimeout(main, 67)', 'let dx = 10', 'newApple, 1000']],
  ['inline', 'make it slower', ['let delay = 154;']],
  ['rain', 'Make the flowers bigger', ["font='45px serif'; ctx.fillText('🌸'"]],
  ['rain', 'make the score bigger', ['font-size:36px']],
  ['pong', 'make the enemies green', ["ctx.fillStyle = '#48b850'; ctx.fillRect(each"]],
  ['pong', 'make the paddle green', ["ctx.fillStyle = '#48b850'; ctx.fillRect(paddle"]],
  ['pong', 'make the paddle faster', ['paddle.x += 11;']],
  ['pong', 'make the ball slower', ['dx: 2, dy: 2 }']],
  ['pong', '10 enemies', ['i < 10;']],
  ['pong', 'make the enemies bigger', ['size: 24']],
  ['pong', 'make the ball faster', ['dx: 5, dy: 5']],
  ['breakout', 'more bricks', ['brickRowCount = 5']],
  ['breakout', 'a gold paddle', ["drawPaddle() {\n  ctx.fillStyle = '#ffc62e'"]],
  ['breakout', 'too hard!', ['++count < 5']],
  ['breakout', 'it is too fast', ['++count < 6', 'dx = 2']],
])('finds in a %s game what "%s" means', (game, wish, lines) => {
  const source = GAMES[game];
  const changed = applyEdits(source, tune(source, wish).edits);
  for (const line of lines) expect(changed).toContain(line);
  // Replacements hold no line breaks, so lines can be compared by index. A wish that changes
  // nothing fails here too.
  expect(changed.split('\n').filter((line, i) => line !== source.split('\n')[i])).toHaveLength(1);
});

test('without a name all that moves is meant', () => {
  // `jumpSpeed` stays at 12 because a slower jump would also be a lower one. "me" names no thing
  // in the code, so the first speed is taken.
  const game = 'const basket = { speed: 8, x: 50, jumpSpeed: 12 }; let appleSpeed = 4;';
  const changed = (wish: string) => applyEdits(game, tune(game, wish).edits);
  expect(changed('it is too fast')).toMatch(/speed: 5, .*jumpSpeed: 12 .*appleSpeed = 3;/);
  expect(changed('make the apples slower')).toMatch(/speed: 8, .*appleSpeed = 3;/);
  expect(changed('make me slower')).toMatch(/speed: 5, .*jumpSpeed: 12 .*appleSpeed = 4;/);
});

test('says of nobody who is not there that they changed', () => {
  for (const wish of ['make the bird bigger', 'make the ghosts slower']) {
    expect(tune(GAMES.breakout, wish)).toMatchObject({ edits: [], said: [] });
  }
  expect(tune(GAMES.rain, 'make the cloud bigger').edits).toEqual([]);
  // The paddle's width stands on the line after the ball, which scores only 1, while a named thing
  // needs `BELONGS`, 2.
  for (const wish of ['2 balls', 'make the ball bigger', '3 paddles', 'make the ball red']) {
    expect(tune(GAMES.pong, wish)).toMatchObject({ edits: [], said: [] });
  }
  // "guy" may mean any hero, so the step counter changes: 4 / 1.5 rounds to 3.
  expect(tune(GAMES.breakout, 'make the guy faster').edits).toHaveLength(1);
});
