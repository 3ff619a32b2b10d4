extends Node3D
## Runs, hums and breaks.

signal executed(command: String)

@export_file("*.tscn") var smoke := "res://parts/smoke.tscn"

var power := 5
var commands: Array[Callable] = []
var source := "gas"


func execute(command: Callable) -> void:
	commands.append(command)
	command.call()
	executed.emit.call_deferred("honk")


func formula(text: String) -> float:
	var expression := Expression.new()
	expression.parse(text, ["power"])
	return expression.execute([power])


func feel(server := PhysicsServer3D) -> RID:
	var body := server.body_create()
	server.body_attach_object_instance_id(RID(body), get_instance_id())
	return body
