/*
 * Shows on the map how full the current bank is, drawn anew when the button is enabled and when
 * the bank reports an update.
 */
#include "liveops/piggy/PiggyMapButton.h"

#include "liveops/piggy/PiggyBankManager.h"

DESCRIBE(PiggyMapButton, icon, freeBank, paidBank, progressBar, claimReadyMark)

bool PiggyMapButton::IsBesideRoad() const {
  auto& piggy = *PiggyBankManager::Instance;
  piggy.CheckWeek();
  return piggy.IsPiggyActive();
}

void PiggyMapButton::OnEnabled() {
  PiggyBankManager::OnPiggyBankUpdated.Add(this, &PiggyMapButton::UpdateProgress);
  bar.BeginAnew();
  UpdateProgress();
}

// Coins that are still to fly here don't count yet.
void PiggyMapButton::UpdateProgress() {
  auto& piggy = *PiggyBankManager::Instance;
  icon->Sprite = piggy.CurrentBank().IsFree ? freeBank : paidBank;
  int coins = piggy.CurrentProgress() - piggy.IncreasedProgressAmount();
  float fill = std::min(1.0f, float(coins) / float(piggy.CurrentBank().HardReward));
  // With 100 of 100 coins stored and 20 still to land, fill is 0.8, so the mark waits for a later
  // update.
  claimReadyMark->SetActive(fill >= 1);
  bar.Show(progressBar, fill, 0.5f);
}
