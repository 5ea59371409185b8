// Two wooden halves over an opening. When their lock opens, a joint lets go: they swing down, splinter and fade.
#include "engine/Physics.h"
#include "engine/Tween.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/LockableLevelObject.h"

enum class OpeningSide { Left, Middle, Right };  // where the joint lets go

struct LevelObjLidData {
  ::OpeningSide OpeningSide = ::OpeningSide::Left;
  float SizeX = 1, SizeY = 1;  // of each half
};
DESCRIBE(LevelObjLidData, OpeningSide, SizeX, SizeY)

class LevelObjLid : public LockableLevelObject {
  void OnLocked() override {}
  void OnFreed() override {
    if (!std::exchange(isClosed, false)) return;
    JointOf(LidData.OpeningSide)->SetEnabled(false);
    Run(FallApart());
  }

  void ReadOwnData(const std::string& json) override {
    LidData = ReadAdditionalData<LevelObjLidData>(json);
    RefreshJoints();
  }
  std::string OwnData() const override { return ToJson(LidData); }

  Ref<Joint> JointOf(OpeningSide side) const {
    if (side == OpeningSide::Middle) return MiddleJoint;
    return side == OpeningSide::Left ? LeftJoint : RightJoint;
  }

  // Each half hangs at its outer end. In the middle they overlap a little.
  void RefreshJoints() {
    static constexpr float overlap = 0.05f;
    float reach = HalfLength * LidData.SizeX - overlap;
    for (auto& [half, side] : {std::pair(LeftJointRigidbody, -1.0f), std::pair(RightJointRigidbody, 1.0f)}) {
      half->object->SetLocalScale({LidData.SizeX, LidData.SizeY});
      half->object->SetLocalPosition({side * reach, 0});
    }
  }

  Routine FallApart() {
    static constexpr float untilItFalls = 0.1f, fading = 1;
    for (auto& half : {LeftJointRigidbody, RightJointRigidbody}) Tween::Fade(half->object, 0, fading);
    co_await Seconds(untilItFalls);
    WoodenPartsParticle->SetActive(true);
    for (auto& half : {LeftJointRigidbody, RightJointRigidbody}) {
      half->Type = BodyType::Dynamic;
      half->Get<Collider>()->SetEnabled(false);  // the balls fall past them
    }
    co_await Seconds(fading);
    for (auto& half : {LeftJointRigidbody, RightJointRigidbody}) half->object->SetActive(false);
  }

  bool isClosed = true;
  LevelObjLidData LidData;

 public:
  Ref<Joint> LeftJoint, MiddleJoint, RightJoint;
  Ref<Body> LeftJointRigidbody, RightJointRigidbody;
  Ref<Object> WoodenPartsParticle;
  float HalfLength = 1.6f;  // of its picture, in metres
};
DESCRIBE(LevelObjLid, LeftJoint, MiddleJoint, RightJoint, LeftJointRigidbody, RightJointRigidbody, WoodenPartsParticle,
         HalfLength, isClosed)
