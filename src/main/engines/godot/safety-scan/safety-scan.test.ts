import { createHash } from 'node:crypto';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder, writeFiles } from '../../../../../test/helpers/folder';
import { measureWork } from '../../../../../test/helpers/processes';
import { runsInEditor, scanProject } from '.';

const PROGRAMS = 'runs other programs or changes the computer';
const NETWORK = 'uses the network';
const OUTSIDE = 'opens files outside the game folder';
const CHANGES = 'changes files outside the game folder';
const NATIVE = 'loads native code';

/** A scene whose embedded script stops a program, as Godot saves it when it packs scenes: 3 blocks. */
const PACKED_SCENE = Buffer.from(
  [
    'UlNDQwIAAAAAEAAA5SQAAOEAAAApAAAABgEAACi1L/1gAA+9BgCiyiUskClpDP///////49l8L1vs1fiA5FtUvZ+2v',
    '7q9HBTAZjrSUCD3/ALwYB/hFKQJh2MxUKZqjUPuJBryhKBPDRSqUvM2ihZNNkE83IVTvQbxzc8R4idqMQwQMIPDk1y',
    'kZ4ICceJ/Ap/gMGpUW6sSL+yAxvk1stQi/ASgylSi0VJl4vsqfsXfoI3foF1dT2pGEtR/AcF/8AHGACXBsoTWD0UbS',
    'MMC13XEfGCDXKPhhMbA4wynNSdr61oIYwwNxCqVKvGrjnMD99H3A6AEcBpuLd2TmMACyi1L/1gAA/9AACoZCIpCglw',
    'cmludCgicGFkZGluZyAlAgDgB8oLewsTKLUv/WDlA+UHAJILJyyAS9IYMzADK0VRFEUy1u777MnfJrZIbdLFahcgjC',
    'CV2ldSA5fW39rEtrUtBRCWxiKwSdlKg0R7ja06+VRcU8wfAfWinXo3oQ0KBg5U547JLDG1zUjISUyST1iYtT1dp/FD',
    'ElNEU7oQ+wv+H8wsMW5/gn/gl/wKf8APcG6iBvOCbuI/OFJ5oDyPXhwaiaUgkQqDDROLVcRTDKWtBiggYIIxddoBAp',
    'kSFwP67RLRen/JjE1kEcJPQHMHmVggJcABbwCbiyH1ROQAAGa6Af0DHADyloVhBpAF4glwvlG5ZAvAXFfchREY4OMO',
    '0VMRjUiLugHZPgmkxiPCF1JTQ0M=',
  ].join(''),
  'base64',
);

let root: string;
beforeEach(() => {
  root = newFolder();
});

function put(path: string, content: string | Buffer) {
  writeFiles(root, { [path]: content });
}

test.each<[script: string, findings: string[]]>([
  ['OS.execute("calc", [])', [`1: ${PROGRAMS}`]],
  ['extends Node\n\tOS . kill (7)', [`2: ${PROGRAMS}`]],
  ['os.execute("calc", [])', []],
  ['# OS.execute("calc", [])', []],
  ['modulate = Color("#ff0000"); OS.execute("calc", [])', [`1: ${PROGRAMS}`]],
  ['var s = """\n# """; OS.shell_open("x")', [`2: ${PROGRAMS}`]],
  ['var s = "one\n# two "; OS.shell_open("x")', [`2: ${PROGRAMS}`]],
  [`var s = 'it\\'s' # OS.kill(1)`, []],
  ['var s = "" # OS.kill(1)', []],
  ['var http: HTTPRequest', [`1: ${NETWORK}`]],
  ['var m = GDExtensionManager', []],
  ['HTTPRequest.new(); x.load_library("y")', [`1: ${NETWORK}`, `1: ${NATIVE}`]],
  ['FileAccess.open("user://save.json", FileAccess.WRITE)', []],
  ['FileAccess.open(path, FileAccess.READ)', []],
  ['FileAccess.open("C:/Users/x", FileAccess.READ)', [`1: ${OUTSIDE}`]],
  ["DirAccess.open( r'C:\\Users')", [`1: ${OUTSIDE}`]],
  ['FileAccess.open("user://../../x", FileAccess.READ)', [`1: ${OUTSIDE}`]],
  ['load("res://scenes/../../other/evil.gd")', [`1: ${OUTSIDE}`]],
  ['$"../Player".hide(); print("res://a... b"); get_node("../..")', []],
  ['print("it\'s"); preload("../evil.gd")', [`1: ${OUTSIDE}`]],
  ['load("levels/../../evil.gd"); load("levels/../fine.gd")', [`1: ${OUTSIDE}`]],
  ['get_node("../Armature/Skeleton3D:Bone.left")', []],
  ['DirAccess.remove_absolute(path)', [`1: ${CHANGES}`]],
])('script %j', async (script, findings) => {
  put('player.gd', script);
  expect(await scanProject(root)).toEqual(findings.map((finding) => `player.gd:${finding}`));
});

