-- Up to three times, with a longer pause after each failure.
local function try(ask)
	for pause = 1, 3 do
		local done, result = pcall(ask)
		if done then
			return true, result
		end
		task.wait(pause)
	end
	return false, nil
end
