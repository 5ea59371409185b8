// The harvest on the map's tab: how far the crops are, and the button that brings them in.
#pragma once
#include "engine/View.h"

enum class HarvestState;

class HarvestBottomBar : public SceneSingleton<HarvestBottomBar> {
 public:
  Ref<Object> Way;  // as long as crops grow
  Ref<Picture> fillImage;
  Ref<Object> MessagePlace;  // above it
  Ref<Object> Plate;         // behind the text, and as wide
  Ref<Label> harvestCountdownComponent;
  Ref<Object> turboObject;                 // as long as it lasts
  Ref<Object> ReadyOnMap, ReadyElsewhere;  // when they are ripe: the button, and a sign on the tab of another page

  void OnHarvestStateChanged(HarvestState state);
  void Refresh();
  void SetHarvestCountdownText(std::string text);  // "": none
  void ShowBoost(bool isRunning);
  Ref<Object> HarvestPlace() const { return object; }  // where hourglasses fly to

 private:
  void OnEnabled() override;
};
