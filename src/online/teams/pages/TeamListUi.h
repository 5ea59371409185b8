// A list of teams to join: those that fit the player, or those that he has searched for.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"
#include "online/teams/NakamaTeamManager.h"

class TeamListUi : public Component {
 public:
  Ref<Object> loading;  // while a server works on the list or on one of its rows

  void Show(NakamaTeamManager::Teams teams, TextKey ifNone);  // also while it is hidden
  void Clear() { Show({}, textAtFirst); }
  bool IsEmpty() const { return Items.empty(); }

 private:
  void OnAwake() override;
  void OnEnabled() override { Fill(); }
  void Fill();

  Ref<ScrollList> list;
  Ref<Object> noResults;  // in place of an empty list: its text says why
  TextKey textAtFirst;    // before there has been an answer
  NakamaTeamManager::Teams Items;
};
