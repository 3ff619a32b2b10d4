extends Label
# Joins the room whose code is handed in; without one makes a room, or takes any in the browser.


func _ready() -> void:
	Net.connected.connect(func(id: int, code: String) -> void: _tell("connected %d %s" % [id, code]))
	Net.joined.connect(_on_joined)
	Net.message.connect(_on_message)
	Net.failed.connect(func(code: String, why: String) -> void: _tell("failed %s: %s" % [code, why]))
	Net.disconnected.connect(_on_disconnected)
	Net.memberships_updated.connect(func(codes: Array) -> void: _tell("memberships %s" % [codes]))
	var handed := OS.get_cmdline_user_args()
	if OS.has_feature("web"):
		Net.quick_match("Robo Cat")
	elif handed.is_empty():
		Net.create_room("Ann")
	else:
		Net.join_room(handed[0], "Tom")


func _on_joined(id: int, who: String) -> void:
	_tell("joined %d %s" % [id, who])
	Net.send({"pos": [1, 2.5], "hello": who}, id)


func _on_message(from: int, data: Variant) -> void:
	_tell("message %d %s" % [from, JSON.stringify(data)])


func _on_disconnected() -> void:
	_tell("disconnected")
	get_tree().quit()


func _tell(fact: String) -> void:
	print("FACT ", fact)
	text += fact + "\n"
