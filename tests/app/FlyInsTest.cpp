/*
 * Sends rewards flying from a start to a target and checks what is told, stored and shown on the
 * way. A test makes a flight, sets it up, calls Play and then moves the world's time on, since
 * nothing lands without it. Amounts are stored as soon as a flight starts, while the counters
 * follow the landings. Whether anything is still under way is one state shared by all flights,
 * which the bottom bar and the callbacks wait for.
 */
#include "app/audio/AudioManager.h"
#include "app/flyins/CoinCollisionListener.h"
#include "app/flyins/InOutData.h"
#include "app/flyins/InOutPrefs.h"
#include "app/flyins/RewardSlots.h"
#include "app/flyins/UnlimitedBooster.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/common/TweenSequence.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/rewards/GiftTypeExtensions.h"

using Flight = std::shared_ptr<InOutPrefs>;

// The world is declared first because owner and manager are made in it, and members are destroyed
// in reverse order, so it outlives both.
struct FlyIns : testing::Test {
  TestWorld world;
  Object* owner = world.Load(R"({ "Camera": {} })").Get();  // of what a test listens to
  Ref<InOutManager> manager = Template("app/flyins/InOutManager").Create<InOutManager>();

  // Times are short so that a flight ends well within the two or three seconds that the tests
  // play. Start and target lie 5 apart (4 across, 3 up), and the two linear ways get a higher
  // speed to cover that.
  Flight Make(int amount, MovementType movement = MovementType::Curve) {
    InOutRule rule;
    rule.MovementType = movement;
    rule.SpawnDelay = 0.1f;
    rule.CurveMaxTime = rule.DropMaxTime = 0.2f;
    rule.StartSpeed = movement == MovementType::Linear || movement == MovementType::DropToGroundAndLinear ? 10 : 1;
    return manager->CreateInOut(amount, {-2, 0}, {2, 3}, rule);
  }
  static int Stored(GiftType kind) { return PlayerPrefsManager::GetPrefValue<int>(GetPlayerPrefsEnum(kind)); }
  static void Store(GiftType kind, int amount) { PlayerPrefsManager::SetPrefValue(GetPlayerPrefsEnum(kind), amount); }
};

// Returns the names of the hooks in the order in which they fired. The text is shared with the
// listeners because they stay on the flight after this function has returned.
static std::string HooksOf(InOutPrefs& flight, TestWorld& world) {
  auto told = std::make_shared<std::string>();
  auto tell = [&](Event<>& hook, const char* name) { hook.Always([told, name] { *told += name; }); };
  tell(flight.StartActions, "Start ");
  tell(flight.BeforeActions, "Before ");
  tell(flight.InProgressActions, "InProgress ");
  tell(flight.ForEachParticleStartActions, "Each ");
  tell(flight.AfterDropStartActions, "Dropped ");
  tell(flight.ForEachParticleStopActions, "Landed ");
  tell(flight.AfterParticleSpawnActions, "AllStarted ");
  tell(flight.AfterActions, "After ");
  tell(flight.FinishActions, "Finish ");
  flight.Play();
  // This holds for a flight of no items too: it isn't finished within Play, only once time has
  // passed.
  EXPECT_FALSE(InOutManager::GetInOutFinished());
  world.Play(3);
  EXPECT_TRUE(InOutManager::GetInOutFinished());
  EXPECT_TRUE(flight.IsInOutFinished);
  return *told;
}

// A flight of nothing still tells its beginning and end, and Blank leaves out Each and Landed.
// With two items both landings follow AllStarted, because the second sets off 0.1 s after the
// first, which is in the air for up to 0.2 s.
TEST_F(FlyIns, TellWhatHappensInOrder) {
  EXPECT_EQ(HooksOf(*Make(0), world), "Start Before AllStarted After Finish ");
  EXPECT_EQ(HooksOf(*Make(2), world),
            "Start Before InProgress Each InProgress Each AllStarted Landed Landed After Finish ");
  EXPECT_EQ(HooksOf(*Make(1, MovementType::DropToGroundAndCurve), world),
            "Start Before InProgress Each AllStarted Dropped Landed After Finish ");
  EXPECT_EQ(HooksOf(*Make(1, MovementType::Blank), world), "Start Before InProgress AllStarted After Finish ");
}

