## Draws the views of Roblox places that stand in `views.json`, each into a picture of its own.
extends SceneTree

const Parts := preload("res://parts.gd")
const Daylight := preload("res://sky.gd")
const STUD := 0.28

func _initialize() -> void:
	var views: Array = JSON.parse_string(FileAccess.get_file_as_string("res://views.json"))
	for view: Dictionary in views:
		var canvas := SubViewport.new()
		canvas.size = Vector2i(view.width, view.height)
		canvas.render_target_update_mode = SubViewport.UPDATE_ALWAYS
		canvas.msaa_3d = Viewport.MSAA_4X
		canvas.own_world_3d = true
		root.add_child(canvas)
		canvas.add_child(_draw(view))
		for i in 3:
			await process_frame
		await RenderingServer.frame_post_draw
		canvas.get_texture().get_image().save_png(view.file)
		canvas.free()
	quit()

func _draw(view: Dictionary) -> Node3D:
	var world := Node3D.new()
	for part: Dictionary in view.parts:
		world.add_child(Parts.draw(part, STUD))
	for text: Dictionary in view.billboards:
		var label := Label3D.new()
		label.text = text.text
		label.modulate = Parts.shade(text.color)
		label.outline_size = 10
		label.billboard = BaseMaterial3D.BILLBOARD_ENABLED
		label.no_depth_test = text.onTop
		label.font_size = 64
		label.pixel_size = text.height * STUD / 90
		label.position = Parts.triple(text.at) * STUD
		world.add_child(label)
	var camera := Camera3D.new()
	camera.transform = Parts.frame(view.camera, STUD)
	camera.fov = view.fieldOfView
	camera.far = 2000
	world.add_child(camera)
	Daylight.light(world, view.clock)
	if view.has("screen"):
		world.add_child(_screen(view))
	return world

## What a player has on the screen: plain boxes with their texts, at the places that Studio works out.
func _screen(view: Dictionary) -> CanvasLayer:
	var layer := CanvasLayer.new()
	for item: Dictionary in view.screen:
		var box := Panel.new()
		box.position = Vector2(item.at[0], item.at[1])
		box.size = Vector2(item.size[0], item.size[1])
		var style := StyleBoxFlat.new()
		style.bg_color = Color(Parts.shade(item.color), 1 - item.transparency)
		style.set_corner_radius_all(int(item.corner))
		if item.get("stroke"):
			style.set_border_width_all(int(item.stroke[3]))
			style.border_color = Parts.shade(item.stroke)
		box.add_theme_stylebox_override("panel", style)
		layer.add_child(box)
		if item.get("text"):
			var label := Label.new()
			# Before the text, which would make the label as wide as it is long.
			if item.wrapped or item.scaled:
				label.autowrap_mode = TextServer.AUTOWRAP_WORD_SMART
			label.text = item.text
			label.size = box.size
			label.horizontal_alignment = {Left = 0, Center = 1, Right = 2}[item.align]
			label.vertical_alignment = VERTICAL_ALIGNMENT_CENTER
			label.add_theme_color_override("font_color", Color(Parts.shade(item.textColor), 1 - item.textTransparency))
			var font := ThemeDB.fallback_font
			var points := int(item.textSize)
			if item.scaled:
				points = int(item.largest)
				while points > 6:
					var needs := font.get_multiline_string_size(item.text, HORIZONTAL_ALIGNMENT_LEFT, box.size.x, points)
					if needs.x <= box.size.x and needs.y <= box.size.y:
						break
					points -= 2
			label.add_theme_font_size_override("font_size", maxi(points, 6))
			if item.get("textStroke"):
				label.add_theme_color_override("font_outline_color", Color.BLACK)
				label.add_theme_constant_override("outline_size", 4)
			box.add_child(label)
			label.size = box.size
	return layer
