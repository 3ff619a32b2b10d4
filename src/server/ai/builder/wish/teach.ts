import { type Engine, isFollowed } from '../follows';
import type { Settings } from '../settings';
import { item } from '../words/items';
import { asksForLesson, lesson, withoutLesson } from '../words/lessons';
import type { Told } from './index';
import { asKind } from './kind';
import { ASKS_NOTHING, IS_TITLE_FOR, titleFor } from './title';

/** The same hero, place and foes, with something to learn: each right answer wins something. */
export function teach(before: Settings, wish: string, engine: Engine): Settings {
  const game = asKind(before, isFollowed(engine, before.KIND, 'LEARN') ? before.KIND : 'collect');
  const thing = game.ITEMS.find(({ deed }) => !deed) ?? item('star')!;
  Object.assign(game, { ITEMS: [{ ...thing, count: 10 }], SECONDS: 0, LEARN: lesson(wish) });
  return { ...game, TITLE: IS_TITLE_FOR.test(game.TITLE) ? titleFor(game) : game.TITLE };
}

function practise(settings: Settings, about: string, engine: Engine = '3d'): Told[] {
  if (settings.LEARN.about) settings.LEARN = lesson(about);
  else Object.assign(settings, teach(settings, about, engine));
  return [{ about: 'LEARN', text: `You practise ${settings.LEARN.about} now.` }];
}

/** "only the 7 times table", "add minus", "no division": what came of it, and what else is asked. */
export function teachAnew(settings: Settings, wish: string, engine: Engine) {
  const { about } = settings.LEARN;
  const isLess = /\b(?:no|not|dont|without|remove)\b/i.test(wish);
  // "make the sums harder" asks for no other ones.
  const isGrade = /\b(?:more|less|fewer|hard|eas|big|high)/i.test(wish);
  if (isGrade || !asksForLesson(wish, about !== '')) return { rest: wish, told: [] as Told[] };
  const named = new RegExp(`\\b(?:${wish.match(/[a-z]+/gi)!.join('|')})\\b`, 'gi');
  const more = /\b(?:add|also|too)\b/i.test(wish) ? `${wish} ${about}` : wish;
  const next = isLess ? about.replace(named, '') : more;
  const told = next === about ? [] : practise(settings, next, engine);
  const rest = withoutLesson(wish);
  return { rest: ASKS_NOTHING.test(rest) ? '' : rest, told };
}

/** Higher numbers and more tables, or the other way round. */
export function teachMore(settings: Settings, easier: boolean): Told[] {
  const { about } = settings.LEARN;
  const few = 'the 2, 5 and 10 times tables';
  const next = about
    .replace(/(?<=up to )\d+/, (most) => `${Math.round(Number(most) * (easier ? 0.5 : 2))}`)
    .replace(/^(the .+ )?times tables?/, (_, listed) =>
      easier ? few : listed ? 'times tables' : 'times tables and division',
    );
  return next === about ? [] : practise(settings, next);
}
