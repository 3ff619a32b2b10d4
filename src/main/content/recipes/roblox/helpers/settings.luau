-- Lays the AI's settings over CONFIG. A text of blanks keeps the default: it would say nothing to a player.
for name, value in OVERRIDES do
	if string.find(tostring(value), "%S") then
		CONFIG[name] = value
	end
end
