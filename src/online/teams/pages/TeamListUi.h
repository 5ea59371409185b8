// A list of teams to join: those that fit the player, or those that he has searched for.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"
#include "online/teams/NakamaTeamManager.h"

class TeamListUi : public Component {
 public:
  Ref<Object> loading;  // while a server works on the list or on one of its rows

  // These also while it is hidden
  void Show(std::optional<NakamaTeamManager::Teams> found, TextKey ifNone);  // none: they can't be read
  bool IsEmpty() const { return Items.empty(); }
  void Clear() { Show(NakamaTeamManager::Teams(), textAtFirst); }
  Ref<Object> SignWhileEmpty();  // `loading`, for a Busy, in place of why there are none; nothing if there are some

 private:
  void OnAwake() override;
  void OnEnabled() override { Fill(); }
  void Fill();

  Ref<ScrollList> list;
  Ref<Object> noResults;  // in place of an empty list: its text says why
  TextKey textAtFirst;    // before there has been an answer
  NakamaTeamManager::Teams Items;
};
