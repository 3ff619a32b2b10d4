import { readFile } from 'node:fs/promises';
import type { Handlers } from '../../common/bridge';
import { messageOf } from '../../common/message-of';
import type { SettingsPatch } from '../../common/settings';
import { builtFile } from '../app-files';
import type { Account } from './account';
import type { Settings, StorePatch } from './settings';

interface AppServices {
  settings: Settings;
  account: Account;
  siteUrl: string;
  openLink(url: string): Promise<void>;
  /** The Godot tools are offered anew, with or without the screenshot one. */
  refreshGodotTools(): void;
  /** An account is there that was not before. */
  signedIn(): void;
  /** Takes Builds from the player's phone. */
  phone: {
    /** Follows the setting. */
    sync(): void;
    /** Settles when the server knows that this computer takes none any more. */
    unlink(): Promise<void>;
  };
}

export function appHandlers(services: AppServices) {
  const { settings, account, phone } = services;
  const thenFollow = async <Reply extends { ok: boolean }>(signIn: Promise<Reply>) => {
    const reply = await signIn;
    if (reply.ok) services.signedIn();
    return reply;
  };
  return {
    'get-settings': async () => {
      await account.ensureOwner().catch(() => null);
      return settings.publicSettings();
    },
    'save-settings': (patch) => {
      try {
        if (patch?.phoneRemote === false) void phone.unlink();
        const saved = settings.update(permittedPatch(patch ?? {}, settings));
        if (patch?.godotScreenshots !== undefined) services.refreshGodotTools();
        phone.sync();
        return { ok: true, settings: saved };
      } catch (error) {
        return { ok: false, message: messageOf(error) };
      }
    },
    'sign-in': (form) => thenFollow(account.signIn(form?.username, form?.password)),
    'create-account': (form) => thenFollow(account.createAccount(form ?? {})),
    'sign-out': () => account.signOut(phone.unlink()),
    'open-privacy': async () => {
      await services.openLink(`${services.siteUrl}/privacy.html`);
      return true as const;
    },
    notices: async () => JSON.parse(await readFile(builtFile('main', 'notices.json'), 'utf8')),
  } satisfies Partial<Handlers>;
}

/** The few settings that the page may change; each other one belongs to the feature that writes it. */
function permittedPatch(patch: SettingsPatch, settings: Settings): StorePatch {
  const own = settings.canUseOwnKey();
  const { clearKey, maxSteps, setupSeen, godotScreenshots, autoCheck, buildShots } = patch;
  return {
    clearKey,
    maxSteps,
    setupSeen,
    godotScreenshots,
    autoCheck,
    buildShots,
    ...(own ? { apiKey: patch.apiKey, model: patch.model } : {}),
    ...(own || patch.useOwnKey === false ? { useOwnKey: patch.useOwnKey } : {}),
    ...(patch.phoneRemote === undefined
      ? {}
      : { phoneRemote: patch.phoneRemote === true && settings.getAccountToken() !== null }),
  };
}
