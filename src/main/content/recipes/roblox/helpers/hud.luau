-- A line of text at the top of the player's screen, hidden while it is empty. Needs Players.
local function hud(name, row, color)
	local screen = Instance.new("ScreenGui")
	screen.Name = name
	screen.ResetOnSpawn = false
	local text = Instance.new("TextLabel")
	text.AnchorPoint = Vector2.new(0.5, 0)
	text.Position = UDim2.new(0.5, 0, 0, 8 + 50 * row)
	text.Size = UDim2.new(0.45, 0, 0, 42)
	text.BackgroundColor3 = color
	text.BackgroundTransparency = 0.15
	text.BorderSizePixel = 0
	text.Font = Enum.Font.FredokaOne
	text.TextColor3 = Color3.new(1, 1, 1)
	text.TextSize = 26
	text.Text = ""
	text.Visible = false
	local corner = Instance.new("UICorner")
	corner.CornerRadius = UDim.new(0.5, 0)
	corner.Parent = text
	local limit = Instance.new("UISizeConstraint")
	limit.MaxSize = Vector2.new(460, 42)
	limit.Parent = text
	text:GetPropertyChangedSignal("Text"):Connect(function()
		text.Visible = text.Text ~= ""
	end)
	text.Parent = screen
	screen.Parent = Players.LocalPlayer:WaitForChild("PlayerGui")
	return text
end
