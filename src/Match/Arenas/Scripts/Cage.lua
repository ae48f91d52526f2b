-- What scripts find in their world. This runs once, with everything that Lua has, and hands out only what
-- can neither reach the machine nor go on for ever: a step of a script can be stopped, a call inside the library can't.
local act, say, source, log, letters, hasOpenList, longest = ...
local load, error, ipairs, next, pairs, select, tonumber, tostring, type = load, error, ipairs, next, pairs, select, tonumber, tostring, type

-- Steps count, not time: a busy machine ends no script, and a replay stays the same. What the library does in one
-- step counts as many as it would take here. Whoever wastes them leaves half for all, so any number of such scripts costs no more than two.
local plenty, pause, spent = 500000, 1000, 0
local most = plenty
local function spend(steps)
  spent = spent + steps
  if spent <= most then return end
  most = most / 2
  error("it takes too long", 0)
end
-- Nor is any letter of a new text free: as the key of a table it is read whole.
debug.sethook(function() spend(pause + letters()) end, "", pause)

-- A call that comes out of another one goes on with its steps.
local function counted(hook)
  return hook and function(isFirst)
    if isFirst then spent = 0 end
    hook()
  end
end

-- Texts find their methods in the one real table, past any environment: ("x"):rep(9).
-- As numbers they would be read anew at each step.
local texts = getmetatable("")
for name in pairs(texts) do if name ~= "__index" then texts[name] = nil end end
for _, name in ipairs { "find", "match", "gmatch", "gsub", "dump", "pack", "unpack", "packsize" } do string[name] = nil end
local rep = string.rep
function string.rep(text, count, between)
  if count > longest or (#text + #(between or "")) * count > longest then error("that text is too long", 2) end
  return rep(text, count, between)
end

local function price(name, steps)
  local work = string[name]
  string[name] = function(...)
    spend(steps(...))
    return work(...)
  end
end
for _, name in ipairs { "lower", "reverse", "upper" } do price(name, function(text) return #tostring(text) end) end
price("byte", function(text, _, last) return last and #tostring(text) or 0 end)
price("format", function(...) return 1000 * select("#", ...) end)

-- What is asked for counts, not what is there: a list may seem empty, or be.
local function part(list, first, last) return 20 * math.max(0, (last or #list) - (first or 1) + 1) end
local lists, work = { pack = table.pack }, table
function lists.concat(list, between, first, last)
  spend(part(list, first, last))
  return work.concat(list, between, first, last or #list)
end
function lists.sort(list, isBefore)
  spend(part(list))
  work.sort(list, isBefore)
end
function lists.unpack(list, first, last)
  spend(part(list, first, last))
  return work.unpack(list, first, last or #list)
end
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

local given = { assert = assert, error = error, ipairs = ipairs, select = select, tostring = tostring, type = type }
-- It may have to pass a thousand places that were emptied.
function given.next(list, key)
  spend(20)
  return next(list, key)
end
function given.pairs(list) return given.next, list end
function given.tonumber(value, ...)
  if type(value) == "string" then spend(#value) end
  return tonumber(value, ...)
end
function given.CombineStrings(...)
  spend(100 * select("#", ...))
  return say(...)
end

-- Each script has its own, so that none changes pi for the others.
local function copy(original)
  local made = {}
  for name, value in pairs(original) do made[name] = value end
  return made
end

-- Never the object itself, whose type would lead to all others.
local function thing(host, index)
  local function does(what, steps)
    return function(...)
      spend(steps)
      act(host, index, what, ...)
    end
  end
  local show = does(1, 200)
  return { show = function(on) show(on and 1 or 0) end, move = does(2, 50), turn = does(3, 50), play = does(4, 20000) }
end

-- With an open list a single step could copy thousands of values.
local function read(text, name, env)
  if hasOpenList(text) then error("scripts do without '...'", 0) end
  local run, fault = load(text, name, "t", env)
  return run or error(fault, 0)
end

-- Runs a script for the host of that number and returns its hooks.
return function(isAlone, isFirst, host, text, chunk, ...)
  if isAlone then most = plenty end -- the wasteful ones are gone with their arena
  if isFirst then spent = 0 end
  local env, modules = copy(given), {}
  env.math, env.string, env.table = copy(math), copy(string), copy(lists)
  env.self = thing(host, 0)
  for index, name in ipairs { ... } do env[name] = thing(host, index) end
  function env.time() return act(host, 0, 0) end
  function env.print(value)
    spend(20000)
    log(tostring(value))
  end
  function env.require(name)
    if modules[name] == nil then modules[name] = read(source(name) or error("there is no module " .. name, 2), name, env)() or true end
    return modules[name]
  end
  read(text, chunk, env)()
  return counted(env.awake), counted(env.start), counted(env.update), counted(env.ondestroy), counted(env.onenable), counted(env.ondisable)
end
