-- A position as the AI may give it: as one, as a list of three numbers, or as x, y and z.
local function spotOf(value)
	if typeof(value) == "Vector3" then
		return value
	elseif type(value) ~= "table" then
		return nil
	end
	local x, y, z = value[1] or value.x, value[2] or value.y, value[3] or value.z
	return if tonumber(x) and tonumber(y) and tonumber(z) then Vector3.new(tonumber(x), tonumber(y), tonumber(z)) else nil
end
