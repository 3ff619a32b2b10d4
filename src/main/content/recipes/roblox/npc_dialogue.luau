-- @id npc_dialogue
-- @title NPC conversation with choices: a character you talk to, branching answers, and quests or events from the talk
-- @tags npc conversation, conversation, branching choices, dialogue choices, talking npc, story npc, chat with npc, choices, story choices
-- @use Somebody at Position (feet) with a Talk button. Tree holds the nodes by id, beginning with "start": {"start":{"text":"Hi!","choices":[["Any work?","job"],["Bye!","end"]]},"job":{"text":"Find my hat.","quest":"hat","event":"hat_wanted"}}. A node without choices ends the talk. quest sets the player attribute BVLQuest_<quest> to "active"; event fires ServerStorage.BVL_DialogueEvent with player, NPC name and event. For a plain talk give Lines instead: ["Hello!","Nice day."].
-- @config Name:string= who it is (Mayor Pip unless given)
-- @config Position:Vector3=10,0,-10 where the feet stand
-- @config Color:Color3=90,140,255 of the shirt
-- @config Tree:table={} nodes by id (a welcome with a quest unless given)
-- @config Lines:table={} texts, used when Tree is empty

-- Somebody to talk with, who lets players choose their answers.
local CONFIG = {
	Name = "Mayor Pip",
	Position = Vector3.new(10, 0, -10),
	Color = Color3.fromRGB(90, 140, 255),
	Tree = {},
	Lines = {},
}

--+ settings

local WELCOME = {
	start = {
		text = "Welcome to our town! What brings you here?",
		choices = { { "Any work for me?", "work" }, { "Just looking around.", "bye" } },
	},
	work = {
		text = "Oh yes! Some stars fell from the sky last night. Can you find them?",
		quest = "lost_stars",
		event = "quest_given",
	},
	bye = { text = "Have a lovely day!" },
}

local SERVER = [==[
-- Runs every model with the tag BVLTalkNPC. Its attribute Tree holds the talk; players only send a number.
local Http = game:GetService("HttpService")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local remote = game:GetService("ReplicatedStorage"):WaitForChild("BVL_Dialogue")
local told = game:GetService("ServerStorage"):WaitForChild("BVL_DialogueEvent")

--+ each

-- Who talks: with whom, and the choices that are open.
local talks = {}

local function say(player, npc, tree, id)
	local node = tree[id]
	if type(node) ~= "table" then
		talks[player] = nil
		remote:FireClient(player, nil)
		return
	end
	if node.quest then
		player:SetAttribute(`BVLQuest_{string.gsub(tostring(node.quest), "[^%w_]", "_")}`, "active")
	end
	if node.event then
		told:Fire(player, npc.Name, node.event)
	end
	local texts, ways = {}, {}
	for _, choice in if type(node.choices) == "table" then node.choices else {} do
		if type(choice) == "table" and choice[1] then
			table.insert(texts, tostring(choice[1]))
			table.insert(ways, tostring(choice[2]))
		end
	end
	talks[player] = if #ways > 0 then { npc = npc, tree = tree, ways = ways } else nil
	remote:FireClient(player, npc.Name, node.text or "...", if #texts > 0 then texts else nil)
end

each("BVLTalkNPC", function(npc)
	local tree = Http:JSONDecode(npc:GetAttribute("Tree"))
	npc:FindFirstChildWhichIsA("ProximityPrompt", true).Triggered:Connect(function(player)
		say(player, npc, tree, "start")
	end)
end)

remote.OnServerEvent:Connect(function(player, number)
	local talk = talks[player]
	local way = talk and talk.ways[number]
	if way then
		say(player, talk.npc, talk.tree, way)
	end
end)

Players.PlayerRemoving:Connect(function(player)
	talks[player] = nil
end)

-- Whoever walks away has ended the talk.
while task.wait(1) do
	for player, talk in talks do
		if player:DistanceFromCharacter(talk.npc:GetPivot().Position) > 25 then
			talks[player] = nil
			remote:FireClient(player, nil)
		end
	end
end
]==]

--+ talk-script

--+ part

--+ shared

--+ label

--+ prompt

--+ person

--+ lines

local function treeOf()
	if next(CONFIG.Tree) ~= nil then
		return if type(CONFIG.Tree.start) == "table" then CONFIG.Tree else error('Tree has no node "start".', 0)
	end
	local own = linesIn(CONFIG.Lines)
	return if #own > 0 then { start = { text = own } } else WELCOME
end

local function build()
	local npc = person(CONFIG.Name, CONFIG.Position, CONFIG.Color)
	prompt(npc.PrimaryPart, "Talk", CONFIG.Name)
	local tree = treeOf()
	npc:SetAttribute("Tree", game:GetService("HttpService"):JSONEncode(tree))
	npc:AddTag("BVLTalkNPC")
	shared("RemoteEvent", "BVL_Dialogue", game:GetService("ReplicatedStorage"))
	shared("BindableEvent", "BVL_DialogueEvent", game:GetService("ServerStorage"))
	shared("LocalScript", "BVL_Talk", game:GetService("StarterPlayer").StarterPlayerScripts, TALK)
	shared("Script", "BVL_Dialogues", game:GetService("ServerScriptService"), SERVER)
	local text = tree.start.text
	return `Workspace.{npc.Name} at {CONFIG.Position}, says: {if type(text) == "table" then text[1] else text}`
end

--+ install
return install("npc_dialogue", build)
