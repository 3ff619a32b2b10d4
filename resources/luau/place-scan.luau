-- Tells what the open place holds and changes nothing. Only what Lua 5.1 and Luau share.
local MOST = 25

local objects = {}
for _, child in ipairs(workspace:GetChildren()) do
	if #objects < MOST and not child:IsA("Camera") and not child:IsA("Terrain") then
		table.insert(objects, child.Name .. " (" .. child.ClassName .. ")")
	end
end

local scripts = {}
for _, name in ipairs({
	"ServerScriptService", "StarterGui", "StarterPlayer", "ReplicatedStorage", "ReplicatedFirst",
}) do
	pcall(function()
		for _, object in ipairs(game:GetService(name):GetDescendants()) do
			if #scripts < MOST and object:IsA("LuaSourceContainer") then
				local parent = object.Parent and object.Parent.Name or "?"
				table.insert(scripts, object.Name .. " (" .. object.ClassName .. " in " .. parent .. ")")
			end
		end
	end)
end

local steps = {}
local undo = game:GetService("ServerStorage"):FindFirstChild("BVL_Undo")
for _, step in ipairs(undo and undo:GetChildren() or {}) do
	table.insert(steps, step.Name)
end

local made = workspace:FindFirstChild("VellumoGame")

return "BVL_SCAN " .. game:GetService("HttpService"):JSONEncode({
	placeId = game.PlaceId, name = game.Name, objects = objects, scripts = scripts, steps = steps,
	settings = made and made:GetAttribute("Settings"),
})
