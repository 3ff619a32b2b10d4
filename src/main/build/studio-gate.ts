import { NEW_PLACE_FIRST } from '../../common/games/new-game';
import type { NewPlaceGate, Studio, StudioReadiness } from '../engines';
import type { OpenGame } from './game-context';

const NOT_READY_TEXT: Record<string, string> = {
  'new-project': NEW_PLACE_FIRST,
  playing: 'Roblox Studio is playtesting right now. Press Stop in Studio, then press Build again.',
};
const OPEN_STUDIO =
  'Roblox Studio isn’t ready yet. Open Studio with a place, and turn on its MCP connection (the small “MCP” label in the bottom-right corner of Studio). Then press Build again.';

export function notReadyText(reason = ''): string {
  return NOT_READY_TEXT[reason] ?? OPEN_STUDIO;
}

interface StudioGateServices {
  game: Pick<OpenGame, 'activeConn'>;
  newPlace: Pick<NewPlaceGate, 'refusal'>;
  studio: Pick<Studio, 'pushConn'>;
  status(text: string): void;
  log(line: string): void;
}

type GateAnswer = { ok: true } | { ok: false; reason: string };

/** Lets a Build into Roblox Studio only when it can work there, before anything is changed or charged. */
export class StudioGate {
  constructor(private readonly services: StudioGateServices) {}

  async check(): Promise<GateAnswer> {
    const { game, newPlace, status, log } = this.services;
    if (newPlace.refusal('roblox')) return { ok: false, reason: 'new-project' };
    if (!game.activeConn()?.connected) return { ok: false, reason: 'not-connected' };
    status('Checking Roblox Studio…');
    const { ok, reason, text } = await this.readiness();
    if (ok) return { ok };
    const detail = text && ` (${text.slice(0, 160)})`;
    log(`Build not started, Studio not ready: ${reason}${detail}`);
    return { ok, reason };
  }

  /** Asks Studio itself, and tells the page. */
  async readiness(): Promise<Pick<StudioReadiness, 'ok' | 'reason' | 'text'>> {
    const conn = this.services.game.activeConn();
    const answer = await conn?.checkReady?.();
    this.services.studio.pushConn();
    if (answer) return answer;
    const ok = conn?.connected === true;
    return { ok, reason: ok ? 'ok' : 'not-connected', text: '' };
  }
}
