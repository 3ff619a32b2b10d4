-- Where things are on a screen or on the side of a part, as far as pictures and sizes need it.
local Objects = require("objects")

local KEY = Objects.KEY
local Layout = {}

local function pixels(dim, whole) return dim.Scale * whole + dim.Offset end

local function find(object, class)
	for _, child in object:GetChildren() do
		if child[KEY].class.is[class] then
			return child
		end
	end
	return nil
end

-- Size and place of an object inside the room { x, y, width, height } of its parent.
local function roomOf(object, room)
	local size, at, anchor = object.Size, object.Position, object.AnchorPoint
	local width, height = pixels(size.X, room[3]), pixels(size.Y, room[4])
	local ratio = find(object, "UIAspectRatioConstraint")
	if ratio then
		if width / height > ratio.AspectRatio then
			width = height * ratio.AspectRatio
		else
			height = width / ratio.AspectRatio
		end
	end
	local limits = find(object, "UISizeConstraint")
	if limits then
		width = math.clamp(width, limits.MinSize.X, limits.MaxSize.X)
		height = math.clamp(height, limits.MinSize.Y, limits.MaxSize.Y)
	end
	local scale = find(object, "UIScale")
	if scale then
		width, height = width * scale.Scale, height * scale.Scale
	end
	return {
		room[1] + pixels(at.X, room[3]) - anchor.X * width, room[2] + pixels(at.Y, room[4]) - anchor.Y * height,
		width, height,
	}
end

local function inner(object, room)
	local padding = find(object, "UIPadding")
	if not padding then
		return room
	end
	local left, top = pixels(padding.PaddingLeft, room[3]), pixels(padding.PaddingTop, room[4])
	return {
		room[1] + left, room[2] + top, room[3] - left - pixels(padding.PaddingRight, room[3]),
		room[4] - top - pixels(padding.PaddingBottom, room[4]),
	}
end

local ALIGN = { Left = 0, Top = 0, Center = 0.5, Right = 1, Bottom = 1 }

-- Puts children in a row, a column or a grid.
local function arrange(layout, children, rooms, room)
	local by = if layout.SortOrder.Name == "LayoutOrder" then "LayoutOrder" else "Name"
	local order = table.clone(children)
	for i, child in order do
		order[i] = { child = child, key = child[by], at = i }
	end
	table.sort(order, function(a, b)
		return if a.key ~= b.key then a.key < b.key else a.at < b.at
	end)
	local across = layout.FillDirection.Name == "Horizontal"
	if layout:IsA("UIGridLayout") then
		local width, height = pixels(layout.CellSize.X, room[3]), pixels(layout.CellSize.Y, room[4])
		local gapX, gapY = pixels(layout.CellPadding.X, room[3]), pixels(layout.CellPadding.Y, room[4])
		local columns = math.max(1, (room[3] + gapX) // (width + gapX))
		for i, each in order do
			rooms[each.child] = {
				room[1] + (i - 1) % columns * (width + gapX), room[2] + (i - 1) // columns * (height + gapY), width, height,
			}
		end
		return
	end
	local gap = pixels(layout.Padding, if across then room[3] else room[4])
	local total = -gap
	for _, each in order do
		total += gap + rooms[each.child][if across then 3 else 4]
	end
	local x, y = ALIGN[layout.HorizontalAlignment.Name], ALIGN[layout.VerticalAlignment.Name]
	local at = if across then room[1] + (room[3] - total) * x else room[2] + (room[4] - total) * y
	for _, each in order do
		local own = rooms[each.child]
		if across then
			own[1], own[2] = at, room[2] + (room[4] - own[4]) * y
			at += own[3] + gap
		else
			own[1], own[2] = room[1] + (room[3] - own[3]) * x, at
			at += own[4] + gap
		end
	end
end

-- Calls `run(object, room)` for every visible object inside, from the back to the front.
function Layout.each(parent, room, run)
	local children, rooms = {}, {}
	for _, child in parent:GetChildren() do
		if child[KEY].class.is.GuiObject and child.Visible then
			table.insert(children, child)
			rooms[child] = roomOf(child, room)
		end
	end
	local layout = find(parent, "UIGridStyleLayout")
	if layout then
		arrange(layout, children, rooms, room)
	end
	table.sort(children, function(a, b)
		return if a.ZIndex ~= b.ZIndex then a.ZIndex < b.ZIndex
			else table.find(parent:GetChildren(), a) < table.find(parent:GetChildren(), b)
	end)
	for _, child in children do
		run(child, rooms[child])
		Layout.each(child, inner(child, rooms[child]), run)
	end
end

-- Where an object is on a screen of 1280 by 720, or nothing when it is on none.
function Layout.roomOf(wanted)
	local top = wanted
	while top and not top[KEY].class.is.LayerCollector do
		top = top[KEY].parent
	end
	local found
	if top then
		Layout.each(top, { 0, 0, 1280, 720 }, function(object, room)
			if object == wanted then
				found = room
			end
		end)
	end
	return found
end

function Layout.textOf(object)
	local class = object[KEY].class.name
	return (class == "TextLabel" or class == "TextButton" or class == "TextBox") and object.Text ~= "" and object.Text
end

return Layout
