// What a won level has brought: its stars, and the coins, which count up before the player can claim them.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Text.h"

class GameWinPopup : public PopupEnums {
 public:
  static inline Ref<GameWinPopup> Instance;  // the one that was shown last
  std::vector<Ref<Object>> Star;             // three, lit by what the level has earned
  Ref<Object> ClaimButton;

 private:
  void OnShown() override;
  void CoinGainControl();
  Routine UpdateCoinTextOverTimeRoutine(int targetAmount, float duration);

  Ref<Label> coinText, infoText, contiueButtonText, levelTextField;
  Ref<Object> coinImageHolder, normalButtonLayout, StarsParent;
};