TEST_F(FlyIns, RulesSayOnlyWhatIsDifferent) {
  auto& coins = manager->piggyClaimScreen;
  EXPECT_EQ(coins.MapAudioName, MapAudioNames::PiggyClaimCoinHit) << "its own";
  EXPECT_EQ(coins.DropMaxTime, 0.35f) << "of all that jump";
  EXPECT_EQ(coins.MovementType, MovementType::DropToGroundAndCurve);
  EXPECT_EQ(coins.CurveMaxTime, 0.6f) << "of all that fly";
}

TEST_F(FlyIns, EveryWayEndsAtTheTarget) {
  for (auto way : {MovementType::Linear, MovementType::Curve, MovementType::DropToGroundAndLinear,
                   MovementType::DropToGroundAndCurve, MovementType::Scale}) {
    SCOPED_TRACE(NameOf(way));
    auto flight = Make(1, way);
    // The flight hands out its item through GivenInOutObject, and the item must not be destroyed
    // on landing, as its position is read afterwards.
    flight->WillSetGivenInOutObj = true;
    flight->DestroyCreatedInOut = false;
    flight->Play();
    auto item = flight->GivenInOutObject;
    EXPECT_LT(Distance(item->Position(), {-2, 0}), 0.05f);
    world.Play(2);
    // Scale leaves the item where it started. The other ways must end exactly on the target, not
    // just near it.
    EXPECT_EQ(item->Position(), way == MovementType::Scale ? Vector2(-2, 0) : Vector2(2, 3));
    EXPECT_TRUE(flight->IsInOutFinished);
  }
}

TEST_F(FlyIns, WhatLiesInTheMapIsFoundOverTheInterface) {
  auto interface = world.Load<Camera>(R"({ "at": [70, 0], "Camera": { "Shows": "" } })");
  manager->object->GetInChildren<Canvas>()->Camera = interface;
  owner->SetPosition({0, 30});  // the map has scrolled
  auto field = Object::Create("Field");
  // The map's camera stands at (0, 30), so the field is seen at (1, 2) from its middle. The same
  // spot seen by the interface camera at (70, 0) is (71, 2).
  field->SetPosition({1, 32});
  EXPECT_LT(Distance(manager->PlaceOf(field), {71, 2}), 0.01f);
}

TEST_F(FlyIns, ItemsThatCantFlyHoldNobodyUp) {
  auto flight = Make(2);
  // With a single position neither item lands, so Landed is missing, but After and Finish must
  // still come or whoever waits for the flight would wait forever.
  flight->Positions = {{1, 1}};
  EXPECT_EQ(HooksOf(*flight, world), "Start Before InProgress Each InProgress Each AllStarted After Finish ");
}

TEST_F(FlyIns, AFailingHookStopsNoFlight) {
  auto flight = Make(1);
  // The listener that throws sits on the same event as the one that notes Landed. That one must
  // still be called, and the error ends up in the log.
  flight->ForEachParticleStopActions.Always([] { throw std::runtime_error("no counter"); });
  EXPECT_NE(HooksOf(*flight, world).find("Landed After Finish"), std::string::npos);
  EXPECT_NE(world.Log().find("no counter"), std::string::npos);
}

TEST_F(FlyIns, LandingsAreHeard) {
  auto flight = Make(1);
  flight->Apply(manager->dailyRewardInOutRule);
  flight->MaxAmount = 1;
  flight->Play();
  world.Play(0.3f);
  // At 0.3 s the item is still in the air. From here single frames are played, so that the next
  // check comes right after the landing, before the sound can run out.
  EXPECT_FALSE(AudioManager::Instance->IsPlaying(MapAudioNames::CoinThudNew));
  while (!InOutManager::GetInOutFinished()) world.Frames();
  EXPECT_TRUE(AudioManager::Instance->IsPlaying(MapAudioNames::CoinThudNew));
}

TEST_F(FlyIns, LaterItemsLieOverEarlierOnes) {
  auto flight = Make(3);
  flight->LayerChange = 1;
  flight->InOutSpriteOrderInLayer = 4;
  flight->InOutSprite = Sprite("icon_coin");
  // Without a delay all three items exist as soon as Play returns, so their order can be read
  // without moving time on.
  flight->SpawnDelay = 0;
  flight->Play();
  std::string orders;
  for (auto& picture : manager->ItemParent->GetAllInChildren<Picture>()) orders += std::to_string(picture->Order) + " ";
  EXPECT_EQ(orders, "4 5 6 ");
  // The flight counts its own field up, one LayerChange for each item: 4 + 3 × 1 = 7.
  EXPECT_EQ(flight->InOutSpriteOrderInLayer, 7);
}

