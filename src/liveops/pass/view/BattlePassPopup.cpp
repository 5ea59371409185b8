/*
 * Draws the season's track from the BattlePassManager and plays what has changed since it was last
 * seen. OnShown notes the old state, lets the manager complete a full stage, draws the old state
 * and starts Play, which opens the stage, drops the locks and then redraws from the store. Changes
 * of data come in through Refresh, which holds back while Play runs. Both rely on the member
 * opened: it is the count of stages shown as open, and it lags behind the stored one until the
 * animation catches up.
 */
#include "liveops/pass/view/BattlePassPopup.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/goods/GiftLabels.h"
#include "engine/Tween.h"
#include "liveops/pass/BattlePassManager.h"
#include "liveops/pass/view/BattlePassStage.h"

DESCRIBE(BattlePassPopup, activateButton, hasActivatedButton, keyProgressText, battlePassStageText, keyProgressFillBar,
         keyProgressAcorn, currentStageBackGround, raycastBlocker, chestSprites, scrollRect, stageTemplate,
         chestTemplate, inoutTemplate, hiddenByRibbons, slideDuration, slideAnimationDuration,
         progressBarAnimationDuration, lockAnimationDelay, floatDistance, floatDuration, floatSpreadDistance,
         delayBetweenInOuts, OpenedStages, OpenInfoPopup, OpenBattlePassPurchasePopup, TestScrollTween)

static BattlePassManager& Pass() { return *BattlePassManager::Instance; }

// --- what is stored
void BattlePassPopup::OnShown() {
  Pass().CheckSeason();
  opened = Pass().LastOpenedStageLevel();
  // The count of open stages and the keys needed are read before CheckForStageComplete, which
  // moves the manager on to the next stage. Afterwards the old values that the animation starts
  // from would be gone.
  int keys = Pass().CurrentStage().requiredKey;
  bool isStageUp = Pass().CheckForStageComplete();
  BattlePassManager::OnDataChanged.Add(this, &BattlePassPopup::Refresh);
  MakeRows();
  ShowStages();
  PlaceHighlight();
  if (isStageUp) ShowBar(keys, keys);
  else ShowStoredBar();
  scrollRect->SetPosition({0, GetNormalizedPositionByStageIndex(opened)});
  if (isStageUp || Pass().IsBattlePassJustPurchased) StageUpRoutine = Run(Play(isStageUp, keys));
}
void BattlePassPopup::OnDisabled() {
  // Play may be cut short before it lifts the blocker itself.
  raycastBlocker->SetActive(false);
  PopupEnums::OnDisabled();
}

void BattlePassPopup::Refresh() {
  if (StageUpRoutine.IsRunning()) return;  // which does it at its end
  // The old count is kept for comparison: it can only be higher than the new one if the track has
  // started over.
  int before = std::exchange(opened, Pass().LastOpenedStageLevel());
  MakeRows();
  ShowStages();
  PlaceHighlight();
  ShowStoredBar();
  if (opened < before) ShowTop();  // a new season
  if (Pass().IsBattlePassJustPurchased) StageUpRoutine = Run(Play(false, 0));
}

// Other levels may have another number of stages.
void BattlePassPopup::MakeRows() {
  auto rows = scrollRect->Content()->object;
  int count = int(Pass().Stages().size());
  // Rows are kept while their number fits, since SetStage fills them anew anyway. A row's place in
  // the list is its stage's index.
  if (count == int(stages.size())) return;
  for (auto& stage : stages) stage->object->Destroy();
  stages.clear();
  for (int i = 0; i < count; ++i)
    stages.push_back((Pass().IsChest(i) ? chestTemplate : stageTemplate).Create<IBattlePassStage>({}, rows));
}

void BattlePassPopup::ShowStages() {
  for (int i = 0; i < int(stages.size()); ++i) stages[std::size_t(i)]->SetStage(i);
  activateButton->SetActive(!BattlePassManager::IsPaidBattlePassBought());
  hasActivatedButton->SetActive(BattlePassManager::IsPaidBattlePassBought());
}

bool BattlePassPopup::AreLocksOn() {
  // A fresh purchase still counts as locked until DropLocks clears the flag, so the rows keep
  // their locks for the fall.
  return !BattlePassManager::IsPaidBattlePassBought() || Pass().IsBattlePassJustPurchased;
}

