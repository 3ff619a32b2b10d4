/*
 * Turns a furniture library, a zip, into catalog entries whose contents are fetched only when
 * asked for. Listing walks the zip's directory and unpacks just the table; the sizes gathered on
 * the way give the entries their bytes and tell which pictures are there. A row of the table
 * becomes a model, a picture from a fixed list a material. Each `load` opens the zip again,
 * unpacks one file or folder and, for a model, passes it through `readObj`, `resize` and
 * `writeGlb` in that order.
 */
import { readFile } from 'node:fs/promises';
import { posix } from 'node:path';
import { unzipSync } from 'fflate';
import { type Entry, MATERIAL_USAGE, MODEL_USAGE } from './entry';
import { readObj } from './models/read-obj';
import { resize } from './models/resize';
import { type Picture, writeGlb } from './models/write-glb';

const CATALOG = 'PluginFurnitureCatalog.properties';
const LICENSE = 'Public domain (CC0)';

/** What the application looks for to see whether the catalog works. */
const CHECK_MODEL = {
  folder: 'armchair2',
  id: 'ph-models-ArmChair_01-ArmChair_01_1k.gltf',
  title: 'ArmChair 01',
};

/** The pictures on some of the models that also do for other things. */
const MATERIALS: Record<string, [title: string, tags: string]> = {
  'antiqueChair/cherry.jpg': ['Cherry wood', 'red brown'],
  'drawersCabinet/american_oak.jpg': ['Light oak wood', 'planks'],
  'oakTable/oak.jpg': ['Dark oak wood', 'brown'],
  'table/Wood_013_COLOR.jpg': ['Pale wood', 'driftwood'],
  'deckChair/BEuropean_Beech.jpg': ['Beech wood', 'smooth'],
  'childHut/image1.jpg': ['Red cedar wood', 'planks hut'],
  'chair/wood.jpg': ['Black wood', 'ebony dark'],
  'drawersCabinet/marble_14.jpg': ['Grey marble', 'stone granite floor'],
  'rock1/rock01.jpg': ['Light stone', 'rock wall'],
  'rock2/rock02.jpg': ['Dark stone', 'rock wall'],
  'rock3/rock03.jpg': ['Rough stone', 'rock mountain cave'],
  'stoneLantern/1K-cave_rock_1-diffuse.jpg': ['Sandstone', 'stone sand beach desert'],
  'plantie/ground.jpg': ['Dry earth', 'ground soil desert'],
  'littlePlant/mutt.jpg': ['Brown earth', 'ground soil mud'],
  'chairWithCushion/Denim_001_COLOR.jpg': ['Blue denim cloth', 'fabric jeans'],
  'chair2/NY_Chaise_Red.jpg': ['Red cloth', 'fabric velvet'],
  'couch2/Fabric_011_COLOR.jpg': ['Dark grey cloth', 'fabric'],
  'couch/Plain001.jpg': ['Linen cloth', 'fabric beige'],
  'tableWithTablecloth/red_checked.jpg': ['Checked cloth', 'fabric red picnic'],
  'deckChair/BlueWhite_Stripes.jpg': ['Striped cloth', 'fabric blue white'],
  'tatami/tatami.jpg': ['Woven straw', 'mat roof'],
  'teddyBear/teddy.jpg': ['Golden fur', 'animal teddy'],
  'rangeHood/Metal009_2K_Color.jpg': ['Brushed metal', 'steel silver armor'],
};

/** So much of its unpacked files a model takes in the game, roughly: reading them all would take a minute. */
const GLB_SHARE = 1.2;

/**
 * The models and materials of a furniture library: a zip with a table, and a folder for each model. None
 * when it is not there.
 */
