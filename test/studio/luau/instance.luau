-- What every object of a place can do.
local History = require("history")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")

local KEY = Objects.KEY
local childrenOf, fire, fireTo = Tree.childrenOf, Tree.fire, Tree.fireTo
local function look(object) return object[KEY] end

local ATTRIBUTES = {
	string = true, boolean = true, number = true, UDim = true, UDim2 = true, BrickColor = true,
	Color3 = true, Vector2 = true, Vector3 = true, CFrame = true, NumberSequence = true,
	ColorSequence = true, NumberRange = true, Rect = true, Font = true, EnumItem = true,
}

-- ---- Attributes and tags: a player's own script changes them for that player alone ----

local NOTHING = {}
local function readOwn(record, from, name)
	local side = Scheduler.context.side
	local own = side and record.own and record.own[side] and record.own[side][`{from} {name}`]
	if own ~= nil then
		return if own == NOTHING then nil else own
	end
	return record[from][name]
end
-- Answers whether it was kept for the one player.
local function writeOwn(record, from, name, value)
	local side = Scheduler.context.side
	if not side or record.owner == side then
		return false
	end
	record.own = record.own or {}
	record.own[side] = record.own[side] or {}
	record.own[side][`{from} {name}`] = if value == nil then NOTHING else value
	return true
end
local function forgetOwn(record, from, name)
	for _, own in record.own or {} do
		own[`{from} {name}`] = nil
	end
end

local function putAttribute(object, value, name)
	look(object).attributes[name] = value
	forgetOwn(look(object), "attributes", name)
	fire(object, "AttributeChanged", name)
	fire(object, `Attribute {name}`)
end

-- The tagged objects of the open place by tag, made anew after a tagged object came or went.
local tagged = {}
local function tellTag(object, tag, event)
	tagged[tag] = nil
	fireTo(look(object).owner, Tree.game, `{event} {tag}`, object)
end
local function putTag(object, value, tag)
	look(object).tags[tag] = value
	forgetOwn(look(object), "tags", tag)
	if Tree.isInside(object, Tree.game) then
		tellTag(object, tag, if value then "added" else "removed")
	end
end
table.insert(Tree.onMove, function(object, old, parent)
	local before, after = old and Tree.isInside(old, Tree.game), parent and Tree.isInside(parent, Tree.game)
	if before ~= after then
		Tree.each(object, function(descendant)
			for tag in look(descendant).tags do
				tellTag(descendant, tag, if after then "added" else "removed")
			end
		end)
	end
end)

function Tree.tagged(tag)
	local side = Scheduler.context.side
	if not tagged[tag] then
		tagged[tag] = {}
		Tree.each(Tree.game, function(object)
			if look(object).tags[tag] then
				table.insert(tagged[tag], object)
			end
		end)
	end
	local seen = {}
	for _, object in tagged[tag] do
		local record = look(object)
		if (record.owner == nil or record.owner == side) and not (side and record.gone and record.gone[side]) then
			table.insert(seen, object)
		end
	end
	return seen
end
function Tree.forgetTags() table.clear(tagged) end

-- ---- Looking around ----

local function firstChild(object, matches, deep)
	for _, child in childrenOf(look(object)) do
		if matches(child) then
			return child
		end
		local found = deep and firstChild(child, matches, true)
		if found then
			return found
		end
	end
	return nil
end
local function firstAncestor(object, matches)
	local above = look(object).parent
	while above and not matches(above) do
		above = look(above).parent
	end
	return above
end
local function isA(object, className)
	return look(object).class.is[className] == true
end
local function nameOf(object)
	local record = look(object)
	return record.properties.Name or record.class.name
end
local function collect(object, all)
	for _, child in childrenOf(look(object)) do
		table.insert(all, child)
		collect(child, all)
	end
	return all
end

