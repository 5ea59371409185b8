// The button of a team in a list: joins it, or says why that can't be.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "engine/Task.h"
#include "engine/Text.h"
#include "online/teams/NakamaTeamManager.h"

struct TeamButtonModeLocalization {
  TextKey Join, Pending, Leave;  // what is on it
  TextKey RequestIsPending, TeamIsFull, AlreadyInTeam, LevelTooLow, Refused, NoConnection;
};

class JoinOrLeaveTeamButton : public ButtonListeners {
 public:
  enum class ButtonMode { Join, Pending, Leave, Full };
  void SetTeam(NakamaTeamManager::Team shown, Ref<Object> loadingSign);
  ButtonMode Mode() const;  // by what the player is now, not by what he was when the list was read
  Task<> OnClickAsync();

 private:
  void OnAwake() override;
  void Refresh();
  Task<> OnClickedJoinAsync();
  void Say(const TextKey& key, int number = 0) const;

  TeamButtonModeLocalization localizationRules;
  Ref<Label> buttonText;
  Sprite buttonActiveImg, buttonInactiveImg;
  Color buttonActiveOutline, buttonInactiveOutline;
  NakamaTeamManager::Team team;
  Ref<Object> Loading;
};
