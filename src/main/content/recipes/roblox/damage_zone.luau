-- @id damage_zone
-- @title Damage zone: lava, spikes or poison that hurts players a bit every moment they stand in it
-- @tags lava floor, damage zone, damage, hurt, spikes, spike, poison, acid, toxic, fire, hazard, trap floor, burn
-- @use The part Workspace.<Name>, centred on Position: players who stand in it lose Damage every Tick seconds. To make any part hurt, give it the tag BVLDamageZone; the attributes Damage, Tick and InstantKill change it at any time. Instead of a pool for an obby, kill_brick resets players at once.
-- @config Position:Vector3=0,0.5,-25 centre
-- @config Size:Vector3=16,1,10 of the part
-- @config Kind:string=lava lava, spikes or poison
-- @config Damage:number=15 each time
-- @config Tick:number=0.5 seconds between two times
-- @config InstantKill:boolean=false true = one touch is enough
-- @config Name:string=Lava part name

-- A floor that hurts whoever stands in it.
local CONFIG = {
	Position = Vector3.new(0, 0.5, -25),
	Size = Vector3.new(16, 1, 10),
	Kind = "lava",
	Damage = 15,
	Tick = 0.5,
	InstantKill = false,
	Name = "Lava",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLDamageZone; its attributes are Damage, Tick and InstantKill.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

-- A little larger than the part, or feet on top of it would not count.
local REACH = Vector3.new(0.2, 1, 0.2)

local function hurt(zone)
	local hurtNow = {}
	for _, part in workspace:GetPartBoundsInBox(zone.CFrame, zone.Size + REACH) do
		local model = part:FindFirstAncestorOfClass("Model")
		local player = model and Players:GetPlayerFromCharacter(model)
		local humanoid = player and model:FindFirstChildOfClass("Humanoid")
		if humanoid and not hurtNow[humanoid] then
			hurtNow[humanoid] = true
			if zone:GetAttribute("InstantKill") then
				humanoid.Health = 0
			else
				humanoid:TakeDamage(zone:GetAttribute("Damage") or 15)
			end
		end
	end
end

each("BVLDamageZone", function(zone)
	task.spawn(function()
		while zone:IsDescendantOf(workspace) do
			hurt(zone)
			task.wait(math.max(zone:GetAttribute("Tick") or 0.5, 0.1))
		end
	end)
end)
]==]

--+ part

--+ join

--+ shared

local LOOKS = {
	lava = { Color3.fromRGB(255, 90, 20), Enum.Material.Neon },
	spikes = { Color3.fromRGB(110, 115, 125), Enum.Material.Metal },
	poison = { Color3.fromRGB(110, 220, 60), Enum.Material.Neon },
}

local function build()
	local kind = string.lower(CONFIG.Kind)
	kind = if LOOKS[kind] then kind else "lava"
	local size, at = CONFIG.Size, CONFIG.Position
	local color, material = table.unpack(LOOKS[kind])
	local zone = part(CONFIG.Name, workspace, size, at, color, { Material = material })
	if kind == "spikes" then
		-- At most 8 by 8, however large the floor is.
		local columns, rows = math.clamp(size.X // 2, 1, 8), math.clamp(size.Z // 2, 1, 8)
		for column = 1, columns do
			for row = 1, rows do
				local spot = at + Vector3.new(
					((column - 0.5) / columns - 0.5) * size.X, size.Y / 2 + 0.7, ((row - 0.5) / rows - 0.5) * size.Z)
				for _, lean in { math.pi / 2, -math.pi / 2 } do
					new("WedgePart", "Spike", zone, {
						Anchored = true, CanCollide = false, CanTouch = false, Size = Vector3.new(0.6, 1.4, 0.35),
						CFrame = CFrame.new(spot) * CFrame.Angles(0, lean, 0) * CFrame.new(0, 0, -0.175),
						Color = Color3.fromRGB(215, 220, 230), Material = material,
					})
				end
			end
		end
	else
		-- Bubbles that have come to the top.
		local random = Random.new(1)
		for i = 1, 6 do
			local spot = Vector3.new(
				(i - 3.5) / 6 * size.X * 0.9, size.Y / 2, (random:NextNumber() - 0.5) * size.Z * 0.8)
			part("Bubble", zone, Vector3.one * random:NextNumber(0.6, 1.6), at + spot, color:Lerp(Color3.new(1, 1, 0.6), 0.4), {
				Shape = Enum.PartType.Ball, CanCollide = false, CanTouch = false, Material = material,
			})
		end
		new("PointLight", "Glow", zone, { Color = color, Range = 14, Brightness = 1.5 })
	end
	zone:SetAttribute("Damage", CONFIG.Damage)
	zone:SetAttribute("Tick", CONFIG.Tick)
	zone:SetAttribute("InstantKill", CONFIG.InstantKill)
	join(zone)
	zone:AddTag("BVLDamageZone")
	shared("Script", "BVL_DamageZones", game:GetService("ServerScriptService"), SERVER)
	return `{kind} Workspace.{zone.Name} at {zone.Position}`
end

--+ install
return install("damage_zone", build)
