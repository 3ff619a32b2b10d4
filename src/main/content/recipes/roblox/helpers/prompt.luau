-- A button to press near an object. Needs new.
local function prompt(on, action, object, reach)
	return new("ProximityPrompt", "Prompt", on, {
		ActionText = action, ObjectText = object, MaxActivationDistance = reach or 12, RequiresLineOfSight = false,
	})
end
