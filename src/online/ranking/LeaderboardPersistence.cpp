/*
 * Keeps lists of records as encrypted JSON in files and reads them back, logging failures instead
 * of passing them on.
 */
#include "online/ranking/LeaderboardPersistence.h"

#include "engine/Log.h"
#include "engine/Storage.h"
#include "foundation/prefs/EncryptionTool.h"

void LeaderboardPersistence::SaveLeaderboard(const LeaderboardRecords& records, const std::string& file) try {
  Files::Write(file, EncryptionTool::EncryptString(TumbixLeaderboardRecord::ListToJson(records)));
} catch (const std::exception& error) {
  Log::Warning("A leaderboard can't be kept: {0}", error.what());
}
LeaderboardRecords LeaderboardPersistence::LoadLeaderboard(const std::string& file) try {
  if (!Files::Exists(file)) return {};
  // Reading, decrypting and parsing share one handler: whichever of them throws, the caller gets
  // an empty list, as without a file.
  return TumbixLeaderboardRecord::ListFromJson(EncryptionTool::DecryptString(Files::Read(file)));
} catch (const std::exception&) {
  Log::Info("Leaderboard not found at {0}\nReturning default...", file);
  return {};
}
