import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { writeBuilderGame } from '../helpers/builder-game';
import { openDisplay } from '../helpers/display';
import { newFolder } from '../helpers/folder';
import type { Report } from './report';

const run = promisify(execFile);

/** One game of each kind, with many to draw. */
const WISHES = [
  'a unicorn collects stars with 3 cows and a puppy',
  'a frog hops over lava with 2 ghosts',
  'racing game',
  'zombie game',
  'scary maze',
];

/** Tells the processor time of a frame, of all threads, once the game runs. */
const WATCH = `extends Node
var frames := 0
var before := 0.0
func _ready() -> void:
	DisplayServer.window_set_vsync_mode(DisplayServer.VSYNC_DISABLED)
func used() -> float:
	var told := FileAccess.open("/proc/self/stat", FileAccess.READ).get_line().split(") ")[1].split(" ")
	return (float(told[11]) + float(told[12])) * 10.0
func _process(_delta: float) -> void:
	frames += 1
	if frames == 40:
		before = used()
	if frames == 120:
		print("FRAME %f" % ((used() - before) / 80.0))
		get_tree().quit()
`;

/** What a frame of the small builder's 3D games costs without a graphics card, beside the bare Baseplate. */
export default async function smallBuilder(report: Report): Promise<void> {
  const display = await openDisplay();
  const folder = newFolder();
  const frameMs = async (wish: string) => {
    const root = join(folder, wish || 'baseplate');
    writeBuilderGame(root, wish, { autoload: { 'watch.gd': WATCH } });
    const args = ['--path', root, '--fixed-fps', '20', '--resolution', '960x540'];
    const { stdout } = await run('godot', args, { env: display.env });
    const ms = Number(/^FRAME (.+)$/m.exec(stdout)?.[1]);
    if (!ms) throw new Error(`${wish}: ${stdout}`);
    return ms;
  };
  try {
    const bare = await frameMs('');
    for (const wish of WISHES) {
      report(
        `“${wish}”, beside the bare Baseplate`,
        (await frameMs(wish)) / bare,
        'times',
        'at most 2',
      );
    }
  } finally {
    display.close();
  }
}
