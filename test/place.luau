-- A Roblox place, as far as our own scripts use one. It fails on every member that it does not know.
local BASE = {
	Part = "BasePart", SpawnLocation = "Part", Terrain = "BasePart", MeshPart = "BasePart",
	Script = "LuaSourceContainer", LocalScript = "LuaSourceContainer",
}
local DEFAULTS = {
	Weld = { Part0 = false, Part1 = false },
	ObjectValue = { Value = false },
	Highlight = { Adornee = false },
	Workspace = { Gravity = 196.2 },
	Lighting = { ClockTime = 14, Brightness = 3, GlobalShadows = true, FogEnd = 1000 },
	DataModel = { PlaceId = 0, GameId = 0 },
}
local METHODS = {}
local hidden = setmetatable({}, { __mode = "k" })
-- Counts down at each change of a parent; at 0 that change fails.
local failIn = nil

local META = { __metatable = "locked" }
local function new(class)
	local object = setmetatable({}, META)
	hidden[object] = {
		children = {}, attributes = {}, locked = false,
		props = { ClassName = class, Name = class, Archivable = true },
	}
	for name, value in pairs(DEFAULTS[class] or {}) do
		hidden[object].props[name] = value
	end
	return object
end

local function move(object, parent)
	local self = hidden[object]
	if self.locked then
		error("The Parent property of " .. self.props.Name .. " is locked")
	end
	if failIn then
		failIn = failIn - 1
		if failIn == 0 then
			error("Something went wrong in Studio")
		end
	end
	if self.parent then
		local siblings = hidden[self.parent].children
		table.remove(siblings, table.find(siblings, object))
	end
	self.parent = parent
	if parent then
		table.insert(hidden[parent].children, object)
	end
end

META.__index = function(object, name)
	local self = hidden[object]
	if METHODS[name] then return METHODS[name] end
	if name == "Parent" then return self.parent end
	if self.props[name] ~= nil then return self.props[name] or nil end
	local child = METHODS.FindFirstChild(object, name)
	if child then return child end
	error(name .. " is not a valid member of " .. self.props.ClassName)
end
META.__newindex = function(object, name, value)
	local props = hidden[object].props
	if name == "Parent" then
		move(object, value)
	elseif props[name] == nil then
		error(name .. " is not a valid member of " .. props.ClassName)
	else
		props[name] = value or false
	end
end

function METHODS.GetChildren(object) return table.clone(hidden[object].children) end
function METHODS.GetDescendants(object)
	local all = {}
	for _, child in hidden[object].children do
		table.insert(all, child)
		for _, deeper in child:GetDescendants() do table.insert(all, deeper) end
	end
	return all
end
function METHODS.FindFirstChild(object, name)
	for _, child in hidden[object].children do
		if child.Name == name then return child end
	end
	return nil
end
function METHODS.FindFirstChildOfClass(object, class)
	for _, child in hidden[object].children do
		if child.ClassName == class then return child end
	end
	return nil
end
function METHODS.IsA(object, class)
	local at = object.ClassName
	while at and at ~= class do at = BASE[at] end
	return at == class
end
function METHODS.SetAttribute(object, name, value) hidden[object].attributes[name] = value end
function METHODS.GetAttribute(object, name) return hidden[object].attributes[name] end
function METHODS.Destroy(object)
	move(object, nil)
	hidden[object].locked = true
	for _, child in object:GetChildren() do child:Destroy() end
end
function METHODS.Clone(object)
	if object.ClassName == "Stubborn" then error("Stubborn cannot be cloned") end
	local copies = {}
	local function copyOf(from)
		if not from.Archivable then return nil end
		local copy = new(from.ClassName)
		copies[from] = copy
		hidden[copy].props = table.clone(hidden[from].props)
		hidden[copy].attributes = table.clone(hidden[from].attributes)
		for _, child in hidden[from].children do
			local part = copyOf(child)
			if part then
				hidden[part].parent = copy
				table.insert(hidden[copy].children, part)
			end
		end
		return copy
	end
	local copy = copyOf(object)
	for _, made in copies do
		for name, value in hidden[made].props do hidden[made].props[name] = copies[value] or value end
	end
	return copy
end

Instance = { new = new }
game = new("DataModel")
for _, name in {
	"Workspace", "Lighting", "ReplicatedStorage", "ReplicatedFirst", "ServerScriptService",
	"ServerStorage", "StarterGui", "StarterPack", "StarterPlayer", "SoundService", "Teams",
} do
	new(name).Parent = game
end
function METHODS.GetService(_, name)
	return game:FindFirstChildOfClass(name) or error(name .. " is not a service")
end
workspace = game:GetService("Workspace")

-- Builds a tree: put(parent, class, name, properties).
function put(parent, class, name, properties)
	local object = new(class)
	object.Name = name or class
	for key, value in properties or {} do object[key] = value end
	object.Parent = parent
	return object
end
put(game:GetService("StarterPlayer"), "StarterPlayerScripts")
put(game:GetService("StarterPlayer"), "StarterCharacterScripts")
put(workspace, "Camera")
put(workspace, "Terrain")
put(workspace, "Part", "Baseplate")
put(workspace, "SpawnLocation")

cells = 0
playing = false
recordings = {}
function METHODS.CountCells() return cells end
local run = put(game, "RunService")
hidden[run].props.IsRunning = function() return playing end
local history = put(game, "ChangeHistoryService")
hidden[history].props.TryBeginRecording = function(_, name)
	table.insert(recordings, name)
	return "recording " .. #recordings
end
hidden[history].props.FinishRecording = function(_, _, operation)
	table.insert(recordings, operation)
end
Enum = { FinishRecordingOperation = { Commit = "Commit", Cancel = "Cancel", Append = "Append" } }
function failAfter(changes) failIn = changes end

-- The whole place as one text, the undo steps left out.
function show(object)
	local parts = {}
	for _, child in hidden[object or game].children do
		if child.Name ~= "BVL_Undo" then
			table.insert(parts, child.Name .. show(child))
		end
	end
	table.sort(parts)
	return #parts > 0 and "(" .. table.concat(parts, " ") .. ")" or ""
end
