-- @id kill_brick
-- @title Kill brick / lava: touching it resets the player
-- @tags kill brick, killbrick, lava, trap, spikes, danger, obby, hazard, acid
-- @use The part Workspace.<Name>, centred on Position: whoever touches it starts again at the spawn or the last checkpoint. Install again for more. To make any part deadly, give it the tag BVLKillBrick.
-- @config Position:Vector3=0,0.5,-40 centre
-- @config Size:Vector3=12,1,6 of the part
-- @config Color:Color3=255,60,30 of the glow
-- @config Name:string=Lava part name

-- A glowing part that nobody may touch.
local CONFIG = {
	Position = Vector3.new(0, 0.5, -40),
	Size = Vector3.new(12, 1, 6),
	Color = Color3.fromRGB(255, 60, 30),
	Name = "Lava",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLKillBrick.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

each("BVLKillBrick", function(brick)
	brick.Touched:Connect(function(hit)
		local _, humanoid = playerOf(hit)
		if humanoid then
			humanoid.Health = 0
		end
	end)
end)
]==]

--+ part

--+ shared

local function build()
	local brick = part(CONFIG.Name, workspace, CONFIG.Size, CONFIG.Position, CONFIG.Color, {
		Material = Enum.Material.Neon,
	})
	new("PointLight", "Glow", brick, { Color = CONFIG.Color, Range = 14, Brightness = 1.5 })
	brick:AddTag("BVLKillBrick")
	shared("Script", "BVL_KillBricks", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{brick.Name} at {brick.Position}`
end

--+ install
return install("kill_brick", build)
