-- The objects of a place: their properties, where they hang, and who sees what. The server and each
-- player's computer share one tree: what a player's own scripts make or change is theirs alone.
local Classes = require("classes/define")
local Enum = require("types/enums")
local History = require("history")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")

for _, group in { "world", "effects", "play", "screens", "services" } do
	require(`classes/{group}`)
end
local classes, KEY = Classes.all, Objects.KEY
local OBJECT, CALLBACK, ANYTHING = Classes.OBJECT, Classes.CALLBACK, Classes.ANYTHING

-- `methods` and `computed` are by class, and filled by the modules that know the class. A computed
-- property is a pair: how it is read, and how it is written.
-- `onSet` has functions by property (add with `watch`), `onMove` and `onDestroy` are lists of them, for who
-- keeps an account of the place.
-- `failAfter` counts down at each move of an object; at 0 that move fails. `warn` writes to the Output.
-- `plays` says that the tree is that of a playtest. `simulates` answers whether a player's computer
-- moves an object, so that its changes are everybody's.
local Tree = {
	methods = {}, computed = {}, classes = classes, game = nil, workspace = nil,
	onSet = {}, onMove = {}, onDestroy = {}, failAfter = nil, warn = nil, plays = false, simulates = nil,
}

function Tree.watch(name, run)
	local before = Tree.onSet[name]
	Tree.onSet[name] = if before then function(...)
		before(...)
		run(...)
	end else run
end
Tree.simulates = function() return false end

-- Set by a player's own script, where nothing means what the server says.
local NOTHING = {}

local events, new
local function look(object) return object[KEY] end

-- ---- What a class has under a name ----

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

local UNKNOWN = {}
local function find(class, name)
	local computed = inherited(Tree.computed, class, name)
	local start, member = class.properties[name], nil
	if start ~= nil or computed then
		member = {
			property = true, get = computed and computed[1], set = computed and computed[2],
			fixed = Classes.READ_ONLY[name] or Classes.READ_ONLY[`{class.name}.{name}`]
				or (computed ~= nil and computed[2] == nil),
			start = start, kind = if start == OBJECT or start == CALLBACK then start.type else Objects.typeof(start),
		}
	elseif class.events[name] then
		member = { event = true }
	else
		local method = inherited(Tree.methods, class, name)
		member = if method then { method = method } else UNKNOWN
	end
	class.found[name] = member
	return member
end

-- ---- Who sees what ----

-- The children that the running script sees: to read, never to change.
local function childrenOf(record)
	local side = Scheduler.context.side
	if side and record.class.serverOnly then
		return {}
	elseif not record.mixed then
		return record.children
	end
	local seen = {}
	for _, child in record.children do
		local own = look(child)
		if (own.owner == nil or own.owner == side) and not (side and own.gone and own.gone[side]) then
			table.insert(seen, child)
		end
	end
	return seen
end
Tree.childrenOf = childrenOf

local function isInside(object, ancestor)
	while object do
		if object == ancestor then
			return true
		end
		object = look(object).parent
	end
	return false
end

local function fullName(object)
	local parent = look(object).parent
	return if parent and look(parent).parent then `{fullName(parent)}.{object.Name}` else object.Name
end
Tree.fullName = fullName

-- ---- Events ----

local function fireTo(audience, object, event, ...)
	local signals = look(object).signals
	if signals and signals[event] then
		return Signals.fire(signals[event], look(object).owner or audience, ...)
	end
	return false
end
local function fire(object, event, ...) return fireTo(nil, object, event, ...) end

local function signalOf(object, event)
	local record = look(object)
	record.signals = record.signals or {}
	if not record.signals[event] then
		record.signals[event] = Signals.new(event)
		local rule = Tree.signalRules[event]
		if rule then
			rule(object, look(record.signals[event]))
		end
	end
	return record.signals[event]
end
-- By event, what is special about its signal.
Tree.signalRules = {}

-- ---- Properties ----

function Tree.get(object, name)
	local record = look(object)
	local side = Scheduler.context.side
	local own = side and record.own and record.own[side]
	local value
	if own and own[name] ~= nil then
		value = own[name]
		return if value == NOTHING then nil else value
	end
	value = record.properties[name]
	if value == nil then
		value = record.class.defaults[name]
	end
	return value
end

