/*
 * Runs small physics scenes and compares what bodies do with worked numbers, and what they report
 * with exact text. Scenes are written as short JSON and loaded into a test world, whose frames of
 * 0.02 s drive the physics. Feeler logs each contact and overlap it is told of, and world.News()
 * hands over what was logged since it was last asked, so asking also clears it for the next check.
 * Many tests change bodies or colliders in play, to see when the change takes effect and that
 * nothing is reported twice.
 */
#include "engine/Physics.h"
#include "engine/Shape.h"
#include "engine/Test.h"

// Tells what it meets, by the names of the others' objects.
class Feeler : public Component {
 public:
  bool DestroysWhatItMeets = false, Feels = true;
  int Stays = 0;
  float HitSpeed = 0;

 private:
  void Say(const char* what, Ref<Collider> other) {
    // The name is read through the other collider, so a message that came after its object was
    // gone would fail here.
    if (Feels) Log::Info("{0} {1} {2}", object->Name, what, other->object->Name);
  }
  // The order matters: name and speed are taken from the contact before the other object is
  // destroyed.
  void OnContactBegin(const Contact& contact) override {
    Say("hits", contact.other);
    HitSpeed = contact.speed;
    if (DestroysWhatItMeets) contact.other->object->DestroyNow();
  }
  void OnContactEnd(const Contact& contact) override { Say("leaves", contact.other); }
  void OnOverlapBegin(Ref<Collider> other) override { Say("enters", other); }
  // Only counted, not logged: it comes again and again and would drown the other messages.
  void OnOverlapStay(Ref<Collider>) override { ++Stays; }
  void OnOverlapEnd(Ref<Collider> other) override { Say("exits", other); }
};
DESCRIBE(Feeler, DestroysWhatItMeets, Feels, Stays, HitSpeed)

struct PhysicsTest : testing::Test {
  TestWorld world;
  // Words are JSON without its outer quotes: 'name' stands for "name".
  Ref<Object> Make(std::string json) {
    // Every single quote is replaced, so no text in the words can hold an apostrophe.
    std::replace(json.begin(), json.end(), '\'', '"');
    return world.Load("{" + json + "}");
  }
  // More is put in behind the last component, so it has to begin with a comma. The radius is left
  // at its default of 0.5, on which the numbers below rest.
  Ref<Object> Ball(std::string name, Vector2 at, std::string more = "") {
    auto place = Format(", 'at': [{0}, {1}]", at.x, at.y);
    return Make("'name': '" + name + "'" + place + ", 'CircleCollider': {}, 'Feeler': {}" + more);
  }
  Ref<Object> Floor() {
    // One high with its middle at -0.5, so its top lies at y = 0 and heights can be read as they
    // are.
    return Make("'name': 'Floor', 'at': [0, -0.5], 'BoxCollider': { 'Size': { 'x': 40, 'y': 1 } }");
  }
};

TEST_F(PhysicsTest, BallsFallLandAndTellBothSides) {
  Floor();
  auto ball = Ball("A", {0, 2.5f}, ", 'Body': {}");
  // A fall of 2 takes about 0.64 s, so nothing is hit yet.
  world.Play(0.5f);
  EXPECT_EQ(world.News(), "");
  EXPECT_LT(ball->Position().y, 1.5f);
  world.Play(1);
  EXPECT_EQ(world.News(), "A hits Floor\n");
  EXPECT_NEAR(ball->Position().y, 0.5f, 0.02f);
  // The speed before the impact: the root of 2 * 9.81 * 2 is about 6.3. Read after the bounce is
  // solved, it would be near 0.
  EXPECT_NEAR(ball->Get<Feeler>()->HitSpeed, 6.3f, 0.3f);
  ball->Get<Body>()->Push({0, 5});
  world.Play(0.2f);
  EXPECT_EQ(world.News(), "A leaves Floor\n");
}

