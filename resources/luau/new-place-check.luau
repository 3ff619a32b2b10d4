-- Reads the connected place and changes nothing. Only what Lua 5.1 and Luau share.
local STANDARD = { Camera = true, Terrain = true }
local NAMED = { Part = "Baseplate", SpawnLocation = "SpawnLocation" }

local function isWork(object)
	return object:IsA("LuaSourceContainer") or object:IsA("Model") or object:IsA("BasePart")
end

local function firstProblem()
	if game:GetService("RunService"):IsRunning() then
		return "Stop playtesting first."
	end
	if game.PlaceId ~= 0 or game.GameId ~= 0 then
		return "Open a new unpublished Baseplate, not the existing published game."
	end
	for _, child in ipairs(workspace:GetChildren()) do
		if not STANDARD[child.ClassName] and NAMED[child.ClassName] ~= child.Name then
			return "The connected place already contains your work."
		end
		for _, object in ipairs(child:GetDescendants()) do
			if isWork(object) then
				return "The connected place contains custom content."
			end
		end
	end
	local counted, cells = pcall(function()
		return workspace:FindFirstChildOfClass("Terrain"):CountCells()
	end)
	if not counted or cells ~= 0 then
		return "Use a new Baseplate with empty terrain."
	end
	for _, name in ipairs({
		"ReplicatedStorage", "ServerScriptService", "ServerStorage", "StarterGui", "StarterPack",
		"Teams", "ReplicatedFirst",
	}) do
		local service = game:FindFirstChildOfClass(name)
		for _, child in ipairs(service and service:GetChildren() or {}) do
			-- Our own undo steps are no work of the player's.
			if not (name == "ServerStorage" and child.Name == "BVL_Undo" and child.ClassName == "Folder") then
				return "The connected place has existing scripts or assets."
			end
		end
	end
	for _, child in ipairs(game:GetService("StarterPlayer"):GetChildren()) do
		local isStandard = child.ClassName == "StarterPlayerScripts" or child.ClassName == "StarterCharacterScripts"
		if not isStandard or #child:GetChildren() > 0 then
			return "The connected place has existing player content."
		end
	end
	return nil
end

local problem = firstProblem()
return problem and "BVL_NEW_PLACE_REQUIRED " .. problem or "BVL_NEW_PLACE_READY"
