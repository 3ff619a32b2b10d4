-- The objects of a place: their properties, where they hang, and what every class can do.
local Classes = require("classes/define")
local Enum = require("types/enums")
local History = require("history")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")

for _, group in { "world", "effects", "play", "screens", "services" } do
	require(`classes/{group}`)
end
local classes = Classes.all
local OBJECT, CALLBACK, ANYTHING = Classes.OBJECT, Classes.CALLBACK, Classes.ANYTHING

-- `methods` and `computed` are by class, and filled by the modules that know the class. A computed
-- property is a pair: how it is read, and how it is written.
-- `failAfter` counts down at each move of an object; at 0 that move fails. `warn` writes to the Output.
local Tree = { methods = {}, computed = {}, classes = classes, failAfter = nil, warn = nil }

local READ_ONLY = {
	ClassName = true, PlaceId = true, GameId = true, JobId = true, PlaceVersion = true,
	CreatorId = true, AbsolutePosition = true, AbsoluteSize = true, AbsoluteRotation = true,
	AbsoluteContentSize = true, TextBounds = true, TextFits = true, Mass = true, Occupant = true,
	IsPlaying = true, LocalPlayer = true, UserId = true, MoveDirection = true, FloorMaterial = true,
	DistributedGameTime = true, RootPart = true, IsLoaded = true, TimeLength = true, MaxPlayers = true,
	PreferredPlayers = true, Terrain = true, Workspace = true, AccountAge = true, MembershipType = true,
}

local events, new
local function look(object) return Objects.record(object) end

-- The nearest entry for this name among the class and its bases.
local function inherited(from, class, name)
	while class do
		local found = from[class.name] and from[class.name][name]
		if found then
			return found
		end
		class = class.base
	end
	return nil
end

local function fire(object, event, ...)
	local signal = look(object).signals[event]
	if signal then
		Signals.fire(signal, ...)
	end
end

local function signalOf(object, event)
	local signals = look(object).signals
	signals[event] = signals[event] or Signals.new(event)
	return signals[event]
end

local function fullName(object)
	local parent = look(object).parent
	return if parent and look(parent).parent then `{fullName(parent)}.{object.Name}` else object.Name
end
Tree.fullName = fullName

-- ---- Properties ----

function Tree.get(object, name)
	local record = look(object)
	local value = record.properties[name]
	if value == nil then
		value = record.class.properties[name]
	end
	return if value == OBJECT or value == CALLBACK or value == ANYTHING then nil else value
end

local function tellChanged(object, name)
	if next(look(object).signals) then
		fire(object, "Changed", name)
		fire(object, `Changed {name}`)
	end
end

local function putProperty(object, value, name)
	look(object).properties[name] = value
	tellChanged(object, name)
end

function Tree.set(object, name, value)
	local old = look(object).properties[name]
	if value ~= old then
		History.note(putProperty, object, old, value, name)
		putProperty(object, value, name)
	end
end

-- What a script assigned, as the property keeps it.
local function fitting(object, name, value)
	local start = look(object).class.properties[name]
	if start == ANYTHING then
		return value
	elseif start == OBJECT or start == CALLBACK then
		if value == nil or Objects.typeof(value) == start.type then
			return value
		end
	elseif Objects.typeof(value) == Objects.typeof(start) and Objects.typeof(value) ~= "EnumItem" then
		return value
	elseif Objects.typeof(start) == "EnumItem" then
		local kind = look(start).enum
		if type(value) == "string" then
			return Enum[kind][value]
		elseif Objects.typeof(value) == "EnumItem" and look(value).enum == kind then
			return value
		end
	elseif type(start) == "string" and type(value) == "number" then
		return tostring(value)
	end
	local wanted = if start == OBJECT or start == CALLBACK then start.type else Objects.typeof(start)
	if wanted == "EnumItem" then
		wanted = `Enum.{look(start).enum}`
	end
	error(`Unable to assign property {name}. {wanted} expected, got {Objects.typeof(value)}`, 3)
end

-- ---- Where an object hangs ----

local function isInside(object, ancestor)
	while object do
		if object == ancestor then
			return true
		end
		object = look(object).parent
	end
	return false
end

local function each(object, run)
	run(object)
	for _, child in look(object).children do
		each(child, run)
	end
end

-- Tells all objects above, and whoever follows tags, that an object with all it holds came or goes.
local function tell(object, above, event, tagEvent)
	local inGame = isInside(above, Tree.game)
	while above do
		if look(above).signals[event] then
			each(object, function(descendant) fire(above, event, descendant) end)
		end
		above = look(above).parent
	end
	if inGame and next(look(Tree.game).signals) then
		each(object, function(descendant)
			for tag in look(descendant).tags do
				fire(Tree.game, `{tagEvent} {tag}`, descendant)
			end
		end)
	end
end

