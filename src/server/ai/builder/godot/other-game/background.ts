import { colorName } from '../../words/colors';
import { lineIn, PROJECT } from './project-file';
import { type Change, type Game, nodesIn } from './sources';

const CLEAR_COLOR = /(?<=^environment\/defaults\/default_clear_color=)Color\([^)]*\)/m;
const COLOR = /(?<=^color = )Color\([^)]*\)/m;
const IS_BEHIND = /^name="(?:background|bg|backdrop|sky)" type="ColorRect" parent="\."/i;
const IS_WHOLE = /^anchors_preset = 15$/m;
/** Where any of these stands, one hardly sees the plain colour behind it. */
const PAINTED =
  / type="(?:\w+3D|Parallax\w+|TextureRect|TileMap\w*)"|\b(?:Color|Texture)Rect\.new\(\)/;
const COVERS =
  / type="(?:ColorRect"|Sprite2D" parent="\.")|^name="[^"]*(?:level|map|world|background|sky|cloud)/i;

/** The plain colour behind the first scene. */
export function background({ sources, project }: Game, color: string): Change | null {
  const main = /^run\/main_scene="(?:res:\/\/)?([^"]+)"/m.exec(project)?.[1] ?? '';
  const [path, scene] =
    [...sources].find(([path, text]) => path === main || text.includes(`uid="${main}"]`)) ?? [];
  if (!path || !scene) return null;
  const parts = [0, 2, 4].map((at) => Number.parseInt(color.slice(at, at + 2), 16) / 255);
  const text = `Color(${parts.map((part) => part.toFixed(3)).join(', ')}, 1)`;
  const said = `The background is ${colorName(color)} now.`;
  const nodes = nodesIn(scene);
  if (nodes.some(({ head }) => PAINTED.test(head))) return null;
  const plain = nodes.find(
    ({ head, body }) =>
      (IS_BEHIND.test(head) ||
        (/ type="ColorRect" parent="\."/.test(head) && IS_WHOLE.test(body))) &&
      // What one sees through lies in front.
      /, 1(?:\.0)?\)$/.test(COLOR.exec(body)?.[0] ?? ''),
  );
  if (plain) {
    const { index, 0: old } = COLOR.exec(plain.body)!;
    const at = plain.at + index;
    return { edits: [{ path, at, end: at + old.length, text }], calls: [], said };
  }
  const isCovered =
    nodes.slice(1).some(({ head }) => COVERS.test(head)) ||
    [...sources.values()].some((each) => PAINTED.test(each) || each.includes('set_default_clear'));
  if (isCovered) return null;
  const clear = CLEAR_COLOR.exec(project);
  const edit = clear
    ? { at: clear.index, end: clear.index + clear[0].length, text }
    : lineIn(project, 'rendering', `environment/defaults/default_clear_color=${text}`);
  return { edits: [{ ...edit, path: PROJECT }], calls: [], said };
}