Sprite BattlePassPopup::GetChestSprite(int stage, bool isFree) const {
  // The paid side takes its sprite by how many earlier stages have several paid gifts. With four
  // sprites, the third such chest has two before it and gets sprite 3; the fourth would get 4 and
  // is held at 3.
  auto& all = Pass().Stages();
  auto before = std::ranges::count_if(all.begin(), all.begin() + stage,
                                      [](auto& other) { return other.paidBattlePass.size() > 1; });
  return chestSprites[isFree ? 0 : std::min(std::size_t(before) + 1, chestSprites.size() - 1)];
}

// --- the bar. The chest has no number: its stage is the one before it.
void BattlePassPopup::ShowBar(int keys, int needed) {
  // Clears the "COMPLETED" key that ShowStoredBar may have set.
  keyProgressText->Key = {};
  keyProgressText->Text = Format("{0}/{1}", keys, needed);
  keyProgressFillBar->FillAmount = float(keys) / float(std::max(needed, 1));
  // With 31 rows the number stops at 30: opened 29 gives 30, and opened 31 gives 32, which is cut
  // to 30.
  battlePassStageText->Text = std::to_string(std::clamp(opened + 1, 1, std::max(int(stages.size()) - 1, 1)));
}
void BattlePassPopup::ShowStoredBar() {
  int needed = Pass().CurrentStage().requiredKey;
  ShowBar(Pass().CurrentKeyAmount(), needed);
  // A stage that needs no acorns means there is nothing left to collect, so "0/0" is replaced and
  // the bar is full.
  if (needed > 0) return;
  keyProgressText->Key = "COMPLETED";
  keyProgressFillBar->FillAmount = 1;
}

// --- the list
// The chest is nobody's next stage: it opens with the one before it.
void BattlePassPopup::PlaceHighlight() {
  bool isShown = opened + 1 < int(stages.size());
  currentStageBackGround->object->SetActive(isShown);
  // Undoes the fade with which MoveHighlight ends the track.
  currentStageBackGround->Get<Group>()->Alpha = 1;
  if (isShown) currentStageBackGround->Offset = stages[std::size_t(opened)]->Get<Frame>()->Home();
}

float BattlePassPopup::GetNormalizedPositionByStageIndex(int index) const {
  if (stages.empty()) return 1;
  auto content = scrollRect->Content();
  float hidden = content->Area().Size().y - scrollRect->Get<Frame>()->Area().Size().y;
  // The row before the index goes to the top, so indexes 0 and 1 both give 1. With rows 200 high
  // and 5000 hidden, index 6 puts row 5 on top: 1000 + 32 pixels, so 1 - 1032 / 5000, about 0.79.
  auto above = std::size_t(std::clamp(index - 1, 0, int(stages.size()) - 1));
  float top = stages[0]->Get<Frame>()->Home().y - stages[above]->Get<Frame>()->Home().y;
  if (above > 0) top += hiddenByRibbons;
  return hidden > 0 ? std::clamp(1 - top / hidden, 0.0f, 1.0f) : 1;
}

static Routine WaitFor(Tween tween) { co_await tween; }
Running BattlePassPopup::Scroll(float from, float to, float seconds) {
  // Two slides at once would both set the position.
  slide.Stop();
  slide = Tween::Value(object, from, to, seconds, [this](float at) { scrollRect->SetPosition({0, at}); });
  return Run(WaitFor(slide.Ease(Ease::InOutQuad)));
}
void BattlePassPopup::ShowTop() {
  slide.Stop();
  scrollRect->SetPosition({0, 1});
}

Running BattlePassPopup::SlideFromChest(int stage) {
  return Scroll(0, GetNormalizedPositionByStageIndex(stage), slideAnimationDuration);
}

// --- something opens
Routine BattlePassPopup::Play(bool isStageUp, int keys) {
  raycastBlocker->SetActive(true);
  if (isStageUp) co_await Run(OpenStage(keys));
  // Asked only after the stage has opened, so a purchase that came meanwhile, which Refresh passed
  // over, still gets its falling locks.
  if (Pass().IsBattlePassJustPurchased) co_await Run(DropLocks());
  raycastBlocker->SetActive(false);
  opened = Pass().LastOpenedStageLevel();
  MakeRows();
  ShowStages();
  PlaceHighlight();
  ShowStoredBar();
}

