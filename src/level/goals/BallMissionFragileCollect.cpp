/*
 * Splits a ball into smaller balls of its own type, one size down with each hit.
 * MissionFragileCollectData.AmountToDestroy counts the sizes left and picks the scale. A hit
 * reports to the goals, lowers that count, makes the pieces and destroys the ball. Each piece
 * inherits the lowered count and flies to its place by MoveToPlace, held by BallHold::Flight until
 * it is there.
 */
#include "level/goals/BallMissionFragileCollect.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/BentPath.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/BallManager.h"
#include "level/balls/OnActionBase.h"
#include "level/core/Interaction.h"
#include "level/files/AdditionalData.h"
#include "level/goals/MissionsManager.h"

DESCRIBE(MissionFragileCollectBallInfoSO, FragileCollectSprite, MaxDivisionAmount, Sizes, TrailTemplate)
DESCRIBE(BallMissionFragileCollectData, Sizes, MaxDivisionAmount, AmountToDestroy)
DESCRIBE(BallMissionFragileCollect, MissionFragileCollectData, FragileCollectSR)

int BallMissionFragileCollect::AmountToDestroy() const {
  auto& data = MissionFragileCollectData;
  // Not the field of the same name. With 3 pieces and 3 sizes left this gives 3 * 2 = 6. On the
  // last size the product is 0, which is raised to 1 so that the ball still counts once.
  return std::max(1, data.MaxDivisionAmount * (data.AmountToDestroy - 1));
}

// --- level files
void BallMissionFragileCollect::ReadOwnData(const std::string& json) {
  static constexpr int most = 10;  // a damaged file would ask for millions of pieces
  // The reference is bound to the member itself, so the limits below change the stored data. They
  // cap large values only.
  auto& data = MissionFragileCollectData = ReadAdditionalData<BallMissionFragileCollectData>(json);
  data.MaxDivisionAmount = std::min(data.MaxDivisionAmount, most);
  data.AmountToDestroy = std::min(data.AmountToDestroy, most);
}
std::string BallMissionFragileCollect::OwnData() const { return ToJson(MissionFragileCollectData); }

// --- how it looks
void BallMissionFragileCollect::ApplyInfo(Ref<MissionFragileCollectBallInfoSO> info) {
  FragileCollectBallInfoSO = info;
  FragileCollectSR->Sprite = info->FragileCollectSprite;
  auto& data = MissionFragileCollectData;
  data.Sizes = info->Sizes;
  data.MaxDivisionAmount = info->MaxDivisionAmount;
  int sizes = int(data.Sizes.size());
  // Zero means that nobody has set the count yet, so the ball starts at its largest size. A piece
  // comes with its own count and keeps it.
  if (data.AmountToDestroy == 0) data.AmountToDestroy = sizes;
  // Has to come before the clamp, whose upper bound must not be less than its lower bound of 1.
  if (sizes == 0) return;
  // Counts start at 1 and the list at 0: with sizes 0.5, 0.8 and 1.2, a count of 2 picks 0.8. A
  // count beyond the list gets the largest.
  ScaleX = ScaleY = data.Sizes[std::clamp(data.AmountToDestroy, 1, sizes) - 1];
  ApplyScale();
}

class ApplyFragileCollectBallSO : public ApplyBallInfo<BallMissionFragileCollect, MissionFragileCollectBallInfoSO> {
  void Apply(Ref<BallMissionFragileCollect> ball, Ref<MissionFragileCollectBallInfoSO> info) override {
    ball->ApplyInfo(info);
  }
};
DESCRIBE(ApplyFragileCollectBallSO)

// --- a piece finds its place
Running BallMissionFragileCollect::StartMove(Vector2 target, float waitTime) {
  return Run(MoveToPlace(target, waitTime));
}

