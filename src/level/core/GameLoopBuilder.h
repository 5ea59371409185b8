// The step lists of one loop type: what lies below four objects of its template, in their order. Those that are
// switched off are left out.
#pragma once
#include "level/core/TickBase.h"

class GameLoopBuilder : public Component {
 public:
  using Steps = std::vector<Ref<ITick>>;
  bool IsComplete() const;  // all four objects are there

  // These add to the list.
  void BuildLooper(Steps& list) const { Add(InternalLoopsParent, list); }
  void BuildFirstTimeActions(Steps& list) const { Add(InternalFTAsParent, list); }
  void BuildWinActions(Steps& list) const { Add(InternalWinActionsParent, list); }
  void BuildLoseActions(Steps& list) const { Add(InternalLoseActionsParent, list); }

 private:
  void Add(Ref<Object> parent, Steps& list) const;
  Ref<Object> InternalLoopsParent, InternalFTAsParent, InternalWinActionsParent, InternalLoseActionsParent;
};
