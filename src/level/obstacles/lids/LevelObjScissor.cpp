// Scissors that fall when their lock opens, and cut the first chain that they touch.
#include "app/audio/AudioManager.h"
#include "engine/Tween.h"
#include "level/core/Interaction.h"
#include "level/obstacles/ITeleportable.h"
#include "level/obstacles/chains/LevelObjChain.h"
#include "level/view/LevelFieldsManager.h"

class LevelObjScissor : public LockableLevelObject, public ITeleportable {
  void OnLocked() override { Get<Body>()->Type = BodyType::Static; }
  void OnFreed() override {
    auto fields = LevelFieldsManager::Instance;
    if (fields && fields->CurrentFieldIndex < FieldIndex) return;  // or they would cut what hangs in the field below
    Get<Body>()->Type = BodyType::Dynamic;
    Run(FallToChain());
  }
  bool CanBeTeleported() const override { return true; }

  // The last move waits for them as for their lock: the chain may hold what the level still asks for.
  Routine FallToChain() {
    static constexpr float longestFall = 4;
    Interaction fall("Lock");
    for (float seconds = 0; seconds < longestFall && !hasAlreadyCutAnyRope; seconds += Time::Delta())
      co_await NextFrame();
  }

  // A lock spares its chain, and no two pairs cut the same one.
  void OnContactBegin(const Contact& contact) override {
    auto chain = contact.other->object->GetInParents<LevelObjChain>();
    if (hasAlreadyCutAnyRope || !chain || chain->IsHasLock() || chain->IsBreaking) return;
    hasAlreadyCutAnyRope = true;
    chain->SetChainIsBreaking(true);
    Run(Cut(chain, contact.point));
  }

  Routine Cut(Ref<LevelObjChain> chain, Vector2 touched) {
    Interaction cut("Lock");
    auto body = Get<Body>();
    body->IsSimulated = false;
    Get<Collider>()->SetEnabled(false);
    co_await Reach(object->Position().y > touched.y);
    for (int bite = 0; bite < bites; ++bite) {
      SetOpen(true);
      co_await Seconds(biteTime / 2);
      SetOpen(false);
      AudioManager::Instance->PlaySound(GameAudioNames::ScissorSound);
      if (bite + 1 < bites) co_await Seconds(biteTime / 2);
    }
    if (chain) chain->BreakChain(object->Position());
    SetOpen(true);

    body->GravityScale = gravityAfterwards;
    body->Velocity = {};
    body->IsSimulated = true;
    Tween::Fade(object, 0, ScissorFadeOutTime);
    object->Destroy(untilItIsGone);
  }

  // Beyond the chain and round, so that the blades are on both sides of it.
  Tween Reach(bool isAbove) {
    static constexpr float way = 0.75f, angle = 74, seconds = 0.15f;
    Tween::Move(object, object->Position() + Vector2{0, isAbove ? -way : way}, seconds).Ease(Ease::OutQuad);
    return Tween::Turn(object, isAbove ? angle : -angle, seconds).Ease(Ease::OutQuad);
  }
  void SetOpen(bool isOpen) {
    ScreenChangeSprite->SetActive(isOpen);
    ScreenChangeTrigger->SetActive(!isOpen);
  }

  static constexpr int bites = 3;
  static constexpr float biteTime = 0.3f, gravityAfterwards = 0.2f, untilItIsGone = 3;
  bool hasAlreadyCutAnyRope = false;

 public:
  float ScissorFadeOutTime = 1;
  Ref<Object> ScreenChangeSprite, ScreenChangeTrigger;  // open and closed
};
DESCRIBE(LevelObjScissor, ScissorFadeOutTime, ScreenChangeSprite, ScreenChangeTrigger)