test.each<[file: string, content: string | Buffer, finding: string]>([
  [
    'main.tscn',
    '[sub_resource type="GDScript" id="1"]\nscript/source = "# \nFileAccess.open(\\"/etc/x\\", 1)"',
    `main.tscn:3: ${OUTSIDE}`,
  ],
  ['main.tscn', 'text = "#1"\nx = "# OS.execute(1)"', `main.tscn:2: ${PROGRAMS}`],
  ['main.tscn', '[ext_resource path="res://../evil.gd" id="1"]', `main.tscn:1: ${OUTSIDE}`],
  ['main.tscn', '[ext_resource path="../evil.gd" id="1"]', `main.tscn:1: ${OUTSIDE}`],
  ['a/b.gd', 'preload("../fine.gd")\nextends "../../evil.gd"', `a/b.gd:2: ${OUTSIDE}`],
  // Unlike the others, load() begins at the top of the game.
  ['a/b.gd', 'load("../evil.gd")', `a/b.gd:1: ${OUTSIDE}`],
  ['a.res', Buffer.from('RSRC\0\0\0\0\x0b\0\0\0../evil.gd\0'), `a.res: ${OUTSIDE}`],
  ['project.godot', '[autoload]\nX="*res://../evil.gd"', `project.godot:2: ${OUTSIDE}`],
  ['x.tscn.remap', '[remap]\npath="res://../evil.scn"', `x.tscn.remap:2: ${OUTSIDE}`],
  ['x.gd.remap', '[remap]\npath="res://notes.txt"', 'x.gd.remap: native code file'],
  ['model.escn', '[node type="HTTPRequest"]', `model.escn:1: ${NETWORK}`],
  ['level.dat', PACKED_SCENE, `level.dat: ${PROGRAMS}`],
  ['a.res', Buffer.from('RSRC\0\0\0\0\x0c\0\0\0HTTPRequest\0'), `a.res: ${NETWORK}`],
  ['a.res', Buffer.from('RSRC\0\0\0\0\x0d\0\0\0C:/Users/mia\0'), `a.res: ${OUTSIDE}`],
  ['a.res', PACKED_SCENE.subarray(0, 300), 'a.res: packed resource that cannot be checked'],
  ['bin/Thing.DLL', '', 'bin/Thing.DLL: native code file'],
  ['compiled.gdc', '', 'compiled.gdc: native code file'],
  ['scenes/.godot/x.gd', 'OS.kill(1)', `scenes/.godot/x.gd:1: ${PROGRAMS}`],
  [`${'d/'.repeat(20)}x.gd`, 'OS.kill(1)', `${'d/'.repeat(20)}x.gd:1: ${PROGRAMS}`],
])('%s is found out', async (file, content, finding) => {
  put(file, content);
  expect(await scanProject(root)).toEqual([finding]);
});

test('its own folders and pictures are passed over', async () => {
  for (const folder of ['.godot', '.bvl', '.bvl-undo']) put(`${folder}/x.gd`, 'OS.kill(1)');
  put('picture.png', 'OS.kill(1)');
  // What looks like a text among the numbers of a model.
  put('model.res', Buffer.from('RSRC\0\0\0\0\x1f\x85\xeb\x01C:/\xa4\xc1f\xe6@\x02', 'latin1'));
  expect(await scanProject(root)).toEqual([]);
});

test.skipIf(process.platform !== 'linux')(
  'a name that is no text is told with advice',
  async () => {
    for (const name of ['caf\xe9.gd', 'caf\xe9.png']) {
      writeFileSync(Buffer.from(join(root, name), 'latin1'), 'extends Node');
    }
    mkdirSync(Buffer.from(join(root, 'b\xe4r'), 'latin1'));
    put('caf\uFFFD.txt', 'fine');
    const findings = await scanProject(root);
    expect(findings).toHaveLength(3);
    expect(findings[0]).toMatch(/^b\uFFFDr: has a name that cannot be read\. Give it a new one/);
    expect(await runsInEditor(root)).toBe(true);
  },
);

