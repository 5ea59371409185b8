#include "OpenLevel.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/endings/PlayOnWithLotteryPopup.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/TutorialManager.h"
#include "liveops/events/LifeController.h"

// A level with all that lies over it, and one pair of balls for its last move.
struct Losing : OpenLevel {
  Losing() {
    Template("app/LastingRoot").Create();
    Open("Red 0 0, Red 1 0, Blue 3 0, Blue 4 0");
    world.Play(8);
    TutorialManager::Instance->SetIsInputHappened();
    world.Play(1);
  }
  void Lose() {
    GameRelevantDatas::Instance->SetMoveAmount(0);
    GameStateManager::Instance->SetGameState(GameState::Play);
    GameLooperManager::Instance->StartLoseActions();
    GameStateManager::Instance->SetGameState(GameState::Lose);
  }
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
  void PassOver() {
    Lose();
    world.Play(3);
    Offer()->ContinueToPlayOnPopup();
    world.Play(1);
  }
  static Ref<PlayOnWithLotteryPopup> Offer() {
    auto offer = Scenes::Find<PlayOnWithLotteryPopup>();
    return offer->object->IsActiveInTree() ? offer : nullptr;
  }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }
};

TEST_F(Losing, CostsMoreEachTime) {
  Stored<int>("PlayOnFirst") = 1;
  int coins = 650;
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, coins);
  for (int price : {100, 150, 200, 200}) {
    GoOn(price);
    EXPECT_EQ(Coins(), coins -= price) << "once an opening";
  }
}

TEST_F(Losing, CostsNothingTheFirstTimeOfAll) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 150);
  GoOn(100);
  EXPECT_EQ(Coins(), 150);
  GoOn(150);
  EXPECT_EQ(Coins(), 0);
}

TEST_F(Losing, IsOfferedOnceMoreForTheSamePrice) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 100);
  PassOver();
  Pressed(Buttons::Button_PlayOn_Again).Raise({});
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(Moves(), 5);
}

TEST_F(Losing, CountsForTheNewestLevelOnly) {
  for (int won : {0, 5}) {
    StaticPlayerPref::SetLastOpenedLevel(won);
    PassOver();
    Pressed(Buttons::Button_Out_Level).Raise({});
    world.Play(1);
    EXPECT_EQ(Stored<int>("lastOpenedLevelFailCount"), 1);
    WindowManager::Instance->CloseAllWindows();
  }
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
    for (int press = 0; press < 2; ++press) Pressed(Buttons::Button_PlayOn_Again).Raise({});
    EXPECT_EQ(Coins(), coins -= price);
    world.Play(1.5f);
    EXPECT_EQ(State(), GameState::Resume);
  }
  EXPECT_EQ(told, "Playon 100 0 Playon 150 0 ");
}

TEST_F(Losing, IsTakenBackByTheLastGoal) {
  auto bars = SceneManagement::Instance->LevelLoseDisappearingObjects;
  Lose();
  world.Play(0.3f);
  GameStateManager::Instance->SetGameState(GameState::Win);
  world.Play(3);
  EXPECT_FALSE(Offer()) << "no offer opens";
  for (auto& bar : bars) EXPECT_TRUE(bar->IsActive());
}

TEST_F(Losing, CostsOneLifeHoweverThePlayerLeaves) {
  auto lives = [] { return LifeController::Instance->LifeAmount(); };
  Tap(0, 0);
  world.Frames(5);
  Tap(3, 0);
  EXPECT_EQ(Moves(), 18);
  EXPECT_EQ(lives(), 4);
  Pressed(Buttons::Button_Quit_Game).Raise({});
  Pressed(Buttons::Button_Quit_Game).Raise({});
  EXPECT_EQ(lives(), 4);
  DeviceClock::Advance(TimeSpan::Minutes(15));
  EXPECT_EQ(lives(), 5);
}
TEST_F(Losing, CostsALifeWithoutATapToo) {
  Pressed(Buttons::Button_Quit_Game).Raise({});
  EXPECT_EQ(LifeController::Instance->LifeAmount(), 4);
}
