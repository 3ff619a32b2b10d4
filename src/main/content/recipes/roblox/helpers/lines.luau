-- Those lines of a talk in which something stands. What is no text would show as "table: 0x…".
local function linesIn(list)
	local lines = {}
	for _, line in list do
		if type(line) ~= "table" and string.find(tostring(line), "%S") then
			table.insert(lines, tostring(line))
		end
	end
	return lines
end
