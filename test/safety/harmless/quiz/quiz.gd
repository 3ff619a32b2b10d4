extends Control
## Questions, a chat with commands, and a small language for doors.

const QUESTIONS := {
	"Which one starts a program?": ["OS", "Engine", 'a "#"'],
	"""Is this # a comment?
	No: 'it' goes on""": ["yes", "no"],
	"What is C:?": ["a drive", "a note"],
}
const COMMANDS := ["/home", "/tp", "//", "/root/Quiz", "~/", ":/"]

var get_var := {"coins": 3}
var path := ^"../Quiz"
var state := &"idle"


func _ready() -> void:
	for question: String in QUESTIONS:
		var button := Button.new()
		button.text = question.split("\n")[0]
		button.pressed.connect(_asked.bind(question))
		add_child(button)
	print(run("add 2 3"), run("/home"), get_node(path).name, _script_of(self) is GDScript)
	print(10 %get_child_count(), " ", r"\n is no new line", " ", "50%")
	multiplayer.peer_connected.connect(func(_id): pass)


func _asked(question: String) -> void:
	match QUESTIONS[question]:
		["OS", ..]:
			print("Ask a grown-up!")
		var answers:
			print(answers.size())


func run(line: String) -> String:
	var words := line.split(" ")
	if line in COMMANDS:
		return "to " + line
	var source_of := {"add": func(a, b): return str(int(a) + int(b))}
	return source_of[words[0]].callv(words.slice(1)) if words[0] in source_of else "?"


func _script_of(node: Node) -> Variant:
	return node.get_script()


func _notification(what: int) -> void:
	if what == NOTIFICATION_WM_CLOSE_REQUEST:
		get_tree().quit()
