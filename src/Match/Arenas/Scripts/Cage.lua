-- What scripts find in their world. This runs once, with everything that Lua has, and hands out only what
-- can neither reach the machine nor go on for ever: a step of a script can be stopped, a call inside the library can't.
local act, say, source, log = ...
local load, error, ipairs, pairs, tostring = load, error, ipairs, pairs, tostring
local longest = 10000

-- Texts find their methods in the one real table, past any environment: ("x"):rep(9).
for _, name in ipairs { "find", "match", "gmatch", "gsub", "dump", "pack", "unpack", "packsize" } do string[name] = nil end
local rep = string.rep
function string.rep(text, count, between)
  if (#text + #(between or "")) * count > longest then error("that text is too long", 2) end
  return rep(text, count, between)
end

-- The library's own loops would run past the end of their time.
local lists = { concat = table.concat, sort = table.sort, unpack = table.unpack, pack = table.pack }
function lists.insert(list, at, value)
  if value == nil then at, value = #list + 1, at end
  for i = #list, at, -1 do list[i + 1] = list[i] end
  list[at] = value
end
function lists.remove(list, at)
  local last = #list
  at = at or last
  local value = list[at]
  for i = at, last do list[i] = list[i + 1] end
  return value
end

local given = { assert = assert, error = error, ipairs = ipairs, next = next, pairs = pairs, select = select,
  tonumber = tonumber, tostring = tostring, type = type, CombineStrings = say }

-- Each script has its own, so that none changes pi for the others.
local function copy(original)
  local made = {}
  for name, value in pairs(original) do made[name] = value end
  return made
end

-- Never the object itself, whose type would lead to all others.
local function thing(host, index)
  return {
    show = function(on) act(host, index, 1, on and 1 or 0) end,
    move = function(x, y, z) act(host, index, 2, x, y, z) end,
    turn = function(x, y, z) act(host, index, 3, x, y, z) end,
    play = function(effect) act(host, index, 4, effect) end,
  }
end

-- Runs a script for the host of that number and returns its hooks.
return function(host, text, chunk, ...)
  local env, modules = copy(given), {}
  env.math, env.string, env.table = copy(math), copy(string), copy(lists)
  env.self = thing(host, 0)
  for index, name in ipairs { ... } do env[name] = thing(host, index) end
  function env.time() return act(host, 0, 0) end
  function env.print(value) log(tostring(value)) end
  function env.require(name)
    if modules[name] == nil then
      local run, fault = load(source(name) or error("there is no module " .. name, 2), name, "t", env)
      modules[name] = (run or error(fault, 0))() or true
    end
    return modules[name]
  end
  local run, fault = load(text, chunk, "t", env)
  if not run then error(fault, 0) end
  run()
  return env.awake, env.start, env.update, env.ondestroy, env.onenable, env.ondisable
end
