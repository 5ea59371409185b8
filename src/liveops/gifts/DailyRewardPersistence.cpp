/*
 * Keeps the awards as encrypted JSON in a single file, and Load undoes the steps of Save in
 * reverse order. Exceptions in either end here as a warning, so a caller goes on with an empty
 * list or without the stored days.
 */
#include "liveops/gifts/DailyRewardPersistence.h"

#include "engine/Log.h"
#include "engine/Storage.h"
#include "foundation/prefs/EncryptionTool.h"

using AwardList = DailyRewardPersistence::AwardList;
DESCRIBE(AwardList, awardsPerDay)

static constexpr auto file = "dailyRewards";

std::vector<Award> DailyRewardPersistence::Load() {
  // No file is a normal state, as after Clear, so it brings no warning.
  if (!Files::Exists(file)) return {};
  try {
    return FromJson<AwardList>(EncryptionTool::DecryptString(Files::Read(file))).awardsPerDay;
  } catch (const std::exception& error) {
    Log::Warning("The calendar's past days can't be read: {0}", error.what());
    return {};
  }
}

void DailyRewardPersistence::Save(std::vector<Award> awards) try {
  Files::Write(file, EncryptionTool::EncryptString(ToJson(AwardList{std::move(awards)})));
} catch (const std::exception& error) {
  Log::Warning("The calendar's past days can't be stored: {0}", error.what());
}

void DailyRewardPersistence::Clear() { Files::Delete(file); }
