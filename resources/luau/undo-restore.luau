local step = undo and undo:FindFirstChild(ID)
if not step then
	return "BVL_UNDO_MISSING"
end

local history = game:GetService("ChangeHistoryService")
local began, recording = pcall(function()
	return history:TryBeginRecording("Vellumo: Undo last Build")
end)

local changes = {}
local function set(object, name, value)
	changes[#changes + 1] = { object, name, object[name] }
	object[name] = value
end

local stays = {}
for _, note in ipairs(step:GetChildren()) do
	if note.ClassName == "ObjectValue" and note.Value then
		stays[note.Value] = true
	end
end

local restored, removed = 0, 0
local label = step:GetAttribute("Label") or "Build"
local ok, problem = pcall(function()
	for _, name in ipairs(CONTAINERS) do
		local into, saved = container(name), step:FindFirstChild(name)
		if into and saved then
			for _, child in ipairs(contents(into)) do
				if not stays[child] then
					set(child, "Parent", nil)
					removed = removed + 1
				end
			end
			for _, text in ipairs(saved:GetDescendants()) do
				if text.Name == SOURCE and text:IsA("StringValue") then
					set(text.Parent, "Source", text.Value)
					set(text, "Parent", nil)
				end
			end
			for _, copy in ipairs(saved:GetChildren()) do
				set(copy, "Parent", into)
				restored = restored + 1
			end
		end
	end
	for _, name in ipairs(LIGHTING) do
		local value = step:GetAttribute("L_" .. name)
		if value ~= nil then
			pcall(set, lighting, name, value)
		end
	end
	local gravity = step:GetAttribute("Gravity")
	if type(gravity) == "number" then
		set(workspace, "Gravity", gravity)
	end
	step:Destroy()
end)

if not ok then
	for i = #changes, 1, -1 do
		local change = changes[i]
		pcall(function()
			change[1][change[2]] = change[3]
		end)
	end
end
if began and recording then
	pcall(function()
		local finish = Enum.FinishRecordingOperation
		history:FinishRecording(recording, ok and finish.Commit or finish.Cancel)
	end)
end
if not ok then
	return tostring(problem)
end
return "BVL_UNDO_RESTORED " .. restored .. " " .. removed .. " " .. label
