-- Characters: their bodies, what they can do, their seats and their tools.
local CFrame = require("types/cframe")
local Colors = require("types/colors")
local Enum = require("types/enums")
local Grid = require("grid")
local Objects = require("objects")
local Physics = require("physics")
local Scheduler = require("scheduler")
local Tree = require("tree")

local KEY = Objects.KEY
local methods, set = Tree.methods, Tree.set
local Humanoids = {}

local function put(className, name, parent, properties)
	local object = Tree.new(className)
	object.Name = name
	for property, value in properties or {} do
		object[property] = value
	end
	object.Parent = parent
	return object
end

-- ---- Bodies ----

-- Name, size, the middle seen from the root part, and the part and the name of the joint that holds it.
local LIMBS = {
	{ "LowerTorso", { 2, 0.4, 1 }, { 0, -0.8, 0 }, "HumanoidRootPart", "Root" },
	{ "UpperTorso", { 2, 1.6, 1 }, { 0, 0.2, 0 }, "LowerTorso", "Waist" },
	{ "Head", { 1.2, 1.2, 1.2 }, { 0, 1.6, 0 }, "UpperTorso", "Neck" },
}
for side, x in { Left = -1, Right = 1 } do
	for _, limb in {
		{ "UpperArm", { 1, 1.2, 1 }, { 1.5 * x, 0.4, 0 }, "UpperTorso", "Shoulder" },
		{ "LowerArm", { 1, 1, 1 }, { 1.5 * x, -0.2, 0 }, `{side}UpperArm`, "Elbow" },
		{ "Hand", { 1, 0.3, 1 }, { 1.5 * x, -0.85, 0 }, `{side}LowerArm`, "Wrist" },
		{ "UpperLeg", { 1, 1.2, 1 }, { 0.5 * x, -1.4, 0 }, "LowerTorso", "Hip" },
		{ "LowerLeg", { 1, 1.2, 1 }, { 0.5 * x, -2.1, 0 }, `{side}UpperLeg`, "Knee" },
		{ "Foot", { 1, 0.3, 1 }, { 0.5 * x, -2.85, 0 }, `{side}LowerLeg`, "Ankle" },
	} do
		table.insert(LIMBS, { `{side}{limb[1]}`, limb[2], limb[3], limb[4], `{side}{limb[5]}` })
	end
end

local function triple(numbers) return vector.create(numbers[1], numbers[2], numbers[3]) end

-- A figure of 15 parts on its root part, with the joints and names that scripts look for.
function Humanoids.body(name, at, colors)
	local model = put("Model", name)
	local root = put("Part", "HumanoidRootPart", model, {
		Size = vector.create(2, 2, 1), Transparency = 1, Position = at, CanCollide = false,
	})
	local places = { HumanoidRootPart = vector.zero }
	for _, limb in LIMBS do
		local limbName, size, middle, holder, joint = table.unpack(limb)
		places[limbName] = triple(middle)
		local part = put("Part", limbName, model, {
			Size = triple(size), Position = at + triple(middle), CanCollide = false,
		})
		if colors then
			part.Color = colors(limbName)
		end
		put("Motor6D", joint, part, {
			Part0 = model[holder], Part1 = part, C0 = CFrame.new(triple(middle) - places[holder]),
		})
	end
	put("Attachment", "RightGripAttachment", model.RightHand, { Position = vector.create(0, -0.15, 0) })
	model.PrimaryPart = root
	local humanoid = put("Humanoid", "Humanoid", model, { RigType = Enum.HumanoidRigType.R15, HipHeight = 2 })
	put("Animator", "Animator", humanoid)
	return model
end

-- What players wear.
local SKIN, SHIRT, TROUSERS = Colors.Color3.fromRGB(234, 184, 146), Colors.Color3.fromRGB(52, 120, 210), Colors.Color3.fromRGB(60, 66, 82)
function Humanoids.clothes(limb)
	return if string.find(limb, "Torso") or string.find(limb, "UpperArm") then SHIRT
		elseif string.find(limb, "Leg") or string.find(limb, "Foot") then TROUSERS else SKIN
