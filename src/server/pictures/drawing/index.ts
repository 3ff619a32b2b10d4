import { renderAsync } from '@resvg/resvg-js';
import { type Canvas, compose } from './compose';
import { ideaFrom } from './idea';

interface DrawingOrder extends Canvas {
  prompt: string;
  style: string;
  seed: number;
}

/** How many dots wide a picture of the style "pixel" is. */
const DOTS = 64;
/** Every dot is either full or empty. */
const CRISP = 1;

/**
 * Draws what the words name, in the colours that they name, with the title that they give. It is no AI:
 * what no drawing is there for is left out. Answers a PNG, or null when nothing would be on it.
 */
export async function draw(order: DrawingOrder): Promise<Buffer | null> {
  const { prompt, width, height, use, style, seed } = order;
  const idea = ideaFrom(prompt, use);
  if (!idea.title && idea.things.length === 0 && !idea.place) return null;
  const svg = compose(idea, { width, height, use }, randomFrom(seed));
  if (style !== 'pixel') return render(svg, width);
  const dots = Math.round((DOTS * width) / Math.min(width, height));
  const small = (await render(svg, dots, CRISP)).toString('base64');
  return render(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><image width="${width}" height="${height}" preserveAspectRatio="none" style="image-rendering:optimizeSpeed" href="data:image/png;base64,${small}"/></svg>`,
    width,
  );
}

async function render(svg: string, width: number, shapeRendering?: typeof CRISP): Promise<Buffer> {
  const picture = await renderAsync(svg, {
    fitTo: { mode: 'width', value: width },
    font: { loadSystemFonts: false },
    shapeRendering,
  });
  return picture.asPng();
}

/** The same numbers for the same seed (mulberry32). */
function randomFrom(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
