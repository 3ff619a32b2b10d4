-- What became of a list of the AI's, which may have guessed its form. A star marks what was not taken from
-- it. Needs field.
local function took(given, list, names)
	local told = {}
	for _, entry in list do
		local from
		for _, each in given do
			from = if field(each, "Name") == entry.Name then each else from
		end
		local values = {}
		for _, name in names do
			if entry[name] == nil then
				continue
			end
			local isGiven = string.lower(tostring(field(from, name))) == string.lower(tostring(entry[name]))
			table.insert(values, `{name} {entry[name]}{if isGiven then "" else "*"}`)
		end
		table.insert(told, `{entry.Name}{if from then "" else "*"} ({table.concat(values, ", ")})`)
	end
	local text = table.concat(told, "; ")
	return if string.find(text, "*", 1, true) then `{text}. * = by default` else text
end
