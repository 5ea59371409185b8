-- Teams are groups whose metadata has "score", the stars of all members together, and "min_level", from which level on
-- players can join. Leaders are the superadmins.
local nk = require("nakama")
local boards = require("boards")
local input = require("input")
local names = require("names")
local players = require("players")

local places = 50
local mostListed = 50
local longestName, longestDescription = 15, 25 -- in letters

local LEADER, MEMBER = 0, 2 -- states in a group; 1 helps the leader, 3 has asked to join, 4 is banned
local NOT_FOUND, TAKEN, NOT_NOW = 5, 6, 9 -- codes of errors

local function refuseUnknownTeam() error({"Team not found or permission denied.", NOT_FOUND}) end

-- --- as players read them

local function asOverHttp(team)
  team.open = team.state == 0
  team.state, team.disable_time = nil, nil
  for _, time in ipairs({"create_time", "update_time"}) do team[time] = os.date("!%Y-%m-%dT%H:%M:%SZ", team[time]) end
  return team
end

local function find(condition, values)
  local teams = nk.sql_query("SELECT * FROM groups WHERE " .. condition, values)
  for _, team in ipairs(teams) do asOverHttp(team) end
  return teams
end

local function answer(teams)
  return #teams == 0 and "[]" or nk.json_encode(teams) -- an empty table would become {}
end

-- Games ask this for all teams of a board. Those that are gone, however they went, leave it then.
nk.register_rpc(function(context, payload)
  local ids, marks = input.read(payload, "table"), {}
  for i, id in ipairs(ids) do
    ids[i] = input.id(id)
    marks[i] = "$" .. i
  end
  if #ids == 0 then return "[]" end
  local these = " IN (" .. table.concat(marks, ", ") .. ")"
  for _, gone in ipairs(nk.sql_query([[SELECT leaderboard_id AS board, owner_id AS team FROM leaderboard_record
    WHERE leaderboard_id LIKE '%!_TEAM' ESCAPE '!' AND owner_id]] .. these ..
    " AND NOT EXISTS (SELECT 1 FROM groups WHERE id = owner_id)", ids)) do
    nk.leaderboard_record_delete(gone.board, gone.team)
  end
  return answer(find("id" .. these, ids))
end, "GroupGetById")

-- "%reds%" finds the text anywhere in a name. Whatever stands between the outer signs is plain text. The shortest names
-- come first, so one that is just the text is always among them.
nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "string")
  if #sent > 2 * longestName + 2 then return "[]" end -- before anything is sought in it: that could take minutes
  local text = string.gsub(string.gsub(sent, "^%%", ""), "%%$", "")
  local pattern = "%" .. string.gsub(text, "[%%_\\]", "\\%0") .. "%"
  return answer(find("lower(name) LIKE lower($1) ESCAPE '\\' ORDER BY length(name), name LIMIT " .. mostListed, {pattern}))
end, "GroupSearching")

local minLevel = "coalesce(CAST(metadata->>'min_level' AS integer), 0)"

nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "table")
  local level, region = input.count(sent.min), tostring(sent.location)
  return answer(find("lang_tag = $1 AND edge_count < max_count AND " .. minLevel .. " <= $2 ORDER BY " .. minLevel ..
    " DESC, edge_count DESC LIMIT " .. mostListed, {region, level}))
end, "GroupFilteringTopDown")

-- --- members

local function makeLeader(id, member)
  for _ = member.state, LEADER + 1, -1 do nk.group_users_promote(id, {member.user.user_id}) end
end

