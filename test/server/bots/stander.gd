extends "res://player_bot.gd"
# Kicks off, and then only stands there.


func play_ball() -> void:
	press("interact", 1.0 if time < 0.5 else 0.0)
