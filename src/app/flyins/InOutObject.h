// Small parts of the things that fly and of the places that they come from.
#pragma once
#include "engine/Component.h"

class InOutObject : public Component {  // on what flies
 public:
  std::string RuleRef;  // name of the rule that it flies by
};

class InOut : public Component {
 public:
  Ref<Object> target;
  Vector2 StartPosition() const { return target->Position(); }
};

class InOutRuleCarrier : public SceneSingleton<InOutRuleCarrier> {};
