/** Roblox's limits for a game's name and description. */
export const RBX_NAME_MAX = 50;
export const RBX_DESC_MAX = 1000;

const ROBLOX_SITE = 'www.roblox.com';
const CREATOR_SITE = 'create.roblox.com';

export interface PublishStep {
  id: string;
  title: string;
  text: string;
  /** What the picture to make is for. */
  make?: 'icon' | 'thumbnail';
}

/** How a player puts a game on Roblox, by hand. */
export const RBX_STEPS: readonly PublishStep[] = [
  {
    id: 'name',
    title: 'Pick a game name',
    text: 'Short and fun (up to 50 letters). No real names or personal info.',
  },
  {
    id: 'desc',
    title: 'Write a description',
    text: 'Say what players do in 2–3 sentences. Nice and friendly.',
  },
  {
    id: 'icon',
    title: 'Make an icon',
    text: 'A square picture for your game (512 × 512). Use 🎨 Make a picture.',
    make: 'icon',
  },
  {
    id: 'thumb',
    title: 'Make a thumbnail',
    text: 'A wide picture for the game page (1920 × 1080 or 16:9). Use 🎨 Make a picture.',
    make: 'thumbnail',
  },
  {
    id: 'publish',
    title: 'Publish from Roblox Studio',
    text: 'In Roblox Studio: File > Publish to Roblox. Pick "New experience", type your name and description, then Create. (Ask a grown-up to help.)',
  },
  {
    id: 'pics',
    title: 'Add the icon and thumbnail',
    text: `On ${CREATOR_SITE}: Creations > your game > Places / Associated Items > Icon and Thumbnails. Upload your pictures there.`,
  },
  {
    id: 'rating',
    title: 'Answer the maturity questionnaire',
    text: `On ${CREATOR_SITE}: your game > Audience > Maturity & Compliance. Answer the questions truthfully so the right players can find it.`,
  },
  {
    id: 'privacy',
    title: 'Choose who can play',
    text: `In Studio: Home > Experience Settings > Permissions (or Audience on ${CREATOR_SITE}). Private = only you, Friends = for testing, Public = everyone.`,
  },
  {
    id: 'share',
    title: 'Share it here',
    text: `Copy your game’s link from ${ROBLOX_SITE} and press 🚀 Publish Game in this app to get a page you can share.`,
  },
];

export interface PublishProgress {
  done: number;
  total: number;
  text: string;
}

/** `ticks`: the ticked steps by their ids. */
export function checklistProgress(ticks: Readonly<Record<string, boolean>>): PublishProgress {
  const total = RBX_STEPS.length;
  const done = RBX_STEPS.filter(({ id }) => ticks[id]).length;
  return { done, total, text: done === total ? 'All done! 🎉' : `${done} of ${total} done` };
}
