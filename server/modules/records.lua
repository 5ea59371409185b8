-- A player's record: the last level as score, all stars as subscore, and the team that he plays in. It only ever gets
-- better: a second phone may be far behind.
local nk = require("nakama")
local boards = require("boards")
local input = require("input")

-- As others read it. The user name is one that the server has made up.
local function nameOf(context)
  local user = nk.users_get_id({context.user_id})[1]
  return user and user.display_name ~= "" and user.display_name or context.username
end

local function isLower(board, owner, level, stars)
  local _, own = nk.leaderboard_records_list(board, {owner}, 1)
  local old = own[1]
  return old and (level < old.score or level == old.score and stars < old.subscore)
end

nk.register_rpc(function(context, payload)
  local sent = input.read(payload, "table")
  local region, level, stars = sent.leaderboardId, input.count(sent.score), input.count(sent.subScore)
  if not boards.isRegion[region] then input.refuse("There is no such region.") end
  if stars > 3 * level then input.refuse("Nobody has so many stars at that level.") end
  if type(sent.metadata) ~= "table" then sent.metadata = nil end -- the old one stays
  local name = nameOf(context)
  for _, board in ipairs({boards.world, region}) do
    if not isLower(board, context.user_id, level, stars) then
      nk.leaderboard_record_write(board, context.user_id, name, level, stars, sent.metadata)
    end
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
