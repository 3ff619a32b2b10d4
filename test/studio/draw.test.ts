import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import { expect, test } from 'vitest';
import { openDisplay } from '../helpers/display';
import { newFolder } from '../helpers/folder';
import { describeGodot } from '../helpers/godot';
import { drawViews } from './draw';
import { openPlace } from './place';

/** The colours of a picture at these places, from 0 to 1 across and down. */
function colorsAt(file: string, places: [number, number][]): number[][] {
  const picture = readFileSync(file).toString('base64');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="1280" height="720"><image width="1280" height="720" href="data:image/png;base64,${picture}"/></svg>`;
  const { pixels } = new Resvg(svg).render();
  return places.map(([x, y]) => {
    const at = 4 * (Math.floor(y * 720) * 1280 + Math.floor(x * 1280));
    return [...pixels.subarray(at, at + 3)];
  });
}

const strongest = (color: number[]) => ['red', 'green', 'blue'][color.indexOf(Math.max(...color))];

describeGodot('a drawn place', () => {
  test('shows shapes, colours and a player’s screen', async () => {
    const place = await openPlace();
    await place.run(`
      local function put(class, x, color, shape)
        local part = Instance.new(class)
        part.Anchored, part.Size, part.Position = true, Vector3.new(4, 4, 4), Vector3.new(x, 2, -30)
        part.Color = color
        if shape then part.Shape = shape end
        part.Parent = workspace
      end
      put("Part", 0, Color3.new(1, 0, 0), "Ball")
      put("WedgePart", 6, Color3.new(0, 0.6, 0))
      local panel = Instance.new("Frame", Instance.new("ScreenGui", game.StarterGui))
      panel.Size, panel.BackgroundColor3 = UDim2.fromScale(0.5, 0.2), Color3.new(0, 0, 1)`);
    const { views, errors } = await place.play(`
      local mia = studio.join("Mia")
      task.wait(0.5)
      studio.look(Vector3.new(0, 2, -20), Vector3.new(0, 2, -30))
      studio.look(mia)`);
    expect(errors).toEqual([]);
    const folder = newFolder();
    const drawings = views.map((view, i) => ({ view, file: join(folder, `${i}.png`) }));
    const display = await openDisplay();
    await drawViews(drawings, display.env).finally(() => display.close());
    const spots: [number, number][] = [
      [0.5, 0.5],
      [0.62, 0.32],
      [0.74, 0.5],
    ];
    const [middle, corner, wedge] = colorsAt(drawings[0]!.file, spots);
    expect([middle, wedge].map((color) => strongest(color!))).toEqual(['red', 'green']);
    expect(strongest(corner!)).toBe('blue');
    expect(colorsAt(drawings[1]!.file, [[0.2, 0.1]])[0]).toEqual([0, 0, 255]);
  });
});
