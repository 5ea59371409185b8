/*
 * Holds the one list of mini games and answers from it which game stands before a level and which
 * comes next. The list arrives through MiniGameRemoteData, is sifted once in SetMiniGameData and
 * then only read. Progress isn't kept in it but in the player's prefs, so each question compares
 * the two. Until a list is there, the answers are null, 0 or an empty reward.
 */
#include "level/minigames/MiniGameData.h"

#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/VersionedData.h"
#include "level/files/LevelDataHelper.h"
#include "level/minigames/MiniGameConcepts.h"

DESCRIBE(MiniGameData, MiniGameLevelNumber, MiniGameConceptName, MiniGameScriptableLevelName, MiniGameCountdownTime)
DESCRIBE(MiniGameDataList, IsUsingNewSystem, miniGame, rewards)
DESCRIBE(VersionedData<MiniGameDataList>, data, version)
DESCRIBE(MiniGameDataHandler, NextLevel, IsDue, SetData)

static std::optional<MiniGameDataList> games;  // none until remote values have come, or can't

// --- the list. Without somebody to help, a file, time or a reward there is nothing to play for.
std::string MiniGameData::FileAddress() const {
  return Format("MiniGameScriptableLevel{0}", LevelDataHelper::ParseLevelNumber(MiniGameScriptableLevelName));
}

// What fails here would leave the game without a character, a level or a running clock, so it is
// dropped before anybody can ask for it.
static bool IsPlayable(const MiniGameData& game) {
  bool isPlayable = game.MiniGameCountdownTime > 0 && MiniGameConceptSO::Has(game.MiniGameConceptName) &&
                    LevelDataHelper::ParseLevelNumberNullable(game.MiniGameScriptableLevelName);
  if (!isPlayable)
    Log::Warning("The mini game before level {0} has nobody to help, no file or no time!", game.MiniGameLevelNumber);
  return isPlayable;
}

void MiniGameDataHandler::SetMiniGameData(MiniGameDataList list) {
  if (games) return;
  bool hasReward = !list.rewards.empty() && list.rewards.front().amount > 0;
  // The list is emptied but still stored: it counts as the answer, and a later one is refused.
  if (!list.IsUsingNewSystem || !hasReward) list.miniGame.clear();
  std::erase_if(list.miniGame, [](auto& game) { return !IsPlayable(game); });
  games = std::move(list);
  Log::Info("MiniGameDataHandler | Mini Game data has been set!");
}

// The pointer leads into the stored list and holds only until MiniGameRemoteData awakes again and
// drops it.
const MiniGameData* MiniGameDataHandler::Of(int level) {
  if (!games) return nullptr;
  auto found = std::ranges::find(games->miniGame, level, &MiniGameData::MiniGameLevelNumber);
  return found == games->miniGame.end() ? nullptr : &*found;
}
const MiniGameData* MiniGameDataHandler::Current() { return Of(StaticPlayerPref::CurrentMiniGameLevel()); }

GiftAmount MiniGameDataHandler::CurrentMiniGameReward() {
  return games && !games->rewards.empty() ? games->rewards.front() : GiftAmount{};
}

// --- the player's progress
int MiniGameDataHandler::NextLevel() {
  int next = 0;
  if (!games) return next;
  for (auto& game : games->miniGame) {
    int level = game.MiniGameLevelNumber;
    // With level 10 opened last and games before 8, 11 and 15, the next is 11. After SetData(11)
    // it is 15, although level 11 isn't opened yet. The list needn't be sorted.
    bool isToCome = level > StaticPlayerPref::LastOpenedLevel() && level != StaticPlayerPref::LastOpenedMiniGameLevel();
    if (isToCome && (next == 0 || level < next)) next = level;
  }
  return next;
}

// With level 10 opened last, a game before 15 can be the next one, but it is due only when level
// 14 has been opened.
bool MiniGameDataHandler::IsDue(int level) {
  return level == StaticPlayerPref::LastOpenedLevel() + 1 && level == NextLevel();
}

void MiniGameDataHandler::SetData(int level) {
  if (level <= StaticPlayerPref::LastOpenedLevel()) return;  // restored meanwhile: the player has been further
  StaticPlayerPref::SetLastOpenedMiniGameLevel(level);
  Log::Info("MiniGameDataHandler | _lastMiniGameLevel is set to = {0}", level);
}

// --- where the list comes from: once, when remote values have come or can't
class MiniGameRemoteData : public Component {
  void OnAwake() override {
    // The list is static and outlasts this component; unless it is dropped here, SetMiniGameData
    // would refuse the new one.
    games.reset();
    auto remote = FireEventAndRemoteManager::Instance;
    remote->FetchCompleted.Add(this, &MiniGameRemoteData::OnFetchCompleted);
    // The fetch may have ended before the listener was added.
    if (remote->IsFetchCompleted()) OnFetchCompleted(remote->Status());
  }

  void OnFetchCompleted(FetchStatus status) {
    using Record = VersionedData<MiniGameDataList>;
    static constexpr auto key = "MiniGameData";
    if (status == FetchStatus::Success)
      return MiniGameDataHandler::SetMiniGameData(Record::LoadFromRemoteConfigIfNewer(key));
    if (auto local = Record::LoadFromFile(key)) MiniGameDataHandler::SetMiniGameData(local->data);
  }
};
DESCRIBE(MiniGameRemoteData)
