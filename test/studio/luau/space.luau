-- Where things stand: frames of parts, models and attachments, and what a ray or a box meets. Balls and
-- wedges are met as they are, every other part as the box of its size.
local Bodies = require("bodies")
local CFrame = require("types/cframe")
local Colors = require("types/colors")
local Enum = require("types/enums")
local Grid = require("grid")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Tree = require("tree")

local KEY = Objects.KEY
local get, set = Tree.get, Tree.set
local methods, computed = Tree.methods, Tree.computed

local function degrees(x, y, z) return vector.create(math.deg(x), math.deg(y), math.deg(z)) end
local function radians(v) return math.rad(v.X), math.rad(v.Y), math.rad(v.Z) end

-- Position and the two forms of a turn are views of one frame.
local function frameViews(read, write)
	return {
		CFrame = { read, write },
		Position = {
			function(object) return read(object).Position end,
			function(object, at) write(object, read(object).Rotation + at) end,
		},
		Orientation = {
			function(object) return degrees(read(object):ToOrientation()) end,
			function(object, turn) write(object, CFrame.fromOrientation(radians(turn)) + read(object).Position) end,
		},
		Rotation = {
			function(object) return degrees(read(object):ToEulerAnglesXYZ()) end,
			function(object, turn) write(object, CFrame.Angles(radians(turn)) + read(object).Position) end,
		},
	}
end
local function own(object) return get(object, "CFrame") end
local function setOwn(object, frame) set(object, "CFrame", frame) end

-- In a playtest, a part that is joined to others moves them all.
computed.BasePart = frameViews(function(part)
	Bodies.settle()
	local record = part[KEY]
	return if record.rides then Grid.frameOf(record) else get(part, "CFrame")
end, function(part, frame)
	Bodies.settle()
	local rides = part[KEY].rides
	if rides then
		set(rides.body.object, "CFrame", frame * rides.offset:Inverse())
	else
		set(part, "CFrame", frame)
	end
end)
computed.BasePart.BrickColor = {
	function(part) return Colors.nearestBrickColor(get(part, "Color")) end,
	function(part, color) set(part, "Color", color.Color) end,
}
computed.BasePart.Size = {
	function(part) return get(part, "Size") end,
	function(part, size)
		set(part, "Size", vector.clamp(size, vector.one * 0.001, vector.one * 2048))
	end,
}
computed.BasePart.Mass = {
	function(part)
		local size = part.Size
		return size.X * size.Y * size.Z * 0.7
	end,
}

local function rootOf(part)
	Bodies.settle()
	local body = part[KEY].body
	return if body then body.object else part
end
computed.BasePart.AssemblyRootPart = { rootOf }
for _, name in { "AssemblyLinearVelocity", "AssemblyAngularVelocity" } do
	computed.BasePart[name] = {
		function(part) return get(rootOf(part), name) end,
		function(part, velocity) set(rootOf(part), name, velocity) end,
	}
end
computed.BasePart.AssemblyMass = {
	function(part)
		local body, mass = part[KEY].body, 0
		for _, member in if body then body.members else { part[KEY] } do
			mass += member.object.Mass
		end
		return mass
	end,
}

computed.Attachment = frameViews(own, setOwn)
local function attachmentFrame(attachment)
	local parent = attachment.Parent
	return if parent and parent:IsA("BasePart") then parent.CFrame * attachment.CFrame else attachment.CFrame
end
local function setWorldFrame(attachment, frame)
	local parent = attachment.Parent
	attachment.CFrame = if parent and parent:IsA("BasePart") then parent.CFrame:Inverse() * frame else frame
end
computed.Attachment.WorldCFrame = { attachmentFrame, setWorldFrame }
computed.Attachment.WorldPosition = {
	function(attachment) return attachmentFrame(attachment).Position end,
	function(attachment, at) setWorldFrame(attachment, attachmentFrame(attachment).Rotation + at) end,
}

-- ---- Models ----

local function partsOf(object)
	local parts = if object:IsA("BasePart") then { object } else {}
	for _, descendant in object:GetDescendants() do
		if descendant:IsA("BasePart") then
			table.insert(parts, descendant)
		end
	end
	return parts
end

-- How far a turned box reaches along each axis, from its middle.
local function reach(turn, size)
	local x, y, z = vector.abs(turn.XVector), vector.abs(turn.YVector), vector.abs(turn.ZVector)
	return (x * size.X + y * size.Y + z * size.Z) / 2
