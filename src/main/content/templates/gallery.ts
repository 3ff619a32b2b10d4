import type { Engine } from '../../../common/settings';
import type { TemplateInfo } from '../../../common/templates';
import { stagesOf, type TemplateStage } from './stages';

export interface Template {
  id: string;
  engine: Engine;
  label: string;
  emoji: string;
  description: string;
  /** What is said when the last stage has run. */
  doneText?: string;
  /** Opened as it is, without the AI. */
  localStarter?: true;
  stages: readonly TemplateStage[];
}

type Card = Omit<Template, 'engine' | 'stages'>;

/** The plans that the builder offers, in the order of the shelf. */
export const TEMPLATES: readonly Template[] = withStages('roblox', [
  {
    id: 'blaster-arena',
    label: 'Blaster Arena',
    emoji: '🎯',
    description: '15 vs 15 team blaster arena',
  },
  {
    id: 'obby-course',
    label: 'Obby Course',
    emoji: '🏃',
    description: '20 stages of jumps and traps',
  },
  {
    id: 'racing-track',
    label: 'Racing',
    emoji: '🏎️',
    description: 'Race cars around a track with laps',
    doneText: 'Racing is built! Press Play in Studio, step on the car pad and race 3 laps.',
  },
  {
    id: 'tycoon',
    label: 'Tycoon',
    emoji: '🏭',
    description: 'Build a cash factory and buy upgrades',
    doneText: 'Tycoon is built! Press Play in Studio, claim a plot and start making cash.',
  },
  {
    id: 'simulator',
    label: 'Simulator',
    emoji: '💎',
    description: 'Collect orbs, sell them and buy bigger bags',
    doneText: 'Simulator is built! Press Play in Studio, collect orbs, sell them and buy upgrades.',
  },
  {
    id: 'tower-defense',
    label: 'Tower Defense',
    emoji: '🏰',
    description: 'Stop the slime waves with towers',
    doneText:
      'Tower Defense is built! Press Play in Studio, buy towers on the pads and stop the slime waves.',
  },
  {
    id: 'empty-baseplate',
    label: 'Empty Baseplate',
    emoji: '🟩',
    description: 'A clean place to start',
  },
]);

/** Each has the id of the starter that it begins with. */
export const GODOT_TEMPLATES: readonly Template[] = withStages('godot', [
  {
    id: 'godot-baseplate',
    label: '3D Baseplate',
    emoji: '🟩',
    description: 'Roblox-style 3D world with a player to build on',
    localStarter: true,
  },
  {
    id: 'godot-empty',
    label: 'Empty 2D Project',
    emoji: '📁',
    description: 'A clean Godot 4 Web project',
    localStarter: true,
  },
  {
    id: 'godot-platformer',
    label: '2D Platformer',
    emoji: '🏃',
    description: 'Run and jump obby-style course',
    doneText:
      '2D Platformer is built! Press ▶ Play to try it (or open it in the Godot editor and press F5).',
  },
  {
    id: 'godot-racing',
    label: 'Racing',
    emoji: '🏎️',
    description: 'Kart race around a 3D track with laps',
    doneText:
      'Racing is built! Press ▶ Play, walk to the kart and press E (or tap Drive) to race (or open it in the Godot editor and press F5).',
  },
  {
    id: 'godot-arena',
    label: 'Arena',
    emoji: '🎯',
    description: '3D blaster arena vs. friendly robots',
    doneText:
      'Arena is built! Press ▶ Play, press E (or tap USE) to shoot the robots (or open it in the Godot editor and press F5).',
  },
  {
    id: 'godot-tycoon',
    label: 'Tycoon',
    emoji: '🏭',
    description: 'Build a 3D coin factory: droppers, conveyor, upgrades',
    doneText:
      'Tycoon is built! Press ▶ Play, collect your coins at the green pad and step on the buy buttons to grow your factory (or press F5 in the Godot editor).',
  },
  {
    id: 'godot-obby',
    label: '3D Obby',
    emoji: '🌋',
    description: 'Jump over lava to the top (3D)',
    doneText:
      '3D Obby is built! Press ▶ Play to try it (WASD, Space to jump), or open it in the Godot editor and press F5.',
  },
  {
    id: 'godot-simulator',
    label: 'Simulator',
    emoji: '💎',
    description: 'Collect orbs, sell, buy bigger bags (3D)',
    doneText:
      'Simulator is built! Press ▶ Play, collect orbs and sell them on the green pad (or press F5 in the Godot editor).',
  },
  {
    id: 'godot-td',
    label: '2D Tower Defense',
    emoji: '🏰',
    description: 'Stop the slime waves with towers (2D)',
    doneText:
      'Tower Defense is built! Press ▶ Play, click the pads to build towers and stop the slime waves (or press F5 in the Godot editor).',
  },
]);

export function listTemplates(engine?: string): TemplateInfo[] {
  const templates = engine === 'godot' ? GODOT_TEMPLATES : TEMPLATES;
  return templates.map(({ id, engine, label, emoji, description, localStarter, stages }) => ({
    id,
    engine,
    label,
    emoji,
    description,
    localStarter: localStarter === true,
    stageTitles: stages.map(({ title }) => title),
  }));
}

export function getTemplate(id: string): Template | null {
  return [...TEMPLATES, ...GODOT_TEMPLATES].find((template) => template.id === id) ?? null;
}

function withStages(engine: Engine, cards: Card[]): Template[] {
  return cards.map((card) => ({
    ...card,
    engine,
    stages: card.localStarter ? [] : stagesOf(engine, card.id),
  }));
}
