-- A player's record: the last level as score, all stars as subscore, and the team that he plays in.
local nk = require("nakama")
local boards = require("boards")
local input = require("input")

nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "table")
  local region, level, stars = sent.leaderboardId, input.count(sent.score), input.count(sent.subScore)
  if not boards.isRegion[region] then input.refuse("There is no such region.") end
  if stars > 3 * level then input.refuse("Nobody has so many stars at that level.") end
  if type(sent.metadata) ~= "table" then sent.metadata = nil end -- the old one stays
  for _, board in ipairs({boards.world, region}) do
    nk.leaderboard_record_write(board, context.user_id, context.username, level, stars, sent.metadata)
  end
  return "success"
end, "rpc_write_record")

-- Other boards keep other things there.
local playerBoards = "'" .. boards.world .. "', '" .. table.concat(boards.regions, "', '") .. "'"

nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "table")
  if type(sent.metadata) ~= "table" then input.refuse("There is no metadata.") end
  nk.sql_exec("UPDATE leaderboard_record SET metadata = $1 WHERE owner_id = $2 AND leaderboard_id IN (" .. playerBoards .. ")",
    {nk.json_encode(sent.metadata), context.user_id})
  return "success"
end, "rpc_update_record_metadata")
