-- Constraints that push and turn bodies by a rule of their own.
local CFrame = require("types/cframe")
local Enum = require("types/enums")
local Grid = require("grid")
local Objects = require("objects")
local Tree = require("tree")

local KEY = Objects.KEY
local IDENTITY = CFrame.identity
local Movers = {}

local function velocityOf(record) return record.properties.AssemblyLinearVelocity or vector.zero end
local function turn(body, rotation)
	Tree.set(body.object, "CFrame", rotation + Grid.boxOf(body.root).at)
end

local movers = {}
local function bodyOf(attachment)
	local part = attachment and attachment[KEY].parent
	return part and part[KEY].body
end
local function strong(mover, force) return (mover.properties[force] or mover.class.defaults[force]) > 0 end

local RULES = {}
function RULES.LinearVelocity(mover, body, object)
	if object.ForceLimitsEnabled and not strong(mover, "MaxForce") then
		return
	end
	local velocity = velocityOf(body.root)
	local mode = object.VelocityConstraintMode.Name
	local frame = if object.RelativeTo == Enum.ActuatorRelativeTo.World then IDENTITY else object.Attachment0.WorldCFrame
	if mode == "Line" then
		local line = frame:VectorToWorldSpace(vector.normalize(object.LineDirection))
		velocity += line * (object.LineVelocity - vector.dot(velocity, line))
	elseif mode == "Vector" then
		velocity = frame:VectorToWorldSpace(object.VectorVelocity)
		body.driven = true
	else
		local first = frame:VectorToWorldSpace(vector.normalize(object.PrimaryTangentAxis))
		local second = frame:VectorToWorldSpace(vector.normalize(object.SecondaryTangentAxis))
		velocity += first * (object.PlaneVelocity.X - vector.dot(velocity, first))
		velocity += second * (object.PlaneVelocity.Y - vector.dot(velocity, second))
	end
	body.pushed = true
	body.root.properties.AssemblyLinearVelocity = velocity
end
function RULES.AngularVelocity(mover, body, object, seconds)
	local spin = object.AngularVelocity * seconds
	if strong(mover, "MaxTorque") and vector.magnitude(spin) > 0 then
		local spun = CFrame.fromAxisAngle(vector.normalize(spin), vector.magnitude(spin))
		turn(body, spun * body.object.CFrame.Rotation)
	end
end
function RULES.AlignPosition(_, body, object, seconds)
	local two = object.Mode == Enum.PositionAlignmentMode.TwoAttachment
	if two and not object.Attachment1 then
		return
	end
	local goal = if two then object.Attachment1.WorldPosition else object.Position
	local way = goal - object.Attachment0.WorldPosition
	local far = vector.magnitude(way)
	local most = if object.RigidityEnabled then far else math.min(
		far * math.min(1, object.Responsiveness * seconds), object.MaxVelocity * seconds)
	body.driven = true
	body.root.properties.AssemblyLinearVelocity =
		if far > 1e-4 then vector.normalize(way) * (if far < 0.01 then far else most) / seconds else vector.zero
end
function RULES.AlignOrientation(_, body, object)
	local goal = if object.Mode == Enum.OrientationAlignmentMode.OneAttachment then object.CFrame
		elseif object.Attachment1 then object.Attachment1.WorldCFrame else nil
	if goal then
		turn(body, goal.Rotation * object.Attachment0.CFrame.Rotation:Inverse())
	end
end
function RULES.PrismaticConstraint(mover, _, object, seconds)
	local body = bodyOf(object.Attachment1)
	if not body or body.held or object.ActuatorType == Enum.ActuatorType.None then
		return
	end
	local from = object.Attachment0.WorldCFrame
	mover.at = mover.at or from:PointToObjectSpace(object.Attachment1.WorldPosition).X
	if object.ActuatorType == Enum.ActuatorType.Servo then
		local left = object.TargetPosition - mover.at
		mover.at += math.clamp(left, -object.Speed * seconds, object.Speed * seconds)
	else
		mover.at += object.Velocity * seconds
	end
	if object.LimitsEnabled then
		mover.at = math.clamp(mover.at, object.LowerLimit, object.UpperLimit)
	end
	body.driven = true
	local goal = from * vector.create(mover.at, 0, 0)
	body.root.properties.AssemblyLinearVelocity = (goal - object.Attachment1.WorldPosition) / seconds
end
function RULES.BodyVelocity(_, body, object)
	local now, force = velocityOf(body.root), object.MaxForce
	body.root.properties.AssemblyLinearVelocity = vector.create(
		if force.X > 0 then object.Velocity.X else now.X,
		if force.Y > 0 then object.Velocity.Y else now.Y,
		if force.Z > 0 then object.Velocity.Z else now.Z)
	body.driven = force.Y > 0
end
function RULES.BodyPosition(_, body, object, seconds)
	body.driven = true
	body.root.properties.AssemblyLinearVelocity = (object.Position - Grid.boxOf(body.root).at) * math.min(1, 5 * seconds) / seconds
end

function Movers.drive(seconds)
	for object, rule in movers do
		local record = object[KEY]
		local body
		if record.class.is.Constraint then
			body = bodyOf(record.properties.Attachment0)
		else
			body = record.parent and record.parent[KEY].body
		end
		if record.properties.Enabled ~= false and (record.class.name == "PrismaticConstraint" or (body and not body.held)) then
			rule(record, body, object, seconds)
			if body then
				body.calm = 0
			end
		end
	end
end

-- Whether an object came into the played world or left it.
function Movers.arrive(object, here)
	movers[object] = if here then RULES[object[KEY].class.name] else nil
end
function Movers.forget() table.clear(movers) end

return Movers
