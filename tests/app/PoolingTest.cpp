/*
 * Lends out copies of effects and takes them back for reuse. A borrower gets an active copy and
 * gives it back by hiding it, wherever it hangs by then. The pool brings it home at the end of the
 * frame, or at once if it is lent again before that. Copies may also be destroyed with their
 * parent, so the pool has to check what it still owns.
 */
#include "app/pooling/ObjectPoolingManager.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "level/balls/ShowBriefly.h"

struct Pooling : testing::Test {
  TestWorld world;
  Ref<ObjectPoolingManager> pool;
  Pooling() {
    world.Define("test/Spark", R"({ "name": "Spark", "scale": [2, 2], "ObjectPoolingElementBase": {},
                                    "children": [{ "name": "Light" }] })");
    world.Define("test/Other", R"({ "name": "Other", "ObjectPoolingElementParticle": { "hidesWhenOver": true },
      "Particles": { "Burst": 3, "Duration": 0, "Life": { "from": 0.2, "to": 0.2 } } })");
    // Bomb is listed twice on purpose, to show which entry counts. TNT names no start size, so its
    // copies may have to be made on demand.
    pool = world.Load<ObjectPoolingManager>(R"({ "ObjectPoolingManager": { "ObjectPoolingTemplates": [
      { "ObjectPoolingType": "Bomb", "ObjectPoolingTemplateObject": "test/Other", "ObjectPoolingStartSize": 1 },
      { "ObjectPoolingType": "Bomb", "ObjectPoolingTemplateObject": "test/Spark", "ObjectPoolingStartSize": 10 },
      { "ObjectPoolingType": "TNT", "ObjectPoolingTemplateObject": "test/Other" }] } })");
    world.Frames(3);
  }
  ObjectPoolingElement Borrow(ObjectPoolingType type = ObjectPoolingType::Bomb) {
    return pool->GetGivenObjectPoolingElementType(type, true);
  }
};

TEST_F(Pooling, LendsTheFirstThatIsFreeAndMakesMoreWhenNoneIs) {
  EXPECT_TRUE(Borrow(ObjectPoolingType::Blank).isNull());
  std::vector<Ref<Object>> lent;
  // The pool starts with ten, so the eleventh has to be made while borrowing.
  for (int i = 0; i < 11; ++i) lent.push_back(Borrow().GObject);
  auto holder = lent[0]->Parent();
  EXPECT_EQ(lent[0]->Name, "Spark") << "the later one of a kind counts";
  EXPECT_EQ(holder->ChildCount(), 11);

  // A borrower may leave parts of a copy hidden. Lending must show them again, or the next one
  // would get an effect without its light.
  lent[0]->Child("Light")->SetActive(false);
  for (auto& each : lent) each->SetActive(false);
  auto again = Borrow();
  EXPECT_EQ(again.GObject, lent[0]);
  EXPECT_TRUE(again.GObject->Child("Light")->IsActive());
  EXPECT_TRUE(again.ObjectPoolingScript->GetIsActive());
  EXPECT_EQ(holder->ChildCount(), 11);
}

TEST_F(Pooling, WhatWasHungElsewhereComesHome) {
  auto ball = Object::Create("Ball");
  auto copy = Borrow();
  auto home = copy.GObject->Parent();
  // Changes everything that has to be put right on return: parent, position, rotation and scale.
  auto goAway = [&] {
    copy.GObject->SetParent(ball);
    copy.GObject->SetPlace({3, 4}, 90);
    copy.GObject->SetLocalScale({0.1f, 0.1f});
  };
  auto expectHome = [&](const char* when) {
    EXPECT_EQ(copy.GObject->Parent(), home) << when;
    EXPECT_EQ(copy.GObject->LocalPosition(), Vector2()) << when;
    EXPECT_EQ(copy.GObject->Rotation(), 0) << when;
    EXPECT_EQ(copy.GObject->LocalScale(), Vector2(2, 2)) << when;
  };
  goAway();
  copy.GObject->SetActive(false);
  // Hiding alone doesn't move the copy yet; that waits for the end of the frame.
  EXPECT_EQ(copy.GObject->Parent(), ball);
  world.Frames(1);
  expectHome("at the end of the frame");

  Borrow();
  goAway();
  copy.GObject->SetActive(false);
  // Lent again before the frame ends, the copy has to come home at once. The return that was still
  // due must then be dropped, or it would undo the place (7, 7) that the new borrower sets.
  EXPECT_EQ(Borrow().GObject, copy.GObject);
  expectHome("lent again in the same frame");
  copy.GObject->SetPosition({7, 7});
  world.Frames(1);
  EXPECT_EQ(copy.GObject->Position(), Vector2(7, 7)) << "and is left where its new borrower wants it";

  goAway();
  // Only the ball is hidden here, not the copy itself. The pool must notice that too, and leave
  // the copy hidden in its own right.
  ball->SetActive(false);
  world.Frames(1);
  expectHome("hidden with what it hung on");
  EXPECT_FALSE(copy.GObject->IsActive());
}

