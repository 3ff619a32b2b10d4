import { isUtf8 } from 'node:buffer';
import {
  closeSync,
  lstatSync,
  mkdirSync,
  openSync,
  readdirSync,
  readSync,
  realpathSync,
  rmdirSync,
  type Stats,
  unlinkSync,
} from 'node:fs';
import { dirname, isAbsolute, join, relative, resolve, sep } from 'node:path';
import { holdsGame } from '../holds-game';
import {
  type ToolArgs,
  type ToolConnection,
  type ToolResult,
  textResult,
} from '../tool-connection';
import { applyEdit } from './apply-edit';
import { FILE_TOOLS } from './file-tools';
import { DEFAULT_FOLDER } from './games-folder';
import { cameWithImport, isImportNote } from './imported-game';
import {
  isHiddenFolder,
  isNoText,
  isOwnFolder,
  isProgram,
  LIMITS,
  SandboxError,
  shownPath,
  splitPath,
} from './path-rules';
import { putFile } from './put-file';

export interface ListingEntry {
  /** Relative to the project, with `/` between components; a folder's path ends with one. */
  path: string;
  type: 'file' | 'dir' | 'link (ignored)';
  /** Of a file, in bytes. */
  size?: number;
}

interface ResolveOptions {
  /** An empty path stands for the project folder itself. */
  allowRoot?: boolean;
  /** Refuses the folders that belong to Godot and to this application. */
  forWrite?: boolean;
}

type FileTool =
  'list_files' | 'read_file' | 'write_file' | 'edit_file' | 'delete_file' | 'make_dir';

const byName = new Intl.Collator('en').compare;

/**
 * The one door to a game's folder. Nothing that goes through it leaves the folder, follows a link,
 * writes a program or lets the project grow past its limits.
 */
export class FileSandbox implements ToolConnection {
  static readonly TOOLS = FILE_TOOLS;

  readonly connected = true;
  readonly tools = FileSandbox.TOOLS;
  readonly root: string;
  /** The folder with all links resolved, as `ensureRoot` found it last. */
  realRoot: string;
  /** Told of every path just before it changes; `dir` for a folder about to be made. */
  beforeChange?: (path: string, options?: { dir?: boolean }) => void;

  constructor(root: string = DEFAULT_FOLDER) {
    this.root = resolve(root);
    this.realRoot = this.root;
  }

  /** Makes the folder when it is missing and answers its real path. */
  ensureRoot(): string {
    if (look(this.root)?.isSymbolicLink()) {
      throw new SandboxError('The project folder itself is a shortcut/link. Pick a normal folder.');
    }
    mkdirSync(this.root, { recursive: true });
    this.realRoot = realpathSync.native(this.root);
    return this.realRoot;
  }

  /** The absolute path of a project path, or a `SandboxError`. */
  resolve(path: unknown, { allowRoot = false, forWrite = false }: ResolveOptions = {}): string {
    this.ensureRoot();
    const parts = splitPath(path);
    if (parts.length === 0) {
      if (!allowRoot) throw new SandboxError('A file path is required.');
      return this.realRoot;
    }
    if (forWrite) refuseOwnFolder(parts[0]!);
    if (holdsGame(join(this.realRoot, parts[0]!))) {
      throw new SandboxError(`The ${parts[0]} folder belongs to another game.`);
    }
    const target = join(this.realRoot, ...parts);
    if (!this.holds(target)) throw outside();
    if (isImportNote(this.realRoot, this.rel(target))) {
      throw new SandboxError(
        `${parts[0]} belongs to the import from Roblox. Put data of your own somewhere else, like "data/".`,
      );
    }
    this.checkExisting(parts, forWrite);
    return target;
  }

  /** The path relative to the project, with `/` between components; `.` for the project itself. */
  rel(path: string): string {
    return relative(this.realRoot, path).split(sep).join('/') || '.';
  }

  /** Adds what lies in `dir` and below to `out`, until that holds `cap` entries. */
  walk(dir: string, out: ListingEntry[], cap: number): void {
    if (out.length >= cap) return;
    for (const entry of this.scan(dir)) {
      out.push(entry);
      if (out.length >= cap) return;
    }
  }

  /** Files and bytes of the project, without what an import brought; counting stops at the first file too many. */
  stats(): { files: number; bytes: number } {
    let files = 0;
    let bytes = 0;
    for (const entry of this.scan(this.ensureRoot())) {
      if (entry.type !== 'file' || cameWithImport(this.realRoot, entry.path)) continue;
      files++;
      bytes += entry.size ?? 0;
      if (files > LIMITS.maxFiles) break;
    }
    return { files, bytes };
  }

