extends Node
# A shop that goes along: each few things that the hero finds buy another hat, which goes on at once.

const Features := preload("res://parts/features.gd")
const Shapes := preload("res://parts/shapes.gd")
const PRICE := 4
const HATS := {"crown": "a crown", "wizard": "a magic hat", "ribbon": "a ribbon", "pirate": "a pirate hat", "knight": "a helmet"}
# Where the head is, on two legs, on four, in the water or on the ground.
const HEADS := {"": Vector3(0, 1.66, 0), "four legs": Vector3(0, 1.6, -1.3), "fins": Vector3(0, 1.1, -0.5),
		"long": Vector3(0, 0.56, 0), "ball": Vector3(0, 0.56, 0)}

var bought := 0
var hat: Node3D


func _process(_delta: float) -> void:
	var game := get_parent()
	if game.score < PRICE * (bought + 1) or not game.playing:
		return
	var worn: String = HATS.keys()[bought % HATS.size()]
	bought += 1
	if hat:
		hat.queue_free()
	hat = Node3D.new()
	hat.position = HEADS[Shapes.body_of(game.hero_look())]
	game.model_of(game.player).add_child(hat)
	Features.extra(hat, hat, worn, Color.WHITE)
	game.sounds.play("thanks")
	game.hud.say("You bought %s for %d %s!" % [HATS[worn], PRICE, game.finds[0].plural if game.finds else "finds"])
