/** What a parent switches for a child: the key, what it is called, and what it does. */
export const SWITCHES = [
  [
    'friends_ok',
    'Friends',
    'Add friends and see their games. Off also turns off messages, groups and pokes.',
  ],
  ['messages_ok', 'Messages', 'Chat with friends (a word and personal-info filter is always on).'],
  ['share_ok', 'Sharing outside the app', 'Invite links and sharing games to other apps.'],
  ['groups_ok', 'Groups', 'Join friends’ groups and group chats.'],
  ['pokes_ok', 'Pokes', 'Friends can poke each other.'],
  ['remix_ok', 'Build on this', 'Make their own copy of a friend’s game to change.'],
  [
    'playing_ok',
    'Playing now',
    'Friends can see which game they’re playing and tap Join. Strangers never see it.',
  ],
  [
    'voice_ok',
    'Calls with friends',
    'Voice and video calls with friends only (needs Friends on). Never recorded. The call goes straight between the two devices.',
  ],
  [
    'media_ok',
    'Pictures and videos',
    'Post pictures, videos and stories for friends only (never public). Our safety check looks at every one first. On by default only when Sharing is on.',
  ],
] as const;

export type SwitchKey = (typeof SWITCHES)[number][0];
/** The same switches by what works in the end: most need Friends to be on too. */
export type Feature = SwitchKey extends `${infer Name}_ok` ? Name : never;
export type Switches = Record<SwitchKey, boolean>;
export type Works = Record<Feature, boolean>;

export const SWITCH_KEYS = SWITCHES.map(([key]) => key);
