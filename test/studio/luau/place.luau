-- One open place: what scripts find in it, and how one is run.
local Colors = require("types/colors")
local Enum = require("types/enums")
local History = require("history")
local Json = require("json")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Settings = require("types/settings")
local Tree = require("tree")
local Vectors = require("types/vectors")
require("instance")
require("space")
require("remotes")
require("tweens")
local Playtest = require("playtest")
local Report = require("report")
local Scripts = require("scripts")
local Tools = require("tools")
local baseplate = require("baseplate")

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
Scheduler.onError = function(problem, trace)
	write("error", if trace == "" then tostring(problem) else `{problem}\n{trace}`)
end

-- ---- What every script sees ----

local realOs = os
local function clock() return Scheduler.clock() end
-- Studio has been open for a while.
local started = clock() - 1000
local globals = {
	Instance = Tree.Instance, Enum = Enum, CFrame = require("types/cframe"), _G = {}, shared = {},
	print = function(...) write("output", ...) end,
	warn = function(...) write("warning", ...) end,
	wait = function(seconds) return Scheduler.wait(seconds), Scheduler.now end,
	spawn = function(run) Scheduler.delay(0, run, 0, Scheduler.now) end,
	delay = function(seconds, run) Scheduler.delay(seconds, run, seconds, Scheduler.now) end,
	time = function() return Scheduler.now end,
	elapsedTime = function() return Scheduler.now end,
	tick = clock,
	task = table.freeze({
		wait = Scheduler.wait, spawn = Scheduler.spawn, defer = Scheduler.defer,
		delay = Scheduler.delay, cancel = Scheduler.cancel,
		synchronize = function() end, desynchronize = function() end,
	}),
	os = table.freeze({
		clock = function() return clock() - started end,
		time = function(date) return if date then realOs.time(date) else math.floor(clock()) end,
		date = function(format, at) return realOs.date(format, at or math.floor(clock())) end,
		difftime = realOs.difftime,
	}),
}
for _, library in { Colors, Settings, Vectors, Objects.globals } do
	for name, value in library do
		globals[name] = value
	end
end
for _, name in {
	"assert", "bit32", "buffer", "coroutine", "debug", "error", "gcinfo", "getfenv", "getmetatable",
	"math", "newproxy", "pcall", "rawequal", "select", "setfenv", "setmetatable", "string",
	"table", "tonumber", "tostring", "unpack", "utf8", "vector", "xpcall", "_VERSION",
} do
	globals[name] = getfenv()[name]
end

-- Every loop of a script calls this in each round.
local MOST_ROUNDS = 1e7
local function round()
	Scheduler.rounds += 1
	if Scheduler.rounds > MOST_ROUNDS then
		Scheduler.rounds = 0
		error("Script timeout: exhausted allowed execution time", 2)
	end
end

local function load(source, name, extra)
	local chunk = compile(if source == "" then " " else source, `={name}`, "__round")
	if type(chunk) == "string" then
		return nil, chunk
	end
	extra = extra or {}
	extra.__round = round
	return setfenv(chunk, setmetatable(extra, { __index = globals }))
end
Scripts.load = load

-- What each module answered, by side: the server and every player's computer have modules of their own.
local required = {}
globals.require = function(module)
	if Objects.typeof(module) ~= "Instance" or not module:IsA("ModuleScript") then
		error("Attempted to call require with invalid argument(s).", 2)
	end
	local side = Scheduler.context.side or globals
	required[side] = required[side] or {}
	if not required[side][module] then
		local source = Objects.record(module).properties.Source or ""
		local chunk, problem = load(source, module:GetFullName(), { script = module })
		local answer = table.pack((chunk or error(problem, 0))())
		if answer.n ~= 1 then
			error("Module code did not return exactly one value", 2)
		end
		required[side][module] = answer
	end
	return required[side][module][1]
end

Playtest.onChange = function()
	globals.game, globals.workspace = Tree.game, Tree.workspace
	globals.Game, globals.Workspace = Tree.game, Tree.workspace
	table.clear(required)
	table.clear(globals._G)
	table.clear(globals.shared)
end
Playtest.onChange()

-- ---- What the outside asks for ----

local Place = {}

-- `from` is where in the Output this run begins.
local function run(source, name, extra, context, from, patience)
	local chunk, problem = load(source, name, extra)
	local answer = { printed = {}, errors = {} }
	if chunk then
		local ran, result = pcall(Scheduler.run, chunk, context, patience)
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
	answer.from = from
	return answer
end

local function finish(answer)
	for i = answer.from + 1, #output do
		local list = if output[i].level == "error" then answer.errors else answer.printed
		table.insert(list, output[i].message)
	end
	answer.from, answer.views = nil, Playtest.views
	Playtest.views = {}
	return Json.encode(answer)
end

-- Runs a script as Studio's tool does. `failAfter` makes the move of an object with that number fail;
-- `client` is for a playtest, at the first player's computer.
function Place.run(source, failAfter, client)
	if not Playtest.isOn() then
		table.clear(required)
	end
	Tree.failAfter = failAfter
	local context = { side = client and Scripts.players()[1] or nil }
	local answer = run(source, "execute_luau", {}, context, #output)
	Tree.failAfter = nil
	return finish(answer)
end

function Place.prepare(source)
	return finish(run(source, "test", { studio = Playtest.studio }, {}, #output))
end

function Place.play(source, published)
	local from = #output
	Playtest.start(published)
	local answer = run(source, "test", { studio = Playtest.studio }, {}, from, 3600)
	Playtest.stop()
	return finish(answer)
end

-- A playtest that goes on between the calls, with one player; time passes when a script waits for it.
-- Answers whether that changed anything.
local function playtest(on)
	if on == Playtest.isOn() then
		return false
	elseif on then
		Playtest.start(false)
		Playtest.studio.join("Player1")
		Scheduler.settle()
	else
		Playtest.stop()
	end
	return true
end
function Place.playtest(on) return Json.encode(playtest(on)) end

-- Answers whether the place is being played. `byHand` is how Studio's own Play button stands.
local pressed = false
function Place.playing(byHand)
	if byHand ~= nil and byHand ~= pressed then
		pressed = byHand
		playtest(byHand)
	end
	return Json.encode(Playtest.isOn())
end

-- Answers { text } or { error }.
function Place.tool(name, args)
	args = Json.decode(args)
	local ran, answer
	if Playtest.tools[name] then
		ran, answer = pcall(Scheduler.run, function() return Playtest.tools[name](args) end, {})
		if ran then
			ran, answer = answer[1], if answer[1] then answer[2] else answer[2].text
		end
	else
		ran, answer = pcall(Tools[name], args)
	end
	return Json.encode(if ran then { text = answer } else { error = tostring(answer) })
end

function Place.output() return Json.encode({ logs = output }) end
function Place.history() return Json.encode(History.names()) end
function Place.describe(path) return Json.encode(Report.describe(path)) end
-- From a point to another, or as Studio's camera stands.
function Place.view(from, to)
	local function point(text)
		local numbers = Json.decode(text)
		return vector.create(numbers[1], numbers[2], numbers[3])
	end
	return Json.encode(Report.view(from and require("types/cframe").lookAt(point(from), point(to))))
end

return Place
