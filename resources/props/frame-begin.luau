local finish = beginStep(`Vellumo: Add {LABEL}`)
if not finish then
	pcall(function()
		game:GetService("ChangeHistoryService"):SetWaypoint(`Before Vellumo {LABEL}`)
	end)
end
