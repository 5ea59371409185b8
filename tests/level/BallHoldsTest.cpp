// What holds a ball, alone and together.
#include "OpenLevel.h"
#include "level/balls/BallNormal.h"
#include "level/obstacles/IChainConnect.h"

struct BallHoldsTest : OpenLevel {
  // The ball that each level text here names first, the one at 0 0.
  Ref<BallNormal> First() { return BallManager::Instance->object->GetInChildren<BallNormal>(); }
};

TEST_F(BallHoldsTest, ALockOutlastsHoneyAndPin) {
  Open("Red 0 0, Red 1 0, Red 2 0");
  auto ball = First();
  auto place = ball->object->Position();
  ball->SetHoney();
  ball->Lock();
  // Locks are counted. Honey and pin go away below, and both locks are still there to keep the
  // ball in place and to refuse the tap without spending a move.
  ball->Lock();  // two of them
  ball->RemoveHoney();
  ball->UnPin();
  world.Play(0.5f);
  EXPECT_EQ(ball->object->Position(), place);
  Tap(0, 0);
  EXPECT_EQ(Moves(), 20);

  ball->Unlock();
  Tap(0, 0);
  EXPECT_EQ(Moves(), 20) << "the second lock holds it";
  EXPECT_TRUE(ball->IsHasLock());
  // Takes the two free balls for one move. The locked ball has the same colour and lies next to
  // them, but must be left out.
  Tap(1, 0);
  world.Frames(5);
  EXPECT_EQ(Moves(), 19);
  ASSERT_TRUE(ball) << "it is no part of the group beside it";
  ball->Unlock();
  EXPECT_TRUE(ball->canAcceptInput() && ball->isInteractable());
  world.Play(0.3f);
  EXPECT_LT(ball->object->Position().y, place.y);
}

TEST_F(BallHoldsTest, GiveTheBodyBackAsItWas) {
  using enum BallHold;
  Open("Red 0 0");
  auto ball = First();
  ball->UnPin();
  auto& body = *ball->Rigidbody;
  body.FreezeRotation = true;  // as rockets have it
  auto isFree = [&] { return body.Type == BodyType::Dynamic && !body.FreezeX && body.IsSimulated; };
  // After the first LetGo the other hold must still keep the body. Flight with Flight shows that
  // equal holds add up. The ball is used again for the next pair, so each round has to end with it
  // wholly free.
  for (auto [one, other] : {std::pair(Lock, Pin), std::pair(Pin, FrozenField), std::pair(FrozenField, Lock),
                            std::pair(Merge, Flight), std::pair(Flight, Flight), std::pair(Flight, Pin)}) {
    ball->Hold(one);
    ball->Hold(other);
    ball->LetGo(one);
    EXPECT_FALSE(isFree()) << int(one) << int(other);
    ball->LetGo(other);
    // One release too many must do nothing. If it were counted, the next Hold of that kind would
    // have no effect.
    ball->LetGo(other);
    EXPECT_TRUE(isFree() && body.FreezeRotation && ball->Collider->IsEnabled()) << int(one) << int(other);
  }
}

TEST_F(BallHoldsTest, ChainsHoldEachInTheirOwnWay) {
  Open("Red 0 0");
  auto ball = First();
  ball->UnPin();
  ChainConnectionData stiff{true, BodyType::Static}, loose{false, BodyType::Dynamic};
  ball->OnChainConnect(stiff);
  ball->OnChainConnect(loose);
  EXPECT_FALSE(ball->Collider->IsEnabled());
  // The body takes its type from the chains that are left: Static went with the stiff one, and the
  // loose one gives Dynamic. The collider must be on again at the latest when both are gone.
  ball->OnChainDisconnect(stiff);
  EXPECT_EQ(ball->Rigidbody->Type, BodyType::Dynamic) << "it swings on the other one";
  EXPECT_TRUE(ball->IsConnectedToAnyChain());
  EXPECT_TRUE(ball->canAcceptInput());
  ball->OnChainDisconnect(loose);
  EXPECT_TRUE(ball->Collider->IsEnabled());
  EXPECT_FALSE(ball->IsConnectedToAnyChain());
}

TEST_F(BallHoldsTest, GreyBallsGetTheirColoursBack) {
  Open("Red 0 0");
  auto ball = First();
  auto shadow = ball->object->Child("Look/Shadow")->Get<Picture>();
  shadow->Color = {0, 0, 0, 0.4f};
  ball->Lock();
  ball->SetIsInteractable(false);
  // The ball is grey already. If this call kept the grey as the colour to go back to, the black at
  // 0.4 would be lost. Unlike locks these calls don't add up, so one call with true undoes both.
  ball->SetIsInteractable(false);
  EXPECT_EQ(shadow->Color, Color(0.5f, 0.55f, 0.66f, 1));
  ball->SetIsInteractable(true);
  EXPECT_EQ(shadow->Color, Color(0, 0, 0, 0.4f));
  EXPECT_FALSE(ball->isInteractable()) << "its lock was there before";
}
