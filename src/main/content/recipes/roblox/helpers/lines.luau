-- Those lines of a talk in which something stands.
local function linesIn(list)
	local lines = {}
	for _, line in list do
		if string.find(tostring(line), "%S") then
			table.insert(lines, tostring(line))
		end
	end
	return lines
end