-- Leaders first. Whoever leaves by several calls at once is taken from a real server's count several times. It then lets in
-- too many, and nobody out with whom the count would fall below one. So that is set right first. Then those leave who have
-- come in beyond the last place.
local function members(id)
  local team = nk.groups_get_id({id})[1] -- read before its members: if somebody joins meanwhile, its count is left alone
  local all = nk.group_users_list(id, 100, nil)
  while #all > 0 and all[#all].state > MEMBER do table.remove(all) end
  local count = team and math.max(1, math.min(#all, team.max_count)) -- the server refuses others
  if team and team.edge_count ~= count then
    nk.sql_exec("UPDATE groups SET edge_count = $1 WHERE id = $2 AND edge_count = $3", {count, id, team.edge_count})
  end
  if #all > 0 then makeLeader(id, all[1]) end -- two may have left at the same moment, each leaving it to the other
  if #all <= places then return all end
  local surplus = {} -- fewer than the server has counted
  for i = places + 1, math.min(#all, 2 * places - 1) do table.insert(surplus, all[i].user.user_id) end
  nk.group_users_kick(id, surplus)
  return members(id)
end

nk.register_rpc(function(context, payload)
  local team, banned, cursor = input.id(input.read(payload, "string")), nil, nil
  repeat
    banned, cursor = nk.group_users_list(team, 100, 4, cursor)
    for _, one in ipairs(banned) do
      if one.user.user_id == context.user_id then return "true" end
    end
  until not cursor
  return "false"
end, "GroupCheckBan")

-- Others may change the same team at this moment, so only what was read is replaced.
local function changeMetadata(team, changes)
  for _ = 1, 20 do
    local old = nk.sql_query("SELECT metadata FROM groups WHERE id = $1", {team})[1]
    if not old then refuseUnknownTeam() end
    local metadata = nk.json_decode(old.metadata)
    for key, value in pairs(changes) do metadata[key] = value end
    local changed = nk.sql_exec("UPDATE groups SET metadata = $1 WHERE id = $2 AND metadata = $3",
      {nk.json_encode(metadata), team, old.metadata})
    if changed == 1 then return end
  end
  error("Too many change this team at once.")
end

local function updateScore(id)
  local team = nk.groups_get_id({id})[1]
  if not team then refuseUnknownTeam() end
  local ids, stars = {}, 0
  for _, member in ipairs(members(id)) do -- who has come to several at the same moment counts for one
    local player = member.user.user_id
    if (players.team(player) or {}).id == id then table.insert(ids, player) end
  end
  if #ids > 0 then
    local _, records = nk.leaderboard_records_list(boards.world, ids, 1)
    for _, record in ipairs(records) do stars = stars + record.subscore end
  end
  changeMetadata(id, {score = stars})
  for _, board in ipairs({boards.world, team.lang_tag}) do
    nk.leaderboard_record_write(boards.ofTeams(board), id, team.name, stars, stars)
  end
end

nk.register_rpc(function(context, payload)
  updateScore(input.id(input.read(payload, "string")))
  return "success"
end, "GroupUpdateScore")

-- --- leaving, founding, changing

local function leaveBoards(id) -- also the tournament's
  for _, one in ipairs(nk.sql_query("SELECT leaderboard_id AS board FROM leaderboard_record WHERE owner_id = $1", {id})) do
    nk.leaderboard_record_delete(one.board, id)
  end
end

local function delete(id)
  if nk.groups_get_id({id})[1] then nk.group_delete(id) end
  leaveBoards(id)
end

local function tryToLeave(context, id)
  local all, isLeader, leaders = members(id), false, 0
  for _, member in ipairs(all) do
    if member.state == LEADER then
      leaders = leaders + 1
      isLeader = isLeader or member.user.user_id == context.user_id
    end
  end
  if #all == 1 and all[1].user.user_id == context.user_id then
    -- From here on nobody can join.
    local closed = nk.sql_exec("UPDATE groups SET max_count = 1 WHERE id = $1 AND edge_count = 1", {id})
    if closed == 0 then error("Somebody has just joined.") end
    return delete(id)
  end
  if isLeader and leaders == 1 then makeLeader(id, all[2]) end
  nk.group_user_leave(id, context.user_id, context.username)
  members(id)
end

local function leave(context, id)
  for _ = 1, 20 do
    if pcall(tryToLeave, context, id) then return end -- else others have left at the same moment
  end
  error("Too many leave this team at once.")
end

nk.register_rpc(function(context, payload)
  leave(context, input.id(input.read(payload, "table").group_id))
  return "success"
end, "GroupLeaving")

local function descriptionOf(sent)
  if sent.description and not names.isFine(sent.description, 0, longestDescription) then
    input.refuse("No team can say this.")
  end
  return sent.description
end

nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "table")
  if not boards.isRegion[sent.lang] then input.refuse("There is no such region.") end
  if not names.isFine(sent.name, 3, longestName) then input.refuse("No team can be called so.") end
  local metadata = {score = 0, min_level = input.count((input.optional(sent.metadata, "table") or {}).min_level)}
  local description, emblem = descriptionOf(sent), input.optional(sent.avatar_url, "string")
  local name = string.gsub(sent.name, " +", " ") -- as the game sends it
  local isDone, team = pcall(nk.group_create, context.user_id, name, context.user_id, sent.lang, description or "",
    emblem or "", sent.open == true, metadata, places)
  -- Others are sought only now: somebody may found one at the same moment.
  if #find("lower(trim(name)) = lower(trim($1))", {name}) > (isDone and 1 or 0) then
    if isDone then nk.group_delete(team.id) end
    error({"There is a team of that name.", TAKEN})
  end
  if not isDone then error(team, 0) end
  -- He leaves all others, also those that he has asked to join. Of several that he founds at the same moment the last stays.
  local all, latest = nk.user_groups_list(context.user_id, 100), nil
  for _, one in ipairs(all) do
    if one.state == LEADER then latest = one.group.id end
  end
  local isLatest = latest == team.id
  for _, one in ipairs(all) do
    if (one.group.id ~= team.id) == isLatest then pcall(leave, context, one.group.id) end
  end
  local founded = isLatest and find("id = $1", {team.id})[1]
  if not founded then error({"This player has founded another team meanwhile.", NOT_NOW}) end
  return nk.json_encode(founded)
end, "GroupCreationWithValues")

nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "table")
  local mayChange = false
  for _, mine in ipairs(nk.user_groups_list(context.user_id, 100)) do
    mayChange = mayChange or mine.group.id == sent.group_id and mine.state < MEMBER
  end
  if not mayChange then refuseUnknownTeam() end
  local level = (input.optional(sent.metadata, "table") or {}).min_level
  if level then input.count(level) end
  local isOpen = input.optional(sent.open, "boolean")
  local description = descriptionOf(sent) or ""
  local emblem = input.optional(sent.avatar_url, "string") or ""
  if sent.description == "" then -- which leaves it as it is below
    nk.sql_exec("UPDATE groups SET description = '' WHERE id = $1", {sent.group_id})
  end
  if description ~= "" or emblem ~= "" or isOpen ~= nil then
    nk.group_update(sent.group_id, context.user_id, "", "", "", description, emblem, isOpen, nil, 0)
  end
  if level then changeMetadata(sent.group_id, {min_level = level}) end
  return "success"
end, "GroupUpdating")

return {members = members, updateScore = updateScore, leaveBoards = leaveBoards, leave = leave}