TEST_F(PhysicsTest, AreasTellOfAllTypesOfBodies) {
  // No body, static, kinematic, moving but wholly frozen, and free: all 25 pairs are tried, also
  // those in which neither side can move.
  std::string types[] = {"", ", 'Body': { 'Type': 'Static' }", ", 'Body': { 'Type': 'Kinematic' }",
                         ", 'Body': { 'GravityScale': 0, 'FreezeX': true, 'FreezeY': true, 'FreezeRotation': true }",
                         ", 'Body': { 'GravityScale': 0 }"};
  for (auto& one : types)
    for (auto& other : types) {
      // The radii add up to 1.1 at a distance of 1, so the two overlap without any movement.
      auto area = Make("'name': 'Area', 'CircleCollider': { 'IsArea': true, 'Radius': 0.6 }, 'Feeler': {}" + one);
      auto ball = Ball("Ball", {1, 0}, other);
      world.Frames(2);
      EXPECT_EQ(world.News(), "Area enters Ball\nBall enters Area\n") << one << " and " << other;
      // The new radius has the collider built again while it still overlaps. That must not look
      // like an exit and a new entry.
      ball->Get<CircleCollider>()->Radius = 0.55f;  // built anew
      world.Frames();
      EXPECT_EQ(world.News(), "");
      EXPECT_GT(area->Get<Feeler>()->Stays, 0);
      ball->SetPosition({3, 0});
      world.Frames();
      EXPECT_EQ(world.News(), "Area exits Ball\nBall exits Area\n");
      // Both go only after the exits were read, so the next pair starts with no overlap and no
      // news.
      area->DestroyNow(), ball->DestroyNow();
    }
}

TEST_F(PhysicsTest, LeavingIsToldWhileTheLeavingOneIsThere) {
  // Each way ends the overlap by another path through the engine; the lambdas capture nothing, so
  // they fit a plain function pointer.
  struct {
    const char* how;
    void (*leave)(Ref<Object> ball);
  } ways[] = {{"collider off", [](Ref<Object> ball) { ball->Get<Collider>()->SetEnabled(false); }},
              {"object off", [](Ref<Object> ball) { ball->SetActive(false); }},
              {"destroyed", [](Ref<Object> ball) { ball->Destroy(); }},
              {"no longer simulated", [](Ref<Object> ball) { ball->Get<Body>()->IsSimulated = false; }},
              {"collider destroyed", [](Ref<Object> ball) { ball->Destroy(ball->Get<Collider>()); }}};
  for (auto& way : ways) {
    auto area = Make("'name': 'Area', 'CircleCollider': { 'IsArea': true }, 'Feeler': {}");
    auto ball = Ball("Ball", {0.5f, 0}, ", 'Body': { 'Type': 'Static' }");
    // The entries are read and dropped, so that only the exits remain to be compared.
    world.Frames(), world.News();
    way.leave(ball);
    world.Frames();
    EXPECT_EQ(world.News(), "Area exits Ball\nBall exits Area\n") << way.how;
    EXPECT_TRUE(area->Get<Collider>()->Overlaps().empty());
    area->DestroyNow();
    // In one of the ways the ball is destroyed already, and its Ref is then false.
    if (ball) ball->DestroyNow();
    world.News();
  }
}

TEST_F(PhysicsTest, HandlersMayDestroyWhatIsStillToBeTold) {
  Floor();
  auto eater = Ball("Eater", {0, 0.5f}, ", 'Body': {}");
  // At a distance of 0.99 both touch the eater from the start, so their contacts begin together.
  // Destroying one in its handler leaves messages waiting that name an object now gone. The floor
  // goes the same way once the eater touches it.
  auto a = Ball("A", {0.99f, 0.5f}, ", 'Body': {}"), b = Ball("B", {-0.99f, 0.5f}, ", 'Body': {}");
  eater->Get<Feeler>()->DestroysWhatItMeets = true;
  world.Frames(3);
  EXPECT_TRUE(eater);
  EXPECT_FALSE(a || b);
}