Routine BallMissionFragileCollect::MoveToPlace(Vector2 target, float waitTime) {
  Ref<Object> trail;
  if (FragileCollectBallInfoSO && FragileCollectBallInfoSO->TrailTemplate)
    trail = FragileCollectBallInfoSO->TrailTemplate.Create(object->Position(), object);
  // Set before the wait, so the ball is held during the delay as well as the flight. LetGo at the
  // end must match it.
  Hold(BallHold::Flight);
  co_await Seconds(waitTime);

  Vector2 from = object->Position();
  // Only x has a middle point, which bends the path sideways. y runs from start to target with no
  // point between.
  Curve x{{{0, from.x}, {0.5f, MiddleOfBentPath(from, target, {0.2f, 0.2f})}, {1, target.x}}};
  Curve y{{{0, from.y}, {1, target.y}}};
  Smooth(x, 0, 0.25f);
  Smooth(x, 1, 1);
  Smooth(x, 2, 0.25f);
  static constexpr float duration = 2, speedGain = 0.25f;
  float speed = 1;
  // The speed grows by a quarter with every frame, so the two units of time pass much sooner than
  // in two seconds. At a steady 60 frames a second it takes 28 frames, about half a second.
  for (float time = 0; time < duration; speed += speedGain) {
    object->SetPosition({x.At(time / duration), y.At(time / duration)});
    time += Time::Delta() * speed;
    co_await EndOfFrame();
  }
  LetGo(BallHold::Flight);
  if (trail) trail->Destroy();
}

// --- how it splits
class OnExplodeFragileCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game", 2);
    auto ball = Get<BallMissionFragileCollect>();
    ball->isDestroyed = true;
    auto goals = MissionsManager::Instance;
    // Must run before the count of sizes goes down, because AmountToDestroy() is worked out from
    // it. Without a goals manager nothing is reported.
    for (int i = ball->AmountToDestroy(); goals && i > 0; --i)
      goals->TryDecreaseCurrentlyInGame(ball->MainType, ball->SubType, ball->Index);
    AudioManager::Instance->FragileBallExpSound();

    int& sizesLeft = ball->MissionFragileCollectData.AmountToDestroy;
    // From 3 the count falls to 2 and the pieces are made with 2. From 1 it falls to 0 and no
    // piece follows. A count of 0 is not lowered further. The goal is asked again before each
    // piece, as the one before may have met the need.
    if (sizesLeft > 0 && --sizesLeft > 0)
      for (int i = 0; i < ball->SpawnAmount(); ++i)
        if (!OnlyAsNeeded || !goals || goals->TryCheckIfMissionCanSpawnMore(ball->MainType, ball->SubType))
          MakePiece(*ball);
    ball->Destroy();
    return true;
  }

  void MakePiece(const BallMissionFragileCollect& ball) const {
    Template made;
    if (!BallTypesDataManager::Instance->TryGetBallTemplateByType(ball.MainType, made)) return;
    auto piece = made.Create<BallMissionFragileCollect>(object->Position(), BallManager::Instance->object);
    // A piece joins the spawn entry of the ball it came from and is counted there.
    if (auto entry = ball.GetConnectedSpawnEntry()) {
      ++entry->CurrentAmount;
      piece->SetConnectedSpawnEntry(entry);
    }
    // Set before ChangeToType, so that an info applied from then on finds a count other than 0 and
    // does not start the piece at full size.
    piece->MissionFragileCollectData.AmountToDestroy = ball.MissionFragileCollectData.AmountToDestroy;
    piece->ChangeToType(ball.SubType);
    auto place = BallManager::Instance->FindPlaceInSight(MainBallTypeSpawnNear);
    // Without a free place in sight the piece stays where the ball was.
    piece->StartMove(place ? BallManager::BesideObstacles(*place, KeepsClearOf) : object->Position(), 0);
  }

 public:
  std::string MainBallTypeSpawnNear = "Normal";
  bool OnlyAsNeeded = true;  // no more pieces than its goal still asks for
  Layers KeepsClearOf;       // obstacles that pieces land beside
};
DESCRIBE(OnExplodeFragileCollect, MainBallTypeSpawnNear, OnlyAsNeeded, KeepsClearOf)
