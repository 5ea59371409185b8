/*
 * Tests buttons from the click to what it sets off. Watch listens to chosen button values and
 * notes their names, and Click returns the names that one click produced, so a double binding
 * shows up as a repeated name. The popup and the settings are loaded from their own definitions
 * and clicked in the same way.
 */
#include "app/audio/BusAudioManager.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/ButtonListeners.h"
#include "app/popups/ConfirmPopup.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"

struct ButtonsTest : testing::Test {
  TestWorld world;
  std::string done;
  struct Listener : Entity {
  } listener;

  void Watch(std::initializer_list<Buttons> values) {
    for (auto value : values)
      Pressed(value).Add(&listener, [this, value](Ref<Object>) { done += NameOf(value) + " "; });
  }
  // Clears the notes first, so the result holds this click alone.
  std::string Click(Ref<Object> button) {
    done.clear();
    button->Get<Button>()->Click();
    return done;
  }
};

TEST_F(ButtonsTest, DoWhatTheirValueSays) {
  Watch({Buttons::Button_Info, Buttons::Button_Buy});
  auto button = world.Load<ButtonListeners>(R"({ "ButtonListeners": { "buttonEnum": "Button_Info" } })");
  EXPECT_EQ(Click(button->object), "Button_Info ");
  // The button was bound on loading already, so binding it again makes one click count twice.
  button->AddListener();
  EXPECT_EQ(Click(button->object), "Button_Info Button_Info ");
  button->buttonEnum = Buttons::Button_Buy;
  EXPECT_EQ(Click(button->object), "Button_Info Button_Info ") << "until it is bound anew";
  // Drops both earlier bindings and binds once to the present value.
  button->ResetListener();
  EXPECT_EQ(Click(button->object), "Button_Buy ");
}

TEST_F(ButtonsTest, AQuestionThatWaitsIsAnsweredOnce) {
  Watch({Buttons::Button_LeaveTeamConfirmed});
  auto popup = world.Load<ConfirmPopup>(R"({ "use": "app/popups/Confirm", "active": false })");
  // The question is set while the popup is still inactive and has to survive until it opens.
  popup->UpdatePopup(ConfirmationType::TeamLeave, "The Lambs");
  popup->object->SetActive(true);
  world.Frames();
  EXPECT_EQ(Click(popup->object->Child("Content/Buttons/Confirm")), "Button_LeaveTeamConfirmed ");
  EXPECT_EQ(popup->object->Child("Content/Text")->Get<Label>()->Shown(), "Do you really want to leave The Lambs?");
}

TEST_F(ButtonsTest, SwitchesKeepAndShowTheirState) {
  // Neither 0 nor 1, yet it counts as on; switching off and on again leaves a plain 1.
  PlayerPrefsManager::SetPrefValue<int>(PlayerPrefsEnums::inGameSoundStatus, 2);
  auto settings = world.Load(R"({ "use": "app/popups/Settings" })");
  BusAudioManager::Instance->OnPlayerMusicVolumeChange(0.6f);
  const struct {
    const char* row;
    float (*volume)();
  } switches[]{{"Music", &BusAudioManager::PlayerMusicVolume},
               {"Sound", &BusAudioManager::PlayerSfxVolume},
               {"Vibration", nullptr}};
  for (auto [row, volume] : switches) {
    auto button = settings->Child("Content")->Child(row)->Child("Switch");
    // Off comes first because each switch starts on. Switching back on gives full volume, 1, and
    // not the 0.6 set before.
    for (bool isOn : {false, true}) {
      Click(button);
      EXPECT_EQ(button->Child("On")->IsActive(), isOn) << row;
      EXPECT_EQ(button->Child("Off")->IsActive(), !isOn) << row;
      if (volume) EXPECT_EQ(volume(), isOn) << row;
    }
  }
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::inGameSoundStatus), 1);
  EXPECT_FALSE(settings->Child("Content/About/Texts/Player")->IsActive()) << "not known to the server";
}
