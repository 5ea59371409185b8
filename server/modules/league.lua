-- The champions league: who has won all levels goes on there, stage after stage. In each round he competes with a group of
-- players who are about as far. His place in it then waits for him until he claims its prize.
local nk = require("nakama")
local input = require("input")
local players = require("players")

local stages, rounds = "CHAMPIONS_LEAGUE", "CHAMPIONS_LEAGUE_ROUND"
nk.leaderboard_create(stages, true, "desc", "set") -- how many each player has won, for good
nk.leaderboard_create(rounds, true, "desc", "set", "0 16 * * 1") -- the same for who has called in this round

local places = 20 -- in a group
local together = 10 -- stages whose players come into the same groups

-- A round is named by the second in which it ends.
local function currentRound() return nk.leaderboards_get_id({rounds})[1].next_reset end

local function records(board, players, round) -- by player, of those who have one
  local found = {}
  if #players == 0 then return found end
  local _, all = nk.leaderboard_records_list(board, players, 1, nil, round)
  for _, record in ipairs(all) do found[record.owner_id] = record end
  return found
end

-- What the server keeps for itself: groups, and for each player the last round in which he has won a stage. What he could
-- write there isn't the server's.
local function read(key, player)
  local object = nk.storage_read({{collection = "champions_league", key = key, user_id = player}})[1]
  if not object then return {}, "*" end
  return object.permission_write == 0 and object.value or {}, object.version
end
local function kept(key, player, value, version)
  return {collection = "champions_league", key = key, user_id = player, value = value, version = version,
    permission_read = 0, permission_write = 0}
end

-- --- groups

-- Players who are about as far and haven't called in this round.
local function others(player, stage, round)
  local ids, near = {}, {}
  for _, side in ipairs({">= $2 ORDER BY score", "< $2 ORDER BY score DESC"}) do
    local rows = nk.sql_query([[SELECT owner_id FROM leaderboard_record known
      WHERE leaderboard_id = $1 AND owner_id <> $3 AND NOT EXISTS (SELECT 1 FROM leaderboard_record
        WHERE leaderboard_id = $4 AND owner_id = known.owner_id AND metadata->>'group' LIKE $5)
      AND score ]] .. side .. ", owner_id LIMIT " .. places, {stages, stage, player, rounds, string.format("%d-%%", round)})
    for _, row in ipairs(rows) do table.insert(ids, row.owner_id) end
  end
  for _, record in pairs(records(stages, ids)) do table.insert(near, record) end
  local function way(record) return math.abs(record.score - stage) end
  table.sort(near, function(a, b)
    if way(a) ~= way(b) then return way(a) < way(b) end
    return a.owner_id < b.owner_id
  end)
  while #near >= places do table.remove(near) end
  return near
end

local function has(list, value)
  for _, one in ipairs(list) do
    if one == value then return true end
  end
  return false
end

-- Hundreds may come into the same groups at this moment. One of them is in after each attempt.
local function findGroup(player, stage, round)
  local kind = string.format("%d-%d", round, math.floor(stage / together))
  for _ = 1, 200 do
    local newest = read(kind)
    local number = newest.number or 1
    local id = kind .. "-" .. number
    local group, version = read(id)
    if group.players and #group.players >= places and not has(group.players, player) then
      number = number + 1
      id = kind .. "-" .. number
      group, version = read(id)
    end
    group.players = group.players or {}
    group.others = group.others or others(player, stage, round)
    if has(group.players, player) then return id end
    table.insert(group.players, player)
    if pcall(nk.storage_write, {kept(id, nil, group, version), kept(kind, nil, {number = number})}) then return id end
  end
  error("Too many come into this group at once.")
end

-- The player's record in this round. One that was written just as the last round ended names a group of that.
local function enter(player, stage, round)
  local own = records(rounds, {player}, round)[player]
  local function isOfRound() return own and string.find(own.metadata.group, string.format("%d-", round), 1, true) == 1 end
  if isOfRound() then return own end
  local group = findGroup(player, stage, round)
  own = records(rounds, {player}, round)[player] -- he may have won a stage meanwhile
  if isOfRound() then return own end
  if own then nk.leaderboard_record_delete(rounds, player) end
  return nk.leaderboard_record_write(rounds, player, "", stage, 0, {group = group})
end

-- The higher stage comes first, then who was there first.
local function standings(id, round)
  local group, before, ids, list = read(id), {}, {}, {}
  local called = records(rounds, group.players, round)
  for _, player in ipairs(group.players) do -- without those who have begun anew, and came into another group
    if called[player] and called[player].metadata.group == id then table.insert(ids, player) end
  end
  for _, other in ipairs(group.others) do
    before[other.owner_id] = other
    if #ids < places and not has(ids, other.owner_id) then table.insert(ids, other.owner_id) end
  end
  if #ids == 0 then return list end -- all have come as the round ended
  called = records(rounds, ids, round)
  for _, user in ipairs(nk.users_get_id(ids)) do -- without accounts that are gone
    local now, known = called[user.user_id], before[user.user_id]
    if now and known and now.metadata.group ~= id then -- he competes elsewhere, and can't win by a leap here
      now.score = math.min(now.score, known.score + together)
    end
    local team = now and now.metadata.team or known and known.metadata
    local record = now or known
    if record then
      table.insert(list, {owner_id = user.user_id, username = players.name(user), score = record.score,
        update_time = record.update_time, metadata = team or {}})
    end
  end
  table.sort(list, function(a, b)
    if a.score ~= b.score then return a.score > b.score end
    if a.update_time ~= b.update_time then return a.update_time < b.update_time end
    return a.owner_id < b.owner_id
  end)
  for rank, record in ipairs(list) do record.rank = rank end
  return list
