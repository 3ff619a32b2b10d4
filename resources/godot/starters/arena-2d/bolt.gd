extends Area2D
# A bolt that flies straight on until it hits a wall or its time is up.

const SPEED := 900.0

var direction := Vector2.RIGHT
var life := 1.2


func _ready() -> void:
	name = "Bolt"
	rotation = direction.angle()

	var glow := Polygon2D.new()
	glow.polygon = PackedVector2Array([Vector2(10, 0), Vector2(0, 4), Vector2(-10, 0), Vector2(0, -4)])
	glow.color = Color(1.0, 0.95, 0.4)
	add_child(glow)

	var shape := CircleShape2D.new()
	shape.radius = 5.0
	var collision := CollisionShape2D.new()
	collision.shape = shape
	add_child(collision)
	body_entered.connect(_on_body_entered)


func _physics_process(delta: float) -> void:
	position += direction * SPEED * delta
	life -= delta
	if life <= 0.0:
		queue_free()


func _on_body_entered(body: Node2D) -> void:
	if body is StaticBody2D:
		queue_free()
