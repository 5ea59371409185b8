// The ivy of a patch of ground: twines around the balls that lie well on it. The area on its object says how far it
// reaches.
#pragma once
#include "level/balls/BallBase.h"

class GroundIvy : public Component {
 public:
  Template IvyTemplateObj;

 private:
  void OnOverlapBegin(Ref<Collider> other) override;
  void OnOverlapEnd(Ref<Collider> other) override;
  void OnDisabled() override;

  std::vector<Ref<BallBase>> twined;
};
