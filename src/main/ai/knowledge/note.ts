import type { Engine } from '../../../common/settings';

export interface Note {
  id: string;
  engine: Engine;
  title: string;
  /** Lifts ready-made kits above general advice that matches as well. */
  boost?: number;
  keys: RegExp;
  /** Also for 2D games; most notes are about 3D ones. */
  flat?: boolean;
  text: string;
}
