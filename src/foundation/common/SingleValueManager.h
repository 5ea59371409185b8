// The base of components that set one value of the whole engine, such as gravity, and can put back its default. Derive
// with the class itself, describe defaultValue, and say where the value lives.
#pragma once
#include "engine/Component.h"

template <class Self, class T> class SingleValueManager : public LastingSingleton<Self> {
 public:
  virtual T Value() const = 0;
  virtual void SetValue(T value) = 0;
  virtual void RestoreDefault() { SetValue(defaultValue); }
  T DefaultValue() const { return defaultValue; }

 protected:
  T defaultValue{};
};
