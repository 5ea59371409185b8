-- A player's record: the last level as score, all stars as subscore, and the team that he plays in. It only ever gets
-- better: a second phone may be far behind. His name and team are those that the server knows.
local nk = require("nakama")
local boards = require("boards")
local input = require("input")
local players = require("players")

local lastLevel = 8999 -- those above are for tests: they bring nothing

-- A player stands on the board of one region. With another language he comes to another.
local function leaveOtherRegions(player, region)
  local known = nk.sql_query("SELECT leaderboard_id AS board FROM leaderboard_record WHERE owner_id = $1", {player})
  for _, one in ipairs(known) do
    if boards.isRegion[one.board] and one.board ~= region then nk.leaderboard_record_delete(one.board, player) end
  end
end

nk.register_rpc(function(context, payload)
  local sent, player = input.read(payload, "table"), context.user_id
  local region, level, stars = sent.leaderboardId, input.count(sent.score), input.count(sent.subScore)
  if not boards.isRegion[region] then input.refuse("There is no such region.") end
  if level > lastLevel then input.refuse("There is no such level.") end
  if stars > 3 * level then input.refuse("Nobody has so many stars at that level.") end
  local _, own = nk.leaderboard_records_list(boards.world, {player}, 1)
  local old = own[1]
  if old and (level < old.score or level == old.score and stars < old.subscore) then
    level, stars = old.score, old.subscore
  end
  local name, sign = players.name(nk.users_get_id({player})[1]), players.sign(player)
  for _, board in ipairs({boards.world, region}) do
    nk.leaderboard_record_write(board, player, name, level, stars, sign)
  end
  leaveOtherRegions(player, region)
  return "success"
end, "rpc_write_record")

-- Other boards keep other things there.
local playerBoards = "'" .. boards.world .. "', '" .. table.concat(boards.regions, "', '") .. "'"

nk.register_rpc(function(context) -- when he has come to another team, or has another role
  nk.sql_exec("UPDATE leaderboard_record SET metadata = $1 WHERE owner_id = $2 AND leaderboard_id IN (" .. playerBoards .. ")",
    {nk.json_encode(players.sign(context.user_id)), context.user_id})
  return "success"
end, "rpc_update_record_metadata")
