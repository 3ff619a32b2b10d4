/**
 * Sets `pk`, the key by which a game knows its player again. It is made when the player first comes, to
 * play or to pay, and stays in their browser under this game's own name.
 */
export const PLAYER_KEY_SCRIPT = `
  let pk = '';
  try { pk = localStorage.getItem('bvl_player_key') || ''; } catch {}
  if (!/^[0-9a-f]{64}$/.test(pk)) {
    const bytes = crypto.getRandomValues(new Uint8Array(32));
    pk = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
    try { localStorage.setItem('bvl_player_key', pk); } catch {}
  }`;
