if not built then
	pcall(function()
		model:Destroy()
	end)
end
if finish then
	finish(built)
elseif built then
	pcall(function()
		game:GetService("ChangeHistoryService"):SetWaypoint(`Vellumo {LABEL}`)
	end)
end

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
