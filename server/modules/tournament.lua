-- The teams' tournament, which only testers see. In each round teams play for the stars that their members win. Each member
-- then has his team's place waiting, with its prize for the first ones, until he claims it.
local nk = require("nakama")
local input = require("input")
local players = require("players")

local teams, members = "TEAM_TOURNAMENT", "TEAM_TOURNAMENT_PLAYERS"
for _, board in ipairs({teams, members}) do nk.leaderboard_create(board, true, "desc", "set", "0 16 * * 1") end

local week = 7 * 24 * 3600
local mostStars = 30 -- that a game sends at once
local places = 20 -- that are listed
local prizes = 5

-- A round is named by the second in which it ends.
local function currentRound() return nk.leaderboards_get_id({teams})[1].next_reset end

local function record(board, owner)
  local _, found = nk.leaderboard_records_list(board, {owner}, 1)
  return found[1]
end

-- --- who stands where

local function byScore(a, b)
  if a.score ~= b.score then return a.score > b.score end
  return a.owner_id < b.owner_id
end

local function membersOf(team) -- also who has no stars yet
  local ids, list, stars = {}, {}, {}
  for _, one in ipairs(nk.group_users_list(team.id, 100, nil)) do
    if one.state <= 2 then
      table.insert(ids, one.user.user_id)
      table.insert(list, {owner_id = one.user.user_id, username = players.name(one.user)})
    end
  end
  local _, found = nk.leaderboard_records_list(members, ids, 1)
  for _, one in ipairs(found) do
    if one.metadata.team == team.id then stars[one.owner_id] = one.score end
  end
  local sum = 0
  for _, one in ipairs(list) do
    one.score = stars[one.owner_id] or 0
    sum = sum + one.score
  end
  table.sort(list, byScore)
  for rank, one in ipairs(list) do one.rank = rank end
  return list, sum
end

local function listed(one, rank) return {owner_id = one.owner_id, username = one.username, score = one.score, rank = rank} end

local function standings(team) -- the best, and the player's own
  local list, isIn = {}, false
  for rank, one in ipairs(nk.leaderboard_records_list(teams, nil, places)) do
    list[rank] = listed(one, rank)
    isIn = isIn or one.owner_id == team.id
  end
  local own = not isIn and record(teams, team.id)
  if own then table.insert(list, listed(own, own.rank)) end
  return list
end

-- --- results. A round is settled when somebody asks: the server may have been off when it ended.

local function prize(player) return {collection = "team_tournament", key = "team_rank", user_id = player} end -- he claims it there
local function note(player, value, version) -- the last round in which he has won stars, and for whom
  return {collection = "team_tournament", key = "player", user_id = player, value = value, version = version,
    permission_read = 0, permission_write = 0}
end
local function read(object)
  local found = nk.storage_read({object})[1]
  if not found then return {}, "*" end
  local isForged = object.permission_write == 0 and found.permission_write ~= 0 -- by the player, who can't write notes
  return isForged and {} or found.value, found.version
end

local function place(team, round)
  for rank, one in ipairs(nk.leaderboard_records_list(teams, nil, 100, nil, round)) do
    if one.owner_id == team then return rank end
  end
end

local function settle(player, round)
  for _ = 1, 20 do
    local last, version = read(note(player))
    if not last.round or last.round >= round then return end
    local rank, changes = place(last.team, last.round), {note(player, {}, version)}
    if rank and (rank <= prizes or read(prize(player)).is_claimed ~= false) then -- one that waits stays until the next
      local won = prize(player)
      won.value = {team_id = last.team, team_rank = rank, is_claimed = false, is_old = false}
      table.insert(changes, won)
    end
    if pcall(nk.storage_write, changes) then return end -- else another call has done it
  end
end

-- --- what testers call

nk.register_rpc(function(context, payload)
  local player, round = context.user_id, currentRound()
  local stars, team = input.count(input.read(payload, "table").score), players.team(player)
  if stars < 1 or stars > mostStars then input.refuse("Nobody has so many stars to send.") end
  if not team then error({"There is no team to win them for.", 9}) end
  settle(player, round)
  local own = record(members, player)
  if own and own.metadata.team ~= team.id then -- what he won for another team stays behind
    nk.leaderboard_record_delete(members, player)
    own = nil
  end
  nk.leaderboard_record_write(members, player, "", (own and own.score or 0) + stars, 0, {team = team.id})
  nk.storage_write({note(player, {round = round, team = team.id})})
  for _ = 1, 20 do -- team mates may send theirs at this moment
    local _, sum = membersOf(team)
    nk.leaderboard_record_write(teams, team.id, team.name, sum, 0, {})
    if select(2, membersOf(team)) == sum then break end
  end
  local now = record(teams, team.id)
  return nk.json_encode(listed(now, now.rank))
end, "rpc_send_score_team_tournament")

local function answer(list) return #list == 0 and "[]" or nk.json_encode(list) end -- an empty table would become {}

nk.register_rpc(function(context)
  local team = players.team(context.user_id)
  if not team then return '{"tournament":[],"my_team":[]}' end
  return '{"tournament":' .. answer(standings(team)) .. ',"my_team":' .. answer((membersOf(team))) .. "}"
end, "rpc_get_team_tournament_records")

nk.register_rpc(function(context)
  local round, team = currentRound(), players.team(context.user_id)
  settle(context.user_id, round)
  if not team then return "null" end
  local against, mates = {team.id}, {}
  for _, one in ipairs(standings(team)) do
    if one.owner_id ~= team.id then table.insert(against, one.owner_id) end
  end
  for i, one in ipairs((membersOf(team))) do mates[i] = one.owner_id end
  return nk.json_encode({timestamp = round - week, end_time = round, expiry = round, bucket_id = tostring(round),
    bucket_teams = against, team_players = mates})
end, "rpc_get_team_tournament_data")

nk.register_rpc(function(context)
  settle(context.user_id, currentRound())
  local won = read(prize(context.user_id))
  return won.is_claimed == false and nk.json_encode(won) or "null"
end, "rpc_get_unclaimed_team_tournament_reward")
