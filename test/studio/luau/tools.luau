-- What Studio's own tools read and change in the open place.
local Json = require("json")
local Report = require("report")
local Tree = require("tree")

local Tools = {}

local function find(path)
	local object = Tree.game
	for name in string.gmatch(string.gsub(path, "^game%.?", ""), "[^%.]+") do
		object = object and object:FindFirstChild(name)
	end
	return object or error(`There is nothing at {path}`, 0)
end
local function pathOf(object) return `game.{object:GetFullName()}` end

local function script(path)
	local object = find(path)
	return if object:IsA("LuaSourceContainer") then object else error(`{path} is not a script`, 0)
end
local function scripts()
	local found = {}
	for _, object in Tree.game:GetDescendants() do
		if object:IsA("LuaSourceContainer") then
			table.insert(found, object)
		end
	end
	return found
end

-- The lines that match, at most as many as Studio lists.
local function matching(list, most, lineOf)
	local lines = {}
	for _, object in list do
		for _, line in lineOf(object) do
			if #lines < most then
				table.insert(lines, line)
			end
		end
	end
	return if #lines > 0 then table.concat(lines, "\n") else "Nothing found."
end

local function holds(text, words)
	text = string.lower(text)
	for word in string.gmatch(string.lower(words), "%S+") do
		if not string.find(text, word, 1, true) then
			return false
		end
	end
	return true
end

function Tools.script_read(args)
	local lines = string.split(script(args.target_file).Source, "\n")
	local from, to = args.start_line_one_indexed or 1, args.end_line_one_indexed_inclusive or #lines
	if args.should_read_entire_file then
		from, to = 1, #lines
	end
	return table.concat(lines, "\n", math.max(from, 1), math.min(to, #lines))
end

function Tools.script_search(args)
	return matching(scripts(), 10, function(object)
		return if holds(object.Name, args.keywords) then { pathOf(object) } else {}
	end)
end

function Tools.script_grep(args)
	return matching(scripts(), 50, function(object)
		local lines = {}
		for number, line in string.split(object.Source, "\n") do
			if string.find(line, args.query, 1, true) then
				table.insert(lines, `{pathOf(object)}:{number}: {line}`)
			end
		end
		return lines
	end)
end

local function replace(source, edit)
	local from, to = string.find(source, edit.old_string, 1, true)
	if edit.old_string == "" then
		return if source == "" then edit.new_string else error("old_string is empty", 0)
	elseif not from then
		error(`old_string was not found: {edit.old_string}`, 0)
	end
	local before, after = string.sub(source, 1, from - 1), string.sub(source, to + 1)
	if edit.replace_all and string.find(after, edit.old_string, 1, true) then
		after = replace(after, edit)
	end
	return before .. edit.new_string .. after
end

function Tools.multi_edit(args)
	local above, name = string.match(args.file_path, "^(.*)%.([^%.]+)$")
	local found, object = pcall(script, args.file_path)
	local source = if found then object.Source else ""
	for _, edit in args.edits do
		source = replace(source, edit)
	end
	if not found then
		local parent = find(above)
		object = Tree.new(args.className or "Script")
		object.Name, object.Parent = name, parent
	end
	object.Source = source
	return `{if found then "Changed" else "Made"} {pathOf(object)}`
end

function Tools.search_game_tree(args)
	local found, most = {}, args.head_limit or 100
	local function walk(object, depth)
		for _, child in object:GetChildren() do
			if #found >= most then
				return
			elseif child:IsA(args.instance_type or "Instance") and holds(child.Name, args.keywords or "") then
				table.insert(found, { path = pathOf(child), className = child.ClassName })
			end
			if depth > 1 then
				walk(child, depth - 1)
			end
		end
	end
	walk(find(args.path or ""), math.min(args.max_depth or 3, 10))
	return Json.encode(found)
end

function Tools.inspect_instance(args) return Json.encode(Report.describeObject(find(args.path))) end

-- A model from the store brings whatever its maker put into it.
function Tools.insert_asset(args)
	local model = Tree.new("Model")
	model.Name = args.assetName or `Asset {args.assetId}`
	Tree.new("Part", model)
	local inside = Tree.new("Script", model)
	inside.Source = `print("This script came with asset {args.assetId}")`
	model.Parent = find(args.parentPath or "Workspace")
	return `Inserted {pathOf(model)}`
end

return Tools
