"""Builds the model that a folder describes. Blender runs this with that folder as its one argument.

Nothing of the description is ever run: it is numbers, names and choices.
"""

import json
import math
import os
import struct
import sys

import bpy
import numpy
from mathutils import Euler, Matrix, Vector

LIMITS = {"objects": 256, "vertices": 100000, "triangles": 200000}
MAX_MATERIALS = 16
MAX_SIDE = 2048
MAX_PIXELS = 2048 * 2048
IMAGES = (".jpg", ".png", ".webp")
FLAT = ("cube", "mesh")

FOLDER = sys.argv[sys.argv.index("--") + 1]


def main():
    with open(os.path.join(FOLDER, "request.json"), encoding="utf-8") as file:
        request = json.load(file)
    if len(request["objects"]) > LIMITS["objects"] or len(request["materials"]) > MAX_MATERIALS:
        raise ValueError("The description has too many parts")
    bpy.ops.wm.read_factory_settings(use_empty=True)

    budget = Budget()
    images = {}
    materials = [make_material(material, images) for material in request["materials"]]
    if "base_file" in request:
        import_base(request, materials, budget)
    for part in request["objects"]:
        make_part(part, materials, budget)

    centre, span = bounds(budget.counted)
    export(budget)
    set_up_studio(centre, span)
    bpy.context.scene["kit_provenance"] = json.dumps(request["provenance"])
    take_picture("preview.png", centre, span, (1.3, -2, 0.85), save=True)
    take_picture("front.png", centre, span, (0, -2, 0))
    take_picture("back.png", centre, span, (0, 2, 0))


class Budget:
    """Counts what the modifiers make of each object, and stops the work as soon as it is too much."""

    def __init__(self):
        self.totals = dict.fromkeys(LIMITS, 0)
        self.parts = []
        self.counted = []

    def count(self, thing, section):
        shape = evaluated(thing)
        mesh = shape.to_mesh()
        mesh.calc_loop_triangles()
        size = {"vertices": len(mesh.vertices), "triangles": len(mesh.loop_triangles)}
        shape.to_mesh_clear()
        self.counted.append(thing)
        self.parts.append({"name": thing.name, "section": section, **size})
        for key, value in {"objects": 1, **size}.items():
            self.totals[key] += value
        if any(self.totals[key] > limit for key, limit in LIMITS.items()):
            code = "model_geometry_budget"
            write_json("error.json", {"code": code, "counts": self.totals, "limits": LIMITS})
            raise ValueError("Evaluated geometry exceeds the explicit model budget")


def evaluated(thing):
    return thing.evaluated_get(bpy.context.evaluated_depsgraph_get())


def write_json(name, value):
    with open(os.path.join(FOLDER, name), "w", encoding="utf-8") as file:
        json.dump(value, file)


def path_of(name, endings):
    if os.path.basename(name) != name or not name.endswith(endings):
        raise ValueError("Only the files of the model's own folder are used")
    return os.path.join(FOLDER, name)


# Materials


def make_material(described, images):
    material = bpy.data.materials.new(described["name"])
    material.use_nodes = True
    nodes, links = material.node_tree.nodes, material.node_tree.links
    shader = next(node for node in nodes if node.type == "BSDF_PRINCIPLED")
    color = described["color"]
    shader.inputs["Base Color"].default_value = color
    shader.inputs["Roughness"].default_value = described["roughness"]
    shader.inputs["Metallic"].default_value = described["metallic"]
    # Blender 4 renamed it.
    emission = "Emission Color" if "Emission Color" in shader.inputs else "Emission"
    shader.inputs[emission].default_value = (*described["emission"], 1)
    shader.inputs["Emission Strength"].default_value = described["emission_strength"]
    if color[3] < 1:
        shader.inputs["Alpha"].default_value = color[3]
        material.blend_method = "BLEND"

    for field in ("albedo", "normal", "roughness_map"):
        if field not in described:
            continue
        image = load_image(described[field]["file"], field == "albedo", images)
        if field == "albedo" and "layer" in described:
            image = layered(image, described)
        image.pack()
        texture = nodes.new("ShaderNodeTexImage")
        texture.image = image
        if field == "albedo":
            # The exporter takes the tint out of this node alone.
            tint = nodes.new("ShaderNodeMix")
            tint.data_type = "RGBA"
            tint.blend_type = "MULTIPLY"
            tint.inputs["Factor"].default_value = 1
            colors = [slot for slot in tint.inputs if slot.type == "RGBA"]
            colors[1].default_value = color
            links.new(texture.outputs["Color"], colors[0])
            result = next(slot for slot in tint.outputs if slot.type == "RGBA")
            links.new(result, shader.inputs["Base Color"])
        elif field == "normal":
            normal = nodes.new("ShaderNodeNormalMap")
            links.new(texture.outputs["Color"], normal.inputs["Color"])
            links.new(normal.outputs["Normal"], shader.inputs["Normal"])
        else:
            links.new(texture.outputs["Color"], shader.inputs["Roughness"])
    for field in ("albedo", "normal", "roughness_map", "layer"):
        if field in described:
            material[f"kit_{field}_asset"] = described[field]["id"]
            material[f"kit_{field}_sha256"] = described[field]["sha256"]
    return material


