// The window before a level: on the map after a tap on its button, and in a lost level to try it again. Its play button
// opens the level if the level can be had and the player has a life.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Interface.h"
#include "engine/Text.h"

enum class MenuType { Normal, Champion };

class MenuPlayPopup : public PopupEnums {
 public:
  MenuType Type = MenuType::Normal;
  Ref<Label> levelNumberText, playButtonText;
  Ref<Button> playButton, ButtonClose;
  Ref<Button> ButtonTryAgain;  // in place of the close button while a lost level is offered again: leaves the level
  Ref<Object> LivesBar;        // over a lost level, which has none of its own
  Ref<Object> crownParentObject, Meadow;  // the crowns, and what is in their place before there are any
  TextKey levelText;                      // "Stage {0}", for a stage of the champions league

  void SetMenuPlay(int level, bool isTryAgain);
  void ToggleButtonInteractions(bool isUsable);
  void OpenLevel();  // once, however often it is called
  bool isOpeningLevel = false;

  static std::string GetLevelText(int level);  // "LEVEL 13"
  static bool HasLife();                       // without one no level begins
  static void OfferLives();                    // the life shop, before all other windows
  static inline Event<int()> ChampionStage;    // the champions league answers

 private:
  void OnShown() override;
  void OnDisabled() override;
  Routine OpenLevelCor();
  Routine LoadLevel();
  void RefuseOffline();
  void SetInput(bool isOn);
  void ToggleBoosters(bool isUsable);
  bool hasStoppedInput = false;
};
