import {
  type AnyNode,
  type ArrowFunctionExpression,
  type BinaryExpression,
  type Function as Func,
  type FunctionExpression,
  type Literal,
  type Node,
  parse,
} from 'acorn';

/** The words of a name, after those of whose it is: `ball.maxSpeed` gives "ball max speed". */
export type Name = string[];

export type Numeric = Literal & { value: number };

export interface Value {
  node: AnyNode;
  /** The name that it is taken from: `lives = MAX_LIVES`. */
  from: Name;
}

export interface Drawing {
  how: 'fill' | 'edge' | 'letters' | 'picture';
  /** What was set as its colour; null where that was done elsewhere. */
  color: Value | null;
  /** Whatever says where it is and how big. */
  names: Name[];
  /** The function that draws it. */
  by: Name;
}

/** What the scripts of a page do with the names that their author gave. */
export interface Scripts {
  sets: { name: Name; value: Value }[];
  /** `lives--`, `time -= 1` */
  lessens: { name: Name; isOne: boolean; by: string; isEachSecond: boolean }[];
  /** The functions that run once a second. */
  eachSecond: string[];
  /** `60 - time`, `lives === 2` */
  reckons: { operator: string; name: Name; other: AnyNode }[];
  /** `ball.x += ball.dx` */
  adds: { name: Name; value: AnyNode; names: Name[] }[];
  drawings: Drawing[];
  /** How long the game waits: `setInterval(move, snakeSpeed)`. */
  pauses: Name[];
  texts: Node[];
}

const DRAWS = new Map<string, Drawing['how']>([
  ['fill', 'fill'],
  ['fillRect', 'fill'],
  ['stroke', 'edge'],
  ['strokeRect', 'edge'],
  ['fillText', 'letters'],
  ['strokeText', 'letters'],
  ['drawImage', 'picture'],
]);
const OUTLINES = /^(?:arc|ellipse|rect|roundRect|moveTo|lineTo|translate|quadraticCurveTo)$/;
const GOES_THROUGH = /^(?:forEach|map|filter|some|every|find|findIndex)$/;
/** `createBall` and `drawBall` are both about the ball. */
const VERBS = /^(?:draw|render|paint|show|create|make|new|add|spawn|init|reset|get|setup|update)$/;
/** Where something is kept says nothing of it. */
const KEPT = /^(?:[gs]|game|state|config|cfg|setting|constant|const|option|window|world|data)$/;

