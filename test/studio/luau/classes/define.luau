-- How a class is written down: its base, its properties with what they are in a new object (which also
-- tells their type), and its events. What is missing fails loudly in the place: add it.
local Classes = {
	all = {},
	-- A property that holds an object or nothing, one that holds a script's function, and one of any type.
	OBJECT = { type = "Instance" },
	CALLBACK = { type = "function" },
	ANYTHING = {},
}

local function define(name, base, properties, events, creatable)
	local parent = Classes.all[base]
	local signals = setmetatable({}, { __index = parent and parent.events })
	for event in string.gmatch(events or "", "%w+") do
		signals[event] = true
	end
	Classes.all[name] = {
		name = name,
		base = parent,
		properties = setmetatable(properties or {}, { __index = parent and parent.properties }),
		events = signals,
		creatable = creatable,
	}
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
