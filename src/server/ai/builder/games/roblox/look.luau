-- Tells what the place holds: the settings of our own game, somebody else's game, things without one, or nothing.
local made = workspace:FindFirstChild("VellumoGame")
local settings = made and made:GetAttribute("Settings")
if settings then
	return settings
end
-- These are left from a game of ours, or came with a prop: alone they are no game.
local NO_GAME = { VellumoRules = true, VellumoView = true, JumpPad = true, Coin = true, Checkpoint = true }
for _, service in { "Workspace", "ServerScriptService", "StarterPlayer", "StarterGui", "StarterPack", "ReplicatedFirst" } do
	for _, object in game:GetService(service):GetDescendants() do
		if object:IsA("LuaSourceContainer") and not NO_GAME[object.Name] then
			return "Another game"
		end
	end
end
-- What Studio puts into a new place.
local NEW = { Camera = true, Terrain = true, Baseplate = true, SpawnLocation = true }
for _, object in workspace:GetChildren() do
	if not NEW[object.Name] then
		return "Only things"
	end
end
return "Nothing"
