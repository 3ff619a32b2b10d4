import { execFile } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';

const TIMEOUT_MS = 30_000;
const MAX_OUTPUT = 1024 * 1024;
const LOADED = 'KIT_RUNTIME_IMPORT_OK';

const PROJECT = `config_version=5

[application]

config/name="KIT connection check"

[rendering]

renderer/rendering_method="gl_compatibility"
`;

const script = (model: string) => `extends SceneTree


func _initialize() -> void:
	var document := GLTFDocument.new()
	var state := GLTFState.new()
	var bytes := FileAccess.get_file_as_bytes("${model}")
	if document.append_from_buffer(bytes, "res://", state) != OK:
		quit(2)
		return
	var scene := document.generate_scene(state)
	if scene == null:
		quit(3)
		return
	root.add_child(scene)
	print("${LOADED}")
	scene.free()
	quit(0)
`;

/**
 * Has Godot load a model of the project as a running game would. The project is the check's own, so no
 * game that is open is touched, and no window that plays one is closed.
 */
export async function loadInGodot(exe: string, project: string, model: string): Promise<void> {
  writeFileSync(join(project, 'project.godot'), PROJECT);
  writeFileSync(join(project, 'runtime_check.gd'), script(model));
  const log = join(project, 'godot.log');
  const data = join(project, 'godot-data');
  const args = ['--headless', '--path', project, '--script', 'runtime_check.gd', '--log-file', log];
  const { stdout, stderr } = await promisify(execFile)(exe, args, {
    timeout: TIMEOUT_MS,
    killSignal: 'SIGKILL',
    maxBuffer: MAX_OUTPUT,
    windowsHide: true,
    // Where Godot keeps its data on Windows, and on Linux.
    env: { ...process.env, APPDATA: data, XDG_DATA_HOME: data },
  });
  const output = stdout + stderr;
  // "SCRIPT ERROR:" holds it too.
  if (!output.includes(LOADED) || output.includes('ERROR:')) {
    throw new Error('KIT model did not pass the Godot runtime import check.');
  }
}