local function tellChanged(object, record, name, value, audience)
	if record.class.valued then
		if name == "Value" then
			fireTo(audience, object, "Changed", value)
		end
	else
		fireTo(audience, object, "Changed", name)
	end
	fireTo(audience, object, `Changed {name}`)
end

local function putProperty(object, value, name)
	local record = look(object)
	record.properties[name] = value
	if record.own then
		for _, own in record.own do
			own[name] = nil
		end
	end
	local told = Tree.onSet[name]
	if told then
		told(object, record, value)
	end
	if record.signals then
		tellChanged(object, record, name, value)
	end
end

function Tree.set(object, name, value)
	local record = look(object)
	local side = Scheduler.context.side
	if side and record.owner ~= side and not Tree.simulates(object, record, side, name) then
		if Tree.get(object, name) ~= value then
			record.own = record.own or {}
			record.own[side] = record.own[side] or {}
			record.own[side][name] = if value == nil then NOTHING else value
			tellChanged(object, record, name, value, side)
		end
		return
	end
	local old = record.properties[name]
	local effective = if old == nil then record.class.defaults[name] else old
	if value ~= effective then
		if not Tree.plays then
			History.note(putProperty, object, old, value, name)
		end
		putProperty(object, value, name)
	end
end

-- What a script assigned, as the property keeps it.
local function fitting(member, name, value)
	local start, wanted = member.start, member.kind
	local kind = Objects.typeof(value)
	if start == ANYTHING then
		return value
	elseif start == OBJECT or start == CALLBACK then
		if value == nil or kind == wanted then
			return value
		end
	elseif wanted == "EnumItem" then
		local enum = look(start).enum
		if kind == "string" then
			return Enum[enum][value]
		elseif kind == "EnumItem" and look(value).enum == enum then
			return value
		end
		wanted = `Enum.{enum}`
	elseif kind == wanted then
		return value
	elseif wanted == "string" and kind == "number" then
		return tostring(value)
	end
	error(`Unable to assign property {name}. {wanted} expected, got {kind}`, 3)
end

-- ---- Where an object hangs ----

local function each(object, run)
	run(object)
	for _, child in look(object).children do
		each(child, run)
	end
end
Tree.each = each

-- Tells all objects above that an object with all it holds came or goes.
local function tell(object, above, event)
	while above do
		local signals = look(above).signals
		if signals and signals[event] then
			each(object, function(descendant)
				fireTo(look(descendant).owner, above, event, descendant)
			end)
		end
		above = look(above).parent
	end
end

