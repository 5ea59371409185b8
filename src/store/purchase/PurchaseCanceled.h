// Says that nothing was bought. Where the store has given no answer, it may still have charged the player.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Text.h"

class PurchaseCanceled : public PopupEnums {
 public:
  void Explain(bool isAnswered);

 private:
  Ref<Label> title, text;
};
