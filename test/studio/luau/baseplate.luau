-- The place that Studio opens for File > New > Baseplate: unsaved and never published.
local CFrame = require("types/cframe")
local Colors = require("types/colors")
local History = require("history")
local Tree = require("tree")

local SERVICES = {
	"Workspace", "Players", "Lighting", "ReplicatedFirst", "ReplicatedStorage", "ServerScriptService",
	"ServerStorage", "StarterGui", "StarterPack", "StarterPlayer", "Teams", "SoundService",
	"ChangeHistoryService", "CollectionService", "RunService", "Selection",
}

local game = Tree.new("DataModel")
Tree.set(game, "Name", "Place1")
for _, name in SERVICES do
	Tree.new(name, game)
end

Tree.use(game)

local function put(className, parent, properties)
	local object = Tree.new(className)
	for name, value in properties do
		object[name] = value
	end
	object.Parent = parent
	return object
end

local workspace = game:GetService("Workspace")
workspace.CurrentCamera = put("Camera", workspace, {
	CFrame = CFrame.lookAt(vector.create(0, 20, 30), vector.create(0, 5, 0)),
})
put("Terrain", workspace, {})
put("SpawnLocation", workspace, {
	Anchored = true, Size = vector.create(12, 1, 12), Position = vector.create(0, 0.5, 0),
	Color = Colors.Color3.fromRGB(255, 255, 255), Duration = 0,
})
put("Part", workspace, {
	Name = "Baseplate", Anchored = true, Locked = true, Size = vector.create(2048, 16, 2048),
	Position = vector.create(0, -8, 0), Color = Colors.Color3.fromRGB(91, 91, 91),
})
put("StarterPlayerScripts", game:GetService("StarterPlayer"), {})
put("StarterCharacterScripts", game:GetService("StarterPlayer"), {})
for _, name in { "Sky", "Atmosphere", "BloomEffect", "DepthOfFieldEffect", "SunRaysEffect" } do
	put(name, game:GetService("Lighting"), {})
end
History.reset()
return game
