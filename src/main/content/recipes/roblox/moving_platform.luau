-- @id moving_platform
-- @title Moving platform that carries players back and forth (or up and down)
-- @tags moving platform, platform, elevator, lift, obby, parkour, move, slide
-- @use The part Workspace.<Name> goes from Position to Position + Offset and back, and carries players; Offset 0,20,0 makes a lift. The attributes Offset, TravelTime and Pause change it at any time. To make any part move, give it the tag BVLMover and these attributes.
-- @config Position:Vector3=0,6,-55 centre at the start
-- @config Offset:Vector3=20,0,0 how far and where
-- @config TravelTime:number=3 seconds for one way
-- @config Pause:number=1 seconds at each end
-- @config Size:Vector3=8,1,8 of the platform
-- @config Color:Color3=80,170,255 of the platform
-- @config Name:string=MovingPlatform part name

-- A platform that goes there and back.
local CONFIG = {
	Position = Vector3.new(0, 6, -55),
	Offset = Vector3.new(20, 0, 0),
	TravelTime = 3,
	Pause = 1,
	Size = Vector3.new(8, 1, 8),
	Color = Color3.fromRGB(80, 170, 255),
	Name = "MovingPlatform",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLMover; its attributes are Offset, TravelTime and Pause.
local Collection = game:GetService("CollectionService")

--+ each

--+ drive

each("BVLMover", function(platform)
	local from = platform.Position
	local move = drive(platform)
	local away = false
	task.spawn(function()
		while platform:IsDescendantOf(workspace) do
			away = not away
			local offset = platform:GetAttribute("Offset") or Vector3.new(20, 0, 0)
			local seconds = math.max(platform:GetAttribute("TravelTime") or 3, 0.1)
			move.MaxVelocity = offset.Magnitude / seconds
			move.Position = if away then from + offset else from
			task.wait(seconds + math.max(platform:GetAttribute("Pause") or 1, 0))
		end
	end)
end)
]==]

--+ part

--+ join

--+ shared

local function build()
	local platform = part(CONFIG.Name, workspace, CONFIG.Size, CONFIG.Position, CONFIG.Color)
	local rim = CONFIG.Size * Vector3.new(1, 0.3, 1) + Vector3.new(0.4, 0, 0.4)
	part("Edge", platform, rim, CONFIG.Position, Color3.new(1, 1, 1), {
		CanCollide = false, Material = Enum.Material.Neon,
	})
	join(platform)
	platform:SetAttribute("Offset", CONFIG.Offset)
	platform:SetAttribute("TravelTime", CONFIG.TravelTime)
	platform:SetAttribute("Pause", CONFIG.Pause)
	platform:AddTag("BVLMover")
	shared("Script", "BVL_Movers", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{platform.Name} moves by {CONFIG.Offset}`
end

--+ install
return install("moving_platform", build)
