extends Node
# Looks at a game from inside Godot: checks its files, test-runs it or takes its picture, and reports
# in lines that begin "BVL_". It lies in the project only while it is used.
#
# Every type is written out, because a project may turn GDScript's warnings into errors.

const MAX_NODES: int = 250
const MAX_CHILDREN: int = 25
const MAX_FILES: int = 2000
const MAX_DEPTH: int = 12
const TEXT_LENGTH: int = 40
const DRAWN_FRAMES: int = 5
# By then the countdown of a race is over. Who still stands may wait for a button.
const BEGIN_FRAMES: int = 270
const BEGIN_EVERY: int = 45

var _mode: String = ""
var _frames_wanted: int = 180
var _frames: int = 0
var _shot_path: String = ""
var _held_actions: Array[String] = []
var _tree_lines: Array[String] = []
var _nodes_shown: int = 0
var _player_start: Variant = null
var _mouse_action: String = ""
var _mouse_point: Vector2 = Vector2.ZERO
var _mouse_worked: bool = false
var _pressed: Array[BaseButton] = []
var _begun: bool = false


func _enter_tree() -> void:
	if get_tree().current_scene != self:
		return
	# An autoload may change the scene at once, and the one that Godot was started with goes then. So a
	# twin of this node does the work, and the game is there when such a change comes.
	var twin: Node = duplicate()
	get_tree().root.add_child.call_deferred(twin)
	twin.call_deferred("begin", self)


func begin(started_with: Node) -> void:
	started_with.free()
	# A game that pauses itself must not pause its own test.
	process_mode = Node.PROCESS_MODE_ALWAYS
	for argument: String in OS.get_cmdline_user_args():
		_read_argument(argument)
	if _mode == "check":
		_check_files()
		get_tree().quit()
	else:
		_start_game()


func _read_argument(argument: String) -> void:
	var value: String = argument.get_slice("=", 1) if argument.contains("=") else ""
	if argument == "--bvl-check":
		_mode = "check"
	elif argument.begins_with("--bvl-run="):
		_mode = "run"
		_frames_wanted = value.to_int() if value.is_valid_int() else _frames_wanted
	elif argument.begins_with("--bvl-shot="):
		_mode = "shot"
		_frames_wanted = value.to_int() if value.is_valid_int() else _frames_wanted
	elif argument.begins_with("--bvl-shot-path="):
		_shot_path = argument.trim_prefix("--bvl-shot-path=")
	elif argument.begins_with("--bvl-hold="):
		_held_actions.assign(value.split(",", false))


# ---- Check: does every script and scene load? ----

func _check_files() -> void:
	var files: Array[String] = []
	_collect_files("res://", 0, files)
	var failed: int = 0
	for path: String in files:
		if not _loads(path):
			failed += 1
			print("BVL_CHECK_FAIL ", path)
	print("BVL_CHECK_DONE files=%d failed=%d" % [files.size(), failed])


func _collect_files(folder: String, depth: int, files: Array[String]) -> void:
	if depth > MAX_DEPTH or files.size() > MAX_FILES:
		return
	for subfolder: String in DirAccess.get_directories_at(folder):
		var path: String = folder.path_join(subfolder)
		var other_project: bool = FileAccess.file_exists(path.path_join("project.godot"))
		if not subfolder.begins_with(".") and subfolder != "addons" and not other_project:
			_collect_files(path, depth + 1, files)
	for file: String in DirAccess.get_files_at(folder):
		if file.get_extension() in ["gd", "tscn", "tres"]:
			files.append(folder.path_join(file))


func _loads(path: String) -> bool:
	var resource: Resource = ResourceLoader.load(path, "", ResourceLoader.CACHE_MODE_IGNORE)
	var script: Script = resource as Script
	return script.can_instantiate() if script != null else resource != null


# ---- Run and picture: the game's own main scene, for a number of frames ----

