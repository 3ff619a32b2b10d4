if not undo then
	undo = Instance.new("Folder")
	undo.Name = "BVL_Undo"
	undo.Parent = storage
end
-- So it is never saved with the place, published, or copied into a playtest.
undo.Archivable = false

local count = 0
for _, name in ipairs(CONTAINERS) do
	local from = container(name)
	for _, child in ipairs(from and contents(from) or {}) do
		count = count + 1 + #child:GetDescendants()
	end
end
if count > LIMIT then
	return "BVL_UNDO_SKIP too_big " .. count
end

local step = Instance.new("Folder")
step.Name = ID
step:SetAttribute("Label", LABEL)
step:SetAttribute("At", os.time())

-- A clone leaves out what is not archivable, so the two trees are walked side by side.
local copies = {}
local function pair(original, copy)
	copies[original] = copy
	local children, at = original:GetChildren(), 1
	for _, part in ipairs(copy:GetChildren()) do
		local from = children[at]
		while from and not (from.Archivable and from.ClassName == part.ClassName and from.Name == part.Name) do
			at = at + 1
			from = children[at]
		end
		if from then
			pair(from, part)
		end
		at = at + 1
	end
end

for _, name in ipairs(CONTAINERS) do
	local from = container(name)
	if from then
		local folder = Instance.new("Folder")
		folder.Name = name
		folder.Parent = step
		for _, child in ipairs(contents(from)) do
			local cloned, copy = pcall(function()
				return child:Clone()
			end)
			if cloned and copy then
				copy.Parent = folder
				pair(child, copy)
			else
				-- Undo leaves this one where it is: there is nothing to put in its place.
				local stays = Instance.new("ObjectValue")
				stays.Name = "Stays"
				stays.Value = child
				stays.Parent = step
			end
		end
	end
end

-- Each child was cloned alone: what joined two of them must join their copies.
local function relink(copy, link)
	local target = copies[copy[link]]
	if target then
		copy[link] = target
	end
end
for _, copy in pairs(copies) do
	if not copy:IsA("BasePart") then
		for _, link in ipairs({ "Part0", "Part1", "Attachment0", "Attachment1", "Value", "Adornee" }) do
			pcall(relink, copy, link)
		end
	end
end

-- No search through the scripts must find the copies, and no Build change them.
for _, copy in ipairs(step:GetDescendants()) do
	if copy:IsA("LuaSourceContainer") then
		-- A text that is too long for it stays where it is.
		pcall(function()
			local text = Instance.new("StringValue")
			text.Name = SOURCE
			text.Value = copy.Source
			text.Parent = copy
			copy.Source = ""
		end)
	end
end

for _, name in ipairs(LIGHTING) do
	pcall(function()
		step:SetAttribute("L_" .. name, lighting[name])
	end)
end
step:SetAttribute("Gravity", workspace.Gravity)
step.Parent = undo

-- One more than can be undone: a Build that changes nothing drops its step again.
local steps = undo:GetChildren()
table.sort(steps, function(a, b)
	local first, second = a:GetAttribute("At") or 0, b:GetAttribute("At") or 0
	if first ~= second then
		return first < second
	end
	return a.Name < b.Name
end)
for i = 1, #steps - MAX - 1 do
	steps[i]:Destroy()
end
return "BVL_UNDO_OK " .. ID .. " " .. count
