// Coins are worth ten times what they were in older versions: who has played one has a tenth of them left, and gets a
// gift for it.
#pragma once
#include "liveops/gifts/MapGift.h"

class PermanentConceptGiftManager : public MapGift {
 public:
  PermanentConceptGiftManager();
  static bool CanGiveReward();
  static int CalculateGift(int level, int coins);

  // --- for testers
  static void Refresh();                                 // it can be given again
  void CalculateGiftAndOpenPopup(int level, int coins);  // as if the player had come so far with those

 private:
  void OnStart() override;
  std::vector<GiftAmount> Due() const override;
  void MarkAsGiven(const std::vector<GiftAmount>& gifts) override;
  std::optional<int> askedFor;  // by testers
};
