-- What a test or a picture reads of a place, as plain tables.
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

-- The object at a path such as "Workspace.Car", with all that it holds.
function Report.describe(path)
	local object = Tree.game
	for name in string.gmatch(path, "[^.]+") do
		object = object and object:FindFirstChild(name)
	end
	return object and describe(object)
end

local function triple(v) return { v.X, v.Y, v.Z } end
local function frameOf(frame)
	return {
		triple(frame.Position), triple(frame.XVector), triple(frame.YVector), triple(frame.ZVector),
	}
end

Report.describeObject = describe

-- What the camera has before it, for a picture.
function Report.view()
	local boxes = {}
	for _, part in Tree.workspace:GetDescendants() do
		if part:IsA("BasePart") and part.ClassName ~= "Terrain" and part.Transparency < 0.9 then
			local color = part.Color
			table.insert(boxes, {
				frame = frameOf(part.CFrame), size = triple(part.Size),
				color = { color.R * 255, color.G * 255, color.B * 255 },
			})
		end
	end
	local camera = Tree.workspace.CurrentCamera
	return { camera = frameOf(camera.CFrame), fieldOfView = camera.FieldOfView, boxes = boxes }
end

return Report
