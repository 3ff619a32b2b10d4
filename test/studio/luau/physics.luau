-- As much physics as a game's logic needs: loose things fall and rest on what is below them, moved ones
-- carry who stands on them, characters walk and bump into walls, and whatever meets is told so.
local Bodies = require("bodies")
local CFrame = require("types/cframe")
local Enum = require("types/enums")
local Grid = require("grid")
local Movers = require("movers")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Tree = require("tree")

local KEY = Objects.KEY
local IDENTITY = CFrame.identity
-- How often it looks, in frames; how high a step a character takes; how near is a touch.
local EVERY, STEP_UP, TOUCH = 3, 2.1, 0.15
-- A body that rests is looked at only every so often.
local RESTS = 5

local Physics = { EVERY = EVERY }

local function flat(v) return vector.create(v.X, 0, v.Z) end
local function velocityOf(record) return record.properties.AssemblyLinearVelocity or vector.zero end

-- What stands in the way of things, and does not belong to this body.
local function solid(record) return record.properties.CanCollide ~= false end
local function solidFor(body)
	return function(record) return solid(record) and record.body ~= body end
end

local function place(body, at, turn)
	Tree.set(body.object, "CFrame", (turn or body.root.properties.CFrame or IDENTITY).Rotation + at)
end

-- How what stands on this part goes along with it: moved bodies carry, and so does a belt, which is an
-- anchored part with a speed.
local function carry(ground, seconds)
	local body = ground.body
	-- Nobody carries what lies on his own head.
	if body and body.humanoid then
		return vector.zero
	end
	return flat(if body and not body.held then body.delta or vector.zero else velocityOf(ground) * seconds)
end

-- ---- Characters ----

local function standing(body)
	local humanoid = body.humanoid[KEY].properties
	local legs = if humanoid.RigType == Enum.HumanoidRigType.R15 then 0 else 2
	return (humanoid.HipHeight or 0) + legs + Grid.boxOf(body.root).half.Y
end

-- The player on whose computer this character moves; nil for the server's own.
function Physics.playerOf(model)
	for _, player in Tree.game:GetService("Players")[KEY].children do
		if player[KEY].properties.Character == model then
			return player
		end
	end
	return nil
end

-- A player's own scripts may have set the speed on that computer alone.
local function seenBy(player, object, name)
	local before = Scheduler.context
	Scheduler.context = { side = player }
	local value = Tree.get(object, name)
	Scheduler.context = before
	return value
end

local function setState(humanoid, state)
	local record = humanoid[KEY]
	local before = record.state or Enum.HumanoidStateType.Running
	if before ~= state then
		record.state = state
		Tree.fire(humanoid, "StateChanged", before, state)
	end
end
Physics.setState = setState

-- Where the character wants to go: a direction of length 1 or nothing, and how far.
local function wish(body)
	local record = body.humanoid[KEY]
	local walk = record.walk
	if walk then
		local goal = if walk.part then walk.part.CFrame * walk.goal else walk.goal
		local way = flat(goal - Grid.boxOf(body.root).at)
		local far = vector.magnitude(way)
		if far < 0.6 or Scheduler.now > walk.stop then
			record.walk = nil
			Tree.fire(body.humanoid, "MoveToFinished", far < 0.6)
			return nil, 0
		end
		return vector.normalize(way), far
	end
	local direction = flat(record.direction or vector.zero)
	return if vector.magnitude(direction) > 0.01 then vector.normalize(direction) else nil, math.huge
end

-- Whether a character would stand in something here.
local function blocked(body, at, legs)
	local low, high = at + vector.create(-1, STEP_UP - legs, -1), at + vector.create(1, 2, 1)
	local middle = (low + high) / 2
	local room = {
		at = middle, half = (high - low) / 2, x = vector.create(1, 0, 0), y = vector.create(0, 1, 0),
		z = vector.create(0, 0, 1), radius = vector.magnitude(high - low) / 2,
	}
	for _, record in Grid.near(low, high, true) do
		if solid(record) and record.body ~= body and not Grid.apart(room, Grid.boxOf(record), 0) then
			return true
		end
	end
	return false
end

-- Straight on, or along the wall.
local function walkOn(body, at, step, legs)
	for _, way in { step, vector.create(step.X, 0, 0), vector.create(0, 0, step.Z) } do
		if vector.magnitude(way) > 0.001 and not blocked(body, at + way, legs) then
			return way
		end
	end
	-- Who is inside something already may walk out of it.
	return if blocked(body, at, legs) then step else vector.zero
end

local DOWN = vector.create(0, -1, 0)

