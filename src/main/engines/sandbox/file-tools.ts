/*
 * Declares the file tools as plain data, and the same list decides which calls are let through:
 * `FileSandbox.callTool` looks a name up here and then runs its own method of that name. An entry
 * therefore needs a method spelled exactly alike, and a method without an entry cannot be called
 * as a tool.
 */
import type { ToolDescriptor } from '../tool-connection';

/** The file tools as the AI sees them. */
export const FILE_TOOLS: ToolDescriptor[] = [
  tool(
    'list_files',
    'List files and folders in the Godot project folder (recursively). Use "" for the whole project.',
    { path: 'Folder inside the project, e.g. "" or "scenes"' },
    [],
  ),
  tool('read_file', 'Read a text file from the project folder.', {
    path: 'File path inside the project, e.g. "player.gd"',
  }),
  tool(
    'write_file',
    'Create or overwrite a text file in the project folder (folders are created as needed). Max 512 KB per file.',
    {
      path: 'File path inside the project, e.g. "scenes/main.tscn"',
      content: 'The full file content',
    },
  ),
  tool(
    'edit_file',
    'Change part of a text file: replace the exact text "find" (copied from read_file, with the same tabs; it must appear exactly once) with "replace". Use it for changes to existing files instead of rewriting the whole file.',
    {
      path: 'File path inside the project, e.g. "player.gd"',
      find: 'The exact text to replace (appears once; include a few lines around the change).',
      replace: 'The new text.',
    },
  ),
  tool('delete_file', 'Delete one file (or an empty folder) in the project folder.', {
    path: 'File path inside the project',
  }),
  tool('make_dir', 'Create a folder in the project folder.', {
    path: 'Folder path inside the project',
  }),
];

/**
 * Without a fourth argument every key of `texts` is required. `list_files` passes `[]`, so its
 * `path` may be missing, which the sandbox reads as the project folder.
 */
function tool(
  name: string,
  description: string,
  texts: Record<string, string>,
  required = Object.keys(texts),
): ToolDescriptor {
  // `{ path: 'x' }` becomes `{ path: { type: 'string', description: 'x' } }`.
  const properties = Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [key, { type: 'string', description: text }]),
  );
  return { name, description, inputSchema: { type: 'object', properties, required } };
}