TEST_F(PhysicsTest, ChildrensCollidersBelongToTheBodyAboveAndMoveWithIt) {
  auto top = Make(
      "'name': 'Top', 'Body': { 'GravityScale': 0 }, 'Feeler': {}, 'children': [{ 'name': 'Arm', 'at': [2, 0], "
      "'CircleCollider': {}, 'Feeler': {} }]");
  auto arm = top->Child(0)->Get<Collider>();
  EXPECT_EQ(arm->GetBody(), top->Get<Body>());
  EXPECT_TRUE(arm->Has({2, 0}));
  // Turned by 90 degrees the arm is at (0, 2), and scaled by 2 at (0, 4) with a radius of 1.
  // Questions must see this at once, without a step in between.
  top->SetRotation(90);
  EXPECT_TRUE(arm->Has({0, 2.4f}) && !arm->Has({2, 0})) << "before the next step";
  top->SetLocalScale({2, 2});
  EXPECT_TRUE(arm->Has({0.9f, 4}));
  Ball("Ball", {0, 5.1f}, ", 'Body': { 'GravityScale': 0 }");
  world.Frames(2);
  // The contact reaches the arm's own Feeler and the one beside the body. The ball is told of the
  // collider it met, the arm, not of the body.
  EXPECT_EQ(world.News(), "Arm hits Ball\nTop hits Ball\nBall hits Arm\n") << "each component once";
}

TEST_F(PhysicsTest, CollidersOutliveTheBodyTheyWereMovedFrom) {
  Floor();
  auto cart = Make("'Body': {}, 'children': [{ 'name': 'Load', 'at': [0, 3], 'CircleCollider': {}, 'Feeler': {} }]");
  auto load = cart->Child(0);
  // This frame builds the collider as part of the cart's body; without it, leaving that body
  // wouldn't be tested.
  world.Frames();
  // Without a parent or a body of its own the load stands still, so the ball finds it in its
  // place.
  load->SetParent({});
  cart->DestroyNow();
  Ball("Ball", {0, 4}, ", 'Body': {}");
  world.Play(0.5f);
  EXPECT_EQ(world.News(), "Load hits Ball\nBall hits Load\n") << "it stands in the world now";
}

TEST_F(PhysicsTest, EveryFormStandsOnTheFloor) {
  struct {
    const char* collider;
    float height;  // of its middle above the floor
  } forms[] = {
      {"'BoxCollider': { 'Size': { 'x': 1, 'y': 2 } }", 1},
      {"'CapsuleCollider': { 'Size': { 'x': 2, 'y': 1 } }", 0.5f},
      {"'EdgeCollider': { 'IsClosed': true, 'Points': [{ 'x': -1, 'y': -1 }, { 'x': 1, 'y': -1 }, { 'y': 1 }] }", 1},
      // a bridge on two feet, drawn clockwise
      {"'PolygonCollider': { 'Points': [{ 'x': -2, 'y': -1 }, { 'x': -2, 'y': 1 }, { 'x': 2, 'y': 1 }, { 'x': 2, 'y': "
       "-1 }, { 'x': 1, 'y': -1 }, { 'x': 1 }, { 'x': -1 }, { 'x': -1, 'y': -1 }] }",
       1}};
  Floor();
  // The bridge must stand over this ball, whose top is at 0.6, under an arch 1 high. Were the
  // polygon filled to its hull, it would rest on the ball with its middle near 1.6.
  Ball("Under", {0, 0.3f}, ", 'Body': { 'Type': 'Static' }")->Get<CircleCollider>()->Radius = 0.3f;
  for (auto& form : forms) {
    // Only the bridge is dropped over the ball; the others fall at x = 9, on bare floor.
    bool isBridge = std::string(form.collider).find("Polygon") != std::string::npos;
    auto thing = Make("'at': [" + std::string(isBridge ? "0" : "9") + ", 2.5], 'Body': {}, " + form.collider);
    world.Play(2);
    EXPECT_NEAR(thing->Position().y, form.height, 0.03f) << form.collider;
    EXPECT_NEAR(thing->Rotation(), 0, 0.5f) << form.collider;
    thing->DestroyNow();
  }
}

