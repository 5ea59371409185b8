// The living balls of one main type, as coloured balls.
#pragma once
#include "level/balls/BallBase.h"

class BallNormal;

class NormalBallsReferencer : public SceneSingleton<NormalBallsReferencer> {
 public:
  OrderedMap<int, Ref<BallNormal>>& GetNormalBallsByReference() { return NormalBalls; }

 private:
  void OnStart() override;

  std::string BallTypeToAccept = "Normal";
  OrderedMap<int, Ref<BallNormal>> NormalBalls;  // by their index
};
