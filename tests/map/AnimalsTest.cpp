/*
 * Lets a sheep walk between three places and writes down each change of its current place, with
 * and without a way back. Make loads the camera and the clouds before the animal, and Rests plays
 * the world in steps of a tenth of a second.
 */
#include "engine/Test.h"
#include "map/MapAnimalMovement.h"
#include "map/MapCamera.h"

struct Animals : testing::Test {
  // Three places, a metre apart; the camera looks at them.
  Ref<MapAnimalMovement> Make(bool comesBack) {
    world.Load(R"({ "children": [
      { "name": "Camera", "Camera": {}, "MapCamera": { "Heights": [-20, 20], "cloud": "../Clouds" } }, { "name": "Clouds" } ] })");
    return world.Load<MapAnimalMovement>(Format(
        R"({ "children": [
          { "name": "Way", "children": [{ "at": [0, 0] }, { "at": [1, 0] }, { "at": [2, 0] }] },
          { "use": "map/animals/Sheep", "MapAnimalMovement": { "movePositions": "../Way", "walkTime": 1, "flippableAnimal": {0} } } ] })",
        comesBack ? "true" : "false"));
  }
  // The places where it rests, in their order.
  std::string Rests(MapAnimalMovement& animal, float seconds) {
    std::string rests = "0";
    for (int before = 0; seconds > 0; seconds -= 0.1f) {
      world.Play(0.1f);
      if (std::exchange(before, animal.currentPosition) != before) rests += Format(" {0}", before);
    }
    return rests;
  }
  TestWorld world;
};

TEST_F(Animals, ComeBackTheSameWay) {
  auto sheep = Make(true);
  EXPECT_TRUE(Rests(*sheep, 40).starts_with("0 1 2 1 0 1 2"));
}

TEST_F(Animals, CanStayAtTheEnd) {
  auto sheep = Make(false);
  // The comparison is exact here: in forty seconds nothing may follow the 2, while the test above
  // looks at the beginning of an endless round.
  EXPECT_EQ(Rests(*sheep, 40), "0 1 2");
  EXPECT_EQ(sheep->object->Position(), (Vector2{2, 0}));
}