local function indexOf(object, siblings)
	return if siblings[#siblings] == object then #siblings else table.find(siblings, object)
end

-- `place` is { parent, index among its children }.
local function hang(object, place)
	local record = look(object)
	local old, parent = record.parent, place[1]
	if old then
		tell(object, old, "DescendantRemoving")
		local siblings = look(old).children
		table.remove(siblings, indexOf(object, siblings))
		record.parent = nil
		fireTo(record.owner, old, "ChildRemoved", object)
	end
	if parent then
		local siblings = look(parent).children
		table.insert(siblings, math.min(place[2] or #siblings + 1, #siblings + 1), object)
		record.parent = parent
		if record.owner or record.gone then
			look(parent).mixed = true
		end
		fireTo(record.owner, parent, "ChildAdded", object)
		tell(object, parent, "DescendantAdded")
	end
	for _, told in Tree.onMove do
		told(object, old, parent)
	end
	each(object, function(descendant)
		if look(descendant).signals then
			fire(descendant, "AncestryChanged", object, parent)
		end
	end)
	if record.signals then
		tellChanged(object, record, "Parent", parent)
	end
end

-- A destroyed object stays where it is: nowhere.
local function lock(object, locked) look(object).locked = locked end
function Tree.lock(object)
	if not Tree.plays then
		History.note(lock, object, false, true)
	end
	lock(object, true)
	for _, told in Tree.onDestroy do
		told(object)
	end
end

-- A player's script takes away for itself alone what the server made.
local function hide(object, record, side, parent)
	if parent ~= nil then
		local who = `{fullName(object)} was made by the server`
		error(`{who}, and this Studio cannot move it elsewhere on one player's computer only: clone it`, 3)
	end
	record.gone = record.gone or {}
	record.gone[side] = true
	if record.parent then
		look(record.parent).mixed = true
		fireTo(side, record.parent, "ChildRemoved", object)
	end
end

function Tree.move(object, parent)
	local record = look(object)
	if record.parent == parent then
		return
	end
	local side = Scheduler.context.side
	if side and record.owner ~= side and record.parent and not Tree.simulates(object, record, side, "Parent") then
		hide(object, record, side, parent)
		return
	elseif record.locked then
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
	if not Tree.plays then
		local siblings = record.parent and look(record.parent).children
		History.note(hang, object, { record.parent, siblings and indexOf(object, siblings) }, { parent })
	end
	hang(object, { parent })
end

-- ---- Making and copying ----

function new(className, parent)
	local class = classes[className] or error(`This Studio does not know the class {className}`, 2)
	local object = setmetatable({
		[KEY] = {
			kind = "Instance", class = class, parent = nil, children = {}, properties = {},
			attributes = {}, tags = {}, owner = Scheduler.context.side,
		},
	}, events)
	if parent then
		Tree.move(object, parent)
	end
	return object
end
-- Makes an object of any class, also of those that a script cannot make.
Tree.new = new

-- Copies an object with all it holds that is archivable; of a whole place also what no script can copy.
function Tree.copy(object, whole)
	local copies, pointers = {}, {}
	local function copyOf(from)
		local record = look(from)
		if record.properties.Archivable == false then
			return nil
		elseif not record.class.creatable and not whole then
			error(`{from.ClassName} cannot be cloned`, 3)
		end
		local copy = new(record.class.name)
		local own = look(copy)
		copies[from] = copy
		own.properties = table.clone(record.properties)
		own.attributes = table.clone(record.attributes)
		own.tags = table.clone(record.tags)
		for name, value in record.properties do
			if type(value) == "table" and value[KEY].kind == "Instance" then
				table.insert(pointers, { copy, name, value })
			end
		end
		for _, child in childrenOf(record) do
			local part = copyOf(child)
			if part then
				look(part).parent = copy
				table.insert(own.children, part)
			end
		end
		return copy
	end
	local copy = copyOf(object)
	-- What points at an object inside the original points at its copy.
	for _, pointer in pointers do
		local holder, name, value = table.unpack(pointer)
		look(holder).properties[name] = copies[value] or (if whole then nil else value)
		local told = Tree.onSet[name]
		if told then
			told(holder, look(holder), look(holder).properties[name])
		end
	end
	return copy
end

-- ---- How scripts reach all of it ----

local function unknown(object, name)
	error(`{name} is not a valid member of {look(object).class.name} "{fullName(object)}"`, 3)
end

events = {
	__index = function(object, name)
		local record = object[KEY]
		local member = record.class.found[name] or find(record.class, name)
		if member.get then
			return member.get(object)
		elseif member.property then
			return Tree.get(object, name)
		elseif member.method then
			return member.method
		elseif member.event then
			return signalOf(object, name)
		end
		for _, child in childrenOf(record) do
			if (look(child).properties.Name or look(child).class.name) == name then
				return child
			end
		end
		return unknown(object, name)
	end,
	__newindex = function(object, name, value)
		local class = object[KEY].class
		local member = class.found[name] or find(class, name)
		if not member.property or member.start == nil then
			unknown(object, name)
		elseif Classes.OUT_OF_REACH[name] then
			error(`The current thread cannot write '{name}' (lacking capability RobloxScript)`, 2)
		elseif member.fixed then
			error(`Unable to assign property {name}. Property is read only`, 2)
		elseif Tree.plays and Classes.ONLY_IN_STUDIO[name] then
			error(`The current thread cannot write '{name}' (lacking capability Plugin)`, 2)
		end
		value = fitting(member, name, value)
		if member.set then
			member.set(object, value)
		else
			Tree.set(object, name, value)
		end
	end,
	__tostring = function(object) return object.Name end,
}
-- The first one also locks what all of them share.
Objects.new({ kind = "Instance", class = classes.Instance }, events)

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
Tree.signal, Tree.fire, Tree.fireTo, Tree.isInside = signalOf, fire, fireTo, isInside

-- Makes this place the one that `game` means.
function Tree.use(game)
	Tree.game = game
	Tree.workspace = nil
	for _, child in look(game).children do
		if look(child).class.name == "Workspace" then
			Tree.workspace = child
		end
	end
end

return Tree
