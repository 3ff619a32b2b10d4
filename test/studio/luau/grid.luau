-- Where the parts of the open place are, so that rays, boxes and walkers look at few of them.
local CFrame = require("types/cframe")
local Objects = require("objects")
local Tree = require("tree")

local KEY = Objects.KEY
local Grid = {}

-- The ground is divided into square cells. A part that would lie in too many is looked at always.
local CELL, MOST_CELLS = 16, 64
local cells, wide, changed = {}, {}, {}
-- The bodies of several parts that move as one; `bodies.luau` fills it.
Grid.bodies = {}

local IDENTITY = CFrame.identity

function Grid.frameOf(record)
	local rides = record.rides
	if rides then
		return (rides.body.root.properties.CFrame or IDENTITY) * rides.offset
	end
	return record.properties.CFrame or IDENTITY
end

-- The part as a box: its middle, its three axes, half its size, the room that it takes up, and what points
-- up from the slope of a wedge.
local function boxOf(record)
	local rides = record.rides
	local source = (if rides then rides.body.root else record).properties.CFrame or IDENTITY
	local size = record.properties.Size or record.class.defaults.Size
	local box = record.box
	if box and box.source == source and box.size == size then
		return box
	end
	local frame = (if rides then source * rides.offset else source)[KEY]
	local half = size / 2
	local x, y, z = frame.XVector, frame.YVector, frame.ZVector
	local reach = vector.abs(x) * half.X + vector.abs(y) * half.Y + vector.abs(z) * half.Z
	box = {
		source = source, size = size, at = frame.Position, x = x, y = y, z = z, half = half,
		low = frame.Position - reach, high = frame.Position + reach,
		radius = vector.magnitude(half),
		slope = if record.class.name == "WedgePart" then vector.normalize(y * half.Z - z * half.Y) else nil,
	}
	record.box = box
	return box
end
Grid.boxOf = boxOf

-- ---- Keeping the account ----

local function takeOut(record)
	for _, key in record.cells or {} do
		cells[key][record] = nil
	end
	wide[record], record.cells = nil, nil
end

local function keysOf(low, high)
	local keys = {}
	for x = low.X // CELL, high.X // CELL do
		for z = low.Z // CELL, high.Z // CELL do
			table.insert(keys, x * 65536 + z)
		end
	end
	return keys
end

