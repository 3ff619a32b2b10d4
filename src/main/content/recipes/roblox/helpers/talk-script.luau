local TALK = [==[
-- The box in which people talk. The server sends a name, one or more lines, and the answers to choose from.
local Players = game:GetService("Players")
local remote = game:GetService("ReplicatedStorage"):WaitForChild("BVL_Dialogue")

local function make(class, parent, properties)
	local object = Instance.new(class)
	for property, value in properties do
		object[property] = value
	end
	object.Parent = parent
	return object
end
local function round(object)
	make("UICorner", object, { CornerRadius = UDim.new(0, 16) })
	return object
end

local screen = make("ScreenGui", Players.LocalPlayer:WaitForChild("PlayerGui"), { Name = "BVL_Talk", ResetOnSpawn = false })
local box = round(make("Frame", screen, {
	AnchorPoint = Vector2.new(0.5, 1), Position = UDim2.new(0.5, 0, 1, -72), Size = UDim2.fromScale(0.7, 0),
	BackgroundColor3 = Color3.fromRGB(40, 40, 70), BorderSizePixel = 0, Visible = false,
}))
make("UISizeConstraint", box, { MaxSize = Vector2.new(620, 600) })
make("UIListLayout", box, { Padding = UDim.new(0, 8), SortOrder = Enum.SortOrder.LayoutOrder })
make("UIPadding", box, {
	PaddingTop = UDim.new(0, 12), PaddingBottom = UDim.new(0, 12), PaddingLeft = UDim.new(0, 16),
	PaddingRight = UDim.new(0, 16),
})

local function write(class, text, height, color, order)
	local label = make(class, box, {
		Text = text, Size = UDim2.new(1, 0, 0, height), LayoutOrder = order, TextScaled = true, BorderSizePixel = 0,
		Font = Enum.Font.FredokaOne, TextColor3 = color, BackgroundTransparency = 1,
	})
	-- Long texts are written smaller.
	make("UITextSizeConstraint", label, { MaxTextSize = 24 })
	return label
end
local title = write("TextLabel", "", 28, Color3.fromRGB(255, 215, 90), 1)
local line = write("TextLabel", "", 64, Color3.new(1, 1, 1), 2)

local buttons = {}
local function offer(text, run)
	local button = round(write("TextButton", text, 46, Color3.new(1, 1, 1), 3 + #buttons))
	button.BackgroundTransparency = 0
	button.BackgroundColor3 = Color3.fromRGB(95, 105, 230)
	button.Activated:Connect(run)
	table.insert(buttons, button)
end

local function show(name, lines, choices, at)
	for _, button in buttons do
		button:Destroy()
	end
	buttons = {}
	lines = if type(lines) == "table" then lines else { lines }
	box.Visible = name ~= nil and lines[at] ~= nil
	if not box.Visible then
		return
	end
	title.Text, line.Text = name, tostring(lines[at])
	local height = if #line.Text > 80 then 104 else 64
	line.Size = UDim2.new(1, 0, 0, height)
	if at < #lines then
		offer("Next", function()
			show(name, lines, choices, at + 1)
		end)
	elseif choices then
		for i, choice in choices do
			offer(choice, function()
				remote:FireServer(i)
			end)
		end
	else
		offer("Bye!", function()
			show(nil)
		end)
	end
	box.Size = UDim2.new(0.7, 0, 0, 68 + height + 54 * #buttons)
end
remote.OnClientEvent:Connect(function(name, lines, choices)
	show(name, lines, choices, 1)
end)
]==]
