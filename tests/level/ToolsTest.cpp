/*
 * Uses the pickaxe, the paint bucket and the rake on a level and checks their effect, their price
 * and their end. Choosing a tool puts the game into the Booster state, a tap on a ball sets the
 * tool to work, and the game returns to Play when it is done. The price is taken when the tool
 * takes effect, not when it is chosen, so many tests stop the clock just before or after that
 * moment. BoosterManager also keeps balls from being tapped meanwhile and must undo just that. The
 * last test checks how the rake shares out places, with plain data.
 */
#include <set>

#include "OpenLevel.h"
#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/balls/BallNormal.h"
#include "level/core/Interaction.h"
#include "level/tools/BoosterManager.h"
#include "level/tools/TornadoPacking.h"
#include "level/view/LevelFieldsManager.h"

// A level whose balls float where they are, and three of each tool.
struct Tools : OpenLevel {
  void Begin(std::string_view balls) {
    for (auto kind :
         {PlayerPrefsEnums::pickaxeAmount, PlayerPrefsEnums::paintBucketAmount, PlayerPrefsEnums::rakeAmount})
      PlayerPrefsManager::SetPrefValue(kind, 3);
    Open(balls);
    Template("level/tools/Tools").Create();
    world.Play(1);
    // Without gravity the balls stay put even after a test has unpinned them.
    Physics::SetGravity({});
  }
  static BoosterManager& Manager() { return *BoosterManager::Instance; }
  static std::vector<Ref<BallBase>> All() {
    std::vector<Ref<BallBase>> all;
    for (auto& [index, ball] : BallManager::Instance->BallsByIndex) all.push_back(ball);
    return all;
  }
  // Numbers follow the order in Open and move up when a ball goes: after the first of three is
  // destroyed, At(0) is the former second.
  static Ref<BallNormal> At(int number) { return All()[number]->Get<BallNormal>(); }
  static int Colours(const std::string& colour) {
    return int(BallManager::Instance->GetBallsByMainAndSubType("Normal", colour).size());
  }
  void Use(Boosters tool, float x, float y) {
    Manager().SetSelection(tool, false);
    EXPECT_EQ(State(), GameState::Booster);
    // This first tap comes too soon after the choice and is ignored. It counts only after a short
    // wait.
    Tap(x, y);
    EXPECT_FALSE(Manager().IsUsing(tool)) << "by a double tap on its button";
    world.Play(0.25f);
    Tap(x, y);
    EXPECT_TRUE(Manager().IsUsing(tool));
  }
};

TEST_F(Tools, StrikeOneBallWithoutAMove) {
  Begin("Red 0 0, Red 1 0, Blue 3 0");
  std::string used;
  // Reports are strung together, so a second one would show up in the final comparison.
  LevelAnalytics::BoosterUsed.Add(BallManager::Instance.Get(),
                                  [&](GiftType tool, int field, int) { used += Format("{0} {1}", tool, field); });
  Use(Boosters::Pickaxe, 0, 0);
  // The blow falls between 0.85 and 1.15 seconds after the tap.
  world.Play(0.85f);
  EXPECT_EQ(Balls(), 3);
  world.Play(0.3f);
  EXPECT_EQ(Balls(), 2);
  EXPECT_EQ(State(), GameState::Play);
  EXPECT_EQ(Moves(), 20);
  EXPECT_EQ(Manager().Find(Boosters::Pickaxe)->Amount(), 2);
  EXPECT_EQ(used, "Pickaxe 0");
}

TEST_F(Tools, EndEvenIfTheirBallHasGone) {
  Begin("Red 0 0, Red 1 0, Blue 3 0");
  for (auto tool : {Boosters::Pickaxe, Boosters::Paintbucket}) {
    // The first round destroys the ball at 0, so the paint goes to the one at 1, which is At(0) by
    // then.
    Use(tool, tool == Boosters::Pickaxe ? 0 : 1, 0);
    At(0)->Destroy();
    world.Play(4);
    EXPECT_EQ(State(), GameState::Play);
    // A pickaxe without its ball does nothing and stays at 3, while the bucket is used up and
    // drops to 2.
    EXPECT_EQ(Manager().Find(tool)->Amount(), tool == Boosters::Pickaxe ? 3 : 2) << "paint still lands";
  }
  world.Load(R"({ "TutorialManager": { "ToolBeingTaught": "Pickaxe" } })");
  Use(Boosters::Pickaxe, 3, 0);
  At(0)->Destroy();
  world.Play(4);
  EXPECT_EQ(Manager().Find(Boosters::Pickaxe)->Amount(), 3) << "a lesson costs nothing";
}

