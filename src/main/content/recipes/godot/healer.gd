# @id healer
# @title Healer helper: a buddy who follows you and heals you when you are hurt
# @tags healer, heal, healing, medic, doctor, nurse, support, health buddy, potion friend
# @use In main.gd, after health: var healer := preload("res://healer.gd").new(); level.add_child(healer). It finds the player by itself and heals with a green beam. Options: heal_amount 10, heal_every 3 (seconds), mate_name "Dr. Joy", follow_distance 2.6, side -1.4, color. It is a teammate with another role.
# @file healer.gd
# @needs teammate, health

extends "res://teammate.gd"
# A friend with a first-aid kit.


func _init() -> void:
	role = "healer"
	mate_name = "Dr. Joy"
	color = Color(0.95, 0.96, 0.98)


func _ready() -> void:
	super()
	for extent: Vector3 in [Vector3(0.34, 0.11, 0.02), Vector3(0.11, 0.34, 0.02)]:
		_add_box(model, extent, Color(0.95, 0.25, 0.3), Vector3(0, 1.25, -0.22))
	_add_box(model, Vector3(0.5, 0.4, 0.22), Color(0.95, 0.25, 0.3), Vector3(0, 1.25, 0.32))
