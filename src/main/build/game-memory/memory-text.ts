import { cut } from '../../../common/cut';
import { MEMORY_HEADER } from '../../../common/games/game-memory';
import { type GameMemory, isEmpty } from './memory';
import { histLine } from './turns';

const INJECT_MAX = 2200;
const TURNS_SHOWN = 6;

/** The block that the AI reads in front of a request; it holds no empty line, for that ends it. */
export function memoryText(memory: GameMemory): string {
  if (isEmpty(memory)) return '';
  const part = (label: string, value: string | string[], separator = ', ') =>
    value.length > 0 ? [`${label}: ${[value].flat().join(separator)}`] : [];
  const text = [
    `${MEMORY_HEADER}${memory.name && ` for "${memory.name}"`}. Use it instead of re-reading the whole game; look only at what you need to change.]`,
    ...part('Game', memory.summary),
    ...part('Style choices', memory.style, '; '),
    ...part('Decided', memory.decisions, '; '),
    ...part(memory.engine === 'godot' ? 'Scenes' : 'Key objects', memory.objects),
    ...part('Scripts', memory.scripts),
    ...part('Recipes installed', memory.recipes),
    ...part('Earlier talks', memory.earlier),
    ...(memory.history.length > 0 ? ['Recent:'] : []),
    ...memory.history.slice(-TURNS_SHOWN).map((turn) => `- ${histLine(turn)}`),
  ].join('\n');
  return text.length > INJECT_MAX ? `${cut(text, INJECT_MAX - 1)}…` : text;
}