TEST_F(PhysicsTest, BallsRollSmoothlyOverDrawnGround) {
  std::string points;
  // A point at every unit makes a flat line of 20 pieces. Format fills in {0} and leaves the other
  // braces to the JSON.
  for (int i = 0; i <= 20; ++i) points += Format("{ 'at': { 'x': {0} } }, ", i);
  auto ground = Make("'at': [-10, 0], 'Shape': { 'Points': [" + points +
                     "{ 'at': { 'x': 20, 'y': -2 } }, { 'at': { 'y': -2 } }] }, 'ShapeCollider': {}");
  auto ball = Ball("Ball", {-8, 0.5f}, ", 'Body': { 'Velocity': { 'x': 6 } }");
  for (int i = 0; i < 100; ++i) {
    world.Frames();
    // Checked in each frame, since a ball that catches on a joint between two pieces hops only for
    // a moment.
    ASSERT_NEAR(ball->Position().y, 0.5f, 0.02f);
  }
  EXPECT_GT(ball->Position().x, 0);
  // A sliding disc keeps 2/3 of its speed once it rolls: 6 becomes 4.
  EXPECT_NEAR(ball->Get<Body>()->Velocity.x, 4, 0.2f) << "two thirds: the rest is spin";
  // Point 10 lies at x = 0 in the world and now forms a peak of 2. Unlike a move of the object, a
  // new outline counts only from the next frame.
  ground->Get<Shape>()->Points[10].at.y = 2;
  EXPECT_FALSE(ground->Get<Collider>()->Has({0, 1}));
  world.Frames();
  EXPECT_TRUE(ground->Get<Collider>()->Has({0, 1}));
}

TEST_F(PhysicsTest, LinesStopFromBothSides) {
  Make("'EdgeCollider': { 'Points': [{ 'x': -3 }, {}, { 'x': 3 }] }");
  auto above = Ball("Above", {0.2f, 1}, ", 'Body': {}");
  auto below = Ball("Below", {0.2f, -1}, ", 'Body': { 'GravityScale': -1 }");
  // It hangs 0.2 past the end of the line and rests on the end point, at the root of 0.25 - 0.04,
  // about 0.46. Frozen in x, it can't roll off.
  auto atEnd = Ball("End", {3.2f, 1}, ", 'Body': { 'FreezeX': true }");
  world.Play(2);
  EXPECT_NEAR(above->Position().y, 0.5f, 0.03f);
  EXPECT_NEAR(below->Position().y, -0.5f, 0.03f);
  EXPECT_GT(atEnd->Position().y, 0.4f);
}

