local corners = {
	Vector3.new(0, 0, 0), Vector3.new(0, 0, -110), Vector3.new(60, 0, -170), Vector3.new(150, 0, -140),
	Vector3.new(125, 0, -50), Vector3.new(180, 0, 30), Vector3.new(130, 0, 110), Vector3.new(50, 0, 90),
	Vector3.new(0, 0, 80),
}
for i, corner in corners do
	-- The straight at the start stays; the rest bends another way in each game.
	if i > 2 and i < #corners then
		corners[i] = corner + Vector3.new(random:NextNumber(-14, 14), 0, random:NextNumber(-14, 14))
	end
end
for i, from in corners do
	local to = corners[i % #corners + 1]
	local road = part("Road", Vector3.new(30 * S.ROOM, 0.4, (to - from).Magnitude + 12), Vector3.zero, Color3.fromRGB(70, 72, 84), "GameRoad", Enum.Material.Asphalt)
	road.CFrame = CFrame.lookAt((from + to) / 2 + Vector3.new(0, 0.1 + i * 0.01, 0), to + Vector3.new(0, 0.1 + i * 0.01, 0))
	local gate = part("Gate " .. i, Vector3.new(30 * S.ROOM, 14, 1), Vector3.zero, color(S.PAINT), "GameGate")
	gate.CFrame = CFrame.lookAt(to + Vector3.new(0, 7, 0), to + Vector3.new(0, 7, 0) + (to - from))
	gate.CanCollide = false
	gate.Transparency = 1
	gate:SetAttribute("Order", i)
	-- One drives through below a bar; the last one is chequered.
	for k = -5, 4 do
		local tone = if i < #corners then color(S.PAINT):Lerp(LIGHT, k % 2 * 0.35) elseif k % 2 == 0 then LIGHT else DARK
		part("Bar", Vector3.new(3 * S.ROOM, 2.4, 0.8), Vector3.zero, tone).CFrame = gate.CFrame * CFrame.new((k + 0.5) * 3 * S.ROOM, 7, 0)
	end
	for _, side in { -15, 15 } do
		part("Post", Vector3.new(1.4, 15, 1.4), Vector3.zero, LIGHT).CFrame = gate.CFrame * CFrame.new(side * S.ROOM, 0.5, 0)
	end
	if S.DANGER.shape then
		hurdle(CFrame.lookAt(from:Lerp(to, 0.55), to), 29)
	end
end
for i, look in each(S.ITEMS) do
	local from = corners[i % #corners + 1]
	local to = corners[(i + 1) % #corners + 1]
	item(look, from:Lerp(to, random:NextNumber(0.2, 0.8)) + Vector3.new(random:NextNumber(-9, 9), 1.5, 0))
end
for i, look in each(S.ENEMIES) do
	local rival = table.clone(look)
	rival.ride = rideIn(S, look)
	-- One tells them from the player by their colours.
	local hue, saturation, value = color(look.color):ToHSV()
	local isCar = look.ride and not look.ride.color
	rival.color = (if isCar then Color3.fromHSV((hue + i * 0.21) % 1, saturation, value) else color(look.color):Lerp(if i % 2 == 0 then LIGHT else DARK, 0.15 + i * 0.08)):ToHex()
	creature(rival, look.size or 1, Vector3.new((i % 2 * 2 - 1) * 7 * S.ROOM, 0.4, -6 * i), "GameRival")
end
sign((if rideIn(S, S.HERO) then "Drive " else "Run ") .. (if S.LENGTH == 1 then "one lap" else S.LENGTH .. " laps") .. " through all the gates!" .. (if S.DANGER.shape then " Jump over the " .. S.DANGER.name .. "." else ""), Vector3.new(0, 12, -30))
