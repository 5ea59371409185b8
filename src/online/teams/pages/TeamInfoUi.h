// The window that tells all about a team. Its leaders change it from there, and who is in it can leave.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "app/popups/PopupEnums.h"
#include "engine/Task.h"
#include "engine/Text.h"
#include "online/teams/NakamaTeamManager.h"

std::string MemberCountText(const NakamaTeam& team);  // "34/50"

class TeamInfoUi : public PopupEnums {
 public:
  void UpdateUi(NakamaTeamManager::Team shown);
  Task<> UpdateUiAsync(NakamaTeamManager::Team known);  // as it is known, and then as the server has it now

 private:
  void OnShown() override;
  void Follow();       // what has changed with the player's own team
  void ShowButtons();  // by what he is in this one

  Ref<Object> loading;
  Ref<Picture> emblemImage;
  Ref<Label> nameText, descriptionText, memberCountText, scoreText, minLevelText, teamTypeText;
  Ref<Picture> teamTypeImage;
  Sprite openImage, closedImage;
  TextKey teamOpenLocalizationKey, teamClosedLocalizationKey;
  Ref<Object> editButton, leaveButton;
  Ref<Label> leaveText;
  NakamaTeamManager::Team team;
};

class ShowTeamInfoButton : public ButtonListeners {
 public:
  NakamaTeamManager::Team Team;  // none: the player's own
  void OnClick();
};
