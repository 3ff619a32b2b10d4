import type { ServerRecord, ServerReply } from '../../../common/server-reply';

interface ServiceStatus {
  ok: boolean;
  allowed: boolean;
  signedIn: boolean;
  note: string | null;
  ownerFree?: boolean;
  leftThisHour?: number;
}

/** What the player reads when the service cannot be had, unless the server says it better. */
interface Notes {
  signIn: string;
  signInAgain: string;
  noAnswer: string;
  turnedOff: string;
}

/** Whether the player may use a paid service; `figures` reads what the server tells of this one. */
export function serviceStatus<Figures extends object>(
  reply: ServerReply | null,
  signedIn: boolean,
  notes: Notes,
  figures: (told: ServerRecord, ownerFree: boolean) => Figures,
): ServiceStatus & Partial<Figures> {
  const no = (signedIn: boolean, note: string) =>
    ({ ok: false, allowed: false, signedIn, note }) as ServiceStatus & Partial<Figures>;
  if (!signedIn || !reply) return no(false, notes.signIn);
  const { ok, status, j } = reply;
  if (status === 401) return no(false, notes.signInAgain);
  if (!ok) return no(true, j.error || notes.noAnswer);
  const allowed = Boolean(j.enabled && j.allowed);
  const ownerFree = Boolean(j.owner_free);
  return {
    ok: true,
    allowed,
    signedIn: true,
    note: allowed ? null : String(j.note || notes.turnedOff),
    ownerFree,
    leftThisHour: numberOr(j.left_this_hour, 0),
    ...figures(j, ownerFree),
  };
}

export function numberOr(value: unknown, otherwise: number): number {
  return typeof value === 'number' && Number.isFinite(value) ? value : otherwise;
}
