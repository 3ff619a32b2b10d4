## Walks through the sample place and prints what came of it, in studs.
extends SceneTree

const STUD := 0.28

func _initialize() -> void:
	var main: Node = load("res://main.tscn").instantiate()
	root.add_child(main)
	current_scene = main
	await process_frame
	var player: CharacterBody3D = main.get_node("Player")
	await wait(60)
	tell("spawn", player.position)

	# In front of the first of the coloured steps, which is a stud and a half high.
	player.position = Vector3(12, 2.6, -4) * STUD
	await wait(30)
	player.sim_dir = Vector2(0, -1)
	await wait(40)
	player.sim_dir = Vector2.ZERO
	await wait(10)
	tell("step", player.position)

	player.sim_jump = true
	await wait(2)
	player.sim_jump = false
	var start := player.position
	var highest := start
	for i in 90:
		await physics_frame
		highest = highest.max(player.position)
	tell("jump", highest - player.position)

	player.look_at_point(player.position + Vector3(0, 0, 10))
	# As a test run of the AI does it; ready karts steer by the same actions.
	Input.action_press("move_up")
	start = player.position
	await wait(30)
	Input.action_release("move_up")
	tell("turned", player.position - start)

	player.position = Vector3(0, -600, 0) * STUD
	await wait(2)
	tell("fallen", player.position)

	# Ready game parts take it for the player.
	var coin: Area3D = load("res://coin.gd").new()
	coin.collected.connect(func(_value: int) -> void: tell("coin", player.position))
	coin.position = player.position
	main.add_child(coin)
	await wait(5)
	var checkpoint: Node3D = load("res://checkpoint.gd").new()
	checkpoint.position = Vector3(30, 0, 18) * STUD
	main.add_child(checkpoint)
	player.position = checkpoint.position + Vector3.UP
	await wait(60)
	player.position = Vector3(0, -600, 0) * STUD
	await wait(60)
	tell("caught", player.position)
	player.position = Vector3.ZERO
	player.respawn()
	await wait(60)
	tell("respawned", player.position)
	var lift: Node3D = load("res://elevator.gd").new()
	lift.position = Vector3(50, 0, 18) * STUD
	main.add_child(lift)
	player.position = lift.position + Vector3.UP
	await wait(60)
	if lift.prompt.visible:
		tell("lift", player.position)

	player.respawn()
	await wait(60)
	start = player.position
	var pad: Node3D = load("res://boost_pad.gd").new()
	pad.kind = "jump"
	pad.position = start
	main.add_child(pad)
	highest = start
	for i in 120:
		await physics_frame
		highest = highest.max(player.position)
	tell("thrown", highest - start)
	pad.free()

	var forces := {"wind": Vector3(5, 0, 0), "storm": Vector3(90, 0, 0), "lifted": Vector3(0, 20, 0)}
	for what: String in forces:
		player.respawn()
		await wait(60)
		start = player.position
		player.look_at_point(start + Vector3(0, 0, -10))
		Input.action_press("move_up")
		for i in 30:
			player.velocity += forces[what] / 60
			await physics_frame
		Input.action_release("move_up")
		tell(what, player.position - start)

	player.respawn()
	await wait(60)
	var health: Node = load("res://health.gd").new()
	main.add_child(health)
	var monster: Node3D = load("res://enemy_chase.gd").new()
	monster.position = player.position + Vector3(-2, 0, 0)
	main.add_child(monster)
	await wait(240)
	tell("bitten", Vector3(health.health, monster.hp, 0) * STUD)
	# Who steps towards it hits it, who steps away does not.
	monster.set_physics_process(false)
	monster.position = player.position + Vector3(-2, 0, 0)
	var sword: Node = load("res://player_attack.gd").new()
	main.add_child(sword)
	for way: String in ["move_up", "move_down"]:
		player.look_at_point(monster.position)
		Input.action_press(way)
		await wait(2)
		Input.action_release(way)
		var before: int = monster.hp
		sword.wait = 0.0
		sword.swing()
		tell(way, Vector3.RIGHT * (before - monster.hp) * STUD)
	monster.free()

	var pet: Node3D = load("res://pet.gd").new()
	main.add_child(pet)
	player.respawn()
	await wait(120)
	tell("pet", pet.position)
	var obby: Node3D = load("res://obby_game.gd").new()
	main.add_child(obby)
	await wait(5)
	obby.course.set_stage(1)
	await wait(30)
	# Beside the course, on the ground.
	player.position = Vector3(-30, 2.6, 18) * STUD
	await wait(60)
	tell("back", player.position - obby.course.checkpoint_spot(1))

	var crowd: RefCounted = load("res://addons/quarnel/crowd.gd").new()
	var block := {shape = "Block", material = "Plastic", reflectance = 0, color = [255, 0, 0]}
	crowd.add(block, Transform3D.FLIP_X, Vector3.ONE)
	# Without a screen, Godot forgets what was to be drawn.
	var drawn: Transform3D = crowd._groups.values()[0].frames[0]
	tell("mirrored", drawn.basis.determinant() * Vector3.ONE * STUD)
	quit()

func wait(frames: int) -> void:
	for i in frames:
		await physics_frame

func tell(what: String, at: Vector3) -> void:
	print("WALK %s %.1f %.1f %.1f" % [what, at.x / STUD, at.y / STUD, at.z / STUD])
