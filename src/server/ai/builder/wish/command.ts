import { colorName } from '../words/colors';
import type { Ask, Heard } from './asks';

// The plain words for what is asked, whichever way the child has said it: "the bird is to slow" is "make the
// bird faster". Games that somebody else wrote are searched by these words.

export function commandOf(ask: Ask): string {
  switch (ask.act) {
    case 'grade':
      return `make ${ask.what && ask.what.part !== 'it' ? `the ${ask.what.word}` : 'it'} ${ask.how}`;
    case 'paint':
      return `make the ${ask.what.word} ${colorName(ask.color)}`;
    case 'add': {
      const { count = '', amount, word, color } = ask.what;
      if (color && !ask.adds) return `make the ${word} ${colorName(color)}`;
      return [ask.adds && !amount ? 'add' : '', amount ?? '', count, word]
        .filter(Boolean)
        .join(' ');
    }
    case 'remove':
    case 'dislike':
      return `remove the ${ask.what.word}`;
    case 'swap':
      return `turn the ${ask.what.word} into ${ask.into.word}`;
    case 'be':
      return `turn the player into ${ask.what.word}`;
    case 'wear':
      return `give ${ask.who.word} ${ask.what.word}`;
    case 'mood':
      return `make the ${ask.what.word} ${ask.mood}`;
    case 'other':
      return `change the ${ask.what.word}`;
    case 'usual':
      return `make the ${ask.what.word} normal`;
    case 'turn':
      return `make it ${ask.into}`;
  }
}

/** A whole piece of a wish in plain words; as it is when nothing of it is understood. */
export function inPlainWords({ text, asks }: Heard): string {
  return asks.length > 0 ? asks.map(commandOf).join(', ') : text;
}
