-- Lives that team mates send each other. A player's request lies in his own storage, where also stands who has sent one.
-- He takes them from there by himself.
local nk = require("nakama")
local input = require("input")
local players = require("players")

local mostLives = 5

local MEMBER = 2 -- the last state in a group that makes a member
local NOT_FOUND = 5

local function requestOf(user) return {collection = "dadiravivedor", key = "freePlayRequest", user_id = user} end

local function isMember(user, team)
  for _, one in ipairs(nk.user_groups_list(user, 100)) do
    if one.group.id == team and one.state <= MEMBER then return true end
  end
  return false
end

local function helpersOf(request) return type(request.helperIds) == "table" and request.helperIds or {} end

-- Whatever else than "success" says why there is no life.
local function send(from, to)
  local stored = nk.storage_read({requestOf(to)})[1]
  if from == to or not stored then return "no request" end
  local request = stored.value
  local helpers = helpersOf(request)
  for _, helper in ipairs(helpers) do
    if helper == from then return "sent before" end -- also to one who has left since
  end
  if not isMember(to, request.teamId) or not isMember(from, request.teamId) then return "no team mate" end
  if #helpers >= mostLives then return "full" end
  table.insert(helpers, from)
  request.helperIds = helpers
  local changed = requestOf(to)
  changed.value, changed.version = request, stored.version
  nk.storage_write({changed})
  return "success"
end

nk.register_rpc(function(context, payload)
  local to = input.id(input.read(payload, "table").ownerId)
  for _ = 1, 20 do
    local isDone, answer = pcall(send, context.user_id, to)
    if isDone then return answer end -- else somebody has changed the request at the same moment
  end
  error("Too many send lives at once.")
end, "KeySending")

local function isTime(text) -- such as "05/01/2026 09:00:00"
  if type(text) ~= "string" or #text ~= 19 then return false end
  local day, month, year, hour, minute, second = string.match(text, "^(%d%d)/(%d%d)/(%d%d%d%d) (%d%d):(%d%d):(%d%d)$")
  if not day or year == "0000" or hour > "23" or minute > "59" or second > "59" then return false end
  local noon = os.time({day = tonumber(day), month = tonumber(month), year = tonumber(year), hour = 12})
  return noon ~= nil and os.date("%d/%m/%Y", noon) == string.sub(text, 1, 10) -- else there is no such day
end

-- What the game writes in a request. Players can store anything there: that raises an error.
local function read(stored, owner)
  if not isTime(stored.timestamp) then input.refuse("This request has no time.") end
  local helpers = {}
  for i, helper in ipairs(helpersOf(stored)) do helpers[i] = input.id(helper) end
  return {timestamp = stored.timestamp, messageId = pcall(input.id, stored.messageId) and stored.messageId or "",
    ownerId = owner.user_id, ownerDisplayName = players.name(owner), teamId = stored.teamId,
    claimedCount = input.count(stored.claimedCount or 0), helperIds = helpers}
end

nk.register_rpc(function(context, payload)
  local team = input.id(input.read(payload, "table").groupId)
  if not isMember(context.user_id, team) then error({"Team not found or permission denied.", NOT_FOUND}) end
  local wanted, owners, open = {}, {}, {}
  for _, one in ipairs(nk.group_users_list(team, 100, nil)) do
    if one.state <= MEMBER then table.insert(wanted, requestOf(one.user.user_id)) end
    owners[one.user.user_id] = one.user
  end
  for _, stored in ipairs(nk.storage_read(wanted)) do
    local request = stored.value
    if request.teamId == team and #helpersOf(request) < mostLives then
      local isFine, known = pcall(read, request, owners[stored.user_id])
      if isFine then table.insert(open, known) end
    end
  end
  if #open == 0 then return '{"requests":[]}' end
  return (string.gsub(nk.json_encode({requests = open}), '"helperIds":{}', '"helperIds":[]'))
end, "GroupDistributeFreePlay")
