import type { Edit } from '../../code/edits';

export const PROJECT = 'project.godot';

/** A new line at the end of a section: autoloads may need each other in their order. */
export function lineIn(project: string, section: string, line: string): Edit {
  const header = `[${section}]`;
  const [before = '', rest] = project.split(new RegExp(`(?<=^\\[${section}\\])`, 'm'));
  if (rest === undefined) {
    const at = project.trimEnd().length;
    return { at, end: at, text: `\n\n${header}\n\n${line}` };
  }
  const [own = ''] = rest.split(/^\[/m);
  const at = before.length + own.trimEnd().length;
  return { at, end: at, text: `${own.trim() ? '' : '\n'}\n${line}` };
}
