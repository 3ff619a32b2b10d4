local made = {}
local function new(class, name)
	local object = Instance.new(class)
	object.Name = name
	table.insert(made, object)
	return object
end

local function spawnFolder()
	local folder = new("Folder", "BVL_BotSpawns")
	for i, point in SPAWNS do
		local part = new("Part", `BotSpawn{i}`)
		part.Size, part.Position = Vector3.new(4, 1, 4), Vector3.new(point[1], point[2], point[3])
		part.Transparency, part.Anchored = 1, true
		part.CanCollide, part.CanQuery, part.CanTouch = false, false, false
		part:SetAttribute("Team", point[4])
		part.Parent = folder
	end
	return folder
end

local function build()
	local folder = if #SPAWNS > 0 then spawnFolder() else nil
	local server = game:GetService("ServerScriptService")
	local brain = server:FindFirstChild("BVL_ShooterBots")
	if not brain or brain.ClassName ~= "Script" then
		brain = new("Script", "BVL_ShooterBots")
	end
	brain.Source = BRAIN
	for _, setting in SETTINGS do
		brain:SetAttribute(setting[1], setting[2])
	end
	brain.Parent = server
	if folder then
		for _, old in workspace:GetChildren() do
			if old.Name == folder.Name and old:IsA("Folder") then
				-- Undo brings back what was taken out, never what was destroyed.
				old.Parent = nil
			end
		end
		folder.Parent = workspace
	end
end

local finish = beginStep("Vellumo shooter bots")
local built, problem = pcall(build)
if not built then
	for _, object in made do
		pcall(object.Destroy, object)
	end
end
if finish then
	finish(built)
end
return if built then MARKER else error(problem, 0)
