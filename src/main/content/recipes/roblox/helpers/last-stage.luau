-- The highest stage of all checkpoints, whichever recipe made them: they share leaderstats.Stage. Studio's Undo
-- copies of deleted ones do not count.
local function lastStage()
	local last = 0
	for _, tag in { "BVLCheckpoint", "BVLObbyCheckpoint" } do
		for _, pad in game:GetService("CollectionService"):GetTagged(tag) do
			if pad:IsDescendantOf(workspace) then
				last = math.max(last, pad:GetAttribute("Stage") or 0)
			end
		end
	end
	return last
end