test('a trusted file passes only as it was shipped', async () => {
  const script = 'var http: HTTPRequest';
  const trusted = new Map([
    ['addons/net/net.gd', createHash('sha256').update(script).digest('hex')],
  ]);
  for (const game of ['', 'Game-2/', 'copies/Game-3/']) put(`${game}addons/net/net.gd`, script);
  expect(await scanProject(root, { trusted })).toEqual([]);
  put('my-net.gd', script);
  expect(await scanProject(root, { trusted })).toEqual([`my-net.gd:1: ${NETWORK}`]);
  rmSync(join(root, 'my-net.gd'));
  put('addons/net/net.gd', `${script}\n`);
  expect(await scanProject(root, { trusted })).toEqual([`addons/net/net.gd:1: ${NETWORK}`]);
});

test('another game is scanned by itself, and closed to this one', async () => {
  put('Game-2/main.gd', 'OS.kill(1)');
  expect(await scanProject(root)).toEqual([`Game-2/main.gd:1: ${PROGRAMS}`]);
  const isOtherGame = (folder: string) => folder === 'Game-2';
  expect(await scanProject(root, { isOtherGame })).toEqual([]);
  put('a/b.gd', 'load("res://./game-2/main.gd")\npreload("../Game-2/main.gd")\nprint("game-2")');
  const reason = "names a file in a hidden folder, or in another game's";
  expect(await scanProject(root, { isOtherGame })).toEqual([
    `a/b.gd:1: ${reason}`,
    `a/b.gd:2: ${reason}`,
  ]);
});

test('a pack replaces the game only under the name of the program', async () => {
  const program = join(newFolder(), 'Godot_v4.7_win64.exe');
  writeFileSync(program, 'MZ');
  for (const name of ['index', 'Racer', 'godot_v4.7_win64', 'Godot_v4.7_win64.exe']) {
    put(`${name}.pck`, '');
    put(`exports/${name}.pck`, '');
  }
  expect((await scanProject(root, { programs: [program] })).sort()).toEqual([
    'Godot_v4.7_win64.exe.pck: native code file',
    'godot_v4.7_win64.pck: native code file',
  ]);
});

test('no file can hold the scan up', async () => {
  const many = 50_000;
  put('a.png.import', 'path.'.repeat(many));
  put('b.png.import', 'p;a\n'.repeat(many));
  put('c.png.import', 'p;'.repeat(many));
  put('a.tscn', 'script/source="'.repeat(many));
  put('a.gd', `enum {${'OS,'.repeat(many)}}`);
  put('b.gd', 'get_var('.repeat(many));
  put('c.gd', `"${'/.godot/'.repeat(many)}"; "${'/bvl~'.repeat(many)}"`);
  put('a.txt', 'Object(a'.repeat(many));
  const worked = measureWork();
  expect(await scanProject(root)).toEqual([]);
  expect(worked()).toBeLessThan(10_000);
});

test('the scan ends at its limits, and only code counts', async () => {
  for (let i = 0; i < 30; i++) put(`${i}.png`, 'x');
  for (let i = 0; i < 12; i++) put(`${i}.gd`, 'extends Node');
  expect(await scanProject(root, { maxFiles: 12 })).toEqual([]);
  expect(await scanProject(root, { maxFiles: 10 })).toEqual([
    'too many script / scene files to check',
  ]);
  for (let i = 0; i < 12; i++) put(`${i}.gd`, 'OS.kill(1)\n'.repeat(30));
  expect(await scanProject(root)).toHaveLength(30);
});

test.each<[what: string, runs: boolean, file: string, content: string | Buffer]>([
  ['a script that speaks of @tool', false, 'a.gd', 'extends Node\n# @tool'],
  ['a tool script', true, 'a.gd', '@tool\nextends Node'],
  ['a tool script in a scene', true, 'a.tscn', 'script/source = "@tool\nextends Node"'],
  ['no plugin', false, 'project.godot', '[editor_plugins]\nenabled=PackedStringArray()'],
  [
    'a plugin',
    true,
    'project.godot',
    '[editor_plugins]\nenabled=PackedStringArray("res://a/plugin.cfg")',
  ],
  ['a native library', true, 'lib.gdextension', ''],
  ['a packed scene', false, 'level.scn', PACKED_SCENE],
  ['a packed scene that cannot be read', true, 'level.scn', PACKED_SCENE.subarray(0, 300)],
])('the editor runs code of %s: %s', async (_what, runs, file, content) => {
  put(file, content);
  expect(await runsInEditor(root)).toBe(runs);
});
