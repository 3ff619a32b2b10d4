@tool
extends "res://parts/game_base.gd"
# Drive round the track and be first at the finish. What lies on the road makes you faster for a moment.

const Track := preload("res://parts/track.gd")
const Hurdle := preload("res://parts/hurdle.gd")
const TOP_SPEED := 17.0
const WALK_SPEED := 7.0
const RUN_FACTOR := 11.0 / 7.0

var track: Track
var karts: Array[Node3D] = []
var driven: Array[float] = []  # metres of each kart since the start
var my_way := 0.0
var last_along := 0.0
var boost := 0.0
var started := false
var hurdles: Array[Hurdle] = []


func build() -> void:
	track = Track.new()
	add_child(track)
	track.build(road_color())
	var things := things_to_do()
	for i in things.size():
		add_item(things[i], track.place((i + 1.0) * track.length() / (things.size() + 1), randf_range(-4, 4)) + Vector3(0, 1.1, 0))
	for i in 46:
		var along := i * track.length() / 46.0
		var at := track.place(along, (Track.WIDTH / 2.0 + randf_range(5, 9)) * (1 if i % 2 else -1))
		if track.curve.get_closest_point(at).distance_to(at) > Track.WIDTH / 2.0 + 4.0:
			add_scenery(at, i)
	for i in Settings.BUILT.size():
		var what: String = Settings.BUILT[i]
		# The road leads below a rainbow.
		var is_above := what in ["rainbow", "clouds"]
		add_built(what, track.place(16.0 + i * 9.0, 0.0 if is_above else Track.WIDTH / 2.0 + 4.5))
	if Settings.DANGER.has("shape"):
		_build_hurdles()
	var rivals := each(hunters)
	for i in rivals.size():
		var kart := Node3D.new()
		kart.add_child(Looks.make(rival(rivals[i], i)))
		kart.position = track.place(2.0 - i * 3.5, 4.2 if i % 2 else -4.2)
		kart.set_meta("moves", true)
		add_child(kart)
		karts.append(kart)
		driven.append(2.0 - i * 3.5)


# Across the whole road, with room for a run-up.
func _build_hurdles() -> void:
	var count := int(track.length() / 44.0)
	for i in count:
		var along := (i + 0.8) * track.length() / count
		var hurdle := Hurdle.new()
		hurdle.wide = Track.WIDTH - 0.6
		hurdle.build(Settings.DANGER)
		hurdle.transform = Transform3D(Basis.looking_at(track.way(along)), track.place(along))
		add_child(hurdle)
		hurdles.append(hurdle)


func start() -> void:
	set_camera(0.34, 9.5)
	var goal := "Be the first after %s! " % times(Settings.LENGTH, "lap")
	show_help(goal + (boosts() if hurdles.is_empty() else "Jump over the %s." % Settings.DANGER.name),
			"W or Up: %s   A, D or Left, Right: steer   %s" % ["run" if runs() else "drive", "S or Down: brake" if hurdles.is_empty() else jump_key()])


func play(delta: float) -> void:
	if not started:
		started = heroes.any(func(hero: Node3D) -> bool: return hero.velocity.length() > 2.0)
		time = 0.0
		hud.clock.text = "Ready? Run!" if runs() else "Ready? Drive!"
		return
	_follow_road()
	boost -= delta
	keep_asking(my_way, 64.0)
	for hero in heroes:
		_drive(hero, delta)
	var place := 1
	var best := first_of(way_of)
	for i in karts.size():
		_drive_other(i, delta)
		place += 1 if driven[i] > best else 0
	var lap := clampi(int(best / track.length()) + 1, 1, Settings.LENGTH)
	hud.clock.text = "Lap %d of %d" % [lap, Settings.LENGTH]
	hud.points.text = "Place: %d of %d" % [place, karts.size() + 1]
	if best >= track.length() * Settings.LENGTH + 8.0:
		finish(place, best == my_way)


# Side by side on the road, so far ahead that there is time to think.
func answer_places(count: int) -> Array:
	asked_way = my_way
	return range(count).map(func(i: int) -> Vector3:
		return track.place(last_along + 60.0, ((i + 0.5) / count - 0.5) * 17.0) + Vector3(0, 1.1, 0))


