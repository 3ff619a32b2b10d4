import { prose } from '../prompts/prose';
import { keywords, READY_MADE_KEYS } from './keywords';
import type { Note } from './note';

export const ROBLOX_NOTES: Note[] = [
  {
    id: 'rbx-luau',
    engine: 'roblox',
    title: 'Luau best practices',
    keys: keywords(`script(s), code, luau, lua, bug, broken, error, fix, module, debounce, loop,
      function, event, kill( )brick, lava, touch(ed)`),
    text: prose`
Get services with game:GetService("Players"); use local variables and task.wait, task.spawn,
task.delay, never the old wait, spawn, delay. Instance.new("Part"): Anchored and the other
properties first, Parent last. Touched fires many times: get the player with
Players:GetPlayerFromCharacter(hit.Parent) and keep a debounce per player. Server code: Script in
ServerScriptService; a player's own code: LocalScript in StarterPlayerScripts; shared code:
ModuleScript in ReplicatedStorage. Many like parts: tag them and run ONE script over
CollectionService:GetTagged("Lava"). Rotate with part.CFrame *= CFrame.Angles(0, math.rad(90), 0).`,
  },
  {
    id: 'rbx-services',
    engine: 'roblox',
    title: 'Common services',
    keys: keywords(`service(s), tween, animat…, sound(s), music, lighting, day, night, pathfind…,
      team(s), input, keyboard, camera, npc(s), effect(s), particle(s), debris`),
    text: prose`
Players (who is here), ReplicatedStorage (shared with players), ServerStorage (server only),
ServerScriptService (server scripts), StarterGui (screens), Lighting (ClockTime 0 to 24 is the time of
day), TweenService (TweenService:Create(part, TweenInfo.new(1), {Transparency = 1}):Play()), RunService
(Heartbeat on the server, RenderStepped only in LocalScripts), UserInputService and
ContextActionService (keys and touch), SoundService, Debris (Debris:AddItem(part, 5)),
CollectionService (tags), PathfindingService (CreatePath, ComputeAsync, GetWaypoints), Teams.`,
  },
  {
    id: 'rbx-remotes',
    engine: 'roblox',
    title: 'RemoteEvents (client <-> server)',
    keys: keywords(`remote(s), remoteevent(s), button(s), shop(s), buy, purchase, gui, ui, click…,
      client, server, multiplayer, sword(s), tool(s), damage, abilit…, power(s), upgrade(s)`),
    text: prose`
Make ONE RemoteEvent in ReplicatedStorage. LocalScript: buy:FireServer("Hat"). Server:
buy.OnServerEvent:Connect(function(player, item) ... end); the player always comes first and cannot be
faked, everything else can. So check it on the server: typeof(item) == "string", the item exists, the
price comes from the server's own table, the player has the coins, is near enough and not too fast.
Never take a price, damage or amount from the client. Server to players: buy:FireClient(player, ...) or
buy:FireAllClients(...). Use a RemoteFunction only when a client asks a question. Coins change only on
the server.`,
  },
  {
    id: 'rbx-datastore',
    engine: 'roblox',
    title: 'DataStore pitfalls',
    keys: keywords(`save, saves, saved, saving, datastore(s), data( )store, persist…, progress,
      remember, load, high( )score(s), keep coins, keep stats, keep level(s), keep my coins,
      keep my stats, keep my level(s), keep their coins, keep their stats, keep their level(s)`),
    text: prose`
Use one store, DataStoreService:GetDataStore("Save"), with one key per player: "p_" .. player.UserId.
Wrap every call in pcall and try 2 to 3 times with task.wait between. Counters: store:UpdateAsync(key,
function(old) return (old or 0) + 1 end). Load in PlayerAdded; save in PlayerRemoving and in
game:BindToClose, never on every coin. When loading FAILED, do not save for that player: it would
overwrite the real data. Store small tables of numbers and texts, no instances. In Studio it works only
in a published place with "Enable Studio Access to API Services" on (Experience Settings, Security).`,
  },
  {
    id: 'rbx-mobile-ui',
    engine: 'roblox',
    title: 'UI that fits phones',
    keys: keywords(`gui, ui, hud, button(s), menu(s), screen(s), phone(s), mobile, tablet(s), touch,
      shop(s), label(s), text, scale, leaderboard(s), timer(s), health( )bar(s)`),
    text: prose`
Give sizes and positions by scale: UDim2.fromScale(0.3, 0.1) with AnchorPoint, plus a
UIAspectRatioConstraint so that buttons keep their shape. TextScaled = true with a
UITextSizeConstraint (MinTextSize 14, MaxTextSize 32). ScreenGui.ResetOnSpawn = false keeps the HUD
after a respawn. Leave the top left corner free for the Roblox menu and the bottom right for the phone's
jump button. Buttons are as big as a thumb (at least 44 pixels) and use Activated, which serves mouse,
touch and gamepad. Arrange lists with UIListLayout and shops with UIGridLayout in a ScrollingFrame.`,
  },
  {
    id: 'rbx-kits-obby',
    engine: 'roblox',
    title: 'Kits for obby courses, pads, stars, talk and weather (get_recipe)',
    boost: 1.5,
    keys: keywords(`obby( )course(s), course(s), truss…, tightrope(s), wall( )hop(s), spinner(s),
      falling, bounc…, trampoline(s), conveyor(s), blinking, disappearing, boost…, speed( )pad(s),
      jump( )pad(s), launch…, star(s), heart(s), collectible(s), scavenger, treasure hunt,
      conversation(s), choices, branching, weather, rain…, snow…, fog…, storm(s), lightning`),
    text: prose`
leaderboard comes first. obby_parts: a whole course (Position, Parts or RandomCount, Seed). platform_pack: one
platform of Kind slide, spin, fall, bounce, blink or conveyor. boost_pad: Kind speed or jump, Count,
Boost. collectibles: Kind star, gem or heart, Count or Spots, Reward. npc_dialogue: a character who
talks and gives choices (Name, Tree or Lines). weather: Kind rain, snow, fog, storm, clear or cycle.
Write code only to connect them.`,
  },
  {
    id: 'rbx-kits-combat',
    engine: 'roblox',
    title: 'Kits for enemies, health, hazards, lifts and tycoons (get_recipe)',
    boost: 1.5,
    keys: keywords(`enemy, enemies, monster(s), zombie(s), wave(s), survival, horde, mob(s), chas…,
      health, hp, hurt, damage, lava, spike(s), poison, acid, elevator(s), lift(s), tycoon(s), plot(s),
      claim…, dropper(s), income`),
    text: prose`
leaderboard comes first. health: MaxHealth, Regen and a big health bar. enemy_chase: monsters that chase
(Count, Speed, Damage, Health, Reward). zombie_spawner: waves (FirstWave, PerWave, MaxWaves).
damage_zone: Kind lava, spikes or poison, Size, Damage, InstantKill. elevator: Floors, Speed, Auto.
plot_claim: plots with CLAIM and BUY pads that earn coins (Count, Builds). Give each its own Position;
any part tagged BVLDamageZone hurts as well.`,
  },
  {
    id: 'rbx-kits-games',
    engine: 'roblox',
    title: 'Whole-game kits: pet collecting, tycoon, tag, parkour obby (get_recipe)',
    boost: 2.5,
    keys: keywords(`pet( )sim…, adopt( )me, egg(s), hatch…, rarity, rarities, legendary, collect pets,
      collecting pets, pet collect…, tycoon(s), dropper(s), rebirth(s), upgrader(s), freeze( )tag,
      tag game, play tag, you're it, youre it, tagger(s), tag, tower( )of( )hell, toh, obby( )game,
      full obby, parkour, speed( )run(s), stages, difficulty chart`),
    text: prose`
Each is a complete, tested game: only tune its config or add extras. pet_sim: eggs with rarities, pets
that follow and break coin piles (Eggs, Piles, MaxEquipped). tycoon_game: plots with droppers,
conveyor, upgraders and rebirth (Count, Builds, RebirthPrice). tag_game: Mode tag or freeze, with bots
(Bots, Taggers, RoundTime, ArenaSize). obby_game: a long parkour course that gets harder, with
checkpoints, timer and best time (Stages, Seed). Each makes its own leaderstats. Use only our own
names, such as "Pet Pals"; never the name of another game or brand.`,
  },
  {
    id: 'rbx-kits',
    engine: 'roblox',
    title: 'Ready-made kits (get_recipe)',
    keys: READY_MADE_KEYS,
    text: prose`
leaderboard comes first, the others pay into its Coins and Wins. Give config, e.g. {"pet": {"PetName": "Rex"},
"race": {"Position": [0, 0, -60]}}. pet: follows every player (PetName, Size, Color). day_night:
DayMinutes, StartHour. trader_npc: sells for coins (Cost, Kind, Give, Amount). quest_npc: asks for
coins and pays a reward (Lines, Goal, Reward). vehicle: a kart to drive (MaxSpeed, TurnSpeed). race:
START, gates in order, FINISH and best times (Gates, Finish, Width). Give each its own Position and
write code only for what no kit covers.`,
  },
];