export async function readFurniture(file: string): Promise<Entry[]> {
  // Whatever keeps the file from being read counts as no library. A file that is there but is no
  // zip makes `unzipSync` throw instead, and the caller gets the rejection.
  const zip = await readFile(file).catch(() => null);
  if (!zip) return [];
  // Two kinds of keys share this map: a file's whole name with its own size, and a folder with the
  // sum of the files directly in it. Files in a deeper folder count for that one alone.
  const sizes = new Map<string, number>();
  const { [CATALOG]: table } = unzipSync(zip, {
    // Called for the files of the zip before they are unpacked. Only the table passes, so the
    // sizes are had without inflating any model.
    filter({ name, originalSize }) {
      const folder = posix.dirname(name);
      sizes.set(folder, (sizes.get(folder) ?? 0) + originalSize);
      sizes.set(name, originalSize);
      return name === CATALOG;
    },
  });
  // Without a table the text is empty, so there are no rows and no models.
  const rows = readTable(Buffer.from(table ?? []).toString('latin1'));
  const models = rows.map((row) => modelEntry(file, row, sizes));
  // The folder that holds the model folders, judged by the first row: `lib/oakTable/oak.obj` gives
  // `lib`. The paths in `MATERIALS` are sought below it.
  const home = posix.dirname(posix.dirname(rows[0]?.model ?? ''));
  const materials = Object.entries(MATERIALS).flatMap(([path, [title, tags]]): Entry[] => {
    const name = posix.join(home, path);
    const bytes = sizes.get(name);
    // A picture this library lacks is left out here, so that no entry is listed whose `load` would
    // find nothing.
    if (bytes === undefined) return [];
    return [
      {
        id: `material-${title.toLowerCase().replaceAll(' ', '-')}`,
        title,
        tags,
        bytes,
        kinds: ['material', 'texture', 'image'],
        format: 'jpg',
        license: LICENSE,
        source: 'Blend Swap',
        status: 'A picture for surfaces that repeats without seams.',
        usage: MATERIAL_USAGE,
        load: async () => (await unpack(file, name))[name]!,
      },
    ];
  });
  return [...models, ...materials];
}

/** The table's rows by their number: `name#12=Barrel`. */
function readTable(text: string): Record<string, string>[] {
  // A map keeps the order in which the numbers first turn up, and `home` depends on which row
  // comes first. Lines of one row need not stand together, since each finds its row by number.
  const rows = new Map<string, Record<string, string>>();
  for (const [, field, number, value] of text.matchAll(/^(\w+)#(\d+)=(.*?)\r?$/gm)) {
    const row = rows.get(number!) ?? {};
    // Paths in it begin at the zip's top.
    row[field!] = value!.replace(/^\//, '');
    rows.set(number!, row);
  }
  return [...rows.values()];
}

function modelEntry(
  file: string,
  {
    name = '',
    model = '',
    tags = '',
    category = '',
    creator,
    modelRotation,
    ...row
  }: Record<string, string>,
  sizes: Map<string, number>,
): Entry {
  // The folder is the key to the summed size, the part of the zip to unpack and, by its last name,
  // the ID. So an ID stays the same when rows are renumbered.
  const path = posix.dirname(model);
  const folder = posix.basename(path);
  // The table has centimetres and `resize` wants metres: 85 becomes 0.85.
  const size = [row.width, row.height, row.depth].map((length) => Number(length) / 100);
  const isCheck = folder === CHECK_MODEL.folder;
  return {
    id: isCheck ? CHECK_MODEL.id : `furniture-${folder}`,
    title: isCheck ? CHECK_MODEL.title : name,
    kinds: ['model'],
    tags: `${name} ${tags.replace('Blend Swap', '')} ${category} furniture`,
    format: 'glb',
    bytes: Math.round((sizes.get(path) ?? 0) * GLB_SHARE),
    license: LICENSE,
    source: `${creator} on Blend Swap`,
    status: `${name}, ${size.map((length) => length.toFixed(2)).join(' × ')} m (wide, high, deep).`,
    usage: MODEL_USAGE,
    async load() {
      const files = await unpack(file, path);
      // A file that is missing becomes an empty text. A model without its `.mtl` is still read, in
      // plain grey.
      const text = (each: string) => Buffer.from(files[each] ?? []).toString('latin1');
      // Pictures are named relative to the model's folder. One that leads out of it is not among
      // the unpacked files and counts as none.
      const read = readObj(text(model), text(model.replace(/\.obj$/, '.mtl')), (picture) =>
        pictureIn(files, posix.join(path, picture)),
      );
      // The rotation is numbers with a space between them, a matrix row by row; without it nothing
      // is turned. This has to come before `writeGlb`, because `resize` changes `read` in place.
      resize(read, size, modelRotation?.split(' ').map(Number));
      return writeGlb(read);
    },
  };
}

function pictureIn(files: Record<string, Uint8Array>, name: string): Picture | undefined {
  const bytes = files[name];
  return bytes && { type: name.endsWith('.png') ? 'image/png' : 'image/jpeg', bytes };
}

/** One file of the library, or a folder. */
async function unpack(file: string, path: string): Promise<Record<string, Uint8Array>> {
  // The slash matters: without it `chair` would also unpack `chair2`. The whole zip is read into
  // memory at each call, but only what matches is inflated.
  return unzipSync(await readFile(file), {
    filter: ({ name }) => name === path || name.startsWith(`${path}/`),
  });
}