# The second player is never far from the first.
func way_of(hero: Node3D) -> float:
	var off := track.curve.get_closest_offset(hero.global_position) - last_along
	return my_way + (0.0 if hero == player else clampf(wrapf(off, -track.length() / 2.0, track.length() / 2.0), -leash, leash))


func is_ahead(other: Node) -> bool:
	return way_of(other) > my_way


func meadow() -> float:
	return 95.0


func is_bare(at: Vector3) -> bool:
	return track.curve.get_closest_point(at).distance_to(at) > Track.WIDTH / 2.0 + 1.5


# Counts only steps along the road, so that a short cut over the grass brings nothing.
func _follow_road() -> void:
	var along := track.curve.get_closest_offset(player.global_position)
	var step := wrapf(along - last_along, -track.length() / 2.0, track.length() / 2.0)
	if absf(step) < 12.0:
		my_way += step
		last_along = along


func _drive(hero: CharacterBody3D, delta: float) -> void:
	if score > 0:
		score = 0
		boost = 1.5
		hud.say("Whoosh!", 0.8)
	for hurdle in hurdles:
		if hurdle.watch(hero) < 0:
			hurdle.tip(5.0)
			hero.set_meta("slow", time + 1.0)
			sounds.play("ouch")
			hud.say("Oops! Jump a little earlier.", 1.0)
	var stumbles: bool = time < hero.get_meta("slow", 0.0)
	var along := last_along + way_of(hero) - my_way
	var off_road := track.curve.get_closest_point(hero.global_position).distance_to(hero.global_position) - Track.WIDTH / 2.0
	if off_road > 9.0:
		var way := track.way(along)
		hero.global_position = track.place(along)
		hero.velocity = Vector3.ZERO
		hero.yaw = atan2(-way.x, -way.z)
		hero.rotate_camera(Vector2.ZERO)
		hud.say("Back on the road!")
	var speed: float = TOP_SPEED * Settings.HERO_SPEED * (0.5 if off_road > 1.0 or stumbles else 1.5 if boost > 0.0 else 1.0)
	hero.speed_multiplier = speed / WALK_SPEED / (RUN_FACTOR if Input.is_action_pressed("sprint") else 1.0)
	var going := Vector2(hero.velocity.x, hero.velocity.z)
	if going.length() > 3.0 and not Input.is_action_pressed("move_down" + hero.keys):
		hero.yaw = lerp_angle(hero.yaw, atan2(-going.x, -going.y), minf(2.6 * delta, 1.0))
		hero.rotate_camera(Vector2.ZERO)


func _drive_other(i: int, delta: float) -> void:
	# They are ahead at first, and one passes them one by one; whoever is slow is never left alone.
	var done := my_way / track.length() / Settings.LENGTH
	var ahead := lerpf(13.0 + i * 8.0, -12.0, clampf(done / (0.35 + i * 0.15), 0.0, 1.0)) + 4.0 * (level - 1) + 40.0 * (Settings.ENEMY_SPEED - 1.0)
	var pace := player.velocity.length() / TOP_SPEED + (my_way + ahead - driven[i]) * 0.05 + sin(time * 0.7 + i * 2.0) * 0.06
	driven[i] += TOP_SPEED * clampf(pace, 0.6, 1.15) * delta
	var aside := 3.6 * sin(driven[i] * 0.021 + i * 2.1)
	var place := track.place(driven[i], aside)
	for hurdle in hurdles:
		place.y = maxf(place.y, 2.4 - place.distance_squared_to(hurdle.position + hurdle.basis.x * aside) * 0.09)
	karts[i].position = karts[i].position.lerp(place, minf(6.0 * delta, 1.0))
	var way := track.way(driven[i])
	karts[i].rotation.y = lerp_angle(karts[i].rotation.y, atan2(-way.x, -way.z), minf(6.0 * delta, 1.0))
	if runs():
		Looks.step(karts[i].get_child(0), driven[i])
