# @id sound_kit
# @title Sound kit: footsteps, jump, coin, buy, hurt, win, lose sounds and background music (made in code, no files)
# @tags sound, sounds, sfx, audio, music, footsteps, walk sound, coin sound, buy sound, win sound, effects, noise, background music
# @use In main.gd: var sound_kit := preload("res://sound_kit.gd").new(); add_child(sound_kit). By itself it plays steps and jumps, and the sounds of coins, hurts, wins and losses. Options: music "happy", "chill" or "" (none), volume_db -6, music_db -16. From code: play(name) with "step", "jump", "coin", "buy", "hurt", "win", "lose" or "click"; play(name, pitch); play_music(stream) for a song of your own; setting music changes the song.
# @file sound_kit.gd

extends Node
# Makes all sounds of the game in code, and plays them when something happens.

## So many count as a metre in 2D.
const PIXELS := 45.0
const RATE := 22050
## Wave, pieces (from, to, seconds) and volume of each sound.
const TONES := {
	"jump": ["square", [[330, 660, 0.12]], 0.25],
	"coin": ["square", [[988, 988, 0.06], [1319, 1319, 0.18]], 0.22],
	"buy": ["triangle", [[784, 784, 0.06], [1046, 1046, 0.06], [1568, 1568, 0.2]], 0.4],
	"hurt": ["saw", [[220, 110, 0.2]], 0.35],
	"win": ["square", [[523, 523, 0.12], [659, 659, 0.12], [784, 784, 0.12], [1046, 1046, 0.4]], 0.25],
	"lose": ["triangle", [[392, 392, 0.2], [330, 330, 0.2], [262, 196, 0.5]], 0.4],
	"click": ["square", [[1200, 1200, 0.03]], 0.15],
}
const CHORDS := [[262, 330, 392], [220, 262, 330], [175, 220, 262], [196, 247, 294]]
## How many sounds may overlap.
const VOICES := 4

## "happy", "chill" or "" for none.
@export var music := "happy":
	set(value):
		music = value
		if is_node_ready():
			_start_music()
@export var volume_db := -6.0
@export var music_db := -16.0

var sounds := {}
var players: Array[AudioStreamPlayer] = []
var turn := 0
var band := AudioStreamPlayer.new()
var coins := {}
var round_game: Node
var step_wait := 0.0
var look_wait := 0.0
var was_on_floor := true
## The notes of a song that are still to be made.
var notes_left := 0
var song := PackedByteArray()


func _ready() -> void:
	add_to_group("sound_kit")
	process_mode = PROCESS_MODE_ALWAYS
	for i in VOICES:
		var player := AudioStreamPlayer.new()
		player.volume_db = volume_db
		add_child(player)
		players.append(player)
	band.volume_db = music_db
	add_child(band)
	for sound: String in TONES:
		sounds[sound] = _stream(_make_tone(TONES[sound]))
	sounds.step = _stream(_make_step())
	_start_music()


func _process(delta: float) -> void:
	if notes_left > 0:
		_make_next_note()
	if get_tree().paused:
		return
	look_wait -= delta
	if look_wait <= 0:
		look_wait = 1.0
		_listen()
	var player: Node = get_tree().get_first_node_in_group("player")
	if player is CharacterBody3D or player is CharacterBody2D:
		_follow(player, delta)


func play(sound: String, pitch := 1.0) -> void:
	if sound not in sounds:
		return
	turn = (turn + 1) % VOICES
	players[turn].stream = sounds[sound]
	players[turn].pitch_scale = maxf(pitch, 0.01)
	players[turn].play()


func play_music(stream: AudioStream) -> void:
	notes_left = 0
	band.stream = stream
	band.play()


func _exit_tree() -> void:
	for player: AudioStreamPlayer in players + [band]:
		player.stop()


# Steps while it walks, and a sound when it jumps. Seen from above, all of a 2D game is floor.
func _follow(player: Node, delta: float) -> void:
	var is_flat := player is CharacterBody2D
	var on_floor: bool = player.is_on_floor() or (is_flat and player.motion_mode == CharacterBody2D.MOTION_MODE_FLOATING)
	var speed: float = player.velocity.length() / PIXELS if is_flat else Vector2(player.velocity.x, player.velocity.z).length()
	var rise: float = -player.velocity.y / PIXELS if is_flat else player.velocity.y
	step_wait -= delta
	if was_on_floor and not on_floor and rise > 3:
		play("jump")
	elif on_floor and speed > 1 and step_wait <= 0:
		step_wait = clampf(2.6 / speed, 0.22, 0.45)
		play("step", randf_range(0.85, 1.15))
	was_on_floor = on_floor


