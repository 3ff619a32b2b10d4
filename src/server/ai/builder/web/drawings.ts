import type { AnyNode } from 'acorn';
import type { Edit } from '../code/edits';
import { type Drawing, isSame, type Name, type Scripts } from './script-facts';

// What a game draws of its things, and how one of them is drawn otherwise.

const PLACE = /^[xy]$/;
export const SIZE = /^(?:size|radius|width|height|w|h|r|length)$/;

/** What a name says of a thing: "radius" of `ball.radius`, "color" of `COLORS.ball`; nothing when it says more. */
export function restOf(name: Name, thing: Name): string {
  const rest = name.filter((word) => !thing.includes(word));
  return rest.length === 1 && name.length === thing.length + 1 ? rest[0]! : '';
}

export function drawingsOf({ drawings }: Scripts, thing: Name): Drawing[] {
  const has = (what: RegExp) => (name: Name) => what.test(restOf(name, thing));
  const own = drawings.filter(({ by, names }) => isSame(by, thing) || names.some(has(PLACE)));
  // `fillRect(10, playerY, paddleWidth, paddleHeight)`
  return own.length > 0 ? own : drawings.filter(({ names }) => names.some(has(SIZE)));
}

/** Draws it with settings of its own, such as a colour, and leaves those of all others as they are. */
export function drawnWith(page: string, { call, isAlone }: Drawing, setting: string): Edit[] {
  if (call.callee.type !== 'MemberExpression') return [];
  const { start, end } = call.callee.object;
  const context = page.slice(start, end);
  // A bracket at the start of a line would call what stands before it.
  const [open, close] = isAlone ? ['', ''] : ['(', ')'];
  return [
    {
      at: call.start,
      end: call.start,
      text: `${open}${context}.save(), ${context}.${setting}, `,
    },
    { at: call.end, end: call.end, text: `, ${context}.restore()${close}` },
  ];
}

/** Without colour, or hardly to be seen: such as a shadow. */
const FAINT = /^(?:transparent|none|rgba\(.*,\s*0?(?:\.\d+)?\))$/;

/** What a value may be: both colours of `isHit ? 'red' : 'green'`. */
function partsOf(node: AnyNode | undefined): AnyNode[] {
  if (node?.type !== 'ConditionalExpression') return node ? [node] : [];
  return [...partsOf(node.consequent), ...partsOf(node.alternate)];
}

const textOf = (node: AnyNode) =>
  node.type === 'Literal' && typeof node.value === 'string' ? node.value : null;

/** `if (isUsual) ctx.fillStyle = 'green'` */
function firstColorIn(node: AnyNode): AnyNode | undefined {
  const isColor =
    node.type === 'AssignmentExpression' &&
    node.left.type === 'MemberExpression' &&
    node.left.property.type === 'Identifier' &&
    node.left.property.name === 'fillStyle';
  if (isColor) return textOf(node.right) === null ? undefined : node.right;
  for (const child of Object.values(node).flat()) {
    const found = typeof child?.type === 'string' ? firstColorIn(child) : undefined;
    if (found) return found;
  }
  return undefined;
}

/** Another colour wherever it goes. */
function rainbow(page: string, drawing: Drawing): Edit[] {
  const [x] = (drawing.outline[0] ?? drawing.call).arguments;
  return x
    ? drawnWith(
        page,
        drawing,
        `fillStyle = \`hsl(\${(${page.slice(x.start, x.end)}) * 2} 85% 55%)\``,
      )
    : [];
}

