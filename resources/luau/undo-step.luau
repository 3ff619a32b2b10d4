-- Makes one entry of Studio's own undo list of all that happens until the answer is called: with true it
-- stays, with false it is taken back. There is no answer while Studio records something else.
local function beginStep(name)
	local history = game:GetService("ChangeHistoryService")
	local asked, recording = pcall(history.TryBeginRecording, history, name)
	if not asked or type(recording) ~= "string" then
		return nil
	end
	return function(isWhole)
		local operation = Enum.FinishRecordingOperation
		pcall(history.FinishRecording, history, recording, if isWhole then operation.Commit else operation.Cancel)
	end
end