TEST_F(Tools, ArentLostWhenTheLevelMovesOn) {
  for (float seconds : {0.5f, 2.5f}) {  // before it works, and then
    Begin("Red 0 0, Red 1 0, Blue 3 0");
    // Balls that are pinned aren't moved by the rake.
    for (auto& ball : All()) ball->UnPin();
    auto fields = LevelFieldsManager::Instance;
    fields->FieldPositionsByIndex.IndexPositions = {{0, {0, 0, 0}}, {1, {0, 14, 0}}};
    // Starting at the second field leaves one to go back to, which is what moves the level on
    // below.
    fields->CurrentFieldIndex = 1;
    Use(Boosters::Rake, 0, 0);
    world.Play(seconds);
    fields->DecreaseCurrentFieldIndexByOne();
    EXPECT_FALSE(Manager().CanBeChosen());
    // Stopped after 0.5 seconds the rake is still unpaid, after 2.5 it has been taken. Begin
    // refills it to 3 for each round.
    EXPECT_EQ(Manager().Find(Boosters::Rake)->Amount(), seconds < 2 ? 3 : 2);
    world.Play(4);
    EXPECT_EQ(State(), GameState::Play);
    EXPECT_TRUE(Manager().CanBeChosen());
  }
}

TEST_F(Tools, ArentLostToAWinThatComesFirst) {
  for (float seconds : {0.5f, 2.5f}) {  // before it works, and then
    Begin("Red 0 0, Red 1 0, Blue 3 0");
    for (auto& ball : All()) ball->UnPin();
    int reported = 0;
    LevelAnalytics::BoosterUsed.Add(BallManager::Instance.Get(), [&](GiftType, int, int) { ++reported; });
    Use(Boosters::Rake, 0, 0);
    world.Play(seconds);
    GameStateManager::Instance->SetGameState(GameState::Win);
    EXPECT_EQ(Manager().Find(Boosters::Rake)->Amount(), seconds < 2 ? 3 : 2);
    // Price and report belong together: a rake that wasn't paid for isn't reported either.
    EXPECT_EQ(reported, seconds < 2 ? 0 : 1);
    // Checked without a frame in between, so the win itself has to end the tool.
    EXPECT_FALSE(GameStateManager::Instance->IsToolAtWork);
  }
}

TEST_F(Tools, StrikeGroundWhereNoBallLiesOnIt) {
  Begin("Red 0 0, Red 1 0, Blue 3 0");
  auto& balls = *BallManager::Instance;
  // This grass lies under the first red ball, and the strike there must take the ball. The grass
  // at -3 has nothing on it and is struck itself.
  balls.CreateBall("MissionUnderCollect", "GrassBlue", At(0)->object->Position());
  auto bare = balls.CreateBall("MissionUnderCollect", "GrassBlue", {-3, 0});
  world.Frames(3);
  Use(Boosters::Pickaxe, 0, 0);
  world.Play(2);
  EXPECT_EQ(Colours("Red"), 1);
  Use(Boosters::Pickaxe, -3, 0);
  world.Play(2);
  EXPECT_FALSE(bare);
}

TEST_F(Tools, StrikeWhatIsHeldToo) {
  Begin("Red 0 0, Red 1 0, Blue 3 0");
  At(0)->Lock();
  auto butterfly = BallManager::Instance->CreateBall("MissionOpenCloseCollect", "Butterfly_Red", {-3, 0});
  world.Frames(3);
  EXPECT_FALSE(butterfly->isInteractable());
  // CreateBall takes a place in the world, but Use counts in the spacing of Open's balls, so the
  // butterfly's -3 becomes about -2.78.
  for (float x : {0.0f, -3 / 1.08f}) {
    Use(Boosters::Pickaxe, x, 0);
    world.Play(2);
  }
  EXPECT_FALSE(butterfly);
  EXPECT_EQ(Colours("Red"), 1);
}

TEST_F(Tools, PaintWhatIsInReach) {
  Begin("Red 0 0, Blue 1 0, Green 0 1, Yellow 4 0");
  At(1)->AddIce();
  // Within reach like the blue and the green ball, but it has no colour to change and must stay a
  // rock.
  auto rock = BallManager::Instance->CreateBall("Rock", "Rock", {-1.1f, 0});
  world.Frames(3);
  Use(Boosters::Paintbucket, 0, 0);
  // The paint lands between 1.9 and 2.1 seconds after the tap. Blue and green then make three reds
  // with the one that was tapped, and yellow at 4 is too far away.
  world.Play(1.9f);
  EXPECT_EQ(Colours("Red"), 1);
  world.Play(0.2f);
  EXPECT_EQ(Colours("Red"), 3) << "iced ones too";
  EXPECT_EQ(Colours("Yellow"), 1);
  EXPECT_EQ(rock->MainType, "Rock");
  EXPECT_TRUE(At(1)->IsHasIce());
}

TEST_F(Tools, GiveBackOnlyWhatTheyTook) {
  Begin("Red 0 0, Red 1 0, Blue 3 0");
  At(0)->Lock();
  At(2)->SetHoney();
  Manager().SetSelection(Boosters::Rake, false);
  Tap(0, 0);
  Tap(3, 0);
  EXPECT_TRUE(Manager().IsSelected(Boosters::Rake)) << "grey balls can't be chosen";
  // Added while a tool is being chosen, it is switched off like the others and has to be switched
  // on again with them.
  auto late = BallManager::Instance->CreateBall("Rock", "Rock", {-3, 0});
  world.Frames(3);
  EXPECT_FALSE(late->isInteractable()) << "it fell in meanwhile";
  // Pressing the button of the chosen tool puts it away.
  Pressed(Buttons::Button_Booster_Rake).Raise({});
  EXPECT_EQ(State(), GameState::Play);
  EXPECT_TRUE(late->isInteractable());
  EXPECT_TRUE(At(0)->IsHasLock());
  // Ending the choice can't simply switch all balls on: the lock was there before the tool and
  // still applies.
  EXPECT_FALSE(At(0)->isInteractable());
  EXPECT_FALSE(At(2)->canAcceptInput());
}