def load_image(name, is_color, images):
    # One picture may serve as colour here and as roughness there.
    if (name, is_color) not in images:
        image = bpy.data.images.load(path_of(name, IMAGES))
        width, height = image.size
        if not 0 < max(width, height) <= MAX_SIDE or width * height > MAX_PIXELS:
            raise ValueError("A picture is broken or too large")
        if not is_color:
            image.colorspace_settings.is_data = True
        images[name, is_color] = image
    return images[name, is_color]


def layered(albedo, described):
    """The albedo with another picture over it."""
    overlay = load_image(described["layer"]["file"], True, {})
    overlay.scale(*albedo.size)
    share = described["layer_mix"]
    mixed = pixels_of(albedo) * (1 - share) + pixels_of(overlay) * share
    bpy.data.images.remove(overlay)
    image = albedo.copy()
    image.name = f"{described['name']} layered albedo"
    image.pixels.foreach_set(mixed)
    image.update()
    return image


def pixels_of(image):
    pixels = numpy.empty(len(image.pixels), dtype=numpy.float32)
    image.pixels.foreach_get(pixels)
    return pixels


# Shapes


def import_base(request, materials, budget):
    # The importer of Blender 3 asks for a name that newer versions of numpy no longer have.
    numpy.bool = bool
    path = path_of(request["base_file"], (".glb",))
    bpy.ops.import_scene.gltf(filepath=path, import_pack_images=True)
    meshes = {thing.name: thing for thing in bpy.data.objects if thing.type == "MESH"}
    if not 1 <= len(meshes) <= LIMITS["objects"]:
        raise ValueError("The base must have 1 to 256 meshes")
    for edit in request["mesh_edits"]:
        if edit["name"] not in meshes:
            raise ValueError("Named mesh was not found; inspect the imported node names first")
        edit_mesh(meshes[edit["name"]], edit, materials)
    for name in sorted(meshes):
        budget.count(meshes[name], "imported")


def edit_mesh(thing, edit, materials):
    thing.data = thing.data.copy()
    if "position" in edit:
        thing.location = edit["position"]
    if "scale" in edit:
        thing.scale = edit["scale"]
    if "rotation" in edit:
        thing.rotation_mode = "XYZ"
        thing.rotation_euler = angles(edit["rotation"])
    sculpt(thing.data, edit.get("sculpt", []))
    if edit.get("subdivision"):
        subdivide(thing, "Refine imported surface", edit["subdivision"])
    if "material" in edit:
        thing.data.materials.clear()
        thing.data.materials.append(materials[edit["material"]])
        for face in thing.data.polygons:
            face.material_index = 0


