/*
 * Finds the tutorial of a level in a table and runs it, either as a popup that waits for input or
 * as a lesson on a tool. The built-in table comes first, and a remote one may replace it. A row's
 * index is also its Tutorial value, which finds the picture or the lesson. Both kinds share the
 * text box and the dark background, and at most one runs at a time: starting another or loading a
 * scene goes through Stop, which clears away what was shown.
 */
#include "level/hud/TutorialManager.h"

#include "app/scenes/SceneManagement.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/files/LevelDataStore.h"
#include "level/tools/ToolButton.h"

DESCRIBE(TutorialInfo, TutorialName, TutorialLevel, TutorialText)
DESCRIBE(TutorialData, LevelTutorialNumbers)
DESCRIBE(ToolLesson, Tool, Text)
DESCRIBE(TutorialManager, LevelTutorialNumbers, TutorialTexts, Pictures, Lessons, ToolBeingTaught, TutorialTextBox,
         TutorialHand, TutorialPopupsContainer, TutorialImageParent, TutorialParentTextBox, HighlightBackground,
         isInputHappened, CheckAndStartTutorial, CheckData, SetIsInputHappened, ResetIsInputHappened,
         ActivateTextPopupWithDescriptionIndex, DeactivateTextPopup, CurrentActiveTutorialPopup)

static const Table<TutorialData> builtIn{"level/hud/TutorialData.json"};
static constexpr int opening = 0, closing = 1;

// --- the table
void TutorialManager::OnAwake() {
  SceneManagement::SceneLoading.Add(this, [this](SceneType) { Stop(); });
}
void TutorialManager::OnStart() {
  // Taken before any download, so there is a table even if the remote one never comes.
  Take(*builtIn);
  if (auto levels = LevelDataStore::Instance)
    levelDownload = levels->LevelDownloadComplete.Add(this, [this](RequestResult) { TakeRemoteTable(); });
}

void TutorialManager::CheckData() {
  // An entry without a picture is allowed only for a tool that has a lesson, as it would otherwise
  // have nothing to show.
  for (auto& [what, picture] : Pictures)
    if (!picture && !Lessons.Has(what)) throw std::runtime_error(Format("{0} has no picture and no lesson", what));
}

void TutorialManager::TakeRemoteTable() {
  LevelDataStore::Instance->LevelDownloadComplete.Remove(levelDownload);  // once is enough
  constexpr auto key = "TutorialData";
  if (!FireEventAndRemoteManager::Instance || !FireEventAndRemoteManager::RemoteValueControl(key)) return;
  // A value that can't be read is logged, and the former table stays, since Take is reached only
  // with complete data.
  try {
    if (auto data = FireEventAndRemoteManager::RemoteConfigGetValue<TutorialData>(key)) Take(std::move(*data));
  } catch (const std::exception& error) {
    Log::Error("{0}: {1}", key, error.what());
  }
}
void TutorialManager::Take(TutorialData data) {
  // An empty table counts as none and doesn't wipe out the one in use.
  if (!data.LevelTutorialNumbers.empty()) LevelTutorialNumbers = std::move(data.LevelTutorialNumbers);
}

// --- tutorials
Running TutorialManager::CheckAndStartTutorial(int level) {
  // Searched from the end, so the later row wins: if rows 2 and 5 are both for level 8, row 5 is
  // started.
  for (int index = int(LevelTutorialNumbers.size()) - 1; index >= 0; --index) {
    if (LevelTutorialNumbers[std::size_t(index)].TutorialLevel != level) continue;
    Stop();
    auto* lesson = Lessons.Find(Tutorial(index));
    auto text = LevelTutorialNumbers[std::size_t(index)].TutorialText;  // the server's table may come any moment
    tutorial = Run(lesson ? TeachTool(*lesson) : OpenRelevantTutorialPopup(Tutorial(index), text));
    // The caller waits for what it gets back. A popup holds the level up, while a lesson returns
    // nothing to wait for, as the tool has to be used in the running level.
    return lesson ? Running() : tutorial;
  }
  return {};
}

Routine TutorialManager::OpenRelevantTutorialPopup(Tutorial what, TextKey text) {
  co_await GreyOutOtherObjectsGradually();
  co_await NextFrame();  // whose movements begin before it is drawn
  ShowPopup(what, text);
  // Cleared only now, so that a tap while the field was growing dark doesn't close the popup at
  // once.
  isInputHappened = false;
  co_await Until([this] { return isInputHappened; });
  isInputHappened = false;
  // The background fades for as long as the closing sequence lasts, and only then is the popup
  // taken away.
  float seconds = TutorialPopupsContainer->StartSequence(closing);
  co_await Tween::Tint(HighlightBackground->object, Black.Faded(0), seconds);
  HidePopup();
  MakeAllLayersNormal();
}

// A player who leaves the level leaves its tutorial.
void TutorialManager::Stop() {
  if (!tutorial.IsRunning()) return;
  // A stopped routine doesn't reach its own last steps, so they are done here.
  tutorial.Stop();
  ToolBeingTaught = Boosters::None;
  HidePopup();
  MakeAllLayersNormal();
}

void TutorialManager::ShowPopup(Tutorial what, TextKey text) {
  TutorialParentTextBox->Key = text;
  // Without a picture the popup shows its text alone, and the picture's place is hidden.
  if (auto* picture = Pictures.Find(what)) CurrentActiveTutorialPopup = picture->Create({}, TutorialImageParent);
  TutorialImageParent->SetActive(bool(CurrentActiveTutorialPopup));
  TutorialPopupsContainer->object->SetActive(true);
  TutorialPopupsContainer->StartSequence(opening);
}
void TutorialManager::HidePopup() {
  DeactivateTextPopup();
  TutorialPopupsContainer->object->SetActive(false);
  if (CurrentActiveTutorialPopup) CurrentActiveTutorialPopup->Destroy();
  CurrentActiveTutorialPopup = {};
}

// --- the text box
void TutorialManager::ActivateTextPopupWithDescriptionIndex(int index, float y, bool autoCalc) {
  // An index outside the list keeps the text that is there.
  if (index >= 0 && index < int(TutorialTexts.size()))
    TutorialTextBox->object->GetInChildren<Label>()->Key = TutorialTexts[std::size_t(index)];
  constexpr float fromHand = 330;
  float hand = TutorialHand->LocalPosition().y;
  if (!autoCalc) TutorialTextBox->Offset = {0, y};
  else if (TutorialHand->IsActive()) TutorialTextBox->Offset.y = hand + (hand > 0 ? -fromHand : fromHand);
  TutorialTextBox->object->SetActive(true);
}

// --- the field behind them
Routine TutorialManager::GreyOutOtherObjectsGradually() {
  constexpr int frames = 20;
  constexpr float darkest = 0.65f;
  HighlightBackground->object->SetActive(true);
  for (int i = 0; i < frames; ++i) {
    // Rises by 0.05 a frame and reaches 0.65 at i = 13; the remaining frames hold it there.
    HighlightBackground->Color = Black.Faded(std::min(float(i) / frames, darkest));
    co_await EndOfFrame();
  }
}
void TutorialManager::MakeAllLayersNormal() {
  TutorialHand->SetActive(false);
  // Only a lesson lifts a button. Forgetting it here lets the next PointAt lift one again.
  if (lifted) lifted->SetLifted(false);
  lifted = nullptr;
  HighlightBackground->Color = Clear;
  HighlightBackground->object->SetActive(false);
}