local function indexOf(object, siblings)
	return if siblings[#siblings] == object then #siblings else table.find(siblings, object)
end

-- `place` is { parent, index among its children }.
local function hang(object, place)
	local record = look(object)
	local old = record.parent
	if old then
		tell(object, old, "DescendantRemoving", "removed")
		local siblings = look(old).children
		table.remove(siblings, indexOf(object, siblings))
		record.parent = nil
		fire(old, "ChildRemoved", object)
	end
	local parent = place[1]
	if parent then
		local siblings = look(parent).children
		table.insert(siblings, math.min(place[2] or #siblings + 1, #siblings + 1), object)
		record.parent = parent
		fire(parent, "ChildAdded", object)
		tell(object, parent, "DescendantAdded", "added")
	end
	each(object, function(descendant) fire(descendant, "AncestryChanged", object, parent) end)
	tellChanged(object, "Parent")
end

local function lock(object, locked) look(object).locked = locked end

function Tree.move(object, parent)
	local record = look(object)
	if record.parent == parent then
		return
	end
	if record.locked then
		local places = `current parent: {record.parent or "NULL"}, new parent {parent or "NULL"}`
		error(`The Parent property of {object.Name} is locked, {places}`, 3)
	elseif parent and isInside(parent, object) then
		local names = `{fullName(object)} to {fullName(parent)}`
		error(`Attempt to set parent of {names} would result in circular reference`, 3)
	end
	if Tree.failAfter then
		Tree.failAfter -= 1
		if Tree.failAfter == 0 then
			Tree.failAfter = nil
			error("Something went wrong in Studio", 3)
		end
	end
	local siblings = record.parent and look(record.parent).children
	local old = { record.parent, siblings and indexOf(object, siblings) }
	History.note(hang, object, old, { parent })
	hang(object, { parent })
end

-- ---- Making and copying ----

function new(className, parent)
	local class = classes[className]
	local object = Objects.new({
		kind = "Instance", class = class, parent = nil, children = {}, properties = {}, attributes = {},
		tags = {}, signals = {},
	}, events)
	if parent then
		Tree.move(object, parent)
	end
	return object
end
-- Makes an object of any class, also of those that a script cannot make.
Tree.new = new

local function clone(object)
	local copies = {}
	local function copyOf(from)
		local record = look(from)
		if not from.Archivable then
			return nil
		elseif not record.class.creatable then
			error(`{from.ClassName} cannot be cloned`, 3)
		end
		local copy = new(record.class.name)
		copies[from] = copy
		look(copy).properties = table.clone(record.properties)
		look(copy).attributes = table.clone(record.attributes)
		look(copy).tags = table.clone(record.tags)
		for _, child in record.children do
			local part = copyOf(child)
			if part then
				look(part).parent = copy
				table.insert(look(copy).children, part)
			end
		end
		return copy
	end
	local copy = copyOf(object)
	-- What points at an object inside the original points at its copy.
	for _, made in copies do
		local properties = look(made).properties
		for name, value in properties do
			if Objects.typeof(value) == "Instance" and copies[value] then
				properties[name] = copies[value]
			end
		end
	end
	return copy
end

-- ---- What every object can do ----

local ATTRIBUTES = {
	string = true, boolean = true, number = true, UDim = true, UDim2 = true, BrickColor = true,
	Color3 = true, Vector2 = true, Vector3 = true, CFrame = true, NumberSequence = true,
	ColorSequence = true, NumberRange = true, Rect = true, Font = true, EnumItem = true,
}

local function putAttribute(object, value, name)
	look(object).attributes[name] = value
	fire(object, "AttributeChanged", name)
	fire(object, `Attribute {name}`)
end
local function putTag(object, value, tag)
	look(object).tags[tag] = value
	if isInside(object, Tree.game) then
		fire(Tree.game, `{if value then "added" else "removed"} {tag}`, object)
	end
end

local function firstChild(object, matches, deep)
	for _, child in look(object).children do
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
	local class = look(object).class
	while class and class.name ~= className do
		class = class.base
	end
	return class ~= nil
end

local methods
methods = {
	IsA = isA,
	GetFullName = fullName,
	GetChildren = function(object) return table.clone(look(object).children) end,
	GetDescendants = function(object)
		local all = {}
		each(object, function(descendant) table.insert(all, descendant) end)
		table.remove(all, 1)
		return all
	end,
	FindFirstChild = function(object, name, deep)
		return firstChild(object, function(child) return child.Name == name end, deep)
	end,
	FindFirstChildOfClass = function(object, class)
		return firstChild(object, function(child) return child.ClassName == class end)
	end,
	FindFirstChildWhichIsA = function(object, class, deep)
		return firstChild(object, function(child) return isA(child, class) end, deep)
	end,
	FindFirstAncestor = function(object, name)
		return firstAncestor(object, function(above) return above.Name == name end)
	end,
	FindFirstAncestorOfClass = function(object, class)
		return firstAncestor(object, function(above) return above.ClassName == class end)
	end,
	FindFirstAncestorWhichIsA = function(object, class)
		return firstAncestor(object, function(above) return isA(above, class) end)
	end,
	IsDescendantOf = function(object, ancestor)
		if ancestor == nil then
			return look(object).parent == nil
		end
		return object ~= ancestor and isInside(object, ancestor)
	end,
	IsAncestorOf = function(object, descendant) return object ~= descendant and isInside(descendant, object) end,
	WaitForChild = function(object, name, seconds)
		local from, warned = Scheduler.now, seconds ~= nil
		local child = methods.FindFirstChild(object, name)
		while not child and Scheduler.now - from < (seconds or math.huge) do
			Scheduler.wait()
			child = methods.FindFirstChild(object, name)
			if not child and not warned and Scheduler.now - from > 5 then
				warned = true
				Tree.warn(`Infinite yield possible on '{fullName(object)}:WaitForChild("{name}")'`)
			end
		end
		return child
	end,
	Clone = clone,
	Destroy = function(object)
		fire(object, "Destroying")
		Tree.move(object, nil)
		History.note(lock, object, false, true)
		lock(object, true)
		local children = look(object).children
		while #children > 0 do
			methods.Destroy(children[#children])
		end
		for _, signal in look(object).signals do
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
		return signalOf(object, `Changed {name}`)
	end,
	GetAttributeChangedSignal = function(object, name) return signalOf(object, `Attribute {name}`) end,
	GetAttribute = function(object, name) return look(object).attributes[name] end,
	GetAttributes = function(object) return table.clone(look(object).attributes) end,
	SetAttribute = function(object, name, value)
		if type(name) ~= "string" or not string.match(name, "^[%w_%-%./]+$") or #name > 100 then
			error(`Attribute name {name} is not valid`, 2)
		elseif value ~= nil and not ATTRIBUTES[Objects.typeof(value)] then
			error(`{Objects.typeof(value)} is not a supported attribute type`, 2)
		end
		local old = look(object).attributes[name]
		if old ~= value then
			History.note(putAttribute, object, old, value, name)
			putAttribute(object, value, name)
		end
	end,
	HasTag = function(object, tag) return look(object).tags[tag] == true end,
	GetTags = function(object)
		local tags = {}
		for tag in look(object).tags do
			table.insert(tags, tag)
		end
		table.sort(tags)
		return tags
	end,
	AddTag = function(object, tag)
		if not look(object).tags[tag] then
			History.note(putTag, object, nil, true, tag)
			putTag(object, true, tag)
		end
	end,
	RemoveTag = function(object, tag)
		if look(object).tags[tag] then
			History.note(putTag, object, true, nil, tag)
			putTag(object, nil, tag)
		end
	end,
}
Tree.methods.Instance = methods
Tree.computed.Instance = {
	ClassName = { function(object) return look(object).class.name end },
	Name = {
		function(object) return look(object).properties.Name or look(object).class.name end,
		function(object, name) Tree.set(object, "Name", name) end,
	},
	Parent = { function(object) return look(object).parent end, Tree.move },
}

-- ---- How scripts reach all of it ----

events = {
	__index = function(object, name)
		local record = look(object)
		local computed = inherited(Tree.computed, record.class, name)
		if computed then
			return computed[1](object)
		elseif record.class.properties[name] ~= nil then
			return Tree.get(object, name)
		elseif record.class.events[name] then
			return signalOf(object, name)
		end
		local found = inherited(Tree.methods, record.class, name) or methods.FindFirstChild(object, name)
		return found or error(`{name} is not a valid member of {record.class.name} "{fullName(object)}"`, 2)
	end,
	__newindex = function(object, name, value)
		local record = look(object)
		if record.class.properties[name] == nil then
			error(`{name} is not a valid member of {record.class.name} "{fullName(object)}"`, 2)
		end
		local computed = inherited(Tree.computed, record.class, name)
		if READ_ONLY[name] or (computed and not computed[2]) then
			error(`Unable to assign property {name}. Property is read only`, 2)
		end
		value = fitting(object, name, value)
		if computed then
			computed[2](object, value)
		else
			Tree.set(object, name, value)
		end
	end,
	__tostring = function(object) return object.Name end,
}

Tree.Instance = {
	new = function(className, parent)
		local class = classes[className]
		if not class or not class.creatable then
			error(`Unable to create an Instance of type "{className}"`, 2)
		end
		return new(className, parent)
	end,
	fromExisting = function(object)
		local copy = new(object.ClassName)
		look(copy).properties = table.clone(look(object).properties)
		return copy
	end,
}
Tree.signal, Tree.fire, Tree.isInside = signalOf, fire, isInside

return Tree
