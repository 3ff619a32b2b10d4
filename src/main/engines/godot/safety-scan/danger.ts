/** One kind of code that a game must never contain here. */
export interface DangerRule {
  readonly pattern: RegExp;
  readonly reason: string;
}

/**
 * What a script, scene or resource is refused for, tested line by line in this order. A guard against
 * the usual ways in, not a sandbox: a path or a class name put together at run time passes.
 *
 * No pattern may run away on a long line: repeated parts never overlap what follows them.
 */
export const DANGER: readonly DangerRule[] = [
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
    reason: 'opens files outside the game folder',
  },
  { pattern: /\w_absolute\s*\(/, reason: 'changes files outside the game folder' },
  { pattern: /\b(?:GDExtension|load_library)\b/, reason: 'loads native code' },
];
