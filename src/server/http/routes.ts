/** Where a path has come to, piece by piece. */
interface Step<Target> {
  pieces: Map<string, Step<Target>>;
  /** Goes on from any other piece, for a `:name`. */
  named?: Step<Target>;
  /** What stands at this path, by method. */
  ends: Map<string, End<Target>>;
}

interface End<Target> {
  route: string;
  target: Target;
  /** Each `:name` with the place of its piece. */
  names: [name: string, at: number][];
}

export type Find<Target> = (
  method: string,
  path: string,
) => { route: string; target: Target; params: Record<string, string> } | undefined;

/**
 * Finds what the tables have for a request. Their keys are a method and a path, such as
 * `GET /groups/:id`. A piece that is written out goes before a `:name`, whatever their order; a route
 * that stands twice is an error.
 */
export function routeFinder<Target>(tables: Record<string, Target>[]): Find<Target> {
  const start = newStep<Target>();
  for (const [route, target] of tables.flatMap((table) => Object.entries(table))) {
    const [method = '', path = ''] = route.split(' ');
    const pieces = path.split('/');
    const { ends } = pieces.reduce(stepTo, start);
    const other = ends.get(method);
    if (other) throw new Error(`Two routes answer the same requests: ${other.route}, ${route}`);
    const names = pieces.flatMap((piece, at): End<Target>['names'] =>
      piece.startsWith(':') ? [[piece.slice(1), at]] : [],
    );
    ends.set(method, { route, target, names });
  }

  return (method, path) => {
    const pieces = decoded(path);
    const end = pieces && follow(start, pieces, method);
    if (!end) return;
    const params = Object.fromEntries(end.names.map(([name, at]) => [name, pieces[at]!]));
    return { route: end.route, target: end.target, params };
  };
}

function newStep<Target>(): Step<Target> {
  return { pieces: new Map(), ends: new Map() };
}

function stepTo<Target>(from: Step<Target>, piece: string): Step<Target> {
  if (piece.startsWith(':')) {
    from.named ??= newStep();
    return from.named;
  }
  const step = from.pieces.get(piece) ?? newStep<Target>();
  from.pieces.set(piece, step);
  return step;
}

function follow<Target>(
  step: Step<Target>,
  pieces: string[],
  method: string,
  at = 0,
): End<Target> | undefined {
  const piece = pieces[at];
  if (piece === undefined) return step.ends.get(method);
  const literal = step.pieces.get(piece);
  return (
    (literal && follow(literal, pieces, method, at + 1)) ??
    (piece && step.named ? follow(step.named, pieces, method, at + 1) : undefined)
  );
}

function decoded(path: string): string[] | null {
  try {
    return path.split('/').map(decodeURIComponent);
  } catch {
    return null;
  }
}
