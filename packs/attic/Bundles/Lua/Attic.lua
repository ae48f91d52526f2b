-- A rubber duck lives behind the books. Now and then it looks who is fighting.
local every, look = 20, 4
local low, high = 0.2, 1.25

function update()
  local since = time() % every
  if since > look then
    Duck.show(false)
    return
  end
  local out = math.min(1, 2 * math.sin(since / look * math.pi))
  Duck.show(true)
  Duck.move(-5.2, low + (high - low) * out, 4.5)
  Duck.turn(0, 180 + 25 * math.sin(since * 5), 0)
end