end

-- A description colours the body by its larger pieces.
local PIECES = {
	Head = "HeadColor", Torso = "TorsoColor", LeftArm = "LeftArmColor", RightArm = "RightArmColor",
	LeftLeg = "LeftLegColor", RightLeg = "RightLegColor",
}
function Humanoids.described(description)
	return function(limb)
		local piece = string.gsub(string.gsub(string.gsub(limb, "Upper", ""), "Lower", ""), "Hand", "Arm")
		return description[PIECES[string.gsub(piece, "Foot", "Leg")]]
	end
end

-- ---- What a humanoid does ----

local function rootOf(humanoid)
	return humanoid.Parent and humanoid.Parent:FindFirstChild("HumanoidRootPart")
end
local function wake(humanoid)
	local root = rootOf(humanoid)
	if root and root[KEY].body then
		root[KEY].body.calm = 0
	end
end
local function flag(name, apply)
	return {
		function(humanoid) return Tree.get(humanoid, name) end,
		function(humanoid, value)
			apply(humanoid, value)
			wake(humanoid)
		end,
	}
end

Tree.computed.Humanoid = {
	RootPart = { rootOf },
	Health = {
		function(humanoid) return Tree.get(humanoid, "Health") end,
		function(humanoid, health)
			local before, now = humanoid.Health, math.clamp(health, 0, humanoid.MaxHealth)
			if before <= 0 then
				return
			end
			set(humanoid, "Health", now)
			if now ~= before and not Scheduler.context.side then
				Tree.fire(humanoid, "HealthChanged", now)
				if now == 0 then
					Physics.setState(humanoid, Enum.HumanoidStateType.Dead)
					Tree.fire(humanoid, "Died")
				end
			end
		end,
	},
	MaxHealth = {
		function(humanoid) return Tree.get(humanoid, "MaxHealth") end,
		function(humanoid, most)
			set(humanoid, "MaxHealth", most)
			if humanoid.Health > most then
				humanoid.Health = most
			end
		end,
	},
	Jump = flag("Jump", function(humanoid, jump)
		humanoid[KEY].jump = jump or nil
		if jump and humanoid.SeatPart then
			humanoid.Sit = false
		end
	end),
	Sit = flag("Sit", function(humanoid, sits)
		set(humanoid, "Sit", sits)
		if not sits then
			Humanoids.stand(humanoid)
		end
	end),
}

local function goTo(humanoid, goal, part)
	humanoid[KEY].walk = { goal = goal, part = part, stop = Scheduler.now + 8 }
	wake(humanoid)
end
methods.Humanoid = {
	TakeDamage = function(humanoid, damage)
		if not humanoid.Parent:FindFirstChildOfClass("ForceField") then
			humanoid.Health -= damage
		end
	end,
	MoveTo = goTo,
	Move = function(humanoid, direction)
		humanoid[KEY].direction, humanoid[KEY].walk = direction, nil
		wake(humanoid)
	end,
	ChangeState = function(humanoid, state)
		if state == Enum.HumanoidStateType.Jumping then
			humanoid.Jump = true
		elseif state == Enum.HumanoidStateType.Dead then
			humanoid.Health = 0
		else
			Physics.setState(humanoid, state)
		end
	end,
	GetState = function(humanoid) return humanoid[KEY].state or Enum.HumanoidStateType.Running end,
	SetStateEnabled = function() end,
	GetStateEnabled = function() return true end,
	ApplyDescription = function(humanoid, description)
		local colors = Humanoids.described(description)
		for _, part in humanoid.Parent:GetChildren() do
			if part:IsA("BasePart") and part.Name ~= "HumanoidRootPart" and colors(part.Name) then
				part.Color = colors(part.Name)
			end
		end
	end,
	GetAppliedDescription = function() return Tree.new("HumanoidDescription") end,
	LoadAnimation = function(humanoid, animation)
		return methods.Animator.LoadAnimation(humanoid, animation)
	end,
	EquipTool = function(humanoid, tool) tool.Parent = humanoid.Parent end,
	UnequipTools = function(humanoid)
		local player = Physics.playerOf(humanoid.Parent)
		for _, tool in humanoid.Parent:GetChildren() do
			if player and tool:IsA("Tool") then
				tool.Parent = player.Backpack
			end
		end
	end,
	BuildRigFromAttachments = function() end,
}

