/*
 * Plays a small level up to its loss and checks what losing costs: coins for going on, a life, and
 * the rewards listed as lost. Lose puts the game into its lose state, and three seconds of play
 * later the offer to go on is open, which GoOn accepts and PassOver declines. What follows a
 * declined offer is driven by raising button events. Coins and flags live in stored preferences,
 * so a test sets them before its first loss. The last tests start from LastMove, where one move is
 * left and the red pair is the whole goal.
 */
#include "../platform/gameserver/Awaited.h"
#include "OpenLevel.h"
#include "app/audio/AudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "engine/data/Bound.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/core/Interaction.h"
#include "level/endings/LostItems.h"
#include "level/endings/PlayOnWithLotteryPopup.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/MenuPlayPopup.h"
#include "level/hud/TutorialManager.h"
#include "liveops/events/LifeController.h"

// A level with all that lies over it, and one pair of balls for its last move.
struct Losing : OpenLevel {
  // The balls form two touching pairs, so a test can tap red at 0 0 and still has blue at 3 0 to
  // tap. The header is extra JSON for the level, and has to start with a comma if it isn't empty,
  // as in LastMove.
  explicit Losing(std::string_view header = "") {
    Template("app/LastingRoot").Create();
    Open("Red 0 0, Red 1 0, Blue 3 0, Blue 4 0", header);
    world.Play(8);
    TutorialManager::Instance->SetIsInputHappened();
    world.Play(1);
  }
  // Going through Play first lets a test lose again after a round that ended in Resume or Win. The
  // moves are set to zero so that going on shows exactly what it adds.
  void Lose() {
    GameRelevantDatas::Instance->SetMoveAmount(0);
    GameStateManager::Instance->SetGameState(GameState::Play);
    GameLooperManager::Instance->StartLoseActions();
    GameStateManager::Instance->SetGameState(GameState::Lose);
  }
  // PlayGame is called twice on purpose: a second press may neither charge again nor add another 5
  // moves. The price is read before paying. ASSERT_TRUE leaves only this method, so the calling
  // test carries on after a failure here.
  void GoOn(int price) {
    Lose();
    world.Play(3);
    ASSERT_TRUE(Offer());
    EXPECT_EQ(GameRelevantDatas::Instance->PlayOnPrice, price);
    Offer()->PlayGame();
    Offer()->PlayGame();
    world.Play(1.5f);
    EXPECT_EQ(State(), GameState::Resume);
    EXPECT_EQ(Moves(), 5);
  }
  // Leads to the second chance, where tests raise Button_PlayOn_Again to pay after all or
  // Button_Out_Level to give up.
  void PassOver() {
    Lose();
    world.Play(3);
    Offer()->ContinueToPlayOnPopup();
    world.Play(1);
  }
  // An offer that is in the scene but hidden counts as none. A test that needs it after it closes
  // has to keep the reference.
  static Ref<PlayOnWithLotteryPopup> Offer() {
    auto offer = Scenes::Find<PlayOnWithLotteryPopup>();
    return offer->object->IsActiveInTree() ? offer : nullptr;
  }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }
};

TEST_F(Losing, CostsMoreEachTime) {
  // Marks the free first time as used up. Without it the first GoOn would leave the coins as they
  // are.
  Stored<int>("PlayOnFirst") = 1;
  StaticPlayerPref::SetCurrentLevel(50);  // the last one with these prices
  // Exactly the sum of the four prices: 650, 550, 400, 200, 0. The price stops rising at 200.
  int coins = 650;
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, coins);
  for (int price : {100, 150, 200, 200}) {
    GoOn(price);
    EXPECT_EQ(Coins(), coins -= price) << "once an opening";
  }
}

