import { template } from '../templates';
import { colorName } from '../words/colors';
import { emojiOf } from '../words/emoji';
import { clausesOf } from '../words/mentions';

/** A piece of page that brings something new to any game, without touching what is there. */
interface AddOn {
  html: string;
  said: string;
}

export const TOUCH_BUTTONS = template('web', 'touch-buttons.html');

const BRINGS = /^(?:add|put|give|want|have|with)$/;

/** What a wish wants to have in the game besides. */
export function addOnsFor(wish: string): AddOn[] {
  return clausesOf(wish).flatMap(({ text, verb, mentions }) => {
    if (/\bmusic\b/.test(text)) {
      return [{ html: template('web', 'music.html'), said: 'There is music now.' }];
    }
    if (/\b(?:timer|clock|countdown|time limit)\b/.test(text)) {
      const seconds = mentions.find(({ count }) => count)?.count ?? 60;
      const html = filled('clock.html', { SECONDS: seconds });
      return [{ html, said: `You have ${seconds} seconds now.` }];
    }
    const weather = /\b(snow|rain|confetti)/.exec(text)?.[1];
    if (weather) {
      const html = floating(weather, emojiOf(weather)!, {
        AMOUNT: 40,
        SPEED: 90,
        SIZE: 20,
        CATCHABLE: false,
      });
      return [{ html, said: `There is ${weather} now.` }];
    }
    const behind = mentions.find(({ parts, color }) => color && parts.includes('sky'));
    if (behind) {
      const html = `<!-- Added: the colour behind the game -->\n<style>canvas, body { background: #${behind.color} !important; }</style>\n`;
      return [{ html, said: `The ${behind.word} is ${colorName(behind.color!)} now.` }];
    }
    // "make the cat bigger" brings no more cats.
    if (verb && !BRINGS.test(verb)) return [];
    const thing = mentions.find(({ creature, item }) =>
      emojiOf(item?.name ?? creature?.name ?? ''),
    );
    const named = thing?.item ?? thing?.creature;
    if (!thing || !named) return [];
    const isOne = thing.before.some((word) => /^(?:an?|another)$/.test(word));
    const count = Math.min(thing.count ?? (isOne ? 1 : 5), 40);
    const html = floating(named.plural, emojiOf(named.name)!, {
      AMOUNT: count,
      SPEED: 70,
      SIZE: 42,
      CATCHABLE: true,
    });
    return [
      {
        html,
        said:
          count === 1
            ? `One ${named.name} falls from the sky now. Tap or click it for points!`
            : `${count} ${named.plural} fall from the sky now. Tap or click them for points!`,
      },
    ];
  });
}

function floating(things: string, picture: string, how: Record<string, unknown>): string {
  return filled('floating.html', { THINGS: things, PICTURE: picture, ...how });
}

export function filled(name: string, values: Record<string, unknown>): string {
  return template('web', name).replace(/__([A-Z]+)__/g, (_, key) => String(values[key]));
}