func _start_game() -> void:
	if DisplayServer.get_name() == "headless":
		# A headless window is only 64 by 64; the game must lay itself out as on a real screen.
		var width: int = ProjectSettings.get_setting("display/window/size/viewport_width", 1152)
		var height: int = ProjectSettings.get_setting("display/window/size/viewport_height", 648)
		get_tree().root.size = Vector2i(width, height)
	var path: String = ProjectSettings.get_setting("application/run/main_scene", "")
	if path.is_empty():
		_fail("no main scene: set run/main_scene in project.godot")
		return
	var scene: PackedScene = ResourceLoader.load(path) as PackedScene
	if scene == null:
		_fail("main scene could not be loaded: " + path)
		return
	var game: Node = scene.instantiate()
	if game == null:
		_fail("main scene could not be created: " + path)
		return
	# As in a normal start, scripts find the current scene already in their _ready.
	var _connected: int = game.tree_entered.connect(_make_current.bind(game), CONNECT_ONE_SHOT)
	print("BVL_STARTED ", path)
	get_tree().root.add_child(game)


func _make_current(game: Node) -> void:
	get_tree().current_scene = game


func _fail(reason: String) -> void:
	print("BVL_FAIL ", reason)
	_mode = ""
	get_tree().quit(2)


func _process(_delta: float) -> void:
	if _mode != "run" and _mode != "shot":
		return
	_hold_actions()
	_frames += 1
	if _mode == "shot":
		get_tree().call_group("start_card", "hide")
		# Only the picture needs drawing, and without a graphics card each frame takes a second.
		RenderingServer.render_loop_enabled = _frames > _frames_wanted - DRAWN_FRAMES
	if _frames == 10:
		_player_start = _player_position()
	if _mode == "run" and not _held_actions.is_empty() and _frames >= BEGIN_FRAMES:
		_begin_game(_frames % BEGIN_EVERY)
	if _mode == "run" and _frames_wanted >= 30:
		# At the very end, so that the click cannot change how the game played before. A picture would
		# show what it opens.
		match _frames_wanted - _frames:
			5: _press_mouse()
			2: _mouse_worked = _mouse_action != "" and Input.is_action_pressed(_mouse_action)
			1: _release_mouse()
	if _frames >= _frames_wanted:
		_finish()


func _finish() -> void:
	set_process(false)
	if _mode == "shot":
		await RenderingServer.frame_post_draw
		_take_picture()
	else:
		_print_tree()
		print("BVL_INFO ", " ".join(_facts()))
	get_tree().quit()


func _hold_actions() -> void:
	for action: String in _held_actions:
		if InputMap.has_action(action):
			Input.action_press(action)
			if _frames == 0:
				# As a key does it: some scripts wait for the event.
				var event: InputEventAction = InputEventAction.new()
				event.action = action
				event.pressed = true
				Input.parse_input_event(event)
		elif _frames == 0:
			print("BVL_NOTE no input action named ", action)


# ---- The start menu: a game that waits for its player to press "Play" is not stuck ----

func _begin_game(frame: int) -> void:
	if frame == 0 and _player_start != null and _player_position() == _player_start:
		var button: BaseButton = _start_button()
		if button != null:
			_pressed.append(button)
			print("BVL_NOTE pressed the button ", button.name, " ", _text(button))
			_mouse_point = (
				get_tree().root.get_final_transform()
				* button.get_global_transform_with_canvas()
				* (button.size / 2.0)
			)
		else:
			_mouse_point = get_tree().root.size / 2.0
		_send_mouse(true)
		_send_key(true)
		_begun = true
	elif frame == 3 and _begun:
		_begun = false
		_send_mouse(false)
		_send_key(false)


# What says so comes first, and nothing twice.
func _start_button() -> BaseButton:
	var first: BaseButton = null
	for node: Node in get_tree().root.find_children("*", "BaseButton", true, false):
		var button: BaseButton = node
		if button.disabled or not button.is_visible_in_tree() or button in _pressed:
			continue
		var text: String = str(button.get("text")).to_lower()
		if text.begins_with("play") or text.contains("start"):
			return button
		if first == null and not text.contains("quit") and not text.contains("exit"):
			first = button
	return first


func _send_key(pressed: bool) -> void:
	var event: InputEventKey = InputEventKey.new()
	event.keycode = KEY_SPACE
	event.physical_keycode = KEY_SPACE
	event.pressed = pressed
	Input.parse_input_event(event)


# ---- The mouse check: do the on-screen buttons answer a real click? ----