end

-- --- results

-- A round is settled when somebody asks: the server may have been off when it ended. The player sees the oldest result
-- first. One with a prize stays until that is claimed, another until the next round in which he wins a stage.
local reward = {collection = "champions_league_rewards", key = "reward"} -- of the oldest, there until he claims it
local prizes = 10 -- the first places have one

local function place(player, list)
  for _, record in ipairs(list) do
    if record.owner_id == player then return record.rank end
  end
end
local function hasPrize(player, one) return (place(player, one.list) or places) <= prizes end

local function isUnclaimed(player, one)
  local object = nk.storage_read({{collection = reward.collection, key = reward.key, user_id = player}})[1]
  return object and object.value.round == one.round
end

local function result(player, round)
  for _ = 1, 20 do
    local own, version = read("player", player)
    local waiting = own.results or {own.result} -- earlier there was only one
    local oldest, hasEnded = waiting[1], own.round and own.round < round
    own.results, own.result = waiting, nil
    if oldest and not isUnclaimed(player, oldest) then table.remove(waiting, 1) end
    if hasEnded then
      local latest = {round = own.round, group = own.group, list = standings(own.group, own.round)}
      if waiting[1] and not hasPrize(player, waiting[1]) then table.remove(waiting, 1) end
      if not waiting[1] or hasPrize(player, latest) then table.insert(waiting, latest) end
      own.round, own.group = nil, nil
    end
    if not hasEnded and waiting[1] == oldest then return own end
    local changes = {kept("player", player, own, version)}
    if waiting[1] and waiting[1] ~= oldest then
      table.insert(changes, {collection = reward.collection, key = reward.key, user_id = player, value = {round = waiting[1].round}})
    end
    if pcall(nk.storage_write, changes) then return own end -- else another call has settled it
  end
  error("Too many ask for this result at once.")
end

local function unclaimed(player) return result(player, currentRound()).results[1] end

-- --- what players call

local function answer(list) return #list == 0 and "[]" or nk.json_encode(list) end -- an empty table would become {}

nk.register_rpc(function(context, payload)
  local sent, player = input.read(payload, "table"), context.user_id
  local stage = input.count(sent.score)
  local team = players.sign(player)
  local known = records(stages, {player})[player]
  local before = known and known.score or math.max(0, stage - 1)
  local round, group
  repeat -- if the round has ended meanwhile, this counts in the next one
    round = currentRound()
    local own = result(player, round)
    group = enter(player, before, round).metadata.group
    if stage > before then
      nk.leaderboard_record_write(rounds, player, "", stage, 0, {group = group, team = team})
      if own.round ~= round then nk.storage_write({kept("player", player, {round = round, group = group, results = own.results})}) end
    end
  until round == currentRound()
  if stage > before then
    nk.leaderboard_record_write(stages, player, players.name(nk.users_get_id({player})[1]), stage, 0, team)
  end
  for _, record in ipairs(standings(group, round)) do
    if record.owner_id == player then return nk.json_encode(record) end
  end
end, "rpc_write_record_cl")

local function groupOf(player, round) -- nil: he has no stage
  local known = records(stages, {player})[player]
  return known and enter(player, known.score, round).metadata.group
end

nk.register_rpc(function(context)
  local round = currentRound()
  local group = groupOf(context.user_id, round)
  return group and answer(standings(group, round)) or "[]"
end, "rpc_list_records_cl")

nk.register_rpc(function(context)
  local round = currentRound()
  local group = groupOf(context.user_id, round)
  return string.format('{"BucketIds":[%s],"Expiry":%d}', group and '"' .. group .. '"' or "", round)
end, "rpc_get_data_cl")

nk.register_rpc(function() return string.format("%d", currentRound() / 60) end, "rpc_get_iteration_cl")

nk.register_rpc(function(context)
  local won = unclaimed(context.user_id)
  local rank = won and place(context.user_id, won.list)
  if not rank then return "null" end
  return string.format('{"Rank":%d,"Expiry":%d,"BucketId":"%s"}', rank, 253402300799, won.group) -- waits for good
end, "rpc_get_winner_rank_cl")

nk.register_rpc(function(context)
  local won = unclaimed(context.user_id)
  return answer(won and won.list or {})
end, "rpc_get_reward_records_cl")

nk.register_rpc(function(context) -- for testers
  local player = context.user_id
  for _, board in ipairs({stages, rounds}) do nk.leaderboard_record_delete(board, player) end
  nk.storage_delete({{collection = "champions_league", key = "player", user_id = player},
    {collection = reward.collection, key = reward.key, user_id = player}})
  return "success"
end, "rpc_reset_player_data_cl")
