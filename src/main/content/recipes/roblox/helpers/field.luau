-- The AI may write name, Name or NAME.
local function field(entry, name)
	for key, value in if type(entry) == "table" then entry else {} do
		if string.lower(tostring(key)) == string.lower(name) then
			return value
		end
	end
	return nil
end
