/*
 * Mirrors the progress and state of LevelDataStore in a picture and a label. It takes the current
 * values when enabled and follows the store's events from then on. It goes away when a scene is
 * loaded, or on a failed download if the fail popup is wanted.
 */
#include "level/files/LevelDownloadProgressBar.h"

#include "app/popups/NoInternetOptions.h"
#include "app/popups/WindowManager.h"
#include "engine/Scenes.h"
#include "engine/Tween.h"

DESCRIBE(LevelDownloadProgressBar, DisplayFailPopup, fill, textField, loadingImageTag, textKeyChecking, textKeyStarting,
         textKeyUpdating, textKeyPreparing, Hide)

void LevelDownloadProgressBar::OnEnabled() {
  for (auto& image : Scenes::FindByTag(loadingImageTag)) image->SetActive(false);
  // Must be kept before ShowState writes over it; OnDisabled puts it back.
  textBefore = textField->Text;
  auto store = LevelDataStore::Instance;
  // The events only tell of changes, so what was reached earlier is read here.
  ShowState(store->ProgressState());
  fill->FillAmount = store->CurrentProgress();
  store->ProgressUpdated.Add(this, &LevelDownloadProgressBar::ShowProgress);
  store->ProgressStateChanged.Add(this, &LevelDownloadProgressBar::ShowState);
  store->LevelDownloadComplete.Add(this, &LevelDownloadProgressBar::EndDownload);
  Scenes::Loaded.Add(this, [this](Ref<Object>) { Hide(); });
}
void LevelDownloadProgressBar::OnDisabled() { textField->Text = textBefore; }

void LevelDownloadProgressBar::ShowProgress(float progress) {
  constexpr float almost = 0.001f;
  bool isEnd = progress < almost || progress > 1 - almost;
  // A tween still under way would write the same fill amount, so it is stopped first. The new one
  // starts from the amount now shown. Empty and full are set with no duration, the rest glides:
  // 0.3 takes 0.5, 1 takes 0.
  Tween::StopAll(fill->object);
  Tween::Value(fill->object, fill->FillAmount, progress, isEnd ? 0 : 0.5f,
               [fill = fill](float amount) { fill->FillAmount = amount; });
}

void LevelDownloadProgressBar::ShowState(ProgressState state) {
  // The order must match ProgressState, whose value is the index: Updating is 2 and picks
  // textKeyUpdating. A new state needs a key here, or the index runs past the end.
  const TextKey keys[]{textKeyChecking, textKeyStarting, textKeyUpdating, textKeyPreparing};
  textField->Text = Texts::Get(keys[int(state)].ToText());
}

void LevelDownloadProgressBar::EndDownload(RequestResult result) {
  // After a success the window stays until the next scene has loaded.
  if (result.IsSuccessful || !DisplayFailPopup) return;
  Hide();
  auto& windows = *WindowManager::Instance;
  windows.OpenWindowOption(windows.purchaseNoInternet, NoInternetOptions::Failed, WindowOpenOrders::NormalPriority);
}

void LevelDownloadProgressBar::Hide() {
  WindowManager::Instance->CloseWindow(object);
  object->SetActive(false);
}