TEST_F(Losing, BringsMoreHelpEachTime) {
  Stored<int>("PlayOnFirst") = 1;
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 1000);
  auto count = [](const char* type) {
    auto* balls = BallManager::Instance->GetBallByMainType(type);
    // A type without balls may have no list at all, which counts as zero.
    return balls ? int(balls->Count()) : 0;
  };
  int price = 50, rockets = 0, bombs = 0;
  // Each pair is what that round adds to the balls already there, so the totals run 0, 1, 2, 3
  // rockets and 0, 0, 1, 2 bombs.
  for (auto [rocket, bomb] : {std::pair{0, 0}, {1, 0}, {1, 1}, {1, 1}}) {
    // Starting from 50, this gives 100, 150, 200 and then 200 again because of the cap.
    GoOn(price = std::min(price + 50, 200));
    EXPECT_EQ(count("Rocket"), rockets += rocket);
    EXPECT_EQ(count("Bomb"), bombs += bomb);
  }
}

TEST_F(Losing, CostsNothingTheFirstTimeOfAll) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 150);
  // PlayOnFirst isn't stored here, so the first round shows a price of 100 but takes nothing. The
  // second takes its full 150.
  GoOn(100);
  EXPECT_EQ(Coins(), 150);
  GoOn(150);
  EXPECT_EQ(Coins(), 0);
}

TEST_F(Losing, IsOfferedOnceMoreForTheSamePrice) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 100);
  PassOver();
  // The 100 coins go although PlayOnFirst isn't stored: the free first time belongs to the offer
  // itself, not to the second chance after it.
  Pressed(Buttons::Button_PlayOn_Again).Raise({});
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(Moves(), 5);
}

// Paying at the second chance leaves the free offer unused. The second loss would bring a rocket
// if paid for, but the free offer gives moves alone, so its window must not show the rocket and no
// ball may be added.
TEST_F(Losing, PromisesWithTheFreeOfferOnlyWhatItGives) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 100);
  PassOver();
  Pressed(Buttons::Button_PlayOn_Again).Raise({});
  world.Play(1.5f);
  int balls = Balls();
  Lose();
  world.Play(3);
  auto rewards = Offer()->object->Child("Content")->Child("Rewards");
  EXPECT_TRUE(rewards->Child("First")->IsActive()) << "moves alone";
  EXPECT_FALSE(rewards->Child("Second")->IsActive()) << "and a rocket";
  Offer()->PlayGame();
  world.Play(1.5f);
  EXPECT_EQ(Balls(), balls);
}

TEST_F(Losing, CountsForTheNewestLevelOnly) {
  int reported = 0;
  LevelAnalytics::LevelGivenUp.Add(BallManager::Instance.Get(), [&] { ++reported; });
  // The first round raises the fail count to 1. In the second a later level has been opened, so
  // the count stays at 1, while LevelGivenUp is still raised both times.
  for (int won : {0, 5}) {
    StaticPlayerPref::SetLastOpenedLevel(won);
    PassOver();
    Pressed(Buttons::Button_Out_Level).Raise({});
    world.Play(1);
    EXPECT_EQ(Stored<int>("lastOpenedLevelFailCount"), 1);
    // The next round has to start without the windows that leaving the level has opened.
    WindowManager::Instance->CloseAllWindows();
  }
  EXPECT_EQ(reported, 2);
}

TEST_F(Losing, CostsTheSameWhereItIsOfferedOnceMore) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 300);
  int coins = 300;
  std::string told;
  LevelAnalytics::CoinsSpent.Add(BallManager::Instance.Get(), [&](std::string item, int price, int field) {
    told += Format("{0} {1} {2} ", item, price, field);
  });
  for (int price : {100, 150}) {
    Lose();
    world.Play(3);
    Offer()->ContinueToPlayOnPopup();
    // The second press comes before any time has passed and must not be charged: 300 coins become
    // 200, then 50. CoinsSpent is also told just once a round.
    for (int press = 0; press < 2; ++press) Pressed(Buttons::Button_PlayOn_Again).Raise({});
    EXPECT_EQ(Coins(), coins -= price);
    world.Play(1.5f);
    EXPECT_EQ(State(), GameState::Resume);
  }
  EXPECT_EQ(told, "Playon 100 0 Playon 150 0 ");
  EXPECT_EQ(BallManager::Instance->GetBallByMainTypeAsList("Rocket").size(), 1u) << "the second time brings one";
}

