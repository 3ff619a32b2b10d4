/** How many siblings of one kind stay, the more the tree is too long. */
const ALIKE = [10, 5, 2];

/**
 * A tree that does not fit loses what is much like its siblings, such as the twentieth house. Its end
 * stays: there stands what a game adds last, mostly the texts on its screen.
 */
export function fitTree(tree: string[], fits: (tree: string[]) => boolean): string[] {
  let shown = tree;
  for (const most of ALIKE) {
    if (fits(shown)) break;
    shown = withFewerAlike(tree, most);
  }
  return shown;
}

function withFewerAlike(tree: string[], most: number): string[] {
  const shown: string[] = [];
  /** For each open node, from the outermost in: how many children of each kind it has. */
  const kinds: Map<string, number>[] = [];
  let leftOut = Number.POSITIVE_INFINITY;
  let more = 0;
  const closeGap = () => {
    if (more > 0) shown.push(`${' '.repeat(leftOut)}... +${more} more like this`);
    leftOut = Number.POSITIVE_INFINITY;
    more = 0;
  };

  for (const line of tree) {
    const depth = line.search(/\S|$/);
    if (depth > leftOut) continue;
    kinds.length = depth + 1;
    const siblings = kinds[depth] ?? new Map<string, number>();
    kinds[depth] = siblings;
    const kind = kindOf(line);
    const count = (siblings.get(kind) ?? 0) + 1;
    siblings.set(kind, count);
    if (count > most) {
      if (depth < leftOut) closeGap();
      leftOut = depth;
      more += 1;
    } else {
      closeGap();
      shown.push(line);
    }
  }
  closeGap();
  return shown;
}

/** The class of a line's node, and its script. */
function kindOf(line: string): string {
  const [name, type = name, script = ''] = line.trim().split(' ');
  return script.startsWith('script=') ? `${type} ${script}` : type!;
}