TEST_F(PhysicsTest, QuestionsFindAllNearestFirst) {
  auto far = Ball("Far", {5, 0}), near = Ball("Near", {2, 0});
  Ball("Around", {0, 0});
  near->Get<Collider>()->IsArea = true;
  far->Layer = "Water";
  Make("'name': 'Wall', 'at': [8, 0], 'BoxCollider': { 'Size': { 'x': 1, 'y': 9 } }");
  auto names = [](const auto& found) {
    std::string all;
    for (auto& f : found) {
      // Rays give hits that hold a collider, the other questions give the colliders themselves;
      // this picks the right form when compiled.
      if constexpr (requires { f.collider; }) all += f.collider->object->Name + " ";
      else all += f->object->Name + " ";
    }
    return all;
  };
  // The ray starts inside Around, which therefore counts with distance 0. Near is found although
  // it is an area.
  auto hits = Physics::Ray({0, 0}, {9, 0});
  EXPECT_EQ(names(hits), "Around Near Far Wall ");
  EXPECT_EQ(hits[0].distance, 0);
  EXPECT_NEAR(hits[1].distance, 1.5f, 1e-3f);
  EXPECT_NEAR(hits[1].normal.x, -1, 1e-3f);
  EXPECT_EQ(names(Physics::Ray({0, 0}, {9, 0}, {"Water"})), "Far ");
  EXPECT_EQ(names(Physics::Ray({5, 0}, {5, 0})), "Far ") << "without length: what is there";
  EXPECT_EQ(names(Physics::At({2, 0})), "Near ");
  // Far's edge is 1.5 away, just within 1.6; edges count here, not middles.
  EXPECT_EQ(names(Physics::Circle({3, 0}, 1.6f)), "Near Far ");
  // Upright the box covers only x from 6 to 7, between Far's edge at 5.5 and the wall's at 7.5.
  // Lying down it would reach both.
  EXPECT_EQ(names(Physics::Box({6.5f, 0}, {4, 1}, 90)), "") << "it stands upright";
  // Sorted from the middle of the box: the wall is 0.9 away, Far 1.1.
  EXPECT_EQ(names(Physics::Box({6.6f, 0}, {4, 1}, 0)), "Wall Far ");

  auto wall = Physics::At({8, 0})[0];
  EXPECT_NEAR(far->Get<Collider>()->DistanceTo(wall), 2, 1e-3f);
  EXPECT_NEAR(wall->ClosestPoint({5, 1}).x, 7.5f, 1e-3f);
  EXPECT_EQ(wall->ClosestPoint({8, 1}), (Vector2{8, 1}));
  far->SetPosition({7.4f, 0});
  // Colliders that overlap have a negative distance, the depth: Far now ends at 7.9, the wall
  // begins at 7.5.
  EXPECT_NEAR(far->Get<Collider>()->DistanceTo(wall), -0.4f, 1e-3f);
  EXPECT_NEAR(near->Get<Collider>()->Area().max.x, 2.5f, 1e-3f);
}

TEST_F(PhysicsTest, FrozenDirectionsHoldUnderAHeap) {
  Floor();
  auto column = Ball("X", {0, 3}, ", 'Body': { 'FreezeX': true }");
  auto shelf = Ball("Y", {4, 3}, ", 'Body': { 'FreezeY': true }");
  auto nail = Ball("All", {-4, 3}, ", 'Body': { 'FreezeX': true, 'FreezeY': true, 'FreezeRotation': true }");
  // Each load is five times as heavy and lands beside the middle, so it pushes sideways as well as
  // down.
  for (float x : {0.3f, 3.8f, -3.9f}) Ball("Load", {x, 5}, ", 'Body': { 'Mass': 5 }");
  world.Play(2);
  EXPECT_NEAR(column->Position().x, 0, 0.01f);
  EXPECT_LT(column->Position().y, 0.6f);
  EXPECT_NEAR(shelf->Position().y, 3, 0.01f);
  EXPECT_GT(shelf->Position().x, 4.1f);
  // Compared exactly: with everything frozen it mustn't give way even by a rounding error.
  EXPECT_EQ(nail->Position(), (Vector2{-4, 3}));
  nail->Get<Body>()->FreezeY = false;
  world.Play(1);
  EXPECT_LT(nail->Position().y, 1);
}

TEST_F(PhysicsTest, MovingKinematicBodiesPush) {
  Floor();
  auto wall = Make("'at': [-2, 0.5], 'Body': { 'Type': 'Kinematic' }, 'BoxCollider': {}");
  auto ball = Ball("Ball", {0, 0.5f}, ", 'Body': {}");
  for (int i = 0; i < 100; ++i) {
    // The wall is moved by its place alone, 0.04 in 0.02 s. The physics has to make a speed of 2
    // of that; a mere jump would press it into the ball.
    wall->SetPosition(wall->Position() + Vector2{0.04f, 0});
    world.Frames();
    ASSERT_GT(ball->Position().x - wall->Position().x, 0.95f) << "they are never squeezed";
  }
  EXPECT_NEAR(wall->Position().x, 2, 1e-3f);
  EXPECT_GT(ball->Get<Body>()->Velocity.x, 1.5f);
}