/** Gives it another colour, or all of them. What is drawn first is its body; an eye or a mouth keeps its own. */
export function repaint(page: string, scripts: Scripts, thing: Name, color: string | null): Edit[] {
  const { sets, drawings } = scripts;
  const nodesOf = ({ color: each }: Drawing) =>
    // `ball.color` and `COLORS.ball` are set elsewhere.
    each && restOf(each.from, thing) === 'color'
      ? sets.filter(({ name }) => isSame(name, each.from)).map(({ value }) => value.node)
      : each
        ? [each.node]
        : [];
  const isSeen = (node: AnyNode) => !FAINT.test(textOf(node) ?? '');
  const colorsOf = (drawing: Drawing) => nodesOf(drawing).flatMap(partsOf).filter(isSeen);
  const fills = drawingsOf(scripts, thing).filter((each) => {
    const nodes = nodesOf(each);
    return (
      each.how === 'fill' &&
      (nodes.length === 0 || nodes.some((node) => partsOf(node).some(isSeen)))
    );
  });
  const [body] = fills;
  if (!body) return [];
  // Of several kinds, the first is the usual one.
  if (body.color?.node.type === 'IfStatement') {
    const usual = color && firstColorIn(body.color.node);
    return usual ? [{ at: usual.start + 1, end: usual.end - 1, text: `#${color}` }] : [];
  }
  const told = (drawing: Drawing) =>
    colorsOf(drawing)
      .map(({ start, end }) => page.slice(start, end))
      .join();
  const same = fills.filter((each) => told(each) === told(body));
  if (color === null) return same.flatMap((each) => rainbow(page, each));
  const nodes = same.flatMap(colorsOf);
  const isOwn =
    nodes.length > 0 &&
    nodes.every(
      (node) => textOf(node) !== null || !same.some((each) => each.color?.node === node),
    ) &&
    !drawings.some(
      (each) => !same.includes(each) && nodes.some((node) => node === each.color?.node),
    );
  if (!isOwn) return same.flatMap((each) => drawnWith(page, each, `fillStyle = '#${color}'`));
  return [...new Set(nodes)].map((node) =>
    textOf(node) === null
      ? { at: node.start, end: node.end, text: `'#${color}'` }
      : { at: node.start + 1, end: node.end - 1, text: `#${color}` },
  );
}

/** `showPicture(ctx, '🍌', x, y, 20, 20)`, in place of what the game had painted there. */
const isShown = ({ call: { callee } }: Drawing) =>
  callee.type === 'Identifier' && callee.name === 'showPicture';

/** Draws it bigger where no name says how big it is: the game goes on reckoning with what it was. */
export function redraw(page: string, scripts: Scripts, thing: Name, factor: number): Edit[] {
  const fills = drawingsOf(scripts, thing).filter((each) => each.how === 'fill' || isShown(each));
  // The parts of a face would drift apart.
  if (fills.length > 2) return [];
  return fills.flatMap((drawing) => {
    const { call, outline } = drawing;
    const shape = outline.length === 1 ? outline[0]! : call;
    const [x, y, width, height, ...others] = isShown(drawing)
      ? call.arguments.slice(2)
      : shape.arguments;
    const does = shape.callee.type === 'MemberExpression' ? shape.callee.property : null;
    const isRound = does?.type === 'Identifier' && does.name === 'arc';
    if (!x || !y || !width || (isShown(drawing) && others.length > 0)) return [];
    const text = (node: AnyNode) => page.slice(node.start, node.end);
    const times = (node: AnyNode): Edit => ({ at: node.end, end: node.end, text: ` * ${factor}` });
    const isSum = (node: AnyNode) =>
      node.type === 'BinaryExpression' && /^[+-]$/.test(node.operator);
    if ([width, height].some((node) => node && isSum(node))) return [];
    if (isRound || (isShown(drawing) && !height)) return [times(width)];
    if (!height) return [];
    const more = Number(((factor - 1) / 2).toFixed(3));
    const back = (node: AnyNode, size: AnyNode): Edit => ({
      at: node.end,
      end: node.end,
      text: ` - ${text(size)} * ${more}`,
    });
    return [back(x, width), back(y, height), times(width), times(height)];
  });
}

const isWords = (node: AnyNode) => /\p{L}{2}/u.test(textOf(node) ?? '');

/** What is shown as letters, such as “🐸”, is as big as they are. */
export function resizeLetters(page: string, scripts: Scripts, thing: Name, factor: number): Edit[] {
  const own = drawingsOf(scripts, thing).filter(
    ({ how, call }) => how === 'letters' && !call.arguments.some(isWords),
  );
  const isOwn = ({ font }: Drawing) =>
    scripts.drawings.every((each) => each.font?.node !== font?.node || own.includes(each));
  const edits = own.flatMap((drawing) => {
    const font = drawing.font?.node;
    const text = font ? textOf(font) : null;
    const size = /\d+(?:\.\d+)?(?=px)/.exec(text ?? '');
    if (!font || !text || !size) return [];
    const next = `${Math.round(Number(size[0]) * factor)}`;
    const at = font.start + 1 + size.index;
    return isOwn(drawing)
      ? { at, end: at + size[0].length, text: next }
      : drawnWith(page, drawing, `font = '${text.replace(size[0], next).replaceAll("'", '"')}'`);
  });
  const each = new Map(edits.map((edit) => [`${edit.at} ${edit.text}`, edit]));
  return [...each.values()];
}
