-- {"Eggs": [{"Name": "Free Egg", "Price": 0, "Odds": [0, 0, 0, 0, 0]}, {"Name": "Dear Egg", "Price": 20, "Odds": [0, 0, 0, 0, 9]}]}
local place = workspace.BVL_PetSim
local eggs, pile = {}, nil
for _, object in place:GetChildren() do
	if object.Name == "EggStand" then
		eggs[object:GetAttribute("Egg")] = object
	elseif object:GetAttribute("MaxHp") == 40 then
		pile = object
	end
end
studio.put(mia, eggs[2])
check("too dear", mia:GetAttribute("BVL_PetPower"), 0)
studio.put(mia, eggs[1])
task.wait(0.2)
check("no odds: common", { mia:GetAttribute("BVL_PetPower"), string.match(studio.screen(mia)[1], "^COMMON ") },
	{ 1, "COMMON " })
studio.put(mia, pile)
task.wait(11)
check("dug up", { mia.leaderstats.Coins.Value, pile.Transparency }, { 25, 1 })
studio.put(mia, eggs[2])
task.wait(0.2)
check("legendary", { mia:GetAttribute("BVL_PetPower"), mia.leaderstats.Coins.Value }, { 21, 5 })
task.wait(10)
check("a new pile", pile.Transparency, 0)