# Other recipes may come and go at any time.
func _listen() -> void:
	for counter in get_tree().get_nodes_in_group("score_hud"):
		if counter.get_instance_id() not in coins:
			coins[counter.get_instance_id()] = counter.coins
			counter.coins_changed.connect(_on_coins_changed.bind(counter))
	var health := get_tree().get_first_node_in_group("health")
	if health and not health.damaged.is_connected(_on_damaged):
		health.damaged.connect(_on_damaged)
	var game := get_tree().get_first_node_in_group("win_lose")
	if game and game != round_game:
		round_game = game
		game.won.connect(play.bind("win"))
		game.lost.connect(play.bind("lose"))


func _on_coins_changed(count: int, counter: Node) -> void:
	var before: int = coins.get(counter.get_instance_id(), 0)
	coins[counter.get_instance_id()] = count
	# Where there are two counters, the first one is heard.
	var is_first := counter == get_tree().get_first_node_in_group("score_hud")
	if is_first and count != before and not get_tree().has_meta("idle_income"):
		play("coin" if count > before else "buy")


func _on_damaged(_amount: int) -> void:
	play("hurt")


func _stream(data: PackedByteArray) -> AudioStreamWAV:
	var stream := AudioStreamWAV.new()
	stream.format = AudioStreamWAV.FORMAT_16_BITS
	stream.mix_rate = RATE
	stream.data = data
	return stream


func _make_tone(tone: Array) -> PackedByteArray:
	var data := PackedByteArray()
	var phase := 0.0
	for piece: Array in tone[1]:
		var count := int(piece[2] * RATE)
		var at := data.size()
		data.resize(at + count * 2)
		for i in count:
			var k := float(i) / count
			phase += lerpf(piece[0], piece[1], k) / RATE
			var loudness := minf(1.0, i / 80.0) * (1.0 - k) * (1.0 - 0.3 * k)
			var value: float = _wave(tone[0], fposmod(phase, 1.0)) * loudness * tone[2]
			data.encode_s16(at + i * 2, int(clampf(value, -1, 1) * 30000))
	return data


func _make_step() -> PackedByteArray:
	var data := PackedByteArray()
	var count := int(0.05 * RATE)
	data.resize(count * 2)
	var value := 0.0
	for i in count:
		var k := float(i) / count
		value += (randf_range(-1, 1) - value) * minf(1.0, 900.0 / RATE * TAU)
		data.encode_s16(i * 2, int(clampf(value * (1 - k) * (1 - k) * 0.35 * 3, -1, 1) * 30000))
	return data


func _wave(kind: String, x: float) -> float:
	match kind:
		"square":
			return 1.0 if x < 0.5 else -1.0
		"saw":
			return 2.0 * x - 1.0
		"triangle":
			return 1.0 - 4.0 * absf(x - 0.5)
	return sin(x * TAU)


func _start_music() -> void:
	band.stop()
	song.clear()
	notes_left = CHORDS.size() * 4 if music in ["happy", "chill"] else 0


# One note in a frame: a whole song at once would hold the game up.
func _make_next_note() -> void:
	var index := CHORDS.size() * 4 - notes_left
	var chord: Array = CHORDS[index / 4]
	var happy := music == "happy"
	var pitch: float = chord[[0, 1, 2, 1][index % 4]] * (2.0 if happy else 1.0)
	var bass: float = chord[0] / 2.0
	var count := int((0.18 if happy else 0.3) * RATE)
	var note := PackedByteArray()
	note.resize(count * 2)
	for i in count:
		var k := float(i) / count
		var tone := 1.0 - 4.0 * absf(fposmod(pitch * i / RATE, 1.0) - 0.5)
		var value := tone * 0.22 * (1.0 - 0.7 * k) + sin(bass * i / RATE * TAU) * 0.18
		note.encode_s16(i * 2, int(value * 30000))
	song.append_array(note)
	notes_left -= 1
	if notes_left % 4 == 0:
		# Every chord is played twice.
		song.append_array(song.slice(song.size() - count * 8))
	if notes_left == 0:
		var stream := _stream(song)
		stream.loop_mode = AudioStreamWAV.LOOP_FORWARD
		stream.loop_end = song.size() / 2
		play_music(stream)
