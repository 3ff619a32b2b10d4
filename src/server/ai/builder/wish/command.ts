import { colorName } from '../words/colors';
import type { Ask } from './asks';

// The plain words for what is asked, whichever way the child has said it: "the bird is to slow" is "make the
// bird faster". Games that somebody else wrote are searched by these words.

export function commandOf(ask: Ask): string {
  if (ask.act === 'grade') {
    return `make ${ask.what && ask.what.part !== 'it' ? `the ${ask.what.word}` : 'it'} ${ask.how}`;
  }
  if (ask.act === 'paint') return `make the ${ask.what.word} ${colorName(ask.color)}`;
  // Numbers and colours are all that can be changed there.
  if (ask.act !== 'add') return '';
  const { count = '', amount = '', word, color } = ask.what;
  return color && !ask.adds ? `make the ${word} ${colorName(color)}` : `${amount} ${count} ${word}`;
}
