// The end of ads, as a product and as a mark on all others: shown while the player sees ads.
#pragma once
#include "engine/Component.h"

class InAppStoreUIController : public Component {
 public:
  std::vector<Ref<Object>> RemoveAdsIconObjetcs;
  Ref<Object> singleRemoveAdsInapp;
  void ShowRemoveAdsIcons();

 private:
  void OnEnabled() override;
};