end

local function boxOf(model)
	local parts = partsOf(model)
	if #parts == 0 then
		return CFrame.identity, vector.zero
	end
	local frame = if model.PrimaryPart then model.PrimaryPart.CFrame.Rotation else CFrame.identity
	local low, high = vector.one * math.huge, vector.one * -math.huge
	for _, part in parts do
		local turn = frame:ToObjectSpace(part.CFrame)
		local at, half = turn.Position, reach(turn, part.Size)
		low, high = vector.min(low, at - half), vector.max(high, at + half)
	end
	return frame * CFrame.new((low + high) / 2), high - low
end

local function pivotOf(object)
	if object:IsA("BasePart") then
		return object.CFrame * object.PivotOffset
	elseif object:IsA("Model") then
		if object.PrimaryPart then
			return pivotOf(object.PrimaryPart)
		elseif object.WorldPivot ~= CFrame.identity then
			return object.WorldPivot
		end
		return CFrame.new(boxOf(object).Position)
	end
	return object.CFrame
end

local function pivotTo(object, goal)
	local move = goal * pivotOf(object):Inverse()
	for _, part in partsOf(object) do
		local rides = part[KEY].rides
		-- Who rides on a part of the same model comes along by itself.
		if not rides or not Tree.isInside(rides.body.object, object) then
			part.CFrame = move * part.CFrame
		end
	end
	if object:IsA("Model") then
		object.WorldPivot = goal
	end
end

methods.PVInstance = { GetPivot = pivotOf, PivotTo = pivotTo }
methods.Model = {
	GetBoundingBox = boxOf,
	GetExtentsSize = function(model) return select(2, boxOf(model)) end,
	MoveTo = function(model, at) pivotTo(model, pivotOf(model).Rotation + at) end,
	TranslateBy = function(model, by) pivotTo(model, pivotOf(model) + by) end,
	GetPrimaryPartCFrame = function(model) return model.PrimaryPart.CFrame end,
	SetPrimaryPartCFrame = function(model, frame)
		if not model.PrimaryPart then
			error("Model:SetPrimaryPartCFrame() failed because no PrimaryPart has been set", 2)
		end
		pivotTo(model, frame * model.PrimaryPart.PivotOffset)
	end,
	GetScale = function(model) return get(model, "Scale") or 1 end,
	ScaleTo = function(model, scale)
		local pivot, by = pivotOf(model), scale / (get(model, "Scale") or 1)
		-- Joints grow too: what is joined moves with each part that is placed.
		local frames, welds = {}, {}
		for _, part in partsOf(model) do
			frames[part] = pivot:ToObjectSpace(part.CFrame)
		end
		for _, joint in model:GetDescendants() do
			if joint:IsA("JointInstance") then
				joint.C0 = joint.C0.Rotation + joint.C0.Position * by
				joint.C1 = joint.C1.Rotation + joint.C1.Position * by
			elseif joint:IsA("WeldConstraint") and joint.Enabled then
				joint.Enabled = false
				table.insert(welds, joint)
			end
		end
		for part, from in frames do
			part.Size *= by
			part.CFrame = pivot * (from.Rotation + from.Position * by)
		end
		for _, weld in welds do
			weld.Enabled = true
		end
		set(model, "Scale", scale)
	end,
}
methods.BasePart = {
	GetMass = function(part) return part.Mass end,
	SetNetworkOwner = function() end,
	SetNetworkOwnershipAuto = function() end,
	CanSetNetworkOwnership = function() return true end,
	ApplyImpulse = function(part, impulse) part.AssemblyLinearVelocity += impulse / part.AssemblyMass end,
	ApplyAngularImpulse = function() end,
	GetTouchingParts = function(part) return methods.Workspace.GetPartsInPart(nil, part) end,
	GetVelocityAtPosition = function(part) return part.AssemblyLinearVelocity end,
	GetConnectedParts = function(part)
		local parts = { part }
		for _, joint in Tree.workspace:GetDescendants() do
			if joint:IsA("JointInstance") or joint:IsA("WeldConstraint") then
				if joint.Part0 == part then
					table.insert(parts, joint.Part1)
				elseif joint.Part1 == part then
					table.insert(parts, joint.Part0)
				end
			end
		end
		return parts
	end,
}

