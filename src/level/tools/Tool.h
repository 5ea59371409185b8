// What the player can use on a ball of the field without spending a move: the pickaxe, the paint bucket, the rake. All
// stand on one object with the BoosterManager, which lets the player choose the ball.
#pragma once
#include "foundation/rewards/GiftType.h"
#include "level/balls/BallBase.h"
#include "level/tools/BoosterAffectedTypes.h"

class Tool : public Component {
 public:
  Boosters Kind() const { return kind; }
  int Amount() const;  // that the player has
  void Add(int amount);

  virtual bool CanBeUsedOn(const BallBase& ball) const { return AffectedTypes.ShouldAccept(ball.MainType); }
  // Until taps count again. It can be stopped at any time, and the ball can go meanwhile.
  virtual Routine Use(Ref<BallBase> ball) = 0;

  bool HasWorked = false;  // this time: all that follows is for the eye. Else it isn't spent

  BoosterAffectedTypes AffectedTypes;
  Template Animation;  // over the ball while it is used

 protected:
  explicit Tool(Boosters kind) : kind(kind) {}

 private:
  Boosters kind;
};

// A tool's animation, for as long as this lives and the moment that it takes to fade.
class ToolAnimation {
 public:
  ToolAnimation(Template animation, Vector2 position) : shown(animation.Create(position)) {}
  ToolAnimation(const ToolAnimation&) = delete;
  Ref<Object> Part(std::string_view path) const { return shown ? shown->Child(path) : nullptr; }
  ~ToolAnimation() {
    if (shown) shown->Destroy(0.2f);
  }

 private:
  Ref<Object> shown;
};