TEST_F(PhysicsTest, JointsHoldUntilSwitchedOffOrAlone) {
  auto hung = [&](const char* joint) {
    return Make("'at': [0, 5], 'Body': {}, 'CircleCollider': {}, " + std::string(joint));
  };
  // The anchor is 1 above the middle, so the body turns around (0, 6). At 90 degrees a second it
  // comes to 90 after one second and would come to 180 after two, were it not for the limit.
  auto hinge = hung("'Hinge': { 'Anchor': { 'y': 1 }, 'MotorSpeed': 90, 'MotorTorque': 1000 }");
  world.Play(1);
  EXPECT_NEAR(hinge->Get<Hinge>()->Angle(), 90, 3);
  EXPECT_NEAR(Distance(hinge->Position(), {0, 6}), 1, 0.02f);
  hinge->Get<Hinge>()->HasLimits = true;
  hinge->Get<Hinge>()->UpperAngle = 120;
  world.Play(1);
  EXPECT_NEAR(hinge->Rotation(), 120, 3);
  // Asked for by its base class, the hinge is found as well.
  hinge->Get<Joint>()->SetEnabled(false);
  world.Play(1);
  EXPECT_LT(hinge->Position().y, 3);
  hinge->DestroyNow();

  // With no body to hold on to, the given anchor is a place in the world. The body starts 1 below
  // it and falls until the rope is taut at 6 - 2 = 4.
  auto rope = hung("'Rope': { 'Length': 2, 'FindsConnectedAnchor': false, 'ConnectedAnchor': { 'y': 6 } }");
  world.Frames(5);
  EXPECT_LT(rope->Position().y, 4.99f) << "it may be shorter";
  world.Play(2);
  EXPECT_NEAR(rope->Position().y, 4, 0.05f);

  auto welded = Make("'at': [1.5, 4], 'Body': {}, 'CircleCollider': {}, 'Weld': {}");
  welded->Get<Weld>()->ConnectedBody = rope->Get<Body>();
  world.Play(3);
  EXPECT_NEAR(Distance(welded->Position(), rope->Position()), 1.5f, 0.05f);
  // The weld must let go of a body that is gone, without a message in the log.
  rope->DestroyNow();
  world.Play(1);
  EXPECT_LT(welded->Position().y, 1) << "its partner is gone";
  EXPECT_EQ(world.Log(), "");
}

TEST_F(PhysicsTest, WindPushesWhatIsInIt) {
  auto fan = Make(
      "'BoxCollider': { 'IsArea': true, 'Size': { 'x': 10, 'y': 2 } }, 'Wind': { 'Force': { 'x': 3 }, 'Pushes': "
      "'Default' }");
  auto ball = Ball("Ball", {0, 0}, ", 'Body': { 'GravityScale': 0 }");
  auto deaf = Ball("Deaf", {-3, 0}, ", 'layer': 'Water', 'Body': { 'GravityScale': 0 }");
  world.Play(0.5f);
  // A force of 3 for half a second gives 1.5; in that time the ball drifts less than 0.4 and stays
  // in the wind.
  EXPECT_NEAR(ball->Get<Body>()->Velocity.x, 1.5f, 0.1f);
  EXPECT_EQ(deaf->Position().x, -3);
  // Half a turn covers the same ground but turns the force round, so the next half second takes
  // the speed away again.
  fan->SetRotation(180);
  world.Play(0.5f);
  EXPECT_NEAR(ball->Get<Body>()->Velocity.x, 0, 0.1f) << "it turns with the fan";
}