-- ---- What a ray or a box meets ----

local function filter(params)
	if not params then
		return function(record) return record.properties.CanQuery ~= false end
	end
	local listed, include = params.FilterDescendantsInstances, params.FilterType == Enum.RaycastFilterType.Include
	local respects = params.RespectCanCollide
	return function(record)
		if record.properties.CanQuery == false or (respects and record.properties.CanCollide == false) then
			return false
		end
		for _, object in listed do
			if Tree.isInside(record.object, object) then
				return include
			end
		end
		return not include
	end
end

local resultEvents = {
	__index = function(result, key)
		return Objects.record(result)[key] or error(`{key} is not a valid member of RaycastResult`, 2)
	end,
}

local function raycast(_, origin, direction, params)
	Objects.check(origin, "Vector3", "invalid argument #1 to 'Raycast'")
	Objects.check(direction, "Vector3", "invalid argument #2 to 'Raycast'")
	Bodies.settle()
	local hit, part, normal = Grid.ray(origin, direction, filter(params))
	return hit and Objects.new({
		kind = "RaycastResult", Instance = hit.object, Position = origin + direction * part, Normal = normal,
		Material = hit.object.Material, Distance = part * vector.magnitude(direction),
	}, resultEvents)
end

local function near(low, high, params, meets)
	Bodies.settle()
	local passes, found = filter(params), {}
	for _, record in Grid.near(low, high) do
		if passes(record) and meets(Grid.boxOf(record)) then
			table.insert(found, record)
		end
	end
	table.sort(found, function(a, b) return a.id < b.id end)
	local parts = {}
	for i, record in found do
		if not params or params.MaxParts == 0 or i <= params.MaxParts then
			table.insert(parts, record.object)
		end
	end
	return parts
end

local function partsInBox(_, frame, size, params)
	local half = size / 2
	local box = {
		at = frame.Position, x = frame.XVector, y = frame.YVector, z = frame.ZVector, half = half,
		radius = vector.magnitude(half),
	}
	local far = reach(frame, size)
	return near(frame.Position - far, frame.Position + far, params, function(other)
		return not Grid.apart(box, other, 0)
	end)
end

methods.Workspace = {
	Raycast = raycast,
	GetPartBoundsInBox = partsInBox,
	GetPartBoundsInRadius = function(_, center, radius, params)
		local far = vector.one * radius
		return near(center - far, center + far, params, function(box)
			local off = center - box.at
			local from = vector.create(vector.dot(off, box.x), vector.dot(off, box.y), vector.dot(off, box.z))
			return vector.magnitude(from - vector.clamp(from, -box.half, box.half)) <= radius
		end)
	end,
	GetPartsInPart = function(world, part, params)
		local found = partsInBox(world, part.CFrame, part.Size, params)
		local own = table.find(found, part)
		if own then
			table.remove(found, own)
		end
		return found
	end,
	GetServerTimeNow = function() return Scheduler.clock() end,
	GetRealPhysicsFPS = function() return 60 end,
}
methods.Camera = {
	GetRenderCFrame = function(camera) return camera.CFrame end,
}
computed.Workspace = {
	Terrain = { function(world) return world:FindFirstChildOfClass("Terrain") end },
	CurrentCamera = {
		function(world) return get(world, "CurrentCamera") end,
		function(world, camera) set(world, "CurrentCamera", camera) end,
	},
}

-- Terrain is no more than the number of its filled cells of 4 studs.
local function fill(terrain, volume, material)
	local cells = terrain:CountCells() + math.ceil(volume / 64)
	set(terrain, "Cells", if material == Enum.Material.Air then 0 else cells)
end
methods.Terrain = {
	CountCells = function(terrain) return get(terrain, "Cells") or 0 end,
	Clear = function(terrain) set(terrain, "Cells", 0) end,
	FillBlock = function(terrain, _, size, material) fill(terrain, size.X * size.Y * size.Z, material) end,
	FillBall = function(terrain, _, radius, material)
		fill(terrain, 4 / 3 * math.pi * radius ^ 3, material)
	end,
	FillCylinder = function(terrain, _, height, radius, material)
		fill(terrain, math.pi * radius ^ 2 * height, material)
	end,
	FillWedge = function(terrain, _, size, material)
		fill(terrain, size.X * size.Y * size.Z / 2, material)
	end,
}

return { partsOf = partsOf }
