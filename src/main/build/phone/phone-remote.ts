import { hostname } from 'node:os';
import type { Handlers, Send } from '../../../common/bridge';
import { type BuildResult, wayOn } from '../../../common/build';
import { estimateBasis } from '../../../common/build-list';
import { cut } from '../../../common/cut';
import type { Account, Settings } from '../../app';
import type { BuildFinishedCall } from '../after-build';
import type { BuildStep } from '../build-road';
import type { BuildState } from '../build-state';
import type { OpenGame } from '../game-context';
import type { BuildTap } from './build-tap';
import { listProjects } from './list-projects';
import { forPhone } from './phone-words';
import { type AgentEvent, RemoteAgent, type RemoteAgentServices } from './remote-agent';
import type { ComputerState } from './remote-job';

interface PhoneServices {
  settings: Settings;
  account: Pick<Account, 'call'>;
  game: OpenGame;
  state: BuildState;
  buildStep: BuildStep;
  finished: BuildFinishedCall;
  tap: BuildTap;
  /** Roblox Studio is connected. */
  studioConnected(): boolean;
  send: Send;
  log(line: string): void;
  userData: string;
  version: string;
}

const PROJECTS_MAX = 12;
const PLACE_READ_MS = 10_000;
const BUSY_TEXT = 'Your computer was busy. Please send it again.';
const STOPPED_TEXT = 'Build stopped before it started. Nothing was charged.';

/** Builds that are sent from the phone, as the rest of the application sees them. */
export class PhoneRemote {
  private readonly agent: RemoteAgent;
  /** The running Build is the phone's. */
  private builds = false;
  private placeReadAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly services: PhoneServices) {
    const { settings, account, game, state, log } = services;
    this.agent = new RemoteAgent({
      api: account.call,
      getToken: () => settings.getAccountToken(),
      getPc: () => settings.getRemotePc(),
      setPc: (link) => settings.setRemotePc(link),
      pcName: () => hostname() || 'My computer',
      isEnabled: () => settings.publicSettings().phoneRemote,
      getState: () => this.computerState(),
      webGameOpen: () => game.webGame() !== null,
      runJob: this.runJob,
      stopJob: () => {
        if (this.builds) state.stop();
      },
      onEvent: (event) => this.tellPage(event),
      log,
    });
  }

  /** Follows the setting: at the start, and after every change. */
  sync(): void {
    if (this.services.settings.publicSettings().phoneRemote) this.agent.start();
    else void this.agent.stop();
  }

  /** Takes this computer off the phone's list. It settles when the server knows, or cannot be reached. */
  unlink(): Promise<void> {
    return this.agent.stop(true);
  }

  handlers() {
    return {
      'remote-status': () => ({
        ...this.agent.status(),
        enabled: this.services.settings.publicSettings().phoneRemote,
      }),
    } satisfies Partial<Handlers>;
  }

  private tellPage({ type }: AgentEvent): void {
    const { settings, send } = this.services;
    if (type === 'unlinked') settings.note({ phoneRemote: false });
    if (type === 'unlinked' || type === 'stop') send('remote-job', { type });
  }

  private async computerState(): Promise<ComputerState> {
    const { settings, game, state, studioConnected, userData, version } = this.services;
    const engine = game.curEngine();
    const studio = engine === 'roblox' && studioConnected();
    if (studio && !state.building && performance.now() - this.placeReadAt > PLACE_READ_MS) {
      this.placeReadAt = performance.now();
      await game.scanPlace().catch(() => null);
    }
    const { ownerFree, useOwnKey } = settings.publicSettings();
    const place = studio ? game.lastPlace : null;
    return {
      engine,
      studio,
      busy: state.building,
      place: place && { key: place.key, name: place.name },
      projects: listProjects(userData, PROJECTS_MAX),
      estimate: estimateBasis(settings.buildCosts()),
      version,
      owner_free: ownerFree && !useOwnKey,
    };
  }

  private readonly runJob: RemoteAgentServices['runJob'] = async (
    { prompt, project_name, notes },
    { onProgress, isCancelled },
  ) => {
    const { game, state, buildStep, finished, tap, send } = this.services;
    const text = prompt.trim();
    const release = game.webGame() ? null : state.hold(text || 'Continue Build');
    if (!release) return { result: { ok: false, text: BUSY_TEXT } };
    this.builds = true;
    const hangUp = tap.listen(onProgress);
    send('remote-job', {
      type: 'start',
      prompt: cut(prompt, 300),
      project: project_name ?? '',
    });
    /** The page counts the Build as running until it hears this. */
    const end = ({ ok, done = false, text: said, undo, canContinue }: BuildResult) =>
      send('remote-job', {
        type: 'finish',
        ok,
        done,
        undo,
        canContinue,
        text: cut(said, 1500),
      });
    const sent = () => send('remote-job', { type: 'sent' });
    try {
      if (notes) {
        const said = `From the phone chat before this Build: ${cut(notes, 380)}`;
        game.conversation().addNote(said);
      }
      if (isCancelled()) {
        const result = { ok: false, stopped: true, text: STOPPED_TEXT };
        end(result);
        return { result, sent };
      }
      const built = await buildStep(text, {});
      const { ok, done = false, stopped = false, charged = 0, code = null } = built;
      const check = built.check ? { ...built.check, text: forPhone(built.check.text) } : null;
      if (ok && done) {
        const label = cut(text, 80);
        await finished({ kind: 'build', label, fast: false, remote: true }, release);
      }
      release();
      // Whoever reads "Try again" on the phone would send the whole wish once more.
      const said = forPhone([built.text, wayOn(built)].filter(Boolean).join(' '));
      end({ ...built, text: said });
      const result = { ok, done, stopped, text: said, charged, check, code };
      return { result, before: built.shots?.before, after: built.shots?.after, sent };
    } catch (error) {
      end({ ok: false, text: 'Something went wrong. Please try again.' });
      throw error;
    } finally {
      hangUp();
      this.builds = false;
      release();
    }
  };
}