local function putIn(record)
	local box = boxOf(record)
	local low, high = box.low, box.high
	if (high.X // CELL - low.X // CELL + 1) * (high.Z // CELL - low.Z // CELL + 1) > MOST_CELLS then
		wide[record] = true
		return
	end
	record.cells = keysOf(low, high)
	for _, key in record.cells do
		cells[key] = cells[key] or {}
		cells[key][record] = true
	end
end

local function refresh()
	for _, record in changed do
		record.changed = false
		takeOut(record)
		if record.placed and not record.rides then
			putIn(record)
		end
	end
	table.clear(changed)
end

function Grid.change(record)
	record.moved = (record.moved or 0) + 1
	if not record.changed then
		record.changed = true
		table.insert(changed, record)
	end
end

local function told(_, record)
	if record.placed then
		Grid.change(record)
	end
end
Tree.watch("CFrame", told)
Tree.watch("Size", told)

local count = 0
local function place(object, placed)
	local record = object[KEY]
	if record.class.is.BasePart and record.class.name ~= "Terrain" then
		count += 1
		record.placed, record.object, record.id = placed, object, count
		Grid.change(record)
	end
end
table.insert(Tree.onMove, function(object, old, parent)
	local before = old ~= nil and Tree.isInside(old, Tree.workspace)
	local after = parent ~= nil and Tree.isInside(parent, Tree.workspace)
	if before ~= after then
		Tree.each(object, function(descendant) place(descendant, after) end)
	end
end)

-- Begins anew with another place.
function Grid.use(world)
	cells, wide, changed, Grid.bodies = {}, {}, {}, {}
	Tree.each(world, function(object)
		object[KEY].cells, object[KEY].changed = nil, false
		place(object, true)
	end)
end

-- ---- Looking ----

-- The records of all parts that may reach into this room. Each comes once.
function Grid.near(low, high, onFoot)
	refresh()
	local found, seen = {}, {}
	for record in wide do
		table.insert(found, record)
	end
	for x = low.X // CELL, high.X // CELL do
		for z = low.Z // CELL, high.Z // CELL do
			for record in cells[x * 65536 + z] or {} do
				if not seen[record] then
					seen[record] = true
					table.insert(found, record)
				end
			end
		end
	end
	local middle, radius = (low + high) / 2, vector.magnitude(high - low) / 2
	for _, body in Grid.bodies do
		if not (onFoot and body.humanoid)
			and vector.magnitude(boxOf(body.root).at - middle) <= radius + body.radius then
			for _, member in body.members do
				table.insert(found, member)
			end
		end
	end
	return found
end

function Grid.all()
	refresh()
	local found, seen = {}, {}
	local function add(record)
		if not seen[record] then
			seen[record] = true
			table.insert(found, record)
		end
	end
	for record in wide do
		add(record)
	end
	for _, cell in cells do
		for record in cell do
			add(record)
		end
	end
	for _, body in Grid.bodies do
		for _, member in body.members do
			add(member)
		end
	end
	return found
end

local function beyond(one, other, between, slack)
	local x, y, z = one.x, one.y, one.z
	local function along(v)
		return vector.abs(vector.create(vector.dot(v, x), vector.dot(v, y), vector.dot(v, z)))
	end
	local size = other.half
	local gap = along(between) - one.half
		- along(other.x) * size.X - along(other.y) * size.Y - along(other.z) * size.Z
	return gap.X >= slack or gap.Y >= slack or gap.Z >= slack
end

local function above(wedge, other, slack)
	local up, size = wedge.slope, other.half
	return up ~= nil and vector.dot(other.at - wedge.at, up) - math.abs(vector.dot(up, other.x)) * size.X
		- math.abs(vector.dot(up, other.y)) * size.Y - math.abs(vector.dot(up, other.z)) * size.Z >= slack
end

-- Whether two turned boxes are apart: they are when they are so along an axis of either one, or over the slope
-- of a wedge. With `slack` they may be that far from each other and still touch.
function Grid.apart(a, b, slack)
	local between = b.at - a.at
	return vector.magnitude(between) > a.radius + b.radius + slack
		or beyond(a, b, between, slack) or beyond(b, a, between, slack)
		or above(a, b, slack) or above(b, a, slack)
end

-- ---- Rays ----

-- Along an axis, where a ray enters and leaves; nothing when it never does.
local function between(from, along, half)
	if math.abs(along) < 1e-9 then
		if math.abs(from) > half then
			return nil
		end
		return -math.huge, math.huge
	end
	local one, other = (-half - from) / along, (half - from) / along
	if one > other then
		return other, one
	end
	return one, other
end

local function shapeOf(record)
	if record.class.name == "WedgePart" then
		return "Wedge"
	end
	local shape = record.properties.Shape
	return shape and shape.Name
end

-- Where along the ray it enters the part, from 0 to 1, and the direction of the side there.
local function enter(record, origin, direction)
	local box = boxOf(record)
	local off = origin - box.at
	local fx, fy, fz = vector.dot(off, box.x), vector.dot(off, box.y), vector.dot(off, box.z)
	local ax, ay, az = vector.dot(direction, box.x), vector.dot(direction, box.y), vector.dot(direction, box.z)
	local half, shape = box.half, shapeOf(record)
	if shape == "Ball" then
		local radius = math.min(half.X, half.Y, half.Z)
		local a, b = vector.dot(direction, direction), vector.dot(off, direction)
		local inner = b * b - a * (vector.dot(off, off) - radius * radius)
		local at = inner >= 0 and (-b - math.sqrt(inner)) / a
		if not at or at < 0 or at > 1 then
			return nil
		end
		return at, vector.normalize(off + direction * at)
	end
	local x1, x2 = between(fx, ax, half.X)
	local y1, y2 = between(fy, ay, half.Y)
	local z1, z2 = between(fz, az, half.Z)
	if not x1 or not y1 or not z1 then
		return nil
	end
	local first, last = math.max(x1, y1, z1), math.min(x2, y2, z2)
	local normal
	if first == x1 then
		normal = box.x * -math.sign(ax)
	elseif first == y1 then
		normal = box.y * -math.sign(ay)
	else
		normal = box.z * -math.sign(az)
	end
	if shape == "Wedge" then
		-- Its slope rises from the front to the back.
		local up = vector.normalize(vector.create(0, half.Z, -half.Y))
		local from, along = fy * up.Y + fz * up.Z, ay * up.Y + az * up.Z
		if math.abs(along) < 1e-9 then
			if from > 0 then
				return nil
			end
		elseif along > 0 then
			last = math.min(last, -from / along)
		elseif -from / along > first then
			first, normal = -from / along, box.y * up.Y + box.z * up.Z
		end
	end
	-- A ray that starts inside a part does not see it.
	if first < 0 or first > 1 or first > last then
		return nil
	end
	return first, normal
end

-- The nearest part along a ray that `accepts` takes: its record, how far along it is, and its side. With
-- `onFoot`, characters are not in the way.
function Grid.ray(origin, direction, accepts, onFoot)
	refresh()
	local hit, nearest, face = nil, math.huge, nil
	local long = math.max(vector.dot(direction, direction), 1e-12)
	-- Whether the ray comes near enough to a ball around something.
	local function passes(at, radius)
		local off = at - origin
		local along = math.clamp(vector.dot(off, direction) / long, 0, 1)
		return vector.magnitude(off - direction * along) <= radius
	end
	local tried = {}
	local function try(record)
		if tried[record] or not accepts(record) then
			return
		end
		tried[record] = true
		local box = boxOf(record)
		if not passes(box.at, box.radius) then
			return
		end
		local at, normal = enter(record, origin, direction)
		if at and (at < nearest or (at == nearest and record.id < hit.id)) then
			hit, nearest, face = record, at, normal
		end
	end
	for record in wide do
		try(record)
	end
	-- From cell to cell, until what was found is nearer than the next one.
	local x, z = origin.X // CELL, origin.Z // CELL
	local dx, dz = direction.X, direction.Z
	local stepX, stepZ = math.sign(dx), math.sign(dz)
	local nextX = if dx == 0 then math.huge else ((x + math.max(stepX, 0)) * CELL - origin.X) / dx
	local nextZ = if dz == 0 then math.huge else ((z + math.max(stepZ, 0)) * CELL - origin.Z) / dz
	local perX, perZ = CELL / math.abs(dx), CELL / math.abs(dz)
	local reached = 0
	while reached <= 1 and reached <= nearest do
		local cell = cells[x * 65536 + z]
		if cell then
			for record in cell do
				try(record)
			end
		end
		if nextX < nextZ then
			reached, x = nextX, x + stepX
			nextX += perX
		else
			reached, z = nextZ, z + stepZ
			nextZ += perZ
		end
	end
	for _, body in Grid.bodies do
		if not (onFoot and body.humanoid) and passes(boxOf(body.root).at, body.radius) then
			for _, member in body.members do
				try(member)
			end
		end
	end
	return hit, nearest, face
end

return Grid
