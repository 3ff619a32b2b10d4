import type { ConfigInfo } from '../app-config';

/** A line under the header. It never keeps the player from anything. */
export interface Banner {
  kind: 'update' | 'required' | 'message';
  text: string;
  button?: string;
  /** Restart now and install what was downloaded; without it the button opens the update page. */
  action?: 'install';
}

type Info = Partial<Pick<ConfigInfo, 'autoUpdate' | 'status'>> & {
  config?: { messages?: string[] };
};

export function configBanners(info?: Info | null): Banner[] {
  if (!info?.status) return [];
  const messages = (info.config?.messages ?? []).map((text): Banner => ({ kind: 'message', text }));
  const update = updateBanner(info.status, info.autoUpdate);
  return update ? [update, ...messages] : messages;
}

function updateBanner(
  status: ConfigInfo['status'],
  updater: ConfigInfo['autoUpdate'] | undefined,
): Banner | null {
  const { current, latest } = status;
  if (updater?.state === 'ready' && updater.version) {
    return {
      kind: 'update',
      text: `Vellumo ${updater.version} is ready. It installs by itself when you close Vellumo.`,
      button: 'Restart now',
      action: 'install',
    };
  }
  if (updater?.state === 'downloading' && updater.version && !status.belowMin) {
    const percent = updater.percent ? ` (${updater.percent}%)` : '';
    return {
      kind: 'update',
      text: `Getting Vellumo ${updater.version} in the background${percent}…`,
    };
  }
  if (status.belowMin) {
    return {
      kind: 'required',
      text: `This version (${current}) is out of date. Please update to ${latest} soon — some things may stop working. You can keep building for now.`,
      button: 'Get the update',
    };
  }
  if (!status.update) return null;
  return {
    kind: 'update',
    text: `New version available: ${latest} (you have ${current}).`,
    button: 'Get it',
  };
}
