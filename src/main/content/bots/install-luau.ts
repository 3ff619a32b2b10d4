import { readFileSync } from 'node:fs';
import { appFile } from '../../app-files';
import type { ToolArgs } from '../../engines';
import { UNDO_STEP } from '../undo-step';

const MOST_POINTS = 40;
const LONGEST_TEAM = 40;

function luauFile(name: string): string {
  return readFileSync(appFile('resources', 'bots', `${name}.luau`), 'utf8');
}

/** The script that plays the bots. */
export const BRAIN = luauFile('brain');
const INSTALL = luauFile('install');

/** The settings, by the names of the brain's attributes. */
export function settingsOf(args: ToolArgs) {
  const number = (key: string, usual: number, low: number, high: number) => {
    const value = Number(args[key]);
    return Number.isFinite(value) ? Math.min(Math.max(value, low), high) : usual;
  };
  return {
    Count: Math.round(number('count', 6, 1, 30)),
    Mode: args.mode === 'ffa' ? 'ffa' : 'teams',
    Health: number('health', 100, 1, 100_000),
    WalkSpeed: number('walk_speed', 16, 4, 60),
    Accuracy: number('accuracy', 0.45, 0.05, 0.95),
    Damage: number('damage', 12, 1, 1000),
    FireRate: number('fire_rate', 3, 0.5, 15),
    Range: number('range', 200, 20, 2000),
    RespawnTime: number('respawn_time', 4, 0, 60),
  };
}

/** One script for Studio, which answers a line that begins with BVL_BOTS_OK. */
export function installLuau(args: ToolArgs): string {
  const settings = settingsOf(args);
  const points = spawnPoints(args.spawn_points);
  const { Count, Mode, Accuracy } = settings;
  const spawns = points.length > 0 ? ` spawns=${points.length}` : '';
  const list = Object.entries(settings).map(
    ([name, value]) => `{"${name}", ${typeof value === 'string' ? `"${value}"` : value}}`,
  );
  return [
    `local MARKER = "BVL_BOTS_OK count=${Count} mode=${Mode} accuracy=${Accuracy}${spawns}"`,
    `local SETTINGS = {${list.join(', ')}}`,
    `local SPAWNS = {${points.join(', ')}}`,
    `local BRAIN = ${longText(BRAIN)}`,
    UNDO_STEP,
    INSTALL,
  ].join('\n');
}

/** Each as Luau: its place, and the team that it is for. */
function spawnPoints(given: unknown): string[] {
  if (!Array.isArray(given)) return [];
  return given.slice(0, MOST_POINTS).flatMap((point) => {
    const { x, y, z, team } = Object(point);
    const place = [x, y, z].map(Number);
    if (!place.every(Number.isFinite)) return [];
    const name = String(team ?? '')
      .replace(/[^A-Za-z0-9 _-]/g, '')
      .slice(0, LONGEST_TEAM);
    return `{${place.join(', ')}, "${name}"}`;
  });
}

function longText(text: string): string {
  let level = '==';
  while (text.includes(`]${level}]`)) level += '=';
  return `[${level}[\n${text}]${level}]`;
}
