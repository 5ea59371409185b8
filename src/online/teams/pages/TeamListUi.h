// A list of teams to join: those that fit the player, or those that he has searched for.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"
#include "online/teams/NakamaTeamManager.h"

class TeamListUi : public Component {
 public:
  Ref<Object> loading;  // while a server works on the list or on one of its rows

  void Show(NakamaTeamManager::Teams teams, TextKey ifNone);  // also while it is hidden
  void Clear() { Show({}, {}); }
  bool IsEmpty() const { return Items.empty(); }

 private:
  void OnAwake() override;
  void OnEnabled() override { Fill(); }
  void Fill();

  Ref<ScrollList> list;
  Ref<Label> noResultsText;
  NakamaTeamManager::Teams Items;
};
