import { readFileSync } from 'node:fs';
import type { Engine } from '../../../common/settings';
import { appFile } from '../../app-files';

export interface TemplateStage {
  title: string;
  /** All that the AI is asked in this stage. Its first line is shown as the player's own. */
  prompt: string;
}

/**
 * Closes every stage of the engine, so that each stands on its own when the conversation before it has
 * been shortened.
 */
export const RULES = rulesOf('roblox');
export const GODOT_RULES = rulesOf('godot');

const HEADING = /^# (.+)\n/m;

/** The stages of a template, each a heading and its requirements in the template's own file. */
export function stagesOf(engine: Engine, id: string): TemplateStage[] {
  const rules = engine === 'godot' ? GODOT_RULES : RULES;
  const [, ...parts] = textOf(engine, id).split(HEADING);
  const stages: TemplateStage[] = [];
  for (let i = 0; i < parts.length; i += 2) {
    stages.push({ title: parts[i]!, prompt: `${parts[i + 1]!.trim()}\n${rules}` });
  }
  return stages;
}

function rulesOf(engine: Engine): string {
  return `\n${textOf(engine, 'rules').trim()}`;
}

function textOf(engine: Engine, name: string): string {
  // Git may have checked it out with the line ends of Windows.
  const text = readFileSync(appFile('resources', 'templates', engine, `${name}.md`), 'utf8');
  return text.replaceAll('\r\n', '\n');
}