TEST_F(FlyIns, NothingWaitsForFlightsOfAManagerThatIsGone) {
  Make(5)->Play();
  // Flights of a hidden manager can't go on, so they must stop counting as under way, or
  // everything that waits for them would hang.
  manager->object->SetActive(false);
  world.Frames();
  EXPECT_TRUE(InOutManager::GetInOutFinished());

  manager->object->SetActive(true);
  Make(5)->Play();
  // The second way to start a flight, through InOutData, has to be given up in the same manner
  // when the manager is destroyed.
  auto data = std::make_shared<InOutManager::InOutData>();
  data->Amount = 1;
  data->Template = manager->InOutTemplate;
  data->PlayObjectInOut();
  EXPECT_FALSE(InOutManager::GetInOutFinished());
  manager->object->Destroy();
  world.Frames(2);
  EXPECT_TRUE(InOutManager::GetInOutFinished());
}

TEST_F(FlyIns, CallBackWhenAllHaveLanded) {
  std::string told;
  std::vector<Flight> flights{Make(1), Make(3)};
  // Waits for these very flights, also for one that hasn't been started: after two seconds the
  // first has landed, but the second hasn't been played, so nothing is told. WaitInoutAndDo waits
  // only until nothing flies, so "none" comes first and "all" follows after its extra 0.5 s.
  InOutManager::RunAfterAllFinished(
      flights, [&] { told += "all "; }, 0.5f);
  flights[0]->Play();
  world.Play(2);
  EXPECT_EQ(told, "");
  flights[1]->Play();
  manager->WaitInoutAndDo([&] { told += "none "; });
  world.Play(2);
  EXPECT_EQ(told, "none all ");
}

// --- counters
TEST_F(FlyIns, CoinsAreStoredAtOnceAndCountedAsTheyLand) {
  Store(GiftType::Coin, 1000);
  std::string shown;
  PlayerPrefsActions::ShowCoins.Add(owner, [&](int coins) { shown += std::to_string(coins) + " "; });
  auto flight = Make(10);
  manager->SetupGiftsForInOut(*flight, GiftType::Coin, 250);
  flight->Play();
  // The whole sum is stored before anything lands, so nothing is lost if the flight is cut short,
  // and the counter hasn't been told yet.
  EXPECT_EQ(Stored(GiftType::Coin), 1250);
  EXPECT_EQ(shown, "");
  world.Play(2);
  // The counter climbs in thirds of 250, though ten items were asked for: 1000 + 83, 1000 + 167,
  // 1000 + 250. Only the first three numbers, 15 characters, are compared.
  EXPECT_EQ(shown.substr(0, 15), "1083 1167 1250 ");
  EXPECT_TRUE(PlayerPrefsActions::Instance->CoinTextAutoUpdate());
}

// Both flights are in the air together, and neither may overwrite what the other stored: 10 + 5 +
// 2 = 17.
TEST_F(FlyIns, TwoRewardsOfOneKindAddUp) {
  for (auto kind : {GiftType::Coin, GiftType::Rake}) {
    Store(kind, 10);
    auto first = Make(3), second = Make(3);
    manager->SetupGiftsForInOut(*first, kind, 5);
    manager->SetupGiftsForInOut(*second, kind, 2);
    first->Play();
    second->Play();
    world.Play(2);
    EXPECT_EQ(Stored(kind), 17);
  }
}

TEST_F(FlyIns, UnlimitedTimeIsAddedToWhatIsLeft) {
  UnlimitedBooster::Add(GiftType::UnlimitedRocket, 31);
  UnlimitedBooster::Add(GiftType::UnlimitedBomb, 10);
  UnlimitedBooster::Add(GiftType::UnlimitedDisco, 20);
  world.Play(20);
  auto flight = Make(1);
  manager->SetupGiftsForInOut(*flight, GiftType::UnlimitedRocket, 60);
  flight->Play();
  EXPECT_EQ(UnlimitedBooster::Of(GiftType::Rocket).MinutesLeft(), 90);
  auto left = UnlimitedBooster::Of(GiftType::Rocket).Date - DeviceClock::UtcNow();
  // Of 31 minutes 30:40 are left after 20 s, and 60 more make 90:40, which is 91 × 60 - 20 = 5440
  // s. MinutesLeft drops the seconds and says 90.
  EXPECT_NEAR(left.TotalSeconds(), 91 * 60 - 20, 1) << "also the seconds";
  world.Play(1);
  EXPECT_EQ(manager->BarInOutText[0]->Text, "1h 30m");
  EXPECT_EQ(UnlimitedBooster::Of(GiftType::Bomb).MinutesLeft(), 9);
  EXPECT_EQ(UnlimitedBooster::Of(GiftType::Disco).MinutesLeft(), 19);
}

