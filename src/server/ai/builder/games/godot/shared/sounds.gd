extends Node
# Sounds without any sound file: every tone is worked out here.

const RATE := 22050
# Notes as steps above a low C, each with its length in seconds.
const TUNES := {
	"item": [[24, 0.06], [31, 0.12]],
	"thanks": [[19, 0.07], [23, 0.07], [26, 0.07], [31, 0.16]],
	"jump": [[12, 0.05], [16, 0.05], [19, 0.08]],
	"zap": [[36, 0.03], [29, 0.04], [22, 0.05]],
	"whoosh": [[-1, 0.16]],
	"call": [[7, 0.1], [3, 0.2]],
	"pop": [[19, 0.04], [12, 0.04], [26, 0.08]],
	"ouch": [[10, 0.1], [5, 0.2]],
	"ready": [[19, 0.12]],
	"kick": [[5, 0.03], [0, 0.05]],
	"goal": [[19, 0.08], [24, 0.08], [28, 0.2]],
	"win": [[12, 0.12], [16, 0.12], [19, 0.12], [24, 0.3], [19, 0.12], [24, 0.12], [28, 0.12], [31, 0.5]],
	"lose": [[12, 0.18], [8, 0.18], [5, 0.4]],
}
# The chords of a song, by what it sounds like.
const CHORDS := {
	"bright": [[12, 16, 19], [9, 12, 16], [5, 9, 12], [7, 11, 14]],
	"brave": [[9, 12, 16], [5, 9, 12], [12, 16, 19], [7, 11, 14]],
	"dark": [[9, 12, 16], [8, 11, 16], [5, 8, 12], [4, 8, 11]],
}
const REST := -99

# Songs take a moment to work out, so the next level has them ready.
static var songs: Dictionary = {}

var voices: Dictionary = {}


func _ready() -> void:
	for tune: String in TUNES:
		voices[tune] = _voice(_record(TUNES[tune], 0.35), -8.0)


# So many steps of a scale higher than usual.
func play(tune: String, higher := 0) -> void:
	var voice: AudioStreamPlayer = voices[tune]
	var step := mini(higher, 9)
	voice.pitch_scale = pow(2.0, step / 5 + [0, 2, 4, 7, 9][step % 5] / 12.0)
	voice.play()


# Each game has a tune of its own: chords in small steps, and a melody above them.
func start_music(title: String, kind: String, pace: float) -> void:
	if songs.is_empty():
		var dice := RandomNumberGenerator.new()
		dice.seed = hash(title)
		var order: Array = [[0, 2, 1, 2], [0, 1, 2, 1], [2, 1, 0, 1]][dice.randi() % 3]
		var low: Array = []
		var high: Array = []
		for chord: Array in CHORDS[kind]:
			for i in 8:
				low.append([chord[order[i % 4]], pace])
			for i in 4:
				high.append([REST if i == 3 and dice.randf() < 0.6 else chord[dice.randi() % 3] + 12, pace * 2.0])
		for part in [[low, 0.16, -17.0], [high, 0.3, -19.0]]:
			var song := _record(part[0], part[1])
			song.loop_mode = AudioStreamWAV.LOOP_FORWARD
			song.loop_end = song.data.size() / 2
			songs[song] = part[2]
	for song: AudioStreamWAV in songs:
		_voice(song, songs[song]).play()


func _voice(stream: AudioStream, volume: float) -> AudioStreamPlayer:
	var voice := AudioStreamPlayer.new()
	voice.stream = stream
	voice.volume_db = volume
	add_child(voice)
	return voice


func _record(notes: Array, fade: float) -> AudioStreamWAV:
	var bytes := PackedByteArray()
	for note: Array in notes:
		var pitch := 130.8 * pow(2.0, float(note[0]) / 12.0)
		var count := int(float(note[1]) * RATE)
		var start := bytes.size()
		bytes.resize(start + count * 2)
		for i in count:
			var t := float(i) / RATE
			var loud := exp(-t / fade) * minf(1.0, (count - i) / 200.0) * minf(1.0, i / 40.0)
			var wave := sin(TAU * pitch * t) + 0.35 * sin(TAU * pitch * 2.0 * t)
			# No note at all, but air.
			if note[0] < 0:
				wave = randf_range(-0.5, 0.5)
			bytes.encode_s16(start + i * 2, int(wave * loud * 20000.0))
	var sound := AudioStreamWAV.new()
	sound.format = AudioStreamWAV.FORMAT_16_BITS
	sound.mix_rate = RATE
	sound.data = bytes
	return sound
