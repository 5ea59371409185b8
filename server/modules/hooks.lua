-- What players ask the server itself, and not these modules, is judged here before it is done.
local nk = require("nakama")
local input = require("input")
local names = require("names")
local players = require("players")
local teams = require("teams")

local mostUsers = 100 -- in one call: a leader may reject all who ask to join
local mostKept = 50 -- the game and its server have six for each player
local mostSaid = 60 -- messages and joins in a minute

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

local function needFew(list, most) -- a few calls for thousands would keep the server busy, or fill its memory
  if #(list or {}) > most then input.refuse("These are too many at once.") end
end

local function countMembers(sent) teams.members(input.id(sent.group_id)) end -- the server's own count may be wrong

judge("JoinGroup", function(context, sent)
  needNoOther(sent.group_id, context.user_id)
  countMembers(sent)
end)

judge("AddGroupUsers", function(context, sent)
  needFew(sent.user_ids, mostUsers)
  for _, player in ipairs(sent.user_ids or {}) do
    if not isInOrAsks(sent.group_id, input.id(player)) then error({"This player hasn't asked to join.", NOT_NOW}) end
    needNoOther(sent.group_id, player)
  end
  countMembers(sent)
end)

for _, call in ipairs({"KickGroupUsers", "BanGroupUsers", "PromoteGroupUsers"}) do
  judge(call, function(_, sent)
    needFew(sent.user_ids, mostUsers)
    countMembers(sent)
  end)
end

judge("UpdateAccount", function(context, sent)
  if sent.username and sent.username ~= context.username then input.refuse("User names stay as they are.") end
  if sent.display_name and not names.isFine(sent.display_name, 3, 15) then input.refuse("Nobody can be called so.") end
end)

judge("DeleteAccount", function(context) -- with it the server deletes the teams that he leads
  for _, own in ipairs(nk.user_groups_list(context.user_id, 100)) do
    teams.leave(context, own.group.id)
    pcall(teams.updateScore, own.group.id) -- fails if he was the last one there
  end
end)

judge("DeleteGroup", function(context, sent)
  for _, own in ipairs(nk.user_groups_list(context.user_id, 100, 0)) do -- that he leads
    if own.group.id == input.id(sent.group_id) then teams.leaveBoards(own.group.id) end
  end
end)

-- Teams are founded and changed by modules, which see to more. Friends come from the social network. What is stored is read
-- by its name.
for _, call in ipairs({"CreateGroup", "UpdateGroup", "AddFriends", "ListStorageObjects"}) do
  judge(call, function() error({"Players can't ask for this.", NOT_FOUND}) end)
end

-- What the server notes for itself is told by its permission. Requests for lives are read for all mates at once.
judge("WriteStorageObjects", function(context, sent)
  local kept = nk.sql_query("SELECT count(*) AS number FROM storage WHERE user_id = $1", {context.user_id})[1].number
  if kept + #(sent.objects or {}) > mostKept then input.refuse("Nobody has so much to store.") end
  for _, object in pairs(sent.objects or {}) do
    if object.permission_write == 0 then input.refuse("Only the server keeps such notes.") end
    if object.key == "freePlayRequest" and #(object.value or "") > 2000 then input.refuse("This request is too long.") end
  end
end)

judge("ReadStorageObjects", function(_, sent) needFew(sent.object_ids, 20) end)

-- --- what comes over an open line

-- The game has no use for these. They stay in the server's memory, or fill its log when they fail.
for _, call in ipairs({"MatchCreate", "MatchmakerAdd", "PartyCreate", "StatusFollow"}) do
  nk.register_rt_before(function() input.refuse("Players can't ask for this.") end, call)
end

for _, call in ipairs({"ChannelJoin", "ChannelMessageSend", "ChannelMessageUpdate"}) do
  nk.register_rt_before(function(context, sent)
    local join = sent.channel_join
    if join and join.type == 2 then input.refuse("Players talk in their teams.") end -- each would get news of it
    local minute, said = math.floor(nk.time() / 60000), nk.localcache_get(context.user_id)
    local count = said and said.minute == minute and said.count or 0
    if count >= mostSaid then input.refuse("These are too many messages.") end
    nk.localcache_put(context.user_id, {minute = minute, count = count + 1})
    return sent
  end, call)
end
