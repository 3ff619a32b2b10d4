@tool
extends Node2D
# What every flat game shares: the hero's looks, points, hearts, the clock, enemies, winning and losing.
# The rules of this game are in game.gd, its numbers and colours in settings.gd.

const Settings := preload("res://settings.gd")
const Looks := preload("res://parts/looks.gd")
const Hud := preload("res://parts/hud.gd")
const Sounds := preload("res://parts/sounds.gd")

# Each win makes the next round a little harder.
static var level := 1

var player: CharacterBody2D
var hud: Hud
var sounds: Sounds
var items: Array[Node2D] = []
var enemies: Array[Node2D] = []
var score := 0
var hearts := 0
var seconds := 0.0
var safe_time := 0.0
var time := 0.0
var playing := false


func _ready() -> void:
	seed(level * 7 + 3)
	build()
	if Engine.is_editor_hint():
		return
	player = get_tree().get_first_node_in_group("player")
	hud = Hud.new()
	sounds = Sounds.new()
	add_child(hud)
	add_child(sounds)
	_start.call_deferred()


# The three things that a game.gd writes for itself.
func build() -> void:
	pass


func start() -> void:
	pass


func play(_delta: float) -> void:
	pass


func _start() -> void:
	RenderingServer.set_default_clear_color(Settings.SKY)
	var body: Polygon2D = player.get_node("Body")
	body.polygon = PackedVector2Array()
	body.get_node("Face").hide()
	var picture := Looks.make(Settings.HERO)
	picture.scale = Vector2.ONE * 0.85 * Settings.HERO_SIZE
	body.add_child(picture)
	player.speed *= Settings.HERO_SPEED
	player.jump_velocity *= sqrt(Settings.HERO_JUMP)
	hearts = Settings.HEARTS
	seconds = Settings.SECONDS
	hud.show_hearts(hearts)
	hud.again.connect(get_tree().reload_current_scene)
	hud.say(Settings.TITLE if level == 1 else "Level %d" % level)
	if Settings.MUSIC:
		sounds.start_music()
	playing = true
	start()


func _physics_process(delta: float) -> void:
	if not playing:
		return
	time += delta
	safe_time -= delta
	player.get_node("Body").visible = safe_time <= 0.0 or fmod(safe_time, 0.2) < 0.12
	if player.side_view and player.is_on_floor() and Input.is_action_just_pressed("jump"):
		sounds.play("jump")
	for item: Node2D in items.duplicate():
		item.scale.x = absf(cos(time * 2.5 + item.position.x)) * 0.7 + 0.3
		if item.position.distance_to(player.position) < 42.0:
			items.erase(item)
			item.queue_free()
			score += 1
			sounds.play("item")
	for enemy in enemies:
		if enemy.position.distance_to(player.position) < 40.0 * enemy.scale.y and safe_time <= 0.0:
			hurt("Ouch! The %s got you." % Settings.ENEMY.name)
	if Settings.SECONDS > 0 and playing:
		seconds -= delta
		hud.clock.text = "%d" % ceili(seconds)
		if seconds <= 0.0:
			lose("Time is up!")
	if playing:
		play(delta)


func add_item(at: Vector2) -> void:
	items.append(_add_picture(Settings.ITEM, at))


func add_enemy(at: Vector2) -> Node2D:
	var enemy := _add_picture(Settings.ENEMY, at)
	enemies.append(enemy)
	return enemy


# Walks an enemy towards a place.
func walk(enemy: Node2D, to: Vector2, delta: float, speed := 130.0) -> void:
	speed *= Settings.ENEMY_SPEED * (1.0 + 0.1 * (level - 1))
	if absf(to.x - enemy.position.x) > 2.0:
		enemy.scale.x = absf(enemy.scale.x) * signf(to.x - enemy.position.x)
	enemy.position = enemy.position.move_toward(to, speed * delta)


func add_block(place: Rect2, color: Color, solid := true) -> ColorRect:
	var face := ColorRect.new()
	face.position = place.position
	face.size = place.size
	face.color = color
	add_child(face)
	if solid:
		var edge := ColorRect.new()
		edge.size = Vector2(place.size.x, minf(10.0, place.size.y))
		edge.color = color.lightened(0.3)
		face.add_child(edge)
		var body := StaticBody2D.new()
		var shape := CollisionShape2D.new()
		shape.shape = RectangleShape2D.new()
		shape.shape.size = place.size
		body.position = place.size / 2.0
		body.add_child(shape)
		face.add_child(body)
	return face


func hurt(news: String) -> void:
	hearts -= 1
	safe_time = 1.6
	hud.show_hearts(hearts)
	sounds.play("ouch")
	if hearts <= 0:
		lose(news)
	else:
		hud.say(news)


func win(text: String) -> void:
	level += 1
	_end(true, "You did it!", text, "Next level")


func lose(text: String) -> void:
	_end(false, "Oh no!", text, "Try again")


func _end(won: bool, title: String, text: String, button: String) -> void:
	playing = false
	player.can_move = false
	player.get_node("Body").visible = true
	sounds.play("win" if won else "lose")
	hud.show_end(won, title, text, button)


func _add_picture(look: Dictionary, at: Vector2) -> Node2D:
	var picture := Looks.make(look)
	picture.position = at
	add_child(picture)
	return picture
