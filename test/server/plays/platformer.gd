extends "res://play.gd"
# Runs and jumps over the course to the golden flag, twice.

const BODY := 20.0

var hero: CharacterBody2D:
	get:
		return get_tree().get_first_node_in_group("player")


func play() -> void:
	for race in 2:
		await frames(5)
		check("runs again from the start", hero.position.x < 200)
		while not button("Play again"):
			await step()
		await click(button("Play again"))


# To the end of this platform, over to the next when it is near, and onto its middle.
func step() -> void:
	var platforms := main.find_children("*", "StaticBody2D", true, false)
	var feet := hero.position + Vector2(0, 30)
	var here := platforms.filter(func(body: Node2D) -> bool: return area(body).grow(8).has_point(feet))
	if here.is_empty() or not hero.is_on_floor():
		await frames(1)
		return
	var edge := area(here[-1]).end.x
	var ahead := platforms.filter(func(body: Node2D) -> bool: return area(body).end.x > edge + BODY)
	ahead.sort_custom(func(a: Node2D, b: Node2D) -> bool: return area(a).position.x < area(b).position.x)
	if ahead.is_empty():
		await run(1)
		return
	var next: Node2D = ahead[0]
	var gap := area(next).position.x - edge
	if hero.position.x < minf(edge - BODY, area(next).position.x - 60):
		await run(1)
	elif gap > (120 if next is AnimatableBody2D else 190):
		await run(0)
	else:
		Input.action_press("jump")
		await frames(4)
		Input.action_release("jump")
		while not hero.is_on_floor() and not button("Play again"):
			await run(clampf((area(next).get_center().x - hero.position.x) / 30, -1, 1))


func run(way: float) -> void:
	Input.action_release("move_left")
	Input.action_release("move_right")
	Input.action_press("move_right" if way > 0 else "move_left", absf(way))
	await frames(1)


func area(body: Node2D) -> Rect2:
	var collision: CollisionShape2D = body.find_children("*", "CollisionShape2D", true, false)[0]
	return Rect2(collision.global_position - collision.shape.size / 2, collision.shape.size)
