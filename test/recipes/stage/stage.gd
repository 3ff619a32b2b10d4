extends SceneTree
# Runs jobs one after another, each in a new Baseplate, and writes what goes wrong to the error output.
# A job is a list of recipes, such as "coin+score_hud", a play of plays/, such as "play:coin", or
# "time:coin", which tells how long a frame takes in the middle of the game.

const LONGEST := 7200

var done := false
var pictures := ""
## Those of the game itself; recipes add their own.
var actions: Array[StringName] = []


func _initialize() -> void:
	await process_frame
	actions = InputMap.get_actions()
	root.size = Vector2i(1280, 720)
	# Pictures switch it on: without a graphics card every frame drawn takes its time.
	RenderingServer.render_loop_enabled = false
	for job in OS.get_cmdline_user_args():
		if job.begins_with("pictures="):
			pictures = job.trim_prefix("pictures=")
			continue
		printerr("JOB ", job)
		await _run(job)
	printerr("JOB the end")
	# The last sounds fade in real time, however fast the frames go by.
	OS.delay_msec(100)
	await process_frame
	quit()


func _run(job: String) -> void:
	var name := job.get_slice(":", 1) if ":" in job else job
	var own := "res://plays/%s.gd" % name
	var play: Node = load(own if ":" in job and ResourceLoader.exists(own) else "res://play.gd").new()
	if not job.begins_with("play:"):
		play.recipes = name.split("+", false)
	play.pictures = pictures
	play.job = name
	change_scene_to_file("res://main.tscn")
	while not current_scene:
		await physics_frame
	root.add_child(play)
	done = false
	if job.begins_with("time:"):
		_take_time(play)
	else:
		_perform(play)
	var frame := 0
	while not done:
		await physics_frame
		frame += 1
		if frame > LONGEST:
			printerr("FAILED: it does not end, or an error ended it")
			break
	# What was put off until later comes now.
	await process_frame
	for action in InputMap.get_actions():
		Input.action_release(action)
		if action not in actions:
			InputMap.erase_action(action)
	paused = false
	Engine.time_scale = 1.0
	play.free()
	unload_current_scene()
	await physics_frame


# A script error ends a play without a word, so somebody else watches the time.
func _perform(play: Node) -> void:
	# The player lands first.
	if play.recipes.is_empty():
		await play.frames(20)
	await play.play()
	play.check_screen()
	done = true


func _take_time(play: Node) -> void:
	await play.mid_game()
	RenderingServer.render_loop_enabled = true
	for i in 5:
		await RenderingServer.frame_post_draw
	var start := Time.get_ticks_usec()
	for i in 40:
		await RenderingServer.frame_post_draw
	printerr("FRAME ", (Time.get_ticks_usec() - start) / 40000.0)
	RenderingServer.render_loop_enabled = false
	done = true
