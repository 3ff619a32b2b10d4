-- Runs in front of each undo script. ID, and for the snapshot LABEL, MAX and LIMIT, are set before it.
-- Only what Lua 5.1 and Luau share.
local CONTAINERS = {
	"Workspace", "Lighting", "ReplicatedStorage", "ReplicatedFirst", "ServerScriptService",
	"ServerStorage", "StarterGui", "StarterPack", "StarterPlayerScripts", "StarterCharacterScripts",
	"SoundService", "Teams",
}
local LIGHTING = {
	"ClockTime", "Brightness", "Ambient", "OutdoorAmbient", "FogStart", "FogEnd", "FogColor",
	"GlobalShadows", "ExposureCompensation",
}
local NEVER = {
	Camera = true, Terrain = true, Player = true,
	StarterPlayerScripts = true, StarterCharacterScripts = true,
}

-- Holds the text of a copied script, inside the copy.
local SOURCE = "BVL_Source"

local storage = game:GetService("ServerStorage")
local lighting = game:GetService("Lighting")
local undo
for _, child in ipairs(storage:GetChildren()) do
	if child.Name == "BVL_Undo" and child.ClassName == "Folder" then
		undo = child
		break
	end
end

local function container(name)
	return game:FindFirstChildOfClass(name)
		or game:GetService("StarterPlayer"):FindFirstChildOfClass(name)
end

-- The children that belong to a step, in the order in which they stand.
local function contents(from)
	local found = {}
	for _, child in ipairs(from:GetChildren()) do
		if child ~= undo and not NEVER[child.ClassName] and child.Archivable then
			found[#found + 1] = child
		end
	end
	return found
end