  async callTool(name: string, args?: ToolArgs): Promise<ToolResult> {
    if (!isFileTool(name)) return textResult(`Unknown tool ${name}`, true);
    try {
      return textResult(this[name](args ?? {}));
    } catch (error) {
      if (error instanceof SandboxError) return textResult(error.message, true);
      const { code, message } = error as NodeJS.ErrnoException;
      return textResult(`File error: ${code ?? message}`, true);
    }
  }

  list_files({ path }: ToolArgs): string {
    const target = this.resolve(path, { allowRoot: true });
    const info = look(target);
    if (!info) return `Folder "${shownPath(path)}" does not exist yet.`;
    if (!info.isDirectory()) {
      throw new SandboxError(`"${shownPath(path)}" is a file, not a folder.`);
    }
    const entries: ListingEntry[] = [];
    this.walk(target, entries, LIMITS.maxFiles);
    const all = entries.filter((entry) => !isSideFile(entry));
    if (all.length === 0) return 'The folder is empty (nothing built yet).';
    const isLong =
      target === this.realRoot &&
      (all.length > LIMITS.listEntries ||
        all.map(listingLine).join('\n').length > LIMITS.listLength);
    // Among hundreds of pictures nobody would find the game's own scripts.
    const own = all
      .filter(({ path }) => !isNoText(path) && !path.startsWith('addons/'))
      .sort((a, b) => Number(a.type === 'dir') - Number(b.type === 'dir'));
    const shown = isLong && own.length > 0 ? own : all;
    const lines = shown.slice(0, LIMITS.listEntries).map(listingLine);
    if (shown === own) {
      lines.push(
        '...(only the game’s own texts and folders; list a folder to see what else is in it)',
      );
    }
    if (shown.length > lines.length || entries.length >= LIMITS.maxFiles) {
      lines.push('...(list cut off)');
    }
    return lines.join('\n');
  }

  read_file({ path }: ToolArgs): string {
    const { bytes, size } = this.readStart(path);
    if (bytes.includes(0)) return `(binary file, ${size} bytes, not shown)`;
    const text = bytes.toString('utf8');
    return size > bytes.length ? `${text}\n...[file cut off at ${LIMITS.readBytes} bytes]` : text;
  }

  write_file({ path, content }: ToolArgs): string {
    if (typeof content !== 'string') throw new SandboxError('content must be text.');
    const target = this.resolve(path, { forWrite: true });
    this.refuseNewGame(target);
    if (isProgram(target)) {
      throw new SandboxError(
        'That kind of file is not allowed. Use Godot files like .gd, .tscn, .tres, .godot, .cfg, .json, .md, .txt, .svg.',
      );
    }
    const size = Buffer.byteLength(content);
    if (size > LIMITS.writeBytes) {
      throw new SandboxError(
        'That file is too big (max 512 KB). Split it into smaller scripts or scenes.',
      );
    }
    const old = look(target);
    if (old && !old.isFile()) throw new SandboxError(`"${shownPath(path)}" is a folder.`);
    if (!old && cameWithImport(this.realRoot, this.rel(dirname(target)))) {
      throw new SandboxError(
        'That folder holds what came from Roblox. Put new files somewhere else, like "scripts/".',
      );
    }
    this.checkRoom(size, old);

    this.beforeChange?.(target);
    putFile(target, content);
    return `${old ? 'Updated' : 'Created'} ${this.rel(target)} (${size} bytes)`;
  }

  edit_file({ path, find, replace }: ToolArgs): string {
    const label = shownPath(path);
    const { bytes, size } = this.readStart(path);
    // Text in another encoding would come back damaged, so it counts as binary.
    if (bytes.includes(0) || size > bytes.length || !isUtf8(bytes)) {
      throw new SandboxError(
        `"${label}" cannot be edited in parts (binary or too big). Use write_file.`,
      );
    }
    const edit = applyEdit(bytes.toString('utf8'), asText(find), asText(replace), label);
    if ('error' in edit) throw new SandboxError(edit.error);
    this.write_file({ path, content: edit.text });
    return `Edited ${label} (${edit.how}; now ${edit.text.split('\n').length} lines)`;
  }

  delete_file({ path }: ToolArgs): string {
    const target = this.resolve(path, { forWrite: true });
    const info = look(target);
    if (!info) return `"${shownPath(path)}" was already gone.`;
    const isFolder = info.isDirectory();
    if (isFolder && readdirSync(target).length > 0) {
      throw new SandboxError('Only empty folders can be deleted. Delete the files inside first.');
    }
    this.beforeChange?.(target);
    if (isFolder) rmdirSync(target);
    else unlinkSync(target);
    return `Deleted ${isFolder ? 'empty folder ' : ''}${this.rel(target)}`;
  }