TEST_F(FlyIns, LivesAreCountedAsTheyLand) {
  int lives = 2;
  std::string shown;
  RewardSlots::CurrentLives.Add(owner, [&] { return LifeData{lives, 0, false}; });
  RewardSlots::AddLife.Add(owner, [&](int more) { lives = std::min(lives + more, 5); });
  RewardSlots::ShowLives.Add(owner, [&](LifeData data) { shown += std::to_string(data.Life) + " "; });
  auto flight = Make(3);
  manager->SetupGiftsForInOut(*flight, GiftType::SingleLife, 3);
  flight->Play();
  // All three lives are added at the start, 2 + 3 = 5, while the display goes up by one with each
  // landing.
  EXPECT_EQ(lives, 5);
  world.Play(2);
  EXPECT_EQ(shown, "3 4 5 ");
}

TEST_F(FlyIns, ATargetPulsesOnceAtATimeAndComesToRest) {
  auto target = Object::Create("Counter");
  target->SetLocalScale({0.7f, 0.7f});
  manager->PerformInOutTargetAnimation(target, 0.2f, {1, 1});
  world.Play(0.1f);
  EXPECT_GT(target->LocalScale().x, 0.9f);
  // This call comes in the middle of the first pulse, when the target is already enlarged. If it
  // took that size for the resting one, the target would stay too big. It must end at 0.7.
  manager->PerformInOutTargetAnimation(target, 0.2f, {5, 5});
  world.Play(0.2f);
  EXPECT_EQ(target->LocalScale(), (Vector2{0.7f, 0.7f}));
}

TEST(FlyInRewards, OneKindComesFirst) {
  using enum GiftType;
  std::vector<GiftAmount> rewards{{Rocket, 1}, {Coin, 2}, {Bomb, 3}, {Coin, 4}};
  // The first entry changes places with the last coin, so Rocket goes to the end and the others
  // stay. Nothing moves if a coin is first already or, as with Rake, the kind isn't in the list.
  InOutManager::SetInOutPriority(rewards, Coin);
  EXPECT_EQ(rewards, (std::vector<GiftAmount>{{Coin, 4}, {Coin, 2}, {Bomb, 3}, {Rocket, 1}}));
  auto before = rewards;
  for (auto kind : {Coin, Rake}) InOutManager::SetInOutPriority(rewards, kind);
  EXPECT_EQ(rewards, before);
}

// --- the bottom bar
TEST_F(FlyIns, TheBarShowsWhatCanFlyThere) {
  using enum GiftType;
  // Coins have no slot in the bar, so it stays closed and the caller learns that from the result.
  EXPECT_FALSE(manager->OpenBottomBar({Coin}));
  EXPECT_FALSE(manager->BarInOut->object->IsActive());
  Store(Rake, 7);
  EXPECT_TRUE(manager->OpenBottomBar(InOutManager::altBarGifts));
  std::vector<GiftType> listed;
  for (auto& entry : manager->BarInOutObjectsActive) listed.push_back(entry.BarObjectType);
  listed.resize(9);  // newer kinds follow
  EXPECT_EQ(listed, (std::vector<GiftType>{Bomb, Disco, Paintbucket, Pickaxe, Rake, Rocket, UnlimitedDisco,
                                           UnlimitedBomb, UnlimitedRocket}));
  std::string shown;
  for (auto& slot : manager->BarInOutObjects) shown += slot->IsActive() ? '1' : '0';
  // Nine kinds fill only six slots, because an unlimited booster shares the slot of its plain
  // kind.
  EXPECT_EQ(shown.substr(0, 7), "1111110");
  EXPECT_EQ(manager->BarInOutText[5]->Text, "7");
}

