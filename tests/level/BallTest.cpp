/*
 * Checks the base of the balls without a level: how actions are raised and answered, what a change
 * of type tells, saving and loading, the register in BallManager and the choice of the next
 * special ball. BallWitness writes a line to the log for each action it is hooked to, and the
 * tests read these lines with world.News, so the order of the calls is checked too. Each reading
 * covers what came since the one before.
 */
#include "engine/Physics.h"
#include "engine/Test.h"
#include "level/balls/BallManager.h"
#include "level/balls/OnActionBase.h"

// Says what happened, and with what answer it lets it go on.
class BallWitness : public OnActionBase {
 public:
  std::string Word;
  // Handed back by OnAction. It counts where the action asks for permission.
  bool Answer = true;
  bool OnAction(const BallActionData& data) override {
    Log::Info("{0}<{1}", Word, data.PreviousSubType);
    return Answer;
  }
};
DESCRIBE(BallWitness, Word, Answer)
class PlainBall : public BallBase {};
DESCRIBE(PlainBall)

struct Balls : testing::Test {
  TestWorld world;
  Balls() { world.Define("test/Pin", R"({ "name": "Pin" })"); }
  Ref<BallManager> registry = world.Load<BallManager>(R"({ "BallManager": {} })");

  // The text in more must begin with a comma, as it follows the last component. These balls don't
  // register themselves, so a test that needs them in the BallManager adds them.
  Ref<BallBase> Make(std::string more = {}) {
    return world.Load<BallBase>(R"({ "Body": {}, "CircleCollider": {},
      "PlainBall": { "MainType": "Plain", "SubType": "Red", "PinTemplate": "test/Pin" })" +
                                more + "}");
  }
};

TEST_F(Balls, AskTheLastPermission) {
  auto ball = Make(R"(,
    "BallWitness": { "Word": "no", "Answer": false, "ActionNamesToBeCalled": ["OnExplodePermission"] },
    "BallWitness 2": { "Word": "yes", "ActionNamesToBeCalled": ["OnExplodePermission"] },
    "BallWitness 3": { "Word": "bang", "ActionNamesToBeCalled": ["OnExplode"] })");
  // All who are hooked to the permission are asked, and the last answer decides: no and then yes
  // lets the ball explode. There is nothing after the < because the data carries no earlier type.
  ball->ExplodeWithPermission();
  EXPECT_EQ(world.News(), "no<\nyes<\nbang<\n");

  ball->object->GetAll<BallWitness>()[1]->Answer = false;
  ball->ExplodeWithPermission();
  EXPECT_EQ(world.News(), "no<\nyes<\n");
  // Goes straight to the explosion and asks nobody, though both witnesses would now refuse.
  ball->Explode();
  EXPECT_EQ(world.News(), "bang<\n");
  // A destroyed ball ignores even the direct call. One that isn't interactable refuses before its
  // witnesses are asked, so the log stays empty.
  ball->isDestroyed = true;
  ball->Explode();
  ball->isDestroyed = false, ball->SetIsInteractable(false);
  ball->ExplodeWithPermission();
  EXPECT_EQ(world.News(), "");
  EXPECT_THROW(ball->GetActionByName("OnBang"), std::runtime_error);
}

TEST_F(Balls, TellTheirLastColour) {
  auto ball = Make(R"(, "BallWitness": { "Word": "now", "ActionNamesToBeCalled": ["OnTypeChange"] })");
  ball->ChangeToType("Blue");
  EXPECT_EQ(ball->object->Name, Format("Plain_Blue_{0}", ball->Index));
  // A refresh raises the same action with the present type as the earlier one, hence Blue. The
  // change to Green leaves no line, since the witness is switched off.
  ball->RefreshCurrentType();
  ball->Get<BallWitness>()->SetEnabled(false);
  ball->ChangeToType("Green");
  EXPECT_EQ(world.News(), "now<Red\nnow<Blue\n");
}

TEST_F(Balls, ComeBackFromLevelFiles) {
  BallSaveData data;
  data.Position = {2, 3, 0};
  data.Rotation = 30;
  // Stored sizes are not taken over: 5 goes in and 1 comes out.
  data.Scale = {5, 5, 1};
  data.MainType = "CrossRocket", data.SubType = "Normal";
  data.FieldIndex = 2, data.Index = 77;
  data.isPinned = true;
  auto ball = Make();
  ball->LoadData(data);
  auto saved = ball->SaveData();
  EXPECT_EQ(saved.MainType + saved.SubType, "CrossRocketNormal");
  EXPECT_EQ(saved.Position, data.Position);
  EXPECT_FLOAT_EQ(saved.Rotation, 30);
  EXPECT_EQ(saved.Scale, Vector3(1, 1, 1)) << "balls keep their size";
  EXPECT_EQ(std::tuple(saved.FieldIndex, saved.Index, saved.isPinned), std::tuple(2, 77, true));

  world.Play(1);
  EXPECT_EQ(ball->object->Position(), Vector2(2, 3)) << "it is pinned";
  EXPECT_FALSE(ball->CanBeTeleported());
  ball->UnPin();
  world.Play(1);
  EXPECT_LT(ball->object->Position().y, 2);
}

TEST_F(Balls, AreRegisteredOnce) {
  auto ball = Make();
  world.Frames();
  std::string name = ball->object->Name;
  EXPECT_TRUE(registry->TryAddBall(ball));
  EXPECT_FALSE(registry->TryAddBall(ball));
  EXPECT_EQ(registry->GetBallByName(name), ball);

  // The change gives the ball a new name, but the register still has it under the old one.
  // Removing must clear that entry, or the old name would go on finding the ball.
  ball->ChangeToType("Blue");
  EXPECT_TRUE(registry->TryRemoveBall(ball));
  EXPECT_FALSE(registry->GetBallByName(name)) << "it came under its first name";
  EXPECT_FALSE(registry->TryRemoveBall(ball));
  // The list of a type stays when its last ball leaves, whereas a type that never had a ball has
  // no list.
  EXPECT_TRUE(registry->GetBallByMainType("Plain")->IsEmpty());
  EXPECT_FALSE(registry->GetBallByMainType("Rocket"));
  EXPECT_EQ(world.News(), Format("BallsByTypes already contains Ball : Plain with Index : {0}! Not Adding...\n"
                                 "BallsByTypes does not contains Ball : Plain with Index : {0}! Can't Remove...\n",
                                 ball->Index));
}

TEST_F(Balls, SetOffTheNextSpecialBallByRankThenDistance) {
  auto special = [&](std::string mainType, float x) {
    auto ball = Make();
    ball->MainType = std::move(mainType);
    ball->object->SetPosition({x, 0});
    return ball;
  };
  auto tnt = special("TNT", 1), far = special("Rocket", 5), near = special("Rocket", -3), same = special("Rocket", 3);
  // The TNT is the nearest to the middle, but Rocket ranks before it. Among the rockets near and
  // same are both 3 away from 0, and near stands earlier in the list.
  EXPECT_EQ(BallManager::GetHighestExplosionPriorityBoosterFromList({tnt, far, near, same}, nullptr), near);
  // Seen from the TNT at 1, same is 2 away while far and near are both 4 away.
  EXPECT_EQ(BallManager::GetHighestExplosionPriorityBoosterFromList({tnt, far, near, same}, tnt), same);
  EXPECT_FALSE(BallManager::GetHighestExplosionPriorityBoosterFromList({}, tnt));
}
