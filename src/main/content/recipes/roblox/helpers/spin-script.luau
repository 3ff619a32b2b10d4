local SPIN = [==[
-- Turns all that carries the tag BVLSpin, on each player's own computer: that costs the server nothing.
local Collection = game:GetService("CollectionService")

while task.wait(1 / 30) do
	for _, part in Collection:GetTagged("BVLSpin") do
		if part:IsDescendantOf(workspace) and part.Transparency < 1 then
			part.CFrame *= CFrame.fromAxisAngle(part.CFrame:VectorToObjectSpace(Vector3.yAxis), 0.1)
		end
	end
end
]==]
