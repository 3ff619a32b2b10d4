-- @id weather
-- @title Weather: rain, snow, fog or thunderstorm, or a cycle that changes the weather over time
-- @tags weather, rain, raining, snow, snowing, fog, foggy, storm, thunderstorm, lightning, blizzard, weather cycle, changing weather
-- @use The weather for everybody. Change it from any server script: workspace:SetAttribute("BVLWeather", "snow"), with rain, snow, fog, storm, clear or cycle (another one every CycleTime seconds). Install it once.
-- @config Kind:string=rain rain, snow, fog, storm, clear or cycle
-- @config Strength:number=1 0.3 light, 1 normal, 2 heavy
-- @config CycleTime:number=60 seconds of each weather of a cycle

-- Rain, snow, fog and storms.
local CONFIG = {
	Kind = "rain",
	Strength = 1,
	CycleTime = 60,
}

--+ settings

local SERVER = [==[
-- Keeps the workspace attribute BVLWeather, which each player's computer draws; "cycle" changes it by itself.
local KINDS = { "clear", "rain", "fog", "storm", "snow" }
local cycling, own = false, nil

local function set(kind)
	own = kind
	workspace:SetAttribute("BVLWeather", kind)
end

local function review()
	local kind = workspace:GetAttribute("BVLWeather")
	if kind == own then
		return
	end
	kind = string.lower(tostring(kind))
	cycling = kind == "cycle"
	set(if table.find(KINDS, kind) then kind else "rain")
end
workspace:GetAttributeChangedSignal("BVLWeather"):Connect(review)
review()

while true do
	task.wait(math.max(script:GetAttribute("CycleTime") or 60, 1))
	if cycling then
		set(KINDS[(table.find(KINDS, own) or 0) % #KINDS + 1])
	end
end
]==]

local EFFECTS = [==[
-- Draws the weather round this player's camera. What it changes in Lighting only this player sees.
local Lighting = game:GetService("Lighting")
local RunService = game:GetService("RunService")
local strength = script:GetAttribute("Strength") or 1

local function make(class, parent, properties)
	local object = Instance.new(class)
	for property, value in properties do
		object[property] = value
	end
	object.Parent = parent
	return object
end

local cloud = make("Part", workspace, {
	Name = "BVL_Cloud", Anchored = true, CanCollide = false, CanQuery = false, CanTouch = false, Transparency = 1,
	Size = Vector3.new(60, 1, 60),
})
local function emitter(properties)
	properties.EmissionDirection = Enum.NormalId.Bottom
	properties.Enabled = false
	properties.LightEmission = 0.3
	return make("ParticleEmitter", cloud, properties)
end
local rain = emitter({
	Rate = 220 * strength, Speed = NumberRange.new(70), Lifetime = NumberRange.new(0.7), Size = NumberSequence.new(0.35),
	Squash = NumberSequence.new(2.5), Orientation = Enum.ParticleOrientation.VelocityParallel,
	Color = ColorSequence.new(Color3.fromRGB(170, 205, 255)), Transparency = NumberSequence.new(0.35),
})
local snow = emitter({
	Rate = 90 * strength, Speed = NumberRange.new(7, 10), Lifetime = NumberRange.new(4), Size = NumberSequence.new(0.35),
	SpreadAngle = Vector2.new(15, 15), Transparency = NumberSequence.new(0.1),
})
local grey = make("ColorCorrectionEffect", Lighting, { Name = "BVL_Weather", Enabled = false })

-- Fog is thicker air; a place without an Atmosphere has plain fog.
local air = Lighting:FindFirstChildOfClass("Atmosphere")
local clearAir = if air then air.Density else Lighting.FogEnd
local function setFog(amount)
	if air then
		air.Density = clearAir + (0.75 - clearAir) * amount
	else
		Lighting.FogEnd = if amount > 0 then 400 - 320 * amount else clearAir
	end
end

local FOG = { clear = 0, rain = 0.15, snow = 0.3, storm = 0.35, fog = 0.85 }
local function show()
	local kind = workspace:GetAttribute("BVLWeather")
	local wet = kind == "rain" or kind == "storm"
	rain.Enabled, snow.Enabled = wet, kind == "snow"
	grey.Enabled = kind ~= "clear"
	grey.Saturation = if wet then -0.25 else -0.1
	grey.Brightness = if kind == "storm" then -0.12 elseif wet then -0.05 else 0
	setFog(math.min((FOG[kind] or 0) * strength, 1))
end
workspace:GetAttributeChangedSignal("BVLWeather"):Connect(show)
show()

RunService.RenderStepped:Connect(function()
	cloud.Position = workspace.CurrentCamera.CFrame.Position + Vector3.new(0, 28, 0)
end)

-- Lightning: two short flashes, never fast ones.
while true do
	task.wait(math.random(60, 140) / 10 / strength)
	if workspace:GetAttribute("BVLWeather") == "storm" then
		for _, light in { 0.35, 0.2 } do
			grey.Brightness = light
			task.wait(0.12)
			grey.Brightness = -0.12
			task.wait(0.4)
		end
	end
end
]==]

--+ new

--+ shared

local function build()
	local kind = string.lower(CONFIG.Kind)
	kind = if table.find({ "rain", "snow", "fog", "storm", "clear", "cycle" }, kind) then kind else "rain"
	workspace:SetAttribute("BVLWeather", kind)
	local effects = shared("LocalScript", "BVL_WeatherFX", game:GetService("StarterPlayer").StarterPlayerScripts, EFFECTS)
	effects:SetAttribute("Strength", math.clamp(CONFIG.Strength, 0.2, 2))
	local server = shared("Script", "BVL_Weather", game:GetService("ServerScriptService"), SERVER)
	server:SetAttribute("CycleTime", CONFIG.CycleTime)
	return kind
end

--+ install
return install("weather", build)
