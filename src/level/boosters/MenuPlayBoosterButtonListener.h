// In the window before a level: a special ball that the player can take along. It shows whether it is chosen, how many
// there are, or how long it still costs nothing.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "engine/View.h"
#include "foundation/rewards/GiftType.h"

class MenuPlayBoosterButtonListener : public ButtonListeners {
 public:
  GiftType Kind = GiftType::None, UnlimitedKind = GiftType::None;

  Ref<Picture> buttonIcon;
  Ref<Object> greenBackground, greenTick;  // while chosen
  Ref<Label> boosterAmount;                // on its badge
  Ref<Object> plusIcon;                    // in place of that when there is none
  Ref<Object> TimeLimited;
  Ref<Label> timerTxt;  // "44:59", and from an hour on "1.5h"

 private:
  void OnEnabled() override;
  void OnUpdate() override { Show(); }
  void Show();
};
