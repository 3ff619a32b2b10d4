-- What a test or a picture reads of a place, as plain tables.
local CFrame = require("types/cframe")
local Layout = require("layout")
local Objects = require("objects")
local Tree = require("tree")

local Report = {}

local function plain(value)
	if Objects.typeof(value) == "Instance" then
		return Tree.fullName(value)
	end
	return if type(value) == "number" or type(value) == "boolean" then value else tostring(value)
end

local function filled(list)
	return if next(list) ~= nil then list else nil
end

local function describe(object)
	local record = Objects.record(object)
	local properties, attributes, children = {}, {}, {}
	for name, value in record.properties do
		if name ~= "Name" and value ~= record.class.properties[name] then
			properties[name] = plain(value)
		end
	end
	for name, value in record.attributes do
		attributes[name] = plain(value)
	end
	for _, child in record.children do
		table.insert(children, describe(child))
	end
	return {
		name = object.Name, className = object.ClassName, properties = filled(properties),
		attributes = filled(attributes), tags = filled(Tree.methods.Instance.GetTags(object)),
		children = filled(children),
	}
end

-- One object, with no more than the names of what it holds.
function Report.describeObject(object)
	local told = describe(object)
	for index, child in told.children or {} do
		told.children[index] = `{child.name} ({child.className})`
	end
	return told
end

-- The object at a path such as "Workspace.Car", with all that it holds.
function Report.describe(path)
	local object = Tree.game
	for name in string.gmatch(path, "[^.]+") do
		object = object and object:FindFirstChild(name)
	end
	return object and describe(object)
end

-- ---- What a picture needs ----

local function triple(v) return { v.X, v.Y, v.Z } end
local function rgb(color) return { color.R * 255, color.G * 255, color.B * 255 } end
local function frameOf(frame)
	return {
		triple(frame.Position), triple(frame.XVector), triple(frame.YVector), triple(frame.ZVector),
	}
end

local function shapeOf(part)
	local class = part.ClassName
	return if class == "WedgePart" then "Wedge" elseif class == "CornerWedgePart" then "CornerWedge"
		elseif part:IsA("Part") then part.Shape.Name else "Block"
end

local function textsOn(part, gui)
	local size = part.Size
	local face = gui.Face.Name
	local wide = if face == "Left" or face == "Right" then size.Z else size.X
	local high = if face == "Top" or face == "Bottom" then size.Z else size.Y
	local canvas = if gui.SizingMode.Name == "PixelsPerStud"
		then { 0, 0, wide * gui.PixelsPerStud, high * gui.PixelsPerStud }
		else { 0, 0, gui.CanvasSize.X, gui.CanvasSize.Y }
	local texts = {}
	Layout.each(gui, canvas, function(object, room)
		local text = Layout.textOf(object)
		if text then
			table.insert(texts, {
				face = face, text = text, color = rgb(object.TextColor3),
				at = { (room[1] + room[3] / 2) / canvas[3], (room[2] + room[4] / 2) / canvas[4] },
				room = { room[3] / canvas[3], room[4] / canvas[4] },
				height = if object.TextScaled then nil else object.TextSize / canvas[4],
			})
		end
	end)
	return texts
end

local function drawn(part)
	local record = {
		name = part.Name, shape = shapeOf(part), frame = frameOf(part.CFrame), size = triple(part.Size),
		color = rgb(part.Color), material = part.Material.Name, transparency = part.Transparency,
		reflectance = part.Reflectance, lights = {}, texts = {}, effects = {},
	}
	for _, child in part:GetDescendants() do
		if child:IsA("Light") and child.Enabled then
			local aims = not child:IsA("PointLight")
			table.insert(record.lights, {
				kind = child.ClassName, color = rgb(child.Color), range = child.Range, brightness = child.Brightness,
				angle = if aims then child.Angle else nil, face = if aims then child.Face.Name else nil,
			})
		elseif child:IsA("SurfaceGui") and child.Enabled then
			for _, text in textsOn(part, child) do
				table.insert(record.texts, text)
			end
		elseif (child:IsA("Fire") or child:IsA("Smoke")) and child.Enabled then
			table.insert(record.effects, { kind = child.ClassName, color = rgb(child.Color), size = child.Size })
		end
	end
	return record
end

local function billboard(gui, texts)
	local on = gui.Adornee or gui.Parent
	if not gui.Enabled or not on or not (on:IsA("PVInstance") or on:IsA("Attachment")) then
		return
	end
	local at = if on:IsA("Attachment") then on.WorldPosition else on:GetPivot().Position
	Layout.each(gui, { 0, 0, 100, 100 }, function(object, room)
		local text = Layout.textOf(object)
		if text then
			local height = gui.Size.Y.Scale + gui.Size.Y.Offset / 40
			table.insert(texts, {
				text = text, color = rgb(object.TextColor3), onTop = gui.AlwaysOnTop, height = height * room[4] / 100,
				at = triple(at + gui.StudsOffset + gui.StudsOffsetWorldSpace
					+ vector.create(0, height * (0.5 - (room[2] + room[4] / 2) / 100), 0)),
			})
		end
	end)
end

-- What stands before a camera: Studio's own, or one with this frame.
function Report.view(frame)
	local parts, billboards = {}, {}
	for _, object in Tree.workspace:GetDescendants() do
		if object:IsA("BasePart") and object.ClassName ~= "Terrain" then
			table.insert(parts, drawn(object))
		elseif object:IsA("BillboardGui") then
			billboard(object, billboards)
		end
	end
	local camera = Tree.workspace.CurrentCamera
	return {
		camera = frameOf(frame or camera.CFrame), fieldOfView = camera.FieldOfView, parts = parts,
		billboards = billboards, clock = Tree.game:GetService("Lighting").ClockTime,
	}
end

-- What a player sees: from behind the own character, with the screen in front. Runs as that player.
function Report.playerView(player, size)
	local root = player.Character.HumanoidRootPart
	local at = root.CFrame * vector.create(0, 6, 14)
	local view = Report.view(CFrame.lookAt(at, root.Position + root.CFrame.LookVector * 6))
	view.screen = {}
	local screens = player.PlayerGui:GetChildren()
	for _, gui in screens do
		if gui:IsA("ScreenGui") and gui.Enabled then
			Layout.each(gui, { 0, 0, size[1], size[2] }, function(object, room)
				local text, corner, stroke = Layout.textOf(object), object:FindFirstChildOfClass("UICorner"), object:FindFirstChildOfClass("UIStroke")
				local limit = object:FindFirstChildOfClass("UITextSizeConstraint")
				table.insert(view.screen, {
					at = { room[1], room[2] }, size = { room[3], room[4] }, color = rgb(object.BackgroundColor3),
					transparency = object.BackgroundTransparency, text = text or nil,
					corner = if corner then corner.CornerRadius.Offset + corner.CornerRadius.Scale * math.min(room[3], room[4]) else 0,
					stroke = stroke and not text and { stroke.Color.R * 255, stroke.Color.G * 255, stroke.Color.B * 255, stroke.Thickness },
					textColor = text and rgb(object.TextColor3), textTransparency = text and object.TextTransparency,
					textSize = text and object.TextSize, scaled = text and object.TextScaled,
					largest = if limit then limit.MaxTextSize else 100,
					wrapped = text and object.TextWrapped, align = text and object.TextXAlignment.Name,
					textStroke = text and (object.TextStrokeTransparency < 1 or stroke ~= nil),
				})
			end)
		end
	end
	return view
end

return Report
