-- Where things stand: frames of parts, models and attachments, and what a ray or a box meets. Every
-- part counts as the box of its size.
local CFrame = require("types/cframe")
local Colors = require("types/colors")
local Enum = require("types/enums")
local Objects = require("objects")
local Tree = require("tree")

local get, set = Tree.get, Tree.set
local methods, computed = Tree.methods, Tree.computed

local function degrees(x, y, z) return vector.create(math.deg(x), math.deg(y), math.deg(z)) end
local function radians(v) return math.rad(v.X), math.rad(v.Y), math.rad(v.Z) end

-- Position and the two forms of a turn are views of one frame.
local function frameViews(property)
	return {
		Position = {
			function(object) return get(object, property).Position end,
			function(object, at) set(object, property, get(object, property).Rotation + at) end,
		},
		Orientation = {
			function(object) return degrees(get(object, property):ToOrientation()) end,
			function(object, turn)
				set(object, property, CFrame.fromOrientation(radians(turn)) + get(object, property).Position)
			end,
		},
		Rotation = {
			function(object) return degrees(get(object, property):ToEulerAnglesXYZ()) end,
			function(object, turn) set(object, property, CFrame.Angles(radians(turn)) + get(object, property).Position) end,
		},
	}
end

computed.BasePart = frameViews("CFrame")
computed.BasePart.BrickColor = {
	function(part) return Colors.nearestBrickColor(get(part, "Color")) end,
	function(part, color) set(part, "Color", color.Color) end,
}
computed.BasePart.Size = {
	function(part) return get(part, "Size") end,
	function(part, size) set(part, "Size", vector.max(size, vector.one * 0.001)) end,
}
computed.BasePart.Mass = {
	function(part)
		local size = part.Size
		return size.X * size.Y * size.Z * 0.7
	end,
}

computed.Attachment = frameViews("CFrame")
local function attachmentFrame(attachment)
	local parent = attachment.Parent
	return if parent and parent:IsA("BasePart") then parent.CFrame * attachment.CFrame else attachment.CFrame
end
computed.Attachment.WorldCFrame = { attachmentFrame }
computed.Attachment.WorldPosition = {
	function(attachment) return attachmentFrame(attachment).Position end,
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
		part.CFrame = move * part.CFrame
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
		for _, part in partsOf(model) do
			local from = pivot:ToObjectSpace(part.CFrame)
			part.Size *= by
			part.CFrame = pivot * (from.Rotation + from.Position * by)
		end
		set(model, "Scale", scale)
	end,
}
methods.BasePart = {
	GetMass = function(part) return part.Mass end,
	SetNetworkOwner = function() end,
	SetNetworkOwnershipAuto = function() end,
	CanSetNetworkOwnership = function() return true end,
	ApplyImpulse = function(part, impulse) part.AssemblyLinearVelocity += impulse / part.Mass end,
	GetVelocityAtPosition = function(part) return part.AssemblyLinearVelocity end,
	GetConnectedParts = function(part)
		local parts = { part }
		for _, joint in workspace:GetDescendants() do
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

local function passes(part, params)
	if not params then
		return part.CanQuery
	end
	local listed = false
	for _, object in params.FilterDescendantsInstances do
		listed = listed or part == object or part:IsDescendantOf(object)
	end
	return part.CanQuery and listed == (params.FilterType == Enum.RaycastFilterType.Include)
		and (part.CanCollide or not params.RespectCanCollide)
end

-- Where along the ray it enters the box, from 0 to 1, and the box's face there.
local function entry(part, origin, direction)
	local frame = part.CFrame
	local from, along = frame:PointToObjectSpace(origin), frame:VectorToObjectSpace(direction)
	local half, first, last, normal = part.Size / 2, 0, 1, nil
	for axis, unit in { X = vector.create(1, 0, 0), Y = vector.create(0, 1, 0), Z = vector.create(0, 0, 1) } do
		if math.abs(along[axis]) < 1e-9 then
			if math.abs(from[axis]) > half[axis] then
				return nil
			end
		else
			local toward = math.sign(along[axis])
			local enter = (-toward * half[axis] - from[axis]) / along[axis]
			if enter >= first then
				first, normal = enter, unit * -toward
			end
			last = math.min(last, (toward * half[axis] - from[axis]) / along[axis])
		end
	end
	-- A ray that starts inside a part does not see it.
	if not normal or first > last then
		return nil
	end
	return first, frame:VectorToWorldSpace(normal)
end

local resultEvents = {
	__index = function(result, key)
		return Objects.record(result)[key] or error(`{key} is not a valid member of RaycastResult`, 2)
	end,
}

local function raycast(world, origin, direction, params)
	local hit, nearest, face = nil, math.huge, nil
	for _, part in partsOf(world) do
		if part.ClassName ~= "Terrain" and passes(part, params) then
			local at, normal = entry(part, origin, direction)
			if at and at < nearest then
				hit, nearest, face = part, at, normal
			end
		end
	end
	return hit and Objects.new({
		kind = "RaycastResult", Instance = hit, Position = origin + direction * nearest, Normal = face,
		Material = hit.Material, Distance = nearest * direction.Magnitude,
	}, resultEvents)
end

local function near(world, params, meets)
	local found = {}
	for _, part in partsOf(world) do
		if part.ClassName ~= "Terrain" and passes(part, params) and meets(part)
			and not (params and params.MaxParts > 0 and #found >= params.MaxParts) then
			table.insert(found, part)
		end
	end
	return found
end

local function partsInBox(world, frame, size, params)
	return near(world, params, function(part)
		-- The boxes are apart when they are so along an axis of either one.
		local there, back = frame:ToObjectSpace(part.CFrame), part.CFrame:ToObjectSpace(frame)
		local gap = vector.max(
			vector.abs(there.Position) - reach(there, part.Size) - size / 2,
			vector.abs(back.Position) - reach(back, size) - part.Size / 2)
		return gap.X < 0 and gap.Y < 0 and gap.Z < 0
	end)
end

methods.Workspace = {
	Raycast = raycast,
	GetPartBoundsInBox = partsInBox,
	GetPartBoundsInRadius = function(world, center, radius, params)
		return near(world, params, function(part)
			local from, half = part.CFrame:PointToObjectSpace(center), part.Size / 2
			return (from - vector.clamp(from, -half, half)).Magnitude <= radius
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
	GetServerTimeNow = function() return os.time() end,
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