TEST_F(Losing, IsTakenBackByTheLastGoal) {
  auto bars = SceneManagement::Instance->LevelLoseDisappearingObjects;
  auto camera = Scenes::Find("Game camera")->Get<Camera>();
  auto isPlaying = [](GameAudioNames song) { return AudioManager::Instance->IsPlaying(song); };
  // Taken before the first loss, so every round has to bring the camera back to this same height
  // and no change can add up.
  float height = camera->Height;
  // Before the offer to go on is there, and while it is open: that of today's levels, and that of older ones.
  for (auto [seconds, withLottery] : {std::pair(0.3f, "true"), {4.0f, "true"}, {4.0f, "false"}}) {
    WriteMember("TickOpenButtonLoseBar.WithLottery", withLottery);
    Lose();
    world.Play(seconds);
    EXPECT_GT(camera->Height, height);
    EXPECT_TRUE(isPlaying(GameAudioNames::GameFailed));
    // The win arrives while the loss is already showing. It has to close the window, stop the
    // song, and bring back the camera and the bars.
    GameStateManager::Instance->SetGameState(GameState::Win);
    world.Play(5);
    EXPECT_FALSE(WindowManager::Instance->activeWindow);
    EXPECT_EQ(camera->Height, height);
    EXPECT_FALSE(isPlaying(GameAudioNames::GameFailed));
    for (auto& bar : bars) EXPECT_TRUE(bar->IsActive());
  }
}

TEST_F(Losing, StaysWonHoweverLateThePlayerGoesOn) {
  Stored<int>("PlayOnFirst") = 1;
  // Tries both orders: the player pays and then the win comes, or the win comes first and the
  // press on the offer is late.
  for (bool isPaidFirst : {true, false}) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 1000);
    Lose();
    world.Play(3);
    // Kept from before the win, since Offer returns null once the window is hidden.
    auto offer = Offer();
    auto win = [] { GameStateManager::Instance->SetGameState(GameState::Win); };
    if (!isPaidFirst) win();
    world.Frames();
    offer->PlayGame();
    offer->OpenLotteryPopup();
    world.Frames();
    if (isPaidFirst) win();
    Pressed(Buttons::Button_Inapp_Show).Raise({});
    world.Play(5);
    EXPECT_EQ(State(), GameState::Win);
    // A win that comes first leaves all 1000 coins. A payment made before the win is not given
    // back.
    EXPECT_EQ(Coins() == 1000, !isPaidFirst) << "the offer was leaving";
    EXPECT_FALSE(WindowManager::Instance->GetNextWindow()) << "the store would hide the win";
  }
}

TEST_F(Losing, IsExplainedOnceMoreToWhoTapsABall) {
  GameStateManager::Instance->SetGameState(GameState::Lose);
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.levelLosePopup, WindowOpenOrders::TopPriority);
  world.Play(1);
  auto banner = GameUIManager::Instance->Text_OutOfMovesCor;
  Tap(0, 4);
  EXPECT_FALSE(banner->IsActive()) << "there is only sky";
  Tap(0, 0);
  EXPECT_TRUE(banner->IsActive());
}

TEST_F(Losing, SaysWhatItCosts) {
  auto root = world.Load(R"({ "children": [
    { "name": "life", "Picture": {}, "children": [{ "name": "Count", "Label": {} }] },
    { "name": "event", "Picture": {}, "children": [{ "name": "Count", "Label": {} }] },
    { "name": "crowns", "Picture": {}, "children": [{ "name": "Count", "Label": {} }] }] })");
  std::vector<Ref<Object>> places{root->Child("life"), root->Child("event"), root->Child("crowns")};
  // Names the places left visible, in order, or "nothing" when Show returns false. The event place
  // stays hidden throughout, as no event is running.
  auto shown = [&] {
    std::string all = LostItems::Show(places, true) ? "" : "nothing";
    for (auto& place : places)
      if (place->IsActive()) all += place->Name + " ";
    return all;
  };
  EXPECT_EQ(shown(), "life ");
  GameRelevantDatas::Instance->PreviousCrown = 2;
  EXPECT_EQ(shown(), "life crowns ");
  EXPECT_EQ(places[2]->Get<Picture>()->Sprite, Sprite("icon_crown_2"));
  // With unlimited lives a loss takes none, so the life disappears from the list and only the
  // crowns remain.
  LifeController::Instance->AddUnlimitedLife(30);
  EXPECT_EQ(shown(), "crowns ");
  GameRelevantDatas::Instance->PreviousCrown = 0;
  EXPECT_EQ(shown(), "nothing");
}

