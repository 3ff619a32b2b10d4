import type { Dialogs, FileFilter } from '../desktop';
import { run } from './system';

interface Asked {
  title: string;
  filters?: FileFilter[];
  startIn?: string;
  folder?: boolean;
}

/** The system's own file dialogs, as its small programs open them. `afterwards` runs when one has closed. */
export function systemDialogs(afterwards: () => void): Dialogs {
  const ask = async (asked: Asked) => {
    try {
      return await pick(asked);
    } finally {
      afterwards();
    }
  };
  return {
    openFile: (options) => ask(options),
    chooseFolder: (options) => ask({ ...options, folder: true }),
  };
}

async function pick(asked: Asked): Promise<string | null> {
  const programs =
    process.platform === 'win32'
      ? [powershell]
      : process.platform === 'darwin'
        ? [osascript]
        : [zenity, kdialog];
  for (const program of programs) {
    const ran = await program(asked);
    if (ran) return ran.code === 0 ? ran.output.replace(/\r?\n$/, '') || null : null;
  }
  throw new Error('No file dialog could open. Install zenity or kdialog, then try again.');
}

function zenity({ title, filters = [], startIn, folder }: Asked) {
  return run('zenity', [
    '--file-selection',
    `--title=${title}`,
    ...(folder ? ['--directory'] : []),
    // With its last slash it is a folder to start in; without one, a file to choose.
    ...(startIn ? [`--filename=${startIn.replace(/\/*$/, '/')}`] : []),
    ...filters.map(
      ({ name, extensions }) => `--file-filter=${name} | ${patterns(extensions, ' ')}`,
    ),
  ]);
}

function kdialog({ title, filters = [], startIn = '', folder }: Asked) {
  const wanted = filters.map(({ name, extensions }) => `${name} (${patterns(extensions, ' ')})`);
  return run('kdialog', [
    '--title',
    title,
    ...(folder
      ? ['--getexistingdirectory', startIn]
      : ['--getopenfilename', startIn, wanted.join('\n')]),
  ]);
}

/** Texts go in by the environment: there they stay texts, whatever characters they hold. */
function powershell({ title, filters = [], startIn = '', folder }: Asked) {
  const script = folder
    ? `$d = New-Object System.Windows.Forms.FolderBrowserDialog; $d.Description = $env:BVL_TITLE; $d.SelectedPath = $env:BVL_START; $chosen = { $d.SelectedPath }`
    : `$d = New-Object System.Windows.Forms.OpenFileDialog; $d.Title = $env:BVL_TITLE; $d.InitialDirectory = $env:BVL_START; $d.Filter = $env:BVL_FILTER; $chosen = { $d.FileName }`;
  const whole = `[Console]::OutputEncoding = [Text.Encoding]::UTF8; Add-Type -AssemblyName System.Windows.Forms; ${script}; $over = New-Object System.Windows.Forms.Form -Property @{ TopMost = $true }; if ($d.ShowDialog($over) -eq 'OK') { & $chosen } else { exit 1 }`;
  return run('powershell', ['-NoProfile', '-STA', '-Command', whole], {
    BVL_TITLE: title,
    BVL_START: startIn,
    BVL_FILTER: filters
      .map(({ name, extensions }) => `${name}|${patterns(extensions, ';')}`)
      .join('|'),
  });
}

function osascript({ title, filters = [], startIn = '', folder }: Asked) {
  const types = filters.flatMap(({ extensions }) => extensions).filter((type) => type !== '*');
  const script = `function run([title, startIn, folder, ...types]) {
    const app = Application.currentApplication();
    app.includeStandardAdditions = true;
    app.activate();
    const options = { withPrompt: title };
    if (startIn) options.defaultLocation = Path(startIn);
    if (types.length) options.ofType = types;
    return String(folder ? app.chooseFolder(options) : app.chooseFile(options));
  }`;
  return run('osascript', [
    '-l',
    'JavaScript',
    '-e',
    script,
    title,
    startIn,
    folder ? 'folder' : '',
    ...(folder ? [] : types),
  ]);
}

function patterns(extensions: string[], between: string): string {
  // "*" means every file, and programs outside Windows have no extension.
  return extensions.map((each) => (each === '*' ? '*' : `*.${each}`)).join(between);
}
