/*
 * Runs the balls that hold others. ApplyContainerBall shows the content's icon on the outside;
 * hits then arrive at one of two behaviours, which both end in ContainerBall::Open. Layered ice
 * opens at the end of the frame of its first hit, while a chest counts its hits down in ChestData
 * and opens after the last. That same data is read from and written to the level file, and feeds
 * the chest's label.
 */
#include "level/balls/ContainerBalls.h"

#include "app/audio/AudioManager.h"
#include "engine/View.h"
#include "level/balls/BallInfo.h"
#include "level/balls/BallManager.h"
#include "level/balls/OnExplodeBreak.h"
#include "level/core/Interaction.h"
#include "level/files/AdditionalData.h"

DESCRIBE(ContainerBall, InsideSR)
DESCRIBE(BallIceLayeredData, MainTypeToSpawn, SubTypeToSpawn)
DESCRIBE(BallIceLayered, IceLayeredData, SetMainAndSubTypeToSpawn, AmountToDestroy, SpawnAmount, IsPinned)
DESCRIBE(BallChestData, SpawnAmount, AmountToDestroy, MainTypeToSpawn, SubTypeToSpawn)
DESCRIBE(BallChest, ChestData, ChestAmountToExplodeText, AmountToDestroy, SpawnAmount, IsPinned)

void ContainerBall::ShowContent(Sprite icon) { InsideSR->Sprite = icon; }

// Sets the new balls evenly on a tiny circle: four of them start at 0, 90, 180 and 270 degrees. An
// amount of 0 skips the loop, so nothing is divided by zero. Destroy comes last because the loop
// needs the container's position.
void ContainerBall::Open() {
  auto [mainType, subType] = Inside();
  for (int i = 0; i < SpawnAmount(); ++i) {
    // Bodies in the very same place would find no way apart.
    Vector2 aside = Vector2{0.02f, 0}.Turned(360.0f * float(i) / float(SpawnAmount()));
    BallManager::Instance->CreateBall(mainType, subType, object->Position() + aside);
  }
  Destroy();
}

// --- layered ice
void BallIceLayered::SetMainAndSubTypeToSpawn(std::string mainType, std::string subType) {
  IceLayeredData = {std::move(mainType), std::move(subType)};
}
void BallIceLayered::ReadOwnData(const std::string& json) {
  IceLayeredData = ReadAdditionalData<BallIceLayeredData>(json);
}
std::string BallIceLayered::OwnData() const { return ToJson(IceLayeredData); }

// --- chest
void BallChest::LoadDataGameActions(const BallSaveData& data) {
  ScaleX = data.Scale.x;  // the only ball that keeps the size of its file
  ScaleY = data.Scale.y;
  BallBase::LoadDataGameActions(data);
}
void BallChest::ReadOwnData(const std::string& json) {
  static constexpr int mostInside = 20;  // a damaged file would bury the level
  ChestData = ReadAdditionalData<BallChestData>(json);
  // Only the upper end is limited: 35 becomes 20, and OwnData then gives 20 as well.
  ChestData.SpawnAmount = std::min(ChestData.SpawnAmount, mostInside);
  ShowHitsLeft();
}
std::string BallChest::OwnData() const { return ToJson(ChestData); }
void BallChest::ApplyEdit() {
  BallBase::ApplyEdit();
  ShowHitsLeft();
}
void BallChest::ShowHitsLeft() {
  int hits = ChestData.AmountToDestroy;
  ChestAmountToExplodeText->Text = hits > 0 ? Format("{0}", hits) : "";
}
// From 3 the count goes to 2, 1 and 0, and the third hit returns true. A chest that starts at 0 or
// 1 opens at the first hit.
bool BallChest::TakeHit() {
  --ChestData.AmountToDestroy;
  ShowHitsLeft();
  return ChestData.AmountToDestroy <= 0;
}

// Shows what is inside.
class ApplyContainerBall : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<ContainerBall>();
    auto [mainType, subType] = ball->Inside();
    auto info = InfoOf(mainType, subType);
    // Without an info, name and picture stay as they were.
    if (!info) return false;
    ball->SetName();
    ball->ShowContent(info->MissionIcon);
    return true;
  }
};
DESCRIBE(ApplyContainerBall)

class OnExplodeIceLayeredBall : public OnExplodeBreak {
 public:
  OnExplodeIceLayeredBall() : OnExplodeBreak(GameAudioNames::ObstacleBallGlassExplosionSound) {}

 private:
  bool OnAction(const BallActionData& data) override {
    // Off at once, although Break opens the ball only at the end of the frame.
    Get<Collider>()->SetEnabled(false);
    return OnExplodeBreak::OnAction(data);
  }
  // Open destroys the ball itself, so the base's Break isn't called.
  void Break() override { Get<ContainerBall>()->Open(); }
};
DESCRIBE(OnExplodeIceLayeredBall)

// Takes every hit, also several in one frame. The player gets to see it open.
class OnExplodeChestBall : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    if (Get<BallChest>()->TakeHit()) Run(Open());
    return true;
  }
  Routine Open() {
    // Lives until the routine ends, so it spans the wait and the release of the balls.
    Interaction game("Game");
    auto chest = Get<BallChest>();
    chest->isDestroyed = true;
    if (chest->isVisible) {
      if (Lid) Lid->Sprite = OpenSprite;
      AudioManager::Instance->PlaySoundOneShot(MapAudioNames::LevelChestOpenSound);
      co_await Seconds(0.5f);
    }
    // Off only after the wait, but before the new balls appear inside the chest's shape.
    Get<Collider>()->SetEnabled(false);
    chest->Open();
  }

 public:
  Ref<Picture> Lid;
  Sprite OpenSprite;
};
DESCRIBE(OnExplodeChestBall, Lid, OpenSprite)
