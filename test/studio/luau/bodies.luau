-- Parts that are joined move as one body in a playtest: the others ride on its root.
local CFrame = require("types/cframe")
local Grid = require("grid")
local Objects = require("objects")
local Tree = require("tree")

local KEY = Objects.KEY
local IDENTITY = CFrame.identity
local Bodies = { all = {} }

local changed = {}
local function change(record)
	if Tree.plays and record.class.is.BasePart and record.placed ~= nil and not record.unsettled then
		record.unsettled = true
		table.insert(changed, record)
	end
end
Bodies.change = change

local function isJoint(record)
	return record.class.is.JointInstance or record.class.name == "WeldConstraint"
end

local function ends(joint)
	local first, second = joint.properties.Part0, joint.properties.Part1
	return first and first[KEY], second and second[KEY]
end

-- From the first part to the second, as a joint holds them.
local function holds(joint)
	if joint.class.is.JointInstance then
		local first, second = joint.properties.C0 or IDENTITY, joint.properties.C1 or IDENTITY
		return first * second:Inverse()
	end
	return joint.offset
end

-- Whether a joint holds, from now on or no longer.
local function review(joint)
	for _, record in joint.joined or {} do
		record.joints[joint] = nil
		change(record)
	end
	joint.joined = nil
	local first, second = ends(joint)
	local works = joint.placed and joint.properties.Enabled ~= false
	if works and first and second and first ~= second and first.placed and second.placed then
		joint.joined = { first, second }
		joint.offset = Grid.frameOf(first):Inverse() * Grid.frameOf(second)
		for _, record in joint.joined do
			record.joints = record.joints or {}
			record.joints[joint] = true
			change(record)
		end
	end
end

local function reviewIfJoint(_, record)
	if Tree.plays and isJoint(record) then
		review(record)
	end
end
for _, name in { "Part0", "Part1", "C0", "C1", "Enabled" } do
	Tree.watch(name, reviewIfJoint)
end
Tree.watch("Anchored", function(_, record) change(record) end)

local function arrive(object, placed)
	local record = object[KEY]
	if isJoint(record) then
		record.placed = placed
		review(record)
	elseif record.class.name == "Humanoid" and record.parent then
		for _, part in record.parent[KEY].children do
			change(part[KEY])
		end
	else
		change(record)
		for joint in record.joints or {} do
			review(joint)
		end
	end
end

-- ---- Putting bodies together ----

-- All that is joined with this part, each with its place seen from there.
local function together(from)
	local members, offsets = { from }, { [from] = IDENTITY }
	local at = 1
	while members[at] do
		local record = members[at]
		at += 1
		for joint in record.joints or {} do
			local first, second = joint.joined[1], joint.joined[2]
			local other = if first == record then second else first
			if not offsets[other] then
				local step = holds(joint)
				offsets[other] = offsets[record] * (if first == record then step else step:Inverse())
				table.insert(members, other)
			end
		end
	end
	return members, offsets
end

local function humanoidOf(record)
	local parent = record.object.Parent
	local found = nil
	for _, child in if parent then parent[KEY].children else {} do
		if child[KEY].class.name == "Humanoid" then
			found = child
		end
	end
	return found
end

-- Takes apart the body that a part belongs to: all its parts stay where they are.
local function takeApart(record)
	local body = record.body
	if not body or body.gone then
		return
	end
	body.gone = true
	for _, member in body.members do
		if member.rides then
			member.properties.CFrame = Grid.frameOf(member)
		end
	end
	for _, member in body.members do
		member.body, member.rides = nil, nil
		Grid.change(member)
		change(member)
	end
end

-- A character leads its own limbs; whoever sits goes where the seat goes.
local function leads(record)
	local humanoid = record.properties.Name == "HumanoidRootPart" and humanoidOf(record)
	return humanoid and not humanoid[KEY].properties.Sit
end

local function weigh(record)
	return (if record.properties.Anchored then 1e9 else 0) + (if leads(record) then 1e6 else 0)
		+ vector.magnitude(record.properties.Size or record.class.defaults.Size) - record.id / 1e6
end

local function build(record)
	local members, offsets = together(record)
	local root = members[1]
	for _, member in members do
		takeApart(member)
	end
	for _, member in members do
		member.unsettled = false
		if weigh(member) > weigh(root) then
			root = member
		end
	end
	local held = root.properties.Anchored == true
	if held and #members == 1 then
		return
	end
	local body = {
		root = root, object = root.object, members = {}, held = held, humanoid = humanoidOf(root),
		radius = 0, calm = 0,
	}
	local back = offsets[root]:Inverse()
	for _, member in members do
		local far = vector.magnitude((back * offsets[member]).Position)
		if member == root then
			member.body = body
		elseif not member.properties.Anchored then
			member.body = body
			member.rides = { body = body, offset = back * offsets[member] }
			Grid.change(member)
		end
		if member.body == body then
			table.insert(body.members, member)
			body.radius = math.max(body.radius, far + Grid.boxOf(member).radius)
		end
	end
	table.insert(Bodies.all, body)
	if #body.members > 1 then
		table.insert(Grid.bodies, body)
	end
end

-- Puts together anew what changed since the last time.
function Bodies.settle()
	if #changed == 0 then
		return
	end
	while #changed > 0 do
		local some = changed
		changed = {}
		for _, record in some do
			if record.unsettled and not record.placed then
				takeApart(record)
				record.unsettled = false
			elseif record.unsettled then
				build(record)
			end
		end
	end
	for _, list in { Bodies.all, Grid.bodies } do
		for i = #list, 1, -1 do
			if list[i].gone then
				table.remove(list, i)
			end
		end
	end
end

-- Begins a playtest in this world.
function Bodies.use(world)
	Bodies.all, changed = {}, {}
	if Tree.plays then
		Tree.each(world, function(object) object[KEY].unsettled = false end)
		Tree.each(world, function(object)
			if isJoint(object[KEY]) then
				arrive(object, true)
			else
				change(object[KEY])
			end
		end)
	end
end
table.insert(Tree.onMove, function(object, old, parent)
	if Tree.plays then
		local before = old ~= nil and Tree.isInside(old, Tree.workspace)
		local after = parent ~= nil and Tree.isInside(parent, Tree.workspace)
		if before ~= after then
			Tree.each(object, function(descendant) arrive(descendant, after) end)
		end
	end
end)

return Bodies