  make_dir({ path }: ToolArgs): string {
    const target = this.resolve(path, { forWrite: true });
    this.refuseNewGame(target);
    if (!look(target)) this.beforeChange?.(target, { dir: true });
    mkdirSync(target, { recursive: true });
    return `Folder ready: ${this.rel(target)}/`;
  }

  /** A folder with one of these is a game of its own, and closed to this one from then on. */
  private refuseNewGame(target: string): void {
    const [, ...below] = this.rel(target).toLowerCase().split('/');
    const name = below.find((part) => part === 'project.godot' || part === '.bvl');
    if (name) throw new SandboxError(`${name} belongs at the top of the project only.`);
  }

  private holds(path: string): boolean {
    const inside = relative(this.realRoot, path);
    return !inside.startsWith('..') && !isAbsolute(inside);
  }

  private checkExisting(parts: string[], forWrite: boolean): void {
    let path = this.realRoot;
    for (const part of parts) {
      path = join(path, part);
      const info = look(path);
      if (!info) return;
      if (info.isSymbolicLink()) {
        throw new SandboxError('Links/shortcuts inside the project folder are not allowed.');
      }
      const real = realpathSync.native(path);
      if (!this.holds(real)) throw outside();
      // Windows also opens `.bvl-undo` under its short name, `BVL-UN~1`.
      if (forWrite) refuseOwnFolder(relative(this.realRoot, real).split(sep)[0]!);
    }
  }

  private checkRoom(size: number, old: Stats | undefined): void {
    const { files, bytes } = this.stats();
    if (!old && files >= LIMITS.maxFiles) {
      throw new SandboxError('The project has too many files.');
    }
    if (bytes + size - (old?.size ?? 0) > LIMITS.projectBytes) {
      throw new SandboxError('The project folder is full (50 MB limit).');
    }
  }

  private readStart(path: unknown): { bytes: Buffer; size: number } {
    const target = this.resolve(path);
    const info = look(target);
    if (!info) throw new SandboxError(`"${shownPath(path)}" does not exist.`);
    if (!info.isFile()) throw new SandboxError(`"${shownPath(path)}" is not a file.`);
    const bytes = Buffer.alloc(Math.min(info.size, LIMITS.readBytes));
    const file = openSync(target, 'r');
    try {
      return { bytes: bytes.subarray(0, readSync(file, bytes)), size: info.size };
    } finally {
      closeSync(file);
    }
  }

  /**
   * Everything below `dir`, depth first, but no notes of Godot beside pictures and sounds: there is one for
   * each. A folder that cannot be read holds nothing.
   */
  private *scan(dir: string): Generator<ListingEntry> {
    for (const name of namesIn(dir)) {
      const atTop = dir === this.realRoot;
      if (isHiddenFolder(name) || (atTop && isImportNote(dir, name))) continue;
      const path = join(dir, name);
      // Not by the folder's own listing: in that, Windows shows what OneDrive keeps as links.
      const info = look(path);
      if (info?.isDirectory()) {
        if (atTop && holdsGame(path)) continue;
        yield { path: `${this.rel(path)}/`, type: 'dir' };
        const isClosed = name === '.godot' || cameWithImport(this.realRoot, this.rel(path));
        // Whoever asks for an imported folder itself gets to see what lies in it.
        if (!isClosed || cameWithImport(this.realRoot, this.rel(dir))) yield* this.scan(path);
      } else if (info?.isSymbolicLink()) {
        yield { path: this.rel(path), type: 'link (ignored)' };
      } else if (info?.isFile() && !name.endsWith('.import')) {
        yield { path: this.rel(path), type: 'file', size: info.size };
      }
    }
  }
}

function namesIn(dir: string): string[] {
  try {
    return readdirSync(dir).sort(byName);
  } catch {
    return [];
  }
}

/** What lies at a path, links not followed; none when nothing does. */
function look(path: string): Stats | undefined {
  return lstatSync(path, { throwIfNoEntry: false });
}

function refuseOwnFolder(name: string): void {
  if (!isOwnFolder(name)) return;
  throw new SandboxError(`The ${name} folder belongs to Godot/Vellumo. Do not change files there.`);
}

function outside(): SandboxError {
  return new SandboxError('That path is outside the project folder.');
}

function isFileTool(name: string): name is FileTool {
  return FILE_TOOLS.some((tool) => tool.name === name);
}

/** What Godot writes beside each script and shader: of no use to the AI. */
function isSideFile(entry: ListingEntry): boolean {
  return entry.type === 'file' && entry.path.endsWith('.uid');
}

function listingLine({ path, type, size }: ListingEntry): string {
  if (type === 'file') return `${path}  (${size} bytes)`;
  return type === 'dir' ? path : `${path}  [${type}]`;
}

function asText(value: unknown): string {
  return String(value ?? '');
}
