// The special balls of a level of the older kind. Those that touch stay as they are: a tapped one joins its most
// important neighbour, and the two do together what no single ball can.
#pragma once
#include "classic/BallKinds.h"
#include "engine/Complete.h"
#include "level/balls/BallBase.h"

struct SpecialBallCondition {  // so many balls leave one of these behind
  int Amount = 0;
  ::SpecialBallType SpecialBallType = ::SpecialBallType::Blank;
};
struct SpecialBallSpawnCondition {
  std::vector<SpecialBallCondition> Conditions;
};

SpcComboTypes ComboOf(const std::string& mainType, const std::string& other);  // whichever was tapped

class SpecialBallManager : public SceneSingleton<SpecialBallManager> {
 public:
  // The tapped ball goes off, or the pair that it makes.
  void StartCheckSpcCombo(Ref<BallBase> clicked);
  Ref<BallBase> GetMostImportantNeighbor(const BallBase& clicked) const;  // none if it goes off alone

  SpecialBallSpawnCondition SpecialBallSpawnConditions;
  OrderedMap<std::string, Template> Balls;  // that act otherwise than today's, by their main type
  Complete<OrderedMap<SpcComboTypes, Template>, Each<SpcComboTypes, SpcComboTypes::None>> Merges;
  Template MergeShowParticle;             // on special balls that can join another one
  Layers SpecialBallMergeCheckLayerMask;  // what keeps two apart

 private:
  void OnAwake() override;
  void OnStart() override;
  void OnBallAdded(Ref<BallBase> ball);
  void ReadConditions();
  Routine Merge(Ref<BallBase> clicked, Ref<BallBase> neighbour, Template merge);
};
