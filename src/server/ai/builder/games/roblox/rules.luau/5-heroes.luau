local watched = setmetatable({}, { __mode = "k" })
local function watchTool(tool)
	if tool:IsA("Tool") and tool:GetAttribute("VellumoGame") and not watched[tool] then
		watched[tool] = true
		tool.Activated:Connect(function()
			local player = Players:GetPlayerFromCharacter(tool.Parent)
			if player then
				seldom(tool, 0.3 / S.WEAPON.pace, fight, player)
			end
		end)
		-- It is in the hand from the start.
		local owner = tool:FindFirstAncestorOfClass("Player")
		local humanoid = owner and owner.Character and owner.Character:FindFirstChildOfClass("Humanoid")
		if humanoid then
			task.defer(humanoid.EquipTool, humanoid, tool)
		end
	end
end
local function watchBag(player)
	local bag = player:WaitForChild("Backpack")
	bag.ChildAdded:Connect(watchTool)
	for _, tool in bag:GetChildren() do
		watchTool(tool)
	end
end
-- Who flies rises high with each jump, and glides down slowly.
local ride = S.HERO.ride or {}
local flies = IN_THE_AIR[ride.shape] or string.find((S.HERO.extra or "") .. (ride.extra or ""), "wings")
workspace.Gravity = if flies then 50 else 196.2
local driver = driverOf(S.HERO)

local function wear(character, piece, place)
	piece.CanCollide = false
	piece.Massless = true
	piece.CFrame = character.Head.CFrame * place
	local weld = Instance.new("WeldConstraint")
	weld.Part0 = character.Head
	weld.Part1 = piece
	weld.Parent = piece
	piece.Parent = character
end
-- A cat is no painted person: nothing is seen of the player's own body, which goes on to run and jump.
local function becomeAnimal(character, root, high)
	local function hide(piece)
		local isBody = piece:IsA("BasePart") and piece.Name ~= "Load" or piece:IsA("Decal")
		if isBody and not piece:IsDescendantOf(root) and piece ~= root and not piece:FindFirstAncestorOfClass("Tool") then
			piece.Transparency = 1
		end
	end
	for _, piece in character:GetDescendants() do
		hide(piece)
	end
	character.DescendantAdded:Connect(hide)
	local size, middle, shape = trunkOf(driver)
	local on = { part = root, frame = root.CFrame * CFrame.new(0, -high, 0), size = 0.9, hasTail = growth(S) == "longer" }
	figure(driver, on, S.WEARS)
	piece(on, size, middle, on.skin, nil, shape)
end
local function dress(character)
	local humanoid = character:WaitForChild("Humanoid")
	humanoid.WalkSpeed = 16 * S.HERO_SPEED * (if S.KIND == "race" then 2.4 elseif S.KIND == "jump" and S.DANGER.shape then 1.5 else 1)
	humanoid.UseJumpPower = false
	humanoid.JumpHeight = 7.2 * S.HERO_JUMP * (if flies then 4 else 1)
	local root = character:WaitForChild("HumanoidRootPart")
	while not character:IsDescendantOf(workspace) do
		task.wait()
	end
	local high = if humanoid.HipHeight > 0 then humanoid.HipHeight + root.Size.Y / 2 else 3
	seat(S.HERO, root, high)
	local hour = game:GetService("Lighting").ClockTime
	if hour < 6 or hour > 17 then
		local lamp = Instance.new("PointLight")
		lamp.Color = Color3.fromRGB(255, 225, 180)
		lamp.Range = 30
		lamp.Brightness = 0.6
		lamp.Parent = root
	end
	local head, torso = character:WaitForChild("Head"), character:WaitForChild("UpperTorso", 2) or root
	local paint = Color3.fromHex(driver.color)
	if not driver.coat then
		becomeAnimal(character, root, high)
		return
	end
	for _, limb in character:GetChildren() do
		if limb:IsA("BasePart") then
			local isSkin = limb.Name == "Head" or limb.Name:find("Hand")
			limb.Color = if isSkin then paint else Color3.fromHex(driver.coat)
		end
	end
	local onHead = { part = head, frame = head.CFrame, size = 0.55 }
	ears(driver, onHead, paint)
	-- Whoever brings hair of their own keeps it.
	local worn = driver.extra or ""
	if character:FindFirstChildOfClass("Accessory") then
		worn = string.gsub(worn, "%a*hair=?%x*", "")
	end
	wearAll(wornIn(worn .. " " .. S.WEARS), paint, onHead, { part = torso, frame = torso.CFrame * CFrame.new(0, -0.3, 0), size = 0.9 })
end

local function welcome(player)
	local stats = Instance.new("Folder")
	stats.Name = "leaderstats"
	for _, name in { POINTS, "Wins" } do
		local value = Instance.new("IntValue")
		value.Name = name
		value.Parent = stats
	end
	stats.Parent = player
	local function begin(character)
		dress(character)
		showGrowth(player)
		watchBag(player)
	end
	player.CharacterAdded:Connect(begin)
	if player.Character then
		begin(player.Character)
	end
	local weapon = player.Character and player.Character:FindFirstChildOfClass("Tool") or player.Backpack:FindFirstChildOfClass("Tool")
	local hint = if weapon then ": " .. weapon.ToolTip:lower() .. "!" elseif flies then ": jump, and you glide!" else ""
	say(player, S.TITLE .. hint)
end
Players.PlayerAdded:Connect(welcome)
for _, player in Players:GetPlayers() do
	task.spawn(welcome, player)
end
