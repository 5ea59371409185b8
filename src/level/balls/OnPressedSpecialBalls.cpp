// A tap on a special ball, such as a rocket, sets it off.
#include "level/balls/BallNormal.h"
#include "level/balls/BallPress.h"
#include "level/balls/MainOneToManySubTypes.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"

class OnPressedSpecialBalls : public BallPress {
 public:
  std::vector<MainOneToManySubTypes> TypesToAccept;

 private:
  void Press(Ref<BallBase> ball) override {
    bool isAccepted = std::ranges::any_of(TypesToAccept, [&](auto& type) {
      return type.MainTypeToFilter == ball->MainType && std::ranges::count(type.SubTypesToFilter, ball->SubType) > 0;
    });
    if (!isAccepted) {
      if (!ball->Get<BallNormal>()) Refuse(ball);  // such as a rock
      return;
    }
    FillLooperData({ball});
    GameLooperManager::Instance->StartMainGameLoop();  // the move is spent when the ball has gone off
    GameRelevantDatas::Instance->DecreaseMoveAmount();
  }
};
DESCRIBE(OnPressedSpecialBalls, LastClickedBall, TypesToAccept)
