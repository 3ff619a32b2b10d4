func _needed(named: Array, is_needed: bool, usual: Dictionary) -> Array:
	return [usual] if is_needed and named.is_empty() else named


# All that a list of settings.gd counts, one by one.
func each(groups: Array) -> Array[Dictionary]:
	var all: Array[Dictionary] = []
	for group: Dictionary in groups:
		for i in int(group.count):
			all.append(group)
	return all


# Nobody takes a foe for the hero: one that has nearly the same colour is red or purple.
func unlike_hero(look: Dictionary) -> Dictionary:
	var own := Color(str(Settings.HERO.color))
	var off := Color(str(look.color)) - own
	if look.has("coat") or look.has("ride") or Settings.HERO.has("coat") or Vector3(off.r, off.g, off.b).length() > 0.35:
		return look
	return look.merged({"color": "8a4ac0" if own.r > own.g * 1.3 else "d0402e"}, true)


# Who is in the way from the start, after each win one more of them, or who comes last. Somebody has to be there
# to be zapped.
func comers(last := false) -> Array[Dictionary]:
	var all := each(kinds(last))
	if last:
		return all
	if all.is_empty() and Settings.KIND == "shoot":
		all = each(hunters)
	for i in mini(level - 1, 4) if all else 0:
		all.append(all[i])
	return all


func kinds(last: bool) -> Array:
	return hunters.filter(func(group: Dictionary) -> bool: return group.get("last", false) == last)


# What there is to find, and who waits for something: after each win one more of them.
func things_to_do() -> Array[Dictionary]:
	var all := each(finds if Settings.LEARN.tasks.is_empty() else [])
	if all.size() > 1 and all[0].has("deed"):
		for i in mini(level - 1, 6):
			all.append(all[i % all.size()])
	return all


# "ghosts, boss and dragon", as one says it of those that are there.
func names(groups: Array, article := "") -> String:
	var said: PackedStringArray = []
	for group: Dictionary in groups:
		said.append(article + str(group.name if group.count == 1 else group.plural))
	if said.size() < 2:
		return "".join(said)
	return "%s and %s" % [", ".join(said.slice(0, -1)), said[-1]]


# "all the bones", "all the knights and the boss", but "the bone" where there is only one.
func all_the(groups: Array) -> String:
	return ("" if groups and groups[0].count == 1 else "all ") + names(groups, "the ")


# "collect all the stars and feed all the horses"; with "done" what was done.
func task(how := "does") -> String:
	if Settings.LEARN.tasks:
		return "run to the right answer" if how == "does" else "solved it all and got %d points" % score
	var deeds: Dictionary = {}
	for group: Dictionary in finds:
		var usual := "find" if Settings.KIND == "maze" else "collect"
		var deed: Dictionary = group.get("deed", {"does": group.get("verb", usual), "done": "got"})
		deeds[deed[how]] = deeds.get(deed[how], []) + [group]
	var said: PackedStringArray = []
	for does: String in deeds:
		said.append("%s %s" % [does, all_the(deeds[does])])
	return " and ".join(said)


# How one does it.
func fetch() -> String:
	if has_tail:
		return " Each one makes you longer."
	if gets_bigger:
		return " Each one makes you bigger%s." % (", until you can eat the %s, too" % names(kinds(false)) if kinds(false) else "")
	if Settings.WEAPON.does and items.any(_is_target):
		return " %s them." % capital(Settings.WEAPON.does)
	if stalls.is_empty():
		return " Stay close for a moment." if finds.any(func(group: Dictionary) -> bool: return group.has("deed")) else ""
	return " Take what they want from the stand%s." % ("" if stalls.size() == 1 else "s")


func capital(text: String) -> String:
	return text.left(1).to_upper() + text.substr(1)


# " and run away from the wolves": nothing where nobody is.
func warning() -> String:
	return ("" if kinds(false).is_empty() else " and run away from the %s" % names(kinds(false))) + last_fight()


# ", then beat the boss"
func last_fight() -> String:
	return "" if kinds(true).is_empty() else ", then beat the %s" % names(kinds(true))