func _press_mouse() -> void:
	var controls: Control = get_tree().get_first_node_in_group("touch_controls") as Control
	if controls == null or not controls.has_method("button_at") or not controls.is_visible_in_tree():
		return
	for center: String in ["use_center", "jump_center"]:
		if not controls.has_method(center):
			continue
		var point: Vector2 = controls.call(center)
		# A game hides the buttons that do nothing in it.
		var action: String = str(controls.call("button_at", point))
		if InputMap.has_action(action):
			var to_window: Transform2D = (
				get_tree().root.get_final_transform() * controls.get_global_transform_with_canvas()
			)
			_mouse_action = action
			_mouse_point = to_window * point
			_send_mouse(true)
			return


func _release_mouse() -> void:
	if _mouse_action != "":
		_send_mouse(false)


func _send_mouse(pressed: bool) -> void:
	var event: InputEventMouseButton = InputEventMouseButton.new()
	event.device = 0
	event.button_index = MOUSE_BUTTON_LEFT
	event.button_mask = MOUSE_BUTTON_MASK_LEFT if pressed else 0 as MouseButtonMask
	event.pressed = pressed
	event.position = _mouse_point
	event.global_position = _mouse_point
	Input.parse_input_event(event)


# ---- The facts of a run ----

func _facts() -> Array[String]:
	var viewport: Window = get_tree().root
	var scene: Node = get_tree().current_scene
	var facts: Array[String] = [
		"viewport=" + _flat(viewport.get_visible_rect().size),
		"seconds=%.1f" % (_frames / 60.0),
		"nodes=%d" % _node_count(),
	]
	var camera_2d: Camera2D = viewport.get_camera_2d()
	if camera_2d != null:
		facts.append("camera2d=" + _flat(camera_2d.get_screen_center_position()))
	var camera_3d: Camera3D = viewport.get_camera_3d()
	if camera_3d != null:
		facts.append("camera3d=" + _deep(camera_3d.global_position))
		facts.append("looking=" + _deep(-camera_3d.global_basis.z))
	elif scene is Node3D:
		facts.append("camera3d=NONE (3D scene with no current Camera3D shows nothing)")
	facts.append("current_scene=" + (String(scene.name) if scene != null else "none"))
	facts.append_array(_player_facts())
	if _mouse_action != "":
		facts.append("mouse_click=%s:%s" % [_mouse_action, "ok" if _mouse_worked else "fail"])
	return facts


func _player_facts() -> Array[String]:
	var now: Variant = _player_position()
	if now is Vector3:
		var place: Vector3 = now
		if _player_start is Vector3:
			# Only along the ground: who falls or jumps has not walked.
			var way: Vector3 = place - _player_start
			return ["player=" + _deep(place), _moved(Vector2(way.x, way.z))]
		return ["player=" + _deep(place)]
	if now is Vector2:
		var place: Vector2 = now
		if _player_start is Vector2:
			var way: Vector2 = place - _player_start
			return ["player=" + _flat(place), _moved(way)]
		return ["player=" + _flat(place)]
	return ["player=NONE"]


func _moved(way: Vector2) -> String:
	return "player_moved=%.1f" % way.length()


func _player_position() -> Variant:
	var player: Node = get_tree().get_first_node_in_group("player")
	if player is Node2D:
		return (player as Node2D).global_position
	if player is Node3D:
		return (player as Node3D).global_position
	return null


# Without the root window and this node.
func _node_count() -> int:
	return get_tree().get_node_count() - 2


# ---- The scene tree, a line for each node ----

func _print_tree() -> void:
	_add_children(get_tree().root, 0)
	print("BVL_TREE_BEGIN")
	for line: String in _tree_lines:
		print(line)
	if _nodes_shown < _node_count():
		print("... (%d of %d nodes shown)" % [_nodes_shown, _node_count()])
	print("BVL_TREE_END")


func _add_children(parent: Node, depth: int) -> void:
	var children: Array[Node] = parent.get_children()
	children.erase(self)
	var more: int = 0
	for index: int in children.size():
		if _nodes_shown >= MAX_NODES:
			return
		# The texts on the screen are often what a script makes last, and the player often stands last.
		var tells_most: bool = children[index] is CanvasLayer or children[index].is_in_group("player")
		if index >= MAX_CHILDREN and not tells_most:
			more += 1
			continue
		_nodes_shown += 1
		if _is_of_built_in_player(children[index]):
			_add_children(children[index], depth)
			continue
		_tree_lines.append("  ".repeat(depth) + _describe(children[index]))
		_add_children(children[index], depth + 1)
	if more > 0:
		_tree_lines.append("  ".repeat(depth) + "... +%d more children" % more)


