import type { ResolvedGodot } from '../../src/main/engines';
import { describeWith } from './programs';

/** The Godot of this machine, as the player's own program. */
export const realGodot: ResolvedGodot = {
  ok: true,
  custom: true,
  exe: 'godot',
  consoleExe: null,
};

/** Tests that run a real Godot. */
export function describeGodot(name: string, tests: () => void): void {
  describeWith(['godot', 'Xvfb'], name, tests);
}
