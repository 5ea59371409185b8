// Stops balls and obstacles of certain kinds where they are, or lets those go that were stopped last.
#include "engine/Service.h"
#include "level/balls/BallManager.h"
#include "level/balls/MainOneToManySubTypes.h"
#include "level/core/TickBase.h"
#include "level/obstacles/LevelObjsManager.h"

// Remembers what the last freeze has stopped, apart from the step that did it, so that a different
// step can let it go. Balls are held for a BallHold reason; other bodies get back the condition
// they had.
class FrozenBodies : public Entity {  // one step freezes, another one lets go
 public:
  static inline Service<FrozenBodies> Instance;

  void Freeze(Ref<BallBase> ball) {
    ball->Hold(BallHold::FrozenField);
    balls.push_back(ball);
  }
  void Freeze(Ref<Body> body) {
    if (!body) return;
    // The condition is read before the frozen one is applied; the other way round, LetGo would
    // give back a static body.
    before.push_back({body, BodyCondition::Of(*body)});
    BodyCondition::Frozen(BodyType::Static).ApplyTo(*body);
  }
  void LetGo() {
    // The lists are emptied before anything is released, so a second LetGo finds nothing to do.
    // References that have become empty are skipped.
    for (auto& ball : std::exchange(balls, {}))
      if (ball) ball->LetGo(BallHold::FrozenField);
    for (auto& [body, condition] : std::exchange(before, {}))
      if (body) condition.ApplyTo(*body);
  }

 private:
  std::vector<Ref<BallBase>> balls;
  std::vector<std::pair<Ref<Body>, BodyCondition>> before;  // of all others
};
DESCRIBE(FrozenBodies)

class TickFreezeOrUnFreezeGivenObjects : public TickBase {
 public:
  Routine Tick() override {
    if (_freeze) FreezeAll();
    else FrozenBodies::Instance->LetGo();
    co_return;
  }

 private:
  void FreezeAll() const {
    auto& frozen = *FrozenBodies::Instance;
    // Without this, a body that is still frozen would be stored with its static condition as the
    // one to return to.
    frozen.LetGo();
    // Comparing with the flag covers both kinds of list: with the flag on, a ball that matches is
    // frozen, with it off, one that doesn't.
    for (auto& child : BallManager::Instance->object->Children())
      if (auto ball = child->Get<BallBase>())
        if (MatchesAny(BallTypesToAccept, ball->MainType, ball->SubType) == IsWhiteListForBall) frozen.Freeze(ball);
    if (auto registry = LevelObjsManager::Instance)
      for (auto& child : registry->object->Children())
        if (auto levelObject = child->Get<ISaveLoadLevelObj>())
          if (IsListed(levelObject->SaveData().LevelObjType) == IsWhiteListForLevelObj)
            frozen.Freeze(child->Get<Body>());
  }
  bool IsListed(const std::string& levelObjType) const {  // also as a part: "ImpenetrableChain" names "Chain" too
    return std::ranges::any_of(LevelObjTypesToAccept,
                               [&](auto& listed) { return listed.find(levelObjType) != listed.npos; });
  }

 public:
  bool _freeze = false;
  bool IsWhiteListForBall = true, IsWhiteListForLevelObj = true;  // off: all but those listed
  std::vector<MainOneToManySubTypes> BallTypesToAccept;
  std::vector<std::string> LevelObjTypesToAccept;
};
DESCRIBE(TickFreezeOrUnFreezeGivenObjects, _freeze, IsWhiteListForBall, IsWhiteListForLevelObj, BallTypesToAccept,
         LevelObjTypesToAccept)
