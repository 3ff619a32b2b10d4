import type { Send } from '../../../common/bridge';
import type { ShotPair } from '../../../common/build';
import type { Engine } from '../../../common/settings';
import { type BuildShots, hasRobloxShot, type ShotPlace } from './build-shots';

/** The two pictures around one Build. */
export class BuildPictures {
  private first: string | null = null;

  constructor(
    private readonly shots: BuildShots,
    private readonly engine: Engine,
    private readonly send: Send,
  ) {}

  async before(place: ShotPlace): Promise<void> {
    const { shots, engine, send } = this;
    const { conn = null } = place;
    if (engine === 'roblox' && !(conn && hasRobloxShot(conn))) {
      const note = shots.robloxNote(conn);
      if (note) send('status', note);
      return;
    }
    send('status', 'Taking a “before” picture…');
    this.first = await shots.before(engine, place);
  }

  async after(place: ShotPlace): Promise<ShotPair | null> {
    const { shots, engine, send, first: before } = this;
    if (engine === 'roblox' && !before) return null;
    send('status', 'Taking an “after” picture…');
    const after = await shots.after(engine, place);
    if (!before && !after) return null;
    const pictures = { engine, before, after };
    send('build-shots', pictures);
    return pictures;
  }
}
