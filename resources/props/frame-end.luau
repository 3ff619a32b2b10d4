if not built then
	pcall(function()
		model:Destroy()
	end)
end
pcall(function()
	if recording then
		local operation = Enum.FinishRecordingOperation
		History:FinishRecording(recording, if built then operation.Commit else operation.Cancel)
	elseif built then
		History:SetWaypoint(`Vellumo {LABEL}`)
	end
end)

-- Without the minus of a zero.
local function tenths(number)
	return (string.gsub(string.format("%.1f", number), "^%-0%.0$", "0.0"))
end
local at = pivot.Position
local marker = if built
	then `BVL_PROP_OK {ID} parts={parts} where={where} at={tenths(at.X)},{tenths(at.Y)},{tenths(at.Z)}`
	else `BVL_PROP_FAIL {problem}`
print(marker)
return marker
