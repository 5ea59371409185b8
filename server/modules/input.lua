-- What players send is checked before it counts. They hear of a refusal as an error with code 3.
local nk = require("nakama")
local input = {}

function input.refuse(reason) error({reason, 3}) end

-- From here on all modules refuse calls over an open line. The game makes none there, and no proxy counts them.
local register = nk.register_rpc
function nk.register_rpc(answer, name)
  register(function(context, payload)
    if context.session_id then input.refuse("Modules don't answer over an open line.") end
    return answer(context, payload)
  end, name)
end

function input.read(payload, kind)
  if string.find(payload, "\\u0000", 1, true) then input.refuse("No text has this character.") end -- nor can it be stored
  local isJson, value = pcall(nk.json_decode, payload)
  if not isJson or type(value) ~= kind then input.refuse("This call wants a JSON " .. kind .. ".") end
  return value
end

-- Levels, stars and the like: whole, and no more than the game can read.
function input.count(value)
  if type(value) ~= "number" or value < 0 or value > 2147483647 or value % 1 ~= 0 then
    input.refuse("A number is missing or makes no sense.")
  end
  return value
end

-- May be left out.
function input.optional(value, kind)
  if value ~= nil and type(value) ~= kind then input.refuse("A " .. kind .. " is expected.") end
  return value
end

-- In small letters, as the server itself writes them. Long texts are turned away before anything is sought in them: that
-- could take minutes.
function input.id(value)
  local isLongEnough = type(value) == "string" and #value == 36
  local digits = isLongEnough and string.gsub(value, "%-", "") or ""
  if #digits ~= 32 or string.find(digits, "%X") then input.refuse("An id is missing or malformed.") end
  return string.lower(value)
end

return input
