// Texts that show how much time is left: "3 Days", or "05:07:09" in the last day.
#pragma once
#include "engine/DateTime.h"
#include "engine/Text.h"
#include "foundation/common/SlowBehaviour.h"

class AbstractTimer : public SlowBehaviour {
 protected:
  virtual TimeSpan RemainingTime() const = 0;
  void OnEnabled() override { Show(); }
  void SlowLateUpdate() override { Show(); }

 private:
  void Show();

 protected:
  Ref<Label> textTimer;
};

class TimeSpanProviderBehaviour : public Component {
 public:
  virtual TimeSpan Time() const = 0;
};

class GenericTimer : public AbstractTimer {
  TimeSpan RemainingTime() const override { return source->Time(); }

 public:
  Ref<TimeSpanProviderBehaviour> source;
};
