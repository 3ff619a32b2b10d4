import type { Engine } from '../follows';
import type { Settings } from '../settings';
import { askedAbout, roleOf } from './about-somebody';
import { answerIn, answers } from './answers';
import { goalOf, whoOneIs } from './talk';
import { aboutDanger, dangersOf } from './this-game';

// Wishes for what is so already, in words that name no change: whoever reads “I cannot” would be told an untruth.

const AS_IT_IS = answers({
  // "the guards should catch me", "the dog should walk next to me"
  '^[(can|could|make|let) ](the|my) NAME [(should|must|can|have to) ][(try to|want to|be able to) ](catch|see|find|hunt|hurt|chase|get|attack|eat|bite|follow|walk|run|come|go|stay|play)[ (next to|behind|beside|near|along|with|after)*] (me|us)$|^(he|she|it|they) (should|must) (follow|(come|walk|go|run|stay) (with|next to|behind|beside)) (me|us)$':
    (game, _, text) => {
      const asked = askedAbout(game, text);
      const [friend] = game.FRIENDS;
      const isHis = !asked.group && friend && /^(?:he|she|it|they)\b/.test(text);
      const who = isHis ? askedAbout(game, friend.plural) : asked;
      const isNear = /\b(?:follow|walk|run|come|go|stay|play)\b/.test(text);
      return who.crowd === (isNear ? 'FRIENDS' : 'ENEMIES') ? roleOf(game, who) : '';
    },
  // "the other ladybugs should race against me"
  '^(the|my) [other ]NAME (should|must|can) (race|drive|run|play|fight|compete) against (me|us)$': (
    game,
    _,
    text,
  ) => {
    const isAgainst = /^(?:race|ball|shoot)$/.test(game.KIND) && game.ENEMIES.length > 0;
    return isAgainst && askedAbout(game, text.replace('other ', '')).crowd !== 'ITEMS'
      ? goalOf(game)
      : '';
  },
  // "the crocodiles must not bite me", whose teeth one cleans
  '^(they|(the|my) NAME) ((should|must)(nt| not| never)) (hurt|bite|eat|attack|sting|kill|chase|touch) (me|us|him|her)$':
    (game, _, text) => {
      const { who, group, crowd } = askedAbout(game, text);
      return group && crowd !== 'ENEMIES'
        ? `T${who.slice(1)} ${group.count === 1 ? 'hurts' : 'hurt'} nobody.`
        : '';
    },
  // "the lava should burn me"
  '^(the|my) NAME (should|must|can) (hurt|burn|kill|be (dangerous|hot|deadly))[ (me|us|you)]$': (
    game,
    _,
    text,
  ) => (text.split(' ').includes(game.DANGER.name) && dangersOf(game) ? aboutDanger(game) : ''),
  // "flowers should give me points", "when i get a flower i get a point"
  '^[(the|every|each|an?) ]NAME (should|must|can) (give|bring) [(me|you|us) ][(an?|one|some) ]points?$|^i want [(an?|some) ]points? (for|when i (get|collect|catch|find)) [(the|every|each|an?) ]NAME$|^(when|if|every time) i (get|collect|catch|find) [(the|an?) ]NAME i [(should|want to) ]get (an?|one|some) points?$':
    (game, _, text) => {
      const { group, crowd } = askedAbout(game, text);
      return crowd === 'ITEMS' && game.KIND !== 'race'
        ? `Each ${group!.name} counts one, at the top left.`
        : '';
    },
  // "can you put a door that opens with the key"
  '.*\\b(door|gate)\\b.*\\bopen.*\\bkeys?\\b.*|.*\\bkeys? .*\\bopen.*\\b(door|gate)\\b.*': (
    game,
  ) => (game.KIND === 'maze' && game.ITEMS.some(({ name }) => name === 'key') ? goalOf(game) : ''),
  // "hed like to steer the train himself"
  '.*\\b(steer|drive|ride|fly|sail)\\b.*\\b(my|him|her)self$': ({ HERO }) =>
    HERO.ride ? `${whoOneIs(HERO)}, and steer it yourself.` : '',
  // "can you make it not die when you hit the wall"
  '.*\\b(not|dont|never|shouldnt|cant) (die|lose)\\b.* (hit|touch|run into|bump into|bump)\\w* (the|an?) walls?$':
    (game) => (/^(?:collect|maze)$/.test(game.KIND) ? `No wall hurts you. ${dangersOf(game)}` : ''),
});

/** What is so already of what a wish asks for; undefined where nothing is. */
export const asItIs = (game: Settings, engine: Engine, text: string) =>
  answerIn(AS_IT_IS, text, game, engine);