TEST_F(Pooling, OneThatWasDestroyedIsNeverLentAgain) {
  auto copy = Borrow();
  copy.GObject->SetActive(false);
  copy.GObject->SetParent(Object::Create("Level"));
  // This copy is gone at once, while the one below only goes later in the frame. The pool must
  // pass over both without an error.
  copy.GObject->Parent()->DestroyNow();
  auto other = Borrow();
  EXPECT_FALSE(other.isNull());
  other.GObject->SetParent(Object::Create("Level"));
  other.GObject->Parent()->Destroy();
  world.Frames(3);
  EXPECT_EQ(world.News(), "");
  EXPECT_FALSE(Borrow().isNull());
}

TEST_F(Pooling, AnEffectGivesItselfBackWhenItIsOver) {
  auto burst = Borrow(ObjectPoolingType::TNT);
  // The particles live for 0.2 s, so the effect is still there at 0.1 s and has hidden itself by
  // 0.4 s.
  world.Play(0.1f);
  EXPECT_TRUE(burst.GObject->IsActive());
  world.Play(0.3f);
  EXPECT_FALSE(burst.GObject->IsActive());
}

TEST_F(Pooling, AnyEffectCanBeShownBrieflyAndIsReused) {
  world.Define("test/Puff", R"({ "name": "Puff",
    "Particles": { "Burst": 3, "Duration": 0, "Life": { "from": 0.2, "to": 0.2 }, "DestroysObject": true } })");
  // The template asks for its object to be destroyed when the particles are over. ShowBriefly must
  // override that, or there would be nothing to use again.
  ShowBriefly(Template("test/Puff"), {3, 4});
  auto puff = Scenes::Find("Puff");
  EXPECT_EQ(puff->Position(), Vector2(3, 4));
  world.Play(0.3f);
  ASSERT_TRUE(puff) << "it is kept";
  EXPECT_FALSE(puff->IsActive());

  ShowBriefly(Template("test/Puff"), {5, 6});
  // The same object is shown again in a new place, as the Ref from the first time proves.
  EXPECT_TRUE(puff->IsActive());
  EXPECT_EQ(puff->Position(), Vector2(5, 6));
  // The effect is still running when another scene becomes active, so it must be hidden early and
  // not only when it is over.
  Scenes::SetActive(Object::Create("Map", Scenes::Root()));
  world.Frames(1);
  EXPECT_FALSE(puff->IsActive()) << "nobody sees it in another scene";
}

TEST_F(Pooling, TheGamesOwnSupplyHasPopsOfAllColours) {
  // The small pool of the fixture has to be gone before the real one is loaded.
  pool->object->DestroyNow();
  pool = world.Load<ObjectPoolingManager>(R"({ "use": "app/ObjectPooling" })");
  // Goes through the numbers of the enum, so a kind added before the last one here needs a
  // template in the game's supply as well.
  for (int kind = 0; kind <= int(ObjectPoolingType::NormalBallPinkExplosion); ++kind)
    EXPECT_TRUE(Borrow(ObjectPoolingType(kind)).ObjectPoolingScript) << kind;
}
