import { expect, test } from 'vitest';
import { validate } from '../../../../main/kit/model/validate';
import { descriptionOf, SHAPE_NAMES, shapesIn } from './blender-shapes';

test.each(SHAPE_NAMES)('the model kit takes the description of a %s', (name) => {
  const [shape] = shapesIn(`make a ${name} in Blender`);
  expect(validate(descriptionOf(shape!, 'cloth'))).toMatchObject({ name });
});
