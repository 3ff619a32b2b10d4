-- Reads the lines that mistakes name, such as "Workspace.Door.Script:12: ...". MISTAKES is set before
-- it: their texts. Answers a text for each, empty where there is no such line.
-- Only what Lua 5.1 and Luau share.
local function lineOf(mistake)
	local path, number = string.match(mistake, "(%a[^:]*):(%d+):")
	local object = game
	for name in string.gmatch(path or "", "[^.]+") do
		object = object and object:FindFirstChild(name)
	end
	local at = 0
	for line in string.gmatch(object.Source .. "\n", "(.-)\n") do
		at = at + 1
		if at == tonumber(number) then
			return line
		end
	end
end

local lines = {}
for i, mistake in ipairs(MISTAKES) do
	local found, line = pcall(lineOf, mistake)
	lines[i] = found and line or ""
end

return "BVL_LINES " .. game:GetService("HttpService"):JSONEncode(lines)
