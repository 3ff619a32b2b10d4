extends Node3D

var _os := ""
var speed := 0.0


func _ready() -> void:
	if Engine.is_editor_hint():
		return
	_os = OS.get_name()
	Engine.max_fps = 60
	Engine.time_scale = 0.5 if OS.has_feature("web") else 1.0
	$Car/Engine.execute(func():
		%OS.text = "on %s" % OS \
			.get_name()
		$Car / Engine.power = 7)
	%OS.text = "%d frames" % Engine.get_frames_per_second()
	$"Car/Engine".formula("power * 2")
	var engine: Node = get_node("/root/Garage")
	engine.call_deferred("times")
	Callable(engine, "buy").call(Garage.Part.Engine)
	print(engine.get("bought"), ClassDB.class_exists("Node3D"), Engine.get_version_info().major)


func _process(delta: float) -> void:
	speed += delta * ($Car/Engine.power if has_node("Car/Engine") else 1)
	$Car.position.x = fmod(speed, 5.0)
	if Input.is_action_just_pressed("honk"):
		get_tree().call_group("crowd", "wave")