TEST_F(FlyIns, RewardsFindTheirSlotWhileTheBarStillSlidesIn) {
  manager->OpenBottomBar(InOutManager::altBarGifts);
  auto slot = InOutManager::GetInOutEndTransform(GiftType::UnlimitedBomb);
  // The place is asked for before the bar has moved. It must already be the one where the slot
  // comes to rest, or items would fly to a spot that the slot has left.
  Vector2 atOnce = slot->Position();
  world.Play(1);
  EXPECT_EQ(slot, manager->BarInOutObjects[1]);
  EXPECT_LT(Distance(slot->Position(), atOnce), 0.001f);
  EXPECT_FALSE(InOutManager::GetInOutEndTransform(GiftType::Hammer));
}

TEST_F(FlyIns, ABoosterWithoutLimitShowsItsTime) {
  UnlimitedBooster::Add(GiftType::UnlimitedBomb, 120);
  manager->OpenBottomBar({GiftType::Bomb, GiftType::Disco});
  manager->AddInOutBarObjectCount(GiftType::Bomb, 5);
  manager->AddInOutBarObjectCount(GiftType::Disco, 5);
  // 120 minutes of unlimited bombs are running, so their slot shows the time and ignores the count
  // of 5.
  EXPECT_EQ(manager->BarInOutText[1]->Text, "2h");
  EXPECT_EQ(manager->BarInOutText[2]->Text, "5");
  EXPECT_TRUE(manager->IncreaseInOutBarObjectCount());
  // No disco was ever stored here, so the 5 that was only shown gives way to 0.
  EXPECT_EQ(manager->BarInOutText[2]->Text, "0");
}

TEST_F(FlyIns, TheBarClosesWhenAllHaveLandedUnlessItIsNeededAgain) {
  manager->OpenBottomBar({GiftType::Rake});
  Make(5)->Play();
  manager->RequestCloseBottomBar();
  // Asking twice is allowed. Both requests wait until the five items have landed, and neither may
  // close the bar that is opened afterwards.
  manager->RequestCloseBottomBar();
  world.Play(0.5f);
  EXPECT_TRUE(manager->isBarInOutActive);
  world.Play(0.5f);
  EXPECT_FALSE(manager->isBarInOutActive);
  manager->OpenBottomBar({GiftType::Rocket});
  world.Play(1);
  // The flag falls as soon as closing begins, so the bar may still be on its way out when it is
  // opened again. That closing must not hide it a moment later.
  EXPECT_TRUE(manager->BarInOut->object->IsActiveInTree());
  manager->CloseBottomBar(0);
  world.Play(1);
  EXPECT_FALSE(manager->BarInOut->object->IsActive());
}

// --- the level button and the coin catcher
TEST_F(FlyIns, BoostersFlyToTheLevelButton) {
  int place = -1;
  auto button = Object::Create("Button");
  RewardSlots::LevelButton.Add(owner, [&](int at) { return place = at, button; });
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevel, 200);
  int landed = 0;
  // Five rockets are shown by at most three items, and the callback runs once for each item that
  // lands, so it is called 3 times and not 5.
  manager->maxAmountObjects = 3;
  auto data = std::make_shared<InOutManager::InOutData>();
  data->Amount = 5;
  data->SetGiftType(GiftType::Rocket);
  data->Callback = [&] { ++landed; };
  data->PlayInOut();
  EXPECT_EQ(place, 0);
  world.Play(0.5f);
  EXPECT_TRUE(manager->IsInProgress());
  EXPECT_EQ(landed, 0);
  world.Play(1.5f);
  EXPECT_EQ(landed, 3);
  EXPECT_FALSE(manager->IsInProgress());
}

TEST_F(FlyIns, TheFirstCoinReleasesTheCounter) {
  std::string told;
  RewardSlots::ReleaseCoinCountUp.Add(owner, [&] { told += "up "; });
  PlayerPrefsActions::ShowCoins.Add(owner, [&](int coins) { told += std::to_string(coins) + " "; });
  // Changes the stored number without telling ShowCoins, so that the 70 can only come from the
  // catcher.
  PlayerPrefsManager::SetPrefOnlyPrefValue(PlayerPrefsEnums::coinTotal, 70);
  auto catcher = world.Load<CoinCollisionListener>(R"({ "CoinCollisionListener": {} })");
  catcher->BeginCoinFlowProgress();
  catcher->CollectCoin();
  world.Play(1.5f);
  catcher->CollectCoin();
  world.Play(1.5f);
  // Every coin releases the counter, but the total is held back while coins may still follow: 1.5
  // s after the last one it isn't shown yet, after 2.5 s it is.
  EXPECT_EQ(told, "up up ");
  world.Play(1);
  EXPECT_EQ(told, "up up 70 ");
}
