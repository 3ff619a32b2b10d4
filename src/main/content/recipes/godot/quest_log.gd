# @id quest_log
# @title Quests: quest log with steps (collect, reach, defeat, talk), HUD tracker and coin rewards
# @tags quest log, quest list, objectives, objective, task list, tasks, side quest, side quests, quest tracker, missions list, rpg quests, goals
# @use In main.gd: var quest_log := preload("res://quest_log.gd").new(); quest_log.quests = [{"id": "coins", "title": "Collect coins", "kind": "collect", "count": 5, "reward": 20, "next": "barn"}, {"id": "barn", "title": "Go to the barn", "kind": "reach", "position": Vector3(20, 0, -30)}]; add_child(quest_log). kind is "collect" (coins, or "item": an item of inventory, or "star", "gem", "heart"), "reach" (within 3 of a position; in 2D a Vector2, within 135), "defeat" ("enemy": its name, or any), "talk" ("npc": its name, or any) or "custom" (call progress(id)). All but reach take a count; reward is in coins; next starts another quest. Options: start_first true (false when an npc_dialogue starts it), save true. From code: start(id), progress(id), active, done. Signals: started(id), completed(id).
# @file quest_log.gd

extends CanvasLayer
# What the player is to do next, and how far that is.

signal started(id: String)
signal completed(id: String)

const SAVE := "user://bvl_quests.save"
const NEAR := 3.0
## So many count as a metre in 2D.
const PIXELS := 45.0

@export var quests: Array = [
	{"id": "coins", "title": "Collect coins", "kind": "collect", "count": 5, "reward": 20},
]
@export var start_first := true
@export var save := true

## How much is done of the quests under way, by id.
var active := {}
var done: Array[String] = []
var heard := {}
var last_coins := 0
var look_wait := 0.0
var box: PanelContainer
var label := Label.new()
var beacon := MeshInstance3D.new()


func _ready() -> void:
	add_to_group("quest_log")
	_load()
	box = _hud_box()
	box.add_to_group("hud_left")
	label.add_theme_font_size_override("font_size", 19)
	box.add_child(label)
	_build_beacon()
	if start_first and active.is_empty() and done.is_empty() and not quests.is_empty():
		start(quests[0].get("id", ""))


func _process(delta: float) -> void:
	look_wait -= delta
	if look_wait <= 0:
		look_wait = 0.5
		_listen()
	_watch_places()
	var lines: PackedStringArray = []
	for id: String in active:
		lines.append(_line(id))
	label.text = "\n".join(lines)
	box.visible = not lines.is_empty()
	box.position = Vector2(14, _y_in_stack(box, "hud_left"))


func start(id: String) -> void:
	if id in active or id in done or not _quest(id):
		return
	active[id] = 0
	_save()
	started.emit(id)


func progress(id: String, amount := 1) -> void:
	if id not in active:
		return
	active[id] += amount
	if active[id] >= int(_quest(id).get("count", 1)):
		_complete(id)
	else:
		_save()


func _complete(id: String) -> void:
	var quest := _quest(id)
	active.erase(id)
	done.append(id)
	if quest.get("reward"):
		get_tree().call_group("score_hud", "add_coins", int(quest.reward))
	get_tree().call_group("sound_kit", "play", "win")
	get_tree().call_group("ui_kit", "toast", "Done: " + str(quest.get("title", id)))
	completed.emit(id)
	start(str(quest.get("next", "")))
	_save()


func _quest(id: String) -> Dictionary:
	for quest in quests:
		if quest.get("id") == id:
			return quest
	return {}


func _line(id: String) -> String:
	var quest := _quest(id)
	var title := str(quest.get("title", id))
	if quest.get("kind") == "reach" and is_finite(_distance(quest)):
		return "%s   %d m" % [title, _distance(quest)]
	var count := int(quest.get("count", 1))
	return "%s   %d/%d" % [title, active[id], count] if count > 1 else title


# Something happened that quests of this kind count; key names what they may ask for.
func _happened(kind: String, key: String, what: String, amount := 1) -> void:
	for id: String in active.keys():
		var quest := _quest(id)
		var wanted: Variant = quest.get(key)
		var any := wanted == null and (kind != "collect" or what == "coin")
		if quest.get("kind") == kind and (any or wanted == what):
			progress(id, amount)


func _watch_places() -> void:
	beacon.hide()
	for id: String in active.keys():
		var quest := _quest(id)
		if quest.get("kind") != "reach":
			continue
		var place: Variant = quest.get("position")
		if place is Vector3:
			beacon.global_position = place + Vector3.UP * 15
			beacon.show()
		if _distance(quest) < NEAR:
			_complete(id)


# How many metres the player is away from the place of a quest.
func _distance(quest: Dictionary) -> float:
	var player := get_tree().get_first_node_in_group("player")
	var place: Variant = quest.get("position")
	if player is Node3D and place is Vector3:
		return player.global_position.distance_to(place)
	if player is Node2D and place is Vector2:
		return player.global_position.distance_to(place) / PIXELS
	return INF


# Other recipes may come and go at any time.
func _listen() -> void:
	var counter := get_tree().get_first_node_in_group("score_hud")
	if _is_new(counter):
		last_coins = counter.coins
		counter.coins_changed.connect(_on_coins_changed)
	var bag := get_tree().get_first_node_in_group("inventory")
	if _is_new(bag):
		var had := {}
		bag.changed.connect(func(item: String, count: int) -> void:
			if count > had.get(item, 0):
				_happened("collect", "item", item, count - had.get(item, 0))
			had[item] = count
		)
	for hunt in get_tree().get_nodes_in_group("collectibles").filter(_is_new):
		hunt.collected.connect(func(kind: String, _index: int) -> void: _happened("collect", "item", kind))
	for enemy in get_tree().get_nodes_in_group("enemy").filter(_is_new):
		enemy.defeated.connect(_happened.bind("defeat", "enemy", str(enemy.get("enemy_name"))))
	for npc in get_tree().get_nodes_in_group("dialogue").filter(_is_new):
		npc.finished.connect(_happened.bind("talk", "npc", str(npc.get("npc_name"))))


func _is_new(node: Node) -> bool:
	if not node or node.get_instance_id() in heard:
		return false
	heard[node.get_instance_id()] = true
	return true


func _on_coins_changed(coins: int) -> void:
	var more := coins - last_coins
	last_coins = coins
	if more > 0:
		_happened("collect", "item", "coin", more)


func _load() -> void:
	var file := FileAccess.open(SAVE, FileAccess.READ) if save else null
	var saved: Variant = JSON.parse_string(file.get_as_text()) if file else null
	if saved is not Dictionary or saved.get("active") is not Dictionary or saved.get("done") is not Array:
		return
	# The game may have other quests by now.
	for id: Variant in saved.done:
		if _quest(str(id)):
			done.append(str(id))
	for id: String in saved.active:
		if _quest(id):
			active[id] = int(saved.active[id])


func _save() -> void:
	var file := FileAccess.open(SAVE, FileAccess.WRITE) if save else null
	if file:
		file.store_string(JSON.stringify({"active": active, "done": done}))


# A beam of light over the place to go to.
func _build_beacon() -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = Color(1.0, 0.85, 0.3, 0.35)
	material.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
	material.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	var beam := CylinderMesh.new()
	beam.top_radius = 0.7
	beam.bottom_radius = 0.7
	beam.height = 30
	beam.material = material
	beacon.mesh = beam
	beacon.cast_shadow = GeometryInstance3D.SHADOW_CASTING_SETTING_OFF
	beacon.hide()
	add_child(beacon)


#+ layer_box


#+ y_in_stack
