-- Runs what is sent, so that a test can compare how servers answer modules.
local nk = require("nakama")

local function run(context, payload)
  local f, reason = loadstring(payload)
  if not f then error({reason, 3}) end
  setfenv(f, setmetatable({nk = nk, context = context}, {__index = _G}))
  return f()
end

nk.register_rpc(function(context, payload)
  local result = run(context, payload)
  return type(result) == "table" and nk.json_encode(result) or tostring(result)
end, "probe")
nk.register_rpc(run, "probe_plain")
