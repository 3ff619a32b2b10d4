-- @id pet
-- @title Pet that follows every player around (bouncy, with a name tag)
-- @tags pet, pets, follow, buddy, companion, dog, cat, animal, egg
-- @use Every player gets a pet that follows them. Its model is ServerStorage.BVL_Pets.<PetName>; any model with a primary part put there is a pet too. The player attribute BVL_Pet, set to a name of that folder, switches to another one; BVL_NoPet = true sends the pet home. Install again with another PetName and Color for more kinds: the last one is everybody's first.
-- @config PetName:string=Buddy name tag, and name of the model
-- @config Color:Color3=255,150,50 of its fur
-- @config Size:number=2 studs
-- @config Distance:number=4 how far behind the player

-- A pet for every player.
local CONFIG = {
	PetName = "Buddy",
	Color = Color3.fromRGB(255, 150, 50),
	Size = 2,
	Distance = 4,
}

--+ settings

local SERVER = [==[
-- Gives each player a pet. Physics draws it to a point behind the player, so it needs no script of its own.
local Players = game:GetService("Players")
local folder = game:GetService("ServerStorage"):WaitForChild("BVL_Pets")

--+ every-player

-- Each player's pet, and the point that it floats to.
local pets = {}

local function sendHome(player)
	if pets[player] then
		pets[player].model:Destroy()
		pets[player].point:Destroy()
		pets[player] = nil
	end
end

local function attach(class, pet, from, to)
	local mover = Instance.new(class)
	mover.Attachment0, mover.Attachment1 = from, to
	mover.Responsiveness = 12
	mover.Parent = pet
	return mover
end

local function bring(player)
	sendHome(player)
	local character = player.Character
	local root = character and character:WaitForChild("HumanoidRootPart", 10)
	local template = folder:FindFirstChild(player:GetAttribute("BVL_Pet") or "")
		or folder:FindFirstChild(script:GetAttribute("Pet") or "")
	if not root or player.Character ~= character or not template or player:GetAttribute("BVL_NoPet") then
		return
	end
	local model = template:Clone()
	local body = model.PrimaryPart
	if not body then
		model:Destroy()
		return
	end
	for _, part in model:GetDescendants() do
		if part:IsA("BasePart") then
			part.CanCollide, part.CanQuery, part.Massless, part.Anchored = false, false, true, false
			if part ~= body then
				local weld = Instance.new("WeldConstraint")
				weld.Part0, weld.Part1 = body, part
				weld.Parent = part
			end
		end
	end
	sendHome(player)
	local point = Instance.new("Attachment")
	point.Position = Vector3.new(2, 0, script:GetAttribute("Distance") or 4)
	point.Parent = root
	local middle = Instance.new("Attachment")
	middle.Parent = body
	attach("AlignPosition", body, middle, point).MaxForce = math.huge
	attach("AlignOrientation", body, middle, point).MaxTorque = math.huge
	model:PivotTo(root.CFrame * CFrame.new(point.Position))
	model.Parent = workspace
	body:SetNetworkOwner(player)
	pets[player] = { model = model, point = point }
end

everyPlayer(function(player)
	local function again()
		bring(player)
	end
	player.CharacterAdded:Connect(again)
	player:GetAttributeChangedSignal("BVL_Pet"):Connect(again)
	player:GetAttributeChangedSignal("BVL_NoPet"):Connect(again)
	if player.Character then
		again()
	end
end)
Players.PlayerRemoving:Connect(sendHome)

-- All pets bounce, a little apart from each other.
while true do
	local time = task.wait(0.05) + os.clock()
	for player, pet in pets do
		local far = script:GetAttribute("Distance") or 4
		pet.point.Position = Vector3.new(2, math.abs(math.sin(time * 4 + player.UserId)) * 1.2 - 0.8, far)
	end
end
]==]

--+ part

--+ shared

--+ label

local function build()
	local folder = shared("Folder", "BVL_Pets", game:GetService("ServerStorage"))
	local old = folder:FindFirstChild(CONFIG.PetName)
	if old then
		old.Parent = nil
	end
	local size, fur = math.clamp(CONFIG.Size, 0.5, 12), CONFIG.Color
	local light = fur:Lerp(Color3.new(1, 1, 1), 0.55)
	local pet = new("Model", CONFIG.PetName, folder)
	local function piece(name, x, y, z, width, height, depth, color, shape)
		return part(name, pet, Vector3.new(width, height, depth) * size, Vector3.new(x, y, z) * size, color, {
			Shape = shape or Enum.PartType.Ball, CanCollide = false,
		})
	end
	pet.PrimaryPart = piece("Body", 0, 0, 0, 1, 1, 1, fur)
	piece("Belly", 0, -0.1, -0.09, 0.86, 0.86, 0.86, light)
	piece("Nose", 0, 0.04, -0.52, 0.14, 0.14, 0.14, Color3.fromRGB(60, 40, 45))
	piece("Tail", 0, 0.05, 0.55, 0.35, 0.35, 0.35, light)
	for _, side in { -1, 1 } do
		piece("Eye", 0.2 * side, 0.2, -0.41, 0.18, 0.18, 0.18, Color3.fromRGB(35, 30, 45))
		piece("Spark", 0.17 * side, 0.24, -0.49, 0.06, 0.06, 0.06, Color3.new(1, 1, 1))
		piece("Paw", 0.28 * side, -0.45, -0.15, 0.28, 0.28, 0.28, light)
		local ear = piece("Ear", 0.32 * side, 0.52, 0, 0.22, 0.4, 0.12, fur, Enum.PartType.Block)
		ear.CFrame *= CFrame.Angles(0, 0, math.rad(-18) * side)
	end
	label(pet.PrimaryPart, CONFIG.PetName, size * 0.9 + 0.4).Parent.Size = UDim2.fromScale(5, 0.9)
	local server = shared("Script", "BVL_PetServer", game:GetService("ServerScriptService"), SERVER)
	server:SetAttribute("Pet", CONFIG.PetName)
	server:SetAttribute("Distance", CONFIG.Distance)
	return `ServerStorage.BVL_Pets.{CONFIG.PetName}`
end

--+ install
return install("pet", build)