TEST_F(Tools, WaitForTheTapBefore) {
  Begin("Red 0 0, Red 1 0, Blue 3 0");
  {
    Interaction effect("Game");
    Manager().SetSelection(Boosters::Pickaxe, false);
    // While the effect of a tap runs the choice is refused, and it isn't remembered either: the
    // same call has to be made again below.
    EXPECT_EQ(State(), GameState::Play);
  }
  Manager().SetSelection(Boosters::Pickaxe, false);
  Manager().SetSelection(Boosters::Rake, false);
  EXPECT_TRUE(Manager().IsSelected(Boosters::Pickaxe)) << "one at a time";
}

TEST_F(Tools, EndWithAWonLevel) {
  Begin("Red 0 0, Red 1 0, Blue 3 0, Blue 4 0");
  for (auto& ball : All()) ball->UnPin();
  world.Frames(3);
  Use(Boosters::Rake, 0, 0);
  world.Play(2.1f);
  // After 2.1 seconds the rake has the ball in the air, held by Flight.
  EXPECT_TRUE(At(0)->IsHeldBy(BallHold::Flight));
  GameStateManager::Instance->SetGameState(GameState::Win);
  // The win must let go of the ball at once, as the rake won't get to finish its work.
  EXPECT_FALSE(At(0)->IsHeldBy(BallHold::Flight));
  world.Play(5);
  // The rake normally ends by returning to Play, which would undo the win here.
  EXPECT_EQ(State(), GameState::Win);
}

static std::set<std::pair<int, int>> Places(const std::vector<Ref<BallBase>>& balls) {  // in tenths of a metre
  std::set<std::pair<int, int>> places;
  for (auto& ball : balls)
    places.emplace(int(std::lround(ball->object->Position().x * 10)),
                   int(std::lround(ball->object->Position().y * 10)));
  return places;
}

TEST_F(Tools, SortBallsOnTheSamePlaces) {
  Begin("Red 0 0, Blue 1 0, Red 2 0, Blue 3 0, Green 0 1, Green 2 1, Pink 0 3, Pink 1 3, Pink 2 3, Yellow 3 3");
  auto balls = All();
  At(7)->AddIce();
  At(8)->SetHoney();
  for (auto& ball : balls)
    if (ball->Index != balls[6]->Index) ball->UnPin();
  balls[9]->Lock();
  world.Frames(3);
  auto before = Places(balls);
  std::vector<Vector2> held;
  for (int i = 6; i < 10; ++i) held.push_back(balls[i]->object->Position());
  Use(Boosters::Rake, 0, 0);
  world.Play(3.2f);
  EXPECT_EQ(Places(balls), before);
  // The set of places alone wouldn't notice two held balls changing places, so each is compared
  // with its own.
  for (int i = 6; i < 10; ++i) EXPECT_LT(Distance(balls[i]->object->Position(), held[i - 6]), 0.01f) << i;
  // Two of each as before: the rake moves balls and doesn't repaint them.
  for (auto colour : {"Red", "Blue", "Green"}) EXPECT_EQ(Colours(colour), 2);
  world.Play(2);
  EXPECT_EQ(State(), GameState::Play);
}

// Ten places in a row, with two colours that take turns.
TEST(TornadoPacking, MakesPatches) {
  TestWorld world;
  std::vector<TornadoPacking::Place> row(10);
  for (int i = 0; i < 10; ++i) {
    // Colours go 0, 1, 0, 1, which makes nine borders between neighbours, the most a row of ten
    // can have.
    row[i].colour = i % 2;
    // Neighbours are listed from both sides. The two ends have one each.
    if (i > 0) row[i].neighbours.push_back(i - 1);
    if (i < 9) row[i].neighbours.push_back(i + 1);
  }
  for (int chance : {0, 20, 100}) {
    auto from = TornadoPacking::SharedOut(row, chance);
    // Holds for each chance: ten different numbers mean that nothing is lost or handed out twice.
    EXPECT_EQ(std::set<int>(from.begin(), from.end()).size(), 10u) << "each thing has one place";
    int borders = 0;
    // from[i] is the thing that goes to place i, so this counts the colour changes along the new
    // row.
    for (int i = 1; i < 10; ++i) borders += row[from[i]].colour != row[from[i - 1]].colour;
    // With chance 0 the five of each colour lie together, which leaves a single border. For 20 and
    // 100 the number of borders isn't fixed, so it isn't checked.
    if (chance == 0) {
      EXPECT_EQ(borders, 1);
    }
  }
}