-- ---- Seats ----

local function seat(on, humanoid)
	local root = rootOf(humanoid)
	if not root or on.Occupant or on.Disabled or humanoid.Sit or humanoid.Health <= 0
		or Scheduler.now < (humanoid[KEY].stoodUp or -3) + 3 then
		return
	end
	set(on, "Occupant", humanoid)
	set(humanoid, "SeatPart", on)
	set(humanoid, "Sit", true)
	put("Weld", "SeatWeld", on, { Part0 = on, Part1 = root, C0 = CFrame.new(0, on.Size.Y / 2 + 1.5, 0) })
	Physics.setState(humanoid, Enum.HumanoidStateType.Seated)
	Tree.fire(humanoid, "Seated", true, on)
end
methods.Seat = { Sit = seat }
methods.VehicleSeat = methods.Seat
Physics.onSeat = seat

function Humanoids.stand(humanoid)
	local on, root = humanoid.SeatPart, rootOf(humanoid)
	if on then
		set(humanoid, "SeatPart", nil)
		set(on, "Occupant", nil)
		if on:IsA("VehicleSeat") then
			for _, name in { "Throttle", "ThrottleFloat", "Steer", "SteerFloat" } do
				set(on, name, 0)
			end
		end
		humanoid[KEY].stoodUp = Scheduler.now
		local weld = on:FindFirstChild("SeatWeld")
		if weld then
			weld:Destroy()
		end
		if root then
			root.CFrame = CFrame.new(root.Position + vector.create(0, 3, 0))
		end
		Physics.setState(humanoid, Enum.HumanoidStateType.Running)
		Tree.fire(humanoid, "Seated", false, nil)
	end
end

-- ---- Tools: in a hand, or in the backpack ----

table.insert(Tree.onMove, function(tool, old, parent)
	if not Tree.plays or tool[KEY].class.name ~= "Tool" then
		return
	end
	local function handOf(model)
		return model and model[KEY].class.name == "Model" and model:FindFirstChildOfClass("Humanoid")
			and (model:FindFirstChild("RightHand") or model:FindFirstChild("Right Arm"))
	end
	if handOf(old) then
		local grip = handOf(old):FindFirstChild("RightGrip")
		if grip then
			grip:Destroy()
		end
		Tree.fire(tool, "Unequipped")
	end
	local hand, handle = handOf(parent), tool:FindFirstChild("Handle")
	if hand then
		for _, other in parent:GetChildren() do
			if other ~= tool and other:IsA("Tool") and Physics.playerOf(parent) then
				other.Parent = Physics.playerOf(parent).Backpack
			end
		end
		if handle then
			put("Weld", "RightGrip", hand, {
				Part0 = hand, Part1 = handle, C0 = CFrame.new(0, -0.15, 0) * CFrame.Angles(-math.pi / 2, 0, 0),
				C1 = tool.Grip,
			})
		elseif tool.RequiresHandle then
			return
		end
		Tree.fire(tool, "Equipped")
	end
end)
methods.Tool = {
	Activate = function(tool) Tree.fire(tool, "Activated") end,
	Deactivate = function(tool) Tree.fire(tool, "Deactivated") end,
}

Humanoids.put = put
return Humanoids