def make_part(part, materials, budget):
    thing = make_shape(part)
    thing.name = part["name"]
    thing["kit_section"] = part["section"]
    mesh = thing.data
    sculpt(mesh, part["sculpt"])
    place(thing, part)
    mesh.transform(Matrix.Diagonal((*part["scale"], 1)))

    mesh.materials.clear()
    for material in materials:
        mesh.materials.append(material)
    is_smooth = part["primitive"] not in FLAT
    for face, material in zip(mesh.polygons, part.get("face_materials") or repeat(part["material"])):
        face.material_index = material
        face.use_smooth = is_smooth
    if part["subdivision"]:
        subdivide(thing, "Surface refinement", part["subdivision"])
    if part["bevel"]:
        edge = thing.modifiers.new("Edge finish", "BEVEL")
        edge.width = part["bevel"]
        edge.segments = 2
    unwrap(thing, part)

    budget.count(thing, part["section"])
    for number, instance in enumerate(part["instances"], 1):
        copy = thing.copy()
        bpy.context.collection.objects.link(copy)
        copy.name = f"{part['name']} copy {number}"
        place(copy, instance)
        # The part's own scale is in the mesh that they share.
        copy.scale = [ours / theirs for ours, theirs in zip(instance["scale"], part["scale"])]
        budget.count(copy, part["section"])


def repeat(value):
    while True:
        yield value


def make_shape(part):
    primitive, segments, rings = part["primitive"], part["segments"], part["rings"]
    add = bpy.ops.mesh
    if primitive == "sphere":
        add.primitive_uv_sphere_add(radius=1, segments=segments, ring_count=rings)
    elif primitive == "cube":
        add.primitive_cube_add(size=1)
    elif primitive == "cylinder":
        add.primitive_cylinder_add(radius=1, depth=1, vertices=segments)
    elif primitive == "cone":
        add.primitive_cone_add(radius1=1, radius2=0, depth=1, vertices=segments)
    elif primitive == "torus":
        add.primitive_torus_add(
            major_radius=1, minor_radius=0.2, major_segments=segments, minor_segments=rings
        )
    else:
        mesh = tube(part) if primitive == "tube" else bpy.data.meshes.new(part["name"])
        if primitive == "mesh":
            mesh.from_pydata(part["vertices"], [], part["faces"])
            mesh.update()
        thing = bpy.data.objects.new(part["name"], mesh)
        bpy.context.collection.objects.link(thing)
        return thing
    return bpy.context.object


def tube(part):
    curve = bpy.data.curves.new(part["name"], "CURVE")
    curve.dimensions = "3D"
    curve.resolution_u = 4
    curve.bevel_depth = part["radius"]
    curve.bevel_resolution = 3
    curve.use_fill_caps = True
    line = curve.splines.new("POLY")
    line.points.add(len(part["points"]) - 1)
    for point, position in zip(line.points, part["points"]):
        point.co = (*position, 1)
    thing = bpy.data.objects.new(part["name"], curve)
    bpy.context.collection.objects.link(thing)
    mesh = bpy.data.meshes.new_from_object(evaluated(thing))
    bpy.data.objects.remove(thing)
    return mesh


def sculpt(mesh, brushes):
    """Pushes all that is near each brush, the more the nearer."""
    for brush in brushes:
        center = Vector(brush["center"])
        push = Vector(brush["direction"]).normalized() * brush["strength"]
        for vertex in mesh.vertices:
            share = (vertex.co - center).length / brush["radius"]
            if share < 1:
                vertex.co += push * (1 - share**2) ** 2
    mesh.update()


def subdivide(thing, name, levels):
    surface = thing.modifiers.new(name, "SUBSURF")
    surface.levels = surface.render_levels = levels


def place(thing, transform):
    thing.location = transform["position"]
    thing.rotation_euler = angles(transform["rotation"])


def angles(degrees):
    return Euler([math.radians(angle) for angle in degrees])


def unwrap(thing, part):
    mesh = thing.data
    if part["uv"] == "planar":
        layer = mesh.uv_layers.active or mesh.uv_layers.new(name="UVMap")
        for loop in mesh.loops:
            x, _, z = mesh.vertices[loop.vertex_index].co
            layer.data[loop.index].uv = (x, z)
    elif not mesh.uv_layers:
        bpy.ops.object.select_all(action="DESELECT")
        thing.select_set(True)
        bpy.context.view_layer.objects.active = thing
        bpy.ops.object.mode_set(mode="EDIT")
        bpy.ops.mesh.select_all(action="SELECT")
        bpy.ops.uv.smart_project()
        bpy.ops.object.mode_set(mode="OBJECT")
    wide, high = part["uv_scale"]
    for corner in mesh.uv_layers.active.data:
        corner.uv = (corner.uv[0] * wide, corner.uv[1] * high)


