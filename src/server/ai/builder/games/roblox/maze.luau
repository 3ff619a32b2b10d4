local CELL = 18
local size = S.LENGTH
local start = Vector2.new(math.ceil(size / 2), size)
local ways = { Vector2.new(0, -1), Vector2.new(1, 0), Vector2.new(0, 1), Vector2.new(-1, 0) }
local open = {}

local function key(cell)
	return cell.X .. "," .. cell.Y
end
local function inside(cell)
	return cell.X >= 1 and cell.Y >= 1 and cell.X <= size and cell.Y <= size
end
local function place(cell)
	return Vector3.new(cell.X - start.X, 0, cell.Y - start.Y) * CELL
end
local function join(a, b)
	open[key(a)][key(b)] = true
	open[key(b)][key(a)] = true
end

-- Digs from cell to cell and turns back where everything is dug.
local path = { start }
open[key(start)] = {}
while #path > 0 do
	local here = path[#path]
	local fresh = {}
	for _, way in ways do
		if inside(here + way) and not open[key(here + way)] then
			table.insert(fresh, here + way)
		end
	end
	if #fresh == 0 then
		table.remove(path)
	else
		local next = fresh[random:NextInteger(1, #fresh)]
		open[key(next)] = {}
		join(here, next)
		table.insert(path, next)
	end
end

part("Floor", Vector3.new(size * CELL, 0.2, size * CELL), Vector3.new((size + 1) / 2 - start.X, 0.02, (1 - size) / 2) * Vector3.new(CELL, 1, CELL), color(S.GROUND):Lerp(Color3.fromHex("f2d69e"), 0.35), nil, Enum.Material.Sand)
local cells = {}
for x = 1, size do
	for y = 1, size do
		local cell = Vector2.new(x, y)
		table.insert(cells, random:NextInteger(1, #cells + 1), cell)
		for _, way in ways do
			local shared = inside(cell + way) and (way.X < 0 or way.Y < 0)
			if not open[key(cell)][key(cell + way)] and not shared then
				local at = place(cell) + Vector3.new(way.X, 0, way.Y) * CELL / 2
				part("Wall", Vector3.new(if way.X == 0 then CELL + 1 else 1, 9, if way.X == 0 then 1 else CELL + 1), at, color(S.PAINT))
			end
		end
	end
end
for i, look in each(S.ITEMS) do
	if cells[i] then
		item(look, place(cells[i]) + Vector3.new(0, 1.5, 0))
	end
end
for i, look in each(S.ENEMIES) do
	enemy(look, place(cells[#cells - i]))
end
local gate = part("Golden gate", Vector3.new(8, 10, 2), place(Vector2.new(math.ceil(size / 2), 1)), Color3.fromRGB(255, 205, 70), "GameGoal", Enum.Material.Neon)
gate.CanCollide = false
gate:SetAttribute("NeedsItems", true)
