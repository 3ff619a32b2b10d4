-- @id door
-- @title Door that opens with a button prompt (press E or tap), closes by itself
-- @tags door, gate, entrance, open, close, house, castle, vault
-- @use The part Workspace.<Name> stands on Position and is walked through along Z; for another direction turn its CFrame. E, a tap or a click slides it up. It is the panel alone: put walls beside it. The attributes Locked (true keeps it shut) and AutoClose change it at any time. Any part with the tag BVLDoor and a ProximityPrompt becomes a door.
-- @config Position:Vector3=0,0,-20 bottom centre
-- @config Size:Vector3=6,9,1 of the door
-- @config Color:Color3=125,82,50 of the door
-- @config Name:string=Door part name
-- @config AutoClose:number=3 seconds, 0 = stays open
-- @config Prompt:string=Open text of the button

-- A door that slides up when somebody asks it to.
local CONFIG = {
	Position = Vector3.new(0, 0, -20),
	Size = Vector3.new(6, 9, 1),
	Color = Color3.fromRGB(125, 82, 50),
	Name = "Door",
	AutoClose = 3,
	Prompt = "Open",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLDoor; its attributes are AutoClose and Locked.
local Collection = game:GetService("CollectionService")
local Tweens = game:GetService("TweenService")

--+ each

each("BVLDoor", function(door)
	local prompt = door:FindFirstChildWhichIsA("ProximityPrompt", true)
	if not prompt then
		prompt = Instance.new("ProximityPrompt")
		prompt.ActionText = "Open"
		prompt.RequiresLineOfSight = false
		prompt.Parent = door
	end
	local closed = door.CFrame
	local open = closed * CFrame.new(0, door.Size.Y * 0.95, 0)
	local words = prompt.ActionText
	local isOpen = false

	local function slide(goal)
		prompt.Enabled = false
		local tween = Tweens:Create(door, TweenInfo.new(0.6, Enum.EasingStyle.Quad), { CFrame = goal })
		tween:Play()
		tween.Completed:Wait()
		isOpen = goal == open
	end

	prompt.Triggered:Connect(function()
		if door:GetAttribute("Locked") then
			prompt.ActionText = "Locked"
			task.wait(1)
			prompt.ActionText = words
			return
		end
		slide(if isOpen then closed else open)
		local pause = door:GetAttribute("AutoClose") or 3
		if isOpen and pause > 0 then
			task.wait(pause)
			slide(closed)
		end
		prompt.ActionText = if isOpen then "Close" else words
		prompt.Enabled = true
	end)
end)
]==]

--+ part

--+ join

--+ shared

--+ prompt

local function build()
	local size = CONFIG.Size
	local middle = CONFIG.Position + Vector3.new(0, size.Y / 2, 0)
	local door = part(CONFIG.Name, workspace, size, middle, CONFIG.Color, { Material = Enum.Material.WoodPlanks })
	local function decorate(name, offset, pieceSize, color)
		part(name, door, pieceSize, middle + offset, color, { CanCollide = false })
	end
	local light = CONFIG.Color:Lerp(Color3.new(1, 1, 1), 0.25)
	for _, height in { -0.22, 0.22 } do
		decorate("Panel", Vector3.new(0, size.Y * height, 0), Vector3.new(size.X * 0.7, size.Y * 0.34, size.Z + 0.2), light)
	end
	decorate("Handle", Vector3.new(size.X * 0.42, 0, 0), Vector3.new(0.6, 0.6, size.Z + 1), Color3.fromRGB(255, 205, 60))
	join(door)
	prompt(door, CONFIG.Prompt, "")
	door:SetAttribute("AutoClose", CONFIG.AutoClose)
	door:SetAttribute("Locked", false)
	door:AddTag("BVLDoor")
	shared("Script", "BVL_Doors", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{door.Name} at {CONFIG.Position}`
end

--+ install
return install("door", build)
