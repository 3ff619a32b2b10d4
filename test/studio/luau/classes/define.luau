-- How a class is written down: its base, its properties with what they are in a new object (which also
-- tells their type), and its events. What is missing fails loudly in the place: add it.
local Classes = {
	all = {},
	-- A property that holds an object or nothing, one that holds a script's function, and one of any type.
	OBJECT = { type = "Instance" },
	CALLBACK = { type = "function" },
	ANYTHING = {},
	READ_ONLY = {
		ClassName = true, PlaceId = true, GameId = true, JobId = true, PlaceVersion = true,
		CreatorId = true, AbsolutePosition = true, AbsoluteSize = true, AbsoluteRotation = true,
		AbsoluteContentSize = true, AbsoluteCanvasSize = true, AbsoluteWindowSize = true, TextBounds = true, TextFits = true, Mass = true, Occupant = true,
		IsPlaying = true, LocalPlayer = true, UserId = true, MoveDirection = true, FloorMaterial = true,
		DistributedGameTime = true, RootPart = true, SeatPart = true, IsLoaded = true, TimeLength = true,
		MaxPlayers = true, PreferredPlayers = true, Terrain = true, Workspace = true, AccountAge = true,
		MembershipType = true, AssemblyRootPart = true, AssemblyMass = true, ["MeshPart.MeshId"] = true,
		CurrentPage = true, CurrentAngle = true, CurrentPosition = true, CurrentDistance = true,
		TouchEnabled = true, KeyboardEnabled = true, MouseEnabled = true, GamepadEnabled = true,
		PreferredInput = true, VREnabled = true,
	},
	-- What no script reaches, though the Properties window shows it.
	OUT_OF_REACH = { Technology = true, SignalBehavior = true },
	-- What a tool's script sets, and the playing game's own scripts cannot.
	ONLY_IN_STUDIO = { Source = true, StreamingEnabled = true },
}

local NONE = { [Classes.OBJECT] = true, [Classes.CALLBACK] = true, [Classes.ANYTHING] = true }

local function define(name, base, properties, events, creatable)
	local parent = Classes.all[base]
	local class = {
		name = name, base = parent, creatable = creatable, found = {},
		properties = if parent then table.clone(parent.properties) else {},
		events = if parent then table.clone(parent.events) else {},
		is = if parent then table.clone(parent.is) else {},
		defaults = {},
	}
	class.is[name] = true
	class.valued = class.is.ValueBase
	class.serverOnly = name == "ServerStorage" or name == "ServerScriptService"
	for property, value in properties or {} do
		class.properties[property] = value
	end
	for property, value in class.properties do
		if not NONE[value] then
			class.defaults[property] = value
		end
	end
	for event in string.gmatch(events or "", "%w+") do
		class.events[event] = true
	end
	Classes.all[name] = class
end

function Classes.class(name, base, properties, events)
	define(name, base, properties, events, true)
end

-- Neither can a script make these nor clone them.
function Classes.fixed(name, base, properties, events)
	define(name, base, properties, events, false)
end

Classes.fixed("Instance", nil, {
	Name = "", Archivable = true, ClassName = "", Parent = Classes.OBJECT,
}, "AncestryChanged AttributeChanged Changed ChildAdded ChildRemoved DescendantAdded DescendantRemoving "
	.. "Destroying")

return Classes