local methods
methods = {
	IsA = isA,
	GetFullName = Tree.fullName,
	GetChildren = function(object) return table.clone(childrenOf(look(object))) end,
	GetDescendants = function(object) return collect(object, {}) end,
	FindFirstChild = function(object, name, deep)
		if type(name) ~= "string" then
			error("Argument 1 missing or nil", 2)
		end
		return firstChild(object, function(child) return nameOf(child) == name end, deep)
	end,
	FindFirstChildOfClass = function(object, class)
		return firstChild(object, function(child) return look(child).class.name == class end)
	end,
	FindFirstChildWhichIsA = function(object, class, deep)
		return firstChild(object, function(child) return isA(child, class) end, deep)
	end,
	FindFirstAncestor = function(object, name)
		return firstAncestor(object, function(above) return nameOf(above) == name end)
	end,
	FindFirstAncestorOfClass = function(object, class)
		return firstAncestor(object, function(above) return look(above).class.name == class end)
	end,
	FindFirstAncestorWhichIsA = function(object, class)
		return firstAncestor(object, function(above) return isA(above, class) end)
	end,
	IsDescendantOf = function(object, ancestor)
		if ancestor == nil then
			return look(object).parent == nil
		end
		return object ~= ancestor and Tree.isInside(object, ancestor)
	end,
	IsAncestorOf = function(object, descendant)
		return object ~= descendant and Tree.isInside(descendant, object)
	end,
	WaitForChild = function(object, name, seconds)
		local from, warned = Scheduler.now, seconds ~= nil
		local child = methods.FindFirstChild(object, name)
		while not child and Scheduler.now - from < (seconds or math.huge) do
			Scheduler.wait()
			child = methods.FindFirstChild(object, name)
			if not child and not warned and Scheduler.now - from > 5 then
				warned = true
				Tree.warn(`Infinite yield possible on '{Tree.fullName(object)}:WaitForChild("{name}")'`)
			end
		end
		return child
	end,
	Clone = function(object) return Tree.copy(object) end,
	Destroy = function(object)
		local side, record = Scheduler.context.side, look(object)
		if side and record.owner ~= side then
			Tree.move(object, nil)
			return
		end
		fire(object, "Destroying")
		Tree.move(object, nil)
		Tree.lock(object)
		local children = record.children
		while #children > 0 do
			methods.Destroy(children[#children])
		end
		for _, signal in record.signals or {} do
			Signals.disconnectAll(signal)
		end
	end,
	ClearAllChildren = function(object)
		for _, child in methods.GetChildren(object) do
			methods.Destroy(child)
		end
	end,
	GetPropertyChangedSignal = function(object, name)
		if look(object).class.properties[name] == nil then
			error(`{name} is not a valid property name.`, 2)
		end
		return Tree.signal(object, `Changed {name}`)
	end,
	GetAttributeChangedSignal = function(object, name) return Tree.signal(object, `Attribute {name}`) end,
	GetAttribute = function(object, name) return readOwn(look(object), "attributes", name) end,
	GetAttributes = function(object) return table.clone(look(object).attributes) end,
	SetAttribute = function(object, name, value)
		if type(name) ~= "string" or not string.match(name, "^[%w_%-%./]+$") or #name > 100 then
			error(`Attribute name {name} is not valid`, 2)
		elseif value ~= nil and not ATTRIBUTES[Objects.typeof(value)] then
			error(`{Objects.typeof(value)} is not a supported attribute type`, 2)
		end
		local old = methods.GetAttribute(object, name)
		if old == value then
			return
		elseif writeOwn(look(object), "attributes", name, value) then
			fireTo(Scheduler.context.side, object, "AttributeChanged", name)
			fireTo(Scheduler.context.side, object, `Attribute {name}`)
			return
		elseif not Tree.plays then
			History.note(putAttribute, object, old, value, name)
		end
		putAttribute(object, value, name)
	end,
	HasTag = function(object, tag) return readOwn(look(object), "tags", tag) == true end,
	GetTags = function(object)
		local tags = {}
		for tag in look(object).tags do
			table.insert(tags, tag)
		end
		table.sort(tags)
		return tags
	end,
	AddTag = function(object, tag)
		if not methods.HasTag(object, tag) and not writeOwn(look(object), "tags", tag, true) then
			if not Tree.plays then
				History.note(putTag, object, nil, true, tag)
			end
			putTag(object, true, tag)
		end
	end,
	RemoveTag = function(object, tag)
		if methods.HasTag(object, tag) and not writeOwn(look(object), "tags", tag, nil) then
			if not Tree.plays then
				History.note(putTag, object, true, nil, tag)
			end
			putTag(object, nil, tag)
		end
	end,
}
Tree.methods.Instance = methods

Tree.computed.Instance = {
	ClassName = { function(object) return look(object).class.name end },
	Name = { nameOf, function(object, name) Tree.set(object, "Name", name) end },
	Parent = { function(object) return look(object).parent end, Tree.move },
}
-- Whole numbers only, halves away from zero.
Tree.computed.IntValue = {
	Value = {
		function(object) return Tree.get(object, "Value") end,
		function(object, value)
			Tree.set(object, "Value", if value < 0 then math.ceil(value - 0.5) else math.floor(value + 0.5))
		end,
	},
}

return methods
