// What the player is told who has won every released level: that more will come, when, or that they are here.
#pragma once
#include "app/popups/UiGroup.h"
#include "foundation/common/SlowBehaviour.h"
#include "foundation/text/Localization.h"

enum class NewLevelsOptions { ComingSoon, Countdown, Ready };

class UiGroupNewLevels : public UiGroup<NewLevelsOptions> {};
class UiMemberNewLevels : public UiMember<NewLevelsOptions> {};

// On the member with the countdown. At its end the group turns to the next member.
class NewLevelsTimerText : public SlowBehaviour {
 public:
  Ref<Localization> days, hours, minutes, seconds;

 private:
  void OnEnabled() override { Refresh(); }
  void SlowLateUpdate() override { Refresh(); }
  void Refresh();
};

// The sign at the end of the road.
class EndSignTapListener : public Component {
 public:
  void Tap();
};
