// A ball of a level. It does almost nothing by itself: its look, its explosion and all else are behaviours beside it
// (OnActionBase), which serve its slots.
#pragma once
#include "level/core/BallAction.h"

class BallBase : public Component {
 public:
  virtual void ChangeToType(std::string subType);
  BallAction& GetActionByName(std::string_view name);  // fails if there is no such slot

  // Nothing happens to a ball that is going already or that can't be touched.
  void Explode(const BallActionData& data = {});
  void GetAffectedByNeighbor(const BallActionData& data = {});
  void Destroy() { object->Destroy(); }

  std::string MainType, SubType;
  int Score = 0;
  int Index = 0;                              // the stored one of a level file, or the component's own
  OrderedMap<int, Ref<BallBase>> Neighboors;  // that touch it, by their index
  bool isChecked = false;                     // by the search that runs
  bool isDestroyed = false;                   // it has exploded and is going
  bool isInteractable = true;                 // may explode and be hit
  bool canAcceptInput = true;                 // a tap on it counts

 protected:
  void OnStart() override;
  void OnUpdate() override;
  void OnContactBegin(const Contact& contact) override;
  void OnContactEnd(const Contact& contact) override;
  void OnOverlapBegin(Ref<Collider> other) override;
  void OnOverlapEnd(Ref<Collider> other) override;
  void OnDisabled() override;
  void OnDestroyed() override;

  bool Raise(BallSlot slot, const BallActionData& data) { return actions[int(slot)].Raise(data); }
  BallActionData CurrentActionData;

 private:
  void SetName();
  BallAction actions[int(BallSlot::OnObjDestroy) + 1];
};
