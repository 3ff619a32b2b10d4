-- Builds the recipe as one step of Studio's undo; what fails leaves nothing behind. Needs new.
local function install(id, build)
	local history = game:GetService("ChangeHistoryService")
	local asked, recording = pcall(history.TryBeginRecording, history, `Vellumo recipe: {string.gsub(id, "_", " ")}`)
	local done, result = pcall(build)
	if not done then
		for _, object in made do
			pcall(object.Destroy, object)
		end
	end
	if asked and recording then
		local operation = if done then Enum.FinishRecordingOperation.Commit else Enum.FinishRecordingOperation.Cancel
		pcall(history.FinishRecording, history, recording, operation)
	end
	return if done then `BVL_RECIPE_OK {id} {result}` else error(result, 0)
end
