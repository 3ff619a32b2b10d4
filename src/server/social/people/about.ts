/*
 * Holds the fixed questions of a profile, checks the picks that a client sends and turns them into
 * text. A pick is the position of an option in its list, so moving options changes what existing
 * picks say.
 */
import { GENRES8 } from '../../../common/social/feed';
import type { AboutPicks, AboutSet, ProfileView } from '../../../common/social/profile';

/** Answers are picked, never typed: nobody can tell where they live or what school they go to. */
export const ABOUT_SETS: AboutSet[] = [
  { key: 'genre', label: 'Favorite games', options: [...GENRES8] },
  {
    key: 'makes',
    label: 'I love to',
    options: [
      ...['Build worlds', 'Design characters', 'Think up stories', 'Make hard levels'],
      ...['Find bugs', 'Make music', 'Just play'],
    ],
  },
  {
    key: 'animal',
    label: 'Favorite animal',
    options: ['Dog', 'Cat', 'Horse', 'Dragon', 'Fox', 'Shark', 'Owl', 'Axolotl', 'Dinosaur'],
  },
  {
    key: 'plays',
    label: 'I play',
    options: ['On a computer', 'On a tablet', 'On a phone', 'With a gamepad', 'On everything'],
  },
  {
    key: 'mood',
    label: 'My games are',
    options: ['Funny', 'Spooky', 'Cozy', 'Fast', 'Tricky', 'Cute', 'Epic'],
  },
];

/** What is a question and an answer of it. */
export function aboutIn(sent: unknown): AboutPicks {
  // Drops unknown keys and positions outside the list. `{ animal: '3', mood: 9 }` becomes `{
  // animal: 3 }`, as `mood` has only seven options.
  const picks = Object.entries(sent && typeof sent === 'object' ? sent : {}).filter(
    ([key, pick]) => ABOUT_SETS.find((set) => set.key === key)?.options[Number(pick)] !== undefined,
  );
  return Object.fromEntries(picks.map(([key, pick]) => [key, Number(pick)]));
}

export function aboutTexts(picks: AboutPicks): ProfileView['about'] {
  return ABOUT_SETS.flatMap(({ key, label, options }) => {
    // A question without a pick reads position -1, which is undefined in an array, and is left
    // out.
    const value = options[picks[key] ?? -1];
    return value === undefined ? [] : [{ key, label, value }];
  });
}
