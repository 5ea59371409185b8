/*
 * Decides what going on costs and gives, and carries it out. Once coins are paid or a video is
 * watched, PlayOnFunc closes the windows, sets the moves, gives the balls and starts Resume. That
 * closes what offers are left, takes back what the loss did to sound and picture, and only then
 * changes the game state. Price and balls both follow the fail count, so it must not change
 * between the offer and GiveBalls.
 */
#include "level/endings/PlayOn.h"

#include "ads/AdsManager.h"
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "foundation/common/TweenSequence.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/Clock.h"
#include "level/balls/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/TopBarAnimationManager.h"
#include "level/tools/BoosterManager.h"

// --- what each time costs and gives
bool PlayOn::IsVideoOffered() {
  return AdsManager::IsRewardedVideoReady() && GameRelevantDatas::Instance->GetPlayOnStatus();
}
int PlayOn::MovesForVideo() {
  static constexpr int withoutSegment = 3;
  // A segment below 1 counts as none and gets the fixed 3 moves.
  return LevelAnalytics::CurrentSegmentID.Ask() >= 1 ? LevelAnalytics::PlayOnMovesCount.Ask() : withoutSegment;
}
int PlayOn::PriceOf(int stage) {
  auto& prices = EditorClassInitializer::Instance->GetCurrentConceptEconomySink(StaticPlayerPref::CurrentLevel());
  // Whatever isn't stage 1 or 2 gets the third price, 0 included; callers check the range where it
  // matters.
  return stage == 1 ? prices.playOn1 : stage == 2 ? prices.playOn2 : prices.playOn3;
}

static const Stored<int> playOnFirst{"PlayOnFirst"};            // 1 once the free one is used
static const Stored<int> fiveBallTutorial{"FiveBallTutorial"};  // tutorials can ask whether that has been

bool PlayOn::IsFree() { return playOnFirst == 0; }
bool PlayOn::TakeFreeOne() {
  // Test and mark go together: the first call uses the free one up and returns true, later calls
  // return false, and the caller then has to ask for payment.
  if (!IsFree()) return false;
  fiveBallTutorial = 1;
  playOnFirst = 1;
  Log::Info("QA | PlayOn used (PlayOnFirst).");
  return true;
}

void PlayOn::ShowReward(const std::vector<Ref<Object>>& rewards, int stage) {
  // Stages count from 1 and the list from 0: stage 2 shows entry 1 and hides the others. A stage
  // without an entry hides them all.
  for (int i = 0; i < int(rewards.size()); ++i)
    if (rewards[i]) rewards[i]->SetActive(i == stage - 1);
}

static void GiveBall(GiftType kind) {
  BallManager::Instance->TrySpawnBallByTypeAtRandomPosition(NameOf(kind), "Normal");
  BoosterManager::ReportUse(kind);
}
void PlayOn::GiveBalls(int stage) {
  if (stage == 3) GiveBall(GiftType::Bomb);
  if (stage == 2 || stage == 3) GiveBall(GiftType::Rocket);
}

Ref<Object> PlayOn::Popup() {
  auto& windows = *WindowManager::Instance;
  return SceneManagement::IsInChampionLevel() ? windows.championsPlayOn : windows.levelLoseCrownPopup;
}

// Raises the event of the shop's own button, without a sender, so that its listeners act as after
// a press.
void PlayOn::OpenStore() { Pressed(Buttons::Button_Inapp_Show).Raise({}); }

// --- back into the level
void PlayOn::PlayOnFunc(int playOnMoves, bool fromRewarded) {
  auto play = GameRelevantDatas::Instance;
  // Only a video moves the date and the counter; going on for coins leaves them alone.
  if (fromRewarded) {
    StaticPlayerPref::SetPlayOnRewardedUseDate(Clock::Now());
    play->UpdatePlayOnCounter();
    EventManager::AdjustEvent(Milestone::PlayOnVideo);
    LevelAnalytics::BallEarned.Raise("RewardedVideoPlayOn", "ExtraThreeBalls");
  }
  WindowManager::Instance->CloseAllWindows();
  // With moves left IsNeeded turns false at once, although the state stays Lose until Resume is
  // through. That is what stops a second press in between from paying again.
  play->SetMoveAmount(playOnMoves);
  GiveBalls(play->FailCount);
  CloseLoseLevelPlayOnAgain();
}

