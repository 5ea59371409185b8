-- What players ask the server itself, and not these modules, is judged here before it is done.
local nk = require("nakama")
local input = require("input")
local names = require("names")
local players = require("players")
local teams = require("teams")

local NOT_FOUND, NOT_NOW = 5, 9 -- codes of errors

local function judge(call, by)
  nk.register_req_before(function(context, payload)
    by(context, payload)
    return payload
  end, call)
end

local function needNoOther(team, player)
  local own = players.team(player)
  if own and own.id ~= team then error({"This player has a team.", NOT_NOW}) end
end

local function isInOrAsks(team, player) -- those whom the team has banned aren't listed
  for _, one in ipairs(nk.user_groups_list(player, 100)) do
    if one.group.id == team then return true end
  end
  return false
end

local function countMembers(sent) teams.members(input.id(sent.group_id)) end -- the server's own count may be wrong

judge("JoinGroup", function(context, sent)
  needNoOther(sent.group_id, context.user_id)
  countMembers(sent)
end)

judge("AddGroupUsers", function(context, sent)
  for _, player in ipairs(sent.user_ids or {}) do
    if not isInOrAsks(sent.group_id, input.id(player)) then error({"This player hasn't asked to join.", NOT_NOW}) end
    needNoOther(sent.group_id, player)
  end
  countMembers(sent)
end)

for _, call in ipairs({"KickGroupUsers", "BanGroupUsers"}) do
  judge(call, function(_, sent) countMembers(sent) end)
end

judge("UpdateAccount", function(context, sent)
  if sent.username and sent.username ~= context.username then input.refuse("User names stay as they are.") end
  if sent.display_name and not names.isFine(sent.display_name, 3, 15) then input.refuse("Nobody can be called so.") end
end)

judge("DeleteAccount", function(context) -- with it the server deletes the teams that he leads
  for _, own in ipairs(nk.user_groups_list(context.user_id, 100)) do teams.leave(context, own.group.id) end
end)

-- Teams are founded and changed by modules, which see to more. Friends come from the social network. What is stored is read
-- by its name.
for _, call in ipairs({"CreateGroup", "UpdateGroup", "AddFriends", "ListStorageObjects"}) do
  judge(call, function() error({"Players can't ask for this.", NOT_FOUND}) end)
end

-- What the server notes for itself is told by its permission. Requests for lives are read for all mates at once.
judge("WriteStorageObjects", function(_, sent)
  for _, object in pairs(sent.objects or {}) do
    if object.permission_write == 0 then input.refuse("Only the server keeps such notes.") end
    if object.key == "freePlayRequest" and #(object.value or "") > 2000 then input.refuse("This request is too long.") end
  end
end)

judge("ReadStorageObjects", function(_, sent) -- a few calls for thousands of long ones would fill the server's memory
  if #(sent.object_ids or {}) > 20 then input.refuse("These are too many at once.") end
end)