# Some 25 parts that are the same in every game, and change with every step. What a game puts on them
# is told, and what it hides.
func _is_of_built_in_player(node: Node) -> bool:
	if node.owner == null or node.get("visible") == false:
		return false
	var kit: String = str(ProjectSettings.get_setting("brimvale/avatar_kit", ""))
	var scene: String = "res://player.tscn" if kit == "3d" else "res://player_2d.tscn"
	return kit != "custom" and node.owner != node and node.owner.scene_file_path == scene


func _describe(node: Node) -> String:
	var parts: Array[String] = [String(node.name), node.get_class()]
	var script: Script = node.get_script()
	if script != null and script.resource_path != "":
		parts.append("script=" + script.resource_path.trim_prefix("res://"))
	parts.append_array(_place(node))
	parts.append_array(_physics(node))
	parts.append_array(_looks_2d(node))
	parts.append_array(_looks_3d(node))
	if node is Timer:
		var timer: Timer = node
		parts.append("wait=%.2f" % timer.wait_time)
		if not timer.is_stopped():
			parts.append("running")
	if node is Area2D and not (node as Area2D).monitoring:
		parts.append("not-monitoring")
	return " ".join(parts)


func _place(node: Node) -> Array[String]:
	var parts: Array[String] = []
	if node is Node2D:
		parts.append("pos=" + _flat((node as Node2D).global_position))
	elif node is Control:
		var control: Control = node
		parts.append("pos=" + _flat(control.global_position))
		parts.append("size=" + _flat(control.size))
	elif node is Node3D:
		parts.append("pos=" + _deep((node as Node3D).global_position))
	if node is CanvasItem and not (node as CanvasItem).is_visible_in_tree():
		parts.append("HIDDEN")
	elif node is Node3D and not (node as Node3D).is_visible_in_tree():
		parts.append("HIDDEN")
	return parts


func _physics(node: Node) -> Array[String]:
	var parts: Array[String] = []
	if node is CollisionObject2D:
		var flat: CollisionObject2D = node
		parts.append("layer=%d mask=%d" % [flat.collision_layer, flat.collision_mask])
	elif node is CollisionObject3D:
		var deep: CollisionObject3D = node
		parts.append("layer=%d mask=%d" % [deep.collision_layer, deep.collision_mask])
	if node is CharacterBody3D:
		var velocity: Vector3 = (node as CharacterBody3D).velocity
		if velocity.length() > 0.5:
			parts.append("vel=" + _deep(velocity))
	elif node is CharacterBody2D or node is RigidBody2D:
		var velocity: Vector2 = (
			(node as CharacterBody2D).velocity
			if node is CharacterBody2D
			else (node as RigidBody2D).linear_velocity
		)
		if velocity.length() > 0.5:
			parts.append("vel=" + _flat(velocity))
	if node is CollisionShape2D:
		var collision: CollisionShape2D = node
		parts.append(_shape(collision.shape))
		if collision.disabled:
			parts.append("disabled")
	return parts


func _shape(shape: Shape2D) -> String:
	if shape == null:
		return "NO_SHAPE"
	if shape is RectangleShape2D:
		return "rect=" + _flat((shape as RectangleShape2D).size)
	if shape is CircleShape2D:
		return "circle r=%d" % roundi((shape as CircleShape2D).radius)
	if shape is CapsuleShape2D:
		var capsule: CapsuleShape2D = shape
		return "capsule r=%d h=%d" % [roundi(capsule.radius), roundi(capsule.height)]
	return shape.get_class()


func _looks_2d(node: Node) -> Array[String]:
	var parts: Array[String] = []
	if node is CollisionPolygon2D:
		parts.append("points=%d" % (node as CollisionPolygon2D).polygon.size())
	elif node is Line2D:
		parts.append("points=%d" % (node as Line2D).points.size())
	elif node is Polygon2D:
		var polygon: Polygon2D = node
		parts.append("points=%d color=%s" % [polygon.polygon.size(), polygon.color.to_html(false)])
	elif node is ColorRect:
		parts.append("color=" + (node as ColorRect).color.to_html(false))
	elif node.get("text") is String:
		parts.append(_text(node))
	if node is BaseButton and (node as BaseButton).disabled:
		parts.append("disabled")
	if node is Camera2D:
		parts.append("current" if (node as Camera2D).is_current() else "not-current")
	return parts