local function moveCharacter(body, seconds)
	local humanoid = body.humanoid
	local record, root = humanoid[KEY], body.root
	local health = record.properties.Health or 100
	if health <= 0 or record.properties.Sit then
		return
	end
	local at, legs, velocity = Grid.boxOf(root).at, standing(body), velocityOf(root)
	local direction, far = nil, 0
	if not record.properties.PlatformStand then
		direction, far = wish(body)
	end
	if record.jump and body.ground then
		record.jump = nil
		local power = if record.properties.UseJumpPower == false
			then math.sqrt(2 * Tree.workspace.Gravity * (record.properties.JumpHeight or 7.2))
			else (record.properties.JumpPower or 50)
		velocity += vector.create(0, power, 0)
		setState(humanoid, Enum.HumanoidStateType.Jumping)
		Tree.fire(humanoid, "Jumping", true)
	end
	local before, move, turn = at, vector.zero, nil
	if direction then
		local speed = seenBy(Physics.playerOf(root.object.Parent), humanoid, "WalkSpeed")
		move = walkOn(body, at, direction * math.min(speed * seconds, far), legs)
		velocity = vector.create(0, velocity.Y, 0)
		if record.properties.AutoRotate ~= false then
			turn = CFrame.lookAlong(at, direction)
		end
	elseif body.ground and velocity.Y <= 0 then
		velocity = vector.create(0, velocity.Y, 0)
	end
	if body.ground then
		move += carry(body.ground, seconds)
	end
	velocity -= vector.create(0, Tree.workspace.Gravity * seconds, 0)
	move += velocity * seconds
	local fall = math.max(0, -move.Y)
	at += move
	local hit, part = nil, nil
	if velocity.Y <= 0.01 then
		hit, part = Grid.ray(at - vector.create(0, move.Y, 0), DOWN * (legs + fall + 0.6), solidFor(body), true)
	end
	if hit then
		at = vector.create(at.X, at.Y - move.Y - part * (legs + fall + 0.6) + legs, at.Z)
		velocity = vector.create(velocity.X, 0, velocity.Z)
		if not body.ground then
			setState(humanoid, Enum.HumanoidStateType.Landed)
		end
		setState(humanoid, Enum.HumanoidStateType.Running)
	elseif body.ground and velocity.Y <= 0 then
		setState(humanoid, Enum.HumanoidStateType.Freefall)
	end
	body.ground = hit
	record.properties.FloorMaterial = hit and (hit.properties.Material or hit.class.defaults.Material) or Enum.Material.Air
	record.properties.MoveDirection = direction or vector.zero
	root.properties.AssemblyLinearVelocity = velocity
	body.calm = if hit and not direction and vector.magnitude(at - before) < 0.001 then body.calm + 1 else 0
	if vector.magnitude(at - before) > 0.001 or direction then
		place(body, at, turn)
	end
end

-- ---- Loose things ----

local function isWall(record) return solid(record) and record.properties.Anchored == true end

local function moveThing(body, seconds)
	local root = body.root
	local velocity = velocityOf(root)
	local before, ground = Grid.boxOf(root).at, body.ground
	local way = flat(velocity)
	-- A ball rolls on for a while, and bounces off what stands firm.
	local rolls = root.properties.Shape == Enum.PartType.Ball and vector.magnitude(way) > 1
	if rolls and Grid.ray(before, way * seconds + vector.normalize(way) * body.radius / 2, isWall) then
		velocity -= way * 1.6
	elseif rolls and ground then
		velocity -= way * 0.3 * seconds
	elseif ground and velocity.Y <= 0 and not body.pushed then
		velocity = carry(ground, seconds) / seconds
	end
	velocity -= vector.create(0, Tree.workspace.Gravity * seconds, 0)
	local move = velocity * seconds
	local under = 0
	for _, member in body.members do
		under = math.max(under, before.Y - Grid.boxOf(member).low.Y)
	end
	local hit, part = nil, nil
	if move.Y <= 0 then
		hit, part = Grid.ray(before + flat(move), DOWN * (under - move.Y + 0.05), solidFor(body))
	end
	local at = before + move
	if hit then
		at = vector.create(at.X, before.Y - part * (under - move.Y + 0.05) + under, at.Z)
		velocity = vector.create(velocity.X, 0, velocity.Z)
	end
	body.ground = hit
	root.properties.AssemblyLinearVelocity = velocity
	body.calm = if hit and vector.magnitude(at - before) < 0.001 then body.calm + 1 else 0
	if body.calm == 0 then
		place(body, at)
	end
end

-- ---- Touches ----

-- The parts whose touches somebody wants to know of, and the seats.
local hearing, listed = {}, {}
local function listen(object)
	local record = object[KEY]
	if Tree.plays and not listed[record] then
		listed[record] = true
		table.insert(hearing, record)
	end
end
Tree.signalRules.Touched, Tree.signalRules.TouchEnded = listen, listen

