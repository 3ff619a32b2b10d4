import type { AppConfig, VersionStatus } from '../../../common/app-config';

export interface Version {
  numbers: [number, number, number];
  /** Such as "beta.2"; empty for a release. */
  tag: string;
}

const VERSION = /^v?(\d+)\.(\d+)\.(\d+)(?:-([\dA-Za-z.-]+))?$/;

export function parseVersion(text: unknown): Version | null {
  const found = typeof text === 'string' ? VERSION.exec(text.trim()) : null;
  if (!found) return null;
  const [, major, minor, patch, tag = ''] = found;
  return { numbers: [Number(major), Number(minor), Number(patch)], tag };
}

/** What is no version is older than every version. */
export function compareVersions(a: unknown, b: unknown): -1 | 0 | 1 {
  const first = parseVersion(a);
  const second = parseVersion(b);
  if (!first || !second) return order(Number(first !== null), Number(second !== null));
  for (const [index, number] of first.numbers.entries()) {
    const difference = order(number, second.numbers[index]!);
    if (difference) return difference;
  }
  // A release follows everything that led to it.
  if (!first.tag || !second.tag) return order(Number(!first.tag), Number(!second.tag));
  return order(first.tag, second.tag);
}

function order<T extends number | string>(a: T, b: T): -1 | 0 | 1 {
  return a < b ? -1 : a > b ? 1 : 0;
}

export function versionStatus(current: string, config: AppConfig): VersionStatus {
  const { latestVersion: latest, minVersion: min, updateUrl } = config;
  const belowMin = compareVersions(current, min) < 0;
  const update = belowMin || compareVersions(latest, current) > 0;
  return { current, latest, min, update, belowMin, updateUrl };
}
