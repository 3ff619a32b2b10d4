/** Outlives the start, and the age question that may stand before the group. */
const KEY = 'bvl.glink';
const CODE = /^[a-z0-9]{6,16}$/;

/** The code in what somebody pasted: a whole address, or the bare code. */
export function codeIn(pasted: string): string | null {
  const [, code] = /glink=([a-z0-9]{6,16})/.exec(pasted) ?? [];
  const bare = pasted.trim();
  return code ?? (CODE.test(bare) ? bare : null);
}

/** The group link that the page was opened with, or an earlier one that has not been looked at yet. */
export function pendingLink(search: string): string | null {
  const [, sent] = /[?&]glink=([a-z0-9]{6,16})(?:&|$)/.exec(search) ?? [];
  try {
    if (sent) localStorage.setItem(KEY, sent);
    const kept = sent ?? localStorage.getItem(KEY) ?? '';
    return CODE.test(kept) ? kept : null;
  } catch {
    return sent ?? null;
  }
}

export function forgetLink(): void {
  try {
    localStorage.removeItem(KEY);
  } catch {
    // Nothing was kept, then.
  }
}