local function near(body, found)
	local middle, radius = Grid.boxOf(body.root).at, body.radius + TOUCH
	for _, record in hearing do
		if record.placed and record.body ~= body then
			local box = Grid.boxOf(record)
			if vector.magnitude(box.at - middle) <= radius + box.radius then
				found[record] = true
			end
		end
	end
	local hears = body.humanoid and body.humanoid[KEY].signals and body.humanoid[KEY].signals.Touched
	for _, member in body.members do
		hears = hears or listed[member]
	end
	if hears then
		local reach = vector.one * radius
		for _, record in Grid.near(middle - reach, middle + reach) do
			if record.body ~= body then
				found[record] = true
			end
		end
	end
end

local function stampOf(record)
	local rides = record.rides
	return (record.moved or 0) + (if rides then rides.body.root.moved or 0 else 0)
end

local function touch(body)
	local touching = body.touching or {}
	body.touching = touching
	local found = table.clone(touching)
	near(body, found)
	if next(found) == nil then
		return
	end
	local told, own = {}, stampOf(body.root)
	for record in found do
		local since, stamp = touching[record], stampOf(record)
		if type(since) ~= "table" or since.stamp ~= stamp or since.own ~= own then
			since = if type(since) == "table" then since else { members = {} }
			since.stamp, since.own = stamp, own
			touching[record] = since
			local any = false
			for _, member in body.members do
				local meets = record.placed and member.placed and record.properties.CanTouch ~= false
					and member.properties.CanTouch ~= false
					and not Grid.apart(Grid.boxOf(member), Grid.boxOf(record), TOUCH)
				if meets ~= (since.members[member] == true) then
					since.members[member] = meets or nil
					table.insert(told, { record = record, member = member, event = if meets then "Touched" else "TouchEnded" })
				end
				any = any or meets
			end
			if not any and not record.placed then
				touching[record] = nil
			end
		end
	end
	table.sort(told, function(a, b)
		return if a.record.id ~= b.record.id then a.record.id < b.record.id else a.member.id < b.member.id
	end)
	for _, each in told do
		local part, other = each.record.object, each.member.object
		Tree.fire(part, each.event, other)
		Tree.fire(other, each.event, part)
		if body.humanoid and each.event == "Touched" then
			Tree.fire(body.humanoid, "Touched", part, other)
			if part:IsA("Seat") or part:IsA("VehicleSeat") then
				Physics.onSeat(part, body.humanoid)
			end
		end
	end
end

-- ---- A step of time ----

local function arrive(object, here)
	local class = object[KEY].class.name
	Movers.arrive(object, here)
	local signals = object[KEY].signals
	if here and (class == "Seat" or class == "VehicleSeat" or (signals and signals.Touched)) then
		listen(object)
	end
end
function Physics.use()
	Movers.forget()
	table.clear(hearing)
	table.clear(listed)
	Tree.each(Tree.workspace, function(object) arrive(object, true) end)
end
table.insert(Tree.onMove, function(object, _, parent)
	if Tree.plays then
		local here = parent ~= nil and Tree.isInside(parent, Tree.workspace)
		Tree.each(object, function(descendant) arrive(descendant, here) end)
	end
end)

-- What a script moved or pushed no longer rests.
local function wake(_, record)
	if record.body then
		record.body.calm = 0
	end
end
Tree.watch("AssemblyLinearVelocity", wake)

local turn = 0
function Physics.step()
	turn += 1
	local seconds = EVERY / 60
	Bodies.settle()
	for _, body in Bodies.all do
		body.driven, body.pushed = nil, nil
	end
	Movers.drive(seconds)
	local lost = Tree.workspace.FallenPartsDestroyHeight
	if turn % 200 == 0 then
		-- What was destroyed is forgotten now and then.
		for i = #hearing, 1, -1 do
			if not hearing[i].placed then
				listed[hearing[i]] = nil
				table.remove(hearing, i)
			end
		end
	end
	for _, body in table.clone(Bodies.all) do
		if body.gone or body.held then
			continue
		end
		local root = body.root
		local moved = root.moved or 0
		if moved ~= body.moved then
			body.moved, body.calm = moved, 0
		end
		local before = Grid.boxOf(root).at
		if body.calm < 3 or turn % RESTS == 0 then
			if body.humanoid and not body.driven then
				moveCharacter(body, seconds)
			elseif body.driven then
				place(body, before + velocityOf(root) * seconds)
				body.ground = nil
			else
				moveThing(body, seconds)
			end
			body.moved = root.moved or 0
		end
		body.delta = Grid.boxOf(root).at - before
		if body.humanoid or body.calm < 3 then
			touch(body)
		end
		if before.Y < lost then
			if body.humanoid then
				body.humanoid.Health = 0
			end
			for _, member in table.clone(body.members) do
				member.object:Destroy()
			end
		end
	end
end

return Physics
