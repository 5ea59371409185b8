-- What others read of a player: as the server knows him, not as he says.
local nk = require("nakama")
local names = require("names")
local players = {}

local roles = {[0] = "SuperAdmin", "Admin", "Member"} -- by the state in a group; above are those who ask, and the banned

-- The first of his groups is what the game takes for his team. nil: he has none, or has only asked to join one.
function players.team(player)
  local first = nk.user_groups_list(player, 1)[1]
  if first and roles[first.state] then return first.group, roles[first.state] end
end

-- Beside his name on rankings.
function players.sign(player)
  local team, role = players.team(player)
  if not team then return {TeamAvatarIndex = 0, TeamUserRole = "None"} end
  local emblem = string.match(team.avatar_url, "^%d%d?%d?%d?$") -- others are no number
  return {TeamId = team.id, TeamName = team.name, TeamAvatarIndex = tonumber(emblem or 0), TeamUserRole = role}
end

-- "" if he has none that the game would take: that of a social network, or from before a word was banned.
function players.name(user)
  for _, name in ipairs({user.display_name, user.username}) do
    if names.isFine(name, 3, 15) then return name end
  end
  return ""
end

return players
