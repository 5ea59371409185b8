// On a button that switches a board to another list. Tabs choose whose list it is, the switch beside them the part of
// the world; what a button doesn't choose stays as it is.
#pragma once
#include "online/ranking/LeaderboardView.h"

class LeaderboardUpdateParams : public Component {
 public:
  LeaderboardType Type() const { return keepsType ? view->Type() : type; }
  LeaderboardLocality Locality() const { return keepsLocality ? view->Locality() : locality; }
  Ref<LeaderboardView> View() const { return view; }

 private:
  LeaderboardType type = LeaderboardType::Players;
  LeaderboardLocality locality = LeaderboardLocality::Global;
  Ref<LeaderboardView> view;
  bool keepsType = false, keepsLocality = false;
};