const OPENS = /<(script|style)\b([^<>]*)>/gi;
const CLOSES = /<\/(?:script|style)/gi;
/** Any other type holds data. */
const IS_CODE =
  /^(?!.*\bsrc\s*=)(?:(?!.*\btype\s*=)|.*\btype\s*=\s*["']?(?:module|\w+\/javascript))/is;
const ADDED = /<!-- Added: [^<>]*-->\s*$/;

/** Null for a page whose scripts cannot be read. */
export function readScripts(page: string): Scripts | null {
  try {
    const reader = new Reader();
    reader.visit(
      parse(partsOf(page).code, {
        ecmaVersion: 'latest',
        allowReturnOutsideFunction: true,
        allowImportExportEverywhere: true,
        allowAwaitOutsideFunction: true,
      }),
    );
    return reader.found;
  } catch {
    return null;
  }
}

/** The game's own scripts as one, and what stands around them; each letter stays where it is in the page. */
function partsOf(page: string): { code: string; markup: string } {
  let [code, markup] = ['', ''];
  OPENS.lastIndex = 0;
  for (let tag = OPENS.exec(page); tag; tag = OPENS.exec(page)) {
    const start = OPENS.lastIndex;
    CLOSES.lastIndex = start;
    const end = CLOSES.exec(page)?.index;
    if (end === undefined) break;
    markup += page.slice(markup.length, start) + ' '.repeat(end - start);
    const isOwn = !ADDED.test(page.slice(Math.max(0, tag.index - 200), tag.index));
    if (tag[1] !== 'style' && isOwn && IS_CODE.test(tag[2]!))
      code += `;${' '.repeat(start - code.length - 1)}${page.slice(start, end)}`;
    OPENS.lastIndex = end;
  }
  return { code, markup: markup + page.slice(markup.length) };
}

/** What a player may read on the page, each letter where it stands: its markup, and the texts in its scripts. */
export function shownOn(page: string, { texts }: Scripts): string {
  let shown = '';
  const { markup } = partsOf(page);
  for (const { start, end } of texts.toSorted((a, b) => a.start - b.start))
    shown += markup.slice(shown.length, start) + page.slice(start, end);
  return shown + markup.slice(shown.length);
}

/** In small letters, and in the singular: `maxLives` gives "max live". */
export function wordsIn(name: string): Name {
  return (name.match(/[A-Z]?[a-z]+|[A-Z]+(?![a-z])/g) ?? [])
    .map((word) => word.toLowerCase())
    .map((word) =>
      word.length < 4 ? word : word.replace(/ies$/, 'y').replace(/(?<=[^isu])s$/, ''),
    )
    .filter((word) => !KEPT.test(word));
}

class Reader {
  readonly found: Scripts = {
    sets: [],
    lessens: [],
    eachSecond: [],
    reckons: [],
    adds: [],
    drawings: [],
    pauses: [],
    texts: [],
  };
  /** `for (const brick of bricks)`: other names for the same things. */
  #called = new Map<string, Name>();
  /** The class or the object that `this` is. */
  #self: Name = [];
  #function = '';
  #isEachSecond = false;
  #fill: Value | null = null;
  #edge: Value | null = null;
  #outline: Name[] = [];

  visit(node: AnyNode): void {
    switch (node.type) {
      case 'Literal':
      case 'TemplateElement':
        if (typeof node.value !== 'number') this.found.texts.push(node);
        break;
      case 'FunctionDeclaration':
        this.#inside(node, node.id?.name ?? '');
        break;
      case 'FunctionExpression':
      case 'ArrowFunctionExpression':
        this.#inside(node);
        break;
      case 'ClassDeclaration':
      case 'ClassExpression':
        this.#as(whoseIn(node.id?.name ?? ''), () => this.#children(node.body));
        break;
      case 'MethodDefinition':
      case 'PropertyDefinition':
        if (node.value) this.#set(this.#self, node.key, node.value);
        break;
      case 'VariableDeclarator':
        if (node.init) this.#set([], node.id, node.init);
        break;
      case 'AssignmentExpression':
        this.#assign(node.left, node.operator, node.right);
        break;
      case 'UpdateExpression':
        if (node.operator === '--') this.#lessen(node.argument, true);
        break;
      case 'ForOfStatement': {
        const [one] = node.left.type === 'VariableDeclaration' ? node.left.declarations : [];
        if (one?.id.type === 'Identifier') this.#called.set(one.id.name, this.#nameOf(node.right));
        this.visit(node.body);
        break;
      }
      case 'ReturnStatement':
        if (node.argument?.type === 'ObjectExpression') this.#fillIn(this.#by, node.argument);
        else this.#children(node);
        break;
      case 'ObjectExpression':
        this.#fillIn([], node);
        break;
      case 'IfStatement': {
        const before = this.#fill;
        this.#children(node);
        // What is drawn after it has one colour or another.
        if (this.#fill !== before) this.#fill = { node, from: [] };
        break;
      }
      case 'CallExpression':
        this.#call(node.callee, node.arguments);
        break;
      case 'ConditionalExpression':
        this.#reckon(':', node.consequent, node.alternate);
        this.#children(node);
        break;
      case 'BinaryExpression':
      case 'LogicalExpression':
        this.#reckon(node.operator, node.left, node.right);
        this.#children(node);
        break;
      default:
        this.#children(node);
    }
  }

  #children(node: Node): void {
    for (const child of Object.values(node).flat()) {
      if (typeof child?.type === 'string') this.visit(child);
    }
  }

  /** What the function is about that runs here. */
  get #by(): Name {
    return [...this.#self, ...wordsIn(this.#function)].filter((word) => !VERBS.test(word));
  }

  #as(self: Name, visit: () => void): void {
    const before = this.#self;
    this.#self = self;
    visit();
    this.#self = before;
  }

  /** A function with a name sets its own colours; one without goes on with those that are set. */
  #inside(node: Func, name?: string, one?: Name): void {
    const before = [this.#function, this.#called, this.#self, this.#isEachSecond] as const;
    this.#called = new Map(this.#called);
    for (const each of node.params) if (each.type === 'Identifier') this.#called.delete(each.name);
    const [first] = node.params;
    if (one && first?.type === 'Identifier') this.#called.set(first.name, one);
    if (name !== undefined) {
      [this.#function, this.#isEachSecond] = [name, false];
      [this.#fill, this.#edge, this.#outline] = [null, null, []];
      // `function Ball() { this.size = 9; }`
      if (/^[A-Z]/.test(name)) this.#self = wordsIn(name);
    }
    this.visit(node.body);
    [this.#function, this.#called, this.#self, this.#isEachSecond] = before;
  }

  #set(whose: Name, key: AnyNode, value: AnyNode): void {
    const called = key.type === 'Identifier' ? key.name : '';
    if (isFunction(value)) {
      this.#inside(value, called);
      return;
    }
    if (key.type === 'Identifier' && whose.length === 0) {
      this.#called.delete(called);
      // `const brick = bricks[i]`
      if (value.type === 'MemberExpression' && value.computed)
        this.#called.set(called, this.#nameOf(value));
    }
    this.#fillIn([...whose, ...wordsIn(called)], value);
  }

  #fillIn(name: Name, value: AnyNode): void {
    if (value.type === 'ArrayExpression') {
      for (const each of value.elements) if (each) this.#fillIn(name, each);
    } else if (value.type === 'ObjectExpression') {
      this.#as(name, () => {
        for (const each of value.properties) {
          if (each.type === 'Property') this.#set(name, each.key, each.value);
          else this.visit(each);
        }
      });
    } else if (value.type === 'CallExpression' && this.#nameOf(value.callee).at(-1) === 'freeze') {
      for (const each of value.arguments) this.#fillIn(name, each);
    } else {
      this.found.sets.push({ name, value: this.#valueOf(value) });
      this.visit(value);
    }
  }

  #assign(left: AnyNode, operator: string, right: AnyNode): void {
    const property = left.type === 'MemberExpression' ? left.property : null;
    const called = property?.type === 'Identifier' ? property.name : '';
    if (called === 'fillStyle') this.#fill = this.#valueOf(right);
    if (called === 'strokeStyle') this.#edge = this.#valueOf(right);
    const name = this.#nameOf(left);
    const less = operator === '=' ? lessIn(right) : null;
    if (operator === '-=') this.#lessen(left, isNumber(right, 1));
    if (operator === '+=')
      this.found.adds.push({ name, value: right, names: this.#namesIn(right) });
    if (less && isSame(this.#nameOf(less.left), name)) this.#lessen(left, isNumber(less.right, 1));
    else if (isFunction(right)) this.#inside(right, called);
    else if (operator === '=') this.#fillIn(name, right);
    else this.visit(right);
  }

  #lessen(node: AnyNode, isOne: boolean): void {
    const [name, by, isEachSecond] = [this.#nameOf(node), this.#function, this.#isEachSecond];
    this.found.lessens.push({ name, isOne, by, isEachSecond });
  }

  #reckon(operator: string, left: AnyNode, right: AnyNode): void {
    for (const [one, other] of [
      [left, right],
      [right, left],
    ] as const) {
      // `column * (brickWidth + gap)`
      const names = /[*%]/.test(operator) ? this.#namesIn(one) : [this.#nameOf(one)];
      for (const name of names) {
        if (name.length > 0) this.found.reckons.push({ operator, name, other });
      }
    }
  }

  #call(callee: AnyNode, args: AnyNode[]): void {
    const [whose, method] =
      callee.type === 'MemberExpression' ? [callee.object, callee.property] : [null, callee];
    const does = method.type === 'Identifier' ? method.name : '';
    const [first, second] = args;
    const before = this.#isEachSecond;
    if (!whose && before) this.found.eachSecond.push(does);
    if (second && /^set(?:Interval|Timeout)$/.test(does)) {
      this.found.pauses.push(...this.#namesIn(second));
      this.#isEachSecond = isNumber(second, 1000);
      if (this.#isEachSecond && first?.type === 'Identifier')
        this.found.eachSecond.push(first.name);
    }
    if (whose) this.#draw(does, args);
    this.visit(callee);
    for (const each of args) {
      if (whose && /^(?:push|unshift)$/.test(does)) this.#fillIn(this.#nameOf(whose), each);
      else if (whose && GOES_THROUGH.test(does) && isFunction(each))
        this.#inside(each, undefined, this.#nameOf(whose));
      else this.visit(each);
    }
    this.#isEachSecond = before;
  }

  #draw(does: string, args: AnyNode[]): void {
    const names = args.flatMap((each) => this.#namesIn(each));
    if (does === 'beginPath') this.#outline = [];
    if (OUTLINES.test(does)) this.#outline.push(...names);
    const how = DRAWS.get(does);
    if (!how) return;
    const color = how === 'edge' ? this.#edge : this.#fill;
    const isOutline = does === 'fill' || does === 'stroke';
    const drawn = isOutline ? this.#outline : names;
    this.found.drawings.push({ how, color, names: drawn, by: this.#by });
  }

  #valueOf(node: AnyNode): Value {
    return { node, from: this.#nameOf(node) };
  }

  #nameOf(node: AnyNode): Name {
    if (node.type === 'Identifier') return this.#called.get(node.name) ?? wordsIn(node.name);
    if (node.type === 'ThisExpression') return this.#self;
    if (node.type !== 'MemberExpression') return [];
    const { object, property, computed } = node;
    const own = !computed && property.type === 'Identifier' ? wordsIn(property.name) : [];
    return [...this.#nameOf(object), ...own];
  }

  #namesIn(node: AnyNode): Name[] {
    const name = this.#nameOf(node);
    if (name.length > 0) return [name];
    return Object.values(node)
      .flat()
      .flatMap((child) => (typeof child?.type === 'string' ? this.#namesIn(child) : []));
  }
}

/** What belongs to a `BreakoutGame` is just the game's. */
function whoseIn(className: string): Name {
  return /(?:Game|Engine|Scene|App|Manager)$/.test(className) ? [] : wordsIn(className);
}

function isFunction(node: AnyNode): node is FunctionExpression | ArrowFunctionExpression {
  return node.type === 'FunctionExpression' || node.type === 'ArrowFunctionExpression';
}

/** `lives - 1`, also in `Math.max(0, lives - 1)`. */
function lessIn(node: AnyNode): BinaryExpression | null {
  if (node.type === 'BinaryExpression') return node.operator === '-' ? node : null;
  if (node.type !== 'CallExpression') return null;
  return node.arguments.map(lessIn).find(Boolean) ?? null;
}

export function isNumber(node: AnyNode, value?: number): node is Numeric {
  if (node.type !== 'Literal' || typeof node.value !== 'number') return false;
  return value === undefined || node.value === value;
}

export function isSame(one: Name, other: Name): boolean {
  return one.join() === other.join();
}