Routine BattlePassPopup::OpenStage(int keys) {
  int stage = opened, next = Pass().LastOpenedStageLevel();
  float from = GetNormalizedPositionByStageIndex(stage), to = GetNormalizedPositionByStageIndex(next);
  if (!Pass().IsTutorialShown()) co_await SlideFromChest(next);
  else if (from != to) co_await Scroll(from, to, slideDuration);
  co_await Seconds(0.5f);
  co_await Run(DrainBar(stage, keys));
  // Raised only once the bar is empty: the rows read it through OpenedStages, and MoveHighlight
  // aims by it.
  opened = next;
  ShowStages();
  ShowStoredBar();
  co_await MoveHighlight();
}

Running BattlePassPopup::MoveHighlight() {
  auto highlight = currentStageBackGround->object;
  if (opened + 1 >= int(stages.size())) return Run(WaitFor(Tween::Fade(highlight, 0, 1)));
  auto to = stages[std::size_t(opened)]->Get<Frame>()->Home();
  return Run(WaitFor(Tween::MoveLocal(highlight, to, 1).Ease(Ease::InOutQuad)));
}

// The acorns fly to the stage's number.
Routine BattlePassPopup::DrainBar(int stage, int keys) {
  auto number = stages[std::size_t(stage)]->Number();
  auto& flights = *InOutManager::Instance;
  auto flight = flights.CreateInOut(keys, flights.PlaceOf(keyProgressAcorn), flights.PlaceOf(number),
                                    flights.battlePassAcornInOutRule);
  flight->ForEachParticleStopActions.Add(this, [number] {
    InOutManager::Instance->PerformInOutTargetAnimation(number, 0.2f, {1.15f, 1.15f});
  });
  auto flying = flight->Play();
  float step = progressBarAnimationDuration / float(std::max(keys, 1));
  // Counts down while the acorns fly: five in one second show 4/5 to 0/5, 0.2 s apart.
  for (int left = keys - 1; left >= 0; --left) {
    ShowBar(left, keys);
    co_await Seconds(step);
  }
  co_await flying;
}

Routine BattlePassPopup::DropLocks() {
  co_await Seconds(lockAnimationDelay);
  for (auto& stage : stages) stage->DropLock();
  AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassLockFall);
  co_await Seconds(0.5f);
  // Cleared after the fall, since AreLocksOn depends on it and OnShown or Refresh would otherwise
  // play it again.
  Pass().IsBattlePassJustPurchased = false;
}

// --- what was claimed
void BattlePassPopup::FlyClaimInOuts(const std::vector<GiftAmount>& gifts, Ref<Object> from) {
  AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassPopupClaim);
  Run(FlyAll(gifts, from));
}

// Several take turns at the left and the right.
Routine BattlePassPopup::FlyAll(std::vector<GiftAmount> gifts, Ref<Object> from) {
  // Worked out once before the first wait, so it doesn't matter if the row is replaced later.
  Vector2 middle = object->ToLocal(from->Position());
  for (std::size_t i = 0; i < gifts.size(); ++i) {
    // One gift rises straight up; three go to -70, 70 and -70.
    float aside = gifts.size() == 1 ? 0 : i % 2 == 0 ? -floatSpreadDistance : floatSpreadDistance;
    auto view = inoutTemplate.Create(object->ToWorld(middle + Vector2{aside, 0}), object);
    ShowGift(gifts[i], view->Get<ImageLabel>());
    Tween::MoveLocal(view, view->LocalPosition() + Vector2{0, floatDistance}, floatDuration).Ease(Ease::OutQuad);
    Tween::Fade(view, 0, floatDuration).Ease(Ease::InQuad).Then([view] { view->Destroy(); });
    co_await Seconds(delayBetweenInOuts);
  }
}

// --- windows in front of it
void BattlePassPopup::OpenInfoPopup() { Pass().OpenBattlePassInfoPopup(); }
void BattlePassPopup::OpenBattlePassPurchasePopup() { Pass().OpenBattlePassPurchasePopup(); }
