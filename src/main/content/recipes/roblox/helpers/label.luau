-- A text that floats above an object. Needs new.
local function label(on, text, height, color)
	local gui = new("BillboardGui", "Label", on, {
		Size = UDim2.fromScale(8, 1.6), StudsOffsetWorldSpace = Vector3.new(0, height, 0), MaxDistance = 100,
	})
	return new("TextLabel", "Text", gui, {
		Text = text, Size = UDim2.fromScale(1, 1), BackgroundTransparency = 1, TextScaled = true,
		Font = Enum.Font.FredokaOne, TextColor3 = color or Color3.new(1, 1, 1), TextStrokeTransparency = 0,
	})
end