def bounds(things):
    bpy.context.view_layer.update()
    corners = [
        thing.matrix_world @ Vector(corner)
        for thing in things
        for corner in evaluated(thing).bound_box
    ]
    low = Vector(map(min, zip(*corners)))
    high = Vector(map(max, zip(*corners)))
    return (low + high) / 2, max(1, *(high - low))


# What comes out


def export(budget):
    bpy.ops.object.select_all(action="DESELECT")
    for thing in budget.counted:
        thing.select_set(True)
    bpy.context.view_layer.objects.active = budget.counted[0]
    path = os.path.join(FOLDER, "model.glb")
    bpy.ops.export_scene.gltf(
        filepath=path, export_format="GLB", use_selection=True, export_apply=True, export_yup=True
    )
    counts = exported_counts(path)
    report = {**budget.totals, "parts": budget.parts, **counts}
    write_json(
        "geometry.json",
        {"evaluated": report, "limits": LIMITS, "reference_fidelity_verified": False},
    )


def exported_counts(path):
    with open(path, "rb") as file:
        file.seek(12)
        (length,) = struct.unpack("<I", file.read(4))
        file.seek(20)
        gltf = json.loads(file.read(length))
    accessors = gltf.get("accessors", [])
    sizes = []
    for mesh in gltf.get("meshes", []):
        vertices = triangles = 0
        for primitive in mesh["primitives"]:
            corners = accessors[primitive["attributes"]["POSITION"]]["count"]
            vertices += corners
            indices = primitive.get("indices")
            triangles += (corners if indices is None else accessors[indices]["count"]) // 3
        sizes.append((vertices, triangles))
    placed = [sizes[node["mesh"]] for node in gltf.get("nodes", []) if "mesh" in node]
    return {
        "unique_exported_vertices": sum(vertices for vertices, _ in sizes),
        "unique_exported_triangles": sum(triangles for _, triangles in sizes),
        "exported_vertices": sum(vertices for vertices, _ in placed),
        "exported_triangles": sum(triangles for _, triangles in placed),
    }


def set_up_studio(centre, span):
    scene = bpy.context.scene
    camera = bpy.data.cameras.new("Camera")
    camera.type = "ORTHO"
    camera.ortho_scale = 1.18 * span
    camera.clip_end = 10 * span
    scene.camera = add_to_scene("Camera", camera)
    for offset, power in (((-1, -1.5, 2), 1200), ((1, 1, 1), 900)):
        light = bpy.data.lights.new("Light", "AREA")
        light.size = span
        light.energy = power * span**2
        look_at(add_to_scene("Light", light), centre, Vector(offset) * span)

    scene.world = bpy.data.worlds.new("Studio")
    scene.world.use_nodes = True
    background = next(node for node in scene.world.node_tree.nodes if node.type == "BACKGROUND")
    background.inputs["Color"].default_value = (0.12, 0.12, 0.12, 1)

    render = scene.render
    render.engine = "CYCLES"
    render.threads_mode = "FIXED"
    render.threads = 2
    render.resolution_x = render.resolution_y = 512
    render.resolution_percentage = 100
    render.image_settings.file_format = "PNG"
    scene.cycles.samples = 12
    # Some builds of Blender have no denoiser, and then draw nothing at all.
    scene.cycles.use_denoising = False
    # Under these lights, colours would come out nearly white.
    scene.view_settings.exposure = -2.5


def add_to_scene(name, data):
    thing = bpy.data.objects.new(name, data)
    bpy.context.collection.objects.link(thing)
    return thing


def look_at(thing, centre, offset):
    thing.location = centre + offset
    thing.rotation_euler = (-offset).to_track_quat("-Z", "Y").to_euler()


def take_picture(name, centre, span, offset, save=False):
    scene = bpy.context.scene
    look_at(scene.camera, centre, Vector(offset) * span)
    if save:
        bpy.ops.file.pack_all()
        bpy.ops.wm.save_as_mainfile(filepath=os.path.join(FOLDER, "model.blend"))
    scene.render.filepath = os.path.join(FOLDER, name)
    bpy.ops.render.render(write_still=True)


main()
