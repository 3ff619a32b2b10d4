-- Data that games keep from one visit to the next. Only a place that was published has any.
local Clients = require("clients")
local Json = require("json")
local Scheduler = require("scheduler")
local Tree = require("tree")

-- `stores` holds JSON by store and key. A test sets `failing` to an error, and `slow` to seconds.
local Data = { stores = {}, published = false, failing = nil, slow = 0 }

local function pause()
	Scheduler.wait(Data.slow)
	if Data.failing then
		error(Data.failing, 3)
	end
end

local function check(key)
	if type(key) ~= "string" or key == "" or #key > 50 then
		error("105: Key name can't be empty and must be at most 50 characters long.", 3)
	end
end

local function written(value)
	local done, text = pcall(Json.encode, value)
	if not done then
		error("104: Cannot store this value in data store. Data stores can only accept valid UTF-8 characters.", 3)
	end
	return text
end
local function read(text) return text and Json.decode(text) end

local function store(_, name, scope)
	if not Data.published then
		error("You must publish this place to the web to access DataStore.", 2)
	elseif type(name) ~= "string" or name == "" or #name > 50 then
		error("DataStore name can't be empty and must be at most 50 characters long.", 2)
	end
	local place = if scope then `{name}/{scope}` else name
	Data.stores[place] = Data.stores[place] or {}
	local data = Data.stores[place]
	local members
	members = {
		Name = name,
		GetAsync = function(_, key)
			check(key)
			pause()
			return read(data[key])
		end,
		SetAsync = function(_, key, value)
			check(key)
			local text = written(value)
			pause()
			data[key] = text
		end,
		RemoveAsync = function(_, key)
			check(key)
			pause()
			local old = read(data[key])
			data[key] = nil
			return old
		end,
		IncrementAsync = function(_, key, by)
			return members.UpdateAsync(nil, key, function(old) return (old or 0) + (by or 1) end)
		end,
		UpdateAsync = function(_, key, change)
			check(key)
			pause()
			local new = change(read(data[key]))
			if new ~= nil then
				data[key] = written(new)
			end
			return read(data[key])
		end,
		GetSortedAsync = function(_, ascending, size)
			pause()
			local list = {}
			for key, text in data do
				table.insert(list, { key = key, value = read(text) })
			end
			table.sort(list, function(a, b)
				return if ascending then a.value < b.value else a.value > b.value
			end)
			local page = table.move(list, 1, math.min(size, #list), 1, {})
			return Clients.plain("DataStorePages", {
				IsFinished = true, GetCurrentPage = function() return page end,
			})
		end,
	}
	return Clients.plain("DataStore", members)
end

Tree.methods.DataStoreService = {
	GetDataStore = store, GetOrderedDataStore = store,
	GetGlobalDataStore = function() return store(nil, "global") end,
	GetRequestBudgetForRequestType = function() return 60 end,
}

-- What a store holds, for a test.
function Data.read(name)
	local values = {}
	for key, text in Data.stores[name] or {} do
		values[key] = read(text)
	end
	return values
end
function Data.write(name, values)
	-- The same table: a script may have opened the store already.
	Data.stores[name] = Data.stores[name] or {}
	table.clear(Data.stores[name])
	for key, value in values do
		Data.stores[name][key] = Json.encode(value)
	end
end

return Data
