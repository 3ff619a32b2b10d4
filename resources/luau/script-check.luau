-- Compiles the scripts of the open place whose text is new, and runs none of them. OLD is set before
-- it: the texts that were there earlier, each as a number; or nil to be told only these.
-- Only what Lua 5.1 and Luau share.
local SERVICES = {
	"Workspace", "Lighting", "ReplicatedStorage", "ReplicatedFirst", "ServerScriptService",
	"ServerStorage", "StarterGui", "StarterPack", "StarterPlayer", "SoundService", "Teams",
}

local old = {}
for number in string.gmatch(OLD or "", "%d+") do
	old[number] = true
end

local function numberOf(text)
	local sum = #text
	for i = 1, #text, 4 do
		local a, b, c, d = string.byte(text, i, i + 3)
		local word = a + (b or 0) * 256 + (c or 0) * 65536 + (d or 0) * 16777216
		sum = (sum * 65599 + word) % 4294967296
	end
	return string.format("%.0f", sum)
end

-- A module is compiled when it is required; this one returns before the script's first line.
local function problemOf(name, text)
	local module = Instance.new("ModuleScript")
	module.Name = name
	module.Source = "do return true end " .. text
	local compiled, problem = pcall(require, module)
	module:Destroy()
	return not compiled and tostring(problem) or nil
end

-- Where even an empty script fails, nothing can be said about the others.
local refusal = OLD and problemOf("BVL_Empty", "")
if refusal then
	error(refusal, 0)
end

local texts, broken = {}, {}
local function look(object)
	if not object:IsA("LuaSourceContainer") then
		return
	end
	local text = object.Source
	local number = numberOf(text)
	table.insert(texts, number)
	if OLD and not old[number] then
		local name = string.sub(object:GetFullName(), -100)
		local problem = problemOf(name, text)
		if problem then
			table.insert(broken, { name = name, problem = problem })
		end
	end
end

for _, name in ipairs(SERVICES) do
	local service = game:FindFirstChildOfClass(name)
	for _, child in ipairs(service and service:GetChildren() or {}) do
		-- The copies for Undo are no scripts of the game.
		if not (name == "ServerStorage" and child.Name == "BVL_Undo") then
			pcall(look, child)
			for _, object in ipairs(child:GetDescendants()) do
				pcall(look, object)
			end
		end
	end
end

return "BVL_SCRIPTS " .. game:GetService("HttpService"):JSONEncode({
	texts = table.concat(texts, " "), broken = broken,
})
