import type { Settings } from '../settings';
import { ALL_CREATURES, drawnAs } from '../words/creatures';
import { nounIn } from '../words/noun';
import { said } from '../words/wordings';
import { bringing } from './comes-near';
import { oneOf, type Works } from './examples';

// "what other dinosaurs could we put in", "what else lives in the sea": whoever asks so wants to hear some.

const ASKS =
  /^(?:what|which|who) (?!(?:do|does|did|is|are|was|were)\b|else (?:is|are) (?:in|on|at|here)\b)(?!.*\b(?:do|doing|happen|win|wear)\b(?! you)).*\b(?:else|other|can|could|should|might|kinds|do you)\b/;

/** What belongs together: the first row that is spoken of counts. */
const TOGETHER: [said: RegExp, names: string][] = (
  [
    ['vegetables?|veggies|veg', 'tomato pumpkin corn carrot'],
    ['fruits?', 'banana strawberry orange apple'],
    ['sweets|candy|candies|desserts?', 'donut cupcake cookie lollipop'],
    ['drinks?', 'lemonade milk juice'],
    ['insects?|bugs?', 'butterfly ladybug dragonfly bee'],
    ['eat|food|foods|serve|cook|snacks?', 'pancake pizza strawberry cookie'],
    ['toys?', 'teddy balloon doll robot'],
    ['farm', 'cow sheep chicken pig'],
    ['sea|ocean|water|underwater|beach', 'dolphin octopus seahorse turtle'],
    ['space|planets?|moon', 'ufo alien comet astronaut'],
    ['jungle|safari|zoo', 'monkey parrot tiger elephant'],
    ['forest|woods', 'deer owl squirrel hedgehog'],
    ['castle', 'dragon knight princess'],
    ['baddies|enemy|enemies|villains?|monsters?|chase me', 'dragon ghost troll robot'],
    ['animals?|pets?', 'penguin elephant horse monkey'],
    ['people|persons?|friends?', 'doctor firefighter princess clown'],
  ] as const
).map(([way, names]) => [said(way), names]);

/** "triceratops", for "dinosaurs": who looks much alike. */
function kinOf(word: string): string[] {
  const look = nounIn(word)?.creature;
  if (!look || look.coat || look.ride) return [];
  return ALL_CREATURES.filter(
    (name) =>
      name.length > 4 && !name.startsWith(look.name) && drawnAs(name) === drawnAs(look.name),
  );
}

/** Wishes for some of the kind that a question speaks of, none of which is there yet. */
export function ofThatKind(text: string, game: Settings, works: Works): string[] {
  if (!ASKS.test(text)) return [];
  const known = TOGETHER.find(([way]) => way.test(text))?.[1].split(' ');
  const named = text.match(/(?<=\b(?:what|which|other|new|more|of) )\w+/g) ?? [];
  const names = known ?? named.flatMap(kinOf);
  const there = JSON.stringify(game);
  return names
    .filter((name) => !there.includes(`"${name}"`))
    .flatMap((name) => nounIn(`a ${name}`) ?? [])
    .map(bringing)
    .filter(works)
    .slice(0, 3);
}

export const MANY = 'There could be many!';
export const tellKinds = (wishes: string[]) => `${MANY} Try ${oneOf(wishes)}.`;
