/** What panels show and share: who changes it redraws them all. Lives as long as the page. */
export function createState<State extends object>(first: State) {
  const current = { ...first };
  const watchers: { draw: () => void; keys: readonly (keyof State)[] }[] = [];
  return {
    /** Always the current values; changed only through `change`. */
    state: current as Readonly<State>,

    /** Takes new values and redraws what shows them. */
    change(values: Partial<State>): void {
      const changed = (Object.keys(values) as (keyof State)[]).filter(
        (key) => values[key] !== undefined && values[key] !== current[key],
      );
      for (const key of changed) Object.assign(current, { [key]: values[key] });
      for (const { draw, keys } of watchers) {
        if (changed.some((key) => keys.length === 0 || keys.includes(key))) draw();
      }
    },

    /** Draws now and after every change; with `keys`, only after a change of one of these. */
    watch(draw: () => void, ...keys: (keyof State)[]): void {
      watchers.push({ draw, keys });
      draw();
    },
  };
}