TEST_F(PhysicsTest, LayersThatAreApartPassThroughEachOther) {
  Floor();
  auto ghost = Ball("Ghost", {0, 2}, ", 'layer': 'TapMask', 'Body': {}");
  Physics::SetCollide("TapMask", "Default", false);
  world.Play(1);
  EXPECT_LT(ghost->Position().y, -1);
  EXPECT_EQ(world.News(), "");
  // It has fallen for a second; with that speed kept it would strike the floor hard and not just
  // lie there.
  ghost->Get<Body>()->Velocity = {};
  ghost->SetPosition({0, 0.5f});
  Physics::SetCollide("TapMask", "Default", true);
  world.Play(1);
  EXPECT_NEAR(ghost->Position().y, 0.5f, 0.02f);
}

TEST_F(PhysicsTest, GravityAndStepsChangeInPlay) {
  auto ball = Ball("Ball", {0, 0}, ", 'Body': {}");
  Physics::SetGravity({3, 0});
  world.Play(1);
  EXPECT_NEAR(ball->Get<Body>()->Velocity.x, 3, 0.1f);
  EXPECT_EQ(ball->Position().y, 0);

  // A step of 0 is refused and the last good one stays.
  Physics::SetStep(0.06f), Physics::SetStep(0);
  EXPECT_EQ(Physics::Step(), 0.06f);
  auto moves = [&] {  // in each of six frames
    std::string seen;
    for (int i = 0; i < 6; ++i) {
      float before = ball->Position().x;
      world.Frames();
      seen += ball->Position().x > before ? "x" : "-";
    }
    return seen;
  };
  // Three frames of 0.02 s fill one step of 0.06 s, and between steps the object stays where it
  // is.
  EXPECT_EQ(moves(), "--x--x");
  Physics::SetPaused(true);
  EXPECT_EQ(moves(), "------");
}

TEST_F(PhysicsTest, WrongDataIsHarmless) {
  Floor();
  auto ball = Ball("Odd", {0, 3}, ", 'Body': { 'Mass': 0, 'Drag': -1 }");
  ball->Get<CircleCollider>()->Radius = -1;
  // Forms without size or points give nothing to build, and the body must bear having none of
  // them.
  Make(
      "'Body': {}, 'BoxCollider': { 'Size': {} }, 'PolygonCollider': {}, 'EdgeCollider': {}, 'CapsuleCollider': { "
      "'Size': {} }, 'Hinge': { 'ConnectedBody': '.' }");
  world.Frames(2);
  // JSON has no word for NAN or INFINITY, so these are set in code. The frames between the groups
  // let each one reach the physics before the next replaces it.
  ball->Get<Body>()->Velocity = {NAN, 0};
  ball->Get<Body>()->Push({INFINITY, 0});
  ball->Get<CircleCollider>()->Radius = NAN;
  world.Frames(2);
  ball->SetPosition({NAN, 1});
  world.Frames(2);
  EXPECT_TRUE(std::isfinite(ball->Position().x));
  auto log = world.News();
  EXPECT_NE(log.find("Odd: Body.Mass can't be 0"), log.npos) << log;
  world.Frames(5);
  EXPECT_EQ(world.News(), "") << "it is told once";
}

TEST_F(PhysicsTest, TheSameStartEndsTheSame) {
  auto play = [&] {
    // The scene is cleared and the random numbers are seeded anew in each run; without either, the
    // second run would start differently.
    world.Restart();
    Floor();
    Random::Seed(7);
    std::vector<Ref<Object>> balls;
    for (int i = 0; i < 40; ++i)
      balls.push_back(Ball("", {Random::Range(-3.0f, 3.0f), 1.0f + float(i)}, ", 'Body': {}"));
    // A heap of 40 balls has countless contacts, and none of them needs to be logged here.
    for (auto& ball : balls) ball->Get<Feeler>()->Feels = false;
    world.Frames(1000);
    std::vector<Vector2> places;
    for (auto& ball : balls) places.push_back(ball->Position());
    return places;
  };
  // Compared to the last bit after 20 s: any dependence on addresses, on the order in memory or on
  // what the first run left behind would grow into other places.
  EXPECT_EQ(play(), play());
}
