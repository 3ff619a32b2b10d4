/** The Godot version that the server names its web engine by. */
export const ENGINE = '4.7.2';

/** The web engine that games are exported for and played by. It is used only when it is exactly this file. */
export const TEMPLATE = {
  name: 'web_nothreads_release.zip',
  bytes: 9_855_670,
  sha256: 'a40bb8d8ed580bacc371b36d290faacb3e0e7ea12ca272820752a8a43f060ecd',
  /** The Godot in it: it opens no pack of a newer one. */
  godot: { major: 4, minor: 6 },
};

/** Where the server has it. */
export const TEMPLATE_PATH = `/engine/${ENGINE}/${TEMPLATE.name}`;