func _looks_3d(node: Node) -> Array[String]:
	var parts: Array[String] = []
	if node is Camera3D:
		parts.append("current" if (node as Camera3D).current else "not-current")
	elif node is MeshInstance3D:
		var instance: MeshInstance3D = node
		if instance.mesh == null:
			parts.append("NO_MESH")
		else:
			var size: Vector3 = instance.mesh.get_aabb().size * instance.global_basis.get_scale()
			parts.append("mesh=%s size=%s" % [instance.mesh.get_class(), _deep(size)])
			if instance.mesh is TextMesh:
				parts.append(_text(instance.mesh))
			if instance.mesh.get_surface_count() > 0:
				parts.append_array(_albedo(instance.get_active_material(0)))
	elif node is CSGShape3D:
		parts.append("size=" + _deep((node as CSGShape3D).get_aabb().size))
		var material: Material = node.get("material")
		parts.append_array(_albedo(material))
	elif node is Light3D:
		parts.append("energy=%.1f" % (node as Light3D).light_energy)
	elif node is WorldEnvironment:
		parts.append("env=" + ("yes" if (node as WorldEnvironment).environment != null else "NONE"))
	return parts


func _albedo(material: Material) -> Array[String]:
	if material is BaseMaterial3D:
		return ["color=" + (material as BaseMaterial3D).albedo_color.to_html(false)]
	return []


func _text(thing: Object) -> String:
	return "text=\"%s\"" % _short(str(thing.get("text")))


func _short(text: String) -> String:
	var line: String = text.replace("\r", "").replace("\n", " ")
	return line if line.length() <= TEXT_LENGTH else line.left(TEXT_LENGTH) + "..."


func _flat(value: Vector2) -> String:
	return "(%d,%d)" % [roundi(value.x), roundi(value.y)]


func _deep(value: Vector3) -> String:
	# Adding zero turns -0.0 into 0.0.
	var tenths: Vector3 = value.snapped(Vector3.ONE * 0.1) + Vector3.ZERO
	return "(%.1f,%.1f,%.1f)" % [tenths.x, tenths.y, tenths.z]


# ---- The picture, and whether there is anything to see in it ----

func _take_picture() -> void:
	var texture: ViewportTexture = get_tree().root.get_texture()
	var image: Image = texture.get_image() if texture != null else null
	if image == null or image.is_empty():
		print("BVL_SHOT_FAIL no image (is this a headless run?)")
		return
	if _shot_path != "" and image.save_png(_shot_path) != OK:
		print("BVL_SHOT_FAIL the picture could not be saved")
		return
	print("BVL_SHOT ", _picture_facts(image))


func _picture_facts(image: Image) -> String:
	var width: int = image.get_width()
	var height: int = image.get_height()
	@warning_ignore("integer_division")
	var step: int = maxi(1, maxi(width, height) / 64)
	var sum: float = 0.0
	var squares: float = 0.0
	var samples: int = 0
	var counts: Dictionary = {}
	for y: int in range(0, height, step):
		for x: int in range(0, width, step):
			var color: Color = image.get_pixel(x, y)
			var brightness: float = 0.2126 * color.r + 0.7152 * color.g + 0.0722 * color.b
			sum += brightness
			squares += brightness * brightness
			samples += 1
			var key: String = color.to_html(false)
			var count: int = counts.get(key, 0)
			counts[key] = count + 1
	var top: String = ""
	var top_count: int = 0
	for key: String in counts:
		var count: int = counts[key]
		if count > top_count:
			top = key
			top_count = count
	var mean: float = sum / samples
	var contrast: float = sqrt(maxf(0.0, squares / samples - mean * mean))
	return "size=%dx%d brightness=%.2f contrast=%.2f colors=%d top=#%s top_share=%.2f" % [
		width, height, mean, contrast, counts.size(), top, float(top_count) / samples
	]
