-- Ways on foot: over the ground and round what stands on it, on a raster. Where there is none, the path
-- says so.
local Bodies = require("bodies")
local Clients = require("clients")
local Enum = require("types/enums")
local Grid = require("grid")
local Signals = require("signals")
local Tree = require("tree")

local RASTER, MOST = 2, 3000
-- What an agent steps up, jumps up and dares to drop.
local STEP, JUMP, DROP = 2.1, 7, 30
local DOWN = vector.create(0, -1, 0)

local function solid(record) return record.properties.CanCollide ~= false end

-- The height of the ground under a point, or nothing over an abyss.
local function groundAt(x, y, z)
	local from = vector.create(x, y, z)
	local hit, part = Grid.ray(from, DOWN * (DROP + JUMP + 1), solid, true)
	return hit and y - part * (DROP + JUMP + 1)
end

local function free(at, agent)
	local radius = agent.radius - 0.2
	local low = at + vector.create(-radius, STEP, -radius)
	local high = at + vector.create(radius, agent.height, radius)
	local half = (high - low) / 2
	local room = {
		at = low + half, half = half, x = vector.create(1, 0, 0), y = vector.create(0, 1, 0),
		z = vector.create(0, 0, 1), radius = vector.magnitude(half),
	}
	for _, record in Grid.near(low, high, true) do
		if solid(record) and not Grid.apart(room, Grid.boxOf(record), 0) then
			return false
		end
	end
	return true
end

-- Whether one can go straight from here to there, where both stand on the ground.
local function straight(from, to, agent)
	local way = to - from
	local count = math.ceil(vector.magnitude(vector.create(way.X, 0, way.Z)) / RASTER)
	local height = from.Y
	for i = 1, count do
		local at = from + way * (i / count)
		local ground = groundAt(at.X, height + STEP, at.Z)
		if not ground or ground < height - STEP or not free(vector.create(at.X, ground, at.Z), agent) then
			return false
		end
		height = ground
	end
	return math.abs(height - to.Y) <= STEP
end

local WAYS = {}
for x = -1, 1 do
	for z = -1, 1 do
		if x ~= 0 or z ~= 0 then
			table.insert(WAYS, { x, z, math.sqrt(x * x + z * z) * RASTER })
		end
	end
end

-- The open ends of a search, the most promising first.
local function heapPush(heap, item)
	local at = #heap + 1
	while at > 1 and heap[at // 2].guess > item.guess do
		heap[at] = heap[at // 2]
		at //= 2
	end
	heap[at] = item
end
local function heapPop(heap)
	local top, last = heap[1], table.remove(heap)
	if #heap > 0 then
		local at = 1
		while true do
			local child = at * 2
			if heap[child + 1] and heap[child + 1].guess < heap[child].guess then
				child += 1
			end
			if not heap[child] or heap[child].guess >= last.guess then
				break
			end
			heap[at] = heap[child]
			at = child
		end
		heap[at] = last
	end
	return top
end

local function search(from, to, agent)
	local start = { x = 0, z = 0, at = from, cost = 0, guess = vector.magnitude(to - from) }
	local open, best, closed = { start }, { ["0 0"] = start }, 0
	while #open > 0 and closed < MOST do
		local here = heapPop(open)
		if not here.done then
			here.done = true
			closed += 1
			local left = to - here.at
			if math.abs(left.X) <= RASTER and math.abs(left.Z) <= RASTER and math.abs(left.Y) <= JUMP then
				return here
			end
			for _, way in WAYS do
				local x, z = here.x + way[1], here.z + way[2]
				local key = `{x} {z}`
				local known = best[key]
				local cost = here.cost + way[3]
				if not known or (not known.done and cost < known.cost and known.at) then
					local up = if agent.jumps then JUMP else STEP
					local px, pz = from.X + x * RASTER, from.Z + z * RASTER
					local ground = groundAt(px, here.at.Y + up, pz)
					local at = ground and vector.create(px, ground, pz)
					if at and (known or free(at, agent)) then
						local node = {
							x = x, z = z, at = at, cost = cost, before = here, jump = ground > here.at.Y + STEP,
							guess = cost + vector.magnitude(to - at),
						}
						best[key] = node
						heapPush(open, node)
					elseif not known then
						best[key] = { done = true }
					end
				end
			end
		end
	end
	return nil
end

local function waypoint(at, jump)
	return Clients.plain("PathWaypoint", {
		Position = at, Label = "",
		Action = if jump then Enum.PathWaypointAction.Jump else Enum.PathWaypointAction.Walk,
	})
end

-- The corners of the way, without those that one can cut.
local function corners(last, to, agent)
	local nodes = { { at = to } }
	while last.before do
		table.insert(nodes, 1, last)
		last = last.before
	end
	table.insert(nodes, 1, last)
	local kept, at = { nodes[1] }, 1
	while at < #nodes do
		local next = at + 1
		for far = math.min(#nodes, at + 12), at + 2, -1 do
			if not nodes[next].jump and straight(nodes[at].at, nodes[far].at, agent) then
				next = far
				break
			end
		end
		table.insert(kept, nodes[next])
		at = next
	end
	return kept
end

Tree.methods.PathfindingService = {
	CreatePath = function(_, agent)
		agent = agent or {}
		local size = {
			radius = agent.AgentRadius or 2, height = agent.AgentHeight or 5, jumps = agent.AgentCanJump ~= false,
		}
		local spacing = agent.WaypointSpacing or 4
		local points = {}
		local members = {
			Status = Enum.PathStatus.NoPath, Blocked = Signals.new("Blocked"), Unblocked = Signals.new("Unblocked"),
			GetWaypoints = function() return table.clone(points) end, Destroy = function() end,
		}
		function members.ComputeAsync(_, from, to)
			Bodies.settle()
			points, members.Status = {}, Enum.PathStatus.NoPath
			local start, goal = groundAt(from.X, from.Y + 1, from.Z), groundAt(to.X, to.Y + 1, to.Z)
			if not start or not goal then
				return
			end
			from, to = vector.create(from.X, start, from.Z), vector.create(to.X, goal, to.Z)
			local nodes
			if straight(from, to, size) then
				nodes = { { at = from }, { at = to } }
			else
				local last = free(to, size) and search(from, to, size)
				if not last then
					return
				end
				nodes = corners(last, to, size)
			end
			table.insert(points, waypoint(from))
			for i = 2, #nodes do
				local before, way = nodes[i - 1].at, nodes[i].at - nodes[i - 1].at
				local count = math.max(1, math.ceil(vector.magnitude(way) / spacing))
				for k = 1, count do
					table.insert(points, waypoint(before + way * (k / count), nodes[i].jump and k == count))
				end
			end
			members.Status = Enum.PathStatus.Success
		end
		return Clients.plain("Path", members)
	end,
}
-- For whoever sends a character somewhere: the corners of the way on foot, or nothing.
return function(from, to)
	local path = Tree.methods.PathfindingService.CreatePath(nil, { AgentRadius = 1.5, WaypointSpacing = math.huge })
	path:ComputeAsync(from, to)
	return if path.Status == Enum.PathStatus.Success then path:GetWaypoints() else nil
end
