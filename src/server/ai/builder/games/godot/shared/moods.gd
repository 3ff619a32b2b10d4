@tool
extends RefCounted
# How those look who wait for the hero, before and after they have what they need.

const PALE := Color(0.62, 0.6, 0.58)


# `index` tells one of many from the others.
static func look_now(look: Dictionary, before: bool, index: int) -> Dictionary:
	var own := look.duplicate()
	# Not all people dress alike.
	if own.has("coat") and int(own.count) > 3:
		var coat := Color(str(own.coat))
		own.coat = Color.from_hsv(fmod(coat.h + index * 0.23, 1.0), maxf(coat.s, 0.5), coat.v).to_html(false)
	if before and look.deed.get("way") != "falls":
		own.mood = "sad"
		for part in ["color", "coat"]:
			if own.has(part):
				own[part] = Color(str(own[part])).lerp(PALE, 0.5).to_html(false)
	elif look.deed.has("wears"):
		own.extra = "%s %s" % [own.get("extra", ""), look.deed.wears[index % look.deed.wears.size()]]
	return own
