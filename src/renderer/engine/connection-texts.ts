/*
 * Turns a connection state into words: a status line, a chat message for a change, and a list of
 * tools. Nothing is stored here; the caller hands in the state before, the state now and whether
 * Studio was ready earlier. `studioNotReady` is the shared test for a Studio that is connected but
 * unusable, so a change to it alters the status, the call for attention and the chat news
 * together.
 */
import type { ConnInfo } from '../../common/connection';

/** Studio is there, but cannot take a Build now. */
export function studioNotReady(conn: ConnInfo): boolean {
  // Compared with false rather than negated, because `ready` may be null, and that must not count
  // as "not ready".
  return conn.engine === 'roblox' && conn.state === 'connected' && conn.ready === false;
}

/** The words beside the dot. */
export function statusText(conn: ConnInfo): string {
  switch (conn.state) {
    case 'connected':
      if (conn.engine === 'godot') return 'Godot project ready';
      if (!studioNotReady(conn)) return 'Connected to Studio';
      return conn.readyReason === 'playing'
        ? 'Studio is playtesting'
        : 'Studio found — turn on MCP';
    case 'waiting':
      return 'Waiting for Roblox Studio';
    case 'not-found':
      return 'Studio not found';
    case 'reconnecting':
      return 'Studio disconnected, reconnecting…';
    case 'connecting':
      return 'Connecting…';
    case 'error':
      return 'Folder problem';
    default:
      // A state without a case of its own shows the message it carries, or the fixed words when
      // that is empty.
      return (conn as ConnInfo).message || 'Not connected';
  }
}

export function needsAttention(conn: ConnInfo): boolean {
  return !['connected', 'connecting'].includes(conn.state) || studioNotReady(conn);
}

/** What the chat says when the connection has changed; null when there is nothing new to say. */
export function connectionNews(before: ConnInfo, now: ConnInfo, everReady: boolean): string | null {
  // The folder is not compared, so going from one connected Godot game to another says nothing.
  const same = before.engine === now.engine && before.state === now.state;
  if (now.engine === 'godot') {
    if (now.state !== 'connected' || same) return null;
    return `Vellumo Mobile Roblox-Friendly Builder (powered by Godot 4). Your game is saved in ${now.folder}`;
  }
  if (now.state !== 'connected') {
    // Only the step from connected to reconnecting is told. Later steps of the search, such as
    // reconnecting to waiting, stay silent, so one loss gives one message.
    const lost = before.engine === 'roblox' && before.state === 'connected';
    return lost && now.state === 'reconnecting' ? 'Studio disconnected, reconnecting…' : null;
  }
  // A turn in readiness is news even while the state stays "connected": a playtest that begins
  // takes `ready` from true to false.
  if (same && studioNotReady(before) === studioNotReady(now)) return null;
  if (!studioNotReady(now)) {
    return everReady ? 'Reconnected to Studio.' : 'Connected to Roblox Studio! Ready to build.';
  }
  return now.readyReason === 'playing'
    ? 'Roblox Studio is playtesting. Press Stop in Studio to build.'
    : 'Found Roblox Studio, but it isn’t ready yet. Open a place and turn on its MCP connection (bottom-right corner of Studio).';
}

const GODOT_TOOLS =
  'Godot tools: list_files, read_file, write_file, edit_file, delete_file, make_dir, check_project, run_game';

/** The tools that the AI has now, for the Debug section; null while they are unknown. */
export function toolsText({ engine, tools, luauTool }: ConnInfo): string | null {
  if (engine === 'godot') return GODOT_TOOLS;
  if (tools.length === 0) return null;
  return `${tools.join(', ')}  ${luauTool ? `(code tool: ${luauTool})` : '(no code tool found)'}`;
}
