// What levels report while they are played.
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "analytics/UACustomEvents.h"
#include "app/flyins/RewardSlots.h"
#include "app/flyins/UnlimitedBooster.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "platform/analytics/LevelStarts.h"

using Events = EventManager;

// --- the start
static int CountStart(int level) {
  // Counts starts of just the level after the last opened one. With LastOpenedLevel 11, a start of
  // level 12 raises the stored counter and returns the new value, while a replay of level 5
  // returns 0 and leaves the counter alone. Asking changes the count, so call it once per start.
  if (level != StaticPlayerPref::LastOpenedLevel() + 1) return 0;
  levelStartEventStartCount = levelStartEventStartCount + 1;
  return levelStartEventStartCount;
}

void Events::LevelStartEvent(bool isMiniGameLevel) {
  MiniGameInPlay level{CurrentLevel(), StaticPlayerPref::OpenLevelRevisionNumber()};
  // A mini game brings its own number and revision. If nothing answers the question, the values of
  // the current level stay.
  if (isMiniGameLevel) level = LevelAnalytics::CurrentMiniGame.Ask().value_or(level);
  LevelStarts::Instance->Started("Level", level.Number);

  auto scenes = SceneManagement::Instance;
  // Without a SceneManagement the event still goes out, but with no text parameters.
  SendEvent("Level_Start", scenes ? Texts{{"ParameterName", Format("Crown_{0}", scenes->CrownControl)}} : Texts{},
            {{"level", level.Number},
             {"LastOpenedLevel", StaticPlayerPref::LastOpenedLevel()},
             {"StartCount", CountStart(level.Number)},
             {"RevisionNumber", level.RevisionNumber},
             {"defaultValue", 1},
             {ParameterLevelName, isMiniGameLevel ? MiniGameParameter : IsChampionParameter()}});
}

void Events::EventAssetBalance() {
  if (!IsReady()) return;
  using Key = PlayerPrefsEnums;
  auto stored = [](Key key) { return PlayerPrefsManager::GetPrefValue<int>(key); };
  auto lives = RewardSlots::CurrentLives.Ask();
  auto balance = DefaultParametersIntStringCopy({{"Coin", stored(Key::coinTotal)},
                                                 {"FreePlay", stored(Key::levelFreePlayAmount)},
                                                 {"Lives", lives.Life},
                                                 {"UnlimitedLivesInMinutes", int(lives.UnlimitedLeft.TotalMinutes())}});
  // A gift adds its stock under its own name. One that isn't a tool can add a second entry for its
  // unlimited time: 3 in stock and 15 minutes left give both the name with 3 and
  // "Unlimited…InMinutes" with 15. At 0 minutes the second entry is left out instead of being sent
  // as 0.
  for (auto& gift : stockedGifts) {
    balance.emplace_back(gift.name, stored(gift.amount));
    if (gift.IsTool()) continue;
    int minutes = UnlimitedBooster::Of(gift.unlimited).MinutesLeft();
    if (minutes > 0) balance.emplace_back(Format("Unlimited{0}InMinutes", gift.name), minutes);
  }
  SendEvent("EventAssetBalance", {}, balance);
}

// A mini game reports its start and nothing more. On other levels the balance follows, and then
// the custom events are checked, so their conditions are tried at these starts and not during mini
// games.
static auto started = LevelAnalytics::LevelStarted.Always([](bool isMiniGame) {
  Events::LevelStartEvent(isMiniGame);
  if (isMiniGame) return;
  Events::EventAssetBalance();
  UACustomEventsController::CheckEventsCanBeSent();
});

// --- in play
static auto booster = LevelAnalytics::BoosterUsed.Always([](GiftType tool, int gameField, int) {
  Events::SendEvent("booster_usage", {{"ParameterBoosterType", "Usage_Booster_" + NameOf(tool)}},
                    Events::DefaultParametersIntStringCopy({{"CurrentGameField", gameField}}));
});

// --- mini games
static auto miniGame = LevelAnalytics::MiniGamePopup.Always([](std::string status, int number) {
  Events::SendEvent("popup_minigame", {{"status", status}},
                    {{"level", number},
                     {"LastOpenedLevel", StaticPlayerPref::LastOpenedLevel()},
                     {Events::ParameterLevelName, Events::MiniGameParameter}});
});
