import type { AppConfig } from '../../../common/app-config';
import { cut } from '../../../common/cut';
import { isRecord } from '../../../common/record';
import { DEFAULT_SITE_URL } from '../../../common/sites';
import { parseVersion } from './versions';

const MODEL = /^[\w.:-]{1,64}$/;
const MESSAGES = 3;
const MESSAGE_LENGTH = 300;

export function defaultConfig(): AppConfig {
  return {
    latestVersion: '0.0.0',
    minVersion: '0.0.0',
    updateUrl: `${DEFAULT_SITE_URL}/Vellumo`,
    rateLimit: { perMinute: 20 },
    recommendedAI: 'deepseek-chat',
    messages: [],
  };
}

/** Takes what is well formed from whatever the server or a file says; the rest keeps its default. */
export function sanitize(value: unknown): AppConfig {
  const config = defaultConfig();
  if (!isRecord(value)) return config;
  const { latestVersion, minVersion, updateUrl, rateLimit, recommendedAI, messages } = value;
  if (parseVersion(latestVersion)) config.latestVersion = String(latestVersion).trim();
  if (parseVersion(minVersion)) config.minVersion = String(minVersion).trim();
  if (isSecure(updateUrl)) config.updateUrl = updateUrl;

  const perMinute = Math.floor(Number(isRecord(rateLimit) ? rateLimit.perMinute : rateLimit));
  if (perMinute > 0 && Number.isFinite(perMinute)) config.rateLimit = { perMinute };

  if (typeof recommendedAI === 'string' && MODEL.test(recommendedAI)) {
    config.recommendedAI = recommendedAI;
  }
  config.messages = (Array.isArray(messages) ? messages : [messages])
    .filter((text) => typeof text === 'string')
    .map((text) => cut(text.trim(), MESSAGE_LENGTH))
    .filter(Boolean)
    .slice(0, MESSAGES);
  return config;
}

export function isSecure(url: unknown): url is string {
  return typeof url === 'string' && URL.canParse(url) && new URL(url).protocol === 'https:';
}
