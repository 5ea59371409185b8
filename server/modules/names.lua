-- What players may call themselves and their teams, by the rules that the game itself has: Latin letters of all languages,
-- digits, underscores and spaces, and no banned word.
local nk = require("nakama")
local names = {}

local banned = {}
for line in string.gmatch(nk.file_read("badWords.txt"), "[^\r\n]+") do
  local word = string.match(line, "^%s*(.-)%s*$")
  if word ~= "" and string.sub(word, 1, 1) ~= "#" then table.insert(banned, word) end
end

local function length(text) return #string.gsub(text, "[\128-\191]", "") end -- in letters, not bytes

local function isBanned(word)
  local small, isLong = string.lower(word), length(word) >= 5
  for _, bad in ipairs(banned) do
    if small == bad or isLong and length(bad) >= 5 and string.find(small, bad, 1, true) then return true end
  end
  return false
end

-- The letters of other languages, up to U+024F, without the signs among them that nobody sees.
local latin = {"\194[\161-\172\174-\191]", "[\195-\200][\128-\191]", "\201[\128-\143]"}

function names.isFine(text, least, most)
  if type(text) ~= "string" or #text > 2 * most then return false end
  local plain = text
  for _, letter in ipairs(latin) do plain = string.gsub(plain, letter, "a") end
  if string.find(plain, "[^%w_ ]") or #plain < least or #plain > most then return false end
  if least > 0 and not string.find(plain, "[^ ]") then return false end
  for word in string.gmatch(text, "[^ ]+") do
    if isBanned(word) then return false end
  end
  return true
end

return names
