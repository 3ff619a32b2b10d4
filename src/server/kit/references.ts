import type { Entry } from './entry';

const TEXTS: [id: string, title: string, tags: string, text: string][] = [
  [
    'godot-models',
    'Godot: put a model into a scene',
    'glb gltf import instance packedscene place',
    `# Put a model into a scene

A fetched model lies in the game as res://assets/kit/<digest>.glb. Godot imports it as a PackedScene.

In a text scene, name it as an external resource and instance it:

    [ext_resource type="PackedScene" path="res://assets/kit/<digest>.glb" id="chair"]
    [node name="Chair" parent="." instance=ExtResource("chair")]
    transform = Transform3D(1, 0, 0, 0, 1, 0, 0, 0, 1, 2, 0, -3)

In a script, when many are needed or the place is only known in the game:

    var chair: Node3D = load("res://assets/kit/<digest>.glb").instantiate()
    chair.position = Vector3(2, 0, -3)
    add_child(chair)

The models of this catalog are in metres, and their origin lies on the floor in their middle.
`,
  ],
  [
    'godot-collisions',
    'Godot: make a model solid',
    'collision staticbody shape physics walk through',
    `# Make a model solid

A GLB has no collision, so players walk through it. Give it a body:

    var body := StaticBody3D.new()
    var shape := CollisionShape3D.new()
    shape.shape = BoxShape3D.new()
    shape.shape.size = Vector3(0.8, 1.0, 0.8)
    shape.position.y = 0.5
    body.add_child(shape)
    chair.add_child(body)

A box is enough for furniture. For a model with a hole or a ramp, let its meshes make the shape:

    for mesh: MeshInstance3D in slide.find_children("*", "MeshInstance3D", true, false):
        mesh.create_trimesh_collision()
`,
  ],
  [
    'godot-materials',
    'Godot: use a picture as a material',
    'texture albedo standardmaterial3d repeat triplanar floor wall',
    `# Use a picture as a material

    var wood := StandardMaterial3D.new()
    wood.albedo_texture = load("res://assets/kit/<digest>.jpg")
    wood.uv1_triplanar = true
    wood.uv1_scale = Vector3(0.5, 0.5, 0.5)
    floor_mesh.material_override = wood

With triplanar mapping a picture lies straight on every side of a box, whatever its size. A smaller scale
makes the pattern larger. albedo_color tints the picture.
`,
  ],
];

/** Short texts on how a game uses what the catalog has. */
export const REFERENCES: Entry[] = TEXTS.map(([id, title, tags, text]) => ({
  id,
  title,
  tags,
  kinds: ['documentation', 'reference'],
  format: 'md',
  bytes: Buffer.byteLength(text),
  license: 'Free to use in your games',
  source: 'Vellumo',
  status: 'A short text to read.',
  usage: 'Read it as a reference. It changes nothing.',
  load: () => Buffer.from(text),
}));
