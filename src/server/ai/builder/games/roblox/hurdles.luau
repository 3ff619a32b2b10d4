local GAP = 34
local finish = -GAP * (S.LENGTH + 1)
part("Lawn", Vector3.new(120, 0.3, 60 - finish), Vector3.new(0, 0, finish / 2 - 6), color(S.GROUND), nil, Enum.Material.Grass)
part("Path", Vector3.new(22, 0.2, 60 - finish), Vector3.new(0, 0.3, finish / 2 - 6), color(S.GROUND):Lerp(Color3.fromHex("f2d69e"), 0.75), nil, Enum.Material.Sand)
for _, side in { -11.5, 11.5 } do
	part("Rail", Vector3.new(0.6, 0.5, 60 - finish), Vector3.new(side, 2.6, finish / 2 - 6), Color3.new(1, 1, 1))
	-- Nobody walks round what is to be jumped over.
	part("Edge", Vector3.new(0.6, 40, 60 - finish), Vector3.new(side, 0, finish / 2 - 6), Color3.new(1, 1, 1)).Transparency = 1
end
for i = 1, S.LENGTH do
	hurdle(CFrame.new(0, 0.5, -GAP * i), 22)
	if i % 5 == 0 then
		part("Checkpoint", Vector3.new(8, 0.3, 4), Vector3.new(0, 0.5, -GAP * (i + 0.5)), Color3.fromRGB(90, 220, 120), "GameCheckpoint", Enum.Material.Neon).CanCollide = false
	end
end
for i, look in each(S.ITEMS) do
	local isHigh = i <= S.LENGTH
	local aside = if isHigh then 0 else random:NextNumber(-8, 8)
	item(look, Vector3.new(aside, if isHigh then 8 else 2, -GAP * ((i - 1) % S.LENGTH + (if isHigh then 1 else 1.5))))
end
for i, look in each(S.ENEMIES) do
	if i * 3 < S.LENGTH then
		enemy(look, Vector3.new(0, 0.5, -GAP * (i * 3 + 0.5)))
	end
end
part("Goal", Vector3.new(22, 12, 2), Vector3.new(0, 0.5, finish), Color3.fromRGB(255, 225, 90), "GameGoal", Enum.Material.ForceField).CanCollide = false
sign((if S.HERO.ride then "Ride" else "Jump") .. " over all the " .. S.DANGER.name .. "!", Vector3.new(-18, 2, -12))
