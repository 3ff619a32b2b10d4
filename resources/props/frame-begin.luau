-- One entry of Studio's own undo list holds the whole prop.
local History = game:GetService("ChangeHistoryService")
local _, recording = pcall(function()
	return History:TryBeginRecording(`Vellumo: Add {LABEL}`)
end)
recording = if type(recording) == "string" then recording else nil
if not recording then
	pcall(function()
		History:SetWaypoint(`Before Vellumo {LABEL}`)
	end)
end
