/*
 * Shows the next stage and the player's rank on the map, and opens the level window and the boards
 * from there. The stage seen last is stored, and its difference from the real progress is what
 * makes a stage new; the old number stays on the button until the celebration or a tap updates it.
 * Ranks come from the league manager after unsent stages have been sent. Opening a board is a race
 * between the server's answer and a time limit, which share one waiting turn.
 */
#include "online/league/ChampionUI.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/flyins/InOutManager.h"
#include "app/popups/WindowManager.h"
#include "engine/Tween.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/MapButton.h"
#include "map/PlayerIconMove.h"
#include "online/backend/NakamaInitializer.h"
#include "online/league/ChampionController.h"
#include "online/league/ChampionData.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "online/league/board/ChampionLeaderboard.h"

DESCRIBE(ChampionUI, StageBtn, RankBtn, StageTxt, RankTxt, StageParticle, RankParticle, levelEndInOutTimeout, Rank,
         SetRank, StageOnClick, RankOnClick, IsStageNew)

static constexpr Stored<int> shownStage{"championStageShown"};  // as players count them

static NakamaChampionsLeagueManager& League() { return *NakamaInitializer::Instance->ChampionsLeagueManager; }

// What can be tapped there.
class LeagueButton : public MapButton {
 public:
  Event<> Tapped;

 private:
  void Tap() override {
    if (!CanBeTapped()) return;
    ButtonListenerManager::PlayButtonSound();
    Tapped.Raise();
  }
};
DESCRIBE(LeagueButton, companion, Reach, Tapped, Tap)

void ChampionUI::OnEnabled() {
  ChampionData::LevelIndex.Changed().Add(this, [this](int) { UpdateStageText(); });  // another device was further
  // If stage 3 was seen last and the progress is now 4, the button still says 3, so that
  // CelebrateStage can change it before the player's eyes.
  ShowStage(IsStageNew() ? std::max<int>(1, shownStage) : ChampionData::Progress());
  ShowRank();
}

// --- the next stage
bool ChampionUI::IsStageNew() const { return shownStage != ChampionData::Progress(); }

void ChampionUI::ShowStage(int stage) {
  StageTxt->Text = std::to_string(stage);
  // At stage 1 nothing has been won yet, so there is no rank to show.
  RankBtn->SetActive(stage > 1);
}
void ChampionUI::UpdateStageText() {
  // From here on IsStageNew is false, so this stage isn't celebrated any more.
  shownStage = ChampionData::Progress();
  ShowStage(shownStage);
}

static Routine WaitForFlights(float patience) {
  // Patience is counted down in seconds by the length of each frame. When it runs out the
  // celebration goes on anyway, so a flight that never ends can't block the map's turn.
  for (; !InOutManager::GetInOutFinished() && patience > 0; patience -= Time::Delta()) co_await NextFrame();
  if (patience <= 0) Log::Warning("Level end in out timed out.");
}

Routine ChampionUI::CelebrateStage() {
  co_await Run(WaitForFlights(levelEndInOutTimeout));
  Vector2 usual = StageBtn->LocalScale();
  co_await Tween::Scale(StageBtn, usual * 1.5f, 0.25f).Ease(Ease::OutQuad);
  // The number changes while the button is at its largest. If the routine is stopped before this,
  // the stage stays new and can be celebrated later.
  UpdateStageText();
  StageParticle->Play();
  co_await Tween::Scale(StageBtn, usual, 0.15f).Ease(Ease::OutBack);
  co_await Seconds(0.5f);
}

bool ChampionUI::OpenLevelPlayIfConnected() {
  if (!ChampionController::IsNetConnected()) return false;
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.ChampionLevelPlay, WindowOpenOrders::NormalPriority, false, true);
  return true;
}

void ChampionUI::StageOnClick() {
  UpdateStageText();
  StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());
  // The place after the last opened level is the league's own, where the player's figure stands.
  PlayerIconMove::Instance->TeleportToLevelButton(StaticPlayerPref::LastOpenedLevel() + 1);
  if (!OpenLevelPlayIfConnected()) ButtonListenerManager::OpenNoInternetPopup();
}

// --- the player's place
void ChampionUI::SetRank(int rank) {
  // This needs the old rank, so it comes before the exchange. From 5 to 3 is celebrated; from 0,
  // which means unknown, to 4 is just shown, as 4 isn't below 0.
  bool isBetter = rank >= 1 && rank < _rank;
  if (std::exchange(_rank, rank) == rank) return;
  if (isBetter) Run(CelebrateRank());
  else ShowRank();
}
void ChampionUI::ShowRank() { RankTxt->Text = _rank < 1 ? "-" : std::to_string(_rank); }
Routine ChampionUI::CelebrateRank() {
  co_await Run(WaitForFlights(levelEndInOutTimeout));
  RankParticle->Play();
  ShowRank();
}
Task<> ChampionUI::RefreshRank() {
  if (!ChampionController::IsNetConnected()) co_return;
  League().UpdateChampionsLeagueDataAsync().Forget();
  // The rank is asked for after this, so that stages won without a connection already count in it.
  co_await League().TellWhatIsNewAsync();
  SetRank(co_await League().GetCurrentPlayerRankIgnoreCacheAsync());
}

// --- the boards
void ChampionUI::FillLeaderboardData(const LeaderboardRecords& records, bool isFinished) {
  std::vector<ChampionSlotData> rows;
  for (auto& record : records) rows.push_back({record.Username, record.Level(), record.OwnerId});
  auto& windows = *WindowManager::Instance;
  auto board = isFinished ? windows.LeaderboardFinish : windows.LeaderboardInProgress;
  board->Get<ChampionLeaderboard>()->ShowLeaderboard(std::move(rows), isFinished);
}

void ChampionUI::RankOnClick() {
  if (!ChampionController::IsNetConnected()) FillLeaderboardData(League().RecordsCached(), false);
  else if (!loading.IsOn()) OpenBoard().Forget();
}

Task<> ChampionUI::OpenBoard() {
  // The turn ties this request to its time limit: whichever of the two ends it first may show a
  // board, and the other finds it ended.
  int turn = loading.Begin();
  Run(LosePatience(turn));
  LeaderboardRecords records;
  bool isFinished = false;
  try {
    co_await League().UpdateChampionsLeagueDataAsync();
    isFinished = (co_await League().GetCurrentPlayerRewardRankAsync()).has_value();
    if (isFinished) records = co_await League().GetRewardRecordsAsync();
  } catch (const std::exception& error) {
    Log::Warning("The league's result can't be had: {0}", error.what());
    // The error may have come after a result was found, while its records were read. Then the
    // running round's board is shown instead.
    isFinished = false;
  }
  if (!isFinished) records = co_await League().GetRecordsAsync();
  if (loading.End(turn)) FillLeaderboardData(records, isFinished);
}
// Who has waited so long sees what is known; who does something else meanwhile is left alone.
Routine ChampionUI::LosePatience(int turn) {
  static constexpr double patience = 6;
  auto& windows = *WindowManager::Instance;
  for (double end = Time::Now() + patience; loading.IsOn() && Time::Now() < end; co_await NextFrame())
    if (windows.activeWindow || !windows.IsMapTabActive()) loading.End(turn);
  // If the loop has ended the turn because of another window or tab, this fails and no board
  // opens.
  if (loading.End(turn)) FillLeaderboardData(League().RecordsCached(), false);
}
