/** How the link between this computer and the player's phone stands. */
export interface RemoteStatus {
  /** It asks the server for Builds. */
  on: boolean;
  linked: boolean;
  /** The id of the phone's Build that runs. */
  running: string | null;
  /** What went wrong last, for the player. */
  error: string;
  /** The setting. */
  enabled: boolean;
}
