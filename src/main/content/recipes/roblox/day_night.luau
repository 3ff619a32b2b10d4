-- @id day_night
-- @title Day and night cycle: the sun moves, it gets dark, night lamps turn on
-- @tags day night, day, night, cycle, time, sun, moon, sky, lighting, clock
-- @use Moves the sun for everybody. Give a part the tag BVLNightLight and it glows at night, with the lights inside it. Other scripts read workspace:GetAttribute("IsNight"). Change the speed later with the attribute DayMinutes of Lighting. Install it once.
-- @config DayMinutes:number=4 minutes of a whole day
-- @config StartHour:number=8 0 to 24
-- @config NightBrightness:number=0.5 how bright midnight is

-- The sun goes round, and lamps light up at night.
local CONFIG = {
	DayMinutes = 4,
	StartHour = 8,
	NightBrightness = 0.5,
}

--+ settings

local SERVER = [==[
-- Moves the clock of Lighting, and switches all parts with the tag BVLNightLight.
local Collection = game:GetService("CollectionService")
local Lighting = game:GetService("Lighting")

local day = Lighting.Brightness

local function switch(lamp, on)
	if not lamp:IsDescendantOf(workspace) then
		return
	end
	if lamp:IsA("BasePart") then
		if not lamp:GetAttribute("DayMaterial") then
			lamp:SetAttribute("DayMaterial", lamp.Material.Name)
		end
		lamp.Material = if on then Enum.Material.Neon else Enum.Material[lamp:GetAttribute("DayMaterial")]
	end
	for _, light in lamp:GetDescendants() do
		if light:IsA("Light") then
			light.Enabled = on
		end
	end
end

Collection:GetInstanceAddedSignal("BVLNightLight"):Connect(function(lamp)
	switch(lamp, workspace:GetAttribute("IsNight"))
end)

local last = os.clock()
while true do
	local now = os.clock()
	local minutes = math.max(Lighting:GetAttribute("DayMinutes") or 4, 0.1)
	local clock = (Lighting.ClockTime + (now - last) / (minutes * 60) * 24) % 24
	last = now
	Lighting.ClockTime = clock
	-- 1 at noon, 0 at midnight; most of the day is bright.
	local sun = math.clamp(0.5 - math.cos(clock / 24 * 2 * math.pi), 0, 1)
	local dark = script:GetAttribute("NightBrightness") or 0.5
	Lighting.Brightness = dark + (day - dark) * sun
	local night = clock < 6 or clock >= 18
	if workspace:GetAttribute("IsNight") ~= night then
		workspace:SetAttribute("IsNight", night)
		for _, lamp in Collection:GetTagged("BVLNightLight") do
			switch(lamp, night)
		end
	end
	task.wait(0.1)
end
]==]

--+ new

--+ shared

local function build()
	local Lighting = game:GetService("Lighting")
	Lighting.ClockTime = CONFIG.StartHour % 24
	Lighting:SetAttribute("DayMinutes", math.max(CONFIG.DayMinutes, 0.1))
	local server = shared("Script", "BVL_DayNight", game:GetService("ServerScriptService"), SERVER)
	server:SetAttribute("NightBrightness", CONFIG.NightBrightness)
	return `ClockTime {Lighting.ClockTime}, day = {CONFIG.DayMinutes} min`
end

--+ install
return install("day_night", build)