// --- the last move
struct LastMove : Losing {
  // The goal of two reds is exactly the red pair. A tap at 0 0 wins with the last move, and one at
  // 3 0 spends it on blue and misses the goal.
  LastMove()
      : Losing(R"(, "MissionEntries": { "Entries": [{ "MainType": "Normal", "SubType": "Red", "MaxAmount": 2 }] })") {
    GameRelevantDatas::Instance->SetMoveAmount(1);
    // Remembers a loss even if another state follows it at once, which a look at the final state
    // would miss.
    GameStateManager::Instance->OnGameStateChange.Add(GameStateManager::Instance.Get(),
                                                      [this](GameState state) { wasLost |= state == GameState::Lose; });
  }
  bool wasLost = false;
};

TEST_F(LastMove, MeetsTheLastGoalAndNothingIsLost) {
  Tap(0, 0);
  world.Play(0.5f);
  EXPECT_EQ(State(), GameState::Play) << "the balls are on their way to their goal";
  world.Play(2);
  EXPECT_EQ(State(), GameState::Win);
  EXPECT_FALSE(wasLost);
}
TEST_F(LastMove, LastsAsLongAsAnyEffect) {
  // Held by pointer so that the test can end the effect midway. The loss waits the full 3 seconds
  // and comes within 0.2 seconds of the effect's end.
  auto effect = std::make_unique<Interaction>("Locks");
  Tap(3, 0);
  world.Play(3);
  EXPECT_FALSE(wasLost);
  effect = nullptr;
  world.Play(0.2f);
  EXPECT_TRUE(wasLost);
}
TEST_F(LastMove, DoesntWaitForAnEffectThatNeverEnds) {
  // Lives until the test ends, so the loss can only come from the game giving up its wait, which
  // happens somewhere between 3 and 12 seconds.
  Interaction effect("Locks");
  Tap(3, 0);
  world.Play(12);
  EXPECT_TRUE(wasLost);
}

TEST_F(Losing, CostsOneLifeHoweverThePlayerLeaves) {
  auto lives = [] { return LifeController::Instance->LifeAmount(); };
  Tap(0, 0);
  world.Frames(5);
  Tap(3, 0);
  EXPECT_EQ(Moves(), 18);
  // The life is already gone after the taps, before the player quits. Quitting, even twice, takes
  // no second one.
  EXPECT_EQ(lives(), 4);
  Pressed(Buttons::Button_Quit_Game).Raise({});
  Pressed(Buttons::Button_Quit_Game).Raise({});
  EXPECT_EQ(lives(), 4);
  DeviceClock::Advance(TimeSpan::Minutes(15));
  EXPECT_EQ(lives(), 5);
}
TEST_F(Losing, CostsALifeAlsoIfItIsTriedAgainWithoutATap) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::firstSession, 1);
  PassOver();
  Pressed(Buttons::Button_Out_Level).Raise({});
  world.Play(1);
  auto window = Scenes::Find<MenuPlayPopup>();
  ASSERT_TRUE(Until(world, &InternetConnectionListener::IsOnline)) << "the level isn't on the device";
  // Both calls come before a frame has passed. Together with leaving the lost level they may cost
  // one life in all.
  window->OpenLevel();
  window->OpenLevel();
  world.Frames();
  EXPECT_EQ(LifeController::Instance->LifeAmount(), 4);
}
TEST_F(Losing, CostsALifeWithoutATapToo) {
  Pressed(Buttons::Button_Quit_Game).Raise({});
  EXPECT_EQ(LifeController::Instance->LifeAmount(), 4);
}
