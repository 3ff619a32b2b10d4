import { onPromptChange, promptBox, setText } from '../builder';
import { add } from '../chat';
import { byId, h } from '../elements';
import { refocusPrompt } from '../prompt-focus';
import { change, engine, state, watch } from '../state';
import type { Idea } from './idea-cards';
import { challengeFor, challengePrompt, pickIdeas, surprise } from './pick';

const CARDS = 4;

/** What to build, for whoever has not typed anything yet: today's challenge and a few ideas. */
export function startIdeaBar(): void {
  let seed = 1 + Math.floor(Math.random() * 100_000);
  let lastSurprise = '';
  let drawnFor = '';
  let challengeClosed = false;

  const challenge = h('span');
  const tryIt = press('Try it', () =>
    fillBox(challengePrompt(challengeFor(new Date())), '🏆 Today’s challenge!'),
  );
  const close = press('✕', () => {
    challengeClosed = true;
    draw();
    refocusPrompt();
  });
  close.className = 'icon small';
  close.ariaLabel = "Hide today's challenge";
  const today = h('div', { id: 'challenge', class: 'quiet' }, challenge, tryIt, close);

  const cards = h('div', { class: 'cards' });
  const any = press('🎲 Surprise me', () => {
    const idea = surprise(engine(), Math.random(), lastSurprise);
    lastSurprise = idea.id;
    fillBox(idea.text, `🎲 Surprise: ${idea.emoji} ${idea.title}!`);
  });
  any.title = 'Pick a random game idea';
  const others = press('↻', () => {
    seed += 1;
    drawCards();
  });
  others.className = 'icon small';
  others.title = 'Show other ideas';
  others.ariaLabel = others.title;
  const ideas = h('div', { id: 'ideas' }, h('span', { text: '💡 Ideas:' }), cards, any, others);
  const bar = byId('ideaBar');
  bar.append(today, ideas);

  const drawCards = () => {
    drawnFor = engine();
    cards.replaceChildren(...pickIdeas(drawnFor, CARDS, seed).map(card));
  };
  const draw = () => {
    bar.hidden = state.running || promptBox.value.trim() !== '';
    if (bar.hidden) return;
    today.hidden = challengeClosed;
    challenge.textContent = `🏆 Today’s challenge: ${challengeFor(new Date()).text}`;
    if (drawnFor !== engine()) drawCards();
  };
  onPromptChange(draw);
  watch(draw);
}

function card({ emoji, title, text }: Idea): HTMLButtonElement {
  const button = press(`${emoji} ${title}`, () => fillBox(text, `${emoji} ${title}!`));
  button.title = text;
  return button;
}

/** Puts a prompt into the box, to be changed and built. Nothing is sent. */
function fillBox(text: string, how: string): void {
  change({ mode: 'build' });
  add(`${how} It’s in the box. Change anything you like, then press Build.`, 'st');
  setText(text);
  promptBox.focus();
  promptBox.setSelectionRange(text.length, text.length);
}

function press(text: string, run: () => void): HTMLButtonElement {
  const button = h('button', { type: 'button', class: 'small', text });
  button.onclick = run;
  return button;
}
