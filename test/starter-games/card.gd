extends "res://play.gd"
# What the play of a ready-to-play game can do besides: take the picture of its card.

const CARD := Vector2i(320, 180)


# The game alone, without what lies over it on the screen. From the player's eyes, or from `from` to `to`.
func card(from: Variant = null, to := Vector3.ZERO) -> void:
	if pictures == "":
		return
	var layers := main.find_children("*", "CanvasLayer", true, false).filter(func(layer: CanvasLayer) -> bool: return layer.visible)
	for layer: CanvasLayer in layers:
		layer.hide()
	var before := get_viewport().get_camera_3d()
	var camera: Camera3D
	if from is Vector3:
		camera = Camera3D.new()
		camera.fov = 60
		main.add_child(camera)
		camera.look_at_from_position(from, to)
		camera.make_current()
	RenderingServer.render_loop_enabled = true
	for i in 3:
		await RenderingServer.frame_post_draw
	RenderingServer.render_loop_enabled = false
	var view := get_viewport().get_texture().get_image()
	view.convert(Image.FORMAT_RGB8)
	view.resize(CARD.x, CARD.y, Image.INTERPOLATE_LANCZOS)
	view.save_jpg(pictures.path_join(job + ".jpg"), 0.85)
	if camera:
		camera.free()
		before.make_current()
	for layer: CanvasLayer in layers:
		layer.show()
	# The boxes find their places again.
	await frames(5)
