// What the player sees of the lives: how many there are, and when the next one comes. Every second it tells the life
// bars and popups what has changed.
#pragma once
#include "app/flyins/RewardSlots.h"
#include "engine/DateTime.h"
#include "foundation/common/SlowBehaviour.h"

class LifeView : public SceneSingleton<LifeView, SlowBehaviour> {
 public:
  static inline Event<void(std::string status)> LifeDurationStringChanged;  // "04:10", "FULL"
  static inline Event<void(LifeData)> LifeDataChanged;

  void InvokeEvents();  // both, as things are now

 private:
  void OnEnabled() override;
  void OnStart() override { InvokeEvents(); }
  void SlowUpdate() override;
  void OnFocus(bool hasFocus) override;
  static std::string StatusText();

  std::string _statusString;
  LifeData _lifeData;
};
