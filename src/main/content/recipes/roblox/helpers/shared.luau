-- What all recipes of a kind use together: the one that is there, or a new one. Needs new.
local function shared(class, name, parent, source)
	local object = parent:FindFirstChild(name) or new(class, name, parent)
	if source then
		object.Source = source
	end
	return object
end
