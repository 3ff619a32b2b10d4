extends "res://player_bot.gd"
# Tells when somebody who waits comes between the camera and the hero.


func gather() -> void:
	super()
	if player.spring_arm.get_hit_length() < player.spring_arm.spring_length * 0.6:
		print("BOT saw only what stood in the way")
		get_tree().quit()
