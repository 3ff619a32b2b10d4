-- @id health
-- @title Health: max health, regen on/off, a phone-sized health bar and a red hurt flash
-- @tags health, hp, health bar, lives, hurt, damage flash, regen, heal, hit points
-- @use Every player has MaxHealth and a big bar at the bottom left that flashes red when hurt. Lower it from any server script with humanoid:TakeDamage(20). The attributes MaxHealth and Regen of ServerScriptService.BVL_HealthServer change it for the next spawn. Install it once.
-- @config MaxHealth:number=100 of every player
-- @config Regen:boolean=true false = health never comes back by itself
-- @config BarColor:Color3=70,210,100 of the bar

-- How much players can take, and a bar that shows it.
local CONFIG = {
	MaxHealth = 100,
	Regen = true,
	BarColor = Color3.fromRGB(70, 210, 100),
}

--+ settings

local SERVER = [==[
-- Gives each new character its health. Roblox heals players with a script named Health in the character.
local Players = game:GetService("Players")

--+ every-player

local function begin(character)
	local humanoid = character:WaitForChild("Humanoid", 10)
	if not humanoid then
		return
	end
	humanoid.MaxHealth = script:GetAttribute("MaxHealth") or 100
	humanoid.Health = humanoid.MaxHealth
	if script:GetAttribute("Regen") == false then
		local heals = character:WaitForChild("Health", 10)
		if heals then
			heals.Enabled = false
		end
	end
end

everyPlayer(function(player)
	player.CharacterAdded:Connect(begin)
	if player.Character then
		begin(player.Character)
	end
end)
]==]

local SCREEN = [==[
-- Draws the health of this player.
local StarterGui = game:GetService("StarterGui")
local Tweens = game:GetService("TweenService")
local player = game:GetService("Players").LocalPlayer
local back = script.Parent.Back
local flash = script.Parent.Flash

-- Roblox has a small bar of its own. It may not be ready to be switched off yet.
task.spawn(function()
	for _ = 1, 10 do
		if pcall(StarterGui.SetCoreGuiEnabled, StarterGui, Enum.CoreGuiType.Health, false) then
			break
		end
		task.wait(0.5)
	end
end)

local function watch(character)
	local humanoid = character:WaitForChild("Humanoid", 10)
	if not humanoid then
		return
	end
	local before = humanoid.Health
	local function show()
		local health = humanoid.Health
		local part = math.clamp(health / math.max(humanoid.MaxHealth, 1), 0, 1)
		back.Bar.Size = UDim2.fromScale(part, 1)
		back.Number.Text = `{math.ceil(health)}`
		if health < before - 0.5 then
			flash.BackgroundTransparency = 0.6
			Tweens:Create(flash, TweenInfo.new(0.5), { BackgroundTransparency = 1 }):Play()
		end
		before = health
	end
	humanoid:GetPropertyChangedSignal("Health"):Connect(show)
	humanoid:GetPropertyChangedSignal("MaxHealth"):Connect(show)
	show()
end
player.CharacterAdded:Connect(watch)
if player.Character then
	watch(player.Character)
end
]==]

--+ new

--+ shared

--+ screen

local function build()
	local most = math.max(CONFIG.MaxHealth, 1)
	local screen = newScreen("BVL_Health")
	new("Frame", "Flash", screen, {
		Size = UDim2.fromScale(1, 1), BackgroundColor3 = Color3.fromRGB(255, 30, 30), BackgroundTransparency = 1,
		BorderSizePixel = 0, ZIndex = 0,
	})
	local back = new("Frame", "Back", screen, {
		AnchorPoint = Vector2.new(0, 1), Position = UDim2.new(0, 16, 1, -16), Size = UDim2.fromScale(0.28, 0.07),
		BackgroundColor3 = Color3.fromRGB(35, 40, 55), BorderSizePixel = 0,
	})
	new("UISizeConstraint", "Limits", back, { MinSize = Vector2.new(150, 28), MaxSize = Vector2.new(340, 44) })
	new("UICorner", "Corner", back, { CornerRadius = UDim.new(0, 14) })
	new("UIStroke", "Edge", back, { Color = Color3.new(1, 1, 1), Thickness = 3 })
	local bar = new("Frame", "Bar", back, {
		Size = UDim2.fromScale(1, 1), BackgroundColor3 = CONFIG.BarColor, BorderSizePixel = 0,
	})
	new("UICorner", "Corner", bar, { CornerRadius = UDim.new(0, 14) })
	new("TextLabel", "Number", back, {
		Size = UDim2.fromScale(1, 1), BackgroundTransparency = 1, Text = `{most}`, Font = Enum.Font.FredokaOne,
		TextSize = 26, TextColor3 = Color3.new(1, 1, 1), ZIndex = 2, TextStrokeTransparency = 0.5,
	})
	new("LocalScript", "Show", screen, { Source = SCREEN })
	local server = shared("Script", "BVL_HealthServer", game:GetService("ServerScriptService"), SERVER)
	server:SetAttribute("MaxHealth", most)
	server:SetAttribute("Regen", CONFIG.Regen)
	return `MaxHealth {most}, bar in StarterGui.BVL_Health`
end

--+ install
return install("health", build)
