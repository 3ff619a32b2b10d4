-- A screen for every player, in place of the one before. Needs new.
local function newScreen(name)
	local old = game:GetService("StarterGui"):FindFirstChild(name)
	if old then
		old.Parent = nil
	end
	return new("ScreenGui", name, game:GetService("StarterGui"), { ResetOnSpawn = false })
end

-- A round box with a text in it.
local function sign(class, name, parent, text, color, properties)
	local box = new(class, name, nil, {
		Text = text, Font = Enum.Font.FredokaOne, TextSize = 26, TextColor3 = Color3.new(1, 1, 1),
		BackgroundColor3 = color, BackgroundTransparency = 0.1, BorderSizePixel = 0, TextWrapped = true,
	})
	for property, value in properties do
		box[property] = value
	end
	new("UICorner", "Corner", box, { CornerRadius = UDim.new(0, 14) })
	box.Parent = parent
	return box
end
