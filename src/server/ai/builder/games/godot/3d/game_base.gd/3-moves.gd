# Beside the place where the hero starts, and always turned to whoever looks.
func _show_picture(texture: Texture2D) -> void:
	var poster := Sprite3D.new()
	poster.texture = texture
	poster.pixel_size = 3.2 / texture.get_height()
	poster.billboard = BaseMaterial3D.BILLBOARD_FIXED_Y
	poster.alpha_cut = SpriteBase3D.ALPHA_CUT_OPAQUE_PREPASS
	var ahead := Vector3.FORWARD.rotated(Vector3.UP, player.yaw)
	poster.position = player.global_position + ahead * 4.5 + ahead.cross(Vector3.UP) * 4.0 + Vector3.UP * 2.0
	add_child(poster)


func _touch(delta: float) -> void:
	# Nobody ever comes to the hills.
	get_node("../../Horizon").position = player.global_position * Vector3(1, 0, 1)
	if Settings.KIND != "race" and not waiting:
		_look_ahead(delta)
	if Settings.KIND in ["collect", "shoot"]:
		_point_ahead()
	for hero in heroes:
		if hero.has_meta("shadow"):
			_show_landing(hero)
		if flies:
			soar(hero, delta)
		if hero.is_on_floor() and Input.is_action_just_pressed("jump" + hero.keys):
			sounds.play("jump")
		visit_stalls(hero.global_position, 2.6)
	for i in friends.size():
		_lead(friends[i], way_for(i, _friend_place(i)), delta)
	for waiting in get_tree().get_nodes_in_group("waiting"):
		waiting.watch(near(waiting.global_position).global_position, delta)
	for item: Node3D in items.duplicate():
		var here: Vector3 = near(item.global_position).global_position
		if item is Waiting:
			var off := item.position - here
			serve(item, Vector2(off.x, off.z).length() < item.reach and absf(off.y) < 3.0, delta)
			continue
		if item is not Enemy:
			item.rotation.y += delta * 2.5
			item.position.y += cos(item.rotation.y * 2.0) * delta
		var way := item.global_position - here - Vector3(0, 1.1, 0)
		# Nobody who drives gets between two answers.
		var reach := 2.8 if Settings.KIND == "race" and item.has_meta("answer") else 1.25 * maxf(big, 1.0)
		if Vector2(way.x, way.z).length() < reach and absf(way.y) < 1.7 * maxf(big, 1.0):
			if item.has_meta("answer"):
				Effects.sparkle(self, item.position, item.get_meta("color"))
				answer(item)
				break
			items.erase(item)
			count_one()
			Effects.sparkle(self, item.position, item.get_meta("color"))
			Effects.tell(self, item.position, "+1")
			item.queue_free()
	var others := enemies.duplicate()
	for i in others.size():
		var enemy: Enemy = others[i]
		var hero: CharacterBody3D = near(enemy.global_position)
		# They do not run into each other.
		if i > 0 and catches:
			enemy.keep_off(others[i - 1].position, 1.3 * enemy.scale.x)
		# Whoever sits in a car cannot walk, and cannot be caught.
		if not hero.can_move:
			enemy.keep_off(hero.global_position, 2.6)
		elif catches and is_prey(enemy) and enemy.touches(hero, big):
			eat(enemy)
		elif catches and enemy.touches(hero, big) and safe_time <= 0.0:
			# One flies back, and has time to get away.
			enemy.chase = -2.0
			if Settings.KIND not in ["jump", "hurdles", "race"]:
				var away := (hero.global_position - enemy.position) * Vector3(1, 0, 1)
				hero.velocity = away.normalized() * 9.0 + Vector3(0, 7, 0)
			hurt("Ouch! The %s got you." % enemy.look.name, hero)


# From further away one sees all of a big hero.
func show_size(bite: float) -> void:
	var swelling := create_tween().set_parallel().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
	for hero in players():
		swelling.tween_property(model_of(hero), "scale", Vector3.ONE * big, 0.35)
	player.zoom_by(bite * 4.0)


func make_link(color: Color) -> Node3D:
	var link := Node3D.new()
	if Settings.HERO.has("ride"):
		Looks.Rides.wagon(link, color, 0.0)
	else:
		Shapes.add(link, Shapes.ball(0.9), color, Vector3(0, 0.45, 0))
	add_child(link)
	return link


