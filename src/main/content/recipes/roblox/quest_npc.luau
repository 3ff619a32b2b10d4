-- @id quest_npc
-- @title Quest NPC: talk (press E or tap), read the story in a dialogue box, bring Coins, get a reward
-- @tags quest, quests, npc, dialogue, dialog, talk, story, mission, task, villager
-- @use Somebody at Position (feet) with a Talk button. The first talk shows Lines and starts the quest; whoever comes back with Goal of QuestStat gives them and gets the reward. The player attribute BVLQuest_<name, with _ for blanks> is "active", "ready" or "done". Any server script can show lines: game.ReplicatedStorage.BVL_Dialogue:FireClient(player, "Captain Kit", {"Hello!"}). Players need a way to get the stat, such as coin.
-- @config Name:string= who it is (Captain Kit unless given)
-- @config Position:Vector3=-10,0,-10 where the feet stand
-- @config Color:Color3=50,180,100 of the shirt
-- @config Lines:table={} what the first talk says
-- @config Goal:number=5 how many to bring
-- @config QuestStat:string=Coins what to bring
-- @config Reward:number=1 how many to get
-- @config RewardStat:string=Wins what to get
-- @config DoneLine:string= the thanks

-- Somebody who asks for help, and thanks for it.
local CONFIG = {
	Name = "Captain Kit",
	Position = Vector3.new(-10, 0, -10),
	Color = Color3.fromRGB(50, 180, 100),
	Lines = {},
	Goal = 5,
	QuestStat = "Coins",
	Reward = 1,
	RewardStat = "Wins",
	DoneLine = "You did it! Here is your reward!",
}

--+ settings

--+ lines

-- What the first talk says.
local function linesOf()
	local own = linesIn(CONFIG.Lines)
	if #own > 0 then
		return own
	end
	local things = string.lower(CONFIG.QuestStat)
	return {
		"Hi there, hero!", `I lost my shiny {things} all over the place.`, `Can you bring me {CONFIG.Goal} {things}?`,
	}
end

local SERVER = [==[
-- Runs every model with the tag BVLQuestNPC; its attributes say what it wants and gives.
local Http = game:GetService("HttpService")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local remote = game:GetService("ReplicatedStorage"):WaitForChild("BVL_Dialogue")

--+ each

--+ stat

each("BVLQuestNPC", function(npc)
	local quest = `BVLQuest_{string.gsub(npc.Name, "[^%w_]", "_")}`
	local lines = Http:JSONDecode(npc:GetAttribute("Lines"))

	-- "ready" as soon as there is enough, so that a sign or an arrow can say so.
	local function review(player)
		local state = player:GetAttribute(quest)
		if state == "active" or state == "ready" then
			local enough = stat(player, npc:GetAttribute("QuestStat")).Value >= npc:GetAttribute("Goal")
			player:SetAttribute(quest, if enough then "ready" else "active")
		end
	end

	npc:FindFirstChildWhichIsA("ProximityPrompt", true).Triggered:Connect(function(player)
		local state = player:GetAttribute(quest)
		if not state then
			player:SetAttribute(quest, "active")
			remote:FireClient(player, npc.Name, lines)
			local value = stat(player, npc:GetAttribute("QuestStat"))
			value.Changed:Connect(function()
				review(player)
			end)
			review(player)
			return
		end
		review(player)
		local goal, what = npc:GetAttribute("Goal"), npc:GetAttribute("QuestStat")
		if player:GetAttribute(quest) == "ready" then
			player:SetAttribute(quest, "done")
			stat(player, what).Value -= goal
			stat(player, npc:GetAttribute("RewardStat")).Value += npc:GetAttribute("Reward")
			remote:FireClient(player, npc.Name, npc:GetAttribute("DoneLine"))
		elseif state == "done" then
			remote:FireClient(player, npc.Name, "Thank you again, hero!")
		else
			remote:FireClient(player, npc.Name, `You have {stat(player, what).Value} of {goal} {what}. Keep going!`)
		end
	end)
end)
]==]

--+ talk-script

--+ part

--+ shared

--+ label

--+ prompt

--+ person

local function build()
	local npc = person(CONFIG.Name, CONFIG.Position, CONFIG.Color)
	prompt(npc.PrimaryPart, "Talk", CONFIG.Name)
	local sign = label(npc.Head, "!", 3.6, Color3.fromRGB(255, 215, 50))
	sign.Parent.Name = "Mark"
	local lines = linesOf()
	npc:SetAttribute("Lines", game:GetService("HttpService"):JSONEncode(lines))
	for _, name in { "Goal", "QuestStat", "Reward", "RewardStat", "DoneLine" } do
		npc:SetAttribute(name, CONFIG[name])
	end
	npc:AddTag("BVLQuestNPC")
	shared("RemoteEvent", "BVL_Dialogue", game:GetService("ReplicatedStorage"))
	shared("LocalScript", "BVL_Talk", game:GetService("StarterPlayer").StarterPlayerScripts, TALK)
	shared("Script", "BVL_Quests", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{npc.Name} at {CONFIG.Position}, says: {lines[1]}`
end

--+ install
return install("quest_npc", build)
