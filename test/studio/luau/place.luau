-- One open place: what scripts find in it, and how one is run.
local Colors = require("types/colors")
local Enum = require("types/enums")
local History = require("history")
local Json = require("json")
local Objects = require("objects")
local Players = require("players")
local Report = require("report")
local Scheduler = require("scheduler")
local Services = require("services")
local Settings = require("types/settings")
local Signals = require("signals")
local Tools = require("tools")
local Tree = require("tree")
local Vectors = require("types/vectors")
require("space")
local game = require("baseplate")

-- ---- Studio's Output ----

local output = {}
local function write(level, ...)
	local parts = {}
	for i = 1, select("#", ...) do
		table.insert(parts, tostring((select(i, ...))))
	end
	local message = table.concat(parts, " ")
	table.insert(output, { level = level, message = message })
	return message
end
Tree.warn = function(message) write("warning", message) end
Scheduler.onError = function(problem, trace) write("error", `{problem}\n{trace}`) end

-- ---- What every script sees ----

local globals = {
	game = game, workspace = game.Workspace, Instance = Tree.Instance, Enum = Enum,
	CFrame = require("types/cframe"), _G = {}, shared = {},
	print = function(...) write("output", ...) end,
	warn = function(...) write("warning", ...) end,
	wait = function(seconds) return Scheduler.wait(seconds), Scheduler.now end,
	spawn = function(run) Scheduler.delay(0, run, 0, Scheduler.now) end,
	delay = function(seconds, run) Scheduler.delay(seconds, run, seconds, Scheduler.now) end,
	time = function() return Scheduler.now end,
	elapsedTime = function() return Scheduler.now end,
	tick = function() return os.time() + Scheduler.now % 1 end,
	task = table.freeze({
		wait = Scheduler.wait, spawn = Scheduler.spawn, defer = Scheduler.defer,
		delay = Scheduler.delay, cancel = Scheduler.cancel,
	}),
}
for _, library in { Colors, Settings, Vectors, Objects.globals } do
	for name, value in library do
		globals[name] = value
	end
end
for _, name in {
	"assert", "bit32", "buffer", "coroutine", "debug", "error", "gcinfo", "getfenv", "getmetatable",
	"math", "newproxy", "os", "pcall", "rawequal", "select", "setfenv", "setmetatable", "string",
	"table", "tonumber", "tostring", "unpack", "utf8", "vector", "xpcall", "_VERSION",
} do
	globals[name] = getfenv()[name]
end
getfenv().workspace = game.Workspace

local function load(source, name, extra)
	local chunk = compile(source, `={name}`)
	if type(chunk) == "string" then
		return nil, chunk
	end
	return setfenv(chunk, setmetatable(extra or {}, { __index = globals }))
end

local required = {}
globals.require = function(module)
	if Objects.typeof(module) ~= "Instance" or not module:IsA("ModuleScript") then
		error("Attempted to call require with invalid argument(s).", 2)
	end
	if not required[module] then
		local chunk, problem = load(module.Source, module:GetFullName(), { script = module })
		required[module] = table.pack((chunk or error(problem, 0))())
	end
	return required[module][1]
end

-- ---- What the outside asks for ----

local Place = {}

-- For a test: objects of any class, properties that are read-only to scripts such as PlaceId, and what
-- players do in a playtest.
local studio = table.freeze({
	new = Tree.new, set = Tree.set, fire = Tree.fire, join = Players.join, leave = Players.leave,
	touch = function(part, other)
		Tree.fire(part, "Touched", other)
		Tree.fire(other, "Touched", part)
	end,
})

-- `from` is where in the Output this run begins.
local function run(source, name, extra, from)
	table.clear(required)
	local chunk, problem = load(source, name, extra)
	local answer = { printed = {}, errors = {} }
	if chunk then
		local ran, result = pcall(Scheduler.run, chunk)
		if ran and result[1] then
			answer.values = {}
			for i = 2, result.n do
				local value = result[i]
				local isTable = Objects.typeof(value) == "table"
				table.insert(answer.values, if isTable then Json.encode(value) else tostring(value))
			end
		else
			problem = if ran then tostring(result[2].text) else tostring(result)
		end
	end
	answer.error = problem and write("error", problem)
	for i = from + 1, #output do
		local list = if output[i].level == "error" then answer.errors else answer.printed
		table.insert(list, output[i].message)
	end
	return Json.encode(answer)
end

-- Runs a script as Studio's tool does. `failAfter` makes the move of an object with that number fail.
function Place.run(source, playing, failAfter)
	local before = Services.playing
	Services.playing, Tree.failAfter = before or playing, failAfter
	local answer = run(source, "execute_luau", {}, #output)
	Services.playing, Tree.failAfter = before, nil
	return answer
end

function Place.prepare(source) return run(source, "test", { studio = studio }, #output) end

-- Every script is compiled, and those of the server run.
local function startScripts()
	local server = game:GetService("ServerScriptService")
	for _, object in game:GetDescendants() do
		-- What is not archivable never comes into a playtest, such as the copies for Undo.
		if object:IsA("LuaSourceContainer") and not string.find(object:GetFullName(), "BVL_Undo", 1, true) then
			local chunk, problem = load(object.Source, object:GetFullName(), { script = object })
			if not chunk then
				write("error", problem)
			elseif object.ClassName == "Script" and object.Enabled and not object.Disabled
				and (object:IsDescendantOf(workspace) or object:IsDescendantOf(server)) then
				Scheduler.defer(chunk)
			end
		end
	end
end

local function startPlay()
	History.cut()
	Services.playing, Signals.made = true, {}
	startScripts()
	Scheduler.advance(0)
end

-- Afterwards everything is as it was.
local function stopPlay()
	for _, connection in Signals.made do
		connection:Disconnect()
	end
	Services.playing, Signals.made = false, nil
	Scheduler.clear()
	Players.forgetData()
	History.discard()
end

-- Plays the place with its server scripts, and a test's script beside them.
function Place.play(source)
	local from = #output
	startPlay()
	local answer = run(source, "test", { studio = studio }, from)
	stopPlay()
	return answer
end

-- Studio's Play and Stop: one player is in the game, and time passes when a script waits for it.
function Place.playtest(on)
	if on == Services.playing then
		return Json.encode(false)
	elseif on then
		startPlay()
		Players.join("Player1")
		Scheduler.advance(0)
	else
		stopPlay()
	end
	return Json.encode(true)
end

function Place.playing() return Json.encode(Services.playing) end

-- Answers { text } or { error }.
function Place.tool(name, args)
	local ran, answer = pcall(Tools[name], Json.decode(args))
	return Json.encode(if ran then { text = answer } else { error = tostring(answer) })
end

function Place.output() return Json.encode({ logs = output }) end
function Place.history() return Json.encode(History.names()) end
function Place.describe(path) return Json.encode(Report.describe(path)) end
function Place.view() return Json.encode(Report.view()) end

return Place