# Two wagons a train has from the start.
func behind_train(hero: Node3D) -> Vector3:
	return hero.global_position + model_of(hero).global_basis.z * 4.7


# Rises while the key is held, and sinks slowly.
func soar(hero: CharacterBody3D, delta: float) -> void:
	if lifts(hero, delta):
		hero.velocity.y = move_toward(hero.velocity.y, 5.5, 70.0 * delta)
	else:
		hero.velocity.y = maxf(hero.velocity.y, -3.0)
	var top: float = player.spawn_point.y + (3.0 if Settings.KIND == "race" else SKY_HIGH)
	if hero.global_position.y > top:
		hero.velocity.y = minf(hero.velocity.y, 0.0)


# One sees more of where the hero runs to.
func _look_ahead(delta: float) -> void:
	var way := player.velocity.rotated(Vector3.UP, -player.yaw) * (0.22 if heroes.size() == 1 else 0.0)
	player.camera.h_offset = lerpf(player.camera.h_offset, way.x, minf(2.5 * delta, 1.0))
	player.camera.v_offset = lerpf(player.camera.v_offset, -way.z * (1.2 if way.z > 0.0 else 0.4), minf(2.5 * delta, 1.0))


# Whoever finds nothing for a while sees an arrow to what is nearest.
func _point_ahead() -> void:
	var nearest: Node3D = null
	for one: Node3D in enemies if Settings.KIND == "shoot" else items:
		if nearest == null or one.position.distance_to(player.position) < nearest.position.distance_to(player.position):
			nearest = one
	var way := (nearest.position - player.position) * Vector3(1, 0, 1) if nearest else Vector3.ZERO
	arrow.visible = time - found_at > 5.0 and tasks.is_empty() and way.length() > 8.0
	arrow.position = player.position + way.normalized() * (2.0 + 0.3 * sin(time * 8.0)) + Vector3(0, 0.25, 0)
	arrow.rotation.y = atan2(-way.x, -way.z)


# A dark spot right below a hero, so that jumps are easy to aim.
func _show_landing(hero: CharacterBody3D) -> void:
	var from := hero.global_position + Vector3(0, 0.5, 0)
	var ray := PhysicsRayQueryParameters3D.create(from, from + Vector3.DOWN * 20.0, 1, [player.get_rid()])
	var hit := get_world_3d().direct_space_state.intersect_ray(ray)
	if hit:
		hero.get_meta("shadow").global_position = Vector3(hit.position) + Vector3(0, 0.03, 0)


# Until the first key nobody comes, and the hero waves at whoever plays.
func _hold_still() -> void:
	for enemy: Enemy in enemies + runners():
		enemy.goal = enemy.position
	if Settings.KIND != "race":
		for who: Node3D in [player, second.body] if second else [player]:
			model_of(who).rotation.y = player.yaw + PI
			(model_of(who).get_node("RightArm") as Node3D).rotation.x = 2.7 + 0.4 * sin(Time.get_ticks_msec() * 0.012)


# Friends go left and right of the hero, each pair a step further behind, also over a gap.
func _friend_place(i: int) -> Vector3:
	var row := i / 2 + 1.0
	var side := -1.0 if i % 2 else 1.0
	var facing := picture.global_basis.orthonormalized()
	var off := (facing.x * side * 1.7 + facing.z * 0.9) * row
	# Nobody hides the hero from whoever looks on.
	var seen := off.rotated(Vector3.UP, -player.yaw)
	if seen.z > 0.3 and absf(seen.x) < 1.6:
		seen.x = 1.6 * (side if absf(seen.x) < 0.1 else signf(seen.x))
	return player.global_position + seen.rotated(Vector3.UP, player.yaw)


func is_free(from: Vector3, to: Vector3) -> bool:
	var up := Vector3(0, 0.6, 0)
	var ray := PhysicsRayQueryParameters3D.create(from + up, to + up, 1, [player.get_rid()])
	return get_world_3d().direct_space_state.intersect_ray(ray).is_empty()


func _lead(friend: Node3D, to: Vector3, delta: float) -> void:
	var way := to - friend.global_position
	friend.global_position += way * minf(5.0 * delta, 1.0)
	if way.length() > 0.3:
		var model := model_of(friend)
		model.rotation.y = lerp_angle(model.rotation.y, atan2(-way.x, -way.z), minf(8.0 * delta, 1.0))
		Looks.step(model, time * 10.0)
