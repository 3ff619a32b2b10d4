/** Why the Build button is greyed out; empty when there is nothing to say. */
export function buildHint(
  mode: string,
  conn: { engine: string; state: string; message?: string; running?: boolean },
): string {
  if (conn.running || conn.state === 'connected') return '';
  if (conn.engine === 'godot') {
    return conn.message || 'The project folder is not ready. Pick one in Settings.';
  }
  switch (conn.state) {
    case 'reconnecting':
      return 'Studio disconnected, reconnecting…';
    case 'waiting':
    case 'not-found':
      return conn.message || "Open Roblox Studio and your place — I'll connect automatically.";
    case 'connecting':
      return 'Connecting to Roblox Studio…';
    default:
      return mode === 'build' ? 'Connect to Studio first' : '';
  }
}

/** Whether "How to connect Roblox Studio" is open. */
export function setupCardVisible(now: {
  engine: string;
  state: string;
  /** Studio was connected since the page loaded. */
  everConnected: boolean;
  /** Studio was connected once on this computer. */
  setupSeen: boolean;
  /** The player asked for it. */
  help: boolean;
  /** The player closed it. */
  hidden: boolean;
}): boolean {
  if (now.engine !== 'roblox') return false;
  if (now.help) return true;
  if (now.state === 'connected' || now.hidden) return false;
  if (['waiting', 'not-found', 'error'].includes(now.state)) return true;
  return !now.everConnected && !now.setupSeen;
}