void PlayOn::CloseOffers() {
  auto& windows = *WindowManager::Instance;
  // Offers that don't exist or aren't shown are passed over, so this can also run after all
  // windows have been closed.
  for (auto& offer : {windows.playOnWithLottery, windows.playOnLottery, windows.levelLosePopup, Popup()})
    if (offer && offer->IsActiveInTree()) windows.CloseWindow(offer);
}

// Touches neither the moves nor the game state. It also runs when the last goal is met during the
// offer, and the state must then stay Win; Resume sets its own state afterwards.
void PlayOn::TakeLossBack() {
  auto hud = GameUIManager::Instance;
  hud->CloseInGameTopBarCoin();
  hud->StopOutOfMovesCor();
  AudioManager::Instance->StopSound(GameAudioNames::GameFailed);
  AudioManager::Instance->GameSound();
  GameRelevantDatas::Instance->GameFailedSceen(true);
  auto scenes = SceneManagement::Instance;
  for (auto& bar : scenes->LevelLoseDisappearingObjects)
    if (auto movement = bar->Get<TweenSequence>()) movement->StartSequence(0);
  TopBarAnimationManager::React(LambReaction::SadToWorried);
  scenes->StartZoomCamera(5, true);
}

static Routine Resume() {
  auto& windows = *WindowManager::Instance;
  auto offer = windows.playOnWithLottery;
  if (offer && offer->IsActiveInTree()) {
    co_await EndOfFrame();
    auto movement = offer->Get<TweenSequence>();
    // An offer without a movement costs no time beyond the end of the frame.
    co_await Seconds(movement ? movement->GetSequenceDuration(1) : 0);
  }
  PlayOn::CloseOffers();
  if (!GameRelevantDatas::Instance || GameStateManager::IsWon()) co_return;  // left or won meanwhile
  PlayOn::TakeLossBack();
  // Leaving the state Lose also ends the watch for a late win that was set up when the offer came.
  GameStateManager::Instance->SetGameState(GameState::Resume);
  auto bar = windows.topBar ? windows.topBar->Get<TweenSequence>() : nullptr;
  if (bar) bar->StartSequence(0);
}
// Runs on the level's display, because the popups that call it close meanwhile.
Running PlayOn::CloseLoseLevelPlayOnAgain() { return GameUIManager::Instance->Run(Resume()); }

bool PlayOn::IsNeeded() {
  auto play = GameRelevantDatas::Instance;
  return play && play->MoveAmount == 0 && GameStateManager::Instance->CurrentGameState == GameState::Lose;
}

// --- buttons of the popups that offer it once more
static auto again = Pressed(Buttons::Button_PlayOn_Again).Always([](Ref<Object>) {
  // Has to come before the payment, so that a press after the level was won or has gone on takes
  // no coins.
  if (!PlayOn::IsNeeded()) return;
  if (!Goods::Pay(GameRelevantDatas::Instance->PlayOnPrice, "Playon")) return PlayOn::OpenStore();
  PlayOn::PlayOnFunc(PlayOn::Moves, false);
});

static auto forVideo = Pressed(Buttons::Button_Rewarded_PlayOn).Always([](Ref<Object>) {
  AdsManager::ShowRewardedVideo("PlayOn", [] {
    // Asked when the video has ended and not at the press: the level may have been won or left in
    // the meantime.
    if (PlayOn::IsNeeded()) PlayOn::PlayOnFunc(PlayOn::MovesForVideo(), true);
  });
});
