import { posix } from 'node:path';

const OUTSIDE = 'opens files outside the game folder';

/**
 * What a script, scene or resource is refused for, tested line by line in this order. A guard against
 * the usual ways in, not a sandbox: a path or a class name put together at run time passes.
 *
 * No pattern may run away on a long line: repeated parts never overlap what follows them.
 */
const DANGER: readonly { pattern: RegExp; reason: string }[] = [
  {
    pattern:
      /\bOS\s*\.\s*(?:execute|execute_with_pipe|create_process|create_instance|shell_open|shell_show_in_file_manager|kill|move_to_trash|set_environment|unset_environment|set_restart_on_exit)\b/,
    reason: 'runs other programs or changes the computer',
  },
  {
    pattern:
      /\b(?:HTTPRequest|HTTPClient|StreamPeerTCP|StreamPeerTLS|TCPServer|UDPServer|PacketPeerUDP|WebSocketPeer|WebRTCPeerConnection|ENetConnection|JavaScriptBridge)\b/,
    reason: 'uses the network',
  },
  {
    // Either a file class opens a literal path outside the game (in a scene's embedded script the
    // quote is written \"), or a path climbs out: Godot follows `res://../` and `user://../`.
    pattern:
      /\b(?:DirAccess|FileAccess)\s*\.\s*\w+\s*\(\s*[r&]?\\?["'](?!res:\/\/|user:\/\/)|(?:res|user):\/\/(?:[^"':]*[\\/])?\.\.(?=[\\/"'])/,
    reason: OUTSIDE,
  },
  { pattern: /\w_absolute\s*\(/, reason: 'changes files outside the game folder' },
  { pattern: /\b(?:GDExtension|load_library)\b/, reason: 'loads native code' },
];

/**
 * A quoted text that names a file; in binary resources zeros stand for the quotes. Paths to nodes have
 * no ending, and those to the bones of a model have a colon.
 */
const FILE = /["'\0](?=([^"':\0]*\.[a-z]\w*)\\?["'\0])/gi;

/** What is wrong with a line of the file at this path of the project. */
export function dangersIn(line: string, path: string): string[] {
  const found = DANGER.filter(({ pattern }) => pattern.test(line)).map(({ reason }) => reason);
  if (!found.includes(OUTSIDE) && leavesGame(line, path)) found.push(OUTSIDE);
  return found;
}

/** Godot also loads files by the way from the script or scene that names them. */
function leavesGame(line: string, path: string): boolean {
  if (!line.includes('..')) return false;
  const folder = posix.dirname(path);
  return [...line.matchAll(FILE)].some(([, file]) =>
    posix.join(folder, file!.replaceAll('\\', '/')).startsWith('../'),
  );
}
